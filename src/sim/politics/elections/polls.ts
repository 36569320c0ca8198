// How the town would divide between the candidates if it voted today.

import type { Candidate } from "../../../api/politics";
import { clamp, clamp01, totalOf } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { given } from "../council/town-figures";
import { isPlantHead } from "./candidates";
import { endorsers } from "./election-tables";

/** In the candidates' order; they add up to 1. */
function pollShares(ctx: SimContext): number[] {
  return normalised(ctx.S.campaign.candidates.map((candidate) => Math.max(0.05, appeal(ctx.S, candidate))));
}

/** The shares as a count finds them: each off by up to half of `error`, and none below 1 % or above `most`. */
export function countedShares(ctx: SimContext, error: number, most = Infinity): number[] {
  return normalised(pollShares(ctx).map((share) => clamp(share + (ctx.rngE() - 0.5) * error, 0.01, most)));
}

/** A poll is published in whole points, and they add up to a hundred. */
export function inWholePoints(shares: readonly number[]): number[] {
  const points = shares.map((share) => Math.floor(100 * share));
  const nearestToNext = [...shares.keys()].sort((a, b) => ((100 * shares[b]) % 1) - ((100 * shares[a]) % 1));
  for (const index of nearestToNext.slice(0, 100 - totalOf(points))) points[index]++;
  return points.map((count) => count / 100);
}

function appeal(state: SimState, candidate: Candidate): number {
  const { gov, stats, player } = state;
  const { lean, party, spent, competence, endorsements } = candidate;
  const record = candidate.incumbent
    ? 1.6 * (gov.approval - 0.5)
    : 0.8 * (0.5 - gov.approval) * (party === gov.mayorParty ? 0.3 : 1);
  const backers = endorsements.filter((endorser) => endorser !== endorsers.player).length;
  return (
    1 -
    Math.abs(lean - 1.3 * stats.avgLeaning) * 0.9 +
    record +
    0.35 * clamp01(spent / 25_000) +
    0.25 * (competence - 0.5) +
    0.12 * backers +
    given(endorsements.includes(endorsers.player), 0.25 * clamp01(player.reputation / 60)) +
    given(candidate.isPlayer, 0.45 * clamp01(player.reputation / 70) - 0.1) -
    given(isPlantHead(candidate) && stats.townAQI7 > 90, 0.3)
  );
}

function normalised(weights: readonly number[]): number[] {
  const total = totalOf(weights);
  return weights.map((weight) => weight / total);
}
