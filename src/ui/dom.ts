// Small helpers over the page's elements. What is written often goes through `setIfChanged` and `toggleClass`:
// even a write of the same value can cost the page a layout.

/** A new element. `markup` is not escaped. */
export function makeElement<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  className = "",
  markup = "",
): HTMLElementTagNameMap[Tag] {
  const element = document.createElement(tag);
  if (className) element.className = className;
  if (markup) element.innerHTML = markup;
  return element;
}

/** Adds a style sheet to the page, once for each id. */
export function installStyle(id: string, css: string): void {
  if (document.getElementById(id)) return;
  const style = makeElement("style");
  style.id = id;
  style.textContent = css;
  document.head.append(style);
}

/** An element that the caller's own markup is known to hold; throws when it does not. */
export function find<Found extends HTMLElement = HTMLElement>(root: ParentNode, selector: string): Found {
  const element = root.querySelector<Found>(selector);
  if (!element) throw new Error(`The page has no element "${selector}".`);
  return element;
}

/**
 * Runs an action when the button that the selector finds is clicked, and answers the button. The second click of a double
 * click does not answer the question that the first has put there.
 */
export function onClick(
  root: ParentNode,
  selector: string,
  action: (button: HTMLButtonElement) => unknown,
): HTMLButtonElement {
  const button = find<HTMLButtonElement>(root, selector);
  button.addEventListener("click", ({ detail }) => {
    if (detail < 2 || !button.classList.contains("bad")) action(button);
  });
  return button;
}

/**
 * For what cannot be taken back, in a menu that is not drawn afresh after a press (in a live window the button has a
 * `question`): the first press only puts the question on the button, and answers false.
 */
export function pressedTwice(button: HTMLButtonElement, question: string): boolean {
  if (button.classList.contains("bad")) return true;
  button.classList.add("bad");
  button.textContent = question;
  return false;
}

/** For each target and property: the text last written, and how the page spelt it afterwards. */
const lastWrites = new WeakMap<object, Map<string, { written: string; read: string }>>();

/**
 * Writes a text property (`textContent`, `innerHTML`, a style) unless it holds that value; true when it wrote.
 * The page respells some values ("#fff" reads back as "rgb(255, 255, 255)"), so the last write is remembered too.
 */
export function setIfChanged<Property extends string>(
  target: Record<NoInfer<Property>, string | null>,
  property: Property,
  value: string | number,
): boolean {
  const written = String(value);
  const current = target[property];
  if (current === written) return false;
  let writes = lastWrites.get(target);
  const last = writes?.get(property);
  if (last?.written === written && last.read === current) return false;
  target[property] = written;
  if (!writes) {
    writes = new Map();
    lastWrites.set(target, writes);
  }
  writes.set(property, { written, read: target[property] ?? "" });
  return true;
}

const lastMarkup = new WeakMap<Element, string>();

/** Writes an element's markup unless this function last wrote the same there; true when it wrote. */
export function setMarkup(element: Element, markup: string): boolean {
  if ((lastMarkup.get(element) ?? "") === markup) return false;
  lastMarkup.set(element, markup);
  element.innerHTML = markup;
  return true;
}

/** Writes a style variable unless it holds that value. */
export function setStyleVariable(element: HTMLElement, name: `--${string}`, value: string): void {
  if (element.style.getPropertyValue(name) !== value) element.style.setProperty(name, value);
}

/** Adds or removes a class unless it is so already. */
export function toggleClass(element: Element, className: string, on: boolean): void {
  if (element.classList.contains(className) !== on) element.classList.toggle(className, on);
}

/** Shows or hides an element through its `hidden` attribute; true when that changed. */
export function setShown(element: HTMLElement, shown: boolean): boolean {
  if (element.hidden !== shown) return false;
  element.hidden = !shown;
  return true;
}
