// Moving the air. Each cell takes its new contents from the point that the wind brought them from, and then mixes
// with its four neighbours. Under a still, stable sky some of the tick's smoke also pools on the valley's floor.

import { clamp, clamp01, positivePart } from "../../../core/math";
import type { SimContext } from "../context";
import type { SimGeography } from "../geography";
import { cellCount, cellSize, gridWidth } from "../grid";
import type { WeatherState } from "../weather/weather-state";
import { windSpeed } from "../weather/weather-step";

/** The grids that the wind carries. */
export const mixedFields = ["co2a", "ch4a", "o2a", "pm", "chem", "hum"] as const;

/**
 * Cells side by side in a row that all take their air from the same distance and direction. The wind only differs
 * along the valley's walls, so a row is a handful of runs, and a run's weights stay in registers.
 */
interface Run {
  first: number;
  length: number;
  /** The four cells around the point that the first cell's air comes from. */
  northWest: number;
  northEast: number;
  southWest: number;
  southEast: number;
  /** The weight of each side; 0 for a side that lies outside the grid. */
  west: number;
  east: number;
  north: number;
  south: number;
}

/** Working storage, shared by every field and every town. Runs are added as needed and reused from then on. */
const runs: Run[] = [];
let runCount = 0;
const scratch = new Float32Array(cellCount);

export function transportAir(ctx: SimContext, dt: number): void {
  const { grids, weather } = ctx.S;
  const mixing = clamp((0.05 + 0.3 * (1 - weather.stability) + 0.07 * windSpeed(weather)) * dt, 0, 0.21);
  buildAdvectionTable(ctx, dt);
  for (const name of mixedFields) {
    advectField(grids[name], scratch, name === "hum" ? weather.sys.hum : 0);
    diffuseField(scratch, grids[name], mixing);
  }
  trapInValley(ctx);
}

/** How much of the wind blows toward the west wall, 0 to 1. */
export function westwardShare(weather: WeatherState): number {
  return positivePart(-weather.vx) / (windSpeed(weather) + 1e-6);
}

export function northwardShare(weather: WeatherState): number {
  return positivePart(-weather.vz) / (windSpeed(weather) + 1e-6);
}

/** What is left of the wind in a cell, given those two shares: blowing against a wall, it loses about half. */
export function wallSlowdown(geography: SimGeography, cell: number, westward: number, northward: number): number {
  return 1 - 0.55 * geography.edgeW[cell] * westward - 0.5 * geography.edgeN[cell] * northward;
}

function buildAdvectionTable(ctx: SimContext, dt: number): void {
  const { G: geography } = ctx;
  const { weather } = ctx.S;
  const { edgeW } = geography;
  const cellsPerWind = (ctx.ADV / cellSize) * dt;
  const westward = westwardShare(weather);
  const northward = northwardShare(weather);
  runCount = 0;
  for (let cell = 0; cell < cellCount; ) {
    const column = cell % gridWidth;
    const reach = cellsPerWind * wallSlowdown(geography, cell, westward, northward);
    const fromX = column - weather.vx * reach;
    const fromZ = (cell - column) / gridWidth - weather.vz * reach;
    // A run ends with its row, where the wall's hold on the wind changes, and where its air would come from outside.
    const longest = fromX < 0 ? 1 : Math.min(gridWidth - column, gridWidth - 1 - Math.floor(fromX));
    let length = 1;
    while (length < longest && edgeW[cell + length] === edgeW[cell]) length++;
    addRun(cell, length, fromX, fromZ);
    cell += length;
  }
}

function addRun(first: number, length: number, fromX: number, fromZ: number): void {
  if (runCount === runs.length) {
    // biome-ignore format: table
    runs.push({
      first: 0, length: 0, northWest: 0, northEast: 0, southWest: 0, southEast: 0,
      west: 0.5, east: 0.5, north: 0.5, south: 0.5,
    });
  }
  const run = runs[runCount++];
  const column = Math.floor(fromX) | 0;
  const row = Math.floor(fromZ) | 0;
  run.first = first;
  run.length = length;
  run.northWest = nearestCell(column, row);
  run.northEast = nearestCell(column + 1, row);
  run.southWest = nearestCell(column, row + 1);
  run.southEast = nearestCell(column + 1, row + 1);
  run.west = inGrid(column) ? 1 - (fromX - column) : 0;
  run.east = inGrid(column + 1) ? fromX - column : 0;
  run.north = inGrid(row) ? 1 - (fromZ - row) : 0;
  run.south = inGrid(row + 1) ? fromZ - row : 0;
}

function inGrid(columnOrRow: number): boolean {
  return columnOrRow >= 0 && columnOrRow < gridWidth;
}

function nearestCell(column: number, row: number): number {
  return Math.max(0, Math.min(gridWidth - 1, row)) * gridWidth + Math.max(0, Math.min(gridWidth - 1, column));
}

/** `boundary` is what the air outside the grid holds. */
function advectField(field: Float32Array, out: Float32Array, boundary: number): void {
  for (let index = 0; index < runCount; index++) {
    const run = runs[index];
    const { first, length, northEast, southEast, west, east, north, south } = run;
    const fromOutside = boundary * (1 - (west + east) * (north + south));
    // One cell's eastern pair of sources is the next cell's western pair.
    let westPair = field[run.northWest] * north + field[run.southWest] * south;
    for (let step = 0; step < length; step++) {
      const eastPair = field[northEast + step] * north + field[southEast + step] * south;
      out[first + step] = westPair * west + eastPair * east + fromOutside;
      westPair = eastPair;
    }
  }
}

/** At the grid's edge a cell is its own missing neighbour, so nothing leaks out. */
function diffuseField(field: Float32Array, out: Float32Array, mixing: number): void {
  const kept = 1 - 4 * mixing;
  const width = gridWidth;
  for (let first = 0; first < cellCount; first += width) {
    const last = first + width - 1;
    const up = first === 0 ? 0 : -width;
    const down = last === cellCount - 1 ? 0 : width;
    let here = field[first];
    let left = here;
    for (let cell = first; cell < last; cell++) {
      const right = field[cell + 1];
      out[cell] = here * kept + mixing * (left + right + field[cell + up] + field[cell + down]);
      left = here;
      here = right;
    }
    out[last] = here * kept + mixing * (left + here + field[last + up] + field[last + down]);
  }
}

function trapInValley(ctx: SimContext): void {
  const { grids, weather, atm } = ctx.S;
  const { valley, valleyN } = ctx.G;
  const trap = weather.sys.stab * (1 - clamp01(windSpeed(weather) / 3.5));
  if (trap <= 0.02 || atm.tickPM <= 0) return;
  const pooled = (Math.min(0.9, 1.1 * trap) * atm.tickPM) / Math.max(1, valleyN);
  const { pm } = grids;
  for (let cell = 0; cell < cellCount; cell++) pm[cell] += pooled * valley[cell];
}
