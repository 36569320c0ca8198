// The pause menu: the way to every other menu, and out of the game.

import type { ModalWindow } from "../../api/hud";
import { keyForCode, keyLabel, remapKbdTags } from "../../core/keys";
import { escapeHtml } from "../../core/text";
import { version } from "../../core/version";
import { find, onClick } from "../dom";
import type { HudGame, WindowHost } from "../hud-game";

/** The default keys, and markup that says what they do. */
// biome-ignore format: table
const quickControls: readonly [key: string, text: string][] = [
  ["WASD", "Move · <kbd>Space</kbd> jump/swim · <kbd>Shift</kbd> sprint"],
  ["LMB", "Harvest ripe crops, clear dead ones, pick up sprinklers/saplings"],
  ["RMB", "Use the selected tool: till, water (3×3), plant, feed, fertilize, place. Also milk cows, sleep in bed, open the stand"],
  ["1–0", "Select tool (or mouse wheel) · <kbd>I</kbd> pack and crafting · <kbd>Q</kbd> drop"],
  ["E", "Get in or out of the truck, open doors"],
  ["F", "Open the farm stand from anywhere on your farm"],
  ["G", "God Mode: observe air, weather, economy, politics; change time speed; get involved"],
  ["R", "Fishing rod: hold and release LMB to cast, LMB to strike, hold LMB to reel, RMB to reel in; T tackle, Y rod"],
  ["J", "Journal: quests, fish species, records, tournaments, tackle shop, cooler"],
  ["B", "Your businesses: run the ones you own, buy from the bank, buy loans"],
  ["V", "Rifle out / away (right mouse: scope, left mouse: fire, Shift: hold your breath)"],
  ["C", "Crouch: move quietly when stalking"],
  ["L", "Hunting: licence, tags, gear, trophies and the valley records"],
  ["H", "Show or hide the key card in the corner"],
  ["N", "Messages: the last 40 messages, news and catches"],
  ["Tab", "Read notification pages; each stays until you close it"],
  ["M", "Map: you, your farmhouse, truck and skiff, the waters and your quests"],
];

/**
 * Builds the menu from markup, then wires its buttons by id. Going back from a question calls this
 * again instead of restoring the old buttons, so it must work while the game is already paused.
 */
export function openPause(host: WindowHost): void {
  const { hud, game } = host;
  // Once paused, `mode` says only "paused", so the mode from before decides. A `prevMode` of
  // "godexit" gives true, and a missing one counts as the farm.
  const fromGodMode = (game.mode === "paused" ? game.prevMode : game.mode)?.startsWith("god") ?? false;
  const modal = hud.openModal(pauseMarkup(fromGodMode, game.canQuitToDesktop), "pause-menu");
  // `ask` changes this to "quit" while a question stands in the menu.
  modal.dataset.kind = "pause";

  onClick(modal, "#p-res", () => game.closeUI());
  onClick(modal, "#p-save", (button) => saveGame(game, button));
  onClick(modal, "#p-god", () => {
    // The window has to be closed before the mode changes. The argument sets this apart from
    // resuming: the mouse is not taken for the farm.
    game.closeUI(true);
    game.toggleGod(!fromGodMode);
  });
  onClick(modal, "#p-set", () => hud.openSettings());
  // The keys window is handed its way back, which opens a new pause menu.
  onClick(modal, "#p-keys", () => hud.openKeys(() => hud.openPause()));
  onClick(modal, "#p-farms", () => hud.openFarms());
  onClick(modal, "#p-chron", () => hud.openChronicle());
  onClick(modal, "#p-qtitle", () => confirmQuit(host, modal, "title"));
  // Same condition as in `pauseMarkup`, so the handler is wired only when the button exists.
  if (game.canQuitToDesktop) onClick(modal, "#p-qdesk", () => confirmQuit(host, modal, "desktop"));
  onClick(modal, "#p-retire", () => confirmRetiring(host, modal));
}

/**
 * Returns markup only; the ids in it are what `openPause`, `ask` and the handlers look for, so
 * they must change together.
 */
