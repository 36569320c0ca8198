// The kitchens of the town's homes. Their fridges are stores of the farm like any other, tagged with the household.

import type { Cell, Chest } from "../../../api/farm";
import type { Appliance, Household, LardersApi } from "../../../api/kitchen";
import { capitalize } from "../../../core/text";
import { isCell } from "../stove/appliance-frame";
import { billTaken, catchUpFridge, claimFridge, fridgeNote, noteShoppers } from "./groceries";
import { householdAt } from "./household";
import type { LardersGame } from "./larders-game";
import { SharedStaples } from "./shared-staples";
import { enterKitchen } from "./trespass";

const secondsBetweenScans = 2;
const labelMs = 1500;

export class Larders implements LardersApi {
  /** Seconds until the shoppers are next looked at. */
  private scanT = 0;
  /** By household key, the day on which a friend last made the player welcome. */
  private readonly hello = new Map<string, number>();
  private readonly staples: SharedStaples;
  /** The household last aimed at, which the tip asks for in every frame, and when it was looked up. */
  private aimedAt: (Cell & { since: number; home: Household | null }) | null = null;

  constructor(private readonly game: LardersGame) {
    this.staples = new SharedStaples(game);
  }

  at = (x: number, y: number, z: number) => householdAt(this.game, x, y, z);
  enter = (home: Household, appliance: Appliance) => enterKitchen(this.game, home, appliance, this.hello);
  took = (chest: Chest, item: string, units: number) => billTaken(this.game, chest, item, units);
  note = (chest: Chest) => fridgeNote(chest, this.game.sim.time.day);
  migrate = () => this.staples.migrate();

  update(dt: number): void {
    this.scanT -= dt;
    if (this.scanT > 0) return;
    this.scanT = secondsBetweenScans;
    noteShoppers(this.game);
  }

  label(x: number, y: number, z: number, appliance: Appliance): string | null {
    const now = performance.now();
    if (!this.aimedAt || !isCell(this.aimedAt, x, y, z) || now - this.aimedAt.since > labelMs) {
      this.aimedAt = { x, y, z, since: now, home: this.at(x, y, z) };
    }
    const { home } = this.aimedAt;
    return home && `${capitalize(home.label ?? "An empty house's")} ${appliance}`;
  }

  fridge(home: Household, x: number, y: number, z: number): Chest {
    const { game } = this;
    const chest = game.farm.chestAt(x, y, z);
    claimFridge(chest, home, game.sim.time.day);
    this.staples.bindPantry(chest, home.id);
    if (home.people.length > 0) catchUpFridge(game, chest, home);
    return chest;
  }
}
