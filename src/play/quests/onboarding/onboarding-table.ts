// The chapters that follow the first morning, and the record of how far the player has come in them.

import type { SavedSection } from "../../../api/save";
import { fieldsOf } from "../../../core/json";
import { isPositive, savedFlags } from "../evidence";

// biome-ignore format: list
export const onboardingStepIds = [
  "bedroom", "wash", "rest", "hands", "hire", "payroll", "clerk", "council", "file", "vote", "expand", "irrigation", "fischer",
] as const;
/**
 * These names count as evidence without being steps: they are saved with the rest, but stand in no
 * chapter and never reach the done record. `helped`, for instance, opens the "grow" chapter.
 */
const onboardingExtraEvidence = ["helped", "conditions", "buyer", "sales"] as const;
export const onboardingEvidence = [...onboardingStepIds, ...onboardingExtraEvidence];

export type OnboardingStep = (typeof onboardingStepIds)[number];
export type OnboardingChapterId = "home" | "grow" | "help" | "town";

export interface OnboardingChapter {
  id: OnboardingChapterId;
  title: string;
  why: string;
  steps: readonly OnboardingStep[];
  /** What stands in the place of its button while it is closed. */
  locked: string;
}

export interface OnboardingSave {
  /** 2 on farms of the carrot guide, where the chapters open one after another. */
  version: 1 | 2;
  announced: boolean;
  tracked: OnboardingChapterId;
  done: Partial<Record<OnboardingStep, true>>;
  /**
   * What has been seen, whether or not its chapter is open. Turning evidence into a done step
   * leaves it in place, because the opening of chapters reads it: `hire` opens "help" and `file`
   * opens "town".
   */
  evidence: Partial<Record<(typeof onboardingEvidence)[number], true>>;
  offers: { help?: true };
  /** Dr. Fischer may come. */
  invitationReady: boolean;
  /** The number of the player's proposal. */
  billNum: number | null;
}

export const onboardingLabels: Readonly<Record<OnboardingStep, string>> = {
  bedroom: "Find your bedroom",
  wash: "Wash up in the bathroom",
  rest: "Rest in your own bed",
  expand: "Grow twelve living crop squares",
  irrigation: "Give six crop squares dependable water",
  hands: "Read the Farmhands page",
  hire: "Hire your first farmhand",
  payroll: "Pay for a day of work",
  fischer: "Hear Dr. Fischer’s invitation",
  clerk: "Meet the town clerk",
  council: "Meet a councillor",
  file: "Help file a proposal",
  vote: "Follow the council vote",
};

const home: OnboardingChapter = {
  id: "home",
  title: "Make yourself at home",
  why: "Find your rooms, wash up and learn how rest restores you.",
  steps: ["bedroom", "wash", "rest"],
  locked: "After watering your first patch.",
};
const grow: OnboardingChapter = {
  id: "grow",
  title: "Grow a farm you can manage",
  why: "Add one more small patch and make watering easier before taking on daily wages.",
  steps: ["expand", "irrigation"],
  locked: "After you have helped a neighbour, such as with a delivery to Rosa.",
};
const help: OnboardingChapter = {
  id: "help",
  title: "A helping hand",
  why: "Learn the jobs, hire someone and budget for their daily wages.",
  steps: ["hands", "hire", "payroll"],
  locked: "Optional: expand to 12 growing squares and earn two days of wages in sales.",
};
const town: OnboardingChapter = {
  id: "town",
  title: "Your voice in Dazediraz",
  why: "Meet the council, help file a proposal and follow its vote.",
  steps: ["clerk", "council", "file", "vote"],
  locked: "Later: sell produce, meet Rosa and help a neighbour or observe poor local air.",
};
/**
 * The spread keeps the id "town", so a saved `tracked` of "town" fits both versions. Only the
 * reason and the leading `fischer` step differ, which makes five steps instead of four.
 */
const townByInvitation: OnboardingChapter = {
  ...town,
  why: "Food from your farm helps your neighbours. Dr. Fischer explains how their health, jobs and your crops share the same air.",
  steps: ["fischer", ...town.steps],
};

/**
 * The order matters: it numbers the chapters in the journal, and decides which open one is picked
 * when the tracked chapter has no open step.
 */
export const onboardingChapters: Readonly<Record<1 | 2, readonly OnboardingChapter[]>> = {
  1: [home, help, town],
  2: [home, grow, help, townByInvitation],
};

export function savedOnboarding(section: SavedSection, guideVersion: 1 | 2): OnboardingSave {
  const saved = fieldsOf(section);
  // A saved 2 is kept whatever the guide says; anything else, a missing version included, takes
  // the guide's. A saved 1 with a guide of version 2 therefore becomes 2.
  const version = saved.version === 2 ? 2 : guideVersion;
  // The fields are read one by one, so an unusable value costs only itself. The tracked chapter
  // must exist in the chosen version: "grow" under version 1 turns into "home".
  return {
    version,
    announced: saved.announced === true,
    tracked: onboardingChapters[version].find(({ id }) => id === saved.tracked)?.id ?? "home",
    done: savedFlags(saved.done, onboardingStepIds),
    evidence: savedFlags(saved.evidence, onboardingEvidence),
    offers: savedFlags(saved.offers, ["help"]),
    invitationReady: saved.invitationReady === true,
    billNum: billNumber(saved.billNum),
  };
}

/**
 * Anything but a positive whole number reads as no proposal: 7 stays 7, while 2.5 and the string
 * "7" become null.
 */
export function billNumber(value: unknown): number | null {
  return isPositive(value) && Number.isInteger(value) ? value : null;
}
