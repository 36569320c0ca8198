import { expect, test, vi } from "vitest";
import { RowsText, readInSteps } from "./rows-text";

test("the text follows every change of the rows, whoever reads them, and only a changed stretch is written anew", () => {
  const rowText = vi.fn((row: Float64Array) => `[${row}]`);
  const text = new RowsText(5, rowText);
  const rows = Array.from({ length: 40_000 }, (_, index): [number, number, number, number, number] => [
    index,
    1,
    2,
    3,
    4,
  ]);
  const changes: [change: () => unknown, written: number][] = [
    [() => {}, 40_000],
    [() => {}, 0],
    [() => rows[3000].fill(9, 4), 2048],
    [() => rows.push([0, 0, 0, 0, 0]), 1089],
    [() => rows.splice(4096), 0],
    [() => rows.pop(), 2047],
    [() => rows.splice(0), 0],
  ];
  for (const [version, [change, written]] of changes.entries()) {
    change();
    rowText.mockClear();
    const follow = () => text.follow(version, (put) => readInSteps(rows, (row) => put(...row)));
    const [overtaken, steps] = [follow(), follow()];
    for (const reader of [overtaken, steps, overtaken]) reader.next();
    while (!steps.next().done);
    expect(text.pieces.join("") === JSON.stringify(rows)).toBe(true);
    expect(rowText).toHaveBeenCalledTimes(written);
  }
});
