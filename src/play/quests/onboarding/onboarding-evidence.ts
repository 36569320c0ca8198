// How the onboarding learns what the player has done: from the notes that it is sent, and from looking around.

import type { CivicStage } from "../../../api/civic";
import type { GameApi } from "../../../api/game";
import type { Bill } from "../../../api/politics";
import type { SimApi } from "../../../api/sim";
import type { QuestsView } from "../../../api/talk";
import { inRect, planeLength } from "../../../core/geometry";
import { fieldsOf, isOneOf } from "../../../core/json";
import { farmhousePlan } from "../../../core/valley/farmhouse-plan";
import { farmLayout } from "../../../core/valley/layout";
import {
  airQualityAtPlayer,
  hasDependableWater,
  isAfoot,
  isCouncillor,
  livingCrops,
  partnerOf,
  secondPatchSquares,
} from "../evidence";
import type { OnboardingSave } from "./onboarding-table";
import { billNumber, onboardingEvidence } from "./onboarding-table";

/**
 * Turns notes and the state of the world into lasting evidence flags in the onboarding save. Notes
 * catch moments such as a talk or a petition, while the scan finds what can be seen at any time,
 * such as crops, hired hands or a bill on record. Flags are only ever set here, not cleared, so
 * both routes may report the same thing in either order. The bill number ties the council steps
 * together: once known, it decides which vote counts.
 */
export type OnboardingGame = Pick<
  GameApi,
  | "sim"
  | "world"
  | "farm"
  | "player"
  | "hud"
  | "audio"
  | "mode"
  | "driving"
  | "firstDay"
  | "onboarding"
  | "civic"
  | "questFocus"
  | "connections"
>;

const poorAir = 80;
/**
 * Stands in for the lowest wage asked while there are no applicants.
 */
const usualWage = 95;
const stagesAfterVote: readonly CivicStage[] = ["regroup", "again", "next", "done"];

export function noteOnboarding(
  { sim, firstDay }: OnboardingGame,
  S: OnboardingSave,
  name: string,
  detail: unknown,
): void {
  const { evidence } = S;
  const num = billNumber(fieldsOf(detail).num);
  if (isOneOf(onboardingEvidence, name)) evidence[name] = true;
  if (name === "rest") evidence.bedroom = true;
  // The first petition fixes the bill to follow; a later one still counts as filed but does not
  // replace the number.
  if (name === "petition" && num) {
    S.billNum ??= num;
    evidence.file = true;
  }
  // Only the vote on the followed bill counts, or on the current measure if none is followed yet.
  // With bill 12 followed, a result for 15 is ignored.
  if (name === "vote_result" && num && num === (S.billNum ?? sim.civic.measure?.num)) {
    S.billNum = num;
    evidence.file = true;
    evidence.vote = true;
  }
  const who = name === "talk" && partnerOf(detail);
  if (!who) return;
  if (who.kind === "civic" && who.id === "fischer" && sim.civic.stage !== "wait") evidence.fischer = true;
  if (who.kind === "civic" && who.id === "clerk") evidence.clerk = true;
  if (isCouncillor(who)) evidence.council = true;
  if (firstDay.regular(who)?.regular === "rosa") evidence.buyer = true;
}

export function scanForOnboarding(game: OnboardingGame, S: OnboardingSave): void {
  const { evidence } = S;
  if (isAfoot(game) && isInBedroom(game)) evidence.bedroom = true;
  // Once a payroll has been paid there is nothing more to learn here. A positive total also proves
  // a hiring, even if the hands have since left.
  if (!evidence.payroll) {
    const { hands, payrollTotal } = game.sim.farmhands;
    if (hands.length > 0 || payrollTotal > 0) evidence.hire = true;
    if (payrollTotal > 0) evidence.payroll = true;
  }
  if (S.version === 2) {
    scanFields(game, S);
    scanNeighbourhood(game, S);
  }
  scanCouncil(game, S);
}

