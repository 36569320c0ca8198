// The plain topics: a citizen answers out of their own job, purse, household and air.

import type { Firm } from "../../../api/firms";
import type { Home } from "../../../api/growth";
import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { positivePart } from "../../../core/math";
import { counted, firstWord, moneyText, withArticle } from "../../../core/text";
import { employerName, heatingNeed, heatsWithWood } from "../../common/circumstances";
import { isAdult, retirementAge } from "../../common/citizens-state";
import { homeResidents } from "../../common/housing";
import { purseOf } from "../../economy/homes/home-info";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { familyOf } from "../../people/citizens/kin";
import { pickLine } from "../../politics/news/pick-line";

/** From this heating need on, people talk about what the cold costs them. */
const coldSpell = 0.25;

// biome-ignore format: table
const wishes = {
  pumpkin: { qty: 1, line: "Could I have a pumpkin? For carving!" },
  logs: { qty: 6, line: "Honestly? Firewood. Six logs would get us through the week." },
  carrot: { qty: 5, line: "If you ever have 5 spare carrots, we'd love some." },
  milk: { qty: 2, line: "Two buckets of fresh milk would make my week." },
  sapling: { qty: 1, line: "I'd plant a tree out front if I had a sapling." },
  potato: { qty: 6, line: "Six potatoes would stretch our meals a long way." },
};

const jobHunts = [
  "Cumulus wants degrees, Halvorsen wants muscle.",
  "I applied at the mine and the mill.",
  "Crestline hires day laborers sometimes.",
];

const pastimes = [
  "I like Blockfall, Starfarm, and bugging my brother.",
  "When I grow up I want to design games at Lumen.",
  "I asked the AI to do my homework once. It got a B.",
];

/**
 * The order of the tests matters. A homemaker never gets to the job lines, and retirement is
 * spoken of only without an employer, so somebody still working past that age talks about the job.
 */
export function workLines(ctx: SimContext, citizen: Citizen): string[] {
  if (citizen.homemaker) return ["Three meals a day, laundry, homework help. Unpaid, of course."];
  const employer = employerName(ctx, citizen);
  if (!employer && citizen.age >= retirementAge)
    return ["I worked forty years. Now the only shift I pull is gardening."];
  if (!employer) return [`Nothing yet. ${pickLine(ctx, jobHunts)}`];
  // The empty fallback matches no trade in tradeLines, which then adds nothing.
  const workId = citizen.workId ?? "";
  // An employer can have a name without an entry among the firms. The line about how the firm is
  // doing is then left out.
  const firm = ownValue(ctx.S.firms, workId);
  const job = `I'm ${withArticle(citizen.role)} at ${employer}, ${moneyText(citizen.wage)} a day.`;
  return [job, ...(firm ? [firmHealthLine(firm)] : []), ...tradeLines(ctx.S, workId)];
}

export function moneyLines(state: SimState, citizen: Citizen): string[] {
  const home = ownValue(state.homes, citizen.homeId);
  // These are the figures for the household, not the citizen's own savings.
  const { income, savings } = purseOf(state, citizen);
  const lines = [
    `Household brings in about ${moneyText(income)} a day. We've got ${moneyText(positivePart(savings))} saved.`,
  ];
  // Apartments are passed over, so their residents say nothing about loans, mortgages or house
  // prices.
  if (home && !home.apt) lines.push(houseLine(home));
  if (citizen.owns?.aiSub)
    lines.push(`We spend ${moneyText(state.ai.price * 28)} a month on AI subscriptions. Worth it.`);
  // The need must be above the limit: at exactly 0.25 nothing is said. A citizen without a home on
  // record gets the line about electric heaters.
  if (heatingNeed(state) > coldSpell) {
    lines.push(
      home?.heat === "wood"
        ? `Firewood's costing us ${moneyText(home.heatBill ?? 0)} a day in this cold. Timberline raised prices again.`
        : "The electric heaters are eating our power bill alive in this cold. Halvorsen must love it.",
    );
  }
  return lines;
}

export function householdLines(ctx: SimContext, citizen: Citizen): string[] {
  const others = familyOf(citizen, homeResidents(ctx.S, citizen.homeId));
  // Children talk about their pastimes instead of introducing the family, but the line about an
  // ill relative below can follow either.
  const lines = isAdult(citizen) ? introductions(others) : [pickLine(ctx, pastimes)];
  // Only the first ill relative is mentioned. A hospital stay counts even when health is back at
  // 0.6 or more.
  const ill = others.find(({ health, state }) => health < 0.6 || state === "hospital");
  if (ill) {
    const why = ill.asthma ? "Asthma flares every time the wind blows from the plant." : "The clinic is overwhelmed.";
    lines.push(`${firstWord(ill.name)} hasn't been well. ${why}`);
  }
  return lines;
}

