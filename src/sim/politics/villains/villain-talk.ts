// Talking with an industrialist. Topics begin "vh:" for Halvorsen, "vv:" for Vance and "vb:" for a bill.

import type { Villain, VillainKey } from "../../../api/civic";
import type { Bill } from "../../../api/politics";
import type { TalkRecord, TalkTopic, TopicReply } from "../../../api/talk";
import { clamp01 } from "../../../core/math";
import { capitalize, counted, moneyText } from "../../../core/text";
import { pendingBillByNumber, pendingBills } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { pickLine } from "../news/pick-line";
import { theBill } from "../news/wording";
import { answerBribe, bribeAmount, bribeTarget } from "./bribe";
import { villainOpeners } from "./villain-lines";
import { villainActivity, villainById, villainCares, villainStance } from "./villain-lookups";
import { villainsByKey } from "./villain-table";

/** Null for one who has left. */
export function villainTalk(ctx: SimContext, id: number): TalkRecord<number> | null {
  // Both entry points look the villain up afresh by id and test `gone`, so an id kept from before
  // a departure gives null here and "..." in villainTopic.
  const villain = villainById(ctx.S, id);
  if (!villain || villain.gone) return null;
  const { key, name, mood, relation } = villain;
  const lines = [greeting(ctx, villain)];
  // The two branches exclude each other: a villain not yet met gives the introduction even if the
  // relation is already below 0.2, and the hostile line can come only from the second talk on.
  if (!villain.met) lines.push(villainOpeners[key].introduction);
  else if (relation < 0.2) lines.push(villainOpeners[key].hostile);
  // This tests the same thing as the first entry in villainTopics, so the hint and the "What
  // proposition?" topic appear together.
  if (key === "halvorsen" && bribeTarget(ctx.S)) lines.push("As it happens, I have a proposition for you.");
  // Set only after the lines are chosen, since setting it earlier would lose the introduction.
  // Opening a talk therefore changes the state, and a second call gives different lines.
  villain.met = true;

  const { title: role, firm } = villainsByKey[key];
  const employer = ctx.S.firms[firm].name;
  return { id, name, role, employer, villain: key, mood, relation, lines, topics: villainTopics(ctx, villain) };
}

/**
 * Builds the topics from the present state on each call. Ids are the contract with villainTopic: a
 * prefix names who or what the topic is about, and for a bill the rest is its number, so bill 12
 * becomes "vb:12" and is read back as 12. Bills come last for both villains.
 */
export function villainTopics(ctx: SimContext, { key }: Villain): TalkTopic[] {
  const bills = villainBills(ctx.S, key).map(({ num, name }) => ({
    id: `vb:${num}`,
    label: `About ${theBill({ name })}`,
  }));
  if (key === "vance") {
    return [
      { id: "vv:cumulus", label: "What does Cumulus want here?" },
      { id: "vv:lake", label: "Your outfall is warming the lake." },
      { id: "vv:fischer", label: "What do you make of Dr. Fischer?" },
      ...bills,
    ];
  }
  // The bribe has to stay first in this list, because the tests look for it at index 0.
  return [
    ...(bribeTarget(ctx.S) ? [{ id: "vh:bribe", label: "What proposition?" }] : []),
    { id: "vh:plant", label: "How is the plant doing?" },
    { id: "vh:farm", label: "Why did you ask about my farm?" },
    ...bills,
  ];
}

/**
 * Answers one topic. Bill topics are sorted out first because both villains share them, and only
 * then does the villain's key decide whose answers apply. A topic that belongs to the other
 * villain falls through to a default line and changes nothing: "vh:take" said to Vance pays no
 * bribe.
 */
export function villainTopic(ctx: SimContext, id: number, topic: string): TopicReply {
  const villain = villainById(ctx.S, id);
  if (!villain || villain.gone) return { lines: ["..."] };
  if (topic.startsWith("vb:")) return { lines: onBill(ctx.S, villain.key, Number(topic.slice(3))) };
  return villain.key === "halvorsen" ? halvorsenAnswers(ctx, villain, topic) : { lines: vanceAnswers(ctx, topic) };
}

/**
 * Filters before it cuts, so two bills the villain cares about are found even when others stand
 * ahead of them. The order is that of pendingBills.
 */
function villainBills(state: SimState, key: VillainKey): Bill[] {
  return pendingBills(state)
    .filter((bill) => villainCares(key, bill))
    .slice(0, 2);
}

function greeting(ctx: SimContext, villain: Villain): string {
  const openers = villainOpeners[villain.key];
  const { hour } = ctx.time();
  const activity = villainActivity(ctx, villain);
  // The late hours run across midnight, hence "or": 23 and 3 are late, 6 and 21 are not. At home
  // outside those hours no special case matches, and the greeting comes from the `elsewhere`
  // lines.
  if (activity === "home" && (hour >= 22 || hour < 6)) return openers.late;
  if (activity === "dinner") return openers.dinner;
  if (activity === "hall" || activity === "file") return openers.hall;
  if (activity === "run") return openers.running;
  // Work and elsewhere have several lines to pick from, while each case above has a single fixed
  // one.
  return pickLine(ctx, activity === "work" ? openers.work : openers.elsewhere);
}

/**
 * Takes the villain himself and not just the state, because refusing to sell the farm and
 * answering the bribe both act on him.
 */
