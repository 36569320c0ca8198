// How each rod is drawn.

import type { Rgb } from "../../core/colour";
import { hexToLinear } from "../../core/colour";
import type { RodId } from "../../core/fish/gear";
import type { ReelKind } from "../../models/held/reels";
import type { GripKind } from "../../models/held/rod";

export interface RodLook {
  /** The blank's full length in metres, its colour, and the thickness at its butt, from 0 (thickest) to 7. */
  len: number;
  col: Rgb;
  h0: number;
  grip: GripKind;
  reel?: ReelKind;
  /** The reel's scale. */
  reelS?: number;
  /** The line guides stand on the rod, or hang below it. */
  guides?: "up" | "dn";
  /** It has a cane's joints. */
  node?: true;
  line: Rgb;
}

const paleLine = hexToLinear("#e2e6e0");
export const caneJointColour = hexToLinear("#8a6a3c");

// biome-ignore format: table
export const rodLooks: Readonly<Record<RodId, RodLook>> = {
  cane: { len: 2.4, col: hexToLinear("#c9a86a"), h0: 0, grip: "cane", node: true, line: hexToLinear("#ebe5d2") },
  spinning: { len: 1.9, col: hexToLinear("#2a2e35"), h0: 1, grip: "spinning", reel: "spin", guides: "dn", line: paleLine },
  baitcast: { len: 1.75, col: hexToLinear("#4a2222"), h0: 1, grip: "bait", reel: "bait", guides: "up", line: paleLine },
  fly: { len: 2.5, col: hexToLinear("#4d4030"), h0: 3, grip: "fly", reel: "fly", guides: "dn", line: hexToLinear("#c8d84a") },
  surf: { len: 2.7, col: hexToLinear("#1f3550"), h0: 0, grip: "surf", reel: "spin", reelS: 1.35, guides: "dn", line: paleLine },
  boat: { len: 1.6, col: hexToLinear("#d9d5c8"), h0: 0, grip: "boat", reel: "boat", guides: "up", line: hexToLinear("#5b8a4f") },
};
