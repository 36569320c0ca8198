/*
 * Digs the old adit and then the new one into the same stone hill, and compares sample cells after
 * each, so that leftovers of the first dig would show in the second.
 */
import { expect, it } from "vitest";
import { blockDefs, blockIds } from "../../core/blocks/registry";
import { digMineAdit, type MineWriter } from "./mine-adit";

/** A hill of stone up to y 90 that remembers what is written into it. */
function hill(): MineWriter & { name(x: number, y: number, z: number): string } {
  const written = new Map<string, number>();
  // Only a cell that was never written falls back to the hill, so air written as 0 stays dug.
  const get = (x: number, y: number, z: number) => written.get(`${x},${y},${z}`) ?? (y <= 90 ? blockIds.stone : 0);
  return {
    get,
    gset: (x, y, z, block) => written.set(`${x},${y},${z}`, block),
    name: (x, y, z) => blockDefs[get(x, y, z)].name,
  };
}

it("reopens the fallen-in tunnel when the adit is dug anew", () => {
  const world = hill();
  const look = () => ({
    passage: [157, 151, 146, 145, 144].map((x) => world.name(x, 78, 688)),
    portal: [world.name(151, 78, 686), world.name(151, 80, 689), world.name(151, 82, 689)],
    track: [world.name(148, 77, 688), world.name(149, 77, 687), world.name(149, 77, 688)],
    light: world.name(150, 80, 688),
  });

  digMineAdit(world);
  expect(look()).toEqual({
    passage: ["air", "air", "air", "coal", "coal"],
    portal: ["log", "log", "mossy_stone"],
    track: ["dark_planks", "metal_dark", "gravel"],
    light: "air",
  });

  // The world is not reset: this dig has to clear the coal at the tunnel's end and the fallen log
  // at 151, 80, 689.
  digMineAdit(world, "new");
  expect(look()).toEqual({
    passage: ["air", "air", "air", "air", "air"],
    portal: ["metal", "air", "planks"],
    track: ["planks", "metal", "gravel"],
    light: "lamp",
  });
});
