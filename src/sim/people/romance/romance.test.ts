/*
 * Plays courtships through a whole simulated town, from the first question to a break-up or a
 * death. Each case takes a fresh `talkingTown`, sets a suitor's relation, stage or dates, acts
 * through the talk topics, and then moves the clock or closes days to see what follows. The
 * numbers sit on the edges of the rules, so a shifted threshold or a changed order of steps shows
 * up here. Results are read from the citizens, the player's money and the events.
 */
import { describe, expect, it } from "vitest";
import { markGone } from "../../common/citizens-state";
import { talkingTown } from "../../talk/test-talk";
import { sendToGathering } from "../citizens/punctuality";
import { suitorLines } from "../regulars/suitor-lines";
import { onDateNow } from "./date-times";
import { romanceLines } from "./romance-lines";

describe("asking a regular out", () => {
  it("is offered from 0.45, accepted from 0.55, and refused while there is a rival", () => {
    const { sim, suitor, topicIds } = talkingTown();
    // Just under the 0.45 of the offer. The next two values, 0.54 and 0.55, lie on either side of
    // the yes.
    const june = suitor("june", 0.44);
    expect(topicIds(june)).not.toContain("rom:ask");
    june.relation = 0.54;
    sim.talkTopic(june.id, "rom:ask");
    // The early question costs 0.02 and plans nothing.
    expect([june.relation, june.rom.date]).toEqual([expect.closeTo(0.52), null]);

    june.relation = 0.55;
    // June is warm enough now, so the name in her answer shows that Eli alone holds her back.
    const eli = suitor("eli", 0.6, { stage: "dating" });
    expect(sim.talkTopic(june.id, "rom:ask").lines[0]).toContain("Eli");
    eli.rom.stage = "friends";
    sim.talkTopic(june.id, "rom:ask");
    expect(june.rom.date).toEqual({ day: 1, at: 20.5, len: 1.5, place: "restaurant", kind: "dinner", met: false });
    // A planned date that is still to come takes the question off the menu.
    expect(topicIds(june)).not.toContain("rom:ask");
  });

  // biome-ignore format: table
  it.each([
    ["june", 18.75, 0, false, "Tonight at 8:30, at the Copper Kettle"],
    ["june", 19, 0, false, "Tomorrow evening at 8:30, at the Copper Kettle"],
    ["iris", 4, 0, false, "Today at 5:45 in the morning, at the lakeshore"],
    ["eli", 4, 0, true, "Tomorrow at 5:30 in the morning, at the lakeshore"],
    ["eli", 12, 1, true, "Tonight at 7, at the rink on the lake"],
    ["nell", 12, 0, true, "Tonight at 7, at the rink on the lake"],
  ] as const)("%s at %d h, after %d dates and with ice %s, agrees on: %s", (key, hour, dates, ice, when) => {
    // The hours lie on the edge of the notice. A dinner at 20.5 needs the question before 19, so
    // 18.75 gets tonight and 19 gets tomorrow. At 4, Iris can still make 5.75, but Eli's 5.5 is
    // just out of reach. Eli skates because one date is behind him, and Nell skates with none,
    // because hers is a walk.
    const { sim, state, suitor, setClock } = talkingTown();
    setClock(2, hour);
    Object.assign(state.fishery, { ice });
    // A storm would close the rink in spite of the ice.
    state.weather.condition = "clear";
    expect(sim.talkTopic(suitor(key, 0.6, { dates }).id, "rom:ask").lines[1]).toContain(when);
  });

  it("brings each of the seven to the place of their date within its hours, whoever else calls", () => {
    const { sim, ctx, state, suitor } = talkingTown();
    const seven = (["june", "nell", "iris", "sunny", "eli", "theo", "wren"] as const).map((key) => suitor(key, 0.6));
    for (const { id } of seven) sim.talkTopic(id, "rom:ask");
    // The rival call: a meeting from 18 on the evening of June's dinner, which must not keep her
    // from it.
    sendToGathering(state, seven[0], 18, "townhall", "council meeting");
    const quartersThere = seven.map(() => 0);
    // Runs on to 8 in the morning of day 2, so that dates before breakfast have their hours too.
    while (sim.time.totalHours < 32) {
      sim.step(0.25);
      // Asks the same question as the talk does, so a quarter counts when the player could really
      // have met them.
      for (const [index, each] of seven.entries()) if (onDateNow(ctx, each)) quartersThere[index]++;
    }
    // The smallest count is tested, so a single regular who stays away, or barely looks in, fails
    // the case.
    expect(Math.min(...quartersThere)).toBeGreaterThanOrEqual(3);
  });
});

