// The People tab: how the residents are, where they are, their generations, and a few of their stories.

import type { FarmhandsView } from "../../../api/growth";
import type { Citizen, CitizenState, Vignette } from "../../../api/people";
import type { TownStats } from "../../../api/stats";
import type { FuneralHomeStatus, Grave, PeopleView } from "../../../api/town-life";
import { remapKeyHints } from "../../../core/keys";
import { counted, escapeMarkup } from "../../../core/text";
import { compactMoney, formatFixed, formatPercent } from "../panels/formats";
import { attempt } from "../panels/guards";
import type { PanelTab, TabView } from "../panels/panel-state";
import type { Pair } from "../panels/pieces";
import { clickableAttributes, markupSlot, mixBar, panelSection, rowsOr, textSlot } from "../panels/pieces";
import type { ThemeColour } from "../panels/tones";
import { toneAbove } from "../panels/tones";
import type { TrendRow } from "../panels/trend-rows";
import { drawTrendRows, renderTrendRows, trendRowsMarkup } from "../panels/trend-rows";

// biome-ignore format: table
const peopleRows: readonly TrendRow[] = [
  {
    key: "pop", label: "Population", tooltip: "Residents of Dazediraz.",
    // The field names the stat that the chart follows, while value formats the current figure; the
    // two should point at the same stat.
    value: ({ population }) => formatFixed(population), field: "population", chart: { color: "blue", minSpan: 4 },
  },
  {
    key: "health", label: "Average health", tooltip: "Hit by smog, heat, low oxygen and hunger.",
    // Health is a fraction, so the least span of 0.1 is ten percentage points.
    value: ({ avgHealth }) => formatPercent(avgHealth), field: "avgHealth", chart: { color: "good", minSpan: 0.1 },
  },
  {
    key: "mood", label: "Average mood", tooltip: "Jobs, prices, health, air and blackouts.",
    value: ({ avgMood }) => formatPercent(avgMood), field: "avgMood", chart: { color: "accent", minSpan: 0.1 },
  },
];

// biome-ignore format: table
const shownStates: readonly [CitizenState, string][] = [
  ["home", "At home"], ["work", "At work"], ["commuting", "On the road"], ["shopping", "Shopping"],
  ["leisure", "Out & about"], ["hospital", "In hospital"],
];

// biome-ignore format: table
const ageGroups: readonly [string, ThemeColour][] = [
  ["0–17", "blue"], ["18–39", "good"], ["40–66", "accent"], ["67–79", "warn"], ["80+", "bad"],
];

/**
 * These texts go into the page as markup, with the ampersand already written as an entity, so they
 * must not be escaped again. Each status needs an entry.
 */
const funeralHomes: Record<FuneralHomeStatus, string> = {
  open: "Mercer Funeral Home &amp; Crematory",
  building: "being built",
  none: "none yet (families go to Tarrow)",
};

/**
 * Story cards carry a citizen's id, and a click on one arrives at visitCitizen.
 */
export const peopleTab: PanelTab = {
  id: "people",
  label: "People",
  paneMarkup,
  render: renderPeople,
  // The 60 must agree with the "60 days" in the heading of the trends section.
  renderCharts: ({ pane, sim }) => drawTrendRows(pane, peopleRows, sim, 60),
  actions: { citizen: visitCitizen },
};

/**
 * Lays out empty slots without reading the sim; renderPeople fills them by the same names.
 */
function paneMarkup(): string {
  return [
    markupSlot("headline", "qmg-hstat"),
    panelSection("Trends", trendRowsMarkup(peopleRows), "60 days"),
    panelSection("Right now", markupSlot("now", "qmg-kv")),
    panelSection("Generations", markupSlot("ages") + markupSlot("generations", "qmg-kv"), "since you arrived"),
    panelSection("Funerals &amp; the cemetery", markupSlot("funerals", "qmg-kv") + textSlot("graves", "qmg-small")),
    panelSection("Floods", markupSlot("floods", "qmg-kv"), "lakeshore floodplain"),
    panelSection("Your farmhands", markupSlot("hands", "qmg-kv")),
    panelSection("Stories", markupSlot("stories"), "click to find them"),
  ].join("");
}

