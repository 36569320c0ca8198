// The town simulation: founding it, a day of a five-year town by subject, and its save.

import { meanOf, totalOf } from "../../src/core/math";
import { daysPerYear, hoursPerDay } from "../../src/core/time";
import { type Figure, median, timed } from "./figures";
import { oldTownSave } from "./old-town";
import { createPageSim } from "./page-sim";
import { shareByFunction } from "./sampling";

/** Each subject's milliseconds a day, and its steps in the schedule. */
// biome-ignore format: table
const subjects: [name: string, budget: number, steps: string][] = [
  ["weather, air, lake and land", 30, "environmentStep closeWeatherDay ecologyDaily wildlifeDaily airDaily treesDaily"],
  ["power, firms, market and statistics", 2, "powerHourly powerDaily firmsHourly firmsDaily closeMarketDay postDailyContracts contractsDaily updateStats rollOverStats recordStatsHistory"],
  ["regional trade and larders", 1.5, "syncFreight advanceRegionalContracts regionalDaily localMarketDaily buyStaples eatFromLarder takeStapleRevenue closeTradeDay"],
  ["growth, lots and farmhands", 2, "growthDaily lotFirmsDaily payFarmhands"],
  ["local firms, events and ownership", 2, "spawnOreAndLogTrucks runLocalEconomyDay econDaily runOwnerDay"],
  ["coast, waste, mine and fishery", 2, "runSimTrucks mineHourly mineDaily trashDaily seaTourismDaily fisheryDaily tournamentHour"],
  ["the citizens' days", 15, "citizensTick mealsAndActivity citizensDaily sendStrandedHome"],
  ["births, deaths and the fair", 2, "peopleDaily markWeatherMoments announceFair judgeFair"],
  ["romance, family and suppers", 0.3, "closeRomanceDay closeFamilyDay expireSupper"],
  ["the press", 1, "hourlyNews dailyNews closeNewspaperDay"],
  ["the council", 1, "politicsHourly closePoliticsDay"],
  ["campaigns and industrialists", 1, "inspectPolluters civicHourly villainsHourly villainsDaily"],
  ["hunting and wild lands", 0.2, "runHuntDay runWildDay"],
  ["the regulars' stories", 0.1, "runQuestsHour"],
];

export async function measure(): Promise<Figure[]> {
  const founding = timed(() => createPageSim({ seed: 1 }));
  const newTownBytes = JSON.stringify(createPageSim({ seed: 1 }).serialize()).length;
  const sim = createPageSim({ state: oldTownSave() });

  // A whole year, so that dry days, storms and summer afternoons all count.
  const yearOfDays = () => Array.from({ length: daysPerYear }, () => timed(() => sim.step(hoursPerDay)));
  const days = yearOfDays();
  const day = median(days);
  const shares = await shareByFunction(new Set(subjects.flatMap(([, , steps]) => steps.split(" "))), yearOfDays);
  const perDay = (steps: string) => meanOf(days) * totalOf(steps.split(" ").map((step) => shares.get(step) ?? 0));

  let text = "";
  const saving = median(Array.from({ length: 5 }, () => timed(() => (text = JSON.stringify(sim.serialize())))));
  const loading = timed(() => createPageSim({ state: text }));
  return [
    { name: "founding a town", value: founding, unit: "ms" },
    { name: `a day of a five-year town (${sim.stats.population} residents)`, value: day, unit: "ms", budget: 60 },
    ...subjects.map(([name, budget, steps]) => ({ name: `  ${name}`, value: perDay(steps), unit: "ms", budget })),
    { name: "a new town's save", value: newTownBytes / 1000, unit: "kB" },
    { name: "its save after seven years", value: text.length / 1000, unit: "kB" },
    { name: "saving it", value: saving, unit: "ms" },
    { name: "loading it", value: loading, unit: "ms" },
  ];
}
