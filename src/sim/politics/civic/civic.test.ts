/*
 * Plays the civic campaign in small test towns and checks what it leaves behind: stages, bills,
 * pledges, trust, promises, money and the words of the replies. The first test lets the simulation
 * run hour by hour, while most others set a stage or a counter directly and move the clock by
 * hand. Moving the clock is kept apart from the work of the hour, so those tests call
 * `civicHourly`, `checkPromises` or `inspectPolluters` themselves afterwards. The council town
 * starts on day 10, and the expected days are counted from there.
 */
import { describe, expect, test } from "vitest";
import { goodsCatalog } from "../../../core/items/goods";
import { roundTo } from "../../../core/math";
import { testTown } from "../../assembly/test-town";
import { councilSeats } from "../../common/government";
import { rollOverFarmDay } from "../../farm/farm-report";
import { enactLaw } from "../council/laws";
import { challengerNames } from "../elections/election-tables";
import { councilTown } from "../test-council";
import { civicView } from "./civic-view";
import { civicHourly } from "./clean-air-campaign";
import { fillerReply } from "./councillor-lines";
import { inspectPolluters } from "./inspections";
import { measureOrder } from "./measures";
import { councillorProfile, councillorProfiles, genericFavours } from "./profiles";
import { checkPromises } from "./promises";

/** The Clean Air Ordinance has just been filed. */
function lobbyTown() {
  const town = councilTown();
  // Setting the stage by hand skips the wait and the visit, so that filing is possible at once.
  town.state.civic.stage = "townhall";
  town.sim.civicTopic("fischer", "file");
  // The town starts with no bills, so the first one is the measure just filed.
  const [bill] = town.gov.bills;
  // Topics are written with "#" where the bill's number goes, as in "arg:#:jobs"; only the first
  // "#" is replaced.
  const say = (seat: number, topic: string) => town.sim.civicTopic(`seat:${seat}`, topic.replace("#", `${bill.num}`));
  // Seats count from 1 and the council's array from 0, so seat 1 is `council[0]`.
  return { ...town, bill, say, seat: (seat: number) => town.gov.council[seat - 1] };
}

