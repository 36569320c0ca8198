// Choosing the rod, the tackle and the cast bait, by the journal's buttons or by the T and Y keys.

import { rodKeys } from "../../core/fish/gear";
import { isTackleId, tackleDefs } from "../../core/fish/tackle";
import { isOneOf } from "../../core/json";
import { finiteOr, pickWrapped } from "../../core/math";
import { type Angler, isCounted } from "./angler";
import { firstFitting, fitsRod, fittingTackle, isStockedBait } from "./journal";

/**
 * Changes what the journal says is in hand: the rod, the selected tackle and the cast bait. Each
 * change first passes `mayChange`, which shows the refusal text while tackle is locked; adding
 * stock with `giveBait` has no such gate, so a catch can hand out bait at once.
 */
export const reelInForTackle = "Reel in first to change tackle.";
export const reelInForRod = "Reel in first to switch rods.";

export function giveBait(angler: Angler, id: string, n: number): void {
  if (!isTackleId(id)) return;
  angler.J.tackle[id] = angler.stock(id) + finiteOr(n);
  angler.game.starter.note("bait");
}

/** Whether it suits the rod is asked at the cast. */
export function equipTackle(angler: Angler, id: string): boolean {
  // The id is checked before the stock is read. An unknown id and an empty stock both answer false
  // without a message.
  if (!mayChange(angler, reelInForTackle) || !isTackleId(id) || angler.stock(id) === 0) return false;
  angler.J.sel = id;
  return true;
}

export function equipRod(angler: Angler, id: string): boolean {
  const { J } = angler;
  if (!mayChange(angler, reelInForRod) || !isOneOf(rodKeys, id) || !J.rods[id]) return false;
  J.rod = id;
  // `J.rod` must be set by now, because `firstFitting` reads it. Tackle that suits the new rod
  // stays selected. If nothing in stock fits, the old choice stays too: a bait remains selected on
  // a fly rod when there are no flies.
  if (!J.sel || !fitsRod(J.sel, id)) J.sel = firstFitting(J) ?? J.sel;
  return true;
}

export function selectCastBait(angler: Angler, id: string): boolean {
  if (!mayChange(angler, "Reel in first to change cast bait.")) return false;
  if (!isTackleId(id) || !isStockedBait(angler.J, id)) return false;
  angler.J.castBait = id;
  return true;
}

export function cycleTackle(angler: Angler): void {
  if (!mayChange(angler, reelInForTackle)) return;
  const { J } = angler;
  const candidates = fittingTackle(J);
  if (candidates.length === 0) {
    return angler.msg(
      angler.rod.flies
        ? "No flies. Buy some in your journal (J), Tackle tab."
        : "No bait or lures. Buy some in your journal (J).",
    );
  }
  // Selected tackle that is not among the candidates has index -1, so the step lands on 0, the
  // first. From the last of three, index 3 wraps round to 0.
  const next = pickWrapped(candidates, J.sel ? candidates.indexOf(J.sel) + 1 : 0);
  J.sel = next;
  angler.msg(tackleDefs[next].label + (isCounted(next) ? ` (${angler.stock(next)})` : ""), 2.5, true);
  angler.sfx("reel");
}

export function cycleRod(angler: Angler): void {
  if (!mayChange(angler, reelInForRod)) return;
  const owned = rodKeys.filter((id) => angler.J.rods[id]);
  if (owned.length === 0) return;
  equipRod(angler, pickWrapped(owned, owned.indexOf(angler.J.rod) + 1));
  angler.msg(`${angler.rod.label}: ${angler.rod.desc}`, 2.5, true);
  angler.sfx("reel");
}

function mayChange(angler: Angler, refusal: string): boolean {
  if (!angler.canChangeTackle) angler.msg(refusal);
  return angler.canChangeTackle;
}
