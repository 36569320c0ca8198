// The pools from which a townsperson's first words are drawn.

export interface ByAge {
  adult: readonly string[];
  /** Children say the same as adults unless they have their own. */
  child?: readonly string[];
}

// biome-ignore format: table
export const openerLines = {
  baby: [
    "(A long, serious look. Then a bubble.)", "(A small hand closes around your finger, and keeps it.)",
    "(Something is said, at length, in no language you know.)",
  ],
  woken: {
    child: ["Mmf... Mom? Is it morning?", "*yawns* I was asleep..."],
    adult: ["Mm? Wha... It's the middle of the night.", "Do you know what time it is?", "*groans* Can this wait until morning?"],
  },
  intruded: {
    child: ["Mom! There's someone in the house!", "Who are you? You can't just come in here!"],
    adult: [
      "Whoa! What are you doing in my house?", "Excuse me, we don't just walk into people's homes here.",
      "The door was closed for a reason, farmer.",
    ],
  },
  welcomedIn: ["Oh! Come in, I suppose. You're always welcome.", "Well, look who let themselves in. Sit down."],
  atSupper: [
    "We're just sitting down to eat.", "You caught us at supper.", "Supper's on the table. Quickly, it's getting cold.",
  ],
  atWork: ["I'm on the clock, but go ahead.", "Hi. I'm working, so make it quick.", "Can't stop long, the boss is watching."],
  inClass: ["Shh! We're in class.", "I can't talk, we're doing fractions."],

  fondChild: ["Hi! Are you the farmer? You're cool.", "Hey! Do you have any carrots? Just kidding. Kind of."],
  shyChild: ["Um, hi.", "Hello. Mom says not to talk to strangers but you're the farmer, right?"],
  fond: ["Well if it isn't my favorite farmer!", "Hey neighbor, good to see you.", "There you are! How's the farm?"],
  cold: ["Oh. It's you.", "Make it quick, I'm busy.", "What do you want?"],

  school: ["Pine Hill School is okay. Recess is the best part.", "We have a spelling test tomorrow. I'm gonna fail."],
  noSchool: [
    "There's no school in Dazediraz, so I do lessons at the kitchen table.",
    "Mom says they might build a school on Pine Hill someday.",
  ],
  homemaker: [
    "I stay home with the kids. It's a full-time job, trust me.",
    "Somebody has to keep this household running while everyone's at work.",
  ],
  shakyFirm: ["Word is they might cut shifts.", "Things are shaky there right now."],
  retired: ["Retired. I've seen this valley change a lot.", "I'm retired, so I watch the town go by."],
  jobHunting: ["If you hear of anything, tell me.", "Maybe Timberline is hiring.", "Lumen only wants engineers."],

  content: {
    child: ["I got to play games all weekend!", "Mom got me a new Lumen laptop!"],
    adult: ["Life's pretty good right now, honestly.", "We're doing all right. Can't ask for more."],
  },
  renting: ["Rent went up again.", "The apartment's small, but it's home."],
  poacher: [
    "Whoa. You didn't see anything, okay?", "It was already dead when I got here. Honest.",
    "Look, the tags sold out and my freezer's empty.",
  ],
};

/** Of two needs that are as badly met, the earlier one is spoken of. */
export const needOrder = ["food", "fun", "ai", "health", "air"] as const;

// biome-ignore format: table
export const needLines: Readonly<Record<(typeof needOrder)[number], ByAge>> = {
  food: {
    adult: ["Groceries cost a fortune. We skipped dinner twice this week.", "Food prices are eating us alive."],
    child: ["I'm hungry a lot. We had noodles again."],
  },
  fun: {
    adult: ["I'd love a new computer to game on, but the bills come first.", "The old PC finally died. No more gaming nights."],
    child: ["My computer is soooo slow, I can't even play Blockfall anymore.", "Everybody has a Lumen rig except me."],
  },
  ai: {
    adult: [
      "I had to cancel my AI assistant. Honestly, I miss it more than TV.",
      "Everyone's got an AI helper now. I can't afford the subscription.",
    ],
  },
  health: {
    adult: ["My chest's been tight since the last smog.", "Been in and out of the clinic. Dr. Fischer says it's the air."],
  },
  air: {
    adult: ["You can taste the plant on the bad days.", "Some mornings I can't see the end of the street."],
    child: ["The air smells like pennies sometimes."],
  },
};
