// Works out sky, lamp and fire light for a snapshot of the world, and packs them into the bytes of a 3D texture.
// It touches nothing but its snapshot, so the same code runs whole in the worker or in slices on the page.
import type { PointLight } from "../../api/effects";
import { LightFlood } from "./flood";
import {
  gridIndex,
  gridIndexAt,
  type LightResult,
  type LightSnapshot,
  lightClasses,
  lightStepExtra,
  type Resumable,
  sourceKinds,
} from "./light-grid";

const { opaque } = lightClasses;

const lampLevels = { lamp: 255, roomLamp: 225, window: 170 };
/** Light lost in a step through a face, and in one along a diagonal. */
const skyStepCost = 34;
const lampStepCost = 18;
const lampDiagonalCost = 25;
const fireStepCost = 16;
const fireDiagonalCost = 23;
/** With more sky than this beside it, a lamp stands outdoors. */
const outdoorSky = 128;
/** A window shines only toward a side with this much sky. */
const leastSkyBeforeWindow = 100;
/** The share of air that a lamp's cell is given: enough for a shader to find light there, and too little to leak any. */
const airAtLamp = 24;
/** The places of x+, x-, z+ and z- among the six faces. */
const sideFaces = [0, 1, 4, 5];

export class LightVolumeSolver {
  private readonly sky: Uint8Array<ArrayBuffer>;
  private readonly lamp: Uint8Array;
  private readonly fire: Uint8Array;
  /** The row of each column's highest opaque cell, or -1. */
  private readonly top: Int16Array;
  private readonly flood: LightFlood;

  constructor(private readonly snapshot: LightSnapshot) {
    const { cls, sx, sz } = snapshot;
    this.sky = new Uint8Array(cls.length);
    this.lamp = new Uint8Array(cls.length);
    this.fire = new Uint8Array(cls.length);
    this.top = new Int16Array(sx * sz);
    this.flood = new LightFlood(snapshot, cls);
  }

  *run(): Resumable<LightResult> {
    const { cls, origin } = this.snapshot;
    // The sky comes first: lamps and windows tell indoors from outdoors by it.
    yield* this.skyPass();
    yield* this.lampPass();
    this.lightPoints(this.fire, this.snapshot.fires);
    yield* this.flood.spread(this.fire, fireStepCost, fireDiagonalCost);
    const out = yield* this.pack();
    return { out, cls, sky: this.sky, origin: [...origin] };
  }

  /** Sky light falls straight down without loss, and creeps sideways under whatever stands in its way. */
  private *skyPass(): Resumable<void> {
    const { sz } = this.snapshot;
    for (let z = 0; z < sz; z++) {
      this.dropSky(z);
      yield;
    }
    for (let z = 0; z < sz; z++) {
      this.findShadeEdges(z);
      yield;
    }
    yield* this.flood.spread(this.sky, skyStepCost, 0);
  }

  private dropSky(z: number): void {
    const { snapshot, sky } = this;
    const { sx, sy, cls, skyEntry } = snapshot;
    for (let x = 0; x < sx; x++) {
      let light = skyEntry[x + sx * z];
      let y = sy - 1;
      for (let cell = gridIndex(snapshot, x, y, z); y >= 0 && cls[cell] !== opaque; y--, cell -= sx + 2) {
        light = Math.max(0, light - lightStepExtra[cls[cell]]);
        sky[cell] = light;
      }
      this.top[x + sx * z] = y;
    }
  }

  private findShadeEdges(z: number): void {
    const { sx, sz } = this.snapshot;
    for (let x = 0; x < sx; x++) {
      if (x + 1 < sx) this.startBesideShade(x, z, x + 1, z);
      if (x > 0) this.startBesideShade(x, z, x - 1, z);
      if (z + 1 < sz) this.startBesideShade(x, z, x, z + 1);
      if (z > 0) this.startBesideShade(x, z, x, z - 1);
    }
  }

