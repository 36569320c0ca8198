/*
 * Drives supper through the simulation's talk and serving calls, from the invitation to the close
 * of the day. The cases fix which evening is chosen, what may stand in its way, and how the
 * guest's warmth ends up. Most set the clock first, because the hour of asking decides the day.
 * The agenda test works on the state directly instead, so that it can try each adult resident in
 * turn.
 */
import { describe, expect, it } from "vitest";
import { finish } from "../../../core/steps";
import { isAdult, isResident } from "../../common/citizens-state";
import { talkingTown } from "../../talk/test-talk";
import { hire } from "../citizens/jobs";
import { planCitizenDays } from "../days/plan-day";
import { supperLines } from "./supper-lines";

/**
 * Starts on day 1 with a relation of 0.6, above the 0.55 that the invitation needs, and leaves
 * June already asked.
 */
function juneInvited(hour = 12) {
  const town = talkingTown();
  town.setClock(1, hour);
  const june = town.suitor("june", 0.6);
  town.sim.talkTopic(june.id, "sup:ask");
  return { ...town, june };
}

describe("a supper", () => {
  // Two hours' notice before 18.5 makes 16.5 the limit, and asking exactly then is already too
  // late for today.
  it.each([
    [16.25, 1],
    [16.5, 2],
  ])("agreed at %d h is on day %d, and the guest comes", (hour, day) => {
    const { sim, june } = juneInvited(hour);
    expect(sim.supper?.day).toBe(day);
    // The plan exists, but she is not at the farmhouse yet, so there is nobody to serve.
    expect(sim.serveSupper(june.id, "bread")).toBeNull();
    // Runs to 19.5 on the day of the supper: 3.25 hours from 16.25 on day 1, or 27 hours from 16.5
    // to day 2.
    sim.step((day - 1) * 24 + 19.5 - hour);
    expect(sim.canServeSupper(june.id)).toBe(true);
    expect(sim.talk(june.id)).toMatchObject({ serve: true, topics: [] });
  });

  it("is tomorrow for a guest who could not be there in time", () => {
    const { sim, regular, setClock, suitor } = talkingTown();
    setClock(1, 16.25);
    suitor("june", 0.6);
    // At this same hour June could come today in the test above; from here the way takes longer
    // than the 2.25 hours left.
    sim.talkTopic(Object.assign(regular("june"), { locationId: "sh_h500" }).id, "sup:ask");
    expect(sim.supper?.day).toBe(2);
  });

  // A guest of 39 turns 40 tomorrow, so tomorrow's party is checked against the age they will
  // have. In the last case today is too late and tomorrow is taken, which leaves no day to offer.
  it.each([
    ["today at noon", 1, 12, 2],
    ["tomorrow, at noon", 2, 12, 1],
    ["tomorrow, in the evening", 2, 17, undefined],
  ])("is not on the evening of the guest's own birthday party: %s", (_, party, hour, day) => {
    const { sim, stranger, setClock } = talkingTown();
    setClock(1, hour);
    const guest = stranger();
    // Their id sets the birthday. On that of a round age there is a party.
    Object.assign(guest, { id: 2800 - party, age: party === 1 ? 40 : 39, relation: 0.6 });
    sim.talkTopic(guest.id, "sup:ask");
    expect(sim.supper?.day).toBe(day);
  });

  it("keeps its place in the guest's day, whoever else asks for them, and after a change of jobs", () => {
    const { ctx, state, setClock } = talkingTown();
    setClock(2);
    state.gov.nextElectionDay = 2;
    const supper = { day: 2, at: 18.5, len: 1.5, place: "farmhouse", served: null, prize: false };
    for (const guest of state.citizens.filter((citizen) => isResident(citizen) && isAdult(citizen))) {
      state.supper = { ...supper, cid: guest.id };
      finish(planCitizenDays(ctx));
      const start = guest.agenda.findIndex(({ activity }) => activity === "supper");
      // Supper ends at 24 + 18.5 + 1.5 = 44 on the running clock. The name is compared with itself
      // so that a failure shows whose day went wrong.
      expect([guest.name, guest.agenda[start + 1]?.t]).toEqual([guest.name, 44]);
      const toSupper = guest.agenda[start];
      hire(ctx, guest, "factory");
      expect(guest.agenda).toEqual([toSupper, { t: 44, dest: guest.homeId, state: "home" }]);
    }
  });

  it("is declined while another guest is expected, and on the day of a date", () => {
    const { sim, state, suitor, june } = juneInvited();
    const nell = suitor("nell", 0.6);
    expect(sim.talkTopic(nell.id, "sup:ask").lines[0]).toContain("June");
    expect(sim.supper?.cid).toBe(june.id);
    // A pending supper is checked before a date, so it must go for the second refusal to be
    // reached.
    state.supper = null;
    sim.talkTopic(nell.id, "rom:ask");
    expect([sim.talkTopic(nell.id, "sup:ask").lines, sim.supper]).toEqual([[supperLines.hasDate], null]);
  });

  // The word "constructor" is a property name that plain objects inherit; it must score as an
  // ordinary raw item, 0.03.
  it.each([
    ["apple_pie", true, 0.17, 2],
    ["pancakes", false, 0.11, 1],
    ["bread", false, 0.08, 1],
    ["potato", true, 0.06, 1],
    ["constructor", false, 0.03, 1],
  ])("of %s (prize: %s) gains %d, once", (item, prize, gain, lines) => {
    const { sim, june, put, setClock, closeDay } = juneInvited();
    setClock(1, 20.25);
    put(june, "farmhouse");
    expect(sim.serveSupper(june.id, item, { prize })?.lines).toHaveLength(lines);
    expect(sim.serveSupper(june.id, item)).toBeNull();
    // Closing the day also shows that a guest who was fed loses no warmth when the supper is
    // cleared.
    closeDay(2);
    expect([june.relation, sim.supper]).toEqual([expect.closeTo(0.6 + gain), null]);
  });

  // The missed supper costs 0.1, from 0.6 to 0.5, but a guest in hospital could not have come and
  // keeps their 0.6.
  it.each([
    ["home", 0.5],
    ["hospital", 0.6],
  ] as const)("that is not served leaves a guest in state %s at %d", (state, relation) => {
    const { sim, june, closeDay } = juneInvited();
    june.state = state;
    closeDay(2);
    expect([june.relation, sim.supper]).toEqual([expect.closeTo(relation), null]);
  });
});
