// Dr. Fischer, who runs the clinic and the clean-air campaign, and has been tired for years.

import type { CivicTalk } from "../../../api/civic";
import type { TalkTopic, TopicReply } from "../../../api/talk";
import { counted } from "../../../core/text";
import { billDefs, standingBill } from "../../common/bill-table";
import { playerHoldsSeat } from "../../common/government";
import { cast } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { publicOpinion } from "../../people/citizens/opinion";
import { pullingVillain } from "../villains/influence";
import { villainsByKey } from "../villains/villain-table";
import { fileMeasure } from "./clean-air-campaign";
import { fillerReply } from "./councillor-lines";
import { measureBill, measureReasons, nextMeasure, retryDay } from "./measures";
import type { CouncillorStance } from "./persuasion";
import { lobbyHint, pledgeCount, stanceOf } from "./persuasion";
import { councillors } from "./ties";

/**
 * The part of a talk that varies with the stage. `scientistTalk` adds the name and role, so the
 * stage functions leave them out.
 */
type Speech = Pick<CivicTalk, "lines" | "topics">;

/**
 * Offered at the stages `townhall`, `again` and `next`. The `file` case in `scientistTopic`
 * accepts exactly those, so a stage that starts offering this must be added there too.
 */
const fileTopics: TalkTopic[] = [{ id: "file", label: "File it. Put my name on it." }];

/**
 * Each phrase follows a name and a colon in `headCount`, which adds the full stop. The `Record`
 * type makes a new stance a type error until it has words here.
 */
const stanceWords: Readonly<Record<CouncillorStance, string>> = {
  "pledged yes": "gave you their word",
  "pledged no": "promised to vote no",
  for: "for it",
  "leaning for": "leaning our way",
  "leaning against": "leaning against",
  against: "against",
};

/**
 * Coldness hides the stage without changing it, so the talk picks up where it was once it has
 * passed. This isn't a pure read: `welcome` and `afterVictory` may move the stage to `done` while
 * they make the speech.
 */
export function scientistTalk(ctx: SimContext): CivicTalk {
  const speech = isCold(ctx) ? onTheEnvelope(ctx.S) : speechOfStage(ctx);
  return { name: cast.scientist.name, role: "director of Dazediraz Clinic", ...speech };
}

/**
 * Topics that act on the campaign check its state again here instead of relying on the menu that
 * offered them. One that no longer fits breaks out of the switch and gets the filler reply, with
 * nothing changed. That keeps a second "yes" from setting the stage back to `townhall`.
 */
export function scientistTopic(ctx: SimContext, topic: string): TopicReply {
  const { civic } = ctx.S;
  switch (topic) {
    case "why":
      return say(
        "You grow what this town eats, and you don't work for Halvorsen. People trust you for that, and so will the council.",
      );
    case "how":
      return say(
        "The council can order scrubbers. It can replant the ridge. It can stop him burning coal for export.",
        "This valley's smoke is its own, and so is its oxygen. That is the good news: it means we can fix it.",
      );
    case "yes":
      if (civic.stage !== "visit") break;
      civic.stage = "townhall";
      ctx.emit("civic", { kind: "accepted" });
      return { lines: ["Thank you. I had prepared for a no. Come to the town hall, any afternoon."], close: true };
    case "later":
      if (civic.stage !== "visit") break;
      civic.stage = "wait";
      // Put off on day 12, the visit is set for day 17.
      civic.visitDay = ctx.time().day + 5;
      return { lines: ["I understand. I'll come again in a few days. The air will still be here."], close: true };
    case "file":
      if (isCold(ctx) || !["townhall", "again", "next"].includes(civic.stage)) break;
      return file(ctx);
    case "council":
      if (!civic.measure) break;
      return { lines: headCount(ctx) };
    case "tips":
      return say(
        "Ask each of them what matters to them, and argue that. Only that. The rest is noise to them.",
        "If it isn't enough, do them a favour, or give them your word on something. And keep it.",
        "Once they give you theirs, their vote is bound. No money in this valley can move it.",
      );
  }
  return fillerReply();
}

/**
 * For speeches that end without a choice: the list of topics is empty.
 */
