// Replacing the valley with a fresh one, without reloading the page.
import { errorText } from "../../core/text";
import { drawFirstPicture } from "../frame/first-picture";
import { noteLastSeed } from "../saves/last-seed";
import { pageStorage } from "../saves/page-storage";
import { slotKey } from "../saves/slots";
import { LoadingScreen } from "../screens/loading-screen";
import { startPlaying, stopPlaying } from "../screens/title";
import type { GameContext } from "../state";
import { createWorld } from "../valley/create-world";

export function randomSeed(): number {
  return Math.floor(Math.random() * 1_000_000);
}

/** The slot's old save stays where it is until the new farm's first save. */
export async function newWorld(game: GameContext, skipProtect = false): Promise<void> {
  try {
    if (!skipProtect) await game.saveStore.preserve(slotKey(game.saveSlot));
  } catch {
    return game.hud.message("Could not protect your existing farm. Starting over was cancelled.", 7);
  }
  // The button stays on the screen while the save is protected, and two valleys cannot be made at once.
  if (game.mode === "loading") return;

  // The valley behind the title is as fresh as a new one while nobody has played in it, and it is ready now.
  if (game.mode === "title" && game.valleyIsNew) {
    if (game.hud.isModalOpen()) game.closeUI(true);
    noteLastSeed(pageStorage, game.seed);
    return startPlaying(game);
  }

  stopPlaying(game);
  const loading = new LoadingScreen();
  try {
    await createWorld(game, randomSeed(), null, loading.progress);
  } catch (error) {
    console.error(error);
    loading.fail(`The new world could not be made. Your saved farms are untouched. (${errorText(error)})`);
    loading.offerReload();
    return;
  }
  // The last save is now the old farm's, as it was left.
  game.saving.beforePause = null;
  noteLastSeed(pageStorage, game.seed);
  startPlaying(game);
  drawFirstPicture(game);
  loading.remove();
}
