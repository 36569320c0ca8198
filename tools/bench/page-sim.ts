// The town's code as the page holds it: inside one function, where the JIT takes a module's constants and functions
// for fixed. In a tool's own bundle it looks each of them up anew, and the loops over the air take a fifth longer.
// This copy has its own road network, so its towns do not go together with the bench's other objects.

import { runInThisContext } from "node:vm";
import type { createSim } from "../../src/sim/assembly/create-sim";
import { bundleScript } from "../bundle";

const script = await bundleScript("src/sim/assembly/create-sim.ts", { globalName: "town", minifySyntax: true });

export const createPageSim: typeof createSim = runInThisContext(`(() => { ${script} return town.createSim; })()`);
