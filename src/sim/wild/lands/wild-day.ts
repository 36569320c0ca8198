// A day in the wild lands, from the ridge down to the beach. Each step reads what the ones before it left.

import { clamp01 } from "../../../core/math";
import { houseSaleDay } from "../../economy/events/grand-houses";
import type { SimContext } from "../../kernel/context";
import { proposePlots } from "../plots/propose-plots";
import { proposeWilderness } from "../plots/wilderness";
import { beaverDay } from "./beavers";
import { marshDay, ridgeAnimalsDay } from "./big-animals";
import { oldMineDay } from "./old-mine";
import { mountainVisitorsDay, tamarackDay, whatIsBuilt } from "./tamarack";
import { turtleDay } from "./turtles";
import { wildHash } from "./wild-rules";

export function runWildDay(ctx: SimContext): void {
  const built = whatIsBuilt(ctx.S);
  tamarackDay(ctx, built);
  ridgeAnimalsDay(ctx, built);
  marshDay(ctx);
  beaverDay(ctx);
  turtleDay(ctx);
  mountainVisitorsDay(ctx, built);
  oldMineDay(ctx);
  drawGoatTags(ctx);
  proposeWilderness(ctx);
  proposePlots(ctx);
  const { ridgecrest } = ctx.S.econ;
  if (ridgecrest && ridgecrest.status !== "sold")
    houseSaleDay(ctx, "ridgecrest", ridgecrest, "Ridgecrest", "the Ridgecrest estate");
}

/** The seed settles each year's draw, so that reloading wins nothing. */
function drawGoatTags(ctx: SimContext): void {
  const { player: papers, goats } = ctx.S.wild;
  const { year, day } = ctx.time();
  if (papers.goatApp !== year || papers.goatDrawn === year || day <= papers.goatAppDay) return;
  papers.goatDrawn = year;
  const won = wildHash(ctx.S, year, "goatdraw", "p") < 0.3 + 0.15 * clamp01(goats - 0.8);
  if (won) papers.goatTag = year;
  ctx.emit("wild", { kind: "draw", won });
}
