// What each step of the onboarding asks for: in one line for the card, and at length for the journal and the map.

import type { CivicStage } from "../../../api/civic";
import type { SimApi } from "../../../api/sim";
import { roundTo, totalOf } from "../../../core/math";
import { betweenText, hoursText, meetingHours, napHours } from "../../../core/meeting-hours";
import { clockText } from "../../../core/time";
import type { FarmhouseLayout } from "../../../core/valley/farmhouse-plan";
import { farmhousePlan } from "../../../core/valley/farmhouse-plan";
import { withKeys } from "../words";
import type { OnboardingGame } from "./onboarding-evidence";
import { lowestWage, playersBill } from "./onboarding-evidence";
import type { OnboardingSave, OnboardingStep } from "./onboarding-table";

/** What the texts vary with. */
interface Situation {
  sim: SimApi;
  S: OnboardingSave;
  layout: FarmhouseLayout;
  stage: CivicStage;
}
/**
 * A plain string suits a step whose text does not depend on the game; a function is asked again at
 * each call, so its text follows the present state. Either may hold key marks such as {F}, which
 * are filled in afterwards.
 */
type StepText = string | ((now: Situation) => string);

export function onboardingAction(game: OnboardingGame, S: OnboardingSave, step: OnboardingStep): string {
  return worded(actions[step], game, S);
}

export function onboardingHelp(game: OnboardingGame, S: OnboardingSave, step: OnboardingStep): string {
  return worded(descriptions[step], game, S);
}

/**
 * Both kinds of text end in `withKeys`, so a function returns its {J} or {F} unfilled. The house
 * plan and the civic stage are read only for function texts, and anew on each call, which keeps
 * the advice from going stale.
 */
function worded(text: StepText, { sim, world }: OnboardingGame, S: OnboardingSave): string {
  if (typeof text === "string") return withKeys(text);
  return withKeys(text({ sim, S, layout: farmhousePlan(world).layout, stage: sim.civic.stage }));
}

/**
 * The three texts are bound when the table is built, but one is picked only when the step is
 * worded and the layout is known. The Record type makes the compiler demand a text for each
 * layout.
 */
function byLayout(texts: Record<FarmhouseLayout, string>): StepText {
  return ({ layout }) => texts[layout];
}

/**
 * Hours inside the plain template strings are worked out once, when the module loads. Only the key
 * marks and the function entries are settled at each request.
 */
const actions: Readonly<Record<OnboardingStep, StepText>> = {
  expand: "Hoe and plant a second small patch; keep 12 living crop squares growing. Seeds: {F}.",
  irrigation: "Place a sprinkler within two squares of six living crop squares; it waters every 6h. Buy in {F}.",
  fischer: ({ stage }) =>
    stage === "wait"
      ? `Dr. Fischer’s next visit: your farmhouse, ${hoursText(meetingHours.fischerVisit)}.`
      : `Talk to Dr. Fischer at your farmhouse, ${hoursText(meetingHours.fischerVisit)}; accept her Town Hall invitation.`,
  bedroom: byLayout({
    legacy: "Go inside your farmhouse and walk up to your bed.",
    upstairs: "Climb the west stairs; enter the south bedroom from the upper landing.",
    rooms: "Walk into your farmhouse bedroom.",
  }),
  wash: byLayout({
    legacy: "Craft and place a sink, then right-click to wash. Details: {J} → Quests.",
    upstairs: "Up the west stairs: right-click the sink in the north bathroom.",
    rooms: "Right-click your bathroom sink to wash. Details: {J} → Quests.",
  }),
  rest: "Right-click your own bed for a nap or a night of rest.",
  hands: "On the farm: {F} → Farmhands.",
  // With no applicants the player could not follow the hiring instruction, so the card points to
  // tomorrow or to another chapter instead.
  hire: ({ sim }) =>
    sim.farmhands.applicants.length > 0
      ? "{F} → Farmhands → hire one helper; keep their daily wage."
      : "No applicants today. Check {F} → Farmhands tomorrow, or track another chapter in {J}.",
  // `hire` stays done even if no helper is left on the farm, so this step can be the next one with
  // no wages to add up. The empty case then asks for a new hire instead of naming a sum.
  payroll({ sim }) {
    const wages = sim.farmhands.hands.map(({ wage }) => wage);
    if (wages.length === 0) return "Hire a helper again, then cover a paid workday: {F} → Farmhands.";
    // The sum covers one day for all hands: wages of 20.5 and 18.25 give $38.75. Rounding to cents
    // hides the long tails that adding fractions can leave.
    return `Keep $${roundTo(totalOf(wages), 2)} for daily wages. Check worker status: {F} → Farmhands.`;
  },
  clerk: `Talk to Agnes at Town Hall, ${hoursText(meetingHours.townHall)}.`,
  council: `Talk to a councillor at Town Hall, ${hoursText(meetingHours.townHall)}.`,
  // The order of the tests matters. "done" without a measure comes first, since the "not wait"
  // test below would otherwise take it and send the player to Dr. Fischer instead of Agnes. "done"
  // with a measure does go on to that test.
  file({ sim, S, stage }) {
    if (stage === "done" && !sim.civic.measure) {
      return `At reputation 20, ask Agnes at Town Hall to file a petition ($15), ${hoursText(meetingHours.townHall)}.`;
    }
    // "visit" has to be ruled out before the next test, which it would pass as well.
    if (stage === "visit") return `Talk to Dr. Fischer at your farmhouse, ${hoursText(meetingHours.fischerVisit)}.`;
    if (stage !== "wait")
      return `Meet Dr. Fischer at Town Hall, ${hoursText(meetingHours.fischerAtHall)}; file a proposal.`;
    // Only "wait" is left here. Version 2 ties the visit to helping neighbours, version 1 to day
    // 3.
    return S.version === 2
      ? `Help your neighbours; Dr. Fischer visits your farmhouse afterward, ${hoursText(meetingHours.fischerVisit)}. {J} → Quests.`
      : `Meet Dr. Fischer at your farmhouse from day 3, ${hoursText(meetingHours.fischerVisit)}. {J} → Quests for details.`;
  },
  vote({ sim, S }) {
    // When no bill is found, the first sentence does without a name and a day. The sentences after
    // it are shared, so they must read well behind either one.
    const bill = playersBill(sim, S);
    const when = bill
      ? `${bill.name}: vote day ${bill.voteDay}, 18:00.`
      : "Follow your proposal through its 18:00 vote.";
    return `${when} Speak to councillors; four votes pass it. {J} → Quests.`;
  },
};

