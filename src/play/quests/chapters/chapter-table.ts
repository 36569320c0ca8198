// The nine chapters of life around the farm, and the record of how far the player has come in them.

import type { SavedSection } from "../../../api/save";
import { cookedDishes } from "../../../core/items/registry";
import { fieldsOf, isOneOf } from "../../../core/json";
import { savedFlags } from "../evidence";

/**
 * The keys of this object make up `ConnectionStep`, so a new step added here must also get a text
 * in both `actions` and `descriptions` before the program type-checks. It must be listed in a
 * chapter's `steps` as well: `connectionStepIds` is built from the chapters, and a step missing
 * there is not seen by `collect`. The labels are joined with "; " and closed with a full stop in
 * the "Completed:" notice, so they carry no end mark of their own.
 */
export const connectionLabels = {
  cook: "Cook your first homemade meal",
  meal: "Eat food you have cooked",
  store: "Store one edible surplus",
  orderRequest: "Ask Rosa for a manageable order",
  orderAccept: "Choose whether to accept it",
  orderDeliver: "Complete the order",
  expand: "Keep twelve crop squares growing",
  improve: "Add useful watering or paid help",
  cow: "Keep one healthy calf or cow",
  feed: "Feed your animal",
  milk: "Collect its first milk",
  fishCook: "Cook a fish supper",
  fishShare: "Share it with June or a supper guest",
  friend: "Get to know a potential guest",
  invite: "Invite a neighbour for supper",
  serve: "Serve a meal at your farmhouse",
  trouble: "Notice trouble in the valley",
  people: "Discuss it with a neighbour or Dr. Fischer",
  council: "Hear a councillor at Town Hall",
  specimen: "Record a crop for the fair",
  fair: "Follow the judging",
  winterMeal: "Eat a warming cooked meal",
  winterWarm: "Use shelter or a winter coat",
} as const;
export type ConnectionStep = keyof typeof connectionLabels;

// biome-ignore format: list
export type ConnectionChapterId =
  | "kitchen" | "order" | "improvements" | "dairy" | "fish" | "guest" | "environment" | "autumn" | "winter";

export interface ConnectionChapter {
  id: ConnectionChapterId;
  title: string;
  optional?: true;
  /**
   * The order matters twice: the card shows a step's position here as its number, and the
   * completion notice lists labels in this order. In the kitchen chapter, "meal" is therefore step
   * 2 of 3, whatever was done first.
   */
  steps: readonly ConnectionStep[];
  /** What is shown before it opens, and after it is complete. */
  unlockText: string;
  /**
   * Shown in talk and in the completion notice once no step is left. It does not pass through
   * `worded`, so a key mark such as {F} would not be filled in there; the present endings hold
   * none.
   */
  ending: string;
  /** While Rosa has no order to talk about. */
  endingWithoutOrder?: string;
}

/** In the order of the journal, and of the automatic choice. */
// biome-ignore format: table
export const connectionChapters: readonly ConnectionChapter[] = [
  { id: "kitchen", title: "Food from your own kitchen", steps: ["cook", "meal", "store"],
    unlockText: "After caring for your first patch.",
    ending: "Ask Rosa at Harvest Market about a small regular order. Or get to know a neighbour, and invite them to taste your cooking.",
    endingWithoutOrder: "Get to know a neighbour, and invite them to taste your cooking." },
  { id: "order", title: "A small regular order", steps: ["orderRequest", "orderAccept", "orderDeliver"],
    unlockText: "After your first neighbour delivery to Rosa.",
    ending: "A dependable buyer makes another small patch worthwhile. Track “Make the daily work easier”, or ask Rosa “Anything on your mind?” in her personal conversation." },
  { id: "improvements", title: "Make the daily work easier", steps: ["expand", "improve"],
    unlockText: "After the first order or an established second patch.",
    ending: "Your farm has room to grow. Save for a calf and feed if dairy appeals, or ask June about a Friday fish supper." },
  { id: "dairy", title: "Your first dairy cow", optional: true, steps: ["cow", "feed", "milk"],
    unlockText: "Optional once you have a healthy herd or money for a calf, feed and seed reserve.",
    ending: "Three milk make one cheese at the workbench, and the stove offers pancakes and soups. Visit Rosa or June to see where dairy produce can go." },
  { id: "fish", title: "A Friday fish supper", optional: true, steps: ["fishCook", "fishShare"],
    unlockText: "Optional: ask June or Eli, or choose fishing with Mabel.",
    ending: "Get to know June or Eli, and ask “Anything on your mind?” in their personal conversation. Your supper is a good reason to hear their story." },
  { id: "guest", title: "A neighbour at your table", optional: true, steps: ["friend", "invite", "serve"],
    unlockText: "After cooking and becoming part of town life.",
    ending: "Ask your guest “Anything on your mind?” to hear their story. With a shopkeeper, choose “Talk about something else” first." },
  { id: "environment", title: "The trouble we share", steps: ["trouble", "people", "council"],
    unlockText: "When you observe real local trouble and know your buyer.",
    ending: "Follow Dr. Fischer's town chapter for proposals and council votes. Keep talking to the people whose farms, health and jobs are affected." },
  { id: "autumn", title: "Your first autumn fair", optional: true, steps: ["specimen", "fair"],
    unlockText: "In your first autumn.",
    ending: "Get to know Nell Ashby, and ask “Anything on your mind?” to hear about The Harvest Edition. A prize crop, a meal and a fish can become a story for the town." },
  { id: "winter", title: "Care through your first winter", optional: true, steps: ["winterMeal", "winterWarm"],
    unlockText: "In your first winter.",
    ending: "Keep spare meals and cattle feed stored for cold spells. Dr. Fischer at the clinic can help when a chill turns into illness." },
];

