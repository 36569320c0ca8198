// The save-file store: one file a key, replaced atomically, with the previous valid copy as its backup.
// Whatever is damaged, removed or put there by somebody else is first copied to the folder "Recovery". All operations
// pass through one queue.
// It asks no more of a record than that it is a JSON object, and reads hand back the bytes as they are.
import * as nodeFiles from "node:fs/promises";
import { basename, isAbsolute, join, resolve } from "node:path";
import { isRecord } from "../core/json";
import { type FileSystem, SaveFileSteps } from "./save-files";

export const DEFAULT_MAX_SAVE_BYTES = 512 * 1024 * 1024;
const KEY_PATTERN = /^[a-z0-9-]{1,64}$/;

export interface SaveServiceOptions {
  /** An absolute path; the folder is made by the first write. */
  directory: string;
  maxSaveBytes?: number;
  /** The clock that names recovery folders. */
  now?: () => Date;
  io?: FileSystem;
}

/** Keys and texts come from the page, so each operation checks them when its turn comes. */
export interface SaveService {
  /** Waits for everything queued so far, and never fails. */
  flush(): Promise<void>;
  read(key: unknown, options?: { backup?: unknown }): Promise<string | null>;
  /** Reads the primary for the shell's own use: the page has not seen it, and must not replace it without a copy. */
  peek(key: unknown): Promise<string | null>;
  write(key: unknown, raw: unknown): Promise<void>;
  /** Copies the key's files into a new recovery folder. */
  preserve(key: unknown): Promise<void>;
  /** Preserves the key's files, then deletes them. */
  remove(key: unknown): Promise<void>;
}

export function createSaveService({
  directory,
  maxSaveBytes = DEFAULT_MAX_SAVE_BYTES,
  now = () => new Date(),
  io = nodeFiles,
}: SaveServiceOptions): SaveService {
  if (typeof directory !== "string" || !isAbsolute(directory)) {
    throw new TypeError("The save directory must be an absolute path.");
  }
  if (!Number.isSafeInteger(maxSaveBytes) || maxSaveBytes < 2) throw new TypeError("Invalid save size limit.");

  const folder = new SaveFolder(resolve(directory), maxSaveBytes, now, io);
  let tail = Promise.resolve();

  function enqueue<T>(operation: () => Promise<T>): Promise<T> {
    const outcome = tail.then(operation);
    tail = outcome.then(ignore, ignore);
    return outcome;
  }

  return Object.freeze<SaveService>({
    flush: () => tail,
    read: (key, { backup = false } = {}) => enqueue(() => folder.read(key, backup)),
    peek: (key) => enqueue(() => folder.peek(key)),
    write: (key, raw) => enqueue(() => folder.write(key, raw)),
    preserve: (key) => enqueue(() => folder.preserve(key)),
    remove: (key) => enqueue(() => folder.remove(key)),
  });
}

/** One of a key's two files, as it was found. */
interface Copy {
  path: string;
  /** Null when the file is missing. */
  bytes: Buffer | null;
  /** It exists, and is either no JSON object or not what the game last saw there: another computer's farm, perhaps. */
  suspect: boolean;
  /** It exists and is no JSON object. */
  damaged: boolean;
}

/** What stood in a file when it was last read or written here. */
interface KnownFile {
  /** Null when the file was missing. */
  bytes: Buffer | null;
  /** Of this store's own writing alone. */
  fingerprint?: string;
  /** "Recovery" holds it already. A save that fails again and again must not copy it each time. */
  preserved?: boolean;
}

/** The operations themselves. They must not overlap. */
class SaveFolder {
  private readonly files: SaveFileSteps;
  /** By path. While the fingerprint of what was written holds, an autosave need not read or parse it again. */
  private readonly known = new Map<string, KnownFile>();
  private swept = false;

  constructor(
    private readonly root: string,
    private readonly maxSaveBytes: number,
    private readonly now: () => Date,
    private readonly io: FileSystem,
  ) {
    this.files = new SaveFileSteps(io, maxSaveBytes);
  }

  async read(key: unknown, backup: unknown): Promise<string | null> {
    const filename = this.checkKey(key);
    if (typeof backup !== "boolean") throw new TypeError("Invalid backup selection.");
    const path = backup ? backupOf(filename) : filename;
    const bytes = await this.bytesAt(path);
    this.known.set(path, { bytes });
    return bytes?.toString("utf8") ?? null;
  }

  async peek(key: unknown): Promise<string | null> {
    const path = this.checkKey(key);
    if (!this.known.has(path)) this.known.set(path, { bytes: null });
    return (await this.bytesAt(path))?.toString("utf8") ?? null;
  }

