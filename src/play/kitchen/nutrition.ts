// The food bar. Play drains it, and once it is low the farmer eats from the bag unasked: the cheapest food that is
// not promised to anybody.

import type { NutritionApi, NutritionHud } from "../../api/farm";
import type { GameApi } from "../../api/game";
import type { HudApi } from "../../api/hud";
import type { PlayerApi } from "../../api/player";
import { goodsCatalog } from "../../core/items/goods";
import { invItems, itemDefs } from "../../core/items/registry";
import { isRecord } from "../../core/json";
import { clamp, finiteOr, roundTo } from "../../core/math";
import { foodReservations, type Reservations, type ReservingGame } from "./food-reserve";
import { compareIds, heldPrizeUnits, heldUnits, wholeUnits } from "./held-units";

const foodLowMark = 25;
const foodDrainPerSecond = 0.1;
/** Seconds between automatic meals. */
const mealCooldown = 2.5;

const fullBar = 100;
const startingFood = 60;
const foodPerPieceOfWork = 0.25;
const mostFoodPerRest = 12;
const longestSituation = 4096;

/** Everything in the pack that fills the bar, in the registry's order. */
export const bagFoods: ReadonlySet<string> = new Set(
  Object.entries(itemDefs).flatMap(([item, def]) => (def?.eat && def.fullness && !invItems.has(item) ? item : [])),
);

export interface MealCandidate {
  item: string;
  /** Every unit held is of prize quality. */
  prize: boolean;
  /** The food that it adds, and what of its fullness would spill over the bar. */
  gain: number;
  waste: number;
  /** Dollars. */
  value: number;
}

export interface NutritionSave {
  food: number;
  cooldown: number;
  warnedSituation: string | null;
}

export interface EatingGame
  extends ReservingGame,
    Pick<GameApi, "mode" | "controlsActive" | "sleeping" | "driving" | "eat" | "foodReserve"> {
  player: Pick<PlayerApi, "vel" | "flying" | "dead">;
  hud: Pick<HudApi, "message" | "isModalOpen">;
}

export class Nutrition implements NutritionApi {
  food = startingFood;
  /** Seconds until the next automatic meal may be tried. */
  cooldown = 0;
  /** What the bag held when the player was last told that there is nothing to eat. */
  warnedSituation: string | null = null;

  private readonly game: EatingGame;
  /** The cached reservations, what they were built for, and the seconds until they are built again regardless. */
  private reservations: Reservations | null = null;
  private reserveKey: string | null = null;
  private reserveCheckIn = 0;

  constructor(game: EatingGame) {
    this.game = game;
  }

  /** Food is only used up while the farmer is on foot and in the player's hands. */
  active(): boolean {
    const { mode, controlsActive, sleeping, driving, player, hud } = this.game;
    return (
      mode === "farmer" &&
      controlsActive &&
      !sleeping &&
      !driving &&
      !player.flying &&
      !player.dead &&
      !hud.isModalOpen()
    );
  }

  update(frameSeconds: number): string | null {
    if (!this.active()) return null;
    const dt = Math.max(0, finiteOr(frameSeconds));
    this.reserveCheckIn = Math.max(0, this.reserveCheckIn - dt);
    this.cooldown = Math.max(0, this.cooldown - dt);
    const { vel } = this.game.player;
    const speed = Math.hypot(vel[0], vel[2]);
    this.drain(dt * foodDrainPerSecond * (speed > 5 ? 1.35 : speed > 0.5 ? 1.1 : 1));
    if (this.food <= foodLowMark) return this.eatOrWarn();
    this.warnedSituation = null;
    return null;
  }

  onEat(item: string): number {
    if (!bagFoods.has(item)) return 0;
    const gained = this.gainFrom(item);
    this.food += gained;
    this.cooldown = mealCooldown;
    this.warnedSituation = null;
    return gained;
  }

  onWork(amount = foodPerPieceOfWork): void {
    if (this.active() && finiteOr(amount) > 0) this.drain(amount);
  }

  onSleep(hours: number): void {
    if (finiteOr(hours) > 0) this.drain(Math.min(hours, mostFoodPerRest));
  }

  hudInfo(): NutritionHud {
    return { v: this.food, low: this.food <= foodLowMark };
  }

  /** Whole units of an item that are held back. */
  reserve(item: string, snapshot: Reservations | null = null): number {
    return wholeUnits(snapshot ? snapshot.get(item) : this.game.foodReserve(item));
  }

