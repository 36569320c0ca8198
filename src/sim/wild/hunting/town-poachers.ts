// Townspeople who poach the park. One who gets away with it stays for three days, and the player may meet them there.

import type { Citizen } from "../../../api/people";
import type { PoacherReply } from "../../../api/wild";
import { clamp01, roundTo } from "../../../core/math";
import { moneyText } from "../../../core/text";
import { citizenById, isResident } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import { changeReputation } from "../../kernel/player";
import { addLog } from "../../people/citizens/life-log";
import { postNews } from "../../politics/news/post-news";
import {
  changeParkHerd,
  huntHash,
  isHunter,
  logPoaching,
  poachingFine,
  policeLot,
  policeStation,
  shareFound,
  thinHerd,
  wardenName,
} from "./hunt-rules";

/**
 * Plays out one case after runHuntDay has rolled that there is one. The park herd and the deer
 * lose out whether or not the poacher is caught. A caught one is punished at once, while another
 * may stay in the park for the player to meet.
 */
export function townPoachingCase(ctx: SimContext, police: string | null): void {
  const { S: state } = ctx;
  const { hunt } = state;
  const { day } = ctx.time();
  const suspects = state.citizens.filter(
    (citizen) =>
      isResident(citizen) && citizen.age >= 18 && citizen.age <= 69 && isHunter(state, citizen) && !citizen.regular,
  );
  // This can happen although the pressure was above 0, since runHuntDay counts hunters from 16 to
  // 75 and includes the regulars. Nothing is logged then.
  if (suspects.length === 0) return;
  // The seed and the day fix the choice. The last word of the hash keeps this roll apart from "go"
  // and "caught", so the same day gives three separate answers.
  const poacher = suspects[Math.floor(huntHash(state, day, "poach", "who") * suspects.length)];
  logPoaching(hunt, day);
  changeParkHerd(hunt, -0.03);
  thinHerd(state.wildlife, "deer", 0.006 * shareFound(state.wildlife.deer));
  // A police station raises the chance of being caught from 0.25 to 0.65.
  if (huntHash(state, day, "poach", "caught") < (police ? 0.65 : 0.25)) {
    punishTownPoacher(ctx, poacher, police, "the warden");
    return;
  }
  // A poacher who is already in the park keeps the place, and the new one slips away unseen.
  hunt.poacher ??= { cid: poacher.id, day, until: day + 3 };
  // The current case is already in the log, so the story goes with the third entry of the last 28
  // days and not with the ones after it.
  if (hunt.poachLog.length !== 3) return;
  const body = `Hikers in Cedar Hollow found two deer shot and gutted off the trail. "Somebody's poaching the park," says ${wardenName}. The lodge says guests are asking questions.`;
  postNews(ctx, "environment", "Deer carcasses found on a park trail", body, 1, { key: "poach_trail", cooldown: 20 });
}

/**
 * `by` appears only in the arrest story. Without a station it is the warden who catches the
 * poacher, whoever gave the tip.
 */
function punishTownPoacher(ctx: SimContext, citizen: Citizen, police: string | null, by: string): void {
  const fine = poachingFine(police);
  const fined = moneyText(fine);
  const blotter = { key: "blotter", cooldown: 2 };
  citizen.savings -= fine;
  citizen.mood = clamp01(citizen.mood - 0.15);
  if (police) {
    addLog(ctx, citizen, "spent two nights in the cells for poaching", 3);
    const body = `${citizen.name}, ${citizen.age}, was arrested by ${by} for poaching deer in Cedar Hollow and held two nights at ${policeStation.name}. Fined ${fined}.`;
    postNews(ctx, "city", "Police blotter", body, 0, blotter);
  } else {
    addLog(ctx, citizen, `was fined ${fined} for poaching`, 2);
    const body = `${wardenName} caught ${citizen.name} with an untagged deer out of the national park. Fined ${fined}.`;
    postNews(ctx, "city", "Warden fines a poacher", body, 0, blotter);
  }
}

/** The player reports the poacher, sends them off, or lets them be. */
export function answerPoacher(ctx: SimContext, citizenId: unknown, choice: unknown): PoacherReply {
  const { hunt } = ctx.S;
  // Only the poacher now in the park can be answered; any other id gets the "..." reply.
  const poacher = hunt.poacher?.cid === citizenId ? citizenById(ctx.S, hunt.poacher?.cid) : undefined;
  if (!poacher) return { ok: false, lines: ["..."] };
  // Cleared before the choice is looked at, so one meeting can be answered only once.
  hunt.poacher = null;
  if (choice === "report") return reportPoacher(ctx, poacher);
  if (choice === "clear") {
    changeRelation(poacher, -0.06);
    changeParkHerd(hunt, 0.01);
    return { ok: true, lines: ["Fine, fine. I'm going."], note: `${poacher.name} packs up and leaves the park.` };
  }
  // Any choice other than "report" or "clear" counts as letting them be. The poacher likes the
  // player better, but the park loses more game.
  changeRelation(poacher, 0.04);
  changeParkHerd(hunt, -0.02);
  return { ok: true, lines: ["You didn't see me. I owe you one."], note: "You let it go." };
}

/**
 * Adds nothing to the poaching log, because the case was logged on the day it happened.
 */
function reportPoacher(ctx: SimContext, poacher: Citizen): PoacherReply {
  const { player, citizens } = ctx.S;
  const police = policeLot(ctx.S);
  const reward = police ? 150 : 100;
  punishTownPoacher(ctx, poacher, police, "a tip from the farmer");
  player.money = roundTo(player.money + reward, 2);
  changeReputation(player, 1);
  changeRelation(poacher, -0.35);
  for (const citizen of citizens) {
    // The check for a home keeps citizens without one from being treated as a single household.
    if (citizen !== poacher && citizen.homeId && citizen.homeId === poacher.homeId) changeRelation(citizen, -0.15);
  }
  return {
    ok: true,
    lines: [police ? "You wouldn't. ...You did." : "You're calling the warden on me? Unbelievable."],
    note: `You reported ${poacher.name}. ${moneyText(reward)} reward.`,
  };
}

function changeRelation(citizen: Citizen, change: number): void {
  // A citizen with no relation yet starts from 0.5, so being reported leaves 0.15.
  citizen.relation = clamp01((citizen.relation ?? 0.5) + change);
}
