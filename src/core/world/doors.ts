// The doors of a World. It hangs leaves in the doorways of the town's buildings, opens them for whoever comes,
// shuts them again, and scans a building anew when its blocks change. Nothing of it is saved.

import { inRect } from "../geometry";
import { fixedBuildings, townProjects } from "../valley/buildings";
import { lotDefs } from "../valley/lots";
import type { Vec3 } from "../vec";
import {
  anyLeafCollides,
  type Door,
  doorOpenAngle,
  hangDoor,
  leafCollides,
  raycastDoorLeaf,
  turnDoor,
} from "./door-leaves";
import { type Feet, leavesTouch, swingDoor } from "./door-motion";
import { type DoorPlace, doorwayValid, findDoorways } from "./doorways";
import type { WorldDoors } from "./records";
import type { World } from "./world";

/** What the doors read of the game. */
export interface DoorsGame {
  readonly world: World;
  readonly player?: { readonly pos: Vec3 };
  /** The people drawn in the last frame. */
  readonly peopleDrawn?: readonly Feet[];
  readonly sim?: {
    readonly lots: Readonly<Record<string, { status: string; use: string | null } | undefined>>;
    readonly projects: Readonly<Record<string, { status: string } | undefined>>;
    buildingStatus(id: string): string | null;
  };
}

export interface DoorHit {
  door: Door;
  dist: number;
}

const doorlessProjects = ["solar_farm", "wind_farm", "reforestation"];

/** Seconds that a door stays open for a walker, for somebody seen beside it, and after the player's hand. */
const holdForWalker = 1.1;
const holdForBystander = 0.8;
const holdAfterToggle = 0.4;
const secondsBetweenScans = 1;

const noDoors: readonly Door[] = [];
const nobody: readonly Feet[] = [];

export class Doors implements WorldDoors {
  readonly world: World;
  list: Door[] = [];
  /** Seconds since it was made. */
  time = 0;
  disposed = false;

  private readonly game: DoorsGame;
  /** The places to scan in place of the town's. */
  private readonly buildings: readonly DoorPlace[] | null;
  /** The doors near each square of 16 m, by `binKey`. */
  private readonly bins = new Map<number, Door[]>();
  /** The places of the last scan, and their signatures then. */
  private regions: readonly DoorPlace[] = [];
  private placeKeys = new Map<string, string>();
  /** The places that wait for a scan, and the earliest time for it. */
  private readonly dirtyOwners = new Set<string>();
  private scanAt = 0;
  private readonly previousChange: World["onChange"];

  constructor(game: DoorsGame, options: { buildings?: readonly DoorPlace[] } = {}) {
    this.game = game;
    this.world = game.world;
    this.buildings = options.buildings ?? null;
    this.world.doors = this;
    this.refresh();
    this.previousChange = this.world.onChange;
    this.world.onChange = this.changeObserver;
  }

  /** The buildings that have doors: the fixed ones, what stands on the lots, shut or open, and the public works. */
  places(): readonly DoorPlace[] {
    if (this.buildings) return this.buildings;
    const { sim } = this.game;
    // A shop that is refitted, or waits for the council, still stands. A building site has no doorways.
    const lots = lotDefs.filter((lot) => (sim?.lots[lot.id]?.status ?? "empty") !== "empty");
    const projects = Object.entries(townProjects)
      .filter(([id]) => sim?.projects[id]?.status === "built" && !doorlessProjects.includes(id))
      .map(([id, site]) => ({ ...site, id }));
    return [...fixedBuildings, ...lots, ...projects];
  }

  /** Has the places scanned again that came, went or changed their use. Call it after stamping the town's growth. */
  refreshIfChanged(): void {
    const now = this.signatures(this.places());
    for (const [id, signature] of now) if (this.placeKeys.get(id) !== signature) this.dirtyOwners.add(id);
    for (const id of this.placeKeys.keys()) if (!now.has(id)) this.dirtyOwners.add(id);
  }

