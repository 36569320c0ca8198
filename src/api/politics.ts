// The town's government and its news as the game sees them.

import type { Point } from "../core/geometry";

export type ProjectStatus = "none" | "proposed" | "approved" | "building" | "built" | "rejected";

/** A public work; its id is a key of `townProjects`. */
export interface Project {
  id: string;
  label: string;
  /** The id of the firm that runs it, or "government". */
  owner: string;
  status: ProjectStatus;
  /** Of the construction, 0 to 1. */
  progress: number;
  site?: Point;
}

export type NewsCategory = "business" | "city" | "environment" | "farm" | "market" | "politics" | "weather";

export interface NewsItem {
  id: number;
  day: number;
  /** The hour of the day, with its fraction. */
  hour: number;
  category: NewsCategory;
  headline: string;
  body: string;
  /** 0 to 3. */
  severity: number;
  by?: string;
  paper?: "Ledger" | "KMBK";
}

/** One of the two scheming industrialists. */
export interface Villain {
  /** A citizen id. */
  id: number;
  key: string;
  name: string;
  homeId: string;
  /** Has left the valley. */
  gone: boolean;
}

/** A stretch of an industrialist's day. */
export interface PlanSegment {
  k: "stay" | "walk" | "car" | "run";
  /** The place id of a stay. */
  at?: string;
}

export interface VillainsView {
  /** Live. */
  readonly list: readonly Villain[];
  /** What the industrialist's plan holds for a time; null before the plan starts. */
  planSegmentAt(villain: Villain, totalHours: number): PlanSegment | null;
}

export type CivicEvent =
  | { kind: "petition"; num: number; name: string; day: number }
  | { kind: "filed"; name: string; day: number }
  | { kind: "broke" | "won" | "lost" | "kept"; name: string }
  | { kind: "visit" | "vote" | "accepted" };
