// How the life chapters learn what the player has done: from the notes that they are sent, and from looking around.

import type { Citizen } from "../../../api/people";
import { recipeById } from "../../../core/items/recipes";
import { cookedDishes, itemDefs } from "../../../core/items/registry";
import { fieldsOf, isFiniteNumber, isOneOf } from "../../../core/json";
import { seasons } from "../../../core/time";
import { isAdult, isResident } from "../../../sim/common/citizens-state";
import {
  airQualityAtPlayer,
  hasDependableWater,
  isAfoot,
  isCouncillor,
  isPositive,
  livingCrops,
  livingRegular,
  partnerOf,
  secondPatchSquares,
} from "../evidence";
import { runningRounds } from "../stories/under-way";
import type { ChaptersGame } from "./chapter-progress";
import { type ChapterProgress, rosasOrder } from "./chapter-progress";
import type { ConnectionsSave, Trouble } from "./chapter-table";
import { fishDishes, isContractId, warmingMeals } from "./chapter-table";

const storeKinds = ["fridge", "pantry", "chest"];
const friendly = 0.55;

/**
 * Events arrive with untyped details, so each case checks the fields it needs before marking a
 * step. Marks are added here and not removed, except through `contractEvidence`.
 */
export function noteChapters({ S, game }: ChapterProgress, name: string, detail: unknown): void {
  const { sim } = game;
  const { done } = S;
  const data = fieldsOf(detail);
  const item = String(data.item);
  const some = isPositive(data.qty);
  switch (name) {
    case "cook":
      // A dish counts if it came off the stove unburnt and in a positive quantity.
      if (!some || data.burnt || !cookedDishes.has(item) || recipeById.get(item)?.at !== "stove") return;
      done.cook = true;
      // Kept without duplicates. The `eat` case looks dishes up here, so a meal counts only after
      // its cooking was noted.
      if (!S.cooked.includes(item)) S.cooked.push(item);
      if (fishDishes.includes(item)) done.fishCook = true;
      return;
    case "eat":
      if (S.cooked.includes(item)) done.meal = true;
      // Unlike the meal above, this doesn't ask who cooked the dish.
      if (sim.time.season === seasons.winter && warmingMeals.includes(item)) done.winterMeal = true;
      return;
    case "store": {
      // Moving goods out, or using a container that isn't the player's own, doesn't count as
      // putting food away.
      const putAway = data.owned === true && data.direction === "in" && isOneOf(storeKinds, data.kind);
      if (putAway && some && isPositive(itemDefs[item]?.eat) && isPositive(itemDefs[item]?.fullness)) done.store = true;
      return;
    }
    case "feed":
    case "milk":
      // The event names double as the names of the steps.
      if (some) done[name] = true;
      return;
    case "supper_served":
      if (Number.isInteger(data.cid) && cookedDishes.has(item)) markSupper(S, item);
      return;
    case "gift": {
      // The gift must go to June herself, so her id is looked up among the living regulars and
      // compared with the receiver's.
      const june = livingRegular(sim, "june");
      if (some && fishDishes.includes(item) && june && june.id === data.cid) done.fishShare = true;
      return;
    }
    case "contract":
      contractEvidence(S, data.contract, data.status);
      return;
    case "fair":
      if (Number.isInteger(data.year)) markFair(S, data.classes);
      return;
    case "talk":
      if (isCouncillor(partnerOf(detail))) done.council = true;
  }
}

/**
 * Catches what no note reported, such as progress made before the chapters were watching. What it
 * finds stays done, even if the crops or the cow are gone later.
 */
export function scanForChapters(progress: ChapterProgress): void {
  const { S, game } = progress;
  scanOrder(game, S);
  scanFields(game, S);
  if (progress.hasLivingCow()) {
    S.done.cow = true;
    // Feed in the trough counts only while a cow is alive to eat it.
    if (game.farm.trough > 0) S.done.feed = true;
  }
  scanPeople(game, S);
  scanSeasons(game, S);
  // The first trouble met is kept for good, so the journal goes on naming the same one after the
  // weather clears. The onboarding note is therefore sent once.
  if (!S.trouble && isAfoot(game) && !game.player.flying) {
    S.trouble = troubleNow(game);
    if (S.trouble) game.onboarding.note("conditions");
  }
  if (S.trouble) S.done.trouble = true;
}

