// The faces of fittings and devices: what one sees through, what glows, and sheet metal.
// A lit tile is added to its block's face, so it is black wherever the block stays dark.
import type { Rng } from "../rng";
import {
  type Colour,
  fillArea,
  fillNoisy,
  fillShaded,
  forArea,
  forTile,
  inBorder,
  mixColor,
  type Painter,
  type PainterTable,
  scaleColor,
  setPixel,
  setShade,
  shade,
  speckle,
  type TilePixels,
  tileSize,
  wholeTile,
} from "./pixel-kit";

const black = "#000000";
const machineLightColumns = [9, 11, 13];

/** Paints each pixel in the colour that `colourOf` gives, shaded; without one it stays clear and takes no draw. */
function shaded(least: number, spread: number, colourOf: (x: number, y: number) => Colour | null): Painter {
  return (px, rng) => {
    forTile((x, y) => {
      const colour = colourOf(x, y);
      if (colour) setShade(px, x, y, colour, shade(rng, least, spread));
    });
  };
}

function within(value: number, first: number, last: number): boolean {
  return value >= first && value <= last;
}

function inWindowFrame(x: number, y: number): boolean {
  return inBorder(x, y, 2) || x === 7 || x === 8 || y === 7;
}

function drawServerLights(px: TilePixels, rng: Rng, blue: Colour, green: Colour): void {
  for (let y = 2; y < tileSize; y += 4) {
    for (let x = 2; x <= 11; x += 3) {
      if (rng.chance(0.7)) setPixel(px, x, y, rng.chance(0.8) ? blue : green);
    }
  }
}

function ribbedMetal(colour: string): Painter {
  return shaded(0.96, 0.06, (x) => scaleColor(colour, x % 4 < 2 ? 1.05 : 0.86));
}

const metal = ribbedMetal("#9aa0a6");
const serverRack = shaded(0.95, 0.1, (_x, y) => (y % 4 === 0 ? "#2b2f36" : "#3a4049"));
const machineCase = shaded(0.95, 0.08, (x, y) => scaleColor("#7d858c", inBorder(x, y) ? 0.7 : 1));
const pumpkinRind = shaded(0.9, 0.15, (x) => scaleColor("#d9822b", x % 4 === 0 ? 0.75 : 1));

/** Panes keep a colour under their alpha of 0: icons, maps and distant terrain read it. */
const cutOutPainters: PainterTable = {
  glass(px) {
    forTile((x, y) => {
      if (inBorder(x, y)) setPixel(px, x, y, "#d6e4ea");
      else if (within(x - y, 3, 4) && within(x, 4, 11)) setPixel(px, x, y, [235, 245, 250]);
    });
  },
  window(px, rng) {
    forTile((x, y) => {
      if (inWindowFrame(x, y)) setShade(px, x, y, "#e3dfd3", shade(rng, 0.9, 0.1));
      else setShade(px, x, y, mixColor("#3d5566", "#7fa3b8", (15 - y + x) / 40), shade(rng, 0.9, 0.15), 0);
    });
  },
  office_glass(px, rng) {
    forTile((x, y) => {
      if (x === 0 || y === 0 || y === 8) setPixel(px, x, y, "#3a3f47");
      else setShade(px, x, y, mixColor("#2f5870", "#8fb8cc", (x + 15 - y) / 32), shade(rng, 0.92, 0.1), 0);
    });
  },
  fence: shaded(0.85, 0.2, (x, y) => (within(x, 6, 9) || within(y, 3, 5) || within(y, 10, 12) ? "#9c7a4c" : null)),
  fence_top: (px, rng) => fillShaded(px, rng, [6, 9], [6, 9], "#9c7a4c", 0.9, 0.2),
  lamp_post: (px, rng) => fillShaded(px, rng, [6, 9], wholeTile, "#2f3237", 0.9, 0.2),
  scaffold: shaded(0.9, 0.15, (x, y) => (inBorder(x, y, 2) || Math.abs(x - y) < 2 ? "#c9a54a" : null)),
  table_side: shaded(0.88, 0.2, (x, y) => {
    if (y < 3) return "#9a7446";
    return x <= 2 || x >= 13 ? "#7a5a36" : null;
  }),
  net(px) {
    forTile((x, y) => {
      if (x % 4 === 0 || y % 4 === 0) setPixel(px, x, y, "#6d7a6a");
    });
  },
};

