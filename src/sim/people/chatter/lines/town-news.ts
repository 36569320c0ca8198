// The town's own news, as one grown-up tells it to another.

// biome-ignore format: table
export const townGossipLines = {
  death: {
    /** Said to the player, with whom the dead lived. */
    playersOwn: [
      "I'm so sorry about {name}. I don't know what else to say.",
      "We all miss {name}. It must be very quiet out at the farm.",
    ],
    old: [
      "{name} has gone, at {age}. A long life, and most of it right here.",
      "You heard about {name}? {age} years. Knew this valley before the smoke.",
    ],
    young: [
      "{name} died, did you hear? At {age}. It's always too soon.",
      "I keep expecting to see {name} at the market. Gone too soon.",
    ],
    child: [
      "{name} was only a kid. I don't know what to say to the family.",
      "The whole street's gone quiet since {name}. Just a kid.",
    ],
  },
  baby: ["The {family} have had a baby: {name}. Good lungs, the neighbours say."],
  engaged: [
    "{names} are engaged! They've booked the town hall lawn.",
    "Did you hear about {names}? About time one of them asked.",
  ],
  married: [
    "{names} got married on Saturday. Even the clerk had a sniffle.",
    "{names} are married now. Half the town gave them a toaster.",
  ],
  seatWon: ["So you're on the council now. I've a list, when you have a minute."],
  newMayor: [
    "A new mayor, then. Let's see what {mayor} makes of that desk.",
    "The town wanted a change, and it got {mayor}. We'll see.",
  ],
  sameMayor: [
    "{mayor} again. Saves repainting the door, I suppose.",
    "All those leaflets, and it's still {mayor} at the town hall.",
  ],
};
