// The food that is promised to somebody, and that neither automatic eating nor the hired seller may touch.
// Promises of a named item come first; those that any dish would keep then choose among what is still free.

import type { FarmLand } from "../../api/farm";
import type { ContractsApi, FarmContract } from "../../api/market";
import type { ConnectionsApi, FirstDayApi } from "../../api/quests";
import type { SimApi } from "../../api/sim";
import type { KnownStory, StoryView } from "../../api/talk";
import { cookedDishes, itemDefs, prizeCrops } from "../../core/items/registry";
import { isWholeBetween } from "../../core/math";
import { type Counted, compareIds, heldPrizeUnits, heldUnits, wholeUnits } from "./held-units";
import { kitchenChests, supperGuest } from "./supper-guest";

/** Whole units held back, by item. It holds only known items, and no zeros. */
export type Reservations = ReadonlyMap<string, number>;

export interface ReservingGame {
  farm: Counted & Pick<FarmLand, "chests" | "world">;
  sim: Pick<SimApi, "time" | "citizens" | "quests" | "supper" | "giftAffinity"> & {
    contracts: Pick<ContractsApi, "active">;
  };
  firstDay: Pick<FirstDayApi, "active" | "foodReserve">;
  connections: Pick<ConnectionsApi, "deliveryNeeds">;
}

/** A need that any one item of a pool would meet. */
interface Wildcard {
  pool: readonly string[];
  units: number;
  prize: boolean;
}

const mostStories = 64;
const mostContracts = 4;
const mostChapterNeeds = 10;
const largestGift = 64;
const largestOrder = 10_000;

export function foodReserveOf(game: ReservingGame, item: string): number {
  return foodReservations(game).get(item) ?? 0;
}

export function foodReservations(game: ReservingGame): Reservations {
  const ledger = new Ledger(game.farm);
  reserveForGuide(ledger, game);
  const storyWildcards = reserveForStories(ledger, game);
  reserveForContracts(ledger, game);
  for (const wildcard of [...storyWildcards, ...chapterWildcards(game)]) reserveWildcard(ledger, wildcard);
  reserveForSupper(ledger, game);
  return ledger.reserved;
}

/** The reservations while they are made. */
class Ledger {
  readonly reserved = new Map<string, number>();
  private readonly reservedPrize = new Map<string, number>();
  private readonly farm: Counted;

  constructor(farm: Counted) {
    this.farm = farm;
  }

  free(item: string): number {
    return Math.max(0, heldUnits(this.farm, item) - (this.reserved.get(item) ?? 0));
  }

  freePrize(item: string): number {
    const unpromised = heldPrizeUnits(this.farm, item) - (this.reservedPrize.get(item) ?? 0);
    return Math.max(0, Math.min(unpromised, this.free(item)));
  }

  hold(item: string, units: number, prize = false): void {
    if (!itemDefs[item] || units <= 0) return;
    this.reserved.set(item, (this.reserved.get(item) ?? 0) + units);
    if (prize) this.reservedPrize.set(item, (this.reservedPrize.get(item) ?? 0) + units);
  }
}

function reserveForGuide(ledger: Ledger, { firstDay }: ReservingGame): void {
  if (!firstDay.active) return;
  for (const item in itemDefs) {
    const units = firstDay.foodReserve(item);
    if (isWholeBetween(units, 1, largestOrder)) ledger.hold(item, units);
  }
}

/** Answers the needs that name no single item. */
function reserveForStories(ledger: Ledger, game: ReservingGame): Wildcard[] {
  const wildcards: Wildcard[] = [];
  for (const { need } of storiesOf(game).filter(isWaitingForGift)) {
    const units = need.n ?? 1;
    if (!need.item || need.fish || !isWholeBetween(units, 1, largestGift)) continue;
    if (need.item === "@meal") wildcards.push({ pool: [...cookedDishes], units, prize: false });
    else if (need.item === "@prizecrop") wildcards.push({ pool: prizeCrops, units, prize: true });
    else if (need.prize) ledger.hold(need.item, Math.min(units, ledger.freePrize(need.item)), true);
    else ledger.hold(need.item, units);
  }
  return wildcards;
}

