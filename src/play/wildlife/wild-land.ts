// What the wild animals know of the land, the hour and the player. Every kind finds its ground and its places here.

import type { SoundName, SoundOptions } from "../../api/audio";
import type { GroundCache } from "../../api/creatures";
import type { GameApi } from "../../api/game";
import type { WildlifeSpecies } from "../../api/nature";
import type { GroundPoint, GroundTest, WildClock, WildSenses } from "../../api/wildlife";
import { blockIds } from "../../core/blocks/registry";
import { leafBlocks, naturalLogBlocks } from "../../core/blocks/sets";
import { blockSet, blockTable } from "../../core/blocks/tables";
import { anyAngle } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { clamp, finiteOr, lerp, twoPi } from "../../core/math";
import { hourOfDay } from "../../core/time";
import { worldDims } from "../../core/valley/dimensions";
import type { MutableVec3, Vec3 } from "../../core/vec";
import { naturalSurfaceHeight } from "../../core/world/surface";
import { groundLevelAt } from "../../worldgen/terrain/ground";
import { forestAt } from "./habitats";

// biome-ignore format: list
export type WildlifeGame = Pick<
  GameApi,
  | "world" | "sim" | "player" | "farm" | "hud" | "audio" | "particles" | "renderer" | "lakelife" | "hunting" | "gfx"
  | "mode" | "driving" | "sleeping"
>;

/** The distance of a threat that is not there. */
const noThreat = 1e9;
/**
 * The first level that is too high for `landOK`.
 */
const highestLand = worldDims.GROUND + 40;
/**
 * One probe every 30 degrees; `roofline` adds one in the middle, which makes 13.
 */
const ringPoints = 12;
/** Metres outside a forest that still count as its edge. */
const forestEdge = 14;

/** Ground that no builder stands on, but that an animal does. */
const softCover = blockSet("wet_sand", "shells", "clay", "basalt");
/**
 * Trees are left out, so `roomFor` has to test for trunks itself. Solidity alone decides for the
 * rest, which is why `roofline` also asks that a block rise above the ground.
 */
const wallBlocks = blockTable((def) => def.solid && !leafBlocks[def.id] && !naturalLogBlocks[def.id]);

export class WildLand implements WildSenses {
  /**
   * Changed in place once a frame by `Wildlife.update`. Spawn places and distances from the camera
   * are measured from here, so until the first update they count from the world's corner.
   */
  readonly center: MutableVec3 = [0, 0, 0];

  constructor(readonly game: WildlifeGame) {}

  idx(species: WildlifeSpecies): number {
    // The town's figure works as a factor from 0 to 1.6: a figure of 2 counts as 1.6, a negative
    // one as 0.
    return clamp(finiteOr(this.game.sim.wildlife[species], 1), 0, 1.6);
  }

  /** Written into `out` when that is given. */
  clock(out: WildClock = { h: 0, day: false, season: 0, rain: 0, temp: 0, twilight: false }): WildClock {
    const { time, weather } = this.game.sim;
    const h = hourOfDay(time);
    out.h = h;
    // Each span includes its start but not its end, and day and twilight overlap: 7:00 is both,
    // 20:30 is twilight only.
    out.day = h >= 6 && h < 20;
    out.twilight = (h >= 5 && h < 8.5) || (h >= 17 && h < 21);
    out.season = time.season;
    out.rain = weather.rainRate;
    out.temp = weather.temp;
    return out;
  }

  /**
   * Only x and z are rounded down, so y must already be a whole level.
   */
  blockAt(x: number, y: number, z: number): number {
    return this.game.world.get(Math.floor(x), y, Math.floor(z));
  }

  /**
   * The level of the block stood on, so feet are at one more. Soft cover is climbed layer by
   * layer: above ground at 46, clay at 47 and 48 gives 48.
   */
  ground(x: number, z: number): number {
    let level = groundLevelAt(this.game.world, x, z);
    while (softCover[this.blockAt(x, level + 1, z)]) level++;
    return level;
  }

