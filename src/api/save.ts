// What is stored: a farm's record, the list of farms, and the requests that carry them to a file.
import type { LongText } from "../core/long-text";

/** A saved section that only its owner understands. It comes from outside, so the owner checks it on restore. */
export type SavedSection = unknown;

/** An object whose state is one section of the save. */
export interface Saved {
  serialize(): SavedSection;
  /** Takes a missing or partial section too. */
  restore(section: SavedSection): void;
}

/** What the town has built that already stands in blocks, so that a loaded world is never stamped twice. */
export interface GrowthState {
  /** Road groups that are graded and painted. */
  roads: string[];
  /** The signature that each lot was last stamped with. */
  lots: Record<string, string>;
  /** The coal mine's status and stage, joined by "|". */
  mine: string;
  /** The deepest stage of its pit that has been dug. */
  mineDug?: number;
  /** Fixed buildings that were ever decayed; absent means "ok". */
  statics: Record<string, string>;
}

export interface SavedPlayer {
  pos: [x: number, y: number, z: number];
  yaw?: number;
  pitch?: number;
  health?: number;
}

/** One farm. Only `seed`, `sim`, `farm` and `player` are required; the valley itself is generated again from the seed. */
export interface SaveRecord {
  notices?: SavedSection;
  greeted?: boolean;
  onboarding?: SavedSection;
  connections?: SavedSection;
  questFocus?: string | null;
  homeLayout?: string;
  farmStart?: string;
  nutrition?: SavedSection;
  roofs?: SavedSection;
  roofOverrides?: SavedSection;
  naturalTrees?: SavedSection;
  naturalTreeOverrides?: SavedSection;
  industrialOverrides?: SavedSection;
  industrialShapes?: SavedSection;
  generatedSurface?: SavedSection;
  v?: number;
  seed: number;
  /** Milliseconds since the epoch; of two copies the newer wins. */
  savedAt?: number;
  sim: SavedSection;
  farm: SavedSection;
  /** Cell index, block id, cell index, block id ... */
  edits?: number[];
  interiors?: 1;
  inside?: SavedSection;
  slot?: number;
  hotbar?: SavedSection;
  craftIntro?: boolean;
  firstDay?: SavedSection;
  gstate?: GrowthState | null;
  parked?: SavedSection;
  decayed?: SavedSection;
  lotDoorways?: SavedSection;
  wildlife?: SavedSection;
  fishing?: SavedSection;
  forage?: SavedSection;
  truck?: SavedSection;
  boat?: SavedSection;
  winter?: SavedSection;
  hunting?: SavedSection;
  drops?: SavedSection;
  player: SavedPlayer;
}

/** What the list of farms knows of one, without opening it. */
export interface FarmSummary {
  name?: string;
  savedAt?: number;
  day?: number;
  season?: string;
  year?: number;
  /** Whole dollars. */
  money?: number;
}

export interface FarmList {
  /** The slot played last, 1 to 4. */
  last: number;
  /** By slot number; a slot without an entry is empty. */
  meta: Record<number, FarmSummary | undefined>;
  /** When each slot's farm was last deleted, so that a copy in another page storage does not bring it back. */
  deleted?: Record<number, number | undefined>;
}

export interface FarmSlot extends FarmSummary {
  /** The slot's number, 1 to 4. */
  n: number;
  /** This is the farm whose valley is loaded. */
  cur: boolean;
}

export interface SaveRequest {
  method?: string;
  /** One in pieces is in no hurry: play goes on meanwhile. */
  body?: LongText;
  cache?: "no-store";
  keepalive?: boolean;
  /** The page is closing, so that a body in pieces must leave at once too. */
  closing?: boolean;
}

export interface SaveResponse {
  /** May be true for status 404 too: test the status first. */
  ok: boolean;
  status: number;
  text(): Promise<string>;
}

/** Carries "/save/<key>" requests to the side that keeps files: the desktop shell, the launcher or a database. */
export interface SaveFetcher {
  (path: string, request?: SaveRequest): Promise<SaveResponse>;
  /** Requests other than reads that are still under way, where the fetcher counts them. */
  pending?: ReadonlySet<Promise<boolean>>;
}

/** The work that a save store has under way, which must settle before the page may go. */
export interface PendingSaves {
  readonly fetcher: SaveFetcher;
  /** Each key's latest file write, ended or not. */
  readonly pending: ReadonlyMap<string, Promise<boolean>>;
  readonly desktopOperations: Set<Promise<boolean>>;
}