  /** Scans some places, or all. A door that is found again goes on as it was. */
  refresh(placeIds?: ReadonlySet<string>): void {
    if (this.disposed) return;
    const before = new Map(this.list.map((door) => [door.key, door]));
    const isScanned = (id: string) => !placeIds || placeIds.has(id);
    this.regions = this.places();
    this.placeKeys = this.signatures(this.regions);
    const kept = this.list.filter(({ building = "" }) => this.placeKeys.has(building) && !isScanned(building));
    const keptKeys = new Set(kept.map((door) => door.key));
    const scanned = this.regions.filter((place) => isScanned(place.id));
    // Where two places overlap, both may find the same doorway.
    const found = findDoorways(this.world, scanned).filter((opening) => !keptKeys.has(opening.key));
    this.list = [...kept, ...found.map((opening) => hangDoor(opening, before.get(opening.key)))];
    this.fillBins();
    for (const door of this.list) if (!before.has(door.key)) this.openAroundPlayer(door);
    this.dirtyOwners.clear();
  }

  /** The doors that may matter to somebody at a point. */
  nearby(x: number, z: number): readonly Door[] {
    return this.bins.get(binKey(Math.floor(x) >> 4, Math.floor(z) >> 4)) ?? noDoors;
  }

  /** False once its opening is walled up or its frame is gone; such a door is ignored until a scan drops it. */
  valid(door: Door): boolean {
    return doorwayValid(this.world, door);
  }

  /** Opens or shuts a door by hand; false when it is no door (any more). */
  toggle(door: Door | null | undefined): boolean {
    if (!door || !this.valid(door)) return false;
    door.manual = !door.target;
    door.target = door.manual;
    door.hold = this.time + holdAfterToggle;
    const player = this.game.player?.pos;
    if (door.target && player) chooseSwing(door, player[0], player[2]);
    return true;
  }

  approach(x: number, y: number, z: number, tx: number, tz: number): boolean {
    let mayStep = true;
    for (const door of this.nearby(x, z)) {
      const across = acrossWall(door, x, z);
      const distance = Math.abs(across);
      if (Math.abs(y - door.y) > 1 || distance > 2.2 || !isBeforeOpening(door, x, z, 0.4)) continue;
      const targetAcross = acrossWall(door, tx, tz);
      const isLeaving = Math.sign(targetAcross) === Math.sign(across) && Math.abs(targetAcross) >= distance;
      if (isLeaving || !this.valid(door)) continue;
      const touching = leavesTouch(door.leaves, x, y, z);
      if (touching && distance < 0.4) chooseSwing(door, tx, tz);
      else chooseSwing(door, x, z);
      door.target = true;
      door.hold = this.time + holdForWalker;
      if (distance < 0.9 && door.angle < 0.94 * doorOpenAngle && !touching) mayStep = false;
    }
    return mayStep;
  }

  observe(x: number, y: number, z: number): void {
    for (const door of this.nearby(x, z)) {
      if (Math.abs(y - door.y) >= 2 || !isWithin(door, x, z, door.width / 2 + 1.3)) continue;
      door.hold = this.time + holdForBystander;
      if (!isBeforeOpening(door, x, z, 0.3) || Math.abs(acrossWall(door, x, z)) >= 1.8 || !this.valid(door)) continue;
      chooseSwing(door, x, z);
      door.target = true;
    }
  }

  /** Once a frame, before the drawing. */
  update(dt: number, player = this.game.player?.pos ?? null, people = this.game.peopleDrawn ?? nobody): void {
    if (this.disposed) return;
    const elapsed = Math.max(0, dt);
    this.time += elapsed;
    if (this.dirtyOwners.size > 0 && this.time >= this.scanAt) {
      this.refresh(this.dirtyOwners);
      this.scanAt = this.time + secondsBetweenScans;
    }
    for (const person of people) this.observe(person.x, person.y, person.z);
    for (const door of this.list) {
      const { angle } = door;
      if ((angle > 0 || door.target) && this.valid(door)) swingDoor(door, elapsed, this.time, player, people);
      // Who opens a door from behind may press its leaf onto the player, who must get out from under it.
      if (door.playerClearance || door.angle !== angle) {
        door.playerClearance = player !== null && anyLeafCollides(door.leaves, ...player);
      }
    }
  }

