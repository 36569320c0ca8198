// The start of a conversation with a citizen. A wedding, a date or a supper speaks for itself; a sleeper only
// complains; anybody else remarks on where the player has found them, and goes on in their own way.

import type { Citizen } from "../../../api/people";
import type { TalkRecord, TalkTopic, TopicReply } from "../../../api/talk";
import { isBedtime, isIndoors, livesWithPlayer } from "../../../core/people/at-home";
import { hourOfDay } from "../../../core/time";
import { employerName } from "../../common/circumstances";
import { isAdult, isBaby } from "../../common/citizens-state";
import { homeResidents } from "../../common/housing";
import { playerPartner } from "../../common/lookups";
import { changeWarmth, noteTalk, relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { mourningLine } from "../../people/chatter/mourning";
import { citizenTalkLines } from "../../people/chatter/talk-lines";
import { familyOf } from "../../people/citizens/kin";
import { weddingDayLines } from "../../people/family/wedding";
import { atPlayerWedding } from "../../people/family/wedding-guests";
import { regularLifeLine } from "../../people/regulars/regular-talk";
import { onDateNow } from "../../people/romance/date-times";
import { dateTalk } from "../../people/romance/dates";
import { romanceGreeting } from "../../people/romance/romance-talk";
import { isSuitor } from "../../people/romance/suitor";
import { isSupperGuestHere, supperGuestTalk } from "../../people/supper/supper-table";
import { pickLine } from "../../politics/news/pick-line";
import { storyViews } from "../stories/story-view";
import { openerLines } from "./opener-lines";
import { ownLifeLines, pickByAge } from "./own-life";
import { citizenTopics } from "./topics";

const mostLines = 5;

const poacherTopics: readonly TalkTopic[] = [
  { id: "poach:report", label: "I'm calling the warden" },
  { id: "poach:clear", label: "Pack it up and get out of the park" },
  { id: "poach:letgo", label: "I didn't see a thing" },
];

/** `inHome` says that the player stands inside the citizen's house. */
export function openTalk(ctx: SimContext, citizen: Citizen, inHome: boolean): TalkRecord<number> {
  const { id, name, age, homeId, mood, needs } = citizen;
  const relation = relationOf(citizen);
  const seenBefore = citizen.rom?.seen ?? 0;
  const head = {
    id,
    name,
    age,
    role: callingOf(citizen),
    employer: employerName(ctx, citizen),
    homeId,
    mood,
    relation,
    needs: { ...needs },
  };
  citizen.talked = (citizen.talked ?? 0) + 1;
  noteTalk(ctx, citizen);

  if (isBaby(citizen)) return { ...head, lines: [pickLine(ctx, openerLines.baby)], topics: [] };
  const occasion = occasionTalk(ctx, citizen);
  if (occasion) return { ...head, topics: [], ...occasion };

  if (citizen !== playerPartner(ctx.S) && isAsleep(ctx, citizen)) {
    changeWarmth(citizen, -0.03, -0.02);
    return { ...head, lines: [pickByAge(ctx, citizen, openerLines.woken)], topics: [] };
  }
  const walkedIn = inHome && !livesWithPlayer(citizen) && isIndoors(citizen);
  const lines = [
    walkedIn ? meetIntruder(ctx, citizen, relation) : whereaboutsLine(ctx, citizen),
    ...(citizen.regular ? regularsOwnLines(ctx, citizen, relation, seenBefore) : ownLifeLines(ctx, citizen, relation)),
  ];
  if (isPoaching(ctx, citizen))
    return { ...head, lines: [pickLine(ctx, openerLines.poacher)], topics: [...poacherTopics] };
  return {
    ...head,
    lines: lines.flatMap((line) => line || []).slice(0, mostLines),
    topics: citizenTopics(ctx, citizen),
  };
}

function callingOf(citizen: Citizen): string {
  if (isBaby(citizen)) return "baby";
  return citizen.homemaker ? "stay-at-home parent" : citizen.role;
}

function occasionTalk(ctx: SimContext, citizen: Citizen): TopicReply | null {
  const mourning = mourningLine(ctx, citizen);
  if (mourning) return { lines: [mourning], topics: [] };
  if (atPlayerWedding(ctx, citizen)) return weddingDayLines(ctx, citizen);
  if (isSuitor(citizen) && onDateNow(ctx, citizen)) return dateTalk(ctx, citizen);
  return isSupperGuestHere(ctx, citizen) ? supperGuestTalk(ctx, citizen) : null;
}

function isAsleep(ctx: SimContext, citizen: Citizen): boolean {
  return isIndoors(citizen) && isBedtime(citizen, hourOfDay(ctx.time()));
}

function meetIntruder(ctx: SimContext, citizen: Citizen, relation: number): string {
  if (relation >= 0.7 || expectsClinic(ctx, citizen) || (citizen.regular && isCalledOn(ctx, citizen, relation)))
    return pickLine(ctx, openerLines.welcomedIn);
  changeWarmth(citizen, -0.04);
  return pickByAge(ctx, citizen, openerLines.intruded);
}

/** Whom the clinic worries about knows that somebody will look in, and so does their family at home. */
function expectsClinic({ S: state }: SimContext, citizen: Citizen): boolean {
  return [citizen, ...familyOf(citizen, homeResidents(state, citizen.homeId))].some(({ care }) => care);
}

/** A regular's friends drop in, and so does whoever has to do with the regular's story. */
function isCalledOn({ S: state }: SimContext, { regular }: Citizen, relation: number): boolean {
  const story = storyViews(state).find(({ key }) => key === regular);
  return relation >= 0.55 || story?.state === "hint" || story?.state === "on";
}

function whereaboutsLine(ctx: SimContext, citizen: Citizen): string | null {
  const hour = hourOfDay(ctx.time());
  if (isAdult(citizen) && isIndoors(citizen) && hour >= 17.8 && hour < 19) return pickLine(ctx, openerLines.atSupper);
  if (citizen.state === "work" && !citizen.regular) return pickLine(ctx, openerLines.atWork);
  const inClass = !isAdult(citizen) && citizen.state === "leisure" && citizen.activity === "school";
  return inClass ? pickLine(ctx, openerLines.inClass) : null;
}

function regularsOwnLines(ctx: SimContext, regular: Citizen, relation: number, seenBefore: number): (string | null)[] {
  const gift = regular.giftsLog?.at(-1);
  return [
    romanceGreeting(ctx, regular, relation, seenBefore),
    ...citizenTalkLines(ctx, regular),
    regularLifeLine(ctx, regular),
    gift && ctx.rngN.chance(0.35) ? `Thanks again for the ${gift}.` : null,
  ];
}

function isPoaching(ctx: SimContext, citizen: Citizen): boolean {
  const { poacher } = ctx.S.hunt;
  return !citizen.regular && poacher?.cid === citizen.id && ctx.time().day <= poacher.until;
}
