// @vitest-environment happy-dom
// @runs unbundled
import { beforeEach, describe, expect, it, vi } from "vitest";
import type { HudState } from "../../api/hud";
import { rebindKey } from "../../core/keys";
import { timeAt } from "../../core/time";
import { find } from "../dom";
import type { Hud } from "./hud";
import { click, type TestGame, testGame, testState, textOf } from "./test-game";

vi.mock("../icons/item-icon", () => ({ itemIconMarkup: (id: string) => `<img data-item="${id}">` }));

let game: TestGame;
let hud: Hud;
beforeEach(() => {
  game = testGame();
  hud = game.hud;
});

const element = (selector: string) => find(document, selector);
const showState = (changes: Partial<HudState>) => hud.update(testState(changes), 1);
const air = (aqi: number) => ({ temp: -0.3, aqi, co2: 420, ch4: 2 });

describe("the frame update", () => {
  // biome-ignore format: table
  it.each<[Partial<HudState>, string, string]>([
    [{}, "#h-foodl", "Food · 100%"],
    [{ food: { v: 25 } }, "#h-foodl", "Food · 25% · low"],
    [{ food: { v: 25.4 } }, "#h-foodl", "Food · 25%"],
    [{ o2: 19.4 }, "#h-stl", "Stamina (thin air)"],
    [{ o2: 19.4, breathUnder: true }, "#h-stl", "Breath"],
    [{ warm: { v: 39, wet: 0.5, sick: true } }, "#h-wml", "Cold, wet · a cold"],
    [{ time: timeAt(30.75) }, "#h-clock", "06:45"],
    [{ time: timeAt(-0.5), timeScale: 0 }, "#h-clock", "23:30×0"],
    [{ air: air(120) }, "#h-aq", "Air 120 · Unhealthy for some"],
    [{ air: air(160) }, "#h-aq", "Air quality 160 · Unhealthy"],
    [{ air: air(0), weather: { condition: "hail", windFrom: "NE", wind: { x: 3, z: 4 } } }, "#h-wx", "hail 0°C Wind NE 5"],
    [{ mask: { owned: true, filter: 61.6 }, indoors: true }, "#h-mask", "Respirator on · filter 62% · indoors"],
    [{ slot: 1, can: 12, canMax: 80 }, "#h-item", "Watering Can (12/80)"],
    [{ slot: 2 }, "#h-item", "Carrot Seeds (press 3 again to switch)"],
    [{ slot: 3 }, "#h-item", "Tree Sapling"],
    [{ slot: 7, truckCargo: 0 }, "#h-item", "Axe · hold LMB on a trunk or wood · pack 0/64 · truck 0/480"],
    [{ slot: 7, rifleOut: true }, "#h-item", "Scoped rifle"],
    [{ hotbar: ["bread"], bag: { bread: 3 } }, "#h-item", "Bread · 3 · RMB to eat"],
    [{ hotbar: ["milk"], bag: { milk: 2.5 } }, ".slot .slot-count", "2.5"],
    [{ hotbar: ["can"] }, ".slot .slot-count", ""],
  ])("shows %j in %s", (changes, selector, text) => {
    showState(changes);
    expect(textOf(selector)).toBe(text);
  });

  it("follows bars every frame, texts five times a second, and writes nothing that has not changed", () => {
    const state = testState({ bag: { carrot: 2 }, warm: { v: 20, wet: 0, sick: false } });
    hud.update(state, 0.1);
    hud.update({ ...state, health: 40, money: 7 }, 0.1);
    expect([element("#h-hp").style.width, textOf("#h-money")]).toEqual(["40%", "$1,250"]);

    hud.update(state, 1);
    const observer = new MutationObserver(() => {});
    observer.observe(document.body, { subtree: true, childList: true, attributes: true, characterData: true });
    hud.update(state, 1);
    expect(observer.takeRecords()).toEqual([]);
  });

  it("shows a new valley's figures in its first frame", () => {
    showState({ money: 900 });
    hud.forgetValley();
    hud.update(testState({ money: 7 }), 0.01);
    expect(textOf("#h-money")).toBe("$7");
  });

  it("rehearses without a trace on the screen, of a hurt farmer neither", () => {
    hud.setFarmerElements(false);
    hud.show(false);
    hud.rehearse(testState({ money: 900, health: 10, hurt: 1, warm: { v: 5, wet: 0, sick: false } }));
    expect([textOf("#h-money"), element("#h-bottom").hidden, hud.el.hidden]).toEqual(["$900", true, true]);
    expect([".frost", ".vignette"].map((cover) => Number(element(cover).style.opacity))).toEqual([0, 0]);
  });

  it("clears the frost when the state has no warmth", () => {
    showState({ warm: { v: 25, wet: 0, sick: false } });
    expect(Number(element(".frost").style.opacity)).toBe(0.5);
    showState({ warm: null });
    expect(Number(element(".frost").style.opacity)).toBe(0);
  });

  it("changes the seed slot's icon with the chosen seed", () => {
    showState({});
    showState({ seedKind: "corn" });
    expect(element(".slot:nth-child(3) img").dataset.item).toBe("seed_corn");
  });

  it("lists all produce and the five heaviest other stacks", () => {
    showState({
      bag: { sticks: 30, wheat: 1, milk: 0, logs: 2, bread: 1, stone: 9, flour: 2, twine: 1, sand: 1, relic: 99 },
    });
    const rows = [...document.querySelectorAll(".bag-row span")].map((row) => row.textContent);
    expect(rows).toEqual(["Wheat", "Stone", "Sticks", "Logs", "Sand", "Flour"]);
    expect(textOf("#h-bag")).toContain("+2 more");
  });
});

