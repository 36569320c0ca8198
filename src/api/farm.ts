// The player's farm: fields, orchard, herd and all that the player holds. The farm shows and plays nothing itself:
// an action answers with a record, and the game turns that into words, sounds and particles.

import type { Rgb } from "../core/colour";
import type { CropId, FlowerColor } from "../core/items/crops";
import type { SimTime } from "../core/time";
import type { Vec3 } from "../core/vec";
import type { Collider } from "../core/world/body-collision";
import type { World } from "../core/world/world";
import type { SoundName } from "./audio";
import type { EntitiesApi } from "./entities";
import type { FarmWorkState } from "./field-work";
import type { CrewMember } from "./growth";
import type { Saved } from "./save";
import type { SimApi } from "./sim";
import type { PantryMigration } from "./trade";

export type { CropId, FlowerColor } from "../core/items/crops";

/** Ordinary, fine and prize quality. */
export type QualityTier = 0 | 1 | 2;

/** Units by item id; a missing item counts as 0. */
export type ItemCounts = Record<string, number | undefined>;

export interface Cell {
  x: number;
  y: number;
  z: number;
}

/** One tilled column. Its cell is the farmland block. */
export interface FarmTile extends Cell {
  /** Soil moisture, 0 to 1. */
  moist: number;
  crop: CropId | null;
  /** 0 to 1, which is ripe. */
  growth: number;
  /** 1 to 0, which is dead. */
  health: number;
  /** 1 while fertilized, else 0. */
  fert: number;
  /** The stage that the blocks were last written for; -1 without one. */
  stage: number;
  /** What grew here last. From a save it may name a crop that no longer exists. */
  lastCrop: string | null;
  /** The sums of care times growth, and of growth. Their quotient is the crop's quality. */
  cs: number;
  cn: number;
  /** A pumpkin's fate: 0 undecided, 1 giant, -1 ordinary. */
  giant: number;
  /** The colour of the flowers that were last sown here; it outlasts them. */
  color: FlowerColor | null;
  /** Whether water is near, and the world's water revision when that was looked up. Not saved. */
  wet?: boolean;
  wetRev?: number;
  /** The crop view's own. Not saved. */
  _lk?: CropLook;
}

/** How the plant of one tile differs from its neighbours. */
export interface CropLook {
  /** The crop that it was made for. */
  crop: CropId;
  /** The model's variant, 0 or 1. */
  v: number;
  yaw: number;
  /** Size factor. */
  s: number;
  /** Metres from the tile's centre. */
  ox: number;
  oz: number;
  /** 0 to 1: shifts the sway and the fruit's size. */
  pa: number;
}

/** A plain sapling, in the cell of its block. It becomes an oak or a birch at growth 1. */
export interface TreeSapling extends Cell {
  growth: number;
}

/** An apple tree. Its cell holds the sapling until growth 1, and the foot of the trunk from then on. */
export interface OrchardTree extends TreeSapling {
  /** The years in which it was last picked and last fed; 0 for never. */
  picked: number;
  fert: number;
  /** Where its apples hang. */
  apples: Vec3[];
}

/** What an apple tree shows, each from 0 to 1. */
export interface AppleStage {
  blossom: number;
  fruit: number;
  ripe: number;
}

export interface Cow {
  id: number;
  name: string;
  /** Days. */
  age: number;
  /** 0 is starving, 1 is full. */
  hunger: number;
  health: number;
  milkReady: boolean;
  tint: Rgb;
  x: number;
  y: number;
  z: number;
  /** It walks along (sin yaw, cos yaw). */
  yaw: number;
  /** Where it is heading. */
  tx: number;
  tz: number;
  /** Seconds that it will still stand. */
  wait: number;
  /** Of the walk cycle. */
  phase: number;
  /** Eases between 0, standing, and 1, walking. */
  moving: number;
  /** The drawing's own: seconds until it looks up, and how far its head is down. */
  look?: number;
  gz?: number;
}

/** Goods, and how many units of each are of prize quality. */
export interface Goods {
  items: ItemCounts;
  prize: ItemCounts;
}

/** What the larders note on the fridge of another household. */
export interface HouseholdTags {
  /** The household's key. */
  home: string;
  /** The last day that it has eaten through, and the last on which it shopped. */
  day?: number;
  shop?: number;
  /** Dollars that it will pay for what the player took. */
  taken?: number;
  /** The grocer of the last restock, and its day. */
  where?: string | null;
  whereDay?: number;
}

/** The contents of a chest, a fridge or a pantry. */
export interface Chest extends Cell, Goods, Partial<HouseholdTags> {
  /** Set while `items` also shows a home's staples, which are the town's to save: the fridge's food without them. */
  ownItems?: ItemCounts;
}

