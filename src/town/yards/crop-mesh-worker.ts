// The worker that builds the gardens' crop models.

import { serveJob } from "../../core/worker-job";
import { buildCropMeshes } from "./crop-mesh-job";

serveJob(buildCropMeshes);
