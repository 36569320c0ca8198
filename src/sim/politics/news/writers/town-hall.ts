// Stories of the town's government: its public works, its laws, its debts and its elections.

import { capitalize, counted, moneyText, percent } from "../../../../core/text";
import type { TownProjectKey } from "../../../../core/valley/buildings";
import { standingBill } from "../../../common/bill-table";
import { cast } from "../../../common/names";
import { leadingName, playerName, printedMayor, printedName } from "../player-name";
import type { ElectionStory, TownHallStories } from "../stories";
import type { Writers } from "./writer";

/** What each finished work means to the town. */
function finishedWork(id: TownProjectKey): string {
  switch (id) {
    case "coal_expansion":
      return (
        `The power plant has 160 MW more to sell. "Cheap, steady power, whatever the weather," said ${cast.ceoPlant.name}. ` +
        `${cast.scientist.name} put it differently: "At full load, nearly twice the soot and twice the CO2."`
      );
    case "datacenter_expansion":
      return "The data center has room for 45 MW more of servers, and is hiring.";
    case "factory_expansion":
      return "The factory's second line can turn out 300 more units a day.";
    case "solar_farm":
      return "Its panels give the town 36 MW whenever the sun shines.";
    case "wind_farm":
      return "Seven turbines are turning on the north ridge, good for 42 MW in a full wind.";
    case "reforestation":
      return "The first planting on the west ridge is done. The rest is up to the trees, and they will take years.";
    case "water_treatment":
      return "Runoff is now treated before it reaches the lake.";
  }
}

export const townHallWriters: Writers<TownHallStories> = {
  mayor_tax: (_ctx, { text, body }) => ({
    category: "politics",
    severity: 1,
    about: "player",
    headline: text,
    body: [body],
  }),

  project_status(_ctx, { p: { id, label, cost, days }, status }) {
    if (status === "built") {
      return { category: "city", severity: 2, force: true, headline: `${label} is finished`, body: [finishedWork(id)] };
    }
    if (status !== "building") return null;
    return {
      category: "city",
      severity: 1,
      headline: `Work begins on ${label}`,
      body: [
        `Crews have started on ${label}, a job of ${moneyText(cost)} that should take ${counted(days, "day")}.`,
        id === "coal_expansion" && "Expect dust and heavy trucks in the industrial park.",
      ],
    };
  },

  law_lapsed({ S: { atm, stats } }, { id, why }) {
    if (id === "coal_export_ban") {
      return {
        category: "politics",
        severity: 2,
        headline: "Coal Export Ban runs out",
        body: [
          "The two-year ban is over, and the coal plant is selling power outside the valley again.",
          atm.bg.o2 < 19.8 || stats.townAQI7 > 100
            ? `The ${cast.coalition.name} wants it renewed, and says that one breath outdoors makes the case.`
            : "Nobody is calling for another one yet.",
        ],
      };
    }
    const name = standingBill(id)?.name ?? id;
    return {
      category: "politics",
      severity: 0,
      headline: `${name} lifted`,
      body: [`Town Hall has lifted the ${name}${why ? ` (${why})` : ""}.`],
    };
  },

  bond_issue({ S: { gov } }, { debt }) {
    const mayor = printedMayor(gov.mayor);
    return {
      category: "politics",
      severity: 1,
      key: "bond",
      cooldown: 5,
      headline: "Town borrows $150,000 to pay its bills",
      body: [
        `Dazediraz has sold $150,000 in bonds to cover its bills, which brings its debt to ${moneyText(debt)}.`,
        gov.mayorParty === "growth"
          ? `"Services cost money, and we offer a great many of them," said ${mayor}.`
          : `"I call it an investment in this town," said ${mayor}.`,
      ],
    };
  },

  election(_ctx, election) {
    const { winner, prevMayor, party, share, approval, results, changes = [], playerWon } = election;
    const standings = [...(results ?? [])]
      .sort((a, b) => b.share - a.share)
      .map((result) => `${printedName(result.name)} ${percent(result.share)}`);
    const names = [winner, prevMayor, ...(results ?? []).map(({ name }) => name)];
    const playerRan = typeof playerWon === "boolean" || names.includes(playerName);
    const newcomers = changes.map(({ to, from }) => `${printedName(to)} replaces ${printedName(from)}`);
    return {
      category: "politics",
      severity: 3,
      force: true,
      about: playerRan ? "player" : undefined,
      headline: electionHeadline(election),
      body: [
        `${leadingName(winner)} (${party === "player" ? "independent" : party}) has won the mayor's office with ${percent(share)} of the vote.`,
        standings.length > 0 && `The count: ${standings.join(", ")}.`,
        `Town Hall went into the election with an approval of ${percent(approval)}.`,
        newcomers.length > 0 && `On the council, ${newcomers.join(", ")}.`,
        playerWon === true && "The farmer's run for the council ended in a seat.",
        playerWon === false && "The farmer's run for the council fell short.",
      ],
    };
  },
};

function electionHeadline({ winner, prevMayor, party, flipped }: ElectionStory): string {
  if (!flipped) return `${capitalize(printedMayor(winner))} is re-elected`;
  if (party === "player") return `${leadingName(winner, "a local farmer")} is elected mayor`;
  return `${leadingName(winner)} ousts ${printedMayor(prevMayor)}`;
}