describe("the campaign", () => {
  test("from the knock at the door to a law, by arguments alone", () => {
    const { sim } = testTown();
    const events: string[] = [];
    sim.on("civic", (event) => {
      // The council votes on other bills too, and each raises a "vote" event. Only the vote on the
      // campaign's own measure is kept, or the expected list would depend on unrelated business.
      if (event.kind !== "vote" || event.measure) events.push(`${event.kind} ${sim.time.hour}`);
    });
    // Fifty hours bring a new town to day 3 at 8 o'clock, two days after the start, when the
    // visitor is at the farm.
    sim.step(50);
    expect([sim.time.day, sim.civic.fischer]).toEqual([3, "farm"]);
    sim.civicTopic("fischer", "yes");
    sim.civicTopic("fischer", "file");
    // Each pass is one day: every councillor hears one argument, then 24 hours go by. The loop
    // ends when the vote has taken the stage out of "lobby".
    while (sim.civic.stage === "lobby") {
      for (const { seat, name } of sim.civic.members) {
        const offered = sim.civicTopic(`seat:${seat}`, `case:${sim.civic.measure?.num}`).topics ?? [];
        expect(new Set(offered.map(({ id }) => id)).size).toBe(4);
        // Of the four arguments offered, the one that ends in the councillor's own motive is
        // chosen. If it were missing, the empty topic below would change nothing and the vote
        // would show it.
        const right = offered.find(({ id }) => id.endsWith(`:${councillorProfile(name).motive}`));
        sim.civicTopic(`seat:${seat}`, right?.id ?? "");
      }
      sim.step(24);
    }
    // "vote" and "won" share hour 18 because the campaign's hourly work runs after the council's.
    expect(events).toEqual(["visit 8", "accepted 8", "filed 8", "vote 18", "won 18"]);
    expect(sim.gov.laws.map(({ id }) => id)).toContain("clean_air");
  });

  test("the guide holds the visit back, and an unanswered visitor goes home", () => {
    const { ctx, sim, state, setClock } = councilTown();
    const stageAt = (day: number, hour: number) => {
      setClock(day, hour);
      civicHourly(ctx);
      return state.civic.stage;
    };
    // This asks for an introduction without saying that it is finished, so the visitor stays away
    // at an hour that would otherwise do.
    sim.civicIntro();
    expect(stageAt(10, 9)).toBe("wait");
    sim.civicIntro(true);
    // The finished introduction sets the visit day to 10, but 18 o'clock is too late to call, so
    // she comes on day 11. She leaves at 18 o'clock once the day is past 10 + 3: day 13 is not,
    // day 14 is. The next visit is then set for 14 + 4, which is why day 17 is still "wait" and
    // day 18 is "visit".
    const stages = [stageAt(10, 18), stageAt(11, 8), stageAt(13, 18), stageAt(14, 18), stageAt(17, 9), stageAt(18, 8)];
    expect(stages).toEqual(["wait", "visit", "visit", "wait", "wait", "visit"]);
  });

  test("the paper announces a measure with the day on which it is really voted", () => {
    const { sim, gov, state, fixDraws } = councilTown();
    fixDraws(0);
    state.civic.stage = "townhall";
    sim.civicTopic("fischer", "file");
    // Filing on day 10 leaves five days for lobbying, hence day 15. The paper must name the same
    // day, so the date has to be settled before the bill is announced.
    expect(gov.bills[0].voteDay).toBe(15);
    expect(sim.news.at(-1)?.body).toContain("The vote is on day 15.");
  });

  test("the campaign ends when the council has seen to the remaining measures itself", () => {
    const { ctx, sim, state } = councilTown();
    state.civic.stage = "next";
    // With every measure already law there is nothing left to file, so the scientist offers no
    // topics and the stage becomes "done" without another vote.
    for (const id of measureOrder) enactLaw(ctx, id);
    expect(sim.civicTalk("fischer")?.topics).toEqual([]);
    expect(sim.civic.stage).toBe("done");
  });

  test("a word given on one bill holds, whatever else is filed or asked for", () => {
    const { sim, state, gov, table } = councilTown();
    const [bound, free] = gov.council;
    const ask = { num: table("price_cap").num, dir: 1, pts: 0, pledged: true };
    // The councillor gets a copy, so that the comparison at the end would notice a change made to
    // the ask in place.
    bound.ask = { ...ask };
    state.civic.stage = "townhall";
    sim.civicTopic("fischer", "file");
    // The price cap was tabled first, which makes the campaign's measure the second bill.
    const measure = gov.bills[1].num;
    const reply = sim.civicTopic("seat:1", `ask:${measure}:1`);
    // Filing skips the bound councillor and opens an ask with the free one. Asking the bound one
    // directly changes nothing either; the reply names the bill that holds the pledge.
    expect([bound.ask, free.ask?.num, reply.lines[0]]).toEqual([ask, measure, expect.stringContaining("Price Cap")]);
  });

  test("the doctor keeps her mornings for her patients, and comes to the hall even when all is won", () => {
    const { ctx, state, setClock } = councilTown();
    const placesIn = (stage: typeof state.civic.stage) =>
      [12, 13, 18, 19].map((hour) => {
        // The stage is set anew for each hour, so no earlier step can influence the place that is
        // read.
        state.civic.stage = stage;
        setClock(10, hour);
        return civicView(ctx).fischer;
      });
    for (const stage of ["townhall", "lobby", "done"] as const) {
      // She is in from 13 to 18 o'clock, both included; 12 and 19 lie just outside. The second
      // argument names the stage if a check fails.
      expect(placesIn(stage), stage).toEqual([null, "hall", "hall", null]);
    }
  });

  test("a measure that was won and is gone is won again", () => {
    const { sim, state } = councilTown();
    // The measure is on the list of those won, but no law stands behind it. What counts for the
    // next step is the law, not the list.
    Object.assign(state.civic, { stage: "next", won: ["clean_air"] });
    expect(sim.civicTalk("fischer")?.lines).toEqual([expect.stringContaining("Clean Air Ordinance is gone again")]);
    sim.civicTopic("fischer", "file");
    expect(sim.civic).toMatchObject({ stage: "lobby", measure: { id: "clean_air" } });
  });

  test("a lost measure may be filed again once it has rested", () => {
    const { ctx, state, bill, vote, setClock } = lobbyTown();
    // Three votes for leave four against in a council of seven, so the bill fails and the next
    // hourly step moves the campaign to "regroup".
    vote(bill, 3);
    civicHourly(ctx);
    expect([civicView(ctx).goal, state.civic.lostVotes]).toEqual([
      "Clean Air Ordinance lost · try again from day 30",
      [3, 4],
    ]);
    // Day 30 itself is enough, because the cooldown is compared with "at or before today".
    setClock(30);
    civicHourly(ctx);
    expect(state.civic.stage).toBe("again");
  });

  test("an argument counts once a day, a wrong one costs trust, and turning round loses the points", () => {
    const { say, seat, setClock } = lobbyTown();
    say(1, "arg:#:jobs");
    say(1, "arg:#:jobs");
    setClock(11);
    say(1, "arg:#:lake");
    // The first "jobs" earns 0.5 and its repeat on the same day nothing. On the next day "lake" is
    // the wrong argument: the points stay at 0.5 and trust pays for it. Trust is rounded to keep
    // floating-point noise out of the comparison.
    expect([seat(1).ask?.pts, roundTo(seat(1).trust, 2)]).toEqual([0.5, 0.3]);
    say(1, "ask:#:-1");
    expect(seat(1).ask).toMatchObject({ dir: -1, pts: 0, pledged: true });
  });

  test("nonsense changes nothing", () => {
    const { sim, say, seat } = lobbyTown();
    // The favour is opened before the snapshot, so that asking for it again below has nothing left
    // to change.
    say(2, "favour");
    // It is day 10, so this councillor has no favour to ask before tomorrow.
    seat(3).favNext = 11;
    const before = JSON.stringify(sim.serialize());
    // "constructor" is a name that every plain object inherits, so it would slip through a lookup
    // that does not check for own keys. NaN and 0 are no directions for a vote, and there is no
    // seat 8.
    const replies = [
      ...["ask:#:0", "ask:#:NaN", "arg:#:constructor", "dance:#", "favour", ""].map((topic) => say(2, topic)),
      say(3, "favour"),
      ...["nobody", "seat:8", "fischer", "clerk"].map((who) => sim.civicTopic(who, "yes")),
    ];
    expect(new Set(replies.map(({ lines }) => lines.join()))).toEqual(new Set(fillerReply().lines));
    // In turn: no gift at all, a quantity left out, a negative quantity, and a fish whose weight
    // is not a number.
    const gifts = [undefined, { item: "planks" }, { item: "planks", qty: -3 }, { fish: { species: "perch", w: NaN } }];
    for (const gift of gifts) expect(sim.civicGive("seat:2", gift).refused).toBe(true);
    expect(sim.civicGive("seat:9", { item: "milk", qty: 1 }).refused).toBe(true);
    expect(sim.actions.do("speak:price_cap:for").message).toBe("That action is not available right now.");
    expect(JSON.stringify(sim.serialize())).toBe(before);
  });
});

