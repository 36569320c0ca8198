// The Contracts tab: the farm's contracts, the offers, and what became of the last ones.

import type { FarmContract } from "../../../api/market";
import { abandonFine } from "../../../core/abandon-fine";
import { clamp01 } from "../../../core/math";
import { escapeMarkup, formatQty } from "../../../core/text";
import { compactMoney, formatFixed, formatPercent } from "../panels/formats";
import type { PanelTab, TabView } from "../panels/panel-state";
import {
  actionAttributes,
  boldText,
  descriptionLine,
  fillBar,
  keyedCard,
  markupSlot,
  panelButton,
  panelSection,
  rowsOr,
  smallLine,
  spreadLine,
  statusPill,
  textSlot,
  tinted,
} from "../panels/pieces";

/**
 * Draws four slots from `sim.contracts` on each render: a headline, a card for each active or
 * offered contract, and a line for each recent outcome. Both kinds of card share one builder and
 * differ in their foot, which holds either progress or an offer. The foot's button carries an
 * action name and the contract's id, which lead back to the handlers in `actions`; these ask the
 * sim to make the change, and a later render shows it.
 */
export const contractsTab: PanelTab = {
  id: "contracts",
  label: "Contracts",
  paneMarkup: () =>
    textSlot("head", "qmg-small") +
    panelSection("Active", markupSlot("active")) +
    panelSection("Available", markupSlot("available")) +
    panelSection("Recent", markupSlot("recent")),
  render: renderContracts,
  actions: { accept: acceptOffer, abandon: ({ sim }, id) => sim.contracts.abandon(id) },
};

function renderContracts({ pane, sim: { contracts, player, time } }: TabView): void {
  const { active, available, history } = contracts;
  // The array's identity tells the two kinds of card apart, so `cards` must be given `active`
  // itself and not a copy of it.
  const cards = (list: readonly FarmContract[]) =>
    list.map((contract) => contractCard(contract, list === active, time.day));
  pane.setText(
    "head",
    `Money ${compactMoney(player.money)} · reputation ${formatFixed(player.reputation)} · ${active.length}/4 active. ` +
      "Progress is tracked automatically from sales, planting and your herd.",
  );
  pane.setHtml("active", rowsOr(cards(active), "No active contracts."));
  pane.setHtml("available", rowsOr(cards(available), "No offers right now. New ones appear each morning."));
  // The last six outcomes are copied before being reversed, so the sim's history keeps its order.
  pane.setHtml("recent", rowsOr(history.slice(-6).reverse().map(outcomeLine), "Nothing yet."));
}

/**
 * A refusal is both kept in `state.lastMsg` and flashed on the pane, while a success clears the
 * earlier message.
 */
function acceptOffer({ pane, sim, state }: TabView, id: string): void {
  const result = sim.contracts.accept(id);
  state.lastMsg = result.ok ? null : { ok: false, message: result.reason };
  if (!result.ok) pane.flashFail(result.reason);
}

/**
 * With a deadline on day 12, day 10 shows "(2d)" in the muted tone, and days 11 and 12 show "(1d)"
 * and "(0d)" in the bad tone. From day 13 the count is negative, so the brackets go but the bad
 * tone stays.
 */
function contractCard(contract: FarmContract, isActive: boolean, today: number): string {
  const { reward, penalty, deadlineDay } = contract;
  const daysLeft = deadlineDay - today;
  const terms = spreadLine(
    `Reward ${boldText(compactMoney(reward), "good")} · penalty ${tinted("bad", compactMoney(penalty))}`,
    tinted(daysLeft <= 1 ? "bad" : "mut", `due day ${deadlineDay}${daysLeft >= 0 ? ` (${daysLeft}d)` : ""}`),
  );
  const sponsor = statusPill(contract.sponsorId === "gov" ? "neutral" : "growth", contract.sponsor);
  const foot = isActive ? progressLines(contract) : offerLine(contract);
  return keyedCard(contract.id, contract.title, sponsor, descriptionLine(contract.desc) + terms + foot);
}

function offerLine({ id, expiresDay }: FarmContract): string {
  return spreadLine(
    smallLine(`offer ends day ${expiresDay}`),
    panelButton("Accept", "primary", actionAttributes("accept", id)),
  );
}

/**
 * A requirement of zero gives no progress rather than a division by zero. The share is clamped but
 * the count is not: 12 of 10 reads "12/10" beside a full bar.
 */
function progressLines({ id, kind, progress, required, penalty, maxCows }: FarmContract): string {
  const done = required ? clamp01(progress / required) : 0;
  // The contract's kind picks the unit, so a new kind needs an entry here.
  const counted = {
    deliver: "delivered",
    plant_trees: "trees",
    reduce_herd: `days at ≤ ${maxCows} cows`,
    no_burn: "days",
  };
  // The button quotes the fine that `abandonFine` derives from the penalty, not the penalty
  // itself.
  const abandon = `Abandon (−${compactMoney(abandonFine(penalty))})`;
  return (
    spreadLine(`${formatQty(progress)}/${required} ${counted[kind]}`, formatPercent(done)) +
    fillBar(done, "good") +
    spreadLine("", panelButton(abandon, "danger", actionAttributes("abandon", id)))
  );
}

/**
 * Any status other than completed is shown in the bad tone and without the reward.
 */
function outcomeLine({ title, status, reward }: FarmContract): string {
  const outcome = status === "completed" ? tinted("good", `${status} +${compactMoney(reward)}`) : tinted("bad", status);
  return spreadLine(escapeMarkup(title), outcome);
}
