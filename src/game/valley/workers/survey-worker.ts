// The program of a worker that shapes its share of the valley's columns.
import { serveJob } from "../../../core/worker-job";
import { surveyShare } from "../../../worldgen/terrain/steps/survey";

serveJob(surveyShare);