function say(...lines: string[]): Speech {
  return { lines, topics: [] };
}

function isCold(ctx: SimContext): boolean {
  return (ctx.S.civic.coldUntil ?? 0) > ctx.time().day;
}

function onTheEnvelope({ civic }: SimState): Speech {
  return say(
    "I heard about the envelope. I would have liked not to.",
    `I can't have your name next to mine just now. Not until after day ${civic.coldUntil}.`,
  );
}

function speechOfStage(ctx: SimContext): Speech {
  const { S: state } = ctx;
  switch (state.civic.stage) {
    case "wait":
      return say("Forgive me, it's a busy day at the clinic. They all are.");
    case "visit":
      return invitation(state);
    case "townhall":
      return welcome(state);
    case "lobby":
      return progress(ctx);
    case "regroup":
      return afterDefeat(ctx);
    case "again":
      return { lines: ["The clerk will take the measure again. I have kept the paperwork warm."], topics: fileTopics };
    case "next":
      return afterVictory(state);
    case "done":
      return atTheEnd(state);
  }
}

/**
 * Leaves the stage at `visit`, so she repeats the invitation until the player answers with `yes`
 * or `later`. Those two ids are what move the campaign on; `why` and `how` only talk.
 */
function invitation({ civic, stats, atm }: SimState): Speech {
  const lines = [`I'm ${cast.scientist.name}. I run the clinic in town. I won't keep you long.`];
  if (civic.requiresIntro)
    lines.push("Rosa at the market and your friend Mabel tell me your first produce is coming in.");
  // Empty when nobody was admitted, so the sentence drops out whole. It carries its own leading
  // space because it is joined straight onto the smoke reading.
  const admitted =
    stats.hospital7 > 0 ? ` Last week I admitted ${counted(stats.hospital7, "person", "people")} for their lungs.` : "";
  lines.push(
    `I measure the air. The town's smoke index is averaging ${Math.round(stats.townAQI7)}.${admitted}`,
    atm.bg.o2 > 20.7
      ? "The oxygen is fine. For now."
      : `The oxygen is down to ${atm.bg.o2.toFixed(1)}%. It was 20.9 when I started.`,
    "This valley is a bowl. Its air holds only what we burn and what our own trees give back, and Halvorsen's plant " +
      "burns the most. The council could change that. Would you come to the town hall?",
  );
  const topics = [
    { id: "why", label: "Why me?" },
    { id: "how", label: "What can the council do?" },
    { id: "yes", label: "I'll come to the town hall." },
    { id: "later", label: "Not now." },
  ];
  return { lines, topics };
}

function welcome(state: SimState): Speech {
  const greeting = "You came. This is the chamber. The councillors keep office hours here, and they vote at six.";
  const next = nextMeasure(state);
  if (!next) {
    // With nothing left to file, the campaign ends here, and the next talk goes to `atTheEnd`. The
    // greeting is still said, since the player has only just arrived.
    state.civic.stage = "done";
    return say(greeting, "And everything I came to ask for is law already. You might run for a seat, and keep it so.");
  }
  const plan = "I'll file it with the clerk today, with your name beside mine. We need four of the seven.";
  return {
    lines: [greeting, `We begin with the ${billDefs[next].name}. ${measureReasons[next]}`, plan],
    topics: fileTopics,
  };
}

function progress(ctx: SimContext): Speech {
  const bill = measureBill(ctx.S);
  // The stage can still be `lobby` when `measureBill` finds no bill, so this answers before
  // anything below reads one.
  if (!bill) return say("The clerk is updating the board. We'll know where we stand shortly.");
  const { yes, lean } = pledgeCount(ctx, bill);
  const leaning = lean > 0 ? `, and ${lean} more ${lean === 1 ? "is" : "are"} leaning our way` : "";
  const lines = [
    `I count ${yes} of the seven with us on the ${bill.name}${leaning}. The vote is on day ${bill.voteDay}, at six.`,
    lobbyHint(ctx, bill),
  ];
  // Only the first councillor in seat order who is being pulled supplies the name, so at most one
  // rival is mentioned even if two are at work.
  const rival = councillors(ctx.S)
    .map((councillor) => pullingVillain(councillor, bill.num))
    .find(Boolean);
  if (rival) {
    const name = rival === "halvorsen" ? "Halvorsen" : villainsByKey.vance.name;
    lines.push(`${name} has been working the room. Anyone who hasn't given you their word is drifting that way.`);
  }
  const topics = [
    { id: "council", label: "Where does everyone stand?" },
    { id: "tips", label: "How do I win them over?" },
  ];
  return { lines, topics };
}