describe("a date", () => {
  it("counts once, and its dinner may leave the money below zero without any debt", () => {
    const { sim, state, suitor, put, setClock, events } = talkingTown();
    const june = suitor("june", 0.6);
    sim.talkTopic(june.id, "rom:ask");
    setClock(1, 20.5);
    // The clock alone does not make it a date. June has to be at the place as well.
    put(june, "restaurant");
    state.player.money = 10;
    // Shows that the index reaches the bill: 46 × 1.5 = 69.
    state.market.foodIndex = 1.5;
    expect(sim.talk(june.id)?.lines).toEqual([suitorLines.june?.dates[0], expect.stringContaining("$69")]);
    // Talks again within the same date. The checks below would show two dates and a second bill if
    // it counted.
    sim.talk(june.id);
    expect(june.rom).toMatchObject({ stage: "dating", dates: 1 });
    expect(june.relation).toBeCloseTo(0.71);
    // 10 − 69 = −59. The shortfall stays in the money and is not turned into a loan.
    expect(state.player).toMatchObject({ money: -59, debt: 0 });
    expect(state.firms.restaurant.acc.rev["dinner for two"]).toBe(69);
    expect(events.at(-1)).toMatchObject({ kind: "date", n: 1, bill: 69 });
  });

  it("that is missed hurts, and is brought up for two days", () => {
    const { sim, suitor, closeDay, setClock, heard } = talkingTown();
    const nell = suitor("nell", 0.6);
    sim.talkTopic(nell.id, "rom:ask");
    closeDay(2);
    // 0.6 − 0.12 = 0.48, and the date is cleared along with the blame.
    expect([nell.relation, nell.rom.date, heard().at(-1)]).toEqual([expect.closeTo(0.48), null, "stood_up"]);
    const reproaches = romanceLines.reproaches("the river path");
    // The date was missed on day 1, so days 2 and 3 bring it up and day 4 does not.
    const reproached = [2, 3, 4].map((day) => {
      setClock(day, 12);
      return sim.talk(nell.id)?.lines.some((line) => reproaches.includes(line));
    });
    expect(reproached).toEqual([true, true, false]);
  });
});

it("blames nobody for what a stay in the clinic has called off", () => {
  const { sim, ctx, state, suitor, closeDay, heard } = talkingTown();
  const [nell, june] = [suitor("nell", 0.6), suitor("june", 0.6)];
  sim.talkTopic(nell.id, "rom:ask");
  sim.talkTopic(june.id, "sup:ask");
  // Each has something different planned, Nell a date and June a supper, and the clinic has to
  // call off both.
  for (const patient of [nell, june]) ctx.onHospital(patient);
  closeDay(2);
  // Nell's date is gone before midnight looks for missed ones, so nothing is taken from her
  // warmth.
  expect([nell.relation, june.relation, nell.rom.date, state.supper]).toEqual([0.6, 0.6, null, null]);
  expect(heard().slice(-2)).toEqual(["called_off", "called_off"]);
});

