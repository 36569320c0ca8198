// Stories of a bill, from the day on which it is tabled to the mayor's signature.

import type { Bill } from "../../../../api/politics";
import { ownValue } from "../../../../core/json";
import { capitalize, counted, moneyText, percent } from "../../../../core/text";
import { cast } from "../../../common/names";
import { editorName } from "../../../common/voices";
import type { SimContext } from "../../../kernel/context";
import type { Article } from "../article";
import { pickLine } from "../pick-line";
import { leadingName, printedMayor, printedName } from "../player-name";
import type { BillStories } from "../stories";
import { theBill, whole } from "../wording";
import type { Copy, Writers } from "./writer";

const majorBills = ["coal_expansion", "carbon_tax", "clean_air", "cooling_water"];
const historicVotes = ["coal_expansion", "carbon_tax"];

const placards = {
  cleanAir: [
    "We all live downwind",
    "Let our kids breathe",
    "You can't drink a profit",
    "One valley, no spare",
    "I'd like to see the mountains again",
  ],
  antiTax: ["Hands off our power bills", "Tax talk, not light switches", "We can't afford your conscience"],
  jobs: ["Paychecks, not promises", "You can't eat the view", "Let the valley work", "My job feeds four"],
};

/** What follows from a vote, by bill id. */
const outcomes: Readonly<Record<string, { passed: string; failed?: string }>> = {
  coal_expansion: {
    passed: "Unit 2 may now be built, and should bring about 24 permanent jobs.",
    failed: "The power plant says that it will reconsider its plans.",
  },
  clean_air: {
    passed: "Scrubbers and filters are now mandatory, and industry must cut back on smog days.",
    failed: "The industrial park is pleased.",
  },
  carbon_tax: { passed: "From tomorrow a tonne of CO2 costs $30, and power will be dearer for it." },
  datacenter_expansion: { passed: "Hall B will be built." },
  logging_lease: { passed: "Logging in the north woods can start within days." },
  coal_mine: {
    passed: "The forest may now be cleared for the pit, and a haul road will run past the farms.",
    failed: "The power plant will go on buying its coal by rail.",
  },
  close_mine: { passed: "The mine will shut, and its pit will be replanted.", failed: "The mining goes on." },
  school: { passed: "Building on Pine Hill begins tomorrow." },
  cooling_water: {
    passed: "The data center has two weeks to move to closed-loop cooling.",
    failed: "The data center keeps its towers and its outfall.",
  },
};

export const billWriters: Writers<BillStories> = {
  bill_proposed(ctx, { bill }) {
    const { sponsor, opinion } = bill;
    const subject = capitalize(theBill(bill));
    return {
      category: "politics",
      severity: majorBills.includes(bill.id) ? 2 : 1,
      force: true,
      about: tabledBy(bill),
      headline: pickLine(ctx, [
        `Council to take up ${theBill(bill)}`,
        `New on the agenda: ${theBill(bill)}`,
        `${subject} heads for a vote`,
      ]),
      body: [
        sponsor.startsWith("Petition")
          ? `A petition by ${printedName(ctx.S.player.name, "a local farmer")} has put ${theBill(bill)} before the council.`
          : `${subject} has been tabled by ${printedSponsor(sponsor)}.`,
        `The clerk's summary: ${bill.desc}`,
        `The vote is on day ${bill.voteDay}.`,
        `Early support on the council is ${percent(bill.support)}, and the town leans ${opinion >= 0 ? "for" : "against"} it (${whole((opinion + 1) * 50)} out of 100).`,
      ],
    };
  },

  lobby_disclosed({ S: state }, { bill, total }) {
    const [biggest] = Object.entries(bill.lobby)
      .filter(([spender]) => spender !== "You")
      .sort(([, a], [, b]) => Math.abs(b) - Math.abs(a));
    const papers = `Papers obtained by ${editorName(state)} show`;
    return {
      category: "politics",
      severity: 2,
      key: `lobby_${bill.id}`,
      cooldown: 10,
      headline: `Revealed: ${moneyText(total)} of lobbying over ${theBill(bill)}`,
      body: [
        biggest
          ? `${papers} that the biggest spender is ${biggest[0]}, with ${moneyText(Math.abs(biggest[1]))} ${biggest[1] > 0 ? "for" : "against"} the bill.`
          : `${papers} heavy spending to sway the council.`,
        `The vote is on day ${bill.voteDay}.`,
        "Around town, people are angry, and asking whose council it is.",
      ],
    };
  },

  cooling_fight: (ctx, { bill, stage, hall }) => ({
    ...coolingFight(ctx, bill, stage, hall),
    category: "politics",
    key: `cool_fight_${stage === 1 || stage === 2 ? stage : 3}`,
    cooldown: 10,
  }),

  protest(ctx, { bill, n, side }) {
    const green = side === "against" ? bill.dir > 0 : bill.dir <= 0;
    const otherwise = bill.id === "carbon_tax" ? placards.antiTax : placards.jobs;
    return {
      category: "politics",
      severity: 2,
      key: `protest_${bill.id}`,
      cooldown: 3,
      headline: `${n} join protest over ${theBill(bill)}`,
      body: [
        `${counted(n, "person", "people")} gathered at Town Hall ahead of this evening's vote, to demonstrate ${side === "for" ? "in favor of" : "against"} ${theBill(bill)}.`,
        `One placard read: "${pickLine(ctx, green ? placards.cleanAir : otherwise)}."`,
      ],
    };
  },

  bill_vote: (_ctx, { bill }) => (bill.status === "awaiting" ? onTheMayorsDesk(bill) : decided(bill)),

  signed: ({ S: { player } }, { bill }) => ({
    category: "politics",
    severity: 1,
    about: "player",
    headline: `Mayor signs ${theBill(bill)}`,
    body: [`${capitalize(printedMayor(player.name))} has signed ${theBill(bill)}, which is now law.`],
  }),

  veto({ S: { player } }, { bill }) {
    const opinion = bill.opinionAtVote ?? 0;
    let reaction = "The town was divided over it.";
    if (opinion > 0.1) reaction = "Most of the town wanted it.";
    else if (opinion < -0.1) reaction = "Most of the town is glad to see it go.";
    return {
      category: "politics",
      severity: 2,
      about: "player",
      headline: `Mayor vetoes ${theBill(bill)}`,
      body: [
        `${capitalize(printedMayor(player.name))} has vetoed ${theBill(bill)}, although the council backed it ${tally(bill)}.`,
        reaction,
      ],
    };
  },
};

