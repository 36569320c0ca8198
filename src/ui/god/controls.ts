// How God Mode's controls behave, on its bar and in its panels alike.

import { toggleClass } from "../dom";

/** How many times their plain size the panels are drawn. */
export function panelZoom(): number {
  return Number(document.documentElement.style.getPropertyValue("--uig")) || 1;
}

/** Marks one of a set of buttons as the chosen one, for the eye and for a screen reader. */
export function markChosen(button: Element, chosen: boolean): void {
  toggleClass(button, "on", chosen);
  button.setAttribute("aria-pressed", String(chosen));
}

/**
 * Lets controls and the game share the keys. A control pressed with the mouse gives the focus back, so that Space
 * stops time instead of pressing it again; one reached by keyboard keeps Tab, Enter and Space.
 */
export function shareKeyboard(controls: HTMLElement): void {
  controls.addEventListener("click", ({ target, detail }) => {
    if (detail > 0 && target instanceof Element) target.closest<HTMLElement>('button, [role="button"]')?.blur();
  });
  controls.addEventListener("keydown", (event) => {
    const { key, target } = event;
    if (key === "Tab") event.stopPropagation();
    if ((key === "Enter" || key === " ") && target instanceof HTMLElement && target.matches('[role="button"]')) {
      event.preventDefault();
      if (!event.repeat) target.click();
    }
  });
}
