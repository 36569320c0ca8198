// The measures of a body, in metres: a woman's, a man's and a child's, before build and figure change them.
import type { MutableVec3 } from "../../../core/vec";

export type TorsoStation = [y: number, halfWidth: number, halfDepth: number, zOffset: number];

export interface Bust {
  /** Of the apex. */
  y: number;
  x: number;
  size: number;
  spread: number;
  /** A key of `bustShapes`. */
  shape: string;
}

export interface BodyMeasures {
  /** The heights of the standing leg's joints. */
  legTop: number;
  knee: number;
  ankle: number;
  hipX: number;
  legR: [thigh: number, knee: number, ankle: number];
  /** The radii of the shoe. */
  shoe: MutableVec3;
  belt: number;
  /** From the crotch (0) over hips (1, 2), waist (3), chest (5, 6) and shoulders (7) to the neck. */
  body: TorsoStation[];
  /** How far these stand out. */
  pecs: number;
  seat: number;
  belly: number;
  /** The joints of the +x arm at rest. */
  shoulder: [x: number, y: number];
  elbow: MutableVec3;
  wrist: MutableVec3;
  armR: [shoulder: number, elbow: number, wrist: number];
  /** The size of the hand. */
  handK: number;
  neck: [bottom: number, top: number, radius: number];
  /** The head's centre and radii. */
  head: MutableVec3;
  headR: MutableVec3;
}

export interface BodyFrame extends BodyMeasures {
  /** Grown women only. */
  bust: Bust | null;
  /** How far the upper body bends forward, in radians. */
  stoop: number;
  fem: boolean;
  kid: boolean;
  old: boolean;
  /** The build without its sex, bust and figure. */
  name: string;
}

// biome-ignore format: table
export const womansBody: BodyMeasures = {
  legTop: 0.9, knee: 0.5, ankle: 0.1, hipX: 0.084, legR: [0.094, 0.062, 0.045], shoe: [0.052, 0.046, 0.118], belt: 1,
  pecs: 0, seat: 0.02, belly: 0,
  shoulder: [0.176, 1.37], elbow: [0.198, 1.105, -0.012], wrist: [0.206, 0.875, 0.04], armR: [0.05, 0.041, 0.032],
  handK: 0.92, neck: [1.41, 1.52, 0.046], head: [0, 1.648, 0.008], headR: [0.134, 0.16, 0.145],
  body: [
    [0.8, 0.05, 0.045, 0], [0.83, 0.152, 0.098, -0.006], [0.92, 0.178, 0.112, -0.012], [1.03, 0.138, 0.09, 0],
    [1.13, 0.146, 0.094, 0.004], [1.24, 0.16, 0.098, 0.008], [1.33, 0.176, 0.098, 0.004], [1.4, 0.17, 0.086, -0.006],
    [1.445, 0.088, 0.058, -0.004], [1.47, 0.046, 0.044, 0],
  ],
};

// biome-ignore format: table
export const mansBody: BodyMeasures = {
  legTop: 0.9, knee: 0.5, ankle: 0.1, hipX: 0.09, legR: [0.092, 0.07, 0.052], shoe: [0.06, 0.05, 0.13], belt: 0.99,
  pecs: 0.012, seat: 0.018, belly: 0,
  shoulder: [0.2, 1.372], elbow: [0.226, 1.09, -0.015], wrist: [0.236, 0.852, 0.036], armR: [0.06, 0.05, 0.04],
  handK: 1.06, neck: [1.42, 1.53, 0.054], head: [0, 1.664, 0.01], headR: [0.142, 0.166, 0.152],
  body: [
    [0.8, 0.055, 0.05, 0], [0.83, 0.148, 0.096, -0.004], [0.92, 0.168, 0.106, -0.006], [1.02, 0.156, 0.1, 0],
    [1.12, 0.162, 0.104, 0.006], [1.24, 0.186, 0.114, 0.01], [1.34, 0.206, 0.112, 0.004], [1.41, 0.198, 0.096, -0.006],
    [1.45, 0.1, 0.064, -0.004], [1.475, 0.054, 0.05, 0],
  ],
};

// biome-ignore format: table
export const childsBody: BodyMeasures = {
  legTop: 0.62, knee: 0.35, ankle: 0.075, hipX: 0.072, legR: [0.07, 0.056, 0.044], shoe: [0.05, 0.044, 0.098], belt: 0.7,
  pecs: 0, seat: 0.012, belly: 0.012,
  shoulder: [0.158, 0.975], elbow: [0.174, 0.795, -0.006], wrist: [0.18, 0.625, 0.03], armR: [0.046, 0.039, 0.033],
  handK: 0.76, neck: [1, 1.1, 0.042], head: [0, 1.232, 0.008], headR: [0.14, 0.152, 0.144],
  body: [
    [0.55, 0.04, 0.04, 0], [0.575, 0.12, 0.084, -0.004], [0.64, 0.136, 0.09, -0.006], [0.72, 0.128, 0.088, 0.004],
    [0.84, 0.138, 0.094, 0.008], [0.94, 0.15, 0.09, 0.004], [1, 0.142, 0.08, -0.004], [1.035, 0.07, 0.05, -0.002],
    [1.055, 0.04, 0.038, 0],
  ],
};

