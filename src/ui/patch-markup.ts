// Brings an element's children into line with new markup by changing only what differs, so that the focus, a selected
// text and the scroll position outlast a refresh, and a long list is not laid out all over again. A child is known again
// by its `data-key`, or else by its place.

export function patchMarkup(element: Element, markup: string): void {
  const template = document.createElement("template");
  template.innerHTML = markup;
  patchChildren(element, template.content);
}

function patchChildren(parent: Node, source: Node): void {
  const wanted = [...source.childNodes];
  const kept = keepWanted(parent, wanted);
  let next = parent.firstChild;
  for (const model of wanted) {
    const key = keyOf(model);
    const match = key === null ? (next && isAlike(next, model) ? next : undefined) : kept.get(key);
    if (key !== null) kept.delete(key);
    if (!match) {
      parent.insertBefore(model, next);
      continue;
    }
    if (match === next) next = match.nextSibling;
    else if (!match.contains(document.activeElement)) parent.insertBefore(match, next);
    else {
      // Moving it would take its focus, so those before it step aside instead.
      removeBetween(next, match);
      next = match.nextSibling;
    }
    patchNode(match, model);
  }
  removeBetween(next, null);
}

/** Removes the keyed children that are no longer wanted, and answers the others by their keys. */
function keepWanted(parent: Node, wanted: readonly Node[]): Map<string, ChildNode> {
  const keys = new Set(wanted.map(keyOf));
  const kept = new Map<string, ChildNode>();
  for (const child of [...parent.childNodes]) {
    const key = keyOf(child);
    if (key === null) continue;
    if (keys.has(key)) kept.set(key, child);
    else child.remove();
  }
  return kept;
}

function patchNode(node: Node, model: Node): void {
  if (node.isEqualNode(model)) return;
  if (!(node instanceof Element && model instanceof Element)) {
    node.nodeValue = model.nodeValue;
    return;
  }
  for (const name of node.getAttributeNames()) if (!model.hasAttribute(name)) node.removeAttribute(name);
  for (const { name, value } of model.attributes) if (node.getAttribute(name) !== value) node.setAttribute(name, value);
  patchChildren(node, model);
}

function keyOf(node: Node): string | null {
  return node instanceof Element ? node.getAttribute("data-key") : null;
}

function isAlike(node: Node, model: Node): boolean {
  return node.nodeName === model.nodeName && keyOf(node) === null;
}

function removeBetween(first: ChildNode | null, end: ChildNode | null): void {
  for (let node = first; node && node !== end; ) {
    const following: ChildNode | null = node.nextSibling;
    node.remove();
    node = following;
  }
}
