// The worker that builds the gardens' crop models.

import { serveJob } from "../../core/worker-job";
import { buildCropMesh } from "./crop-mesh-job";

serveJob(buildCropMesh);