/** By the digit of the build field. */
export const bustSizes = [0, 0.046, 0.064, 0.084, 0.112, 0.136, 0.158];

/**
 * `dy` and `dx` move the apex; `rx`, `up` and `dn` scale the extent; `top` and `under` are the profile's exponents;
 * `b` scales the height, `point` blends toward a cone and `out` pushes sideways.
 */
// biome-ignore format: table
export const bustShapes = {
  r: { dy: 0, dx: 0, rx: 1, up: 1, dn: 1, top: 1.6, under: 0.55, b: 1, point: 0, out: 0.15 },
  p: { dy: 0.012, dx: -0.004, rx: 0.92, up: 0.86, dn: 0.8, top: 1.2, under: 0.3, b: 1, point: 0.45, out: 0.1 },
  t: { dy: -0.024, dx: 0.003, rx: 1.02, up: 1.4, dn: 1.15, top: 2.3, under: 1.35, b: 1.03, point: 0, out: 0.2 },
  w: { dy: -0.006, dx: 0.02, rx: 1.1, up: 1, dn: 1.05, top: 1.6, under: 0.55, b: 0.95, point: 0.15, out: 0.5 },
};

/** One factor for all, or one for each. */
type Factors = number | readonly number[];

/** What a build or a figure multiplies. */
export interface Proportions {
  /** By station. */
  widths: Factors;
  depths: Factors;
  /** The x of shoulder, elbow and wrist. */
  armJoints?: Factors;
  armR?: number;
  legR?: Factors;
  hipX?: number;
  handK?: number;
  pecs?: number;
  seat?: number;
  bust?: number;
}

// biome-ignore format: table
export const buildProportions = {
  slim: {
    widths: [0.95, 0.9, 0.9, 0.9, 0.9, 0.9, 0.95, 0.95, 0.95, 0.95], depths: 0.93,
    armR: 0.9, legR: 0.92, armJoints: 0.94, bust: 0.94,
  },
  broad: {
    widths: [1, 1.05, 1.05, 1.05, 1.05, 1.12, 1.12, 1.12, 1.12, 1.12],
    depths: [1.04, 1.04, 1.04, 1.04, 1.04, 1.1, 1.1, 1.1, 1.1, 1.1],
    armJoints: [1.1, 1.1, 1.08], armR: 1.14, legR: 1.07, pecs: 1.5, handK: 1.05,
  },
  heavyWoman: {
    widths: [1, 1.2, 1.22, 1.1, 1.1, 1.1, 1.08, 1.06, 1, 1], depths: [1, 1.18, 1.2, 1.12, 1.12, 1.1, 1.08, 1.06, 1, 1],
    armJoints: [1.06, 1.12, 1.1], armR: 1.14, legR: [1.18, 1.12, 1.06], hipX: 1.12, bust: 1.08, handK: 1.02,
  },
  heavyMan: {
    widths: [1, 1.24, 1.24, 1.24, 1.24, 1.14, 1.14, 1.14, 1, 1], depths: [1, 1.28, 1.28, 1.28, 1.28, 1.14, 1.14, 1.14, 1, 1],
    armJoints: [1.12, 1.22, 1.18], armR: 1.22, legR: 1.2, hipX: 1.14, pecs: 0, handK: 1.06,
  },
  old: {
    widths: [1.05, 1.05, 1.05, 1.05, 0.97, 0.97, 0.97, 0.97, 0.97, 0.97], depths: [1.07, 1.07, 1.07, 1.07, 1, 1, 1, 1, 1, 1],
    armR: 0.94, legR: 0.94, bust: 0.8, pecs: 0,
  },
} satisfies Record<string, Proportions>;

/** A figure's depths follow its widths. */
// biome-ignore format: table
export const figureProportions: Readonly<Record<string, Omit<Proportions, "depths"> & { widths: number[] }>> = {
  H: { widths: [1, 1.07, 1.08, 0.9, 0.91, 1, 1.03, 1, 1, 1], seat: 1.3, bust: 1.05 },
  P: { widths: [1, 1.14, 1.16, 1.02, 0.97, 0.95, 0.94, 0.94, 1, 1], armJoints: 0.94, legR: [1.14, 1.06, 1], seat: 1.4, hipX: 1.06 },
  A: { widths: [1, 0.95, 0.95, 1.06, 1.05, 1.02, 1.05, 1.04, 1, 1], armJoints: 1.05, armR: 1.05, legR: 0.96, seat: 0.8 },
  V: { widths: [1, 0.97, 0.95, 0.94, 0.97, 1.06, 1.09, 1.08, 1.04, 1], armJoints: 1.07, armR: 1.08, pecs: 1.6 },
  K: { widths: [1, 1.06, 1.1, 1.12, 1.1, 1.04, 1.03, 1.02, 1.1, 1.08], legR: 1.06, armJoints: 1.03 },
  N: { widths: [1, 0.93, 0.93, 0.93, 0.93, 0.94, 0.94, 0.95, 0.95, 1], armJoints: 0.95, armR: 0.9, legR: 0.92 },
};
