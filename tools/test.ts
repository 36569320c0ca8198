// `npm test`: set-up, then everything that can find a fault, the quickest first.
import { errorText } from "../src/core/text";
import { buildApp } from "./build-app";
import { buildPage } from "./build-page";
import { ensureBrowser, ensureVirtualDisplay } from "./setup";
import { checkTypesAndLint, giveUp, runStep } from "./steps";

try {
  ensureBrowser();
  ensureVirtualDisplay();
} catch (error) {
  giveUp(errorText(error));
}

checkTypesAndLint();
runStep("Unit tests", "vitest run --project=unit*");
console.log("\n== Build");
await buildApp("dist", await buildPage());
runStep("In a real browser", "vitest run --project e2e");
