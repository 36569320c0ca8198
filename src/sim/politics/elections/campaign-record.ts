// The record of the race for mayor: new, loaded, and as the game reads it.

import type { Campaign, CampaignView, Candidate, RaceResult } from "../../../api/politics";
import { jsonCopy } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import { aFlag, aRecord, aText, listOf, maybe, oneOf, recordOf } from "../../kernel/saved-shape";
import type { SimState } from "../../kernel/state";
import { parties } from "./election-tables";

/**
 * Builds the empty campaign record, brings a saved one up to its present form, and makes the copy
 * that the game reads. A save with no campaign gets the same empty record as a new town, so
 * loading and starting share one definition. The live record stays in the state, and campaignView
 * hands out a detached copy, so nothing done to the view reaches the race.
 */
export function initCampaign(ctx: SimContext): void {
  ctx.S.campaign = { open: false, day: 0, candidates: [], polls: [], playerMayorRun: false, lastRace: null };
}

// biome-ignore format: table
const aCandidate = recordOf<Candidate>(
  { name: aText, party: oneOf(Object.keys(parties)), origin: aText, endorsements: listOf(aText), platform: listOf(aText) },
  "lean", "chest", "spent", "competence", "poll",
);

export const savedCampaign: SavedModule = {
  migrate(ctx) {
    // Must come first, since the destructuring below throws when there is no campaign.
    if (ctx.S.campaign === undefined) initCampaign(ctx);
    const { candidates, lastRace } = ctx.S.campaign;
    // The player's office once read "Mayor (you)".
    for (const runner of [...candidates, ...(lastRace?.results ?? [])]) {
      // Changes the saved objects in place. A second run finds no suffix and leaves them alone.
      if (runner.origin) runner.origin = runner.origin.replace(" (you)", "");
    }
  },
  shape: {
    campaign: recordOf<Campaign>(
      {
        open: aFlag,
        candidates: listOf(aCandidate),
        polls: listOf(aRecord),
        lastRace: maybe(recordOf<RaceResult>({ results: listOf(aRecord) }, "day")),
      },
      "day",
    ),
  },
};

export function campaignView({ campaign }: SimState): CampaignView {
  const candidates = campaign.candidates.map(
    ({ name, party, origin, platform, poll, spent, endorsements, isPlayer }) => {
      // Only the view rounds: 1234.6 spent shows as 1235, while the record keeps the fraction.
      // Lean, chest, competence and incumbency are left out.
      return { name, party, origin, platform, poll, spent: Math.round(spent), endorsements, isPlayer };
    },
  );
  // The trimmed candidates have to follow the spread, or the full ones would replace them.
  return jsonCopy({ ...campaign, candidates });
}
