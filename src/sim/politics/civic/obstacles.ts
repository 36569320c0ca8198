// What stands in the way of a civic action, and how it is put: briefly on a button, or as the town clerk says it.

import { counted } from "../../../core/text";
import { hoursPerDay } from "../../../core/time";
import { durationText } from "./action-cooldowns";

export type Obstacle =
  | { kind: "reputation"; least: number }
  | { kind: "money"; dollars: number; filingFee?: boolean }
  /** Something was done too recently. */
  | { kind: "wait"; text: string; hours: number }
  /** `said` is the clerk's own way of putting it. */
  | { kind: "other"; text: string; said?: string };

export function obstacleText(obstacle: Obstacle): string {
  switch (obstacle.kind) {
    case "reputation":
      return `Needs reputation ${obstacle.least}`;
    case "money":
      return `Needs $${obstacle.dollars}${obstacle.filingFee ? " filing fee" : ""}`;
    case "wait":
      return `${obstacle.text} (${durationText(obstacle.hours)})`;
    case "other":
      return obstacle.text;
  }
}

/** A whole sentence, or two. */
export function obstacleSaid(obstacle: Obstacle): string {
  switch (obstacle.kind) {
    case "reputation":
      return `You need a reputation of ${obstacle.least}.`;
    case "money":
      return obstacle.filingFee ? `The filing fee is $${obstacle.dollars}.` : `You need $${obstacle.dollars}.`;
    case "wait":
      return `${obstacle.text}. Come back in ${spokenDuration(obstacle.hours)}.`;
    case "other":
      return `${obstacle.said ?? obstacle.text}.`;
  }
}

function spokenDuration(hours: number): string {
  if (hours > hoursPerDay) return durationText(hours);
  const whole = Math.ceil(hours);
  return whole === 1 ? "an hour" : counted(whole, "hour");
}
