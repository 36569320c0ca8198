// The view through the rifle's scope. It lies under the HUD, whose messages must stay readable, and is made on first use.

import type { HudApi } from "../../api/hud";
import type { ScopeApi } from "../../api/wildlife";
import { find, installStyle, makeElement, setIfChanged, setShown } from "../dom";
import scopeStyle from "./scope.css";

/**
 * Nothing touches the page until the first show, which builds the parts. The element's visibility
 * is the only record of being scoped, so the HUD hears of changes and not of every call.
 */
export class ScopeOverlay implements ScopeApi {
  private parts: { sight: HTMLElement; status: HTMLElement } | null = null;

  constructor(private readonly hud: Pick<HudApi, "el" | "setScoped">) {}

  show(opacity: number, status: string): void {
    this.parts ??= this.build();
    if (setShown(this.parts.sight, true)) this.hud.setScoped(true);
    setIfChanged(this.parts.sight.style, "opacity", opacity.toFixed(2));
    setIfChanged(this.parts.status, "textContent", status);
  }

  hide(): void {
    if (this.parts && setShown(this.parts.sight, false)) this.hud.setScoped(false);
  }

  dispose(): void {
    // Hide while the parts still exist, or the HUD would stay scoped. A later show builds them
    // anew.
    this.hide();
    this.parts?.sight.remove();
    this.parts = null;
  }

  private build() {
    installStyle("scope-style", scopeStyle);
    const sight = makeElement("div", "", '<div id="scope-br"></div>');
    sight.id = "scope";
    // It starts hidden so that the first show also counts as a change and reaches setScoped.
    sight.hidden = true;
    this.hud.el.before(sight);
    return { sight, status: find(sight, "#scope-br") };
  }
}