/**
 * The longer counterparts of `actions`, under the same keys. Numbers such as the twelve living
 * squares or the four votes stand in both tables as plain words, so a changed rule has to be
 * changed in both.
 */
const descriptions: Readonly<Record<OnboardingStep, StepText>> = {
  expand:
    "Your first delivery showed who your farm can feed. Hoe and plant six more squares beside the first patch. Keep twelve living crop squares growing at once, and replant harvested rows. Buy seeds at the stand ({F}) only when you need them. Keep meals in your bag.",
  irrigation:
    "Watering twelve squares by hand is a daily job. Buy a sprinkler at the stand ({F}), put it on your hotbar in Pack ({I}) and right-click clear ground beside the crops. It waters a 5×5 patch every six hours. Place it within two squares of at least six living crop squares, or irrigate them beside water. Keep using the can until its next watering cycle.",
  // The last case covers each stage other than "wait" and "visit", so a stage such as "done" also
  // reads as a recorded invitation.
  fischer({ stage }) {
    if (stage === "wait") {
      return `Dr. Fischer will come to your farmhouse on her next visit, between ${betweenText(meetingHours.fischerVisit)}. She will explain how the valley's air affects families and fields.`;
    }
    return stage === "visit"
      ? `Talk to Dr. Fischer by your farmhouse door, ${hoursText(meetingHours.fischerVisit)}. Accept her invitation to meet at Town Hall, ${hoursText(meetingHours.fischerAtHall)}.`
      : `Her invitation is recorded. Meet Dr. Fischer at Town Hall, ${hoursText(meetingHours.fischerAtHall)}.`;
  },
  bedroom: byLayout({
    legacy: "Your own layout of the house has been kept. Go inside and walk up to your bed.",
    upstairs:
      "Climb the stairs on the west side of the ground floor. From the upper landing, follow the hallway south to the bedroom doorway and walk in.",
    rooms: "Take the south-west bedroom doorway, beside the living area, and walk in.",
  }),
  wash: byLayout({
    legacy:
      "Make a sink at a workbench (Pack {I}, Crafting). Place it on your farm and right-click it to wash. You can make a toilet there too.",
    upstairs: "The bathroom is on the north side of the upper landing, opposite the bedroom. Right-click its sink.",
    rooms: "The bathroom is through the doorway off the bedroom. Right-click its sink.",
  }),
  rest: `Right-click your farmhouse bed. From ${clockText(napHours.from)} to ${clockText(napHours.until)} you take a two-hour nap; from ${clockText(napHours.until)} to ${clockText(napHours.from)} you sleep until morning. Rest restores stamina and health. One nap or one night completes this step.`,
  hands:
    "On your farm, open the stand ({F}) and choose the Farmhands tab. Read the three jobs: milker, field hand and seller. Opening the page completes this step.",
  hire: ({ sim }) => `Farm stand ({F}) → Farmhands → Hire as milker, field hand or seller. ${wageAdvice(sim)}`,
  // With hands on the farm the text opens with when they start; with none it first asks for a
  // hire. The advice on supplies and payday is the same for both.
  payroll: ({ sim }) =>
    `${sim.farmhands.hands.length > 0 ? "New farmhands start the morning after hiring." : "Hire a helper in {F} → Farmhands first; they start the next morning."} Keep money for their daily wage. Milkers need cattle feed, field hands need seeds and sellers need produce. After a day's work, wages are paid at midnight. Check Farmhands ({F}) for their status. Any paid workday completes this step.`,
  clerk: `Go to Town Hall in Dazediraz; its quest pin is on your map ({M}). Between ${betweenText(meetingHours.townHall)}, right-click Agnes Pruitt at the clerk's desk. She explains petitions, meetings and council seats.`,
  council: `Inside Town Hall, between ${betweenText(meetingHours.townHall)}, right-click one of the councillors at the long table. Ask what matters to them. The council has seven votes.`,
  file: filingAdvice,
  vote({ sim, S }) {
    const bill = playersBill(sim, S);
    // Without a bill there is no name or day to give, so only the general course of a vote is
    // told. Returning here also lets the text below use the bill without further tests.
    if (!bill) {
      return "Follow your filed proposal through its vote, at 18:00 on the listed day. Four of the seven councillors must support it. Passing and losing both complete this introduction.";
    }
    // For a bill with vote day 12, the text says "vote on day 12 at 18:00 (today)" while the
    // current day is 12, and leaves out the last part on other days.
    return `${bill.name}: vote on day ${bill.voteDay} at 18:00${bill.voteDay === sim.time.day ? " (today)" : ""}. Speak to the councillors before then. Four of seven votes pass a bill. Watch the vote at Town Hall, or read its result afterwards. Either result completes this introduction.`;
  },
};

