import { expect, test, vi } from "vitest";
import { RowsText } from "./rows-text";

test("the text follows every change of the rows, and only a changed stretch is written anew", () => {
  const rowText = vi.fn((row: Float64Array) => `[${row}]`);
  const text = new RowsText(5, rowText);
  const rows = Array.from({ length: 5000 }, (_, index): [number, number, number, number, number] => [
    index,
    1,
    2,
    3,
    4,
  ]);
  const changes: [change: () => unknown, written: number][] = [
    [() => {}, 5000],
    [() => {}, 0],
    [() => rows[3000].fill(9, 4), 2048],
    [() => rows.push([0, 0, 0, 0, 0]), 905],
    [() => rows.splice(4096), 0],
    [() => rows.pop(), 2047],
    [() => rows.splice(0), 0],
  ];
  for (const [change, written] of changes) {
    change();
    rowText.mockClear();
    expect(text.of((put) => rows.forEach((row) => void put(...row))) === JSON.stringify(rows)).toBe(true);
    expect(rowText).toHaveBeenCalledTimes(written);
  }
});
