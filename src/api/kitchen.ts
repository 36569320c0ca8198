// The farmhouse kitchen, and the larders of the other households.

import type { PointLight } from "./effects";
import type { EntitiesApi } from "./entities";
import type { SupperPlan } from "./family";
import type { Drawn, Updated } from "./lifecycle";
import type { Citizen } from "./people";
import type { Emitter } from "./weather";

/** Who lives at a fridge or a stove in another home. */
export interface Household {
  key: string;
}

export interface KitchenApi extends Updated, Drawn {
  /** 0 to 1, while cooking zooms the view. */
  readonly zoom: number;
  /** Stocks the fridges and pantries of a new farm. */
  stockStarterKitchen(): void;
  emitters(): readonly Emitter[];
  /** The stoves that burn now. */
  fires(): readonly PointLight[];
  yawOf(x: number, y: number, z: number): number;
  drawStove(ents: EntitiesApi, x: number, y: number, z: number, yaw: number): void;
  drawFridge(ents: EntitiesApi, x: number, y: number, z: number, yaw: number, tall: boolean): void;
  drawPantry(ents: EntitiesApi, x: number, y: number, z: number, yaw: number): void;
  /** Swings the door open for as long as the window stays up. */
  openFridge(x: number, y: number, z: number, window: HTMLElement | null): void;
  /** The supper guest, while at the farmhouse. */
  guestNow(): { sp: SupperPlan; c: Citizen } | null;
  updateCook(dt: number): void;
  /** The food at hand for a supper guest, the most filling first. */
  supperFood(): [item: string, count: number, prize: number][];
  /** Takes one portion, a prize one if there is any; null when none is at hand. */
  takeFood(item: string): { prize: boolean } | null;
}

export interface LardersApi extends Updated {
  migrate(): void;
  at(x: number, y: number, z: number): Household | null;
  /** Whether the player may use it; explains a refusal itself. */
  enter(home: Household, appliance: "stove" | "fridge"): boolean;
  /** Notes a visit to the household's fridge. */
  fridge(home: Household, x: number, y: number, z: number): void;
  label(x: number, y: number, z: number, appliance: "stove" | "fridge"): string | null;
}