  /** The reservations, rebuilt at once when the bag, the guide or the contracts change, else once a second. */
  reservationSnapshot(): Reservations {
    const key = reservationKey(this.game);
    if (!this.reservations || this.reserveCheckIn <= 0 || key !== this.reserveKey) {
      this.reservations = foodReservations(this.game);
      this.reserveKey = key;
      this.reserveCheckIn = 1;
    }
    return this.reservations;
  }

  /** What could be eaten, best first. */
  candidates(snapshot: Reservations): MealCandidate[] {
    const { farm } = this.game;
    const meals: MealCandidate[] = [];
    for (const item of bagFoods) {
      const held = heldUnits(farm, item);
      const gain = this.gainFrom(item);
      if (held - this.reserve(item, snapshot) < 1 || gain <= 0) continue;
      const value = goodsCatalog[item]?.base ?? itemDefs[item]?.eat ?? 0;
      meals.push({ item, prize: heldPrizeUnits(farm, item) === held, gain, waste: fullnessOf(item) - gain, value });
    }
    return meals.sort(compareMeals);
  }

  /** The bag's food and its reservations as a text, to tell whether a warning would say anything new. */
  situation(snapshot: Reservations): string {
    const { farm } = this.game;
    return JSON.stringify(
      [...bagFoods].sort().map((item) => [item, heldUnits(farm, item), this.reserve(item, snapshot)]),
    );
  }

  serialize(): NutritionSave {
    return { food: roundTo(this.food, 3), cooldown: roundTo(this.cooldown, 3), warnedSituation: this.warnedSituation };
  }

  /** A farm from before the food bar starts with a full one. */
  restore(section: unknown): void {
    const { food, cooldown, warnedSituation }: Record<string, unknown> = isRecord(section) ? section : {};
    this.food = clamp(finiteOr(food, fullBar), 0, fullBar);
    this.cooldown = clamp(finiteOr(cooldown), 0, mealCooldown);
    this.warnedSituation = typeof warnedSituation === "string" ? warnedSituation.slice(0, longestSituation) : null;
    this.reservations = null;
    this.reserveKey = null;
    this.reserveCheckIn = 0;
  }

  private eatOrWarn(): string | null {
    const snapshot = this.reservationSnapshot();
    const meal = this.candidates(snapshot).at(0);
    if (!meal) {
      this.warn(snapshot);
      return null;
    }
    this.warnedSituation = null;
    if (this.cooldown > 0) return null;
    this.cooldown = mealCooldown;
    return this.game.eat(meal.item, { automatic: true }) ? meal.item : null;
  }

  private warn(snapshot: Reservations): void {
    const situation = this.situation(snapshot);
    if (situation === this.warnedSituation) return;
    this.warnedSituation = situation;
    const { farm, hud } = this.game;
    const reserved = [...bagFoods].some((item) => heldUnits(farm, item) > 0 && this.reserve(item, snapshot) > 0);
    const advice = reserved
      ? "Your remaining bag food is reserved for a delivery or supper guest. Add spare carrots, bread or cooked food for automatic meals."
      : "Pick ripe carrots or potatoes, or bake bread from your wheat at home; you will eat from your bag automatically.";
    hud.message(`Food is low: you get your breath back more slowly. ${advice}`, 7);
  }

  private gainFrom(item: string): number {
    return Math.min(fullBar - this.food, fullnessOf(item));
  }

  private drain(amount: number): void {
    this.food = clamp(this.food - amount, 0, fullBar);
  }
}

function fullnessOf(item: string): number {
  return itemDefs[item]?.fullness ?? 0;
}

function compareMeals(a: MealCandidate, b: MealCandidate): number {
  return (
    Number(a.prize) - Number(b.prize) ||
    a.waste - b.waste ||
    a.value - b.value ||
    b.gain - a.gain ||
    compareIds(a.item, b.item)
  );
}

function reservationKey({ farm, firstDay, sim }: EatingGame): string {
  return JSON.stringify([
    [...bagFoods].map((item) => [heldUnits(farm, item), heldPrizeUnits(farm, item)]),
    firstDay.foodReserve("carrot"),
    sim.contracts.active
      .slice(0, 4)
      .map((deal) => [deal.status, deal.item, deal.required, deal.progress, deal.deadlineDay]),
    sim.time.day,
  ]);
}
