// The steps of the carrot chapter and all that is said in it. "{J}" stands for the key that opens the journal.

import type { GameApi } from "../../../api/game";
import type { GuideEvidence } from "../../../api/quests";
import { countWhere } from "../../../core/lists";
import { betweenText, hoursText, meetingHours } from "../../../core/meeting-hours";
import { capitalize } from "../../../core/text";
import { bestGrowth, isAtHome, livingCrops } from "../evidence";
import { slotNumber } from "../words";

/**
 * Holds the wording of the carrot chapter and picks the line that fits the farm's state. The
 * tables are fixed text indexed by step, while firstCropGoal and growingText build sentences from
 * the live farm, the hotbar and the evidence passed in, and change none of them. Both read the
 * best carrot growth first: below zero means no living carrot, zero up to one means growing, and
 * one means ripe. Keys stay in the results as placeholders such as {F}, so the text still has to
 * have its keys filled in before a player sees it.
 */
export const firstCropTitle = "Your first crop, your first neighbours";
/**
 * The counters use this number, but the lines, labels and goals spell out "six" in words. Changing
 * it alone would show a count such as 4/8 beside a sentence that still asks for six squares.
 */
export const patchSquares = 6;

// biome-ignore format: list
export const firstCropSteps = ["meet", "till", "plant", "water", "harvest", "meal", "sold", "buyer", "delivery", "done"] as const;
/**
 * Derived from the list above, so a step added there joins the union by itself. The tables keyed
 * by this type then fail to compile until they have an entry for it.
 */
export type FirstCropStep = (typeof firstCropSteps)[number];

/**
 * "done" is left out because nothing remains to be ticked off at that point. Code that looks up a
 * label must rule out "done" first, or the compiler rejects the index.
 */
export const firstCropLabels: Readonly<Record<Exclude<FirstCropStep, "done">, string>> = {
  meet: "Meet Mabel Quist",
  till: "Hoe six different squares",
  plant: "Plant six carrot squares",
  water: "Water six carrot squares",
  harvest: "Harvest living carrots at 100%",
  meal: "Eat a real meal automatically when hungry",
  sold: "Sell a small carrot surplus",
  buyer: "Meet Rosa at Harvest Market",
  delivery: "Hand two carrots to Rosa for your neighbours",
};

/** A line without a speaker is narration. */
type Line = readonly [speaker: "mabel" | "rosa" | null, text: string];

// biome-ignore format: table
export const firstCropLines: Readonly<Record<FirstCropStep, readonly Line[]>> = {
  meet: [],
  till: [["mabel", "The Olsens left you good ground, but this patch is yours to make. Select the hoe and right-click six clear squares. Six, mind. I can still count."]],
  plant: [["mabel", "Very tidy. Now choose Carrot Seeds on your seed slot and plant those six squares. There is enough to replant if anything goes wrong. I always allowed a second try."]],
  water: [["mabel", "Give each of the six carrot squares a drink with the can. Rain can water the patch too, and soaked carrots count, so use the can when the soil needs it. Refill at the pond or the trough. You can improve on the can once the patch earns its keep."]],
  harvest: [
    ["mabel", "Full marks. Now the patch needs time and care. Keep it watered, and left-click the living carrots at 100%. I'll leave you to settle in. You'll find me fishing on the Dazediraz lakeshore most fair-weather afternoons."],
    [null, "Bread and cheese in your bag are eaten automatically when you are hungry. While the carrots grow, find the kitchen, wash up and rest in your own bed. Your first harvest leads to your first local customer. Fishing is optional: ask Mabel or Eli."]],
  meal: [[null, "Your first carrots are in. Keep bread, cheese or spare carrots in your bag: you eat automatically when hungry, and that real meal is remembered. Save two carrots for Rosa. A small surplus can go to the stand ({F}). Until then, make yourself at home or explore."]],
  sold: [[null, "Your first ripe carrots are in. Save two for Rosa and keep food in your bag, then sell a small surplus in {F}. If all were eaten or sold, grow another patch. You can buy carrot seeds in {F}."]],
  buyer: [["mabel", `Rosa runs Harvest Market. Go inside between ${betweenText(meetingHours.rosa)} and introduce yourself. Tell her these came from your own patch. And stand up straight.`]],
  delivery: [["rosa", "Mabel told me about your first crop. Could you spare two carrots for the neighbours? Bring them to me and choose “Two carrots for your neighbours”. Keep enough food for yourself, too."]],
  done: [
    ["rosa", "Thank you. These carrots will go to good homes. When you are ready, ask me about a small regular order. Keep enough food for yourself first."],
    [null, "Try your farmhouse stove: the pantry has flour for bread. Your journal ({J}) connects cooking, Rosa's order and having a neighbour over for supper. A second patch, easier watering and hired help can follow as sales grow. Dr. Fischer can introduce the concerns that the whole town shares."]],
};

