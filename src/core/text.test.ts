import { expect, test } from "vitest";
import { escapeMarkup, familyPlural, ordinal, withArticle } from "./text";

test("a place takes its last digit's ending, except in the teens", () => {
  const places = [1, 2, 3, 4, 11, 12, 13, 20, 21, 22, 23, 111];
  expect(places.map(ordinal).join(" ")).toBe("1st 2nd 3rd 4th 11th 12th 13th 20th 21st 22nd 23rd 111th");
});

test("a surname that ends in a hiss takes -es", () => {
  expect(["Reed", "Hughes", "Diaz", "Marsh", "Smith"].map(familyPlural).join(" ")).toBe(
    "Reeds Hugheses Diazes Marshes Smiths",
  );
});

test("the article goes by the sound, also of a figure", () => {
  const nouns = ["nurse", "offshore rod", "used skiff", "8.20 lb", "11-inch perch", "18", "1.18 lb", "110", "30"];
  expect(nouns.map((noun) => withArticle(noun).split(" ")[0]).join(" ")).toBe("a an a an an an a a a");
});

test("a typed name cannot end an attribute or begin a tag", () => {
  expect(escapeMarkup(`"'><b>&lt;`)).toBe("&quot;&#39;&gt;&lt;b&gt;&amp;lt;");
});
