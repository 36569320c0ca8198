/*
 * Checks how doorways are found in small brick buildings and how the doors hung there move, block
 * and let people through. `scene` builds a hut, a player and a list of people, and hands them to a
 * `Doors`, which scans at once. The tests then move the player or the people, call the doors as
 * the game would, and let frames pass with `wait` before they look at angles and collisions.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../blocks/registry";
import type { MutableVec3 } from "../vec";
import { doorOpenAngle } from "./door-leaves";
import type { Feet } from "./door-motion";
import { Doors } from "./doors";
import { findDoorways } from "./doorways";
import { doorwayKey } from "./records";
import { fillBox, groundWorld } from "./test-worlds";
import type { World } from "./world";

const { brick } = blockIds;
const hut = { id: "hut", x0: 10, z0: 10, x1: 20, z1: 20 };

/** A roofed hut on the ground at y = 5, with a door in its north wall at x = 14. */
function hutWorld(): World {
  return groundWorld(undefined, (world) => {
    fillBox(world, [10, 5, 10], [19, 9, 19], brick);
    fillBox(world, [11, 5, 11], [18, 8, 18], 0);
    fillBox(world, [14, 5, 10], [14, 6, 10], 0);
  });
}

/**
 * The player's default place is far from the door, so that it neither holds the door open nor
 * blocks it. `Doors` reads `pos` and `peopleDrawn` anew in each update, so a test must change
 * these same arrays.
 */
function scene(pos: MutableVec3 = [2, 5, 2]) {
  const peopleDrawn: Feet[] = [];
  const game = { world: hutWorld(), player: { pos }, peopleDrawn };
  const doors = new Doors(game, { buildings: [hut] });
  const wait = (seconds: number) => {
    // A frame turns a door by 3.5 * 0.05 = 0.175 radians, so a full swing takes 9 frames, or 0.45
    // s.
    for (let frame = 0; frame < seconds * 20; frame++) doors.update(0.05);
  };
  return { ...game, doors, door: doors.list[0], wait };
}

describe("finding doorways", () => {
  // biome-ignore format: table
  it.each([
    ["a wide gate in the east wall", [19, 5, 13], [19, 7, 15], [["19,5,13,0,3,3", 1, 0]]],
    ["a door in the south wall", [12, 5, 19], [12, 6, 19], [["12,5,19,1,1,2", 0, 1]]],
    ["a gap without a lintel", [19, 5, 13], [19, 9, 13], []],
    ["a hole too low to pass", [19, 5, 13], [19, 5, 14], []],
  ])("%s", (_, from, to, expected) => {
    const world = hutWorld();
    fillBox(world, from, to, 0);
    // A key reads x, y, z, 1 for a wall along x, width, height; ox and oz step to the outside.
    const found = findDoorways(world, [hut]).map(({ key, ox, oz }) => [key, ox, oz]);
    expect(found.sort()).toEqual([["14,5,10,1,1,2", 0, -1], ...expected].sort());
  });

  it("hangs no door in an alley under a balcony", () => {
    const world = groundWorld(undefined, (world) => {
      fillBox(world, [10, 5, 10], [13, 12, 14], brick);
      fillBox(world, [16, 5, 10], [19, 12, 19], brick);
      for (const z of [12, 14]) fillBox(world, [14, 8, z], [15, 8, z], brick);
      fillBox(world, [14, 11, 11], [15, 11, 14], brick);
    });
    expect(findDoorways(world, [hut])).toEqual([]);
  });

  it("takes a builder's valid records for its places, and drops an opening within a wider one", () => {
    const world = hutWorld();
    fillBox(world, [12, 5, 10], [15, 6, 10], 0);
    fillBox(world, [12, 5, 19], [13, 6, 19], 0);
    // None of the three records is used at first: one lies within the four-wide opening, one names
    // another building, and one stands in solid wall.
    for (const [x, z, building] of [
      [12, 10, "hut"],
      [12, 19, "barn"],
      [16, 19, "hut"],
    ] as const) {
      const frame = { x, y: 5, z, width: 2, height: 2, alongX: true };
      world.doorOpenings.set(doorwayKey(frame), {
        ...frame,
        key: doorwayKey(frame),
        building,
        ox: 0,
        oz: 1,
        generated: true,
      });
    }
    const found = () => findDoorways(world, [hut]).map(({ key, generated }) => [key, generated]);
    expect(found()).toEqual([
      ["12,5,10,1,4,2", undefined],
      ["12,5,19,1,2,2", undefined],
    ]);
    world.gset(15, 6, 10, blockIds.bookshelf);
    expect(found()[0]).toEqual(["12,5,10,1,2,2", true]);
  });
});

