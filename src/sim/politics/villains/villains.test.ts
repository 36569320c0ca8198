/*
 * Plays the villains' days and schemes through a council town and checks what they leave behind in
 * plans, votes, money and ownership. Tests set the clock first and then call the daily or hourly
 * step by hand, so nothing advances between those calls. The first group covers where the villains
 * are and how they pull on the council. The second covers the bribe and the ways a villain can
 * leave, which also free the house and hand the firm to another.
 */
import { describe, expect, test } from "vitest";
import type { PlanSegment } from "../../../api/civic";
import { pathLength } from "../../../core/geometry";
import { roundTo, span } from "../../../core/math";
import { regularCitizen } from "../../common/lookups";
import { councilTown } from "../test-council";
import { planVillainDays } from "./day-plan";
import { villainPull } from "./influence";
import { proofTopics, recordOutfallProof } from "./outfall";
import { villainsDaily, villainsHourly } from "./schemes";
import { firstVillainId } from "./villain-table";

describe("their days", () => {
  test("a fortnight of plans has no gap in time, no leap in space, and no car that jumps", () => {
    const { ctx, state, table, setClock } = councilTown();
    // Sets hold the segment objects themselves, so one that stands in two days' plans is counted
    // once as long as the plan keeps the same object.
    const lived = state.villains.list.map(() => new Set<PlanSegment>());
    for (const day of span(15, 29)) {
      setClock(day);
      // Tabling the vote partway through makes the planner fit a hall visit into days after
      // planning has already begun.
      if (day === 20) table("coal_expansion").voteDay = 24;
      planVillainDays(ctx);
      for (const [index, { plan, homeId }] of state.villains.list.entries()) {
        expect(plan[0].t0).toBeLessThanOrEqual(state.t);
        // Comparing the list of starts without the first to the list of ends without the last
        // demands exact equality, so overlaps fail as well as gaps.
        expect(plan.slice(1).map(({ t0 }) => t0)).toEqual(plan.slice(0, -1).map(({ t1 }) => t1));
        expect(plan.at(-1)).toMatchObject({ at: homeId, t1: state.t + 48 });
        // A plan reaches 48 hours ahead but is made again each day, so only segments starting in
        // the first 24 hours are taken as lived.
        for (const segment of plan) if (segment.t0 < state.t + 24) lived[index].add(segment);
      }
    }
    for (const segments of lived) {
      const moves = [...segments].filter((segment) => segment.k !== "stay");
      // The slice shifts the index by one, so `moves[index]` is the move before the one in hand:
      // at index 0 the end of move 0 is measured against the start of move 1.
      for (const [index, { r }] of moves.slice(1).entries()) {
        expect(pathLength([...moves[index].r.slice(-1), r[0]])).toBeLessThan(2);
      }
      const drives = moves.filter((move) => move.k === "car");
      expect(drives.slice(1).map(({ a }) => a)).toEqual(drives.slice(0, -1).map(({ b }) => b));
      // Moves yield an empty list to flatMap, which leaves only what was done during stays.
      const acts = [...segments].flatMap((segment) => (segment.k === "stay" ? segment.act : []));
      expect(acts).toEqual(expect.arrayContaining(["work", "dinner", "hall"]));
    }
  });

  test.each([
    ["a weekday", 11],
    ["a Sunday", 14],
    ["election day", 28],
  ])("before a vote on %s both are at the hall by 17:00, and pull on whoever has not pledged", (_, day) => {
    const { ctx, gov, table, setClock } = councilTown();
    const bill = Object.assign(table("carbon_tax"), { voteDay: day });
    // This seat has pledged already, which is why its expected pull is 0 while the other two are
    // pulled by -0.7 and -0.3.
    gov.council[5].ask = { num: bill.num, dir: 1, pts: 0, pledged: true };
    setClock(day);
    planVillainDays(ctx);
    // The hourly step runs from midday on, so that presence at the hall is taken in hour by hour
    // before the pull is read.
    for (const hour of span(12, 19)) {
      setClock(day, hour);
      villainsHourly(ctx);
    }
    const pulls = [0, 1, 5].map((index) => roundTo(villainPull(ctx.S, gov.council[index], bill), 2));
    expect(pulls).toEqual([-0.7, -0.3, 0]);
  });
});

