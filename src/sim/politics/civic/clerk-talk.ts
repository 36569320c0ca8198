// The town clerk's desk: the player's civic actions, offered as a conversation.

import type { CivicAction, CivicTalk } from "../../../api/civic";
import type { TalkTopic, TopicReply } from "../../../api/talk";
import { capitalize } from "../../../core/text";
import { standingBill } from "../../common/bill-table";
import { pendingBills } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { pickLine } from "../news/pick-line";
import { durationText } from "./action-cooldowns";
import { type ListedAction, listCivicActions, onTheBallot } from "./action-list";
import { doCivicAction } from "./actions";
import { fillerReply } from "./councillor-lines";
import { type Obstacle, obstacleSaid, obstacleText } from "./obstacles";

const townClerk = { name: "Agnes Pruitt", title: "town clerk" };

const greetings = [
  "Clerk's office. If it's a complaint about the clerk's office, there's a form.",
  "Good day. Mind the ink.",
  "You again. Or somebody like you. What is it?",
];

type ActionTest = (action: CivicAction) => boolean;
const isPetition: ActionTest = ({ group, available }) => group === "petition" && available;
const isSpeech: ActionTest = ({ id }) => id.startsWith("speak:");
const isCandidacy: ActionTest = ({ id }) => id === "run_for_council" || id === "run_for_mayor";
const isDeskWork: ActionTest = ({ id }) => id.startsWith("mayor:sign:") || id.startsWith("mayor:veto:");

export function clerkTalk(ctx: SimContext): CivicTalk {
  const items = pendingBills(ctx.S).map(({ name, voteDay }) => `the ${name} (day ${voteDay})`);
  const agenda =
    items.length > 0
      ? `On the agenda: ${items.join(", ")}. Votes are at six, and six means six.`
      : "Nothing on the agenda. A quiet week. I don't expect it to last.";
  const lines = [pickLine(ctx, greetings), agenda];
  return { name: townClerk.name, role: capitalize(townClerk.title), lines, topics: clerkTopics(ctx) };
}

export function clerkTopic(ctx: SimContext, topic: string): TopicReply {
  const actions = listCivicActions(ctx);
  if (topic.startsWith("act:")) {
    const id = topic.slice("act:".length);
    const obstacle = actions.find((action) => action.id === id)?.obstacle;
    return { lines: [obstacle ? obstacleSaid(obstacle) : doCivicAction(ctx, id).message], refresh: true };
  }
  switch (topic) {
    case "petitions":
      return offer("Fifteen dollars to print and post. Indignation is free.", actions.filter(isPetition));
    case "speak":
      return offer("You get three minutes before the vote. I have a bell.", actions.filter(isSpeech));
    case "ballot":
      return offerCandidacy(actions.filter(isCandidacy));
    case "desk":
      return offer("These have passed and need the mayor's signature. That would be you.", actions.filter(isDeskWork));
    case "laws": {
      const names = ctx.S.gov.laws.map(({ name }) => name);
      const none = "Only the usual ordinances. No goats on Main Street, and so on.";
      return { lines: [names.length > 0 ? `In force: ${names.join(", ")}.` : none] };
    }
    default:
      return fillerReply();
  }
}

function clerkTopics(ctx: SimContext): TalkTopic[] {
  const actions = listCivicActions(ctx);
  const topics: TalkTopic[] = [];
  if (actions.some(isPetition)) topics.push({ id: "petitions", label: "I'd like to start a petition." });
  if (actions.some((action) => isSpeech(action) && action.available)) {
    topics.push({ id: "speak", label: "I'd like to address the council." });
  }
  if (actions.some(isCandidacy)) topics.push({ id: "ballot", label: "I want my name on the ballot." });
  if (actions.some(isDeskWork)) topics.push({ id: "desk", label: "What's on my desk?" });
  return [...topics, { id: "laws", label: "Which laws are in force?" }];
}

function offerCandidacy(candidacies: readonly ListedAction[]): TopicReply {
  const open = candidacies.filter(({ available }) => available);
  if (open.length > 0) return offer("The filing fee is due today. It is not refunded to losers.", open);
  const lines = candidacies.flatMap(({ obstacle }) => (obstacle ? obstacleSaid(obstacle) : []));
  if (!candidacies.some(({ obstacle }) => obstacle === onTheBallot)) lines.unshift("Not just yet.");
  return offer(lines.join(" "), []);
}

function offer(line: string, actions: readonly ListedAction[]): TopicReply {
  const topics = actions.slice(0, 8).map(({ id, label, group, billId = "", obstacle }) => {
    const wish = group === "petition" ? `Petition for the ${standingBill(billId)?.name}` : label;
    return { id: `act:${id}`, label: obstacle ? `${wish} (${obstacleHint(obstacle)})` : wish };
  });
  return { lines: [line], topics };
}

function obstacleHint(obstacle: Obstacle): string {
  return obstacle.kind === "wait" ? `${obstacle.text}, ${durationText(obstacle.hours)} to go` : obstacleText(obstacle);
}
