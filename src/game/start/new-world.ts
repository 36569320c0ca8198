// Replacing the valley with a fresh one, without reloading the page.
import { errorText } from "../../core/text";
import { updatePlayPrompt } from "../input/mouse-capture";
import { slotKey } from "../saves/slots";
import type { GameContext } from "../state";
import { createWorld } from "../valley/create-world";
import { LoadingScreen } from "./loading-screen";
import { removeTitle, startPlaying } from "./title";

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
  // The valley behind the title is as fresh as a new one while nobody has played in it, and it is ready now.
  const untouched = game.mode === "title" && game.valleyIsNew;
  if (game.hud.isModalOpen()) game.closeUI(true);
  if (untouched) return startPlaying(game);

  removeTitle(game);
  game._sceneTools.close();
  game.god.hide();
  game.mode = "loading";
  game.hud.show(false);
  updatePlayPrompt(game);
  const loading = new LoadingScreen();
  try {
    await createWorld(game, randomSeed(), null, loading.progress);
  } catch (error) {
    console.error(error);
    loading.fail(`The new world could not be made. Your saved farms are untouched. (${errorText(error)})`);
    loading.offerReload();
    return;
  }
  loading.remove();
  startPlaying(game);
}
