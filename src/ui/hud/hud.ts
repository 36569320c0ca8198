// The screen overlay of play. Each widget is a small class of this folder over its zone of one piece of markup;
// `Hud` puts them together, feeds them the frame's state and decides what shows in the corner that they share.

import type { CompassMark, HudApi, HudState, LogEntry, ModalWindow, NoticeInput, QuestCard } from "../../api/hud";
import { remapKbdTags, remapKeyHints } from "../../core/keys";
import {
  find,
  installStyle,
  makeElement,
  setIfChanged,
  setMarkup,
  setShown,
  setStyleVariable,
  toggleClass,
} from "../dom";
import type { HudGame, WindowHost } from "../hud-game";
import { MessageLog } from "../message-log";
import { installTheme } from "../theme";
import { openChronicle } from "../windows/chronicle";
import { showDeath } from "../windows/collapse";
import { showEpilogue } from "../windows/epilogue";
import { openFarms } from "../windows/farms";
import { openKeys } from "../windows/keys";
import { LogWindow } from "../windows/log";
import { openPause } from "../windows/pause";
import { openSettings } from "../windows/settings";
import windowsStyle from "../windows/windows.css";
import { BagCard } from "./bag-card";
import { Compass } from "./compass";
import { Covers } from "./covers";
import { Hotbar } from "./hotbar";
import hudStyle from "./hud.css";
import { hudMarkup } from "./hud-markup";
import { keyCardHTML, keyTagHTML } from "./key-card";
import { Layout } from "./layout";
import { MessageLine } from "./message-line";
import { Modals } from "./modals";
import { NoticeViews } from "./notice-views";
import { Notices } from "./notices";
import noticesStyle from "./notices.css";
import { drawQuestCard } from "./quest-card";
import { interfaceScale } from "./scale";
import { StatusCards } from "./status-cards";
import { Vitals } from "./vitals";

/** Seconds between two refreshes of the texts; bars follow every frame. */
const textInterval = 0.2;

/** The zones that only the farmer sees. */
const farmerZones = ["#h-cross", "#h-tip", "#h-bag", "#h-compass", "#h-bottom"];

export class Hud implements HudApi {
  readonly el = makeElement("div", "hud", hudMarkup);
  readonly smog: HTMLElement;
  readonly notices = new Notices();
  hintShown = false;
  guideHidden = false;
  marketRender: (() => void) | null = null;
  _holdFit = false;

  private readonly tip = find(this.el, "#h-tip");
  private readonly breakBar = find(this.el, "#h-brk");
  private readonly breakFill = find(this.el, "#h-brk > i");
  private readonly buildingCard = find(this.el, "#h-bcard");
  private readonly questCard = find(this.el, "#h-quest");
  private readonly keyCard = find(this.el, "#h-hint");
  private readonly keyTag = find(this.el, "#h-keytag");
  private readonly noticeColumn = find(this.el, "#h-toasts");

  private readonly covers = new Covers();
  private readonly vitals = new Vitals(this.el);
  private readonly statusCards = new StatusCards(this.el);
  private readonly hotbar = new Hotbar(this.el);
  private readonly bagCard = new BagCard(find(this.el, "#h-bag"));
  private readonly compass = new Compass(find(this.el, "#h-compass"));
  private readonly messageLine = new MessageLine(find(this.el, "#h-msg"));
  private readonly layout = new Layout(this.el);
  private readonly log = new MessageLog();
  private readonly host: WindowHost;
  private readonly modals: Modals;
  private readonly noticeViews: NoticeViews;
  private readonly logWindow: LogWindow;

  private farmerVis = false;
  /** The first-day guide is active, which shows the key card unasked. */
  private guideOn = false;
  /** The key card has taken the notice card's place. */
  private noticeKeysShown = false;
  /** Seconds until the next refresh of the texts. */
  private lastText = 0;
  /** The window size and multiplier that the scale was last set for. */
  private scaleKey = "";

