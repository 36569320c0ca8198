// Stories of the land and the sea: fires, the valley's animals, and the water off the beach.

import { ownValue } from "../../../../core/json";
import { counted, percent } from "../../../../core/text";
import { layoutOffsetX, layoutOffsetZ } from "../../../../core/valley/dimensions";
import { windWord } from "../../../common/climate";
import type { WildlifeStory } from "../../../nature/wildlife/wildlife-state";
import { pickLine } from "../pick-line";
import type { LandStories } from "../stories";
import { atPlace, oneDecimal } from "../wording";
import type { Copy, Writers } from "./writer";

/**
 * The fire story is built in full here, while wildlife and sea take their copy from the tables
 * below and add the common fields. Those tables are declared later in the module, which works
 * because they are read only when a writer is called, not while this object is made.
 */
export const landWriters: Writers<LandStories> = {
  wildfire(ctx, { x, z, place, cause }) {
    const { weather, hydro } = ctx.S;
    // The fire's position includes the layout offset, and the farm bounds on the next line are in
    // valley coordinates, so the offset has to come off first.
    const [valleyX, valleyZ] = [x - layoutOffsetX, z - layoutOffsetZ];
    // All three bounds are strict, and there is no lower limit on valleyX. A fire at 100, 200 in
    // valley coordinates gets severity 3; at 100, 290 it gets 2.
    const nearTheFarms = valleyX < 160 && valleyZ > 120 && valleyZ < 290;
    const where = atPlace(place);
    // The speed is the length of the wind vector: components of 3 and 4 give 5 m/s.
    const wind = `${windWord(weather.vx, weather.vz)} at ${oneDecimal(Math.hypot(weather.vx, weather.vz))} m/s`;
    // The key cuts the map into squares of 64 by 64, using the position before the offset is
    // removed. Fires at 130, 70 and 190, 100 both give fire_2_1 and share a cooldown, while one at
    // 200, 70 gives fire_3_1.
    return {
      category: "environment",
      severity: nearTheFarms ? 3 : 2,
      key: `fire_${Math.floor(x / 64)}_${Math.floor(z / 64)}`,
      cooldown: 2,
      headline: pickLine(ctx, [
        `Wildfire breaks out ${where}`,
        `Smoke rises as brush burns ${where}`,
        `Volunteers race to a fire ${where}`,
      ]),
      body: [
        `A wildfire is burning ${where}, and crews blame ${cause}.`,
        `Soil moisture stands at ${percent(hydro.soilMean)} and the wind is ${wind}.`,
        "Anyone living downwind should expect smoke.",
      ],
    };
  },

  wildlife(_ctx, story) {
    // A kind that is not in the table gives undefined instead of throwing, because the call is
    // skipped, and the writer then returns null.
    const report = ownValue(wildlifeReports, story.kind)?.(story);
    return report ? { ...report, category: "environment", key: `wl_${story.kind}`, cooldown: 10 } : null;
  },

  sea(_ctx, story) {
    const report = ownValue(seaReports, story.kind)?.(story);
    // The prefix matters: "fish_low" is a kind in both tables, and without "sea_" and "wl_" the
    // lake's story and the sea's would share one key.
    return report ? { ...report, category: "environment", key: `sea_${story.kind}`, cooldown: 10 } : null;
  },
};

/**
 * A full Record over the kinds, so a new kind of wildlife story does not compile without copy.
 * Category, key and cooldown are left to the caller.
 */
const wildlifeReports: Record<WildlifeStory["kind"], (story: WildlifeStory) => Copy> = {
  // The counts in W are shares of the usual numbers, so 0.25 is told as 25%.
  butterflies_gone: ({ W }) => ({
    severity: 2,
    headline: "Where have the butterflies gone?",
    body: [
      `The valley's butterflies are down to ${percent(W.butterflies)} of their usual numbers.`,
      "The volunteers who count them blame smog, lost meadows and heat.",
    ],
  }),
  bees_crash: ({ W }) => ({
    severity: 2,
    headline: "Hives fall silent as bee numbers crash",
    body: [
      `Beekeepers count only ${percent(W.bees)} of the usual bees.`,
      "With fewer of them working the blossom, growers should expect poorer crops.",
    ],
  }),
  birds_quiet: ({ W }) => ({
    severity: 1,
    headline: "The dawn chorus is thinning out",
    body: [`Songbirds are down to ${percent(W.birds)} of normal, and early risers say they can hear the difference.`],
  }),
  // The forest share is optional in the story; when it is left out, the text gives 0%.
  deer_town: ({ forest = 0 }) => ({
    severity: 1,
    headline: "Hungry deer move in on gardens and fields",
    body: [
      "Deer are coming out of the woods to eat their way through gardens and fields.",
      `The valley's forest cover stands at ${percent(forest)} of what it was.`,
    ],
  }),
  fish_low: ({ W }) => ({
    severity: 2,
    headline: "Anglers come home empty-handed as the lake's fish dwindle",
    body: [
      `The lake holds ${percent(W.fish)} of its usual fish.`,
      "Biologists point to algae, warm water and chemicals.",
    ],
  }),
  rabbit_boom: () => ({
    severity: 0,
    headline: "Mild spring brings a bumper crop of rabbits",
    body: [
      "The meadows are hopping with young rabbits after a gentle spring.",
      "Gardeners are advised to check their fences.",
    ],
  }),
  butterflies_back: () => ({
    severity: 0,
    headline: "Butterflies return to the farm's hedges",
    body: ["Butterflies are back in the valley, and the counters thank the trees and hedges planted on the farm."],
  }),
};

/**
 * Taken from LandStories, so the reports below follow any change to what a sea story carries.
 */
type SeaStory = LandStories["sea"];

const seaReports: Record<SeaStory["kind"], (story: SeaStory) => Copy> = {
  // The quality is turned round into a shortfall: 0.6 is told as 40% below the safe level. Without
  // sea data the shortfall is given as 0%.
  beach_closed: ({ sea }) => ({
    severity: 2,
    headline: "Health officials close the beach at Dazediraz Shores",
    body: [
      `The county health authority has shut the beach after the water tested ${percent(sea ? 1 - sea.quality : 0)} below the safe level.`,
      "Whatever runs off the valley, the river carries to the sea.",
      "The hotels are bracing for cancellations.",
    ],
  }),
  bloom: () => ({
    severity: 2,
    headline: "Algae turn the bay green",
    body: ["A bloom of algae has spread across the bay.", "The fish are moving out, and swimmers are being kept away."],
  }),
  // Here the share is told as it is, not as a shortfall, so 0.3 reads as 30% of normal.
  fish_low: ({ sea }) => ({
    severity: 2,
    headline: "Boats come in light as the sea's fish run low",
    body: [
      `Fish stocks off the coast have fallen to ${percent(sea?.fish ?? 0)} of normal.`,
      "With less to pack, the cannery is cutting shifts.",
    ],
  }),
  // Uses the tourism figures in T and not the sea's. Visitors are rounded to whole people, and a
  // story without T counts none.
  tourist_boom: ({ T }) => ({
    severity: 0,
    headline: "Visitors crowd the coast",
    body: [
      `The valley is drawing ${counted(Math.round(T?.visitors ?? 0), "visitor")} a day.`,
      "The hotels are full, and there is a line outside every seafood place.",
    ],
  }),
};
