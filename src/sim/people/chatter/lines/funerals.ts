// At a funeral nobody speaks of the weather. As all small talk, every line fits a bubble.

// biome-ignore format: table
export const funeralLines = {
  /** Somebody who lived with the player is buried: the player's partner and children, and then everybody else. */
  playersFamily: {
    child: ["Can we stay a bit longer?", "I picked the flowers myself. Are they the right ones?", "Will you hold my hand?"],
    adult: ["I'm glad we're both here.", "Let's walk home together, after.", "I don't know what to say. Stand here with me."],
  },
  playersLoss: {
    child: ["I'm sorry about {name}.", "I made a drawing for {name}. It's in with the flowers."],
    adult: [
      "I'm so sorry, neighbour. {name} was good to have around.",
      "There's nothing to say, is there? I just wanted to stand here with you.",
      "If you need anything out at the farm, anything at all, you ask me.",
      "{name} always asked after my knees. Nobody else ever does.",
      "You come and sit with us, after. You're not eating alone tonight.",
      "I never saw {name} walk past anybody without a word. I'll miss that.",
      "I'm no good at this. I'm sorry. That's all I've got.",
    ],
  },
  family: {
    child: ["It's very quiet. I don't like it.", "I made a drawing for {name}. It's in with the flowers."],
    adult: [
      "Thank you for coming. It helps, seeing everybody.",
      "I keep turning round to tell {name} who's here.",
      "{name} hated a fuss. Well. We're having one.",
    ],
  },
  others: {
    child: ["We have to be quiet. I'm being quiet.", "I didn't know {name} very well. I wish I had."],
    adult: [
      "I came to say goodbye to {name}.",
      "I never did give back {name}'s ladder. I keep thinking about that.",
      "The valley's a little smaller without {name}.",
      "I kept meaning to call on {name}. You always think there's time.",
      "It's a comfort, everybody coming. {name} would say so too.",
    ],
  },
  /** When nobody knows any more whose funeral it is. */
  plain: ["It's good that you came."],
};
