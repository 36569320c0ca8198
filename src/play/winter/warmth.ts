// How the weather wears the player down: wetness, warmth, and the chill that may turn into a cold.
// It runs all year; outside winter the air is simply warm enough. Rates are per game hour.

import type { AirSample } from "../../api/weather";
import { happens, randomIn } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { clamp, clamp01 } from "../../core/math";
import type { Shelter } from "./shelter";
import type { WinterState } from "./winter-state";

/** Degrees, as felt, from which the body warms up by itself. */
const comfortable = 12;
const frozenToDeath = "The cold got into your bones. You were out too long without a fire, a roof or a coat.";
let air: AirSample | undefined;

export function feelWeather(winter: WinterState, cover: Shelter | null, hours: number, dt: number): void {
  const { sim, player } = winter.game;
  air = sim.sampleAir(player.pos[0], player.pos[2], air);
  winter.wet = player.inWater ? 1 : clamp01(winter.wet + hours * wettingRate(winter, cover, air.temp));
  winter.warm = clamp(winter.warm + hours * warmingRate(winter, cover, air.temp), 0, 100);
  winter.mealT = Math.max(0, winter.mealT - hours);
  wearDown(winter, hours);
  showCold(winter, dt);
}

function wettingRate({ game }: WinterState, cover: Shelter | null, temp: number): number {
  const { rain } = game.env.air;
  const exposed = cover === null || cover === "fire";
  if (exposed && rain > 0.05) return (game.sim.weather.snowing ? 0.1 : 0.35) * Math.min(1, 2 * rain);
  return -(cover ? 0.9 : temp > 5 ? 0.18 : 0.06);
}

function warmingRate(winter: WinterState, cover: Shelter | null, temp: number): number {
  if (cover) return cover === "fire" ? 70 : 55;
  const { wind } = winter.game.sim.weather;
  const windChill = temp < 14 ? 0.45 * Math.min(16, planeLength(wind.x, wind.z)) : 0;
  const felt = temp - windChill - 8 * winter.wet + (winter.gear.parka ? 16 : 4);
  if (felt >= comfortable) return 22;
  return -1.25 * (comfortable - felt) * (winter.sick ? 1.3 : 1) * (winter.mealT > 0 ? 0.5 : 1);
}

function wearDown(winter: WinterState, hours: number): void {
  const { game, warm } = winter;
  const { player } = game;
  if (warm < 40) player.stamina = Math.min(player.stamina, 15 + 2 * warm);
  if (winter.sick) player.stamina = Math.min(player.stamina, 62);
  if (warm < 12) {
    player.health = clamp(player.health - (12 - warm) * 1.6 * hours, 0, 100);
    game.dmgCause = frozenToDeath;
    game.hurt = Math.max(game.hurt, 0.12);
  }
  if (warm < 30) winter.chill += hours * (1 + winter.wet);
}

function showCold(winter: WinterState, dt: number): void {
  const { audio, hud, mode } = winter.game;
  if (winter.warm < 25) {
    winter.shivT -= dt;
    if (winter.shivT <= 0) {
      audio.play("shiver");
      winter.shivT = randomIn(6, 12);
    }
  }
  if (winter.warm < 55 && mode === "farmer" && !winter.told.cold) {
    winter.told.cold = true;
    hud.message("Your fingers are going numb. Get indoors, stand by a fire or eat something hot.", 6);
  }
  if (winter.sick) {
    winter.coughT -= dt;
    if (winter.coughT <= 0) {
      audio.play(happens(0.5) ? "sneeze" : "cough");
      winter.coughT = randomIn(25, 65);
    }
  }
}