/**
 * Fills the slots from the town's stats, the people view, the citizens and the farmhands. The
 * "now" slot joins two lists, so where people are and how they fare share one table.
 */
function renderPeople({ pane, sim }: TabView): void {
  const { stats, people } = sim;
  pane.setPairs("headline", [
    ["Residents", formatFixed(stats.population)],
    ["Health", formatPercent(stats.avgHealth)],
    ["Mood", formatPercent(stats.avgMood)],
    ["Employed", `${stats.employed}/${stats.labor}`],
  ]);
  renderTrendRows(pane, peopleRows, sim);
  pane.setPairs("now", [...whereaboutsPairs(sim.citizens), ...hardshipPairs(stats, people)]);
  pane.setHtml("ages", ageMix(people.ages));
  pane.setPairs("generations", generationPairs(people));
  pane.setPairs("funerals", funeralPairs(people));
  pane.setText("graves", gravesLine(people.cemetery.recent));
  pane.setPairs("floods", floodPairs(people.floods));
  pane.setPairs("hands", farmhandPairs(sim.farmhands));
  // Asks for six stories. If they can't be had, an empty list is used and the rest of the tab is
  // unaffected.
  const stories = attempt(() => sim.vignettes(6)) ?? [];
  pane.setHtml("stories", rowsOr(stories.map(storyLine), "A quiet day in Dazediraz."));
}

/**
 * The id comes from the page as a string, so the citizens' ids are turned into strings to compare.
 * Someone unknown, off the map or moved away is ignored, as there is no place in town to show;
 * otherwise the citizen's own id is passed on with the position.
 */
function visitCitizen({ sim, onFocus }: TabView, id: string): void {
  const citizen = sim.citizens.find((each) => String(each.id) === id);
  if (!citizen || citizen.offmap || citizen.state === "moved_away") return;
  onFocus({ x: citizen.at[0], z: citizen.at[1], citizenId: citizen.id });
}

/**
 * Those who moved away count nowhere. A commuter off the map counts among the commuters but not
 * under a state: one resident and one commuter at work in town, plus a commuter off the map, give
 * "At work" 2 and commuters 2.
 */
function whereaboutsPairs(citizens: readonly Citizen[]): Pair[] {
  const counts = new Map<CitizenState, number>();
  let commuters = 0;
  for (const { state, commuter, offmap } of citizens) {
    if (state === "moved_away") continue;
    if (commuter) commuters++;
    // Both conditions are needed: a resident who is off the map is still counted under their
    // state.
    if (!(commuter && offmap)) counts.set(state, (counts.get(state) ?? 0) + 1);
  }
  // Rows follow shownStates, so a state nobody is in still shows 0, and a state not in that table
  // is counted but has no row.
  const states = shownStates.map(([state, label]): Pair => {
    const count = counts.get(state) ?? 0;
    return [label, String(count), state === "hospital" ? toneAbove(count, 0) : ""];
  });
  return [...states, ["Commuters from out of town", String(commuters)]];
}

function hardshipPairs(
  { unemployment, heatDeaths, smogDeaths, deathsTotal }: TownStats,
  { deaths }: PeopleView,
): Pair[] {
  // Each cause appears when its count is above zero, giving for example "12 (3 heat) (1 smog)".
  // With no causes this is an empty string, and adding it still turns the number of deaths into
  // text.
  const causes = (heatDeaths ? ` (${heatDeaths} heat)` : "") + (smogDeaths ? ` (${smogDeaths} smog)` : "");
  return [
    ["Unemployment", formatPercent(unemployment, 1), toneAbove(unemployment, 0.08)],
    ["Deaths so far", deaths + causes, toneAbove(deathsTotal, 0)],
  ];
}

/**
 * Ages and ageGroups are matched by position: the first count belongs to 0–17. A change to the
 * order or number of groups has to be made on both sides.
 */
function ageMix(ages: readonly number[]): string {
  return mixBar(
    ageGroups.map(([label, colour], group) => ({
      colour: `var(--${colour})`,
      value: ages[group],
      legend: `${label}: ${ages[group]}`,
    })),
  );
}

