// What is said about the wedding and the children. The partner's lines fit any of the seven suitors.

import type { RegularKey } from "../../../core/people/regulars";

// biome-ignore format: table
export const familyLines = {
  askLater: [
    "Oh. Ask me again in a while, will you? I want to say it without a wobble.",
    "Not yet, love. That isn't a no. Keep the question somewhere safe.",
  ],
  yes: "Yes. Yes! Get up, get up, of course I will!",
  setTheDate: (day: string) =>
    `${day}, then. Three in the afternoon, in our own front yard, and Agnes the clerk can do the honours.`,
  plans: (day: string, catering: string, isJune: boolean) => [
    `${day}, three o'clock, the front yard. The clerk has it in her book, in ink.`,
    `${isJune ? "I'm" : "June's"} doing the food: ${catering}, cake included. All you have to do is be under the arch on time.`,
  ],

  underTheArch: [
    "You came. I knew you would. My knees weren't so sure.",
    "Look at you. I had something to say, and it's gone clean out of my head.",
    "Everybody's staring and my hands won't keep still. Shall we?",
  ],
  congratulations: (betrothed: string) => [
    "Congratulations! You couldn't have picked a better spot for it.",
    `You look after ${betrothed}, now. We'll all be checking.`,
    "I never cry at weddings. It's your hay.",
    "All the best to you both. Go on, the clerk's looking at her watch.",
  ],
  waitForTheClerk: "Hold that thought. It doesn't count until the clerk's there to hear it.",
  vows: (catering: string) => [
    "I do. I really, really do.",
    "(\"Then by the power vested in me by the town of Dazediraz, you are married. Mind the cake on your way down.\")",
    `(The whole yard is on its feet. There is food until the light goes, and a bill for the catering: ${catering}.)`,
  ],

  notReadyForKids: [
    "One day. I'd like us to be on firmer ground first.",
    "Let's have a bit more time as we are. I've hardly seen you lately.",
  ],
  firstBaby: "A family. Here, with you. Yes. I've already worked out where the cradle goes.",
  anotherBaby: "Another? We'd only just found the floor again. Yes. Of course, yes.",
  babyOnTheWay: "(A baby is due in about ten days.)",
  anyMoment: "Any moment now. I've aired the blankets three times. Don't go far.",
  gettingClose: "I can't sleep. I keep getting up to rock the cradle, for practice.",
  earlyDays: "Happy. Terrified. I've made a list of names and crossed them all out.",
};

/** The regulars who have something of their own to say in the yard. */
// biome-ignore format: table
export const weddingGuestLines: Readonly<Partial<Record<RegularKey, (betrothed: string) => string>>> = {
  june: () => "Three tiers, up your lane, in my car. If anybody breathes on that cake, hon, there'll be a funeral too.",
  mabel: () => "I've been to sixty weddings, dear, and I'm never wrong. You'll do.",
  walter: () => "A merger of which I wholly approve. Forgive me. There appears to be something in my eye.",
  wren: (betrothed) => `What are you talking to me for? ${betrothed} is right there! Go on, neighbour, go, go!`,
  frank: () => "Best kind of union there is, chief. And this tie's a breach of my conditions.",
};
