// @vitest-environment happy-dom
import { expect, test } from "vitest";
import { find } from "../../ui/dom";
import { Game } from "../game";
import { SaveStore } from "../saves/save-store";
import { slotKey } from "../saves/slots";
import { MemoryFiles, MemoryStorage } from "../saves/test-storage";
import { loadSettings } from "../settings/stored-settings";

/** In a page that cannot draw. */
function makeGame(storage: MemoryStorage): Game {
  document.body.innerHTML = '<canvas id="gl"></canvas><div id="ui"></div>';
  const canvas = find<HTMLCanvasElement>(document, "#gl");
  canvas.getContext = () => null;
  const saveStore = new SaveStore({ storage, fetcher: new MemoryFiles().fetcher, launcher: false });
  return new Game(canvas, find(document, "#ui"), loadSettings(storage), saveStore, null);
}

test("where nothing can be kept, the cause is named", async () => {
  const storage = new MemoryStorage();
  storage.getItem = () => {
    throw new Error("Access is denied.");
  };
  await makeGame(storage).boot();
  expect(document.body.textContent).toContain("blocks site data");
});

test("where the game cannot draw, that is said, and nobody is asked about a damaged farm", async () => {
  const game = makeGame(new MemoryStorage({ [slotKey(1)]: "{cut" }));
  await expect(game.boot()).rejects.toThrow("WebGL");
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(document.body.textContent).toContain("WebGL");
  expect(document.querySelector("#recovery-status")).toBeNull();
});