describe("favours and promises", () => {
  test("everybody who may be seated has a favour of their own, for goods that exist", () => {
    const favours = [...councilSeats.map(([name]) => name), ...challengerNames].map(
      (name) => councillorProfiles[name].fav,
    );
    // Two people sharing a reason would make the set smaller than 22; adding or removing somebody
    // who may be seated means changing the number.
    expect(new Set(favours.map(({ why }) => why)).size).toBe(22);
    // A favour may list several goods, name one, or ask for none, and the last adds nothing to the
    // list.
    const items = [...favours, ...genericFavours].flatMap(({ item, items }) => items ?? item ?? []);
    expect(items.filter((item) => !goodsCatalog[item])).toEqual([]);
  });

  test("a favour of trees counts those planted since the asking, and is owed to the player", () => {
    const { ctx, sim, gov, state } = councilTown();
    const [councillor] = gov.council;
    // The favour follows from the councillor's name, so the name must be set before asking.
    councillor.name = "Nora Blake";
    state.eco.playerTrees = 50;
    sim.civicTopic("seat:1", "favour");
    const owedAt = (trees: number) => {
      state.eco.playerTrees = trees;
      civicHourly(ctx);
      return councillor.owed;
    };
    // Fifty trees stood before the asking, so the tenth new one, at 60, settles the favour; 59 is
    // one short. At 80 the debt is still 0.6, so it is not paid twice. No bill is being lobbied
    // for here, so it is kept in `owed` rather than added to an ask.
    expect([59, 60, 80].map(owedAt)).toEqual([0, 0.6, 0.6]);
  });

  test("a favour is delivered in parts; anything else is a gift, and one a day is enough", () => {
    const { sim, say, seat } = lobbyTown();
    say(1, "favour");
    const venison = (qty: number) => sim.civicGive("seat:1", { item: "venison", qty }).done;
    // Three are wanted: two leave the favour open and the third completes it. That brings 0.6
    // points on the open ask, and the next favour may come five days later, on day 15.
    expect([venison(2), venison(1), seat(1).ask?.pts, seat(1).favNext]).toEqual([false, true, 0.6, 15]);

    say(3, "favour");
    const walleye = (w: number) => sim.civicGive("seat:3", { fish: { species: "walleye", w } });
    // At 2.9 the fish is too light for the favour and is taken as the day's gift, so a second one
    // is refused. One of 3 still completes the favour, which the limit on gifts does not touch.
    const replies = [walleye(2.9), walleye(2.9), walleye(3)].map(({ done, refused }) => [done, refused]);
    expect(replies).toEqual([
      [undefined, undefined],
      [undefined, true],
      [true, undefined],
    ]);
  });

  test.each([
    ["before the promise", 1, 0, "open"],
    ["in the last hour of the day", 0, 1, "broken"],
  ])("a fire %s", (_, before, after, status) => {
    const { ctx, state, say, setClock } = lobbyTown();
    state.farmToday.burns = before;
    // The promise must come between the two counts: burns from earlier in the day are part of its
    // base, and only later ones can break it.
    say(3, "promise:#");
    state.farmToday.burns += after;
    // Closing the farm's day before the check moves today's count on, so this shows that a fire in
    // the last hour is not lost with it.
    rollOverFarmDay(state);
    setClock(11);
    checkPromises(ctx);
    expect(state.civic.promises[0].status).toBe(status);
  });

  test("promises end kept, broken or void, and a broken one undoes the pledge", () => {
    const { ctx, state, say, seat, setClock } = lobbyTown();
    // The order matters, because the statuses below are listed as the promises were made: seats 5,
    // 6, 4, 2 and 7.
    for (const number of [5, 6, 4, 2, 7]) say(number, "promise:#");
    expect(seat(6).ask?.pledged).toBe(true);
    state.farmToday.cut++;
    state.player.openDays = 1;
    state.player.soldUnits = (state.player.soldUnits ?? 0) + 29;
    // Another person now sits in seat 7, so the promise made to the former holder ends as void.
    seat(7).name = "Raj Patel";
    const statusesOn = (day: number) => {
      setClock(day);
      checkPromises(ctx);
      return state.civic.promises.map(({ status }) => status).join();
    };
    // On day 17 some promises are settled ahead of their last day; those still open are decided on
    // day 18, one kept and one broken. The broken promise to seat 6 withdraws the pledge and
    // leaves 0.6 points against the player.
    expect(statusesOn(17)).toBe("open,broken,kept,open,void");
    expect(seat(6).ask).toMatchObject({ pledged: false, pts: -0.6 });
    expect(statusesOn(18)).toBe("kept,broken,kept,broken,void");
  });
});

