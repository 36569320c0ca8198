// Turns the prop record of a farm block into model instances, and decides how far from the viewer they show.
// These run for every such prop in every frame, so all model names are made beforehand.
import type { EntitiesApi } from "../../api/entities";
import type { GameMode } from "../../api/game";
import type { ModelName } from "../../core/blocks/model-names";
import { hexToLinear } from "../../core/colour";
import { spatialHash3 } from "../../core/hash";
import { clamp, twoPi } from "../../core/math";
import type { SimTime } from "../../core/time";
import type { Vec3 } from "../../core/vec";
import { chunkSize } from "../../core/world/world";

/** What the placers read of the game. */
export interface PlacerGame {
  readonly mode: GameMode;
  readonly realT: number;
  readonly god: { readonly cam: { tx: number; tz: number } } | undefined;
  readonly player: { readonly pos: Vec3 };
  readonly farm: { readonly trough: number };
  readonly sim: { readonly time: Pick<SimTime, "hour" | "minute"> };
}

type Instances = Pick<EntitiesApi, "add">;

/** (x, y, z) is the middle of the cell's floor. `force` is set close to the viewer, where everything shows. */
export type Placer = (
  entities: Instances,
  x: number,
  y: number,
  z: number,
  yaw: number,
  variant: number,
  game: PlacerGame,
  force?: boolean,
) => void;

/** The share of their full distance at which props still show; it follows the view distance. */
export const propRange = { range: 1 };

/** How many chunks away props show at full range. */
const farPropChunks = 14;

/** The angle, the angular speed and the real second of the last update, shared by all sprinklers. */
export const sprinklerSpin = { a: 0, v: 0, t: 0 };

const planterTints = ["#8aa084", "#e6e2d8", "#6f8a98", "#7a5a3e", "#b9c4ae"].map(hexToLinear);

const godViewer: [number, number, number] = [0, 0, 0];

/** The point that props are ranged from. */
function propViewer({ mode, god, player }: PlacerGame): Vec3 {
  if (mode !== "god" || !god) return player.pos;
  godViewer[0] = god.cam.tx;
  godViewer[2] = god.cam.tz;
  return godViewer;
}

export function propInRange(game: PlacerGame | undefined, x: number, z: number): boolean {
  if (propRange.range >= 1 || !game) return true;
  const viewer = propViewer(game);
  const reach = farPropChunks * chunkSize * Math.max(0.15, propRange.range);
  return (x - viewer[0]) ** 2 + (z - viewer[2]) ** 2 < reach * reach;
}

/** How many chunks away placed props show. */
export function placedPropRing(): number {
  return Math.ceil(farPropChunks * Math.min(1, propRange.range));
}

const hayStacks = ["hay_0", "hay_1", "hay_2", "hay_3"];
const beehives = ["beehive_0", "beehive_1", "beehive_2", "beehive_3"];

/** A row for each shape of pile, a column for each variety. */
const logPiles = [
  ["logpile_0", "logpile_1", "logpile_2", "logpile_0"],
  ["logpile_top_0", "logpile_top_1", "logpile_top_2", "logpile_top_0"],
  ...["e", "b", "m", "x"].map((ends) => [0, 1, 0, 1].map((variety) => `logdeck_${variety}_${ends}`)),
];

/** By the two low bits of a trough's variant: a single piece, the end of a run, a middle piece. */
const troughPieces = [
  { body: "trough_one", water: "trough_water_one", feed: "trough_feed", dividerTurn: 0 },
  { body: "trough_end", water: "trough_water_end", feed: "trough_feed_end", dividerTurn: Math.PI },
  { body: "trough_mid", water: "trough_water", feed: "trough_feed", dividerTurn: 0 },
];
const planterPiece = 3;
const holdsFeed = 4;
const startsFeedHalf = 8;

const indoorCrate = 0;
const plantedCrate = 2;

/** Variants count from 1. */
export const blockPropPlacers: Readonly<Partial<Record<ModelName, Placer>>> = {
  hay: inRange((entities, x, y, z, _yaw, variant) => entities.add(hayStacks[(variant - 1) & 3], x, y, z, 0)),
  crate: inRange((entities, x, y, z, yaw, variant, _game, force) => {
    if (variant === indoorCrate && !force) return;
    entities.add(variant === plantedCrate ? "crate_soil" : "crate_box", x, y, z, yaw);
  }),
  apple_crate: inRange((entities, x, y, z, yaw) => entities.add("crate_apples", x, y, z, yaw)),
  beehive: inRange((entities, x, y, z, yaw, variant) => {
    entities.add(beehives[(variant - 1) & 3], x, y, z, yaw);
  }),
  log_pile: inRange((entities, x, y, z, yaw, variant) => {
    const shape = clamp((variant - 1) >> 2, 0, logPiles.length - 1);
    entities.add(logPiles[shape][(variant - 1) & 3], x, y, z, yaw);
  }),
  trough: inRange(placeTrough),
  sprinkler: inRange((entities, x, y, z, _yaw, _variant, game) => {
    spinSprinklers(game.sim.time, game.realT);
    entities.add("sprinkler", x, y, z, sprinklerSpin.a + (spatialHash3(x, 0, z) % 628) / 100);
  }),
};

/** Sprinklers turn and troughs empty. Every other one looks the same in every frame. */
export const changingProps: ReadonlySet<string> = new Set<ModelName>(["sprinkler", "trough"]);

/** Whether a placed prop shows only close by. */
export function isIndoorCrate(name: ModelName, variant: number): boolean {
  return name === "crate" && variant === indoorCrate;
}

/** Sprinklers run for the first 40 minutes of every sixth hour. They turn by the real clock, whatever the game's speed. */
export function spinSprinklers({ hour, minute }: Pick<SimTime, "hour" | "minute">, realSeconds: number): void {
  const spin = sprinklerSpin;
  const dt = spin.t === 0 ? 0 : clamp(realSeconds - spin.t, 0, 0.1);
  const fullSpeed = Math.floor(hour) % 6 === 0 && minute < 40 ? 2.6 : 0;
  spin.v += (fullSpeed - spin.v) * Math.min(1, 1.5 * dt);
  spin.a = (spin.a + spin.v * dt) % twoPi;
  spin.t = realSeconds;
}

function inRange(place: Placer): Placer {
  return (entities, x, y, z, yaw, variant, game, force = false) => {
    if (force || propInRange(game, x, z)) place(entities, x, y, z, yaw, variant, game, force);
  };
}

function placeTrough(
  entities: Instances,
  x: number,
  y: number,
  z: number,
  yaw: number,
  variant: number,
  game: PlacerGame,
): void {
  const bits = variant - 1;
  if ((bits & 3) === planterPiece) {
    entities.add("planter", x, y, z, yaw, 0, 0, 1, planterTints[spatialHash3(x, 0, z) % planterTints.length]);
    return;
  }
  const piece = troughPieces[bits & 3];
  entities.add(piece.body, x, y, z, yaw);
  if (!(bits & holdsFeed)) entities.add(piece.water, x, y, z, yaw);
  else if (game.farm.trough > 0) entities.add(piece.feed, x, y, z, yaw);
  if (bits & startsFeedHalf) entities.add("trough_divider", x, y, z, yaw + piece.dividerTurn);
}
