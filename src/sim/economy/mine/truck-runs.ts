// The trucks' tick: trips end, the mine sends coal to the plant, and landfills and cement works do their rounds.

import { fixedBuilding } from "../../../core/valley/buildings";
import { coalMine } from "../../../core/valley/layout";
import { lotDef } from "../../../core/valley/lots";
import { roadNodePoint } from "../../../core/valley/roads";
import { roadRoute } from "../../../core/valley/routing";
import { isOpenLot } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import { ticksPerHour } from "../../kernel/state";
import { haulDropPoint, isMineShift, mineWorkHours } from "./mine-state";
import { addSimTruck, endTruckTrips } from "./trucks";

/** With more than this on the roads, none sets out. */
const truckLimit = 60;
const deliveryLotIds = ["ng_1", "ng_2", "lg_1", "si_1", "si_2"];
/** From 07:00 to 19:00. */
const deliveryTicks = 12 * ticksPerHour;

export function runSimTrucks(ctx: SimContext): void {
  endTruckTrips(ctx);
  if (ctx.S.trucks.length > truckLimit) return;
  sendHaulTrucks(ctx);
  const { hour } = ctx.time();
  if (hour >= 7 && hour < 19) for (const id of deliveryLotIds) sendDelivery(ctx, id);
}

function sendHaulTrucks(ctx: SimContext): void {
  const { mine, growth } = ctx.S;
  if (mine.status !== "operating" || !isMineShift(mine, ctx.time())) return;
  for (mine.truckAcc += mine.trucksPerDay / (mineWorkHours * ticksPerHour); mine.truckAcc >= 1; mine.truckAcc--) {
    addSimTruck(ctx, { kind: "haul", route: roadRoute(...coalMine.gate, ...haulDropPoint), loaded: true });
    growth.carTripsToday++;
  }
}

function sendDelivery(ctx: SimContext, lotId: string): void {
  const { S: state, rngE } = ctx;
  const { use } = state.growth.lots[lotId];
  if ((use !== "cement" && use !== "landfill") || !isOpenLot(state, lotId)) return;
  const loaded = use === "cement";
  if (!rngE.chance(((loaded ? 10 : 8) / deliveryTicks) * state.firms[lotId].util)) return;
  const { door } = lotDef(lotId);
  const route = loaded
    ? roadRoute(...door, ...roadNodePoint(rngE.chance(0.7) ? "east_exit" : "west_exit"))
    : roadRoute(...fixedBuilding("townhall").door, ...door);
  addSimTruck(ctx, { kind: "delivery", route, loaded, return: false, owner: lotId });
}
