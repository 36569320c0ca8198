// Wild animals, lake life, wildflowers and the hunt.
import type { Vec3 } from "../core/vec";
import type { SoundName, SoundOptions } from "./audio";
import type { Bear, BigAnimal, GroundCache, WildCreature } from "./creatures";
import type { EntitiesApi } from "./entities";
import type { RiseBoost } from "./fishing-conditions";
import type { Drawn, Hourly, Updated } from "./lifecycle";
import type { WildlifeSpecies } from "./nature";
import type { Saved } from "./save";
import type { PersonDrawn } from "./town";

/** Asked of a point, with the level of its ground block. */
export type GroundTest = (x: number, z: number, g: number) => boolean;

export interface GroundPoint {
  x: number;
  z: number;
  /** The level of the ground block. */
  g: number;
}

export interface WildClock {
  /** The hour, with its minutes as a fraction. */
  h: number;
  /** From 06:00 to 20:00. */
  day: boolean;
  season: number;
  rain: number;
  temp: number;
  /** From 05:00 to 08:30, and from 17:00 to 21:00. */
  twilight: boolean;
}

export interface TrackPrint {
  x: number;
  y: number;
  z: number;
  yaw: number;
  /** The wildlife's clock when it was made. */
  t: number;
  /** A bear's or a cougar's. */
  paw?: boolean;
}

/** How the animals read the land and the player. */
export interface WildSenses {
  /** What the animals live around this frame: the player, or God Mode's camera. */
  readonly center: Vec3;
  /** The town's population of a species, 0 to 1.6; 1 is normal. */
  idx(species: WildlifeSpecies): number;
  clock(): WildClock;
  /** The level of a column's highest ground or paving. */
  ground(x: number, z: number): number;
  /** The same for a creature, following the smooth slope: its feet stand one above. */
  gAt(creature: GroundCache, x: number, z: number): number;
  isWater(x: number, z: number, g?: number): boolean;
  /** The level of the top water block; -1 on dry land. */
  waterTop(x: number, z: number): number;
  /** Dry, and between the sea and the high mountains. */
  landOK(x: number, z: number, g: number): boolean;
  /** Whether a wall, a building or the valley's edge stands in the way of a body on the ground at level `g`. */
  walled(x: number, z: number, g: number): boolean;
  /**
   * Whether a walker may move on to a point beside it: over `climb` blocks up or down at most, so that it never comes to
   * where there is no way back, and into water only if it swims. Within its own column it always may.
   */
  canStep(from: { x: number; z: number }, x: number, z: number, climb: number, swims?: boolean): boolean;
  playerPos(): Vec3;
  /** Metres to the player; 1e9 when the player is not the farmer. */
  threat(x: number, z: number): number;
  /** The first of some random points (10 unless given) around `center` that passes the test. */
  tryPos(test: GroundTest, least: number, most: number, tries?: number): GroundPoint | null;
  forestSpot(least: number, most: number): GroundPoint | null;
  farFromCam(x: number, z: number, metres: number): boolean;
  nearForest(x: number, z: number): boolean;
}

export interface WildlifeApi extends WildSenses, Updated, Drawn, Hourly, Saved {
  /** The animals about. The array and its entries keep their identity; the dead leave it at the frame's end. */
  readonly list: WildCreature[];
  readonly tracks: TrackPrint[];
  readonly wild: WildAnimalsApi;
  /** Real seconds that the animals have lived, and those of the last frame. */
  readonly t: number;
  readonly _dtLift: number;
  count(type: WildCreature["type"]): number;
  /** Sends away the first of a kind that is farther off than so many metres, or with `any` the first at all. */
  dropOne(type: WildCreature["type"], metres: number, any?: boolean): void;
  /** Heard by the farmer within `range` metres. */
  sound(name: SoundName | "bird", x: number, z: number, range: number, options?: SoundOptions): void;
  splash(x: number, y: number, z: number, droplets: number): void;
  /** A shot from this point: herds, rabbits, birds and the big animals take fright. */
  gunshot(x: number, z: number): void;
  /** A shot far off in the hills. */
  startle(): void;
  /** The herd of a wounded animal flees. */
  wound(animal: WildCreature): void;
  removeOne(animal: WildCreature): void;
}

/** The big animals. They live in the wildlife's list, which calls them. */
export interface WildAnimalsApi {
  tick(dt: number): void;
  spawnTick(room: number): void;
  update(animal: BigAnimal, dt: number, clock: WildClock): void;
  draw(ents: EntitiesApi, animal: BigAnimal): void;
  drawPrints(ents: EntitiesApi): void;
  drawLift(ents: EntitiesApi): void;
  scare(x: number, z: number): void;
  /** A wounded bear comes for the player. */
  charge(bear: Bear): void;
}

export interface AmbienceApi extends Updated, Drawn {
  /** The share of water around the camera. */
  readonly nearWater: number;
}

export interface LakeLifeApi extends Updated, Drawn {
  /** Puts a ring on the water: "plop", "splash", "swirl" ... */
  ring(x: number, z: number, style?: string, scale?: number): void;
  /** Null unless a fish has lately risen near the point. */
  riseBoost(x: number, z: number): RiseBoost | null;
}

export interface FloraApi {
  /** Four numbers a flower cell. */
  readonly flowers: ArrayLike<number>;
  /** Brings the next flowers into season: `count` of them, or a frame's share. */
  update(count?: number): void;
  /** Grows and fells trees as the town's census says; with `force`, all at once. */
  regrow(force: boolean): void;
}

export interface RifleView {
  yaw: number;
  pitch: number;
  /** Degrees. */
  fov: number;
}

/** The round sight that fills the screen while the player looks through the scope. */
export interface ScopeApi {
  /** `status` is plain text. */
  show(opacity: number, status: string): void;
  hide(): void;
  dispose(): void;
}

export interface HuntingApi extends Updated, Saved {
  readonly active: boolean;
  drawn: boolean;
  scoping: boolean;
  holding: boolean;
  haveRifle(): boolean;
  /** Puts an animal down as the player's kill, also one that has bled out. */
  down(animal: WildCreature): void;
  toggle(): void;
  /** True when it took the press. */
  onMouse(button: number, down: boolean): boolean;
  view_(yaw: number, pitch: number, fov: number): RifleView;
  /** Markup for the tip line, or nothing. */
  tip(): string;
  /** Adds the warden and the poacher to `people`. */
  draw(ents: EntitiesApi, people: PersonDrawn[]): void;
  /** One of the town's lots has changed, and with it where nobody may shoot. */
  townHasBuilt(): void;
  /** As a window opens, under which no frame runs: the scope leaves the screen. */
  interrupt(): void;
  dispose(): void;
}

export interface ArrestReport {
  /** Dollars. */
  fine?: number;
  policeLot?: string | null;
}
