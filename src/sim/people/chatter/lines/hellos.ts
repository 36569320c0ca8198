// What people say in passing. Every line of small talk must fit a bubble: 90 characters, with the longest name in it.

// biome-ignore format: table
export const helloLines = {
  grunt: ["Hmph.", "Oh. It's you.", "Mind where you put those boots."],
  plain: ["Hello there."],
  partner: {
    morning: [
      "Morning, you. I heard you go out before it was even light.",
      "Have you eaten? The cows have, I notice.",
      "There's hay in your hair. No, leave it. It suits you.",
    ],
    day: [
      "There you are. I was just thinking about you.",
      "Don't work right through. That field will still be there tomorrow.",
      "Look at the state of your knees. Good day, then?",
    ],
    evening: [
      "That's enough for one day, love. Come and sit down.",
      "I like the valley best about now, when it goes quiet.",
      "Boots off at the door tonight. I mean it this time.",
    ],
  },
  child: {
    birthday: ["Guess what? I'm {age} today! Not nearly {age}. Actually {age}.", "It's my birthday! I'm {age}, so I get to pick supper."],
    fish: ["Did you really catch that {lb} {what}? All by yourself?"],
    legend: ["Did you really catch {name}? Cross your heart?"],
    cool: ["Hi.", "Are you the farmer? You smell like the farmer.", "I'm allowed out. I asked."],
    warm: ["Hi! Did you bring a cow?", "Watch how fast I can run! Are you watching?", "I'm going to have a farm too. With a slide."],
  },
  /** {word} is "Morning", "Afternoon", "Evening" or "Night". */
  salutation: {
    late: ["Up late, or up early? I can never tell with farmers."],
    warm: ["{word}!", "{word}, neighbour!", "{word}, farmer!"],
    regular: ["{word}! Always good to see you."],
    acquaintance: ["{word}! All well out at the farm?"],
    cool: ["{word}.", "{word}.", "Hello.", "Oh, hi."],
  },
};

/** A citizen's own great day. */
// biome-ignore format: table
export const ownNewsLines = {
  marryingToday: [
    "I'm getting married at three! Is my collar straight? Tell me it's straight.",
    "Town hall lawn, three o'clock. If the smoke blows the other way, it'll be perfect.",
  ],
  marriedToday: [
    "I'm married! The clerk said so, and the clerk is never wrong.",
    "I keep looking at my hand. There's a ring on it!",
  ],
  marriedYesterday: [
    "One whole day married, and my feet still hurt from the dancing.",
    "We got married yesterday. I'm still shaking rice out of everything.",
  ],
  marriedFarmerYesterday: [
    "One whole day married to you. I'd do it again tomorrow.",
    "Yesterday really happened, didn't it? There's still confetti in the yard.",
  ],
  bigBirthday: [
    "I'm {age} today. There's a cake coming, and I'm to act surprised.",
    "{age} today! Don't say I don't look it. No, go on, say it.",
  ],
  birthday: [
    "It's my birthday. Nothing round, so I'm getting away with it quietly.",
    "Birthday today. I'm having pie at the diner, and I'm not sharing.",
  ],
};

// biome-ignore format: table
export const companyLines = {
  wedding: {
    child: ["They're going to kiss. In front of everybody. Yuck.", "I had to wear these shoes. When's the cake?"],
    adult: [
      "{couple}. I saw it coming before either of them did.",
      "Don't {couple} look well? Somebody's even mown the lawn.",
      "I'm not crying. It's whatever's blowing over from the plant.",
    ],
  },
  birthday: ["It's {name}'s birthday. I'm mostly here for the cake.", "We've just sung for {name}. Be glad you missed it."],
  sweet: ["I'm out with {name}, so if I'm not listening, that's why.", "You know {name}? We're... well. It's going nicely."],
  friends: {
    child: ["Me and {name} have a club. You can't be in it, you're too tall.", "{name} says there's a fish in the lake as big as a car."],
    adult: [
      "{name} and I are putting the council to rights. It may take a while.",
      "Just catching up with {name}. Small town, and still we never stop.",
      "{name} got me out of the house. I'd have sat there till bedtime.",
    ],
  },
  /** {he} is "he" or "she". */
  dog: [
    "This is {dog}. Don't worry, {he} only bites sandwiches.",
    "{dog} can smell your cows on you. You've made a friend for life.",
    "I don't walk {dog}. I get walked, and {he} picks the route.",
    "{dog} went in the lake again, and {he} isn't one bit sorry.",
    "Every lamp post in Dazediraz, and {dog} has to read them all.",
  ],
  jog: [
    "Can't stop! If I stop, I won't start again.",
    "I check which way the smoke's blowing, then I run the other way.",
    "You get your exercise for free. The rest of us have to go in circles.",
  ],
  morningJog: ["Once round the block before breakfast. That's the deal I made with the diner."],
  eveningJog: ["Running the day off. It takes about two miles."],
};
