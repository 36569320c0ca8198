// Goods in a sentence, by how many there are: "1 carrot", "6 tree saplings", "3 milk", "an axe", "bread".
// Labels stand in whatever number reads best in a list ("Carrots", "Tree Sapling", "Milk"), so a sentence asks here.

import { formatQty, withArticle } from "../text";
import { goodWords } from "./goods";
import { invLabels, itemWords } from "./labels";

/** The last words of names that keep their number: "3 milk", "bread", and "fish tacos" for one plate of them. */
// biome-ignore format: table
const uncounted: ReadonlySet<string> = new Set([
  "wheat", "milk", "beef", "corn", "fish", "feed", "fertilizer", "gasoline", "stone", "coal", "ore", "dirt", "sand", "gravel",
  "clay", "snow", "cobblestone", "basalt", "glass", "terracotta", "wool", "concrete", "metal", "twine", "flour", "charcoal",
  "dye", "bread", "cheese", "succotash", "chowder", "stew", "soup", "furniture", "venison", "meat", "leather", "bait", "chum",
  "tacos", "pancakes", "stairs", "antlers",
]);

/** Nouns whose other number no ending tells. */
const irregular = new Map([
  ["leaves", "leaf"],
  ["shelves", "shelf"],
  ["bookshelves", "bookshelf"],
  ["calves", "calf"],
]);
const irregularPlurals = new Map([...irregular].map(([many, one]) => [one, many]));

/** "1 carrot", "6 tree saplings", "2.5 milk". */
export function countedItem(count: number, item: string): string {
  return `${formatQty(count)} ${itemNoun(item, count)}`;
}

/** An item's name for so many of it: "carrot" for one, "carrots" for any other count. */
export function itemNoun(item: string, count: number): string {
  return nounFor(wordsOf(item), count);
}

/** "a carrot", "an axe", and plain "bread". */
export function oneItem(item: string): string {
  const noun = itemNoun(item, 1);
  return isUncounted(noun) ? noun : withArticle(noun);
}

/** The same for a name that stands in either number, such as a lure's: "jig" and "jigs", "flies" and "fly". */
export function nounFor(words: string, count: number): string {
  if (isUncounted(words)) return words;
  const start = words.lastIndexOf(" ") + 1;
  const last = words.slice(start);
  return words.slice(0, start) + (count === 1 ? singular(last) : plural(last));
}

function wordsOf(item: string): string {
  return invLabels[item] === undefined ? goodWords(item) : itemWords(item);
}

function isUncounted(words: string): boolean {
  return uncounted.has(words.slice(words.lastIndexOf(" ") + 1));
}

function singular(noun: string): string {
  const known = irregular.get(noun);
  if (known) return known;
  if (!/[^s]s$/.test(noun)) return noun;
  if (/[^aeiou]ies$/.test(noun)) return `${noun.slice(0, -3)}y`;
  return noun.slice(0, /(?:[sx]|ch|sh|to)es$/.test(noun) ? -2 : -1);
}

function plural(noun: string): string {
  const one = singular(noun);
  const known = irregularPlurals.get(one);
  if (known) return known;
  if (/[^aeiou]y$/.test(one)) return `${one.slice(0, -1)}ies`;
  return one + (/(?:[sx]|ch|sh|to)$/.test(one) ? "es" : "s");
}
