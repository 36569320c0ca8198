// Stories of new homes, on Pine Hill and in the wild lands, and of what else is built out there.

import type { LotState } from "../../../../api/growth";
import { counted, percent } from "../../../../core/text";
import type { SimContext } from "../../../kernel/context";
import type { Article } from "../article";
import type { LotChange } from "./lot-change";

/**
 * Picks the story by the lot's new status alone and ignores the former one. Asking for an approved
 * lot's story can also change the news state, through housingStart, so this is not a pure lookup.
 */
export function housingStory(ctx: SimContext, { lot, plan }: LotChange): Article | null {
  const { stats, growth } = ctx.S;
  // Any use other than "apartment" is told as a house.
  const flats = lot.use === "apartment";
  switch (lot.status) {
    case "approved":
      return housingStart(ctx, flats);
    case "built": {
      // Before there is a growth summary this counts as zero, which gives the sentence about no
      // newcomers.
      const arrivals = growth.summary?.arrivals7 ?? 0;
      // The || also replaces an empty name, which ?? would let through. Only the wording for flats
      // uses it.
      const name = lot.name || "A new apartment block";
      // Flats and houses share one key, so for the cooldown they count as the same story.
      return {
        category: "city",
        severity: 0,
        key: "crest_done",
        cooldown: 3,
        headline: flats ? `${name} is ready for tenants` : "Crestline finishes another house",
        body: [
          flats
            ? `${name} is finished, with room for ${counted(plan.capacity ?? 0, "resident")}.`
            : "Crestline Homes has finished another house, and the keys are waiting.",
          arrivals > 0
            ? `${counted(arrivals, "newcomer")} arrived in town this past week.`
            : "No newcomers arrived this past week.",
        ],
      };
    }
    // The key names no lot, so all abandoned homes share a single cooldown, whichever of them
    // stands empty.
    case "abandoned":
      return {
        category: "city",
        severity: 1,
        key: "ph_empty",
        cooldown: 7,
        headline: "Nobody home on Pine Hill",
        body: [
          "A house on Pine Hill, built for growth that never came, has stood empty for two weeks.",
          `The town's population is ${stats.population}.`,
        ],
      };
    default:
      return null;
  }
}

/**
 * Tells the first start at length and later ones briefly. The flag covers both kinds of home: if
 * flats come first, the first houses afterwards get the short story.
 */
function housingStart({ S: { newsState, growth, stats } }: SimContext, flats: boolean): Article {
  const homes = flats ? "apartments" : "houses";
  // The flag is set as the article is written, before it is returned, so a second call in the same
  // tick already takes the short form. It lives in newsState and not in this module, so it goes
  // wherever that state goes.
  if (!newsState.flags.crestFirst) {
    newsState.flags.crestFirst = true;
    return {
      category: "city",
      severity: 1,
      force: true,
      headline: "Crestline breaks ground on Pine Hill",
      body: [
        `Crestline Homes has started on its first ${homes} on Pine Hill.`,
        '"People want to live here, and there is nowhere to put them," said its head, Dana Whitfield. "We mean to fix that."',
        `The share of homes standing empty is ${percent(growth.summary?.vacancy ?? 0)}.`,
      ],
    };
  }
  // Unlike the first start this is not forced, and it carries a key and cooldown so that a run of
  // approvals can be held to one story.
  return {
    category: "city",
    severity: 0,
    key: "crest_build",
    cooldown: 4,
    headline: `More ${homes} on the way from Crestline`,
    body: [
      `Crestline Homes is putting up more ${homes}.`,
      growth.pressure > 1
        ? `Families are being turned away for want of a home in a town of ${stats.population}.`
        : `Hardly a home is free in a town of ${stats.population}.`,
    ],
  };
}

/**
 * Only a finished wild lot makes news. The report leaves out severity, which is filled in here
 * together with a key that holds the lot's id, so two wild lots do not share a cooldown.
 */
export function wildLotStory(change: LotChange): Article | null {
  const report = change.lot.status === "built" ? wildLotReport(change) : null;
  return report && { ...report, severity: 1, key: `wildlot_${change.plan.id}`, cooldown: 3 };
}

/**
 * Chooses by the lot's use, not its zone. A use without a case gives null, which wildLotStory
 * hands on as no story.
 */
function wildLotReport({ lot, plan }: LotChange): Omit<Article, "severity"> | null {
  switch (lot.use) {
    case "cabin":
      return {
        category: "city",
        headline: "New cabin stands on the shore of Tamarack Lake",
        body: [
          "Another roof has gone up among the pines by Tamarack Lake.",
          lot.holiday
            ? "The cabin went to city people, as a holiday home."
            : "The cabin is ready for a local family to move in.",
        ],
      };
    // The braces keep the name local to this case. A plan without a capacity is told as room for
    // zero.
    case "complex": {
      const name = lot.name || "A new apartment complex";
      return {
        category: "city",
        headline: `${name} takes its first tenants`,
        body: [
          `${name} is finished and has room for ${counted(plan.capacity ?? 0, "resident")}.`,
          "A good many trees came down to make way for it.",
        ],
      };
    }
    // The last argument has to start with a verb and end without a full stop, since opening puts
    // the name before it and the stop after it.
    case "skilodge":
      return opening(
        lot,
        "ski lodge",
        "has a lift and a ski run on the north range, and will run them every winter that brings snow",
      );
    case "campground":
      return opening(lot, "campground", "is taking bookings for its tent sites on the south shore of the lake");
    case "hotel":
      return opening(lot, "hotel", "has opened sixty rooms on the wild beach, where the sea turtles nest");
    default:
      return null;
  }
}

/**
 * Builds the stories filed under business; cabins and complexes go under city instead. A lot
 * without a name is called by its kind, so "hotel" gives the headline "A new hotel opens".
 */
function opening(lot: LotState, kind: string, news: string): Omit<Article, "severity"> {
  const name = lot.name || `A new ${kind}`;
  return { category: "business", headline: `${name} opens`, body: [`${name} ${news}.`] };
}
