// The farmer's health from frame to frame, and the collapse when it runs out.
import { inRect, rectCentre } from "../../core/geometry";
import { clamp } from "../../core/math";
import { hoursPerDay } from "../../core/time";
import { worldDims } from "../../core/valley/dimensions";
import { farmhousePlan } from "../../core/valley/farmhouse-plan";
import { farmLayout } from "../../core/valley/layout";
import { releaseLock } from "../controls/mouse-capture";
import { returnToFarmer } from "../modes";
import { clearAirEffects, showAirEffects } from "../player/air-effects";
import { breathedAqi, harmOf } from "../player/breathing";
import type { GameContext } from "../state";
import { passHours, passHoursUntil } from "./pass-hours";
import { leaveVehicle } from "./vehicles";

const recoveryPerHour = 14;
const drowningPerSecond = 12;
/** After a collapse; whoever collapses in the morning sleeps through to the next one. */
const leastHoursRecovering = 4;
const wakingHour = 8;

/** The air works by the game hour, drowning by the real second. */
export function updateHealth(game: GameContext, gameHours: number, realSeconds: number): void {
  const { player } = game;
  if (player.dead) return;
  const air = game.env.playerAir ?? game.sim.sampleAir(player.pos[0], player.pos[2]);
  const { mask } = game.farm;
  // Left alone during God Mode, the farmer has the sense to go inside.
  game.indoors = underOwnRoof(game) || (game.mode !== "farmer" && air.aqi > 180);
  const aqi = breathedAqi(air.aqi, mask.owned && mask.filter > 0, game.indoors);

  const harm = harmOf(air, aqi, !game.indoors && !player.inWater);
  const damage = (harm?.perHour ?? 0) * gameHours;
  const recovery = player.health > 0 && !harm && aqi < 100 && air.o2 > 19 ? recoveryPerHour * gameHours : 0;
  const drowning = player.breath <= 0;
  player.health = clamp(player.health + recovery - damage - (drowning ? drowningPerSecond * realSeconds : 0), 0, 100);
  game.dmgCause = drowning ? "You drowned." : (harm?.cause ?? game.dmgCause);
  game.hurt = Math.max(game.hurt * 0.1 ** realSeconds, Math.min(0.8, 1.5 * damage + (drowning ? 0.4 : 0)));

  game.coughT -= realSeconds;
  if (game.mode === "farmer") {
    maybeCough(game, aqi, air.o2, realSeconds);
    showAirEffects(game, air, player.health, game.realT);
  } else {
    clearAirEffects(game);
  }
  noticeCollapse(game);
}

/** Once more before the frame may save: a load takes it that a farmer without health has had the bill. */
export function noticeCollapse(game: GameContext): void {
  if (game.player.health <= 0 && !game.player.dead && game.running && !game.sleeping) die(game);
}

function underOwnRoof({ player: { pos }, world }: GameContext): boolean {
  const house = farmhousePlan(world);
  if (inRect(house.bounds, pos[0], pos[2])) return pos[1] < house.ceiling;
  return inRect(farmLayout.barn, pos[0], pos[2]) && pos[1] < worldDims.GROUND + 6;
}

function maybeCough(game: GameContext, aqi: number, o2: number, seconds: number): void {
  if (game.coughT > 0 || (aqi <= 120 && o2 >= 18.5)) return;
  if (Math.random() >= seconds * clamp((aqi - 100) / 200 + (19 - o2) / 3, 0.02, 0.6)) return;
  game.audio.play("cough");
  game.coughT = 3;
}

function die(game: GameContext): void {
  game.player.dead = true;
  releaseLock(game);
  if (!game.player.hasCollapsed) game.sim.report({ type: "death", cause: game.dmgCause });
  game.hud.showDeath(game.dmgCause || "You collapsed.", () => wakeAtHome(game));
}

function wakeAtHome(game: GameContext): void {
  const { player } = game;
  leaveVehicle(game);
  game._sceneTools.close();
  game.god.hide();
  passHours(game, leastHoursRecovering);
  if (game.sim.time.hour !== wakingHour) passHoursUntil(game, wakingHour, hoursPerDay);
  game.winter.onSleep();
  const { wake, bounds } = farmhousePlan(game.world);
  // Else whoever drowned would be soaked again, in bed.
  player.leaveWater();
  player.placeAt(...wake);
  // Into the house, and not at the wall beside the bed.
  const [middleX, middleZ] = rectCentre(bounds);
  player.yaw = Math.atan2(middleX - wake[0], wake[2] - middleZ);
  player.pitch = 0;
  player.health = 60;
  player.dead = false;
  player.hasCollapsed = false;
  game.hurt = 0;
  returnToFarmer(game);
}
