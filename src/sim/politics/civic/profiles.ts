// The people who may sit on the council: their work, what they care about, and what they want of the player.

import type { CouncillorFavour, PromiseType } from "../../../api/civic";
import { ownValue } from "../../../core/json";
import { pickWrapped } from "../../../core/math";

/** The order decides which arguments are offered. */
export const motives = ["jobs", "money", "lake", "votes", "health", "woods", "business", "farm"] as const;
/**
 * Derived from the tuple above, so adding an entry there widens this union too. The list is also
 * read by position: `argumentTopics` steps through it, and `councillorProfile` picks from it by
 * hash. Inserting or moving an entry therefore changes which arguments are offered and which
 * motive an unlisted councillor has, even in a game already under way.
 */
export type Motive = (typeof motives)[number];

/**
 * Looked up by name whenever it is needed, so an edit to a profile also reaches councillors who
 * already sit. A promise already made is the exception for its kind and wording: `makePromise`
 * copies `type` and `text` into the promise.
 */
export interface CouncillorProfile {
  job: string;
  /**
   * `argumentTopics` puts this among the choices whatever the seat or bill. `lobbyHint` gives it
   * away only once the councillor's `knows` is set, and until then it advises asking.
   */
  motive: Motive;
  /** The first favour that they ask. */
  fav: CouncillorFavour;
  /**
   * One kind for each person: `makePromise` takes it from here, so the same councillor asks for
   * the same thing every time. How long it runs and how far the count must rise come from
   * `promiseTypes`, not from the profile.
   */
  promise: PromiseType;
}

/**
 * Two favours in the table below share this one array, for 6 flowers and for 8, so a change to it
 * changes both. It has to be declared before the table, which reads it while the module loads.
 */
const flowerItems = ["flower_red", "flower_yellow", "flower_blue", "flower_white", "flower_purple"];

// biome-ignore format: table
export const councillorProfiles: Readonly<Record<string, CouncillorProfile>> = {
  "Harold Beck": { job: "retired shift boss at Halvorsen", motive: "jobs", promise: "no_complaint",
    fav: { item: "venison", qty: 3, why: "My old shift comes round for supper every year, and my knees won't take me up a deer stand any more." } },
  "Sandra Kim": { job: "bookkeeper for half the shops on Main Street", motive: "money", promise: "sell_local",
    fav: { item: "planks", qty: 12, why: "Nine years of other people's ledgers have broken my shelves, and I refuse to pay store prices for new ones." } },
  "Luis Ortega": { job: "charter captain out of the harbor", motive: "lake", promise: "no_burn",
    fav: { fish: "walleye", lb: 3, why: "My customers say the lake has no decent walleye left, and I'd like one on the wall to shut them up." } },
  "Margaret Doyle": { job: "retired schoolteacher", motive: "votes", promise: "open_day",
    fav: { item: "pumpkin_pie", qty: 2, why: "I put my name down for pies at the library sale, and thirty years of pupils know that I can't bake." } },
  "Samir Aziz": { job: "pharmacist", motive: "health", promise: "no_burn",
    fav: { item: "bread", qty: 6, why: "I deliver to six old people whose pills must be taken with food, and their cupboards are bare." } },
  "Ingrid Solberg": { job: "hunting guide", motive: "woods", promise: "no_cut",
    fav: { item: "rack_mount", qty: 1, why: "Clients don't trust a guide with a bare wall, and my best rack went with my ex-husband." } },
  "Tobias Wren": { job: "owner of the Wren Motel on the highway", motive: "business", promise: "hire",
    fav: { item: "cheese", qty: 3, why: "My sign promises a farm breakfast, and a guest has started asking which farm." } },
  "Eleanor Voss": { job: "retired nurse", motive: "health", promise: "no_burn",
    fav: { item: "carrot", qty: 10, why: "I make soup for whoever is just home from the clinic, and lately that takes the big pot." } },
  "Raj Patel": { job: "owner of the gas station on the highway", motive: "money", promise: "sell_local",
    fav: { item: "logs", qty: 8, why: "Campers keep asking me for firewood, and it hurts to watch a sale drive away." } },
  "Colette Marin": { job: "real estate agent", motive: "business", promise: "hire",
    fav: { items: flowerItems, qty: 6, why: "I'm showing a house that smells of the last owner's dogs, and only fresh flowers can save it." } },
  "Derek Shaw": { job: "foreman at the coal mine", motive: "jobs", promise: "no_complaint",
    fav: { item: "potato", qty: 10, why: "I promised my crew a cookout if nobody got hurt this season, and they've gone and managed it." } },
  "Hanna Berg": { job: "beekeeper", motive: "farm", promise: "plant",
    fav: { items: flowerItems, qty: 8, why: "My bees are flying two miles for a meal, and I want to seed a bed right by the hives." } },
  "Kwame Asante": { job: "science teacher at the school", motive: "health", promise: "open_day",
    fav: { item: "pumpkin", qty: 4, why: "We're doing gravity next week, and nothing teaches it like a pumpkin off the roof." } },
  "Lucy Tran": { job: "baker", motive: "business", promise: "sell_local",
    fav: { item: "milk", qty: 6, why: "I have a wedding's worth of custard to make, and the dairy truck has let me down again." } },
  "Miguel Soto": { job: "long-haul trucker", motive: "jobs", promise: "no_complaint",
    fav: { item: "cooked_venison", qty: 2, why: "I have four days on the road coming up, and I can't face one more gas-station sandwich." } },
  "Nora Blake": { job: "park volunteer", motive: "woods", promise: "no_cut",
    fav: { trees: 10, why: "I count the stumps on my rounds, and just once I'd like to count something going the other way." } },
  "Peter Lund": { job: "dairy farmer on the east road", motive: "farm", promise: "hire",
    fav: { item: "wheat", qty: 20, why: "The rain got into my feed bin, and cows don't take excuses." } },
  "Rita Moss": { job: "owner of the bait shop", motive: "lake", promise: "no_burn",
    fav: { fish: "perch", lb: 0.5, why: "Nobody buys worms until they've seen a fat perch on my counter, and I can't leave the till to catch one." } },
  "Victor Hale": { job: "lawyer who does Halvorsen's paperwork", motive: "money", promise: "no_complaint",
    fav: { item: "rack_mount", qty: 1, why: "I may have told Mr. Halvorsen that I hunt, and he is coming to see my office." } },
  "Amara Cole": { job: "nurse at the clinic", motive: "health", promise: "no_burn",
    fav: { item: "milk", qty: 4, why: "The children on our ward get powdered milk, and they can tell." } },
  "Jon Ekberg": { job: "retired ice fisherman", motive: "lake", promise: "no_cut",
    fav: { fish: "laketrout", lb: 4, why: "The doctor has me off the ice for good, and I'd like to taste a proper lake trout once more." } },
  "Alex Moreno": { job: "owner of the hardware store", motive: "votes", promise: "sell_local",
    fav: { item: "planks", qty: 10, why: "I told the whole street I'd mend the park benches, and then I sold the lumber." } },
};

