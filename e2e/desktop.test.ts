// The desktop shell for real: its own process, a browser's windows on a virtual display, files on disk.
// The game itself goes through save, close and continue; a tiny page that speaks the bridge stands in for it where
// something must go wrong.
import { once } from "node:events";
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { createServer } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { Page } from "playwright-core";
import { afterAll, beforeAll, describe, expect, it, onTestFinished } from "vitest";
import type { DesktopBridge } from "../src/api/desktop";
import { dataFolders } from "../src/app/data-folders";
import { slotKey } from "../src/game/saves/slots";
import { skipDrawing } from "../tools/bench/page-play";
import { buildApp } from "../tools/build-app";
import { buildPage } from "../tools/build-page";
import { expectAllEnded, patience, type ShellSetting, spawnShell, startShell } from "./running-shell";
import { startVirtualDisplay, type VirtualDisplay } from "./virtual-display";

declare const quenmarlDesktop: DesktopBridge;
/** What the tiny page has heard. */
declare const heard: string[];

/** Counts its loads in a save, and saves once more when it is asked to close, unless it is told to refuse. */
const tinyPage = `<!doctype html><title>Tiny</title><script>
  const heard = [];
  let refusing = false;
  addEventListener("keydown", (event) => heard.push(event.defaultPrevented ? "cancelled" : event.code));
  quenmarlDesktop.onEscape(({ type }) => heard.push("notice " + type));
  quenmarlDesktop.onFullscreenChanged((fullscreen) => heard.push("fullscreen " + fullscreen));
  quenmarlDesktop.onCloseRequested(async (id) => {
    if (refusing) return quenmarlDesktop.replyClose(id, false).then(() => heard.push("refused " + id));
    await quenmarlDesktop.writeSave("closing", "{}");
    quenmarlDesktop.replyClose(id, true);
  });
  quenmarlDesktop.readSave("loads").then((text) =>
    quenmarlDesktop.writeSave("loads", JSON.stringify({ count: JSON.parse(text ?? '{"count":0}').count + 1 })));
</script>`;

/** Scripts with which a page might reach `address`. */
const waysOut = [
  'fetch(address, { mode: "no-cors" }).catch(() => {});',
  "void open(address);",
  `const link = Object.assign(document.body.appendChild(document.createElement("a")), { href: address });
   link.dispatchEvent(new MouseEvent("click", { ctrlKey: true }));`,
  "location.href = address;",
];

let display: VirtualDisplay;

