// The compass band at the top of the screen. Its letters and marks are built once for a list of marks and then only
// moved, by transforms, so that turning the head costs the page no layout.

import type { CompassMark } from "../../api/hud";
import { twoPi } from "../../core/math";
import { escapeHtml } from "../../core/text";
import { makeElement, setMarkup, toggleClass } from "../dom";

/** The band shows this angle to either side of the heading. */
const halfSpan = 0.375 * Math.PI;
/** The mark nearest the heading, if it is within this angle, shows its name and distance. */
const labelAngle = 0.14;
/** Metres within which the player is at a place rather than on the way to it. */
const arrivedDistance = 12;

/** The letters and their bearings, in eighths of a turn from north. */
// biome-ignore format: table
const directions: readonly [letters: string, eighths: number][] = [
  ["N", 0], ["E", 2], ["S", 4], ["W", -2], ["NE", 1], ["SE", 3], ["SW", -3], ["NW", -1],
];

/** One element on the band. */
interface Point {
  element: HTMLElement;
  /** Pixels from the left edge; null while hidden. */
  left: number | null;
}

export class Compass {
  /** In the overlay's own pixels. */
  width = 640;
  private marks: readonly CompassMark[] | null = null;
  private letterPoints: Point[] = [];
  private markPoints: Point[] = [];

  constructor(private readonly element: HTMLElement) {}

  update(heading: number, x: number, z: number, marks: readonly CompassMark[]): void {
    if (marks !== this.marks) this.build(marks);
    for (let i = 0; i < directions.length; i++) {
      move(this.letterPoints[i], this.leftOf(signedAngle((directions[i][1] * Math.PI) / 4 - heading)));
    }
    let labelled = -1;
    let leastAngle = labelAngle;
    for (let i = 0; i < marks.length; i++) {
      const angle = signedAngle(Math.atan2(marks[i].x - x, z - marks[i].z) - heading);
      const arrived = Math.hypot(marks[i].x - x, marks[i].z - z) < arrivedDistance;
      move(this.markPoints[i], arrived ? null : this.leftOf(angle));
      if (arrived || Math.abs(angle) >= leastAngle) continue;
      leastAngle = Math.abs(angle);
      labelled = i;
    }
    for (let i = 0; i < marks.length; i++) dress(this.markPoints[i], marks[i], i === labelled, x, z);
  }

  private build(marks: readonly CompassMark[]): void {
    this.marks = marks;
    this.element.replaceChildren();
    this.letterPoints = directions.map(([letters]) => this.addPoint(letterClass(letters), letters));
    this.markPoints = marks.map(() => this.addPoint("compass-mark", ""));
  }

  private addPoint(className: string, text: string): Point {
    const element = makeElement("span", className, text);
    element.hidden = true;
    this.element.append(element);
    return { element, left: null };
  }

  /** Where an angle from the heading stands on the band, to a tenth of a pixel; null beyond its ends. */
  private leftOf(angle: number): number | null {
    if (Math.abs(angle) > halfSpan) return null;
    return Math.round((1 + angle / halfSpan) * (this.width / 2) * 10) / 10;
  }
}

function dress(point: Point, mark: CompassMark, labelled: boolean, x: number, z: number): void {
  if (point.left === null) return;
  const label = labelled ? `<b>${escapeHtml(mark.name)} · ${distanceText(Math.hypot(mark.x - x, mark.z - z))}</b>` : "";
  setMarkup(point.element, escapeHtml(mark.icon || "•") + label);
  toggleClass(point.element, "labelled", labelled);
}

function move(point: Point, left: number | null): void {
  if (left === point.left) return;
  if (left === null || point.left === null) point.element.hidden = left === null;
  if (left !== null) point.element.style.transform = `translateX(${left}px)`;
  point.left = left;
}

function letterClass(letters: string): string {
  if (letters === "N") return "compass-letter north";
  return letters.length > 1 ? "compass-letter minor" : "compass-letter";
}

/** An angle brought into -π to π. */
function signedAngle(angle: number): number {
  return angle - twoPi * Math.round(angle / twoPi);
}

function distanceText(metres: number): string {
  return metres < 1000 ? `${Math.round(metres)}m` : `${(metres / 1000).toFixed(1)}km`;
}
