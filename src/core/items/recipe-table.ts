// Every recipe, in groups. The windows list them in this order and print a heading whenever the group changes,
// so "Farm" comes twice by hand and twice at the bench.

import type { ItemId } from "./item-table";

/** Where a recipe is made: anywhere, or near a workbench, a furnace or a stove. */
export type Station = "hand" | "bench" | "furnace" | "stove";

/** The baits and lures that recipes use or make. The fishing journal keeps them, not the pack. */
export type TackleKind = "dough" | "spoon" | "jig" | "scraps" | "stinkbait" | "chum" | "fly" | "spinner" | "potato";

/** An item, a kind of tackle, or "fish": any one fish from the cooler. */
export type RecipeItemId = ItemId | `tackle:${TackleKind}` | "fish";

/**
 * An id names the recipe, not its product, and must be unique, since recipes are looked up by it.
 * Several may make the same thing: "compost" and "compost_weed" both give fertilizer, and "spoon"
 * and "spoon_old" both give "tackle:spoon". The amounts in `in` and `out` are for one craft, and
 * an id that is absent reads as undefined, not 0. String keys such as these keep the order in
 * which they are written, so in a recipe with two products the order inside `out` would decide its
 * icon and name.
 */
export interface Recipe {
  /** Reported to the town with each craft. */
  id: string;
  /**
   * The stations build on one another, so moving a recipe can close the chain to a player who only
   * crafts. The workbench is made by hand: one log gives 4 planks, just what it costs. The furnace
   * is made at the bench from 8 stone. The stove is made at the bench too, but needs 3 bricks and
   * a copper ingot from the furnace, which draw 3 + 2 = 5 heat, within the 8 that one coal banks.
   * A recipe at "furnace" must have `heat`, and one elsewhere must not; items.test.ts checks both.
   */
  at: Station;
  /** The heading that it is listed under. */
  grp: string;
  /** What one craft consumes. */
  in: Partial<Record<RecipeItemId, number>>;
  /** What one craft makes. The first entry is the product, which gives the recipe its icon and name. */
  out: Partial<Record<RecipeItemId, number>>;
  /** The name shown in place of the product's. */
  label?: string;
  /**
   * Plain text for the player: nothing in this table enforces what it says. A rule with a field of
   * its own, such as `once` or `needs`, has to be set there as well. Some notes lean on other rows
   * and must change with them: the leather rucksack's "no copper needed" is true only beside the
   * canvas one's 2 copper ingots. Variants of a product repeat their text, as the two chum recipes
   * and the two for tied flies do, so an edit to one belongs in the other as well.
   */
  note?: string;
  /** The shop item that it stands in for; the window shows what that saves. */
  replaces?: ItemId;
  /** Can be made only while the player owns none of the product. */
  once?: true;
  /** An item that the player must own first. */
  needs?: ItemId;
  /** Drawn from the furnace's banked heat for each craft. */
  heat?: number;
  /** Smoke of each craft beyond the fuel's. */
  smoke?: number;
}

/**
 * Station and heading are written once for the group, and the rows' type leaves them out, so a row
 * can't contradict the group it stands in; whoever flattens the groups has to add both to each
 * row. Before changing amounts, follow the recipes that lead back. Baling takes 6 wheat and
 * unbaling returns 6, so a round trip gains nothing, and a higher yield on either side would make
 * wheat from nothing. Stone to cobble is free, but the way back draws 1 heat. A new row also
 * changes the counts in items.test.ts.
 */
type RecipeGroup = [at: Station, grp: string, rows: Omit<Recipe, "at" | "grp">[]];

