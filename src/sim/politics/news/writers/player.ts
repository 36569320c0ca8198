// Stories of the player: the farm's contracts and mishaps, and whatever the farmer does in public life. Those
// deeds are printed however full the day is: cooldowns keep them rare.

import { counted, moneyText, percent } from "../../../../core/text";
import { pendingBills } from "../../../common/government";
import type { SimContext } from "../../../kernel/context";
import { pickLine } from "../pick-line";
import { leadingName, printedName } from "../player-name";
import type { PlayerStories } from "../stories";
import { atPlace, theBill, whole } from "../wording";
import type { Writers } from "./writer";

/** Gifts and campaign money below this many dollars are not news. */
const newsworthySum = 100;

export const playerWriters: Writers<PlayerStories> = {
  contract_done: (ctx, { c: { title, sponsor, sponsorId, reward } }) => ({
    category: "farm",
    severity: 0,
    key: `cdone_${sponsorId}`,
    cooldown: 1,
    headline: `Farm makes good on its deal with ${sponsor}`,
    body: [
      `${aFarmer(ctx)} has fulfilled the contract "${title}" and been paid ${moneyText(reward)}.`,
      sponsorId === "datacenter" && "Look for the trees on the cover of the data center's next green report.",
    ],
  }),

  contract_failed: (_ctx, { c: { title, sponsor, sponsorId }, abandoned, why, penalty = 0 }) => ({
    category: "farm",
    severity: 0,
    key: `cfail_${sponsorId}`,
    cooldown: 1,
    headline: abandoned ? `Farmer walks away from deal with ${sponsor}` : `Farm's deal with ${sponsor} falls through`,
    body: [
      abandoned
        ? `The contract "${title}" has been abandoned.`
        : `The contract "${title}" has failed${why ? `: ${aboutTheFarmer(why)}` : ""}.`,
      penalty > 0 ? `The penalty is ${moneyText(penalty)}.` : "There is no penalty.",
    ],
  }),

  player_speech: (ctx, { bill, stance }) => ({
    category: "politics",
    severity: 1,
    key: `speech_${bill.id}`,
    cooldown: 2,
    headline: pickLine(ctx, [
      `Local farmer speaks ${stance} ${theBill(bill)}`,
      `"${stance === "for" ? "This valley needs it" : "Not at this price"}," farmer tells the council`,
    ]),
    body: [
      `${aFarmer(ctx)} took the floor at Town Hall to speak ${stance} ${theBill(bill)}.`,
      `Its support on the council stands at ${percent(bill.support)} ahead of the vote on day ${bill.voteDay}.`,
    ],
  }),

  player_fund(ctx, { bill, stance, amount }) {
    if (amount < newsworthySum) return null;
    return {
      category: "politics",
      severity: 0,
      key: `fund_${bill.id}`,
      cooldown: 2,
      headline: `Farmer funds campaign ${stance} ${theBill(bill)}`,
      body: [`${aFarmer(ctx)} has put ${moneyText(amount)} into leaflets and radio spots ${stance} ${theBill(bill)}.`],
    };
  },

  petition: () => null,

  donation(ctx, { amount, trees }) {
    if (amount < newsworthySum) return null;
    return {
      category: "farm",
      severity: 0,
      key: "donation",
      cooldown: 2,
      headline: `Farmer gives ${counted(trees, "tree")} to the west ridge`,
      body: [
        `${aFarmer(ctx)} has donated ${moneyText(amount)}, which pays for ${counted(trees, "sapling")} in the west ridge's reforestation area.`,
      ],
    };
  },

  complaint: (_ctx, { firm }) => ({
    category: "environment",
    severity: 0,
    key: `complaint_${firm.id}`,
    cooldown: 2,
    headline: `Resident asks the county to look at ${firm.name}`,
    body: [
      `A resident has asked the county's inspectors to check the emissions of ${firm.name}.`,
      "They should come within two days.",
    ],
  }),

  inspection(_ctx, { firm: { name, ceo }, found, fine = 0, aqi = 0 }) {
    if (!found) {
      return {
        category: "environment",
        severity: 0,
        headline: `Inspectors clear ${name}`,
        body: [`County inspectors found ${name} within its permit.`, "The company calls the complaint baseless."],
      };
    }
    return {
      category: "environment",
      severity: 2,
      headline: `${name} fined ${moneyText(fine)} after inspection`,
      body: [
        `County inspectors found emissions above the limit at ${name}, and measured AQI ${whole(aqi)} at the fence.`,
        ceo && `"We will be reading the findings very carefully," said ${printedName(ceo)}.`,
      ],
    };
  },

  advert: () => ({
    category: "farm",
    severity: 0,
    key: "advert",
    cooldown: 3,
    headline: "Farm launches a buy-local campaign",
    body: ["Posters all over town and spots on KMBK are urging shoppers to eat what grows down the road."],
  }),

  open_day(ctx) {
    const [bill] = pendingBills(ctx.S);
    return {
      category: "farm",
      severity: 0,
      headline: "Families flock to the farm's open day",
      body: [
        "A crowd of families toured the farm and tasted their way through its produce.",
        `They stayed to hear ${printedName(ctx.S.player.name)} on ${bill ? theBill(bill) : "the future of the town"}.`,
      ],
    };
  },

  endorse: (ctx, { who }) => ({
    category: "politics",
    severity: 0,
    headline: `Local farmer backs ${who}`,
    body: [`${aFarmer(ctx)} has come out for ${who} in the election on day ${ctx.S.gov.nextElectionDay}.`],
  }),

  candidacy: (ctx) => ({
    category: "politics",
    severity: 1,
    headline: "Local farmer launches a run for the council",
    body: [
      `${aFarmer(ctx)} has filed for a council seat and will be on the ballot on day ${ctx.S.gov.nextElectionDay}.`,
    ],
  }),

  player_death: (ctx, { cause }) => ({
    category: "farm",
    severity: 2,
    headline: "Farmer found collapsed in the fields",
    body: [
      `${aFarmer(ctx)} was found collapsed in the fields${cause ? ` (${aboutTheFarmer(cause)})` : ""} and brought to Dazediraz Clinic.`,
    ],
  }),

  burn: ({ S: { weather } }, { place }) => ({
    category: "farm",
    severity: weather.drought > 0.5 ? 1 : 0,
    key: "burn",
    cooldown: 1,
    headline: `Smoke from a fire ${atPlace(place)} irks neighbors`,
    body: [
      `Neighbors are complaining of the smoke from a fire ${atPlace(place)}.`,
      weather.drought > 0.4 && "With the ground this dry, fire crews ask everybody to take care.",
    ],
  }),
};

/** The player at the start of a sentence. */
function aFarmer(ctx: SimContext): string {
  return leadingName(ctx.S.player.name, "a local farmer");
}

/** The first sentence of a reason that was worded for the player, as a clause: "You drowned." gives "they drowned". */
function aboutTheFarmer(reason: string): string {
  return reason
    .replace(/\.(?: .*)?$/, "")
    .replace(/^[A-Z](?=[a-z])/, (initial) => initial.toLowerCase())
    .replace(/^you\b/, "they")
    .replace(/\byour\b/g, "their");
}
