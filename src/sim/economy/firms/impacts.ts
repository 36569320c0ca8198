// A workplace's effect on its neighbours, and the line that sums it up on the building's card.

import type { BusinessImpact } from "../../../api/firms";
import { ownValue } from "../../../core/json";
import { businessImpacts } from "./impact-table";

/** For a lot's use, or the id of a firm that has no lot. */
export function impactOf(kind: string): BusinessImpact | null {
  return ownValue(businessImpacts, kind) ?? null;
}

export function impactLine(kind: string): string {
  const impact = impactOf(kind);
  if (!impact) return "";
  const { needs, env, mood, lobby } = impact;
  const provides = needs.length > 0 ? `Provides ${needs.join(", ")}` : "";
  const footprint = env.length > 0 ? `Footprint: ${env.join(", ")}` : "Light footprint";
  return [provides, footprint, homeValuePhrase(mood), lobbyPhrase(lobby)].filter(Boolean).join(" · ");
}

function homeValuePhrase(mood: number): string {
  if (Math.abs(mood) <= 0.005) return "no effect on home values";
  return `${mood > 0 ? "raises" : "lowers"} nearby home values ~${Math.round(100 * Math.abs(mood))}%`;
}

function lobbyPhrase(lobby: string): string {
  if (lobby === "neutral") return "";
  return lobby.startsWith("against") ? `Lobbies ${lobby}` : `Lobbies for ${lobby}`;
}
