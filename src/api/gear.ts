// What the player drives, swings and picks up: the truck, the boat, the axe and pickaxe, and stacks on the ground.
import type { Vec3 } from "../core/vec";
import type { EntitiesApi } from "./entities";
import type { BlockTarget, ItemCounts } from "./farm";
import type { CameraPose, InputState } from "./player";
import type { Saved } from "./save";
import type { WeatherView } from "./weather";

/** The keys that drive; `jump` is the brake. A missing key counts as released. */
export type DriveInput = Readonly<Partial<InputState>>;

/** What one frame of driving did. */
export interface VehicleStep {
  /** Fuel burned. */
  litres: number;
  /** It hit something hard. */
  bumped: boolean;
  /** From the boat: the sea's roughness, 0 to 1, and whether a storm is blowing. */
  rough?: number;
  storm?: boolean;
}

/** What the boat asks of the town. */
export interface SeaWeatherSource {
  readonly weather?: Pick<WeatherView, "windSpeed" | "wind" | "system"> | null;
}

/** A place and a heading on the map. */
export interface Berth {
  x: number;
  z: number;
  yaw: number;
}

/** A vehicle knows nothing of devices or sound: it is handed the keys, and answers what happened. */
export interface VehicleApi extends Saved {
  /** False until bought. */
  owned: boolean;
  x: number;
  /** The ground under the truck; the boat's waterline, with the swell. */
  y: number;
  z: number;
  /** Forward is (sin yaw, -cos yaw). */
  yaw: number;
  /** m/s, negative in reverse. */
  speed: number;
  /** -1 right to 1 left. */
  readonly steer: number;
  /** Litres in the tank, and litres that it holds. */
  fuel: number;
  readonly tank: number;
  /** The driver's own view, instead of the chase camera. */
  cockpit: boolean;
  /** How far the view is turned from the heading. */
  camYaw: number;
  /** The reduce-motion setting: the view does not rock. */
  steady: boolean;

  update(dt: number, input: DriveInput, sim: SeaWeatherSource): VehicleStep;
  /** Turns the view by this frame's mouse movement, and answers it. */
  camera(dt: number, mouseDx: number, mouseDy: number, sensitivity: number): CameraPose;
}

export interface TruckApi extends VehicleApi {
  /** What lies in the bed. Whoever adds to it minds `truckBedCapacity`. */
  readonly cargo: ItemCounts;
  cargoUsed(): number;
  /** Takes up to so many units out of the bed. */
  unload(item: string, units: number): void;
  /** Parks it on the ground at this point. */
  place(x: number, z: number, yaw: number): void;
  /** The height at which the wheels would rest there, coming from where the truck is now. */
  groundAt(x: number, z: number): number;
  /** Whether something stands in the way of a truck whose wheels are at `y`. */
  blocked(x: number, z: number, y: number): boolean;
}

export interface BoatApi extends VehicleApi {
  anchored: boolean;
  /** The sea's roughness, 0 to 1. */
  readonly rough: number;
  /** Where a loaded boat goes when its saved place has no water any more. */
  home: Readonly<Berth> | null;
  /** Moves it to the nearest open water; false when there is none near, and it stays. */
  place(x: number, z: number, yaw?: number): boolean;
  /** The height of water deep enough to float in; null for any other column. */
  waterAt(x: number, z: number): number | null;
  /** The nearest dry spot on which a body does not collide; null when there is none in reach. */
  exitSpot(collides: (x: number, y: number, z: number) => boolean): Vec3 | null;
}

/** A stack of one item that lies in the world. */
export interface Drop {
  item: string;
  /** Units. */
  n: number;
  /** How many of them are of prize quality. */
  prize?: number;
  x: number;
  y: number;
  z: number;
  vx: number;
  vy: number;
  vz: number;
  /** Seconds since it was made. */
  t: number;
  /** 0 to 6: keeps neighbours from bobbing and turning in step. */
  spin: number;
  /** The player threw it away, and it is left alone until they have walked off. */
  dropped?: boolean;
}

export interface DropsApi extends Saved {
  /** Answers the stack that now holds the items; null for an unknown item or no units. */
  spawn(item: string, n: number, x: number, y: number, z: number): Drop | null;
  /** Once a frame while the player is on foot, with real seconds. */
  update(dt: number): void;
  draw(ents: EntitiesApi): void;
}

/** Work with the axe and the pickaxe. */
export interface ToolsApi {
  /** Every frame while the button is held. */
  update(dt: number, tool: string | null, target: BlockTarget | null): void;
  /** Abandons the work in hand. */
  reset(): void;
}