const litPainters: PainterTable = {
  window_lit(px, rng) {
    forTile((x, y) => {
      if (inWindowFrame(x, y)) setPixel(px, x, y, black);
      else setShade(px, x, y, "#ffc875", shade(rng, 0.85, 0.2));
    });
  },
  lamp(px, rng) {
    fillArea(px, wholeTile, wholeTile, "#3a3a3a");
    fillShaded(px, rng, [2, 13], [2, 13], "#ffe0a0", 0.9, 0.1);
  },
  server(px, rng) {
    serverRack(px, rng);
    drawServerLights(px, rng, "#4fd0ff", "#7dff9a");
  },
  server_lit(px, rng) {
    fillArea(px, wholeTile, wholeTile, black);
    drawServerLights(px, rng, [80, 210, 255], [120, 255, 150]);
  },
  machine(px, rng) {
    machineCase(px, rng);
    fillArea(px, [2, 7], [2, 7], "#e8e6df");
    setPixel(px, 4, 4, "#2a2a2e");
    fillArea(px, 5, [3, 4], "#c8463a");
    forArea([2, 13], [10, 13], (x, y) => setPixel(px, x, y, y % 2 === 1 ? "#4a5056" : "#5d646b"));
    for (const x of machineLightColumns) setPixel(px, x, 3, "#2a2e32");
  },
  machine_lit(px, rng) {
    const running: Colour = [90, 230, 120];
    const warning: Colour = rng.chance(0.5) ? [255, 90, 70] : [255, 200, 80];
    fillArea(px, wholeTile, wholeTile, black);
    for (const x of machineLightColumns) setPixel(px, x, 3, x === 13 ? warning : running);
  },
};

export const fittingPainters: PainterTable = {
  ...cutOutPainters,
  ...litPainters,
  metal,
  metal_dark: ribbedMetal("#5d646c"),
  metal_rust(px, rng) {
    metal(px, rng);
    speckle(px, rng, ["#8a4f2c", "#a0623a", "#6d3c22"], 0.3);
  },
  machine_top: shaded(0.95, 0.08, (_x, y) => scaleColor("#4a5056", y % 3 === 0 ? 0.7 : 1)),
  tank: shaded(0.95, 0.08, (_x, y) => scaleColor("#c9ccc8", y % 8 === 0 ? 0.8 : 1)),
  buoy: shaded(0.9, 0.1, (_x, y) => (y % 8 < 4 ? "#d2452f" : "#e8e6df")),
  hay_side: shaded(0.85, 0.25, (_x, y) => (y === 4 || y === 11 ? "#8a3b2a" : "#c9a93f")),
  solar(px, rng) {
    forTile((x, y) => {
      if (x % 5 === 0 || y % 5 === 0) setPixel(px, x, y, "#9aa4b0");
      else setShade(px, x, y, "#1d2f5a", shade(rng, 0.9, 0.2));
    });
  },
  trough_top(px, rng) {
    forTile((x, y) => {
      if (inBorder(x, y, 2)) setShade(px, x, y, "#8a6a40", shade(rng, 0.9, 0.1));
      else setShade(px, x, y, "#4c7fd0", shade(rng, 0.95, 0.1));
    });
  },
  pumpkin_side: pumpkinRind,
  pumpkin_top(px, rng) {
    pumpkinRind(px, rng);
    fillArea(px, [7, 8], [6, 9], "#5c7a2a");
  },
  headstone(px, rng) {
    fillNoisy(px, "#9c9c98", rng, 0.06);
    fillArea(px, [5, 10], 6, "#6d6d69");
    fillArea(px, [6, 9], 9, "#6d6d69");
  },
  rope(px, rng) {
    fillNoisy(px, "#b39a6a", rng, 0.1);
    for (let y = 0; y < tileSize; y++) setPixel(px, (2 * y) % tileSize, y, "#8c744a");
  },
};