/** Every petition is the player's, and so is whatever they table as an owner, a councillor or the mayor. */
function tabledBy({ sponsor }: Bill): "player" | undefined {
  return /^Petition|^The farmer|^(?:Councillor |Mayor )?You$/.test(sponsor) ? "player" : undefined;
}

/** A sponsor may be a name, an office with a name, or a body such as "Clean Air Coalition". */
function printedSponsor(sponsor: string): string {
  if (sponsor.startsWith("Mayor ")) return printedMayor(sponsor.slice("Mayor ".length));
  if (/^(?:Councillor )?You$/.test(sponsor)) return printedName(null);
  return sponsor.replace(/^(?:The )?(?=.*Coalition$|Councillor for )|^The /, "the ");
}

function coolingFight(ctx: SimContext, bill: Bill, stage: number, hall = false): Copy {
  const company = ctx.S.firms.datacenter.name;
  const head = cast.ceoDC.name;
  if (stage === 1) {
    return {
      severity: 1,
      headline: `${company} works the council over the cooling bill`,
      body: [
        `${head} is calling on councillors one by one before the vote on day ${bill.voteDay}.`,
        '"A closed loop would be enormously expensive, and it would use more power when the grid has none to spare," goes the pitch. "Our outfall meets every state limit."',
      ],
    };
  }
  if (stage === 2) {
    const jobs = ctx.S.firms.datacenter.employees;
    return {
      severity: 1,
      headline: `Data center ads say the cooling bill puts ${counted(jobs, "job")} at stake`,
      body: [
        `${company} has taken to the airwaves against ${theBill(bill)}, warning of dearer power and lost jobs.`,
        `The ${cast.coalition.name} calls the ads "scaremongering from the company that is fouling our lake."`,
      ],
    };
  }
  return {
    severity: 2,
    headline: hall
      ? "No Hall B if the cooling bill goes through, data center warns"
      : "Data center hints that it could grow elsewhere",
    body: [
      hall
        ? `${head} says that the Hall B expansion will be put off if ${theBill(bill)} passes.`
        : `${head} hinted at staff cuts if ${theBill(bill)} passes, and added that "other valleys would love our next hall."`,
      `The vote is ${bill.voteDay <= ctx.time().day ? "tonight" : "tomorrow"}.`,
    ],
  };
}

function onTheMayorsDesk(bill: Bill): Article {
  return {
    category: "politics",
    severity: 2,
    about: "player",
    headline: `${capitalize(theBill(bill))} passes ${tally(bill)}, awaits the mayor`,
    body: [
      `The council backed ${theBill(bill)} ${tally(bill)}, too narrowly to override a veto.`,
      "The mayor has two days to sign it or strike it down.",
    ],
  };
}

function decided(bill: Bill): Article {
  const passed = bill.status === "passed";
  const playersVote = bill.votes?.find((vote) => vote.isPlayer);
  const speakers = [...new Set(bill.speakers.map(({ who, stance }) => `${printedName(who)}, ${stance}`))];
  return {
    category: "politics",
    severity: historicVotes.includes(bill.id) ? 3 : 2,
    force: true,
    about: tabledBy(bill),
    headline: `${capitalize(theBill(bill))} ${passed ? "passes" : "fails"} ${tally(bill)}`,
    body: [
      `The council ${passed ? "approved" : "rejected"} ${theBill(bill)}, with ${bill.votesFor ?? 0} for and ${bill.votesAgainst ?? 0} against.`,
      playersVote && `${leadingName(playersVote.name)} voted ${playersVote.yes ? "yes" : "no"}.`,
      !!bill.crowd && `${counted(bill.crowd, "resident")} watched from the public benches.`,
      speakers.length > 0 && `Heard from the floor: ${speakers.join("; ")}.`,
      whatFollows(bill, passed),
    ],
  };
}

function whatFollows({ id, def }: Bill, passed: boolean): string | undefined {
  const outcome = ownValue(outcomes, id)?.[passed ? "passed" : "failed"];
  if (outcome || !def?.permit) return outcome;
  if (passed) return `${def.permit.name} may now go ahead.`;
  return `${def.permit.name} will ${def.permit.civic ? "not be built for now" : "have to find another site"}.`;
}

function tally({ votesFor = 0, votesAgainst = 0 }: Bill): string {
  return `${votesFor}-${votesAgainst}`;
}