  collides(x: number, y: number, z: number, r = 0.3, h = 1.8): boolean {
    const player = this.game.player?.pos;
    for (const door of this.nearby(x, z)) {
      for (const leaf of door.leaves) {
        if (!leafCollides(leaf, x, y, z, r, h)) continue;
        if (door.playerClearance && player && isSameBody(player, x, y, z) && leafCollides(leaf, ...player)) continue;
        if (this.valid(door)) return true;
      }
    }
    return false;
  }

  /** The nearest leaf along a unit direction. */
  raycast(origin: Vec3, dir: Vec3, max = 5.5): DoorHit | null {
    let nearest: DoorHit | null = null;
    for (const door of this.list) {
      if (!isWithin(door, origin[0], origin[2], max + door.width + 1) || !this.valid(door)) continue;
      for (const leaf of door.leaves) {
        const dist = raycastDoorLeaf(leaf, origin, dir, nearest ? nearest.dist : max);
        if (dist !== null) nearest = { door, dist };
      }
    }
    return nearest;
  }

  dispose(): void {
    this.disposed = true;
    if (this.world.doors === this) this.world.doors = null;
    if (this.world.onChange === this.changeObserver) this.world.onChange = this.previousChange;
    this.list = [];
    this.bins.clear();
  }

  private readonly changeObserver = (x: number, y: number, z: number, newId: number, oldId: number): void => {
    this.previousChange?.call(this.world, x, y, z, newId, oldId);
    if (this.disposed) return;
    for (const place of this.regions) if (inRect(place, x, z)) this.dirtyOwners.add(place.id);
  };

  /** What must stay the same for a place to need no new scan. */
  private signature({ id }: DoorPlace): string {
    const { sim } = this.game;
    return this.buildings ? "fixture" : `${sim?.lots[id]?.use ?? ""}|${sim?.buildingStatus(id) ?? ""}`;
  }

  private signatures(places: readonly DoorPlace[]): Map<string, string> {
    return new Map(places.map((place) => [place.id, this.signature(place)]));
  }

  private fillBins(): void {
    this.bins.clear();
    for (const door of this.list) {
      const reach = door.width + 3;
      for (let binZ = Math.floor(door.cz - reach) >> 4; binZ <= (door.cz + reach) >> 4; binZ++) {
        for (let binX = Math.floor(door.cx - reach) >> 4; binX <= (door.cx + reach) >> 4; binX++) {
          const key = binKey(binX, binZ);
          this.bins.set(key, [...(this.bins.get(key) ?? []), door]);
        }
      }
    }
  }

  /** A door that appears where the player stands, as after a load, must not trap them. */
  private openAroundPlayer(door: Door): void {
    const player = this.game.player?.pos;
    if (!player || !anyLeafCollides(door.leaves, ...player)) return;
    chooseSwing(door, player[0], player[2]);
    turnDoor(door, doorOpenAngle);
    door.target = true;
    door.hold = this.time + holdForWalker;
    door.playerClearance = true;
  }
}

/** Has a shut door open away from a point. */
function chooseSwing(door: Door, x: number, z: number): void {
  if (door.angle < 0.01) door.swing = (x - door.cx) * door.ox + (z - door.cz) * door.oz > 0 ? -1 : 1;
}

function binKey(binX: number, binZ: number): number {
  return binX + binZ * 4096;
}

function isWithin(door: Door, x: number, z: number, distance: number): boolean {
  return (x - door.cx) ** 2 + (z - door.cz) ** 2 < distance * distance;
}

/** How far a point lies from the middle line of the door's wall, with a sign for the side. */
function acrossWall(door: Door, x: number, z: number): number {
  return door.alongX ? z - door.cz : x - door.cx;
}

/** Whether a point lies beside the opening rather than beside the wall. */
function isBeforeOpening(door: Door, x: number, z: number, margin: number): boolean {
  return Math.abs(door.alongX ? x - door.cx : z - door.cz) <= door.width / 2 + margin;
}

/** Whether a box that is being tested is the player's own, a step from where it stands. */
function isSameBody(player: Vec3, x: number, y: number, z: number): boolean {
  return (x - player[0]) ** 2 + (z - player[2]) ** 2 < 0.75 ** 2 && Math.abs(y - player[1]) < 0.5;
}