describe("the compass", () => {
  it.each([
    [0, 0, -11, null],
    [0, 0, -999.6, "translateX(320px) •Mill · 1000m"],
    [2 * Math.PI, 0, -1000, "translateX(320px) •Mill · 1.0km"],
    [Math.PI / 8, 100, 0, "translateX(640px) •"],
    [0, 100, 0, null],
  ])("heading %d places a mark at %d, %d", (heading, x, z, expected) => {
    hud.updateCompass(heading, 0, 0, [{ name: "Mill", x, z }]);
    const mark = element(".compass-mark");
    expect(mark.hidden ? null : `${mark.style.transform} ${mark.textContent}`).toBe(expected);
  });

  it("labels only the mark nearest the heading", () => {
    hud.updateCompass(
      0,
      0,
      0,
      [8, -2, 5].map((x) => ({ name: `Shop ${x}`, x, z: -100 })),
    );
    expect([...hud.el.querySelectorAll(".compass-mark b")].map((label) => label.textContent)).toEqual([
      "Shop -2 · 100m",
    ]);
  });
});

describe("the quest card", () => {
  it("holds its steps within the total, follows the journal key, and goes without an action", () => {
    const card = { title: "<i>Sow</i>", action: "Plant a carrot.", step: 7, total: 3 };
    hud.setQuest(card);
    expect(textOf("#h-quest")).toContain("<i>Sow</i> Step 3 of 3 · 0 complete Plant a carrot. J Journal");
    rebindKey("KeyJ", "KeyK");
    hud.setQuest(card);
    expect(textOf("#h-quest kbd")).toBe("K");
    hud.setQuest({ title: "Done" });
    expect(element("#h-quest").hidden).toBe(true);
  });
});

