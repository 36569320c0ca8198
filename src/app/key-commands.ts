// The keys that the shell takes away from the page.
import type { EscapeNotice } from "../api/desktop";
import type { KeyInput } from "./platform/services";

export type KeyCommand =
  ({ action: "escape" } & EscapeNotice) | { action: "fullscreen"; toggle: boolean } | { action: "block-reload" };

/** Every code and key value that `classifyInput` looks at. */
export const commandKeyNames = ["Escape", "F11", "Enter", "F5", "KeyR"];

export function classifyInput({ type, code, key, alt, control, meta, repeat }: KeyInput): KeyCommand | null {
  if (type !== "keydown" && type !== "keyup") return null;
  const command = control || meta;
  if ((code === "Escape" || key === "Escape") && !alt && !command) return { action: "escape", type, repeat };
  if (code === "F11" || (code === "Enter" && alt && !command)) {
    return { action: "fullscreen", toggle: type === "keydown" && !repeat };
  }
  if (code === "F5" || (code === "KeyR" && command)) return { action: "block-reload" };
  return null;
}
