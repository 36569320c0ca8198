// Writes a window's markup anew without the player losing their place: scroll, focus and typed values stay.
// A control or a list is known again by its `data-key` or, without one, its `id`.

import { patchMarkup } from "../patch-markup";

const controlSelector = "button, input, select, textarea, summary";
const keyedSelector = "[data-key], [id]";
const perchClass = "focus-perch";

type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

/** With `patch`, the elements that stay the same are kept. */
export function redrawKeepingPlace(root: HTMLElement, markup: string, patch = false): void {
  const { scrollTop } = root;
  const scrolled = keyed<HTMLElement, number>(root, "[data-scroll]", (list) => list.scrollTop);
  const typed = keyed<Field, string | undefined>(root, "input, select, textarea", typedValue);
  const unfolded = keyed<HTMLDetailsElement, boolean>(root, "details", (details) => details.open);
  const focus = focusWithin(root);

  if (patch) patchMarkup(root, markup);
  else root.innerHTML = markup;

  const elements = keyed<HTMLElement, HTMLElement>(root, keyedSelector, (element) => element);
  for (const field of root.querySelectorAll<Field>("input, select, textarea")) {
    const value = typed.get(keyOf(field));
    if (value !== undefined) field.value = value;
    // One that was typed into before no longer follows its markup by itself.
    else if (!(field instanceof HTMLSelectElement)) field.value = field.defaultValue;
  }
  for (const details of root.querySelectorAll("details")) details.open = unfolded.get(keyOf(details)) ?? details.open;
  for (const [key, top] of scrolled) {
    const list = elements.get(key);
    if (list && top > 0) list.scrollTop = top;
  }
  if (focus) restoreFocus(root, elements.get(focus.key), focus.position);
  if (scrollTop > 0) root.scrollTop = scrollTop;
}

function keyOf(element: HTMLElement): string {
  return element.dataset.key ?? element.id;
}

function keyed<Found extends HTMLElement, Value>(
  root: HTMLElement,
  selector: string,
  read: (element: Found) => Value,
): Map<string, Value> {
  const values = new Map<string, Value>();
  for (const element of root.querySelectorAll<Found>(selector)) {
    if (keyOf(element)) values.set(keyOf(element), read(element));
  }
  return values;
}

/** A field that the player has left alone takes the new markup's value. */
function typedValue(field: Field): string | undefined {
  return field instanceof HTMLSelectElement || field.value !== field.defaultValue ? field.value : undefined;
}

function focusWithin(root: HTMLElement): { key: string; position: number } | null {
  const focused = document.activeElement;
  if (!(focused instanceof HTMLElement) || focused === root || !root.contains(focused)) return null;
  const position = [...root.querySelectorAll(`${controlSelector}, .${perchClass}`)].indexOf(focused);
  return { key: keyOf(focused), position };
}

/**
 * When the control is gone or disabled, the focus rests on what holds its place: Tab goes on from there, and one more
 * press of Space does not sell the next row's goods.
 */
function restoreFocus(root: HTMLElement, same: HTMLElement | undefined, position: number): void {
  if (same && !same.matches(":disabled")) return same.focus({ preventScroll: true });
  const controls = [...root.querySelectorAll(controlSelector)];
  const perch = (same ?? controls.at(position) ?? controls.at(-1))?.parentElement ?? root;
  perch.tabIndex = 0;
  if (perch !== root) perch.classList.add(perchClass);
  perch.focus({ preventScroll: true });
}
