// Carrying out a civic action. The list decides whether it may be done; what it does is here.

import type { ActionResult } from "../../../api/civic";
import type { Firm } from "../../../api/firms";
import type { Bill, Stance } from "../../../api/politics";
import type { SimPlayer } from "../../../api/sim";
import { clamp, clamp01, roundTo } from "../../../core/math";
import { counted, moneyText, percent } from "../../../core/text";
import { isResident } from "../../common/citizens-state";
import { addLobbyMoney, pendingBill } from "../../common/government";
import { refreshPrices } from "../../economy/market/price";
import type { SimContext } from "../../kernel/context";
import { changeMoney, changeReputation } from "../../kernel/player";
import { plantDonatedTrees } from "../../nature/ecology/vegetation";
import { proposeBill } from "../council/propose-bill";
import { playerLobbyName, refreshSupport } from "../council/support";
import { decideAwaitingBill } from "../council/votes";
import { playerCandidate } from "../elections/candidates";
import { endorsers, parties } from "../elections/election-tables";
import { leadingName, printedMayor, printedName } from "../news/player-name";
import { startCooldown } from "./action-cooldowns";
import { listCivicActions, mayorsTaxes } from "./action-list";

/** The most that a player may give at once. */
const largestAmount = 1_000_000;

/**
 * Checks, takes payment and then hands over to the function for the deed. The id is the only thing
 * the caller chooses besides the amount; bill, stance and firm come from the listed action.
 */
export function doCivicAction(ctx: SimContext, id: string, amount?: number): ActionResult {
  // Looks the id up in a list made this moment, so an offer that has lapsed since it was shown is
  // refused.
  const action = listCivicActions(ctx).find((listed) => listed.id === id);
  if (!action) return refusal("That action is not available right now.");
  if (!action.available) return refusal(action.reason || "Not available.");

  const { cost, minArg, billId = "", stance = "for", firmId = "" } = action;
  // An amount that is missing, zero or not a number becomes the usual sum. When funding a
  // campaign, no amount gives 100, 10 is lifted to 25 and 30.9 becomes 30. For actions with a
  // fixed price the amount is ignored.
  const dollars = minArg ? Math.floor(clamp(Number(amount) || cost, minArg, largestAmount)) : cost;
  const { player } = ctx.S;
  // The list has made sure of the smallest gift only, so a larger sum still has to be checked
  // against the purse.
  if (dollars > 0 && player.money < dollars) return refusal(`You only have ${moneyText(player.money)}.`);
  changeMoney(player, -dollars);

  // The id's parts are kind, subject and detail, as in "mayor:tax:up" or "mayor:sign:12".
  const [kind, subject, detail] = id.split(":");
  switch (kind) {
    case "speak":
    case "fund": {
      const bill = pendingBill(ctx.S, billId);
      if (!bill) return refusal("That bill is no longer pending.");
      return kind === "speak" ? speak(ctx, bill, stance) : fund(ctx, bill, stance, dollars);
    }
    case "petition":
      return petition(ctx, billId);
    case "donate_reforestation":
      return donate(ctx, dollars);
    case "complaint":
      return complain(ctx, ctx.S.firms[firmId]);
    case "advertise":
      return advertise(ctx);
    case "open_day":
      return hostOpenDay(ctx);
    case "endorse":
      return endorseBeforeRace(ctx, subject === "incumbent");
    case "endorse_c":
      // Takes all that follows the prefix instead of the second part, so that a name with a colon
      // in it stays whole.
      return endorseCandidate(ctx, id.slice("endorse_c:".length));
    case "run_for_council":
      return runForCouncil(ctx);
    case "run_for_mayor":
      return runForMayor(ctx);
    case "mayor":
      // Ids of the mayor's come in two shapes: a tax with a direction, or a decision with the
      // number of a bill.
      if (subject === "tax" || subject === "btax") return changeTax(ctx, subject, detail === "up");
      return clearDesk(ctx, Number(detail), subject === "sign");
    default:
      return refusal("Unknown action.");
  }
}

function done(message: string): ActionResult {
  return { ok: true, message };
}

function refusal(message: string): ActionResult {
  return { ok: false, message };
}

/** The player becomes known for a direction, a fifth of the way with each deed. */
function advocate(player: SimPlayer, direction: number): void {
  // From 0, a deed in direction 1 gives 0.2 and a second one 0.36, so repeated deeds count for
  // less and less. Old deeds fade at the same rate.
  player.advocacy = clamp(0.8 * player.advocacy + 0.2 * direction, -1, 1);
}

/**
 * Shared by speeches and money. Opposing a bill counts as advocating the reverse of its direction.
 * Support is refreshed last, once the campaign has its new weight, because both callers report
 * bill.support straight afterwards.
 */
function takeSide(ctx: SimContext, bill: Bill, side: number, push: number): void {
  bill.campaign = clamp(bill.campaign + side * push, -0.6, 0.6);
  bill.playerStance = side;
  advocate(ctx.S.player, side * bill.dir);
  refreshSupport(ctx);
}

