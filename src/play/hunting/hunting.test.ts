// @vitest-environment happy-dom
// @runs alone
// The hunt on the real valley, by keys and mouse.

import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import type { BigAnimal, Deer, Quarry } from "../../api/creatures";
import type { EntitiesApi } from "../../api/entities";
import type { Point } from "../../core/geometry";
import { planeLength, rectCentre } from "../../core/geometry";
import { jsonCopy } from "../../core/json";
import { makeRng } from "../../core/rng";
import { seasons } from "../../core/time";
import { fixedBuilding } from "../../core/valley/buildings";
import { lotById } from "../../core/valley/lots";
import { type Vec3, vecAddScaled, vecLerp, vecNormalize, vecSub } from "../../core/vec";
import { selectSlot } from "../../game/input/farmer-keys";
import { startTestGame, type TestGame } from "../../game/test-game";
import { modelRegistries } from "../../models/registries";
import { find } from "../../ui/dom";
import { WildRange } from "../wildlife/big/range";
import { spawnHerd } from "../wildlife/herd-spawn";
import { Wildlife } from "../wildlife/wildlife";
import { blockDist, firstHit, huntRange } from "./bullet";
import { leaveCarcass } from "./carcasses";
import type { ZoneName } from "./hit-zones";
import { hitZones, isQuarry } from "./hit-zones";
import { Hunting } from "./hunting";
import { inNoShootZone } from "./no-shoot";

let page: TestGame;
let game: TestGame["game"];
let hunt: Hunting;
let wildlife: Wildlife;

const woods: Point = [740.5, 830.5];
const park: Point = [430, 880];

beforeAll(async () => {
  page = await startTestGame();
  game = page.game;
  if (!(game.hunting instanceof Hunting && game.wildlife instanceof Wildlife)) throw new Error("No hunt.");
  hunt = game.hunting;
  wildlife = game.wildlife;
});

beforeEach(() => {
  vi.spyOn(Math, "random").mockImplementation(makeRng(5));
  page.reset();
  game.sim.player.money = 5000;
  hunt.drawn = false;
  hunt.warden = null;
  hunt.carcasses.length = hunt.hunters.length = 0;
});

afterEach(() => void vi.mocked(Math.random).mockRestore());

/** Puts the farmer on the ground, with no animal about and none to come. */
function goTo([x, z]: Point): void {
  game.player.placeAt(x, hunt.restingY(x, z) + 0.05, z);
  for (const creature of wildlife.list) wildlife.removeOne(creature);
  wildlife.spawnT = Infinity;
  page.run(0.3);
}

/** A ten-point buck, side on, with nothing between it and the farmer. */
function buckNear(place: Point): Deer {
  goTo(place);
  const { player } = game;
  const spot = () => {
    const [x, , z] = vecAddScaled(player.pos, player.dir(), 6);
    return [x, hunt.restingY(x, z), z] as const;
  };
  const isHidden = ([x, y, z]: Vec3) => {
    const o = player.eye();
    return [0.7, 1.7].some((up) => blockDist(game.world, { o, d: vecNormalize(vecSub([x, y + up, z], o)) }) < 9);
  };
  for (player.yaw = player.pitch = 0; isHidden(spot()) && player.yaw < 7; ) player.yaw += 0.3;
  const [x, , z] = spot();
  spawnHerd(wildlife, { x, z, g: wildlife.ground(x, z) });
  const [deer, ...others] = wildlife.list.filter((creature) => creature.type === "deer");
  for (const other of others) wildlife.removeOne(other);
  const looks = { buck: true, points: 10, score: 150, kg: 80, s: 1, gz: 0 };
  return Object.assign(deer, looks, { x, y: hunt.restingY(x, z), z, yaw: Math.PI / 2 - player.yaw });
}

function shoot(animal: Quarry, zone: ZoneName): void {
  if (!hunt.drawn) page.press("KeyV");
  const [x = 0, y = 0, z = 0] = hitZones(animal).find((sphere) => sphere[4] === zone) ?? [];
  const [dx, dy, dz] = vecSub([x, y, z], game.player.eye());
  Object.assign(game.player, { yaw: Math.atan2(dx, -dz), pitch: Math.atan2(dy, planeLength(dx, dz)) });
  hunt.cool = 0;
  page.click(0);
}

const buyButton = (what: string) => find<HTMLButtonElement>(document, `[data-key="buy:${what}"]`);