describe("Doors", () => {
  it("blocks and is aimed at while shut, and opens by hand away from the player, for good", () => {
    const { doors, door, wait } = scene([14.5, 5, 8]);
    expect(doors.collides(14.5, 5, 10.2)).toBe(true);
    // Aiming takes a leaf as 0.11 thick to each side of z = 10.5, so the ray meets it at 10.39.
    expect(doors.raycast([14.5, 6, 8], [0, 0, 1])).toEqual({ door, dist: expect.closeTo(2.39) });
    doors.toggle(door);
    wait(10);
    // The leaf now stands inward along x = 14, from z = 10.5 to about 11.48, so only the middle
    // point touches it.
    expect([doors.collides(14.5, 5, 10.5), doors.collides(14.2, 5, 11.3), doors.collides(14.2, 5, 9.7)]).toEqual([
      false,
      true,
      false,
    ]);
    expect(doors.raycast([14.5, 6, 8], [0, 0, 1])).toBeNull();
    doors.toggle(door);
    wait(1);
    expect(door.angle).toBe(0);
  });

  it("holds a walker until it is open, and shuts behind them", () => {
    const { doors, door, wait } = scene();
    expect([doors.approach(14.5, 5, 9.8, 14.5, 5), door.target]).toEqual([true, false]);
    expect(doors.approach(14.5, 5, 9.8, 14.5, 15)).toBe(false);
    wait(0.5);
    // This call also renews the hold to 0.5 + 1.1 = 1.6 s, so the door is still open at 1.5 s and
    // shut by 2.5 s.
    expect(doors.approach(14.5, 5, 9.8, 14.5, 15)).toBe(true);
    wait(1);
    expect(door.angle).toBe(doorOpenAngle);
    wait(1);
    expect(door.angle).toBe(0);
  });

  it("waits for a body in its swing, even in a long frame", () => {
    const { doors, door, peopleDrawn, wait } = scene([14.5, 5, 8]);
    doors.toggle(door);
    // Takes the angle past 0.01, below which the person added next would make the door swing the
    // other way, clear of them.
    doors.update(0.01);
    peopleDrawn.push({ x: 14.8, y: 5, z: 11.2 });
    // One frame long enough for the whole swing. The fully open leaf would miss this person, so
    // only the tests at angles in between can stop it.
    doors.update(1);
    expect(door.angle).toBeCloseTo(0.035);
    peopleDrawn.pop();
    wait(1);
    expect(door.angle).toBe(doorOpenAngle);
  });

  it("does not trap a player who is loaded in the doorway", () => {
    const { doors, door, player, wait } = scene([14.3, 5, 10.5]);
    wait(3);
    // The open leaf still overlaps the player's box, which reaches x = 14. The door stays open
    // because the player is near, and does not block because of `playerClearance`.
    expect([door.angle, doors.collides(14.3, 5, 10.5)]).toEqual([doorOpenAngle, false]);
    player.pos[2] = 5;
    wait(2);
    expect([door.angle, doors.collides(14.3, 5, 10.5)]).toEqual([0, true]);
  });

  it("does not trap a player who leans on it when somebody opens it from the other side", () => {
    // The player's box ends 0.01 short of the shut leaf but lies within the wider room kept for
    // bodies, so it counts as touching and does not stop the opening.
    const leaning = [14.3, 5, 10.87] as const;
    const { doors, door, player, wait } = scene([...leaning]);
    expect(doors.collides(...leaning)).toBe(false);
    doors.approach(14.5, 5, 9.4, 14.5, 15);
    wait(1);
    expect([door.angle, doors.collides(...leaning)]).toEqual([doorOpenAngle, false]);
    player.pos[2] = 15;
    wait(0.1);
    expect(doors.collides(...leaning)).toBe(true);
  });

  it("follows the player's building, and keeps a door's state across scans", () => {
    const { doors, door, world, wait } = scene();
    doors.toggle(door);
    world.set(10, 5, 14, 0);
    world.set(10, 6, 14, 0);
    wait(1);
    // The scan hangs new `Door` objects, so `door` is out of date here and the state must be read
    // from `doors.list`.
    expect(doors.list.map(({ x, angle }) => [x, angle]).sort()).toEqual([
      [10, 0],
      [14, doorOpenAngle],
    ]);
    world.set(10, 5, 14, brick);
    // The walled-up door is ignored at once, though it stays in the list until the next scan, a
    // second after the last.
    expect(doors.collides(10.5, 5, 14.5)).toBe(false);
    wait(1.1);
    expect(doors.list).toHaveLength(1);
  });

  it("passes changes on and leaves the World as it found it", () => {
    const world = hutWorld();
    let changes = 0;
    const count = () => void changes++;
    world.onChange = count;
    const doors = new Doors({ world }, { buildings: [hut] });
    world.set(1, 9, 1, brick);
    doors.dispose();
    expect([changes, world.onChange, world.doors, doors.collides(14.5, 5, 10.5)]).toEqual([1, count, null, false]);
  });
});
