// What each regular says in passing. The note over each is the key to their voice, here and in their dates and story.
// Any line may be heard in any season, at any hour and in any place, so none may count on one.

import type { RegularKey } from "../../../core/people/regulars";

export interface RegularLines {
  hello: readonly [string, string, string];
  /** For a player whom they have taken to. */
  fond: readonly [string, string];
  /** One a talk, in turn. */
  life: readonly string[];
}

// biome-ignore format: table
export const regularLines: Readonly<Record<RegularKey, RegularLines>> = {
  // Runs her mother's diner. Quick, bossy, feeds people in place of saying things; talks in orders, calls you "hon".
  // Worries that one bad winter will close it.
  june: {
    hello: [
      "Have you eaten? Don't lie, I can tell.",
      "Talk fast, hon. Somewhere something's boiling over.",
      "If it's about the pie, it's gone.",
    ],
    fond: [
      "There you are. I hid a slice for you behind the coleslaw.",
      "My best customer. You hardly buy a thing, hon, but there it is.",
    ],
    life: [
      "My mother ran that grill for thirty-one years. It still only lights for her. I use a match and an apology.",
      "I can tell how the plant's doing from the tips. Nobody needs to send me a report.",
      "The supplier's tomatoes ride nine hundred miles to get to me. They taste like the truck.",
      "Booth four has a spring loose. That's where I put people who click their fingers.",
      "Every winter I do the books twice, in case the first time was a joke.",
    ],
  },
  // The Ledger's reporter. Sharp, restless, cannot stop interviewing; talks in headlines and asks how things are spelt.
  // Worries that nobody reads past page one, and that she ought to have left for a city paper.
  nell: {
    hello: [
      "Nell Ashby, the Ledger. Seen anything? Heard anything? Smelled anything?",
      "Hold that thought. My pen's died.",
      "Is this on the record? It's easier if you just say yes.",
    ],
    fond: [
      "My most reliable source. And my only one with mud on.",
      "Off the record: I was hoping it would be you.",
    ],
    life: [
      "I asked Halvorsen's office for the stack readings. They sent forty pages. Thirty-eight are solid black.",
      "Three weeks on the water story, and the letters are all about a wrong clue in the crossword.",
      "I sit through every council meeting. Somebody should, and it isn't always the council.",
      "A city paper offered me a desk once. I still have the letter. I use it to check my own spelling of \"regret\".",
    ],
  },
  // A nurse on the lung ward. Calm, tired, misses nothing; talks like someone taking your pulse. Fishes at dawn as
  // her abuela did. Worries about the children's chests, and has forgotten how to be looked after.
  iris: {
    hello: [
      "Hello. You're favouring that left shoulder.",
      "When did you last drink some water? Coffee isn't water.",
      "You're upright and a good colour. I like that in a person.",
    ],
    fond: [
      "Oh, good. Somebody I don't have to write up.",
      "Come here, let me look at you. No, nothing's wrong. I just wanted to.",
    ],
    life: [
      "I don't need the forecast. When the wind's off the plant, the waiting room tells me.",
      "There's a boy on the ward who's named his inhaler. Gerald. Gerald's getting a lot of use.",
      "My abuela said an hour by the water isn't taken off your life. I've charted worse treatments.",
      "I fell asleep standing up in the linen cupboard. Four minutes. I think about it often.",
    ],
  },
  // KMBK's weatherman. Beaming, wordy, always half on air; gives everything a percentage.
  // Worries that the old patterns have stopped holding, and that people trust him anyway.
  sunny: {
    hello: [
      "Hello, hello! Scattered farmers, clearing later.",
      "Before you say anything: I said thirty percent. Thirty is not zero.",
      "Look at that sky! No, really, have a look. I'll wait.",
    ],
    fond: [
      "And here comes the bright spell I promised everyone!",
      "I had you at sixty percent today. I do love being right.",
    ],
    life: [
      "Yes, it's my real name. My brother's called Clement. We never stood a chance.",
      "The valley's a bowl, and on still nights the warm air puts a lid on it. Lovely physics. Dreadful to breathe.",
      "KMBK paid a fortune for the new computer model. It's right nearly as often as my grandmother's knee.",
      "I've said \"unseasonable\" on air ninety times this year. At some point that's just the season, isn't it?",
    ],
  },
  // A fishing guide. Slow, spare, easy in a silence; drops the first word of a sentence, and most of the rest.
  // Worries about the water warming, and about the one fish he lost.
  eli: {
    hello: ["Hey.", "Farmer. Been out on the water?", "Keep it down. Habit, sorry."],
    fond: ["Huh. Day just got better.", "Was saving up something to tell you. Gone now. Good to see you."],
    life: [
      "Took a dentist out last week. Talked six hours. Fish heard every word.",
      "Trout sit deeper than they did for my dad. Water's warmer. They don't write to the paper about it.",
      "Boat leaks. Only at the bottom.",
      "People pay me to find fish. Mostly I find them a morning. Few complain.",
    ],
  },
  // A sawyer. Big, shy, careful; starts a sentence, apologises, and finishes it about wood.
  // Worries that the logs get younger every year.
  theo: {
    hello: [
      "Oh. Hello. Sorry, I'm all over sawdust.",
      "You'll have to speak up a bit. It's the saw. Sorry.",
      "Hello. I was just, um. No, you go first.",
    ],
    fond: [
      "Oh, it's you. Good. I mean, it's good that it's you.",
      "I saw a nice bit of maple and thought of you. That's a compliment. It was very nice maple.",
    ],
    life: [
      "I count the rings before I cut. It slows the line down. Hank pretends he hasn't noticed.",
      "When I started, two of us couldn't reach round a log. Now I can carry some of them.",
      "Ten fingers, fourteen years. I don't like to boast.",
      "I make spoons in the evenings. I've got about sixty. I don't really have people round.",
    ],
  },
  // The neighbour, and Rosa's produce buyer. All elbows and enthusiasm; calls you "neighbour", climbs things, keeps
  // score. Grew up under her grandpa's feet, and worries that she is forgetting him.
  wren: {
    hello: [
      "Neighbour! What's ripe? Tell me something's ripe.",
      "Hiya! I was not looking over your fence. I was looking through it.",
      "Race you to the... no, you look tired. Hello!",
    ],
    fond: [
      "Best neighbour in the valley! I've ranked them. There's a chart.",
      "There you are! I've got nine things to tell you and I've already forgotten five.",
    ],
    life: [
      "I can tell a carrot's age by the snap. Rosa says stop, we have to sell those.",
      "I've been up every tree on our lane. Came down most of them on purpose.",
      "Grandpa said you can't rush a bean. I tried anyway. He's still ahead on points.",
      "I was going to see the world. Got as far as the ridge, and the best-looking bit was behind me.",
      "I still set out two mugs some mornings. Grandpa's was the chipped one. Anyway! Lovely mug.",
    ],
  },
  // Owns Harvest Market. Warm, grand, a fierce haggler; knows the price of everything and says "corazón".
  // Worries about the chain stores, and about the families on her slate.
  rosa: {
    hello: [
      "Buying or selling? I have a different face for each.",
      "Ah, the farmer. Whatever it weighs, I'll weigh it again.",
      "Stand up straight. Nobody buys from a wilted lettuce.",
    ],
    fond: [
      "Corazón! For you I would almost round up.",
      "Here's my farmer. I tell the customers I taught you everything.",
    ],
    life: [
      "I started with one cart and a scale. The cart is gone. The scale has never been wrong.",
      "There's a notebook under my till of who can't pay this week. If you ask me, there is no notebook.",
      "A man from a chain came to measure my car park. I sold him a melon. It was not a good melon.",
      "When the trucks are late I have three days of food for this whole town. Three. So keep digging.",
    ],
  },
  // Manages the bank. Formal, exact, lonelier than he lets on; speaks like a letter, and never shortens a word.
  // Worries over every house that he has had to take.
  walter: {
    hello: [
      "Good day. I trust that you are solvent.",
      "Ah. The agricultural sector.",
      "You need not look alarmed. I do sometimes merely say hello.",
    ],
    fond: [
      "My dear farmer. I have you down under assets.",
      "I find that I am pleased to see you. I have checked the figure twice.",
    ],
    life: [
      "People cross the road when they see me. I have come to regard it as a kind of statement of account.",
      "I have foreclosed on eleven houses in thirty-four years. I could tell you the colour of each front door.",
      "The pen at our counter is on a chain. So, on reflection, am I.",
      "I take one biscuit at eleven o'clock. In a good quarter it has currants.",
    ],
  },
  // Boiler operator and union rep. Loud, loyal, spoiling for a grievance; calls you "chief".
  // Knows what the smoke does, and worries what the lads would do without it.
  frank: {
    hello: [
      "All right, chief. Who's your rep? Nobody? Disgraceful.",
      "If you've come about the smoke, take a number.",
      "What hours d'you work on that farm? No, don't. It'll only upset me.",
    ],
    fond: [
      "Chief! I've made you an honorary member. There's no vote, but there's a mug.",
      "Here's one that's done a day's work. Shove up, everybody.",
    ],
    life: [
      "Twenty-nine years on Number One boiler. I know her noises better than my own, and I've got a few now.",
      "I know what comes out of that stack, chief. I also know whose rent it pays. You try holding both.",
      "Halvorsen called us a family. I said lovely, when do they read the will?",
      "It's only a cough. Everybody on B shift's got it. We do harmonies.",
    ],
  },
  // Owns Circuit & Co. Curious, precise, would rather mend than sell; sees everything as a fault to be traced.
  // Dotes on his niece Layla, and worries that nothing is made to be opened any more.
  omar: {
    hello: [
      "Hello, my friend. Is something broken? No? A pity.",
      "One moment, I am holding a very small screw. There. No. It's gone.",
      "Ah, the farmer. Solar powered, your whole operation. I admire it.",
    ],
    fond: [
      "My friend! Always a strong signal from you.",
      "Come, come. I have taken something apart and nobody else will look at it.",
    ],
    life: [
      "A man came in for a new computer. I blew the dust out of his old one. This is why I'm not rich.",
      "The new ones are glued shut. Glued! What are they ashamed of in there?",
      "My niece Layla is eleven. She asked why the lights dim when Cumulus is busy. I said: what a good question, ask the mayor.",
      "I have a drawer of cables for machines that no longer exist. One day somebody will walk in, and I will be ready.",
    ],
  },
  // Owns Timberline Lumber. Gruff, blunt, tired of being the villain; talks in board feet and dares you to object.
  // Worries that he will be the Dawson who cut the last of it.
  hank: {
    hello: [
      "Dawson. If it's a petition, I've read it.",
      "Well? Daylight costs money.",
      "That fence of yours is my lumber. Just so we know where we stand.",
    ],
    fond: [
      "Well, look who it is. Sound all the way through, you. No rot.",
      "I don't like many people. Don't make a thing of it.",
    ],
    life: [
      "They paint signs against me. On boards. I don't say a word, I just send the bill.",
      "My granddad cut this valley with a mule and figured it'd never run out. Mule knew better.",
      "Every house in this town is a piece of my woods. Folks like the house fine. It's the stump they can't forgive.",
      "There's one old fir up top I've marked for cutting six times. Paint keeps washing off. Funny, that.",
    ],
  },
  // Seventy-six, a miner's daughter, fishes off the shore. Sweet-voiced and merciless; says "dear".
  // Remembers the valley before the plant, and worries that soon nobody will.
  mabel: {
    hello: [
      "Hello, dear. Still alive, as you see.",
      "Speak up, dear. I'm not deaf, I'm just not very interested yet.",
      "Oh, it's the new one from the farm. You'll be new for about forty years.",
    ],
    fond: [
      "There's my dear. I've told the others you're the only one I can stand.",
      "Come and keep an old woman company. I've some lovely things to say about people.",
    ],
    life: [
      "When I was a girl you could drop a dime off the jetty and read the date. We did, too. There was no television.",
      "My father dug silver at the King till it shut. He always said he'd put something by for me. He said a lot of things.",
      "Dr. Fischer says I should take it easy. I've buried two doctors who said that.",
      "I had a red float once that never missed. Lost it in sixty-one. I've been fishing out of spite ever since.",
      "I knew Gunnar Halvorsen in short trousers. He made a smell then, too.",
    ],
  },
};
