// The cards, lights, smoke and signs of a real town, on a flat world.

import { beforeEach, expect, test, vi } from "vitest";
import { fixedBuilding, fixedBuildings } from "../../core/valley/buildings";
import { worldDims } from "../../core/valley/dimensions";
import { lotDefs } from "../../core/valley/lots";
import { World } from "../../core/world/world";
import { PlayerBody } from "../../game/player/body";
import { createSim } from "../../sim/assembly/create-sim";
import { buildSigns } from "../signs/build-signs";
import { BuildingLife } from "./building-life";

/**
 * Runs a whole simulation with a fixed seed and checks what `BuildingLife` and `buildSigns` show
 * of it. Each test bends the state by hand, by moving citizens or by overwriting a firm, a home or
 * a lot, and then reads the mask, the smoke, the card or the signs. World and mask are shared by
 * all tests, while the game and the `BuildingLife` are new for each.
 */
const world = new World(16, 16, 16);
const house = fixedBuildings.filter(({ type }) => type === "home")[0];
const shopLot = lotDefs.filter(({ zone }) => zone === "com")[0];

function newGame() {
  const _lotBase = new Map(lotDefs.map(({ id }) => [id, 47]));
  return { world, sim: createSim({ seed: 1 }), player: new PlayerBody(world), _lotBase };
}

let game: ReturnType<typeof newGame>;
let life: BuildingLife;
const mask = new Uint8Array(worldDims.W * worldDims.D);

beforeEach(() => {
  // The new `BuildingLife` matters as much as the new game: it remembers which places were dark,
  // and would otherwise report no change for a mask that an earlier test had filled.
  game = newGame();
  life = new BuildingLife(game);
});

/** Makes the first citizens, and them alone, the house's residents, all at home. */
function settle(count: number): void {
  for (const [at, citizen] of game.sim.citizens.entries()) {
    // Everybody else is moved to a place that does not exist, so that no other citizen counts as
    // being in the house.
    const homeId = at < count ? house.id : "nowhere";
    Object.assign(citizen, { homeId, locationId: homeId, state: "home", offmap: false, name: `Ann <i>Fox` });
  }
}

test.each([
  [23.5, 2, 255],
  [5.5, 2, 0],
  [23.5, 0, 0],
])("at %s o'clock a house with %s people in has the light %s", (hour, people, light) => {
  // The clock is moved before the citizens are placed, so nothing that happens during the skip can
  // displace them.
  game.sim.skipTo(hour);
  settle(people);
  // True on the first call even if no place is dark, because the memory starts as null and not as
  // an empty list. The second call finds the same dark places and leaves the mask alone.
  expect(life.windowLights(mask)).toBe(true);
  expect([mask[house.z0 * worldDims.W + house.x0], mask[0]]).toEqual([light, 255]);
  expect(life.windowLights(mask)).toBe(false);
});

// biome-ignore format: table
test.each([
  ["wood", 8, 12, 1.2], ["wood", 14, 12, undefined], ["electric", 16, 20, 1 / 12], ["electric", 16.3, 20, undefined],
])("a home heated by %s at %s degrees and %s o'clock smokes with %s", (heat, temp, hour, intensity) => {
  const { sim } = game;
  sim.skipTo(hour);
  settle(1);
  Object.assign(sim.homes[house.id] ?? {}, { heat });
  vi.spyOn(sim, "sampleAir").mockReturnValue({ ...sim.sampleAir(0, 0), temp });
  // Needed for its count of the people who are in, which `chimneySmoke` reads; without this call
  // every house would seem empty.
  life.windowLights(mask);
  expect(life.chimneySmoke().find(({ id }) => id === `chim_${house.id}`)?.intensity.toFixed(4)).toBe(intensity?.toFixed(4));
});

test("a house's card names six of seven residents, and none of them as markup", () => {
  settle(7);
  // Still a resident, so seven are listed, as six names and "1 more", but only 7 − 1 = 6 are at
  // home.
  game.sim.citizens[0].state = "leisure";
  const card = life.buildingCardHTML(house.id);
  expect(card).toContain("The &lt;i&gt;Foxes");
  expect(card.match(/Ann &lt;i&gt;Fox/g)).toHaveLength(6);
  expect(card).toContain("…and 1 more");
  expect(card).toContain("6 home now");
});

test.each([
  [{ status: "built" }, "CRUMB", "Fresh bread every morning"],
  [{ status: "building", progress: 0.5 }, "CRUMB", "Coming soon · 50% built"],
  [{ status: "closed" }, "FOR SALE", "CRUMB · ask at the bank"],
  [{ status: "closed", playerHold: true }, "CLOSED", "CRUMB · yours"],
])("the sign of a bakery that is %j reads %s", (state, text, sub) => {
  Object.assign(game.sim.lots[shopLot.id], { use: "bakery", name: "Crumb" }, state);
  expect(buildSigns(game).filter(({ key }) => key === `l_${shopLot.id}`)).toMatchObject([{ text, sub }]);
});

test("a shop that is shut for good is dark with somebody in it, and is not offered for sale", () => {
  const { sim } = game;
  const { id, x0, z0 } = fixedBuilding("diner");
  // Somebody is inside, so the darkness must come from the closure and not from an empty room.
  Object.assign(sim.citizens[0], { state: "work", locationId: id });
  Object.assign(sim.firms[id] ?? {}, { closed: true, noReopen: true });
  vi.spyOn(sim, "buildingStatus").mockImplementation((asked) => (asked === id ? "closed" : "ok"));
  life.windowLights(mask);
  expect(mask[z0 * worldDims.W + x0]).toBe(0);
  expect(buildSigns(game).filter(({ key }) => key.startsWith("c_"))).toMatchObject([{ text: "CLOSED" }]);
});
