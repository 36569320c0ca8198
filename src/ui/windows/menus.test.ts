// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from "vitest";
import { offerKeyToCapture } from "../../core/keys";
import { presetGfx } from "../../engine/quality/graphics";
import { find } from "../dom";
import type { Hud } from "../hud/hud";
import { click, type TestGame, testGame, textOf } from "../hud/test-game";
import { bindDisplayModeButton } from "./display-mode";

/**
 * Drives the windows as a player would: each test opens one through `hud`, clicks or types by
 * selector, and compares the text shown, the settings and `game.calls`. That log keeps the order
 * of effects, so a test can tell that a window closed before something else happened. `game` and
 * `hud` are built anew before each test, so changes to slots, settings or the town do not reach
 * the next one. Handlers that await something need `settle` before their result can be read.
 */
let game: TestGame;
let hud: Hud;
beforeEach(() => {
  game = testGame();
  hud = game.hud;
});

/**
 * The type argument is a convenience: lists and buttons are fetched through it too, for their
 * `value` or `disabled`.
 */
const field = (selector: string) => find<HTMLInputElement>(document, selector);
/**
 * The timeout fires only after the promise callbacks already queued, so handlers waiting on
 * resolved promises have finished by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

/**
 * Setting `value` from a script fires no event, so the events are sent by hand: "input" stands for
 * dragging or typing, "change" for letting go or picking from a list.
 */
function enter(selector: string, value: string | number, ...events: string[]): void {
  field(selector).value = String(value);
  for (const type of events) field(selector).dispatchEvent(new Event(type, { bubbles: true }));
}

describe("the pause menu", () => {
  it("leads back to the farm from God Mode without taking the mouse", () => {
    // Any mode that starts with "god" counts as God Mode for the pause menu, this one included.
    game.mode = "godexit";
    hud.openPause();
    expect([textOf("#p-res"), textOf("#p-god")]).toEqual(["Resume God Mode Esc", "Return to farm G"]);
    click("#p-god");
    // The window closes before the mode changes, and `false` asks for the farm.
    expect(game.calls).toEqual(["ui_open", "ui_close", "toggleGod false"]);
  });

  it("says when saving failed", async () => {
    game.saveNow = async () => false;
    hud.openPause();
    click("#p-save");
    // Read without `settle`: the label and the disabled state change before the handler first
    // awaits.
    expect([textOf("#p-save"), field("#p-save").disabled]).toEqual(["Saving…", true]);
    await settle();
    expect([textOf("#p-save"), field("#p-save").disabled]).toEqual(["Save failed — try again", false]);
  });

  it("asks before quitting, and Escape takes the question back", () => {
    hud.openPause();
    click("#p-qtitle");
    // Calls what Escape would. The menu is built anew, so the save button that the question had
    // replaced is there again.
    hud.modal?._back?.();
    expect(textOf("#p-save")).toBe("Save game");
    click("#p-qtitle");
    click("#p-qsave");
    // The menu was opened twice, yet "ui_open" is expected once: going back from a question is no
    // new opening.
    expect(game.calls).toEqual(["ui_open", "quitTo title true"]);
  });
});

describe("the settings", () => {
  it("keep the quality list and the single values in step", () => {
    hud.openSettings();
    // A view distance of 160 belongs to no preset, so the list turns to "custom". Putting back the
    // one value that differed makes it "high" again.
    enter("#pf-vd", 160, "input");
    expect([game.settings.preset, field("#s-preset").value]).toEqual(["custom", "custom"]);
    enter("#pf-vd", presetGfx("high").viewDist, "input");
    expect(field("#s-preset").value).toBe("high");
    enter("#s-preset", "low", "change");
    // Picking "custom" changes no value: what "low" had set stays, with the glow off.
    enter("#s-preset", "custom", "change");
    expect([game.settings.gfx, field("#pf-glow").checked]).toEqual([presetGfx("low"), false]);
    click("#pf-glow");
    // Ticking the glow also brings its levels to 5, as glow without levels would show nothing of
    // the choice.
    expect(game.settings.gfx).toMatchObject({ glow: true, glowLevels: 5 });
  });

  it("apply what rebuilds meshes only when the slider is let go", () => {
    hud.openSettings();
    enter("#pf-vegetation", 0.4, "input");
    // While dragging, only the text beside the slider moves, here to "Low" for 0.4. The log holds
    // no "apply" until the "change" event.
    expect([textOf("#pf-vegetation + .num"), game.calls]).toEqual(["Low", ["ui_open"]]);
    enter("#pf-vegetation", 0.4, "change");
    expect([game.settings.gfx?.vegetation, game.calls]).toEqual([0.4, ["ui_open", "apply"]]);
  });

  it("have a slider for each kind of sound", () => {
    hud.openSettings();
    // The ids are shorter than the settings they write, such as `mus` for `musicVol`. Four
    // different levels show up a slider wired to the wrong one.
    for (const [id, level] of Object.entries({ vol: 0.1, mus: 0.2, fx: 0.3, amb: 0.4 }))
      enter(`#s-${id}`, level, "input");
    expect(game.settings).toMatchObject({ volume: 0.1, musicVol: 0.2, sfxVol: 0.3, ambVol: 0.4 });
  });

  it("keep the window's size while the interface size is dragged", () => {
    const zoom = () => hud.modal?.style.getPropertyValue("--mz");
    hud.openSettings();
    enter("#s-ui", 0.8, "input");
    // The drag to 0.8 leaves the window's own zoom at 1.000; only the release brings it to 0.800.
    expect(zoom()).toBe("1.000");
    enter("#s-ui", 0.8, "change");
    expect(zoom()).toBe("0.800");
  });

  it("open over the title screen without a town, and close without taking the mouse", () => {
    // With no `sim`, the window has to leave out the rows that need a town instead of reading from
    // it.
    Object.assign(game, { mode: "title", sim: undefined });
    hud.openSettings();
    expect(document.querySelector("#s-age, #s-display")).toBeNull();
    click("#st-x");
    // Closing must leave the mode at "title" and log nothing beyond the opening and closing.
    expect([game.mode, game.calls]).toEqual(["title", ["ui_open", "ui_close"]]);
  });
});

