// The built desktop shell as a process of its own, and a way to look into its windows.
import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { readFile, rm } from "node:fs/promises";
import { join } from "node:path";
import { type Browser, chromium, type Page } from "playwright-core";
import { expect, onTestFinished, vi } from "vitest";
import { dataFolders } from "../src/app/data-folders";
import { endProcess, killProcessesUsing, processesUsing } from "./processes";
import type { VirtualDisplay } from "./virtual-display";

/** Only a failing test waits this long. Generous, since a software GPU on a busy machine takes seconds for a frame. */
export const patience = { timeout: 400_000, interval: 100 };
const endingPatience = { timeout: 120_000, interval: 100 };

// The shell itself opens no port. This one is the test's window into the browser.
const testFlags = "--remote-debugging-port=0 --use-angle=swiftshader --ignore-gpu-blocklist --disable-gpu-watchdog";

export interface ShellSetting {
  /** The path of the built shell. */
  entry: string;
  /** The folder that takes the place of the user's application data. */
  home: string;
  display: VirtualDisplay;
}

export interface ShellProcess {
  process: ChildProcess;
  exitCode: Promise<number | null>;
}

export interface RunningShell extends ShellProcess {
  /** Waits for the game's page. */
  gamePage(): Promise<Page>;
  /** Waits for a dialog with this text, and presses one of its buttons. */
  answer(text: string, button: string): Promise<void>;
}

export function spawnShell({ entry, home, display }: ShellSetting): ShellProcess {
  const env = { ...display.environment, LOCALAPPDATA: home, QUENMARL_BROWSER_FLAGS: testFlags };
  const child = spawn(process.execPath, [entry], { env, stdio: ["ignore", "ignore", "inherit"] });
  onTestFinished(() => endProcess(child, "SIGKILL"));
  return { process: child, exitCode: once(child, "exit").then(([code]) => code) };
}

/** Waits until nothing of this user's browser is left. Processes that stay are killed, and fail the test. */
export async function expectAllEnded(home: string): Promise<void> {
  try {
    await vi.waitFor(() => expect(processesUsing(home), "processes left behind").toEqual([]), endingPatience);
  } finally {
    killProcessesUsing(home);
  }
}

export async function startShell(setting: ShellSetting): Promise<RunningShell> {
  const portFile = join(dataFolders(setting.home, "").profile, "DevToolsActivePort");
  await rm(portFile, { force: true });
  const shell = spawnShell(setting);
  const browser = await vi.waitFor(() => connect(portFile), patience);
  const [context] = browser.contexts();
  context.setDefaultTimeout(patience.timeout);
  // Without a listener Playwright would answer the browser's "leave?" dialog, which is the shell's to answer.
  context.on("dialog", () => {});

  async function dialogWith(text: string): Promise<Page | undefined> {
    for (const page of context.pages().filter((page) => !isGame(page))) {
      const matches = page.getByText(text).count();
      // A window may close while it is searched.
      if (await matches.catch(() => 0)) return page;
    }
    return undefined;
  }

  return {
    ...shell,
    gamePage: () => vi.waitUntil(() => context.pages().find(isGame), patience),
    async answer(text, button) {
      const dialog = await vi.waitUntil(() => dialogWith(text), patience);
      // The buttons are live once one of them has the focus. The click closes the window under the call's feet.
      await dialog.waitForSelector("button:focus");
      const closed = dialog.waitForEvent("close");
      const clicked = dialog.getByRole("button", { name: button }).click();
      await Promise.all([closed, clicked.catch(() => {})]);
    },
  };
}

async function connect(portFile: string): Promise<Browser> {
  const [port] = (await readFile(portFile, "utf8")).split("\n");
  return chromium.connectOverCDP(`http://127.0.0.1:${port}`, { noDefaults: true, timeout: patience.timeout });
}

function isGame(page: Page): boolean {
  return page.url().startsWith("https://");
}
