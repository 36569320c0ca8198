// The card under the clock that tells the current step of a quest.
// Its texts are shown as they come: the quest trackers have already written the player's keys into them.

import type { QuestCard } from "../../api/hud";
import { keyForCode, keyLabel } from "../../core/keys";
import { clamp } from "../../core/math";
import { escapeHtml } from "../../core/text";
import { setMarkup, setShown } from "../dom";

/** Fills the card, or hides it when there is nothing to do; true when it changed. A text is a bare action. */
export function drawQuestCard(element: HTMLElement, card: QuestCard | string | null | undefined): boolean {
  const markup = questMarkup(typeof card === "string" ? { action: card } : (card ?? {}));
  setShown(element, markup !== "");
  return setMarkup(element, markup);
}

function questMarkup(card: QuestCard): string {
  if (!card.action) return "";
  return `
    <div class="eyebrow">CURRENT QUEST</div>
    <h3>${escapeHtml(card.title || "Your next step")}</h3>
    ${progressMarkup(card)}
    <div class="quest-action">${escapeHtml(card.action)}</div>
    <div class="desc"><kbd>${escapeHtml(keyLabel(keyForCode("KeyJ")))}</kbd> Journal · Quests and details</div>`;
}

function progressMarkup({ total = 0, step, completed }: QuestCard): string {
  if (!Number.isInteger(total) || total <= 0) return "";
  const done = clamp(completed || 0, 0, total);
  return `
    <div class="desc">Step ${clamp(step || 1, 1, total)} of ${total} · ${done} complete</div>
    <div class="prog" role="progressbar" aria-label="Quest steps completed"
      aria-valuemin="0" aria-valuemax="${total}" aria-valuenow="${done}"><i style="width:${(100 * done) / total}%"></i></div>`;
}
