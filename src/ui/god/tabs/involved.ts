// The Get Involved tab: all that the player can do in the town's public life, and the town's answer to the last of it.

import type { CivicAction } from "../../../api/civic";
import type { Bill, Stance } from "../../../api/politics";
import { errorText, escapeMarkup } from "../../../core/text";
import { compactMoney, formatFixed, formatPercent, opinionText } from "../panels/formats";
import { attempt } from "../panels/guards";
import type { PanelState, PanelTab, TabView } from "../panels/panel-state";
import {
  actionAttributes,
  directionPill,
  keyedCard,
  markupSlot,
  messageBox,
  panelButton,
  panelSection,
  rowsOr,
  smallLine,
} from "../panels/pieces";
import type { Slots } from "../panels/slots";

/**
 * Holds the raw text of each amount field by its key, as it stood when an action was last taken
 * with it, so that a redraw can put it back.
 */
type Amounts = PanelState["amounts"];

// biome-ignore format: table
const actionGroups: readonly [CivicAction["group"], string][] = [
  ["council", "At the council"], ["petition", "Petitions"], ["community", "Community"], ["farm", "Your farm"],
  ["election", "Election"], ["mayor", "Mayor's office"],
];

/**
 * A button carries its action's id; performAction passes that id to the town and keeps the answer
 * in the state, where renderInvolved finds it for the message slot.
 */
export const involvedTab: PanelTab = {
  id: "involved",
  label: "Get Involved",
  paneMarkup: () =>
    markupSlot("headline", "qmg-hstat three") + markupSlot("message", "qmg-flash") + markupSlot("actions"),
  render: renderInvolved,
  actions: { do: performAction },
};

/**
 * The headline and message are set before the focus check, so they stay current even while the
 * player is typing. Advocacy nearer to 0 than 0.15 is neutral; beyond that, negative is green and
 * positive is growth: -0.3 reads green.
 */
function renderInvolved({ pane, sim, state }: TabView): void {
  const { money, reputation, advocacy } = sim.player;
  pane.setPairs("headline", [
    ["Money", compactMoney(money)],
    ["Reputation", `${formatFixed(reputation)}/100`],
    ["Stance", Math.abs(advocacy) < 0.15 ? "neutral" : advocacy < 0 ? "green" : "growth"],
  ]);
  pane.setHtml("message", state.lastMsg ? messageBox(state.lastMsg) : "");
  // Replacing the action list would replace the field being typed in, and its text is not in the
  // state until an action is taken. The list waits until the focus moves away.
  if (amountFields(pane).some((field) => field === document.activeElement)) return;

  // If the list can't be had, the tab goes on with no actions.
  const offered = attempt(() => sim.actions.list()) ?? [];
  // The order of actionGroups is the order on the page. An action without a group is placed under
  // Community.
  const sections = actionGroups.map(([group, heading]) => {
    const actions = offered.filter((action) => (action.group ?? "community") === group);
    const body =
      group === "council"
        ? councilCards(actions, sim.gov.bills, state.amounts)
        : actions.map((action) => actionRow(action, state.amounts)).join("");
    // An empty body stays an empty string, so a group with no actions gets no heading.
    return body && `<div data-key="${group}">${panelSection(heading, body)}</div>`;
  });
  pane.setHtml("actions", rowsOr(sections, "Nothing to do right now."));
}

/** Whatever was typed goes to the town, which bounds it. */
function performAction({ pane, sim, state }: TabView, id: string): void {
  // Both sides of a campaign share one amount field, so the side is cut from the id: "fund:b7:for"
  // becomes "fund:b7". This relies on a bill's id having no colon in it.
  const key = id.startsWith("fund:") ? id.split(":", 2).join(":") : id;
  const field = amountFields(pane).find(({ dataset }) => dataset.amt === key);
  // Saved before the call, so the amount survives even if the action throws.
  if (field) state.amounts.set(key, field.value);
  try {
    // An action without a field gets undefined as its amount, not 0. An empty field does give 0.
    state.lastMsg = sim.actions.do(id, field && Number(field.value));
  } catch (error) {
    // A thrown error takes the same shape as a refusal, so it reaches the player through the
    // message slot.
    state.lastMsg = { ok: false, message: errorText(error) };
  }
}