/**
 * The answer has two independent parts: the air goes by the measured value, and the opinion after
 * it by the citizen's leaning. Two neighbours can agree on the smell and differ on the plant.
 */
export function airLines({ stats: { townAQI } }: SimState, { leaning }: Citizen): string[] {
  let air = "It's been okay lately. When the wind's right, anyway.";
  // Both limits are exclusive: 151 is awful, 150 is worse than before, and 80 is still okay.
  if (townAQI > 150) air = "It's awful. Kids are kept inside, and my eyes sting walking to work.";
  else if (townAQI > 80) air = "Worse than it used to be. You notice it on still days.";
  if (leaning > 0.3) return [air, "But the plant means jobs. You can't eat clean air."];
  if (leaning < -0.3) return [air, "The council keeps choosing Halvorsen's profits over our lungs."];
  // Everyone from -0.3 to 0.3, both ends included, is undecided.
  return [air, "I don't know what the answer is."];
}

/** The wish stands until a gift meets it or the player asks again. */
export function askFavour(ctx: SimContext, citizen: Citizen): string[] {
  const item = wishOf(ctx, citizen);
  // Replaces any wish still open. The quantity is also spelled out in the spoken line, so a change
  // to one in the table needs the same change in the other.
  citizen.wants = { item, qty: wishes[item].qty };
  return [wishes[item].line, "Bring it by and I won't forget it."];
}

/**
 * Children wish for a pumpkin whatever the weather. Adults who heat with wood ask for logs during
 * a cold spell, and everyone else gets a random pick.
 */
function wishOf(ctx: SimContext, citizen: Citizen): keyof typeof wishes {
  if (!isAdult(citizen)) return "pumpkin";
  if (heatsWithWood(ctx.S, citizen) && heatingNeed(ctx.S) > coldSpell) return "logs";
  // `as const` keeps the four names as literal types, so that the pick can still be used as a key
  // of `wishes`.
  return pickLine(ctx, ["carrot", "milk", "sapling", "potato"] as const);
}

function firmHealthLine({ profit, employees, targetStaff }: Firm): string {
  // A loss comes before staffing, so a firm that is both losing money and short of hands is only
  // said to be losing money. The sign is turned so that the sum reads as a positive amount.
  if (profit < 0) return `They're losing money, ${moneyText(-profit)} yesterday alone. People are nervous.`;
  return employees < targetStaff
    ? "We're short-staffed, so it's overtime every week."
    : "The place is doing fine, from what I hear.";
}

function tradeLines({ ai, logging }: SimState, workId: string): string[] {
  // Rounded before the test below, so 0.4 trees a day becomes 0 and the mill worker doesn't
  // mention felling.
  const felled = Math.round(logging.perDay);
  switch (workId) {
    case "powerplant":
    case "mine":
    case "westridge":
      return ["Dirty work, but it pays the bills. Without it half this town has nothing."];
    case "datacenter":
      return [
        `Every kid in town wants AI now. ${ai.subscribers} subscribers in Dazediraz alone. Our servers never sleep.`,
      ];
    case "lumbermill":
      return felled > 0 ? [`We cut about ${counted(felled, "tree")} a day. The woods get thinner every week.`] : [];
    default:
      return [];
  }
}

/**
 * The most pressing matter wins: a loan hides the mortgage, and a paid-off mortgage hides the
 * prices.
 */
function houseLine({ loan, mortgage, value, base }: Home): string {
  if (loan > 0)
    return `We borrowed ${moneyText(loan)} from the bank to get by. If things don't turn around we could lose the house.`;
  if (mortgage <= 0) return "No mortgage, thank goodness.";
  // Prices count as dropped once the value is under 90% of the base. With a base of 200,000, a
  // value of 175,000 has dropped and 185,000 is holding up.
  const prices = value < 0.9 * base ? "Prices have dropped since the air got bad." : "Prices are holding up.";
  return `${moneyText(mortgage)} left on a house worth ${moneyText(value)}. ${prices}`;
}

function introductions(others: readonly Citizen[]): string[] {
  if (others.length === 0) return ["It's just me here. Quiet, mostly."];
  const names = others.map(({ name, age }) => `${firstWord(name)} (${age})`).join(", ");
  // One child among the others is enough for the line about kids.
  return [`${names}. ${others.every(isAdult) ? "We look after each other." : "The kids keep me busy."}`];
}
