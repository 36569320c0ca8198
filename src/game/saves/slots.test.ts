import { expect, test } from "vitest";
import { farmListKey } from "../../core/farm-list";
import { emptyYardPlan } from "../../worldgen/yards/yard-plan";
import { SaveStore } from "./save-store";
import { nextStamp, readFarmList, validateFarmList, validateSaveRecord } from "./slots";
import { MemoryFiles, MemoryStorage } from "./test-storage";

const least = { seed: 0, sim: {}, farm: {}, player: { pos: [1, 2, 3] } };

const yard = emptyYardPlan({ id: "ph_n209", x0: 510, z0: 410, x1: 524, z1: 424, door: [517, 410] }, "home", 51);

test("a farm needs only its seed, town, farm and position", () => {
  const parked = [["yard:ph_n209", [yard]]];
  expect(validateSaveRecord({ ...least, gstate: null, edits: [7, 255], parked })).toMatchObject(least);
});

test.each([
  [[], "The save is not a farm."],
  [{ ...least, seed: "1" }, "The farm is missing required data."],
  [{ ...least, sim: null }, "The farm is missing required data."],
  [{ ...least, player: { pos: [1, 2] } }, "The farm is missing required data."],
  [{ ...least, player: { pos: [1, null, 3] } }, "The farm is missing required data."],
  [{ ...least, edits: [1] }, "The saved building changes are incomplete."],
  [{ ...least, edits: [-1, 2] }, "The saved building changes are incomplete."],
  [{ ...least, edits: [1, 256] }, "The saved building changes are incomplete."],
  [{ ...least, farm: "fields" }, 'The saved section "farm" is damaged.'],
  [{ ...least, decayed: {} }, 'The saved section "decayed" is damaged.'],
  [{ ...least, v: 2 }, "This farm was saved by a newer version of the game."],
  [{ ...least, lotDoorways: 1 }, 'The saved section "lotDoorways" is damaged.'],
  [{ ...least, truck: { cargo: { logs: "3" } } }, 'The saved section "truck" is damaged.'],
  [{ ...least, drops: [["logs", 1, null, 2, 3]] }, 'The saved section "drops" is damaged.'],
  [{ ...least, parked: [["yard:ph_n209", [{ ...yard, spots: undefined }]]] }, 'The saved section "parked" is damaged.'],
  [{ ...least, parked: [["yard:ph_n209", [{ ...yard, boxes: [null] }]]] }, 'The saved section "parked" is damaged.'],
  [{ ...least, gstate: { roads: 3 } }, 'The saved section "gstate" is damaged.'],
])("%j is refused", (record, message) => {
  expect(() => validateSaveRecord(record)).toThrow(message);
});

test.each([[[]], [{ last: 1 }], [{ meta: [] }], [{ meta: { 1: "farm" } }]])("%j is no farm list", (list) => {
  expect(() => validateFarmList(list)).toThrow("The farm list is damaged.");
});

test.each([
  [5, 9, "file"],
  [9, 5, "page"],
  [5, 5, "file"],
])("of farm lists saved at %d in the page and %d in the file, the %s one is read", async (inPage, inFile, name) => {
  const list = (savedAt: number, side: string) => ({
    [farmListKey]: JSON.stringify({ last: 1, meta: { 1: { savedAt: 1, name: side }, 2: { savedAt } } }),
  });
  const { fetcher } = new MemoryFiles(list(inFile, "file"));
  const store = new SaveStore({ storage: new MemoryStorage(list(inPage, "page")), fetcher, launcher: true });
  expect((await readFarmList(store))?.meta[1]?.name).toBe(name);
});

test("a save is later than the last one, though the clock was set back", () => {
  const tomorrow = Date.now() + 86_400_000;
  expect(nextStamp({ last: 1, meta: { 3: { savedAt: tomorrow } } })).toBe(tomorrow + 1);
});
