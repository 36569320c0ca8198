/*
 * Runs the newspaper through its daily step and checks the results: when building starts, who
 * signs, how advertising and trust move, who buys the paper, and what an owner does to items and
 * endorsements. Most cases begin with townWithPaper, which opens a paper on day 10 and hands back
 * its firm along with the town. They then edit the shared state by hand, and where a day has to
 * pass they move the clock and call closeNewspaperDay again. Spies replace the chance draws, so
 * each outcome is fixed.
 */
import { afterEach, describe, expect, test, vi } from "vitest";
import type { NewsCategory } from "../../../api/news";
import type { SpecialSetting } from "../../../api/ownership";
import type { Candidate, CandidateParty } from "../../../api/politics";
import { testTown } from "../../assembly/test-town";
import { isResident } from "../../common/citizens-state";
import { newsByline } from "./byline";
import { ledgerEndorsement } from "./endorsement";
import { closeNewspaperDay } from "./ledger-day";
import { ledgerLot } from "./news-state";
import { postNews } from "./post-news";

// Puts back the methods the spies replaced, so that a forced draw cannot reach the next test.
afterEach(() => vi.restoreAllMocks());

/** A town whose newspaper opened on day 10. Every chance of the economy comes up. */
function townWithPaper(owner = "independent") {
  const town = testTown();
  const { ctx, state, setClock } = town;
  vi.spyOn(ctx.rngE, "chance").mockReturnValue(true);
  setClock(10);
  // Two runs are needed: with the chance forced, the first starts the building, and the second
  // finds the lot built and opens the paper.
  closeNewspaperDay(ctx);
  state.growth.lots[ledgerLot].status = "built";
  closeNewspaperDay(ctx);
  // Set by hand, without a sale: only the id changes, while ownerName and soldDay stay as the runs
  // left them.
  state.ledger.owner = owner;
  return { ...town, paper: state.firms[ledgerLot] };
}

test.each([
  [5, 130, "none"],
  [6, 119, "none"],
  [6, 120, "building"],
])("on day %i, a town of %i has a paper that is %s", (day, population, status) => {
  const { ctx, state, setClock } = testTown();
  const chance = vi.spyOn(ctx.rngE, "chance").mockReturnValue(true);
  vi.spyOn(ctx, "population").mockReturnValue(population);
  setClock(day);
  closeNewspaperDay(ctx);
  // A town that does not qualify must not even take a draw. Day 5 fails by one day and a
  // population of 119 by one resident, so both expect 0 draws.
  expect([state.ledger.status, chance.mock.calls.length]).toEqual([status, status === "none" ? 0 : 1]);
});

test("the paper signs everything but the weather, until its firm fails", () => {
  const { ctx, sim, paper } = townWithPaper();
  // The names follow the order of the desks in newLedger, so the market item below is signed by
  // the fourth desk and the city item by the last.
  expect(sim.news.at(-1)?.body).toContain("Eli Nguyen, Diego Kowalczyk, Aiko Abara, Boris Weber, Nell Ashby");
  const signed = (category: NewsCategory) => newsByline(ctx, category, "", "", 0);
  expect(signed("market")).toMatchObject({ by: "Boris Weber", paper: "Ledger" });
  expect(signed("city")).toMatchObject({ by: "Nell Ashby", paper: "Ledger" });
  expect(signed("weather")).toEqual({ by: "Sunny Ortega", paper: "KMBK" });
  // The flag alone is enough: no daily run comes between it and the next byline.
  paper.closed = true;
  expect(signed("city")).toEqual({ by: null, paper: "KMBK" });
});

test("what the firms pay for advertising is what the paper earns", () => {
  const { ctx, state, paper } = townWithPaper();
  Object.assign(state.firms.factory, { revenue: 10000, status: "struggling" });
  Object.assign(state.firms.powerplant, { revenue: 900000 });
  state.ledger.subscribers = 1000;
  closeNewspaperDay(ctx);
  const paid = [state.firms.factory, state.firms.powerplant].map(({ acc }) => acc.exp["advertising in the Ledger"]);
  // 16 and 140 add up to the 156 the paper books, so no other firm has paid in and nothing is lost
  // on the way.
  expect([...paid, paper.acc.rev.advertising]).toEqual([16, 140, 156]);
  expect([paper.targetStaff, paper.util, state.ledger.trust]).toEqual([8, 1, 0.752]);
});

