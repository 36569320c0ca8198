// "Yours": the list of the player's businesses, and beside it the figures and the fate of the selected one.

import type { LegacyLine, OwnedBusiness } from "../../../api/ownership";
import { escapeHtml, formatMoney } from "../../../core/text";
import { bold, bySign, choices, heading, note, paragraph } from "../markup";
import { type Desk, dailyProfit, runOperation, turnTo } from "./desk";
import { dialRows } from "./dials";

/**
 * Applies only when there are businesses to list. With none, the record is shown in full below the
 * introduction.
 */
const recordLinesBesideList = 4;

const introduction = `<p>You don't own any businesses yet.</p>
  <p>Ask an owner <b>"Would you sell?"</b> when you talk to them. Struggling ones sell cheap, debts and all.</p>
  <p>When a business goes under, <b>Dazediraz Savings</b> sells it (see For sale), and you get first bid. Buy it and its laid-off staff come back first.</p>
  <p>You can also buy an empty building and choose what opens there.</p>`;

export function yoursTab(desk: Desk): string {
  const { owned, legacy } = desk.view;
  // The remembered id may belong to a business that has been sold, or be null; the first one owned
  // then takes its place. With none owned there is no selection, and the introduction is shown.
  const selected = owned.find(({ id }) => id === desk.state.sel) ?? owned.at(0);
  if (!selected) return introduction + recordLines(legacy);
  // Written back so that the state names the business actually drawn, even after the fallback.
  desk.state.sel = selected.id;
  const list = owned.map((business) => listEntry(desk, business, business === selected));
  return `<div class="biz-columns">
    <div>${list.join("")}${recordLines(legacy.slice(-recordLinesBesideList))}</div>
    <div>${detail(desk, selected)}</div>
  </div>`;
}

function recordLines(lines: readonly LegacyLine[]): string {
  return lines.length > 0 ? heading("Your record") + lines.map(({ text }) => paragraph(text, "desc")).join("") : "";
}

function listEntry({ state, controls }: Desk, business: OwnedBusiness, selected: boolean): string {
  const { id, name, light, closed, profit7, employees, offer } = business;
  const standing = closed ? "closed" : `${dailyProfit(profit7)} · ${employees} staff`;
  const label = `<i class="biz-light ${light}"></i>${bold(name)}<span class="desc">${standing}${offer ? " · offer!" : ""}</span>`;
  // Only `sel` is passed, so the tab stays as it is, and `turnTo` clears the message about the
  // business shown before.
  return controls.button(`select:${id}`, label, () => turnTo(state, { sel: id }), {
    className: "biz-entry",
    pressed: selected,
  });
}

function detail(desk: Desk, business: OwnedBusiness): string {
  const { id, name, closed, mgr, boughtDay, boughtFor, reopenPrice } = business;
  const runBy = closed ? "Closed" : `Run by ${mgr || "your manager"}`;
  const head = heading(name) + note(`${runBy} · bought day ${boughtDay} for ${formatMoney(boughtFor)}`);
  // A closed business gets only its heading and the way to reopen it. Returning here keeps the
  // dials, any offer and the closing button for open ones.
  if (closed) {
    const reopen = () => runOperation(desk, "reopen", { id }, () => "Open again.");
    const button = desk.controls.button(`reopen:${id}`, "Reopen it", reopen, { primary: true });
    const cost = note(`Staff it again and open the doors. Costs ${formatMoney(reopenPrice)} to restock.`);
    return head + paragraph("The doors are locked. The building is still yours.") + choices([button, cost]);
  }
  const word = business.note && paragraph(`"${business.note}"`, "biz-note");
  return (
    head + word + keyFigures(business) + dialRows(desk, business) + offerCard(desk, business) + foot(desk, business)
  );
}

/**
 * The bank loan is left out when it is zero, and the sparkline is empty for too short a history,
 * so the row varies in length.
 */
