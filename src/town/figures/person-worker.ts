// The thread that builds people.
import { serveJob } from "../../core/worker-job";
import { buildPersonJob } from "./person-job";

serveJob(buildPersonJob);
