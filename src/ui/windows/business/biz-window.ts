// "Your businesses": those that the player runs, those that can be bought, and the loans of those that struggle.

import type { ModalWindow } from "../../../api/hud";
import type { OwnerView } from "../../../api/ownership";
import type { BizOptions, BizTab } from "../../../api/windows";
import { escapeHtml, formatMoney } from "../../../core/text";
import { installStyle } from "../../dom";
import { closeLabelFor, openLiveWindow } from "../live-window";
import businessStyle from "./business.css";
import type { BizGame, BizState } from "./desk";
import { type Desk, turnTo } from "./desk";
import { loansTab } from "./loans-tab";
import { saleTab } from "./sale-tab";
import { yoursTab } from "./yours-tab";

/**
 * The buttons appear in this order. A further tab needs an entry here as well as in `tabBodies`,
 * and only the latter is enforced by its type.
 */
const tabs: readonly (readonly [BizTab, string])[] = [
  ["yours", "Yours"],
  ["sale", "For sale"],
  ["loans", "Loans"],
];
const tabBodies: Readonly<Record<BizTab, (desk: Desk) => string>> = { yours: yoursTab, sale: saleTab, loans: loansTab };

/** From this share of the town's workers on, the subtitle mentions it. */
const notableShare = 0.2;

export function openBizWindow(game: BizGame, state: BizState, { tab = state.tab, sel }: BizOptions = {}): ModalWindow {
  installStyle("business-style", businessStyle);
  // A given business wins over a given tab, because the selection is shown on "yours" alone. With
  // neither, the tab stays as the last opening left it, but `turnTo` still clears the old message.
  turnTo(state, sel ? { tab: "yours", sel } : { tab });
  // Written while the body is drawn and read through the `subtitle` callback, so the callback
  // gives the text of the latest body drawing and an empty one before the first.
  let subtitle = "";
  return openLiveWindow(game, {
    kind: "biz",
    prefix: "bz",
    title: "Your businesses",
    subtitle: () => subtitle,
    closeLabel: closeLabelFor("KeyB"),
    tabs,
    tab: () => state.tab,
    onTab: (chosen) => turnTo(state, { tab: chosen }),
    body(controls) {
      const view = game.sim.owner;
      const { message } = state;
      subtitle = holdings(view);
      const outcome = message
        ? `<p class="biz-message ${message.ok ? "up" : "down"}" role="status">${escapeHtml(message.text)}</p>`
        : "";
      // The outcome of the last operation goes below whichever tab is open, so the tabs only write
      // `state.message` and don't draw it.
      return tabBodies[state.tab]({ game, state, view, controls }) + outcome;
    },
  }).modal;
}

/**
 * Empty when nothing is owned. A `companyShare` of 0.25 adds "you employ 25% of the town".
 */
function holdings({ owned, earned, companyShare }: OwnerView): string {
  if (owned.length === 0) return "";
  const share = companyShare > notableShare ? ` · you employ ${Math.round(companyShare * 100)}% of the town` : "";
  return `${owned.length} owned · ${formatMoney(earned)} earned so far${share}`;
}
