// With the page flag "prof", one line a frame that tells how many milliseconds each of its phases took.
import { pageFlags } from "../page-flags";

let phases: Record<string, string> = {};
let phaseStart = 0;

export const profiler = {
  begin(): void {
    if (!pageFlags.prof) return;
    phases = {};
    phaseStart = performance.now();
  },

  /** Ends the phase of this name. */
  mark(name: string): void {
    if (!pageFlags.prof) return;
    const now = performance.now();
    phases[name] = (now - phaseStart).toFixed(1);
    phaseStart = now;
  },

  end(): void {
    if (pageFlags.prof) console.log("prof", Object.entries(phases).flat().join(" "));
  },
};
