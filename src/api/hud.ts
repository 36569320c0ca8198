// The screen overlay of play, its notices and its one modal window, as the rest of the game sees them.
// Messages, notices and the quest card take plain text; tips, cards and windows take markup that the caller escaped.

import type { SimTime } from "../core/time";

/** Units held, by item id. */
export type HudCounts = Readonly<Record<string, number | undefined>>;

/** What the frame loop hands the overlay every frame. The overlay keeps none of it, so one record can be reused. */
export interface HudState {
  /** The body's meters, 0 to 100. */
  health: number;
  stamina: number;
  breath: number;
  /** The head is under water: the stamina bar shows breath. */
  breathUnder: boolean;
  /** The food bar, 0 to 100; full when missing. */
  food?: { v: number } | null;
  /** The selected hotbar slot, 0 to 9. */
  slot: number;
  time: Pick<SimTime, "totalHours" | "day" | "dayName" | "seasonName" | "year">;
  timeScale: number;
  weather: {
    condition: string;
    /** The compass point that the wind blows from. */
    windFrom: string;
    /** The length of `wind` stands in when this is missing. */
    windSpeed?: number;
    wind?: { x: number; z: number };
  };
  /** The air at the player: °C, the index, ppm, ppm. */
  air: { temp: number; aqi: number; co2: number; ch4: number };
  /** Oxygen at the player, in per cent. */
  o2: number;
  /** Dollars. */
  money: number;
  debt?: number;
  /** The weightless inventory and the weighed pack. */
  inv: HudCounts;
  bag: HudCounts;
  /** Water in the can, and what the can holds (40 when missing). */
  can: number;
  canMax?: number;
  /** The respirator; `filter` is what is left of its filter, 0 to 100. */
  mask: { owned: boolean; filter: number };
  /** What the "seeds" and "sapling" slots plant. */
  seedKind: string;
  saplingKind?: string;
  packUsed: number;
  packMax: number;
  /** The rifle is in hand, whatever slot is selected. */
  rifleOut?: boolean;
  /** The ten slots, null for an empty one; a new farm's when missing. */
  hotbar?: readonly (string | null)[];
  /** Units in the truck's bed; null without a truck. */
  truckCargo: number | null;
  truckMax: number;
  indoors: boolean;
  /** The flash of a fresh injury, 0 to 0.8. */
  hurt: number;
  /** Tomorrow's weather in one line. */
  forecast?: string;
  /** The first-day guide is active. */
  guide?: boolean;
  /** Warmth 0 to 100, wetness 0 to 1 and a cold; given only while farming. */
  warm?: { v: number; wet: number; sick: boolean } | null;
  /** Indoors or otherwise sheltered: no frost on the screen. */
  indoorsUI: boolean;
}

/** One notice. It stays on the screen until the player closes it. */
export interface NoticePage {
  /** "weather", "market", "politics", "business", "environment", "farm", "city" or "news". */
  category: string;
  headline: string;
  body: string;
  /** 2 or more reads as breaking news. */
  severity: number;
  /** Of the pages on one subject only the newest is kept, in the place of the one before it. */
  subject?: string;
  /** News of the town, which waits behind what concerns the player. */
  town?: boolean;
}

/** A notice as callers hand it over: only the headline is needed. */
export type NoticeInput = Pick<NoticePage, "headline"> & Partial<NoticePage>;

/** The save's `notices` section. */
export interface NoticesSave {
  pages: NoticePage[];
  index: number;
}

/** The pager of notices. */
export interface NoticesApi {
  /** All that wait to be read. */
  readonly pages: readonly NoticePage[];
  readonly current: NoticePage | undefined;
  serialize(): NoticesSave;
}

/** One line of the message log. */
export interface LogEntry {
  kind: "msg" | "news" | "catch";
  /** The message, the notice's body or the catch's details. */
  text: string;
  /** The notice's category. */
  cat?: string;
  /** The notice's headline or the catch's title. */
  head?: string;
  /** The notice's severity. */
  sev?: number;
  /** Game time, "Day 3 · 06:45"; set by the log. */
  when?: string;
  /** How often it came in a row; absent for once. */
  n?: number;
}

/** The current quest step. A card without an action is not shown. */
export interface QuestCard {
  title?: string;
  action?: string;
  step?: number;
  total?: number;
  completed?: number;
  /** Where the step leads, for the compass. */
  mark?: CompassMark | null;
}

/** A place on the compass. */
export interface CompassMark {
  name: string;
  x: number;
  z: number;
  /** A pictogram; a dot when missing. */
  icon?: string;
}

