// The trucks that the pit and the mill send out in their working hours.

import type { Point } from "../../../core/geometry";
import { pathLength } from "../../../core/geometry";
import { clamp } from "../../../core/math";
import { mineralPit } from "../../../core/valley/layout";
import { roadNodePoint } from "../../../core/valley/roads";
import { roadRoute } from "../../../core/valley/routing";
import type { SimContext } from "../../kernel/context";
import { addSimTruck } from "../mine/trucks";

/** With more than this on the roads, the loads wait. */
const mostTrucks = 70;
const oreLoadTonnes = 30;
const pitWorkHours = 14;

/**
 * Meant to be called once an hour, as the shares below are hourly.
 */
export function spawnOreAndLogTrucks(ctx: SimContext): void {
  const { trucks, firms, westridge: pit, logging } = ctx.S;
  const { hour } = ctx.time();
  if (trucks.length > mostTrucks) return;
  const exit = roadNodePoint("east_exit");
  if (!firms.westridge.closed && hour >= 6 && hour < 6 + pitWorkHours) {
    // At 160 tonnes a day each hour adds 0.38 of a load, and a truck leaves when the sum reaches
    // 1. The remainder stays in truckAcc for the next hour or day.
    for (pit.truckAcc += pit.outputTPD / oreLoadTonnes / pitWorkHours; pit.truckAcc >= 1; pit.truckAcc--) {
      // The draw comes before the check for closure, so a closed maker does not shift later draws.
      const forLumen = ctx.rngE.chance(0.6) && !firms.lumen.closed;
      sendTruck(ctx, "ore", mineralPit.gate, forLumen ? firms.lumen.door : exit);
    }
  }
  // Eleven hours count, 7 to 17. At 11 trees a day the chance is one half in each.
  if (!firms.lumbermill.closed && hour >= 7 && hour <= 17 && ctx.rngE.chance(logging.perDay / 22)) {
    sendTruck(ctx, "logs", firms.lumbermill.door, ctx.buildingLots().at(0)?.door ?? exit);
  }
}

function sendTruck(ctx: SimContext, kind: "ore" | "logs", from: Readonly<Point>, to: Readonly<Point>): void {
  const route = roadRoute(...from, ...to);
  // A route of 210 gives 0.75; the limits are met at 63 and 483.
  addSimTruck(ctx, { kind, route, loaded: true }, clamp(0.25 + pathLength(route) / 420, 0.4, 1.4));
}
