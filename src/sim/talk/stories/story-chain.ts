// The form of a regular's story: a wish, three things to bring or catch, and a reward that lasts.

import type { CatchNeed, PerkKey, QuestGift, QuestNeed } from "../../../api/talk";

export interface StoryChain {
  title: string;
  /** The relation at which the regular will speak of it, and a flag of the record that must be set too. */
  min: number;
  needs?: "wrenReady";
  /** The journal's hint. */
  hook: string;
  intro: readonly [string, string];
  steps: readonly [StoryStep, StoryStep, StoryStep];
  end: readonly [string, string];
  reward: StoryReward;
}

export type StoryStep = ({ kind: "give"; need: QuestNeed } | { kind: "catch"; need: CatchNeed }) & {
  /** For the journal, the map and the quest card. */
  goal: string;
  /** Said when the step begins, and again whenever the player asks about it. */
  say: readonly [string] | readonly [string, string];
  /** The player's words when handing in, and the reply. */
  hand: string;
  done: string;
  give?: QuestGift;
};

export interface StoryReward extends QuestGift {
  /** Added to the regular's relation, the player's reputation and the player's dollars. */
  rel: number;
  rep?: number;
  money?: number;
  perk?: PerkKey;
  /** Everybody in hospital gets better. */
  ward?: boolean;
  /** Trees added to the timber concession. */
  forest?: number;
  news?: readonly [headline: string, body: string];
}