/**
 * The 23 steps in chapter order, each belonging to exactly one chapter. The list names the flags
 * to read back from a save, and `collect` walks it to find new steps, so its results come out in
 * this order too.
 */
export const connectionStepIds = connectionChapters.flatMap(({ steps }) => steps);
/**
 * Names the chapters that may be tracked, postponed or offered when a save is read.
 */
const connectionChapterIds = connectionChapters.map(({ id }) => id);

/**
 * Any one of these serves for sharing a fish supper: `deliveryNeeds` passes the whole list with a
 * count of one.
 */
export const fishDishes: readonly string[] = ["pan_fish", "fish_chowder", "fish_tacos"];
// biome-ignore format: list
export const warmingMeals: readonly string[] = [
  "tomato_soup", "corn_chowder", "pumpkin_soup", "fish_chowder", "venison_stew", "pan_fish", "fish_tacos", "pancakes",
  "cooked_venison", "succotash",
];

/**
 * The type `Trouble` is derived from this list, and `troubleWords` must then have a phrase for
 * each entry. A saved value outside the list is read back as null.
 */
const troubles = ["air", "water", "drought", "cold"] as const;
export type Trouble = (typeof troubles)[number];

/**
 * Kept to plain JSON values, because `serialize` passes the live record through `jsonCopy`. This
 * is why the dishes are an array, although they are treated as a set when read back.
 */
export interface ConnectionsSave {
  version: 1;
  /**
   * There is always a tracked chapter, even before any is open; `tracker` decides separately
   * whether a card is shown for it.
   */
  tracked: ConnectionChapterId;
  /** The player chose the tracked chapter. */
  explicit: boolean;
  /**
   * A step is either present as true or missing. Test for truth, and do not store false for an
   * undone step: the type has no place for it.
   */
  done: Partial<Record<ConnectionStep, true>>;
  /** The dishes that the player has cooked at a stove. */
  cooked: string[];
  /** Chapters set to Later; and optional ones that were offered, or whose season has come. */
  postponed: Partial<Record<ConnectionChapterId, true>>;
  /**
   * `takeUp` sets these when a chapter is agreed on in talk. The fish entry also makes
   * `deliveryNeeds` ask for a fish dish to be kept back.
   */
  offers: Partial<Record<ConnectionChapterId, true>>;
  /** The contract of Rosa's first order. */
  orderId: string | null;
  /** The first that the player noticed. */
  trouble: Trouble | null;
  /**
   * Set when the opening notice has been shown, so that later reports tell of completed steps
   * instead.
   */
  announced: boolean;
}

/**
 * Rebuilds the record field by field, so one bad value costs that field and leaves its neighbours
 * alone. With `tracked: "barn"` and `orderId: 12`, the result tracks "kitchen" and has a null
 * order, while a valid `trouble` is kept. A new field needs its own check here, or it is lost on
 * loading.
 */
export function savedConnections(section: SavedSection): ConnectionsSave {
  const saved = fieldsOf(section);
  return {
    version: 1,
    tracked: isOneOf(connectionChapterIds, saved.tracked) ? saved.tracked : "kitchen",
    explicit: saved.explicit === true,
    done: savedFlags(saved.done, connectionStepIds),
    cooked: Array.isArray(saved.cooked) ? [...new Set<string>(saved.cooked.filter((id) => cookedDishes.has(id)))] : [],
    postponed: savedFlags(saved.postponed, connectionChapterIds),
    offers: savedFlags(saved.offers, connectionChapterIds),
    orderId: isContractId(saved.orderId) ? saved.orderId : null,
    trouble: isOneOf(troubles, saved.trouble) ? saved.trouble : null,
    announced: saved.announced === true,
  };
}

/**
 * Accepts "c" followed by at least one digit and nothing else: "c12" passes, while "c", "C12" and
 * "c12a" do not. It checks the form alone, not whether such a contract exists.
 */
export function isContractId(value: unknown): value is string {
  // The type test must come first, since `test` turns its argument into a string: the array ["c1"]
  // would otherwise pass as "c1".
  return typeof value === "string" && /^c\d+$/.test(value);
}
