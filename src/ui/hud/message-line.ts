// The short message in the lower middle of the screen.

import { makeElement, setIfChanged } from "../dom";

export class MessageLine {
  /** Seconds of play left: a message waits out a pause. */
  private msgTimer = 0;
  private readonly overWindow = makeElement("div", "caption window-message");
  private overWindowTimeout: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly element: HTMLElement) {
    this.overWindow.setAttribute("role", "status");
  }

  show(text: string, seconds: number): void {
    setIfChanged(this.element, "textContent", text);
    setIfChanged(this.element.style, "opacity", 1);
    this.msgTimer = seconds;
  }

  update(dt: number): void {
    if (this.msgTimer <= 0) return;
    this.msgTimer -= dt;
    if (this.msgTimer <= 0) this.clear();
  }

  clear(): void {
    this.msgTimer = 0;
    this.element.style.opacity = "0";
  }

  /**
   * Shows a message above the open window too. The line itself lies under the window, and is hidden altogether on the
   * title screen, so the news that a farm could not be saved or removed would go unseen.
   */
  showOverWindow(text: string, seconds: number): void {
    this.hideOverWindow();
    document.body.append(this.overWindow);
    this.overWindow.textContent = text;
    this.overWindowTimeout = setTimeout(() => this.hideOverWindow(), seconds * 1000);
  }

  hideOverWindow(): void {
    clearTimeout(this.overWindowTimeout);
    this.overWindow.remove();
  }
}
