// Whom the newspaper backs for mayor. A firm's paper follows the money; any other weighs how close a candidate
// stands to the town against how able they are.

import type { Candidate } from "../../../api/politics";
import type { SimContext } from "../../kernel/context";

export function ledgerEndorsement({ S: state }: SimContext, candidates: readonly Candidate[]): Candidate | null {
  const { ledger, stats } = state;
  if (ledger.status !== "open") return null;
  const firmOwned = ledger.owner !== "independent" && ledger.owner !== "player";
  const misfit = ({ lean, competence }: Candidate) => Math.abs(lean - stats.avgLeaning) - 0.5 * competence;
  const ranked = firmOwned
    ? candidates.filter(({ party }) => party === "growth").sort((a, b) => b.chest - a.chest)
    : [...candidates].sort((a, b) => misfit(a) - misfit(b));
  return ranked[0] ?? null;
}