function amountFields(pane: Slots): HTMLInputElement[] {
  return [...pane.element.querySelectorAll<HTMLInputElement>("input[data-amt]")];
}

/**
 * Several actions can concern one bill, so the ids are reduced to one each, in order of first
 * appearance, and each makes one card. If the bill isn't found, the card falls back to the id as
 * its name and "?" for the day.
 */
function councilCards(actions: readonly CivicAction[], bills: readonly Bill[], amounts: Amounts): string {
  const cards = [...new Set(actions.map(({ billId }) => billId))].map((billId = "") => {
    // A bill that was just decided stays in the list for some days, and may share its id with one tabled anew.
    const bill = bills.findLast(({ id }) => id === billId);
    const own = actions.filter((action) => action.billId === billId);
    const pill = directionPill(bill?.dir ?? 0, `vote day ${bill?.voteDay ?? "?"}`);
    const standing = `Council support ${formatPercent(bill?.support)} · public ${opinionText(bill?.opinion ?? 0)}`;
    return keyedCard(billId, bill?.name ?? billId, pill, smallLine(standing) + councilControls(billId, own, amounts));
  });
  return cards.join("");
}

/**
 * An action is found by the start of its id and its stance. The amount field's key must match what
 * performAction cuts from a funding id.
 */
function councilControls(billId: string, actions: readonly CivicAction[], amounts: Amounts): string {
  const actionFor = (prefix: string, side: Stance) =>
    actions.find(({ id, stance }) => id.startsWith(prefix) && stance === side);
  const sides = (prefix: string) =>
    sideButton(actionFor(prefix, "for"), "For") + sideButton(actionFor(prefix, "against"), "Against");
  // One refusal line serves both speaking buttons, taken from the "for" side so that the reason
  // isn't printed twice.
  const speech = actionFor("speak:", "for");
  return `<div class="qmg-act"><span>Speak at the meeting</span><span class="c">${sides("speak:")}</span>${refusalLine(speech)}</div>
    <div class="qmg-act"><span>Fund a campaign $</span>
    <span class="c">${amountField(`fund:${billId}`, "Fund a campaign", 25, 100, amounts)}${sides("fund:")}</span></div>`;
}

/**
 * No action, no button. The tooltip prefers the reason and falls back to the description when the
 * reason is missing or empty.
 */
function sideButton(action: CivicAction | undefined, label: string): string {
  return action ? actionButton(action, label, `title="${escapeMarkup(action.reason || action.desc)}"`) : "";
}

/**
 * Actions that take an amount get a field and "Give"; the others show their cost, or "Go" when
 * free. A minimum of 0 or none at all becomes 1.
 */
function actionRow(action: CivicAction, amounts: Amounts): string {
  const { id, label, cost, minArg, defaultArg } = action;
  const controls =
    action.argType === "amount"
      ? amountField(id, label, minArg || 1, defaultArg, amounts) + actionButton(action, "Give")
      : actionButton(action, cost > 0 ? `$${cost}` : "Go");
  return `<div class="qmg-act" data-key="${escapeMarkup(id)}"><span class="t">${escapeMarkup(label)}</span>
    <span class="c">${controls}</span><div class="d">${escapeMarkup(action.desc)}</div>${refusalLine(action)}</div>`;
}

/**
 * The id travels in the button's attributes to performAction. An unavailable action keeps its
 * button, but disabled.
 */
function actionButton({ id, available }: CivicAction, label: string, attributes = ""): string {
  return panelButton(
    label,
    available ? "primary" : "",
    `${actionAttributes("do", id)} ${attributes}${available ? "" : " disabled"}`,
  );
}

/**
 * A reason alone is not enough: an action that is available shows no refusal.
 */
function refusalLine(action: CivicAction | undefined): string {
  return action?.reason && !action.available ? `<div class="why">${escapeMarkup(action.reason)}</div>` : "";
}

/**
 * The saved text comes first, then the usual amount, then nothing. A saved empty string counts as
 * saved, so a field the player cleared stays empty.
 */
function amountField(key: string, label: string, least: number, usual: number | undefined, amounts: Amounts): string {
  return `<input type="number" min="${least}" step="25" data-amt="${escapeMarkup(key)}" aria-label="${escapeMarkup(label)}"
    value="${escapeMarkup(amounts.get(key) ?? String(usual ?? ""))}">`;
}
