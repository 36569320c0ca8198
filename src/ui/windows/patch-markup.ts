// Brings an element's content into line with new markup by changing only what differs. A long list of which little
// changes is then not styled and laid out all over again.

export function patchMarkup(root: HTMLElement, markup: string): void {
  const wanted = document.createElement("template");
  wanted.innerHTML = markup;
  patchChildren(root, wanted.content);
}

function patchChildren(shown: ParentNode, wanted: ParentNode): void {
  const present = [...shown.childNodes];
  const nodes = [...wanted.childNodes];
  for (const surplus of present.slice(nodes.length)) surplus.remove();
  for (const [at, node] of nodes.entries()) {
    if (at < present.length) patchNode(present[at], node);
    else shown.append(node);
  }
}

function patchNode(shown: ChildNode, wanted: ChildNode): void {
  if (shown.isEqualNode(wanted)) return;
  if (!(shown instanceof Element && wanted instanceof Element && shown.tagName === wanted.tagName)) {
    shown.replaceWith(wanted);
    return;
  }
  for (const name of shown.getAttributeNames()) if (!wanted.hasAttribute(name)) shown.removeAttribute(name);
  for (const { name, value } of wanted.attributes)
    if (shown.getAttribute(name) !== value) shown.setAttribute(name, value);
  patchChildren(shown, wanted);
}
