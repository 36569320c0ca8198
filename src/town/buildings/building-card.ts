// The card of the place that the player looks at. The first case that applies decides what it tells.

import type { Firm } from "../../api/firms";
import type { Government, Project } from "../../api/politics";
import type { SimApi } from "../../api/sim";
import { ownValue } from "../../core/json";
import { keyForCode, keyLabel } from "../../core/keys";
import { napHours } from "../../core/meeting-hours";
import { counted, formatMoney, groupedDigits, percent } from "../../core/text";
import { clockText } from "../../core/time";
import type { LotPlace, OpenAirPlace, Place } from "../../worldgen/places/places";
import { cardAside, cardEntry, cardHeading, cardParagraph, cardSubline, toned } from "./card-parts";
import { booksGrid, firmCard, headcount } from "./firm-card";
import { estateCard, homeCard } from "./home-cards";
import { isHomeOrApartment } from "./place-facts";
import { useDescription } from "./place-texts";

/**
 * Turns a place into the markup of its card by passing it through a chain of cases. Open-air
 * places, which have no door, branch off first; then the status of a lot decides, and only after
 * that the type of the building. Homes, estates and businesses are handed on to other modules,
 * while sites, closed buildings, the mine and the town hall are put together here. Nothing is
 * stored: each call reads the simulation afresh and returns a string, which is empty when there is
 * no place.
 */
const housingUses = new Set(["home", "apartment", "townhouse", "trailer"]);
const townBuiltUses = new Set(["library", "firestation", "school"]);
const billsShown = 3;

export function buildingCardHTML(sim: SimApi, place: Place | OpenAirPlace | null): string {
  if (!place) return "";
  if (!("door" in place)) return openAirCard(sim, place);
  if (place.lot) {
    const { status } = place;
    // Tested before the type, so a home that is still being built shows its site and not its
    // residents.
    if (status === "proposed" || status === "approved" || status === "building") return siteCard(sim, place);
    // Homes and apartments are let through whatever their status, and keep their own card. Any
    // other building on a lot has to be built to get past this line, so the cases below need not
    // ask about closure.
    if (status !== "built" && !isHomeOrApartment(place)) return closedCard(sim, place);
    if (place.type === "mansion") return estateCard(sim, place);
  }
  switch (place.type) {
    case "home":
    case "apartment":
      return homeCard(sim, place);
    case "farmhouse":
      return (
        cardHeading("Your farmhouse") +
        cardSubline(`Sleep in the bed after ${clockText(napHours.until)}. Indoors the air is filtered about 50%.`)
      );
    case "barn":
      return cardHeading("Your barn") + cardSubline("Hay, tools and the herd's winter shelter.");
    case "townhall":
      return townHallCard(sim.gov);
    default:
      // Also takes places that have no firm; `firmCard` then leaves out the books.
      return firmCard(sim, place);
  }
}

function openAirCard(sim: SimApi, { id, type, name }: OpenAirPlace): string {
  // There is no default, and the result must be a string, so a new open-air type needs a case of
  // its own here.
  switch (type) {
    case "mine":
      return mineCard(sim);
    case "stand":
      return (
        cardHeading("Farm stand") +
        cardSubline(
          "Harvest Market's truck buys here, minus a 10% hauling fee. Supplies by mail order from Dazediraz Feed & Seed.",
        )
      );
    case "coalpile": {
      const { coalPrice } = sim.power;
      // A price of 0 counts as unknown, like a missing one, and shows the dash.
      const price = coalPrice ? `${formatMoney(coalPrice)}/t` : "—";
      return cardHeading("Coal yard") + cardSubline(`Halvorsen's fuel. Coal price today: ${price}`);
    }
    case "project":
      return cardHeading(name) + cardSubline(projectLine(ownValue(sim.projects, id)));
  }
}

function projectLine(project: Project | undefined): string {
  // An id without a project reads the same as a project that has not begun. Of the other statuses
  // only "building" is reworded, with a progress of 0.5 shown as 50%; the rest appear as they are
  // stored.
  if (!project || project.status === "none")
    return "Empty land. A possible site if the council ever approves this project.";
  return project.status === "building" ? `Under construction · ${percent(project.progress)}` : project.status;
}