describe("the H key", () => {
  const shown = () => ["#h-hint", "#h-keytag", "#h-toasts"].filter((zone) => !element(zone).hidden).join(" ");

  it("switches the stored setting only when neither a notice nor the guide has the corner", () => {
    hud.toast({ headline: "Rain" });
    expect(shown()).toBe("#h-toasts");
    expect([hud.toggleKeys(), shown()]).toEqual([false, "#h-hint"]);
    hud.restoreNotices();
    showState({ guide: true });
    expect(shown()).toBe("#h-hint #h-toasts");
    expect([hud.toggleKeys(), shown()]).toEqual([false, "#h-keytag #h-toasts"]);
    showState({ guide: false });
    expect([hud.toggleKeys(), hud.hintShown, shown()]).toEqual([true, true, "#h-hint #h-toasts"]);
    hud.setFarmerElements(false);
    expect(shown()).toBe("#h-toasts");
  });
});

describe("messages and notices", () => {
  it("counts repeats, keeps forty entries and follows the log while its window is open", () => {
    for (let i = 0; i < 45; i++) hud.message(`tip ${i}`);
    hud.openLog();
    for (let i = 0; i < 3; i++) hud.message("<b>again</b>");
    hud.message("unlogged", 1, true);
    expect([textOf("#lg-count"), textOf(".log-row")]).toEqual([
      "40 kept, newest first",
      "Day 3 · 06:45<b>again</b> ×3",
    ]);
    click('[data-tab="catch"]');
    expect(textOf(".log-modal .body")).toBe("Fish you land show up here.");
  });

  it("fades the message after its seconds of play, and repeats it above a window that would hide it", () => {
    hud.message("Full.", 2);
    hud.update(testState(), 1.9);
    expect([element("#h-msg").style.opacity, document.querySelector(".window-message")]).toEqual(["1", null]);
    hud.update(testState(), 0.2);
    expect(element("#h-msg").style.opacity).toBe("0");
    hud.openFarms();
    hud.message("Could not save.");
    expect(textOf(".window-message")).toBe("Could not save.");
  });

  it("pages through notices in the reader, and resumes play when the last one is closed", () => {
    hud.toast({ headline: "Rain" });
    hud.toast({ headline: " " });
    hud.toast({ category: "weather", headline: "<Flood>", severity: 2 });
    expect(textOf(".notice-card.stacked .notice-count")).toBe("1 of 2");
    hud.openNotices();
    hud.readerKey("ArrowRight", false);
    expect(textOf(".notice-reader .notice-copy")).toBe("weather · breaking <Flood>");
    click(".notice-reader .notice-close");
    expect([game.mode, textOf(".notice-reader .notice-headline")]).toEqual(["paused", "Rain"]);
    click(".notice-reader .notice-close");
    expect([game.mode, hud.modal, document.querySelector(".notice-card")]).toEqual(["farmer", null, null]);
  });

  it("closes the page that was opened with Enter, and all pages with one press", () => {
    for (const headline of ["Rain", "Hail", "Snow"]) hud.toast({ headline });
    hud.openNotices();
    hud.readerKey("Enter", false);
    expect(textOf(".notice-reader .notice-headline")).toBe("Hail");
    element(".notice-reader .notice-next").focus();
    expect(hud.readerKey("Enter", false)).toBe(false);
    click(".notice-reader .notice-close-all");
    expect([game.mode, hud.modal, document.querySelector(".notice-card")]).toEqual(["farmer", null, null]);
  });
});

it("puts the bag card away while the building card reaches down to it", () => {
  const stand = (selector: string, top: number, height: number) => {
    element(selector).getBoundingClientRect = () => new DOMRect(14, top, 200, height);
  };
  stand("#h-bag", 550, 150);
  const covered = [250, 100, 0].map((height, step) => {
    stand("#h-bcard", 390, height);
    // A new scale fits the cards at once.
    hud.applyScale(1.1 + step / 10);
    return element("#h-bag").classList.contains("covered");
  });
  expect(covered).toEqual([true, false, false]);
});