describe("civic actions", () => {
  // A missing or unreadable amount counts as 100, anything too small is raised to 25, and cents
  // are dropped. The player has 250, so 251 is refused and nothing is paid.
  test.each([
    [undefined, 100],
    [NaN, 100],
    [-5, 25],
    [99.9, 99],
    [251, 0],
  ])("funding with %f costs %i", (amount, dollars) => {
    const { sim, bill } = lobbyTown();
    expect(sim.actions.do("fund:clean_air:against", amount).ok).toBe(dollars > 0);
    // Money spent against a bill is entered as a negative sum under the player; a refused payment
    // leaves no entry.
    expect([sim.player.money, bill.lobby.You]).toEqual([250 - dollars, dollars ? -dollars : undefined]);
  });

  // Reputation 20 is the ordinary threshold and 35 the one after a defeat. The last two rows
  // differ only in the day: two days after the vote is too soon, six is enough.
  test.each([
    [19, 12, "Needs reputation 20"],
    [34, 16, "Recently voted down; needs reputation 35 to force a new vote"],
    [35, 12, "Voted down 2 day(s) ago; the clerk won't table it again yet"],
    [35, 16, "Your petition gathered 104 signatures."],
  ])("a petition at reputation %i on day %i, for what failed on day 10", (reputation, day, message) => {
    const { sim, table, vote, setClock } = councilTown();
    vote(table("price_cap"), 0);
    sim.player.reputation = reputation;
    setClock(day);
    expect(sim.actions.do("petition:price_cap").message).toContain(message);
  });

  test("a petition may end a lease that the council has only just granted", () => {
    const { sim, table, vote } = councilTown();
    sim.player.reputation = 20;
    vote(table("logging_lease"), 7);
    // Reputation 20 is enough, since ending the lease is a different bill from the one just voted
    // on; neither the waiting time nor the higher threshold applies.
    expect(sim.actions.do("petition:end_logging").message).toContain("Your petition gathered");
  });

  test("the clerk's refusals are sentences", () => {
    const { sim, state, setClock } = lobbyTown();
    // The first speech uses up the turn, so the same request below meets the waiting time.
    sim.civicTopic("clerk", "act:speak:clean_air:for");
    const refusals = ["speak:clean_air:for", "petition:price_cap"].map(
      (id) => sim.civicTopic("clerk", `act:${id}`).lines[0],
    );
    // The clerk rewords the action's own message: "Needs reputation 20" becomes a full sentence.
    expect(refusals).toEqual(["You spoke on this recently. Come back in 20 hours.", "You need a reputation of 20."]);

    Object.assign(sim.player, { reputation: 60, money: 100 });
    state.gov.council[0].isPlayer = true;
    setClock(20);
    expect(sim.civicTopic("clerk", "ballot").lines).toEqual(["Not just yet. The filing fee is $500."]);
    sim.player.money = 500;
    sim.actions.do("run_for_mayor");
    expect(sim.civicTopic("clerk", "ballot").lines).toEqual(["You are on the ballot."]);
  });

  test("a mayor moves a tax a point at a time, within the law", () => {
    const { sim, gov, makePlayerMayor, setClock } = councilTown();
    makePlayerMayor();
    gov.taxRate = 0.13;
    const raise = () => sim.actions.do("mayor:tax:up").message;
    // The second attempt fails and must leave no trace: the shock of -0.03 below is that of a
    // single rise.
    expect([raise(), raise()]).toEqual(["The income tax is now 14%.", "Tax changes cooling down (3 days)"]);
    expect(gov.approvalShock).toBeCloseTo(-0.03, 6);
    // Three days later the waiting time is over, so the refusal now comes from the limit: 14% is
    // as high as the tax goes.
    setClock(13, 18);
    expect(raise()).toBe("At the legal limit");
  });

  // The two draws lie on either side of the inspector's chance of finding something: 0.46 brings a
  // fine and the higher reputation, 0.48 no fine and the lower.
  test.each([
    [0.46, 35_244, 13],
    [0.48, undefined, 9],
  ])("an inspector at an unfitted plant under the clean-air law, drawing %f", (draw, fine, reputation) => {
    const { ctx, sim, state, fixDraws, setClock } = councilTown();
    enactLaw(ctx, "clean_air");
    state.grids.aqiDay.fill(90);
    fixDraws(draw);
    sim.civicTopic("clerk", "act:complaint:powerplant");
    // The inspection falls due on one of the days after the complaint, so the check is run for
    // each of them in turn.
    for (const day of [11, 12, 13]) {
      setClock(day);
      inspectPolluters(ctx);
    }
    expect([state.firms.powerplant.finesToday, sim.player.reputation]).toEqual([fine, reputation]);
  });
});
