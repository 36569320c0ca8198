/*
 * Pins the style numbers, the fallback lamp and the texture's bytes. A style's number is only its
 * place in the table, so inserting or reordering rows fails here.
 */
import { expect, test } from "vitest";
import { interiorStyleTexture, styleIndex, styleLampKinds } from "./interior-styles";

test("the numbers that saves store keep their meaning", () => {
  expect(styleIndex).toMatchObject({ "": 0, home_sage: 1, farmhouse: 12, vezeze: 13, industrial: 30, outfitter: 47 });
  expect([styleLampKinds[0], styleLampKinds[styleIndex.bar]]).toEqual(["globe", "iron"]);
});

test("a style's column of the texture holds its colours, with the defaults, and its pattern codes", () => {
  const texture = interiorStyleTexture();
  const column = (style: number) =>
    Array.from({ length: 8 }, (_unused, row) => {
      // Texels run row by row, four bytes each: style 3 in row 1 starts at 4 * (64 + 3) = 268.
      const at = 4 * (64 * row + style);
      return [...texture.subarray(at, at + 4)].map((byte) => byte.toString(16).padStart(2, "0")).join("");
    }).join(" ");
  expect(column(3)).toBe("dfe6ea02 6f8fae01 f2f0e800 f4f2ea00 c49a6301 a77a4601 f1efe800 6b4a3200");
  // Here c2 repeats c1, and c3 and k2 carry the defaults f0ebe0 and 5a4030.
  expect(column(34)).toBe("ebe4d200 ebe4d200 f0ebe000 7b665000 b88a5600 9a6e4004 e6e0d000 5a403000");
  expect(column(0)).toMatch(/^[0 ]+$/);
});