  /**
   * The ground under a moving creature, with the whole level kept on the creature itself and
   * looked up again only when it enters another column.
   */
  gAt(creature: GroundCache, x: number, z: number): number {
    const { world } = this.game;
    const columnX = Math.floor(x);
    const columnZ = Math.floor(z);
    if (creature._g === undefined || creature._cx !== columnX || creature._cz !== columnZ) {
      creature._cx = columnX;
      creature._cz = columnZ;
      creature._g = this.ground(x, z);
    }
    // Where the level is not that of the natural surface, or no such surface is known, the block's
    // flat top counts.
    if (world.naturalSurface?.base[columnX + world.W * columnZ] !== creature._g) return creature._g;
    // The smooth height is that of the surface, one above the level of its block, hence the 1
    // taken off. With no smooth height the two ones cancel out and the cached level remains.
    return (naturalSurfaceHeight(world, x, z) ?? creature._g + 1) - 1;
  }

  /**
   * Looks only at the block right above `g`. Callers that know the level pass it and save a
   * search; `waterTop` passes higher levels to climb through the water.
   */
  isWater(x: number, z: number, g = this.ground(x, z)): boolean {
    return this.blockAt(x, g + 1, z) === blockIds.water;
  }

  /**
   * The level of the topmost water block, or -1 on dry ground: a bed at 40 under water at 41 to 43
   * gives 43.
   */
  waterTop(x: number, z: number): number {
    const bed = this.ground(x, z);
    let top = bed;
    while (this.isWater(x, z, top)) top++;
    return top > bed ? top : -1;
  }

  landOK(x: number, z: number, g: number): boolean {
    return !this.isWater(x, z, g) && g >= worldDims.SEA && g < highestLand;
  }

  walled(x: number, z: number, g: number): boolean {
    // Beyond the valley's margin everything counts as walled, which keeps `passable` from letting
    // an animal out.
    if (!this.inValley(x, z)) return true;
    // Two blocks of height must be free, so a beam at head height stops an animal as a wall does.
    if (wallBlocks[this.blockAt(x, g + 1, z)] || wallBlocks[this.blockAt(x, g + 2, z)]) return true;
    return this.game.world.insideAt(Math.floor(x), g + 1, Math.floor(z)) !== 0;
  }

  /** The level of the highest wall or roof at a point, or on a ring around it; 0 where none stands. */
  roofline(x: number, z: number, metres: number): number {
    const { world } = this.game;
    let highest = 0;
    for (let i = 0; i <= ringPoints; i++) {
      const angle = (twoPi * i) / ringPoints;
      // The first round probes the point itself, the other twelve the ring.
      const reach = i === 0 ? 0 : metres;
      const atX = x + Math.cos(angle) * reach;
      const atZ = z + Math.sin(angle) * reach;
      if (!this.inValley(atX, atZ)) continue;
      const top = world.surfaceY(atX, atZ);
      if (top > highest && wallBlocks[this.blockAt(atX, top, atZ)] && top > this.ground(atX, atZ)) highest = top;
    }
    return highest;
  }

  /** Whether the ground at a point is dry, clear of walls and between two levels. */
  passable(x: number, z: number, highest: number, lowest = 0): boolean {
    // Both limits are themselves allowed: with 44 and 48, ground at either level passes.
    const g = this.ground(x, z);
    return g <= highest && g >= lowest && !this.isWater(x, z, g) && !this.walled(x, z, g);
  }

  /** Passable, and not in a tree's trunk either. */
  roomFor(x: number, z: number, highest: number, lowest?: number): boolean {
    return this.passable(x, z, highest, lowest) && !naturalLogBlocks[this.blockAt(x, this.ground(x, z) + 1, z)];
  }