  async write(key: unknown, raw: unknown): Promise<void> {
    const filename = this.checkKey(key);
    if (typeof raw !== "string" || Buffer.byteLength(raw) > this.maxSaveBytes || !objectJSON(raw)) {
      throw new TypeError("Incomplete or oversized save; expected a JSON object.");
    }
    await this.files.assertDirectory(this.root, true);
    if (!this.swept) await this.files.sweep(this.root);
    this.swept = true;
    const [primary, backup] = await this.originalsFor(filename);
    const bytes = Buffer.from(raw);
    if (primary.bytes?.equals(bytes)) return;
    if (primary.suspect || backup.suspect) {
      await this.preserveCopies([primary, backup]);
      for (const copy of [primary, backup]) this.known.set(copy.path, { bytes: copy.bytes, preserved: true });
    }
    await this.replace(primary, backup, bytes);
  }

  async preserve(key: unknown): Promise<void> {
    const filename = this.checkKey(key);
    if (await this.files.assertDirectory(this.root, false))
      await this.preserveCopies(await this.originalsFor(filename));
  }

  async remove(key: unknown): Promise<void> {
    await this.preserve(key);
    const filename = this.checkKey(key);
    for (const path of [filename, backupOf(filename)]) {
      await this.files.unlinkMissingOK(path);
      this.known.delete(path);
    }
  }

  /** Answers the path of the key's primary file. */
  private checkKey(key: unknown): string {
    if (typeof key !== "string" || !KEY_PATTERN.test(key)) throw new TypeError("Invalid save key.");
    return join(this.root, `${key}.json`);
  }

  /** The backup rolls before the rename, so that at no moment the old primary is in neither file. */
  private async replace(primary: Copy, backup: Copy, bytes: Buffer): Promise<void> {
    const temporary = await this.files.prepare(primary.path, bytes);
    let rolled: Buffer | null = null;
    try {
      if (primary.bytes && !primary.damaged) {
        await this.files.atomicSave(backup.path, primary.bytes);
        rolled = primary.bytes;
      }
      await this.files.rename(temporary, primary.path);
    } catch (error) {
      if (rolled) await this.restore(backup, error);
      throw error;
    } finally {
      await this.files.discard(temporary);
    }
    await this.remember(primary.path, bytes);
    if (rolled) await this.remember(backup.path, rolled);
  }

  /** Undoes the roll. Its own failure travels on the failure that called for it. */
  private async restore({ path, bytes }: Copy, cause: unknown): Promise<void> {
    try {
      await (bytes ? this.files.atomicSave(path, bytes) : this.files.unlinkMissingOK(path));
    } catch (rollbackError) {
      if (isRecord(cause)) cause.rollbackError = rollbackError;
    }
  }

  private async remember(path: string, bytes: Buffer): Promise<void> {
    const fingerprint = await this.files.fingerprint(path).catch(() => null);
    if (fingerprint === null) this.known.delete(path);
    else this.known.set(path, { bytes, fingerprint });
  }

  /** A player may put the whole folder there later. */
  private async bytesAt(path: string): Promise<Buffer | null> {
    return (await this.files.assertDirectory(this.root, false)) ? this.files.readBytes(path) : null;
  }

  private async originalsFor(filename: string): Promise<[primary: Copy, backup: Copy]> {
    return [await this.copyAt(filename), await this.copyAt(backupOf(filename))];
  }

  private async copyAt(path: string): Promise<Copy> {
    const known = this.known.get(path);
    if (known?.fingerprint && known.fingerprint === (await this.files.fingerprint(path))) {
      return { path, bytes: known.bytes, suspect: false, damaged: false };
    }
    const bytes = await this.files.readBytes(path);
    if (!bytes) return { path, bytes, suspect: false, damaged: false };
    const damaged = !objectJSON(bytes.toString("utf8"));
    const isNews = known !== undefined && !known.bytes?.equals(bytes);
    return { path, bytes, suspect: isNews || (damaged && !known?.preserved), damaged };
  }

  private async preserveCopies(copies: [primary: Copy, backup: Copy]): Promise<void> {
    if (copies.every(({ bytes }) => bytes === null)) return;
    const recovery = join(this.root, "Recovery");
    await this.files.assertDirectory(recovery, true);
    const key = basename(copies[0].path, ".json");
    const folder = await this.io.mkdtemp(join(recovery, `${key}-${stampOf(this.now())}-`));
    for (const { path, bytes } of copies) {
      if (bytes) await this.files.atomicSave(join(folder, basename(path)), bytes);
    }
  }
}

function backupOf(filename: string): string {
  return `${filename}.bak`;
}

function objectJSON(text: string): boolean {
  try {
    return isRecord(JSON.parse(text));
  } catch {
    return false;
  }
}

/** "YYYYMMDD-HHMMSS" in UTC. */
function stampOf(time: Date): string {
  return time.toISOString().slice(0, 19).replace(/[-:]/g, "").replace("T", "-");
}

function ignore(): void {}
