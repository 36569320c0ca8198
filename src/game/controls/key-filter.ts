// The first listener of every key: it rewrites the player's keys to the game's, so all later code reads the defaults.
import { offerKeyToCapture, remapTarget } from "../../core/keys";

export function installKeyFilter(): void {
  window.addEventListener("keydown", filterPress, { capture: true });
  // Releases are rewritten inside text fields too, or a key held on the way in would stay down.
  window.addEventListener("keyup", remap, { capture: true });
}

export function isTextField(target: EventTarget | null): boolean {
  return target instanceof HTMLElement && (target.matches("input, textarea, select") || target.isContentEditable);
}

function filterPress(event: KeyboardEvent): void {
  if (offerKeyToCapture(event.code, event.repeat)) {
    event.preventDefault();
    event.stopImmediatePropagation();
  } else if (!isTextField(event.target)) {
    remap(event);
  }
}

function remap(event: KeyboardEvent): void {
  const value = remapTarget(event.code);
  if (value) Reflect.defineProperty(event, "code", { value });
}
