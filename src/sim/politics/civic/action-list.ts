// What the player can do in public life right now. An action is listed when it makes sense, and available unless
// something stands in its way; the first such thing is its reason.

import type { CivicAction } from "../../../api/civic";
import type { Bill, Stance } from "../../../api/politics";
import { capitalize, moneyText, percent } from "../../../core/text";
import type { StandingBillId } from "../../common/bill-table";
import { billDefs, standingBill } from "../../common/bill-table";
import {
  billCooldown,
  lawInForce,
  pendingBill,
  pendingBills,
  playerHoldsSeat,
  projectUnderWay,
} from "../../common/government";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { daysSince } from "../council/town-figures";
import { endorsers } from "../elections/election-tables";
import { printedMayor } from "../news/player-name";
import { cooldownLeft, durationText } from "./action-cooldowns";
import { complaintTargets } from "./inspections";
import { type Obstacle, obstacleText } from "./obstacles";

/**
 * Keeps the obstacle as data beside the finished sentence in reason, so that code can tell a wait
 * from a lack of money without reading the text. It is null exactly when the action is available.
 */
export interface ListedAction extends CivicAction {
  obstacle: Obstacle | null;
}

/** Why a candidate can't stand once more. */
export const onTheBallot = because("You are on the ballot");

/**
 * What each builder below supplies. The two omitted fields are worked out by action() from the
 * obstacles, so that they can't disagree with each other.
 */
type Offer = Omit<CivicAction, "available" | "reason">;
/** False when it does not apply. */
type PossibleObstacle = Obstacle | false;

// biome-ignore format: list
const petitionBills: readonly StandingBillId[] = [
  "clean_air", "carbon_tax", "solar_farm", "wind_farm", "reforestation", "water_treatment", "food_security",
  "end_logging", "water_restrictions", "heat_measures", "price_cap", "tax_relief", "close_mine", "cooling_water",
];

const stances: readonly Stance[] = ["for", "against"];

/** The taxes that a mayor may change, by their key in the action's id. Neither may go below 4 %. */
export const mayorsTaxes = {
  tax: { field: "taxRate", name: "income", most: 0.14, payers: "Wage earners", outcry: 3 },
  btax: { field: "businessTax", name: "business", most: 0.2, payers: "Businesses", outcry: 0.8 },
} as const;

/**
 * Built afresh from the state at each call and changes nothing. doCivicAction looks an id up in
 * this same list before it acts, so a condition added here also binds the deed itself. The mayor's
 * part needs both the player's flag and the party of the mayor in office to agree.
 */
export function listCivicActions(ctx: SimContext): ListedAction[] {
  const { S: state } = ctx;
  return [
    ...pendingBills(state).flatMap((bill) => councilActions(state, bill)),
    ...petitionBills.filter((id) => isWorthAPetition(state, id)).map((id) => petitionAction(ctx, id)),
    ...communityActions(state),
    ...farmActions(state),
    ...endorsementActions(ctx),
    ...candidacyActions(ctx),
    ...(state.player.isMayor && state.gov.mayorParty === "player" ? [...taxActions(state), ...deskActions(state)] : []),
  ];
}

/**
 * The order of the obstacles is the order in which the player hears of them. A petition that is
 * both pending and too expensive is refused as already before the council. With no obstacles
 * passed, the action is available.
 */
function action(offer: Offer, ...obstacles: PossibleObstacle[]): ListedAction {
  const obstacle = obstacles.find((each) => each !== false) || null;
  return { ...offer, available: !obstacle, reason: obstacle ? obstacleText(obstacle) : "", obstacle };
}

/**
 * The optional second wording is for when the refusal is spoken by a person instead of printed.
 * This has to stay a function declaration: onTheBallot calls it while the module is still loading,
 * before this point is reached.
 */
function because(text: string, said?: string): Obstacle {
  return { kind: "other", text, said };
}

/**
 * The key must be the one that startCooldown is given when the deed is done, or the wait never
 * shows. At exactly zero hours left the action is free again.
 */
function waiting(state: SimState, key: string, text: string): PossibleObstacle {
  const hours = cooldownLeft(state, key);
  return hours > 0 && { kind: "wait", text, hours };
}

function needsReputation({ player }: SimState, least: number): PossibleObstacle {
  return player.reputation < least && { kind: "reputation", least };
}

