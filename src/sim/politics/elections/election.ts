// Election night: the mayor first, then every other council seat, then the player's bid for one.

import type { Candidate, ElectionResult, MayorParty, Party } from "../../../api/politics";
import { clamp, clamp01, roundTo, totalOf } from "../../../core/math";
import { gossip } from "../../common/buzz";
import { isResident } from "../../common/citizens-state";
import { daysBetweenElections } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { mayorDirection } from "../council/town-figures";
import { boughtSeatsNews } from "../villains/influence";
import { bidForSeat, contestSeats, councilTide, vacateMayorsSeat } from "./council-seats";
import { candidatesByParty } from "./election-tables";
import { closeRace } from "./race";

/**
 * Settles the mayoralty, the council seats and the player's bid in one evening and writes the
 * outcome to the government's history. The mayor comes from a race if one was run, and otherwise
 * from a vote between the mayor and the standing challenger. A new mayor goes through takeOffice,
 * which updates the office, frees any council seat held and finds the next challenger, so the
 * council vote that follows already sees the new name. What the vote used up, such as the player's
 * endorsement, is cleared only once the result holds it.
 */
export function holdElection(ctx: SimContext): void {
  const { gov, player } = ctx.S;
  const { day } = ctx.time();
  const { mayor: prevMayor, approval } = gov;
  const lean = adultsLeaning(ctx.S);
  // Must be worked out before electMayor. Afterwards gov names the new party, which would then be
  // judged by the old mayor's approval.
  const tide = councilTide(gov, lean);
  const { flipped, share, results } = electMayor(ctx, lean);
  const { changes, bought } = contestSeats(ctx, tide);

  // Read after electMayor, so a player who has just become mayor makes no bid for a seat.
  const ranForSeat = gov.playerCandidate && !player.isMayor;
  const seatWon = ranForSeat ? bidForSeat(ctx, lean) : null;
  if (seatWon) changes.push(seatWon);
  gov.playerCandidate = false;
  // Null means that no bid was made, false that it failed.
  const playerWon = ranForSeat ? seatWon !== null : null;

  // biome-ignore format: table
  const result: ElectionResult = {
    day, winner: gov.mayor, party: gov.mayorParty, share, flipped, prevMayor, changes, playerWon, approval,
    lean: roundTo(lean, 3), endorse: player.endorse, results,
  };
  gov.electionHistory.push(result);
  boughtSeatsNews(ctx, bought);
  gov.nextElectionDay = day + daysBetweenElections;
  if (flipped) {
    gov.approval = 0.6;
    gov.approvalShock = 0;
  }
  player.endorse = 0;
  gossip(ctx, "election", { mayor: gov.mayor, flipped, playerWon: playerWon === true });
  ctx.story("election", result);
}

/**
 * The mean leaning of resident adults, or 0 when there are none, as the divisor is at least 1.
 */
function adultsLeaning({ citizens }: SimState): number {
  const adults = citizens.filter((citizen) => isResident(citizen) && citizen.age >= 18);
  return totalOf(adults.map(({ leaning }) => leaning)) / Math.max(1, adults.length);
}

function electMayor(ctx: SimContext, lean: number): Pick<ElectionResult, "flipped" | "share" | "results"> {
  // Drawn even when a race decides.
  const mayorsShare = shareWithoutRace(ctx, lean);
  const race = closeRace(ctx);
  if (race) {
    const { winner, runnerUp, share, results } = race;
    if (!winner.incumbent) takeOffice(ctx, winner.name, officeParty(winner));
    else if (ctx.rngE.chance(0.4) || !runnerUp || runnerUp.party === "independent") findChallenger(ctx);
    return { flipped: !winner.incumbent, share, results };
  }

  const { challenger } = ctx.S.gov;
  const flipped = mayorsShare < 0.5;
  if (flipped) takeOffice(ctx, challenger.name, challenger.party);
  else if (ctx.rngE.chance(0.4)) findChallenger(ctx);
  // The share is the winner's: if the mayor gets 0.42, the challenger takes office with 0.58.
  return { flipped, share: flipped ? 1 - mayorsShare : mayorsShare, results: null };
}

function shareWithoutRace(ctx: SimContext, lean: number): number {
  const { gov, player } = ctx.S;
  const playersWord = 0.03 * player.endorse * clamp01(player.reputation / 50);
  // With no lean and no endorsement, an approval of 0.6 gives 0.56 to 0.64 and keeps the mayor in
  // office, while 0.4 gives at most 0.44.
  return clamp(gov.approval + 0.3 * lean * mayorDirection(gov) + playersWord + (ctx.rngE() - 0.5) * 0.08, 0.1, 0.9);
}

/** In office nobody but the player stays independent. */
function officeParty({ isPlayer, party, lean }: Candidate): MayorParty {
  // Comes first because the player runs as an independent and would otherwise be given a party by
  // lean.
  if (isPlayer) return "player";
  if (party !== "independent") return party;
  return lean >= 0 ? "growth" : "green";
}

/** One person, one office: a councillor who becomes mayor gives up the seat. */
export function takeOffice(ctx: SimContext, name: string, party: MayorParty): void {
  const { gov, player } = ctx.S;
  const ousted = gov.mayorParty;
  gov.mayor = name;
  gov.mayorParty = party;
  gov.mayorSince = ctx.time().day;
  player.isMayor = party === "player";
  // Needs the new mayor and party in place, as the seat is found by them.
  vacateMayorsSeat(gov);
  // The player has unseated a party, and it is that party which wants the office back.
  findChallenger(ctx, party === "player" && ousted !== "player" ? ousted : opposition(party));
}

function findChallenger(ctx: SimContext, party = opposition(ctx.S.gov.mayorParty)): void {
  const { gov } = ctx.S;
  // Each party has four names, so leaving out the mayor still leaves a choice.
  gov.challenger = { name: ctx.rngE.pick(candidatesByParty[party].filter((name) => name !== gov.mayor)), party };
}

function opposition(party: MayorParty): Party {
  return party === "growth" ? "green" : "growth";
}
