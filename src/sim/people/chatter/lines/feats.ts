// What people say about the player's doings. {lb} is a size such as "4-pound"; {label} is a possessive such as
// "the Hugheses'"; {where} is "at the diner" or "at work".

/** In passing: the warm way, and the cool one where there is one. */
// biome-ignore format: table
export const congratsLines = {
  fish: {
    warm: [
      "That {lb} {what} of yours! What was it biting on?",
      "Saw your {what} in the Ledger. They never print mine.",
      "Leave one {what} in the water for the rest of us, will you?",
    ],
    cool: ["Heard about the {what}. Lucky cast.", "So you caught some big {what}. It grows every time I hear it."],
  },
  legend: {
    warm: ["{name}! My grandfather lost three rods to that fish.", "You landed {name}? What'll the old-timers lie about now?"],
  },
  derby: {
    warm: ["There's the winner of the {name}!", "You took the {name}! Some people are still sulking."],
    cool: ["The {name}, was it? Beginner's luck."],
  },
  fairRecord: {
    warm: ["A valley record! What do you feed your {what}?", "I saw your {what} at the fair. I'm still not sure I believe it."],
  },
  ribbons: {
    warm: ["A blue ribbon! I hope you've hung it where the cows can see.", "You gave the old-timers a fright at the fair. Good for you."],
    cool: ["Did all right at the fair, I hear."],
  },
  buck: {
    warm: ["{points} points! I'd have been too shaky to aim.", "That's some buck you brought down. Will it fit over the door?"],
  },
  game: {
    warm: ["A record {what}! I'd have been up the nearest tree.", "That {what} was out in our woods? I walk there!"],
  },
  engaged: {
    warm: ["You and {name}! Oh, I'm so pleased.", "Engaged! Will there be chairs, or do we bring a bale?"],
    cool: ["Getting married, I hear. Well. Good luck."],
  },
  married: {
    warm: ["Here's the newlywed! It suits you.", "Congratulations! That farmhouse was too big for one."],
    cool: ["So you went through with it. Congratulations."],
  },
  baby: {
    warm: ["How's little {name}? Sleeping at all?", "A baby at the farm! Now you've two reasons to be up at five."],
    cool: ["Heard about the baby. You look tired."],
  },
  trespass: {
    warm: ["Hungry? Ask next time. No need to go through {label} fridge.", "In {label} kitchen? I told them there'd be a good reason."],
    cool: ["I heard about {label} kitchen. Keep walking.", "We lock our doors now. Never used to."],
  },
};

/** In conversation: what has been going round. */
// biome-ignore format: table
export const featGossipLines = {
  fish: {
    child: ["Was that {lb} {what} slimy? Did it look at you?"],
    adult: [
      "Your {what} was all the talk {where}. Nobody agrees on the size.",
      "About that {lb} {what}. I don't suppose you'd say where?",
      "Half the town's bought bait since you landed that {what}.",
    ],
  },
  legend: [
    "They were saying {where} that you hooked {name}. Did you?",
    "I always thought {name} was a story to get kids to bed.",
  ],
  derby: [
    "There was a bet {where} on the {name}. I backed you.",
    "You won the {name}! People train all year for that.",
  ],
  fairRecord: ["Your {what} broke a valley record. The judges measured three times."],
  ribbons: ["Ribbons at the fair! The same few families have had those for fifty years."],
  buck: ["{points} points, they're saying. The hunting store wants your picture."],
  game: ["Is it true about the {what}? Biggest the valley's ever seen?"],
  engaged: {
    child: ["Are you really getting married? Can I throw the petals?"],
    adult: ["So {name} said yes. We'd all been wondering when you'd ask."],
  },
  married: {
    child: ["You got married! Did the cows get to come?"],
    adult: ["I saw {name} in town, grinning at a shelf of tins. Your doing.", "A wedding in a farmyard. People are still saying how right it was."],
  },
  baby: {
    child: ["Can {name} come out and play? When, then?"],
    adult: ["Everybody's knitting for {name}. You'll have to stop them at some point."],
  },
  trespass: {
    child: ["You went in {label} house without knocking. You're in so much trouble."],
    adult: ["I ran into {name}. You came up. It wasn't kind.", "Is it true you were in {label} kitchen? In a town this size?"],
  },
};
