// God Mode's two panels: the planet on the left, the town's nine tabs on the right. While they are open their texts
// follow the town four times a second and their charts once a second, for the tab that is showing alone.

import type { SimApi } from "../../api/sim";
import { find, installStyle, makeElement, setShown } from "../dom";
import { markChosen } from "./controls";
import { renderBadges } from "./panels/badges";
import { attempt, guardedPass } from "./panels/guards";
import type { FocusPlace, PanelTab, TabId, TabView } from "./panels/panel-state";
import { newPanelState } from "./panels/panel-state";
import panelStyle from "./panels/panels.css";
import { actionAttributes, textSlot } from "./panels/pieces";
import { planetMarkup, renderLeft, renderLeftCharts, renderLegend } from "./panels/planet-panel";
import { Slots } from "./panels/slots";
import { readThemeColors } from "./panels/tones";
import { chronicleTab } from "./tabs/chronicle";
import { companiesTab } from "./tabs/companies";
import { contractsTab } from "./tabs/contracts";
import { economyTab } from "./tabs/economy";
import { governmentTab } from "./tabs/government";
import { involvedTab } from "./tabs/involved";
import { newsTab } from "./tabs/news";
import { peopleTab } from "./tabs/people";
import { waterTab } from "./tabs/water";

export interface GodPanelOptions {
  root: HTMLElement;
  sim: SimApi;
  onLayerChange?(name: string | null): void;
  onFocus?(place: FocusPlace): void;
}

/** In the order of the strip. */
// biome-ignore format: table
const tabs: Readonly<Record<TabId, PanelTab>> = {
  economy: economyTab, companies: companiesTab, government: governmentTab, people: peopleTab, water: waterTab,
  contracts: contractsTab, involved: involvedTab, news: newsTab, chronicle: chronicleTab,
};
const panelTabs = Object.values(tabs);

const textSeconds = 0.25;
const chartSeconds = 1;

export function createGodPanels(options: GodPanelOptions): GodPanels {
  if (!options.root) throw new Error("createGodPanels: root element required");
  installStyle("qmg-style", panelStyle);
  return new GodPanels(options);
}

export class GodPanels {
  readonly elements: Record<"left" | "right", HTMLElement>;
  private readonly state = newPanelState();
  private readonly colours = readThemeColors();
  private readonly left: Slots;
  private readonly right: Slots;
  private readonly pages: readonly { tab: PanelTab; view: TabView }[];
  private page: GodPanels["pages"][number];

  constructor(private readonly options: GodPanelOptions) {
    const { root, sim } = options;
    const left = makePanel("left", "Planet &amp; Air", "", planetMarkup(sim));
    const right = makePanel("right", "Dazediraz", tabStrip(), "");
    this.elements = { left, right };
    this.left = new Slots(left, this.colours);
    this.right = new Slots(right, this.colours);
    const onFocus = (place: FocusPlace) => attempt(() => options.onFocus?.(place));
    this.pages = panelTabs.map((tab) => {
      const pane = makeElement("div", "qmg-pane", tab.paneMarkup(sim));
      pane.dataset.pane = tab.id;
      pane.hidden = true;
      find(right, ".qmg-body").append(pane);
      return { tab, view: { pane: new Slots(pane, this.colours), sim, state: this.state, onFocus } };
    });
    this.page = this.pages[0];
    root.append(left, right);
    this.listenTo(left);
    this.listenTo(right);
    this.hide();
  }

  get isOpen(): boolean {
    return this.state.open;
  }

  show(): void {
    if (this.isOpen) return;
    this.setOpen(true);
    Object.assign(this.colours, readThemeColors());
    this.selectTab(this.state.tab);
    this.setLayer(this.state.layer);
  }

  hide(): void {
    this.setOpen(false);
  }

  toggle(): void {
    if (this.isOpen) this.hide();
    else this.show();
  }

  destroy(): void {
    this.elements.left.remove();
    this.elements.right.remove();
  }

  /** `dt` is in real seconds. */
  update(dt: number): void {
    const { state } = this;
    if (!state.open) return;
    const step = Number.isFinite(dt) ? Math.max(0, dt) : 0.016;
    state.textAcc += step;
    state.chartAcc += step;
    if (state.textAcc >= textSeconds) {
      state.textAcc = 0;
      // A control that is held down must still be there when it is let go.
      this.renderText(this.page.view.pane.element.matches(":active"));
    }
    if (state.chartAcc >= chartSeconds) {
      state.chartAcc = 0;
      this.renderCharts();
    }
  }

