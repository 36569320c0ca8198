/*
 * Pins the ids, world positions and corner rooms that the building tables produce, so that a
 * reordered or shifted row shows up here.
 */
import { expect, it } from "vitest";
import { buildingById, fixedBuilding, fixedBuildings, homeInterior } from "./buildings";
import { farmLayout } from "./layout";

it("numbers the homes and apartments with one counter, as saves know them", () => {
  const run = (type: string, from: number, to: number) =>
    Array.from({ length: to - from + 1 }, (_, i) => `${type}_${from + i}`);
  // Plans with an id of their own use up no number, so only the unnamed homes and apartments move
  // the counter on.
  expect(fixedBuildings.map((building) => building.id).filter((id) => /_\d/.test(id))).toEqual([
    ...run("home", 0, 21),
    ...run("apartment", 22, 25),
    ...run("home", 26, 33),
    "apartment_34",
  ]);
  // The map keeps one entry an id, so a duplicate would also lower this count.
  expect(buildingById.size).toBe(53);
  expect(fixedBuilding("home_15")).toMatchObject({ x0: 577, z0: 545, door: [585, 549] });
});

it("moves a door that two tables share into the world only once", () => {
  expect([fixedBuilding("farmhouse").door, farmLayout.houseDoor]).toEqual([
    [357, 466],
    [357, 466],
  ]);
  expect(fixedBuilding("barn")).toMatchObject({ x0: 370, z0: 450, door: [380, 466] });
});

it("gives a corner room to fixed buildings only", () => {
  expect(homeInterior("powerplant")).toEqual({ x0: 629, z0: 559, x1: 637, z1: 567, door: [628, 563], out: [627, 563] });
  expect(homeInterior("constructor")).toBeNull();
});