function keyFigures({ profit7, cash, debt, loan, paidOut, history }: OwnedBusiness): string {
  const figure = (label: string, value: string) => `<div>${note(label)}<b>${value}</b></div>`;
  return `<div class="biz-figures">${[
    figure("Profit a day", bySign(profit7, formatMoney(profit7))),
    figure("Cash", formatMoney(cash)),
    figure("Debt", formatMoney(debt)),
    loan ? figure("Owed to the bank", formatMoney(loan)) : "",
    figure("Paid to you", formatMoney(paidOut)),
    sparklineSvg(history),
  ].join("")}</div>`;
}

function offerCard(desk: Desk, { id, name, offer, loan }: OwnedBusiness): string {
  if (!offer) return "";
  const { controls } = desk;
  // Warns that the loan is settled from the price, so that the offer isn't taken for what the
  // player will receive.
  const bankShare = loan ? ` The bank's ${formatMoney(loan)} comes out of it.` : "";
  // Plain text, with the names of buyer and business in it. It is escaped once as a whole where it
  // is placed, so no markup may be added here.
  const terms = `${offer.buyer} offers ${formatMoney(offer.price)} for ${name} (until day ${offer.until}).${bankShare}`;
  // Reports the `net` that the operation returns, and not `offer.price`, since the two can differ
  // by the bank's share.
  const accept = () => runOperation(desk, "acceptOffer", { id }, ({ net }) => `Sold. ${formatMoney(net)} is yours.`);
  return `<div class="contract"><div class="grow">${escapeHtml(terms)}</div>
    ${controls.button(`accept:${id}`, "Sell", accept, { primary: true })}
    ${controls.button(`decline:${id}`, "No thanks", () => runOperation(desk, "declineOffer", { id }))}
  </div>`;
}

/**
 * Closing takes two presses. The warning, with the number of jobs lost, appears only once the
 * question is asked, and the refusal stands beside it as a button of its own.
 */
function foot(desk: Desk, { id, name, employees }: OwnedBusiness): string {
  const close = () => runOperation(desk, "close", { id }, () => "Closed.");
  const jobs = employees === 1 ? "1 person loses their job." : `${employees} people lose their jobs.`;
  // Tied to this one id; other businesses close without the extra sentence.
  const hunger = id === "supermarket" ? " In two days the town goes hungry." : "";
  const button = desk.controls.button(`close:${id}`, "Close for good…", close, {
    warning: `Close ${name} for good? ${jobs}${hunger}`,
    question: "Yes, close it",
    refusal: "Keep it open",
  });
  return choices([button]);
}

/** The daily profits of four weeks, against a dashed line at zero. */
function sparklineSvg(profits: readonly number[]): string {
  const values = profits.slice(-28);
  // One point makes no line, and the horizontal step below would divide by zero.
  if (values.length < 2) return "";
  // Zero is always within the range, so the dashed line stays inside the picture even if every day
  // made a profit.
  const low = Math.min(0, ...values);
  // At least 1, which keeps the range from being zero when all the profits are zero or the same
  // loss.
  const high = Math.max(1, ...values);
  // SVG counts downwards, so the lowest value lands at 32 and the highest at 2, which leaves room
  // for the stroke in a height of 34. With a range from -10 to 30, zero lies at 32 - 10 / 40 * 30
  // = 24.5.
  const height = (value: number) => (32 - ((value - low) / (high - low)) * 30).toFixed(1);
  // Spreads the points over the full width whatever their number: five values stand 50 apart, from
  // 0 to 200.
  const points = values.map((value, at) => `${((at / (values.length - 1)) * 200).toFixed(1)},${height(value)}`);
  return `<svg width="200" height="34" aria-hidden="true">
    <line x1="0" x2="200" y1="${height(0)}" y2="${height(0)}" stroke="var(--control-border)" stroke-dasharray="3"/>
    <polyline points="${points.join(" ")}" fill="none" stroke="var(--accent)" stroke-width="1.6"/>
  </svg>`;
}