  canStep(from: { x: number; z: number }, x: number, z: number, climb: number, swims = false): boolean {
    // A move within one column is always allowed, so an animal whose own column has become blocked
    // can still shift about in it.
    if (Math.floor(x) === Math.floor(from.x) && Math.floor(z) === Math.floor(from.z)) return true;
    const level = this.ground(from.x, from.z);
    // On foot the climb limits both ways: from level 46 with a climb of 2, ground from 44 to 48
    // will do.
    if (!swims || !this.isWater(x, z)) return this.roomFor(x, z, level + climb, level - climb);
    // For a swimmer in water only the upper limit holds, since a deep bed is no drop to one that
    // swims.
    const bed = this.ground(x, z);
    return bed <= level + climb && !this.walled(x, z, bed);
  }

  inValley(x: number, z: number): boolean {
    const { W, D } = this.game.world;
    return x >= 2 && z >= 2 && x <= W - 3 && z <= D - 3;
  }

  playerPos(): Vec3 {
    return this.game.player.pos;
  }

  /**
   * Only a farmer on foot in the world frightens animals. In other modes the answer lies beyond
   * any ordinary range, which also silences `sound`.
   */
  threat(x: number, z: number): number {
    const { mode, player } = this.game;
    return mode === "farmer" ? planeLength(x - player.pos[0], z - player.pos[2]) : noThreat;
  }

  camCenter(): Vec3 {
    return this.game.mode === "farmer" ? this.playerPos() : this.game.renderer.eye;
  }

  /**
   * Picks random points in a ring round `center` until one passes the test. A point outside the
   * valley uses up a try, and null comes back when the tries run out, so callers must be ready for
   * no place at all.
   */
  tryPos(test: GroundTest, least: number, most: number, tries = 10): GroundPoint | null {
    for (let attempt = 0; attempt < tries; attempt++) {
      const angle = anyAngle();
      // The square root leans toward the outer edge, where the ring has more room: between 20 and
      // 60 m, a random 0.25 gives 40 m, not 30.
      const distance = lerp(least, most, Math.sqrt(Math.random()));
      const x = this.center[0] + Math.cos(angle) * distance;
      const z = this.center[2] + Math.sin(angle) * distance;
      if (!this.inValley(x, z)) continue;
      const g = this.ground(x, z);
      if (test(x, z, g)) return { x, z, g };
    }
    return null;
  }

  forestSpot(least: number, most: number): GroundPoint | null {
    return this.tryPos((x, z, g) => forestAt(x, z) !== null && this.landOK(x, z, g), least, most, 12);
  }

  farFromCam(x: number, z: number, metres: number): boolean {
    return planeLength(x - this.center[0], z - this.center[2]) > metres;
  }

  /** Whether an animal can vanish from a point: beyond `metres`, and not before the farmer's eyes. */
  unseen(x: number, z: number, metres: number): boolean {
    const { mode, player } = this.game;
    const dx = x - player.pos[0];
    const dz = z - player.pos[2];
    // How far the point lies along the farmer's line of sight, which at yaw 0 runs toward negative
    // z. Less than half the full distance means more than 60 degrees off that line.
    const ahead = dx * Math.sin(player.yaw) - dz * Math.cos(player.yaw);
    return this.farFromCam(x, z, metres) && (mode !== "farmer" || ahead < 0.5 * planeLength(dx, dz));
  }

  nearForest(x: number, z: number): boolean {
    return forestAt(x, z, forestEdge) !== null;
  }

  sound(name: SoundName | "bird", x: number, z: number, range: number, options?: SoundOptions): void {
    const { audio } = this.game;
    const dist = this.threat(x, z);
    // Nothing plays until the audio context runs, nor beyond `range`. A bird's call takes neither
    // distance nor options.
    if (audio.ctx?.state !== "running" || dist > range) return;
    if (name === "bird") audio.bird();
    else audio.play(name, { ...options, dist });
  }
}