function afterDefeat(ctx: SimContext): Speech {
  const { measure, lostVotes } = ctx.S.civic;
  // The tally is left out when no votes were recorded. Likewise, without a measure the speech
  // falls back to the plain word and to today's date.
  const count = lostVotes ? `, ${lostVotes[0]} to ${lostVotes[1]}` : "";
  const day = measure ? retryDay(ctx, measure) : ctx.time().day;
  return say(
    `We lost the ${measure?.name ?? "measure"}${count}. I have lost before. It keeps.`,
    `I'll file it again on day ${day}. Go on doing them favours meanwhile. They remember.`,
  );
}

function afterVictory(state: SimState): Speech {
  const next = nextMeasure(state);
  // A next measure that has already been won means its law no longer stands. This has to come
  // before the `passed` line, which would otherwise celebrate the latest win: with A and B won and
  // A next again, she speaks of A's relapse and not of B.
  if (next && state.civic.won.includes(next)) {
    const relapse = `The ${billDefs[next].name} is gone again. I have treated relapses before. We start over, and we win it twice.`;
    return { lines: [relapse], topics: fileTopics };
  }
  const last = standingBill(state.civic.won.at(-1) ?? "");
  const passed = `The ${last?.name ?? "measure"} passed. I slept seven hours that night.`;
  if (next) return { lines: [passed, `Next, the ${billDefs[next].name}. ${measureReasons[next]}`], topics: fileTopics };
  // The council has seen to the rest by itself.
  state.civic.stage = "done";
  // Said once, as the stage is now `done` and later talks go to `atTheEnd`.
  return say(passed);
}

/**
 * The threshold is tested on the unrounded oxygen, while the speech shows one decimal. At 20.27
 * the air still counts as thin, though the figure reads 20.3.
 */
function atTheEnd(state: SimState): Speech {
  const { atm, player } = state;
  const oxygen = atm.bg.o2.toFixed(1);
  const inOffice = player.isMayor || playerHoldsSeat(state);
  return say(
    atm.bg.o2 < 20.3
      ? `Oxygen this morning: ${oxygen}%. The air is still thin. Trees take years, and I can't prescribe them faster.`
      : `Oxygen this morning: ${oxygen}%. Better than in years. I measured it twice.`,
    inOffice
      ? "And you have a say in this chamber now. See that these laws stand. I have a clinic to run."
      : "The clerk takes names for the council ballot, you know. I only mention it.",
  );
}

/**
 * A refusal emits nothing and leaves out `refresh`. The event and the reply both take the vote day
 * from the bill that was just filed.
 */
function file(ctx: SimContext): TopicReply {
  const bill = fileMeasure(ctx);
  if (!bill) return { lines: ["The clerk won't take it today."] };
  ctx.emit("civic", { kind: "filed", name: bill.name, day: bill.voteDay });
  const lines = [
    `Filed. The ${bill.name} goes to a vote on day ${bill.voteDay}, at six.`,
    "Talk to each of the councillors before then. They all want something, and not all of it is money.",
  ];
  return { lines, refresh: true };
}

/**
 * The town's opinion is found once and passed along; without it `stanceOf` would work it out again
 * for every councillor. The player isn't listed, because `councillors` leaves them out, so the yes
 * count in `progress` can be one higher than this list shows.
 */
function headCount(ctx: SimContext): string[] {
  const bill = measureBill(ctx.S);
  if (!bill) return ["That vote is done."];
  const opinion = publicOpinion(ctx, bill);
  return councillors(ctx.S).map((member) => `${member.name}: ${stanceWords[stanceOf(ctx, member, bill, opinion)]}.`);
}
