// Piers under the bridges whose decks stand clear of the water. They come last, when nothing draws numbers any more:
// the steps that plant the shores count on the water that the roads left.

import { blockIds } from "../../../core/blocks/registry";
import { columnIndex, type Land, noWater } from "./column-fields";

const { air, water, stone_brick } = blockIds;
const pierSpacing = 6;
const carriageway = 2.6;
const tallestPier = 16;

export function sinkBridgePiers({ world, fields }: Land): void {
  const { roadDistance, roadBase } = fields;
  const change = (column: number, step: number) =>
    Math.abs(roadDistance[column + step] - roadDistance[column]) +
    Math.abs(roadDistance[column - step] - roadDistance[column]);
  for (let z = 1; z < world.D - 1; z++) {
    for (let x = 1; x < world.W - 1; x++) {
      const column = columnIndex(x, z);
      if (roadDistance[column] >= carriageway || fields.water[column] === noWater) continue;
      // A pier stands across the road, whichever way that runs: along it, it would dam the river.
      if ((change(column, 1) > change(column, world.W) ? z : x) % pierSpacing !== 0) continue;
      const deck = roadBase[column];
      for (let y = deck - 1; y >= deck - tallestPier && [air, water].includes(world.get(x, y, z)); y--) {
        world.gset(x, y, z, stone_brick);
      }
    }
  }
}
