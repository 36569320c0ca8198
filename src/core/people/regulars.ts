// The thirteen regulars: the faces of the town, each with a fixed name, look, job and taste.
// Each takes over a citizen when the town is founded, and chooses first in the order of this table.

import type { ItemId } from "../items/item-table";

export type SuitorKey = "june" | "nell" | "iris" | "sunny" | "eli" | "theo" | "wren";
export type RegularKey = SuitorKey | "rosa" | "walter" | "frank" | "omar" | "hank" | "mabel";

/** What is fixed of a person's appearance; the rest comes from their id. Colours are "#rrggbb". */
export type FixedLook = {
  fem?: boolean;
  /** 0 to 3, light to dark. */
  skin?: number;
  hairCol?: string;
  hair?: string;
  /** The hair under a hat that comes off. */
  hatless?: string;
  build?: string;
  face?: string;
  bust?: number;
  /** One letter an accessory; "" for none. */
  acc?: string;
  /** "m" is a moustache alone. */
  beard?: boolean | "m";
  /** The hat stays on indoors. */
  keepHat?: boolean;
  outfit?: string;
  winterHat?: boolean;
  shirt?: string;
  pants?: string;
  coat?: string;
  workAcc?: string;
  workShirt?: string;
  workPants?: string;
};

export type DateKind = "dinner" | "walk" | "fishing" | "skate";

export interface DateTemplate {
  kind: DateKind;
  place: string;
  /** The hour of day at which it starts, and its length in hours. */
  at: number;
  len: number;
  /** Dollars for a dinner, at a food index of 1. */
  bill?: number;
}

/** Any fish from the cooler counts as "fish". */
type Gift = ItemId | "fish";

export interface RegularDef {
  key: RegularKey;
  name: string;
  age: number;
  fem: boolean;
  /** The place id of the job; none for the retired. */
  work?: string;
  /** Owns the business at `work`. */
  owner?: boolean;
  /** What the employer is called in talk, where that is not the firm's name. */
  employer?: string;
  role?: string;
  /** Can be courted, and then has a usual `date`. */
  romance?: boolean;
  date?: DateTemplate;
  /** The kind of household to take over. */
  home: "flat" | "nextdoor" | "house" | "old";
  /** Goes fishing on fine afternoons. */
  fisher?: boolean;
  /** The hour of day at which work begins, where it is not the citizen's own. */
  shiftStart?: number;
  look: FixedLook;
  loves: readonly Gift[];
  likes: readonly Gift[];
}

