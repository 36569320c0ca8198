// The tracks that the player and the townsfolk leave in the snow: a print every stride, filled in by game time.
import type { PersonDrawn } from "../../api/town";
import { blockIds } from "../../core/blocks/registry";
import { planeLength } from "../../core/geometry";
import { clamp } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import { type BootPrint, maxBootPrints } from "./boot-prints";
import { bearsWeight, footing, leastSnowUnderfoot, type SurfaceInfo, surfaceUnder } from "./surfaces";
import { footPoint, headingOf, isRunning, type UnderfootGame } from "./underfoot-game";

/** Somebody whose steps are counted. */
interface Tracker {
  /** Where they were in the last frame. */
  x: number;
  y: number;
  z: number;
  /** Metres since the last print, and the foot that made it. */
  walked: number;
  side: number;
  /** The last frame in which they were drawn. */
  seen: number;
}

const strides = { run: 0.95, walk: 0.75, crouch: 0.5, townsfolk: 0.72 };
/** Townsfolk leave prints within this many metres of the player. */
const printRadius = 26;
const longestCatchUpHours = 48;

export class SnowTracks {
  /** Oldest first. */
  readonly list: BootPrint[] = [];
  private own: Tracker | null = null;
  private readonly folk = new Map<number, Tracker>();
  private lastHours: number | null = null;
  private frame = 0;

  constructor(private readonly game: UnderfootGame) {}

  update(): void {
    this.frame++;
    this.fillIn();
    if (this.game.mode === "title") return;
    this.followPlayer();
    this.followTownsfolk();
  }

  /** Presses one foot of a body that stands `at` a point, if that is on snow. */
  footPrint([bodyX, y, bodyZ]: Vec3, heading: number, side: number, surface: SurfaceInfo, scale = 1): void {
    if (surface.kind !== "snow" || surface.snowCover <= 0) return;
    const { world } = this.game;
    const [x, z] = footPoint(bodyX, bodyZ, heading, side);
    const { row, height } = footing(world, x, y, z);
    if (!bearsWeight(world.get(Math.floor(x), row, Math.floor(z)))) return;

    // Toes turn out a little, and no two steps fall alike.
    const yaw = heading + (Math.random() - 0.5) * 0.12 + side * 0.06;
    const depth = (0.45 + 0.75 * Math.min(1, surface.depth / 0.2)) * scale;
    this.list.push({ x, y: height, z, yaw, side, fresh: 1, depth, cover: surface.snowCover });
    if (this.list.length > maxBootPrints) this.list.shift();
  }

  private fillIn(): void {
    const { env, sim } = this.game;
    const { list } = this;
    const { totalHours } = sim.time;
    const hours = clamp(totalHours - (this.lastHours ?? totalHours), 0, longestCatchUpHours);
    this.lastHours = totalHours;
    const perHour = 0.1 + (env.snowFall ? 0.7 + Math.min(1.5, env.air.rain) : 0);
    let kept = 0;
    for (const print of list) {
      print.fresh -= hours * perHour;
      if (print.fresh > 0) list[kept++] = print;
    }
    list.length = env.snow > 0.02 ? kept : 0;
  }

  private followPlayer(): void {
    const { game } = this;
    const { player } = game;
    const [x, y, z] = player.pos;
    this.own ??= newTracker(x, y, z);
    const moved = moveTracker(this.own, x, y, z);
    const walking = game.mode === "farmer" && !game.driving && player.onGround;
    const carried = player.flying || player.skates || player.inWater;
    if (!walking || carried || game.env.snow <= leastSnowUnderfoot || moved > 2) {
      this.own.walked = 0;
      return;
    }
    const stride = isRunning(player) ? strides.run : player.crouching ? strides.crouch : strides.walk;
    if (this.own.walked < stride) return;
    this.footPrint(player.pos, headingOf(player), takeStep(this.own), surfaceUnder(game, x, y, z));
  }

  private followTownsfolk(): void {
    const { env, peopleDrawn, player } = this.game;
    if (env.snow <= leastSnowUnderfoot) {
      this.folk.clear();
      return;
    }
    for (const person of peopleDrawn) {
      // A dog goes by its owner's id, and wears no boots.
      if (person.id === undefined || person.id < 0 || person.dog) continue;
      const dx = person.x - player.pos[0];
      const dz = person.z - player.pos[2];
      if (dx * dx + dz * dz <= printRadius ** 2) this.followPerson(person.id, person);
    }
    for (const [id, tracker] of this.folk) if (tracker.seen !== this.frame) this.folk.delete(id);
  }

  private followPerson(id: number, { x, y, z }: PersonDrawn): void {
    const tracker = this.folk.get(id) ?? newTracker(x, y, z);
    this.folk.set(id, tracker);
    tracker.seen = this.frame;
    const heading = Math.atan2(x - tracker.x, tracker.z - z);
    const level = Math.abs(y - tracker.y) < 0.6;
    const moved = moveTracker(tracker, x, y, z);
    if (moved > 3) tracker.walked = 0;
    if (tracker.walked < strides.townsfolk || moved === 0 || !level) return;
    const side = takeStep(tracker);
    const surface = surfaceUnder(this.game, x, y, z);
    // On the ice they skate.
    if (surface.block !== blockIds.ice) this.footPrint([x, y, z], heading, side, surface, 0.9);
  }
}

function newTracker(x: number, y: number, z: number): Tracker {
  return { x, y, z, walked: 0, side: 1, seen: 0 };
}

/** Answers the metres moved on the level. */
function moveTracker(tracker: Tracker, x: number, y: number, z: number): number {
  const moved = planeLength(x - tracker.x, z - tracker.z);
  tracker.x = x;
  tracker.y = y;
  tracker.z = z;
  tracker.walked += moved;
  return moved;
}

/** Starts the next stride, and answers the foot that comes down. */
function takeStep(tracker: Tracker): number {
  tracker.walked = 0;
  tracker.side = -tracker.side;
  return tracker.side;
}