function speak(ctx: SimContext, bill: Bill, stance: Stance): ActionResult {
  const { player } = ctx.S;
  const side = stance === "for" ? 1 : -1;
  // With opinion at exactly 0 the sign is 0, which matches neither side, so such a speech is not
  // popular.
  const popular = side === Math.sign(bill.opinion);
  bill.speakers.push({ who: player.name, stance, day: ctx.time().day });
  // The push grows with standing: 0.03 at reputation 0, 0.07 at 50 and 0.11 from 100 up. It is
  // worked out before this speech adds to the reputation.
  takeSide(ctx, bill, side, 0.03 + 0.08 * clamp01(player.reputation / 100));
  changeReputation(player, popular ? 1.5 : 0.6);
  // The key leaves out the stance, as in the list, so the 20 hours apply to both sides of this
  // bill.
  startCooldown(ctx.S, `speak:${bill.id}`, 20);
  ctx.story("player_speech", { bill, stance });
  const room = popular ? "applauded" : "listened, arms folded";
  return done(`You spoke ${stance} the ${bill.name}. The room ${room}. Council support now ${percent(bill.support)}.`);
}

function fund(ctx: SimContext, bill: Bill, stance: Stance, amount: number): ActionResult {
  const side = stance === "for" ? 1 : -1;
  // Money against a bill is entered as a negative sum. It has to be in the books before takeSide
  // refreshes the support.
  addLobbyMoney(bill, playerLobbyName, side * amount);
  // The square root makes large sums less effective per dollar: 100 pushes by 0.04, and 400 by
  // 0.08. The gain in reputation below is in proportion, but stops at 2, which 400 reaches.
  takeSide(ctx, bill, side, Math.sqrt(amount) * 0.004);
  changeReputation(ctx.S.player, Math.min(2, amount / 200));
  ctx.story("player_fund", { bill, stance, amount });
  const support = percent(bill.support);
  return done(
    `You put ${moneyText(amount)} behind the campaign ${stance} the ${bill.name}. Council support: ${support}.`,
  );
}

function petition(ctx: SimContext, billId: string): ActionResult {
  const { gov, player } = ctx.S;
  // Kept from before the petition's own reward, so the campaign's start and the number of
  // signatures rest on the same standing.
  const { reputation } = player;
  // The list has already decided that a new vote may be forced, so the bill's remaining rest is
  // cancelled before it is tabled.
  gov.cooldowns[billId] = 0;
  const sponsor = `Petition by ${printedName(player.name, "a local farmer")}`;
  // The campaign starts with a lead of 0.05 to 0.15; reputation 50 gives 0.1.
  const bill = proposeBill(ctx, billId, sponsor, { campaign: 0.05 + 0.1 * clamp01(reputation / 100) });
  startCooldown(ctx.S, "petition", 120);
  if (!bill) return refusal("The clerk could not table that petition right now.");

  const { num, name, voteDay } = bill;
  bill.playerStance = 1;
  advocate(player, bill.dir);
  changeReputation(player, 2);
  ctx.story("petition", { bill });
  ctx.emit("civic", { kind: "petition", num, name, day: voteDay });
  // Reputation 20 gives 84 signatures, but no more than 80% of the population can sign: with 100
  // people it is 80.
  const signatures = Math.round(Math.min(40 + 2.2 * reputation, 0.8 * ctx.population()));
  return done(`Your petition gathered ${signatures} signatures. The ${name} goes to a council vote on day ${voteDay}.`);
}

function donate(ctx: SimContext, amount: number): ActionResult {
  const { player, eco } = ctx.S;
  // A gift of 50 plants 8 trees, and the least gift of 10 plants one. The reward in reputation is
  // a sixtieth of the gift, at most 5, which takes 300.
  const trees = Math.max(1, Math.floor(amount / 6));
  plantDonatedTrees(ctx, trees);
  eco.reforestPlanted += trees;
  changeReputation(player, Math.min(5, amount / 60));
  advocate(player, -1);
  ctx.story("donation", { amount, trees });
  return done(`${counted(trees, "sapling")} will go into the west ridge this week. Thank you.`);
}

function complain(ctx: SimContext, firm: Firm): ActionResult {
  const { S: state } = ctx;
  // The visit falls due after 18 hours plus a random share of 12, so a draw of 0.5 makes it 24.
  // The complaint itself judges nothing about the firm.
  state.inspections.push({ firmId: firm.id, due: state.t + 18 + 12 * ctx.rngE() });
  // Must match the action's id in the list, where it is read as the key of the wait.
  startCooldown(state, `complaint:${firm.id}`, 72);
  state.player.complaints = (state.player.complaints ?? 0) + 1;
  ctx.story("complaint", { firm });
  return done(`Complaint filed. A county inspector will visit ${firm.name} within a day or two.`);
}

function advertise(ctx: SimContext): ActionResult {
  const { S: state } = ctx;
  // The boost and the cooldown both last 72 hours, so a second campaign can't overlap the first.
  // Prices are refreshed after the boost is set, so that it can show at once.
  state.market.adBoostUntil = state.t + 72;
  startCooldown(state, "advertise", 72);
  changeReputation(state.player, 1);
  refreshPrices(ctx);
  ctx.story("advert", {});
  return done("Posters are up and KMBK is running your spot. Produce prices +12% for 3 days.");
}

