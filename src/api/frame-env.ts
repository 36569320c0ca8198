// The light, sky, weather and season of one frame. It is worked out once a frame from the town's clock, weather
// and air; the renderer copies it into the uniforms that every shader reads. Colours are linear and may exceed 1.

import type { Rgb } from "../core/colour";
import type { Vec3 } from "../core/vec";
import type { AirSample } from "./weather";

/** Four numbers that travel as one `vec4` uniform. */
export type Vec4 = [number, number, number, number];

/** A shooting star in flight. Scene records store it as it is. */
export interface Meteor {
  /** Unit direction in which it appears. */
  a: Vec3;
  /** Unit direction in which it ends. */
  b: Vec3;
  /** Real seconds at which it started. */
  t0: number;
  /** Seconds that it lasts. */
  dur: number;
  bright: number;
}

/** What the wind does to plants, water and clouds. */
export interface WindEnv {
  /** The sway clock, in radians of the base oscillation. */
  swayT: number;
  /** How far the gust field has drifted, [x, z] in metres; wrapped to stay small. */
  gustOff: [number, number];
  /** The metres that wrapping has taken off `gustOff`, so that the clouds can go on without a jump. */
  gustWrapped: [number, number];
  /** [flutter, lean, gust strength, stiffness under snow]. */
  windFx: Vec4;
  /** [ruffle, whitecaps, cat's paws, wind speed in m/s]. */
  waterFx: Vec4;
  /** Summed frame by frame: [metres of wind run in x, in z, phase of the shore's lapping, of the grass waves]. */
  drift: Vec4;
}

/** Moon, stars, shooting stars and the town's glow on the sky. */
export interface NightSkyEnv {
  /** Toward the moon; may point below the horizon. */
  moonDir: Vec3;
  /** [phase (0 new, 0.5 full), lit share of the disc, moonlight on the ground, glare around the moon]. */
  moonFx: Vec4;
  /** [x, z of the direction toward the town, strength of its glow, 0]. */
  skyGlow: Vec4;
  /** [Milky Way strength, brightness below which stars do not show, town glow, 0]. */
  skyFx: Vec4;
  /** Column-major 3 x 3 matrix from view directions to the star field's frame. */
  skyRot: Float32Array;
  meteor: Meteor | null;
  /** [start direction, progress 0 to 1]. */
  meteorA: Vec4;
  /** [end direction, brightness]; brightness 0 means no meteor. */
  meteorB: Vec4;
  /** Set it to start a meteor on the next frame whatever the sky. */
  forceMeteor: boolean;
}

export interface FrameEnv extends WindEnv, NightSkyEnv {
  /** The real clock in seconds. */
  time: number;
  /** Toward the sun; below the horizon at night. */
  sunDir: Vec3;
  /** Toward whichever of sun and moon lights the scene. */
  lightDir: Vec3;
  lightColor: Rgb;
  /** The sun's own colour: its disc, its halo and the rims of clouds. */
  sunColor: Rgb;
  /** Light from the sky dome. */
  ambSky: Rgb;
  /** Light bounced up from the ground. */
  ambGround: Rgb;
  hazeColor: Rgb;
  /** Smog and fog together, 0 to 0.95. */
  haze: number;
  /** How grey the sky is, 0 to 1.2. */
  overcast: number;
  /** Exponential fog coefficient per metre. */
  fogDensity: number;
  /** Daylight weight, 0 to 1. */
  day: number;
  /** 0 in daylight, 1 in darkness. */
  night: number;
  /** 0 in daylight, 1 after dusk: lit windows and lamps brighten with it. */
  glow: number;
  /** Tone-mapping exposure; the local lights raise it indoors. */
  exposure: number;
  /** [x, z] in m/s. */
  wind: [number, number];
  cloudCover: number;
  /** Multiplies healthy grass. */
  grassTint: Rgb;
  /** Multiplies dry grass. */
  grassDry: Rgb;
  leafTint: Rgb;
  /** The colour of deep water. */
  waterTint: Rgb;
  /** The air at the camera. */
  air: AirSample;
  /** The air at the player; the game loop writes it. */
  playerAir?: AirSample;
  /** Share of the ground that is drawn snow-covered. */
  snow: number;
  /** In blocks, up to 0.32. */
  snowDepth: number;
  /** Snow is falling here now. */
  snowFall: boolean;
  /** Ground wetness, 0 to 1; it dries slowly. */
  wet: number;
  /** How hard it rains here now, 0 to 1. */
  rainNow: number;
  /** Lightning, 0 to 1; the storm writes it. */
  flash: number;
  /** [red, green and blue gain, saturation]. */
  grade: Vec4;
  /** For the glow pass: [threshold, knee, strength, vignette]. */
  post: Vec4;
  /** [year position, twigs drawn (0 or 1), foliage detail, 0]. */
  leafSeason: Vec4;
  /** [colour of the broadleaf woods against summer green, how much of it applies]. */
  forest: Vec4;
  /** The `time` at which wind and meteors last moved. */
  _st?: number;
  /** The `time` at which `wet` last moved. */
  _wt?: number;
}