/** A story that cannot be read must not stop the farmer from eating. */
function storiesOf({ sim }: ReservingGame): readonly StoryView[] {
  try {
    return sim.quests?.stories.slice(0, mostStories) ?? [];
  } catch {
    return [];
  }
}

function isWaitingForGift(story: StoryView): story is KnownStory & { kind: "give" } {
  if (story.state !== "on" || story.done) return false;
  return story.kind === "give" && isWholeBetween(story.step, 0, story.of - 1);
}

/** One sale counts toward every contract for its item, so the largest of them is enough. */
function reserveForContracts(ledger: Ledger, { sim }: ReservingGame): void {
  const largest = new Map<string, number>();
  for (const contract of sim.contracts.active.slice(0, mostContracts)) {
    const { item, required, progress } = contract;
    if (!item || !isOpenDelivery(contract, sim.time.day)) continue;
    largest.set(item, Math.max(largest.get(item) ?? 0, Math.ceil(required - progress)));
  }
  for (const [item, units] of largest) ledger.hold(item, units);
}

function isOpenDelivery(contract: FarmContract, today: number): boolean {
  const { status, kind, required, progress, deadlineDay, acceptedDay } = contract;
  return (
    status === "active" &&
    kind === "deliver" &&
    isWholeBetween(required, 1, largestOrder) &&
    progress >= 0 &&
    progress < required &&
    isWholeBetween(deadlineDay, today, Infinity) &&
    isWholeBetween(acceptedDay ?? today, -Infinity, today)
  );
}

function chapterWildcards({ connections }: ReservingGame): Wildcard[] {
  return connections
    .deliveryNeeds()
    .slice(0, mostChapterNeeds)
    .filter(({ n }) => isWholeBetween(n, 1, largestGift))
    .map(({ items, n }) => ({ pool: items.filter((item) => cookedDishes.has(item)), units: n, prize: false }));
}

/** Holds back the least nourishing item that would do, and leaves the better ones to be eaten. */
function reserveWildcard(ledger: Ledger, { pool, units, prize }: Wildcard): void {
  const item = pool
    .filter((candidate) => (prize ? ledger.freePrize(candidate) : ledger.free(candidate)) >= units)
    .sort((a, b) => eatValueOf(a) - eatValueOf(b) || compareIds(a, b))
    .at(0);
  if (item) ledger.hold(item, units, prize);
}

/** Holds back the dish that the kitchen would serve, unless it would take that dish from a store. */
function reserveForSupper(ledger: Ledger, game: ReservingGame): void {
  const guest = supperGuest(game.sim);
  if (!guest) return;
  const chests = kitchenChests(game);
  const menu = [...cookedDishes].flatMap((dish) => {
    const holders = chests.filter((chest) => wholeUnits(chest.items[dish]) > 0);
    if (itemDefs[dish]?.cat !== "food" || (ledger.free(dish) === 0 && holders.length === 0)) return [];
    const prizeInBag = ledger.freePrize(dish) > 0;
    const prizeInStore = holders.some((chest) => wholeUnits(chest.prize[dish]) > 0);
    const stored = holders.length > 0 && (prizeInStore || !prizeInBag);
    return { dish, stored, prize: prizeInBag || prizeInStore, taste: game.sim.giftAffinity(guest, dish) };
  });
  menu.sort(
    (a, b) =>
      b.taste - a.taste ||
      Number(b.prize) - Number(a.prize) ||
      eatValueOf(b.dish) - eatValueOf(a.dish) ||
      Number(b.stored) - Number(a.stored) ||
      compareIds(a.dish, b.dish),
  );
  const best = menu.at(0);
  if (best && !best.stored) ledger.hold(best.dish, 1);
}

function eatValueOf(item: string): number {
  return itemDefs[item]?.eat ?? 0;
}
