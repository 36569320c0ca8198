// @runs unbundled
import { expect, it, vi } from "vitest";
import { invLabels } from "../../core/items/labels";
import { tileIndex } from "../../core/tiles/atlas";
import { gridIcons, paintItemIcon } from "./item-icon";
import { blockIcon } from "./painting";

// There is no canvas here: the tests see which painter is asked for what.
vi.mock("./painting", () => ({
  blockIcon: vi.fn(),
  drawGrid: vi.fn(),
  drawRects: vi.fn(),
  tintIcon: vi.fn(),
  // The forage drawings call this while their module loads, so it must exist and return a recipe
  // even though none is ever run.
  rects: () => vi.fn(),
}));

it("has grids of 16 x 16 whose every character has a colour", () => {
  const faulty = [...gridIcons].filter(([, { rows, palette }]) => {
    // A dot is allowed without a palette entry, for a pixel left unpainted.
    const row = new RegExp(`^[.${Object.keys(palette).join("")}]{16}$`);
    return rows.length !== 16 || !rows.every((text) => row.test(text));
  });
  expect(faulty.map(([id]) => id)).toEqual([]);
});

it("takes only tiles that exist, and falls back to the crate only where nothing is drawn", () => {
  const crates = Object.keys(invLabels).filter((id) => {
    // Without this, an item with a drawing of its own would be judged by the tile of the item
    // before it.
    vi.mocked(blockIcon).mockClear();
    paintItemIcon(id);
    const tile = vi.mocked(blockIcon).mock.lastCall?.[0];
    if (tile) expect(tileIndex.has(tile), `${id}: ${tile}`).toBe(true);
    return tile === "crate";
  });
  // The list is exact and in the order of the labels, so a new item that ends on the crate fails
  // here.
  expect(crates).toEqual([
    "seeds",
    "crate",
    "goat_meat",
    "goat_hide",
    "gator_meat",
    "gator_hide",
    "beaver_pelt",
    "cougar_pelt",
  ]);
});
