// The screen that stands while a valley is made.
import { escapeHtml } from "../../core/text";
import { find, makeElement, onClick } from "../../ui/dom";
import { nextTurn } from "../time/next-turn";

/** Reports how far the work is (0 to 1), and resolves once the screen has had its chance to paint. */
export type Progress = (fraction: number, text?: string) => Promise<void>;

/** A hidden page gets no animation frames, and must still finish loading. */
const longestPaintWaitMs = 50;
/** Waiting for a frame is time lost, so a report that only moves the bar waits no more often than this. */
const barIntervalMs = 100;

export class LoadingScreen {
  private readonly element = makeElement(
    "div",
    "screen loading",
    `<h1>QUENMARL</h1><div class="lbar" id="lbar"><div class="lb" id="lb"></div></div>
     <div class="lm mut" id="lm" role="status"></div>`,
  );
  private readonly track = find(this.element, "#lbar");
  private readonly bar = find(this.element, "#lb");
  private readonly line = find(this.element, "#lm");
  private paintedAt = 0;

  constructor() {
    this.prepare();
    document.body.append(this.element);
  }

  /** What stands there first, and again after other words. */
  prepare(): void {
    this.track.hidden = false;
    this.line.textContent = "Preparing…";
  }

  readonly progress: Progress = async (fraction, text) => {
    this.bar.style.width = `${Math.round(fraction * 100)}%`;
    if (text && text !== this.line.textContent) {
      this.line.textContent = text;
      // For the browser's profiler and the benchmark.
      performance.mark(text);
    } else if (performance.now() - this.paintedAt < barIntervalMs) {
      return;
    }
    await nextPaint();
    this.paintedAt = performance.now();
  };

  /** Words alone, when nothing is being made. */
  say(text: string): void {
    this.track.hidden = true;
    this.line.textContent = text;
  }

  fail(message: string): void {
    this.line.innerHTML = `<span class="down">${escapeHtml(message)}</span>`;
  }

  offerReload(): void {
    this.element.insertAdjacentHTML("beforeend", '<button class="btn pri" id="l-reload">Reload the page</button>');
    onClick(this.element, "#l-reload", () => location.reload()).focus();
  }

  remove(): void {
    this.element.remove();
  }
}

export function nextPaint(): Promise<void> {
  // The turn lets the page hear that it is shown again.
  if (document.hidden) return nextTurn();
  return new Promise((resolve) => {
    requestAnimationFrame(() => resolve());
    setTimeout(resolve, longestPaintWaitMs);
  });
}
