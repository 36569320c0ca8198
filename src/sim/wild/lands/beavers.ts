// The beavers and their dam. Storms and the player break it; the beavers patch it, as long as there are enough of them.

import { clamp, clamp01 } from "../../../core/math";
import { seasons } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { postNews } from "../../politics/news/post-news";
import { huntStore } from "../hunting/hunt-rules";
import { damHolds } from "../wild-state";
import { growToward, stormyNight, wildHash } from "./wild-rules";

/** What one block of the dam is of the whole, and what a healthy colony mends in a day. */
const damPiece = 0.12;

export function beaverDay(ctx: SimContext): void {
  const { wild } = ctx.S;
  const { beaver } = wild;
  const { day, season } = ctx.time();
  const trapped = huntStore(ctx.S) ? 0.0008 : 0;
  wild.beavers = clamp(growToward(wild.beavers, season <= seasons.summer ? 0.02 : 0, 1) - trapped, 0.03, 1.3);

  const wasUp = beaver.dam >= damHolds;
  if (wasUp && stormyNight(ctx.S) && wildHash(ctx.S, day, "dam", "storm") < 0.35) {
    beaver.dam = 0.25;
    beaver.breachDay = day;
    beaver.breaches++;
    const body =
      "Floodwater tore a gap in the beaver dam below the mountains, and the pond behind it has dropped. The beavers will patch it if they are left alone. The trout that lived there won't all wait.";
    postNews(ctx, "environment", "A storm breaks the beaver dam", body, 1, { key: "dam_break", cooldown: 6 });
  }
  if (wild.beavers >= 0.25) beaver.dam = clamp01(beaver.dam + damPiece * clamp01(wild.beavers / 0.6));
  const isUp = beaver.dam >= damHolds;
  if (isUp && !wasUp) {
    const body = "Fresh sticks and mud across the gap, and the pond is filling again behind it.";
    postNews(ctx, "environment", "The beavers have patched their dam", body, 0, { key: "dam_fix", cooldown: 6 });
  }
  if (isUp !== wasUp) ctx.emit("wild", { kind: "dam", dam: beaver.dam });
}

/** Returns how much of the dam is left. */
export function breakDam(ctx: SimContext, pieces: number): number {
  const { beaver } = ctx.S.wild;
  const wasUp = beaver.dam >= damHolds;
  beaver.dam = clamp01(beaver.dam - damPiece * Math.max(1, pieces));
  if (wasUp && beaver.dam < damHolds) {
    beaver.breachDay = ctx.time().day;
    ctx.emit("wild", { kind: "dam", dam: beaver.dam });
  }
  return beaver.dam;
}
