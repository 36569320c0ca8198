// Everything that the player owns and tends. The class holds the fields; each subject is a file of functions over
// them: `use` and `hit` for the mouse, `hourly` and `hand-work` for the clock, `field-work/` for the field hands.

import type {
  Cell,
  Chest,
  Cow,
  CropId,
  FarmApi,
  FarmCensus,
  FarmSim,
  FarmTile,
  OrchardTree,
  TreeSapling,
} from "../../api/farm";
import type { CrewMember } from "../../api/growth";
import { inRect } from "../../core/geometry";
import { farmHotbar } from "../../core/items/registry";
import { makeRng, type Rng } from "../../core/rng";
import { fullStop } from "../../core/text";
import { farmLayout } from "../../core/valley/layout";
import type { World } from "../../core/world/world";
import { updateCows } from "./cow-walk";
import { type FarmState, tileKey } from "./farm-state";
import { Roster } from "./field-work/roster";
import { handWorkHour, workClockRun } from "./field-work/work-clock";
import { newWorkJobs } from "./field-work/work-state";
import { crewHour } from "./hand-work";
import { addCow, hungryBelow, interactCow, sellCow } from "./herd";
import { hit } from "./hit";
import { Holdings } from "./holdings";
import { hourly } from "./hourly";
import { newLarder } from "./larder-save";
import { appleStage, treeAt } from "./orchard";
import { type FarmSave, restoreFarm, serializeFarm } from "./save";
import { newStandPlan } from "./stand-plan";
import { chestAt, chestUsed } from "./stores";
import * as tiles from "./tiles";
import { use } from "./use";

/** A crop below this moisture is called dry. */
const dryBelow = 0.15;

export class Farm extends Holdings implements FarmState {
  readonly world: World;
  readonly rng: Rng;
  readonly tiles = new Map<number, FarmTile>();
  readonly saplings = new Map<number, TreeSapling>();
  readonly orchard = new Map<number, OrchardTree>();
  readonly sprinklers = new Map<number, Cell>();
  readonly fences = new Set<number>();
  readonly chests = new Map<number, Chest>();
  cows: Cow[] = [];
  nextCowId = 1;
  trough = 6;
  treesPlanted = 0;
  dugUp = 0;
  waterUsed = 0;
  fertUsed = 0;
  heat = 0;
  stats = { harvested: 0, earned: 0 };
  larder = newLarder();

  standPlan = newStandPlan();
  handCrops: FarmApi["handCrops"] = {};
  workJobs = newWorkJobs();
  fieldCursor: number | null = null;
  foodReserve: FarmApi["foodReserve"] = () => 0;
  farmerIsIn: FarmApi["farmerIsIn"] = () => false;
  slotOf: FarmApi["slotOf"] = (item) => farmHotbar.indexOf(item);
  fieldColliders: FarmApi["fieldColliders"] = null;
  _workNavigation: FarmState["_workNavigation"] = null;
  private readonly roster = new Roster();

  constructor(world: World, seed = 1) {
    super();
    this.world = world;
    this.rng = makeRng(seed * 13 + 5);
  }

  /** A new farmer has no field and no cow yet: a few seeds, and food for the first day. */
  init(): void {
    Object.assign(this.inv, { seed_wheat: 6, seed_carrot: 12, sapling: 0, feed: 0, fence: 6 });
    Object.assign(this.bag, { bread: 3, cheese: 2 });
    this.seedKind = "carrot";
    this.trough = 0;
  }

  isMine = (x: number, z: number) => inRect(farmLayout.bounds, x, z);
  tileAt = (x: number, z: number) => this.tiles.get(tileKey(x, z));
  saplingAt = (x: number, z: number) => this.saplings.get(tileKey(x, z));
  cropAtBlock = (x: number, y: number, z: number): FarmTile | null => tiles.cropAtBlock(this, x, y, z);
  treeAt = (x: number, y: number, z: number): OrchardTree | null => treeAt(this, x, y, z);
  appleStage = appleStage;
  chestAt = (x: number, y: number, z: number): Chest => chestAt(this, x, y, z);
  chestUsed = chestUsed;

  plant = (tile: FarmTile, crop: CropId, growth = 0): void => tiles.plant(this, tile, crop, growth);
  clearTile = (tile: FarmTile) => tiles.clearTile(this.world, tile);
  refreshCropBlock = (tile: FarmTile) => tiles.refreshCropBlock(this.world, tile);
  irrigated = (tile: FarmTile) => tiles.irrigated(this.world, tile);
  stageOf = tiles.stageOf;
  quality = tiles.quality;
  careWord = tiles.careWord;

  use: FarmApi["use"] = (item, target, sim) => target && use(this, item, target, sim);
  hit: FarmApi["hit"] = (target, sim) => target && hit(this, target, sim);
  addCow: FarmApi["addCow"] = () => addCow(this);
  interactCow: FarmApi["interactCow"] = (cow, item) => interactCow(this, cow, item);
  sellCow: FarmApi["sellCow"] = (cow, sim) => sellCow(this, cow, sim);
  updateCows: FarmApi["updateCows"] = (dt) => updateCows(this, dt);
  hourly: FarmApi["hourly"] = (sim, hour) => hourly(this, sim, hour);

  serialize = (): FarmSave => serializeFarm(this);
  restore = (section: unknown): void => restoreFarm(this, section);

  workClock(sim: FarmSim, totalHours: number): string | null {
    const notes = workClockRun(this, this.roster, sim, totalHours);
    return notes.length > 0 ? joinNotes(notes) : null;
  }

  handWork(hour: number, crew: readonly CrewMember[], sim: FarmSim, absHour: number | null = null): string | null {
    const fieldWork = handWorkHour(this, this.roster, sim, hour, absHour);
    if (fieldWork.duplicate) return null;
    const notes = [...fieldWork.notes, ...crewHour(this, hour, crew, sim, absHour)];
    return notes.length > 0 ? joinNotes(notes).replace(/\.?$/, ".") : null;
  }

  forgetBlock(x: number, y: number, z: number): void {
    const cell = this.world.idx(x, y, z);
    this.chests.delete(cell);
    this.fences.delete(cell);
    if (this.sprinklers.get(tileKey(x, z))?.y === y) this.sprinklers.delete(tileKey(x, z));
  }

  summary(): FarmCensus {
    const all = [...this.tiles.values()];
    const living = all.filter(tiles.isAlive);
    const ripe = living.filter(tiles.isRipe).length;
    return {
      ripe,
      dry: living.filter((tile) => tile.moist < dryBelow).length,
      dead: all.filter(tiles.isDead).length,
      growing: living.length - ripe,
      cows: this.cows.length,
      hungry: this.cows.filter((cow) => cow.hunger < hungryBelow).length,
      milk: this.cows.filter((cow) => cow.milkReady).length,
    };
  }
}

/** Some notes bring their own full stop; none gets a second. */
function joinNotes(notes: readonly string[]): string {
  return notes.reduce((text, note) => `${fullStop(text)} ${note}`);
}
