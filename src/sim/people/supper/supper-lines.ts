// What a supper guest says, from the invitation to the last mouthful. Any grown-up in town may be the guest.

import { capitalize } from "../../../core/text";

// biome-ignore format: table
export const supperLines = {
  // The name stands in mid-sentence and goes in as it is given.
  hasGuest: (guest: string) => `Haven't you got ${guest} coming? Ask me another night, and I'll have you to myself.`,
  hasSomeGuest: "I hear you've got company coming already. Another night, maybe.",
  hasDate: "We've already made plans for that day, remember? One thing at a time.",
  sweetheartAccepts: [
    "You, cooking, for me? I wouldn't miss it.",
    "Just the two of us, at your table? Yes, please.",
  ],
  accepts: [
    "Supper at the farm? I'd like that very much.",
    "A meal I don't have to wash up after? Say no more.",
    "That's good of you. I've always wondered what it's like inside.",
  ],
  // Opens the sentence without being capitalized here, so the caller has to pass words that
  // already start with a capital.
  willCome: (when: string) => `${when}, then. I'll come out to the farmhouse.`,

  arrived: [
    "That road gives a person an appetite. What are we having?",
    "I went without lunch for this. No pressure.",
    "So this is the kitchen. Is that for us, what I can smell?",
    "I've sat down, I hope that's all right. What's cooking?",
  ],
  fed: [
    "I couldn't manage another bite. Is there another bite?",
    "It's so quiet out here. I'll go in a minute. In a minute.",
    "That's the best evening I've had in a good while. Thank you.",
  ],

  // Takes the dish in lower case, because it opens one line and stands inside the other: "leek
  // soup" gives "Leek soup!" and "you made leek soup". Both lines are returned, and the choice is
  // the caller's.
  loved: (dish: string) => [
    `${capitalize(dish)}! That's my favourite, and you knew it, didn't you?`,
    `Oh, you made ${dish}. My very favourite. Don't talk to me until the plate's clean.`,
  ],
  // The dish follows "fond of" directly, so it must read well without an article.
  liked: (dish: string) => [
    `${capitalize(dish)}, lovely. I never get round to making it myself.`,
    `Now, I'm fond of ${dish}, and this is a good one.`,
  ],
  cooked: [
    "You can cook! You kept that quiet.",
    "That's a proper supper. It doesn't taste like this out of a packet.",
    "Mm. Whatever you did to this, keep doing it.",
  ],
  // For something served uncooked. Both lines speak of it as "it", so a singular word fits best:
  // "milk" gives "Oh. Milk. Just as it comes."
  raw: (item: string) => [
    `Oh. ${capitalize(item)}. Just as it comes. Thank you.`,
    `${capitalize(item)}, is it? Well. It's the company that counts.`,
  ],
  homeGrown: "And was all this grown right here on the farm? You can taste it.",
};