/** What the larders remember of the households. The farm only keeps it. */
export interface LarderRecord {
  /** By household key, the last days on which somebody was seen at a grocer's. */
  shopped: Record<string, number[]>;
  /** The days on which the player was lately caught in a kitchen. */
  caught: number[];
  stapleMigration?: PantryMigration;
}

/** The hired seller's orders: how many of each good stay in the pack, and up to how many each supply is bought. */
export interface StandPlan {
  keep: ItemCounts;
  buy: ItemCounts;
}

/** What a harvest or an apple picking gave, and where it pops up. */
export interface HarvestPop {
  item: string;
  n: number;
  x: number;
  y: number;
  z: number;
  tier: QualityTier;
  crop: CropId | "apple";
  /** A tile's, before the harvest. */
  growth?: number;
  health?: number;
  color?: FlowerColor | null;
  giant?: boolean;
  /** A giant pumpkin's weight, else 0. */
  kg?: number;
  tree?: OrchardTree;
}

/** A tile that was worked, as the guides are told of it. */
export interface WorkedTile extends Cell {
  crop?: CropId | null;
}

/** A refusal has a `msg` and no `ok`. So has picking something up, which makes no sound. */
export interface FarmActionResult {
  ok?: boolean;
  msg?: string;
  sound?: SoundName;
  /** Work that the guides count. */
  action?: "till" | "plant" | "water";
  /** Refused because it is done already. */
  idle?: true;
  detail?: WorkedTile | { tiles: WorkedTile[] };
  pop?: HarvestPop;
  splash?: Vec3;
  open?: "market";
  /** The player wants to sleep in their own bed. */
  sleep?: boolean;
}

/** The block under the crosshair. */
export interface BlockTarget extends Cell {
  id: number;
}

/** Crops and cows by their state. A dry crop is also counted as ripe or growing. */
export interface FarmCensus {
  ripe: number;
  dry: number;
  dead: number;
  growing: number;
  cows: number;
  hungry: number;
  milk: number;
}

export interface HourLosses {
  diedCrops: number;
  deadCows: Cow[];
}

/** What the farm asks of the town. */
// biome-ignore format: table
export type FarmSim = Pick<
  SimApi,
  | "time" | "weather" | "sampleAir" | "economy" | "player" | "report" | "reportFarm" | "fairOp" | "wildOp"
  | "citizens" | "crew" | "farmhands" | "logHandWork"
> & { readonly market: Pick<SimApi["market"], "price" | "sell" | "buy"> };

/** What the player holds. Ask `count`, `add` and `take`: they know which of the two records an item lives in. */
export interface FarmHoldings {
  /** Tools, seeds and supplies, which weigh nothing. */
  inv: ItemCounts;
  /** The pack. */
  bag: ItemCounts;
  /** Prize units by item. It may run ahead of what is held: read it through `prizeOf`. */
  prize: ItemCounts;
  seedKind: CropId;
  saplingKind: "sapling" | "apple_sapling";
  /** Water in the can. */
  can: number;
  /** The respirator; its filter runs from 100 to 0. */
  mask: { owned: boolean; filter: number };
  readonly packMax: number;
  readonly canMax: number;

  count(item: string): number;
  add(item: string, units: number): void;
  /** The units that were really taken. */
  take(item: string, units: number): number;
  packUsed(): number;
  packRoom(): number;
  /** How many more units the pack takes; Infinity for what weighs nothing. */
  fits(item: string): number;
  prizeOf(item: string): number;
  /** Marks units that are held already: `add` them first. */
  addPrize(item: string, units: number): void;
  /** The prize units that were really removed. */
  usePrize(item: string, units: number): number;
  /** The item that a hotbar slot stands for. */
  slotItem<Slot extends string | null>(slot: Slot): Slot | string;
  cycleSeed(): CropId;
  cycleSapling(): string;
}

/** The land and what stands on it. Maps of columns are keyed by `tileKey`, and are scanned in insertion order. */
export interface FarmLand {
  readonly world: World;
  readonly tiles: Map<number, FarmTile>;
  readonly saplings: Map<number, TreeSapling>;
  readonly orchard: Map<number, OrchardTree>;
  readonly sprinklers: Map<number, Cell>;
  /** The cell indices of the fence posts that the player set. */
  readonly fences: Set<number>;
  /** By cell index. */
  readonly chests: Map<number, Chest>;
  cows: Cow[];
  /** Feed in the pasture's trough. */
  trough: number;
  /** Saplings planted and not dug up again. */
  treesPlanted: number;

