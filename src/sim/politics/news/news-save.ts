// The press of a new town, and the checks of a saved one.

import type { NewsItem } from "../../../api/news";
import { regularDefs } from "../../../core/people/regulars";
import { cast, hashedName } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import {
  aFlag,
  allOf,
  aNumber,
  aText,
  like,
  listOf,
  mapOf,
  maybe,
  oneOf,
  recordOf,
  satisfying,
} from "../../kernel/saved-shape";
import type { LedgerState, NewsState } from "./news-state";
import { newNewsState } from "./news-state";

/**
 * List and desk are renewed together: the new desk numbers from 1 again, which would repeat the
 * ids of any items left behind.
 */
export function initNews({ S: state }: SimContext): void {
  state.news = [];
  state.newsState = newNewsState();
}

export function initLedger({ S: state }: SimContext): void {
  state.ledger = newLedger();
}

const aNewsItem = recordOf<NewsItem>(
  { category: aText, headline: aText, body: aText, by: maybe(aText), paper: maybe(aText), own: maybe(aFlag) },
  "id",
  "day",
  "hour",
  "severity",
);
/**
 * The length matters: with a lone name, applyRenames would join on undefined and print a comma in
 * place of the name.
 */
const aRename = allOf(
  listOf(aText),
  satisfying((pair) => Array.isArray(pair) && pair.length === 2),
);
/**
 * One check serves the whole map, because the alerts are booleans while lakeIdx is a step number.
 */
const aFlagOrStep = satisfying((value) => typeof value === "boolean" || Number.isInteger(value));

export const savedNews: SavedModule = {
  migrate({ S: state }) {
    // Older towns called a regular by the name of whoever had taken over their business.
    if (!Array.isArray(state.renames)) return;
    // Without these pairs applyRenames leaves a regular's name alone in new items. The filter
    // keeps the remaining pairs in order, which counts because each rename works on the result of
    // the one before.
    state.renames = state.renames.filter((pair) => !regularDefs.some(({ name }) => name === pair?.[0]));
  },
  shape: {
    news: listOf(aNewsItem),
    newsState: allOf(
      like(newNewsState()),
      recordOf<NewsState>({
        keys: mapOf(aNumber),
        flags: mapOf(aFlagOrStep),
        milestones: mapOf(aNumber),
        lastPoll: maybe(aNumber),
      }),
    ),
    renames: maybe(listOf(aRename)),
  },
};

export const savedLedger: SavedModule = {
  migrate({ S: state }) {
    // Fills in only a missing or null record. Any other wrong value, such as a plain text, stays
    // for the shape to refuse.
    state.ledger ??= newLedger();
  },
  shape: {
    ledger: allOf(
      like(newLedger()),
      recordOf<LedgerState>({
        status: oneOf(["none", "building", "open"]),
        ownerName: maybe(aText),
        endorsed: maybe(aText),
        hist: listOf(like({ day: 0, subs: 0, trust: 0 })),
      }),
    ),
  },
};

/**
 * Builds new objects on each call, so no two ledgers share their reporters or hist. The editor
 * also holds the city desk, so both must carry the same name.
 */
function newLedger(): LedgerState {
  const editor = cast.reporter.name;
  // biome-ignore format: table
  return {
    v: 1, status: "none", owner: "independent", ownerName: null, soldDay: 0,
    subscribers: 0, trust: 0.75, buried: 0, softened: 0, editor,
    reporters: {
      "town hall": hashedName("lg-politics"),
      business: hashedName("lg-business"),
      environment: hashedName("lg-env"),
      "farm & food": hashedName("lg-farm"),
      "city desk": editor,
    },
    endorsed: null, hist: [],
  };
}
