// The cards of houses, apartment buildings and the two estates: who lives there, and how they are doing.

import type { StayActivity } from "../../api/civic";
import type { HomeInfo } from "../../api/growth";
import type { HouseSale } from "../../api/local-economy";
import type { Citizen } from "../../api/people";
import type { SimApi } from "../../api/sim";
import { keyForCode, keyLabel } from "../../core/keys";
import { meanOf, totalOf } from "../../core/math";
import { counted, escapeHtml, formatMoney } from "../../core/text";
import type { Place } from "../../worldgen/places/places";
import type { CardFigure } from "./card-parts";
import { cardAside, cardEntry, cardGrid, cardHeading, cardParagraph, cardSubline, meterBar, toned } from "./card-parts";
import { estateOf, estateTitle, homeSignName, localBuyer, residentsByHome } from "./place-facts";
import { useDescription } from "./place-texts";

const stayWords: Readonly<Record<StayActivity, string>> = {
  home: "at home",
  work: "at the office",
  dinner: "at the Copper Kettle",
  hall: "at the town hall",
  file: "at the town hall",
};
const moveWords = { car: "out in the car", run: "out running", walk: "on foot" };

export function homeCard(sim: SimApi, place: Place): string {
  const residents = residentsByHome(sim).get(place.id) ?? [];
  const flats = place.type === "apartment";
  const title = cardHeading(homeSignName(place, residents));
  if (residents.length === 0)
    return title + cardSubline(`Empty ${flats ? "building" : "house"}. The last residents moved away.`);

  const size = flats ? counted(residents.length, "resident") : counted(residents.length, "person", "people");
  const atHome = residents.filter((citizen) => isHomeAt(citizen, place)).length;
  const answer =
    atHome > 0 ? `${atHome} home now · knock (${keyLabel(keyForCode("KeyE"))}) at the door` : "nobody home";
  const named = residents.slice(0, flats ? 7 : 6);
  const unnamed = residents.length - named.length;
  return (
    title +
    cardSubline(`${size} · ${answer}`) +
    named.map((citizen) => residentLine(sim, citizen, ` · ${citizenStatusLine(citizen, place)}`)).join("") +
    (unnamed > 0 ? cardAside(`…and ${unnamed} more`) : "") +
    householdGrid(sim, place, residents)
  );
}

function householdGrid(sim: SimApi, { id, type }: Place, residents: readonly Citizen[]): string {
  const adults = residents.filter(({ age }) => age >= 18);
  const house = type === "home" ? sim.homeInfo(id) : null;
  const home = sim.homes[id];
  const bill = home?.heatBill ? ` · ${formatMoney(home.heatBill)}/day` : "";
  return cardGrid([
    ["Mood", meterBar(meanOf(residents.map(({ mood }) => mood)))],
    ["Health", meterBar(meanOf(residents.map(({ health }) => health)))],
    ["Savings", formatMoney(totalOf(adults.map(({ savings }) => savings)))],
    ...(house ? houseFigures(house) : []),
    home !== undefined && ["Heating", (home.heat === "wood" ? "wood stove" : "electric") + bill],
  ]);
}

function houseFigures({ value, mortgage, loan, income }: HomeInfo): (CardFigure | false)[] {
  return [
    ["House value", formatMoney(value)],
    ["Mortgage", mortgage > 0 ? formatMoney(mortgage) : "paid off"],
    loan > 0 && ["Bank loan", toned("bad", formatMoney(loan))],
    ["Income", `${formatMoney(income)}/day`],
  ];
}

export function estateCard(sim: SimApi, place: Place): string {
  const estate = estateOf(sim, place);
  const title = estateTitle(place, estate);
  const description = cardParagraph(useDescription("mansion"));
  const villain = sim.villains.list.find(({ key, gone }) => key === estate?.villain && !gone);
  if (villain) {
    const plan = sim.villains.planSegmentAt(villain, sim.time.totalHours);
    const where = !plan ? stayWords.home : plan.k === "stay" ? stayWords[plan.act] : moveWords[plan.k];
    return cardHeading(place.name || title) + cardSubline(`Home of ${villain.name} · ${where}`) + description;
  }
  const residents = residentsByHome(sim).get(place.id) ?? [];
  const occupied = residents.some((citizen) => isHomeAt(citizen, place));
  const lines = residents.slice(0, 5).map((citizen) => residentLine(sim, citizen));
  return cardHeading(title) + cardSubline(tenure(estate, occupied)) + description + lines.join("");
}

function tenure(estate: HouseSale | null, occupied: boolean): string {
  if (estate?.status === "forsale") return `For sale · ${formatMoney(estate.price)}`;
  const buyer = localBuyer(estate);
  if (buyer) return `Home of the ${buyer} family${occupied ? " · someone is home" : ""}`;
  return estate ? "A holiday home, owned by a family from the city" : "Nearly finished";
}

function residentLine(sim: SimApi, citizen: Citizen, tail = ""): string {
  return cardEntry("", citizen.name, `, ${citizen.age} · ${jobLine(sim, citizen)}${tail}`);
}

function jobLine(sim: SimApi, { age, role, workId, employer }: Citizen): string {
  if (age < 18) return "student";
  if (workId)
    return escapeHtml(`${role || "works"} at ${employer ?? sim.firms[workId]?.name ?? sim.locationLabel(workId)}`);
  return age >= 67 ? "retired" : toned("bad", "out of work");
}

function citizenStatusLine(citizen: Citizen, place: Place): string {
  const { state, activity } = citizen;
  if (state === "hospital") return toned("bad", "in hospital");
  if (isHomeAt(citizen, place)) return toned("good", "home");
  if (state === "commuting") return "on the road";
  if (state === "work") return "at work";
  if (activity === "protest") return toned("warn", "protesting");
  return state === "leisure" ? "out" : state;
}

function isHomeAt({ state, locationId }: Citizen, { id }: Place): boolean {
  return state === "home" && locationId === id;
}