function mineCard({ mine, firms, cast }: SimApi): string {
  // May be undefined. The staff then falls back to 0 and `booksGrid` shows zeros, so the card
  // still stands. The firm's employees are used only while the mine itself counts no workers.
  const firm = firms.mine;
  const output = `Output ${Math.round(mine.outputTPD)} t/day · ${Math.round(mine.trucksPerDay)} truck trips/day`;
  return (
    cardHeading(mine.name) +
    cardSubline(`${cast.ceoPlant.name}, owner · ${mine.status}${mine.stage ? ` · pit stage ${mine.stage}/4` : ""}`) +
    cardParagraph(
      "A strip mine in the north-west forest. Its trucks run past your farm and down Main Street to the power plant.",
    ) +
    cardParagraph(`${output} · ${groupedDigits(Math.round(mine.cumTonnes))} t mined`) +
    booksGrid(["Miners", headcount(mine.workers || (firm?.employees ?? 0), mine.jobs)], firm)
  );
}

/**
 * An approved lot shares the construction line with one being built; only a proposed one is said
 * to wait. An empty builder line leaves no gap, because `cardSubline` returns nothing for it.
 */
function siteCard(sim: SimApi, { name, type, status, progress, owner }: LotPlace): string {
  return (
    cardHeading(name || "Construction site") +
    cardSubline(
      status === "proposed" ? "Proposed · waiting on a permit" : `Under construction · ${percent(progress)}`,
    ) +
    cardParagraph(useDescription(type)) +
    cardSubline(builderLine(sim, type, owner)) +
    cardAside(sim.impactLine(type))
  );
}

function builderLine({ firms }: SimApi, use: string, owner: string | null): string {
  // Housing comes before the owner, so a townhouse names its builder even if somebody owns it. In
  // the same way an owned school names its owner and not the town.
  if (housingUses.has(use)) return `Builder: ${firms.crestline?.name ?? "Crestline Homes"}`;
  if (owner) return `Owner: ${owner}`;
  return townBuiltUses.has(use) ? "Built by the town" : "";
}

/**
 * Reached with any status that is not proposed, approved, building or built. All of these except
 * "closed" are called abandoned.
 */
function closedCard(sim: SimApi, place: LotPlace): string {
  return (
    cardHeading(place.name || "Empty storefront") +
    cardSubline("", toned("bad", place.status === "closed" ? "Closed" : "Abandoned")) +
    cardParagraph(closedFirmNote(sim.firms[place.id], place))
  );
}

function closedFirmNote(firm: Firm | undefined, { status }: LotPlace): string {
  // The stored text is set in the middle of a sentence, so it must read on from "bust" and bring
  // no full stop.
  const why = firm?.closedWhy ? `It went bust ${firm.closedWhy.text}.` : "The business went under.";
  // Asked before the status, so a closed firm of the player's is never described as being sold by
  // the bank.
  if (firm?.playerOwned) return `${why} It is yours to reopen.`;
  return `${why} ${status === "closed" ? "The bank is selling it; a new company may take over the building." : "It stands empty for now."}`;
}

function townHallCard({ mayor, mayorParty, approval, budget, bills, laws }: Government): string {
  // Filtered before it is cut, so bills already decided take up no room: with five bills of which
  // the first two are settled, the other three show. An empty list joins to an empty string, which
  // brings up the aside below.
  const pending = bills
    .filter(({ status }) => status === "pending")
    .slice(0, billsShown)
    .map(({ name, voteDay, support }) =>
      cardEntry("Bill: ", name, ` · vote day ${voteDay} · support ${percent(support)}`),
    );
  const office = mayorParty === "player" ? "You are the mayor" : `Mayor ${mayor}`;
  return (
    cardHeading("Dazediraz Town Hall") +
    cardSubline(`${office} · approval ${percent(approval)} · budget ${formatMoney(budget)}`) +
    (pending.join("") || cardAside("No votes scheduled.")) +
    cardSubline(
      `${counted(laws.length, "law")} in force. Get involved: talk to the council inside, or open God Mode (${keyLabel(keyForCode("KeyG"))}).`,
    )
  );
}
