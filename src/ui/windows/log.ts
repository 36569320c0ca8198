// The Messages window: the log, sifted by four tabs. It follows the log while it is open.

import type { LogEntry } from "../../api/hud";
import { keyForCode, keyLabel } from "../../core/keys";
import { escapeHtml } from "../../core/text";
import { find, onClick, setMarkup } from "../dom";
import { openWindowKind } from "../hud/modals";
import type { WindowHost } from "../hud-game";
import type { MessageLog } from "../message-log";
import { categoryColour, categoryLine } from "../theme";

interface LogTab {
  kind: LogEntry["kind"] | "all";
  label: string;
  /** Shown in place of an empty list. */
  empty: string;
}

const logTabs: readonly LogTab[] = [
  { kind: "all", label: "Everything", empty: "Nothing yet." },
  { kind: "msg", label: "Messages and tips", empty: "Nothing yet." },
  { kind: "news", label: "News", empty: "News from town shows up here." },
  { kind: "catch", label: "Your catches", empty: "Fish you land show up here." },
];

export class LogWindow {
  /** Kept from one opening to the next. */
  private logTab = logTabs[0];

  constructor(
    private readonly host: WindowHost,
    private readonly log: MessageLog,
  ) {}

  open(): void {
    const { hud, game } = this.host;
    const tabs = logTabs.map(({ kind, label }) => `<button class="tab" data-tab="${kind}">${label}</button>`);
    const modal = hud.openModal(
      `<header>
        <h2>Messages</h2><span class="mut" id="lg-count"></span><span class="sp"></span>
        <button class="btn" id="lg-x">Close (${escapeHtml(keyLabel(keyForCode("KeyN")))} / Esc)</button>
      </header>
      <div class="tabs">${tabs.join("")}</div>
      <div class="body" tabindex="0"></div>`,
      "log-modal",
    );
    modal.dataset.kind = "log";
    onClick(modal, "#lg-x", () => game.closeUI());
    for (const tab of logTabs) {
      onClick(modal, `[data-tab="${tab.kind}"]`, () => {
        this.logTab = tab;
        this.draw();
      });
    }
    this.draw();
  }

  /** Does nothing while the window is not open. */
  draw(): void {
    const { modal } = this.host.hud;
    if (!modal || openWindowKind(this.host.hud) !== "log") return;
    const { kind, empty } = this.logTab;
    for (const tab of modal.querySelectorAll<HTMLElement>(".tab")) {
      tab.classList.toggle("on", tab.dataset.tab === kind);
      tab.setAttribute("aria-pressed", String(tab.dataset.tab === kind));
    }
    find(modal, "#lg-count").textContent = `${this.log.entries.length} kept, newest first`;
    const rows = this.log.entries.filter((entry) => kind === "all" || entry.kind === kind).map(logRow);
    setMarkup(find(modal, ".body"), rows.join("") || `<p class="mut">${empty}</p>`);
  }
}

function logRow(entry: LogEntry): string {
  return `<div class="news log-row"><span class="desc">${escapeHtml(entry.when ?? "")}</span><div>${entryMarkup(entry)}</div></div>`;
}

function entryMarkup({ kind, text, head = "", cat = "news", sev = 0, n = 1 }: LogEntry): string {
  const repeats = n > 1 ? ` <span class="mut">×${n}</span>` : "";
  if (kind === "msg") return escapeHtml(text) + repeats;
  const story = `<b>${escapeHtml(head)}</b>${repeats}${text ? `<div class="log-text">${escapeHtml(text)}</div>` : ""}`;
  if (kind === "catch") return story;
  const colour = sev >= 3 ? "var(--bad)" : categoryColour(cat);
  return `<div class="c" style="color:${colour}">${escapeHtml(categoryLine(cat, sev))}</div>${story}`;
}
