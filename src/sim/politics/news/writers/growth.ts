// Stories of the growing town: its roads, its lots, and the houses that nobody wants.

import { ownValue } from "../../../../core/json";
import { openingSubject } from "../../../../core/news-subjects";
import { counted } from "../../../../core/text";
import type { LotZone } from "../../../../core/valley/lot-def";
import type { SimContext } from "../../../kernel/context";
import type { Article } from "../article";
import type { GrowthStories } from "../stories";
import { housingStory, wildLotStory } from "./housing";
import type { LotChange } from "./lot-change";
import { civicStory, plantStory, shopStory } from "./premises";
import type { Copy, Writers } from "./writer";

/**
 * Keyed by the road's group. The entries hold no category or force, because road_opened adds the
 * same ones to whichever copy it picks; a group without an entry here falls back to anyRoad.
 */
const roadReports: Readonly<Record<string, Copy>> = {
  pinehill: {
    severity: 1,
    headline: "Pine Hill opens for building",
    body: [
      "New streets have been laid out on Pine Hill, north of town, and the lots along them are ready to build on.",
    ],
  },
  northgate: {
    severity: 1,
    headline: "Industrial road reaches Northgate",
    body: ["A new road runs from the factory up to the Northgate lots, which are zoned for industry."],
  },
  southind: {
    severity: 1,
    headline: "New road opens the gravel flats to industry",
    body: ["Trucks can now reach the old gravel flats south of the power plant."],
  },
  haul: {
    severity: 2,
    headline: "Mine's haul road is cut past the farm fields",
    body: [
      "A gravel road for the mine's trucks now leaves the main road and runs along the farm fields to the north woods.",
      "Those who live beside it can expect dust and heavy traffic.",
    ],
  },
};
const anyRoad: Copy = { severity: 1, headline: "A new road opens in the valley", body: [] };

/**
 * Typed as a full Record, so a zone added to LotZone will not compile until it has a writer here.
 * Each writer may return null when a change makes no story.
 */
const lotWriters: Record<LotZone, (ctx: SimContext, change: LotChange) => Article | null> = {
  res: housingStory,
  com: shopStory,
  ind: plantStory,
  civic: civicStory,
};

export const growthWriters: Writers<GrowthStories> = {
  road_opened: (_ctx, { group }) => ({ ...(ownValue(roadReports, group) ?? anyRoad), category: "city", force: true }),

  // Gathers the lot, its plan and its firm into one LotChange, drops changes that are told
  // elsewhere, then lets one writer choose the words. Without a plan there is nothing to write
  // from.
  lot_status(ctx, { lot, prev, L: plan }) {
    if (!plan) return null;
    // Firms are looked up under the lot's own id, so a firm is found only when it shares that id;
    // otherwise this is undefined.
    const change = { lot, prev, plan, firm: ownValue(ctx.S.firms, plan.id) };
    if (isToldElsewhere(change)) return null;
    // The wild flag is tested before the zone, so the zone of a wild lot has no say in which
    // writer is called.
    const story = plan.wild ? wildLotStory(change) : lotWriters[plan.zone](ctx, change);
    const subject = lot.status === "built" ? openingSubject(plan.id) : undefined;
    // A null story passes straight through. Because about and subject come after the spread, they
    // replace whatever the writer set, and a lot held by the player is about "player" even when a
    // firm is found.
    return story && { ...story, about: lot.playerHold ? "player" : change.firm, subject };
  },

  for_sale({ S: { stats } }, { n }) {
    let blame = "Sellers say that buyers want something newer.";
    // Bad air outranks lost jobs: with an AQI of 95 and unemployment at 0.12, the sellers blame
    // the air. Both limits are strict, so exactly 80 and 0.08 leave the default line.
    if (stats.townAQI7 > 80)
      blame = 'Sellers blame the air: "People come to look, take one breath and get back in the car."';
    else if (stats.unemployment > 0.08) blame = "Sellers blame the jobs that the town has lost.";
    return {
      category: "city",
      severity: 1,
      key: "forsale",
      cooldown: 10,
      headline: "For-sale signs multiply around Birch St",
      body: [`${counted(n, "house stands", "houses stand")} empty in the old streets around Birch St.`, blame],
    };
  },
};

/** What the farmer closes, a bankruptcy, and whoever takes over the building of one are each news of their own. */
function isToldElsewhere({ lot, prev, plan, firm }: LotChange): boolean {
  // With no firm on the lot both comparisons are false, so the closing is still told by the zone's
  // writer.
  if (lot.status === "closed") return firm?.closedByYou === true || firm?.status === "bankrupt";
  // Homes are left out, so a house that goes from abandoned back to built still gets its housing
  // story.
  return lot.status === "built" && plan.zone !== "res" && (prev === "closed" || prev === "abandoned");
}
