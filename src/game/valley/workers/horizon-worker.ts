// The program of the worker that builds the land around the valley.
import { serveJob } from "../../../core/worker-job";
import { buildHorizon } from "./horizon";

serveJob(buildHorizon);
