// The window shown when the game cannot go on. It has no way back: the player saves and leaves, or just leaves.

import { escapeHtml } from "../../core/text";
import { onClick } from "../dom";
import type { WindowHost } from "../hud-game";

export function showHalt({ hud, game }: WindowHost, reason: string): void {
  const modal = hud.openModal(
    `<header><h2>The game has stopped</h2></header>
    <div class="body collapse">
      <p class="collapse-cause">${escapeHtml(reason)}</p>
      <p class="mut">Your last save is safe. You can still save the farm as it is now, and open it again from the title screen.</p>
      <button class="btn pri big" id="ht-save">Save and leave</button>
      <button class="btn" id="ht-leave">Leave without saving</button>
      <p class="down" role="alert" data-desktop-error></p>
    </div>`,
    "narrow",
  );
  modal.dataset.kind = "halt";
  modal._back = () => {};
  onClick(modal, "#ht-save", () => game.quitTo("title", true));
  onClick(modal, "#ht-leave", () => game.quitTo("title", false));
}
