// How one fish differs from the rest of its species: its detail, its health and its colour variant.
import { colourLuma, type Rgb } from "../../../core/colour";
import { clamp, clamp01, smoothstep } from "../../../core/math";
import { valueNoiseOctave } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { type FishColour, fishVariants, mixPaint, toColour } from "./colours";
import { cellNoise } from "./noise";
import { fadeOut, layered, unitSine } from "./paint";

export interface FishBuildOptions {
  /** Grid cells to the unit, where a build names none. */
  res?: number;
  /** The detail of fins, eyes and the like, 0.3 to 1. */
  q?: number;
  /** Both 0 to 1. */
  sick?: number;
  plump?: number;
  /** One of `fishVariants`; any other recolours nothing. */
  variant?: string | null;
  /** Read by the puffer's recipe alone. */
  puffed?: boolean;
}

/** Beyond this sickness a fish has sores and cataracts. */
export const soreSickness = 0.3;

export class FishLook {
  readonly res: number;
  readonly q: number;
  readonly sick: number;
  readonly plump: number;
  readonly variant: string | null;

  constructor({ res, q = 1, sick = 0, plump = 0, variant }: FishBuildOptions = {}) {
    this.res = res || 90;
    this.q = clamp(q, 0.3, 1);
    this.sick = clamp01(sick);
    this.plump = clamp01(plump);
    this.variant = variant || null;
  }

  /** A count of segments at this detail. */
  seg(count: number, least = 3): number {
    return Math.max(least, Math.round(count * this.q));
  }

  /** The colour of an attached part on this fish. */
  tint(colour: FishColour, raw = false): Rgb {
    if (raw) return toColour(colour);
    return greyed(this.inVariant(toColour(colour)), 0.92, 0.45 * this.sick);
  }

  /** The colour of the body at a point whose profile height is `h`; null without a profile. */
  protected recolourSkin(painted: Rgb, point: Vec3, h: number | null): Rgb {
    let colour = this.inVariant(painted);
    if (this.variant === "tiger" && h !== null) colour = mixPaint(colour, "#34381e", 0.78 * tigerStripe(point, h));
    if (this.plump > 0) colour = saturated(colour, 1 + 0.14 * this.plump);
    if (this.sick > 0) colour = mixPaint(greyed(colour, 0.9, 0.5 * this.sick), "#6e6a44", 0.22 * this.sick);
    return this.sick > soreSickness ? withSores(colour, point, this.sick) : colour;
  }

  private inVariant(colour: Rgb): Rgb {
    return fishVariants.get(this.variant ?? "")?.(colour) ?? colour;
  }
}

/** Toward a grey that keeps only the share `blue` of its blue. */
function greyed(colour: Rgb, blue: number, amount: number): Rgb {
  const luma = colourLuma(colour);
  return mixPaint(colour, [luma, luma, blue * luma], amount);
}

function saturated(colour: Rgb, factor: number): Rgb {
  const luma = colourLuma(colour);
  const channel = (value: number) => clamp01(luma + (value - luma) * factor);
  return [channel(colour[0]), channel(colour[1]), channel(colour[2])];
}

function tigerStripe([, y, z]: Vec3, h: number): number {
  const bar = unitSine(62 * z + 2.6 * valueNoiseOctave(22 * y, 22 * z, 1));
  return smoothstep(0.5, 0.66, bar) * smoothstep(-0.55, -0.1, h);
}

/** Red with a pale rim, alike on both flanks; the sicker the fish, the more of them. */
function withSores(colour: Rgb, [x, y, z]: Vec3, sick: number): Rgb {
  const [distance, , value] = cellNoise(z, y, Math.abs(x), 0.06, 21);
  if (value >= (0.62 * (sick - soreSickness)) / (1 - soreSickness)) return colour;
  return layered(colour, ["#e2cdb4", fadeOut(0.011, 0.014, distance)], ["#a8322a", fadeOut(0.006, 0.009, distance)]);
}
