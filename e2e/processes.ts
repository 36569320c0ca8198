// Finding and ending the processes that a test has caused. Linux only.
import type { ChildProcess } from "node:child_process";
import { once } from "node:events";
import { readdirSync, readFileSync } from "node:fs";

/** The processes that have this folder on their command line, as every process of a browser has its profile. */
export function processesUsing(folder: string): number[] {
  const ids = readdirSync("/proc").map(Number).filter(Number.isInteger);
  return ids.filter((id) => commandLine(id).includes(`${folder}/`));
}

export function killProcessesUsing(folder: string): void {
  for (const id of processesUsing(folder)) {
    try {
      process.kill(id, "SIGKILL");
    } catch {
      // It went with its parent.
    }
  }
}

/** Resolves once it has gone. */
export async function endProcess(child: ChildProcess, signal: NodeJS.Signals): Promise<void> {
  if (child.kill(signal)) await once(child, "exit");
}

function commandLine(id: number): string {
  try {
    return readFileSync(`/proc/${id}/cmdline`, "utf8");
  } catch {
    // It has ended since the list was made.
    return "";
  }
}
