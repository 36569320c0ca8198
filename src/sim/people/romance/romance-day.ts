// Midnight for the courtships: missed dates are felt, neglect cools, and a partner pays into the farm.

import { citizenById, isPresent } from "../../common/citizens-state";
import { playerPartner } from "../../common/lookups";
import { changeWarmth, relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { changeMoney } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { addLog } from "../citizens/life-log";
import { moveOutOfFarmhouse } from "./living-together";
import { longAbsenceDays } from "./romance-talk";
import type { Suitor } from "./suitor";
import { announceRomance, isSuitor } from "./suitor";

const partnersShare = 0.4;

/**
 * Runs when `day` is already the new day. The week's sum is cleared before any wage is shared, so
 * the share paid on the night of the reset belongs to the new week: after closing days 7, 8 and 9,
 * three shares were paid and the sum holds two.
 */
export function closeRomanceDay(ctx: SimContext): void {
  const { regulars, citizens } = ctx.S;
  const { day } = ctx.time();
  if (day % 7 === 1) regulars.sharedWeek = 0;
  // Done apart from the loop, which skips those who are not present and so would never reach a
  // partner who is gone.
  releaseTheGone(ctx.S);
  for (const citizen of citizens) {
    if (!isSuitor(citizen) || !isPresent(citizen)) continue;
    // A missed date takes its warmth before `cool` looks at the relation, so it can end a
    // courtship on the same night.
    closePastDate(ctx, citizen, day);
    cool(ctx, citizen, day - citizen.rom.seen);
    // The stage is read again after `cool`, so a partner who has just left pays nothing.
    if (citizen.rom.stage === "partner") shareWage(ctx.S, citizen);
  }
}

/** A partner who died or left frees the player to court again. */
function releaseTheGone(state: SimState): void {
  const { regulars } = state;
  // An id that is still set while `playerPartner` finds nobody is the sign that the partner is
  // gone.
  if (regulars.partner === null || playerPartner(state)) return;
  const rom = citizenById(state, regulars.partner)?.rom;
  if (rom) {
    rom.stage = "friends";
    rom.date = null;
  }
  regulars.partner = null;
}

function closePastDate(ctx: SimContext, suitor: Suitor, today: number): void {
  const { rom } = suitor;
  // A date for the new day or later stays. On closing into day 2, one from day 1 is past.
  if (!rom.date || rom.date.day >= today) return;
  if (!rom.date.met) {
    rom.stood = today - 1;
    rom.stoodAt = rom.date.place;
    changeWarmth(suitor, -0.12, -0.08);
    addLog(ctx, suitor, "was stood up by the farmer", 2);
    announceRomance(ctx, suitor, "stood_up");
  }
  // Kept or missed, a past date is cleared, which makes room for the next.
  rom.date = null;
}

function cool(ctx: SimContext, suitor: Suitor, daysUnseen: number): void {
  const { rom } = suitor;
  // At 0.37, the seventh day unseen takes off 0.025 and leaves 0.345, below 0.35, so the courtship
  // ends. A warm one loses the same each night but lasts longer.
  if (rom.stage === "dating") {
    if (daysUnseen > longAbsenceDays) changeWarmth(suitor, -0.025);
    if (relationOf(suitor) >= 0.35) return;
    rom.stage = "friends";
    rom.date = null;
    addLog(ctx, suitor, "stopped seeing the farmer", 2);
    announceRomance(ctx, suitor, "cooled");
  } else if (rom.stage === "partner") {
    // A partner feels it sooner, from the fifth day: 0.31 becomes 0.29, below 0.3, and they leave.
    if (daysUnseen > 4) changeWarmth(suitor, -0.02);
    if (relationOf(suitor) >= 0.3) return;
    rom.stage = "friends";
    moveOutOfFarmhouse(ctx, suitor);
    addLog(ctx, suitor, "left the farmhouse", 3);
  }
}

/** Every day, weekends too, and whatever is left of their savings. */
function shareWage(state: SimState, partner: Suitor): void {
  if (!partner.workId || partner.wage <= 0) return;
  // Rounded once, so the savings, the player's money and both farm sums move by the same amount. A
  // wage of 101 gives 40.
  const share = Math.round(partner.wage * partnersShare);
  partner.savings -= share;
  changeMoney(state.player, share);
  state.regulars.sharedWeek += share;
  state.farmToday.partner = share;
}
