import { describe, expect, test, vi } from "vitest";
import { SaveStore, UnreadableSaveError } from "./save-store";
import { MemoryFiles, MemoryStorage } from "./test-storage";

type Texts = Record<string, string>;

const at = (savedAt: number, side = "") => JSON.stringify({ savedAt, side });
const anything = (value: object) => value;

function setUp(stored: Texts = {}, filed: Texts | null = null) {
  const storage = new MemoryStorage(stored);
  const files = new MemoryFiles(filed ?? {});
  const store = new SaveStore({ storage, fetcher: files.fetcher, launcher: filed !== null, now: () => 500 });
  return { storage, files, store };
}

describe("reading", () => {
  test.each<[string, Texts, Texts | null, string | null]>([
    ["nothing was ever saved", {}, {}, null],
    ["the file is newer", { k: at(1000) }, { k: at(2000) }, at(2000)],
    ["page storage is newer", { k: at(3000) }, { k: at(2000) }, at(3000)],
    ["both are as old", { k: at(1, "page") }, { k: at(1, "file") }, at(1, "page")],
    ["the file is missing, though the answer is ok", { k: at(1) }, {}, at(1)],
    ["the file is missing, and its backup is older than the page's copy", { k: at(2) }, { "k?backup=1": at(1) }, at(2)],
  ])("when %s", async (_case, stored, filed, expected) => {
    expect(await setUp(stored, filed).store.read("k", anything)).toEqual(expected && JSON.parse(expected));
  });

  test.each<[string, Texts, Texts | null]>([
    ["a text cut short, beside a good backup", { k: '{"savedAt":', "k.backup": at(1) }, null],
    ["a damaged file, beside a good page copy", { k: at(1) }, { k: "null" }],
    ["a backup without its record", { "k.backup": at(1) }, null],
    ["a file backup without its record", {}, { "k?backup=1": at(1) }],
    ["a page copy from before a missing file's backup", { k: at(1) }, { "k?backup=1": at(2) }],
    ["a page copy beside a missing file's damaged backup", { k: at(2) }, { "k?backup=1": "{" }],
  ])("throws on %s", async (_case, stored, filed) => {
    await expect(setUp(stored, filed).store.read("k", anything)).rejects.toBeInstanceOf(UnreadableSaveError);
  });

  test("a page copy alone is not opened when a later save is known of", async () => {
    const { store } = setUp({ k: at(1) }, {});
    await expect(store.read("k", anything, { lastSavedAt: 2 })).rejects.toBeInstanceOf(UnreadableSaveError);
    expect(await store.read("k", anything, { lastSavedAt: 1 })).toMatchObject({ savedAt: 1 });
  });

  test("asks about a page copy that was saved later, but from an earlier day", async () => {
    const { store } = setUp({ k: at(2, "day 1") }, { k: at(1, "day 9") });
    await expect(store.read("k", anything, { isBehind: () => true })).rejects.toBeInstanceOf(UnreadableSaveError);
  });

  test("forgives a blocked page storage, but never a file side out of reach", async () => {
    const { storage, files, store } = setUp({ k: at(1) }, { k: at(2) });
    files.broken = true;
    await expect(store.read("k", anything)).rejects.toBeInstanceOf(UnreadableSaveError);
    files.broken = false;
    storage.getItem = () => {
      throw new Error("Blocked.");
    };
    expect(await store.read("k", anything)).toMatchObject({ savedAt: 2 });
    expect(await store.read("new", anything)).toBeNull();
    await expect(store.read("new", anything, { lastSavedAt: 1 })).rejects.toBeInstanceOf(UnreadableSaveError);
  });
});

describe("writing", () => {
  test("the backup is the last different text", () => {
    const { storage, store } = setUp();
    for (const day of [1, 2, 2]) store.write("k", { day });
    expect(Object.fromEntries(storage.texts)).toEqual({ k: '{"day":2}', "k.backup": '{"day":1}' });
  });

  test("a full storage keeps the record and its backup", () => {
    const before = { k: at(2), "k.backup": at(1) };
    const { storage, store } = setUp(before);
    storage.room = storage.used;
    expect(store.write("k", { much: "x".repeat(100) })).toEqual({ inPage: false, inFile: null });
    expect(Object.fromEntries(storage.texts)).toEqual(before);
  });

  test("file writes of one key keep their order, also behind a slow one that fails", async () => {
    const seen: (string | undefined)[] = [];
    const store = new SaveStore({
      storage: new MemoryStorage(),
      launcher: true,
      fetcher: async (_path, request) => {
        const first = request?.body === "[1]";
        if (first) await new Promise((resolve) => setTimeout(resolve, 10));
        seen.push(String(request?.body));
        if (first) throw new Error("Disk full.");
        return new Response();
      },
    });
    const results = [[1], [2]].map((value) => store.write("k", value).inFile);
    expect(await Promise.all(results)).toEqual([false, true]);
    expect(seen).toEqual(["[1]", "[2]"]);
  });
});