describe("the display mode button", () => {
  it("believes a notice over an older answer, and reports a switch that fails", async () => {
    const button = document.createElement("button");
    const report = vi.fn();
    const unsubscribe = vi.fn();
    const dispose = bindDisplayModeButton(
      button,
      {
        getFullscreen: async () => false,
        toggleFullscreen: () => Promise.reject(new Error("")),
        onFullscreenChanged(notify) {
          // The notice says fullscreen while the answer to `getFullscreen` says windowed. The
          // label must follow the notice, whichever is handled last.
          queueMicrotask(() => notify(true));
          return unsubscribe;
        },
      },
      report,
    );
    await settle();
    button.click();
    await settle();
    // The failed switch leaves the label as it was and the button usable for another try.
    expect([button.textContent, button.disabled]).toEqual(["Fullscreen — switch to windowed", false]);
    dispose();
    button.click();
    await settle();
    // One report for two clicks: the click after `dispose` no longer reaches the handler.
    expect(report.mock.calls).toEqual([["Could not change display mode."]]);
    expect(unsubscribe).toHaveBeenCalledOnce();
  });
});

describe("the keys window", () => {
  // Taking a key that has another job swaps the two, so both pairs are stored and no job is left
  // without a key. F2 is refused, and Escape only ends the waiting; both leave W in place.
  it.each([
    ["KeyE", { KeyE: "KeyW", KeyW: "KeyE" }, "Move forward: E.", "E"],
    ["F2", {}, "F2 can't be changed. Pick another key.", "W"],
    ["Escape", {}, "Click a key", "W"],
  ])("takes %s for moving forward", (code, pairs, message, label) => {
    hud.openKeys();
    click('[data-job="KeyW"]');
    offerKeyToCapture(code, false);
    expect([game.settings.keys, textOf('[data-job="KeyW"]')]).toEqual([pairs, label]);
    expect(textOf("#ky-msg")).toContain(message);
    click("#ky-reset");
    expect(textOf('[data-job="KeyW"]')).toBe("W");
  });

  it("stops waiting for a key when it is closed", () => {
    hud.openKeys();
    click('[data-job="KeyW"]');
    game.closeUI();
    // `false` means that nobody was waiting for the key, so it is free for its usual use.
    expect(offerKeyToCapture("KeyE", false)).toBe(false);
  });
});

