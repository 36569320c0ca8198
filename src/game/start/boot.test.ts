// @vitest-environment happy-dom
import { expect, test } from "vitest";
import { find } from "../../ui/dom";
import { Game } from "../game";
import { SaveStore } from "../saves/save-store";
import { slotKey } from "../saves/slots";
import { MemoryFiles, MemoryStorage } from "../saves/test-storage";
import { loadSettings } from "../settings/stored-settings";

test("where the game cannot draw, that is said, and nobody is asked about a damaged farm", async () => {
  document.body.innerHTML = '<canvas id="gl"></canvas><div id="ui"></div>';
  const canvas = find<HTMLCanvasElement>(document, "#gl");
  canvas.getContext = () => null;
  const storage = new MemoryStorage({ [slotKey(1)]: "{cut" });
  const saveStore = new SaveStore({ storage, fetcher: new MemoryFiles().fetcher, launcher: false });
  const game = new Game(canvas, find(document, "#ui"), loadSettings(storage), saveStore, null);
  await expect(game.boot()).rejects.toThrow("WebGL");
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(document.body.textContent).toContain("WebGL");
  expect(document.querySelector("#recovery-status")).toBeNull();
});