// biome-ignore format: table
export const recipeGroups: readonly RecipeGroup[] = [
  ["hand", "Wood", [
    { id: "planks", in: { logs: 1 }, out: { planks: 4 } },
    { id: "sticks", in: { planks: 2 }, out: { sticks: 4 } },
  ]],
  ["hand", "Stations", [
    { id: "workbench", in: { planks: 4 }, out: { workbench: 1 } },
  ]],
  ["hand", "Farm", [
    { id: "twine", in: { wheat: 3 }, out: { twine: 2 }, note: "Straw twine, for packs and tackle." },
    { id: "hay", in: { wheat: 6 }, out: { hay: 1 } },
    { id: "feed", in: { hay: 1 }, out: { feed: 6 }, replaces: "feed", note: "Feed your herd from your own wheat." },
    { id: "unbale", in: { hay: 1 }, out: { wheat: 6 }, label: "Unbale hay" },
  ]],
  ["hand", "Seeds", [
    { id: "seed_wheat", in: { wheat: 1 }, out: { seed_wheat: 2 }, replaces: "seed_wheat" },
    { id: "seed_carrot", in: { carrot: 1 }, out: { seed_carrot: 2 }, replaces: "seed_carrot" },
    { id: "seed_potato", in: { potato: 1 }, out: { seed_potato: 2 }, replaces: "seed_potato" },
    { id: "seed_pumpkin", in: { pumpkin: 1 }, out: { seed_pumpkin: 4 }, replaces: "seed_pumpkin" },
    { id: "seed_corn", in: { corn: 1 }, out: { seed_corn: 3 }, replaces: "seed_corn" },
    { id: "seed_tomato", in: { tomato: 1 }, out: { seed_tomato: 3 }, replaces: "seed_tomato" },
    { id: "seed_bean", in: { bean: 2 }, out: { seed_bean: 3 }, replaces: "seed_bean", note: "Dried pods from the vine." },
    { id: "seed_sunflower", in: { sunflower: 1 }, out: { seed_sunflower: 6 }, replaces: "seed_sunflower", note: "Rubbed out of a dry head." },
  ]],
  ["hand", "Farm", [
    { id: "feed_corn", in: { corn: 2 }, out: { feed: 3 }, label: "Cattle feed (corn)", replaces: "feed", note: "The herd loves it." },
  ]],
  ["hand", "Stone", [
    { id: "cobble", in: { stone: 1 }, out: { cobble: 1 } },
    { id: "mossy_stone", in: { cobble: 1, leaves: 1 }, out: { mossy_stone: 1 } },
  ]],
  ["hand", "Dyes", [
    { id: "dye_red", in: { flower_red: 1 }, out: { dye_red: 2 } },
    { id: "dye_yellow", in: { flower_yellow: 1 }, out: { dye_yellow: 2 } },
    { id: "dye_blue", in: { flower_blue: 1 }, out: { dye_blue: 2 } },
    { id: "dye_white", in: { flower_white: 1 }, out: { dye_white: 2 } },
    { id: "dye_purple", in: { flower_purple: 1 }, out: { dye_purple: 2 } },
    { id: "dye_green", in: { leaves: 4 }, out: { dye_green: 1 } },
  ]],
  ["hand", "Fishing", [
    { id: "dough", in: { flour: 1 }, out: { "tackle:dough": 12 }, label: "Bread dough bait", note: "Carp and catfish love it." },
  ]],
  ["bench", "Stations", [
    { id: "chest", in: { planks: 8 }, out: { chest: 1 } },
    { id: "pantry", in: { planks: 6, twine: 2 }, out: { pantry: 1 }, label: "Pantry shelf", note: "Shelves and burlap sacks for the dry goods." },
    { id: "furnace", in: { stone: 8 }, out: { furnace: 1 } },
  ]],
  ["bench", "Farm", [
    { id: "fence", in: { sticks: 4, planks: 2 }, out: { fence: 6 }, replaces: "fence" },
    { id: "compost", in: { leaves: 6, dirt: 1 }, out: { fertilizer: 2 }, label: "Compost", replaces: "fertilizer", note: "Works like fertilizer." },
    { id: "compost_weed", in: { weed_clump: 3, dirt: 1 }, out: { fertilizer: 2 }, label: "Compost (lake weed)", replaces: "fertilizer", note: "Weed you reeled in rots down nicely." },
  ]],
  ["bench", "Kitchen", [
    { id: "flour", in: { wheat: 2 }, out: { flour: 1 }, note: "Ground on the hand mill." },
    { id: "cheese", in: { milk: 3 }, out: { cheese: 1 } },
  ]],
  ["bench", "Farm", [
    { id: "sprinkler", in: { copper_ingot: 3, planks: 1 }, out: { sprinkler: 1 }, replaces: "sprinkler" },
  ]],
  ["bench", "Goods", [
    { id: "furniture", in: { planks: 6, sticks: 2 }, out: { furniture: 1 } },
  ]],
  ["bench", "Furniture", [
    { id: "table", in: { planks: 4, sticks: 2 }, out: { table: 1 } },
    { id: "chair", in: { planks: 2, sticks: 2 }, out: { chair: 2 } },
    { id: "bookshelf", in: { planks: 6, dye_red: 1 }, out: { bookshelf: 1 } },
    { id: "sofa", in: { planks: 3, wool_red: 2 }, out: { sofa: 1 } },
    { id: "counter", in: { planks: 3, stone: 2 }, out: { counter: 1 }, label: "Kitchen counter" },
    { id: "sink", in: { stone: 3, copper_ingot: 1 }, out: { sink: 1 }, label: "Bathroom sink", note: "Place on your own land; leave a clear floor cell in front." },
    { id: "toilet", in: { stone: 4, copper_ingot: 1 }, out: { toilet: 1 }, note: "Place on your own land; leave a clear floor cell in front." },
    { id: "stairs", in: { planks: 3 }, out: { stairs: 2 }, label: "Wood stairs", note: "Half-height treads, rising north. Stack the next block north and one cell higher; leave headroom." },
    { id: "stove", in: { brick: 3, copper_ingot: 1 }, out: { stove: 1 } },
    { id: "shelf", in: { planks: 4, sticks: 4 }, out: { shelf: 1 }, label: "Shelves" },
    { id: "desk", in: { planks: 5, sticks: 2 }, out: { desk: 1 } },
    { id: "potted_plant", in: { clay: 1, leaves: 3 }, out: { potted_plant: 1 } },
  ]],
  ["bench", "Stone", [
    { id: "stone_brick", in: { stone: 4 }, out: { stone_brick: 4 } },
  ]],
  ["bench", "Building", [
    { id: "window", in: { glass: 2, planks: 1 }, out: { window: 2 } },
    { id: "lamp", in: { glass: 1, copper_ingot: 1, coal: 1 }, out: { lamp: 1 } },
    { id: "crate", in: { planks: 4, sticks: 2 }, out: { crate: 1 } },
    { id: "roof_red", in: { brick: 4 }, out: { roof_red: 4 } },
    { id: "roof_dark", in: { stone: 2, charcoal: 1 }, out: { roof_dark: 4 } },
    { id: "roof_blue", in: { roof_red: 4, dye_blue: 1 }, out: { roof_blue: 4 } },
  ]],
  ["bench", "Paint", [
    { id: "red_planks", in: { planks: 8, dye_red: 1 }, out: { red_planks: 8 } },
    { id: "yellow_planks", in: { planks: 8, dye_yellow: 1 }, out: { yellow_planks: 8 } },
    { id: "blue_planks", in: { planks: 8, dye_blue: 1 }, out: { blue_planks: 8 } },
    { id: "white_planks", in: { planks: 8, dye_white: 1 }, out: { white_planks: 8 } },
    { id: "green_planks", in: { planks: 8, dye_green: 1 }, out: { green_planks: 8 } },
    { id: "dark_planks", in: { planks: 8, charcoal: 1 }, out: { dark_planks: 8 }, note: "Charcoal stain." },
    { id: "pink_planks", in: { planks: 8, dye_red: 1, dye_white: 1 }, out: { pink_planks: 8 } },
    { id: "teal_planks", in: { planks: 8, dye_blue: 1, dye_green: 1 }, out: { teal_planks: 8 } },
    { id: "wool_red", in: { twine: 4, dye_red: 1 }, out: { wool_red: 1 }, label: "Red rug" },
  ]],
  ["bench", "Tools", [
    { id: "pick_copper", in: { copper_ingot: 3, sticks: 2 }, out: { pick_copper: 1 }, once: true },
    { id: "axe_copper", in: { copper_ingot: 3, sticks: 2 }, out: { axe_copper: 1 }, once: true },
    { id: "can_big", in: { copper_ingot: 4 }, out: { can_big: 1 }, once: true },
    { id: "pack_frame", in: { sticks: 6, twine: 4 }, out: { pack_frame: 1 }, once: true },
    { id: "rucksack", in: { twine: 12, copper_ingot: 2 }, out: { rucksack: 1 }, once: true, needs: "pack_frame" },
    { id: "rucksack_leather", in: { leather: 3, twine: 4 }, out: { rucksack: 1 }, label: "Leather rucksack", once: true, needs: "pack_frame", note: "Same as the canvas one, no copper needed." },
  ]],
  ["bench", "Hunting", [
    { id: "leather", in: { hide: 1 }, out: { leather: 2 }, note: "Scraped and tanned." },
    { id: "leather_r", in: { rabbit_hide: 4 }, out: { leather: 1 }, label: "Leather from pelts" },
    { id: "rack_mount", in: { trophy_rack: 1, planks: 2 }, out: { rack_mount: 1 }, label: "Mounted rack", note: "Screwed to a plaque, ready to hang." },
  ]],
  ["bench", "Fishing", [
    { id: "spoon", in: { copper_ingot: 1 }, out: { "tackle:spoon": 1 }, label: "Casting spoon", note: "Pike, salmon, bluefish." },
    { id: "jig", in: { copper_ingot: 1, twine: 1 }, out: { "tackle:jig": 2 }, label: "Jigs", note: "Walleye, perch, cod." },
    { id: "stinkbait", in: { cheese: 1, "tackle:scraps": 2 }, out: { "tackle:stinkbait": 8 }, label: "Stink bait", note: "Cheese and fish scraps, left in the sun. Catfish heaven." },
    { id: "chum", in: { "tackle:scraps": 3, bread: 1 }, out: { "tackle:chum": 2 }, label: "Chum", note: "A slick that draws fish to your spot for a while." },
    { id: "chum_dough", in: { "tackle:scraps": 3, "tackle:dough": 4 }, out: { "tackle:chum": 2 }, label: "Chum (with dough)", note: "A slick that draws fish to your spot for a while." },
    { id: "flies", in: { feather: 2, twine: 1 }, out: { "tackle:fly": 2 }, label: "Tied flies", note: "Fly rod only. Trout and panfish." },
    { id: "flies_turkey", in: { feathers: 1, twine: 1 }, out: { "tackle:fly": 3 }, label: "Tied flies (turkey feathers)", note: "Fly rod only. Trout and panfish." },
    { id: "spoon_old", in: { old_spoon: 1 }, out: { "tackle:spoon": 1 }, label: "Casting spoon (old spoon)", note: "Saw off the handle, drill it, add a hook." },
    { id: "spinner_can", in: { tin_can: 1 }, out: { "tackle:spinner": 1 }, label: "Can-lid spinner", note: "A blade cut from the lid. Trout, bass, perch, pike." },
    { id: "bottle_trap", in: { glass_bottle: 1, twine: 1 }, out: { bottle_trap: 1 }, note: "Set it in shallow fresh water and check it the next morning." },
    { id: "cast_net", in: { twine: 8 }, out: { cast_net: 1 }, once: true, note: "Throw it over open water for minnows or bunker." },
  ]],
  ["furnace", "Smelting", [
    { id: "glass", in: { sand: 1 }, out: { glass: 1 }, heat: 1 },
    { id: "brick", in: { clay: 1 }, out: { brick: 1 }, heat: 1 },
    { id: "copper_ingot", in: { copper_ore: 2 }, out: { copper_ingot: 1 }, heat: 2 },
    { id: "charcoal", in: { logs: 1 }, out: { charcoal: 2 }, heat: 1, smoke: 2, note: "Charring wood is smoky." },
    { id: "stone", in: { cobble: 1 }, out: { stone: 1 }, heat: 1 },
  ]],
  ["stove", "Suppers", [
    { id: "pan_fish", in: { fish: 1, flour: 1 }, out: { pan_fish: 1 }, note: "Dredged in flour, fried crisp in the skillet." },
    { id: "fish_chowder", in: { fish: 1, potato: 1, milk: 1 }, out: { fish_chowder: 1 }, note: "Thick, creamy and full of potato." },
    { id: "fish_tacos", in: { fish: 1, corn: 1, tomato: 1 }, out: { fish_tacos: 1 }, note: "Corn tortillas off the griddle, fresh salsa." },
    { id: "venison_stew", in: { venison: 1, potato: 1, carrot: 1 }, out: { venison_stew: 1 }, note: "Slow all afternoon on the back of the stove." },
    { id: "tomato_soup", in: { tomato: 2, milk: 1 }, out: { tomato_soup: 1 } },
    { id: "corn_chowder", in: { corn: 2, potato: 1, milk: 1 }, out: { corn_chowder: 1 } },
    { id: "pumpkin_soup", in: { pumpkin: 1, milk: 1 }, out: { pumpkin_soup: 1 } },
    { id: "succotash", in: { corn: 1, bean: 1 }, out: { succotash: 1 }, note: "Sweet corn and beans with a knob of butter." },
    { id: "pancakes", in: { flour: 1, milk: 1, strawberry: 1 }, out: { pancakes: 1 }, note: "A stack of three, berries on top." },
  ]],
  ["stove", "Baking", [
    { id: "bread", in: { flour: 2 }, out: { bread: 1 } },
    { id: "pumpkin_pie", in: { pumpkin: 1, flour: 1, milk: 1 }, out: { pumpkin_pie: 1 } },
    { id: "carrot_cake", in: { carrot: 2, flour: 1, milk: 1 }, out: { carrot_cake: 1 } },
    { id: "apple_pie", in: { apple: 2, flour: 1, milk: 1 }, out: { apple_pie: 1 } },
    { id: "strawberry_tart", in: { strawberry: 2, flour: 1, milk: 1 }, out: { strawberry_tart: 1 } },
  ]],
  ["stove", "From the hunt", [
    { id: "cooked_venison", in: { venison: 1 }, out: { cooked_venison: 1 } },
    { id: "cooked_rabbit", in: { rabbit_meat: 1 }, out: { cooked_rabbit: 1 } },
    { id: "cooked_turkey", in: { turkey_meat: 1 }, out: { cooked_turkey: 1 } },
  ]],
  ["stove", "Bait", [
    { id: "boiled_potato", in: { potato: 1 }, out: { "tackle:potato": 8 }, label: "Boiled potato bait", note: "Carp can't resist it." },
  ]],
];