describe("their schemes", () => {
  test("the bribe is paid once, frees the council, and chills the scientist", () => {
    const { sim, state, gov } = councilTown();
    Object.assign(state.civic, { stage: "next", won: ["reforestation", "solar_farm"] });
    sim.civicTopic("fischer", "file");
    expect(sim.talk(firstVillainId)?.topics[0].id).toBe("vh:bribe");
    // Sends the bribe's answer to the other villain first; the money must still be 250 afterwards.
    sim.talkTopic(firstVillainId + 1, "vh:take");
    expect(sim.player.money).toBe(250);
    // Taking twice must pay once: 250 becomes 4750, a single payment of 4500.
    for (const topic of ["vh:take", "vh:take"]) sim.talkTopic(firstVillainId, topic);
    expect([sim.player.money, sim.player.reputation, gov.council.some(({ ask }) => ask)]).toEqual([4750, 6, false]);
    expect(sim.civicTalk("fischer")?.topics).toEqual([]);
  });

  test("a fish from the outfall and a reporter who trusts the player are the end of Vance", () => {
    const { ctx, sim, state, gov, vote, setClock } = councilTown();
    const nell = regularCitizen(state, "nell");
    if (!nell) throw new Error("The town has no reporter.");
    state.hydro.outfallWarm = 8;
    // A cooldown this far ahead shows that the exposure brings the cooling water bill forward in
    // spite of it.
    gov.cooldowns.cooling_water = 99;
    expect(recordOutfallProof(ctx, { species: "carp", w: 4, kept: false })).toBe(false);
    expect(recordOutfallProof(ctx, { species: "carp", w: 4, kept: true })).toBe(true);
    // The later day is tried first, when the proof no longer gives a topic. Going back to day 31
    // then shows that asking did not use the proof up.
    setClock(32);
    expect(proofTopics(ctx, nell)).toEqual([]);
    setClock(31);
    // The check at the top of the second pass proves that a relation of 0.39 achieved nothing; 0.4
    // is just enough.
    for (const relation of [0.39, 0.4]) {
      expect(state.villains.exposedDay).toBe(0);
      nell.relation = relation;
      sim.talkTopic(nell.id, "vx:proof");
    }
    // The expansion is barred until day 61, which is 30 days after the talk on day 31.
    expect([gov.bills[0].id, gov.cooldowns.datacenter_expansion]).toEqual(["cooling_water", 61]);

    vote(gov.bills[0], 7);
    villainsDaily(ctx);
    expect([sim.talk(firstVillainId + 1), state.firms.datacenter.ceo]).toEqual([null, "Martin Ashcroft"]);
    expect([state.econ.ridgecrest?.status, state.renames]).toEqual(["forsale", [["Tessa Vance", "Martin Ashcroft"]]]);
  });

  test.each([
    ["Gunnar Halvorsen", "powerplant", "mansion"],
    ["Tessa Vance", "datacenter", "ridgecrest"],
  ] as const)("%s leaves a %s that the player has ruined and bought, and its manager stays", (name, id, house) => {
    const { ctx, sim, state } = councilTown();
    const firm = state.firms[id];
    state.player.money = 1e9;
    state.own.debts[id] = { face: firm.debt, paid: 0, day: 9, interest: 0 };
    firm.cash = 0;
    // Checks each step by itself, so a refused operation fails here and not as a puzzling result
    // further down.
    for (const op of ["callDebt", "buyBank"] as const) expect(sim.ownerOp(op, { id }).ok).toBe(true);
    villainsDaily(ctx);
    expect(state.villains.list.find((villain) => villain.name === name)?.gone).toBe(true);
    expect([firm.closed, firm.ceo, state.econ[house]?.status]).toEqual([false, firm.mgr, "forsale"]);
    expect(state.renames).toEqual([[name, firm.mgr]]);
  });

  test("Halvorsen holds out until a rival to his plant stands", () => {
    const { ctx, state, table, vote } = councilTown();
    for (const id of ["coal_export_ban", "clean_air", "wind_farm"]) vote(table(id), 7);
    // Both statuses run in order on one state: a wind farm still being built leaves Halvorsen in
    // place, and only the finished one removes him.
    const gone = (["building", "built"] as const).map((status) => {
      state.projects.wind_farm.status = status;
      villainsDaily(ctx);
      return state.villains.list[0].gone;
    });
    expect([gone, state.econ.mansion.status]).toEqual([[false, true], "forsale"]);
    // A villain who is gone must no longer weigh on any vote.
    expect(villainPull(state, state.gov.council[0], table("carbon_tax"))).toBe(0);
  });
});