// Each step builds on the papers and the record that the one before has left.
describe("a hunter's career", { shuffle: false }, () => {
  test("begins in the hunting window", () => {
    page.press("KeyV");
    expect(page.lastMessage()).toMatch(/^You have no rifle/);
    page.press("KeyL");
    expect(buyButton("tag").disabled).toBe(true);
    for (const what of ["licence", "tag", "rifle", "ammo"]) buyButton(what).click();
    expect(["licence", "tag", "rifle"].map((what) => buyButton(what).disabled)).toEqual([true, false, true]);
    game.sim.player.money = 0;
    buyButton("ammo").click();
    expect([game.farm.count("rifle"), game.farm.count("ammo"), game.sim.player.money]).toEqual([1, 20, 0]);
    expect(document.querySelector("#hu-body p.down")).not.toBeNull();
    page.press("KeyL");
    expect(game.mode).toBe("farmer");
  });

  test("the scope zooms and steadies, and a window takes it off the screen", () => {
    goTo(woods);
    page.press("KeyV");
    hunt.onMouse(2, true);
    page.key("keydown", "ShiftLeft");
    for (let frame = 0; frame < 30; frame++) hunt.update(0.05);
    expect(hunt.view_(0, 0, 90).fov).toBe(20);
    expect(find(document, "#scope-br").textContent).toBe("holding breath ••••");
    for (let frame = 0; frame < 75; frame++) hunt.update(0.05);
    expect(find(document, "#scope-br").textContent).toBe("catching your breath");
    page.press("KeyL");
    expect([find(document, "#scope").hidden, game.hud.el.classList.contains("scoped")]).toEqual([true, false]);
  });

  test("rifle and rod put each other away", () => {
    game.hotbar[9] = "rifle";
    game.fishing.onKey("KeyR");
    selectSlot(game, 9);
    expect([hunt.drawn, game.fishing.active]).toEqual([true, false]);
    page.press("KeyR");
    page.run(0.05);
    expect([hunt.drawn, game.fishing.active]).toEqual([false, true]);
    Object.assign(game.fishing, { lockMove: true });
    selectSlot(game, 0);
    page.press("KeyV");
    expect([hunt.drawn, game.slot]).toEqual([false, 9]);
    Object.assign(game.fishing, { lockMove: false });
    page.press("Digit1");
  });

  test("a refused shot costs no round", () => {
    const buck = buckNear(woods);
    const [x, y, z] = vecLerp(game.player.pos, [buck.x, buck.y, buck.z], 0.7);
    game.peopleDrawn.push({ x, y, z });
    shoot(buck, "vitals");
    expect(page.lastMessage()).toBe("Someone is in the line of fire!");
    goTo(fixedBuilding("townhall").door);
    page.click(0);
    expect(page.lastMessage()).toBe("No shooting this close to town or anyone's house.");
    expect([game.farm.count("ammo"), hunt.cool]).toEqual([20, 0]);
  });

  test("a gut-shot buck runs, goes down on the ground, and is dressed", () => {
    const buck = buckNear(woods);
    shoot(buck, "gut");
    expect(page.lastMessage()).toBe("A poor shot: it ran. Follow the blood.");
    for (let frame = 0; frame < 95; frame++) wildlife.update(0.1);
    expect(page.lastMessage()).toMatch(/^Down: a 10-point buck, 80 kg\. That rack scores 150\. One for the wall!/);
    expect([game.sim.hunt.tags, game.sim.hunt.trophies.buck.length]).toEqual([0, 1]);
    const saved = jsonCopy(hunt.serialize());
    hunt.restore(undefined);
    expect(hunt.carcasses).toEqual([]);
    hunt.restore({ carcasses: [null, { animal: "constructor", x: 1, y: 1, z: 1, kg: 1 }, ...saved.carcasses] });
    expect(hunt.carcasses).toHaveLength(1);
    goTo([buck.x, buck.z]);
    page.run(2);
    expect(["venison", "hide", "trophy_rack", "ammo"].map((item) => game.farm.count(item))).toEqual([7, 1, 1, 19]);
  });

  test("poaching goes unseen, then warned, fined and arrested, and the rifle is held", async () => {
    const toast = vi.spyOn(game.hud, "toast");
    const arrested = vi.spyOn(game, "arrested");
    const poach = (seen: boolean) => {
      const buck = buckNear(park);
      const { pos } = game.player;
      game.peopleDrawn.length = 0;
      if (seen) game.peopleDrawn.push({ x: pos[0], y: pos[1] + 30, z: pos[2] + 40 });
      toast.mockClear();
      shoot(buck, "head");
      return toast.mock.lastCall?.[0].headline ?? page.lastMessage();
    };
    expect(poach(false)).toMatch(/Nobody saw/);
    expect(poach(true)).toBe("A warning from the warden");
    hunt.update(2.9);
    expect(hunt.carcasses.map(({ confiscated }) => confiscated)).toEqual([false, true]);
    hunt.update(0.2);
    expect(hunt.carcasses).toHaveLength(1);
    expect(poach(true)).toBe("Fined for poaching");
    Object.assign(game.sim.lots.es_h2, { status: "built", use: "police" });
    expect(poach(true)).toBe("Arrested for poaching");
    await arrested.mock.results[0].value;
    const [x, z] = lotById.get("es_h2")?.door ?? park;
    expect(hunt.distanceTo({ x, z })).toBeLessThan(2);
    expect(page.lastMessage()).toMatch(/^Released at 7 am\. \$\d+ fine paid/);
    for (const key of ["KeyV", "Digit0"]) {
      page.press(key);
      expect([hunt.drawn, page.lastMessage()]).toEqual([false, "The police are holding your rifle for 2 more days."]);
    }
  });
});

