// What goes on the line: natural baits, lures, flies and chum. The order is the shop's, and the one in which the
// journal looks for a substitute when something runs out.

import { roundTo } from "../math";

/**
 * A row is either sold, with both `cost` and `pack`, or marked `shop: false`, with neither needed.
 * `shop` is what tells the two apart, so `cost` and `pack` can be read only after it has been
 * compared with false, as `packPrice` does.
 */
export type TackleDef = TackleTraits & (SoldTackle | { shop: false });

/**
 * Holds for sold and unsold tackle alike. The type does not tie `retrieve` to `kind`; the table
 * does: each lure and fly there has a `retrieve`, while baits and chum leave it out.
 */
interface TackleTraits {
  label: string;
  /** A bait is used up by a cast; a lure or a fly lasts until it is lost. Only the fly rod casts flies. */
  kind: "bait" | "lure" | "fly" | "chum";
  /** The water that it is meant for. It can be used in any. */
  fresh: boolean;
  /**
   * Kept apart from `fresh` because the two are not opposites: minnows have both true, worms only
   * `fresh`, clams only `salt`. Each row has at least one of them true.
   */
  salt: boolean;
  /** How a lure or a fly is worked. One that drifts is fished like a bait. */
  retrieve?: "steady" | "stopgo" | "twitch" | "drift";
  desc: string;
}

interface SoldTackle {
  /**
   * The sold rows leave this out, so for them it reads as undefined, which still means sold. Test
   * it with `=== false`; a plain falsy test would take worms off the shelf together with grubs.
   */
  shop?: true;
  /** Dollars a unit, and the units that are sold together. */
  cost: number;
  /**
   * At least 1, since it multiplies `cost`. Lures and flies go singly, the sold baits in packs of
   * 8 to 12.
   */
  pack: number;
}

// biome-ignore format: table
const tackleRows = {
  worm: {
    label: "Worms", kind: "bait", cost: 0.25, pack: 12, fresh: true, salt: false,
    desc: "Dig them up with the hoe, or buy a tub.",
  },
  dough: {
    label: "Bread dough", kind: "bait", cost: 0.2, pack: 12, fresh: true, salt: false,
    desc: "Made from your wheat. Carp and catfish love it.",
  },
  cricket: {
    label: "Crickets & hoppers", kind: "bait", cost: 0.3, pack: 12, fresh: true, salt: false,
    desc: "Panfish and trout candy. Catch them in hay, dry grass and wheat in summer and autumn.",
  },
  minnow: {
    label: "Live minnows", kind: "bait", cost: 0.4, pack: 12, fresh: true, salt: true,
    desc: "Most predators can't resist one.",
  },
  cutbait: {
    label: "Cut bait", kind: "bait", cost: 0.3, pack: 8, fresh: true, salt: true,
    desc: "Cut from a kept fish. Catfish and big predators.",
  },
  clam: {
    label: "Clams", kind: "bait", cost: 0.5, pack: 10, fresh: false, salt: true,
    desc: "Surf and bottom fish.",
  },
  squid: {
    label: "Squid strips", kind: "bait", cost: 0.5, pack: 10, fresh: false, salt: true,
    desc: "The universal sea bait.",
  },
  spinner: {
    label: "Inline spinner", kind: "lure", cost: 6, pack: 1, fresh: true, salt: false, retrieve: "steady",
    desc: "Flashes and thumps. Trout, bass, perch, pike.",
  },
  spoon: {
    label: "Casting spoon", kind: "lure", cost: 7, pack: 1, fresh: true, salt: true, retrieve: "steady",
    desc: "Wobbling metal. Pike, salmon, bluefish.",
  },
  crankbait: {
    label: "Crankbait", kind: "lure", cost: 9, pack: 1, fresh: true, salt: true, retrieve: "steady",
    desc: "Dives and wiggles. Bass and walleye.",
  },
  softplastic: {
    label: "Soft plastic worm", kind: "lure", cost: 5, pack: 1, fresh: true, salt: true, retrieve: "stopgo",
    desc: "Slow and subtle. Bass, stripers, fluke.",
  },
  jig: {
    label: "Jig", kind: "lure", cost: 4, pack: 1, fresh: true, salt: true, retrieve: "twitch",
    desc: "Hop it off the bottom. Walleye, perch, cod.",
  },
  popper: {
    label: "Topwater popper", kind: "lure", cost: 8, pack: 1, fresh: true, salt: true, retrieve: "twitch",
    desc: "Pop, pause, pop. Explosive surface strikes.",
  },
  fly: {
    label: "Dry flies & nymphs", kind: "fly", cost: 3, pack: 1, fresh: true, salt: false, retrieve: "drift",
    desc: "Fly rod only. Trout and panfish.",
  },
  streamer: {
    label: "Streamer fly", kind: "fly", cost: 4, pack: 1, fresh: true, salt: true, retrieve: "stopgo",
    desc: "Fly rod only. Big trout, bass, pike.",
  },
  nightcrawler: {
    label: "Nightcrawlers", kind: "bait", cost: 0.35, pack: 12, fresh: true, salt: false,
    desc: "Fat worms. Pick them off wet grass on a rainy night, or buy a tub.",
  },
  grub: {
    label: "Grubs", kind: "bait", shop: false, fresh: true, salt: false,
    desc: "From rotten stumps, log piles, sawdust and the compost heap.",
  },
  crayfish: {
    label: "Crayfish", kind: "bait", shop: false, fresh: true, salt: false,
    desc: "Flip stones in shallow creek and river water, or set a bottle trap.",
  },
  leech: {
    label: "Leeches", kind: "bait", shop: false, fresh: true, salt: false,
    desc: "Wade the muddy shallows of the lake or pond. They find you.",
  },
  frog: {
    label: "Frogs", kind: "bait", shop: false, fresh: true, salt: false,
    desc: "Pond and lake edges on summer nights.",
  },
  potato: {
    label: "Boiled potato", kind: "bait", shop: false, fresh: true, salt: false,
    desc: "From your own potatoes. Carp can't resist it.",
  },
  maggot: {
    label: "Maggots", kind: "bait", shop: false, fresh: true, salt: false,
    desc: "The landfill has plenty. Panfish and carp love them.",
  },
  hotdog: {
    label: "Hot dog ends", kind: "bait", shop: false, fresh: true, salt: true,
    desc: "From the dumpsters behind the diner and the Copper Kettle.",
  },
  scraps: {
    label: "Fish scraps", kind: "bait", shop: false, fresh: true, salt: true,
    desc: "From behind the fish market and the cannery, or from cleaning your own catch.",
  },
  stinkbait: {
    label: "Stink bait", kind: "bait", shop: false, fresh: true, salt: false,
    desc: "Cheese and fish scraps, left in the sun. Catfish heaven.",
  },
  sandflea: {
    label: "Sand fleas", kind: "bait", shop: false, fresh: false, salt: true,
    desc: "Dig the wet sand where the waves run up.",
  },
  greencrab: {
    label: "Green crabs", kind: "bait", shop: false, fresh: false, salt: true,
    desc: "Under driftwood and the jetty rocks.",
  },
  bloodworm: {
    label: "Bloodworms", kind: "bait", shop: false, fresh: false, salt: true,
    desc: "Dig the harbor mud.",
  },
  mussel: {
    label: "Mussels", kind: "bait", shop: false, fresh: false, salt: true,
    desc: "Pried off the pier pilings and the shell beds.",
  },
  shrimp: {
    label: "Shrimp", kind: "bait", shop: false, fresh: false, salt: true,
    desc: "Past its date, from the Harvest Market dumpster. The fish don't mind.",
  },
  bunker: {
    label: "Bunker", kind: "bait", shop: false, fresh: false, salt: true,
    desc: "Oily baitfish. Throw a cast net where the gulls are diving.",
  },
  chum: {
    label: "Chum", kind: "chum", shop: false, fresh: true, salt: true,
    desc: "Pick it and cast to throw a slick over your spot. Fish gather there for an hour.",
  },
} satisfies Record<string, TackleDef>;

