// Stories of shops, plants and the town's own buildings as they come and go.

import { ownValue } from "../../../../core/json";
import { capitalize, counted, withArticle } from "../../../../core/text";
import { daysPerYear } from "../../../../core/time";
import type { District } from "../../../../core/valley/lot-def";
import { isResident } from "../../../common/citizens-state";
import type { SimContext } from "../../../kernel/context";
import type { SimState } from "../../../kernel/state";
import type { Article, Sentences } from "../article";
import type { LotChange } from "./lot-change";

const districtPhrases: Partial<Record<District, string>> = {
  east: "on the east strip",
  shores: "at Dazediraz Shores",
  park: "in Cedar Hollow",
  west: "on the west road",
  lake: "on the lakeshore",
  eastfield: "in Eastfield",
  westridge: "on the Westridge road",
};

/** The uses whose ids are not the words that people use for them. */
// biome-ignore format: table
const tradeNames: Readonly<Record<string, string>> = {
  feedstore: "farm feed and seed shop", huntstore: "hunting and outdoor shop", trashco: "rubbish haulier",
  baittackle: "bait and tackle shop", charters: "charter boat business", dealership: "car dealership",
  fishmarket: "fish market", funeral: "funeral home", gas: "gas station", hardware: "hardware store",
  icecream: "ice cream parlor", icehouse: "ice house", installer: "installation business", officepark: "office park",
  police: "police station", seafood: "seafood restaurant", stripmall: "strip mall", surfshop: "surf shop",
};

const openingNotes: Readonly<Record<string, string>> = {
  feedstore: "Farm supplies should get cheaper.",
  dealership: "There are second-hand pickups on the lot.",
  huntstore: "It sells rifles, deer tags and licences, and buys antlers and hides.",
  police: "It has two cells, and a patrol car for the park road.",
  chemical: "The neighbors will smell it whenever the wind blows their way.",
  cement: "Its kiln ranks among the valley's large sources of CO2.",
  landfill: "Methane over the site is already rising.",
  battery: "It draws 14 MW from the grid.",
};

export function shopStory(ctx: SimContext, { lot, prev, plan, firm }: LotChange): Article | null {
  const daysOpen = ctx.time().day - (firm?.opened ?? 0);
  const where = (plan.district && districtPhrases[plan.district]) ?? "on Lakefront Row";
  const use = lot.use ?? "shop";
  const trade = ownValue(tradeNames, use) ?? use;
  const name = lot.name || capitalize(withArticle(trade));
  switch (lot.status) {
    case "approved":
      return {
        category: "business",
        severity: 0,
        headline: `Coming soon ${where}: ${name}`,
        body: [
          `A new ${trade} is due ${where} in about ${counted(lot.buildDays ?? 5, "day")}.`,
          (prev === "closed" || prev === "abandoned") && "It is moving into an empty storefront.",
        ],
      };
    case "built":
      return {
        category: "business",
        severity: 1,
        force: true,
        headline: `${name} opens ${where}`,
        body: [
          `The new ${trade} is open for business and hiring ${firm ? counted(firm.jobs, "person", "people") : "a few people"}.`,
          ownValue(openingNotes, use),
        ],
      };
    case "closed":
      return {
        category: "business",
        severity: 1,
        force: true,
        headline: `${name} closes`,
        body: [
          `${name} has shut its doors after ${counted(daysOpen, "day")} in business.`,
          closingBlame(ctx.S, daysOpen),
        ],
      };
    case "abandoned":
      return {
        category: "city",
        severity: 0,
        key: `board_${lot.id}`,
        cooldown: 20,
        headline: `Boards go up on an empty shop ${where}`,
        body: [
          `After weeks without a taker, ${lot.name ? `what used to be ${lot.name}` : "the shop"} has been boarded up.`,
        ],
      };
    default:
      return null;
  }
}

function closingBlame({ stats, macro }: SimState, daysOpen: number): string {
  if (stats.population < 100) return "A town this small had too few customers for it.";
  if (macro.phase === "recession") return "The owners blame the recession.";
  return daysOpen > daysPerYear ? "The trade that it lived on has gone." : "The trade that it counted on never came.";
}

export function plantStory(_ctx: SimContext, { lot, firm }: LotChange): Article | null {
  const name = lot.name || "a plant";
  switch (lot.status) {
    case "building":
      return {
        category: "business",
        severity: 1,
        headline: `Work begins on ${name}`,
        body: [
          `The diggers have moved onto the site of ${name}, which should be finished in ${counted(lot.buildDays ?? 12, "day")}.`,
        ],
      };
    case "built":
      return {
        category: "business",
        severity: 2,
        force: true,
        headline: `${capitalize(name)} opens`,
        body: [
          `${capitalize(name)} has started work, bringing ${firm ? counted(firm.jobs, "job") : "dozens of jobs"} to the valley.`,
          ownValue(openingNotes, lot.use ?? ""),
        ],
      };
    case "closed":
      return {
        category: "business",
        severity: 2,
        force: true,
        headline: `${capitalize(name)} shuts down`,
        body: [
          `The gates are locked at ${name}.`,
          firm && `Its last ${firm.jobs === 1 ? "job goes" : `${firm.jobs} jobs go`} with it.`,
        ],
      };
    case "abandoned":
      return {
        category: "city",
        severity: 0,
        headline: "Weeds take over an old industrial site",
        body: [`${lot.name ? `The former site of ${lot.name}` : "The site"} lies derelict, and no buyer is in sight.`],
      };
    default:
      return null;
  }
}

interface CivicBuilding {
  /** For a lot that has no name. */
  name: string;
  benefit: string;
  /** Its own module opens it at the next midnight, with news of its own. */
  opensNextDay?: boolean;
}

const civicBuildings: Readonly<Record<string, CivicBuilding>> = {
  library: { name: "The town library", benefit: "The shelves are stocked, and a card costs nothing." },
  firestation: { name: "The fire station", benefit: "The valley has one more crew for when the woods burn." },
  police: { name: "The police station", benefit: openingNotes.police },
  research: {
    name: "The research lab",
    benefit: "Its scientists will work on what the valley's firms and farms need.",
    opensNextDay: true,
  },
  cemetery: {
    name: "The town cemetery",
    benefit: "Families can now lay their dead to rest in the valley.",
    opensNextDay: true,
  },
};

export function civicStory(ctx: SimContext, { lot }: LotChange): Article | null {
  const school = lot.use === "school";
  const building = ownValue(civicBuildings, lot.use ?? "");
  const name = school ? "Pine Hill School" : lot.name || building?.name || "A public building";
  if (lot.status === "building") {
    return {
      category: "city",
      severity: 1,
      headline: `${name}: building begins`,
      body: [
        `Building work has started on ${name}.`,
        school
          ? "The state and the town are splitting the bill."
          : !!lot.buildDays && `It should take ${counted(lot.buildDays, "day")}.`,
      ],
    };
  }
  if (lot.status !== "built") return null;
  return {
    category: "city",
    severity: 2,
    force: true,
    headline: building?.opensNextDay ? `${name} is ready, and opens tomorrow` : `${name} opens`,
    body: school ? schoolOpening(ctx.S) : [`The builders have finished work on ${name}.`, building?.benefit],
  };
}

function schoolOpening({ citizens }: SimState): Sentences {
  const pupils = citizens.filter((citizen) => isResident(citizen) && citizen.age >= 5 && citizen.age < 18).length;
  return [
    `Pine Hill School has rung its first bell for ${counted(pupils, "pupil")}.`,
    "The town's children no longer have to leave the valley to go to school.",
  ];
}
