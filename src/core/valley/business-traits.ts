// What goes on at each kind of business: whoever wants to know where people eat, shop or go out asks here.
// A new kind without a row does not compile.

import { ownValue } from "../json";
import type { BusinessUse, IndustryUse } from "./lot-def";

/** The businesses that stand on no lot, each a kind of its own. */
// biome-ignore format: table
type FixedBusiness =
  | "crestline" | "electronics" | "factory" | "harbor" | "harbormaster" | "logging" | "lumbermill" | "mine"
  | "powerplant" | "restaurant" | "supermarket" | "westridge";

export type BusinessTrait =
  /** Guests sit down and are served. */
  | "tables"
  /** Customers pay at a till. */
  | "tills"
  /** The staff are out of doors. */
  | "outdoors"
  /** People come here when they go out, and to run their errands. */
  | "outings"
  | "errands"
  /** It shares the town's spending on food, and sells what a kitchen needs. */
  | "food"
  | "groceries"
  /** It lives on overnight guests, and on the sea. */
  | "beds"
  | "sea"
  /** It throws more away than an office does: leftovers and packaging, or an industry's waste. */
  | "leftovers"
  | "scrap"
  /** Others' trash is its trade. */
  | "trash"
  /** The town has room for two, not just for one. */
  | "pairs";

// biome-ignore format: table
const traits = {
  baittackle:   ["tills", "errands", "sea"],
  bakery:       ["tables", "outings", "food", "leftovers"],
  bar:          ["tables", "outings", "leftovers", "pairs"],
  brewery:      ["tables", "outings", "food", "leftovers"],
  cafe:         ["tables", "outings", "food", "leftovers", "pairs"],
  campground:   ["beds", "leftovers"],
  charters:     ["outdoors", "sea"],
  dealership:   [],
  diner:        ["tables", "outings", "food", "leftovers"],
  feedstore:    ["tills"],
  fishmarket:   ["tills", "food", "sea", "leftovers"],
  florist:      ["tills"],
  gas:          ["tills", "errands"],
  grocery:      ["tills", "errands", "food", "groceries", "leftovers"],
  hardware:     ["tills", "errands"],
  hotel:        ["beds", "leftovers"],
  huntstore:    ["tills"],
  icecream:     ["tables", "outings", "leftovers", "pairs"],
  icehouse:     [],
  installer:    ["scrap"],
  lodge:        ["tables", "beds", "leftovers"],
  motel:        ["beds", "leftovers", "pairs"],
  nursery:      ["tills"],
  officepark:   [],
  orchard:      [],
  pharmacy:     ["tills", "errands"],
  seafood:      ["tables", "outings", "food", "sea", "leftovers", "pairs"],
  skilodge:     [],
  stripmall:    ["tills", "outings", "errands", "leftovers"],
  surfshop:     ["tills", "errands", "pairs"],
  trashco:      ["outdoors", "trash"],

  battery:      ["scrap"],
  cannery:      ["sea", "leftovers"],
  cement:       ["scrap"],
  chemical:     ["scrap"],
  landfill:     ["outdoors", "trash"],
  recycling:    ["trash"],

  crestline:    ["outdoors", "scrap"],
  electronics:  ["tills"],
  factory:      ["scrap"],
  harbor:       ["outdoors"],
  harbormaster: ["outdoors"],
  logging:      ["outdoors"],
  lumbermill:   ["outdoors", "scrap"],
  mine:         ["outdoors", "scrap"],
  powerplant:   ["scrap"],
  restaurant:   ["tables", "food"],
  supermarket:  ["tills", "groceries", "leftovers"],
  westridge:    ["outdoors"],
} satisfies Record<BusinessUse | IndustryUse | FixedBusiness, readonly BusinessTrait[]>;

/** `kind` is the use of a lot, or the id of a business that stands on none; anything else has no traits. */
export function hasTrait(kind: string | null | undefined, trait: BusinessTrait): boolean {
  return (ownValue<readonly BusinessTrait[]>(traits, kind ?? "") ?? []).includes(trait);
}
