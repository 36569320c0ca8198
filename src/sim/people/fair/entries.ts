// The farm's table at the fair: entering a specimen, and what the player sees of it all year.

import type { FairClassView, FairEntryResult, FairSpecimen, FairView } from "../../../api/fair";
import { fairClasses, formatFairValue } from "../../../core/items/fair-classes";
import { jsonCopy, ownValue } from "../../../core/json";
import type { SimTime } from "../../../core/time";
import { daysPerSeason, daysPerYear, seasons } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { fairDay, fairHour, isFairDay } from "./fair-state";

/** The specimen stays on the table if it is the best of its class so far. */
export function fairOp(ctx: SimContext, op: string, specimen?: FairSpecimen): FairEntryResult | null {
  if (op !== "specimen" || !specimen) return null;
  const { crop, v, giant = false } = specimen;
  const fairClass = fairClasses.get(crop);
  if (!fairClass || !Number.isFinite(v)) return null;
  const { fair } = ctx.S;
  const entry = ownValue(fair.entries, crop);
  const best = !entry || v > entry.v;
  fair.picked++;
  if (best) fair.entries[crop] = { v, day: ctx.time().day, giant };
  return {
    best,
    first: !entry,
    record: v > fair.records[crop].v,
    label: formatFairValue(crop, v),
    what: fairClass.what,
  };
}

export function fairView(ctx: SimContext): FairView {
  const { fair } = ctx.S;
  const time = ctx.time();
  const classes = [...fairClasses].map(([crop, { what, unit }]): FairClassView => {
    const entry = ownValue(fair.entries, crop);
    return {
      crop,
      what,
      unit,
      entry: entry ? labelled(crop, entry) : null,
      record: labelled(crop, fair.records[crop]),
    };
  });
  return {
    next: nextFairDate(time),
    today: isFairDay(time),
    judged: fair.judged >= time.year,
    hour: fairHour,
    day: fairDay,
    classes,
    results: jsonCopy(fair.results),
    ribbons: { ...fair.ribbons },
    prizes: fair.prizes,
  };
}

/** A fair is the next one until the hour of its judging is over. */
export function nextFairDate({ day, hour, year }: Readonly<SimTime>): FairView["next"] {
  const daysAway = seasons.autumn * daysPerSeason + fairDay - 1 - ((day - 1) % daysPerYear);
  const over = daysAway < 0 || (daysAway === 0 && hour > fairHour);
  return over ? { year: year + 1, daysAway: daysAway + daysPerYear } : { year, daysAway };
}

function labelled<Measured extends { v: number }>(crop: string, measured: Measured): Measured & { label: string } {
  return { ...measured, label: formatFairValue(crop, measured.v) };
}
