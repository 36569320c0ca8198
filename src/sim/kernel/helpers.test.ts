import { expect, test } from "vitest";
import { makeRng } from "../../core/rng";
import { moneyText } from "../../core/text";
import { seasonalMeanTemp, windCompass, windWord } from "../common/climate";
import { makeGrid } from "./grid";
import { weightedPick } from "./helpers";
import { fillValueNoise, valueNoise } from "./noise";

test("money is written shorter as it grows", () => {
  const texts = [1234567, 999999.99, 12345, 9999.6, 99.5, -5].map(moneyText);
  expect(texts).toEqual(["$1.23M", "$1000.0k", "$12.3k", "$10000", "$99.50", "-$5.00"]);
});

test("the year's mean temperatures", () => {
  const means = [1, 8, 11, 15, 22, 25.5, 28, 29].map((day) => seasonalMeanTemp(day).toFixed(1));
  expect(means).toEqual(["6.3", "22.1", "24.5", "20.7", "5.6", "-1.2", "3.0", "6.3"]);
});

test("a wind is named for where it comes from", () => {
  expect([windCompass(-4, 0.4), windCompass(3, 3), windWord(0, -5)]).toEqual(["E", "NW", "southerly"]);
});

test("a weighted pick ignores weights that are not positive, and draws nothing when all are", () => {
  const rng = makeRng(1);
  const pick = (...weights: number[]) => weightedPick(rng, [...weights.entries()]);
  expect([pick(0, -1, 0), rng.state()]).toEqual([0, 1]);
  expect([pick(-5, 2, 0), pick(0, 2)]).toEqual([1, 1]);
});

test.each([
  [0, 0, 5.5],
  [-1234.56, 78.9, 3],
])("a grid of noise from (%f, %f) equals the noise point by point", (x, z, cellsPerUnit) => {
  const grid = makeGrid(9);
  fillValueNoise(grid, x, z, cellsPerUnit, 7);
  const errors = grid.map((value, cell) =>
    Math.abs(value - valueNoise(x + (cell % 64) / cellsPerUnit, z + (cell >> 6) / cellsPerUnit, 7)),
  );
  expect(Math.max(...errors)).toBeLessThan(1e-6);
});
