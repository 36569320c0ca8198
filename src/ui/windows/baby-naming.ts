// The window in which the player names a newborn. Leaving it keeps the name that the town gave.
import type { GameApi } from "../../api/game";
import type { Newborn } from "../../api/windows";
import { escapeHtml, firstWord } from "../../core/text";
import { find, onClick } from "../dom";
import { openMenu } from "./frame";

/** `onNamed` runs once the town has been told. */
export function openBabyNaming(
  game: Pick<GameApi, "hud" | "sim" | "closeUI">,
  baby: Newborn,
  onNamed: () => void,
): void {
  // Only the first word can be edited. The rest, which may be several words or none, is shown
  // beside the field.
  const [given, ...surname] = baby.name.split(" ");
  const modal = openMenu(game.hud, {
    kind: "baby",
    title: `A baby ${baby.fem ? "girl" : "boy"}`,
    body: `<p><label for="baby-name">What will you call ${baby.fem ? "her" : "him"}?</label></p>
      <p><input type="text" id="baby-name" maxlength="18" autocomplete="off" data-autofocus>
      <span class="mut">${escapeHtml(surname.join(" "))}</span></p>
      <button class="btn pri" id="baby-ok">That's the name</button>`,
    back: () => game.closeUI(),
    backId: "baby-keep",
    backLabel: "Keep name (Esc)",
  });
  const field = find<HTMLInputElement>(modal, "#baby-name");
  // Set as a property, the name needs no escaping, unlike the surname in the markup.
  field.value = given;
  setTimeout(() => {
    field.focus();
    field.select();
  }, 50);

  const confirm = () => {
    // The field's text is passed on as typed. Whatever the answer, the callback runs and the
    // window closes; only the welcome depends on success.
    const result = game.sim.familyOp("name", { cid: baby.cid, name: field.value });
    onNamed();
    game.closeUI();
    if (result.ok) game.hud.message(`Welcome to the world, ${firstWord(result.name)}.`, 5);
  };
  onClick(modal, "#baby-ok", confirm);
  field.addEventListener("keydown", (event) => {
    // While an input method is composing, Enter accepts its suggestion and must not submit the
    // name.
    if (event.key !== "Enter" || event.isComposing) return;
    event.preventDefault();
    // Keeps this Enter from also reaching key handlers on the elements around the field.
    event.stopPropagation();
    confirm();
  });
}
