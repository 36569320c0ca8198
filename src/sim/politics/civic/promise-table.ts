// What a councillor may ask the player to promise.

import type { PromiseType } from "../../../api/civic";
import { counted } from "../../../core/text";

interface PromiseDef {
  /** In the councillor's words: one sentence, which the paper quotes if the promise is broken. */
  ask: string;
  days: number;
  /** How far its count must rise. Without it, the count must not rise at all. */
  need?: number;
  /** For the goal line, with what is left of the need. */
  goal(left: number): string;
}

// biome-ignore format: table
export const promiseTypes: Readonly<Record<PromiseType, PromiseDef>> = {
  no_cut: { days: 7, goal: () => "no tree cutting", ask: "Don't cut down a single tree for a week." },
  no_burn: { days: 7, goal: () => "no burning", ask: "Light no fires on that farm for a week." },
  no_complaint: { days: 14, goal: () => "no complaints",
    ask: "Leave the plants alone for two weeks, with no complaints to the inspector." },
  sell_local: { days: 7, need: 30, goal: (left) => `sell ${left} more in town`,
    ask: "Keep the money at home and sell 30 of your goods in town this week." },
  open_day: { days: 7, need: 1, goal: () => "host an open day", ask: "Open your farm to the town for a day this week." },
  hire: { days: 7, need: 1, goal: () => "hire a farmhand", ask: "Give somebody in this town a job on your farm this week." },
  plant: { days: 7, need: 15, goal: (left) => `plant ${counted(left, "tree")}`,
    ask: "Plant fifteen trees this week, flowering ones if you can." },
};
