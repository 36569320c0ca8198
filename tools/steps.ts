// Running the installed checkers one after the other; the first that fails ends the process with its code.
import { spawnSync } from "node:child_process";
import { circlesBetweenSubjects } from "./sim-circles";

export function runStep(title: string, command: string): void {
  console.log(`\n== ${title}`);
  const { status } = spawnSync(`npx --no-install ${command}`, { shell: true, stdio: "inherit" });
  if (status !== 0) process.exit(status ?? 1);
}

export function checkTypesAndLint(): void {
  runStep("Types", "tsc --noEmit -p .");
  runStep("Format, lint and layers", "biome check --error-on-warnings .");
  const circles = circlesBetweenSubjects();
  if (circles.length > 0) giveUp(`These folders of src/sim need each other across subjects:\n${circles.join("\n")}`);
}

/** Ends a tool with a plain sentence instead of a stack trace. */
export function giveUp(reason: string): never {
  console.error(reason);
  process.exit(1);
}
