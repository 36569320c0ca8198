// The fishery's face to the game: one view, and one operation for everything that an angler does.

import type { FisheryView, FishOps, SimFishery } from "../../../api/fishery";
import { isFreshWater, waterBody, waterOrLake } from "../../../core/fish/waters";
import { clamp, finiteOr, positivePart } from "../../../core/math";
import { timeAt } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { recordOutfallProof } from "../../politics/villains/outfall";
import { recordCatch } from "./catches";
import { buyLicense, buyTackle, checkLicense, sellFish } from "./dealings";
import { signUpForDerby } from "./derby-day";
import { mostStock, soundAmount } from "./fishery-state";
import { activeDerbyView, fisheryView } from "./fishery-view";

type Handlers = {
  [Op in keyof FishOps]: (ctx: SimContext, args: Partial<FishOps[Op]["args"]>) => FishOps[Op]["result"];
};

const handlers: Handlers = {
  catch(ctx, fish) {
    const { species = "", w, kept = false } = fish;
    const proof = fish.outfall && recordOutfallProof(ctx, { species, w: soundAmount(w), kept });
    const result = recordCatch(ctx, fish);
    return proof ? { ...result, proof } : result;
  },
  buy: (ctx, { cost }) => buyTackle(ctx, soundAmount(cost)),
  license: (ctx, { kind }) => buyLicense(ctx, kind),
  warden: (ctx, { salt }) => checkLicense(ctx, salt ? "salt" : "fresh"),
  sell: sellFish,
  register: (ctx, { id = "" }) => signUpForDerby(ctx, id),
  world({ S: { fishery } }, { hasSea }) {
    fishery.hasSea = Boolean(hasSea);
    return { ok: true };
  },
  junk({ S: { hydro } }, { water }) {
    if (isFreshWater(waterOrLake(water))) hydro.trash = positivePart(hydro.trash - 0.006);
    return { ok: true };
  },
  stock({ S: { fishery } }, { water, amount }) {
    const stock = fishery.stock[waterBody[waterOrLake(water)]];
    stock.cold = clamp(stock.cold + finiteOr(amount, 0.2), 0, mostStock);
    return { ok: true };
  },
};

export function makeFisheryApi(ctx: SimContext): SimFishery {
  const read = fisheryReader(ctx);
  return {
    get fishery() {
      return read();
    },
    fish: ctx.views.operation(<Op extends keyof FishOps>(op: Op, args?: FishOps[Op]["args"]): FishOps[Op]["result"] => {
      return Object.hasOwn(handlers, op) ? handlers[op](ctx, args ?? {}) : { ok: false };
    }),
  };
}

/** The view is kept for a tick, but a derby's standings move with every minute of the fine clock. */
function fisheryReader({ S: state, views }: SimContext): () => FisheryView {
  let standingsMinute = 0;
  const kept = views.keep(() => fisheryView(state, timeAt(state.t)));
  return () => {
    const view = kept();
    const minute = Math.floor(state.t * 60 + 1e-6);
    if (view.active && minute !== standingsMinute) view.active = activeDerbyView(state.fishery, timeAt(state.t));
    standingsMinute = minute;
    return view;
  };
}