it("fits a long building card into the window: the quest gives way first, then the card is drawn smaller", () => {
  hud.setQuest({ action: "Sow." });
  const [quest, card] = [element("#h-quest"), element("#h-bcard")];
  const action = element(".quest-action");
  action.style.lineHeight = "20px";
  Object.defineProperty(quest, "offsetWidth", { value: 300 });
  quest.getBoundingClientRect = () => new DOMRect(14, 100, 300, 200);
  action.getBoundingClientRect = () => new DOMRect(14, 160, 300, 120);
  let scale = 1;
  const fits = [200, 500, 640].map((height, step) => {
    const top = window.innerHeight - 510;
    card.getBoundingClientRect = () => new DOMRect(14, top, 300 * scale, height * scale);
    hud.applyScale(1.1 + step / 10);
    // Once fitted, it stays as it is.
    scale = Number(card.style.getPropertyValue("--scale"));
    hud.applyScale(2 + step / 10);
    return [quest.style.getPropertyValue("--quest-lines"), Number(card.style.getPropertyValue("--scale"))];
  });
  expect(fits).toEqual([
    ["6", 1],
    ["3", 1],
    ["2", 0.781],
  ]);
});

it.each([
  ["ends a notice that is pushed down on a whole line", 300, "293px"],
  ["keeps a line that lacks only the blank under its letters", 312, "312px"],
  ["gives a notice that fits all the room there is", 700, "700px"],
])("%s", (_name, room, height) => {
  hud.toast({ headline: "Rain", body: "Take an umbrella. ".repeat(40) });
  const column = element("#h-toasts");
  const measures = (selector: string, sizes: Record<string, number>) => {
    for (const [name, value] of Object.entries(sizes)) Object.defineProperty(element(selector), name, { value });
  };
  // A margin of 14 below the card, 95 around the text, and 78 above its 20 lines.
  measures("#h-toasts", { offsetWidth: 416 });
  column.getBoundingClientRect = () => new DOMRect(0, window.innerHeight - room - 14, 416, 400);
  measures(".notice-card", { offsetHeight: 195 });
  measures(".notice-copy", { clientHeight: 100, scrollHeight: 478 });
  element(".notice-body").style.lineHeight = "20px";
  hud.applyScale(1.5);
  expect(column.style.getPropertyValue("--notice-height")).toBe(height);
});

describe("the modal window", () => {
  it("sounds once for a run of windows, and gives the focus back at its end", async () => {
    hud.toast({ headline: "Rain" });
    element(".notice-close").focus();
    hud.openPause();
    await Promise.resolve();
    expect([document.activeElement?.id, hud.el.inert]).toEqual(["p-res", true]);
    click("#p-set");
    hud.modal?._back?.();
    expect(hud.modal?.dataset.kind).toBe("pause");
    click("#p-res");
    expect(game.calls).toEqual(["ui_open", "ui_close", "capture"]);
    expect(document.activeElement).toBe(element(".notice-close"));
  });

  it("fades in over the scene, but not in place of another window", () => {
    hud.openPause();
    expect(hud.modal?.classList.contains("calm")).toBe(false);
    click("#p-set");
    expect(hud.modal?.classList.contains("calm")).toBe(true);
  });

  it("moves the focus round its controls, past the hidden and the disabled", () => {
    hud.openModal(
      '<button id="a"></button><p hidden><button></button></p><button disabled></button><div class="tab" id="b"></div>',
    );
    const visited = ([-1, 1, 1, 1, -1] as const).map((step) => {
      hud.moveFocus(step);
      return document.activeElement?.id;
    });
    expect(visited).toEqual(["b", "a", "b", "a", "b"]);
  });

  it("presses a tab once for a held key", () => {
    const pressed = vi.fn();
    find(hud.openModal('<div class="tab"></div>'), ".tab").addEventListener("click", pressed);
    for (const repeat of [false, true])
      element(".tab").dispatchEvent(new KeyboardEvent("keydown", { key: " ", repeat, bubbles: true }));
    expect(pressed).toHaveBeenCalledOnce();
  });
});
