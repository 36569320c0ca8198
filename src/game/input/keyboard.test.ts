import { expect, test } from "vitest";
import type { GameContext } from "../state";
import { onKeyDown, onKeyUp } from "./keyboard";

test("no key stays held after a shortcut with Command, which hides the other key's release", () => {
  const keys = new Set(["KeyW", "MetaLeft"]);
  onKeyUp({ keys } as unknown as GameContext, { code: "MetaLeft" } as KeyboardEvent);
  expect(keys.size).toBe(0);
});

test("a browser gets no release of Escape, on which it would free the mouse again", () => {
  const release = Object.assign(new Event("keyup", { cancelable: true }), { code: "Escape" });
  onKeyUp({ keys: new Set(), capture: {} } as unknown as GameContext, release as unknown as KeyboardEvent);
  expect(release.defaultPrevented).toBe(true);
});

test("in play a browser does not get Tab, which would free the mouse, though there is nothing to read", () => {
  const hud = { isModalOpen: () => false, notices: {}, openNotices() {} };
  const press = Object.assign(new Event("keydown", { cancelable: true }), { code: "Tab" });
  onKeyDown({ mode: "farmer", hud } as unknown as GameContext, press as unknown as KeyboardEvent);
  expect(press.defaultPrevented).toBe(true);
});