/** "menu" is any window whose opener gives it no kind of its own. */
// biome-ignore format: list
export type WindowKind =
  | "menu" | "pause" | "quit" | "settings" | "keys" | "farms" | "chronicle" | "epilogue" | "recovery" | "halt" | "baby"
  | "notices" | "log" | "map" | "market" | "yard" | "talk" | "biz" | "craft" | "kitchen" | "cooking" | "journal" | "hunt"
  | "rollcall";

/** The backdrop of the open window. */
export interface ModalWindow extends HTMLElement {
  readonly dataset: DOMStringMap & { kind?: WindowKind };
  /** What Escape does; without it Escape closes the window. */
  _back?: () => void;
  /** Runs after every fit of the window's zoom. */
  _refit?: () => void;
  /** Runs once when the window closes or is replaced. */
  _onClose?: () => void;
}

export interface HudApi {
  /** The overlay's element. The game gives it the class "mouse-look" while the mouse steers the view. */
  readonly el: HTMLElement;
  /** A full-screen cover multiplied over the scene; the game writes its background. */
  readonly smog: HTMLElement;
  show(on: boolean): void;
  /** Fits the interface to the window and the player's chosen size; call it on every resize too. */
  applyScale(multiplier?: number): void;
  /** `dt` in real seconds. */
  update(state: HudState, dt: number): void;
  /** Behind the title: paints the icons and lays the texts out once, unseen. Play's first frame then finds both done. */
  rehearse(state: HudState): void;
  /** Crosshair, tip, compass, bag card and bottom bar. */
  setFarmerElements(on: boolean): void;
  /** Behind the rifle's scope the crosshair and the cards give way; messages stay. */
  setScoped(on: boolean): void;
  setTip(html: string | null | undefined): void;
  /** The bar under the crosshair; 0 hides it. */
  setProgress(fraction: number): void;
  /** Empty markup hides the card. */
  setBuildingCard(html: string | null | undefined): void;
  setQuest(card: QuestCard | string | null | undefined): void;
  /** `heading` 0 looks north. Hand over the same list object for as long as the marks stay the same. */
  updateCompass(heading: number, x: number, z: number, marks: readonly CompassMark[]): void;
  /** Fades the whole screen to black and back. */
  fade(on: boolean): void;

  /** The player wants the key card. */
  hintShown: boolean;
  /** The player has put away the key card that the first-day guide shows. */
  guideHidden: boolean;
  /** The H key; true when `hintShown` changed and should be stored. */
  toggleKeys(): boolean;
  /** Writes the key card anew after a change of keys. */
  refreshKeyCard(): void;
  /** Shows or hides the key card after a change of `hintShown` or `guideHidden`. */
  refreshKeys(): void;

  message(text: string, seconds?: number, noLog?: boolean): void;
  toast(page: NoticeInput): void;
  /** Takes back the page on a subject that no longer holds. */
  withdrawNotice(subject: string): void;
  /** Adds a line to the message log without showing it. */
  note(entry: LogEntry): void;
  readonly notices: NoticesApi;
  /** Takes the save's `notices` section, whatever state it is in; nothing empties the pager. */
  restoreNotices(saved?: unknown): void;
  /** Empties the message log and the cards that tell of one valley. */
  forgetValley(): void;
  renderNotices(): void;

  readonly modal: ModalWindow | null;
  /** Opens a window in place of any other and pauses play. Windows close through the game's `closeUI`. */
  openModal(html: string, frameClass?: string): ModalWindow;
  /** For the game's `closeUI` alone: on its own it leaves play paused. */
  closeModal(silent?: boolean): void;
  isModalOpen(): boolean;
  fitModal(): void;
  /** While set, a change of scale leaves the open window's zoom alone. */
  _holdFit: boolean;
  /** Tab and Shift+Tab inside the open window. */
  moveFocus(step: 1 | -1): void;
  /** Leaves a submenu: to the pause menu, or to the title screen under it. */
  back(): void;
  /** The arrow and page keys of the notice reader; true when the reader is open and the key is one of them. */
  readerKey(code: string, repeat: boolean): boolean;
  /** Draws the open trading or talking window again; set by that window. */
  marketRender: (() => void) | null;

  openPause(): void;
  openSettings(): void;
  /** `back` is what leaving the window does; by default it opens the settings. */
  openKeys(back?: () => void): void;
  openFarms(): void;
  openLog(): void;
  openNotices(): void;
  openChronicle(): void;
  showEpilogue(): void;
  /** `then` runs once the player has closed the window. */
  showDeath(cause: string, then: () => void): void;
}
