/*
 * Plays elections through on a small test town and checks who holds office afterwards. Most tests
 * pin the random draws with fixDraws, so that a chance passes or fails by comparison with a known
 * number. Some run a whole race through electionNight, while others call holdElection,
 * contestSeats or fillVacantOffices directly to look at one step. Each builds its own town,
 * because these calls change the government, the council and the citizens in place.
 */
import { expect, test } from "vitest";
import { roundTo, span } from "../../../core/math";
import { isResident, markGone } from "../../common/citizens-state";
import { moveAway } from "../../people/citizens/move-away";
import { councilTown } from "../test-council";
import { villainsDaily } from "../villains/schemes";
import { contestSeats } from "./council-seats";
import { holdElection, takeOffice } from "./election";
import { inWholePoints } from "./polls";
import { campaignDay } from "./race";
import { fillVacantOffices } from "./vacancies";

/** Runs the race's days up to election night. */
function electionNight(town: ReturnType<typeof councilTown>, day = 28) {
  town.gov.nextElectionDay = day;
  for (const today of span(day - 12, day)) {
    town.setClock(today);
    campaignDay(town.ctx);
  }
  town.setClock(day, 20);
  holdElection(town.ctx);
  // The last entry is the one holdElection has just added, also when the town has voted before.
  return town.gov.electionHistory[town.gov.electionHistory.length - 1];
}

test("the first race: who runs, when it is polled, who backs whom, and the next date", () => {
  const town = councilTown();
  // A draw of 0.9 fails the 0.45 chance of a third candidate, which leaves the two expected below.
  town.fixDraws(0.9);
  const result = electionNight(town);
  const { campaign } = town.sim;
  // Every third day, from ten days before the vote to the day before it.
  expect(campaign.polls.map(({ day }) => day)).toEqual([18, 21, 24, 27]);
  expect(campaign.candidates).toMatchObject([
    { name: "Dale Hendricks", origin: "Mayor since day 1", endorsements: expect.arrayContaining(["Workers Local 12"]) },
    { name: "Priya Raman", origin: "Challenger", endorsements: expect.arrayContaining(["the Clean Air Coalition"]) },
  ]);
  expect([result.winner, result.flipped, campaign.open, town.gov.nextElectionDay]).toEqual([
    "Dale Hendricks",
    false,
    false,
    56,
  ]);
});

test("a poll adds up to a hundred", () => {
  expect(inWholePoints([0.645, 0.355])).toEqual([0.65, 0.35]);
  // Each third rounds down to 33, which leaves one point over. The fractions are equal and the
  // sort is stable, so the first candidate gets it.
  expect(inWholePoints([1 / 3, 1 / 3, 1 / 3])).toEqual([0.34, 0.33, 0.33]);
});

test("an unpopular mayor is ousted, and that party finds the next challenger", () => {
  const town = councilTown();
  town.fixDraws(0.9);
  town.gov.approval = 0.1;
  electionNight(town);
  // The approval is the 0.6 that a new mayor starts with, not the 0.1 that brought the old one
  // down.
  const office = { mayor: "Priya Raman", mayorParty: "green", mayorSince: 28, approval: 0.6 };
  expect(town.gov).toMatchObject({ ...office, challenger: { party: "growth" } });
});

test("the mayor's party gains seats or loses them with the mayor's approval", () => {
  const leaningsAfter = (approval: number) => {
    // A new town for each approval, so that the second run does not start from the council the
    // first one left.
    const town = councilTown();
    town.fixDraws(0.9);
    town.gov.approval = approval;
    // With all leanings at 0, the tide comes from approval alone: 3 * (0.6 - 0.5) in one run and 3
    // * (0.2 - 0.5) in the other, each times the mayor's direction.
    for (const councillor of town.gov.council) councillor.leaning = 0;
    for (const citizen of town.state.citizens) citizen.leaning = 0;
    holdElection(town.ctx);
    return town.gov.council.map(({ leaning }) => Math.sign(roundTo(leaning, 3)));
  };
  // The town is on day 10, so the even seats are up.
  expect(leaningsAfter(0.6)).toEqual([0, 1, 0, 1, 0, 1, 0]);
  expect(leaningsAfter(0.2)).toEqual([0, -1, 0, -1, 0, -1, 0]);
});

