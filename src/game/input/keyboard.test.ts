import { expect, test } from "vitest";
import type { GameContext } from "../state";
import { onKeyUp } from "./keyboard";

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
