// A partner at the farmhouse: moving in, the evening's talk, and moving out again.

import type { Citizen } from "../../../api/people";
import type { TopicReply } from "../../../api/talk";
import { pickWrapped } from "../../../core/math";
import { firstWord, moneyText } from "../../../core/text";
import { hourOfDay, hoursPerDay } from "../../../core/time";
import { playerPartner, regularOwnerAt } from "../../common/lookups";
import { changeWarmth, relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { postNews } from "../../politics/news/post-news";
import { addLog } from "../citizens/life-log";
import { moveHome } from "../citizens/places";
import { regularLifeLine } from "../regulars/regular-talk";
import { romanceLines } from "./romance-lines";
import type { Suitor } from "./suitor";
import { announceRomance, replyOfTheDay } from "./suitor";

const farmhouse = "farmhouse";

/** Why a regular will not move in, if there is a reason. */
export function moveRefusal(ctx: SimContext, suitor: Suitor): TopicReply | null {
  const partner = playerPartner(ctx.S);
  // The present partner gets no words here. The topic is not on offer to them either, so
  // `romanceTalk` answers null.
  if (partner === suitor) return null;
  if (partner) return { lines: [romanceLines.houseIsTaken] };
  // Both marks have to be reached: 0.89 after four dates is put off, and so is 0.9 after three.
  // The topic shows from 0.8 and three dates, so the player can hear this line before a yes is
  // possible. Asking too early costs no warmth.
  return relationOf(suitor) < 0.9 || suitor.rom.dates < 4 ? replyOfTheDay(ctx, romanceLines.dontRush) : null;
}

/**
 * Expects that `moveRefusal` had nothing to say. Nothing in here checks the relation, the dates or
 * another partner again.
 */
export function moveIn(ctx: SimContext, suitor: Suitor): TopicReply {
  const { day, totalHours } = ctx.time();
  const { rom } = suitor;
  // Steps whose time has come are dropped, because `changeHome` puts the trip at the front of the
  // agenda, due half an hour from now, and an older step must not be left behind it.
  if (suitor.state === "home") suitor.agenda = suitor.agenda.filter((step) => step.t > totalHours);
  rom.stage = "partner";
  // Has to be read before `changeHome` overwrites `homeId`. It is the address that a later
  // break-up goes back to.
  rom.home = suitor.homeId;
  // The days of neglect are counted from the move, not from the last date.
  rom.movedDay = rom.seen = day;
  changeHome(ctx, suitor, farmhouse, 0.5);
  ctx.S.regulars.partner = suitor.id;
  changeWarmth(suitor, 0.05, 0.15);

  addLog(ctx, suitor, "moved into the farmhouse with the farmer", 3);
  const name = firstWord(suitor.name);
  const firm = ownedFirmName(ctx, suitor);
  const body =
    `${suitor.name} has given up a place in town and moved in with the farmer on the valley road. ` +
    (firm
      ? `${firm} stays open as usual.`
      : `${name} keeps the job in town, and says that the way there is half the pleasure.`);
  postNews(ctx, "city", `${suitor.name} moves out to the farm`, body, 1, { about: "player" });
  announceRomance(ctx, suitor, "moved_in");
  return { lines: [...romanceLines.movingIn], refresh: true };
}

/** The name of the business that a regular owns. */
export function ownedFirmName(ctx: SimContext, citizen: Citizen): string | undefined {
  const { workId } = citizen;
  // Undefined for a citizen without work, and also for one who works at a business that belongs to
  // somebody else.
  return workId && regularOwnerAt(ctx.S, workId) === citizen ? ctx.employer(workId)?.name : undefined;
}

export function howWasYourDay(ctx: SimContext, partner: Suitor): TopicReply {
  const { day } = ctx.time();
  const { sharedWeek } = ctx.S.regulars;
  // This talk alone is enough to start the count of neglected days afresh.
  partner.rom.seen = day;
  changeWarmth(partner, 0.01);
  const life = regularLifeLine(ctx, partner, day + 2);
  // While nothing has been paid in this week, the kitty is left out and a compliment takes its
  // place.
  const farm = sharedWeek > 0 ? romanceLines.kitty(moneyText(sharedWeek)) : romanceLines.compliment;
  return { lines: [workingDayLine(ctx, partner), ...(life ? [life] : []), farm] };
}

export function breakUp(ctx: SimContext, suitor: Suitor): TopicReply {
  // Must be read before the stage is set back, or a partner would never be moved out.
  const livedHere = suitor.rom.stage === "partner";
  suitor.rom.stage = "friends";
  suitor.rom.date = null;
  changeWarmth(suitor, -0.25, -0.2);
  // The move is announced before the split, so listeners hear "moved_out" and then "split".
  if (livedHere) moveOutOfFarmhouse(ctx, suitor);
  addLog(ctx, suitor, "split up with the farmer", 3);
  announceRomance(ctx, suitor, "split");
  return { ...replyOfTheDay(ctx, romanceLines.hurt), refresh: true };
}

/**
 * Leaves the stage alone. Both callers set it to "friends" before they come here.
 */
export function moveOutOfFarmhouse(ctx: SimContext, suitor: Suitor): void {
  const { regulars, citizens } = ctx.S;
  const { home: oldHome } = suitor.rom;
  // Without a remembered address, or with the farmhouse itself as one, some occupied flat has to
  // do.
  const home = oldHome && oldHome !== farmhouse ? oldHome : anyFlat(citizens, suitor.id);
  changeHome(ctx, suitor, home, 0.25);
  if (regulars.partner === suitor.id) regulars.partner = null;
  const body =
    `${suitor.name} has moved out of the farmhouse on the valley road and back to town. ` +
    "Friends ask that nobody bring it up in the checkout queue.";
  postNews(ctx, "city", `${suitor.name} leaves the farm`, body, 1, { about: "player" });
  announceRomance(ctx, suitor, "moved_out");
}

/** Somebody who is at home packs for some hours and then makes the trip, for the player is there to see it. */
function changeHome(ctx: SimContext, suitor: Suitor, home: string, packingHours: number): void {
  // At 22 with half an hour of packing, the trip is set for 22.5. At 23.5 it would fall on
  // midnight, so the move is made at once. Hour 0 does the same, which covers the partners who
  // leave while the day is being closed.
  const hour = hourOfDay(ctx.time());
  // Midnight makes a new plan, and the trip would be lost with the old one.
  if (suitor.state !== "home" || hour === 0 || hour + packingHours >= hoursPerDay) {
    moveHome(ctx.S, suitor, home);
    return;
  }
  // The address changes now, while the citizen follows when the step comes due.
  suitor.homeId = home;
  // Later steps that end at home would otherwise still lead to the old address.
  for (const step of suitor.agenda) if (step.state === "home") step.dest = home;
  suitor.agenda.unshift({ t: ctx.time().totalHours + packingHours, dest: home, state: "home" });
}

function workingDayLine(ctx: SimContext, partner: Suitor): string {
  if (!partner.workId) return romanceLines.quietDay;
  const firm = ctx.employer(partner.workId)?.name;
  if (firm && regularOwnerAt(ctx.S, partner.workId) === partner) return romanceLines.ownersDay(firm);
  // The citizen's own word for the employer comes first, then the firm's name, then plain "work".
  return romanceLines.workersDay(partner.employer ?? firm ?? "work");
}

function anyFlat(citizens: readonly Citizen[], citizenId: number): string {
  // The set makes a building with many tenants count once. Buildings in which nobody lives are not
  // found this way.
  const flats = [...new Set(citizens.map(({ homeId }) => homeId).filter((id) => id.startsWith("apartment")))];
  // With no flat to be had, the citizen's home becomes "west_exit" rather than nothing.
  return flats.length > 0 ? pickWrapped(flats, citizenId) : "west_exit";
}
