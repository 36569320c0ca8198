import { expect, test } from "vitest";
import { escapeMarkup, familyPlural, ordinal } from "./text";

test("a place takes its last digit's ending, except in the teens", () => {
  const places = [1, 2, 3, 4, 11, 12, 13, 20, 21, 22, 23, 111];
  expect(places.map(ordinal).join(" ")).toBe("1st 2nd 3rd 4th 11th 12th 13th 20th 21st 22nd 23rd 111th");
});

test("a surname that ends in a hiss takes -es", () => {
  expect(["Reed", "Hughes", "Diaz", "Marsh", "Smith"].map(familyPlural).join(" ")).toBe(
    "Reeds Hugheses Diazes Marshes Smiths",
  );
});

test("a typed name cannot end an attribute or begin a tag", () => {
  expect(escapeMarkup(`"'><b>&lt;`)).toBe("&quot;&#39;&gt;&lt;b&gt;&amp;lt;");
});
