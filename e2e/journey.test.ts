// One farm from the title screen to the next day and back from its file, played through the page's own keys and buttons.
// On the way it meets every subsystem once, so that the save at its end holds something of each.
// Frames run only when asked for, and only the last of each stretch is drawn: a software GPU takes seconds for one.
import { readdir, readFile, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { afterAll, afterEach, beforeAll, expect, test } from "vitest";
import { farmhousePlan } from "../src/core/valley/farmhouse-plan";
import { farmLayout } from "../src/core/valley/layout";
import { type GamePage, openGamePage } from "../tools/game-page";
import { Farmer } from "./farmer";
import {
  cookToTheEnd,
  crowdTheOverlay,
  fishUntilCaught,
  listenToEffects,
  refuseMouseCapture,
  rotateAllTriangles,
  watchTheStreet,
} from "./in-page";

/**
 * The reloads later in the journey open with these same flags, so what they bring back can differ
 * from the first visit only through what has been stored.
 */
const flags = "seed=1&frames=0&view=160&nofx";
const saveFile = "quenmarl-v009-save.json";
/**
 * Places on the ground are pairs of x and z, as goTo takes them, while the stove is x, y and z. As
 * tuples of fixed length they can be spread into goTo's two parameters.
 */
const mainStreet = [545, 509] as const;
const pondBank = [432, 552] as const;
const emptyField = [380, 530] as const;
const stove = [358, 47, 455] as const;

/**
 * Both are shared by the whole journey, and so is the farm behind them: a test starts where the
 * one before left the farmer, so the tests cannot be reordered or run singly.
 */
let game: GamePage;
let farmer: Farmer;
/** The block that the farmer places, and how things stood at the save. */
let placed: [number, number, number];
/**
 * What standing() answered right after the save, to be compared once the page has been reloaded.
 */
let saved: unknown;

/**
 * The inner function runs in the page and cannot see this module, so the block's place goes in as
 * an argument. `placed` must be set before the first call. The answer comes back as a copy, which
 * later play cannot change.
 */
const standing = () =>
  game.page.evaluate(([x, y, z]) => {
    const { world, player, sim, fishing, __bn } = window.__game;
    const { money } = sim.player;
    return {
      block: __bn(world.get(x, y, z)),
      pos: player.pos,
      hours: sim.time.totalHours,
      money,
      fish: fishing.J.cooler,
    };
  }, placed);
const money = () => game.page.evaluate(() => window.__game.sim.player.money);
const mode = () => game.page.evaluate(() => window.__game.mode);

// The init script must be added before the first opening, since it takes effect only on
// navigation. It then runs again at each reload of this page, but not in the second tabs opened
// further down.
beforeAll(async () => {
  game = await openGamePage();
  await game.page.addInitScript(refuseMouseCapture);
  farmer = new Farmer(game.page);
});
// An error gathered from the page fails a test even when its own expectations held.
afterEach(() => expect(game.errors).toEqual([]));
// If the page never opened, `game` is still undefined here, and a plain call would hide the first
// failure behind a second.
afterAll(() => game?.close());

test("a first visit shows the valley behind the title, and starts a farm", async () => {
  await game.open(flags);
  await game.reach("title");
  expect(await farmer.look("title")).toBeGreaterThan(200);
  await game.page.click("#t-new");
  await game.reach("farmer");
  await expect.poll(() => readdir(game.saveFolder)).toContain(saveFile);
  await farmer.look("new-farm");
});

test("nothing lies over an open notice, rod in hand or not, and a long roll call is scrolled by keyboard", async () => {
  const viewport = game.page.viewportSize();
  await game.page.setViewportSize({ width: 1280, height: 720 });
  expect(await game.page.evaluate(crowdTheOverlay)).toEqual([]);
  // KeyR takes the rod out, and pressed again puts it away. An element that is absent measures as
  // an empty box at the origin and raises no complaint, so the rod's own panel is only tested by
  // the second crowding.
  await farmer.press("KeyR", 0.5);
  expect(await game.page.evaluate(crowdTheOverlay)).toEqual([]);
  await farmer.press("KeyR", 0.5);
  if (viewport) await game.page.setViewportSize(viewport);

  await game.page.evaluate(() => {
    // Seats 0 to 3 vote yes and 4 to 6 no, which agrees with the 4 and 3 in the roll. Three copies
    // of it make the list longer than its window, or there would be nothing to scroll.
    const votes = Array.from({ length: 7 }, (_, seat) => ({ name: `Seat ${seat}`, yes: seat < 4, isPlayer: false }));
    const roll = { num: 1, day: 1, name: "A library", mine: false, votes, yes: 4, no: 3, status: "passed" } as const;
    window.__game.windows.openRollCall([roll, roll, roll]);
  });
  for (const key of ["Tab", "End"]) await game.page.keyboard.press(key);
  await game.page.waitForFunction(() => (document.querySelector(".modal .body")?.scrollTop ?? 0) > 0);
  await farmer.press("Escape");
});

test("Mabel waits at the door, and a talk with her sets the first task", async () => {
  // Half a second is ten frames of 0.05, run so that people have been drawn before Mabel is looked
  // up among them.
  await farmer.wait(0.5);
  const mabel = await game.page.evaluate(() => window.__game.peopleDrawn.find(({ civic }) => civic === "farm-guide"));
  if (!mabel) throw new Error("Mabel is not drawn.");
  await farmer.walkTo(mabel.x + 1, mabel.z + 2.5);
  expect(await farmer.aimAt(mabel.x, mabel.y + 1.3, mabel.z)).toContain("Mabel Quist");
  await farmer.hold("right", 0.1);
  await farmer.click("text=Show me how to start");
  await farmer.keepPicture("talk");
  await farmer.press("Escape", 1);
  expect(await game.page.innerText("#h-quest")).toContain("six clear ground squares");
});

test("the farmer walks to the barn, then opens the farmhouse door and goes in", async () => {
  const [barnX, barnZ] = farmLayout.barnDoor;
  const [doorX, doorZ] = farmLayout.houseDoor;
  // walkTo throws when it gets stuck, so these walks are themselves the test that the way between
  // house and barn is free.
  await farmer.walkTo(doorX + 0.5, doorZ + 4.5);
  await farmer.walkTo(barnX + 0.5, barnZ + 4.5);
  await farmer.aimAt(barnX + 0.5, 49, barnZ);
  await farmer.look("barn");

  await farmer.walkTo(doorX + 0.5, doorZ + 4.5);
  await farmer.walkTo(doorX + 0.5, doorZ + 2.5);
  expect(await farmer.aimAt(doorX + 0.5, 48, doorZ - 0.5)).toContain("Entrance door");
  await farmer.hold("right", 1);
  await farmer.look("door");
  // This goal lies behind the door, so a door that had stayed shut would stop the walk and fail
  // the test.
  await farmer.walkTo(doorX + 0.5, doorZ - 2.5);
  expect(await game.page.evaluate(() => window.__game.indoors)).toBe(true);
  await farmer.walkTo(doorX + 0.5, doorZ + 4.5);
});

test("a block that is dug up can be carried off, and one from the pack is placed", async () => {
  // The last walk aimed at the middle of a square and may end 0.3 short of it. Rounding down gives
  // the same square: from 100.2 as from 100.8 it is 100.
  const [x, , z] = await game.page.evaluate(() => window.__game.player.pos.map(Math.floor));
  await farmer.walkTo(x - 5.5, z + 0.5);
  await game.page.keyboard.press("Digit9");
  // The farmer stands in column x - 6 and aims at the next one, x - 7, just below the ground's
  // surface at 47.
  await farmer.aimAt(x - 6.5, 46.9, z + 0.5);
  await farmer.hold("left", 1);
  await farmer.wait(2);
  // The clod flies off at random, now and then out of reach: the farmer steps to where it lies, and back.
  await game.page.evaluate(() => {
    const { drops, player, skipFrames } = window.__game;
    // Both are taken before the first step: the position is copied because moving the player may
    // change it in place, and the list must not shrink while it is walked through.
    const [home, lying] = [[...player.pos], drops.serialize()];
    for (const [, , dropX, dropY, dropZ] of Array.isArray(lying) ? lying : []) {
      player.placeAt(dropX, dropY, dropZ);
      skipFrames(20, 0.05);
    }
    player.placeAt(home[0], home[1], home[2]);
  });
  expect(await farmer.count("dirt")).toBeGreaterThan(0);

  await game.page.keyboard.press("Digit0");
  await farmer.aimAt(x - 5.5, 47, z + 3.5);
  await farmer.hold("right", 0.1);
  // The point aimed at lies on top of the ground, so the block fills the cell above it. With x at
  // 100 the aim is 94.5, which falls in column 94, or x - 6.
  placed = [x - 6, 47, z + 3];
  expect(await standing()).toMatchObject({ block: "fence" });
  await farmer.look("building");
});

test("people walk and cars drive on Main Street", async () => {
  await farmer.goTo(...mainStreet);
  expect(await game.page.evaluate(watchTheStreet)).toEqual({ walker: true, car: true });
  await farmer.aimAt(mainStreet[0] + 50, 49, mainStreet[1]);
  // Some systems take a triangle's flat values from its first corner, others from its last.
  const { differing, triangles } = await game.page.evaluate(rotateAllTriangles);
  await farmer.keepPicture("street");
  // Without this count, a picture in which no draw call had been turned would pass as unchanged.
  expect(triangles).toBeGreaterThan(100_000);
  expect(differing).toBeLessThan(60);
  // However long luck takes from here on, the day stays the same.
  await game.page.evaluate(() => window.__game.setTimeScale(0));
});

test("a loaf is baked by hand from the pantry's flour, and sold at the stand", async () => {
  const [x, y, z] = stove;
  // Counted first because the pack may already hold bread; only the difference matters.
  const loaves = await farmer.count("bread");
  await game.page.evaluate((at) => window.__game.player.placeAt(at[0] + 0.5, at[1] + 0.01, at[2] + 2.5), stove);
  expect(await farmer.aimAt(x + 0.5, y + 0.5, z + 0.5)).toMatch(/stove/i);
  await farmer.hold("right", 0.1);
  await farmer.click('[data-key="cook:bread"]');
  await game.page.evaluate(cookToTheEnd);
  expect(await farmer.count("bread")).toBe(loaves + 1);
  await farmer.keepPicture("stove");
  await farmer.press("Escape");

  const before = await money();
  await farmer.press("KeyF");
  await farmer.click('[data-key="sell:bread:1"]');
  expect(await farmer.count("bread")).toBe(loaves);
  // Any rise will do, so the test does not depend on the price of bread.
  expect(await money()).toBeGreaterThan(before);
  await farmer.keepPicture("stand");
  await farmer.press("KeyF");
});

test("a fish is caught in the pond", async () => {
  const [x, z] = pondBank;
  await farmer.goTo(x, z);
  await farmer.aimAt(x, 47, z - 12);
  await farmer.press("KeyR", 0.5);
  expect(await game.page.evaluate(fishUntilCaught)).toBe(true);
  await farmer.wait(0.5);
  await farmer.keepPicture("catch");
  await farmer.press("KeyE");
  expect(await game.page.evaluate(() => window.__game.fishing.J.stats.caught)).toBe(1);
  await farmer.press("KeyR");
});

test("a rifle is bought and fired, and there is sound", async () => {
  // Enough money for the shop, whatever the earlier tests have earned or spent.
  await game.page.evaluate(() => {
    window.__game.sim.player.money += 500;
  });
  await farmer.press("KeyL");
  for (const ware of ["licence", "rifle", "ammo"]) await farmer.click(`[data-key="buy:${ware}"]`);
  await farmer.press("KeyL");
  const rounds = await farmer.count("ammo");

  const [x, z] = emptyField;
  await farmer.goTo(x, z);
  await farmer.press("KeyV", 1);
  await farmer.aimAt(x, 47, z + 6);
  // The ear must be in place before the shot, as its echo holds only what is played afterwards. A
  // handle keeps the object in the page, because its function could not be sent here.
  const ear = await game.page.evaluateHandle(listenToEffects);
  await farmer.hold("left", 0.1);
  expect(await farmer.count("ammo")).toBe(rounds - 1);
  // Polled by a timer, not by drawn frames. The echo repeats every quarter of a second without
  // fading, so a late look still hears the shot.
  await game.page.waitForFunction(({ loudest }) => loudest() > 0.01, ear, { polling: 100 });
  await farmer.press("KeyV");
});

test("the map shows the way, and God Mode all its pages and the air", async () => {
  await farmer.press("KeyM");
  expect(await game.page.innerText("#mp-side")).toContain("Your farmhouse");
  await farmer.keepPicture("map");
  await farmer.press("KeyM");

  await farmer.press("KeyG", 1.5);
  expect(await mode()).toBe("god");
  const tabs = await game.page.locator(".qmg-tab").all();
  // all() answers at once with what is there, and with no tabs the loop below would pass without
  // testing anything.
  expect(tabs.length).toBeGreaterThan(0);
  for (const tab of tabs) {
    await tab.dispatchEvent("click");
    await farmer.wait(0.3);
    expect(await game.page.innerText(".qmg-right")).not.toMatch(/NaN|undefined/);
  }
  await farmer.click('.qmg-layer[data-id="aqi"]');
  await farmer.wait(1);
  expect(await farmer.look("god-mode")).toBeGreaterThan(200);
  await farmer.press("KeyG", 1.5);
  expect(await mode()).toBe("farmer");
});

test("the farmer sleeps until morning, and after a reload finds block, place, hour, money and fish again", async () => {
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
  // No frames are asked for between continuing and this comparison, so even position and hour must
  // match exactly.
  expect(await standing()).toEqual(saved);
  await farmer.look("morning");
});

test("a file whose town cannot be used is kept, and its backup opens instead", async () => {
  await game.page.evaluate(() => {
    window.__game.quitting = true;
  });
  const path = join(game.saveFolder, saveFile);
  // The file stays readable JSON and only its town is replaced, so it is the content that gets
  // refused, not the format.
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
  // The waiting tab must not even have started a game, which could otherwise write to the same
  // farm.
  expect(await second.evaluate(() => "__game" in window)).toBe(false);
  await second.close();

  await game.page.getByRole("button", { name: "Continue Willow Bend" }).click();
  // Where the extension is missing nothing happens here, and the wait for the message below fails
  // instead.
  await game.page.evaluate(() => window.__game.renderer.gl.getExtension("WEBGL_lose_context")?.loseContext());
  await game.page.getByText("The graphics card has dropped the game's picture.").waitFor();
  await farmer.keepPicture("halt");
});

test("a forgotten tab gives way to a farm that was played on elsewhere, and saves nothing over it", async () => {
  const [farm, list] = [saveFile, "quenmarl-v013-farms.json"].map((name) => join(game.saveFolder, name));
  const farms = JSON.parse(await readFile(list, "utf8"));
  farms.meta[1].savedAt = Date.now();
  await writeFile(list, JSON.stringify(farms));
  // A text that the game itself would not write, so that any save over it shows.
  await writeFile(farm, '{"played":"on"}');

  const second = await game.page.context().newPage();
  await second.goto(game.page.url());
  await game.page.getByText("this page is out of date").waitFor();
  // Closing this way runs the page's leaving handlers, its last chance to save over the newer
  // farm.
  await game.page.close({ runBeforeUnload: true });
  await second.getByText("Your save has been kept").waitFor();
  expect(await readFile(farm, "utf8")).toBe('{"played":"on"}');
});
