// How a derby is scored, when it is held, and its rule in words.

import type { Standing } from "../../../api/fishery";
import {
  type Derby,
  derbies,
  derbyById,
  goesByLength,
  tournamentEndHour,
  tournamentStartHour,
} from "../../../core/fish/derbies";
import { speciesOf } from "../../../core/fish/species";
import { isFreshWater } from "../../../core/fish/waters";
import { clamp01, roundTo, totalOf, wrapIndex } from "../../../core/math";
import { daysPerSeason, daysPerYear, type SimTime } from "../../../core/time";
import type { DerbyEntry, FisheryState, Tournament } from "./fishery-state";

export interface RunningDerby {
  derby: Derby;
  active: Tournament;
}

export function runningDerby({ tourn: { active } }: FisheryState): RunningDerby | null {
  const derby = active && derbyById.get(active.id);
  return derby ? { derby, active } : null;
}

/** Those at sea need a world with a coast. */
export function heldDerbies({ hasSea }: FisheryState): Derby[] {
  return derbies.filter((derby) => hasSea || derby.water.some(isFreshWater));
}

/** 0 on the day itself. */
export function daysUntilYearDay(date: { season: number; day: number }, now: Readonly<SimTime>): number {
  return wrapIndex((date.season - now.season) * daysPerSeason + date.day - now.dayOfSeason, daysPerYear);
}

export function isDerbyLive(hour: number): boolean {
  return hour >= tournamentStartHour && hour < tournamentEndHour;
}

/** Best first. The rivals' scores grow through the day; the player loses every tie. */
export function tournamentStandings({ derby, active }: RunningDerby, hour: number): Standing[] {
  const progress = clamp01((hour - tournamentStartHour) / (tournamentEndHour - tournamentStartHour));
  const standings = active.field.map(({ name, final, shape }): Standing => {
    return { name, score: roundTo(final * progress ** shape, derby.format === "slam" ? 0 : 2), npc: true };
  });
  if (active.player.entered) standings.push({ name: "You", score: active.player.score, you: true });
  return standings.sort((a, b) => b.score - a.score);
}

/** From 1; 0 when the player is not among them. */
export function playerPlace(standings: readonly Standing[]): number {
  return standings.findIndex((standing) => standing.you) + 1;
}

export function tournamentScore(derby: Derby, entry: DerbyEntry): number {
  if (derby.format === "slam") return Object.keys(entry.species).length;
  const sizes = catchSizes(derby, entry);
  return derby.format === "bag" ? roundTo(totalOf(sizes.slice(0, derby.bag)), 2) : (sizes.at(0) ?? 0);
}

/** The player's fish in the derby's measure, biggest first. */
export function catchSizes(derby: Derby, { fish }: DerbyEntry): number[] {
  return fish.map(({ w, len }) => (goesByLength(derby) ? len : w)).sort((a, b) => b - a);
}

export function derbyFormatText(derby: Derby): string {
  const names = derby.species?.map((id) => speciesOf(id).name.toLowerCase()) ?? ["fish"];
  switch (derby.format) {
    case "slam":
      return "Most species caught in a day wins.";
    case "length":
      return "Longest fish, measured and released.";
    case "heaviest":
      return `Heaviest single ${names.join(", ")} wins.`;
    case "bag": {
      const bag = `${derby.bag} ${names.join(" or ")}`;
      return goesByLength(derby)
        ? `Longest ${bag} (total inches) win${derby.release ? ", measured and released" : ""}.`
        : `Heaviest bag of ${bag} wins${derby.release ? ", weighed and released" : ""}.`;
    }
  }
}