// biome-ignore format: table
export const regularDefs: readonly RegularDef[] = [
  {
    key: "june", name: "June Pak", age: 34, fem: true, work: "diner", owner: true, shiftStart: 6.4, home: "flat",
    romance: true, date: { kind: "dinner", place: "restaurant", at: 20.5, len: 1.5, bill: 46 },
    loves: ["strawberry", "apple_pie"],
    likes: ["milk", "tomato", "flower_red", "flower_white", "tomato_soup", "pancakes"],
    look: { skin: 1, hairCol: "black", hair: "bangs", build: "slim", face: "june", bust: 3, acc: "",
      shirt: "#c9657e", pants: "#34405a", coat: "#7a2e2a", workAcc: "a" },
  },
  {
    key: "nell", name: "Nell Ashby", age: 29, fem: true, work: "office", employer: "the Dazediraz Ledger",
    role: "reporter", home: "flat",
    romance: true, date: { kind: "walk", place: "riverside", at: 18.5, len: 1.5 },
    loves: ["sunflower", "carrot_cake"],
    likes: ["apple", "corn", "flower_yellow", "corn_chowder"],
    look: { skin: 0, hairCol: "red", hair: "ponytail", build: "slim", face: "nell", bust: 2, acc: "b",
      shirt: "#2f9189", pants: "#27272b", coat: "#3b4a34" },
  },
  {
    key: "iris", name: "Iris Castillo", age: 31, fem: true, work: "clinic", role: "nurse", home: "flat",
    romance: true, date: { kind: "fishing", place: "lakeshore", at: 5.75, len: 1.4 },
    loves: ["flower_blue", "flower_purple", "tomato", "tomato_soup"],
    likes: ["strawberry", "bread", "sunflower", "flower_white"],
    look: { skin: 3, hairCol: "black", hair: "long", build: "avg", face: "iris", bust: 4, acc: "",
      shirt: "#9bb8d0", pants: "#394a5c", coat: "#23466b", workAcc: "l", workShirt: "#3f8f8a", workPants: "#3f8f8a" },
  },
  {
    key: "sunny", name: "Sunny Ortega", age: 38, fem: false, work: "office", employer: "KMBK",
    role: "meteorologist", home: "flat",
    romance: true, date: { kind: "walk", place: "lakeshore", at: 19.25, len: 1.4 },
    loves: ["sunflower", "corn", "corn_chowder"],
    likes: ["apple_pie", "bean", "strawberry", "succotash"],
    look: { skin: 3, hairCol: "dark", hair: "curly", build: "avg", face: "sunny", acc: "",
      shirt: "#e08a38", pants: "#56595f", coat: "#8a7a5c", workAcc: "j", workShirt: "#2c3a52", workPants: "#2c3a52" },
  },
  {
    key: "eli", name: "Eli Brennan", age: 33, fem: false, work: "hb_charter", role: "fishing guide",
    shiftStart: 7.2, home: "flat",
    romance: true, date: { kind: "fishing", place: "lakeshore", at: 5.5, len: 1.5 },
    loves: ["fish", "cooked_venison", "pan_fish"],
    likes: ["bread", "potato", "apple", "fish_chowder"],
    look: { skin: 2, hairCol: "brown", hair: "cap", build: "broad", face: "eli", acc: "v", beard: true,
      shirt: "#5f7f5a", pants: "#4f5836", coat: "#3b4a34" },
  },
  {
    key: "theo", name: "Theo Lindqvist", age: 36, fem: false, work: "lumbermill", role: "sawyer", home: "flat",
    romance: true, date: { kind: "dinner", place: "diner", at: 19, len: 1.4, bill: 28 },
    loves: ["apple_pie", "apple"],
    likes: ["pumpkin", "milk", "logs", "pumpkin_soup", "venison_stew"],
    look: { skin: 0, hairCol: "fair", hair: "side", build: "broad", face: "theo", acc: "f", beard: true,
      shirt: "#b8413e", pants: "#283754", coat: "#5b3b2a" },
  },
  {
    key: "wren", name: "Wren Vezeze", age: 27, fem: true, work: "supermarket", role: "produce buyer", home: "nextdoor",
    romance: true, date: { kind: "walk", place: "lakeshore", at: 19.25, len: 1.5 },
    loves: ["sunflower", "strawberry_tart", "fish"],
    likes: ["apple", "strawberry", "flower_yellow", "milk", "fish_tacos", "pancakes"],
    look: { skin: 0, hairCol: "golden", hair: "topknot", build: "wren", face: "wren",
      shirt: "#e07a9a", pants: "#6a4a8c", coat: "#8a7a5c", outfit: "adventurer", winterHat: false },
  },
  {
    key: "rosa", name: "Rosa Delgado", age: 52, fem: true, work: "supermarket", owner: true, shiftStart: 7.4,
    home: "house",
    loves: ["tomato"],
    likes: ["corn", "bean", "milk", "tomato_soup"],
    look: { skin: 3, hairCol: "dark", hair: "waves", build: "heavy", face: "rosa", bust: 5, acc: "",
      shirt: "#a8323e", pants: "#2e3950", workAcc: "a" },
  },
  {
    key: "walter", name: "Walter Crane", age: 61, fem: false, work: "office", owner: true, home: "house",
    loves: ["carrot_cake"],
    likes: ["apple", "bread", "pumpkin_soup"],
    look: { skin: 0, hairCol: "grey", hair: "fringe", build: "slim", face: "walter", acc: "jg",
      shirt: "#3a3d44", pants: "#3a3d44", coat: "#2b2b30" },
  },
  {
    key: "frank", name: "Frank Kowalski", age: 55, fem: false, work: "powerplant", role: "boiler operator",
    home: "house",
    loves: ["cooked_venison", "venison_stew"],
    likes: ["bread", "potato"],
    look: { skin: 1, hairCol: "grey", hair: "crop", build: "heavy", face: "frank", acc: "", beard: true,
      shirt: "#4a5560", pants: "#34405a", coat: "#2e3a4c", workAcc: "o" },
  },
  {
    key: "omar", name: "Omar Haddad", age: 47, fem: false, work: "electronics", owner: true, home: "house",
    loves: ["apple"],
    likes: ["carrot_cake", "strawberry", "fish_tacos"],
    look: { skin: 2, hairCol: "black", hair: "short", build: "avg", face: "omar", acc: "g", beard: true,
      shirt: "#3f6fae", pants: "#a8946a" },
  },
  {
    key: "hank", name: "Hank Dawson", age: 58, fem: false, work: "lumbermill", owner: true, home: "house",
    loves: ["logs"],
    likes: ["cooked_venison", "apple_pie", "venison_stew"],
    look: { skin: 1, hairCol: "grey", hair: "cap", build: "broad", face: "hank", acc: "f", beard: true,
      shirt: "#7a2e2a", pants: "#283754", coat: "#5b3b2a" },
  },
  {
    key: "mabel", name: "Mabel Quist", age: 76, fem: true, role: "retired", home: "old", fisher: true,
    loves: ["strawberry"],
    likes: ["fish", "flower_white", "apple_pie", "fish_chowder", "pan_fish"],
    look: { skin: 0, hairCol: "white", hair: "sunhat", hatless: "curly", build: "old", face: "mabel", bust: 2, acc: "",
      shirt: "#9bb8d0", pants: "#6b5a78", coat: "#6a5a4a" },
  },
];

export const regularsByKey: ReadonlyMap<string, RegularDef> = new Map(regularDefs.map((def) => [def.key, def]));

/** A citizen, as far as this table cares. */
export interface MaybeRegular {
  regular?: string | null;
}

export function regularOf(citizen: MaybeRegular): RegularDef | undefined {
  return citizen.regular ? regularsByKey.get(citizen.regular) : undefined;
}

/** 2 for an item that the citizen loves, 1 for one that they like, else 0. Only regulars have tastes. */
export function giftAffinity(citizen: MaybeRegular, item: string): 0 | 1 | 2 {
  const def = regularOf(citizen);
  if (def?.loves.some((loved) => loved === item)) return 2;
  return def?.likes.some((liked) => liked === item) ? 1 : 0;
}
