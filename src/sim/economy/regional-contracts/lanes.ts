// The two roads out of the valley, as the player's loads find them. Those loads have first claim on the carriers.

import type { ContractFailure, ContractShipment, TradeTown } from "../../../api/trade";
import type { SimContext } from "../../kernel/context";
import { textOr } from "../../kernel/saved-cleaning";
import type { SimState } from "../../kernel/state";
import { isContractTown, isLiveShipment, laneReasonLength } from "./contracts-state";

const deepSnowCm = 20;
/** mm an hour, from which a storm system stops the trucks even before it thunders. */
const stormRainRate = 2;

/** Why no contract truck moves between the valley and a town now. */
export function laneBlockCause(state: SimState, town: TradeTown): string | null {
  const lane = state.regionalContracts.lanes[town];
  if (lane.blocked) return lane.reason || "route_closed";
  if (state.regional.nodes[town].closed) return "town_closed";
  const { snowCm, condition, sys, rainRate } = state.weather;
  if (snowCm >= deepSnowCm) return "deep_snow";
  return condition === "storm" || (sys.type === "storm" && rainRate > stormRainRate) ? "storm" : null;
}

/** Whether a contract load that could leave waits for this carrier. However late it came, it goes before freight. */
export function carrierReserved(state: SimState, carrierId: string, now: number): boolean {
  const waits = (shipment: ContractShipment) =>
    !shipment.picked && isLiveShipment(shipment) && shipment.carrierId === carrierId;
  return state.regionalContracts.orders.some(
    ({ closed, deadlineAt, nodeId, shipments }) =>
      !closed && deadlineAt > now && shipments.some(waits) && laneBlockCause(state, nodeId) === null,
  );
}

export function setRouteBlock(
  ctx: SimContext,
  town: unknown,
  blocked: unknown,
  reason?: unknown,
): { ok: true } | ContractFailure {
  if (!isContractTown(town) || typeof blocked !== "boolean") return { ok: false, reason: "bad_route" };
  const text = textOr(reason, "route_closed").slice(0, laneReasonLength);
  ctx.S.regionalContracts.lanes[town] = { blocked, reason: blocked ? text : "" };
  return { ok: true };
}
