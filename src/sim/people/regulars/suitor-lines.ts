// What the seven who can be courted say when they are. Each one's four dates tell a small story; the last two are
// heard again on later dates, and any may be said on skates.

import type { RegularKey } from "../../../core/people/regulars";

/**
 * One regular's courting lines, filed in `suitorLines` under the regular's key. The table is
 * partial: a regular who cannot be courted has no entry, and `suitorLinesOf` then gives undefined,
 * as it does for a citizen who is no regular. Callers have to allow for that. `giftThanksLine`
 * does so by building a line from the gift: a loved "apple pie" gets "Apple pie! How did you
 * know?". An entry that does exist must have all three fields, so a new suitor cannot be added
 * half written. A gift that is merely liked never reaches this record.
 */
export interface SuitorLines {
  /** Invites the player to the usual date. */
  ask: string;
  /**
   * Exactly four, in the order in which the story is told; a missing or a fifth line does not
   * compile. The order carries meaning: Wren is stuck on ten skips in the second line and reports
   * twelve in the fourth, so swapping them would spoil it. The fourth line of each suitor also
   * looks ahead to another date, such as "Same time next week". As the third and fourth have to
   * bear repeating, neither should depend on being heard just once. The tuple is readonly because
   * everybody who reads the table shares the same array.
   */
  dates: readonly [string, string, string, string];
  /** Thanks for any of the gifts that they love. */
  loveLine: string;
}

// biome-ignore format: table
export const suitorLines: Readonly<Partial<Record<RegularKey, SuitorLines>>> = {
  june: {
    ask: "The Copper Kettle, once I've closed up. I want to watch somebody else carry the plates.",
    dates: [
      "I haven't had an evening off in six years. If I start clearing anything away, hon, take it off me.",
      "I only rang the diner twice on the way here. They said it's not on fire. They said it very quickly.",
      "My mother never once sat down to eat with us. I thought that was what love looked like. This is nicer.",
      "I left the phone in the bread bin. On purpose. Same time next week, and that's an order.",
    ],
    loveLine: "Oh, no. No, this isn't going on the menu. This is going in the back, with me, with the door shut.",
  },
  nell: {
    ask: "Walk the river path with me. I'll leave the notebook at home. The big notebook.",
    dates: [
      "So, where were you born, and what drew you to... I'm interviewing you. Sorry. Ask me one. Go on. Nobody does.",
      "You asked why I stayed. I've been drafting an answer all week. It keeps coming out as \"somebody has to\".",
      "That city desk is still open, you know. I keep not ringing them. I've started to enjoy not ringing them.",
      "Correction: this paper has stated that nothing keeps me here. We regret the error. More next week?",
    ],
    loveLine: "Who told you? I want a name. Oh, never mind. \"Reporter Lost For Words.\"",
  },
  iris: {
    ask: "Come fishing at the lakeshore, before my shift. It's the one hour when nobody needs me.",
    dates: [
      "You don't have to talk. I listen to breathing all day, and yours is the first I haven't had to count.",
      "I lost a patient this week. I don't want advice. Just stay where you are. Yes. Like that.",
      "You asked how I was, and waited for the answer. It's a very effective technique. I'd forgotten it works on me.",
      "I slept eight hours last night. I've looked for other causes and it's you. Repeat weekly, please.",
    ],
    loveLine: "For me? People bring these for the patients. Give me a moment, my pulse is up.",
  },
  sunny: {
    ask: "A stroll along the lakeshore! The evening sky there is the best show in town, and I say that as the other one.",
    dates: [
      "I prepared eleven topics, and they're all clouds. Stop me whenever you like. Nobody's ever got past cumulus.",
      "I missed a storm once. Said fine and dry, and a man lost his barn. I still drive the long way, past where it was.",
      "It's restful, you know. You never ask me what tomorrow's going to do. You just turn up in it.",
      "Long-range outlook: warm, settled, no end in sight. I've never said a hundred percent before. Next week?",
    ],
    loveLine: "Oh, would you look at that! Pure gold, and not a word of it in the forecast!",
  },
  eli: {
    ask: "Lakeshore. First light. I'll bring the spare rod.",
    dates: [
      "You came. Good. That's about all I had prepared.",
      "Dad brought me here Sundays. Never said ten words. Thought he was bored of me. Figure now he was just happy.",
      "Never showed anybody this spot. Clients get the one by the car park.",
      "Spare rod's got your name on it. Burned it in. Spelled right, I think. Next week, then.",
    ],
    loveLine: "Well, now. That's the real thing. Going to go be quiet about it for a while.",
  },
  theo: {
    ask: "We could eat at the Lakeside Diner? If you eat. I mean, of course you eat.",
    dates: [
      "I washed twice. There's still some in my ears, I think. Sawdust. Sorry. You look very nice.",
      "I brought you a spoon. It's cherry. You don't have to use it. It took a few goes, the first nine weren't you.",
      "Green wood warps if you hurry it. You give it a year for every inch. I'm quite thick, is what I'm saying. Thanks for waiting.",
      "I got through a whole day without saying sorry, and it was because I was thinking about this. Could we, next week?",
    ],
    loveLine: "Oh. Apples are my... how did you know? I'm going to eat it very slowly. No, I'm not. Sorry.",
  },
  wren: {
    ask: "The lakeshore, at sundown! I'll show you the good stones. I've been hiding them for years.",
    dates: [
      "Is this a date? It's a date! I've walked here a thousand times and now I don't know what to do with my arms.",
      "Grandpa could skim a stone eleven times. I've been stuck on ten since the funeral. I think I do it on purpose.",
      "I told you all his stories and you laughed in the right places. Now there's two of us who know them. That's a relief.",
      "Twelve skips, yesterday! I cried, and then I wanted to tell you first. Next week I'm going for thirteen. Come and count.",
    ],
    loveLine: "No! Really? That's top of my list! There's an actual list, neighbour, I'll show you!",
  },
};