/** A fresh offer waits for a fresh decision: the only step that is ever taken back. */
function contractEvidence(S: ConnectionsSave, contract: unknown, reported?: unknown): void {
  const { id, provenance, status: standing } = fieldsOf(contract);
  // A status sent with the note outranks the one in the contract.
  const status = reported ?? standing;
  const { done } = S;
  // After a delivery, nothing but another completed order gets through, so a later offer can't
  // undo the finished chapter.
  if (provenance !== rosasOrder || !isContractId(id) || (done.orderDeliver && status !== "completed")) return;
  // `ChapterProgress.contract` finds the order again by this id.
  S.orderId = id;
  done.orderRequest = true;
  if (status === "accepted" || status === "active" || status === "completed") done.orderAccept = true;
  // An order accepted earlier may have lapsed and been offered anew, in which case acceptance has
  // to be earned again.
  if (status === "available") delete done.orderAccept;
  if (status === "completed") done.orderDeliver = true;
}

/**
 * A supper proves the earlier steps too: somebody was friend enough to be invited, and came. The
 * dish is null while nothing has been served.
 */
function markSupper({ done }: ConnectionsSave, dish: string | null): void {
  done.friend = true;
  done.invite = true;
  if (dish && cookedDishes.has(dish)) done.serve = true;
  if (dish && fishDishes.includes(dish)) done.fishShare = true;
}

function markFair({ done }: ConnectionsSave, classes: unknown): void {
  // Entering isn't enough: the result needs a positive place and a finite value.
  const wonFairPlace = (result: unknown) => isPositive(fieldsOf(result).place) && isFiniteNumber(fieldsOf(result).v);
  if (!Array.isArray(classes) || !classes.some(wonFairPlace)) return;
  done.specimen = true;
  done.fair = true;
}

function scanOrder({ sim }: ChaptersGame, S: ConnectionsSave): void {
  const { intro, active, available, history } = sim.contracts;
  if (isContractId(intro?.completedId)) {
    // A completed introduction is judged by its id alone, wherever the contract is now listed. The
    // provenance is supplied here because `contractEvidence` turns away an order without it.
    contractEvidence(S, { id: intro.completedId, provenance: rosasOrder }, "completed");
    return;
  }
  // Running orders come first and history last, so a live one wins over one that lapsed. Besides
  // the remembered id, the introduction's current contract is accepted, which lets a replacement
  // order take over.
  const order = [...active, ...available, ...history].find(
    ({ id, provenance }) => provenance === rosasOrder && (!S.orderId || id === S.orderId || id === intro?.contractId),
  );
  contractEvidence(S, order);
}

function scanFields({ farm, sim, onboarding }: ChaptersGame, { done }: ConnectionsSave): void {
  if (done.expand && done.improve) return;
  const crops = livingCrops(farm);
  if (crops.length >= secondPatchSquares || onboarding.isDone("expand")) done.expand = true;
  if (hasDependableWater(farm, crops) || sim.farmhands.payrollTotal > 0) done.improve = true;
}

function scanPeople({ sim }: ChaptersGame, S: ConnectionsSave): void {
  // A missing relation counts as 0. The partner is left out, since living together doesn't make a
  // guest.
  const couldBeGuest = (citizen: Citizen) =>
    (citizen.relation ?? 0) >= friendly && isResident(citizen) && isAdult(citizen) && citizen.id !== sim.partner?.id;
  if (!S.done.friend && sim.citizens.some(couldBeGuest)) S.done.friend = true;
  // Read from the supper itself, so the invitation counts before anything is on the table.
  if (sim.supper) markSupper(S, sim.supper.served);
}

function scanSeasons({ sim, winter, indoors }: ChaptersGame, S: ConnectionsSave): void {
  const { season } = sim.time;
  // Offers outlast their season, so a chapter once opened stays open in `available`.
  if (season === seasons.autumn) S.offers.autumn = true;
  if (season === seasons.winter) {
    S.offers.winter = true;
    // In the farmhouse and the barn, winter does not look for a roof.
    const sheltered = indoors || winter.sheltered;
    // A parka is enough by itself; otherwise it takes shelter and a warmth of 60 or more.
    if (winter.gear.parka || (sheltered && winter.warm >= 60)) S.done.winterWarm = true;
  }
  if (S.done.fair && S.done.specimen) return;
  const { classes, results } = sim.fair;
  // An entry in a class proves the specimen, while the fair step waits for a judged result.
  if (classes.some(({ entry }) => entry)) S.done.specimen = true;
  for (const result of results) markFair(S, result.classes);
}

/**
 * The order decides when several troubles coincide: bad air hides a water advisory, which hides
 * drought, which hides cold.
 */
function troubleNow(game: ChaptersGame): Trouble | null {
  const { fishery, time, weather, quests } = game.sim;
  if (airQualityAtPlayer(game) >= 100) return "air";
  // An advisory is over on its end day: on day 12, one ending on 12 no longer counts and one
  // ending on 13 does.
  if (Object.values(fishery.advisory).some((endDay) => endDay > time.day)) return "water";
  if (weather.drought >= 0.55) return "drought";
  return weather.arctic || runningRounds(quests)?.kind === "cold" ? "cold" : null;
}
