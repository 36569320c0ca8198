// What councillors say, and what the player can say to them. Each motive's speech shares its key words with the
// arguments that answer it, so that a player who listens can pick the right one.

import type { TopicReply } from "../../../api/talk";
import type { Motive } from "./profiles";

interface MotiveLines {
  /** What matters to them. */
  speech: string;
  /** The player's argument, for the green side and for the growth side. */
  cases: readonly [green: string, growth: string];
  /** When it lands. */
  replies: readonly string[];
  /** How the scientist names it. */
  hint: string;
}

// biome-ignore format: table
export const motiveLines: Readonly<Record<Motive, MotiveLines>> = {
  jobs: {
    speech: "Jobs. I've seen what a lost paycheck does to a family. Tell me who gets work out of it, and I'll listen.",
    cases: ["Cleaning up is work, and those paychecks stay here.", "This means jobs: steady paychecks for people who need them."],
    replies: ["Work for our own people. Now you're talking.", "If it puts names on a payroll, I have to take it seriously."],
    hint: "jobs",
  },
  money: {
    speech: "The budget. Everybody has a wonderful idea, and nobody asks what it costs the town. Show me the sums.",
    cases: ["Do the sums: the damage costs the town more than the cure.", "Do the sums: this is what's best for the town's budget."],
    replies: ["At last, somebody who has done the arithmetic.", "Hm. Over ten years, that does add up."],
    hint: "the town's money",
  },
  lake: {
    speech: "The lake. I remember when you could see the bottom, and eat what you caught. Whatever we do ends up in that water.",
    cases: ["What goes up those stacks and down those drains ends in the lake.", "Only a town that earns something can afford to look after its lake."],
    replies: ["Somebody finally thought of the water.", "If it's good for the fish, I can't call it bad for the town."],
    hint: "the lake",
  },
  votes: {
    speech: "I was sent here to do what people want, not what I want. Show me that the town is behind a thing, and so am I.",
    cases: ["Ask anyone: the town is behind me on this.", "Ask anyone: the town is behind me on this."],
    replies: ["That's what I'm hearing on the doorsteps, too.", "It's true, my mail has been running your way."],
    hint: "what the town thinks",
  },
  health: {
    speech: "People's health. I know which children carry an inhaler to school. Everything else comes second to that.",
    cases: ["Think of the children's lungs. This keeps people out of the clinic.", "Hard times make people sick, too. This is better for their health."],
    replies: ["I could put names to that. You're right.", "Fewer people in that waiting room. Yes, that's the whole point."],
    hint: "people's health",
  },
  woods: {
    speech: "The woods. A tree takes sixty years to grow and ten minutes to fall. Somebody in this room has to speak for them.",
    cases: ["The woods are dying back. This gives the trees a chance.", "If the town can make a living this way, it won't have to sell its woods."],
    replies: ["You've been up there and looked. Most people haven't.", "If it leaves more trees standing, I'm interested."],
    hint: "the woods",
  },
  business: {
    speech: "Main Street. If the shops have customers, the town is alive. I judge everything by who comes through the door.",
    cases: ["Nobody stops to shop in a dirty town. This brings Main Street customers.", "This puts money in pockets, and customers on Main Street."],
    replies: ["Customers. Why did nobody put it like that before?", "The shopkeepers would thank me for that."],
    hint: "Main Street",
  },
  farm: {
    speech: "The farms. This valley fed itself before it did anything else. I want to know what it does to the fields and the harvest.",
    cases: ["I see the harm in my own fields. This means better harvests.", "A growing town is a market for every farm's harvest."],
    replies: ["From one who works the land to another: I believe you.", "If it's good for the harvest, that counts with me."],
    hint: "the farms",
  },
};

export const councillorLines = {
  warm: ["There's my favourite farmer. What can I do for you?", "Good to see you. Pull up a chair."],
  cold: ["Oh. It's you.", "I have very little time, and less of it for you."],
  agreesFor: [
    "All right. You have my vote.",
    "You've convinced me. When they call my name, it's a yes.",
    "I'll vote for it. You have my word.",
  ],
  agreesAgainst: [
    "All right. I'll vote it down.",
    "You've convinced me. When they call my name, it's a no.",
    "It won't get my vote. You have my word.",
  ],
  wantsMore: [
    "I'm not there yet. Give me a reason.",
    "You'll have to do better than just asking.",
    "Perhaps. But I don't hand out votes for nothing.",
  ],
  unmoved: [
    "That may be so, but it isn't what keeps me up at night.",
    "You've been rehearsing that for somebody else.",
    "I don't think you know what I care about.",
  ],
  refuses: ["Learn to keep your word. Then we'll talk.", "I took your word once. Show me it's worth something first."],
  thanksForFavour: [
    "That's all of it! I won't forget this.",
    "You really did it. People in this room mostly just say they will.",
    "Just what I needed. I owe you one.",
  ],
  thanksForGift: ["That's kind. It doesn't buy my vote, mind.", "Well, thank you. I'll take it home with me."],
};

/** For anything that makes no sense to whoever is asked. */
export function fillerReply(): TopicReply {
  return { lines: ["Hm?"] };
}
