// The firm that builds houses and apartment blocks when homes run short.

import type { Firm } from "../../../api/firms";
import type { LotState } from "../../../api/growth";
import { clamp01 } from "../../../core/math";
import { fixedBuilding } from "../../../core/valley/buildings";
import type { LotDef, LotUse } from "../../../core/valley/lot-def";
import { lotDef } from "../../../core/valley/lots";
import { specialSetting } from "../../common/dial-readers";
import { housingStats } from "../../common/housing";
import { isBuildingSite, residentialLotIds } from "../../common/lot-lists";
import { lotsOf } from "../../common/lot-lookups";
import { activateRoad, setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { makeFirm } from "../firms/firm-state";
import { builderFirmId } from "../ownership/ownership-tables";
import { homeLotName } from "./neighbourhoods";

interface BuildPace {
  /** The most sites at once, and the factor on the daily chance of starting one. */
  sites: number;
  chance: number;
}

/** By the owner's dial. */
const buildPaces: Readonly<Record<string, BuildPace | undefined>> = {
  slow: { sites: 1, chance: 0.5 },
  fast: { sites: 3, chance: 1.5 },
};
const normalPace: BuildPace = { sites: 2, chance: 1 };

const blockPlans: Partial<Record<LotUse, Pick<LotState, "buildDays" | "cost">>> = {
  apartment: { buildDays: 12, cost: 720000 },
  complex: { buildDays: 16, cost: 1300000 },
};
const housePlan = { buildDays: 5, cost: 130000 };

/** It starts nothing with less in hand. */
const leastCash = 40000;
/** If it has less, the bank fills its till up to this for the next home. */
const workingCapital = 200000;

export function ensureHomeBuilder(ctx: SimContext): Firm {
  const { firms } = ctx.S;
  if (!firms[builderFirmId]) {
    // biome-ignore format: table
    firms[builderFirmId] = makeFirm(builderFirmId, {
      name: "Crestline Homes", kind: "construction", ceo: "Dana Whitfield", title: "head of Crestline Homes",
      cash: 350000, debt: 150000, jobs: 10, wage: 150, staff: 2, unit: "homes",
      center: [568, 496], door: fixedBuilding("office").door,
    });
    firms[builderFirmId].util = 0;
  }
  return firms[builderFirmId];
}

export function homeBuilderDaily(ctx: SimContext): void {
  const { S: state } = ctx;
  const builder = ensureHomeBuilder(ctx);
  const sites = lotsOf(state, residentialLotIds).filter(isBuildingSite);
  builder.targetStaff = builder.closed ? 0 : Math.min(builder.jobs, 2 + 3 * sites.length);
  builder.door = (sites.length > 0 ? lotDef(sites[0].id) : fixedBuilding("office")).door;
  if (builder.closed || builder.status === "bankrupt") return;

  const pace = buildPaces[specialSetting(builder) ?? "normal"] ?? normalPace;
  if (!homesAreShort(state) || sites.length >= pace.sites) return;
  if (ctx.rngE() > (0.4 + 0.3 * clamp01(state.growth.pressure / 4)) * pace.chance) return;
  // In quiet weeks its till goes into paying off debts, and it must not stand idle for that when homes are short.
  const cash = builder.cash < leastCash ? workingCapital : builder.cash;
  const plan = chooseLot(state, cash);
  if (!plan) return;
  builder.debt += cash - builder.cash;
  builder.cash = cash;
  const [use] = plan.uses;
  activateRoad(ctx, plan.area);
  const site = { use, name: homeLotName(plan.id), ...(blockPlans[use] ?? housePlan) };
  setLotStatus(ctx, plan.id, "approved", { ...site, firmId: builderFirmId, builder: builderFirmId });
}

function homesAreShort(state: SimState): boolean {
  const { pressure, attract } = state.growth;
  const { emptyHouses, aptFree, vacancy } = housingStats(state);
  return pressure > 1.2 || (emptyHouses + aptFree / 2.5 < 1.5 && attract > 0.42) || (vacancy < 0.04 && attract > 0.5);
}

/** A house; a block only when the town is large, the builder rich, and houses will not do. */
function chooseLot({ growth, stats }: SimState, cash: number): LotDef | undefined {
  const empty = residentialLotIds.filter((id) => growth.lots[id].status === "empty").map(lotDef);
  const firstOf = (use: LotUse) => empty.find(({ uses }) => uses[0] === use);
  const house = firstOf("home");
  if (house && growth.pressure <= 4) return house;
  const block = firstOf("apartment");
  if (block) return stats.population > 115 && cash > 150000 ? block : house;
  return stats.population > 150 && cash > 250000 ? (firstOf("complex") ?? house) : house;
}
