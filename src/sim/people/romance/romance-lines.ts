// The lines of a courtship that all seven suitors share. None may assume whom they are said by, or to.

import { fullStop } from "../../../core/text";

// biome-ignore format: table
export const romanceLines = {
  // Takes the rival's first name, not the full one. `dateRefusal` passes the list on to
  // `replyOfTheDay`.
  spokenFor: (rival: string) => [
    `Aren't you seeing ${rival}? It's a small valley. I'd rather not be the next thing it talks about.`,
    `I think that's a question for ${rival}, don't you?`,
  ],
  tooSoon: [
    "That's kind. I'd like to know you a bit better first.",
    "Not just yet. Keep stopping by, though. I mean that.",
  ],
  firstYes: "Yes. I'd like that.",
  eager: ["I was hoping you'd ask.", "Another one? Yes. I'd already kept the time free."],
  // `when` opens the sentence, so it has to come with its capital, as `whenPhrase` gives it:
  // "Tonight at 8:30, at the Copper Kettle". The place follows "at" and brings its own article, or
  // none, as in "at our spot".
  dontBeLate: (when: string, place: string) => `${when}, at ${place}. Don't be late.`,

  skateInvites: [
    "The lake's frozen. Come skating at the rink, and we'll see which of us falls first.",
    "They've swept the rink on the lake. Bring thick socks and no dignity.",
  ],
  eagerToSkate: ["Yes! Where did we put the skates?", "I thought you'd never ask. My bruises have only just faded."],
  skateDateLines: [
    "Hold on to me. No, that's not romance, I really am going over.",
    "Listen. You can hear the ice singing, right across the lake.",
    "I can't feel my toes and I don't want to go in.",
    "Once more round. I've nearly worked out how to stop.",
  ],
  contented: ["This is nice. Let's not go just yet.", "I'm glad you came.", "No need to say anything. I'm happy as we are."],
  // The brackets mark it as narration, not speech. The amount arrives already formatted, and is
  // the sum that was charged. `dateTalk` adds this after the story, for dinners alone.
  bill: (place: string, amount: string) => `(Dinner for two at ${place}. You pick up the bill: ${amount}.)`,

  houseIsTaken: "There's somebody living there already. I can count toothbrushes.",
  dontRush: [
    "I like where this is going. Let's not run there.",
    "Ask me again after a few more dates. I want to be sure, and I nearly am.",
  ],
  movingIn: [
    "Yes. Yes! I've been half packed for a week.",
    "And I'll pay my way. Part of my wages goes in the farm's kitty, every day. Don't argue.",
  ],

  // The firm's name opens the second sentence and takes a singular verb, so it has to read well in
  // both places. Meant for a partner who owns the firm.
  ownersDay: (firm: string) => `Run off my feet. ${firm} doesn't look after itself.`,
  // The employer's name ends the inner sentence, so its stop is left to `fullStop` and not written
  // into the template. With no name known the caller passes "work", which gives "It's always long
  // at work".
  workersDay: (employer: string) => `Long. ${fullStop(`It's always long at ${employer}`)} It's better now.`,
  quietDay: "Quiet. I watched the light go round the yard, and I'm not sorry.",
  // The amount is the week's sum so far, not the last day's share. `howWasYourDay` uses the line
  // when that sum is above zero.
  kitty: (amount: string) => `I've put ${amount} in the kitty this week, by the way.`,
  compliment: "The farm's looking well. I stop at the gate sometimes, just to look at it.",

  hurt: [
    "Oh. I thought it was. I'd like to be on my own now.",
    "Right. Well. Thank you for saying it to my face.",
  ],

  // A function because the first line names the place. That is the place of the missed date, kept
  // in `stoodAt`, since the date itself is cleared at midnight. The other two lines must stay true
  // of any place.
  reproaches: (place: string) => [
    `I waited at ${place}, you know. Longer than I'd like to admit.`,
    "Oh, so you do still live around here.",
    "I kept thinking you'd be along in a minute. I felt such a fool.",
  ],
  welcomeHome: [
    "You're home. Boots!",
    "There you are. The house is too quiet without you.",
    "I heard the gate and hoped it was you.",
    "Come in, love. Tell me what grew.",
  ],
  partnerAbroad: [
    "Hello, you. Don't I know you from breakfast?",
    "There's a face I'd cross the valley for.",
    "Hello, love. You've got straw in your hair. No, leave it.",
  ],
  longAbsence: [
    "Hello, stranger. I'd started to think the farm had swallowed you.",
    "It's been a while. I wasn't counting. It's been over a week.",
  ],
  fond: "I was just thinking about you. It happens a lot lately.",
};
