// Money that the game moves itself, beside the market: fees, bonuses and rooms. The player's is held to cents.
import type { SimApi } from "../../api/sim";
import { roundTo } from "../../core/math";

type Books = Pick<SimApi, "player" | "firms">;

export function toCents(dollars: number): number {
  return roundTo(dollars, 2);
}

export function payPlayer({ player }: Books, dollars: number): void {
  player.money = toCents(player.money + dollars);
}

/** The player pays in any case; the firm's books take it where there is such a firm. */
export function payFirm(sim: Books, firmId: string | undefined, label: string, dollars: number): void {
  if (dollars <= 0) return;
  payPlayer(sim, -dollars);
  const revenue = firmId === undefined ? undefined : sim.firms[firmId]?.acc.rev;
  if (revenue) revenue[label] = (revenue[label] ?? 0) + dollars;
}
