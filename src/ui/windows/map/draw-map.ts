// One drawing of the map: the picture, then labels where they find room, the town's icons, and the markers on top.

import type { Point, Rect } from "../../../core/geometry";
import { clamp } from "../../../core/math";
import type { MapMarker, MarkerKind } from "./map-markers";
import type { MapView } from "./map-view";

type Pen = CanvasRenderingContext2D;

export interface MapScene {
  picture: HTMLCanvasElement;
  markers: readonly MapMarker[];
  /** The player's; 0 is north. */
  heading: number;
  fontFamily: string;
}

const dark = "#14120e";
const amber = "#f0b54a";
const offWhite = "#e9e6df";
const lightBlue = "#bfe3ff";
const labelOrder: readonly MarkerKind[] = ["quest", "home", "truck", "boat", "water"];
const markerOrder: readonly MarkerKind[] = ["home", "truck", "boat", "quest", "you"];
/** A marker that lies off the area is held this far inside its edge. */
const edgeInset = 12;

export function drawMap(pen: Pen, view: MapView, { picture, markers, heading, fontFamily }: MapScene): void {
  const inOrder = (kinds: readonly MarkerKind[]) =>
    kinds.flatMap((kind) => markers.filter((marker) => marker.kind === kind));
  pen.fillStyle = dark;
  pen.fillRect(0, 0, view.width, view.height);
  pen.imageSmoothingEnabled = view.s < 2;
  pen.drawImage(picture, ...view.toScreen({ x: 0, z: 0 }), picture.width * view.s, picture.height * view.s);
  pen.textAlign = "center";
  pen.textBaseline = "middle";
  pen.lineJoin = "round";

  const taken = inOrder(markerOrder).map((marker) => boxAround(view.toScreen(marker), 11, 11));
  for (const marker of inOrder(labelOrder)) drawLabel(pen, view, marker, taken, fontFamily);

  pen.font = `14px ${fontFamily}`;
  pen.fillStyle = offWhite;
  pen.globalAlpha = 0.9;
  for (const place of inOrder(["place"])) pen.fillText(place.icon ?? "•", ...view.toScreen(place));
  pen.globalAlpha = 1;

  pen.font = `bold 12px ${fontFamily}`;
  for (const marker of inOrder(markerOrder)) {
    const [left, top] = view.toScreen(marker);
    pen.save();
    pen.translate(clamp(left, edgeInset, view.width - edgeInset), clamp(top, edgeInset, view.height - edgeInset));
    if (marker.kind === "you") drawArrow(pen, heading);
    else if (marker.kind === "quest") drawDiamond(pen);
    else drawDisc(pen, marker.kind);
    pen.restore();
  }
}

/** The centre of the first place around a point where a label overlaps nothing, which it then takes. */
export function placeLabel([left, top]: Point, textWidth: number, onWater: boolean, taken: Rect[]): Point | null {
  const aside = 14 + textWidth / 2;
  // biome-ignore format: table
  const offsets = onWater ? [[0, 0], [0, 14], [0, -14]] : [[aside, 0], [-aside, 0], [0, 17], [0, -17]];
  for (const [right, down] of offsets) {
    const centre: Point = [left + right, top + down];
    const box = boxAround(centre, textWidth / 2 + 2, 8);
    if (taken.some(({ x0, z0, x1, z1 }) => box.x0 < x1 && x0 < box.x1 && box.z0 < z1 && z0 < box.z1)) continue;
    taken.push(box);
    return centre;
  }
  return null;
}

function boxAround([left, top]: Point, halfWidth: number, halfHeight: number): Rect {
  return { x0: left - halfWidth, z0: top - halfHeight, x1: left + halfWidth, z1: top + halfHeight };
}

function drawLabel(pen: Pen, view: MapView, marker: MapMarker, taken: Rect[], fontFamily: string): void {
  const { kind, name } = marker;
  const [left, top] = view.toScreen(marker);
  if (left < -40 || left > view.width + 40 || top < -20 || top > view.height + 20) return;
  const onWater = kind === "water";
  pen.font = `${onWater ? "italic 600 12px" : kind === "quest" ? "600 12.5px" : "12.5px"} ${fontFamily}`;
  const centre = placeLabel([left, top], pen.measureText(name).width, onWater, taken);
  if (!centre) return;
  pen.strokeStyle = dark;
  pen.lineWidth = 3;
  pen.strokeText(name, ...centre);
  pen.fillStyle = onWater ? lightBlue : kind === "quest" ? amber : offWhite;
  pen.fillText(name, ...centre);
}

function drawShape(pen: Pen, outline: string, fill: string, stroke?: string): void {
  const path = new Path2D(outline);
  if (stroke) {
    pen.strokeStyle = stroke;
    pen.lineWidth = 3;
    pen.stroke(path);
  }
  pen.fillStyle = fill;
  pen.fill(path);
}

function drawArrow(pen: Pen, heading: number): void {
  pen.rotate(heading);
  drawShape(pen, "M0 -10L7 8L0 4L-7 8Z", "#fff", dark);
}

function drawDiamond(pen: Pen): void {
  drawShape(pen, "M0 -10L9 0L0 10L-9 0Z", amber, dark);
  pen.fillStyle = dark;
  pen.fillText("!", 0, 0.5);
}

function drawDisc(pen: Pen, kind: MarkerKind): void {
  const colour = kind === "home" ? amber : offWhite;
  drawShape(pen, circle(0, 0, 10), dark, colour);
  if (kind === "home") drawShape(pen, "M0 -6.5L6.5 0H4.5V5H1.5V1.5H-1.5V5H-4.5V0H-6.5Z", colour);
  if (kind === "boat") drawShape(pen, "M-6.5 2H6.5L4 5.5H-4ZM-1.5 1V-7L5 1Z", colour);
  if (kind !== "truck") return;
  drawShape(pen, "M-7 -1H0V-4.5H4L7 -0.5V3.5H-7Z", colour);
  drawShape(pen, circle(-3.5, 3.5, 1.8) + circle(3.5, 3.5, 1.8), dark);
}

function circle(x: number, y: number, radius: number): string {
  const half = `a${radius} ${radius} 0 1 0`;
  return `M${x - radius} ${y}${half} ${2 * radius} 0${half} ${-2 * radius} 0Z`;
}