test("a lot is closed to the rifle from the day on which it is being built", () => {
  const lot = lotById.get("tm_c1");
  const [x, z] = lot ? rectCentre(lot) : woods;
  const closed = ["proposed", "approved", "building", "built"].map((status) => {
    Object.assign(game.sim.lots.tm_c1, { status });
    hunt.townHasBuilt();
    return inNoShootZone(hunt, x, z);
  });
  expect(closed).toEqual([false, false, true, true]);
});

test("a trunk stops a bullet", () => {
  const [x, y, z] = game.logTrees[0];
  expect(blockDist(game.world, { o: [x - 1.5, y + 1.2, z + 0.5], d: [1, 0, 0] })).toBeLessThan(2.5);
});

test("at 150 m the bullet passes 1.57 m below the aim", () => {
  const buck = Object.assign(buckNear(woods), { x: 150, y: 0, z: 0, yaw: 0 });
  const zoneHit = (height: number) => firstHit([buck], { o: [0, height, 0.25], d: [1, 0, 0] }, huntRange)?.zone;
  expect([zoneHit(0.98), zoneHit(0.98 + 1.57)]).toEqual([undefined, "vitals"]);
});

test("the warden comes to the park, is among the people drawn, and stays where she is under a window", () => {
  game.sim.step(2);
  goTo(park);
  for (let second = 0; second < 600 && !hunt.warden; second++) hunt.update(1);
  page.run(0.05);
  expect(game.peopleDrawn).toContain(hunt.warden);
  const { warden } = hunt;
  page.press("KeyL");
  page.press("KeyL");
  page.run(0.05);
  expect([hunt.warden, warden]).toEqual([warden, expect.anything()]);
});

test("every big animal comes at home, and all that is drawn of them has a model", () => {
  const wild = { ...game.sim.wild, hatchNight: true, nesting: true };
  const view = vi.spyOn(WildRange.prototype, "wild").mockReturnValue(wild);
  const clock = { h: 20.5, day: false, twilight: true, season: seasons.summer, rain: 0, temp: 20 };
  const dusk = vi.spyOn(wildlife, "clock").mockReturnValue(clock);
  const drawn = new Set<string>();
  const ents: EntitiesApi = Object.create(game.ents, { add: { value: (name: string) => drawn.add(name) } });
  // biome-ignore format: table
  const homes = {
    goat: [200, 250], cougar: [270, 420], bear: [270, 420], gator: [700, 940], beaver: [275, 745], turtle: [480, 955],
    hatchling: [480, 955],
  } satisfies Record<BigAnimal["type"], Point>;
  for (const [type, home] of Object.entries(homes)) {
    goTo(home);
    const animal = () => wildlife.list.find((creature) => creature.type === type);
    for (let tick = 0; tick < 5000 && !animal(); tick++) wildlife.wild.spawnTick(9);
    const found = animal();
    expect(found?.type).toBe(type);
    wildlife.draw(ents);
    if (found && isQuarry(found)) leaveCarcass(hunt, found);
  }
  hunt.holdT = 1;
  for (hunt.shotT = 0; hunt.shotT < 1; hunt.shotT += 0.01) hunt.draw(ents, []);
  const registered = new Set(modelRegistries.flatMap((table) => Object.keys(table)));
  expect([...drawn].filter((name) => !registered.has(name) && !game.ents.models.has(name))).toEqual([]);
  expect([...drawn]).toEqual(expect.arrayContaining([...Object.keys(homes), "gator_down", "rifle_bolt4"]));
  for (const spy of [view, dusk]) spy.mockRestore();
});

test("a blow that takes the last health is not healed in the next frame", () => {
  game.player.health = 0;
  page.run(0.3);
  expect(game.player.dead).toBe(true);
});
