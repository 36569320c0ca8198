// The screen that holds start-up while a save cannot be read: a list of buttons, one of which may finish it.
import { errorText, escapeHtml } from "../../core/text";
import { find, makeElement } from "../../ui/dom";

export class RecoveryScreen<Result> {
  readonly result: Promise<Result>;
  private readonly element: HTMLElement;
  private resolve: (result: Result) => void = () => {};

  constructor(subject: "farm" | "farm list", error: unknown) {
    this.element = makeElement(
      "div",
      "screen save-recovery",
      `<h1>Your save has been kept</h1>
       <p>This ${subject} could not be opened. Nothing has been replaced or deleted.</p>
       <p class="mut">You can retry, open an available saved copy, or choose another farm. Opening a saved copy first protects the original in recovery storage.</p>
       <div id="recovery-actions"></div>
       <p id="recovery-status" role="status"></p>
       <details><summary>Load details</summary><pre>${escapeHtml(errorText(error) || String(error))}</pre></details>`,
    );
    document.body.append(this.element);
    this.result = new Promise((resolve) => {
      this.resolve = resolve;
    });
  }

  set status(text: string) {
    find(this.element, "#recovery-status").textContent = text;
  }

  /** While the action runs all buttons rest; if it throws, the status line says why. */
  addAction(label: string, action: () => unknown, className = "btn"): HTMLButtonElement {
    const button = makeElement("button", className);
    button.textContent = label;
    button.addEventListener("click", async () => {
      this.setBusy(true);
      try {
        await action();
      } catch (error) {
        this.status = errorText(error) || "Recovery could not continue. Your save is still kept.";
      }
      this.setBusy(false);
    });
    return find(this.element, "#recovery-actions").appendChild(button);
  }

  finish(result: Result): void {
    this.element.remove();
    this.resolve(result);
  }

  private setBusy(busy: boolean): void {
    for (const button of this.element.querySelectorAll("button")) button.disabled = busy;
  }
}