function pauseMarkup(fromGodMode: boolean, canQuitToDesktop: boolean): string {
  // Looked up by the default key's code, so the button shows the key the player has now. The label
  // is text and needs escaping.
  const godKey = escapeHtml(keyLabel(keyForCode("KeyG")));
  // The texts go in unescaped because they hold `<kbd>` tags of their own. `remapKbdTags` later
  // goes over the joined list, so the table keeps naming default keys.
  const controls = quickControls.map(([key, text]) => `<dt><kbd>${key}</kbd></dt><dd>${text}</dd>`).join("");
  return `
    <header><h2>Paused</h2><span class="sp"></span><span class="desc">Quenmarl v${version}</span></header>
    <div class="body">
      <p class="pause-summary">
        <b>${fromGodMode ? "God Mode" : "On the farm"}</b> · Take your time. The game is paused.<br>
        <span class="desc">Esc resumes. In a submenu, Esc goes back one step.</span>
      </p>
      <div id="p-actions">
        <button class="btn pri big wide" id="p-res" data-autofocus>${fromGodMode ? "Resume God Mode" : "Resume farming"} <kbd>Esc</kbd></button>
        <button class="btn" id="p-save">Save game</button>
        <button class="btn" id="p-god">${fromGodMode ? "Return to farm" : "Open God Mode"} <kbd>${godKey}</kbd></button>
        <button class="btn" id="p-set">Settings</button>
        <button class="btn" id="p-keys">Controls</button>
        <button class="btn" id="p-farms">Your farms…</button>
        <button class="btn" id="p-chron">Town chronicle</button>
      </div>
      <div class="pause-quit">
        <button class="btn" id="p-qtitle">Quit to title</button>
        ${canQuitToDesktop ? '<button class="btn" id="p-qdesk">Quit to desktop</button>' : ""}
        <button class="btn" id="p-retire">Retire…</button>
      </div>
      <details><summary>Quick controls</summary><dl class="quick-controls">${remapKbdTags(controls)}</dl></details>
    </div>`;
}

/**
 * The button is its own status line. It is disabled before the first await, so a second click
 * cannot start another save meanwhile.
 */
async function saveGame(game: HudGame, button: HTMLButtonElement): Promise<void> {
  button.disabled = true;
  button.textContent = "Saving…";
  const saved = await game.saveNow();
  button.disabled = false;
  // A failed save leaves the button enabled, and pressing it again is the retry. The focus comes
  // back only if it rests on the body, so a player who has moved on is not pulled back.
  button.textContent = saved ? "Saved" : "Save failed — try again";
  // Disabling the button dropped the focus.
  if (document.activeElement === document.body) button.focus();
}

/** Puts a question with its answers and a Cancel button in place of the menu's actions, and answers their area. */
function ask({ hud }: WindowHost, modal: ModalWindow, question: string, answers: string): HTMLElement {
  // Only the content of this area is replaced. The element stays, so callers can wire their
  // answers in what is returned.
  const actions = find(modal, "#p-actions");
  // `question` and `answers` are inserted as markup, so anything but fixed text would have to be
  // escaped first.
  actions.innerHTML = `<p class="pause-question wide">${question}</p>${answers}<button class="btn" id="p-cancel">Cancel</button>`;
  // Otherwise another quit or retire button could be pressed while the question stands.
  find(modal, ".pause-quit").hidden = true;
  modal.dataset.kind = "quit";
  // Escape and Cancel share this function, so both lead back to a fresh menu and not out of the
  // pause.
  modal._back = () => hud.openPause();
  // The pressed button is now hidden. Focus goes to Cancel, so a stray Enter or Space takes the
  // question back instead of quitting.
  onClick(actions, "#p-cancel", modal._back).focus();
  return actions;
}

/**
 * `target` picks the wording and is passed on to `quitTo`, whose second argument says whether to
 * save first.
 */
function confirmQuit(host: WindowHost, modal: ModalWindow, target: "title" | "desktop"): void {
  const actions = ask(
    host,
    modal,
    target === "desktop" ? "Quit Quenmarl?" : "Go back to the title screen?",
    `<button class="btn pri big wide" id="p-qsave">Save and quit</button>
    <button class="btn" id="p-qnosave">Quit without saving</button>`,
  );
  onClick(actions, "#p-qsave", () => {
    // Replaces both answers before saving starts, so neither can be pressed in the meantime.
    // `role="status"` lets screen readers announce the wait.
    actions.innerHTML = '<p class="pause-question wide" role="status">Saving…</p>';
    return host.game.quitTo(target, true);
  });
  onClick(actions, "#p-qnosave", () => host.game.quitTo(target, false));
}

/**
 * Unlike quitting, this leaves the session running: it only swaps the menu for the epilogue.
 */
function confirmRetiring(host: WindowHost, modal: ModalWindow): void {
  const question = "Retire from farming and read the epilogue? You can keep playing afterwards.";
  const actions = ask(host, modal, question, '<button class="btn pri" id="p-retire-yes">Retire</button>');
  onClick(actions, "#p-retire-yes", () => host.hud.showEpilogue());
}