test("a failing paper goes to the richest big firm, and back to its staff once nobody trusts it", () => {
  const { ctx, sim, state, setClock, paper } = townWithPaper();
  const ownerOn = (day: number) => {
    setClock(day);
    closeNewspaperDay(ctx);
    return state.ledger.owner;
  };
  paper.cash = 1000;
  // Caps the other firms so that none is rich enough to buy on day 36, although the paper is
  // failing. The minimum leaves the paper's own 1000 alone.
  for (const firm of Object.values(state.firms)) firm.cash = Math.min(firm.cash, 600000);
  expect(ownerOn(36)).toBe("independent");
  state.firms.factory.cash = 700000;
  state.firms.powerplant.cash = 800000;
  // Both calls see the same rich firms, yet only day 36 brings a sale, so the day matters as well
  // as the money. With 800000 against 700000, the power plant wins.
  expect([ownerOn(35), ownerOn(36)]).toEqual(["independent", "powerplant"]);
  expect([paper.cash, paper.debt]).toEqual([131000, 0]);
  expect(state.people.chronicle.at(-1)?.title).toBe("Halvorsen Coal & Power buys The Dazediraz Ledger");
  // The state holds the buyer's id, but the view shows ownerName for any owner except
  // "independent".
  expect(sim.ledger).toMatchObject({ owner: "Halvorsen Coal & Power", independent: false });

  const reader = state.citizens.filter((citizen) => isResident(citizen) && citizen.age >= 18)[0];
  // Starting from 0, the sign alone shows which way the owner's paper moves its readers.
  reader.leaning = 0;
  paper.cash = 19000;
  expect(ownerOn(67)).toBe("powerplant");
  expect(paper.cash).toBe(22000);
  expect(reader.leaning).toBeGreaterThan(0);
  // Day 67 left the owner in place above, so it is the low trust that ends the ownership now. Day
  // 66 shows that low trust still has to wait for the right day.
  state.ledger.trust = 0.29;
  expect([ownerOn(66), ownerOn(67)]).toEqual(["powerplant", "independent"]);
});

describe("an owner's hand", () => {
  // biome-ignore format: table
  test.each<[owner: string, dial: SpecialSetting | null, NewsCategory, headline: string, severity: number, draw: number, printed: number | "buried"]>([
    ["independent", null, "business", "Halvorsen fined", 2, 0, 2],
    ["powerplant", null, "business", "Halvorsen fined", 2, 0.54, "buried"],
    ["powerplant", null, "business", "Halvorsen fined", 2, 0.55, 1],
    ["powerplant", null, "business", "Halvorsen fined", 3, 0, 2],
    ["powerplant", null, "business", "Halvorsen fined", 0, 0.9, 0],
    ["powerplant", null, "business", "Complaint of pollution at Halvorsen", 2, 0, 2],
    ["powerplant", null, "business", "Cafe closes", 2, 0, 2],
    ["factory", null, "environment", "Haze over the farms", 2, 0.29, "buried"],
    ["factory", null, "environment", "Haze over the farms", 2, 0.3, 1],
    ["datacenter", null, "environment", "Haze over the farms", 2, 0, 2],
    ["player", "friendly", "city", "Farmer fined", 1, 0.5, "buried"],
    ["player", "friendly", "city", "Farmer wins", 1, 0, 1],
    ["player", "independent", "city", "Farmer fined", 1, 0, 1],
    ["player", "attack", "business", "Marcus Bell fined", 2, 0, 3],
    ["player", "attack", "business", "Halvorsen fined", 2, 0, 2],
  ])("%s (%s) prints the %s item %j of severity %i, on a draw of %f, as %s", (owner, special, category, headline, severity, draw, printed) => {
    const { ctx, state, paper } = townWithPaper(owner);
    // biome-ignore format: table
    paper.dials = { strategy: "steady", price: "fair", wage: "fair", cut: "half", hire: "jobless", staff: "auto", special, rival: "factory" };
    // A row's draw succeeds when it lies below the chance asked for, so 0 passes any chance above
    // zero. Neighbouring rows close in on the limit: for the power plant's fine, 0.54 buries and
    // 0.55 only softens 2 to 1.
    vi.spyOn(ctx.rngN, "chance").mockImplementation((chance) => draw < chance);
    expect(postNews(ctx, category, headline, "", severity)?.severity ?? "buried").toBe(printed);
    const buried = printed === "buried";
    // postNews also returns null for a cooldown or a full day, so the counter proves that the
    // owner buried the item. An item raised from 2 to 3 counts as neither buried nor softened.
    // Burying costs 0.006 of trust, softening nothing.
    expect(state.ledger).toMatchObject({
      buried: buried ? 1 : 0,
      softened: !buried && printed < severity ? 1 : 0,
      trust: buried ? 0.744 : 0.75,
    });
  });

  test.each([
    ["independent", "Able"],
    ["player", "Able"],
    ["factory", "Rich"],
  ])("a paper owned by %s endorses %s", (owner, name) => {
    const { ctx, state } = townWithPaper(owner);
    state.stats.avgLeaning = 0;
    // biome-ignore format: table
    const candidate = (name: string, party: CandidateParty, lean: number, competence: number, chest: number): Candidate => ({
      name, party, lean, competence, chest, origin: "", spent: 0, endorsements: [], platform: [], incumbent: false,
      isPlayer: false, poll: 0,
    });
    // Simple rules would choose differently: Near is closest to the average leaning of 0, while
    // Able has the most competence and the fullest chest. The factory's choice of Rich therefore
    // cannot come from the chest alone.
    const race = [
      candidate("Near", "growth", 0.1, 0.5, 100),
      candidate("Able", "green", -0.2, 0.75, 9000),
      candidate("Rich", "growth", 0.8, 0.5, 5000),
    ];
    expect(ledgerEndorsement(ctx, race)?.name).toBe(name);
  });
});
