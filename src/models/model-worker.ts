// The program of the worker that builds the registered models.
import { serveJob } from "../core/worker-job";
import { modelRegistries } from "./registries";
import { sendableMesh } from "./sendable-mesh";

const builders = Object.assign({}, ...modelRegistries);

serveJob((name: string) => sendableMesh(builders[name]()));
