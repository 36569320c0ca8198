// The weather. The seasons' lists run from spring to winter.

/** In passing. */
// biome-ignore format: table
export const weatherGreetingLines = {
  storm: {
    child: ["Did you hear that one? I wasn't scared.", "I'm counting after the flash! I only got to three!"],
    adult: ["Get indoors, it's coming straight over the lake!", "Hold on to your hat!", "Is your barn door shut? I hope your barn door's shut!"],
  },
  stormLastNight: ["Some storm last night! Did it wake you too?", "Still got a roof after last night?"],
  stormEarlier: ["That storm came down the valley fast, didn't it?", "Watch out for branches. The storm's left them everywhere."],
  snow: {
    child: ["It's snowing! I ate some!", "Don't step there! I'm saving that bit for a snowman."],
    adult: ["Here it comes. I can't even see the smokestack.", "Go easy on the farm road, it's settling."],
  },
  afterSnow: ["Look at it all! Even the coal heap's white.", "Dug yourself out, then? That was a lot of snow."],
  rain: {
    child: ["I found a puddle that goes over my boots!"],
    adult: ["Wet one! Good for your carrots, I suppose.", "At least it washes the soot off the sills.", "And I hung the sheets out. You're welcome."],
  },
  heat: ["Too hot to talk. Hello.", "I'd give anything to be in the lake right now.", "The road's gone soft. Feel it!"],
  cold: ["Can't feel my face. Am I smiling?", "Cold enough to freeze the milk in the cow!", "Keep moving, or they'll find you in spring."],
  smog: ["You can taste the plant today.", "Is that you? I can hardly see across the street."],
  clear: [
    ["Smell that? Things are growing.", "First day I've been out without a coat!"],
    ["What a day! The lake's like glass.", "Not a cloud. You'll be watering tonight."],
    ["Have you seen the ridge? It's all gone gold.", "Crisp as an apple out here."],
    ["Sun on the frost. Almost worth the winter.", "So clear you can count the pines on the ridge."],
  ],
};

/** In conversation. */
// biome-ignore format: table
export const weatherTalkLines = {
  storm: {
    child: ["If lightning hits the lake, do all the fish light up?"],
    adult: ["Let's be quick. I don't like standing near anything tall in this.", "The lights have flickered twice already. I've got the candles out."],
  },
  afterStorm: {
    child: ["In the storm our bin went all the way down the street. By itself!"],
    adult: ["How did your crops take the storm? It flattened my one tomato plant."],
  },
  stormLastNight: ["I lay awake half of last night, listening to the gutters come loose."],
  stormEarlier: ["I got caught in that storm earlier. My shoes may never dry."],
  snow: {
    child: ["We're making a snow fort. It's got a kitchen."],
    adult: ["I shovel the path, the plough fills it in. We've an understanding.", "Snow stays white about a day here. Then the east wind gets at it."],
  },
  heat: {
    child: ["It's so hot my crayons went bendy."],
    adult: [
      "I've been doing my shopping very slowly, by the freezers.",
      "Look in on the old folks if you're passing. They won't say they're suffering.",
      "Every fan in town is running. I hope the plant can keep up.",
    ],
  },
  cold: ["There was ice on the inside of my window this morning. The inside!", "How do your cows stand this cold? I've got three socks on each foot."],
  smog: ["We can't open a window. It gets in your hair, your bread, everything.", "Everybody's coughing. The clinic's got people waiting outside."],
  rain: ["The river's up. It always goes the colour of tea when it rains.", "You're the only one in the valley who looks pleased about this rain."],
  hotYesterday: ["Wasn't yesterday a scorcher? I slept on the kitchen floor."],
  wetYesterday: ["All that rain yesterday! There was a duck in the market car park."],
};

/** When the weather gives nothing to remark on. `early` holds for the first `days` of the season. */
// biome-ignore format: table
export const seasonTalkLines = [
  {
    days: 2,
    early: ["Spring at last. I'd forgotten the ground had a smell.", "The birds are back on the lake. What are you putting in first?"],
    later: ["Everything's shooting up. You can nearly hear it, out your way.", "Blossom all down the river path. My nose is running, but it's worth it."],
    child: ["I've got tadpoles in a jar. One of them has a leg!"],
  },
  {
    days: 2,
    early: ["Here's summer. The visitors will be down at the Shores any day now."],
    later: ["These long evenings! I never get to bed, and I never get anything done.", "Summer's half gone and I've not been in the lake once."],
    child: ["I can swim to the deep part now. Nearly. With one foot down."],
  },
  {
    days: 4,
    early: ["Will you enter anything in the fall fair? Somebody should beat the old-timers.", "Autumn already. You must be run off your feet with the harvest."],
    later: ["I rake, the wind blows, I rake. I think they're the same leaves.", "Got your firewood in? Timberline puts the price up at the first frost."],
    child: ["I jumped in a leaf pile and there was a slug in it."],
  },
  {
    days: 2,
    early: ["That's winter, then. You can tell by the smoke: every chimney's at it."],
    later: ["What does a farmer do all winter? I've always wondered.", "Dark when I get up, dark when I get home. Roll on spring."],
    child: ["Look, I can breathe smoke! I'm the power plant!"],
  },
];
