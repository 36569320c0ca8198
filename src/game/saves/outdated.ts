// A tab may be forgotten while its farms are played on elsewhere: in the window, or in another browser. It must not save
// an old farm over the newer one, so the launcher refuses its changes. But a tab that is closing waits for no answer, and
// page storage is its own. So whoever waits for it leaves word there of the latest save.
import { farmListKey, isUnknownSave, type KnownSaves, lastStamp } from "../../core/farm-list";
import { finiteOr } from "../../core/math";
import type { GameContext } from "../state";
import { pageStorage } from "./page-storage";
import { retirePage } from "./quit";

const latestSaveKey = "quenmarl-latest-save";

/** A save that this page has only sent proves nothing: it may be of a farm that was played on elsewhere. */
export function knownSaves({ saving }: Pick<GameContext, "saving">): KnownSaves {
  return { until: saving.knownUntil, own: saving.sentStamps };
}

export function noteKnownUntil({ saving }: Pick<GameContext, "saving">, savedAt: number): void {
  saving.knownUntil = Math.max(saving.knownUntil, savedAt);
  saving.sentStamps = saving.sentStamps.filter((stamp) => stamp > saving.knownUntil);
}

/** For a page that waits until another one closes. */
export async function leaveWordOfLatestSave(): Promise<void> {
  try {
    const list = await fetch(`/save/${farmListKey}`, { cache: "no-store" });
    if (list.ok) pageStorage.setItem(latestSaveKey, String(lastStamp(await list.json())));
  } catch {
    // The launcher still refuses what comes from an old page.
  }
}

/** Ends this page's play when the farms were played on elsewhere, and then answers true. */
export function retireIfOutdated(game: GameContext): boolean {
  let latest: string | null = null;
  try {
    latest = pageStorage.getItem(latestSaveKey);
  } catch {
    // Nobody could leave word there.
  }
  if (!isUnknownSave(finiteOr(Number(latest)), knownSaves(game))) return false;
  retireOutdated(game);
  return true;
}

export function retireOutdated(game: GameContext): void {
  // While a valley is made there is none to release; the next save asks again.
  if (game.mode === "loading") return;
  game.quitting = true;
  retirePage(
    game,
    "Your farms were played on elsewhere, so this page is out of date. It saves nothing any more.",
  ).offerReload();
}

/** Word that is there already was left for an earlier page. New word arrives as soon as it is left. */
export function listenForWord(game: GameContext): void {
  try {
    pageStorage.removeItem(latestSaveKey);
  } catch {
    // There is none.
  }
  window.addEventListener("storage", ({ key }) => key === latestSaveKey && retireIfOutdated(game));
}
