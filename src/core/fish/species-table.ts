// Every fish of the valley. The order is behaviour: a bite walks it, the journal lists by it, and a row's position
// fixes that species' first town record. A new species goes at the end.

import type { SpeciesRow } from "./species-types";

// biome-ignore format: table
export const speciesRows = {
  bluegill: {
    name: "Bluegill", water: ["pond", "lake"], guild: "general", rarity: 1, w: [0.1, 0.35, 2.2], k: 9.5,
    shape: "panfish", col: ["#5c7a4a", "#e0a24a", "#2d3e6a"], fight: "jumper", power: 0.35, hook: 0.55, price: 3,
    depth: "shallow", cover: 0.6, time: [1.2, 1.1, 1.2, 0.3],
    bait: { worm: 1.3, cricket: 1.4, dough: 0.6, fly: 1, jig: 0.5 },
  },
  pumpkinseed: {
    name: "Pumpkinseed", water: ["pond", "lake", "beaver"], guild: "general", rarity: 1, w: [0.1, 0.3, 1.5], k: 9.3,
    shape: "panfish", col: ["#6f8a4c", "#f08a2a", "#4bb3c9"], fight: "jumper", power: 0.32, hook: 0.55, price: 3,
    depth: "shallow", cover: 0.7, bait: { worm: 1.4, cricket: 1.2, fly: 0.9 },
  },
  golden_shiner: {
    name: "Golden shiner", water: ["pond", "lake", "beaver"], guild: "general", rarity: 1, w: [0.05, 0.15, 0.6], k: 11,
    shape: "trout", col: ["#b9a85a", "#f1e7b8", "#c9a54a"], fight: "runner", power: 0.2, hook: 0.45, price: 1.5,
    depth: "shallow", bait: { dough: 1.5, worm: 0.9, fly: 1 },
  },
  largemouth: {
    name: "Largemouth bass", water: ["pond", "lake"], guild: "general", rarity: 2, w: [0.8, 2.6, 13], k: 12.3,
    shape: "bass", col: ["#4f6a3a", "#dcd7b0", "#2c3a22"], fight: "snagger", power: 1, hook: 0.7, price: 4,
    depth: "shallow", cover: 0.9, time: [1.7, 0.6, 1.7, 0.7], weather: { overcast: 1.3, front: 1.5 },
    bait: { softplastic: 1.6, popper: 1.4, crankbait: 1.3, minnow: 1.3, spinner: 1, worm: 0.7 },
  },
  channel_cat: {
    name: "Channel catfish", water: ["pond", "lake", "river"], guild: "general", rarity: 2, w: [0.8, 3.5, 30], k: 13.5,
    shape: "catfish", col: ["#6b7580", "#dfe3e6", "#3b4148"], fight: "bulldog", power: 1.1, hook: 1.2, price: 3,
    depth: "deep", time: [1, 0.4, 1.3, 1.9], weather: { rain: 1.4 },
    bait: { cutbait: 1.6, worm: 1.1, dough: 1.1, minnow: 1 },
  },
  bullhead: {
    name: "Brown bullhead", water: ["pond", "lake", "river", "beaver"], guild: "tolerant", rarity: 1, w: [0.2, 0.8, 5],
    k: 12.2, shape: "catfish", col: ["#5a4632", "#d8c79a", "#2f261b"], fight: "bulldog", power: 0.5, hook: 1.1,
    price: 1.5, depth: "deep", time: [1, 0.5, 1.2, 1.8], bait: { worm: 1.5, cutbait: 1.2, dough: 1 },
  },
  koi: {
    name: "Koi", water: ["pond"], guild: "tolerant", rarity: 3, w: [2, 6, 22], k: 11.8, shape: "carp",
    col: ["#f2f0ea", "#e8612c", "#1c1c1c"], fight: "bulldog", power: 0.9, hook: 1, price: 12, depth: "shallow",
    weightMul: 0.5, bait: { dough: 1.8, worm: 0.6 },
  },
  pickerel: {
    name: "Chain pickerel", water: ["pond", "lake", "beaver"], guild: "general", rarity: 1, w: [0.3, 1.2, 9.4], k: 15,
    shape: "pike", col: ["#6a7a3a", "#efe8c0", "#2a3016"], fight: "runner", power: 0.8, hook: 0.6, price: 2,
    depth: "shallow", cover: 0.9, time: [1.3, 1.1, 1.2, 0.4], season: [1.2, 0.9, 1.2, 1.1],
    bait: { frog: 1.6, minnow: 1.4, spinner: 1.3, spoon: 1.2, softplastic: 1 },
  },
  warmouth: {
    name: "Warmouth", water: ["pond", "lake"], guild: "tolerant", rarity: 1, w: [0.1, 0.35, 2.4], k: 9.9,
    shape: "panfish", col: ["#5a4a2c", "#e0c090", "#8a2a1a"], fight: "jumper", power: 0.45, hook: 0.6, price: 2.5,
    depth: "shallow", cover: 0.9, time: [1.5, 0.8, 1.5, 0.6], season: [1, 1.4, 1, 0.3],
    bait: { crayfish: 1.6, cricket: 1.4, worm: 1.3, grub: 1.2, softplastic: 0.8 },
  },
  goldfish: {
    name: "Feral goldfish", water: ["pond", "lake"], guild: "tolerant", rarity: 2, w: [0.3, 1.5, 9], k: 10.5,
    shape: "carp", col: ["#f07e18", "#f8c04a", "#fff0d0"], fight: "bulldog", power: 0.7, hook: 0.9, price: 1,
    depth: "shallow", cover: 0.5, time: [1, 1.2, 1, 0.6], season: [1.1, 1.3, 1, 0.3], weather: { clear: 1.2 },
    bait: { dough: 1.6, maggot: 1.5, potato: 1.2, worm: 0.8, grub: 0.8 },
  },
  snakehead: {
    name: "Northern snakehead", water: ["pond", "lake"], guild: "tolerant", rarity: 3, w: [1, 5, 18], k: 14,
    shape: "pike", col: ["#5a5236", "#d8cfa8", "#2a2616"], fight: "snagger", power: 1.3, hook: 0.7, price: 3,
    depth: "shallow", cover: 1, time: [1.3, 1.3, 1.2, 0.5], season: [0.8, 1.6, 1, 0.1], weather: { clear: 1.3 },
    bait: { frog: 1.8, popper: 1.5, minnow: 1.3, softplastic: 1.2, crayfish: 1 },
  },
  gar: {
    name: "Longnose gar", water: ["lake", "river"], guild: "tolerant", rarity: 2, w: [1, 5, 50], k: 21, shape: "pike",
    col: ["#6a6440", "#e8e2c8", "#1e1c10"], fight: "jumper", power: 1.1, hook: 0.45, price: 1, depth: "shallow",
    cover: 0.5, time: [1.2, 1.4, 1.1, 0.4], season: [0.8, 1.6, 1, 0.2], weather: { clear: 1.3 },
    bait: { minnow: 1.6, frog: 1.3, cutbait: 1, scraps: 1 },
  },
  bowfin: {
    name: "Bowfin", water: ["lake", "pond"], guild: "tolerant", rarity: 2, w: [1, 4, 21.5], k: 13.9, shape: "carp",
    col: ["#4a5a2a", "#dcdca8", "#2e8a78"], fight: "bulldog", power: 1.3, hook: 0.8, price: 1.5, depth: "shallow",
    cover: 1, time: [1.2, 0.5, 1.6, 1.5], season: [1.3, 1.3, 1, 0.3],
    bait: { frog: 1.6, crayfish: 1.4, cutbait: 1.2, minnow: 1.2, nightcrawler: 1 },
  },
  perch: {
    name: "Yellow perch", water: ["lake", "river", "beaver"], guild: "general", rarity: 1, w: [0.1, 0.4, 2.8], k: 10.8,
    shape: "bass", col: ["#b9a640", "#f1ecd0", "#e06a28"], fight: "jumper", power: 0.35, hook: 0.6, price: 4,
    depth: "mid", season: [1.2, 0.9, 1, 1.4], bait: { worm: 1.3, minnow: 1.4, jig: 1.3, spinner: 0.8 },
  },
  crappie: {
    name: "Black crappie", water: ["lake"], guild: "general", rarity: 1, w: [0.2, 0.6, 4.5], k: 10.6, shape: "panfish",
    col: ["#8b9a86", "#e7ece2", "#2e332e"], fight: "jumper", power: 0.4, hook: 0.5, price: 4, depth: "mid", cover: 0.6,
    time: [1.4, 0.6, 1.6, 1.1], season: [1.5, 0.9, 1.1, 1], bait: { minnow: 1.5, jig: 1.5, worm: 0.8 },
  },
  smallmouth: {
    name: "Smallmouth bass", water: ["lake", "river"], guild: "general", rarity: 2, w: [0.6, 2, 9], k: 12.2,
    shape: "bass", col: ["#7a6a3e", "#e2dcc0", "#3f3421"], fight: "jumper", power: 1.15, hook: 0.6, price: 4,
    depth: "mid", bait: { crankbait: 1.4, jig: 1.4, minnow: 1.3, softplastic: 1.2, spinner: 1.1, streamer: 1 },
  },
  walleye: {
    name: "Walleye", water: ["lake", "river"], guild: "general", rarity: 2, w: [0.8, 2.8, 16], k: 13.6, shape: "pike",
    col: ["#8a7a3c", "#e8e3c8", "#3f3a22"], fight: "diver", power: 0.8, hook: 0.8, price: 6, depth: "deep",
    time: [1.4, 0.35, 2, 1.6], season: [1.2, 0.8, 1.2, 1.2], weather: { overcast: 1.4, rain: 1.2 },
    bait: { minnow: 1.6, jig: 1.5, crankbait: 1.1, worm: 0.9 },
  },
  pike: {
    name: "Northern pike", water: ["lake", "river"], guild: "general", rarity: 2, w: [1.5, 5, 40], k: 15.8,
    shape: "pike", col: ["#4f6b3b", "#e8e2c4", "#c7c46a"], fight: "runner", power: 1.2, hook: 0.6, price: 3,
    depth: "shallow", cover: 0.8, season: [1.3, 0.8, 1.3, 1.1],
    bait: { spoon: 1.7, spinner: 1.4, minnow: 1.3, crankbait: 1.2, streamer: 1.2 },
  },
  carp: {
    name: "Common carp", water: ["lake", "river", "pond"], guild: "tolerant", rarity: 1, w: [2, 7, 55], k: 12.5,
    shape: "carp", col: ["#8a6a2c", "#e1c47a", "#5a4020"], fight: "bulldog", power: 1.2, hook: 1.3, price: 1,
    depth: "shallow", time: [1, 1.1, 1, 0.8], weather: { clear: 1.2 }, bait: { dough: 1.8, worm: 0.8 },
  },
  rainbow: {
    name: "Rainbow trout", water: ["lake", "river", "creek", "alpine", "mtcreek"], guild: "cold", rarity: 2,
    w: [0.5, 1.6, 20], k: 13.4, shape: "trout", col: ["#7c8a70", "#f0e6e2", "#d45a78"], fight: "jumper", power: 0.95,
    hook: 0.5, price: 7, depth: "mid", season: [1.4, 0.7, 1.2, 0.8], weather: { overcast: 1.3 },
    bait: { spinner: 1.4, worm: 1.2, fly: 1.4, dough: 0.8, spoon: 1 },
  },
  laketrout: {
    name: "Lake trout", water: ["lake", "alpine"], guild: "cold", rarity: 3, w: [2, 6, 50], k: 14.5, shape: "trout",
    col: ["#5a6660", "#e6e8dc", "#c9d0b0"], fight: "diver", power: 1.1, hook: 0.7, price: 9, depth: "deep",
    season: [1.3, 0.6, 1.2, 1.5], bait: { spoon: 1.6, minnow: 1.4, jig: 1.2 },
  },
  cisco: {
    name: "Cisco", water: ["lake", "alpine"], guild: "cold", rarity: 2, w: [0.3, 0.9, 5], k: 13, shape: "trout",
    col: ["#8d9aa4", "#eef0f0", "#5e6a74"], fight: "runner", power: 0.5, hook: 0.45, price: 4, depth: "deep",
    season: [1, 0.6, 1.2, 1.5], bait: { jig: 1.4, fly: 1.3, minnow: 0.8 },
  },
  burbot: {
    name: "Burbot", water: ["lake", "river", "alpine"], guild: "cold", rarity: 3, w: [1, 3, 20], k: 15.5, shape: "eel",
    col: ["#5c5a3a", "#cbc39a", "#2e2c1c"], fight: "diver", power: 0.8, hook: 1.1, price: 5, depth: "deep",
    time: [0.8, 0.2, 1.2, 2.4], season: [0.4, 0.1, 0.5, 2.2], bait: { minnow: 1.5, cutbait: 1.5, jig: 1.1 },
  },
  musky: {
    name: "Muskellunge", water: ["lake"], guild: "general", rarity: 3, w: [5, 14, 67], k: 16, shape: "pike",
    col: ["#8a8a58", "#e4dfc6", "#4b4b2c"], fight: "runner", power: 1.5, hook: 0.5, price: 2, depth: "shallow",
    cover: 0.7, season: [0.8, 1, 1.4, 0.6], weightMul: 0.5, release: true,
    bait: { spoon: 1.5, crankbait: 1.5, minnow: 1.2, streamer: 1.1 },
  },
  drum: {
    name: "Freshwater drum", water: ["lake", "river"], guild: "tolerant", rarity: 1, w: [0.5, 3, 54], k: 11.8,
    shape: "bass", col: ["#8a8a8a", "#e8e8e2", "#4a4a4a"], fight: "diver", power: 1, hook: 0.9, price: 1.5,
    depth: "deep", cover: 0.3, time: [1.1, 1.1, 1.1, 0.9], season: [0.8, 1.4, 1.2, 0.4], weather: { rain: 1.3 },
    bait: { crayfish: 1.6, nightcrawler: 1.5, worm: 1.2, jig: 1, minnow: 0.9 },
  },
  brooktrout: {
    name: "Brook trout", water: ["creek", "river", "mtcreek", "beaver", "alpine"], guild: "cold", rarity: 3,
    w: [0.2, 0.7, 14], k: 13.2, shape: "trout", col: ["#4c5e3a", "#f08040", "#e8d27a"], fight: "jumper", power: 0.7,
    hook: 0.45, price: 10, depth: "shallow", cover: 0.5, season: [1.3, 0.8, 1.4, 0.4],
    bait: { fly: 1.6, worm: 1.2, spinner: 1.1, cricket: 1.2 },
  },
  browntrout: {
    name: "Brown trout", water: ["river", "creek", "lake", "alpine", "mtcreek"], guild: "cold", rarity: 2,
    w: [0.5, 1.8, 30], k: 13.4, shape: "trout", col: ["#8a6a3a", "#efe0b8", "#b83a2a"], fight: "jumper", power: 1,
    hook: 0.5, price: 7, depth: "mid", cover: 0.6, time: [1.5, 0.5, 1.8, 1.3], weather: { overcast: 1.4, rain: 1.3 },
    bait: { streamer: 1.5, fly: 1.3, spinner: 1.2, minnow: 1.2, worm: 1 },
  },
  steelhead: {
    name: "Steelhead", water: ["river"], guild: "cold", rarity: 3, w: [3, 8, 30], k: 13.6, shape: "salmon",
    col: ["#7a8a96", "#eef0ee", "#c85a7a"], fight: "jumper", power: 1.4, hook: 0.5, price: 9, depth: "mid",
    season: [1.8, 0.1, 0.6, 1], run: { season: 0, water: "river" },
    bait: { spoon: 1.3, fly: 1.2, streamer: 1.3, jig: 1.1, worm: 0.8 },
  },
  rockbass: {
    name: "Rock bass", water: ["river", "creek", "lake"], guild: "general", rarity: 1, w: [0.1, 0.4, 3], k: 9.8,
    shape: "panfish", col: ["#6a5838", "#c9b890", "#b02020"], fight: "jumper", power: 0.4, hook: 0.6, price: 2,
    depth: "shallow", cover: 0.8, bait: { worm: 1.3, jig: 1.2, crankbait: 1, cricket: 1 },
  },
  sucker: {
    name: "White sucker", water: ["river", "creek", "lake", "alpine", "beaver"], guild: "tolerant", rarity: 1,
    w: [0.5, 1.6, 7], k: 13, shape: "carp", col: ["#6a6860", "#e3dfd2", "#3e3c36"], fight: "bulldog", power: 0.55,
    hook: 1, price: 1, depth: "deep", season: [1.6, 1, 0.9, 0.5], bait: { worm: 1.6, dough: 1 },
  },
  flathead: {
    name: "Flathead catfish", water: ["river"], guild: "general", rarity: 3, w: [3, 15, 110], k: 13.8, shape: "catfish",
    col: ["#8a7240", "#e6d8a4", "#4a3a1e"], fight: "bulldog", power: 1.6, hook: 1.1, price: 3, depth: "deep",
    cover: 0.8, time: [0.8, 0.2, 1.2, 2.3], season: [0.8, 1.4, 1, 0.2], bait: { minnow: 1.6, cutbait: 1.3 },
  },
  eel: {
    name: "American eel", water: ["river", "lake", "harbor"], guild: "general", rarity: 2, w: [0.3, 1.2, 9], k: 23.5,
    shape: "eel", col: ["#4a4a2a", "#c9c090", "#2a2a18"], fight: "snagger", power: 0.7, hook: 1, price: 6,
    depth: "deep", time: [0.6, 0.2, 1.3, 2.5], bait: { worm: 1.5, cutbait: 1.4, minnow: 1 },
  },
  shad: {
    name: "American shad", water: ["river"], guild: "general", rarity: 2, w: [1, 3, 11], k: 14, shape: "trout",
    col: ["#7f8f9a", "#eef0f0", "#4a5a66"], fight: "jumper", power: 0.8, hook: 0.45, price: 3, depth: "mid",
    season: [2.2, 0.2, 0.1, 0], run: { season: 0, water: "river" }, bait: { spoon: 1.5, jig: 1.5, fly: 1.2 },
  },
  chinook: {
    name: "Chinook salmon", water: ["river", "inshore"], guild: "cold", rarity: 3, w: [8, 18, 60], k: 14.2,
    shape: "salmon", col: ["#5f7280", "#ecece6", "#2e3a42"], fight: "runner", power: 1.6, hook: 0.6, price: 9,
    depth: "mid", season: [0.2, 0.4, 2.4, 0.1], run: { season: 2, water: "river" },
    bait: { spoon: 1.5, streamer: 1.2, cutbait: 1.2, crankbait: 1.1 },
  },
  sculpin: {
    name: "Mottled sculpin", water: ["creek", "alpine", "mtcreek"], guild: "cold", rarity: 1, w: [0.01, 0.03, 0.12],
    k: 11.3, shape: "catfish", col: ["#6a5a3a", "#d8c8a0", "#3a2e1a"], fight: "bulldog", power: 0.2, hook: 0.7,
    price: 0.5, depth: "deep", cover: 1, time: [1.3, 0.6, 1.4, 1.2], season: [1, 1, 1, 0.8],
    bait: { grub: 1.6, worm: 1.3, fly: 1.1, maggot: 1.1 },
  },
  chub: {
    name: "Creek chub", water: ["creek", "river", "mtcreek", "beaver"], guild: "general", rarity: 1,
    w: [0.05, 0.2, 1.1], k: 12, shape: "trout", col: ["#7a7a5a", "#e8e2d0", "#2a2a20"], fight: "runner", power: 0.3,
    hook: 0.6, price: 0.5, depth: "shallow", cover: 0.5, time: [1.2, 1.1, 1.2, 0.5], season: [1.2, 1.1, 1, 0.5],
    bait: { worm: 1.4, cricket: 1.4, dough: 1.2, grub: 1.2, fly: 1 },
  },
  striper: {
    name: "Striped bass", water: ["surf", "harbor", "inshore", "river"], guild: "marine", rarity: 2, w: [2, 9, 80],
    k: 14, shape: "bass", col: ["#7a8894", "#f0f0ea", "#2a3036"], fight: "runner", power: 1.3, hook: 0.8, price: 6,
    depth: "shallow", time: [1.6, 0.5, 1.7, 1.4], season: [1.3, 0.8, 1.6, 0.2], weather: { front: 1.6, overcast: 1.3 },
    bait: { clam: 1.4, squid: 1.2, cutbait: 1.3, popper: 1.2, softplastic: 1.3, minnow: 1.1 },
  },
  bluefish: {
    name: "Bluefish", water: ["surf", "harbor", "inshore"], guild: "marine", rarity: 2, w: [1, 5, 31], k: 13.6,
    shape: "bass", col: ["#4a7090", "#e6ecef", "#26384a"], fight: "runner", power: 1.3, hook: 0.5, price: 3,
    depth: "shallow", season: [0.6, 1.5, 1.3, 0], bait: { spoon: 1.6, popper: 1.4, cutbait: 1.3, squid: 1 },
  },
  fluke: {
    name: "Summer flounder", water: ["surf", "harbor", "inshore"], guild: "marine", rarity: 2, w: [0.8, 3, 26], k: 12.9,
    shape: "flat", col: ["#8a7658", "#f2efe6", "#5a4a34"], fight: "diver", power: 0.8, hook: 1, price: 7, depth: "deep",
    season: [0.6, 1.8, 1, 0], bait: { squid: 1.5, minnow: 1.4, jig: 1.3, softplastic: 1.1 },
  },
  seabass: {
    name: "Black sea bass", water: ["surf", "harbor", "inshore"], guild: "marine", rarity: 1, w: [0.3, 1.2, 9.5],
    k: 11.5, shape: "bass", col: ["#2a2e36", "#6a6e76", "#4a6aa8"], fight: "diver", power: 0.7, hook: 0.7, price: 6,
    depth: "deep", cover: 0.8, bait: { squid: 1.5, clam: 1.3, jig: 1.2 },
  },
  scup: {
    name: "Scup", water: ["surf", "harbor"], guild: "marine", rarity: 1, w: [0.2, 0.7, 4.5], k: 9.8, shape: "panfish",
    col: ["#a8a4a0", "#eeeae4", "#6a8aa8"], fight: "jumper", power: 0.4, hook: 0.55, price: 3, depth: "mid",
    season: [0.8, 1.5, 1.1, 0.1], bait: { clam: 1.5, squid: 1.2, worm: 1.2 },
  },
  searobin: {
    name: "Sea robin", water: ["surf", "harbor", "inshore"], guild: "marine", rarity: 1, w: [0.2, 0.8, 4], k: 11,
    shape: "flat", col: ["#8a5a3a", "#e8d8c0", "#3aa0b0"], fight: "bulldog", power: 0.45, hook: 0.9, price: 0.5,
    depth: "deep", season: [0.7, 1.6, 1, 0], bait: { squid: 1.4, clam: 1.3, minnow: 1, softplastic: 1 },
  },
  tautog: {
    name: "Tautog", water: ["surf", "harbor"], guild: "marine", rarity: 2, w: [1, 3, 25], k: 11.8, shape: "bass",
    col: ["#3a3a30", "#8a8a70", "#1c1c16"], fight: "snagger", power: 1, hook: 0.8, price: 7, depth: "deep", cover: 1,
    season: [1.2, 0.6, 1.6, 0.4], bait: { clam: 1.6, jig: 0.8 },
  },
  mackerel: {
    name: "Atlantic mackerel", water: ["surf", "harbor", "inshore"], guild: "marine", rarity: 1, w: [0.3, 0.9, 3],
    k: 13, shape: "tuna", col: ["#2f6a58", "#eeeeea", "#1a2a30"], fight: "runner", power: 0.5, hook: 0.45, price: 3,
    depth: "mid", season: [1.6, 0.8, 1.2, 0.2], bait: { spoon: 1.5, jig: 1.5, fly: 1.1 },
  },
  puffer: {
    name: "Northern puffer", water: ["surf", "harbor"], guild: "marine", rarity: 1, w: [0.1, 0.4, 1.5], k: 10.9,
    shape: "panfish", col: ["#5e5534", "#f4f0e2", "#e0b24a"], fight: "bulldog", power: 0.35, hook: 0.8, price: 3,
    depth: "mid", cover: 0.5, time: [1, 1.3, 1, 0.3], season: [0.6, 1.7, 1, 0],
    bait: { shrimp: 1.5, clam: 1.4, squid: 1.2, sandflea: 1.1, mussel: 1 },
  },
  toadfish: {
    name: "Oyster toadfish", water: ["harbor"], guild: "marine", rarity: 1, w: [0.2, 0.8, 4.5], k: 10.8,
    shape: "catfish", col: ["#8a7646", "#e2d8b4", "#3e3220"], fight: "bulldog", power: 0.6, hook: 1, price: 0.5,
    depth: "deep", cover: 1, time: [1, 0.8, 1.3, 1.4], season: [1.3, 1.4, 0.8, 0.2],
    bait: { greencrab: 1.6, clam: 1.3, shrimp: 1.2, cutbait: 1.1, scraps: 1 },
  },
  squid: {
    name: "Squid", water: ["harbor", "surf"], guild: "marine", rarity: 1, w: [0.1, 0.3, 1.5], k: 14.9, shape: "eel",
    col: ["#c86a6a", "#f0e0e0", "#8a3a4a"], fight: "runner", power: 0.25, hook: 0.6, price: 2, depth: "mid",
    time: [0.4, 0.1, 0.8, 2.2], season: [1.4, 0.8, 1.4, 0.6], bait: { jig: 1.8, shrimp: 1, spoon: 0.6 },
  },
  hagfish: {
    name: "Atlantic hagfish", water: ["harbor", "inshore"], guild: "marine", rarity: 1, w: [0.1, 0.3, 1.5], k: 23.9,
    shape: "eel", col: ["#c88a8a", "#f0d0d0", "#8a4a4a"], fight: "snagger", power: 0.4, hook: 1.2, price: 0.2,
    depth: "deep", time: [0.6, 0.4, 1, 2], season: [1, 1, 1, 1], bait: { scraps: 1.8, cutbait: 1.4, squid: 1 },
  },
  weakfish: {
    name: "Weakfish", water: ["inshore", "harbor"], guild: "marine", rarity: 2, w: [1, 3, 19], k: 13.5, shape: "trout",
    col: ["#6a7a70", "#f0eee4", "#c8a040"], fight: "runner", power: 0.8, hook: 0.5, price: 6, depth: "mid",
    time: [1.3, 0.6, 1.6, 1.3], season: [1.3, 1.3, 0.8, 0], bait: { softplastic: 1.5, squid: 1.2, jig: 1.2 },
  },
  cod: {
    name: "Atlantic cod", water: ["inshore", "offshore"], guild: "marine", rarity: 2, w: [3, 10, 90], k: 13.8,
    shape: "catfish", col: ["#8a8058", "#eee8d8", "#4a4630"], fight: "diver", power: 1, hook: 0.9, price: 7,
    depth: "deep", season: [1.1, 0.4, 1, 1.8], bait: { clam: 1.4, jig: 1.5, squid: 1.3 },
  },
  pollock: {
    name: "Pollock", water: ["inshore", "offshore"], guild: "marine", rarity: 2, w: [2, 6, 45], k: 14, shape: "trout",
    col: ["#3e5a4a", "#dfe8e2", "#243a30"], fight: "diver", power: 1.1, hook: 0.7, price: 4, depth: "deep",
    season: [1.2, 0.7, 1.2, 1.3], bait: { jig: 1.6, spoon: 1.3, squid: 1 },
  },
  haddock: {
    name: "Haddock", water: ["inshore", "offshore"], guild: "marine", rarity: 2, w: [1, 3, 37], k: 13.6,
    shape: "catfish", col: ["#6a6a70", "#eeeef0", "#1c1c20"], fight: "diver", power: 0.7, hook: 0.9, price: 7,
    depth: "deep", bait: { clam: 1.6, squid: 1.2 },
  },
  halibut: {
    name: "Atlantic halibut", water: ["inshore", "offshore"], guild: "marine", rarity: 3, w: [10, 40, 400], k: 12.8,
    shape: "flat", col: ["#5a5040", "#f4f2ea", "#3a3228"], fight: "bulldog", power: 1.7, hook: 1, price: 11,
    depth: "deep", weightMul: 0.6, bait: { cutbait: 1.4, jig: 1.3, squid: 1.2 },
  },
  dogfish: {
    name: "Spiny dogfish", water: ["inshore", "surf"], guild: "marine", rarity: 1, w: [2, 7, 20], k: 16.7,
    shape: "shark", col: ["#6a7078", "#eeeef0", "#3a4048"], fight: "runner", power: 1, hook: 0.9, price: 1,
    depth: "deep", time: [1, 0.7, 1.2, 1.5], season: [1.4, 0.6, 1.4, 0.6],
    bait: { cutbait: 1.5, squid: 1.4, bunker: 1.4, scraps: 1.2, clam: 0.8 },
  },
  lumpfish: {
    name: "Lumpfish", water: ["inshore"], guild: "marine", rarity: 2, w: [0.5, 2.5, 21], k: 8.8, shape: "panfish",
    col: ["#6a8a4a", "#e8d8a0", "#e07a2a"], fight: "bulldog", power: 0.5, hook: 0.9, price: 2, depth: "deep",
    cover: 0.8, time: [1, 1.2, 1, 0.6], season: [1.4, 0.6, 0.8, 1.5], bait: { shrimp: 1.5, mussel: 1.4, clam: 1.1 },
  },
  goosefish: {
    name: "Goosefish", water: ["inshore", "offshore"], guild: "marine", rarity: 2, w: [3, 15, 110], k: 12.1,
    shape: "flat", col: ["#6e5436", "#e6dcc6", "#3a2a18"], fight: "bulldog", power: 1.4, hook: 1.1, price: 6,
    depth: "deep", time: [1, 1, 1, 1], season: [1.5, 0.6, 0.8, 1.4], weather: { front: 1.4 },
    bait: { minnow: 1.5, bunker: 1.5, cutbait: 1.3, squid: 1 },
  },
  wolffish: {
    name: "Atlantic wolffish", water: ["inshore"], guild: "marine", rarity: 3, w: [3, 12, 52], k: 15.7, shape: "eel",
    col: ["#5a6a7a", "#c8ccd0", "#2a3440"], fight: "bulldog", power: 1.4, hook: 1, price: 0, depth: "deep", cover: 1,
    time: [1, 1.2, 1, 0.6], season: [0.8, 0.5, 0.8, 1.8], release: true,
    bait: { greencrab: 1.7, mussel: 1.4, clam: 1.3 },
  },
  mahi: {
    name: "Mahi-mahi", water: ["offshore"], guild: "marine", rarity: 2, w: [3, 12, 88], k: 12.2, shape: "tuna",
    col: ["#3aa060", "#f0d040", "#2a70c0"], fight: "jumper", power: 1.4, hook: 0.5, price: 9, depth: "shallow",
    cover: 0.6, season: [0.2, 2, 1, 0], bait: { squid: 1.4, spoon: 1.2, popper: 1.4, cutbait: 1.1 },
  },
  yellowfin: {
    name: "Yellowfin tuna", water: ["offshore"], guild: "marine", rarity: 3, w: [20, 60, 300], k: 13.2, shape: "tuna",
    col: ["#2a3a6a", "#eef0f0", "#f0c030"], fight: "runner", power: 1.9, hook: 0.5, price: 12, depth: "mid",
    season: [0.2, 1.6, 1.3, 0], bait: { squid: 1.4, spoon: 1.2, popper: 1.2, cutbait: 1.2 },
  },
  bluefin: {
    name: "Bluefin tuna", water: ["offshore"], guild: "marine", rarity: 3, w: [60, 250, 1200], k: 12.7, shape: "tuna",
    col: ["#1c2a4a", "#e8ecef", "#5a6a8a"], fight: "runner", power: 2.4, hook: 0.6, price: 16, depth: "mid",
    season: [0.3, 1.2, 1.6, 0.2], weightMul: 0.5, bait: { squid: 1.4, cutbait: 1.4, popper: 1 },
  },
  mako: {
    name: "Shortfin mako", water: ["offshore"], guild: "marine", rarity: 3, w: [60, 150, 1100], k: 14.5, shape: "shark",
    col: ["#3a5a8a", "#eeeef2", "#24364e"], fight: "jumper", power: 2.2, hook: 0.5, price: 0, depth: "mid",
    season: [0.2, 1.6, 0.8, 0], weightMul: 0.4, release: true, bait: { cutbait: 1.6, squid: 1 },
  },
  swordfish: {
    name: "Swordfish", water: ["offshore"], guild: "marine", rarity: 3, w: [40, 150, 1180], k: 14, shape: "sword",
    col: ["#3a3a52", "#d8d8e2", "#5a5a74"], fight: "diver", power: 2.2, hook: 0.7, price: 14, depth: "deep",
    time: [0.3, 0.4, 0.8, 2.6], season: [0.3, 1.5, 1.2, 0], weightMul: 0.4, bait: { squid: 1.8 },
  },
  bonito: {
    name: "Atlantic bonito", water: ["inshore", "offshore"], guild: "marine", rarity: 2, w: [2, 6, 18], k: 13.2,
    shape: "tuna", col: ["#2a4a6a", "#eef0f0", "#1a2a3a"], fight: "runner", power: 1.3, hook: 0.5, price: 5,
    depth: "mid", time: [1.8, 0.8, 1.2, 0.2], season: [0.2, 1.2, 1.8, 0],
    bait: { spoon: 1.6, bunker: 1.5, jig: 1.3, popper: 1.1 },
  },
  cutthroat: {
    name: "Cutthroat trout", water: ["alpine", "mtcreek"], guild: "cold", rarity: 1, w: [0.3, 1.2, 16], k: 13.4,
    shape: "trout", col: ["#7a7446", "#f0e2c4", "#e0402a"], fight: "jumper", power: 0.85, hook: 0.5, price: 6,
    depth: "mid", cover: 0.4, time: [1.6, 0.8, 1.5, 0.4], season: [1.5, 1, 1.2, 0.7], weather: { overcast: 1.2 },
    bait: { fly: 1.6, cricket: 1.4, spinner: 1.3, spoon: 1.1, streamer: 1.1, worm: 1 },
  },
  grayling: {
    name: "Arctic grayling", water: ["alpine", "mtcreek"], guild: "cold", rarity: 2, w: [0.3, 0.9, 6], k: 14.2,
    shape: "trout", col: ["#6a7488", "#e6e2ea", "#8a5aa8"], fight: "jumper", power: 0.6, hook: 0.45, price: 6,
    depth: "shallow", cover: 0.3, time: [1.5, 0.9, 1.6, 0.3], season: [1.4, 1.1, 1.2, 0.3],
    bait: { fly: 1.8, cricket: 1.3, grub: 1.2, spinner: 1, worm: 0.8 },
  },
} satisfies Record<string, SpeciesRow>;

/**
 * The union of the exact row keys, from "bluegill" to "grayling". It works because the table is
 * checked with `satisfies`: an annotation of `Record<string, SpeciesRow>` would check the rows
 * just as well but widen the keys to `string`, and a misspelled id would then compile. A new row
 * widens this union by itself, and `speciesNotes` stops compiling until it has a note for the new
 * key; a renamed key breaks it in the same way. Ids held as plain strings, such as `species` in
 * `FishForSale`, get no such check, so a rename has to be followed through those by hand.
 */
export type SpeciesId = keyof typeof speciesRows;
