// The keys window: click a job's key, press another, and the two jobs swap.

import { type KeyPairs, keyForCode, keyJobs, keyLabel, rebindKey, setKeyCapture } from "../../core/keys";
import { escapeHtml } from "../../core/text";
import { find, onClick } from "../dom";
import type { WindowHost } from "../hud-game";
import { openMenu } from "./frame";

/**
 * Lists every job with its present key and lets the player rebind one at a time. A click on a
 * job's button starts a key capture; the captured code is either refused with a message or passed
 * to the rebinding, whose result is stored in the settings and applied at once. The list is
 * rebuilt after each step, so buttons are looked up by job code and not kept.
 */
type KeyJob = (typeof keyJobs)[number];

/** More than the remap itself refuses: every function key belongs to the browser or the shell. */
const refusedKeys = /^(Escape$|Enter$|Tab$|Digit\d|Arrow|Meta|F\d)/;

/**
 * The ids are what openKeys looks up. The status role lets screen readers announce a message when
 * its text changes.
 */
const body = `
  <div id="ky-list"></div>
  <div class="keys-foot">
    <p id="ky-msg" role="status">Click a key, then press the new one. Esc leaves it as it was. If another job had that key, the two swap.</p>
    <button class="btn" id="ky-reset">Back to the usual keys</button>
  </div>`;

export function openKeys({ hud, game }: WindowHost, leave: () => void): void {
  // The capture is dropped before leaving, or it would still be waiting for a key after the window
  // is gone.
  const back = () => {
    setKeyCapture(null);
    leave();
  };
  const modal = openMenu(hud, { kind: "keys", title: "Keys", frameClass: "narrow", body, back, backId: "ky-x" });
  const list = find(modal, "#ky-list");
  const message = find(modal, "#ky-msg");
  const buttonOf = (job: KeyJob) => find(list, `[data-job="${job.code}"]`);

  function drawList(): void {
    list.innerHTML = keyJobs.map(jobRow).join("");
    for (const job of keyJobs) buttonOf(job).addEventListener("click", () => askForKey(job));
  }

  /** The button is drawn anew and so loses the focus: the key about to be pressed must not press it. */
  function askForKey(job: KeyJob): void {
    // The fresh list also clears a "Press a key…" prompt left on another job, so only one job asks
    // at a time.
    drawList();
    buttonOf(job).classList.add("pri");
    buttonOf(job).textContent = "Press a key…";
    setKeyCapture((code) => {
      if (code) takeKey(job, code);
      drawList();
      buttonOf(job).focus();
    });
  }

  // A refused key leaves the bindings as they were, and the capture's callback then redraws the
  // old label.
  function takeKey(job: KeyJob, code: string): void {
    if (refusedKeys.test(code)) message.textContent = `${keyLabel(code)} can't be changed. Pick another key.`;
    else storeKeys(rebindKey(job.code, code), `${job.label}: ${keyLabel(code)}.`);
  }

  // Both rebinding and resetting end here. The new pairs must be in the settings before they are
  // applied.
  function storeKeys(pairs: KeyPairs, report: string): void {
    game.settings.keys = pairs;
    game.keys.clear();
    game.applySettings();
    message.textContent = report;
  }

  // A prompt may still be open, so its capture is ended first; otherwise the next key would go to
  // a job no longer asking. An empty set of pairs means that no job has been moved.
  onClick(modal, "#ky-reset", () => {
    setKeyCapture(null);
    storeKeys({}, "The usual keys again.");
    drawList();
  });
  drawList();
}

/**
 * A job's code is both its identity and its usual key. The button therefore carries that code even
 * after a swap, and "usually" appears only for a job that has moved.
 */
function jobRow({ code, label }: KeyJob): string {
  const key = keyForCode(code);
  const usually = key === code ? "" : `<span class="desc">usually ${keyLabel(code)}</span>`;
  return `
    <div class="key-row">
      <span id="ky-${code}">${label} ${usually}</span>
      <button class="btn" data-job="${code}" aria-describedby="ky-${code}">${escapeHtml(keyLabel(key))}</button>
    </div>`;
}
