/*
 * Checks the wording of counted goods, joining the results so that one string shows each case.
 */
import { expect, test } from "vitest";
import { countedItem, nounFor, oneItem } from "./counted";

test("goods stand in the number that was counted, whichever their label has", () => {
  // Only a count of exactly 1 takes the singular, so 0 gives "water lilies"; "milk" is uncounted
  // and stays as it is at 2.5.
  const rows = [
    countedItem(1, "carrot"),
    countedItem(6, "sapling"),
    countedItem(1, "potato"),
    countedItem(2, "bookshelf"),
    countedItem(0, "lily_pad"),
    countedItem(1, "leaves"),
    countedItem(2.5, "milk"),
    countedItem(40, "silver_dollar"),
    nounFor("dry flies", 1),
  ];
  expect(rows.join(", ")).toBe(
    "1 carrot, 6 tree saplings, 1 potato, 2 bookshelves, 0 water lilies, 1 leaf, 2.5 milk, 40 Silver King silver dollars, dry fly",
  );
});

test("one of them takes an article unless nobody counts it", () => {
  // The last word decides: "tacos" is uncounted, so the plate gets no article.
  expect(["axe", "carrot_cake", "bread", "fish_tacos", "skiff"].map(oneItem).join(", ")).toBe(
    "an axe, a carrot cake, bread, fish tacos, a used skiff",
  );
});