  selectTab(id: string): void {
    const page = this.pages.find(({ tab }) => tab.id === id);
    if (!page) return;
    this.page = page;
    this.state.tab = page.tab.id;
    markControls(this.elements.right, ".qmg-tab", id);
    for (const other of this.pages) setShown(other.view.pane.element, other === page);
    // In a short window the whole panel scrolls, tabs and all.
    this.elements.right.scrollTop = find(this.elements.right, ".qmg-body").scrollTop = 0;
    this.renderText();
    this.renderCharts();
  }

  /** For the panel's own display: the owner is told only of the player's choice. */
  setLayer(name: string | null): void {
    this.state.layer = name || null;
    markControls(this.elements.left, ".qmg-layer", name ?? "");
    if (this.isOpen) renderLegend(this.left, this.options.sim, this.state.layer);
  }

  private setOpen(open: boolean): void {
    this.state.open = open;
    setShown(this.elements.left, open);
    setShown(this.elements.right, open);
  }

  private renderText(holdTab = false): void {
    const { tab, view } = this.page;
    guardedPass("render", () => {
      renderLeft(this.left, view.sim, this.state.layer);
      if (!holdTab) tab.render(view);
      renderBadges(this.right, view.sim, this.state);
    });
  }

  private renderCharts(): void {
    const { tab, view } = this.page;
    guardedPass("charts", () => {
      renderLeftCharts(this.left, view.sim);
      tab.renderCharts?.(view);
    });
  }

  private listenTo(panel: HTMLElement): void {
    const keepFromGame = (event: Event) => event.stopPropagation();
    panel.addEventListener("click", ({ target }) => {
      const control = target instanceof Element ? target.closest<HTMLElement>("[data-act]") : null;
      if (control) this.onPanelClick(panel, control);
    });
    panel.addEventListener("input", ({ target }) => {
      if (target instanceof HTMLInputElement && target.dataset.amt)
        this.state.amounts.set(target.dataset.amt, target.value);
    });
    panel.addEventListener("keydown", (event) => {
      if (event.key !== "Escape" && event.target instanceof HTMLInputElement) keepFromGame(event);
    });
    panel.addEventListener("wheel", keepFromGame, { passive: true });
    panel.addEventListener("mousedown", keepFromGame);
  }

  private onPanelClick(panel: HTMLElement, control: HTMLElement): void {
    const { act = "", id = "" } = control.dataset;
    switch (act) {
      case "collapse-left":
      case "collapse-right":
        control.textContent = fold(panel, "collapsed", control) ? "+" : "–";
        break;
      case "sec":
        fold(control.parentElement ?? control, "closed", control);
        break;
      case "layer":
        this.setLayer(id);
        attempt(() => this.options.onLayerChange?.(this.state.layer));
        if (id) find(panel, ".qmg-legend").scrollIntoView({ block: "nearest" });
        break;
      case "tab":
        this.selectTab(id);
        break;
      default:
        this.page.tab.actions?.[act]?.(this.page.view, id, control);
        this.renderText();
    }
  }
}

function makePanel(side: "left" | "right", title: string, tabs: string, body: string): HTMLElement {
  const head = `<div class="qmg-head"><span class="qmg-title">${title}</span>${textSlot("subtitle", "qmg-sub")}
    <button type="button" class="qmg-icon" data-act="collapse-${side}" title="Collapse" aria-expanded="true">–</button></div>`;
  return makeElement("div", `qmg qmg-${side}`, `${head}${tabs}<div class="qmg-body" data-body="${side}">${body}</div>`);
}

function tabStrip(): string {
  const buttons = panelTabs.map(
    ({ id, label }) => `<button type="button" class="qmg-tab" ${actionAttributes("tab", id)} aria-pressed="false">
      ${label}<span data-h="badge.${id}"></span></button>`,
  );
  return `<div class="qmg-tabs" role="group" aria-label="God Mode pages">${buttons.join("")}</div>`;
}

function markControls(panel: HTMLElement, selector: string, chosenId: string): void {
  for (const control of panel.querySelectorAll<HTMLElement>(selector))
    markChosen(control, control.dataset.id === chosenId);
}

/** Folds or unfolds an element; true when it is folded now. */
function fold(element: HTMLElement, className: string, control: HTMLElement): boolean {
  const folded = element.classList.toggle(className);
  control.setAttribute("aria-expanded", String(!folded));
  return folded;
}
