// The words of the first morning on farms that began with a wheat field.

import { hoursText, meetingHours } from "../../../core/meeting-hours";

/**
 * Describes one chore as data and lists the whole morning in playing order. The guide keeps only
 * an index into that list: it shows the goal of the current entry, waits for a note with the
 * entry's event name, and then speaks the lines of the next entry. Order therefore carries
 * meaning, and saved farms store the index, so inserting or moving an entry would shift them to
 * another chore. The entry with id "harvest" gets special treatment in the guide, and the last
 * entry must stay the empty closing one.
 */
export interface MorningStep {
  id: string;
  /** The card's line, and the note that ends the step. */
  goal: string;
  /**
   * Left out for the first and last entries, which no note can end.
   */
  event?: string;
  /** What the guide says on reaching the step, and of the step before it. */
  say: readonly string[];
  /**
   * Spoken on arrival but about the chore just finished: the "milk" entry praises the watering.
   * The "water" entry has none, since it follows a meeting and not a chore.
   */
  done?: string;
}

// biome-ignore format: table
export const firstMorningSteps: readonly MorningStep[] = [
  { id: "meet", goal: "Meet Mabel Quist by your front door.", say: [] },
  { id: "water", event: "water", goal: "Water the wheat: the watering can (2), right-click the rows.",
    say: ["The can is on slot 2. Right-click over the rows and it wets a patch at a time.",
      "When it runs dry, dip it in the pond or the trough. I shall supervise."] },
  { id: "milk", event: "milk", goal: "Milk a cow in the pasture: right-click her.",
    done: "Nicely watered. Wheat likes a drink before the sun is on it.",
    say: ["The cows in the pasture want milking. Walk up and right-click one.",
      "They give milk once a day, first thing. One of them kicks. You will learn which."] },
  { id: "sell", event: "sold", goal: "Sell the milk at the red-striped farm stand (F).",
    done: "She likes you. Now, milk does not keep.",
    say: ["The red-striped stand by the lane is yours. Right-click it, or use {F} anywhere on the farm, and sell the milk.",
      "Rosa runs Harvest Market, and Wren buys the produce for her."] },
  { id: "cast", event: "cast", goal: "Cast in the pond: rod (R), hold left-click and release. Each cast uses one bait.",
    done: "Your first money off the farm. Do try not to leave it all at the Copper Kettle.",
    say: ["{R} takes out the rod. Hold the left button and let go: a longer hold casts further. Every cast uses one natural bait, even with a lure or fly.",
      "Your kit holds 24 worms and 12 bread dough. Bait goes on by itself, and the fishing display shows your supply. Refill in {J}, Tackle shop, or find bait with {E}.",
      "The pond lies past the pasture. It holds sunfish."] },
  { id: "harvest", event: "harvest", goal: "Harvest one living wheat plant at 100% growth (golden): left-click it.",
    done: "A nice cast. Watch the bobber, and click when it goes under.",
    say: ["Aim at the wheat to see its growth. Keep it watered, and left-click one living plant when it reaches 100% and says ripe.",
      "Right-clicking with the hoe pulls up unripe wheat. That does not count."] },
  { id: "done", goal: "", say: [] },
];

/**
 * Both lines are spoken together in one opening, and the closing question is what the yes and no
 * answers reply to.
 */
export const wheatIntroduction = [
  "Mabel Quist. I used to teach at the school. Now I tend my garden and fish the lakeshore.",
  "The Olsens had this farm before you. We swapped seeds and helped with each other's harvest for years. Shall I show you the first chores?",
];

/**
 * Used both when the player declines and when the harvest step begins. It has key placeholders, so
 * it must pass through withKeys before it is shown; the opening hours are filled in once, on
 * loading.
 */
export const guideFarewell = `I'll leave you to settle in. You'll find me fishing on the Dazediraz lakeshore most fair-weather afternoons. {I} opens your pack, and the house has a workbench and a chest. Licenses for licensed waters can be ordered anywhere by phone: journal ({J}), Tackle shop. Hook & Line at the harbor is staffed ${hoursText(meetingHours.shopkeepers)}. Exploring the harbor is a discovery goal of its own, and needs no conversation.`;

/**
 * Shown once the chain ends through advance, and handed over without withKeys, so it holds no key
 * placeholders.
 */
export const firstHarvestText =
  "You harvested living wheat at 100% growth. Sell it at the stand, or take the best of it to Wren at Harvest Market. Keep an eye on the air readout, top right: everyone in this valley shares one sky.";