function hostOpenDay(ctx: SimContext): ActionResult {
  const { S: state } = ctx;
  const { player } = state;
  startCooldown(state, "open_day", 144);
  player.openDays = (player.openDays ?? 0) + 1;
  changeReputation(player, 3.5);
  state.moodBoostDays = 2;
  for (const citizen of state.citizens) {
    // About one resident in four is moved, each by a twentieth of the player's advocacy. At 0.6
    // that is 0.03 in the same direction, and a player with no advocacy moves nobody.
    if (!isResident(citizen) || !ctx.rngE.chance(0.25)) continue;
    citizen.leaning = clamp(citizen.leaning + 0.05 * player.advocacy, -1, 1);
  }
  ctx.story("open_day", {});
  return done("Dozens of townsfolk walked your fields, ate your produce and asked a lot of questions.");
}

function endorseBeforeRace(ctx: SimContext, incumbent: boolean): ActionResult {
  const { gov, player } = ctx.S;
  // The list reads any value but 0 as an endorsement already made, so the player can't change
  // sides through this action.
  player.endorse = incumbent ? 1 : -1;
  changeReputation(player, 0.5);
  ctx.story("endorse", { who: incumbent ? gov.mayor : gov.challenger.name });
  return done(`You publicly endorsed ${incumbent ? printedMayor(gov.mayor) : gov.challenger.name}.`);
}

function endorseCandidate(ctx: SimContext, who: string): ActionResult {
  const { campaign, player } = ctx.S;
  const candidate = campaign.candidates.find(({ name }) => name === who);
  if (!candidate) return refusal("That candidate is no longer running.");
  // This mark is also what the list looks for, among all candidates, to refuse a second
  // endorsement.
  candidate.endorsements.push(endorsers.player);
  changeReputation(player, 0.5);
  // Just the side of the party's lean counts, not how far it goes. A lean of 0 pulls the player's
  // advocacy towards the middle.
  advocate(player, Math.sign(parties[candidate.party].lean));
  ctx.story("endorse", { who });
  return done(`You publicly endorsed ${who}.`);
}

function runForCouncil(ctx: SimContext): ActionResult {
  const { gov } = ctx.S;
  gov.playerCandidate = true;
  ctx.story("candidacy", {});
  return done(`You're on the ballot for day ${gov.nextElectionDay}. Your odds grow with your reputation.`);
}

function runForMayor(ctx: SimContext): ActionResult {
  const { campaign, gov, player } = ctx.S;
  // In an open race the player joins the candidates at once, with half their advocacy as lean.
  // Otherwise the run is noted in a flag, and the list treats either as being on the ballot.
  if (campaign.open) {
    const platform = ["listen to the whole valley", "fair taxes", "clean air and good jobs"];
    campaign.candidates.push({ ...playerCandidate(ctx), lean: 0.5 * player.advocacy, platform });
  } else {
    campaign.playerMayorRun = true;
  }
  const body =
    `${leadingName(player.name, "a local farmer")}, who already holds a seat on the council, has paid the fee and ` +
    `will be on the ballot for mayor on day ${gov.nextElectionDay}.`;
  ctx.story("mayor_tax", { text: "The farmer councillor runs for mayor", body });
  return done(
    `You're running for mayor. Election day: ${gov.nextElectionDay}. Reputation, endorsements and the town's mood decide it.`,
  );
}

function changeTax(ctx: SimContext, key: keyof typeof mayorsTaxes, raise: boolean): ActionResult {
  const { gov } = ctx.S;
  const { field, name, outcry } = mayorsTaxes[key];
  const change = raise ? 0.01 : -0.01;
  // Rounding to three decimals stops small errors from building up over many changes of one point.
  gov[field] = roundTo(gov[field] + change, 3);
  // Raising the income tax takes 3 × 0.01 = 0.03 from approval, and cutting it gives as much back.
  // For the business tax it is 0.008.
  gov.approvalShock -= outcry * change;
  startCooldown(ctx.S, "tax", 72);
  const points = Math.round(100 * gov[field]);
  const body = `From today the ${name} tax is ${points}%. The town's budget stands at ${moneyText(gov.budget)}.`;
  ctx.story("mayor_tax", { text: `Mayor ${raise ? "raises" : "cuts"} the ${name} tax`, body });
  return done(`The ${name} tax is now ${points}%.`);
}

/**
 * The number is looked up among the bills again, and decideAwaitingBill has the last word: when it
 * declines, the player is told that the bill is gone from the desk.
 */
function clearDesk(ctx: SimContext, billNumber: number, sign: boolean): ActionResult {
  const bill = ctx.S.gov.bills.find(({ num }) => num === billNumber);
  if (!bill || !decideAwaitingBill(ctx, bill, sign)) return refusal("That bill is no longer on your desk.");
  return done(sign ? `You signed the ${bill.name} into law.` : `You vetoed the ${bill.name}.`);
}
