// The grids as pictures: the map overlays of god mode, and the soil and cloud maps that the renderer draws from.

import type { GridInfo, GridName, GridView } from "../../../api/weather";
import { clamp, roundTo } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { cellCount, cellSize, gridWidth, makeGrid } from "../../kernel/grid";
import type { SimState } from "../../kernel/state";
import { highestAqi } from "./sampling";

/**
 * The names serve as keys twice: makeGridViews files its views under them, and fillGridView looks
 * up the filler by them. A new overlay therefore needs an entry here and one in fillers.
 */
export const gridNames: readonly GridInfo[] = [
  { name: "aqi", label: "Air quality (AQI)", unit: "AQI", colorScale: "heat" },
  { name: "co2", label: "Carbon dioxide", unit: "ppm", colorScale: "heat" },
  { name: "ch4", label: "Methane", unit: "ppm", colorScale: "heat" },
  { name: "o2", label: "Oxygen", unit: "%", colorScale: "cool" },
  { name: "temp", label: "Temperature", unit: "°C", colorScale: "diverge" },
  { name: "humidity", label: "Humidity", unit: "0-1", colorScale: "cool" },
  { name: "cloud", label: "Cloud cover", unit: "0-1", colorScale: "cool" },
  { name: "rain", label: "Rainfall", unit: "mm/h", colorScale: "cool" },
  { name: "soil", label: "Soil moisture", unit: "0-1", colorScale: "cool" },
  { name: "vegetation", label: "Vegetation", unit: "0-1", colorScale: "green" },
  { name: "chem", label: "Chemical pollution", unit: "AQI", colorScale: "heat" },
  { name: "trees", label: "Trees (census)", unit: "trees/cell", colorScale: "green" },
];

/**
 * Each call makes new arrays, so two maps of views never write over each other's data.
 */
export function makeGridViews(): Map<string, GridView> {
  const size = { W: gridWidth, H: gridWidth, cellSize };
  // A stamp of -1 matches no tick from zero up, so the first fillGridView computes the values
  // instead of handing out the blank grid.
  return new Map(
    gridNames.map((info) => [info.name, { ...info, ...size, data: makeGrid(), min: 0, max: 1, stamp: -1 }]),
  );
}

/** Brings a view up to date; within one tick that is done only once. */
export function fillGridView(ctx: SimContext, view: GridView): GridView {
  // A grid that changes later in the same tick does not show in a view already filled; the next
  // tick picks it up.
  if (view.stamp !== ctx.S.tick) {
    // The filler overwrites view.data in place, so whoever holds the array sees the new values
    // without fetching the view again.
    [view.min, view.max] = fillers[view.name](ctx.S, view.data);
    view.stamp = ctx.S.tick;
  }
  return view;
}

type Scale = [min: number, max: number];

/** Each writes an overlay's values and returns the ends of its colour scale. */
const fillers: Record<GridName, (state: SimState, data: Float32Array) => Scale> = {
  aqi({ grids: { pm, chem, oz }, atm }, data) {
    for (let cell = 0; cell < cellCount; cell++) {
      // The sum is capped but the colour scale is not stretched to match: a background of 40 with
      // 480 from the grids is stored as 500, well past the scale's end of 300.
      data[cell] = clamp(atm.bg.aqi + pm[cell] + chem[cell] + oz[cell], 0, highestAqi);
    }
    return [0, 300];
  },
  co2({ grids, atm: { bg } }, data) {
    const [, highest] = addBackground(grids.co2a, bg.co2, data);
    // The scale follows the background and widens only for a strong plume. At a background of 420
    // it runs from 390 to 820, and a cell at 900.4 moves the top to 901.
    return [Math.floor(bg.co2 - 30), Math.ceil(Math.max(bg.co2 + 400, highest))];
  },
  ch4({ grids, atm: { bg } }, data) {
    const [, highest] = addBackground(grids.ch4a, bg.ch4, data);
    return [roundTo(bg.ch4 - 0.05, 2), Math.max(roundTo(bg.ch4 + 2, 2), highest)];
  },
  o2({ grids, atm: { bg } }, data) {
    const [lowest] = addBackground(grids.o2a, bg.o2, data);
    // The top is fixed, while the bottom drops below 17 once a cell does: a lowest value of 16.4
    // gives 16.
    return [Math.min(17, Math.floor(lowest)), 21.2];
  },
  temp: ({ grids }, data) => copy(grids.temp, data, [-10, 40]),
  humidity: ({ grids }, data) => copy(grids.hum, data, [0, 1]),
  cloud: ({ grids }, data) => copy(grids.cloud, data, [0, 1]),
  rain: ({ grids }, data) => copy(grids.rain, data, [0, 10]),
  soil: ({ grids }, data) => copy(grids.soil, data, [0, 1]),
  vegetation({ grids: { veg, vegH } }, data) {
    // Low growth still shows at 0.45 of its cover. A veg of 0.8 with a vegH of 0.5 gives 0.8 *
    // 0.725 = 0.58.
    for (let cell = 0; cell < cellCount; cell++) data[cell] = veg[cell] * (0.45 + 0.55 * vegH[cell]);
    return [0, 1];
  },
  chem: ({ grids }, data) => copy(grids.chem, data, [0, 200]),
  trees: ({ trees }, data) => copy(trees.count, data, [0, 60]),
};

/**
 * The values are copied, not shared, so later changes to the grid leave the view alone. Values
 * outside the scale are kept as they are.
 */
function copy(grid: Float32Array, data: Float32Array, scale: Scale): Scale {
  data.set(grid);
  return scale;
}

/** Returns the lowest and the highest value written. */
function addBackground(anomaly: Float32Array, background: number, data: Float32Array): Scale {
  let lowest = Infinity;
  let highest = -Infinity;
  for (let cell = 0; cell < cellCount; cell++) {
    data[cell] = background + anomaly[cell];
    // The comparison reads the stored value back, so the ends agree with the array's single
    // precision. One NaN cell would turn both ends into NaN.
    lowest = Math.min(lowest, data[cell]);
    highest = Math.max(highest, data[cell]);
  }
  return [lowest, highest];
}
