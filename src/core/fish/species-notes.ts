// What the angler's journal says of each species: what it is like, how to catch it, and a piece of lore.

import type { SpeciesId } from "./species-table";
import type { FishNotes } from "./species-types";

/**
 * The `Record` over `SpeciesId` makes the compiler ask for a note for each row of the species
 * table and refuse a key that has no row. It does not compare the words with the numbers. The
 * burbot's "winter night" agrees with the 2.2 that ends its `season` and the 2.4 that ends its
 * `time`, and the musky's "Release only" with `release: true`, but only because both were written
 * so. Whoever changes a row's bait, season, depth or release must reread its note. The strings
 * keep one order, looks, then method, then lore, and the type cannot tell them apart if they are
 * swapped.
 */
export const speciesNotes: Readonly<Record<SpeciesId, FishNotes>> = {
  bluegill: [
    "A hand-sized sunfish with a dark blue flap on its gill. Most anglers start here.",
    "Drop a grub or a cricket in the shallows, close to the weeds.",
    "Feeds all day in warm water.",
  ],
  pumpkinseed: [
    "The prettiest sunfish in the valley. Orange belly, blue cheek lines.",
    "Loves worms right up against the lily pads.",
    "It fans out a round nest in the shallows and guards it against fish twice its size.",
  ],
  golden_shiner: [
    "A slim, brassy minnow that travels in flashing schools.",
    "A pinch of bread dough in the shallows. Strike at once: it only nibbles.",
    "Where the shiners scatter, something bigger is hunting.",
  ],
  largemouth: [
    "A green ambusher with a mouth as wide as its head.",
    "Work a frog or a soft plastic past shallow cover at dawn or dusk, best of all ahead of a front.",
    "It will run for the weeds. Steer the rod the other way (A/D).",
  ],
  channel_cat: [
    "Slate grey, with a forked tail and whiskers that taste the water.",
    "Stink bait or cut bait in a deep hole after dark. Rain only helps.",
    "About one in three hundred is an albino, pale as a candle.",
  ],
  bullhead: [
    "A stubby brown catfish that lives where little else will.",
    "Leave a nightcrawler or a hot dog end on the bottom at night.",
    "It crowds round the storm drain. A net full of bullheads is bad news about the water.",
  ],
  koi: [
    "White, orange and black: somebody's ornamental carp, gone wild.",
    "Bread dough in the shallows of the farm pond, and a great deal of patience.",
    "A koi can live sixty years. Nobody will admit to putting them there.",
  ],
  pickerel: [
    "A small, lean pike with a chain pattern down its green sides.",
    "Pull a frog or a spinner along the edge of shallow weeds, by daylight.",
    "It keeps biting right through winter. Mind the teeth.",
  ],
  warmouth: [
    "A dusky, red-eyed sunfish with the mouth of a bass.",
    "Crayfish or crickets, tight against shallow stumps and weeds in summer.",
    "It likes its water warm and green, and all but vanishes in the cold.",
  ],
  goldfish: [
    "A pet that was set free and grew as big as a dinner plate.",
    "Dough or maggots in the shallows on a clear day. It shows only where algae cloud the water.",
    "It roots up the bottom, so the county pays $5 a head for ten a day.",
  ],
  snakehead: [
    "A long, blotched invader with a python's markings. It can breathe air.",
    "Drag a frog or a popper through the thickest weeds on a clear summer day.",
    "It bites only during an invasion, and then the county pays $25 for each. Never put one back.",
  ],
  gar: [
    "A living fossil in armour, with a beak full of needles.",
    "A live minnow in the shallows on a bright summer day. Strike fast: hooks slip off that beak.",
    "It gulps air at the surface and basks by the warm outfall.",
  ],
  bowfin: [
    "An olive brute with one long, rippling fin down its back.",
    "Frogs or crayfish in heavy shallow cover, from dusk into the night.",
    "Its kind swam with the dinosaurs. Warm, green water suits it fine.",
  ],
  perch: [
    "Gold with dark bars and orange fins. It is never alone.",
    "Maggots, minnows or a small jig at middling depth.",
    "It bites best of all in winter, and has a derby of its own at ice-out.",
  ],
  crappie: [
    "A silver, speckled panfish with a mouth like paper.",
    "A minnow or a jig by sunken cover at dusk. Spring is the time.",
    "It lives only in Dazediraz Lake, and goes on feeding under the ice.",
  ],
  smallmouth: [
    "A bronze bass that fights far above its weight.",
    "Crayfish first, then a crankbait or a jig, at middling depth.",
    "It wants clear, moving water and sulks in silt. Expect it to jump.",
  ],
  walleye: [
    "Olive and gold, with glassy eyes made for the dark.",
    "A leech or a minnow in deep water at dusk, best under cloud.",
    "A rare few are blue. The old ones carry a lot of mercury.",
  ],
  pike: [
    "A green torpedo with pale spots and a duck's bill of teeth.",
    "Cast a spoon along shallow weed beds in spring or autumn.",
    "It lies still as a log, then runs hard. It hunts under the ice too.",
  ],
  carp: [
    "Big, bronze and thick-lipped, and warier than it looks.",
    "Dough or boiled potato in the shallows on a clear day. It bites slowly.",
    "It thrives in mud and algae, so it does best when the lake does worst.",
  ],
  rainbow: [
    "A silver trout with a pink stripe and a taste for the air.",
    "A spinner or a fly at middling depth on a grey spring day.",
    "The town stocks them every spring. Now and then one turns up golden.",
  ],
  laketrout: [
    "A big grey char with cream spots, from the coldest depths.",
    "Sink a spoon or a minnow deep. Winter is best.",
    "It can live forty years, but not through many warm summers.",
  ],
  cisco: [
    "A slender silver whitefish that schools in the cold depths.",
    "A small jig or a fly over deep water in winter. The bite is quick.",
    "It is the first to go when a lake turns warm or green.",
  ],
  burbot: [
    "A mottled freshwater cod, long as an eel, with one whisker on its chin.",
    "A minnow or cut bait on the bottom on a winter night.",
    "It spawns under the ice and sleeps the summer away.",
  ],
  musky: [
    "The largest of the pikes, barred and pale gold. The fish of ten thousand casts.",
    "Throw a spoon or a crankbait at shallow cover in autumn, on a strong rod.",
    "Release only. A very few wear a tiger's stripes.",
  ],
  drum: [
    "A grey, humpbacked fish that grinds up snails and crayfish.",
    "A crayfish or a nightcrawler, deep, when summer rain muddies the river.",
    "It grunts when you lift it, and may be seventy years old.",
  ],
  brooktrout: [
    "A small char with a marbled back and a belly like an ember.",
    "Drift a fly or a grub through shady shallows in spring or autumn.",
    "It needs cold water without silt. Fell the woods and the creek loses it.",
  ],
  browntrout: [
    "A butter-brown trout with red spots, and the wariest of them all.",
    "Swing a streamer past cover at dusk, under cloud or in the rain.",
    "It stands warmth better than other trout, and the big ones feed at night.",
  ],
  steelhead: [
    "A rainbow trout that went to sea and came back chrome.",
    "A spoon or a streamer in the river during the spring run.",
    "Needs clean water from the sea to Dazediraz Lake.",
  ],
  rockbass: [
    "A chunky brass panfish with bright red eyes.",
    "A crayfish or a worm beside rocks in the shallows.",
    "It changes colour in minutes to match the stones.",
  ],
  sucker: [
    "A plain, round fish with a mouth that points at the ground.",
    "A worm lying still on the bottom. Spring is best.",
    "It minds neither mud nor the storm drain, and feeds half the valley's pike.",
  ],
  flathead: [
    "A huge mottled catfish with a head like a shovel.",
    "A live minnow by a log in a deep river hole, on a summer night.",
    "It can pass a hundred pounds. Leave the cane pole at home.",
  ],
  eel: [
    "Long, olive and nearly impossible to hold.",
    "A nightcrawler or fish scraps on the bottom in the dead of night.",
    "Born far out at sea, it climbs the river to grow. Hooked, it makes for the nearest snag.",
  ],
  shad: [
    "A big silver herring that comes in from the sea to spawn.",
    "A spoon or a jig in mid-river during the spring run. Strike quickly.",
    "By summer they have nearly all gone back to the sea.",
  ],
  chinook: [
    "The king of salmon: deep, dark-backed and very strong.",
    "A spoon in the river during the autumn run.",
    "It climbs the river once, spawns and dies. Let it take line when it runs.",
  ],
  sculpin: [
    "A thumb-sized lump of a fish, all head and fins.",
    "Lower a grub between the stones in a cold, deep pool.",
    "Silt smothers it. Where there are sculpins, the creek is well.",
  ],
  chub: [
    "A sturdy olive minnow with a dark stripe and a big appetite.",
    "A worm or a cricket in any shallow run.",
    "The male builds a nest of pebbles, carrying them one by one in his mouth.",
  ],
  striper: [
    "A broad silver bass with seven black stripes.",
    "Bunker or bloodworms in the shallows at dawn or dusk, as an autumn front comes through.",
    "It follows the bait up the river, and hunts under the harbor lights.",
  ],
  bluefish: [
    "Sea-blue, fast and always furious.",
    "A spoon or bunker in the shallows in summer.",
    "It chops up more bait than it can eat, and is gone by winter. Mind your fingers.",
  ],
  fluke: [
    "A flatfish with both eyes on its left side, the colour of the sand.",
    "A squid strip or a shrimp on the bottom in summer.",
    "It starts life upright, and then one eye wanders over the top of its head.",
  ],
  seabass: [
    "Smoky black, with blue edges to its fins.",
    "Squid or shrimp, deep and close to rock.",
    "Most begin life as females and end it as males.",
  ],
  scup: [
    "A deep, silvery little fish with a spiny back.",
    "Clams or mussels off the pier in summer.",
    "A famous bait thief. Strike at the first tap.",
  ],
  searobin: [
    "An armoured head, fins like wings, and feelers that it walks on.",
    "Sand fleas or squid on the bottom in summer.",
    "Hardly worth selling, but it croaks at you all the way back to the water.",
  ],
  tautog: [
    "A dark, thick-lipped wrasse with teeth for crushing shells.",
    "A green crab, straight down among the rocks, in autumn.",
    "It dives for its hole the moment it is hooked. Steer it clear (A/D).",
  ],
  mackerel: [
    "A little green-and-black racer with wavy stripes.",
    "A spoon or a jig at middling depth in spring.",
    "It never stops swimming, and gathers under the lamps at night.",
  ],
  puffer: [
    "A small, prickly fish with a yellow flank and a beak.",
    "A bit of shrimp or clam on a summer's day.",
    "It blows itself up like a ball as soon as it leaves the water.",
  ],
  toadfish: [
    "A wide, warty mouth with a little fish behind it.",
    "A green crab on the harbor bottom, right among the pilings.",
    "It grunts like a foghorn, and does better the dirtier the harbor gets.",
  ],
  squid: [
    "Not a fish at all: ten arms, and skin that flickers red and white.",
    "Twitch a jig under the harbor lamps at night.",
    "It lives just one year. Point it away from you when you lift it.",
  ],
  hagfish: [
    "A pink, eyeless rope with no jaws.",
    "Fish scraps on the bottom by the docks at night. It shows only in dirty water.",
    "One of them can turn a bucket of water to slime.",
  ],
  weakfish: [
    "A slim, speckled sea trout with golden fins.",
    "Shrimp or a soft plastic at dusk, in spring and summer.",
    "It is named for its tender mouth, not for its fight.",
  ],
  cod: [
    "Freckled, pot-bellied and bearded, with a pale line down its side.",
    "A jig or a clam in deep water, from a boat. Winter is best.",
    "The harbor was built on cod. It wants the sea cold.",
  ],
  pollock: [
    "The cod's sleek, dark green cousin.",
    "Hop a jig through deep water in the colder months.",
    "It hits on the way up and dives straight back down.",
  ],
  haddock: [
    "A grey cod with a black thumbprint behind each gill.",
    "Clams or mussels on the bottom, well out from the shore.",
    "Old sailors say a saint left that mark when he picked one up.",
  ],
  halibut: [
    "A flatfish the size of a barn door, brown above and white below.",
    "Cut bait on the deepest bottom you can find, on the offshore rod.",
    "It may live fifty years and weigh four hundred pounds.",
  ],
  dogfish: [
    "A small grey shark with a spine before each back fin.",
    "Cut bait or squid in deep water at night, in spring and autumn.",
    "It hunts in packs and can live to sixty. Watch those spines.",
  ],
  lumpfish: [
    "A knobbly green ball with a sucker on its belly.",
    "Shrimp or mussels by deep inshore rocks, in winter and spring.",
    "The male clings to a rock for weeks to guard the eggs.",
  ],
  goosefish: [
    "Mostly mouth, with a fishing rod of its own on its forehead.",
    "A minnow or bunker on the bottom as a front passes, in spring or winter.",
    "It has been known to swallow seabirds. Cooks prize the tail.",
  ],
  wolffish: [
    "Slate blue and eel-shaped, with fangs that crack crabs.",
    "A green crab beside deep inshore rocks in winter.",
    "Release only. It needs the coldest, cleanest sea there is.",
  ],
  mahi: [
    "Green, gold and electric blue, with a blunt forehead.",
    "A popper or squid near the surface, offshore in summer.",
    "It grows faster than almost any fish, and spends half the fight in the air.",
  ],
  yellowfin: [
    "A steel-blue tuna with long, golden sickles for fins.",
    "Squid or bunker offshore in summer. Bring the offshore rod.",
    "It comes with the warm water and leaves with it.",
  ],
  bluefin: [
    "The giant of the tunas, warm-blooded and built like a shell.",
    "Squid or cut bait offshore in autumn, on the heaviest gear you own.",
    "No fish is worth more. Its first run can empty a spool.",
  ],
  mako: [
    "A cobalt shark, and the fastest of them all.",
    "Cut bait or bunker offshore in summer.",
    "Release only. It can leap higher than the boat.",
  ],
  swordfish: [
    "Dark, huge-eyed and armed with a flat blade a third of its length.",
    "Squid and nothing else, deep offshore on a summer night.",
    "It spends its days far down in the dark, and is full of mercury.",
  ],
  bonito: [
    "A small tuna with slanting stripes on its back.",
    "A fast spoon at dawn in autumn, from a boat.",
    "The schools come and go in minutes. Look for diving gulls.",
  ],
  cutthroat: [
    "A golden mountain trout with a red slash under its jaw.",
    "A fly or a cricket at dawn in spring, up at Tamarack.",
    "The high country's own trout. It cannot live in water that has been warmed.",
  ],
  grayling: [
    "Silver and lilac, with a back fin like a sail.",
    "Drift a fly over the shallows at dawn or dusk. Strike quickly.",
    "It bears neither silt nor algae, and is said to smell of thyme.",
  ],
};
