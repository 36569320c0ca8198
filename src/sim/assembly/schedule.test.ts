// @runs unbundled
// The order of the steps and of their draws is behaviour. Whoever changes it on purpose pins it anew here.
import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { expect, test, vi } from "vitest";
import { testTown } from "./test-town";

// Nature and the rest are hashed apart, so a failure tells which half moved. A section that is new
// in the save falls to the town's hash.
test("ten days of seed 1 come out as they always did", () => {
  const { sim } = testTown();
  sim.step(240);
  const { grids, atm, weather, hydro, eco, wildlife, trees, ...town } = sim.serialize();
  // The hash is taken over JSON text, so it also changes when the same values are written with
  // their keys in another order.
  const hashOf = (records: unknown) => createHash("sha256").update(JSON.stringify(records)).digest("hex").slice(0, 16);
  expect(hashOf([grids, atm, weather, hydro, eco, wildlife, trees]), "nature").toMatchInlineSnapshot(
    `"6bbc44376ce9f1e4"`,
  );
  expect(hashOf(town), "the town").toMatchInlineSnapshot(`"c703f8aea938b58c"`);
});

test("the tick that reaches midnight runs every step, in this order", async () => {
  const { ctx, setClock } = testTown();
  const ran: string[] = [];
  const ended = { [Symbol.iterator]: () => ({ next: () => ({ done: true, value: {} }) }) };
  const source = readFileSync(new URL("schedule.ts", import.meta.url), "utf8");
  // The paths are read from the schedule's own imports, so a new step is recorded without a change
  // here. Type imports do not match, and kernel modules stay real, which is why collectDebt is
  // missing from the list below.
  for (const [, names, path] of source.matchAll(/^import \{([^}]+)\} from "((?!.*kernel).+)";/gm)) {
    // What ends at once passes for every answer that the schedule reads, and for steps that can pause.
    const recorder = (name: string) => [name, () => ran.push(name) && ended];
    vi.doMock(path, () => Object.fromEntries(names.trim().split(/,\s*/).map(recorder)));
  }
  // The schedule may already be cached with its real steps, and doMock only reaches imports that
  // come after it. So the cache is emptied and the schedule loaded anew.
  vi.resetModules();
  const { runTick } = await import("./schedule");
  // One tick before the midnight that begins day 2.
  setClock(1, 23.75);
  expect([...runTick(ctx, null)].length).toBeGreaterThan(0);

  // The fakes for postNews and postDailyContracts are never called: the trade posts end at once,
  // and the hour is 0, not 6.
  expect(ran).toEqual(
    `weatherStep airStep hydroStep fireStep snowStep weatherCondition
    citizensTick runSimTrucks syncFreight advanceRegionalContracts
    closeWeatherDay ecologyDaily wildlifeDaily fisheryDaily runHuntDay announceFair runWildDay seaTourismDaily airDaily
    powerDaily takeFloodShock closeRomanceDay closeFamilyDay expireSupper regionalDaily localMarketDaily citizensDaily
    payFarmhands lotFirmsDaily trashDaily runLocalEconomyDay econDaily peopleDaily closeNewspaperDay firmsDaily
    closeTradeDay takeTradePosts runOwnerDay closeMarketDay closePoliticsDay villainsDaily mineDaily growthDaily
    treesDaily contractsDaily sendStrandedHome tellOfLostFamily rollOverStats rollOverFarmDay updateStats recordStatsHistory dailyNews
    powerHourly mineHourly spawnOreAndLogTrucks firmsHourly inspectPolluters politicsHourly civicHourly villainsHourly
    judgeFair runQuestsHour markWeatherMoments updateStats tournamentHour hourlyNews mealsAndActivity`.split(/\s+/),
  );
});
