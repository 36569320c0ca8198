// The Government tab: the mayor, the paper, laws and public works, the budget and the council.

import type { LedgerView } from "../../../api/news";
import type {
  BillOutcome,
  BudgetReport,
  Councillor,
  Government,
  Law,
  Project,
  ProjectStatus,
} from "../../../api/politics";
import { counted, escapeMarkup } from "../../../core/text";
import { compactMoney, formatFixed, formatPercent, largestFirst } from "../panels/formats";
import type { PanelTab, TabView } from "../panels/panel-state";
import type { Pair } from "../panels/pieces";
import {
  boldText,
  chartSlot,
  clickableAttributes,
  fillBar,
  leaningBar,
  markupSlot,
  panelSection,
  rowsOr,
  spreadLine,
  statusPill,
  textSlot,
  tinted,
} from "../panels/pieces";
import type { Tone } from "../panels/tones";
import { goodOrBad, toneBelow } from "../panels/tones";
import { billCards } from "./government-bills";
import { electionLine, raceDayText, raceMarkup } from "./government-race";
import { policyMix } from "./power-mix";

// biome-ignore format: table
const projectTones: Partial<Record<ProjectStatus, Tone>> = {
  built: "good", building: "warn", rejected: "bad", approved: "blue", proposed: "blue",
};

/**
 * The focus action reads back the x and z that projectCard wrote as data attributes. Attributes
 * hold strings, hence the conversion to numbers before onFocus.
 */
export const governmentTab: PanelTab = {
  id: "government",
  label: "Government",
  paneMarkup,
  render: renderGovernment,
  // The scale is fixed from 0 to 1, so the line's height means the same from one drawing to the
  // next and the 0.5 reference sits midway. The last 60 entries are drawn.
  renderCharts: ({ pane, sim }) =>
    pane.drawChart("approval", sim.gov.approvalHist.slice(-60), { min: 0, max: 1, ref: 0.5 }),
  actions: { focus: ({ onFocus }, _id, { dataset }) => onFocus({ x: Number(dataset.x), z: Number(dataset.z) }) },
};

/**
 * Nothing here depends on the sim: the slots start empty and renderGovernment fills them by the
 * same names.
 */
function paneMarkup(): string {
  return [
    `<div class="qmg-card"><div class="qmg-cardh">${textSlot("mayor", "qmg-cardt")}${markupSlot("party")}</div>
      ${markupSlot("figures", "qmg-grid3")}${chartSlot("approval", "qmg-chart")}${textSlot("election", "qmg-small")}</div>`,
    panelSection("The race for mayor", markupSlot("race"), textSlot("raceDay")),
    panelSection("The Dazediraz Ledger", markupSlot("ledger", "qmg-kv")),
    panelSection("Bills before the council", markupSlot("bills")),
    panelSection("Laws in force", markupSlot("laws")),
    panelSection("Projects", markupSlot("projects")),
    panelSection("Budget", markupSlot("budget", "qmg-kv totalled"), "yesterday"),
    panelSection("Energy policy", markupSlot("energy")),
    panelSection("Council", markupSlot("council"), "green ◂ ▸ growth"),
    panelSection("Recent votes", markupSlot("votes")),
  ].join("");
}

/**
 * Fills the slots from one reading of the sim. The day is read once, so the laws' terms and the
 * election countdown are reckoned from the same day.
 */
function renderGovernment({ pane, sim }: TabView): void {
  const { gov, campaign } = sim;
  const today = sim.time.day;
  const laws = gov.laws.map((law) => lawLine(law, today));
  const policy = spreadLine(boldText(gov.energyPolicy), `${formatPercent(sim.stats.renewableShare)} renewable now`);
  // The party value "player" marks the player as mayor; the mayor's name is then not used.
  pane.setText("mayor", gov.mayorParty === "player" ? "You are the mayor" : `Mayor ${gov.mayor}`);
  pane.setHtml("party", statusPill(gov.mayorParty));
  pane.setPairs("figures", townFigures(gov));
  pane.setText("election", electionLine(gov, today));
  pane.setText("raceDay", raceDayText(campaign));
  pane.setHtml("race", raceMarkup(campaign, gov.nextElectionDay));
  pane.setPairs("ledger", ledgerPairs(sim.ledger));
  pane.setHtml("bills", billCards(gov.bills));
  pane.setHtml("laws", rowsOr(laws, "No special laws in force."));
  pane.setHtml("projects", Object.values(sim.projects).map(projectCard).join(""));
  pane.setPairs("budget", budgetPairs(gov.lastBudget));
  pane.setHtml("energy", policy + policyMix(sim.power));
  pane.setHtml("council", gov.council.map(councillorLine).join(""));
  // The history grows at its end, so the last six are taken and turned round to put the newest
  // first. The slice is already a copy, so reversing it leaves the sim's history alone.
  pane.setHtml("votes", rowsOr(gov.billHistory.slice(-6).reverse().map(voteLine), "No votes yet."));
}

