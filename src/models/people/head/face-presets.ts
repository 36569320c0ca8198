// The measures of a face: those of any woman, man and child, and the named faces of the cast.
// Azimuths are radians from the front; heights are shares of pi from the crown; sizes are metres.
import type { Rgb } from "../../../core/colour";

export const irisColours = {
  brown: "#6a4a2c",
  dark: "#3b2618",
  blue: "#4f7196",
  green: "#5d7a45",
  hazel: "#7d6435",
  grey: "#707a84",
};

export interface FaceParams {
  /** How far the lower face narrows, and the exponent of that. */
  jaw: number;
  jawP: number;
  /** The chin's bump, and how sharply it points forward. */
  chin: number;
  chinP: number;
  /** Bumps. */
  cheek: number;
  ridge: number;
  jowl: number;
  /** The eye's azimuth and height, half width and half height. */
  eyeX: number;
  eyeY: number;
  eyeW: number;
  eyeH: number;
  lash: 0 | 1;
  browW: number;
  browY: number;
  browArch: number;
  noseLen: number;
  noseWing: number;
  noseOut: number;
  lipUp: number;
  lipLo: number;
  /** An azimuth span. */
  mouthW: number;
  /** Multiplies the skin's tint. */
  lipCol: Rgb;
  iris: keyof typeof irisColours;
  /** 1 draws the lines of age. */
  age: 0 | 1;
  expr: "calm" | "grin" | "smug" | "cross";
  asleep?: boolean;
  /** Scales the height of the face below the head's centre. */
  lower: number;
  freckles?: boolean;
}

// biome-ignore format: table
export const womansFace: FaceParams = {
  jaw: 0.34, jawP: 2, chin: 0.012, chinP: 6, cheek: 0.01, ridge: 0, jowl: 0,
  eyeX: 0.34, eyeY: 0.49, eyeW: 0.03, eyeH: 0.0135, lash: 1, browW: 0.0034, browY: 0.405, browArch: 0.016,
  noseLen: 0.068, noseWing: 0.05, noseOut: 0.02, lipUp: 0.005, lipLo: 0.0066, mouthW: 0.25, lipCol: [0.98, 0.6, 0.62],
  iris: "brown", age: 0, expr: "calm", lower: 0.9,
};

// biome-ignore format: table
export const mansFace: FaceParams = {
  jaw: 0.24, jawP: 3, chin: 0.017, chinP: 3, cheek: 0.008, ridge: 0.007, jowl: 0,
  eyeX: 0.34, eyeY: 0.49, eyeW: 0.028, eyeH: 0.0112, lash: 0, browW: 0.0052, browY: 0.415, browArch: 0.006,
  noseLen: 0.078, noseWing: 0.058, noseOut: 0.027, lipUp: 0.0034, lipLo: 0.0056, mouthW: 0.27, lipCol: [0.8, 0.62, 0.6],
  iris: "brown", age: 0, expr: "calm", lower: 0.9,
};

// biome-ignore format: table
export const childsFace: Partial<FaceParams> = {
  jaw: 0.2, jawP: 2, chin: 0.006, chinP: 4, cheek: 0.012, ridge: 0, jowl: 0,
  eyeY: 0.5, eyeW: 0.032, eyeH: 0.0155, browW: 0.0032, browArch: 0.014,
  noseLen: 0.05, noseWing: 0.044, noseOut: 0.013, lipUp: 0.004, lipLo: 0.0052, mouthW: 0.21, lower: 0.86,
};

