// The flesh of a fish: a trunk with blobs melted into it and a mouth carved out, its materials and its paint.
// x is sideways, y up and z toward the snout; a whole fish is about one unit long, and portraits show its +x flank.
import type { Rgb } from "../../../core/colour";
import { type Vec3, vecAddScaled, vecNormalize } from "../../../core/vec";
import { type FishColour, mixPaint, toColour } from "./colours";
import { sdCappedCylinder, sdEllipsoid, sdTorus } from "./distances";
import { type DistanceFunction, FishField, type MaterialMix, placedShape, type ShapeTurn } from "./field";
import { FishLook } from "./look";
import { type FishOutline, type FishProfile, makeFishProfile, trunkDistance } from "./profile";

/** A point of the surface, as a paint sees it. */
export interface SkinPoint {
  p: Vec3;
  n: Vec3;
  x: number;
  y: number;
  z: number;
  /** The size of x: a marking that reads this is alike on both flanks. */
  ax: number;
  /** Its `profileHeight`. */
  h: number;
}

export type SkinPaint = (point: SkinPoint) => FishColour;
export type FishMaterial = FishColour | SkinPaint;

export interface ShapeOptions extends ShapeTurn {
  mat?: string;
  /** How wide it blends with the shapes before it. */
  k?: number;
}

export interface BlobOptions extends ShapeOptions {
  /** It has a twin on the other flank. */
  mirror?: boolean;
  cut?: boolean;
}

const unpainted: Rgb = [0.6, 0.6, 0.6];

export class FishBody extends FishLook {
  readonly field = new FishField();
  /** A name that is not here is painted as "body". */
  readonly mats = new Map<string, FishMaterial>();
  /** The materials that keep their colour on a sick fish and on a variant. */
  readonly raw = new Set(["mouth"]);
  /** The bottom of the foremost mouth cut. */
  mouth: Vec3 | null = null;
  /** Null until `body` is called; `B` is the same for those who know that it was. */
  profile: FishProfile | null = null;

  get B(): FishProfile {
    if (!this.profile) throw new Error("The fish has no body yet.");
    return this.profile;
  }

  /** Comes first, and once. */
  body(outline: FishOutline): this {
    this.profile = makeFishProfile(outline, this);
    return this.unite(trunkDistance(this.profile), { mat: outline.mat });
  }

  blob(centre: Vec3, radii: Vec3, options: BlobOptions = {}): this {
    const { mat = "body", k = 0.02, mirror, cut } = options;
    const ellipsoid: DistanceFunction = (x, y, z) => sdEllipsoid(x, y, z, radii);
    for (const side of mirror ? [1, -1] : [1]) {
      const placed: Vec3 = [side * centre[0], centre[1], centre[2]];
      const bounds = { centre: placed, largest: Math.max(...radii), smallest: Math.min(...radii) };
      this.field[cut ? "cuts" : "prims"].push({ d: placedShape(ellipsoid, centre, options, side), mat, k, bounds });
    }
    return this;
  }

  /** Carves an ellipsoid out of every shape, also of those that are added later. */
  cut(centre: Vec3, radii: Vec3, options: BlobOptions = {}): this {
    const { mat = "mouth", k = 0.012 } = options;
    const [x, y, z] = centre;
    if (mat === "mouth" && (!this.mouth || z > this.mouth[2])) this.mouth = [x, y - radii[1], z];
    return this.blob(centre, radii, { ...options, mat, k, cut: true });
  }

  /** A ring around its own y axis. */
  torus(centre: Vec3, major: number, minor: number, options: ShapeOptions = {}): this {
    const ring: DistanceFunction = (x, y, z) => sdTorus(x, y, z, major, minor);
    return this.unite(placedShape(ring, centre, options), options);
  }

  /** A closed cylinder along its own y axis. */
  cyl(centre: Vec3, radius: number, halfHeight: number, options: ShapeOptions = {}): this {
    const cylinder: DistanceFunction = (x, y, z) => sdCappedCylinder(x, y, z, radius, halfHeight);
    return this.unite(placedShape(cylinder, centre, options), options);
  }

