/*
 * Houses are built on flat ground and their blocks read back as strings, one letter per cell, in
 * the house's own frame, so one notation serves doors on different sides. Two helpers build the
 * house and draw its rows. Each build overwrites the record kept under the id "home", so registry
 * checks must follow the build they concern.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import { makeRng } from "../../core/rng";
import { doorwayValid } from "../../core/world/doorways";
import type { World } from "../../core/world/world";
import { copyWriter } from "../../core/world/writer";
import { buildHouse } from "../buildings/homes";
import type { BuildingSite } from "../parts/outline";
import { flatWorld, nameAt } from "../parts/test-ground";
import { furnishWithPorch, type PorchKind, porchFlag, porchRegistry, porchStyle } from "./porch";
import { houseFrame } from "./porch-frame";

const y = 5;
const letters: Record<string, string> = { air: ".", fence: "+", log: "O", window: "w", lamp: "*" };

/** A square house, at the first corner whose hash asks for the kind, with its door `du` cells from the west or north. */
function house(kind: PorchKind, size: number, du: number, side: "n" | "e" = "n") {
  // The style depends on the corner alone, so corners from x 4 to 33 are tried until one hashes to
  // the wanted kind.
  const x0 = Array.from({ length: 30 }, (_, x) => 4 + x).find((x) => porchStyle({ x0: x, z0: 10 }) === kind) ?? 0;
  // The door cell lies just outside the walls: z 9 is one before `z0`, and `x0 + size` is the
  // exclusive end.
  const door: Point = side === "n" ? [x0 + du, 9] : [x0 + size, 10 + du];
  const home = { id: "home", type: "home", x0, z0: 10, x1: x0 + size, z1: 10 + size, door, height: 6, baseY: y };
  const world = flatWorld(48, y - 1);
  buildHouse(world, home, makeRng(1));
  return { world, home };
}

/** Rows of the house in its own frame, as seen `up` layers above the floor. */
function rows(world: World, home: BuildingSite, up: number, ...vs: number[]): string[] {
  const { w, mx, mz } = houseFrame(home);
  // Blocks without a letter, such as walls and planks, all become "#".
  return vs.map((v) =>
    Array.from({ length: w }, (_, u) => letters[nameAt(world, mx(u, v), y + up, mz(u, v))] ?? "#").join(""),
  );
}

describe("porches", () => {
  // biome-ignore format: table
  it.each<[PorchKind, number, "n" | "e", atFloor: string[], atEyes: string[]]>([
    ["full", 4, "n", ["++++.++++", ".........", "O###.###O"], ["+..+.+..+", ".........", "O###.#w#O"]],
    ["part", 2, "e", ["++.+O###O", "....#...#", "O#.#....#"], ["++.+O#w#O", "....#...#", "O#.#....w"]],
    ["part", 6, "n", ["O###O+.++", "#...#....", "#....#.#O"], ["O#w#O+.++", "#...#....", "w....#.#O"]],
  ])("carves a %s porch with the door at %i on side %s", (kind, du, side, atFloor, atEyes) => {
    // With 9 columns and the door at 6, a partial porch spans min(6, 5) = 5 to 8, so column 4
    // becomes its closing log.
    const { world, home } = house(kind, 9, du, side);
    expect(rows(world, home, 0, 0, 1, 2)).toEqual(atFloor);
    expect(rows(world, home, 1, 0, 1, 2)).toEqual(atEyes);
    const { mx, mz, fwd } = houseFrame(home);
    const doors = [...world.doorOpenings.values()];
    // The array must match in length too, so the old opening in the front row has to be gone.
    expect(doors).toMatchObject([{ x: mx(du, 2), z: mz(du, 2), ox: fwd[0], oz: fwd[1], building: "home" }]);
    expect([doorwayValid(world, doors[0]), porchFlag(home)]).toEqual([true, 2]);
  });

  it.each<[string, PorchKind, number, number, string]>([
    ["a house too small for its porch", "full", 6, 3, "....*."],
    ["a house with a window right of the door", "none", 9, 5, "....*...."],
  ])("hangs a lamp beside the door of %s", (_, kind, size, du, lampRow) => {
    const { world, home } = house(kind, size, du);
    // Size 6 is below the minimum of 7; in the other house the window at column 6 sends the lamp
    // to column 4.
    expect(rows(world, home, 2, -1)).toEqual([lampRow]);
    expect([porchRegistry.get("home")?.kind, porchFlag(home)]).toEqual(["none", 0]);
  });

  it("keeps furniture and wallpaper off the porch, and clears it again even when furnishing fails", () => {
    const { world, home } = house("full", 9, 4);
    const porch = () => [0, 1, 2].map((up) => rows(world, home, up, 0, 1));
    const empty = porch();
    // Throws while the porch is still filled with stone.
    const markInside = (): void => {
      throw new Error("out of layers");
    };
    expect(() => furnishWithPorch({ ...copyWriter(world), markInside }, home, "home", y, 1)).toThrow("out of layers");
    expect(porch()).toEqual(empty);

    expect(furnishWithPorch(world, home, "home", y, 1)).toBeGreaterThan(8);
    expect(porch()).toEqual(empty);
    const styled = (u: number, v: number): boolean => world.insideAt(home.x0 + u, y + 1, home.z0 + v) > 0;
    // The door's column (4, 1) is never filled, so its mark must be reset to 0 afterwards.
    expect([styled(1, 1), styled(3, 0), styled(4, 1), styled(4, 3)]).toEqual([false, false, false, true]);
    expect(world.get(home.x0 + 4, y - 1, 11)).toBe(blockIds.dark_planks);
  });

  it("places points and headings in the house's frame", () => {
    const frame = houseFrame({ x0: 10, z0: 20, x1: 18, z1: 28, door: [9, 24] });
    // The door faces west: rows count up from x 10, columns down from z 27, so column 3 is 27 - 3
    // + 0.5 = 24.5.
    expect([frame.point(3, 1), frame.point(3.5, 0.75)]).toEqual([
      [11.5, 24.5],
      [11.25, 24],
    ]);
    expect([frame.yawTo(0, -1), frame.yawTo(1, 0)]).toEqual([-Math.PI / 2, Math.PI]);
  });
});
