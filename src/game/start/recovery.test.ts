// @vitest-environment happy-dom
import { afterEach, expect, test } from "vitest";
import { farmListKey } from "../../core/farm-list";
import { fullDiskText } from "../saves/database-fetcher";
import { SaveStore, unprotectedText } from "../saves/save-store";
import { slotKey } from "../saves/slots";
import { MemoryFiles, MemoryStorage } from "../saves/test-storage";
import { recoverFarmList, recoverSave } from "./recovery";

const farm = (seed: number) => ({ seed, sim: {}, farm: {}, player: { pos: [1, 2, 3] as [number, number, number] } });
const text = (seed: number) => JSON.stringify(farm(seed));
const buttons = () => [...document.querySelectorAll("button")];
const labels = () => buttons().map((button) => button.textContent);

function setUp(stored: Record<string, string>, filed?: Record<string, string>) {
  const storage = new MemoryStorage(stored);
  const files = new MemoryFiles(filed);
  return { storage, files, store: new SaveStore({ storage, fetcher: files.fetcher, launcher: !!filed, now: () => 7 }) };
}

async function press(label: string): Promise<void> {
  await expect.poll(labels).toContain(label);
  buttons()[labels().indexOf(label)].click();
  await expect.poll(() => buttons().some((button) => button.disabled)).toBe(false);
}

afterEach(() => document.body.replaceChildren());

test("a damaged farm offers its backup once, and opening it protects the original", async () => {
  const key = slotKey(1);
  const { storage, store } = setUp({ [key]: "{cut", [`${key}.backup`]: text(5) }, { [`${key}?backup=1`]: text(5) });
  const result = recoverSave(store, { last: 1, meta: {} }, 1, new Error("<b>bad</b>"));
  await expect
    .poll(labels)
    .toEqual(["Retry loading", "Open previous save", "Download original browser save", "Choose another farm"]);
  expect(document.querySelector("pre")?.textContent).toBe("<b>bad</b>");
  await press("Open previous save");
  expect(await result).toEqual({ slot: 1, value: farm(5) });
  expect([storage.getItem(key), storage.getItem(`${key}.recovery.7`)]).toEqual(["{cut", "{cut"]);
});

test("a farm of a newer version is called that, and is not offered", async () => {
  const { store } = setUp({ [slotKey(1)]: JSON.stringify({ ...farm(1), v: 2 }) });
  recoverSave(store, { last: 1, meta: {} }, 1, "unreadable");
  await expect.poll(labels).toContain("Retry loading");
  expect(document.querySelector("#recovery-status")?.textContent).toContain("saved by a newer version");
  expect(labels()).not.toContain("Open another saved copy");
});

test("a save folder that is a link is named as the cause", async () => {
  const refusal = { ok: false, status: 500, text: async () => "Unsafe save directory." };
  const store = new SaveStore({ storage: new MemoryStorage(), fetcher: async () => refusal, launcher: true });
  recoverFarmList(store, "unreadable");
  await expect.poll(() => document.querySelector("#recovery-status")?.textContent).toContain("is a link");
});

test("on a full disk the cause is told at once: no copy can be made, or none can be reached", async () => {
  const { store } = setUp({ [slotKey(1)]: text(1) }, {});
  const told = () => document.querySelector("#recovery-status")?.textContent;
  recoverSave(store, { last: 1, meta: {} }, 1, new Error(unprotectedText));
  await expect.poll(told).toBe(unprotectedText);
  document.body.replaceChildren();
  Object.assign(store, { fetcher: () => Promise.reject(new Error(fullDiskText)) });
  recoverSave(store, { last: 1, meta: {} }, 1, "unreadable");
  await expect.poll(told).toBe(fullDiskText);
});

test("a copy that cannot be protected is not opened, and one that made no world is not offered", async () => {
  const key = slotKey(2);
  const { files, store } = setUp({ [key]: text(1), [`${key}.backup`]: text(2) }, {});
  recoverSave(store, { last: 2, meta: {} }, 2, "no world", farm(1));
  await expect.poll(labels).toContain("Open previous save");
  expect(labels()).not.toContain("Open another saved copy");
  files.broken = true;
  await press("Open previous save");
  expect(document.querySelector("#recovery-status")?.textContent).toContain("could not be protected");
});

test("other slots are offered once each, and only when they read cleanly", async () => {
  const { store } = setUp({ [slotKey(1)]: "[]", [slotKey(2)]: text(2), [slotKey(3)]: "{" });
  const farms = { last: 1, meta: { 2: { name: "<i>Mine</i>" } } };
  const result = recoverSave(store, farms, 1, "damaged");
  await press("Choose another farm");
  await press("Choose another farm");
  expect(labels().slice(3)).toEqual(["Open <i>Mine</i>", "Start a new farm in empty slot 4"]);
  await press("Start a new farm in empty slot 4");
  expect(await result).toEqual({ slot: 4, value: null });
  expect(farms.meta).toHaveProperty("4", { name: "Stony Brook" });
});

test("a rebuilt farm list keeps the way to a damaged farm", async () => {
  const { store } = setUp({ [farmListKey]: "?", [slotKey(3)]: "{" });
  const result = recoverFarmList(store, "damaged");
  await press("Rebuild the farm list");
  expect(await result).toEqual({ last: 1, meta: { 3: { name: "Cedar Run", savedAt: 0 } } });
});
