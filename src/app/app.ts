// The desktop shell's start-up. The shell owns the one window and all that needs rights which the page lacks: the
// data folders, the save files, the fullscreen memory and the decision to close. It never interprets a farm.
import * as nodeFiles from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import { errorText } from "../core/text";
import { version } from "../core/version";
import { channels } from "./channels";
import type { CloseController, CloseTimer } from "./close-controller";
import { wireClosing } from "./closing";
import { dataFolders } from "./data-folders";
import { GAME_URL, gameHost, gameScheme } from "./game-address";
import { gameGuards } from "./guards";
import { interceptCommandKeys, servePageRequests } from "./page-requests";
import type { ShellServices, ShellWindow } from "./platform/services";
import { gamePolicy } from "./policy";
import { createSaveService, type SaveService } from "./save-service";
import { recallFullscreen, rememberFullscreen, type ShellFiles, windowOptions } from "./window-options";

const VERSION = version;

/** What the application folder holds beside the shell itself. */
export const applicationFiles = { page: "game.html", bridgeScript: "bridge.js", icon: "quenmarl.ico" } as const;

export interface DesktopOptions {
  /** The application folder; by default the one that holds the shell. */
  directory?: string;
  /** The folder that holds the data root; by default the environment's LOCALAPPDATA. */
  localAppData?: string;
  io?: ShellFiles;
  saveFactory?: (options: { directory: string }) => SaveService;
  timer?: CloseTimer;
}

export interface Desktop {
  win: ShellWindow;
  closeController: CloseController;
  saves: SaveService;
  version: string;
}

export async function startDesktop(
  shell: ShellServices,
  {
    directory = fileURLToPath(new URL(".", import.meta.url)),
    localAppData = process.env.LOCALAPPDATA,
    io = nodeFiles,
    saveFactory = createSaveService,
    timer,
  }: DesktopOptions = {},
): Promise<Desktop | { duplicate: true }> {
  shell.setIdentity("Quenmarl", "game.quenmarl.desktop");
  const folders = dataFolders(localAppData, shell.userDataFolder);
  io.mkdirSync(folders.profile, { recursive: true });
  shell.setProfileFolder(folders.profile);
  if (!(await shell.takeInstanceLock())) {
    shell.quit();
    return { duplicate: true };
  }
  shell.registerScheme(gameScheme, gameHost);
  shell.setEnginePreferences({ highPerformanceGpu: true, pinchZoom: false, overscrollNavigation: false });
  await shell.whenReady();

  const fullscreen = recallFullscreen(io, folders.profile);
  const page = io.readFileSync(join(directory, applicationFiles.page), "utf8");
  const policy = gamePolicy(page);
  const saves = saveFactory({ directory: folders.saves });
  const win = await shell.createWindow(
    windowOptions(join(directory, applicationFiles.bridgeScript), join(directory, applicationFiles.icon), fullscreen),
  );

  const closeController = wireClosing(shell, win, saves, timer);
  servePageRequests(win, saves, closeController);
  win.setGuards(gameGuards(win, page, policy));
  interceptCommandKeys(win);
  win.on("fullscreenChanged", function writeDisplay() {
    rememberFullscreen(io, folders.profile, win.fullscreen);
    if (!win.destroyed) win.send(channels.fullscreenChanged, win.fullscreen);
  });

  await win.load(GAME_URL).catch((error) => {
    // A player who closes the window while it loads has seen no failure.
    if (!win.destroyed) throw error;
  });
  win.show();
  // A browser that is slow to draw its first page may have left fullscreen by itself.
  if (fullscreen && !win.fullscreen) await win.setFullscreen(true).catch(console.error);
  return { win, closeController, saves, version: VERSION };
}

/** A failed start ends the process past the close handshake, which would wait for a page that never came. */
export async function runDesktop(shell: ShellServices, options?: DesktopOptions): Promise<void> {
  try {
    if ("duplicate" in (await startDesktop(shell, options))) console.log("Quenmarl is already running.");
  } catch (error) {
    await shell.showErrorBox("Quenmarl could not start", errorText(error) || String(error));
    await shell.exit(1);
  }
}