  constructor(
    root: HTMLElement,
    private readonly game: HudGame,
  ) {
    installTheme();
    installStyle("hud-style", hudStyle + noticesStyle + windowsStyle);
    this.smog = this.covers.smog;
    this.host = { hud: this, game };
    this.modals = new Modals(this.el, game);
    this.noticeViews = new NoticeViews(this.host, this.notices, this.noticeColumn);
    this.logWindow = new LogWindow(this.host, this.log);
    root.append(this.el);
    this.refreshKeyCard();
    this.layout.observeLayout();
  }

  // The overlay

  show(on: boolean): void {
    setShown(this.el, on);
  }

  applyScale(multiplier = 1): void {
    const key = `${window.innerWidth} ${window.innerHeight} ${multiplier}`;
    if (key === this.scaleKey) return;
    this.scaleKey = key;
    const scale = interfaceScale(window.innerWidth, window.innerHeight, multiplier || 1);
    setStyleVariable(document.documentElement, "--ui", scale.overlay.toFixed(3));
    setStyleVariable(document.documentElement, "--uig", scale.godPanels.toFixed(3));
    setStyleVariable(this.el, "--read-ui", (scale.reading / scale.overlay).toFixed(3));
    setStyleVariable(this.el, "--cw", `${scale.compassWidth}px`);
    toggleClass(this.el, "narrow", scale.narrow);
    this.compass.width = scale.compassWidth;
    this.modals.scale = scale.windows;
    if (!this._holdFit) this.fitModal();
    this.layout.fit();
  }

  update(state: HudState, dt: number): void {
    if (this.vitals.update(state)) this.layout.requestFit();
    this.covers.updateFrost(state);
    this.hotbar.select(state.slot);
    this.messageLine.update(dt);
    this.lastText -= dt;
    if (this.lastText > 0) return;
    this.lastText = textInterval;
    this.refreshTexts(state);
    this.covers.updateVignette(state);
  }

  rehearse(state: HudState): void {
    this.refreshTexts(state);
    this.show(true);
    this.setFarmerElements(true);
    this.layout.fit();
    this.setFarmerElements(false);
    this.show(false);
  }

  private refreshTexts(state: HudState): void {
    if (state.guide !== undefined && state.guide !== this.guideOn) {
      this.guideOn = state.guide;
      this.refreshKeys();
    }
    const changes = [this.statusCards.refresh(state), this.hotbar.refresh(state), this.bagCard.refresh(state)];
    if (changes.includes(true)) this.layout.requestFit();
  }

  setFarmerElements(on: boolean): void {
    for (const zone of farmerZones) setShown(find(this.el, zone), on);
    if (!on) this.setBuildingCard("");
    this.farmerVis = on;
    this.refreshKeys();
  }

  setScoped(on: boolean): void {
    toggleClass(this.el, "scoped", on);
  }

  setTip(html: string | null | undefined): void {
    setMarkup(this.tip, remapKbdTags(html ?? ""));
  }

  setProgress(fraction: number): void {
    setIfChanged(this.breakBar.style, "opacity", fraction > 0 ? 1 : 0);
    setIfChanged(this.breakFill.style, "width", `${Math.round(fraction * 100)}%`);
  }

  setBuildingCard(html: string | null | undefined): void {
    setMarkup(this.buildingCard, html ?? "");
    setShown(this.buildingCard, Boolean(html));
  }

  setQuest(card: QuestCard | string | null | undefined): void {
    if (drawQuestCard(this.questCard, card)) this.layout.requestFit();
  }

  updateCompass(heading: number, x: number, z: number, marks: readonly CompassMark[]): void {
    this.compass.update(heading, x, z, marks);
  }

  fade(on: boolean): void {
    this.covers.fade(on);
  }

  // The key card, which shares the right edge with the notice card

  toggleKeys(): boolean {
    const isSetting = !this.notices.current && !this.guideOn;
    if (isSetting) this.hintShown = !this.hintShown;
    else if (this.notices.current) this.noticeKeysShown = !this.noticeKeysShown;
    else this.guideHidden = !this.guideHidden;
    this.refreshKeys();
    return isSetting;
  }

