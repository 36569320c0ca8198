// How crafting and cooking count and spend tackle. The fishing journal keeps it, and recipes name it "tackle:<id>".

import { clamp, finiteOr } from "../math";
import { isTackleId, type TackleId } from "./tackle";

export type TackleCounts = Partial<Record<TackleId, number>>;

/** The game, as far as tackle goes. */
interface TackleOwner {
  fishing?: { readonly J?: { readonly tackle: TackleCounts } };
}

export function tackleCount({ fishing }: TackleOwner, item: string): number {
  const id = tackleIdOf(item);
  return (id && fishing?.J?.tackle[id]) ?? 0;
}

/** Takes as many of `wanted` as there are, and tells how many that was. */
export function takeTackle(game: TackleOwner, item: string, wanted: number): number {
  const id = tackleIdOf(item);
  const box = game.fishing?.J?.tackle;
  if (!id || !box) return 0;
  const held = box[id] ?? 0;
  const taken = clamp(finiteOr(wanted), 0, held);
  box[id] = held - taken;
  return taken;
}

function tackleIdOf(item: string): TackleId | null {
  const id = item.replace(/^tackle:/, "");
  return isTackleId(id) ? id : null;
}