/** Null while nobody is looking for work. */
export function lowestWage({ farmhands }: Pick<SimApi, "farmhands">): number | null {
  const asked = farmhands.applicants.map(({ ask }) => ask);
  // The minimum of an empty list would be Infinity, so that case is answered with null.
  return asked.length > 0 ? Math.min(...asked) : null;
}

export function playersBill({ gov }: Pick<SimApi, "gov">, { billNum }: OnboardingSave): Bill | undefined {
  return gov.bills.find(({ num }) => num === billNum);
}

function isInBedroom({ world, player }: OnboardingGame): boolean {
  const { bedroom, bed, bedY } = farmhousePlan(world);
  const [x, y, z] = player.pos;
  // Height is checked first, since another floor can share the same x and z.
  if (Math.abs(y - bedY) >= 2) return false;
  if (bedroom) return inRect(bedroom, x, z);
  // Without a bedroom in the plan, being in the house and less than 3 from the middle of the bed's
  // square will do.
  return inRect(farmLayout.house, x, z) && planeLength(x - bed[0] - 0.5, z - bed[1] - 0.5) < 3;
}

function scanFields({ farm, sim }: OnboardingGame, { evidence, offers }: OnboardingSave): void {
  if (evidence.expand && evidence.irrigation && offers.help) return;
  const crops = livingCrops(farm);
  // Checked before the size of the planting, so a small watered patch can earn this too.
  if (!evidence.irrigation && hasDependableWater(farm, crops)) evidence.irrigation = true;
  if (crops.length < secondPatchSquares) return;
  evidence.expand = true;
  // Help is offered once earnings cover two wages: with asks of 80 and 95 that is 160, and with no
  // applicants 190.
  if (farm.stats.earned >= 2 * (lowestWage(sim) ?? usualWage)) offers.help = true;
}

function scanNeighbourhood(game: OnboardingGame, S: OnboardingSave): void {
  const { sim, firstDay } = game;
  const { evidence } = S;
  if (firstDay.E.buyer) evidence.buyer = true;
  if (firstDay.E.sold) evidence.sales = true;
  if (!evidence.helped && (firstDay.E.delivery || evidence.hire || hasHelpedSomebody(sim.quests)))
    evidence.helped = true;
  if (isAfoot(game) && airQualityAtPlayer(game) >= poorAir) evidence.conditions = true;
  // Needs a sale, a buyer and either help given or poor air met. It follows the checks above so
  // that one scan can complete it, and the flag keeps the introduction from being repeated.
  if (!S.invitationReady && evidence.sales && evidence.buyer && (evidence.helped || evidence.conditions)) {
    S.invitationReady = true;
    sim.civicIntro(true);
  }
  if (sim.civic.stage !== "wait" && sim.civic.stage !== "visit") evidence.fischer = true;
}

function hasHelpedSomebody({ stories, rounds }: QuestsView): boolean {
  return stories.some(({ state }) => state === "done") || Boolean(rounds?.list.some(({ meal }) => meal));
}

function scanCouncil({ sim }: OnboardingGame, S: OnboardingSave): void {
  const { evidence } = S;
  const { measure, lastVote, stage, playerSeat, mayorIsPlayer } = sim.civic;
  if (playerSeat || mayorIsPlayer) {
    evidence.clerk = true;
    evidence.council = true;
  }
  // Adopts the current measure only if no bill is followed yet.
  S.billNum ??= billNumber(measure?.num);
  if (S.billNum === null) return;
  const bill = playersBill(sim, S);
  const isMeasure = measure?.num === S.billNum;
  if (bill || isMeasure) evidence.file = true;
  const voted = bill?.votes || bill?.decidedDay || lastVote?.num === S.billNum;
  // A vote shows in the bill itself, in the last vote, or in a later stage. The stage counts only
  // while the current measure is the followed bill, as it would otherwise speak for another one.
  if (evidence.file && (voted || (isMeasure && stagesAfterVote.includes(stage)))) evidence.vote = true;
}
