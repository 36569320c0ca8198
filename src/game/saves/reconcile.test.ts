import { expect, test } from "vitest";
import type { FarmList } from "../../api/save";
import { reconcileFarmList } from "./reconcile";
import { SaveStore } from "./save-store";
import { slotKey } from "./slots";
import { MemoryFiles, MemoryStorage } from "./test-storage";

const farm = (savedAt: number) => ({ [slotKey(2)]: JSON.stringify({ savedAt }) });

test.each([
  ["a file that the list lacks", {}, farm(7), 0, 7],
  ["a damaged file", {}, { [slotKey(2)]: "{cut" }, 0, 0],
  ["the page's copy of a farm that was deleted elsewhere", farm(7), {}, 8, undefined],
  ["a farm begun after that", farm(9), {}, 8, 9],
  ["a deleted farm's file that the player has put back", {}, farm(7), 8, 7],
])("%s", async (_, inPage, inFiles, deletedAt, listedAt) => {
  const storage = new MemoryStorage(inPage);
  const farms: FarmList = { last: 1, meta: {}, deleted: { 2: deletedAt } };
  await reconcileFarmList(new SaveStore({ storage, fetcher: new MemoryFiles(inFiles).fetcher, launcher: true }), farms);
  expect(farms.meta[2]?.savedAt).toBe(listedAt);
  if (listedAt === undefined) expect(storage.length).toBe(0);
});