/**
 * The first estate is taken as the latest. With none, its row is null; with no heir, the line ends
 * after the sum. More graduates leaving than staying gives a warning, while equal numbers don't.
 */
function generationPairs({ births, deaths, stayed, left, retired, estates }: PeopleView): (Pair | null)[] {
  const latest = estates.at(0);
  const heir = latest?.heir ? ` to ${latest.heir}` : "";
  return [
    ["Born", String(births)],
    ["Died", String(deaths)],
    ["Graduates who stayed", String(stayed)],
    ["Graduates who left", String(left), left > stayed ? "warn" : ""],
    ["Retired", String(retired)],
    latest ? ["Latest estate", escapeMarkup(`${latest.name}: ${compactMoney(latest.estate)}${heir}`)] : null,
  ];
}

/**
 * The cemetery warns from 85% full: with 200 plots, from the 170th used. Before it opens, the row
 * tells an approved one from none at all. Burials out of town get a row once there is one.
 */
function funeralPairs({ funeral, cemetery }: PeopleView): (Pair | false)[] {
  const { services, burials, cremations, crypts } = funeral;
  const { status, used, plots, outOfTown } = cemetery;
  return [
    ["Funeral home", funeralHomes[funeral.status]],
    ["Services", `${services} (${burials} burials, ${cremations} cremations, ${crypts} crypts)`],
    status === "open"
      ? ["Cemetery", `${used} of ${plots} plots used`, used >= 0.85 * plots ? "warn" : ""]
      : ["Cemetery", status === "approved" ? "being laid out" : "none yet"],
    outOfTown > 0 && ["Buried out of town", String(outOfTown)],
  ];
}

/**
 * Takes the first six entries of the list as given. With no graves the line is empty, so its
 * opening words don't stand alone.
 */
function gravesLine(recent: readonly Grave[]): string {
  const graves = recent
    .slice(0, 6)
    .map(({ name, age, crypt }) => `${name} (${age})${crypt ? " in the family crypt" : ""}`);
  return graves.length > 0 ? `Recently laid to rest: ${graves.join(", ")}` : "";
}

/**
 * The word and the tone use the same limits, 0.6 and 0.3, and should be changed together. Both are
 * exclusive: 0.6 is still "elevated" and 0.3 still "low". Risk is a fraction shown out of 100, so
 * 0.45 reads "elevated (45)". The last flood has a row once there has been one.
 */
function floodPairs({ risk, count, damage, boarded, last }: PeopleView["floods"]): (Pair | null)[] {
  const word = risk > 0.6 ? "high" : risk > 0.3 ? "elevated" : "low";
  return [
    ["Flood risk today", `${word} (${formatFixed(risk * 100)})`, toneAbove(risk, 0.6, 0.3)],
    ["Floods so far", String(count)],
    ["Damage so far", compactMoney(damage)],
    ["Homes boarded up", String(boarded), toneAbove(boarded, 0)],
    last && [
      "Last flood",
      `day ${last.day}: ${counted(last.homes, "home")}, ${counted(last.firms, "business", "businesses")}`,
    ],
  ];
}

/**
 * With nobody hired, a single hint replaces the list and the payroll row is left out. The key in
 * the hint goes through remapKeyHints before the text is escaped. Skill is a fraction shown out of
 * 100: 0.6 reads 60.
 */
function farmhandPairs({ hands, payrollToday }: FarmhandsView): Pair[] {
  if (hands.length === 0) return [["None", escapeMarkup(remapKeyHints("Hire at the farm stand (F)"))]];
  const lines = hands.map(({ name, role, wage, skill }): Pair => {
    const job = role === "field" ? "field hand" : role;
    return [name, `${job} · ${compactMoney(wage)}/day · skill ${formatFixed(skill * 100)}`];
  });
  return [...lines, ["Payroll today", compactMoney(payrollToday)]];
}

/**
 * The id put on the card is the one visitCitizen looks up, so it has to be the citizen's own.
 */
function storyLine({ id, text }: Vignette): string {
  return `<div class="qmg-vig click" ${clickableAttributes("citizen", id)}>${escapeMarkup(text)}</div>`;
}