/**
 * Taken from the keys of the table, so a new row brings its id along. This works because
 * `satisfies` checks the rows yet keeps their exact keys; annotating the table as a
 * `Record<string, TackleDef>` would widen this type to any string. Ids inside "tackle:<id>"
 * strings are not checked by the compiler, and after a rename `tackleIdOf` would turn the old one
 * into null, which counts as 0 held.
 */
export type TackleId = keyof typeof tackleRows;

/**
 * The same object as the table, not a copy, but with each row seen as a `TackleDef`. That lets
 * code look up any id and ask for `shop` or `retrieve`, even on rows that do not write them.
 */
export const tackleDefs: Readonly<Record<TackleId, TackleDef>> = tackleRows;

/**
 * Expects the bare id: "worm" passes, "tackle:worm" does not, which is why `tackleIdOf` strips the
 * prefix first.
 */
export function isTackleId(id: string): id is TackleId {
  // Looks at the table's own keys only. With `in`, inherited names such as "toString" would pass
  // as tackle.
  return Object.hasOwn(tackleRows, id);
}

/**
 * Holds lures, flies and chum as well as baits, in the order of the rows. The filter drops
 * nothing; it only narrows the keys from string to `TackleId`. An id that looked like a whole
 * number would jump to the front, because JavaScript lists such keys first.
 */
export const baitKeys: readonly TackleId[] = Object.keys(tackleRows).filter(isTackleId);

/** What the shop asks for a pack; null for tackle that it does not sell. */
export function packPrice(tackle: TackleDef): number | null {
  // Rounding comes after the multiplication, to clear floating-point residue: dough at 0.2 times
  // 12 gives 2.4000000000000004, which becomes 2.4. Worms come to 0.25 times 12, or 3.
  return tackle.shop === false ? null : roundTo(tackle.cost * tackle.pack, 2);
}
