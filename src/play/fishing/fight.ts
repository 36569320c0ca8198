// The fight. The fish picks its moves, the tension follows its pull and the reel, and it tires quickly only while the
// tension stays in a band. It is landed when it is close and spent; there are five ways to lose it before that.

import type { FishingContext, FishingSpot } from "../../api/fishing-conditions";
import type { FishIdentity } from "../../api/fishing-panels";
import { eitherSign } from "../../core/chance";
import { tiringBandEnd, tiringBandStart } from "../../core/fish/difficulties";
import { tackleDefs } from "../../core/fish/tackle";
import { clamp, clamp01, easeToward, positivePart } from "../../core/math";
import type { MutableVec3, Vec3 } from "../../core/vec";
import type { Angler, Bobber, HookedFish, PendingFish } from "./angler";
import { jumpHeight, movePull, nextMove } from "./fight-moves";
import { isBait, useUpOne } from "./journal";
import { landFish } from "./landing";
import { bearingFromPlayer, clickReel, distanceFromPlayer, reelIn } from "./line";
import { legendRoll, rollFish } from "./pick-catch";
import { splashAt } from "./splashes";
import { waterColumn } from "./water";

type Loss = "snap" | "snag" | "throw" | "slack" | "spool";

export function startFight(angler: Angler, pending: PendingFish, ctx: FishingContext, bob: Bobber): void {
  const { rod, game } = angler;
  const who: FishIdentity = "sp" in pending ? { sp: pending.sp, L: null } : { sp: null, L: pending.legend };
  const { id, power, fight: style } = who.sp ?? who.L;
  const roll = who.sp ? rollFish(who.sp, ctx, angler.J) : legendRoll(who.L);
  const { w, len, h, variant } = roll;
  const usual = who.sp ? who.sp.w[1] : 0.6 * w;
  const looks = { h, variant, puffed: false };
  // biome-ignore format: table
  angler.fish = {
    ...who, w, len, roll, looks, style, difficulty: angler.difficulty,
    P: clamp(((power * (0.55 + 0.45 * Math.sqrt(w / usual))) / rod.power) * (0.7 + 0.4 * h), 0.2, 2.6),
    dist: Math.max(2.5, distanceFromPlayer(angler, bob)),
    maxDist: rod.reach * 2.6 + 12,
    sta: 1, mode: "hold", modeT: 1, ang: 0, snagDir: 0, hot: 0, slack: 0, snag: 0, jump: 0, jumpY: 0,
  };
  game.fishModels.want(id, looks, null, { gpu: true, front: true });
  if (id === "puffer") game.fishModels.want(id, { ...looks, puffed: true }, null, { gpu: true });
  angler.state = "fight";
  angler.lockMove = true;
  angler.tension = 0.3;
  angler.sfx("bite");
  if (who.L) angler.msg("Something enormous is on the line…", 4);
}

/** One frame. The order of its steps is behaviour. */
export function fightFish(angler: Angler, fish: HookedFish, bob: Bobber, spot: FishingSpot, dt: number): void {
  chooseMove(angler, fish, dt);
  const pull = fish.P * movePull[fish.mode] * (0.35 + 0.65 * fish.sta);
  angler.tension = easeToward(angler.tension, angler.hold ? 0.26 + 0.56 * pull : 0.08 + 0.26 * pull, 5, dt);
  moveLine(angler, fish, pull, dt);
  tire(angler, fish, dt);
  steer(angler, fish, dt);
  if (fish.snag > 1.6) return loseFish(angler, fish, "snag");
  leap(angler, fish, spot, dt);
  const loss = strainLine(angler, fish, dt);
  if (loss) return loseFish(angler, fish, loss);

  angler.bend = clamp(angler.tension, 0, 1.2);
  const position = fishPos(angler, fish, spot);
  if (Math.random() < (fish.mode === "hold" ? 1 : 4) * dt) splashAt(angler.game, position, 2);
  if (fish.dist < 1.9) {
    if (fish.sta < 0.3) return landFish(angler, fish, spot);
    fish.mode = "run";
    fish.modeT = 1.2;
  }
  bob.x = position[0];
  bob.y = position[1];
  bob.z = position[2];
}

function chooseMove(angler: Angler, fish: HookedFish, dt: number): void {
  fish.modeT -= dt;
  if (fish.modeT > 0) return;
  fish.mode = nextMove(fish);
  fish.modeT = fish.mode === "jump" ? 1 : 0.9 + 1.8 * Math.random();
  fish.snagDir = eitherSign();
  if (fish.mode !== "jump") return;
  fish.jump = 1;
  angler.sfx("splash");
}

