// Crafting and cooking, the stores that they draw on, and the larders of the other households.

import type { Recipe } from "../core/items/recipe-table";
import type { StoreKind } from "../core/items/stores";
import type { Villain } from "./civic";
import type { PointLight } from "./effects";
import type { EntitiesApi } from "./entities";
import type { Cell, Chest } from "./farm";
import type { Drawn, Updated } from "./lifecycle";
import type { Citizen } from "./people";
import type { Emitter } from "./weather";

export type Householder = Citizen | Villain;

/** Who lives at a fridge or a stove in another home. */
export interface Household {
  /** The home's id; for a flat, with "|" and its number. */
  key: string;
  /** The home's place id. */
  id: string;
  people: readonly Householder[];
  adults: readonly Householder[];
  /** "Rosa" or "the Delgados", and its possessive; null for an empty house. */
  name: string | null;
  label: string | null;
  /** An industrialist lives here. */
  villain: boolean;
  /** It shops on the days that leave this remainder when divided by 7. */
  dow: number;
}

/** A stove in use. Its front looks along (sin yaw, cos yaw). */
export interface StoveStation extends Cell {
  yaw: number;
  /** Whose it is, if not the player's. */
  home?: Household;
}

/** A chest, fridge or pantry that the player has opened. */
export interface OpenStore extends Cell {
  /** A chest when missing. */
  kind?: StoreKind;
  home?: Household | null;
}

/** A workbench or a furnace, `d` metres away. */
export interface StationInReach extends Cell {
  d: number;
}

/** What the player can reach. The stores are drawn on, and filled, in this order. */
export interface Nearby {
  bench: StationInReach | null;
  furnace: StationInReach | null;
  chests: Chest[];
}

export interface SmokeNote {
  txt: string;
  /** Heavy, some or light smoke. */
  cls: "hv" | "md" | "lt";
}

/** `fuel` is a fuel's item, or "auto" for the cleanest at hand. */
export interface CraftingApi {
  /** At another household's stove, their stores count too. */
  nearbyStations(station?: StoveStation): Nearby;
  /** Units, and prize units, in the pack and the stores together. */
  countNearby(nearby: Nearby, item: string): number;
  prizeNearby(nearby: Nearby, item: string): number;
  /** Why it cannot be made now; null when it can. */
  craftBlocker(nearby: Nearby, recipe: Recipe, fuel: string): string | null;
  craftSmokeNote(nearby: Nearby, recipe: Recipe, fuel: string): SmokeNote;
  /** Makes up to so many batches, tells the player how it went, and answers how many were made. */
  craftRecipe(recipe: Recipe, batches: number, fuel?: string): number;
  /** Both move as many of the units as there are and as fit, prize ones first, and answer how many that was. */
  moveIntoStore(store: OpenStore, item: string, units: number): number;
  moveOutOfStore(store: OpenStore, item: string, units: number): number;
}

export interface CookOptions {
  /** In place of what the ingredients would make it. */
  prize?: boolean;
  /** The ingredients are used up, and nothing comes of them. */
  burnt?: boolean;
}

export interface StoveApi {
  /** As `countNearby`, but "fish" counts the cooler's fish that are fit to cook. */
  availableToCook(nearby: Nearby, item: string): number;
  missingInput(nearby: Nearby, recipe: Recipe): string | null;
  ingredientsArePrize(nearby: Nearby, recipe: Recipe): boolean;
  /** Cooks up to so many portions at once, tells the player how it went, and answers how many were made. */
  cookRecipe(recipe: Recipe, portions: number, station: StoveStation, options?: CookOptions): number;
  /** Starts the timing game for one portion. Nothing is used before it ends. */
  startCook(station: StoveStation, recipe: Recipe): void;
}

/** A prize dish, one as good as its ingredients, an ordinary one, or none. */
export type CookResult = "up" | "same" | "down" | "burnt";

/** A dish on the stove, as its panel shows it. */
export interface CookingView {
  readonly plan: readonly string[];
  /** The index of the step in hand. */
  readonly i: number;
  /** Seconds left of the pause after a step. */
  readonly lock: number;
  /** The grades of this step's taps so far, and how many it takes: none in a step that is about doneness. */
  readonly taps: readonly number[];
  readonly tapCount: number;
  /** The last remark, and the seconds for which it still shows. */
  readonly say: string;
  readonly sayT: number;
  readonly over: CookResult | null;
  timing(): boolean;
  /** Both 0 to 1. */
  marker(): number;
  doneness(): number;
  /** What the cook is to do. */
  line(): string;
  press(): void;
}

export interface CookingPanel {
  readonly bg: HTMLElement;
  /** False once the panel has left the page. */
  draw(): boolean;
}

export interface KitchenApi extends CraftingApi, StoveApi, Updated, Drawn {
  /** 0 to 1.3, while cooking zooms the view. */
  readonly zoom: number;
  /** Stocks the fridges and pantries of a new farm. */
  stockStarterKitchen(): void;
  emitters(): readonly Emitter[];
  /** The stoves that burn now. */
  fires(): readonly PointLight[];
  yawOf(x: number, y: number, z: number): number;
  /** Nobody cooks at this stove, fridge or pantry or has opened it, so it looks the same in every frame. */
  isIdle(x: number, y: number, z: number): boolean;
  drawStove(ents: Pick<EntitiesApi, "add">, x: number, y: number, z: number, yaw: number): void;
  drawFridge(ents: Pick<EntitiesApi, "add">, x: number, y: number, z: number, yaw: number, tall: boolean): void;
  drawPantry(ents: Pick<EntitiesApi, "add">, x: number, y: number, z: number, yaw: number): void;
  /** Holds the door open for as long as the window stays up. */
  openFridge(x: number, y: number, z: number, window: HTMLElement | null): void;
  updateCook(dt: number): void;
  /** The food at hand for a supper guest, the most filling first. */
  supperFood(): [item: string, count: number, prize: number][];
  /** Takes one portion, a prize one if there is any; null when none is at hand. */
  takeFood(item: string): { prize: boolean } | null;
}

export type Appliance = "stove" | "fridge";

export interface LardersApi extends Updated {
  /** Joins the saved fridges to their homes' staples. False when their stock could not be moved there. */
  migrate(): boolean;
  at(x: number, y: number, z: number): Household | null;
  /** Whether the player may use it; explains a refusal itself. */
  enter(home: Household, appliance: Appliance): boolean;
  /** What the household's fridge holds, restocked and eaten down to now. */
  fridge(home: Household, x: number, y: number, z: number): Chest;
  label(x: number, y: number, z: number, appliance: Appliance): string | null;
  /** Whoever takes from another household's fridge says so: they pay for it at their next shopping. */
  took(chest: Chest, item: string, units: number): void;
  /** Where and when its food was bought. */
  note(chest: Chest): string;
}