  refreshKeyCard(): void {
    setMarkup(this.keyCard, remapKbdTags(keyCardHTML));
    setMarkup(this.keyTag, remapKbdTags(keyTagHTML));
    this.noticeViews.repaint();
    this.layout.requestFit();
  }

  refreshKeys(): void {
    const hasNotice = this.notices.current !== undefined;
    const wantedWithoutNotice = this.guideOn ? !this.guideHidden : this.hintShown;
    const wanted = hasNotice ? this.noticeKeysShown : wantedWithoutNotice;
    setShown(this.keyCard, this.farmerVis && wanted);
    setShown(this.keyTag, this.farmerVis && !wanted && !hasNotice);
    setShown(this.noticeColumn, !(hasNotice && this.noticeKeysShown));
    this.layout.requestFit();
  }

  // Messages and notices

  message(text: string, seconds = 2.5, noLog = false): void {
    const shown = remapKeyHints(text);
    this.messageLine.show(shown, seconds);
    if (this.isModalOpen() || this.game.mode === "title") this.messageLine.showOverWindow(shown, seconds);
    if (shown && !noLog) this.note({ kind: "msg", text: shown });
  }

  toast(page: NoticeInput): void {
    if (!this.notices.add(page)) return;
    const { category, headline, body, severity } = page;
    this.note({ kind: "news", cat: category || "news", head: headline, text: body || "", sev: severity || 0 });
    this.renderNotices();
  }

  withdrawNotice(subject: string): void {
    this.notices.withdraw(subject);
    this.renderNotices();
  }

  note(entry: LogEntry): void {
    this.log.add(entry, this.game.sim?.time);
    this.logWindow.draw();
  }

  restoreNotices(saved?: unknown): void {
    this.notices.restore(saved);
    this.noticeKeysShown = false;
    this.renderNotices();
  }

  forgetValley(): void {
    this.log.entries.length = 0;
    this.lastText = 0;
    this.messageLine.clear();
    this.setQuest(null);
    this.setBuildingCard("");
    this.setTip("");
  }

  renderNotices(): void {
    toggleClass(this.el, "has-notices", this.notices.current !== undefined);
    if (!this.notices.current) this.noticeKeysShown = false;
    this.noticeViews.render();
    this.refreshKeys();
  }

  openNotices(): void {
    if (!this.notices.current || this.isModalOpen()) return;
    this.noticeKeysShown = false;
    this.refreshKeys();
    this.noticeViews.openReader();
  }

  readerKey(code: string, repeat: boolean): boolean {
    return this.noticeViews.readerKey(code, repeat);
  }

  // Windows

  get modal(): ModalWindow | null {
    return this.modals.current;
  }

  openModal(html: string, frameClass = ""): ModalWindow {
    return this.modals.open(html, frameClass);
  }

  closeModal(silent = false): void {
    this.modals.close(silent);
    this.messageLine.hideOverWindow();
    this._holdFit = false;
  }

  isModalOpen(): boolean {
    return this.modals.current !== null;
  }

  fitModal(): void {
    this.modals.fit();
  }

  moveFocus(step: 1 | -1): void {
    this.modals.moveFocus(step);
  }

  back(): void {
    if (this.game.mode === "paused") this.openPause();
    else this.game.closeUI(true);
  }

  openPause(): void {
    openPause(this.host);
  }

  openSettings(): void {
    openSettings(this.host);
  }

  openKeys(back = () => this.openSettings()): void {
    openKeys(this.host, back);
  }

  openFarms(): void {
    openFarms(this.host);
  }

  openLog(): void {
    this.logWindow.open();
  }

  openChronicle(): void {
    openChronicle(this.host);
  }

  showEpilogue(): void {
    showEpilogue(this.host);
  }

  showDeath(cause: string, then: () => void): void {
    showDeath(this.host, cause, then);
  }
}
