// A screen that nobody sees, with a window manager, for tests of real windows. Linux only.
import { execFile, spawn } from "node:child_process";
import { once } from "node:events";
import { promisify } from "node:util";
import { vi } from "vitest";
import { ensureVirtualDisplay } from "../tools/setup";

export interface VirtualDisplay {
  /** The environment of a program that is to show there. */
  environment: NodeJS.ProcessEnv;
  /** The titles of its windows, oldest first. */
  windowTitles(): Promise<string[]>;
  /** Closes the oldest window as a click on its close button does. */
  closeWindow(): Promise<void>;
  stop(): void;
}

export async function startVirtualDisplay(width: number, height: number): Promise<VirtualDisplay> {
  ensureVirtualDisplay();
  // The server picks a free display, and prints its number once it is ready.
  const server = spawn("Xvfb", [
    "-displayfd",
    "1",
    "-screen",
    "0",
    `${width}x${height}x24`,
    "-nolisten",
    "tcp",
    "-noreset",
  ]);
  server.stderr.resume();
  const [number] = await once(server.stdout, "data");
  const environment = {
    ...process.env,
    DISPLAY: `:${Number(String(number))}`,
    WAYLAND_DISPLAY: "",
    XDG_SESSION_TYPE: "x11",
  };
  const manager = spawn("openbox", { env: environment, stdio: "ignore" });

  const wmctrl = async (...words: string[]) =>
    (await promisify(execFile)("wmctrl", words, { env: environment })).stdout;
  /** Each row is a window's id, its desktop, its machine and its title. */
  const windows = async () =>
    (await wmctrl("-l"))
      .split("\n")
      .filter(Boolean)
      .map((row) => row.split(/\s+/));
  await vi.waitFor(() => wmctrl("-m"), { timeout: 60_000, interval: 100 });

  return {
    environment,
    windowTitles: async () => (await windows()).map((row) => row.slice(3).join(" ")),
    async closeWindow() {
      const [[id]] = await windows();
      await wmctrl("-i", "-c", id);
    },
    stop() {
      manager.kill();
      server.kill();
    },
  };
}
