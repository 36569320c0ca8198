// Catching a cold in the morning, and the cures: time, sleep, hot soup and the clinic.

import { happens, randomWhole } from "../../core/chance";
import { roundTo } from "../../core/math";
import type { WinterState } from "./winter-state";

const hotSoups = ["tomato_soup", "corn_chowder", "pumpkin_soup", "fish_chowder", "venison_stew"];
const warmingMeals = [...hotSoups, "pan_fish", "fish_tacos", "pancakes", "cooked_venison", "succotash"];
const visitDollars = 35;
const visitsAccount = "walk-in visits";

export function morningHealth(winter: WinterState): void {
  const { hud } = winter.game;
  if (winter.sick && winter.day >= winter.sick.since + winter.sick.days) {
    winter.sick = null;
    hud.message("Your head's clear this morning. The cold has gone.", 5);
  }
  if (!winter.sick && winter.chill > 0.5 && happens(Math.min(0.7, 0.04 + 0.09 * winter.chill))) {
    winter.sick = { since: winter.day, days: randomWhole(3, 5) };
    const body =
      "You woke up stuffy and aching. A night's rest, a bowl of soup or the clinic in town will see you right. Until then you tire quickly and feel the cold more.";
    hud.toast({ category: "farm", headline: "You've caught a cold", body, severity: 1 });
  }
  winter.chill *= 0.35;
}

export function sleepWarm(winter: WinterState): string | null {
  const { sick } = winter;
  winter.warm = 100;
  winter.wet = 0;
  if (!sick) return null;
  sick.days--;
  if (winter.day < sick.since + sick.days) return "A good night's sleep. You feel a little better.";
  winter.sick = null;
  return "You slept it off. The cold has gone.";
}

export function eatWarm(winter: WinterState, item: string): string | null {
  if (!warmingMeals.includes(item)) return null;
  winter.warm = Math.min(100, winter.warm + 30);
  winter.mealT = 2.5;
  if (winter.sick && hotSoups.includes(item)) {
    winter.sick = null;
    return "That hits the spot. You can breathe through your nose again.";
  }
  return winter.warm < 90 ? "Warmth spreads right through you." : null;
}

export function clinicVisit(winter: WinterState): { ok: boolean; lines: string[] } {
  const { sim, audio } = winter.game;
  if (!winter.sick) return { ok: false, lines: ["You look fine to me. Keep warm out there."] };
  if (sim.player.money < visitDollars) {
    return {
      ok: false,
      lines: [`A visit is $${visitDollars}. Come back when you can, and keep warm in the meantime.`],
    };
  }
  sim.player.money = roundTo(sim.player.money - visitDollars, 2);
  const revenue = sim.firms.clinic?.acc.rev;
  if (revenue) revenue[visitsAccount] = (revenue[visitsAccount] ?? 0) + visitDollars;
  winter.sick = null;
  audio.play("coin");
  const advice = `Take these, drink plenty and get some sleep. ($${visitDollars} for the visit.)`;
  return { ok: true, lines: ["Sit. Say ah. Mm-hm. It's a cold, a proper one.", advice] };
}
