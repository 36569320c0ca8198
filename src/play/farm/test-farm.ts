// For tests and benchmarks: a farm on level ground, and a town that only has a clock, mild air and a market.

import type { BlockTarget, CropId, FarmSim, FarmTile } from "../../api/farm";
import type { FarmhandReceipt, FarmhandRole, FarmhandView } from "../../api/growth";
import type { FarmReport, PlayerEvent } from "../../api/sim";
import type { AirSample, WeatherView } from "../../api/weather";
import { blockIds } from "../../core/blocks/registry";
import { clockStepsPerHour, hoursPerDay, timeAt } from "../../core/time";
import { worldDims } from "../../core/valley/dimensions";
import { fillLayers } from "../../core/world/test-worlds";
import { World } from "../../core/world/world";
import { Farm } from "./farm";
import { tileKey } from "./farm-state";
import { newTile } from "./tiles";

export const groundY = worldDims.GROUND;

/** Just large enough for the farm, with one layer of grass. */
export function levelWorld(): World {
  const world = new World(480, 600, groundY + 14);
  fillLayers(world, blockIds.grass, groundY, groundY + 1);
  world.height.fill(groundY);
  return world;
}

const noPayroll = { applicants: [], quits: [], payrollToday: 0, payrollTotal: 0, payTiming: "", max: 5 };

export class TestTown implements FarmSim {
  totalHours = 0;
  air = { temp: 20, cloud: 0, humidity: 0.6, rain: 0, aqi: 30, co2: 420, soil: 0.5 } as AirSample;
  weather = { rainRate: 0, condition: "clear" } as WeatherView;
  economy = { hardySeeds: false } as FarmSim["economy"];
  player = { money: 100 } as FarmSim["player"];
  citizens: FarmSim["citizens"] = [];
  farmhands = { hands: [] as FarmhandView[], receipts: [] as FarmhandReceipt[], ...noPayroll };
  events: PlayerEvent[] = [];
  reports: Partial<FarmReport>[] = [];
  unitsLogged = 0;

  /** Everything costs and fetches two dollars. */
  market: FarmSim["market"] = {
    price: () => 2,
    sell: (_item, units) => {
      this.player.money += 2 * units;
      return { ok: true, money: 2 * units, price: 2 };
    },
    buy: (_item, units) => {
      this.player.money -= 2 * units;
      return { ok: true, cost: 2 * units };
    },
  };

  get time() {
    return timeAt(this.totalHours);
  }

  sampleAir = () => this.air;
  crew = () => [...this.farmhands.hands];
  report = (event: PlayerEvent) => void this.events.push(event);
  reportFarm = (report: Partial<FarmReport>) => void this.reports.push(report);
  fairOp: FarmSim["fairOp"] = () => null;
  wildOp = ((): object => ({ ok: true, legal: true })) as FarmSim["wildOp"];

  logHandWork(_cid: number, units: number): void {
    this.unitsLogged += units;
  }

  hire(cid: number, role: FarmhandRole): void {
    this.farmhands.hands.push({ cid, name: "Ada Moss", role, skill: 0, wage: 40 } as FarmhandView);
  }
}

export class TestFarm extends Farm {
  readonly town = new TestTown();

  constructor(world = levelWorld()) {
    super(world);
  }

  /** The block of a cell, as the crosshair would find it. */
  aim(x: number, z: number, y: number = groundY): BlockTarget {
    return { x, y, z, id: this.world.get(x, y, z) };
  }

  /** A moist tile, planted when a crop is named. */
  plot(x: number, z: number, crop: CropId | null = null, state: Partial<FarmTile> = {}): FarmTile {
    const tile = newTile(x, groundY, z, 1);
    this.tiles.set(tileKey(x, z), tile);
    if (crop) this.plant(tile, crop);
    this.refreshCropBlock(Object.assign(tile, state));
    return tile;
  }

  /** Only the hourly step, for whole hours. */
  liveHours(hours: number): void {
    for (let passed = 0; passed < hours; passed++) this.hourly(this.town, ++this.town.totalHours % hoursPerDay);
  }

  /** Only the work clock, beat by beat, until a time or until `stop` says so. Answers what the hands told. */
  workUntil(totalHours: number, stop?: () => boolean): string[] {
    const { town } = this;
    const notes: string[] = [];
    for (let beat = Math.round(town.totalHours * clockStepsPerHour); beat <= totalHours * clockStepsPerHour; beat++) {
      town.totalHours = beat / clockStepsPerHour;
      const note = this.workClock(town, town.totalHours);
      if (note) notes.push(note);
      if (stop?.()) break;
    }
    return notes;
  }
}
