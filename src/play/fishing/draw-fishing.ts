// What is drawn of fishing in a frame: the rod, the line from its tip to the float, the lure or the fish's mouth, and
// the landed fish held up before the eye.

import type { EntitiesApi } from "../../api/entities";
import type { FishUploads } from "../../api/fish-models";
import type { FishingSpot } from "../../api/fishing-conditions";
import type { CatchCard } from "../../api/fishing-panels";
import { planeLength } from "../../core/geometry";
import { isOneOf } from "../../core/json";
import { clamp, clamp01 } from "../../core/math";
import type { MutableVec3, Vec3 } from "../../core/vec";
import { lureKinds } from "../../models/held/lures";
import type { Angler, FishingGame, HookedFish } from "./angler";
import { addPitched, drawRod, pointOnModel } from "./draw-rod";
import { fishPos } from "./fight";
import { jumpHeight } from "./fight-moves";
import { isBait } from "./journal";
import type { RodPose } from "./rod-motion";
import { rodTip } from "./rod-motion";

export type FishingInstances = FishUploads & Pick<EntitiesApi, "add">;

export interface FishPose {
  yaw: number;
  /** Nose up. */
  pitch: number;
  scale: number;
  /** Where the line is tied, in the world. */
  mouth: MutableVec3;
}

const usualMouth: Vec3 = [0, -0.015, 0.46];
const mostLineSegments = 200;

const fishPose: FishPose = { yaw: 0, pitch: 0, scale: 1, mouth: [0, 0, 0] };
const bobberAt: MutableVec3 = [0, 0, 0];

export function drawFishing(angler: Angler, ents: FishingInstances): void {
  const { game, bob, fish, spot, card } = angler;
  if (!angler.active && !card && angler.rodT === 0) return;
  const pose = rodTip(angler);
  if (game.mode === "farmer" && angler.rodT > 0.002) drawRod(ents, pose, angler);
  if (fish && spot) {
    drawLine(ents, angler, pose, drawHookedFish(ents, angler, fish, spot));
  } else if (bob) {
    bobberAt[0] = bob.x;
    bobberAt[1] = bob.y;
    bobberAt[2] = bob.z;
    drawLine(ents, angler, pose, bobberAt);
    drawTackle(ents, angler, bobberAt);
  }
  if (card && game.mode === "farmer") drawHeldFish(ents, game, card);
}

function drawLine(
  ents: FishingInstances,
  { state, tension }: Angler,
  { tip, look }: Readonly<RodPose>,
  end: Vec3,
): void {
  const dx = end[0] - tip[0];
  const dy = end[1] - tip[1];
  const dz = end[2] - tip[2];
  const level = planeLength(dx, dz);
  const taut = state === "fight" ? clamp01(tension) : state === "flight" ? 0.7 : 0.1;
  const sag = (state === "fight" ? 0.13 : 0.9) * (1 - taut) * Math.min(1, level / 6);
  const count = clamp(Math.ceil(planeLength(level, dy) / 0.25), 2, mostLineSegments);
  const yaw = Math.atan2(dx, dz);
  let y = tip[1];
  for (let i = 0; i < count; i++) {
    const share = (i + 1) / count;
    const rise = tip[1] + dy * share - sag * Math.sin(Math.PI * share) - y;
    const x = tip[0] + (dx * i) / count;
    const z = tip[2] + (dz * i) / count;
    ents.add("fk_line", x, y, z, yaw, 0, -Math.atan2(rise, level / count), planeLength(level / count, rise), look.line);
    y += rise;
  }
}

function drawTackle(ents: FishingInstances, { tackle, game }: Angler, at: Vec3): void {
  if (isBait(tackle)) return addPitched(ents, "fk_bob", at, 0, 0, 1.2);
  if (tackle === "chum") return;
  const model = `fk_lure_${isOneOf(lureKinds, tackle) ? tackle : "spinner"}`;
  addPitched(ents, model, at, yawToward(at, game.player.pos), 0, 1.4);
}

function yawToward(from: Vec3, to: Vec3): number {
  return Math.atan2(to[0] - from[0], to[2] - from[2]);
}

function fishModel(ents: FishingInstances, { fishModels }: FishingGame, record: HookedFish | CatchCard): string {
  const { id, shape, col } = record.sp ?? record.L;
  return fishModels.model(ents, id, record.looks, shape, col);
}

/** It shows only in a jump or close by. Answers where its mouth is. */
function drawHookedFish(ents: FishingInstances, angler: Angler, fish: HookedFish, spot: FishingSpot): Vec3 {
  const model = fishModel(ents, angler.game, fish);
  const at = fishPos(angler, fish, spot);
  const { yaw, pitch, scale, mouth } = hookedFishPose(
    at,
    angler.game.player.pos,
    fish,
    ents.models.get(model)?.fishingMouth,
  );
  if (fish.jumpY > 0.05 || fish.dist < 5) addPitched(ents, model, at, yaw, pitch, scale);
  return mouth;
}

/** The fish faces the player, and follows its arc through a jump. The answer is reused by the next call. */
function hookedFishPose(
  at: Vec3,
  player: Vec3,
  { len, ang, jump }: Pick<HookedFish, "len" | "ang" | "jump">,
  mouth = usualMouth,
): Readonly<FishPose> {
  const scale = clamp(len / 39, 0.18, 4) * 1.15;
  const climb = Math.cos(Math.PI * clamp01(1 - jump)) * Math.PI * jumpHeight(len) * 1.4;
  fishPose.scale = scale;
  fishPose.yaw = yawToward(at, player) + 0.75 * ang;
  fishPose.pitch = jump > 0 ? clamp(Math.atan2(climb, 2.4), -1.05, 1.05) : 0;
  pointOnModel(fishPose.mouth, at, mouth[0] * scale, mouth[1] * scale, mouth[2] * scale, fishPose.yaw, fishPose.pitch);
  return fishPose;
}

function drawHeldFish(ents: FishingInstances, game: FishingGame, card: CatchCard): void {
  const { player } = game;
  const scale = clamp((card.len / 39) * 1.3, 0.42, 2.6);
  const distance = 0.75 + 0.6 * scale;
  const forwardX = Math.sin(player.yaw);
  const forwardZ = -Math.cos(player.yaw);
  const eye = player.eye();
  const y = eye[1] + (0.16 + player.dir()[1]) * distance;
  const yaw = Math.atan2(forwardZ, -forwardX) + 0.35 + 0.12 * Math.sin(game.realT / 0.7);
  ents.add(
    fishModel(ents, game, card),
    eye[0] + forwardX * distance,
    y,
    eye[2] + forwardZ * distance,
    yaw,
    0,
    0,
    scale,
  );
}
