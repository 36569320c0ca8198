// What a recipe fills in: the body, and the parts that are too thin for its distance field. Nothing is computed until
// the builder is meshed, which happens once.
import type { FishMesh } from "../../api/fish-models";
import { type Vec3, vecAddScaled, vecNormalize, vecScale } from "../../core/vec";
import { FishBody } from "./kit/body";
import { type FishColour, gammaToLinear, toColour } from "./kit/colours";
import { type FishMeshOptions, meshFish } from "./mesher/mesh-fish";
import { writeSphereCap } from "./parts/cap";
import { eyeParts, type FishEyeOptions } from "./parts/eye";
import { type FinOptions, finParts } from "./parts/fin";
import { circlePoints, type SolidFinish, writeCone, writeDisc, writeRibbon, writeTube } from "./parts/solids";
import type { FishPart } from "./parts/tri-mesh";

export interface SolidOptions {
  /** At full detail. */
  sides?: number;
  tipCol?: FishColour;
  /** It keeps its colour on a sick fish and on a variant. Cones and ribbons do, unless this is false. */
  raw?: boolean;
  /** It has a twin on the other flank. */
  mirror?: boolean;
}

export class FishBuilder extends FishBody {
  /** In the order of their triangles. A recipe may add its own. */
  readonly parts: FishPart[] = [];

  fin(roots: readonly Vec3[], tips: readonly Vec3[], options: FinOptions = {}): this {
    return this.attach(...finParts(this, roots, tips, options));
  }

  /** A pair, unless `single`. */
  eye(centre: Vec3, radius: number, options: FishEyeOptions = {}): this {
    return this.attach(...eyeParts(this, centre, radius, options));
  }

  cone(base: Vec3, direction: Vec3, radius: number, length: number, colour: FishColour, options: SolidOptions = {}) {
    const finish = this.solidFinish(colour, { ...options, raw: options.raw ?? true });
    return this.attach((mesh) => writeCone(mesh, base, vecNormalize(direction), radius, length, finish));
  }

  tube(path: readonly Vec3[], startRadius: number, endRadius: number, colour: FishColour, options: SolidOptions = {}) {
    return this.attach((mesh) => writeTube(mesh, path, startRadius, endRadius, this.solidFinish(colour, options)));
  }

  /** A closed tube. */
  loop(path: readonly Vec3[], radius: number, colour: FishColour, options: SolidOptions = {}): this {
    return this.tube([...path, path[0], path[1]], radius, radius, colour, { sides: 8, ...options });
  }

  ring(centre: Vec3, axis: Vec3, radius: number, tubeRadius: number, colour: FishColour, options: SolidOptions = {}) {
    const circle = circlePoints(centre, vecNormalize(axis), radius, this.seg(36, 12));
    return this.loop(circle.slice(0, -1), tubeRadius, colour, options);
  }

  /** A closed strip through points that each have a normal. */
  ribbon(
    points: readonly Vec3[],
    normals: readonly Vec3[],
    across: Vec3,
    width: number,
    colour: FishColour,
    { raw = true }: Pick<SolidOptions, "raw"> = {},
  ): this {
    const linear = gammaToLinear(this.tint(colour, raw));
    return this.attach((mesh) => writeRibbon(mesh, points, normals, across, width, linear));
  }

  cylinder(
    centre: Vec3,
    direction: Vec3,
    radius: number,
    length: number,
    colour: FishColour,
    endColour: FishColour = colour,
    { sides = 14, mirror, raw }: SolidOptions = {},
  ): this {
    const axis = vecNormalize(direction);
    const endAt = (side: number) => vecAddScaled(centre, axis, (side * length) / 2);
    this.tube([endAt(-1), centre, endAt(1)], radius, radius, colour, { sides, mirror, raw });
    return this.attach((mesh) => {
      for (const side of [1, -1]) {
        const rim = circlePoints(endAt(side), axis, radius, this.seg(sides, 5));
        writeDisc(mesh, endAt(side), vecScale(axis, side), rim, gammaToLinear(this.tint(endColour, raw)), mirror);
      }
    });
  }

  /** A colour that is a function of the unit direction is not tinted. */
  ball(
    centre: Vec3,
    radius: number,
    paint: FishColour | ((direction: Vec3) => FishColour),
    { raw, mirror }: Pick<SolidOptions, "raw" | "mirror"> = {},
  ): this {
    const colour = (direction: Vec3) =>
      typeof paint === "function" ? toColour(paint(direction)) : this.tint(paint, raw);
    const [rings, segments] = [this.seg(10), this.seg(20, 8)];
    return this.attach((mesh) =>
      writeSphereCap(mesh, { centre, radius, axis: [0, 1, 0], angle: Math.PI, colour, rings, segments, mirror }),
    );
  }

  /** Each `next` does a little of the work; the last one delivers the mesh. */
  buildGen(options: FishMeshOptions = {}): Generator<void, FishMesh> {
    return meshFish(this, this.parts, options);
  }

  build(options: FishMeshOptions = {}): FishMesh {
    const steps = this.buildGen(options);
    for (;;) {
      const step = steps.next();
      if (step.done) return step.value;
    }
  }

  private attach(...parts: FishPart[]): this {
    this.parts.push(...parts);
    return this;
  }

  private solidFinish(colour: FishColour, { sides = 6, tipCol = colour, raw, mirror }: SolidOptions): SolidFinish {
    const linear = (shown: FishColour) => gammaToLinear(this.tint(shown, raw));
    return { colour: linear(colour), tip: linear(tipCol), sides: this.seg(sides, 3), mirror };
  }
}