test("odd and even seats take turns, nobody gets two, and a newcomer owes the player nothing", () => {
  const town = councilTown();
  const { ctx, gov, setClock, fixDraws } = town;
  // Every seat falls, each to the last name that is free.
  fixDraws(0);
  // The free names are worked out again for each seat, so one that has just been seated is not
  // picked twice.
  ctx.rngE.pick = (list) => list[list.length - 1];
  // Differs from the 0.3 expected at the end, which shows that a new councillor's trust is set
  // afresh.
  for (const councillor of gov.council) councillor.trust = 0.5;
  // The day over 28 gives the turn: 1 is odd and 2 is even.
  for (const [day, seats] of [
    [28, [1, 3, 5, 7]],
    [56, [2, 4, 6]],
  ] as const) {
    // The names are copied because a handover rewrites the councillor object itself.
    const before = gov.council.map(({ name }) => name);
    setClock(day, 20);
    contestSeats(ctx, 0);
    expect(gov.council.filter(({ name, seat }) => name !== before[seat - 1]).map(({ seat }) => seat)).toEqual(seats);
  }
  expect(new Set(gov.council.map(({ name }) => name)).size).toBe(7);
  expect(gov.council.map(({ trust }) => trust)).toEqual(Array(7).fill(0.3));
});

test("the data centre's money unseats the player's friends", () => {
  const town = councilTown();
  // A draw of 0.3 is above the plain 0.15 chance of losing a seat, so a councillor in step with
  // the town falls only if the data centre's money raises it.
  town.fixDraws(0.3);
  for (const councillor of town.gov.council) councillor.leaning = 0.3;
  // Seat 3 is odd and so is up on day 28; its trust makes this councillor the player's friend.
  town.gov.council[2].trust = 0.6;
  expect(electionNight(town).changes.map(({ from }) => from)).toEqual(["Luis Ortega"]);
  expect(town.state.villains.bought).toBe(1);
});

test("the player wins a seat, then the mayoralty, and gives the seat up", () => {
  const town = councilTown();
  const { sim, state, gov, setClock } = town;
  town.fixDraws(0.9);
  // At a reputation of 100 the chance of winning a seat reaches its ceiling of 0.92, just enough
  // for a draw of 0.9.
  Object.assign(state.player, { reputation: 100, money: 650, advocacy: -0.4 });
  // A bid goes against the councillor whose leaning is nearest 0, which makes it seat 4. That seat
  // is even, so the vote on day 28 does not touch it first.
  gov.council[3].leaning = 0;
  setClock(14);
  expect(sim.actions.do("run_for_council").ok).toBe(true);
  expect(electionNight(town).playerWon).toBe(true);
  expect(gov.council[3]).toMatchObject({ name: "You", isPlayer: true });
  expect(sim.civicTalk("seat:4")).toBeNull();

  gov.approval = 0.3;
  setClock(46);
  // Opens the race, so that the player joins a field of two and stands at index 2.
  campaignDay(town.ctx);
  expect(sim.actions.do("run_for_mayor").ok).toBe(true);
  expect([state.campaign.candidates[2].lean, state.player.money]).toEqual([-0.2, 0]);
  expect(electionNight(town, 56).party).toBe("player");
  expect([state.player.isMayor, gov.challenger.party]).toEqual([true, "growth"]);
  // The seat goes to the first name on the list of challengers that is neither seated nor mayor.
  expect(gov.council[3]).toMatchObject({ name: "Eleanor Voss", isPlayer: false });
});

test("nobody holds two offices: a councillor leaves the seat for the mayor's, and draws no other", () => {
  const town = councilTown();
  const { ctx, gov, setClock, fixDraws } = town;
  fixDraws(0);
  takeOffice(ctx, "Ingrid Solberg", "green");
  // This name is on the list of those who may win a seat, so only the comparison with the mayor
  // keeps it from being drawn.
  gov.mayor = "Raj Patel";
  setClock(28, 20);
  contestSeats(ctx, 0);
  const seated = gov.council.map(({ name }) => name);
  expect([seated.includes("Ingrid Solberg"), seated.includes("Raj Patel")]).toEqual([false, false]);
});

