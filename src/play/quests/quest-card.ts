// Several trackers may have something to say, and the HUD has one card: the first of this order that has an action.

import type { GameApi } from "../../api/game";
import type { QuestCard } from "../../api/hud";
import { remapKeyHints } from "../../core/keys";
import { newestStory } from "./stories/under-way";

export type CardGame = Pick<
  GameApi,
  "sim" | "quests" | "questFocus" | "firstDay" | "onboarding" | "connections" | "starter"
>;

const candidates: readonly ((game: CardGame) => QuestCard | null)[] = [
  ({ quests }) => ({ title: "Urgent in the valley", action: remapKeyHints(quests.goal(true)) }),
  (game) => game.questFocus && game[game.questFocus].tracker(),
  guideCard,
  ({ onboarding }) => (onboarding.tracked === "home" ? onboarding.tracker() : null),
  ({ connections }) => connections.tracker(),
  ({ onboarding }) => onboarding.tracker(),
  visitCard,
  ({ starter }) => starter.tracker(),
  ({ sim: { civic } }) => ({ title: civic.measure?.name ?? "Town politics", action: remapKeyHints(civic.goal) }),
  storyCard,
];

export function pickQuestTracker(game: CardGame): QuestCard | null {
  for (const candidate of candidates) {
    const card = candidate(game);
    if (card?.action) return card;
  }
  return null;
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
      ? "Dr. Fischer is by your farmhouse door until 18:00. Right-click her to hear about town politics."
      : "Dr. Fischer visits your farmhouse between 08:00 and 18:00. Return during those hours and right-click her.";
  return { title: "Meet Dr. Fischer", action };
}

function storyCard({ sim, quests }: CardGame): QuestCard {
  const action = remapKeyHints(quests.goal());
  const story = newestStory(sim.quests);
  if (!story) return { title: "A story in the valley", action };
  return { title: story.title, action, step: story.step + 1, total: story.of, completed: story.step };
}