  isMine(x: number, z: number): boolean;
  tileAt(x: number, z: number): FarmTile | undefined;
  saplingAt(x: number, z: number): TreeSapling | undefined;
  /** The tile whose crop or planted soil is this block. */
  cropAtBlock(x: number, y: number, z: number): FarmTile | null;
  /** The apple tree that this block is part of. */
  treeAt(x: number, y: number, z: number): OrchardTree | null;
  /** The store of a cell; made empty on first use. */
  chestAt(x: number, y: number, z: number): Chest;
  chestUsed(chest: Goods): number;
  /** Drops the record of the store, fence post or sprinkler whose block was broken. */
  forgetBlock(x: number, y: number, z: number): void;

  plant(tile: FarmTile, crop: CropId, growth?: number): void;
  clearTile(tile: FarmTile): void;
  /** Brings the tile's blocks in step with it. Call it after changing a tile. */
  refreshCropBlock(tile: FarmTile): void;
  /** -1 without a crop. Only a ripe crop is in its last stage. */
  stageOf(tile: FarmTile): number;
  /** 0 to 1. */
  quality(tile: FarmTile): number;
  careWord(tile: FarmTile): string;
  irrigated(tile: FarmTile): boolean;
  appleStage(tree: OrchardTree | null, time: Readonly<SimTime> | null): AppleStage;
  /** Adds a calf to the pasture. */
  addCow(): Cow;
  summary(): FarmCensus;
}

export interface FarmApi extends FarmHoldings, FarmLand, Saved {
  /** Units harvested and dollars earned. */
  stats: { harvested: number; earned: number };
  /** Furnace heat left from the last firing. */
  heat: number;
  larder: LarderRecord;
  standPlan: StandPlan;
  /** What each field hand plants, by citizen id. A hand without an entry replants what a plot grew last. */
  handCrops: Record<number, string | undefined>;
  workJobs: FarmWorkState;
  /** Set by the game: units that the hired seller must leave for the player's own plans. */
  foodReserve: (item: string) => number;
  /** Set by the game: whether the farmer's body reaches into a cell. */
  farmerIsIn: (x: number, y: number, z: number) => boolean;
  /** Set by the game: the hotbar slot that holds an item, or -1. */
  slotOf: (item: string) => number;
  /** Set by the game: the boxes that stop the player stop the field hands too. */
  fieldColliders: readonly Collider[] | null;

  /** Gives a new farm its starting kit. */
  init(): void;
  /** The right button, with a hotbar slot in hand. Null when nothing on the farm answers. */
  use(item: string | null, target: BlockTarget | null, sim: FarmSim): FarmActionResult | null;
  /** The left button. Null when nothing on the farm answers. */
  hit(target: BlockTarget | null, sim: FarmSim): FarmActionResult | null;
  interactCow(cow: Cow, item: string | null): FarmActionResult;
  /** Null when the cow is not in the herd, or the butcher will not buy. */
  sellCow(cow: Cow, sim: FarmSim): { money: number; beef: number } | null;

  /** Lives through the hour that ends at this hour of the day. */
  hourly(sim: FarmSim, hour: number): HourLosses;
  /** The hired hands' hourly work, once for each absolute hour. Answers what they have to tell. */
  handWork(hour: number, crew: readonly CrewMember[], sim: FarmSim, absHour?: number | null): string | null;
  /** Runs the field hands' work up to this time. Answers what they have to tell. */
  workClock(sim: FarmSim, totalHours: number): string | null;
  /** One frame of the herd's wandering; `dt` in seconds. */
  updateCows(dt: number): void;
}

/** What a field hand is doing, for whoever draws them. */
export interface HandJobPose {
  /** The job's; null without one. */
  id: number | null;
  kind: string | null;
  phase: string;
  /** The work clock. */
  time: number | null;
  carry: boolean;
  /** Their load stands beside them while they work. */
  setDown: boolean;
  pose: "carry" | "shovel" | "water" | "kneel" | "stand";
  /** The speed and reach of the working motion. */
  kit: { anim: readonly [speed: number, amount: number] } | null;
}

/** Where a hired hand stands. Only a field hand has a height and a job. */
export type HandPose = [x: number, z: number, yaw: number, moving: number, y?: number] & { job?: HandJobPose };

/** Draws the crops, the orchard's fruit, the sprinklers' spray and each harvest's pop-up. */
export interface CropViewApi {
  draw(ents: EntitiesApi, dt: number): void;
  pop(harvestPop: HarvestPop | null | undefined): void;
}

export interface NutritionHud {
  /** The food bar. */
  v: number;
  low: boolean;
}

/** The food bar. */
export interface NutritionApi extends Saved {
  /** 0 to 100. */
  food: number;
  hudInfo(): NutritionHud;
  /** Once a frame, with real seconds. Answers the item that was eaten automatically. */
  update(dt: number): string | null;
  /** Answers the food gained. */
  onEat(item: string): number;
  onWork(amount?: number): void;
  onSleep(hours: number): void;
}
