// The page opened as a file by itself. It has no save folder, so the browser's database keeps its farms.
import { mkdtemp, readdir, rm, stat, truncate, writeFile } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { pathToFileURL } from "node:url";
import { chromium, type Page } from "playwright-core";
import { expect, onTestFinished, test } from "vitest";
import { buildPage } from "../tools/build-page";
import { openGamePage } from "../tools/game-page";
import { ensureBrowser } from "../tools/setup";

const farm = "quenmarl-v009-save";

/** The farmer's money in page storage's copy, in the database's, and in the backups of both. */
const moneyInCopies = (page: Page, key: string) =>
  page.evaluate(async (key) => {
    const copies = await window.__game.saveStore.copies(key, undefined, true);
    return copies.map(({ raw }) => raw && JSON.parse(raw).sim.player.money);
  }, key);

const saveWithMoney = (page: Page, money: number) =>
  page.evaluate((money) => {
    window.__game.sim.player.money = money;
    return window.__game.saveNow();
  }, money);

test("a farm outlives the page and page storage, can be deleted, and is kept anew once site data is cleared", async () => {
  const { page, saveFolder, close } = await openGamePage();
  onTestFinished(close);
  const file = join(saveFolder, "game.html");
  await writeFile(file, await buildPage());
  const address = `${pathToFileURL(file)}?seed=1&autostart&frames=0&view=48&nofx`;
  await page.goto(address);
  await page.waitForFunction(() => window.__game?.playing);
  const next = await page.context().newPage();
  await next.goto(address);
  await next.getByText("already open in another tab").waitFor();

  for (const money of [1111, 2222, 3333]) expect(await saveWithMoney(page, money)).toBe(true);
  await page.evaluate(() => {
    window.__game.quitting = true;
    localStorage.clear();
  });
  await page.close();
  await next.waitForFunction(() => window.__game?.playing);
  expect(await moneyInCopies(next, farm)).toEqual([null, 3333, null, 2222]);
  // There is no launcher to quit, either.
  const found = await next.evaluate(() => [window.__game.sim.player.money, window.__game.canQuitToDesktop]);
  expect(found).toEqual([3333, false]);

  expect(await next.evaluate(() => window.__game.deleteFarm(1))).toBe(true);
  expect(await moneyInCopies(next, farm)).toEqual([null, null, null, null]);
  expect(await moneyInCopies(next, `${farm}.recovery`)).toEqual([null, 3333, null, 2222]);

  const devtools = await next.context().newCDPSession(next);
  await devtools.send("Storage.clearDataForOrigin", { origin: "file://", storageTypes: "all" });
  expect(await saveWithMoney(next, 4444)).toBe(true);
  expect((await moneyInCopies(next, farm))[1]).toBe(4444);
});

test("the loading screen stands from the start, and says when the browser takes long to open its database", async () => {
  const { page, saveFolder, close } = await openGamePage();
  onTestFinished(close);
  const file = join(saveFolder, "game.html");
  await writeFile(file, await buildPage());
  await page.addInitScript(() => {
    const open = indexedDB.open.bind(indexedDB);
    IDBFactory.prototype.open = (name) => {
      const request = open(name);
      const answer = new Promise((resolve) => addEventListener("answer", resolve));
      Object.defineProperty(request, "onsuccess", {
        set: (heard) => request.addEventListener("success", (event) => void answer.then(() => heard(event))),
      });
      return request;
    };
  });
  await page.goto(pathToFileURL(file).href);
  const screen = page.locator(".screen.loading");
  expect(await screen.innerText()).toContain("Preparing…");
  await screen.getByText("Waiting for the browser to open your saved farms.").waitFor();
  await page.evaluate(() => dispatchEvent(new Event("answer")));
  await page.waitForFunction(() => window.__game);
  expect(await screen.innerText()).not.toContain("Waiting");
});

test("a farm whose file was cut short is copied as far as it goes, then deleted, and the browser still answers", async () => {
  const folder = await mkdtemp(join(tmpdir(), "quenmarl-"));
  onTestFinished(() => rm(folder, { recursive: true, force: true }));
  const file = join(folder, "game.html");
  await writeFile(file, await buildPage());
  const openPage = async () => {
    const context = await chromium.launchPersistentContext(folder, { executablePath: ensureBrowser() });
    onTestFinished(() => context.close());
    const page = await context.newPage();
    await page.goto(pathToFileURL(file).href);
    await page.waitForFunction(() => window.__game);
    return page;
  };
  const size = 100_000;

  const before = await openPage();
  await before.evaluate((size) => window.__game.saveStore.writeUnhurried("cut", ["x".repeat(size)]), size);
  await before.context().close();
  for (const name of await readdir(folder, { recursive: true })) {
    const path = join(folder, name);
    if (name.includes(".indexeddb.blob") && (await stat(path)).size === size) await truncate(path, size / 2);
  }

  const page = await openPage();
  const lengths = await page.evaluate(async () => {
    const { saveStore } = window.__game;
    await saveStore.remove("cut");
    const copies = await Promise.all(["cut", "cut.recovery"].map((key) => saveStore.copies(key)));
    return copies.map(([, { raw }]) => raw?.length);
  });
  expect(lengths).toEqual([undefined, size / 2]);
});
