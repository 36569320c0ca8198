// The card of a business: who runs it, what it does, how busy it is, what it gives off, and its books.

import type { Firm } from "../../api/firms";
import type { SimApi } from "../../api/sim";
import { keyForCode, keyLabel } from "../../core/keys";
import { counted, formatMoney, percent } from "../../core/text";
import { hasTrait } from "../../core/valley/business-traits";
import type { Place } from "../../worldgen/places/places";
import type { CardFigure } from "./card-parts";
import { cardAside, cardGrid, cardHeading, cardParagraph, cardSubline, toned } from "./card-parts";
import type { FirmLeader } from "./place-texts";
import { firmLeaders, useDescription } from "./place-texts";

/**
 * Builds the card of a business from its firm, the fixed texts about its leader and the figures of
 * the simulation. A place without a firm gets only its name and what it does. Otherwise the
 * helpers below each supply one line and return an empty string when they have nothing to say,
 * which the card parts turn into no markup at all. The impact line is looked up by type for a
 * place on a lot and by id for any other. `booksGrid` and `headcount` also serve the mine's card.
 */
export function firmCard(sim: SimApi, place: Place): string {
  const leader = firmLeaders.get(place.id);
  const does = cardParagraph(
    leader?.does.replace("(F)", `(${keyLabel(keyForCode("KeyF"))})`) ?? useDescription(place.type),
  );
  const firm = sim.firms[place.id];
  if (!firm) return cardHeading(place.name) + does + cardSubline(place.district === "shores" ? "Dazediraz Shores" : "");

  const status =
    firm.status === "ok" ? toned("good", "operating") : toned(firm.status === "bankrupt" ? "bad" : "warn", firm.status);
  return (
    cardHeading(firm.name || place.name) +
    cardSubline(whoLine(firm, leader), status) +
    does +
    cardParagraph(detailLine(sim, place, firm)) +
    cardParagraph(emissionsLine(firm)) +
    cardAside(sim.impactLine(place.lot ? place.type : place.id)) +
    booksGrid(["Staff", headcount(firm.employees, firm.jobs)], firm)
  );
}

export function booksGrid(staff: CardFigure, firm: Firm | undefined): string {
  // The zeros stand in for a missing firm, and a profit of 0 is toned as good.
  const { cash = 0, debt = 0, profit = 0 } = firm ?? {};
  return cardGrid([
    staff,
    ["Cash", formatMoney(cash)],
    ["Debt", formatMoney(debt)],
    ["Profit (day)", toned(profit >= 0 ? "good" : "bad", formatMoney(profit))],
  ]);
}

/**
 * Without any jobs the slash is dropped: 4 of 6 reads "4 / 6", but 4 of 0 just "4".
 */
export function headcount(employees: number, jobs: number): string {
  return jobs ? `${employees} / ${jobs}` : String(employees);
}

function whoLine({ id, kind, ceo }: Firm, leader: FirmLeader | undefined): string {
  // A firm with a fixed leader shows that name even if its `ceo` differs. The two ids here are the
  // exception: their current `ceo` comes first, and the fixed name is used only if there is none.
  // The title is the leader's in either case.
  const chiefMayChange = !leader || id === "powerplant" || id === "datacenter";
  const name = (chiefMayChange && ceo) || leader?.who;
  return name ? `${name}, ${leader?.title ?? (kind === "civic" ? "Head" : "Owner")} · ` : "";
}

function detailLine(sim: SimApi, { id, type }: Place, firm: Firm): string {
  const { round } = Math;
  const { output, outputUnit, powerDemandMW, util } = firm;
  // The ids come before the traits and the plain output, so a firm named here never reaches the
  // general lines below.
  switch (id) {
    case "powerplant":
      return `Coal output ${round(sim.power.coalMW)} MW · town demand ${round(sim.power.demandMW)} MW · lake ${round(sim.hydro.lakePct)}%`;
    case "datacenter":
      return `Power draw ${round(powerDemandMW)} MW · servers ${percent(util)} busy`;
    case "factory":
      return `Output ${round(output)} ${outputUnit}/day · power ${round(powerDemandMW)} MW`;
    case "lumbermill":
      return sawmillLine(sim);
    case "westridge": {
      const { stage, outputTPD, tailings, leak } = sim.westridge;
      return `Pit stage ${stage}/4 · ${round(outputTPD)} t ore/day · tailings pond ${percent(tailings)} full${leak ? " · SPILL" : ""}`;
    }
    case "lumen":
      return `Assembly line ${percent(util)} busy · power ${powerDemandMW.toFixed(1)} MW · ${sim.ai.pcs} computers in Dazediraz homes`;
    case "restaurant":
      return `${round(output)} meals yesterday`;
  }
  // Before the plain output, which nearly every business has.
  if (hasTrait(type, "beds")) {
    // These figures are those of all tourism, not of this firm, so every business with beds shows
    // the same line unless its id was caught above.
    const { visitors, overnight, beds, beachF, parkF } = sim.tourism;
    return `${round(visitors)} visitors/day in the valley · ${round(overnight)}/${round(beds)} beds taken · beach ${percent(beachF)} · park ${percent(parkF)}`;
  }
  if (hasTrait(type, "sea")) {
    const { fish, quality, closedBeach } = sim.sea;
    return `Sea fish stock ${percent(fish)} · bay water ${percent(quality)}${closedBeach ? " · BEACH CLOSED" : ""}`;
  }
  // The other public buildings count in pupils, too, but have none.
  if (!output || (outputUnit === "pupils" && type !== "school")) return "";
  // The singular is made by cutting a final "s", so "meals" gives "meal"; a unit without one
  // serves as both. The test above lets any output but 0 through, so 0.4 is shown as 0.
  return `${counted(round(output), outputUnit.replace(/s$/, ""), outputUnit)} yesterday`;
}

function sawmillLine({ logging, heating }: SimApi): string {
  const { perDay, forestLeft, lumberIndex = 1 } = logging;
  // Firewood is mentioned only above a need of 0.2, not at it, and not at all if there is no
  // heating record.
  const firewood = heating && heating.need > 0.2 ? ` · firewood for ${counted(heating.woodHomes, "home")}` : "";
  return `Cutting ${counted(Math.round(perDay), "tree")}/day · ~${Math.round(forestLeft)} left in the concession · lumber index ${lumberIndex.toFixed(2)}${firewood}`;
}

function emissionsLine({ emissions: { co2, aqi } }: Firm): string {
  // A zero stays a zero through `&&` and is then filtered out: with a `co2` of 0 and an `aqi` of
  // 2.5 the line is "Emissions: smoke 2.5". With both at 0 there is no line.
  const parts = [co2 && `CO₂ ${co2.toFixed(1)}`, aqi && `smoke ${aqi.toFixed(1)}`].filter(Boolean);
  return parts.length > 0 ? `Emissions: ${parts.join(" · ")}` : "";
}
