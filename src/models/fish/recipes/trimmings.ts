// Attached parts that several species share: lashes, lids, stripes and the adipose fin.

import { clamp, lerp } from "../../../core/math";
import { type Vec3, vecAdd, vecAddScaled, vecCross, vecDot, vecNormalize, vecScale } from "../../../core/vec";
import { pathTangent, pointAround } from "../../kit/frames";
import { sampleAlong } from "../../kit/outlines";
import type { FishBuilder } from "../builder";
import { type FishColour, gammaToLinear } from "../kit/colours";
import { type FishCurve, hump } from "../kit/curves";
import { type Eyelid, eyelid } from "../parts/eye";

export interface LashOptions {
  /** The radians from one lash to the next. */
  spread?: number;
  /** Added to each lash's direction. */
  lift?: Vec3;
  /** The radius and the length of the middle one. */
  r?: number;
  len?: number;
}

/** A fan of lashes on the rim of a lid, around `direction`. The lid's axis must not lie along z. */
export function addLashes(
  fish: FishBuilder,
  eyeCentre: Vec3,
  eyeRadius: number,
  { axis, angle, scale = 1.09 }: Eyelid,
  direction: Vec3,
  count: number,
  colour: FishColour,
  { spread = 0.38, lift = [0, 0.5, -0.3], r = 0.0028, len = 0.016 }: LashOptions = {},
): void {
  const first = vecNormalize(vecCross(axis, [0, 0, 1]));
  const second = vecCross(axis, first);
  const middle = Math.atan2(vecDot(direction, second), vecDot(direction, first));
  for (let lash = 0; lash < count; lash++) {
    const offset = lash - (count - 1) / 2;
    const toRim = pointAround(
      vecScale(axis, Math.cos(angle)),
      [first, second],
      Math.sin(angle),
      middle + offset * spread,
    );
    const root = vecAddScaled(eyeCentre, toRim, 0.98 * eyeRadius * scale);
    fish.cone(root, vecAdd(toRim, lift), r, len * (1 - 0.2 * Math.abs(offset)), colour, { sides: 4, mirror: true });
  }
}

/** A lid whose edge stops `margin` radians short of the gaze. */
export function lidFromLook(
  look: Vec3,
  axis: Vec3,
  margin: number,
  colour: FishColour,
  more?: Pick<Eyelid, "rim" | "scale">,
): Eyelid {
  const toGaze = Math.acos(clamp(vecDot(vecNormalize(look), vecNormalize(axis)), -1, 1));
  return eyelid(axis, toGaze - margin, colour, more);
}

/** A stripe too fine for the body's own vertices, laid on both flanks through places given by their profile height. */
export function addSurfaceStripe(
  fish: FishBuilder,
  stations: readonly (readonly [z: number, h: number])[],
  width: FishCurve,
  colour: FishColour,
  skip?: (point: Vec3, along: number) => boolean,
  lift = 0.0014,
): void {
  const skin = stations.map(([z, h]) => {
    const y = fish.midAt(z) + h * (h >= 0 ? fish.B.T(z) : fish.B.B(z));
    const onTrunk: Vec3 = [fish.surfX(y, z), y, z];
    const n = fish.gradAt(onTrunk);
    return { p: vecAddScaled(onTrunk, n, -fish.sdf(onTrunk)), n };
  });
  fish.parts.push((mesh) => {
    const c = gammaToLinear(fish.tint(colour));
    const path = skin.map(({ p }) => p);
    const last = skin.length - 1;
    const edges = skin.map(({ p, n }, index) => {
      const across = vecNormalize(vecCross(n, pathTangent(path, index)));
      const middle = vecAddScaled(p, n, lift);
      return [1, -1].map((side) => ({ p: vecAddScaled(middle, across, (side * width(index / last)) / 2), n, c }));
    });
    for (let index = 0; index < last; index++) {
      if (skip?.(path[index], index / last)) continue;
      const [here, next] = [edges[index], edges[index + 1]];
      mesh.triOut(here[0], here[1], next[1], null, true);
      mesh.triOut(here[0], next[1], next[0], null, true);
    }
  });
}

/** The small fleshy fin before a trout's tail, around the station `zc`. */
export function addAdiposeFin(
  fish: FishBuilder,
  zc: number,
  length: number,
  height: number,
  base: FishColour,
  edge = base,
): void {
  const root = (t: number): Vec3 => [0, fish.topAt(zc + length * (0.5 - t)) - 0.006, zc + length * (0.5 - t)];
  const tips = sampleAlong(5, (t) => vecAddScaled(root(t), [0, 1, -0.8 * t], height * hump((0.22 + 0.78 * t) / 2)));
  const flesh = { scallop: 0, rayMix: 0, thick: 0.007, rows: 3, sub: 3, fade: 2 };
  fish.fin(sampleAlong(5, root), tips, { base, edge, ray: base, ...flesh });
}

/** A plain sheet inside a thin part of the body. It shows only where a coarse grid loses that part, and fills the hole. */
export function addHiddenWeb(fish: FishBuilder, from: readonly Vec3[], to: readonly Vec3[], colour: FishColour): void {
  fish.fin(from, to, { base: colour, scallop: 0, pleat: 0, rayMix: 0, rows: 3, sub: 2 });
}

/** A hidden web from the back to the belly of an eel's thin tail. */
export function addTailWeb(fish: FishBuilder, zA: number, zB: number, colour: FishColour): void {
  const stations = sampleAlong(12, (t) => lerp(zA, zB, t));
  const back = stations.map((z): Vec3 => [0, fish.topAt(z) - 0.003, z]);
  const belly = stations.map((z): Vec3 => [0, fish.botAt(z) + 0.003, z]);
  addHiddenWeb(fish, back, belly, colour);
}