describe("the farm list", () => {
  // Unescaped, the quote would end an attribute and the tag would become an element. The tests
  // expect the name back letter for letter.
  const hostileName = '"><img src=x> & co';
  beforeEach(() => {
    // The array counts from 0 and the slots from 1, so `slots[0]` is the farm with `data-slot` 1.
    game.slots[0] = { n: 1, cur: true, name: "Home", day: 9, season: "Summer", year: 1, money: 1200 };
    game.slots[1] = { n: 2, cur: false, name: hostileName };
    hud.openFarms();
  });

  it("describes each slot, and starts a farm under the typed name", () => {
    expect(textOf('[data-slot="1"]')).toBe(
      "Home · playing now Day 9 · Summer, Year 1 · $1,200 · not saved yet Keep playing Rename",
    );
    expect(textOf('[data-slot="2"]')).toBe(`${hostileName} A new farm · not saved yet Play Rename Delete`);
    enter('[data-slot="3"] input', "Hill");
    click('[data-slot="3"] button');
    expect(game.calls.at(-1)).toBe("newFarm 3 Hill");
  });

  // The blur after the key imitates the field losing focus. Enter must then still rename only
  // once, and Escape not at all. `slice(1)` drops the entry from opening the window.
  it.each([
    ["Enter", ["rename 2 Meadow"]],
    ["Escape", []],
  ])("ends renaming on %s, and keeps the key from the game", (key, calls) => {
    const reachedGame = vi.fn();
    // The listener sits on the window around the field, so it would hear a bubbling key that the
    // field did not stop.
    hud.modal?.addEventListener("keydown", reachedGame);
    click('[data-slot="2"] .farm-rename');
    const input = field('[data-slot="2"] input');
    expect(input.value).toBe(hostileName);
    input.value = "Meadow";
    input.dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true }));
    input.dispatchEvent(new Event("blur"));
    expect(game.calls.slice(1)).toEqual(calls);
    expect(reachedGame).not.toHaveBeenCalled();
  });

  it("deletes on the second click only, which a double click is not", async () => {
    click(".farm-delete");
    await settle();
    // A `detail` of 2 marks the second click of a double click. It must leave the question
    // standing and the farm in place; the plain click further down then deletes.
    document.querySelector(".farm-delete")?.dispatchEvent(new MouseEvent("click", { bubbles: true, detail: 2 }));
    await settle();
    expect([textOf(".farm-delete"), game.slots[1].name]).toEqual(["Delete for good?", hostileName]);
    click(".farm-delete");
    await settle();
    expect(textOf('[data-slot="2"] .t')).toBe("Empty");
  });

  it.each([
    [true, "Loading…"],
    [false, "Play"],
  ])("after a switch that answers %s reads %s", async (switched, text) => {
    // A switch that succeeds keeps "Loading…" on the button, while a refused one gives "Play"
    // back.
    game.playFarm = async () => switched;
    click('[data-slot="2"] .farm-play');
    await settle();
    expect(textOf('[data-slot="2"] .farm-play')).toBe(text);
  });
});

describe("looking back", () => {
  // The angle brackets in the title show whether it is escaped: as markup, the text would vanish
  // from what `textOf` reads.
  const entry = (day: number, sev: number) => ({ day, kind: "weather", title: `<storm ${day}>`, text: "", sev });
  // Replaces whole members of the town, not values inside them, so a `player` given here loses
  // whatever it does not list.
  const changeTown = (changes: object) => Object.assign(game.sim ?? {}, changes);

  it("shows the chronicle newest first and goes back to the pause menu", () => {
    changeTown({ people: { ...game.sim?.people, chronicle: [entry(1, 0), entry(2, 0)] } });
    hud.openPause();
    click("#p-chron");
    expect(textOf(".modal .body")).toBe(
      "The first year ends on day 28. day 2 · weather <storm 2> day 1 · weather <storm 1>",
    );
    click("#ch-x");
    // Closing the chronicle leads back one step, to the pause menu, not out to the game.
    expect(hud.modal?.dataset.kind).toBe("pause");
  });

  // biome-ignore format: table
  it.each([
    [{}, "After 1 year on the farm"],
    [{ player: { money: 0, reputation: 60, isMayor: true } }, "knows you as a fair neighbour, and it called you Mayor."],
    [{ player: { money: 0, reputation: 30 } }, "knows you mostly as the farmer out west."],
    [{ stats: { townAQI7: 49, forestCover: 0.95 } }, "breathe easy"],
    [{ stats: { townAQI7: 49, forestCover: 0.9 } }, "hazy on bad days"],
    [{ stats: { townAQI7: 90, forestCover: 1 } }, "brown sky"],
    [{ people: null }, "had 152 people when you arrived and has 152 now. The forest covers 95% of the valley (95% when you came). CO₂ went from 420 to 431 ppm."],
    [{ farmhands: { hands: [{ name: "Ann" }, { name: "Bo" }] } }, "Ann, Bo keep the farm running."],
    [{ owner: { owned: [{ name: "Diner", closed: true }], legacy: [], earned: 900 } }, "Your businesses paid you $900 in all."],
    [{ people: { chronicle: Array.from({ length: 13 }, (_, day) => entry(day, day < 12 ? 3 : 2)) } }, "easy. Day 4: <storm 4>"],
    [{ player: { name: "You", money: 0 } }, "The farmer retires"],
  ])("tells %j in the epilogue", (changes, text) => {
    changeTown(changes);
    hud.showEpilogue();
    // Each row checks one phrase and leaves the rest of the epilogue open. In the row with 13
    // events, "easy." is followed directly by day 4, so days 0 to 3 are left out although they are
    // as severe.
    expect(textOf(".epilogue")).toContain(text);
  });

  it("asks before a new world takes the farm's place", () => {
    hud.showEpilogue();
    click("#ep-new");
    // The first click only turns the label into the question; the log must still lack "newWorld".
    expect([textOf("#ep-new"), game.calls.includes("newWorld")]).toEqual(["Replace this farm for good?", false]);
    click("#ep-new");
    expect(game.calls).toContain("newWorld");
  });

  it("wakes the farmer on Escape, after the window has closed", () => {
    // The callback logs the mode at the moment it runs, which proves that the window is closed and
    // the farmer's mode is back before waking.
    hud.showDeath("You drowned.", () => game.calls.push(`wake as ${game.mode}`));
    hud.modal?._back?.();
    expect(game.calls).toEqual(["ui_open", "ui_close", "wake as farmer"]);
  });
});
