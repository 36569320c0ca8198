// How council seats change hands. A councillor who is out of step with the town tends to lose, and one who stays
// drifts toward it.

import type { Councillor, Government, SeatChange } from "../../../api/politics";
import { clamp, roundTo } from "../../../core/math";
import { daysBetweenElections } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { syncCouncillor } from "../civic/ties";
import { mayorDirection } from "../council/town-figures";
import { villainSeatTarget } from "../villains/influence";
import { challengerNames } from "./election-tables";

/** Where the voters want their council. A party whose mayor has lost them loses seats as well, whoever follows. */
export function councilTide(gov: Government, lean: number): number {
  return 1.3 * lean + 3 * (gov.approval - 0.5) * mayorDirection(gov);
}

/** Odd and even seats take turns. `bought` are the changes that the data centre paid for. */
export function contestSeats(ctx: SimContext, tide: number): { changes: SeatChange[]; bought: SeatChange[] } {
  const { gov } = ctx.S;
  const parity = Math.round(ctx.time().day / daysBetweenElections) % 2;
  const changes: SeatChange[] = [];
  const bought: SeatChange[] = [];
  for (const councillor of gov.council) {
    if (councillor.isPlayer || councillor.seat % 2 !== parity) continue;
    const ward = clamp(tide + 0.3 * ctx.rngE.gauss(), -1, 1);
    const outOfStep = Math.abs(councillor.leaning - clamp(tide, -1, 1)) > 0.5;
    const targeted = villainSeatTarget(ctx, councillor);
    if ((outOfStep && ctx.rngE.chance(0.6)) || ctx.rngE.chance(0.15 + targeted)) {
      const leaning = roundTo(targeted > 0 ? clamp(ward + 0.3, -1, 1) : ward, 2);
      const change = handOver(councillor, ctx.rngE.pick(unseatedNames(gov)), leaning);
      changes.push(change);
      if (targeted > 0) bought.push(change);
    } else {
      councillor.leaning = clamp(0.5 * (councillor.leaning + ward), -1, 1);
    }
  }
  return { changes, bought };
}

/** The player stands against the councillor who stands for least. Null when the bid fails. */
export function bidForSeat(ctx: SimContext, lean: number): SeatChange | null {
  const { gov, player } = ctx.S;
  if (!ctx.rngE.chance(clamp(0.2 + player.reputation / 120 + 0.15 * Math.abs(lean), 0.05, 0.92))) return null;
  const mildest = gov.council
    .filter((councillor) => !councillor.isPlayer)
    .reduce((best, next) => (Math.abs(next.leaning) < Math.abs(best.leaning) ? next : best));
  return handOver(mildest, player.name, 0, true);
}

export function vacateMayorsSeat(gov: Government): void {
  const isMayors = ({ isPlayer, name }: Councillor) => (gov.mayorParty === "player" ? isPlayer : name === gov.mayor);
  const seat = gov.council.find(isMayors);
  if (seat) handOver(seat, unseatedNames(gov)[0], 0);
}

function unseatedNames({ council, mayor }: Government): string[] {
  return challengerNames.filter((name) => name !== mayor && !council.some((councillor) => councillor.name === name));
}

function handOver(seat: Councillor, name: string, leaning: number, isPlayer = false): SeatChange {
  const change = { from: seat.name, to: name, leaning };
  Object.assign(seat, { name, leaning, isPlayer });
  syncCouncillor(seat);
  return change;
}
