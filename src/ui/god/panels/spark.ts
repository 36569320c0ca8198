// The panels' small charts: a line over a fading area, with a dot on the latest value.

import { hexToRgb } from "../../../core/colour";
import type { Point } from "../../../core/geometry";
import { twoPi } from "../../../core/math";
import { panelZoom } from "../controls";
import { isFigure } from "./formats";
import type { ThemeColors, ThemeColour } from "./tones";

export interface SparkOptions {
  /** Fixed bounds. */
  min?: number;
  max?: number;
  /** The lower bound is at most this. */
  floor?: number;
  /** The least that the bounds lie apart. */
  minSpan?: number;
  /** A value marked by a dashed line. */
  ref?: number;
  color?: ThemeColour;
  fill?: boolean;
}

type Pen = CanvasRenderingContext2D;

const margin = 2;
/** Each canvas's size, and the window and zoom that it was measured in. */
const sizes = new WeakMap<HTMLCanvasElement, { layout: string; width: number; height: number }>();

export function drawSpark(
  canvas: HTMLCanvasElement,
  series: readonly number[],
  options: SparkOptions,
  colours: Readonly<ThemeColors>,
): void {
  const pen = canvas.getContext("2d");
  if (!pen) return;
  const { width, height } = prepareCanvas(canvas, pen);
  const values = series.filter(isFigure);
  if (values.length < 2) return drawRule(pen, width, height - margin, withAlpha(colours.muted, 0.4), []);

  const [low, high] = sparkRange(values, options);
  const xOf = (index: number) => margin + (index / (values.length - 1)) * (width - 2 * margin);
  const yOf = (value: number) => height - margin - ((value - low) / (high - low)) * (height - 2 * margin);
  const { ref, color = "accent", fill = true } = options;
  if (ref !== undefined && ref > low && ref < high) drawRule(pen, width, yOf(ref), "rgba(255,255,255,0.18)", [2, 3]);

  const points = values.map((value, index): Point => [xOf(index), yOf(value)]);
  if (fill) fillUnder(pen, points, height, colours[color]);
  drawCurve(pen, points, colours[color]);
}

function sparkRange(values: readonly number[], { min, max, floor, minSpan }: SparkOptions): [number, number] {
  const low = Math.min(min ?? Math.min(...values), floor ?? Infinity);
  const high = max ?? Math.max(...values);
  if (high - low >= (minSpan || 1e-9)) return [low, high];
  const half = (minSpan || 1) / 2;
  return [(low + high) / 2 - half, (low + high) / 2 + half];
}

/** A hex or rgb colour with a new opacity; any other text stays as it is. */
function withAlpha(colour: string, alpha: number): string {
  const hex = /^#[\da-f]{3}$/i.test(colour) ? colour.replace(/\w/g, "$&$&") : colour;
  const channels = /^#[\da-f]{6}$/i.test(hex)
    ? hexToRgb(hex)
    : /rgba?\(\s*([^)]+)\)/.exec(colour)?.[1].split(/[\s,/]+/);
  return channels ? `rgba(${channels.slice(0, 3).join(",")},${alpha})` : colour;
}

/** Gives the canvas a pixel for each of the screen's, also under the panels' zoom, and clears it. */
function prepareCanvas(canvas: HTMLCanvasElement, pen: Pen): { width: number; height: number } {
  const zoom = panelZoom();
  const layout = `${innerWidth} ${zoom}`;
  let size = sizes.get(canvas);
  if (size?.layout !== layout) {
    size = { layout, width: canvas.clientWidth || 84, height: canvas.clientHeight || 24 };
    if (canvas.clientWidth > 0) sizes.set(canvas, size);
  }
  const ratio = Math.min(2, devicePixelRatio || 1) * zoom;
  const width = Math.round(size.width * ratio);
  const height = Math.round(size.height * ratio);
  if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
  pen.setTransform(ratio, 0, 0, ratio, 0, 0);
  pen.clearRect(0, 0, size.width + 1, size.height + 1);
  return size;
}

function tracePoints(pen: Pen, points: readonly Point[]): void {
  pen.beginPath();
  for (const [x, y] of points) pen.lineTo(x, y);
}

function drawRule(pen: Pen, width: number, y: number, colour: string, dashes: number[]): void {
  pen.setLineDash(dashes);
  pen.strokeStyle = colour;
  pen.lineWidth = 1;
  pen.beginPath();
  pen.moveTo(0, y);
  pen.lineTo(width, y);
  pen.stroke();
  pen.setLineDash([]);
}

function fillUnder(pen: Pen, points: readonly Point[], height: number, colour: string): void {
  const fade = pen.createLinearGradient(0, 0, 0, height);
  fade.addColorStop(0, withAlpha(colour, 0.28));
  fade.addColorStop(1, withAlpha(colour, 0.02));
  tracePoints(pen, points);
  pen.lineTo(points[points.length - 1][0], height);
  pen.lineTo(points[0][0], height);
  pen.fillStyle = fade;
  pen.fill();
}

function drawCurve(pen: Pen, points: readonly Point[], colour: string): void {
  pen.strokeStyle = pen.fillStyle = colour;
  pen.lineWidth = 1.5;
  pen.lineJoin = "round";
  tracePoints(pen, points);
  pen.stroke();
  pen.beginPath();
  pen.arc(...points[points.length - 1], 2, 0, twoPi);
  pen.fill();
}
