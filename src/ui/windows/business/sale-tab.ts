// "For sale": what the bank has foreclosed on, empty buildings to fit out, and owners who might listen to an offer.

import type { BankSale, EmptyBuilding, Refit, Reopening, SaleLead } from "../../../api/ownership";
import { escapeHtml, formatMoney } from "../../../core/text";
import { bold, choices, figures, heading, note, paragraph, table } from "../markup";
import { chipLook, type Desk, dailyProfit, offerLine, runOperation } from "./desk";

/**
 * Limits the table of owners; foreclosed businesses and empty buildings are all shown.
 */
const leadsShown = 8;

/**
 * Each section falls back to a sentence when its list is empty, since joining no entries gives an
 * empty string.
 */
export function saleTab(desk: Desk): string {
  const { sales, buildings, leads } = desk.view;
  return (
    heading("Businesses the bank is selling") +
    (sales.map((sale) => bankSale(desk, sale)).join("") ||
      paragraph("Nothing right now. When a business goes under, it shows up here and you get first bid.", "mut")) +
    heading("Empty buildings") +
    (buildings.map((building) => emptyBuilding(desk, building)).join("") ||
      paragraph("No empty shops or plants right now.", "mut")) +
    heading("Owners who might sell") +
    leadsTable(leads)
  );
}

function bankSale(desk: Desk, { id, name, laidOff, creditor, debt, big, price }: BankSale): string {
  // Facts that don't apply turn into falsy values, which the filter drops before joining. With 6
  // laid off, no debt and a big business, the line reads "6 laid-off staff would come back first ·
  // a big one".
  const facts = [
    laidOff > 0 ? `${laidOff} laid-off staff would come back first` : "Went under",
    creditor && "you held its loan: half price",
    debt > 0 && `${formatMoney(debt)} of old debt`,
    big && "a big one",
  ];
  const buy = () => {
    const success = ({ rehired }: Reopening) =>
      `It's yours and open again.${rehired > 0 ? ` ${rehired} of the old staff are back.` : ""}`;
    // Moves to the new business by assigning the state directly. `turnTo` would set the message to
    // null and so wipe the success text that `runOperation` has just written. After a failure the
    // tab stays, with the reason shown.
    if (runOperation(desk, "buyBank", { id }, success)) Object.assign(desk.state, { tab: "yours", sel: id });
  };
  const button = desk.controls.button(`buy:${id}`, "Buy and reopen", buy, { primary: true });
  return offerLine(name, note(facts.filter(Boolean).join(" · ")), bold(formatMoney(price)) + button);
}

function emptyBuilding(desk: Desk, building: EmptyBuilding): string {
  const { lot, name, yours, status, prevUse, price, options } = building;
  const { controls, state } = desk;
  const past = note(
    `${yours ? "Yours · " : ""}${status === "abandoned" ? "Boarded up" : "Closed"}${prevUse ? ` · was a ${prevUse}` : ""}`,
  );
  // The player's pick for this lot comes first, then the option with the same use as before, then
  // the first one. A pick that is no longer offered matches nothing and falls through to the other
  // two.
  const chosen =
    options.find(({ use }) => use === state.pick.get(lot)) ?? options.find(({ same }) => same) ?? options.at(0);
  // With no options there is nothing to price or buy, so the building is listed with its past
  // alone.
  if (!chosen) return offerLine(name, past, "");

  // A chip only notes the use in `state.pick`; the town is not asked until the main button is
  // pressed. Uses that are too large for the town stay visible but disabled.
  const chips = options.map(({ use, label, tooSmall }) =>
    controls.button(
      `pick:${lot}:${use}`,
      escapeHtml(label + (tooSmall ? " (town too small)" : "")),
      () => state.pick.set(lot, use),
      {
        ...chipLook(use === chosen.use),
        disabled: tooSmall,
        title: tooSmall ? "Dazediraz is too small for that yet" : undefined,
      },
    ),
  );
  // Starts with a full stop and ends without one, because the help sentence below adds the last:
  // "opens in about 5 days. A new plant needs …".
  const permit = chosen.permit ? ". A new plant needs the council's permit; the money is held until the vote" : "";
  const help = `${chosen.same ? "Fresh paint and stock" : "A refit"}: opens in about ${chosen.days} days${permit}.`;
  const refit = () => runOperation(desk, "refit", { lot, use: chosen.use }, refitText);
  // Can be disabled even though its chip can't be pressed, as the fallback above may settle on an
  // option that is too small a town's match.
  const button = controls.button(`refit:${lot}`, chosen.permit ? "Ask the council" : "Buy and open", refit, {
    primary: true,
    disabled: chosen.tooSmall,
  });
  // The price covers the building and the fitting out together: 800 for the lot and 300 for the
  // chosen use show as 1,100. Picking another use therefore changes it.
  return offerLine(name, past + choices(chips) + note(help), bold(formatMoney(price + chosen.cost)) + button);
}

/**
 * Reads the operation's result, not the option on screen, to tell a purchase from a request that
 * waits for the vote.
 */
function refitText(refit: Refit): string {
  return refit.permit
    ? "The council will vote on it. If they say no, you get the money back."
    : `Bought. It opens in about ${refit.days} days.`;
}

/**
 * The rows have no buttons: the table only points to owners, and the player makes the offer by
 * talking to them.
 */
function leadsTable(leads: readonly SaleLead[]): string {
  if (leads.length === 0)
    return paragraph("Everyone is doing fine. Owners of struggling businesses sell cheaper.", "mut");
  const rows = leads
    .slice(0, leadsShown)
    .map(({ name, owner, profit7, debt }) => [
      bold(name),
      escapeHtml(owner),
      dailyProfit(profit7),
      debt > 0 ? `${formatMoney(debt)} debt` : "no debt",
    ]);
  return (
    table(["Business", "Owner", figures("Profit"), figures("Debt")], rows) +
    paragraph('These are struggling. Go and ask the owner "Would you sell?"', "desc")
  );
}
