// The buttons of one drawing of a window. Each is written together with what it does, under a key that names it from
// one drawing to the next.

import { escapeMarkup } from "../../core/text";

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
}

export class Controls {
  private readonly actions = new Map<string, () => unknown>();

  /** `key` is unique in the window, such as "sell:wheat:10". `label` is markup. */
  button(key: string, label: string, action: () => unknown, look: ButtonLook = {}): string {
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

  actionOf(key: string): (() => unknown) | undefined {
    return this.actions.get(key);
  }
}

function attribute(name: string, value: string | undefined): string {
  return value === undefined ? "" : ` ${name}="${escapeMarkup(value)}"`;
}