// biome-ignore format: table
export const firstCropTexts = {
  introduction: "So you are the new farmer. Mabel Quist. I used to teach at the school, so I am hard to surprise. The Olsens and I swapped garden seeds for years, and now they have left the place in your hands. Shall we make a first little carrot patch, and then see who it can feed?",
  declined: `As you like, dear. The best ones never listened either. Your home and your neighbours are still in the journal ({J}). Rosa buys for Harvest Market, ${hoursText(meetingHours.rosa)}. Start with a small patch: hoe, plant carrots, then water.`,
  fishing: `Your pond needs no license. Take the rod ({R}) and some natural bait: every cast uses one. The optional fishing chapter is in your journal ({J}). Eli works at the harbor, where the shops are staffed ${hoursText(meetingHours.shopkeepers)}.`,
  growing: "Your first crop is growing",
  pond: "Try your pond while the carrots grow: take out the rod ({R}), hold left-click and let go. It needs no license, and each cast uses one bait.",
  rain: "Rain watered your carrot patch. That real soil moisture counts; use the can when the soil dries.",
  awaitingMeal: "Your first harvest is recorded. Keep bread, cheese or spare carrots in your bag: food is eaten automatically when you are hungry. Save two carrots for Rosa and sell a small surplus. Earlier actions are remembered. Make yourself at home or explore while your appetite returns.",
  ownWay: "You chose your own way. Your home and the optional chapters remain below. Start with a small patch: hoe, plant carrots and water. Food in your bag is eaten automatically when you are hungry.",
  finished: "Your first crop fed your neighbours. Follow your home, expansion and town chapters below.",
};

/**
 * Only the farm and the hotbar are needed for a goal, so a caller can pass any object that has
 * these two.
 */
type CropGame = Pick<GameApi, "farm" | "hotbar">;

/** The moisture below which a carrot grows more slowly than it could. */
const thirstyBelow = 0.3;

