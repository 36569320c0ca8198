// A fish is brought in: its catch card is made, with tags for what makes it special or unsafe.

import type { FishingSpot } from "../../api/fishing-conditions";
import type { CardTag, CatchCard, FishIdentity } from "../../api/fishing-panels";
import type { FishSpecies } from "../../core/fish/species";
import { isFreshWater } from "../../core/fish/waters";
import { clamp } from "../../core/math";
import type { Angler, FishRoll, HookedFish } from "./angler";
import { clearLine } from "./line";

/**
 * Ends a fight by turning the hooked fish into a catch card and putting the angler in the "card"
 * state. The card is made from the roll, the spot and the context, then the line is cleared and
 * the panel shown. Nothing is written to the journal or the town's records here, so tags and the
 * count passed to the panel leave this fish out.
 */
export function landFish(angler: Angler, fish: HookedFish, spot: FishingSpot): void {
  const { J, ctx, game } = angler;
  // `h` also sets the card's quality, 0.35 + 0.75 * h: 0 gives 0.35, 0.5 gives 0.725 and 1 reaches
  // the cap of 1.1.
  const { w, len, h, variant, age, size, unsafe } = fish.roll;
  const { day, hour } = game.sim.time;
  const who: FishIdentity = fish.sp ? { sp: fish.sp, L: null } : { sp: null, L: fish.L };
  // Undefined for a legend, so the species count falls to 0 and the remarks by id are passed over.
  const id = fish.sp?.id;
  const advisory = ctx?.advisory === true;
  const tags: CardTag[] = fish.sp ? speciesTags(angler, fish.sp, fish.roll) : [["gold", "LEGENDARY"]];
  // At most one of these two warnings is shown, and the advisory comes first.
  if (fish.sp && advisory && isFreshWater(spot.type)) tags.push(["bad", "ADVISORY: don't eat"]);
  else if (unsafe) tags.push(["bad", "MERCURY: don't eat"]);
  // biome-ignore format: table
  const card: CatchCard = {
    ...who, w, len, h, variant, age, size, tags, day, hour,
    water: spot.type, label: spot.label, hot: { ...ctx?.hot }, bait: angler.tackle,
    q: clamp(0.35 + 0.75 * h, 0.3, 1.1), unsafe: unsafe || advisory, release: fish.sp?.release === true,
    looks: { ...fish.looks, puffed: id === "puffer" }, t0: performance.now(),
  };
  angler.sfx("land");
  // `clearLine` leaves the state alone; `reelIn` would set it to "idle".
  clearLine(angler);
  angler.card = card;
  angler.state = "card";
  angler.lockMove = false;
  angler.panels.showCard(card, (id && J.species[id]?.n) ?? 0);

  if (tags.some(([kind]) => kind !== "bad")) angler.sfx("fanfare");
  if (id === "toadfish" || id === "drum") angler.sfx("grunt", 1, 0.35);
  if (id === "hagfish") angler.msg("It ties itself in a knot and slimes your hands. A whole bucket of slime.", 4);
  if (id === "puffer") angler.msg("It gulps air and puffs up into a spiky ball.", 3);
}

/** Read against the journal and the town's records as they stand before this fish. */
function speciesTags({ J, game }: Angler, { id }: FishSpecies, { w, len, variant, size }: FishRoll): CardTag[] {
  const { records, lenRecords } = game.sim.fishery;
  const log = J.species[id];
  const heaviest = records[id];
  // Without a length record, the heaviest fish's length is the one to beat.
  const longest = lenRecords[id] ?? heaviest;
  const tags: CardTag[] = [];
  if (variant) tags.push(["gold", `${variant.toUpperCase()}!`]);
  if (!log) tags.push(["new", "NEW SPECIES"]);
  else if (w > log.best.w) tags.push(["gold", "PERSONAL BEST"]);
  if (size === "Giant" || size === "Trophy") tags.push(["gold", size.toUpperCase()]);
  // A fish that beats both records gets just the weight tag. With no record for the species,
  // neither is given.
  if (heaviest && w > heaviest.w) tags.push(["gold", "BEATS THE TOWN RECORD"]);
  else if (longest && len > longest.len) tags.push(["gold", "LONGEST ON RECORD"]);
  if (id === "snakehead" || id === "goldfish") tags.push(["bad", "INVASIVE: keep it for the bounty"]);
  return tags;
}