describe("protecting", () => {
  test("two protections in one millisecond keep two copies", async () => {
    const { storage, store } = setUp({ k: "a", "k.backup": "b" });
    await store.preserve("k");
    await store.remove("k");
    expect([...storage.texts.keys()]).toEqual([
      "k.recovery.500",
      "k.recovery.500.backup",
      "k.recovery.501",
      "k.recovery.501.backup",
    ]);
  });

  test("nothing is removed when the files cannot be protected", async () => {
    const { storage, files, store } = setUp({ k: "a" }, { k: "a" });
    files.broken = true;
    await expect(store.remove("k")).rejects.toThrow("could not be protected");
    expect(storage.getItem("k")).toBe("a");
  });

  test("a full page storage does not stop a removal once the files are protected", async () => {
    const { storage, files, store } = setUp({ k: "a" }, { k: "a" });
    storage.room = storage.used;
    await store.remove("k");
    expect([storage.length, files.texts.size]).toEqual([0, 0]);
  });

  test("without files the oldest recovery copies of the key make room, but not the newest", async () => {
    const older = { "k.recovery.9": "a", "k.recovery.10": "b", "k.recovery.11": "c", "other.recovery.1": "d" };
    const { storage, store } = setUp({ k: "e", ...older });
    storage.room = storage.used;
    await store.preserve("k");
    expect([...storage.texts.keys()]).toEqual([
      "k",
      "k.recovery.10",
      "k.recovery.11",
      "other.recovery.1",
      "k.recovery.500",
    ]);

    storage.texts.set("k", "far too long");
    await expect(store.remove("k")).rejects.toThrow("full");
    expect([...storage.texts.keys()]).toEqual(["k", "other.recovery.1", "k.recovery.500"]);
  });
});

test.each([
  [at(1000), ["/save/k?preserve=1"]],
  [at(2000, "edited"), ["/save/k?preserve=1"]],
  [at(2000), []],
  [at(3000), []],
])("beside the page's copy of 2000, the file %s is protected by %j", async (file, requests) => {
  const fetcher = vi.fn(new MemoryFiles({ k: file }).fetcher);
  await new SaveStore({ storage: new MemoryStorage({ k: at(2000) }), fetcher, launcher: true }).read("k", anything);
  expect(fetcher.mock.calls.filter(([, request]) => request?.method === "POST").map(([path]) => path)).toEqual(
    requests,
  );
});

test("a packed record keeps the one before as its backup while there is room for both", async () => {
  const farm = (savedAt: number) => at(savedAt, "x".repeat(1e5));
  const { storage, store } = setUp({ k: farm(2), "k.backup": farm(1) });
  const read = async () => (await store.copies("k", anything, true)).map(({ raw }) => raw);
  storage.room = storage.used;
  expect([store.write("k", farm(3)).inPage, await read()]).toEqual([true, [farm(3), farm(2)]]);
  storage.room = 0.8 * storage.used;
  expect([store.write("k", farm(4)).inPage, await read()]).toEqual([true, [farm(4), null]]);
  storage.room = 0.8 * storage.used;
  expect([store.write("k", farm(5)).inPage, await read()]).toEqual([false, [farm(4), null]]);
});

test("where a record has no room even packed, its backup stays", () => {
  const { storage, store } = setUp({ k: at(2), "k.backup": at(1) });
  storage.room = storage.used;
  expect(store.writePacked("k", at(3, "x".repeat(200)))).toBe(false);
  expect(store.parse("k.backup", storage.getItem("k.backup"), "browser", true).value).toMatchObject({ savedAt: 1 });
});

test("a packed record is read with files and without, until a file is newer", async () => {
  const { storage, store } = setUp({ k: at(2) });
  expect(store.writePacked("k", at(3))).toBe(true);
  for (const [launcher, file, latest] of [
    [false, 9, 3],
    [true, 2, 3],
    [true, 4, 4],
  ] as const) {
    const next = new SaveStore({ storage, fetcher: new MemoryFiles({ k: at(file) }).fetcher, launcher });
    expect(await next.read("k", anything)).toMatchObject({ savedAt: latest });
  }
});

test("a failed write has replaced nothing, so the file's older backup is not taken for what it replaced", async () => {
  const { files, store } = setUp({}, { k: at(1) });
  void store.writeUnhurried("k", [at(2)]);
  expect(await store.readBackup("k")).toBe(at(1));
  files.readOnly = true;
  void store.writeUnhurried("k", [at(3)]);
  expect(await store.readBackup("k")).toBe(null);
});

test("page storage is spared a record that it has refused, until the file fails too", async () => {
  const { storage, files, store } = setUp({}, {});
  const offers = vi.spyOn(storage, "setItem");
  const save = async () => {
    const { inPage, inFile } = store.write("k", at(1));
    return [inPage, await inFile];
  };
  storage.room = 0;
  await save();
  storage.room = Infinity;
  files.readOnly = true;
  await save();
  expect(offers).toHaveBeenCalledTimes(1);
  expect(await save()).toEqual([true, false]);
});
