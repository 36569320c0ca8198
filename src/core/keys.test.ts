import { beforeEach, describe, expect, it, vi } from "vitest";
import {
  codeOfKey,
  keyForCode,
  keyLabel,
  offerKeyToCapture,
  rebindKey,
  remapKbdTags,
  remapKeyHints,
  remapTarget,
  setKeyCaps,
  setKeyCapture,
  setKeyRemap,
} from "./keys";

beforeEach(() => {
  setKeyRemap({});
  setKeyCaps([]);
});

describe("rebinding", () => {
  it("swaps two jobs, chains swaps, and ends empty when all are back", () => {
    expect(rebindKey("Space", "KeyJ")).toEqual({ KeyJ: "Space", Space: "KeyJ" });
    expect(rebindKey("Space", "KeyM")).toEqual({ KeyM: "Space", KeyJ: "KeyM", Space: "KeyJ" });
    expect(rebindKey("Space", "KeyM")).toEqual({ KeyM: "Space", KeyJ: "KeyM", Space: "KeyJ" });
    rebindKey("KeyM", "KeyM");
    expect(rebindKey("Space", "Space")).toEqual({});
  });

  it("keeps reserved keys and damaged pairs out", () => {
    expect(rebindKey("KeyW", "Digit5")).toEqual({});
    setKeyRemap({ Tab: "KeyW", KeyA: "Escape", KeyS: 7 });
    expect(["Tab", "KeyA", "KeyS"].map(remapTarget)).toEqual([undefined, undefined, undefined]);
  });

  it("knows a job without a key and a key without a job", () => {
    setKeyRemap({ KeyE: "KeyW" });
    expect([keyForCode("KeyE"), codeOfKey("KeyW"), keyForCode("KeyW")]).toEqual([null, null, "KeyE"]);
  });

  it("captures one press, swallowing repeats before it", () => {
    const captured = vi.fn();
    setKeyCapture(captured);
    const used = [
      offerKeyToCapture("Enter", true),
      offerKeyToCapture("Escape", false),
      offerKeyToCapture("KeyK", false),
    ];
    expect(used).toEqual([true, true, false]);
    expect(captured.mock.calls).toEqual([[null]]);
  });
});

describe("texts", () => {
  it("name keys by what the keyboard prints on them", () => {
    const french = { KeyQ: "a", KeyA: "q", KeyW: "z", KeyE: "e", Semicolon: "m", Digit1: "&", Backquote: "²" };
    setKeyCaps(Object.entries(french));
    expect(["KeyQ", "KeyE", "Semicolon", "Digit1"].map(keyLabel)).toEqual(["A", "E", "M", "1"]);
    expect(remapKeyHints("WASD to move. Press Q to drop.")).toBe("ZQSD to move. Press A to drop.");
    expect(remapKbdTags("<kbd>Q</kbd> drop")).toBe("<kbd>A</kbd> drop");
  });

  it("labels keys", () => {
    const labels = [null, "KeyW", "Digit5", "Numpad7", "PageUp", "F11"].map(keyLabel);
    expect(labels).toEqual(["—", "W", "5", "Num 7", "Page Up", "F11"]);
  });

  it.each([
    ["Sell at the stand (E).", "Sell at the stand (Q)."],
    ["Press E to get in, Q to drop.", "Press Q to get in, E to drop."],
    ["Anchor down. E takes the helm. E: talk", "Anchor down. Q takes the helm. Q: talk"],
    ["WASD to move, Space to jump", "ZASD to move, Ctrl to jump"],
    ["Press Enter. Vitamin E tomatoes need Space.", "Press Enter. Vitamin E tomatoes need Space."],
  ])("rewrites %s", (text, rewritten) => {
    rebindKey("KeyE", "KeyQ");
    rebindKey("KeyW", "KeyZ");
    rebindKey("Space", "ControlLeft");
    expect(remapKeyHints(text)).toBe(rewritten);
  });

  it("rewrites key caps, and a stored code never becomes markup", () => {
    setKeyRemap({ KeyZ: "KeyW", "<img>": "KeyE" });
    expect(remapKbdTags("<kbd>WASD</kbd><kbd>E</kbd><kbd>RMB</kbd><b>E</b>")).toBe(
      "<kbd>ZASD</kbd><kbd>&lt;img&gt;</kbd><kbd>RMB</kbd><b>E</b>",
    );
  });
});
