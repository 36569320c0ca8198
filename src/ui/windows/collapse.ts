// The window shown when the farmer's health runs out. Its only way out is waking up.

import { escapeHtml } from "../../core/text";
import { onClick } from "../dom";
import type { WindowHost } from "../hud-game";

export function showDeath({ hud, game }: WindowHost, cause: string, then: () => void): void {
  const modal = hud.openModal(
    `<header><h2>You collapsed</h2></header>
    <div class="body collapse">
      <p class="collapse-cause">${escapeHtml(cause)}</p>
      <p class="mut">Neighbours found you and drove you to Dazediraz Clinic. You wake up at home the next morning. The clinic will send a bill.</p>
      <button class="btn pri big" id="dt-wake">Wake up (Esc)</button>
    </div>`,
    "narrow",
  );
  modal.dataset.kind = "recovery";
  modal._back = () => {
    game.closeUI(true);
    then();
  };
  onClick(modal, "#dt-wake", modal._back);
}