describe("a partner", () => {
  function livingWith(key: "theo" | "wren") {
    const town = talkingTown();
    // Exactly what a yes to moving in takes. A little less of either is refused in the case below.
    const partner = town.suitor(key, 0.9, { stage: "dating", dates: 4 });
    // Read before the question, since moving in replaces the address.
    const oldHome = partner.homeId;
    town.sim.talkTopic(partner.id, "rom:move");
    return { ...town, partner, oldHome };
  }

  it.each([
    [0.89, 4],
    [0.9, 3],
  ])("does not move in at a relation of %d after %d dates", (relation, dates) => {
    // Each row misses one of the two marks by a single step while the other is met.
    const { sim, suitor } = talkingTown();
    sim.talkTopic(suitor("theo", relation, { stage: "dating", dates }).id, "rom:move");
    expect(sim.partner).toBeNull();
  });

  it("makes the trip to the farm, pays in a share of the wage, and goes back after a break-up", () => {
    const { sim, state, partner, oldHome, closeDay, heard } = livingWith("wren");
    expect(sim.partner).toEqual({ id: partner.id, name: "Wren Vezeze" });
    // Long enough for the packing and the trip, so the address and the actual location can both be
    // checked.
    sim.step(16);
    expect(partner).toMatchObject({ homeId: "farmhouse", locationId: "farmhouse" });
    const { money } = state.player;
    const share = Math.round(partner.wage * 0.4);
    for (const day of [7, 8, 9]) closeDay(day);
    // Day 8 starts a new week. All three shares reached the player, but the week's sum holds those
    // of days 8 and 9.
    expect([state.player.money - money, state.regulars.sharedWeek]).toEqual([3 * share, 2 * share]);
    sim.talkTopic(partner.id, "rom:end");
    // The wage stops being the farm's concern here: the partner is cleared, the old address is
    // back, and the move is announced before the split.
    expect([sim.partner, partner.homeId, heard().slice(-2)]).toEqual([null, oldHome, ["moved_out", "split"]]);
  });

  it("leaves when neglected for long, as a date gives up", () => {
    const { sim, partner, oldHome, suitor, closeDay, heard } = livingWith("theo");
    const eli = suitor("eli", 0.37, { stage: "dating" });
    // One night's loss of 0.02 brings this below the 0.3 at which a partner leaves.
    partner.relation = 0.31;
    closeDay(5);
    // Four days unseen are still forgiven. The fifth, on closing day 6, is not.
    expect(sim.partner).not.toBeNull();
    closeDay(6);
    // Eli has lost nothing yet, for a date puts up with six days where a partner puts up with
    // four.
    expect([sim.partner, partner.homeId, eli.relation]).toEqual([null, oldHome, 0.37]);
    closeDay(8);
    // On the seventh day 0.37 drops to 0.345, under the 0.35 that keeps a courtship going.
    expect([eli.rom.stage, heard().at(-1)]).toEqual(["friends", "cooled"]);
  });

  it("who has died is no rival and pays nothing", () => {
    const { sim, state, partner, suitor, closeDay } = livingWith("theo");
    partner.deceased = true;
    markGone(partner, 1);
    const june = suitor("june", 0.6);
    sim.talkTopic(june.id, "rom:ask");
    // No day has been closed since the death, so June's yes shows that the partner stops counting
    // at once, not from midnight on.
    expect([sim.partner, june.rom.date?.kind]).toEqual([null, "dinner"]);
    const { money } = state.player;
    closeDay(2);
    // Midnight clears the stored id, and no share of the wage is paid for that night.
    expect([state.regulars.partner, state.player.money]).toEqual([null, money]);
  });
});

it("changes nothing for a topic that is not on offer", () => {
  const { sim, suitor, stranger, someone, snapshot, events } = talkingTown();
  const child = someone(({ age }) => age < 18);
  // As warm as can be, so that age is what keeps the topics away.
  child.relation = 1;
  // June and Nell stay under the 0.45 of the offer, and Nell's five dates must not make up for it.
  const listeners = [suitor("june", 0.4), suitor("nell", 0.44, { dates: 5 }), stranger(), child];
  const topics = ["rom:ask", "rom:move", "rom:day", "rom:skate", "rom:end", "rom:", "sup:ask"];
  const before = snapshot();
  for (const { id } of listeners) {
    // The topics are sent directly, past the menu, as a stale or made-up choice would be.
    for (const topic of [...topics, "fam:propose", "fam:plans", "fam:ido", "fam:kids", "fam:baby"])
      sim.talkTopic(id, topic);
  }
  // Compares the whole snapshot and the events, so even a small loss of warmth or a stray
  // announcement would fail it.
  expect([snapshot(), events]).toEqual([before, []]);
});
