// A line of the life log, retold by whoever lived it. No line ends on {place}: "Circuit & Co." brings its own full stop.

// biome-ignore format: table
export const lifeLogLines = {
  seeing: ["I've been seeing {name}. Early days, so don't tell the whole diner.", "{name} and I went for one walk by the river, and now it's a habit."],
  engaged: ["I'm marrying {name} {when}! Three o'clock, on the town hall lawn."],
  engagedToFarmer: ["I keep telling people I'm marrying you. I just like how it sounds."],
  married: ["I married {name}, did you hear? I keep having to practise saying it.", "Married life's good. {name} snores, but I'd been warned."],
  marriedFarmer: ["Marrying you is the best day's work I ever did.", "People call me the farmer's other half now. I don't correct them."],
  movedIn: ["I've moved in with {name}. Between us we own three kettles and no table."],
  split: ["{name} and I called it off. Hard, in a town with one supermarket.", "I'm on my own again. It's fine. I'd rather talk about your cows."],
  splitFromFarmer: ["I'm still getting used to it, you and me being over.", "We can be civil, you and I. It's too small a town for anything else."],
  turned: {
    child: ["I'm {age} now. I had a party and somebody was sick."],
    adult: ["I turned {age} the other day. We're still eating the cake."],
  },
  baby: ["We've had a baby: {name}. I haven't slept, and I don't care.", "{name} grabbed my finger this morning and wouldn't let go. So small!"],
  newJob: ["I've started at {place}, and I've only got lost twice."],
  /** {how} is "laid off", "fired" or "let go". */
  jobLost: ["I was {how} from {place}, so if you hear of anything..."],
  discharged: ["I'm out of the clinic. Kind people, terrible soup."],
  jobEnded: ["I'm not at {place} any more. Long story."],
  retired: ["I've retired from {place}, and I still wake at six."],
  bereaved: ["I keep saving things up to tell {name}. Then I remember."],
  car: ["I bought a car! I've driven it to the harbour and back for no reason at all."],
  computer: {
    child: ["We got a new computer! I'm only allowed an hour, which is nothing."],
    adult: ["I got a new computer. It's very fast at asking for my password."],
  },
  moved: ["We've only just moved in. I'm still finding out which box the forks are in."],
  graduated: ["I'm done with school! Now everyone asks what's next, like I'd know."],
  betterPay: ["I've gone over to {place} for the money. No shame in it."],
  farmhand: ["Thanks for taking me on at the farm. I ache all over, and I like it."],
  supper: ["Thank you again for supper. I've been telling everyone about it."],
  helped: ["I haven't forgotten what you did for me. I don't mean to, either."],
  loan: ["I had to go to the bank for a loan. They were very nice, which was worse."],
  breathless: ["Give me a moment. This air... I can't get to the bottom of a breath."],
  overheated: ["This heat's been getting the better of me. I had to sit down in the street."],
};
