// A screen that nobody sees, with a window manager, for tests of real windows. Linux only.
import { type ChildProcessWithoutNullStreams, execFile, spawn } from "node:child_process";
import { promisify } from "node:util";
import { vi } from "vitest";
import { ensureVirtualDisplay } from "../tools/setup";
import { endProcess } from "./processes";

export interface VirtualDisplay {
  /** The environment of a program that is to show there. */
  environment: NodeJS.ProcessEnv;
  /** The titles of its windows, oldest first. */
  windowTitles(): Promise<string[]>;
  /** Closes the oldest window as a click on its close button does. */
  closeWindow(): Promise<void>;
  stop(): Promise<void>;
}

/** It picks a free display, opens no port, and needs no font package. */
const serverFlags = "-displayfd 1 -nolisten tcp -noreset -fp built-ins".split(" ");
const managerPatience = { timeout: 120_000, interval: 100 };

export async function startVirtualDisplay(width: number, height: number): Promise<VirtualDisplay> {
  ensureVirtualDisplay();
  const server = spawn("Xvfb", [...serverFlags, "-screen", "0", `${width}x${height}x24`]);
  const display = `:${await displayNumber(server)}`;
  const environment = { ...process.env, DISPLAY: display, WAYLAND_DISPLAY: "", XDG_SESSION_TYPE: "x11" };
  const manager = spawn("openbox", ["--sm-disable"], { env: environment, stdio: "ignore" });

  async function stop(): Promise<void> {
    await endProcess(manager, "SIGKILL");
    // Gently, so that it takes its socket and its lock file along.
    await endProcess(server, "SIGTERM");
  }

  /** Asked again when it fails, as it does before the manager is up, and when a window goes while it is listed. */
  async function wmctrl(...words: string[]): Promise<string> {
    const ask = () => promisify(execFile)("wmctrl", words, { env: environment });
    return (await vi.waitFor(ask, managerPatience)).stdout;
  }

  /** Each row is a window's id, its desktop, its machine and its title. */
  async function windows(): Promise<string[][]> {
    const rows = (await wmctrl("-l")).split("\n").filter(Boolean);
    return rows.map((row) => row.split(/\s+/));
  }

  try {
    await wmctrl("-m");
  } catch (error) {
    await stop();
    throw error;
  }

  return {
    environment,
    windowTitles: async () => (await windows()).map((row) => row.slice(3).join(" ")),
    async closeWindow() {
      const [[id]] = await windows();
      await wmctrl("-i", "-c", id);
    },
    stop,
  };
}

/** The server prints it once it is ready. */
function displayNumber(server: ChildProcessWithoutNullStreams): Promise<number> {
  let complaints = "";
  server.stderr.on("data", (words) => {
    complaints += words;
  });
  return new Promise((resolve, reject) => {
    server.stdout.once("data", (number) => resolve(Number(String(number))));
    server.once("error", reject).once("close", () => reject(new Error(`Xvfb did not start.\n${complaints}`)));
  });
}