test("a mayor of the town does not move away, and is followed by the challenger when dead", () => {
  const { ctx, state, gov, setClock } = councilTown();
  const [mayor, candidate] = state.citizens.filter((citizen) => isResident(citizen) && !citizen.regular);
  // Offices refer to people by name, so the test gives its two citizens names of their own.
  mayor.name = "Ada Only";
  candidate.name = "Ben Only";
  Object.assign(gov, { mayor: mayor.name, mayorParty: "growth" });
  moveAway(ctx, mayor, "cost");
  fillVacantOffices(ctx);
  expect(gov.mayor).toBe(mayor.name);

  setClock(20);
  campaignDay(ctx);
  const { campaign } = state;
  const [incumbent, challenger] = campaign.candidates;
  // The third candidate is a copy of the challenger under a citizen's name, which gives the field
  // somebody who can leave the town.
  campaign.candidates = [incumbent, challenger, { ...challenger, name: candidate.name }];
  campaign.polls = [{ day: 20, shares: [0.5, 0.3, 0.2] }];
  markGone(candidate, 20);
  fillVacantOffices(ctx);
  // The departed candidate's share goes too, as shares are matched to candidates by position. The
  // others are not scaled up to 1.
  expect([campaign.candidates.length, campaign.polls[0].shares]).toEqual([2, [0.5, 0.3]]);

  markGone(Object.assign(mayor, { deceased: true }), 20);
  fillVacantOffices(ctx);
  campaignDay(ctx);
  expect(gov.mayor).toBe("Priya Raman");
  // The race was already open, so its field has to follow the change of mayor.
  expect(campaign.candidates[0]).toMatchObject({ name: "Priya Raman", incumbent: true });
});

test("a mayor who dies on the day of the vote leaves it to the others", () => {
  const { ctx, state, gov, setClock } = councilTown();
  const [mayor] = state.citizens.filter((citizen) => isResident(citizen) && !citizen.regular);
  mayor.name = "Ada Only";
  Object.assign(gov, { mayor: mayor.name, mayorParty: "growth" });
  setClock(gov.nextElectionDay - 4);
  campaignDay(ctx);
  const { campaign } = state;
  // Taken before the vacancy is filled, which changes the field.
  const others = campaign.candidates.slice(1).map(({ name }) => name);

  setClock(gov.nextElectionDay);
  markGone(Object.assign(mayor, { deceased: true }), gov.nextElectionDay);
  fillVacantOffices(ctx);
  // On election day the race stays open with those who are left, and the vote chooses among them.
  expect(campaign).toMatchObject({ open: true, candidates: others.map((name) => ({ name })) });
  holdElection(ctx);
  expect(others).toContain(gov.mayor);
});

test("what the town thought of a dead mayor moves no seat toward the party that follows, or away from it", () => {
  const leaningsAfter = (approval: number) => {
    const { ctx, state, gov, setClock, fixDraws } = councilTown();
    fixDraws(0.9);
    const [mayor] = state.citizens.filter((citizen) => isResident(citizen) && !citizen.regular);
    mayor.name = "Ada Only";
    Object.assign(gov, { mayor: mayor.name, mayorParty: "growth", approval });
    for (const person of [...gov.council, ...state.citizens]) person.leaning = 0;
    setClock(gov.nextElectionDay);
    markGone(Object.assign(mayor, { deceased: true }), gov.nextElectionDay);
    fillVacantOffices(ctx);
    holdElection(ctx);
    // Math.abs also turns -0 into 0, which toEqual would tell apart.
    return gov.council.map(({ leaning }) => Math.abs(leaning));
  };
  // Left as they were, approvals of 0.9 and 0.1 would give tides of 1.2 and -1.2 times the mayor's
  // direction, and the seats would move.
  expect([leaningsAfter(0.9), leaningsAfter(0.1)]).toEqual([Array(7).fill(0), Array(7).fill(0)]);
});

test("a mayor stays in office when somebody of the same name left long ago", () => {
  const { ctx, state, gov, setClock } = councilTown();
  const [namesake] = state.citizens.filter((citizen) => isResident(citizen) && !citizen.regular);
  markGone(namesake, 10);
  setClock(40);
  // The term began on day 28, after the namesake had left on day 10, so the departure cannot be
  // the mayor's.
  Object.assign(gov, { mayor: namesake.name, mayorParty: "growth", mayorSince: 28 });
  fillVacantOffices(ctx);
  expect(gov.mayor).toBe(namesake.name);
});

test("an industrialist's heir takes over the mayoralty too", () => {
  const { ctx, state, gov } = councilTown();
  gov.mayor = "Gunnar Halvorsen";
  state.firms.powerplant.closed = true;
  villainsDaily(ctx);
  expect(gov.mayor).toBe("Karin Solheim");
});

test.each([
  [0.6, "You", true],
  [0.4, "Priya Raman", false],
])("without a race, the player as mayor at an approval of %f", (approval, winner, isMayor) => {
  const { ctx, state, gov, makePlayerMayor } = councilTown();
  makePlayerMayor();
  gov.approval = approval;
  holdElection(ctx);
  // The recorded share is the winner's, so it is above a half whether the player stays or loses.
  expect([gov.mayor, state.player.isMayor, gov.electionHistory[0].share > 0.5]).toEqual([winner, isMayor, true]);
});