function moveLine(angler: Angler, fish: HookedFish, pull: number, dt: number): void {
  const { rod, hold, tension } = angler;
  const { mode } = fish;
  let out = mode === "run" || mode === "dive" || mode === "jump" ? (hold ? 0.8 : 1.6) * pull : 0;
  const slip = tension - (0.78 + (0.18 * rod.drag) / Math.max(0.5, rod.power));
  if (slip > 0) {
    out += slip * 7;
    angler.dragT -= dt;
    if (angler.dragT <= 0) {
      angler.dragT = 0.08;
      angler.sfx("drag");
    }
  }
  const reeled = hold && tension < 1 ? rod.speed * (mode === "hold" || mode === "shake" ? 1 : 0.35) : 0;
  fish.dist = clamp(fish.dist + (out - reeled) * dt, 0.8, 200);
  if (hold) clickReel(angler, dt, 0.045, 0.8);
}

function tire({ rod, hold, tension, difficulty }: Angler, fish: HookedFish, dt: number): void {
  const { sp } = fish;
  const inBand = tension > tiringBandStart && tension < tiringBandEnd(difficulty);
  const effort = 0.02 + (inBand ? 0.075 * (hold ? 1.4 : 0.6) : 0);
  const bulk = Math.sqrt(Math.max(1, fish.w / Math.max(0.3, sp ? sp.w[1] : 20)));
  const endurance = bulk * (sp ? 1 : 2.2) * (0.6 + 0.4 * (sp ? sp.power : 1.5));
  fish.sta = clamp01(fish.sta - (dt * 0.6 * effort * rod.power) / endurance);
}

function steer({ game: { keys } }: Angler, fish: HookedFish, dt: number): void {
  if (fish.mode === "snag") fish.ang += fish.snagDir * 0.45 * dt;
  const steering = Number(keys.has("KeyD")) - Number(keys.has("KeyA"));
  fish.ang = clamp(fish.ang + steering * 0.9 * dt - 0.15 * fish.ang * dt, -1.2, 1.2);
  fish.snag = Math.abs(fish.ang) > 0.95 ? fish.snag + dt : positivePart(fish.snag - dt);
}

function leap(angler: Angler, fish: HookedFish, spot: FishingSpot, dt: number): void {
  if (fish.jump <= 0) return;
  fish.jump -= dt;
  fish.jumpY = fish.jump > 0 ? Math.sin(Math.PI * clamp01(1 - fish.jump)) * jumpHeight(fish.len) : 0;
  if (fish.jump <= 0) splashAt(angler.game, fishPos(angler, fish, spot), 10);
}

/** Answers how the line or the hook has given way, if one has. */
function strainLine({ tension, difficulty }: Angler, fish: HookedFish, dt: number): Loss | null {
  fish.hot = tension > 1 ? fish.hot + dt : positivePart(fish.hot - 0.7 * dt);
  if (fish.hot > difficulty.snap) return "snap";
  const thrashing = fish.mode === "shake" || fish.mode === "jump";
  if (difficulty.throwHook && thrashing && tension > 0.95 && Math.random() < 0.35 * dt) return "throw";
  fish.slack = difficulty.throwHook && tension < 0.06 ? fish.slack + dt : 0;
  if (fish.slack > 3) return "slack";
  return fish.dist > fish.maxDist ? "spool" : null;
}

const fishPoint: MutableVec3 = [0, 0, 0];

/** Where the hooked fish is. The answer is reused by the next call. */
export function fishPos(angler: Angler, fish: HookedFish, spot: FishingSpot): Vec3 {
  const { world, player } = angler.game;
  const bearing = bearingFromPlayer(angler, spot) + 0.7 * fish.ang;
  fishPoint[0] = player.pos[0] + Math.sin(bearing) * fish.dist;
  fishPoint[2] = player.pos[2] - Math.cos(bearing) * fish.dist;
  const column = waterColumn(world, fishPoint[0], fishPoint[2]);
  fishPoint[1] = (column && !column.land ? column.y : spot.y) - 0.35 + 1.4 * fish.jumpY;
  return fishPoint;
}

/** `lure` names the lure that went with it, if one did. */
const lossTexts: Readonly<Record<Loss, (lure?: string) => string>> = {
  snap: (lure) => `Snap! The line broke${lure ? ` and took your ${lure}` : ""}. Ease off when the gauge goes red.`,
  snag: (lure) => `It wrapped you in the weeds${lure ? ` (lost your ${lure})` : ""}. Steer against it with A and D.`,
  throw: () => "It shook the hook on the jump. Ease off the reel when it jumps.",
  slack: () => "The line went slack and it spat the hook. Keep a little tension.",
  spool: () => "It ran off all your line. A stronger rod would have turned it.",
};

function loseFish(angler: Angler, { L: legend }: HookedFish, loss: Loss): void {
  const { stats } = angler.J;
  const lure = loss === "snap" || loss === "snag" ? loseLure(angler) : null;
  angler.msg(lossTexts[loss](lure?.toLowerCase()) + (legend ? ` ${legend.name} is still out there.` : ""), 4.5);
  angler.sfx(loss === "snap" ? "snap" : "splash");
  stats.lostFish++;
  if (loss === "snap") stats.snapped++;
  reelIn(angler);
}

/** Answers its label; a bait was spent at the cast already. */
function loseLure({ J, tackle }: Angler): string | null {
  if (!tackle || isBait(tackle)) return null;
  useUpOne(J, tackle);
  return tackleDefs[tackle].label;
}
