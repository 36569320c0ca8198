// The fields of the one `Game`. The files of this room are functions over them; `game.ts` adds the one-line methods
// through which the other rooms, and files that would otherwise import each other, call those functions.

import type { DesktopBridge } from "../api/desktop";
import type { PersonLook } from "../api/figures";
import type { GameCommands, GameMode, PageObjects, ValleyObjects } from "../api/game";
import type { VehicleApi } from "../api/gear";
import type { GraphicsValues } from "../api/graphics";
import type { CompassMark } from "../api/hud";
import type { QuestFocus } from "../api/quests";
import type { FarmList, GrowthState, SaveRecord } from "../api/save";
import type { GameSettings } from "../api/settings";
import type { TerrainFunctions } from "../api/terrain";
import type { PersonDrawn } from "../api/town";
import type { Emitter } from "../api/weather";
import { worldDims } from "../core/valley/dimensions";
import type { MutableVec3, Vec3 } from "../core/vec";
import type { OverlayDrawing } from "../engine/overlays/overlay-drawing";
import { graphicsPresets } from "../engine/quality/graphics";
import { createFrameEnv } from "../engine/sky/environment";
import { CaptureState } from "./controls/capture-state";
import type { PlayerBody } from "./player/body";
import { isServedByLauncher } from "./saves/launcher-fetcher";
import type { SaveStore } from "./saves/save-store";
import { SavingState } from "./saves/saving-state";
import { JobTimers } from "./time/job-timers";
import { type FramePacing, newDynamicResolution } from "./time/pacing";

export const autosaveSeconds = 90;

/** What a function of this room gets: the fields, and the commands that `Game` adds to them. */
export type GameContext = GameState &
  GameCommands & { gatherRecord(): SaveRecord; recordText(savedAt: number): string };

/** The camera of one frame, and the point that its shadows follow. */
export interface FrameView {
  eye: MutableVec3;
  yaw: number;
  pitch: number;
  /** Degrees. */
  fov: number;
  focus: MutableVec3;
  shadowRadius: number;
}

/** The first run's search for a preset: the sample so far, and the steps taken. */
export interface PresetTuning {
  /** Seconds; negative while warming up. */
  t: number;
  n: number;
  sum: number;
  ups: number;
  downs: number;
}

/** A farmhand who strolls between the cows or about the stand. */
export interface StrollingHand {
  x: number;
  z: number;
  tx: number;
  tz: number;
  wait: number;
  hd: number;
}

/** What is remembered of one valley and its farmer. A new world starts from a fresh one of these. */
export class ValleyState {
  hasValley = false;
  /** It was made from a seed alone, not from a save. */
  valleyIsNew = false;
  seed = 0;
  /** The last whole game hour whose farm work is done. */
  lastHour = 0;
  /** The morning's save is due as soon as the town's step has returned; and the last one, in milliseconds. */
  morningSaveDue = false;
  morningSavedAt = Number.NEGATIVE_INFINITY;
  titleCam = { a: 0 };
  gstate: GrowthState = { roads: [], lots: {}, mine: "", statics: {} };
  /** What is stamped again after every load, as far as it has been: the open pit's stage and the mine's blowouts. */
  live = { westridge: 0, blown: 0 };
  /** The earthworks under way for a new road or lot. */
  earthworks: { site: string; steps: Generator<void, void> } | null = null;
  /** The writing of text for the next autosave, and whether it was ever done. */
  textAhead: Generator<void, void> | null = null;
  hasFirstText = false;
  /** What the town does behind the title, so that play begins with code that has run. */
  rehearsal: Iterator<void> | null = null;
  /** The level of each lot, as first asked. */
  _lotBase = new Map<string, number>();
  /** The trunk bases of the trees that the town may log: those of the valley, of the hills, and of the ridge. */
  logTrees: Vec3[] = [];
  /** From "x,z" to the position in `logTrees`. */
  logIndex = new Map<string, number>();
  logSplit = 0;
  logHillsEnd = 0;
  /** The wind turbines' hubs, and their rotors' angle. */
  hubs: readonly Vec3[] = [];
  rotor = 0;
  /** The water's height at each berth of the harbour, from the first frame on. */
  _berthY: (number | null)[] | null = null;
  emitters: Emitter[] = [];
  homeEmit: readonly Emitter[] = [];
  peopleDrawn: PersonDrawn[] = [];
  sparePeopleDrawn: PersonDrawn[] = [];
  handPoses = new Map<number, StrollingHand>();
  compassMarks: readonly CompassMark[] = [];
  _compassKey = "";
  fcCache: { day: number; h: number; txt: string } | null = null;

