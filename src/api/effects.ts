// What makes the world touchable at close range: particles, what happens underfoot, the light of lamps and fires,
// and the tools that stage a scene for a picture.
import type { SimTime } from "../core/time";
import type { Vec3 } from "../core/vec";
import type { FrameEnv, Meteor } from "./frame-env";
import type { GraphicsQuality } from "./graphics";
import type { RendererApi } from "./renderer";
import type { AirSample, Emitter, WeatherView } from "./weather";

export interface ParticlesApi {
  /** The share of specks that are kept, 0.25 to 1. */
  keep: number;
  /** How much rain and snow is drawn, 1 to 3. */
  wx: number;
  /** Says whether a falling leaf settles at this point. */
  landAt: ((x: number, y: number, z: number) => boolean) | null;
  /**
   * Adds a particle of one of `particleKinds`. It lives `life` seconds, and its half-size runs from `size0` to `size1`
   * metres. The colour is linear, with alpha. A `forced` one is kept whatever the quality.
   */
  spawn(
    kind: number,
    x: number,
    y: number,
    z: number,
    vx: number,
    vy: number,
    vz: number,
    life: number,
    size0: number,
    size1: number,
    colour: ArrayLike<number>,
    forced?: boolean,
  ): void;
  /** Makes this frame's smoke and weather, and moves everything. `wind` is [x, z] in m/s, `rain` in mm an hour. */
  update(
    dt: number,
    emitters: readonly Emitter[],
    wind: readonly [number, number],
    eye: Vec3,
    env: Pick<FrameEnv, "day" | "snowFall">,
    rain: number,
    aqi: number,
    timeScale: number,
  ): void;
  clear(): void;
}

export interface StepLogEntry {
  what: "step" | "land";
  kind: string;
  /** The surface in words, such as "snow: a soft crunch". */
  sound: string;
  block: string;
}

export interface UnderfootApi {
  /** The grass near the camera: the share of its blades that stand, and its reach in metres. */
  readonly carpet: { density: number; radius: number; buildAll(): void };
  /** The latest footfalls and landings, oldest first. */
  readonly log: readonly StepLogEntry[];
  /** At each footfall of the player. */
  step(): void;
  /** After a fall at this many m/s. */
  land(speed: number): void;
  /** Every frame, after the models are drawn. */
  update(dt: number, eye: Vec3): void;
  /** Waits for its shaders now, which would otherwise stall the first frame with grass or snow. */
  finishPrograms(): void;
  /** Lets go of the valley. */
  release(): void;
}

/** A lamp or a fire that is not a block: its place in metres, and its level from 1 to 255. */
export type PointLight = readonly [x: number, y: number, z: number, level: number];

/** Every frame, after its models are added and before it is drawn: `update`, `adapt`, `pickSpots`, `bind`. */
export interface LocalLightsApi {
  /** How far indoors the camera is, 0 to 1. */
  readonly inside: number;
  /** The nearest vehicles of the town, nearest first. */
  readonly near: readonly (readonly [distance: number, x: number, z: number])[];
  /** Offers a vehicle's headlights for this frame. Its front points along (sin yaw, cos yaw). */
  car(kind: string, x: number, y: number, z: number, yaw: number, strength?: number): void;
  update(dt: number): void;
  /** Raises the frame's exposure as the eye gets used to a room. */
  adapt(env: FrameEnv, eye: Vec3, dt: number): void;
  pickSpots(eye: Vec3): void;
  bind(renderer: Pick<RendererApi, "light">, env: FrameEnv): void;
  /** Finishes the lighting before it returns, for a still picture. */
  finish(): void;
  /** Lets go of the valley. */
  release(): void;
}

export interface SceneCamera {
  eye: Vec3;
  target: Vec3;
  /** Degrees. */
  fov: number;
}

export type SceneTime = Omit<SimTime, "dayName">;

/** A weather view, or as much of one as a scene needs. Its condition may be one that the town never has. */
export interface SceneWeather
  extends Pick<WeatherView, "wind" | "cloudCover" | "rainRate" | "temp" | "fog">,
    Partial<Omit<WeatherView, "wind" | "cloudCover" | "rainRate" | "temp" | "fog" | "condition">> {
  condition?: string;
}

/** The state of everything that moves by the real clock. */
export interface SceneEffects {
  swayT: number;
  gustOff: [number, number];
  wet: number;
  meteor: Meteor | null;
}

/** A repeatable scene. Players keep and exchange these as JSON, so the keys are a format. */
export interface SceneRecord {
  version: 1;
  camera: SceneCamera;
  time: SceneTime;
  weather: { snapshot: SceneWeather };
  gfx: GraphicsQuality;
  /** The real clock at which the frame is drawn, in seconds. */
  realTime: number;
  effects: SceneEffects;
  freeze: true;
}

/** The town as the picture sees it while a scene is shown. */
export interface StagedSim {
  readonly time: SceneTime;
  readonly weather: SceneWeather;
  readonly hydro: { readonly algae: number };
  sampleAir(x: number, z: number): AirSample;
}

/** Every refusal is a TypeError that reads "Scene tools: " and the reason. */
export interface SceneToolsApi {
  /** A scene is shown: the clocks stand still and the farm cannot be saved. */
  readonly active: boolean;
  readonly scene: SceneRecord | null;
  readonly renderSim: StagedSim | null;
  /** A copy of the scene that is shown, or else of what the camera sees now. */
  capture(): SceneRecord;
  /** Checks a record and shows it, in God Mode only. */
  apply(record: unknown): SceneRecord;
  exportJSON(): string;
  /** Freezes the view and shows the panel. */
  open(): SceneToolsApi;
  /** Puts back the view, the clocks and the graphics from before. */
  close(): void;
}
