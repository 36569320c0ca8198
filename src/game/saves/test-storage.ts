// For tests: a page storage that can run full, and a file side that can fail.
import type { SaveFetcher } from "../../api/save";
import { wholeText } from "../../core/long-text";
import type { TextStorage } from "./page-storage";

export class MemoryStorage implements TextStorage {
  readonly texts: Map<string, string>;
  /** The characters that all texts together may have. */
  room = Number.POSITIVE_INFINITY;

  constructor(texts: Record<string, string> = {}) {
    this.texts = new Map(Object.entries(texts));
  }

  get length(): number {
    return this.texts.size;
  }

  get used(): number {
    return [...this.texts.values()].join("").length;
  }

  key(index: number): string | null {
    return [...this.texts.keys()][index] ?? null;
  }

  getItem(key: string): string | null {
    return this.texts.get(key) ?? null;
  }

  setItem(key: string, text: string): void {
    if (this.used - (this.texts.get(key)?.length ?? 0) + text.length > this.room) throw new Error("Storage is full.");
    this.texts.set(key, text);
  }

  removeItem(key: string): void {
    this.texts.delete(key);
  }
}

/** Answers as the desktop bridge does: `ok` also for a file that is missing. */
export class MemoryFiles {
  readonly texts: Map<string, string>;
  /** Nothing can be written; what is there can still be read. */
  readOnly = false;
  broken = false;

  constructor(texts: Record<string, string> = {}) {
    this.texts = new Map(Object.entries(texts));
  }

  readonly fetcher: SaveFetcher = async (path, { method = "GET", body = "" } = {}) => {
    const name = path.slice("/save/".length);
    if (this.broken || (this.readOnly && method !== "GET")) return { ok: false, status: 500, text: async () => "" };
    const before = this.texts.get(name);
    if (method === "PUT") {
      if (before !== undefined) this.texts.set(`${name}?backup=1`, before);
      this.texts.set(name, wholeText(body));
    }
    if (method === "DELETE") for (const file of [name, `${name}?backup=1`]) this.texts.delete(file);
    const text = this.texts.get(name);
    return { ok: true, status: method === "GET" && text === undefined ? 404 : 200, text: async () => text ?? "" };
  };
}
