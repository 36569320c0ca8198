// The single things that the player does, and what each means for the town: its trees, its air, its opinion.

import type { PlayerEvent } from "../../api/sim";
import { isRecord, ownValue } from "../../core/json";
import { finiteOr, positivePart } from "../../core/math";
import { contractsOnFarmEvent } from "../economy/contracts/progress";
import type { SimContext } from "../kernel/context";
import { cellIndex } from "../kernel/grid";
import { placeName } from "../kernel/place-names";
import { changeReputation, chargePlayer } from "../kernel/player";
import { addTreeVegetation, vegOfOneTree } from "../nature/ecology/vegetation";
import { igniteCell } from "../nature/ecology/wildfire";
import { recordStump, recordTreeAdded, recordTreeCut } from "../nature/trees/census";
import { noteFishCaught } from "../nature/wildlife/wildlife-state";
import { gift } from "../talk/citizens/gifts";

/** Dollars, for being carried home after a collapse. */
const rescueFee = 40;
/**
 * At this rate the daily limit of 2 is reached with the 25th tree.
 */
const reputationPerTree = 0.08;
const dailyReputationFromTrees = 2;

/**
 * Applies the event first and tells the contracts afterwards, so they see the state with the event
 * already in it. They get the event as it came, without the position filled in here.
 */
export function reportEvent(ctx: SimContext, event: PlayerEvent): void {
  if (!isRecord(event)) return;
  const [fieldX, fieldZ] = ctx.S.farm.fieldCenter;
  // An event without a usable position is taken to happen at the centre of the field.
  applyEvent(ctx, event, finiteOr(event.x, fieldX), finiteOr(event.z, fieldZ));
  contractsOnFarmEvent(ctx, event);
}

/**
 * A type that is not listed changes nothing here.
 */
function applyEvent(ctx: SimContext, event: PlayerEvent, x: number, z: number): void {
  const { player, wildlife, eco, farmToday: today } = ctx.S;
  switch (event.type) {
    case "tree_planted":
      plantTree(ctx, x, z);
      break;
    case "tree_cut":
      cutTree(ctx, x, z);
      // A stump is recorded unless the event says false outright. Without a whole number for the
      // log, -1 stands for none.
      if (event.stump !== false) recordStump(ctx, x, z, Number.isInteger(event.logIdx) ? Number(event.logIdx) : -1);
      break;
    case "harvest": {
      // Harvest without a crop name goes under "crop". Only the tally's own entries are read, so a
      // name such as "constructor" starts from 0 and not from something inherited.
      const crop = event.crop ?? "crop";
      // A computed key makes an entry of any name; assigning to "__proto__" would not.
      today.harvest = { ...today.harvest, [crop]: (ownValue(today.harvest, crop) ?? 0) + finiteOr(event.qty) };
      break;
    }
    case "gift":
      gift(ctx, event.citizenId, event.item, event.qty);
      break;
    case "mined":
      // Without a quantity the event counts as one. The reputation and the dust below do not grow
      // with the quantity.
      today.mined = (today.mined ?? 0) + finiteOr(event.qty, 1);
      if (inTown(x, z)) changeReputation(player, -0.02);
      // The block decides, and the item only where no block is given. An event with neither raises
      // dust too.
      if ((event.block ?? event.item) !== "stone") ctx.addEmission(x, z, { aqi: 1.5 }, 1);
      break;
    case "fish_caught":
      noteFishCaught(wildlife, event.weight);
      today.fish = (today.fish ?? 0) + 1;
      break;
    case "deer_crops":
      today.deer = (today.deer ?? 0) + 1;
      // Equality, not "at least", so the story is told once a day, on the third raid.
      if (today.deer === 3) ctx.story("wildlife", { kind: "deer_town", W: wildlife, forest: eco.forestRatio });
      break;
    case "cow_bought":
      today.cowsBought = (today.cowsBought ?? 0) + 1;
      break;
    case "cow_sold":
      today.cowsSold = (today.cowsSold ?? 0) + 1;
      break;
    case "death":
      ctx.story("player_death", { cause: event.cause ?? null });
      chargePlayer(ctx, rescueFee);
      break;
    case "craft":
      // A negative quantity counts as 0, so the total never goes down here.
      player.crafted = (player.crafted ?? 0) + positivePart(finiteOr(event.qty, 1));
      break;
    case "burn":
      burnPile(ctx, x, z);
      break;
  }
}

/**
 * The tree enters the vegetation, the census and both counts however many were planted today. Only
 * the reputation has a daily limit.
 */
function plantTree(ctx: SimContext, x: number, z: number): void {
  const { player, eco, farmToday: today } = ctx.S;
  addTreeVegetation(ctx, x, z);
  recordTreeAdded(ctx, x, z, "planted");
  eco.playerTrees++;
  today.trees++;
  today.treePlace = placeName(x, z);
  // Pays the smaller of 0.08 and what is left of the day's 2 points. With 1.95 earned, the next
  // tree brings 0.05, and the ones after it nothing until midnight renews the tally.
  const thanks = Math.min(reputationPerTree, positivePart(dailyReputationFromTrees - today.repFromTrees));
  changeReputation(player, thanks);
  today.repFromTrees += thanks;
}

function cutTree(ctx: SimContext, x: number, z: number): void {
  const { player, eco, grids, farmToday: today } = ctx.S;
  const cell = cellIndex(x, z);
  recordTreeCut(ctx, x, z, "player", false);
  // Stops at 0, so cutting on a nearly bare cell cannot make the vegetation negative.
  grids.veg[cell] = positivePart(grids.veg[cell] - vegOfOneTree);
  // The farm's own tree vegetation shrinks only on cells where forest0 is at most 0.05. Cutting in
  // denser forest leaves it alone.
  if (ctx.G.forest0[cell] <= 0.05) eco.farmTreeVeg = positivePart(eco.farmTreeVeg - vegOfOneTree);
  today.cut++;
  changeReputation(player, -0.03);
}

function burnPile(ctx: SimContext, x: number, z: number): void {
  const { player, weather, grids, farmToday: today } = ctx.S;
  const cell = cellIndex(x, z);
  today.burns++;
  ctx.addEmission(x, z, { co2: 160, aqi: 90, o2: -0.03 }, 2);
  // A smog alert is enough for the higher cost, even without a drought.
  changeReputation(player, weather.drought > 0.4 || weather.smogAlert ? -3 : -1);
  // The random draw stands last, so it is made only when the cell is dry and overgrown enough.
  // Moving it forward would use up extra draws and shift later results from the same generator.
  // One pile in four then spreads.
  if (weather.drought > 0.5 && grids.veg[cell] > 0.3 && ctx.rngW.chance(0.25)) {
    igniteCell(ctx, cell, "a farm fire that got away");
  }
  ctx.story("burn", { place: placeName(x, z) });
}

/**
 * The edges themselves are outside: x = 484 is not in town, x = 485 is.
 */
function inTown(x: number, z: number): boolean {
  return x > 484 && x < 614 && z > 444 && z < 574;
}
