// The slow news of the air and the woods: thresholds crossed for the first time, and the scientist's weekly column.

import { counted, percent } from "../../../../core/text";
import { cast } from "../../../common/names";
import type { SimContext } from "../../../kernel/context";
import type { SimState } from "../../../kernel/state";
import { publish } from "../article";
import type { MilestoneName } from "../news-state";
import { pickLine } from "../pick-line";
import { oneDecimal, whole } from "../wording";
import type { Copy } from "../writers/writer";

interface Milestone {
  name: MilestoneName;
  /** In the order in which they are reached. */
  thresholds: readonly number[];
  reached(state: SimState, threshold: number): boolean;
  report(ctx: SimContext, threshold: number): Copy;
}

const milestones: readonly Milestone[] = [
  {
    name: "co2",
    thresholds: [430, 450, 475, 500, 550, 600, 700, 800, 1000],
    reached: ({ atm }, ppm) => atm.bg.co2 >= ppm,
    report: ({ S: { atm } }, ppm) => ({
      severity: ppm >= 500 ? 2 : 1,
      headline: `CO2 in the air passes ${ppm} ppm`,
      body: [
        `The valley's monitor reads ${oneDecimal(atm.bg.co2)} ppm of carbon dioxide, against 420 when records began.`,
        `"${carbonRemark(ppm)}," said ${cast.scientist.name}.`,
        `Warming so far is ${oneDecimal(atm.bg.dT)}°C.`,
      ],
    }),
  },
  {
    name: "o2",
    thresholds: [20.7, 20.5, 20.2, 20, 19.8, 19.5, 19, 18.5],
    reached: ({ atm }, level) => atm.bg.o2 <= level,
    report: ({ S: { atm } }, level) => ({
      severity: level <= 20 ? 3 : 2,
      headline: `Oxygen falls below ${level}%`,
      body: [
        `The air now holds ${atm.bg.o2.toFixed(2)}% oxygen, where 20.9% is normal.`,
        level <= 19.5 && "People who live or work near the industrial park report that they tire easily.",
      ],
    }),
  },
  {
    name: "ch4",
    thresholds: [2, 2.2, 2.5, 3, 4],
    reached: ({ atm }, ppm) => atm.bg.ch4 >= ppm,
    report: ({ S: { atm } }, ppm) => ({
      severity: 1,
      headline: `Methane reaches ${ppm} ppm`,
      body: [
        `Methane in the air has risen to ${atm.bg.ch4.toFixed(2)} ppm, from 1.9 in the first records.`,
        `It comes from ${atm.bg.permafrost > 0.05 ? "livestock, wetlands and thawing permafrost" : "livestock and wetlands"}.`,
      ],
    }),
  },
  {
    name: "dT",
    thresholds: [0.5, 1, 1.5, 2, 3, 4],
    reached: ({ atm }, warming) => atm.bg.dT >= warming,
    report: ({ S: { atm } }, warming) => ({
      severity: warming >= 2 ? 3 : 2,
      headline: `The region has warmed by ${warming}°C`,
      body: [
        `Temperatures now run ${oneDecimal(atm.bg.dT)}°C above those of the first records.`,
        "Expect hotter summers, thirstier fields and a lower lake.",
      ],
    }),
  },
  {
    name: "forest",
    thresholds: [0.95, 0.9, 0.8, 0.7, 0.6, 0.5],
    reached: ({ eco }, cover) => eco.forestRatio <= cover,
    report: (ctx) => ({
      severity: 2,
      headline: `Valley's forest shrinks to ${percent(ctx.S.eco.forestRatio)} of what it was`,
      body: [
        `The latest survey finds ${percent(1 - ctx.S.eco.forestRatio)} of the valley's woodland gone.`,
        ctx.hasLaw("logging_lease") && "Cutting goes on under the north woods timber lease.",
      ],
    }),
  },
];

/** Of several thresholds crossed at once, only the furthest is told. */
export function watchMilestones(ctx: SimContext): void {
  const told = ctx.S.newsState.milestones;
  for (const { name, thresholds, reached, report } of milestones) {
    const furthest = thresholds.findLastIndex((threshold) => reached(ctx.S, threshold));
    if (furthest <= (told[name] ?? -1)) continue;
    told[name] = furthest;
    publish(ctx, { ...report(ctx, thresholds[furthest]), category: "environment" });
  }
}

export function weeklyAirColumn(ctx: SimContext): void {
  const { stats, atm, firms } = ctx.S;
  const { co2, o2, dT, W: worldEmissions } = atm.bg;
  const localCO2 = atm.emisYesterday.co2t;
  const plantShare = localCO2 > 0 ? firms.powerplant.emissions.co2 / localCO2 : 0;
  const smogDays = stats.smogDays14 > 0 ? counted(stats.smogDays14, "smog day") : "no smog days";
  publish(ctx, {
    category: "environment",
    severity: 0,
    key: "science",
    cooldown: 5,
    headline: `${cast.scientist.name}: ${pickLine(ctx, ["What we breathed this week", "The air, by the numbers", "Notes from the clinic roof"])}`,
    body: [
      `The week's air averaged AQI ${whole(stats.townAQI7)} in town and ${whole(stats.farmAQI7)} at the farm, and the last two weeks had ${smogDays}.`,
      `Local industry gave off ${counted(Math.round(localCO2), "tonne")} of CO2 yesterday, ${percent(plantShare)} of it from the coal plant.`,
      `The background stands at ${oneDecimal(co2)} ppm of CO2 and ${o2.toFixed(2)}% oxygen, with ${oneDecimal(dT)}°C of warming.`,
      worldEmissions > 1.3 && "The world's emissions are climbing, and we breathe those too.",
      worldEmissions < 0.95 && "The world's emissions are falling, which I had not expected to live to write.",
    ],
  });
}

function carbonRemark(ppm: number): string {
  if (ppm >= 550) return "No human being has ever breathed this air before, and I have run out of calm ways to say so";
  return ppm >= 475
    ? "This is no longer a forecast, it is our weather"
    : "It is a small number, and it only goes one way";
}
