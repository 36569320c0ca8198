// The rows of dials by which an open business is run.

import type { Firm } from "../../../api/firms";
import type { OwnedBusiness, OwnerDials, WageLevel } from "../../../api/ownership";
import type { SimApi } from "../../../api/sim";
import { escapeHtml, formatMoney } from "../../../core/text";
import { bold, choices, note } from "../markup";
import { chipLook, type Desk, runOperation } from "./desk";
import type { DialOption } from "./dial-options";
import { dialOptions } from "./dial-options";

/** The business whose dials are drawn. */
interface Panel {
  desk: Desk;
  business: OwnedBusiness;
}

/**
 * Used only to show the pay; the choice itself goes to the sim as a word. The help texts in
 * `dialOptions.wage` state the same shares (15% less, 20% more), so the two must change together.
 */
const wageFactors: Readonly<Record<WageLevel, number>> = { low: 0.85, fair: 1, generous: 1.2 };
const newspaperId = "es_n1";
/**
 * Caps the press targets only; the rivals of an undercutting business are all shown.
 */
const mostTargets = 14;

/**
 * Builds the rows from top to bottom. A row that does not apply is an empty string and vanishes in
 * the join, so the order of the array is the order on screen.
 */
export function dialRows(desk: Desk, business: OwnedBusiness): string {
  const panel = { desk, business };
  const { dials, rivals, special } = business;
  // Undercutting needs somebody to aim at, so a business without rivals is not offered it.
  const strategies = dialOptions.strategy.filter(([value]) => value !== "undercut" || rivals.length > 0);
  // The wage before the dial's factor is applied: at 100 a day, "low" shows 85 and "generous" 120.
  const pay = note(`${formatMoney(business.wage * wageFactors[dials.wage])}/day each`);
  // Both dials keep their values in this combination; the player is only told that it brings
  // nobody in.
  const noTakers = dials.hire === "rivals" && dials.wage === "low" ? " Nobody leaves a job for low pay." : "";
  // The special dial comes with value and chip pairs and a separate table of help. They are joined
  // into the triples that `dialRow` takes, with a blank help where the table has none.
  const specials = special?.opts.map(([value, chip]): DialOption => [value, chip, special.help[value] ?? ""]) ?? [];
  return `<div class="biz-dials">${[
    dialRow(panel, "Strategy", "strategy", strategies),
    targetRow(panel),
    dials.strategy === "undercut" ? "" : dialRow(panel, "Prices", "price", dialOptions.price),
    dialRow(panel, "Wages", "wage", dialOptions.wage, { beside: pay }),
    positionsRow(panel),
    dialRow(panel, "Hiring", "hire", dialOptions.hire, { moreHelp: noTakers }),
    dialRow(panel, "Your cut", "cut", dialOptions.cut),
    special ? dialRow(panel, special.label, "special", specials) : "",
  ].join("")}</div>`;
}

function dialRow(
  panel: Panel,
  label: string,
  dial: keyof OwnerDials,
  options: readonly DialOption[],
  { beside = "", moreHelp = "" } = {},
): string {
  // The help shown is that of the current setting. A value that is not among the options gives no
  // help and leaves every chip unpressed.
  const help = options.find(([value]) => value === panel.business.dials[dial])?.[2] ?? "";
  return row(label, [...options.map(([value, text]) => chip(panel, dial, value, text)), beside], help + moreHelp);
}

function targetRow(panel: Panel): string {
  const { dials, special, rivals } = panel.business;
  // Two settings need a target: the undercut strategy, and a newsroom whose special dial is on
  // "attack". Where both hold, the undercut decides the list and the help. The chosen firm goes
  // into the "rival" dial in either case.
  const undercuts = dials.strategy === "undercut";
  if (!undercuts && !(special?.key === "newsroom" && dials.special === "attack")) return "";
  const chips = (undercuts ? rivals : pressTargets(panel.desk.game.sim)).map(({ id, name }) =>
    chip(panel, "rival", id, name),
  );
  return row("Target", chips, undercuts ? "Their customers are the ones you go after." : "The paper goes after them.");
}

/**
 * Named, open firms that the player doesn't own, without civic ones and the firm under
 * `newspaperId`. The cut to `mostTargets` comes after the filters, so that excluded firms take up
 * no places.
 */
function pressTargets({ firms }: SimApi): Firm[] {
  return Object.values(firms)
    .filter((firm) => firm !== undefined)
    .filter(
      ({ id, name, kind, closed, playerOwned }) =>
        name && !closed && !playerOwned && kind !== "civic" && id !== newspaperId,
    )
    .slice(0, mostTargets);
}

function positionsRow(panel: Panel): string {
  const { dials, target, jobs, employees, maxPositions } = panel.business;
  // `dials.staff` is either the word "auto" or a number. On "auto" the stepper shows the manager's
  // target and counts from it: with a target of 5, a press on "+" sends 6, which also ends "auto".
  const headcount = dials.staff === "auto" ? target : dials.staff;
  const step = (change: number, sign: string, name: string) =>
    panel.desk.controls.button(`staff:${change}`, sign, () => turnDial(panel, "staff", headcount + change), { name });
  const stepper = `<span>${step(-1, "−", "Fewer positions")}<span class="stepped">${headcount}</span>${step(1, "+", "More positions")}</span>`;
  const staffing = note(`${employees} on staff now · room for ${maxPositions}`);
  // Worded by comparison with `jobs`: with 4 jobs, a headcount of 6 counts as extra hands, while 4
  // or fewer gets the other text.
  const byHand =
    headcount > jobs
      ? "Extra hands: faster service, more wages."
      : "You set the headcount. Extra staff are let go a few at a time.";
  const help = dials.staff === "auto" ? "Your manager hires for the customers you have." : byHand;
  return row("Positions", [stepper, chip(panel, "staff", "auto", "Auto"), staffing], help);
}

/**
 * The key joins dial and value, as in "price:low", because several dials share values such as
 * "low" and "fair" and a key must be unique in the window.
 */
function chip(panel: Panel, dial: keyof OwnerDials, value: string, text: string): string {
  const look = chipLook(panel.business.dials[dial] === value);
  return panel.desk.controls.button(`${dial}:${value}`, escapeHtml(text), () => turnDial(panel, dial, value), look);
}

/**
 * Every dial goes through here. No success text is passed, so a change that works clears the
 * message and plays no coin; a refused one leaves its reason in `state.message`. The click sounds
 * in both cases.
 */
function turnDial({ desk, business }: Panel, dial: keyof OwnerDials, value: string | number): void {
  runOperation(desk, "dial", { id: business.id, dial, value });
  desk.game.audio.play("click");
}

function row(label: string, parts: readonly string[], help: string): string {
  return `${bold(label)}<div>${choices(parts)}${note(help)}</div>`;
}