/**
 * Approval has three bands: above 0.55 is good, from 0.4 to 0.55 is plain, and below 0.4 the tone
 * comes from toneBelow. A carbon tax of 0 reads "none".
 */
function townFigures({ approval, budget, debt, taxRate, carbonTax, businessTax }: Government): Pair[] {
  return [
    ["Approval", formatPercent(approval), approval > 0.55 ? "good" : toneBelow(approval, 0.4)],
    ["Budget", compactMoney(budget), toneBelow(budget, 0)],
    ["Debt", compactMoney(debt)],
    ["Income tax", formatPercent(taxRate)],
    ["Carbon tax", carbonTax ? `$${carbonTax}/t` : "none"],
    ["Business tax", formatPercent(businessTax)],
  ];
}

/**
 * Until the paper is running, a single status row replaces all the others. After that, rows that
 * don't apply are passed as false or null: the buried stories appear when the paper is not
 * independent, and the endorsement once there is one. A missing owner shows as a dash.
 */
function ledgerPairs(ledger: LedgerView): (Pair | false | null)[] {
  const { status, independent, trust, endorsed } = ledger;
  if (status === "none") return [["Status", "No newspaper yet (news from KMBK radio)"]];
  if (status === "building") return [["Status", "Being built on the east strip"]];
  return [
    ["Owner", escapeMarkup(ledger.owner ?? "–"), independent ? "" : "warn"],
    ["Editor", escapeMarkup(ledger.editor)],
    ["Subscribers", formatFixed(ledger.subscribers)],
    ["Reader trust", formatPercent(trust), toneBelow(trust, 0.45)],
    !independent && ["Stories buried / softened", `${ledger.buried} / ${ledger.softened}`, "bad"],
    endorsed ? ["Last endorsement", escapeMarkup(endorsed)] : null,
  ];
}

/**
 * A law without an expiry day shows when it began. One with an expiry counts down: expiring on day
 * 40, it has 3 days left on day 37, and the count stops at 0.
 */
function lawLine({ name, desc, since, expires }: Law, today: number): string {
  const term = expires ? `${counted(Math.max(0, expires - today), "day")} left` : `since day ${since}`;
  return spreadLine(`<span title="${escapeMarkup(desc)}">${escapeMarkup(name)}</span>`, tinted("mut", term));
}

/**
 * The percentage and the bar appear during building; at any other stage the status word stands
 * alone. The card's data attributes carry the site for the tab's focus action.
 */
function projectCard({ id, label, status, progress, site: [x, z] }: Project): string {
  const building = status === "building";
  // The table of tones is partial, so a status missing from it gives undefined and falls to the
  // faint style below.
  const tone = projectTones[status];
  const stage = tone
    ? tinted(tone, building ? `${status} ${formatPercent(progress)}` : status)
    : `<span class="qmg-faint">${status}</span>`;
  return `<div class="qmg-card click slim" ${clickableAttributes("focus", id)} data-x="${x}" data-z="${z}">
    ${spreadLine(escapeMarkup(label), stage)}${building ? fillBar(progress, "accent") : ""}</div>`;
}

/**
 * Both lists go largest first and drop amounts that are not above 0. The sign is therefore added
 * by hand: spending of 500 is held as a positive number and shown with a minus.
 */
function budgetPairs({ revenue, spending, balance }: BudgetReport): Pair[] {
  const lines = (amounts: Record<string, number>, sign: string, tone: Tone) =>
    largestFirst(amounts)
      .filter(([, dollars]) => dollars > 0)
      .map(([name, dollars]): Pair => [name, sign + compactMoney(dollars), tone]);
  // The balance is taken from the report, not added up from the rows, so the dropped amounts don't
  // affect it. Zero counts as good.
  const total: Pair = ["Balance", compactMoney(balance), goodOrBad(balance >= 0)];
  return [...lines(revenue, "+", "good"), ...lines(spending, "−", "bad"), total];
}

/**
 * The bar's two tones are the ones partyColours gives to growth and green, in line with the
 * heading that names those two ends.
 */
function councillorLine({ name, leaning, isPlayer }: Councillor): string {
  const who = isPlayer ? '<b class="you">You</b>' : `<span>${escapeMarkup(name)}</span>`;
  return `<div class="qmg-seat">${who}${leaningBar(leaning, "warn", "good")}</div>`;
}

/**
 * The votes against are derived from a council of seven: 5 in favour reads "5-2". Any status but
 * "passed" gets the bad tone.
 */
function voteLine({ name, status, votesFor, day }: BillOutcome): string {
  const outcome = `${status} ${votesFor}-${7 - votesFor} · d${day}`;
  return spreadLine(escapeMarkup(name), tinted(goodOrBad(status === "passed"), outcome));
}
