// The buttons and fields of one drawing of a window. Each is written together with what it does, under a key that names
// it from one drawing to the next.

import { escapeHtml, escapeMarkup } from "../../core/text";
import { styled } from "./markup";

export interface ButtonLook {
  primary?: boolean;
  disabled?: boolean;
  /** For one of a row of choices: whether it is the chosen one. */
  pressed?: boolean;
  /** In place of "btn". */
  className?: string;
  id?: string;
  /** Plain texts: the tooltip, and the name for a screen reader. */
  title?: string;
  name?: string;
  /** Plain text. For what cannot be taken back: the first press only puts this question on the button. */
  question?: string;
  /** Plain texts, where the question needs more: what is said before it, and a button that takes it back. */
  warning?: string;
  refusal?: string;
}

export class Controls {
  /** The key of what the last press asked about. The next drawing is given it, and it alone shows the question. */
  asks = "";
  private readonly actions = new Map<string, () => unknown>();
  private readonly changes = new Map<string, (value: string) => unknown>();

  constructor(private readonly asked = "") {}

  /** `key` is unique in the window, such as "sell:wheat:10". `label` is markup. */
  button(key: string, label: string, action: () => unknown, look: ButtonLook = {}): string {
    if (look.question !== undefined) return this.doubtedButton(key, label, action, look);
    const { primary, disabled, pressed, className = "btn", id, title, name } = look;
    this.actions.set(key, action);
    const attributes =
      attribute("data-key", key) +
      attribute("id", id) +
      attribute("title", title) +
      attribute("aria-label", name) +
      attribute("aria-pressed", pressed?.toString());
    return `<button class="${className}${primary ? " pri" : ""}"${attributes}${disabled ? " disabled" : ""}>${label}</button>`;
  }

  private doubtedButton(
    key: string,
    label: string,
    action: () => unknown,
    { question = "", warning, refusal, ...look }: ButtonLook,
  ): string {
    if (this.asked !== key) {
      const ask = () => {
        this.asks = key;
      };
      // With a refusal beside it, the answer is another button than this one, and the focus does not pass to it.
      return this.button(refusal ? `ask:${key}` : key, label, ask, look);
    }
    const answer = this.button(key, escapeHtml(question), action, { ...look, className: "btn bad" });
    const wayOut = refusal ? this.button(`no:${key}`, escapeHtml(refusal), () => {}) : "";
    return (warning ? styled("down", warning) : "") + answer + wayOut;
  }

  /** A list to choose from. The options' labels and `name` are plain texts. */
  list(
    key: string,
    options: readonly (readonly [value: string, label: string])[],
    chosen: string,
    choose: (value: string) => unknown,
    name: string,
  ): string {
    this.changes.set(key, choose);
    const entries = options.map(
      ([value, label]) =>
        `<option${attribute("value", value)}${value === chosen ? " selected" : ""}>${escapeHtml(label)}</option>`,
    );
    return `<select${attribute("data-key", key)}${attribute("aria-label", name)}>${entries.join("")}</select>`;
  }

  /** A figure to type. What is no number changes nothing. */
  figure(key: string, value: number, most: number, write: (value: number) => unknown, name: string): string {
    this.changes.set(key, (typed) => {
      if (typed.trim() !== "" && Number.isFinite(Number(typed))) write(Number(typed));
    });
    const attributes = attribute("data-key", key) + attribute("value", String(value)) + attribute("aria-label", name);
    return `<input type="number" min="0" max="${most}"${attributes}>`;
  }

  actionOf(key: string): (() => unknown) | undefined {
    return this.actions.get(key);
  }

  changeOf(key: string): ((value: string) => unknown) | undefined {
    return this.changes.get(key);
  }
}

function attribute(name: string, value: string | undefined): string {
  return value === undefined ? "" : ` ${name}="${escapeMarkup(value)}"`;
}