/**
 * For actions with a fixed price. Having exactly the price is enough.
 */
function needsMoney({ player }: SimState, dollars: number): PossibleObstacle {
  return player.money < dollars && { kind: "money", dollars };
}

/**
 * For actions where the player chooses the sum. Only the smallest gift has to be affordable here;
 * doCivicAction checks the chosen sum against the purse later.
 */
function needsGift({ player }: SimState, least: number): PossibleObstacle {
  return player.money < least && because("Not enough money");
}

/**
 * Each bill before the council gives four actions: two speeches, then two campaigns. The stance is
 * part of the action's id but not of the cooldown's key, so having spoken for a bill also delays
 * speaking against it.
 */
function councilActions(state: SimState, { id: billId, name, voteDay }: Bill): ListedAction[] {
  const speeches = stances.map((stance) => {
    const desc =
      `Address the council before the vote on day ${voteDay}. It sways opinion, and lands harder the better your ` +
      `reputation (${Math.round(state.player.reputation)}).`;
    const label = `Speak ${stance} "${name}"`;
    return action(
      { id: `speak:${billId}:${stance}`, group: "council", label, desc, cost: 0, billId, stance },
      waiting(state, `speak:${billId}`, "You spoke on this recently"),
    );
  });
  // Funding has no cooldown. The usual sum is 100, but a player with 25 can already take part.
  const funds = stances.map((stance) => {
    const desc =
      "Pay for leaflets and radio spots. Grassroots money counts for more per dollar than corporate lobbying.";
    const label = `Fund campaign ${stance} "${name}"`;
    return action(
      { id: `fund:${billId}:${stance}`, group: "council", label, desc, billId, stance, ...anyAmount(100, 25) },
      needsGift(state, 25),
    );
  });
  return [...speeches, ...funds];
}

/**
 * The presence of minArg is what makes doCivicAction read the amount that the player entered; cost
 * is then just the sum used when none is given.
 */
function anyAmount(usual: number, least: number): Pick<Offer, "cost" | "argType" | "defaultArg" | "minArg"> {
  return { cost: usual, argType: "amount", defaultArg: usual, minArg: least };
}

/**
 * Leaves out what would be pointless to ask for: a law in force or a project under way. Of the
 * rest, four depend on conditions in the town, and the others are worth asking for at once.
 */
function isWorthAPetition(state: SimState, id: StandingBillId): boolean {
  const project = standingBill(id)?.project;
  if (lawInForce(state, id) || (project && projectUnderWay(state, project))) return false;
  // There is logging to end only while the lease is in force.
  if (id === "end_logging") return lawInForce(state, "logging_lease");
  if (id === "heat_measures") return state.weather.heatwave;
  if (id === "close_mine") return state.mine.status === "operating" || state.mine.status === "building";
  // Restrictions are offered with the lake at 90 or below, and any other bill that gets this far
  // passes.
  return id !== "water_restrictions" || state.hydro.lakePct <= 90;
}

/**
 * All petitions share one cooldown, so a drive for one bill delays those for the others too. The
 * history of the bill comes last, after the obstacles that apply to petitions in general.
 */
function petitionAction(ctx: SimContext, billId: StandingBillId): ListedAction {
  const { S: state } = ctx;
  const { name, desc } = billDefs[billId];
  return action(
    { id: `petition:${billId}`, group: "petition", label: `Petition: ${name}`, desc, cost: 15, billId },
    !!pendingBill(state, billId) && because("Already before the council"),
    needsReputation(state, 20),
    waiting(state, "petition", "Petition drive cooling down"),
    needsMoney(state, 15),
    votedDown(ctx, billId),
  );
}

/** A player of some standing can force a new vote, though not at once. */
function votedDown(ctx: SimContext, billId: string): PossibleObstacle {
  // Only the latest entry for the bill counts, so a bill that was voted down and later passed is
  // not held back by the older defeat.
  const { gov, player } = ctx.S;
  const last = gov.billHistory.findLast(({ id }) => id === billId);
  // A repeal that has lost no vote rests because the law is new, and that binds only the council.
  if (!last || last.status === "passed" || billCooldown(ctx.S, billId) <= ctx.time().day) return false;
  // Below this reputation the bill stays blocked for as long as its cooldown lasts. From 35 up,
  // the age of the vote decides instead.
  if (player.reputation < 35) return because("Recently voted down; needs reputation 35 to force a new vote");
  const days = daysSince(ctx, last.day);
  // After 5 days the clerk still refuses; after 6 the petition may go ahead although the cooldown
  // is running. petition() then clears that cooldown before it tables the bill.
  if (days >= 6) return false;
  const ago = `Voted down ${days} day(s) ago`;
  return because(`${ago}; the clerk won't table it again yet`, `${ago}; I won't table it again yet`);
}