/** What anybody may ask, once their own favour is done. */
// biome-ignore format: table
export const genericFavours: readonly CouncillorFavour[] = [
  { item: "bread", qty: 4, why: "It's my turn to feed the budget committee, and they vote badly on an empty stomach." },
  { item: "milk", qty: 4, why: "My sister's children are staying the week, and they drink like calves." },
  { item: "potato", qty: 8, why: "The food shelf is down to tinned peas, and I said I'd see to it." },
  { item: "carrot", qty: 8, why: "There's a potluck on my street, and I'm down for a stew." },
  { item: "pumpkin_pie", qty: 1, why: "I forgot the clerk's birthday, and she hasn't." },
  { item: "cheese", qty: 2, why: "Some people from the county are coming, and I want to show them what the valley can do." },
  { item: "logs", qty: 6, why: "The widower next door is out of firewood and too proud to say so." },
];

/** A name that the table lacks gets a profile from its letters. */
export function councillorProfile(name: string): CouncillorProfile {
  const known = ownValue(councillorProfiles, name);
  if (known) return known;
  // Nothing about an unlisted person is stored here. The profile is worked out afresh from the
  // name on every call, so the steps must stay deterministic: a random pick would let the hint,
  // the arguments and the promise disagree about the same councillor.
  let hash = 0;
  // `>>> 0` cuts the hash to an unsigned 32-bit number after each letter. The product stays below
  // 2^37, so it is exact before the cut, and a long name can't grow the hash past what a double
  // holds exactly. For "Al" the steps are 65, then 31 * 65 + 108 = 2123.
  for (let index = 0; index < name.length; index++) hash = (31 * hash + name.charCodeAt(index)) >>> 0;
  // Each pick uses the hash from a different bit upward. With eight motives, the lowest three bits
  // alone settle the motive, and shifting by 3 drops them, so the favour isn't tied to it; the
  // shift by 6 does the same for the promise. A hash of 2123 gives the indexes 2123, 265 and 33,
  // each to be wrapped to the length of its list. Changing the length of a list reshuffles the
  // unlisted people. They are never asked for `no_complaint`, `hire` or `plant`, which aren't
  // among the four choices here.
  return {
    job: "local business owner",
    motive: pickWrapped(motives, hash),
    fav: pickWrapped(genericFavours, hash >>> 3),
    promise: pickWrapped<PromiseType>(["no_burn", "no_cut", "sell_local", "open_day"], hash >>> 6),
  };
}
