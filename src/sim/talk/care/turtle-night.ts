// A night on the turtle beach. The wild lands say when somebody comes for the eggs; the player may be there to meet them.

import type { Citizen } from "../../../api/people";
import type { TopicReply, TurtleNight, TurtleWatch } from "../../../api/talk";
import { livesWithPlayer } from "../../../core/people/at-home";
import { counted, moneyText } from "../../../core/text";
import { citizenById, isResident } from "../../common/citizens-state";
import { changeWarmth } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { changeReputation } from "../../kernel/player";
import { addLog } from "../../people/citizens/life-log";
import { pickLine } from "../../politics/news/pick-line";
import { postNews } from "../../politics/news/post-news";

const rumourHour = 19;
const dawnHour = 4;
/**
 * Used both for the sum named in the news and for what is taken from the digger's savings, so the
 * two agree.
 */
const fine = 250;

/** Chooses tonight's digger, in place of any earlier night. False when nobody in town would do it. */
export function planTurtleNight(ctx: SimContext, nests: number): boolean {
  const { citizens, quests } = ctx.S;
  const { day, year } = ctx.time();
  const candidates = citizens.filter(
    (citizen) =>
      isResident(citizen) && !citizen.regular && citizen.age >= 20 && citizen.age < 60 && !livesWithPlayer(citizen),
  );
  // Leaves before anything is written, so a failed plan keeps the earlier night and the year's
  // totals as they were.
  if (candidates.length === 0) return false;
  // People without work or with savings under 200 are preferred. The others are drawn from only
  // when there is nobody like that.
  const hardUp = candidates.filter(({ workId, savings }) => !workId || savings < 200);
  const { id: cid, name } = pickLine(ctx, hardUp.length > 0 ? hardUp : candidates);

  // The totals belong to one year. The first night planned in a new year starts them again from
  // zero, and later nights add to them.
  if (quests.turtle?.year !== year) quests.turtle = { year, chased: 0, lost: 0, nights: 0, poached: 0, night: null };
  const spot = Math.floor(ctx.rngN() * 1000);
  // About 15% of the nests are at stake, and never fewer than one: 20 nests give 3, while 2 nests
  // give 0.3, which rounds to 0 and is raised to 1. `met` stays null until the player makes a
  // choice.
  quests.turtle.night = { day, cid, name, nests: Math.max(1, Math.round(0.15 * nests)), met: null, spot, told: false };
  quests.turtle.nights++;
  return true;
}

/** Any choice but the two others chases the digger off. */
export function turtleChoice(ctx: SimContext, choice: string): TopicReply {
  const watch = ctx.S.quests.turtle;
  // Once a choice is recorded, a second one gets no answer, so the warmth, the fine and the
  // reputation apply once a night.
  if (!watch?.night || watch.night.met) return { lines: ["..."] };
  // The digger may be gone from the citizens by now. The scene and the player's reputation go
  // ahead anyway, and only the effects on the digger are skipped.
  const digger = citizenById(ctx.S, watch.night.cid);
  // Nothing happens to the nests yet. resolveTurtleNight reads this value at dawn to decide
  // whether they are lost.
  watch.night.met = choice === "letgo" || choice === "warden" ? choice : "chase";
  if (choice === "letgo") {
    // The digger likes the player better for it, but the eggs still go at dawn, just as if nobody
    // had come.
    if (digger) changeWarmth(digger, 0.03);
    return { lines: ["Right. You didn't see me."] };
  }
  // Calling the warden counts as a chase too.
  watch.chased++;
  return choice === "warden" ? callWarden(ctx, digger) : chaseOff(ctx, digger);
}

/**
 * Both hours are matched exactly, so this has to be called during those hours for anything to
 * happen. `told` keeps the rumour from going out twice in one evening.
 */
export function watchTurtleBeach(ctx: SimContext): void {
  const watch = ctx.S.quests.turtle;
  const night = watch?.night;
  if (!night) return;
  const { day, hour } = ctx.time();
  if (day === night.day && hour === rumourHour && !night.told) {
    night.told = true;
    // Any later day will do, so a night whose next dawn was missed is settled at a following one.
    // Settling clears the night, which keeps it from being settled again.
    ctx.emit("quest", { kind: "poacher", name: night.name });
  } else if (day > night.day && hour === dawnHour) {
    const lost = resolveTurtleNight(ctx, watch, night);
    if (lost > 0) ctx.emit("quest", { kind: "poached", lost });
  }
}

function chaseOff(ctx: SimContext, digger?: Citizen): TopicReply {
  if (digger) {
    changeWarmth(digger, -0.06);
    addLog(ctx, digger, "was chased off the turtle beach by the farmer", 2);
  }
  changeReputation(ctx.S.player, 0.8);
  return {
    lines: [
      "Fine. Fine! They're going back in.",
      "(They pat the sand down over the eggs and trudge off up the dunes.)",
    ],
  };
}

/**
 * Earns the player more reputation than chasing the digger off, 1.2 against 0.8, but costs far
 * more of the digger's warmth, 0.2 against 0.06.
 */
function callWarden(ctx: SimContext, digger?: Citizen): TopicReply {
  if (digger) {
    changeWarmth(digger, -0.2);
    addLog(ctx, digger, "was caught digging up turtle eggs and fined", 2);
    // The whole fine is taken whatever the digger owns, so savings of 100 become -150.
    digger.savings -= fine;
  }
  changeReputation(ctx.S.player, 1.2);
  const body =
    `A Dazediraz resident was fined ${moneyText(fine)} after the farmer from the valley road caught them digging up a sea ` +
    "turtle nest after dark and called the park warden. The eggs went back in the sand.";
  postNews(ctx, "environment", "Egg poacher caught on Cedar Hollow Beach", body, 1, {
    key: "egg_caught",
    cooldown: 2,
    about: "player",
  });
  const lines = [
    "All right, all right! They're going back in. Don't...",
    "(The warden takes their name. The eggs go back into the sand, one at a time.)",
  ];
  return { lines };
}

/** Answers the nests lost. The beach's last nest is never found. */
function resolveTurtleNight(ctx: SimContext, watch: TurtleWatch, night: TurtleNight): number {
  const { wild } = ctx.S;
  // Cleared before the early return below, because a night without losses is over as well. `night`
  // still points to the old plan for the rest of the method.
  watch.night = null;
  // Being let go and never being met cost the same. With 3 nests at stake and 3 on the beach, 2
  // are lost. With one nest left, or none, the result is 0 or less and the next line stops there.
  const lost = night.met && night.met !== "letgo" ? 0 : Math.min(night.nests, wild.nests - 1);
  if (lost <= 0) return 0;
  wild.nests -= lost;
  // eggPoach and `lost` count nests, while `poached` counts the nights on which any were lost.
  wild.eggPoach += lost;
  watch.lost += lost;
  watch.poached++;
  const body =
    `Someone dug up ${counted(lost, "sea turtle nest")} in the night and took the eggs. ` +
    (wild.protect.beach ? "The warden's patrol found the holes at dawn." : "Nobody was walking the beach.");
  postNews(ctx, "environment", "Turtle nests dug up on the wild beach", body, 1, { key: "egg_poach", cooldown: 1 });
  return lost;
}