function communityActions(state: SimState): ListedAction[] {
  const trees = "Every $6 plants about one tree on the west ridge. Trees catch soot, take up CO2 and give back oxygen.";
  const donation = action(
    {
      id: "donate_reforestation",
      group: "community",
      label: "Donate to reforestation",
      desc: trees,
      ...anyAmount(50, 10),
    },
    needsGift(state, 10),
  );
  // A closed firm among the targets stays listed with its reason instead of vanishing. The
  // action's id doubles as the cooldown's key, so each firm has a wait of its own.
  const complaints = complaintTargets(state).map(({ id: firmId, name, closed }) => {
    const id = `complaint:${firmId}`;
    const desc = "Sets off an inspection. A firm over the limit is fined; a frivolous complaint costs you standing.";
    return action(
      { id, group: "community", label: `File pollution complaint: ${name}`, desc, cost: 0, firmId },
      closed && because("Closed"),
      waiting(state, id, "Inspection pending/recent"),
      needsReputation(state, 5),
    );
  });
  return [donation, ...complaints];
}

function farmActions(state: SimState): ListedAction[] {
  const advert = "Posters and radio spots: +12% on produce prices for 3 days.";
  // This wait is put into the text as a duration and not passed on as a "wait" obstacle. Just
  // after an open day 144 hours are left, shown as "6 days"; 25 hours would show as "2 days" and
  // 24 as "24 h".
  const nextOpenDay = cooldownLeft(state, "open_day");
  const openDay = "The town comes to see your fields. It builds your reputation and spreads your views.";
  return [
    action(
      { id: "advertise", group: "farm", label: "Advertise your produce", desc: advert, cost: 60 },
      waiting(state, "advertise", "Campaign running"),
      needsMoney(state, 60),
    ),
    action(
      { id: "open_day", group: "farm", label: "Host a farm open day", desc: openDay, cost: 80 },
      nextOpenDay > 0 && because(`Next possible in ${durationText(nextOpenDay)}`),
      needsMoney(state, 80),
    ),
  ];
}

/**
 * Works in two phases. In an open race the player picks among the named candidates; before that
 * the choice is between the incumbent and the challenger, and it is stored on the player instead.
 */
function endorsementActions(ctx: SimContext): ListedAction[] {
  const { campaign, gov, player } = ctx.S;
  const election = `The election is on day ${gov.nextElectionDay}.`;
  const endorsement = (id: string, who: string, party: string, desc: string, done: PossibleObstacle) =>
    action(
      { id, group: "election", label: `Endorse ${who} (${party})`, desc, cost: 0 },
      done,
      needsReputation(ctx.S, 15),
    );

  if (campaign.open) {
    // One endorsement uses up the whole race: the player's mark on any candidate blocks them all.
    const spoken = campaign.candidates.some(({ endorsements }) => endorsements.includes(endorsers.player));
    return campaign.candidates
      .filter(({ isPlayer }) => !isPlayer)
      .map(({ name, party, origin, platform, poll }) => {
        const desc = `${capitalize(origin)}. Runs on: ${platform.join(", ")}. Polling ${percent(poll)}. ${election}`;
        return endorsement(`endorse_c:${name}`, name, party, desc, spoken && because("You already endorsed someone"));
      });
  }

  const daysToGo = gov.nextElectionDay - ctx.time().day;
  // Offered from ten days before the election up to and including the day itself.
  if (daysToGo < 0 || daysToGo > 10) return [];
  const done = player.endorse !== 0 && because("Already endorsed");
  const forMayor = `${election} Your endorsement moves votes in proportion to your reputation.`;
  return [
    endorsement("endorse:incumbent", printedMayor(gov.mayor), gov.mayorParty, forMayor, done),
    endorsement("endorse:challenger", gov.challenger.name, gov.challenger.party, election, done),
  ];
}