  /** Starts the flood at the sunlit cells of a column that face open cells under a neighbour's higher top. */
  private startBesideShade(x: number, z: number, otherX: number, otherZ: number): void {
    const { snapshot, sky, top } = this;
    const { sx, cls } = snapshot;
    for (let y = top[x + sx * z] + 1; y <= top[otherX + sx * otherZ]; y++) {
      const cell = gridIndex(snapshot, x, y, z);
      const shaded = cls[gridIndex(snapshot, otherX, y, otherZ)] !== opaque;
      if (shaded && sky[cell] > skyStepCost) this.flood.start(sky, cell);
    }
  }

  private *lampPass(): Resumable<void> {
    const { glowOn, emit, lamps } = this.snapshot;
    if (!glowOn) return;
    for (let at = 0; at < emit.length; at += 3) {
      if (emit[at + 1] === 0) continue;
      if (emit[at + 2] === sourceKinds.lamp) this.lightLamp(emit[at]);
      else this.lightWindow(emit[at]);
    }
    this.lightPoints(this.lamp, lamps);
    yield* this.flood.spread(this.lamp, lampStepCost, lampDiagonalCost);
  }

  private lightLamp(cell: number): void {
    const outdoors = this.flood.faces.some((step) => this.sky[cell + step] > outdoorSky);
    this.flood.raise(this.lamp, cell, outdoors ? lampLevels.lamp : lampLevels.roomLamp);
  }

  /** A pane shines out of the house: toward the side with the most sky. */
  private lightWindow(cell: number): void {
    let outside = -1;
    let mostSky = 0;
    for (const face of sideFaces) {
      const neighbour = cell + this.flood.faces[face];
      if (this.sky[neighbour] <= mostSky) continue;
      outside = neighbour;
      mostSky = this.sky[neighbour];
    }
    if (mostSky >= leastSkyBeforeWindow) this.flood.raise(this.lamp, outside, lampLevels.window);
  }

  private lightPoints(layer: Uint8Array, points: readonly PointLight[]): void {
    for (const [x, y, z, level] of points) {
      const cell = gridIndexAt(this.snapshot, x, y, z);
      if (cell >= 0) this.flood.raise(layer, cell, level);
    }
  }

  private *pack(): Resumable<Uint8Array<ArrayBuffer>> {
    const { sx, sy, sz } = this.snapshot;
    const out = new Uint8Array(sx * sy * sz * 4);
    for (let z = 0; z < sz; z++) {
      for (let y = 0; y < sy; y++) this.packRow(out, y, z);
      if (z % 4 === 3) yield;
    }
    const { emit } = this.snapshot;
    for (let at = 0; at < emit.length; at += 3) if (emit[at + 2] === sourceKinds.lamp) this.packLamp(out, emit[at]);
    return out;
  }

  /** The wall behind a lamp is lit through the lamp's own cell, which therefore holds the average of the light around it. */
  private packLamp(out: Uint8Array, cell: number): void {
    const { snapshot, flood, lamp, sky, fire } = this;
    const { sx, sy, cls } = snapshot;
    const around = Array.from(flood.faces, (step) => cell + step).filter((neighbour) => cls[neighbour] !== opaque);
    if (around.length === 0) return;
    const row = Math.floor(cell / (sx + 2));
    const at = 4 * ((cell % (sx + 2)) - 1 + sx * ((row % (sy + 2)) - 1 + sy * (Math.floor(row / (sy + 2)) - 1)));
    [lamp, sky, fire].forEach((layer, channel) => {
      const sum = around.reduce((total, neighbour) => total + layer[neighbour], 0);
      out[at + channel] = Math.round(((sum / around.length) * airAtLamp) / 255);
    });
    out[at + 3] = airAtLamp;
  }

  /** Opaque cells stay all zero, but for lamps. A shader divides the filtered light by the filtered alpha, and so ignores them. */
  private packRow(out: Uint8Array, y: number, z: number): void {
    const { snapshot, lamp, sky, fire } = this;
    const { sx, sy, cls } = snapshot;
    const first = gridIndex(snapshot, 0, y, z);
    for (let cell = first, at = 4 * sx * (y + sy * z); cell < first + sx; cell++, at += 4) {
      if (cls[cell] === opaque) continue;
      out[at] = lamp[cell];
      out[at + 1] = sky[cell];
      out[at + 2] = fire[cell];
      out[at + 3] = 255;
    }
  }
}
