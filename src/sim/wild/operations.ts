// The two ways in which the player's hunting and wild doings reach the town. Their arguments come from outside,
// and may be anything.

import type { PickResult } from "../../api/wild";
import { fieldsOf } from "../../core/json";
import { clamp, finiteOr, roundTo } from "../../core/math";
import { moneyText } from "../../core/text";
import type { SimContext } from "../kernel/context";
import { changeReputation } from "../kernel/player";
import { buyHuntGood, buyWildGood } from "./hunting/counter";
import { wardenName } from "./hunting/hunt-rules";
import { isSpecialGame, recordHuntKill, recordSpecialKill } from "./hunting/kills";
import { answerPoacher } from "./hunting/town-poachers";
import { breakDam } from "./lands/beavers";
import { cougarCameLately } from "./lands/wild-rules";

const cropPermitDays = 28;
const orchidFine = 120;

/** Kills of the special game are judged by the wild lands. */
export function huntOp(ctx: SimContext, op: string, args?: unknown) {
  const fields = fieldsOf(args);
  switch (op) {
    case "buy":
      return buyHuntGood(ctx, fields.what, fields.n);
    case "kill":
      return isSpecialGame(fields.animal) ? recordSpecialKill(ctx, fields) : recordHuntKill(ctx, fields);
    case "cropPermit":
      return grantCropPermit(ctx);
    case "poacher":
      return answerPoacher(ctx, fields.cid, fields.choice);
    default:
      return { ok: false };
  }
}

export function wildOp(ctx: SimContext, op: string, args?: unknown) {
  const fields = fieldsOf(args);
  switch (op) {
    case "buy":
      return buyWildGood(ctx, fields.what);
    case "kill":
      return recordSpecialKill(ctx, fields);
    case "cougarPermit":
      return grantCougarPermit(ctx);
    case "pick":
      return pickOrchid(ctx, fields.place);
    case "dam":
      return { ok: true, dam: breakDam(ctx, finiteOr(fields.n, 1)) };
    default:
      return { ok: false };
  }
}

function grantCropPermit(ctx: SimContext): { ok: true; msg?: string } {
  const { player: papers } = ctx.S.hunt;
  const { day } = ctx.time();
  if (day <= papers.cropPermit) return { ok: true };
  papers.cropPermit = day + cropPermitDays;
  return {
    ok: true,
    msg: `${wardenName} has given you a crop-damage permit: for the next ${cropPermitDays} days you can take deer on your own fields without a licence or tag.`,
  };
}

function grantCougarPermit(ctx: SimContext): { ok: boolean; msg: string } {
  const { wild } = ctx.S;
  const { day } = ctx.time();
  if (!cougarCameLately(wild, day)) {
    return { ok: false, msg: "The warden only gives out a cougar permit after a cougar takes livestock." };
  }
  wild.player.cougarPermit = day + 14;
  return { ok: true, msg: `${wardenName} has given you a problem-cougar permit for 14 days. One cat.` };
}

function pickOrchid(ctx: SimContext, place: unknown): PickResult {
  const { wild, player, gov } = ctx.S;
  wild.orchids = clamp(wild.orchids - 0.006, 0.02, 1.2);
  wild.player.orchids++;
  if (place !== "marsh" || !wild.protect.marsh) return { ok: true, legal: true };

  const caught = { ok: true, legal: false, confiscate: true };
  if (!wild.player.orchidWarn) {
    wild.player.orchidWarn = ctx.time().day;
    const warning = `"Those orchids are park plants now. I'll take that one. Next time it's a fine."`;
    return { ...caught, warn: true, msg: `${wardenName}: ${warning}` };
  }
  // Unlike a poacher's, this fine overdraws the wallet and makes no debt.
  player.money = roundTo(player.money - orchidFine, 2);
  gov.budget += orchidFine;
  changeReputation(player, -2);
  const msg = `${wardenName} fined you ${moneyText(orchidFine)} for digging orchids in the Marsh Park.`;
  return { ...caught, fine: orchidFine, msg };
}
