// A citizen's day in one line: what they are doing, how hungry and how rested they are, and what they have earned.

import type { LifeView } from "../../../api/people";
import { clamp01, finiteOr, roundTo } from "../../../core/math";
import { escapeHtml, formatCents } from "../../../core/text";

export function citizenLifeHTML(life: LifeView): string {
  return `<div class="desc" data-citizen-life style="margin-top:8px">${escapeHtml(lifeSummary(life))}</div>`;
}

function lifeSummary(life: LifeView): string {
  if (life.fallback) return "Daily activity has not been recorded yet.";
  const hours = Math.max(0, finiteOr(life.workedHours));
  const earned = Math.max(0, finiteOr(life.earnedGross));
  const work = hours > 0 || earned > 0 ? ` · Worked ${roundTo(hours, 2)} h · Earned ${formatCents(earned)} today` : "";
  return `${activitySentence(life)} Hunger ${percentOf(life.hunger)}% · Rest ${percentOf(life.rest)}%${work}.`;
}

function activitySentence({ activity, mealSource }: LifeView): string {
  switch (activity) {
    case "eating":
      if (mealSource === "pantry") return "Eating a pantry meal.";
      return mealSource === "care" ? "Receiving care." : "Waiting to eat.";
    case "sleeping":
      return "Sleeping and recovering rest.";
    case "working":
      return "At work.";
    case "resting":
      return "Resting.";
    case "hungry":
      return mealSource === "missed" ? "Hungry; the home meal was missed." : "Hungry.";
    case "travelling":
      return "Travelling.";
    default:
      return "Taking a moment.";
  }
}

function percentOf(level: number): number {
  return Math.round(clamp01(finiteOr(level)) * 100);
}
