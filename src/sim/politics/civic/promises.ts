// The player's word to a councillor. Each promise watches one count: it must rise far enough, or not at all.

import type { CivicPromise, PromiseType } from "../../../api/civic";
import type { Councillor } from "../../../api/politics";
import { firstWord } from "../../../core/text";
import type { SimContext } from "../../kernel/context";
import { changeReputation } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { daysSince } from "../council/town-figures";
import { townPress } from "../news/byline";
import { councillorProfile } from "./profiles";
import { promiseTypes } from "./promise-table";
import { changeCouncillorTrust, councillors } from "./ties";

/**
 * A reading means little by itself; `judge` compares it with the promise's `base`. Cuts and burns
 * cover today only, while `hire` is the number of hands on the farm now, which can also fall.
 */
export function promiseCounter(state: SimState, type: PromiseType): number {
  const { farmToday, player, farmhands, eco } = state;
  switch (type) {
    case "no_cut":
      return farmToday.cut;
    case "no_burn":
      return farmToday.burns;
    case "no_complaint":
      return player.complaints ?? 0;
    case "sell_local":
      return player.soldUnits ?? 0;
    case "open_day":
      return player.openDays ?? 0;
    case "hire":
      return farmhands.hands.length;
    case "plant":
      return eco.playerTrees;
  }
}

/**
 * Matched by name and not by seat, so a promise to a former councillor doesn't count against
 * whoever takes over the seat.
 */
export function hasOpenPromise(state: SimState, councillor: Councillor): boolean {
  return state.civic.promises.some(({ name, status }) => status === "open" && name === councillor.name);
}

/**
 * Adds a promise without looking for an open one, so a caller that wants one at a time asks
 * `hasOpenPromise` first.
 */
export function makePromise(ctx: SimContext, { name, seat }: Councillor): CivicPromise {
  const { civic } = ctx.S;
  const { day } = ctx.time();
  const type = councillorProfile(name).promise;
  const { ask: text, days } = promiseTypes[type];
  // A hand who already works on the farm counts.
  const base = type === "hire" ? 0 : promiseCounter(ctx.S, type);
  const id = civic.nextPromise++;
  const promise: CivicPromise = { id, name, seat, type, text, from: day, until: day + days, day, base, status: "open" };
  civic.promises.push(promise);
  return promise;
}

export function checkPromises(ctx: SimContext): void {
  const { civic } = ctx.S;
  for (const promise of civic.promises) {
    if (promise.status !== "open") continue;
    // A councillor who no longer sits voids the promise, with neither reward nor penalty.
    const councillor = councillors(ctx.S).find(({ name }) => name === promise.name);
    promise.status = councillor ? judge(ctx, promise) : "void";
    if (councillor && promise.status === "kept") keepPromise(ctx, councillor);
    if (councillor && promise.status === "broken") breakPromise(ctx, councillor, promise);
  }
  // Pruned after the loop, so the array isn't replaced while it is being walked. Open promises
  // stay whatever their number.
  if (civic.promises.length > 30) {
    civic.promises = civic.promises.filter(({ status, until }) => status === "open" || daysSince(ctx, until) < 20);
  }
}

function judge(ctx: SimContext, promise: CivicPromise): "open" | "kept" | "broken" {
  const { day } = ctx.time();
  const { type } = promise;
  if ((type === "no_cut" || type === "no_burn") && promise.day !== day) {
    // These counts start again at midnight, before anybody has looked at yesterday's last hour.
    const yesterday = ctx.S.farmYesterday?.[type === "no_cut" ? "cut" : "burns"] ?? 0;
    // Yesterday is measured against the old base, as cuts made before the promise don't count:
    // with a base of 3, a total of 3 is fine and 4 breaks it. Only then is the base reset to 0;
    // left at 3, today's first cut would give a rise of -2 and go unnoticed.
    if (yesterday > promise.base) return "broken";
    promise.day = day;
    promise.base = 0;
  }

  const { need } = promiseTypes[type];
  const rise = promiseCounter(ctx.S, type) - promise.base;
  // With a `need`, reaching it settles the promise early: 30 sales from a base of 120 is kept at
  // 150. Without one, any rise breaks it, and it is kept only once `until` has passed.
  if (need ? rise >= need : rise > 0) return need ? "kept" : "broken";
  if (day <= promise.until) return "open";
  return need ? "broken" : "kept";
}

function keepPromise(ctx: SimContext, councillor: Councillor): void {
  changeCouncillorTrust(councillor, 0.12);
  changeReputation(ctx.S.player, 1);
  ctx.emit("civic", { kind: "kept", name: councillor.name });
}

function breakPromise(ctx: SimContext, councillor: Councillor, promise: CivicPromise): void {
  const { name, ask } = councillor;
  changeCouncillorTrust(councillor, -0.3);
  if (ask) {
    ask.pledged = false;
    // Points already won are lost, but a grudge is added to: 0.8 becomes -0.6, and -0.2 becomes
    // -0.8.
    ask.pts = Math.min(ask.pts, 0) - 0.6;
  }
  changeReputation(ctx.S.player, -3);
  const body =
    `"I asked for one thing: '${promise.text.replace(/\.$/, "")}'. We shook hands on it," ${name} told ${townPress(ctx.S)}. ` +
    `Council watchers expect ${firstWord(name)} to vote against anything the farmer backs for a while.`;
  ctx.story("mayor_tax", { text: `Councillor ${name}: the farmer broke their word`, body });
  ctx.emit("civic", { kind: "broke", name });
}