function wageAdvice(sim: SimApi): string {
  const wage = lowestWage(sim);
  // This test must come before the comparison with the player's money: null means that there is no
  // wage to compare or to print.
  if (wage === null)
    return "Nobody is looking for work today. Check again tomorrow, and track another chapter meanwhile.";
  // The lowest wage is the least that a first day can cost. At a wage of 40, a player with $39 is
  // told to save, while one with exactly $40 goes on to the advice on choosing a job.
  if (sim.player.money < wage) return `Save at least $${wage} for the first day by selling milk, crops or fish.`;
  return `They ask from $${wage} a day. Choose the job you need, and keep money for future wages.`;
}

/**
 * Takes the same path through the stages as the `file` entry of `actions`, so that card and
 * journal agree on where to go. A new stage or a changed order belongs in both, and in the choice
 * of place in `Onboarding.pin`.
 */
function filingAdvice({ sim, S, stage }: Situation): string {
  if (stage === "done" && !sim.civic.measure) {
    return `The first proposals are already law. With reputation 20 and $15 for printing, ask Agnes at Town Hall (${hoursText(meetingHours.townHall)}) to file an available petition. Build your reputation by helping townspeople and keeping promises, or track another chapter meanwhile.`;
  }
  if (stage === "visit") {
    return `When Dr. Fischer is at your farm, right-click her by the farmhouse door and agree to help. Then meet her at Town Hall to file the proposal. If she is not there, return between ${betweenText(meetingHours.fischerVisit)}, when she visits.`;
  }
  // Catches what the earlier tests leave, apart from "wait": that includes "done" while there is a
  // measure.
  if (stage !== "wait") {
    return `Meet Dr. Fischer in the Town Hall chamber between ${betweenText(meetingHours.fischerAtHall)}, and ask to file her proposal. This step is complete when a bill and its vote date appear in your journal.`;
  }
  // Version 2 promises no day, since the visit follows from what the player does; version 1 can
  // name day 3.
  return S.version === 2
    ? `First sell some carrots and meet Rosa at Harvest Market (${hoursText(meetingHours.rosa)}). Then help a neighbour, or notice poor air. After that Dr. Fischer visits (${hoursText(meetingHours.fischerVisit)}). She respects any later date that you asked for.`
    : `Dr. Lena Fischer first visits your farmhouse from day 3, between ${betweenText(meetingHours.fischerVisit)}, or after a few days if you asked her to return later. Talk to her and agree to meet at Town Hall. Work on another chapter meanwhile.`;
}

// biome-ignore format: table
export const onboardingTexts = {
  opening: {
    1: "Your journal ({J}), Quests now guides you through your home, hired help and town politics. Each chapter remembers what you have already done. You can track another chapter while waiting.",
    2: "While your carrots grow, make yourself at home: find your room, wash up and rest. Food in your bag is eaten automatically when you are hungry. Your first harvest and a delivery to Rosa will introduce the neighbours your farm can help. Optional hired help comes later, when your crop area and sales can support wages.",
  },
  ownWay: "Make yourself at home: find your room, wash up and rest. Food in your bag is eaten automatically when you are hungry. Your own sales and kindnesses will introduce the neighbours. Optional hired help comes later, when your crop area and sales can support wages.",
  finished: "You have finished the home, farmhand and politics introductions.",
  more: "More stories, fishing goals and opportunities remain in your journal ({J}), Quests.",
  firstCrop: "Your first crop leads to your first customers, then the people your farm can help.",
  outlook: "Home is useful while crops grow. Farmhands are optional once a larger crop area and sales support wages; town politics follows a real connection to your neighbours. Earlier actions are remembered.",
  underWay: "Follow one clear step at a time. Track any chapter while waiting for a worker or a vote. Earlier progress counts and completed steps stay here.",
  early: "These chapters guide you beyond the first morning. You can do their tasks early; your progress will be remembered.",
};
