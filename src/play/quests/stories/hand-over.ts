// What a story takes from the farm and the cooler, and what it gives back.

import type { CoolerFish } from "../../../api/fishing-journal";
import type { GameApi } from "../../../api/game";
import type { QuestGift, QuestNeed } from "../../../api/talk";
import type { RodId } from "../../../core/fish/gear";
import { rodKeys, rods } from "../../../core/fish/gear";
import { formatWeight } from "../../../core/fish/measures";
import { canSellFish } from "../../../core/fish/sale";
import { speciesById } from "../../../core/fish/species";
import { isTackleId, tackleDefs } from "../../../core/fish/tackle";
import { countedItem, nounFor, oneItem } from "../../../core/items/counted";
import { cookedDishes, prizeCrops } from "../../../core/items/registry";
import { isOneOf } from "../../../core/json";
import { removeWhere } from "../../../core/lists";
import { withArticle } from "../../../core/text";

/**
 * Settles what a story takes from the player and what it gives. Taking has two steps: a pick that
 * changes nothing, and a removal that repeats the same pick, so a need that can't be met in full
 * costs nothing. Fish come from the journal's cooler and other items from the farm. Taking and
 * giving both return text that names the goods, ready to be shown.
 */
type HandOverGame = Pick<GameApi, "farm" | "fishing" | "sim" | "audio">;
/**
 * The fish are the cooler's own objects, not copies, which is what lets takeForNeed find them
 * again by identity.
 */
type Picked = { fish: CoolerFish[] } | { item: string; n: number; prize: boolean };

/** What would be taken for a need; null when the player lacks it. */
export function pickForNeed(game: HandOverGame, need: QuestNeed): Picked | null {
  const { farm } = game;
  if (need.fish) {
    const { n = 1 } = need.fish;
    // The lightest that qualify go first, so the heavier catch is kept. For two fish of at least 3
    // lb from weights 5, 2, 3 and 4, it picks 3 and 4.
    const fish = fishFor(game, need.fish).slice(0, n);
    return fish.length === n ? { fish } : null;
  }
  const { item: wanted = "", n = 1 } = need;
  const prize = wanted === "@prizecrop" || (wanted !== "@meal" && need.prize === true);
  const choices = wanted === "@meal" ? [...cookedDishes] : wanted === "@prizecrop" ? prizeCrops : [wanted];
  // One kind must cover the whole number: for three meals, two of one dish and one of another
  // don't count. The first kind in list order with enough is taken.
  const item = choices.find((id) => (prize ? farm.prizeOf(id) : farm.count(id)) >= n);
  return item ? { item, n, prize } : null;
}

export function takeForNeed(game: HandOverGame, need: QuestNeed): string | null {
  const picked = pickForNeed(game, need);
  if (!picked) return null;
  if ("fish" in picked) {
    removeWhere(game.fishing.J.cooler, (fish) => picked.fish.includes(fish));
    const names = picked.fish.map(
      ({ species, w }) => `${speciesById.get(species)?.name ?? "fish"} (${formatWeight(w)})`,
    );
    return names.join(", ");
  }
  const { item, n, prize } = picked;
  // Prize units are never counted above what is held, so they go first.
  if (prize) game.farm.usePrize(item, n);
  game.farm.take(item, n);
  return (n === 1 ? oneItem(item) : countedItem(n, item)) + (prize ? ", prize quality" : "");
}

export function giveReward(game: HandOverGame, { items = {}, tackle = {}, rod, charm }: QuestGift): string {
  const { farm, fishing, sim, audio } = game;
  const things: string[] = [];
  for (const [item, count] of Object.entries(items)) {
    farm.add(item, count);
    things.push(countedItem(count, item));
  }
  for (const [id, count] of Object.entries(tackle)) {
    // An id that is not known tackle is skipped and left out of the text, while the rest of the
    // gift is still given.
    if (!isTackleId(id)) continue;
    fishing.giveBait(id, count);
    things.push(`${count} ${nounFor(tackleDefs[id].label.toLowerCase(), count)}`);
  }
  if (isOneOf(rodKeys, rod)) things.push(giveRod(game, rod));
  if (charm) {
    fishing.J.charms[charm] = sim.time.day;
    things.push(charm === "finder" ? "a little fish finder for your rod (a few more bites)" : charm);
  }
  // A gift with nothing in it gives no sound and an empty text.
  if (things.length === 0) return "";
  audio.play("coin");
  return `(You got ${things.join(", ")}.)`;
}

function giveRod({ farm, fishing }: HandOverGame, rod: RodId): string {
  // A rod is owned once, so a second one is paid out in coins and the record of the first stays as
  // it was.
  if (fishing.J.rods[rod]) {
    farm.add("silver_dollar", 3);
    return "3 silver dollars (you had the rod already)";
  }
  fishing.J.rods[rod] = 1;
  return withArticle(rods[rod].label.toLowerCase());
}

/** Lightest first. Whoever asks for a species wants it fit for the table. */
function fishFor(
  { fishing, sim }: HandOverGame,
  { species, minLb = 0, water }: NonNullable<QuestNeed["fish"]>,
): CoolerFish[] {
  // The filters make a new array, so the sort leaves the order of the cooler itself alone.
  return fishing.J.cooler
    .filter((fish) => !species || (fish.species === species && canSellFish(fish, sim.fishery.advisory, sim.time.day)))
    .filter((fish) => fish.w >= minLb && (!water || fish.water === water))
    .sort((a, b) => a.w - b.w);
}
