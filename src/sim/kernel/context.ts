// What every module of the town is handed first: the state, the geography, the generators and shared services.
// A module calls another directly. A hook is the last resort, where two folders need each other.

import type { Employer, Firm } from "../../api/firms";
import type { Citizen } from "../../api/people";
import type { Bill, Permit, ProposalOptions } from "../../api/politics";
import type { SimEvents } from "../../api/sim";
import type { EmissionAmounts, Wind } from "../../api/weather";
import type { HuntOp } from "../../api/wild";
import type { Point } from "../../core/geometry";
import type { SimTime } from "../../core/time";
import type { TownProjectKey } from "../../core/valley/buildings";
import type { LotDef } from "../../core/valley/lots";
import type { LawId } from "../common/bill-table";
import type { NoiseCache } from "../nature/air/air-state";
import type { WeatherSystem } from "../nature/weather/weather-state";
import type { Stories } from "../politics/news/stories";
import type { SimGeography } from "./geography";
import type { SimGenerators, SimState } from "./state";
import type { ViewCache } from "./view-cache";

export interface SimContext extends SimGenerators, SimServices, SimHooks {
  readonly S: SimState;
  readonly G: SimGeography;
  readonly views: ViewCache;
  /** Metres that the air moves in a game hour for each m/s of wind. */
  readonly ADV: number;
  /** The air step's cloud pattern: the one thing that a module keeps here. */
  noiseCache: NoiseCache | null;
  /** For observers: called whenever one weather system gives way to the next. */
  onSystemChange: ((previous: WeatherSystem, next: WeatherSystem) => void) | null;
}

/** What the core itself answers. */
export interface SimServices {
  /** The time of the last tick. */
  time(): Readonly<SimTime>;
  emit<Name extends keyof SimEvents>(event: Name, payload: SimEvents[Name]): void;
  /** Reports something that the newspaper may write about. */
  story<Kind extends keyof Stories>(kind: Kind, data: Stories[Kind]): void;
  /** Those who live in the valley. */
  population(): number;
  employer(id: string): Employer | undefined;
  /** The ids of the laws in force. */
  lawSet(): ReadonlySet<string>;
  hasLaw(id: LawId): boolean;
  projectBuilt(id: TownProjectKey): boolean;
  /** The lots under construction. */
  buildingLots(): LotDef[];
  /** Not capped at 500. */
  aqiAt(point: Readonly<Point>): number;
  townAqi(): number;
  /** The wind now, between the last two ticks' winds; written into `out` when that is given. */
  windLerp(out?: Wind): Wind;
  addEmission(x: number, z: number, amounts: EmissionAmounts, hours?: number): void;
  /** A phrase to follow a name, such as "a nurse at Dazediraz Clinic,". */
  describeCitizen(citizen: Citizen): string;
  /** Books a hospital admission. */
  onHospital(citizen: Citizen): void;
  /** Offers a decided bill to the modules that propose their own; true when one of them settled it. */
  afterVote(bill: Bill, passed: boolean): boolean;
  /** The player's hunting operations, for conversations. It renews the views. */
  huntOp: HuntOp;
}

/** Each hook only forwards to the module that owns the behaviour. They are fixed when the context is made. */
export interface SimHooks {
  /** Visits the place of every citizen who is driving now. */
  forEachCar(visit: (x: number, z: number) => void): void;
  /** Settles the funeral and the estate of somebody who has just been marked as dead. */
  onDeath(citizen: Citizen, cause: string): void;

  /** Deposits the coal mine's dust and exhaust of `dt` hours. */
  mineEmissions(dt: number): void;

  /** With `final` the firm never reopens. */
  closeFirm(firm: Firm, final?: boolean): void;
  onLotFirmClosed(firm: Firm): void;
  onFirmClosed(firm: Firm, laidOff: Citizen[]): void;
  /** The player's own businesses in the firms' daily settlement and hiring. */
  beforeSettle(): void;
  ownerSettle(firm: Firm): void;
  ownerStaff(): void;
  poachFor(firm: Firm, wanted: number): number;
  onPlayerPermit(permit: Permit, passed: boolean): void;
  onPlayerLotBuilt(firm: Firm): void;
  /** The price factor of a good that one of the player's businesses sells; else 1. */
  ownerDiscount(item: string): number;

  proposeBill(id: string, sponsor: string, options?: ProposalOptions): Bill | null;
  /** Returns the ids of the player's firms, which then lobby for nobody else. */
  ownerLobby(bill: Bill): ReadonlySet<string> | null;
  huntLobby(bill: Bill): void;
  /** Chooses who will dig up turtle nests tonight; false when nobody would. */
  planTurtleNight(nests: number): boolean;
}
