// The program of a worker that meshes one band of the valley after another.
import { serveJob } from "../../../core/worker-job";
import { meshBand, meshBuffers } from "./band-meshes";

serveJob(meshBand, meshBuffers);