function halvorsenAnswers(ctx: SimContext, halvorsen: Villain, topic: string): TopicReply {
  switch (topic) {
    case "vh:plant":
      return { lines: onThePlant(ctx.S) };
    case "vh:farm":
      // "vh:farmno" is offered only as a follow-up here and is missing from villainTopics, so a
      // fresh talk does not list it.
      return {
        lines: [
          "Flat land, near the road, downwind of me. It would make a fine ash pond.",
          `${moneyText(60_000)}, cash, and you need never smell a cow again.`,
        ],
        topics: [{ id: "vh:farmno", label: "It's not for sale." }],
      };
    case "vh:farmno": {
      // Each refusal costs 0.03 and the result stays within 0 to 1. From 0.21 it falls to 0.18,
      // which is under the 0.2 where villainTalk adds the hostile line; from 0.02 it stops at 0.
      halvorsen.relation = clamp01(halvorsen.relation - 0.03);
      const retorts = [
        "Everything is for sale. You simply haven't had a bad enough winter.",
        "The last owner said that too.",
      ];
      return { lines: [pickLine(ctx, retorts)] };
    }
    case "vh:bribe":
    case "vh:take":
    case "vh:refuse":
      return onTheBribe(ctx, halvorsen, topic);
    default:
      return { lines: ["Hm."] };
  }
}

function onThePlant({ power, firms }: SimState): string[] {
  // Exports of 5 MW or less go unmentioned. The test uses the exact figure and the text the
  // rounded one, so 5.3 is reported as 5.
  const sold = power.exportMW > 5 ? `, and ${Math.round(power.exportMW)} of them sold to other towns` : "";
  return [
    `${counted(Math.round(power.coalMW), "megawatt")} this hour${sold}. Rain or shine, which is more than a sunbeam can say.`,
    firms.datacenter.closed
      ? "The data center took a third of it, and now it's shut. I never trusted a business I couldn't shovel."
      : "The data center buys a third of all I make. I don't know what they do with it, and they pay on time.",
  ];
}

/**
 * Handles the offer and both answers. The bill is looked up again each time, so if it is no longer
 * a target by the time the player answers, the first line returned is a denial and answerBribe is
 * not called.
 */
function onTheBribe(ctx: SimContext, halvorsen: Villain, topic: string): TopicReply {
  const bill = bribeTarget(ctx.S);
  if (!bill) return { lines: ["That moment has passed. I don't know what you are referring to."] };
  const amount = moneyText(bribeAmount(ctx.S));
  if (topic === "vh:bribe") {
    return {
      lines: [
        `You have been wearing out your boots over ${theBill(bill)}. A farm needs its farmer at home.`,
        `There is ${amount} in this envelope. Call it a grant to agriculture. All you need do is nothing.`,
      ],
      topics: [
        { id: "vh:take", label: `Take the ${amount}.` },
        { id: "vh:refuse", label: "Keep your money." },
      ],
    };
  }

  // Only "vh:take" accepts. The offer has returned above, and halvorsenAnswers passes on just
  // three ids, so what remains is "vh:refuse".
  const took = topic === "vh:take";
  answerBribe(ctx, halvorsen, bill, took);
  if (!took) return { lines: ["Principles. I had an uncle with those. He died in a rented room."] };
  return {
    lines: [
      "Sensible. I knew there was a head for business somewhere under all that mud.",
      "Dr. Fischer will hear of it, naturally. It is a small town, and I am not a discreet man.",
    ],
  };
}

function vanceAnswers(ctx: SimContext, topic: string): string[] {
  switch (topic) {
    case "vv:cumulus":
      return ctx.projectBuilt("datacenter_expansion")
        ? [
            "Hall B is live, and honestly, it's already full. Demand is such a gift.",
            "So we're starting a conversation about what comes next. It's a very long alphabet.",
          ]
        : [
            "To be a good neighbor. And to build Hall B: forty-five more megawatts of servers.",
            "All it takes is power, water and four votes. I think of it as a partnership.",
          ];
    case "vv:lake":
      // `exposedDay` is 0 until the story is out, so any later day switches Vance to the guarded
      // answer.
      return ctx.S.villains.exposedDay > 0
        ? [
            "I've been advised not to discuss the lake. Or the article. Or fish.",
            "I do know who talked to the Ledger. No hard feelings. I just have a very good memory.",
          ]
        : [
            "We prefer to say that we return the water with added warmth. It's all within the state's limits.",
            "If it were hurting anything, somebody would have turned up with a sick fish by now. Nobody has.",
          ];
    case "vv:fischer":
      return [
        "Lena is so passionate. I really admire that in someone with her budget.",
        "But she has a few sensors and a feeling, and I have a sustainability report. It's eighty pages.",
      ];
    default:
      return ["Let's circle back to that."];
  }
}

function onBill(state: SimState, key: VillainKey, billNumber: number): string[] {
  // A topic can outlast its bill: if the vote is held between listing and asking, the lookup among
  // pending bills fails and the villain says it is over.
  const bill = pendingBillByNumber(state, billNumber);
  if (!bill)
    return [key === "halvorsen" ? "That vote is done. I don't chew cold meat." : "That vote's behind us. Onward."];
  const name = theBill(bill);
  // A stance of exactly 0 is worded as opposition, since only a positive one counts as wanting the
  // bill.
  const wanted = villainStance(key, bill) > 0;
  if (key === "halvorsen") {
    return [
      wanted
        ? `On day ${bill.voteDay} they will pass ${name}, if they want their lights to stay on.`
        : `${capitalize(name)} is vandalism with a clerk's stamp on it. It dies on day ${bill.voteDay}.`,
      "Harold Beck and Victor Hale vote my way whenever they have a seat. I have never had to ask twice.",
    ];
  }
  return [
    wanted
      ? `We're so excited about ${name}. Day ${bill.voteDay} could be a real milestone for this community.`
      : `We share the goals of ${name}. We just hope that on day ${bill.voteDay} the council shares our concerns.`,
    "I'll drop by the hall before the vote. I find people decide better after a chart or two.",
  ];
}
