// Stories of the power plant, the coal mine, and the refits that the town's laws ask of its industry.

import { ownValue } from "../../../../core/json";
import { counted, moneyText } from "../../../../core/text";
import { cast } from "../../../common/names";
import { unionVoice } from "../../../common/voices";
import type { SimState } from "../../../kernel/state";
import { pickLine } from "../pick-line";
import type { IndustryStories } from "../stories";
import type { Writers } from "./writer";

/** The pit's width in metres at each stage. */
const pitWidths = [0, 24, 38, 52, 66];
/**
 * Each phrase follows "was killed in" or "was injured in", so it needs its own article and no full
 * stop.
 */
const miningAccidents = ["a wall collapse", "a haul truck rollover", "a mistimed blast", "a machine failure"];

/**
 * Each writer turns the event's details and the current state into an article; only mine_status
 * can answer null. The power plant, factory and data center are read straight from state.firms and
 * must exist there, while the mine is looked up with ownValue because it may be absent.
 */
export const industryWriters: Writers<IndustryStories> = {
  // The second sentence depends on how near demand is to the coal power available. With 100 MW
  // available, a demand of 85 warns of blackouts, while exactly 80 still speaks of power from the
  // grid, as the test is strict.
  plant_outage: ({ S: state }, { unit, hours }) => ({
    category: "business",
    severity: 1,
    key: "outage",
    cooldown: 2,
    about: state.firms.powerplant,
    headline: `Coal plant's Unit ${unit} trips offline`,
    body: [
      `Unit ${unit} at ${state.firms.powerplant.name} has broken down and should be out for about ${counted(Math.round(hours), "hour")}.`,
      state.power.demandMW > 0.8 * state.power.coalAvailMW
        ? "With demand running high, the grid operator warns of rolling blackouts."
        : "Power bought from the regional grid is filling the gap.",
    ],
  }),

  // The days are rounded before they are counted, so the number and its noun agree: 1.4 is told as
  // 1, not as a fraction of a day.
  mine_strike: ({ S: state }, { days }) => ({
    category: "business",
    severity: 1,
    key: "mine",
    cooldown: 6,
    headline: "Miners' strike outside the valley drives up the price of coal",
    body: [
      `The pits that supply the valley have walked out, with coal at ${moneyText(state.power.coalPrice)} a tonne.`,
      `${state.firms.powerplant.name} warns that its customers will pay for it.`,
      `The strike is expected to last ${counted(Math.round(days), "day")}.`,
    ],
  }),

  // Tells two moments in the mine's life: the felling, filed under environment, and the opening,
  // filed under business. Both are forced and carry no key.
  mine_status({ S: state }, { status }) {
    if (status === "building") {
      return {
        category: "environment",
        severity: 2,
        force: true,
        headline: "Trees fall as work starts on the North Mine",
        body: [
          `${state.firms.powerplant.name} has begun cutting the forest where the North Mine will be, and the pit will widen as it is worked.`,
          `"Those trees spent a century taking carbon out of the air," said ${cast.scientist.name}. "We are felling them to dig up more."`,
        ],
      };
    }
    // Any status besides these two makes no story here; the closing has its own writer,
    // mine_closed.
    if (status !== "operating") return null;
    return {
      category: "business",
      severity: 2,
      force: true,
      headline: "North Mine opens, and the coal trucks roll",
      body: [
        "The first coal has left the North Mine, in trucks that take the haul road past the farms to the power plant.",
        "It costs about 20% less than coal brought in by rail.",
        `The mine brings ${mineJobs(state)}.`,
      ],
    };
  },

  // Output and truck trips are rounded to whole numbers before counted puts the noun to them. Both
  // are read from the mine's state when the story is written, so that state should already be at
  // the new stage.
  mine_stage: ({ S: { mine } }, { stage }) => ({
    category: "environment",
    severity: 1,
    force: true,
    headline: `North Mine pit grows to stage ${stage}`,
    body: [
      `The pit in the north woods is now ${pitWidths[stage] ?? 0} blocks across, and more forest has come down to make room.`,
      `The mine digs ${counted(Math.round(mine.outputTPD), "tonne")} of coal a day and sends it out in ${counted(Math.round(mine.trucksPerDay), "truck trip")}.`,
    ],
  }),

  // One flag settles the severity, headline, verb and closing quote together, so a change to one
  // wording should be checked against the others.
  mine_accident(ctx, { victim, fatal }) {
    // The age is cut down, not rounded, so 41.8 reads as 41. The comma after it closes the phrase
    // before "was"; a story without a victim needs none.
    const miner = victim ? `${victim.name}, ${Math.floor(victim.age)},` : "A miner";
    return {
      category: "business",
      severity: fatal ? 3 : 2,
      force: true,
      headline: fatal ? "Miner killed at the North Mine" : "Miner hurt in accident at the North Mine",
      body: [
        `${miner} was ${fatal ? "killed" : "injured"} in ${pickLine(ctx, miningAccidents)} at the North Mine.`,
        "Work has stopped until the inspectors have been.",
        fatal
          ? `"Somebody went to work and didn't come home," said ${unionVoice(ctx.S)}. "I want to know who signed off on that shift."`
          : `"We got lucky," said ${unionVoice(ctx.S)}. "Luck is not a safety plan."`,
      ],
    };
  },

  // The reason is optional and must read well after the word "after". The job count comes from the
  // mine's firm record, so this has to run before that record's jobs are cleared. If the record is
  // gone, the verb is "go", which agrees with the "dozens of jobs" that mineJobs returns.
  mine_closed: ({ S: state }, { why }) => ({
    category: "business",
    severity: 2,
    force: true,
    headline: "North Mine closes",
    body: [
      `The last truck has left the North Mine${why ? ` after ${why}` : ""}.`,
      `With it ${ownValue(state.firms, "mine")?.jobs === 1 ? "goes" : "go"} ${mineJobs(state)}.`,
      "The power plant will buy its coal from outside the valley again.",
    ],
  }),

  // The halved emissions and the cost are plain text, not values read from state, so they have to
  // be changed by hand if the figures behind them change.
  filters_installed: ({ S: state }) => ({
    category: "business",
    severity: 1,
    about: state.firms.factory,
    headline: "Factory fits its chemical filters",
    body: [
      `${state.firms.factory.name} has fitted the filters that the Clean Air Ordinance requires, halving its chemical emissions at a cost of $90,000.`,
      `"I won't pretend I enjoyed writing the check," said ${cast.ceoFactory.name}. "But they work."`,
    ],
  }),

  // The water saving and the two overhead figures are also fixed in the text; only the firm's name
  // is looked up.
  closed_loop_online: ({ S: state }) => ({
    category: "environment",
    severity: 1,
    about: state.firms.datacenter,
    headline: "Data center's new cooling loop gives the lake a rest",
    body: [
      `${state.firms.datacenter.name} has switched on the closed cooling loop that the Cooling Water Cleanup Act requires, and takes about 90% less water from the lake.`,
      "The vapor plume and the warm outfall are gone; the price is a power overhead that rises from about 1.25 to 1.4.",
      "The only mourners are the anglers who fished the warm water.",
    ],
  }),

  // As with the other refits, the share of soot and the price are written out here and do not
  // follow the state.
  scrubbers_installed: ({ S: state }) => ({
    category: "environment",
    severity: 1,
    about: state.firms.powerplant,
    headline: "Scrubbers go to work on the power plant's stacks",
    body: [
      `New flue-gas scrubbers at ${state.firms.powerplant.name} are catching about 60% of its soot.`,
      "The $260,000 refit was required by the Clean Air Ordinance. It does nothing about the plant's CO2.",
    ],
  }),
};

/**
 * Shared by the opening and the closing so that both count jobs alike. The vague wording stands in
 * when there is no firm under "mine"; a firm with zero jobs is still counted as zero.
 */
function mineJobs(state: SimState): string {
  const firm = ownValue(state.firms, "mine");
  return firm ? counted(firm.jobs, "job") : "dozens of jobs";
}
