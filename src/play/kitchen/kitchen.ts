// The valley's stoves, fridges and pantries, and the crafting and cooking that the windows ask for.

import type { EntitiesApi } from "../../api/entities";
import type { Cell, ItemCounts } from "../../api/farm";
import type { KitchenApi, Nearby, OpenStore, StoveStation } from "../../api/kitchen";
import type { Recipe } from "../../core/items/recipe-table";
import { availableToCook, ingredientsArePrize, missingInput } from "./cooking/cook-recipe";
import { CookRun } from "./cooking/cook-run";
import type { CookingPose } from "./cooking/cooking-pose";
import { craftBlocker, craftRecipe, craftSmokeNote } from "./crafting";
import { drawFridge, drawPantry } from "./draw-stores";
import { drawStoveBody, drawWorkSurfaces } from "./draw-stove";
import type { KitchenGame } from "./kitchen-game";
import { countNearby, nearbyStations, prizeNearby } from "./nearby";
import { stockStarterKitchen } from "./starter-stock";
import { moveIntoStore, moveOutOfStore } from "./store-moves";
import { ApplianceDrawing, isCell } from "./stove/appliance-frame";
import { Hearth } from "./stove/hearth";
import { stoveYaw } from "./stove/stove-site";
import { WorkSurfaces } from "./stove/work-surfaces";
import { drawSupperPlates, supperFood, takeFood } from "./supper";

type Instances = Pick<EntitiesApi, "add">;

/** The fridge whose door is not shut. */
interface OpenFridge extends Cell {
  /** Radians. */
  angle: number;
  /** The door stays open while this is in the page. */
  window: HTMLElement | null;
}

const wideOpen = 1.9;
const idlePose: CookingPose = {};

export class Kitchen implements KitchenApi {
  private readonly hearth: Hearth;
  private readonly surfaces: WorkSurfaces;
  private readonly run: CookRun;
  private fridge: OpenFridge | null = null;
  private drawing: ApplianceDrawing | null = null;

  constructor(private readonly game: KitchenGame) {
    this.hearth = new Hearth(game);
    this.surfaces = new WorkSurfaces(game.world);
    this.run = new CookRun(game, this.hearth, this.surfaces);
  }

  get zoom(): number {
    return this.run.zoom;
  }

  nearbyStations = (station?: StoveStation) => nearbyStations(this.game, station);
  countNearby = (nearby: Nearby, item: string) => countNearby(this.game, nearby, item);
  prizeNearby = (nearby: Nearby, item: string) => prizeNearby(this.game, nearby, item);
  craftBlocker = (nearby: Nearby, recipe: Recipe, fuel: string) => craftBlocker(this.game, nearby, recipe, fuel);
  craftSmokeNote = (nearby: Nearby, recipe: Recipe, fuel: string) => craftSmokeNote(this.game, nearby, recipe, fuel);
  craftRecipe = (recipe: Recipe, batches: number, fuel?: string) => craftRecipe(this.game, recipe, batches, fuel);
  moveIntoStore = (store: OpenStore, item: string, units: number) => moveIntoStore(this.game, store, item, units);
  moveOutOfStore = (store: OpenStore, item: string, units: number) => moveOutOfStore(this.game, store, item, units);

  availableToCook = (nearby: Nearby, item: string) => availableToCook(this.game, nearby, item);
  missingInput = (nearby: Nearby, recipe: Recipe) => missingInput(this.game, nearby, recipe);
  ingredientsArePrize = (nearby: Nearby, recipe: Recipe) => ingredientsArePrize(this.game, nearby, recipe);
  cookRecipe: KitchenApi["cookRecipe"] = (...order) => this.run.cook(...order);
  startCook = (station: StoveStation, recipe: Recipe) => this.run.start(station, recipe);
  updateCook = (dt: number) => this.run.update(dt);

  stockStarterKitchen = () => stockStarterKitchen(this.game);
  supperFood = () => supperFood(this.game);
  takeFood = (item: string) => takeFood(this.game, item);
  yawOf = (x: number, y: number, z: number) => stoveYaw(this.game.world, x, y, z);
  emitters = () => this.hearth.emitters();
  fires = () => this.hearth.fires();
  draw = (ents: EntitiesApi) => drawSupperPlates(this.game, ents);

  update(dt: number): void {
    this.closeFridge(dt);
    this.run.update(dt);
    this.hearth.update(dt);
  }

  /** The door is open at once: under its window the picture stands still. */
  openFridge(x: number, y: number, z: number, window: HTMLElement | null): void {
    this.fridge = { x, y, z, angle: wideOpen, window };
    this.game.audio.play("ui_open");
  }

  isIdle(x: number, y: number, z: number): boolean {
    if (this.game.farm.isMine(x, z) || this.itemsAt(x, y, z) || this.run.poseAt(x, y, z)) return false;
    return !(this.fridge && isCell(this.fridge, x, y, z)) && this.hearth.heat(x, y, z) === 0;
  }

  drawStove(ents: Instances, x: number, y: number, z: number, yaw: number): void {
    const drawing = this.drawingAt(ents, x, y, z, yaw);
    const pose = this.run.poseAt(x, y, z);
    const heat = this.hearth.heat(x, y, z);
    drawStoveBody(drawing, pose ?? idlePose, heat, this.hearth.glowAt(x, z, heat));
    if (pose || this.game.farm.isMine(x, z)) {
      drawWorkSurfaces(drawing, pose ?? idlePose, this.surfaces.spotsFor(x, y, z, yaw));
    }
  }

  drawFridge(ents: Instances, x: number, y: number, z: number, yaw: number, tall: boolean): void {
    const angle = this.fridge && isCell(this.fridge, x, y, z) ? this.fridge.angle : 0;
    drawFridge(this.drawingAt(ents, x, y, z, yaw), tall, angle, this.itemsAt(x, y, z));
  }

  drawPantry(ents: Instances, x: number, y: number, z: number, yaw: number): void {
    drawPantry(this.drawingAt(ents, x, y, z, yaw), this.itemsAt(x, y, z));
  }

  private closeFridge(dt: number): void {
    const { fridge } = this;
    if (!fridge || fridge.window?.isConnected) return;
    fridge.angle *= Math.exp(-9 * dt);
    if (fridge.angle < 0.01) this.fridge = null;
  }

  /** Looking makes no record for a store that was never opened. */
  private itemsAt(x: number, y: number, z: number): ItemCounts | undefined {
    return this.game.farm.chests.get(this.game.world.idx(x, y, z))?.items;
  }

  private drawingAt(ents: Instances, x: number, y: number, z: number, yaw: number): ApplianceDrawing {
    if (this.drawing?.ents !== ents) this.drawing = new ApplianceDrawing(ents);
    return this.drawing.begin(x, y, z, yaw);
  }
}