/** Empty while there is nothing to do but wait. */
export function firstCropGoal(game: CropGame, step: FirstCropStep, evidence: GuideEvidence): string {
  // When the item has no slot number, the placeholder {I} takes its place. The brackets in the
  // sentence then name a key instead of a slot.
  const tool = (item: string) => slotNumber(game, item) ?? "{I}";
  // The fallback carries its own brackets, because it is a phrase and not a bare key: "Carrot
  // Seeds (your pack ({I}))".
  const seeds = slotNumber(game, "seeds") ?? "your pack ({I})";
  // The count stops at the goal, so eight hoed squares read 6/6 and not 8/6; four read 4/6.
  const count = (tiles: string[]) => `${Math.min(patchSquares, tiles.length)}/${patchSquares}`;
  switch (step) {
    case "meet":
      return `Meet Mabel Quist by your farmhouse door, ${hoursText(meetingHours.mabel)}. She returns each morning until you start.`;
    case "till":
      return `Hoe (${tool("hoe")}) six clear ground squares on your farm: right-click. ${count(evidence.tilled)}.`;
    case "plant": {
      // The hint begins with a space because it is joined straight onto the full stop after the
      // count. With seeds in stock it is empty and leaves no trailing blank.
      const buy = game.farm.count("seed_carrot") > 0 ? "" : " Buy carrot seeds at the stand ({F}) if you ran out.";
      return `Select Carrot Seeds (${seeds}); right-click six tilled squares. ${count(evidence.planted)}.${buy}`;
    }
    case "water": {
      const goal = `Water six carrot squares with the can (${tool("can")}), right-click. ${count(evidence.watered)}. Rain-soaked carrot squares count too; use the can when soil needs water.`;
      // Zero counts as living, so freshly planted carrots get the plain goal. Only a negative
      // growth, with nothing left to water, adds the advice to replant.
      if (bestGrowth(game.farm, "carrot") >= 0) return goal;
      return `${goal} No living carrots: select Carrot Seeds (${seeds}) and replant tilled soil first; buy replacements in {F} if needed.`;
    }
    case "harvest": {
      const growth = bestGrowth(game.farm, "carrot");
      // This looks at the best plant, so a single ripe carrot is enough to switch to the harvest
      // text, however young or dry the others are. The order of the tests matters: a ripe plant
      // would also pass the next one.
      if (growth >= 1) return "Your carrots are ripe: left-click a living plant at 100% growth.";
      if (growth >= 0) {
        // Counts living carrots strictly below the limit: with moisture of 0.1, 0.3 and 0.5, one
        // is thirsty, since 0.3 itself is enough.
        const thirsty = countWhere(livingCrops(game.farm, "carrot"), ({ moist }) => moist < thirstyBelow);
        // Carrots are growing and none is thirsty, so there is nothing to do but wait, and the
        // goal is empty.
        if (thirsty === 0) return "";
        return `Your carrots are thirsty and slow to grow: water them with the can (${tool("can")}), right-click. ${thirsty} to go.`;
      }
      // Reached only when no carrot is alive, for instance after the whole patch was lost. It
      // therefore starts again from hoeing.
      return `Replant carrots: hoe clear ground, select Carrot Seeds (${seeds}), right-click soil, then water. Buy replacement seeds in {F} if needed.`;
    }
    case "sold":
      return "Keep two carrots for Rosa and food for yourself; sell a small carrot surplus at the stand ({F}). Grow replacements if you used them; buy carrot seeds in {F} if needed.";
    case "buyer":
      return `Meet Rosa Delgado inside Harvest Market, ${hoursText(meetingHours.rosa)}. Wren buys your produce for her shop.`;
    case "delivery":
      return `Talk to Rosa at Harvest Market, ${hoursText(meetingHours.rosa)}; choose “Two carrots for your neighbours”. Carry two carrots in your bag. Grow replacements if needed; buy carrot seeds in {F}.`;
    // "meal" and "done" end up here. Eating happens by itself, so the meal step asks for no
    // action.
    default:
      return "";
  }
}

/**
 * Unlike the goal, this is never empty: it sums up the crop, the meal and what comes next, and so
 * can fill the time in which firstCropGoal returns nothing.
 */
export function growingText(game: CropGame & Pick<GameApi, "onboarding">, evidence: GuideEvidence): string {
  const growth = bestGrowth(game.farm, "carrot");
  // Rounding down keeps an unripe crop from reading 100%: growth of 0.996 shows as 99%.
  const carrots =
    growth >= 0 ? `${Math.floor(100 * growth)}% grown; keep them watered until 100%.` : "Replant any lost carrots.";
  const meal = evidence.meal
    ? "Your first meal is recorded."
    : "Keep food in your bag: you eat automatically when hungry. A real meal completes the food step.";
  // The fragment is lower case and ends in a semicolon because the harvest clause follows it.
  // Capitalizing the joined text below gives a proper sentence whether or not this part is there.
  const home = isAtHome(game) ? "" : "make yourself at home while they grow; ";
  return `Carrots: ${carrots} ${meal} ${capitalize(`${home}the harvest becomes your current quest when ripe.`)}`;
}