  // The farmer
  hotbar: (string | null)[] = [];
  slot = 0;
  indoors = false;
  hurt = 0;
  dmgCause = "";
  greeted = false;
  craftIntro = false;
  questFocus: QuestFocus = null;
  talkWho: number | null = null;
  /** The last meal in milliseconds, and the last use of a sink or toilet in `realT`. */
  ateAt = Number.NEGATIVE_INFINITY;
  _homeFixtureAt = Number.NEGATIVE_INFINITY;
  farmerLook: PersonLook | null = null;
  /** The last frame's gait, against which footfalls, landings and splashes are heard. */
  lastGait = { walkPhase: 0, skatePh: 0, fallSpeed: 0, onGround: true, inWater: false };

  // Driving
  driving = false;
  anchored = false;
  /** Litres burnt that the town's air has not yet been told of. */
  exhaust = 0;
  /** The vehicles of whose low, and of whose empty tank the driver has been told. */
  readonly toldLowTank = new WeakSet<VehicleApi>();
  readonly toldEmptyTank = new WeakSet<VehicleApi>();
  warnedSea = false;
  warnedSeaEnd = false;

  // Real seconds until each recurring job
  readonly timers = new JobTimers();
  autosaveT = autosaveSeconds;
  exhaustT = 0;
  coughT = 0;
}

/**
 * The objects that the game owns. Start-up sets those of the page and world creation those of the valley, so this
 * class only declares them. Ask `hasValley` before touching a valley's objects outside the frame loop.
 */
export interface GameState extends PageObjects, ValleyObjects {
  overlays: OverlayDrawing;
  player: PlayerBody;
  T: TerrainFunctions;
}

// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the objects above are set after construction, on purpose
export class GameState extends ValleyState {
  // Modes and clocks
  mode: GameMode = "loading";
  prevMode: GameMode | null = null;
  /** A rest or an arrest is stepping the town itself. */
  sleeping = false;
  timeScale = 1;
  /** The scale before a pause to 0. */
  prevScale = 1;
  realT = 0;

  // Settings
  gpuName = "";
  firstRun: boolean;
  pick: PresetTuning | null = null;
  /** What to tell the player of the tuning, once play has begun. */
  pickedNote: string | null = null;

  // Frames
  env = createFrameEnv();
  /** One byte a column: how brightly its windows shine after dark. */
  readonly lightMask = new Uint8Array(worldDims.W * worldDims.D).fill(255);
  readonly dyn = newDynamicResolution();
  readonly framePacing: FramePacing = { cap: 0, callbackAt: null, renderedAt: null, nextAt: null };
  lastTime = performance.now();
  frameCount = 0;
  /** After so many milliseconds the rest of a tick of the town waits for the next frame. */
  townMsPerFrame = 3;
  readonly view: FrameView = { eye: [0, 0, 0], yaw: 0, pitch: 0, fov: 75, focus: [0, 0, 0], shadowRadius: 190 };
  /** The view of the picture on the screen; null until this play has drawn one. */
  _lastRender: FrameView | null = null;

  // Keys and mouse
  readonly keys = new Set<string>();
  /** `buttons` holds 1 left, 2 middle and 4 right; `dx` and `dy` are pixels since the last frame. */
  readonly mouse = { dx: 0, dy: 0, buttons: 0 };
  /** A drag in God Mode, with the pixels it has travelled. */
  drag: { x: number; y: number; button: number; moved: number } | null = null;
  crouchOn = false;
  /** Seconds until the held right button acts again. */
  useRepeat = 0;
  /** This press of the right button has moved a door already. */
  doorUseHeld = false;

  // Mouse capture
  readonly capture = new CaptureState();

  // Farms and saving
  farms: FarmList = { last: 1, meta: {} };
  saveSlot = 1;
  readonly saving = new SavingState();
  /** A frame failed, or the graphics card was lost: no frame runs any more. */
  halted = false;
  /** The page is about to go; nothing may be saved any more. */
  quitting = false;
  _desktopClosing = false;
  titleEl: HTMLElement | null = null;

  constructor(
    readonly canvas: HTMLCanvasElement,
    readonly ui: HTMLElement,
    readonly settings: GameSettings,
    readonly saveStore: SaveStore,
    readonly desktop: DesktopBridge | null,
  ) {
    super();
    this.firstRun = !settings.preset;
  }

  get gfx(): GraphicsValues {
    return this.settings.gfx ?? graphicsPresets.high;
  }

  get playing(): boolean {
    return this.mode !== "loading" && this.mode !== "title";
  }

  /** The town's clock runs in these modes. */
  get running(): boolean {
    return this.playing && this.mode !== "paused";
  }

  get farmerContext(): boolean {
    return this.mode === "farmer" || (this.mode === "paused" && this.prevMode === "farmer");
  }

  /** The farmer has no window open, since any window makes the mode "paused". */
  get controlsActive(): boolean {
    return this.mode === "farmer" && (this.capture.locked || this.capture.playActive);
  }

  get onFoot(): boolean {
    return !this.driving && !this.anchored;
  }

  get canQuitToDesktop(): boolean {
    return this.desktop !== null || isServedByLauncher();
  }
}
