// The box fish from the side, snout to the right: the picture of the catch card and the journal where no portrait is.

import type { FishColours, FishShape } from "../../core/fish/species-types";
import { boxFishBoxes, boxFishPalette, fishBoxColour } from "./box-fish";
import type { FishBox } from "./box-fish-shapes";
import { boxFishSlots } from "./box-fish-shapes";

const boxFishIcons = new Map<string, string>();

/** A PNG data URL; empty where there is no page to draw on. Every size is twice as wide as it is high. */
export function boxFishIcon(
  shape: FishShape,
  colours: FishColours,
  silhouette = false,
  width = 48,
  height = 24,
): string {
  const key = [shape, colours.join(","), silhouette, width].join("|");
  const known = boxFishIcons.get(key);
  if (known !== undefined) return known;
  if (typeof document === "undefined") return "";
  const canvas = Object.assign(document.createElement("canvas"), { width, height });
  const pen = canvas.getContext("2d", { willReadFrequently: true });
  if (!pen) return "";

  const isEye = (box: FishBox) => box[6] === boxFishSlots.eye;
  const boxes = boxFishBoxes(shape);
  const slotColours = boxFishPalette(colours);
  for (const box of [...boxes.filter((box) => !isEye(box)), ...(silhouette ? [] : boxes.filter(isEye))]) {
    const bytes = fishBoxColour(box, slotColours).map((channel) => Math.round(channel * 255));
    pen.fillStyle = silhouette ? "rgba(20,24,30,.75)" : `rgb(${bytes.join(",")})`;
    fillSide(pen, box, width, height);
  }
  if (!silhouette) sparkle(pen, width, height);
  const icon = canvas.toDataURL("image/png");
  boxFishIcons.set(key, icon);
  return icon;
}

function fillSide(pen: CanvasRenderingContext2D, [, y0, z0, , y1, z1]: FishBox, width: number, height: number): void {
  const across = 0.92 * width;
  const down = 1.7 * height;
  pen.fillRect(
    Math.round(width / 2 + z0 * across),
    Math.round(height / 2 - y1 * down),
    Math.round(Math.max(1, (z1 - z0) * across)),
    Math.round(Math.max(1, (y1 - y0) * down)),
  );
}

function sparkle(pen: CanvasRenderingContext2D, width: number, height: number): void {
  const { data } = pen.getImageData(0, 0, width, height);
  pen.fillStyle = "rgba(255,255,255,.08)";
  for (let spark = 0; spark < 0.6 * width; spark++) {
    const x = (37 * spark) % width;
    const y = (17 * spark) % height;
    if (data[(y * width + x) * 4 + 3] > 0) pen.fillRect(x, y, 1, 1);
  }
}