describe.runIf(process.platform === "linux")("the desktop shell", { timeout: 3 * patience.timeout }, () => {
  beforeAll(async () => {
    display = await startVirtualDisplay(800, 500);
  });
  afterAll(() => display?.stop());

  it("saves the farm when its window is closed, and continues it at the next start", async () => {
    // No picture is looked at here, and a software GPU would draw with every core from the start to the end.
    const setting = await install((await buildPage()).replace("<script>", () => `<script>(${skipDrawing})();`));
    const first = await startShell(setting);
    const page = await first.gamePage();
    await press(page, "#t-new");
    await expect.poll(() => saved(setting, slotKey(1)), patience).not.toBeNull();
    const seed = await page.evaluate(() => {
      window.__game.player.health = 37;
      window.__game.openPause();
      return window.__game.seed;
    });
    await display.closeWindow();
    expect(await first.exitCode).toBe(0);
    expect(saved(setting, slotKey(1))).toMatchObject({ seed, player: { health: 37 } });

    // Without the page's own storage only the files can bring the farm back.
    await expectAllEnded(setting.home);
    rmSync(dataFolders(setting.home, "").profile, { recursive: true });
    const second = await startShell(setting);
    const again = await second.gamePage();
    await again.waitForSelector("#t-cont", { state: "attached" });
    const continued = await again.evaluate(() => {
      document.querySelector<HTMLElement>("#t-cont")?.click();
      const { seed, mode, player } = window.__game;
      void window.__game.quitTo("desktop", true);
      return { seed, mode, health: player.health };
    });
    expect(continued).toEqual({ seed, mode: "farmer", health: 37 });
    expect(await second.exitCode).toBe(0);
  });

  it("keeps its page in one guarded window, through a reload, a second start and a crash", async () => {
    const setting = await install(tinyPage);
    // Windowed at first: a browser that is slow to draw may leave fullscreen by itself, but never enters it.
    const { profile } = dataFolders(setting.home, "");
    mkdirSync(profile, { recursive: true });
    writeFileSync(join(profile, "window.json"), '{"fullscreen":false}');
    const shell = await startShell(setting);
    const page = await shell.gamePage();
    const loads = () => expect.poll(() => saved(setting, "loads"), patience);
    await loads().toEqual({ count: 1 });

    // The window manager takes its own time to give the window the focus, without which the shell takes no key.
    await expect.poll(() => page.evaluate(() => document.hasFocus()), patience).toBe(true);
    for (const key of ["F5", "Escape", "Control+w"]) await page.keyboard.press(key);
    await expect
      .poll(() => page.evaluate(() => heard.toSorted()), patience)
      .toEqual(["ControlLeft", "KeyW", "notice keydown", "notice keyup"]);
    await page.keyboard.press("F11");
    await expect.poll(() => page.evaluate(() => heard), patience).toContain("fullscreen true");
    await expect(page.evaluate(() => quenmarlDesktop.writeSave("../up", "{}"))).rejects.toThrow("Invalid save key.");

    const outside = await listenOutside();
    // One at a time: each comes with a gesture, which the browser would let open only one window.
    for (const attempt of waysOut) await page.evaluate(`{ const address = "${outside.address}"; ${attempt} }`);
    expect(await spawnShell(setting).exitCode).toBe(0);
    await page.evaluate(() => location.reload());
    await loads().toEqual({ count: 2 });
    expect(saved(setting, "closing")).toBeNull();

    const protocol = await page.context().newCDPSession(page);
    protocol.send("Page.crash").catch(() => {});
    await shell.answer("The game stopped unexpectedly.", "Reopen last saved farm");
    await loads().toEqual({ count: 3 });
    // Asked this late so that any window which the page opened has had its time to appear.
    await expect.poll(display.windowTitles, patience).toEqual(["Quenmarl"]);

    shell.process.kill("SIGINT");
    expect(await shell.exitCode).toBe(0);
    expect(saved(setting, "closing")).toEqual({});
    expect(outside.visits).toBe(0);
  });

  it("stays open as often as its page cannot save, and leaves nothing when it closes under an opening dialog", async () => {
    const setting = await install(tinyPage);
    const shell = await startShell(setting);
    const page = await shell.gamePage();
    await expect.poll(() => saved(setting, "loads"), patience).toEqual({ count: 1 });
    await page.evaluate("refusing = true");
    for (const id of [1, 2]) {
      await display.closeWindow();
      await expect.poll(() => page.evaluate(() => heard), patience).toContain(`refused ${id}`);
    }

    // A final failure calls for the dialog, and the late success overtakes it.
    await page.evaluate(`refusing = false; void quenmarlDesktop.onCloseRequested((id) =>
      quenmarlDesktop.replyClose(id, false, true))`);
    await display.closeWindow();
    expect(await shell.exitCode).toBe(0);
  });

  it("leaves neither a browser nor its lock when killed, and can be closed while its page hangs", async () => {
    const setting = await install(tinyPage);
    const killed = spawnShell(setting);
    await expect.poll(() => saved(setting, "loads"), patience).toEqual({ count: 1 });
    killed.process.kill("SIGKILL");
    await expectAllEnded(setting.home);

    const shell = await startShell(setting);
    const page = await shell.gamePage();
    await expect.poll(() => saved(setting, "loads"), patience).toEqual({ count: 2 });
    page.evaluate("for (;;);").catch(() => {});
    await shell.answer("The game is not answering.", "Close without saving");
    expect(await shell.exitCode).toBe(0);
  });

  it("says why it cannot start, and ends with a failure", async () => {
    const shell = await startShell(await install("<p>No script"));
    await shell.answer("The packaged game is incomplete.", "OK");
    expect(await shell.exitCode).toBe(1);
  });
});

/** Builds the shell around a page, for a user who has never played. No process of that user may outlast the test. */
async function install(page: string): Promise<ShellSetting> {
  const home = mkdtempSync(join(tmpdir(), "quenmarl-desktop-"));
  onTestFinished(() => expectAllEnded(home).finally(() => rmSync(home, { recursive: true, maxRetries: 10 })));
  return { entry: await buildApp(join(home, "application"), page), home, display };
}

/** A server that the page must never reach. */
async function listenOutside(): Promise<{ address: string; visits: number }> {
  const outside = { address: "", visits: 0 };
  const server = createServer((visitor) => {
    outside.visits++;
    visitor.destroy();
  });
  await once(server.listen(0, "127.0.0.1"), "listening");
  onTestFinished(() => void server.close());
  const bound = server.address();
  outside.address = `http://127.0.0.1:${typeof bound === "object" && bound?.port}/`;
  return outside;
}

function saved({ home }: ShellSetting, key: string): unknown {
  const file = join(dataFolders(home, "").saves, `${key}.json`);
  return existsSync(file) ? JSON.parse(readFileSync(file, "utf8")) : null;
}

/** A click that does not wait for steady frames, which a software GPU may never give. */
function press(page: Page, selector: string): Promise<void> {
  return page.dispatchEvent(selector, "click");
}
