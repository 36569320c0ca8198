// The tip for a block under the crosshair: a field tile, a fruit tree, something to use, or somewhere to build.
import type { FarmTile, OrchardTree } from "../../api/farm";
import type { RayHit } from "../../api/player";
import { isPlaceable } from "../../core/items/registry";
import { chestCapacity } from "../../core/items/stores";
import { napHours } from "../../core/meeting-hours";
import { capitalize, escapeHtml } from "../../core/text";
import { clockText, seasons } from "../../core/time";
import { cropDefs } from "../../play/farm/crops";
import { isWildPlant } from "../../play/farm/hit";
import { soilBlocks } from "../../play/farm/use";
import { lowestFridgeY } from "../actions/home";
import { isNight, lodgingAt, roomCharge } from "../actions/rest";
import { standWhere } from "../actions/trade";
import { heldItem } from "../controls/input-state";
import type { GameContext } from "../state";

type BlockTip = (game: GameContext, hit: RayHit, mine: boolean) => string;

const tip = (title: string, hint = "") => `<b>${title}</b>${hint && `<br>${hint}`}`;
const ripe = (text: string) => `<span style="color:#7cc68a">${text}</span>`;
const percent = (growth: number) => `${Math.floor(growth * 100)}%`;

const blockTips: Partial<Record<string, BlockTip>> = {
  stand: (_game, hit) =>
    standWhere(hit) === "farm"
      ? tip("Farm stand", "RMB / F: sell produce, buy supplies, contracts, news")
      : tip("Produce counter", "RMB / F: sell produce, contracts, news"),
  sink: () => tip("Bathroom sink", "RMB / E: wash your hands"),
  toilet: () => tip("Toilet", "RMB / E: use and flush"),
  bed: describeBed,
  trough: ({ farm }) => tip("Trough", `${farm.trough} feed · RMB with feed to fill · RMB with can to refill`),
  water: () => tip("Water", "RMB with watering can: refill"),
  sapling: ({ farm }, { x, z }) => {
    const sapling = farm.saplingAt(x, z);
    return `<b>Sapling</b>${sapling ? ` · ${percent(sapling.growth)} to a tree` : ""}`;
  },
  sprinkler: () => tip("Sprinkler", "Waters 5×5 every 6h · LMB: pick up"),
  workbench: () => tip("Workbench", "RMB: craft · I opens your pack anywhere"),
  stove: ({ larders }, { x, y, z }, mine) =>
    describeAppliance(mine ? "Stove" : larders.label(x, y, z, "stove"), "Stove", "RMB: cook"),
  fridge: ({ larders, world }, hit, mine) => {
    const label = mine ? "Fridge" : larders.label(hit.x, lowestFridgeY(world, hit), hit.z, "fridge");
    return describeAppliance(label, "Fridge", "RMB: open");
  },
  pantry: (_game, _hit, mine) => tip("Pantry", mine ? "RMB: open" : ""),
  furnace: ({ farm }) =>
    tip("Furnace", `RMB: smelt and fire${farm.heat > 0 ? ` · heat left ${farm.heat.toFixed(1)}` : ""}`),
  chest: ({ farm, world }, { x, y, z }) => {
    const chest = farm.chests.get(world.idx(x, y, z));
    return tip("Chest", `RMB: open · ${chest ? Math.round(farm.chestUsed(chest)) : 0}/${chestCapacity} full`);
  },
};

export function describeBlock(game: GameContext, hit: RayHit): string {
  const { farm } = game;
  const { x, y, z } = hit;
  const soil = farm.tileAt(x, z);
  const tile = farm.cropAtBlock(x, y, z) ?? (soil?.y === y ? soil : null);
  if (tile) return describeTile(game, tile);
  const tree = farm.treeAt(x, y, z);
  if (tree) return describeAppleTree(game, tree);

  const mine = farm.isMine(x, z);
  const blockTip = blockTips[hit.block.name];
  if (blockTip) return blockTip(game, hit, mine);

  const item = heldItem(game);
  if (!mine || !item) return "";
  if (isPlaceable(item)) return `RMB: place ${game.itemLabel(item).toLowerCase()} (${farm.count(item)} left)`;
  if (item !== "hoe") return "";
  // Small plants are drawn only near the farmer, or not at all, and still stand in the hoe's way.
  if (isWildPlant(hit.id)) return tip("A plant is in the way", "LMB: clear it first");
  return soilBlocks[hit.id] ? "RMB: till" : "";
}

function describeTile(game: GameContext, tile: FarmTile): string {
  const { farm } = game;
  const dry = tile.moist < 0.15 ? ' · <span style="color:#e4833c">dry</span>' : "";
  const water = farm.irrigated(tile) ? " · irrigated" : dry;
  const soil = `soil ${Math.round(tile.moist * 100)}% moist${water}${tile.fert ? " · fertilized" : ""}`;
  if (!tile.crop) return tip("Tilled soil", soil);

  const { label } = cropDefs[tile.crop];
  if (tile.health <= 0) return tip(`Dead ${label.toLowerCase()}`, "LMB: clear");
  const giant = tile.giant === 1 && tile.growth > 0.6;
  const color = tile.crop === "flower" && tile.color;
  const title = color ? `${capitalize(color)} flowers` : giant ? "Giant pumpkin" : label;
  const growing = tile.growth < 1;
  const progress = growing ? `${percent(tile.growth)} grown` : ripe("ripe (LMB harvest)");
  const pull = growing && heldItem(game) === "hoe" ? " · RMB with the hoe: pull it up" : "";
  return `<b>${title}</b> · ${progress}<br>${soil} · ${farm.careWord(tile)}${pull}`;
}

function describeAppleTree({ farm, sim }: GameContext, tree: OrchardTree): string {
  if (tree.growth < 1) return `<b>Apple sapling</b> · ${percent(tree.growth)} to a tree`;
  const { fruit, blossom } = farm.appleStage(tree, sim.time);
  const inAutumn = sim.time.season === seasons.autumn;
  const bare = blossom ? "in blossom" : inAutumn ? "picked" : "resting";
  const state = fruit ? (inAutumn ? ripe("apples ripe (RMB pick)") : "green apples") : bare;
  const feeding = tree.fert === sim.time.year ? "fed this year" : "RMB with fertilizer: feed it for bigger apples";
  return `<b>Apple tree</b> · ${state}<br>${feeding}`;
}

function describeBed(game: GameContext, { x, z }: RayHit, mine: boolean): string {
  const night = isNight(game.sim.time.hour);
  if (mine) {
    return tip(
      "Bed",
      night
        ? "RMB: sleep until morning"
        : `RMB: nap for two hours (after ${clockText(napHours.until)} you sleep through the night)`,
    );
  }
  const lodging = lodgingAt(game, x, z);
  if (!lodging) return "";
  const offer = `RMB: a room for ${night ? "the night" : "a nap"}, $${roomCharge(lodging, night)}`;
  return `<b>Bed</b> · ${escapeHtml(lodging.name)}<br>${offer}`;
}

/** Only an appliance with a label is anybody's, and so of any use. */
function describeAppliance(label: string | null, plainName: string, hint: string): string {
  return label ? tip(escapeHtml(label), hint) : tip(plainName);
}
