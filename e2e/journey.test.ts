// One farm from the title screen to the next day and back from its file, played through the page's own keys and buttons.
// Frames run only when asked for, and only the last of each stretch is drawn: a software GPU takes seconds for one.
import { readdir, readFile, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { afterAll, afterEach, beforeAll, expect, test } from "vitest";
import { farmhousePlan } from "../src/core/valley/farmhouse-plan";
import { farmLayout } from "../src/core/valley/layout";
import { type GamePage, openGamePage } from "../tools/game-page";
import { Farmer } from "./farmer";

const flags = "seed=1&frames=0&view=160&nofx";
const saveFile = "quenmarl-v009-save.json";

let game: GamePage;
let farmer: Farmer;
/** The block that the farmer places, and how things stood at the save. */
let placed: [number, number, number];
let saved: unknown;

const standing = () =>
  game.page.evaluate(([x, y, z]) => {
    const { world, player, sim, __bn } = window.__game;
    return { block: __bn(world.get(x, y, z)), pos: player.pos, hours: sim.time.totalHours };
  }, placed);

beforeAll(async () => {
  game = await openGamePage();
  farmer = new Farmer(game.page);
});
afterEach(() => expect(game.errors).toEqual([]));
afterAll(() => game?.close());

test("a first visit shows the valley behind the title, and starts a farm", async () => {
  await game.open(flags);
  await game.reach("title");
  expect(await farmer.look("title")).toBeGreaterThan(200);
  await game.page.click("#t-new");
  await game.reach("farmer");
  await expect.poll(() => readdir(game.saveFolder), { timeout: 30_000 }).toContain(saveFile);
  await farmer.look("new-farm");
});

test("the farmer walks to the barn, then opens the farmhouse door and goes in", async () => {
  const [barnX, barnZ] = farmLayout.barnDoor;
  const [doorX, doorZ] = farmLayout.houseDoor;
  await farmer.walkTo(doorX + 0.5, doorZ + 4.5);
  await farmer.walkTo(barnX + 0.5, barnZ + 4.5);
  await farmer.aimAt(barnX + 0.5, 49, barnZ);
  await farmer.look("barn");

  await farmer.walkTo(doorX + 0.5, doorZ + 4.5);
  await farmer.walkTo(doorX + 0.5, doorZ + 2.5);
  expect(await farmer.aimAt(doorX + 0.5, 48, doorZ - 0.5)).toContain("Entrance door");
  await farmer.hold("right", 1);
  await farmer.look("door");
  await farmer.walkTo(doorX + 0.5, doorZ - 2.5);
  expect(await game.page.evaluate(() => window.__game.indoors)).toBe(true);
  await farmer.walkTo(doorX + 0.5, doorZ + 4.5);
});

test("a block that is dug up can be carried off, and one from the pack is placed", async () => {
  const [x, , z] = await game.page.evaluate(() => window.__game.player.pos.map(Math.floor));
  const count = (item: string) => game.page.evaluate((id) => window.__game.farm.count(id), item);
  await farmer.walkTo(x - 5.5, z + 0.5);
  await game.page.keyboard.press("Digit9");
  await farmer.aimAt(x - 6.5, 46.9, z + 0.5);
  await farmer.hold("left", 1);
  await farmer.wait(2);
  // The clod flies off at random, now and then out of reach: the farmer steps to where it lies, and back.
  await game.page.evaluate(() => {
    const { drops, player, skipFrames } = window.__game;
    const [home, lying] = [[...player.pos], drops.serialize()];
    for (const [, , dropX, dropY, dropZ] of Array.isArray(lying) ? lying : []) {
      player.placeAt(dropX, dropY, dropZ);
      skipFrames(20, 0.05);
    }
    player.placeAt(home[0], home[1], home[2]);
  });
  expect(await count("dirt")).toBeGreaterThan(0);

  await game.page.keyboard.press("Digit0");
  await farmer.aimAt(x - 5.5, 47, z + 3.5);
  await farmer.hold("right", 0.1);
  placed = [x - 6, 47, z + 3];
  expect(await standing()).toMatchObject({ block: "fence" });
  await farmer.look("building");
});

test("the farmer sleeps until morning, and after a reload finds the block, the place and the hour again", async () => {
  const { wake, bed, bedY } = farmhousePlan({ farmhouseLayout: "upstairs" });
  await game.page.evaluate(([x, y, z]) => {
    window.__game.sim.skipTo(21);
    window.__game.player.placeAt(x, y, z);
  }, wake);
  expect(await farmer.aimAt(bed[0] + 0.5, bedY + 0.4, bed[1] + 0.5)).toContain("sleep until morning");
  await farmer.look("bedtime");
  await game.page.keyboard.press("KeyE");
  await game.page.getByText("Good morning.").first().waitFor();
  expect(await game.page.evaluate(() => window.__game.sim.time)).toMatchObject({ day: 2, hour: 6 });

  await game.page.keyboard.press("Escape");
  await game.page.click("#p-save");
  await game.page.getByRole("button", { name: "Saved" }).waitFor();
  saved = await standing();

  // Without page storage the farm can only come back from its file.
  await game.page.evaluate(() => {
    window.__game.quitting = true;
    localStorage.clear();
  });
  await game.open(flags);
  await game.reach("title");
  await game.page.getByRole("button", { name: "Continue Willow Bend" }).click();
  expect(await standing()).toEqual(saved);
  await farmer.look("morning");
});

test("a file whose town cannot be used is kept, and its backup opens instead", async () => {
  await game.page.evaluate(() => {
    window.__game.quitting = true;
  });
  const path = join(game.saveFolder, saveFile);
  const damaged = JSON.stringify({ ...JSON.parse(await readFile(path, "utf8")), sim: { version: 2 } });
  await writeFile(path, damaged);
  await game.open(flags);
  await game.page.getByText("Your save has been kept").waitFor();
  await farmer.keepPicture("recovery");
  await game.page.getByRole("button", { name: /Open previous save/ }).click();
  await game.reach("title");

  expect(await standing()).toMatchObject({ block: "fence" });
  const [copies] = await readdir(join(game.saveFolder, "Recovery"));
  expect(await readFile(join(game.saveFolder, "Recovery", copies, saveFile), "utf8")).toBe(damaged);
});

test("a second tab waits for the first, and a lost graphics card stops the game with a word", async () => {
  const second = await game.page.context().newPage();
  await second.goto(game.page.url());
  await second.getByText("already open in another tab").waitFor();
  expect(await second.evaluate(() => "__game" in window)).toBe(false);
  await second.close();

  await game.page.getByRole("button", { name: "Continue Willow Bend" }).click();
  await game.page.evaluate(() => window.__game.renderer.gl.getExtension("WEBGL_lose_context")?.loseContext());
  await game.page.getByText("The graphics card has dropped the game's picture.").waitFor();
  await farmer.keepPicture("halt");
});
