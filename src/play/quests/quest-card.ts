// Several trackers may have something to say, and the HUD has one card: the first of this order that has an action.
// The compass shows where it leads.

import type { GameApi } from "../../api/game";
import type { QuestCard } from "../../api/hud";
import type { MapPin, QuestFocus } from "../../api/quests";
import { remapKeyHints } from "../../core/keys";
import { betweenText, meetingHours } from "../../core/meeting-hours";
import { clockText } from "../../core/time";
import type { PinsGame } from "./quest-pins";
import { campaignPin, guidePin, isResting, storyPin, urgentPin } from "./quest-pins";
import { newestStory } from "./stories/under-way";

export type CardGame = PinsGame & Pick<GameApi, "quests" | "questFocus">;

interface Claim {
  card(game: CardGame): QuestCard | null;
  /** Asked only of the claim that has the card. */
  pin(game: CardGame): MapPin | null;
}

const claims: readonly Claim[] = [
  {
    card: ({ quests }) => ({ title: "Urgent in the valley", action: remapKeyHints(quests.goal(true)) }),
    pin: ({ sim }) => urgentPin(sim),
  },
  {
    card: (game) => game.questFocus && game[game.questFocus].tracker(),
    pin: (game) => game.questFocus && game[game.questFocus].pin(),
  },
  { card: guideCard, pin: ({ firstDay }) => guidePin(firstDay) },
  { card: homeCard, pin: ({ onboarding }) => onboarding.pin() },
  { card: ({ connections }) => connections.tracker(), pin: ({ connections }) => connections.pin() },
  { card: ({ firstDay }) => firstDay.errand(), pin: ({ firstDay }) => guidePin(firstDay) },
  // She is at the door until the evening; the farm's next steps can wait for her.
  {
    card: (game) => (game.sim.civic.fischer === "farm" ? visitCard(game) : null),
    pin: ({ sim }) => campaignPin(sim.civic),
  },
  { card: chapterCard, pin: ({ onboarding }) => onboarding.pin() },
  { card: visitCard, pin: ({ sim }) => campaignPin(sim.civic) },
  { card: ({ starter }) => starter.tracker(), pin: ({ starter }) => starter.pin() },
  {
    card: ({ sim: { civic } }) =>
      isResting(civic) ? null : { title: civic.measure?.name ?? "Town politics", action: remapKeyHints(civic.goal) },
    pin: ({ sim }) => campaignPin(sim.civic),
  },
  { card: storyCard, pin: newestStoryPin },
  // Without an open step, the onboarding only says what to wait for.
  { card: ({ onboarding }) => onboarding.tracker(), pin: () => null },
];

export function pickQuestTracker(game: CardGame): QuestCard | null {
  for (const claim of claims) {
    const card = claim.card(game);
    if (!card?.action) continue;
    const pin = claim.pin(game);
    return { ...card, mark: pin && { name: pin.name, x: pin.x, z: pin.z, icon: "◆" } };
  }
  return null;
}

/** The list of which the journal marks a chapter as tracked: the player's choice, or else the one with the card. */
export function trackedList(game: Pick<GameApi, "questFocus" | "onboarding" | "connections">): QuestFocus {
  if (game.questFocus) return game.questFocus;
  return homeCard(game) || !game.connections.tracker() ? "onboarding" : "connections";
}

function homeCard(game: Pick<GameApi, "onboarding">): QuestCard | null {
  return game.onboarding.tracked === "home" ? chapterCard(game) : null;
}

function chapterCard({ onboarding }: Pick<GameApi, "onboarding">): QuestCard | null {
  const card = onboarding.tracker();
  return card?.step ? card : null;
}

/** The wheat guide names the default keys; the carrot guide names the player's. */
function guideCard({ firstDay }: CardGame): QuestCard | null {
  const card = firstDay.tracker();
  return card?.action && firstDay.version === 1 ? { ...card, action: remapKeyHints(card.action) } : card;
}

function visitCard({ sim: { civic } }: CardGame): QuestCard | null {
  if (civic.stage !== "visit" || !civic.goal) return null;
  const action =
    civic.fischer === "farm"
      ? `Dr. Fischer is by your farmhouse door until ${clockText(meetingHours.fischerVisit.until)}. Right-click her to hear about town politics.`
      : `Dr. Fischer visits your farmhouse between ${betweenText(meetingHours.fischerVisit)}. Return during those hours and right-click her.`;
  return { title: "Meet Dr. Fischer", action };
}

function newestStoryPin(game: CardGame): MapPin | null {
  const story = newestStory(game.sim.quests);
  return story ? storyPin(game, story) : null;
}

function storyCard({ sim, quests }: CardGame): QuestCard {
  const action = remapKeyHints(quests.goal());
  const story = newestStory(sim.quests);
  if (!story) return { title: "A story in the valley", action };
  return { title: story.title, action, step: story.step + 1, total: story.of, completed: story.step };
}