/**
 * The way to the mayor's office leads through the council: without a seat the player is offered
 * the council race, and with one the race for mayor. Neither is offered on election day itself or
 * to a mayor.
 */
function candidacyActions(ctx: SimContext): ListedAction[] {
  const { S: state } = ctx;
  const { campaign, gov, player } = state;
  const daysToGo = gov.nextElectionDay - ctx.time().day;
  if (daysToGo < 1 || player.isMayor) return [];
  if (!playerHoldsSeat(state)) {
    const desc = "A seat gives you a vote on every bill. It is cast the way that you last spoke or funded.";
    const forCouncil = action(
      { id: "run_for_council", group: "election", label: "Run for town council", desc, cost: 150 },
      gov.playerCandidate && onTheBallot,
      needsReputation(state, 45),
      needsMoney(state, 150),
    );
    // The action is left out entirely when the election is more than 14 days away; for mayor the
    // limit is 16.
    return daysToGo <= 14 ? [forCouncil] : [];
  }

  // A run is recorded in one of two places, depending on whether the race was open when the player
  // joined. Both have to be checked, or the fee could be paid twice.
  const running = campaign.playerMayorRun || (campaign.open && campaign.candidates.some(({ isPlayer }) => isPlayer));
  const desc = "If you win, you give up your seat. A mayor sets the taxes, and signs or vetoes the bills that pass.";
  const forMayor = action(
    { id: "run_for_mayor", group: "election", label: "Run for mayor", desc, cost: 500 },
    running && onTheBallot,
    needsReputation(state, 50),
    player.money < 500 && { kind: "money", dollars: 500, filingFee: true },
  );
  return daysToGo <= 16 ? [forMayor] : [];
}

/**
 * One wait serves both taxes in both directions: after raising the income tax, the business tax
 * can't be changed either until it runs out.
 */
function taxActions(state: SimState): ListedAction[] {
  const { gov } = state;
  const wait = waiting(state, "tax", "Tax changes cooling down");
  return Object.entries(mayorsTaxes).flatMap(([key, { field, name, most, payers }]) => {
    const rate = gov[field];
    // Rates are fractions, so 0.07 is shown as 7, and the labels offer 8 and 6.
    const points = Math.round(100 * rate);
    const now = `It is ${points}% now, and the town has ${moneyText(gov.budget)}.`;
    const offer = (way: string, label: string, effect: string): Offer => {
      return { id: `mayor:${key}:${way}`, group: "mayor", label, desc: `${now} ${effect}`, cost: 0 };
    };
    const raise = offer("up", `Raise the ${name} tax to ${points + 1}%`, `${payers} will grumble.`);
    const cut = offer("down", `Cut the ${name} tax to ${points - 1}%`, "The budget takes the hit.");
    // The tiny tolerance keeps rounding errors in the fractions from refusing the last legal step.
    // Income tax may go from 13% to 14%, but a step to 15% is over the limit.
    return [
      action(raise, wait, rate + 0.01 > most + 1e-9 && because("At the legal limit")),
      action(cut, wait, rate - 0.01 < 0.04 - 1e-9 && because("Already at the minimum")),
    ];
  });
}

/**
 * Each bill that awaits the mayor gives a pair of actions with no obstacles, so both are available
 * for as long as it is listed. The id carries the bill's number, by which clearDesk finds it
 * again.
 */
function deskActions({ gov }: SimState): ListedAction[] {
  return gov.bills
    .filter(({ status }) => status === "awaiting")
    .flatMap(({ num, name, desc, votesFor, votesAgainst, signBy, opinionAtVote = 0 }) => {
      const sign = `Passed ${votesFor}-${votesAgainst}. ${desc} It becomes law by itself on day ${signBy}.`;
      const veto =
        `The town's opinion at the vote was ${Math.round(100 * opinionAtVote)}, on a scale of -100 to 100. ` +
        "Vetoing something popular costs approval.";
      return [
        action({ id: `mayor:sign:${num}`, group: "mayor", label: `Sign "${name}"`, desc: sign, cost: 0 }),
        action({ id: `mayor:veto:${num}`, group: "mayor", label: `Veto "${name}"`, desc: veto, cost: 0 }),
      ];
    });
}