  mat(name: string, material: FishMaterial): this {
    this.mats.set(name, material);
    return this;
  }

  paint(paint: SkinPaint): this {
    return this.mat("body", paint);
  }

  topAt(z: number): number {
    return this.B.Y(z) + this.B.T(z);
  }

  botAt(z: number): number {
    return this.B.Y(z) - this.B.B(z);
  }

  midAt(z: number): number {
    return this.B.Y(z);
  }

  /** -1 on the belly line, 0 on the centre line and 1 on the back line. */
  profileHeight(y: number, z: number): number {
    const rise = y - this.B.Y(z);
    return rise / Math.max(0.001, rise >= 0 ? this.B.T(z) : this.B.B(z));
  }

  /** The bare trunk's half-width at a height; 0 above and below it. */
  surfX(y: number, z: number): number {
    const exponent = this.B.N(z);
    const height = Math.min(1, Math.abs(this.profileHeight(y, z)));
    return this.B.W(z) * Math.max(0, 1 - height ** exponent) ** (1 / exponent);
  }

  sdf(point: Vec3): number {
    return this.field.at(point[0], point[1], point[2]);
  }

  /** The outward direction. */
  gradAt(point: Vec3, step = 0.002): Vec3 {
    const slope = (axis: Vec3) =>
      this.sdf(vecAddScaled(point, axis, step)) - this.sdf(vecAddScaled(point, axis, -step));
    return vecNormalize([slope([1, 0, 0]), slope([0, 1, 0]), slope([0, 0, 1])]);
  }

  /** Where a ray from the centre line leaves the body; the angle runs from +x toward +y. */
  surfacePt(z: number, angle: number, centreHeight = this.midAt(z)): { p: Vec3; n: Vec3 } {
    const along = (length: number): Vec3 => [length * Math.cos(angle), centreHeight + length * Math.sin(angle), z];
    const p = along(this.lastInside(along, 0, 0.7, 32));
    return { p, n: this.gradAt(p) };
  }

  /** The last value from `low` to `high` at which a path is still inside the body, found by halving. */
  lastInside(path: (at: number) => Vec3, low: number, high: number, halvings: number): number {
    let [inside, outside] = [low, high];
    for (let halving = 0; halving < halvings; halving++) {
      const middle = (inside + outside) / 2;
      if (this.sdf(path(middle)) < 0) inside = middle;
      else outside = middle;
    }
    return inside;
  }

  matAt(point: Vec3): MaterialMix {
    return this.field.materialAt(point);
  }

  /** The finished colour of a surface point, in display values. */
  colorAt(point: Vec3, normal: Vec3): Rgb {
    const { mat, other, t } = this.matAt(point);
    let colour = this.materialColour(mat, point, normal);
    if (other !== null && other !== mat && t > 0) {
      colour = mixPaint(colour, this.materialColour(other, point, normal), 0.5 * t);
    }
    return this.raw.has(mat) ? colour : this.bodyPost(colour, point);
  }

  /** A material as the recipe paints it, before health and variant have their say. */
  materialColour(name: string, p: Vec3, n: Vec3): Rgb {
    const material = this.mats.get(name) ?? this.mats.get("body") ?? unpainted;
    if (typeof material !== "function") return toColour(material);
    const [x, y, z] = p;
    return toColour(material({ p, n, x, y, z, ax: Math.abs(x), h: this.profile ? this.profileHeight(y, z) : 0 }));
  }

  bodyPost(colour: Rgb, point: Vec3): Rgb {
    return this.recolourSkin(colour, point, this.profile && this.profileHeight(point[1], point[2]));
  }

  private unite(d: DistanceFunction, { mat = "body", k = 0 }: ShapeOptions): this {
    this.field.prims.push({ d, mat, k, bounds: null });
    return this;
  }
}