// biome-ignore format: table
export const facePresets: Readonly<Record<string, Partial<FaceParams>>> = {
  june: {
    eyeW: 0.031, eyeH: 0.0118, eyeX: 0.335, cheek: 0.016, jaw: 0.37, chin: 0.01, lipUp: 0.0058, lipLo: 0.0076,
    mouthW: 0.24, browArch: 0.01, browY: 0.4, noseOut: 0.016, noseLen: 0.062, noseWing: 0.05, iris: "dark",
    lipCol: [0.96, 0.46, 0.5], expr: "calm",
  },
  nell: {
    eyeW: 0.031, eyeH: 0.0142, cheek: 0.012, jaw: 0.32, noseOut: 0.016, noseLen: 0.06, iris: "green",
    lipCol: [0.95, 0.55, 0.57], freckles: true, browArch: 0.02, expr: "grin",
  },
  iris: {
    eyeW: 0.031, eyeH: 0.0135, cheek: 0.015, jaw: 0.33, lipUp: 0.006, lipLo: 0.008, browArch: 0.022, browW: 0.0038,
    iris: "dark", lipCol: [0.86, 0.5, 0.52], expr: "calm",
  },
  sunny: {
    jaw: 0.26, chin: 0.014, cheek: 0.013, mouthW: 0.31, eyeW: 0.03, browArch: 0.012, iris: "dark", expr: "grin",
  },
  eli: { ridge: 0.009, jaw: 0.22, chin: 0.018, eyeW: 0.028, eyeH: 0.0108, iris: "blue", noseLen: 0.08, expr: "calm" },
  theo: {
    ridge: 0.011, jaw: 0.19, chin: 0.021, eyeW: 0.028, iris: "blue", noseLen: 0.082, noseOut: 0.029, browW: 0.0058,
    expr: "calm",
  },
  rosa: {
    cheek: 0.019, jaw: 0.36, chin: 0.012, eyeW: 0.032, eyeH: 0.0142, eyeX: 0.335, iris: "dark",
    lipCol: [0.74, 0.3, 0.36], lipUp: 0.0066, lipLo: 0.0088, mouthW: 0.26, browY: 0.415, browArch: 0.017,
    browW: 0.0042, noseOut: 0.018, noseLen: 0.064, noseWing: 0.052, expr: "calm",
  },
  walter: {
    jaw: 0.27, chin: 0.012, eyeW: 0.026, eyeH: 0.0102, noseLen: 0.086, noseOut: 0.031, mouthW: 0.23, lipUp: 0.003,
    age: 1, iris: "grey", browArch: 0.01, expr: "calm",
  },
  frank: {
    jaw: 0.15, chin: 0.018, ridge: 0.013, eyeW: 0.027, eyeH: 0.0102, noseOut: 0.03, noseWing: 0.066, age: 1,
    jowl: 0.008, iris: "blue", expr: "calm",
  },
  omar: {
    eyeW: 0.029, noseLen: 0.086, noseOut: 0.031, noseWing: 0.062, browW: 0.0066, ridge: 0.009, iris: "dark",
    expr: "grin",
  },
  hank: { jaw: 0.18, ridge: 0.011, eyeH: 0.0102, age: 1, iris: "blue", noseOut: 0.029, expr: "calm" },
  mabel: { age: 1, eyeW: 0.028, jaw: 0.3, cheek: 0.013, iris: "blue", lipUp: 0.0036, lipLo: 0.0052, expr: "grin" },
  vance: {
    jaw: 0.4, cheek: 0.019, chin: 0.013, eyeW: 0.03, eyeH: 0.0112, browArch: 0.024, browW: 0.0036, noseOut: 0.018,
    noseLen: 0.066, lipCol: [0.78, 0.16, 0.22], lipUp: 0.0054, lipLo: 0.0072, iris: "green", expr: "smug",
  },
  fischer: {
    iris: "blue", eyeW: 0.029, jaw: 0.3, cheek: 0.012, browArch: 0.012, noseLen: 0.074, noseOut: 0.022,
    lipCol: [0.9, 0.58, 0.58], expr: "calm",
  },
  agnes: { age: 1, cheek: 0.012, jaw: 0.28, iris: "grey", eyeW: 0.028, lipUp: 0.0038, expr: "calm" },
  beck: {
    jaw: 0.14, jawP: 3, chin: 0.02, ridge: 0.014, eyeW: 0.026, eyeH: 0.0098, noseOut: 0.031, noseWing: 0.066,
    jowl: 0.012, age: 1, iris: "grey", expr: "calm",
  },
  kim: {
    eyeW: 0.03, eyeH: 0.0112, cheek: 0.014, jaw: 0.34, noseOut: 0.016, iris: "dark", lipCol: [0.9, 0.52, 0.55],
    expr: "calm",
  },
  ortega: { jaw: 0.22, chin: 0.018, ridge: 0.01, eyeW: 0.028, iris: "dark", noseLen: 0.082, expr: "grin" },
  doyle: { age: 1, eyeW: 0.028, jaw: 0.3, cheek: 0.012, iris: "blue", lipUp: 0.004, browArch: 0.02, expr: "calm" },
  aziz: { eyeW: 0.029, noseLen: 0.084, noseOut: 0.03, browW: 0.0064, ridge: 0.009, iris: "dark", expr: "calm" },
  solberg: {
    eyeW: 0.03, eyeH: 0.0125, cheek: 0.016, jaw: 0.3, chin: 0.013, iris: "blue", browArch: 0.012,
    lipCol: [0.9, 0.56, 0.56], expr: "calm",
  },
  tobias: { jaw: 0.22, chin: 0.016, eyeW: 0.028, iris: "hazel", noseLen: 0.08, noseOut: 0.028, age: 1, expr: "grin" },
  halvorsen: {
    jaw: 0.14, jawP: 3, chin: 0.02, chinP: 2, cheek: 0.004, ridge: 0.015, eyeW: 0.025, eyeH: 0.0095, browW: 0.0085,
    browArch: -0.004, browY: 0.42, noseLen: 0.088, noseOut: 0.034, noseWing: 0.068, mouthW: 0.25, lipUp: 0.0028,
    lipLo: 0.005, iris: "grey", age: 1, jowl: 0.014, expr: "smug",
  },
};
