// Changes to what a mesh already holds. Each returns the mesh that it changed.
import type { Rgb } from "../../core/colour";
import type { ModelMesh } from "../../core/model-mesh";
import { valueNoise3 } from "../../core/noise";
import { type Vec3, vecDot } from "../../core/vec";
import { type Matrix3, rotationY, triangleNormal } from "./frames";

const origin: Vec3 = [0, 0, 0];
const unturned = rotationY(0);

/** Mottles the vertices from index `from` on, by up to `amount` darker or lighter. */
export function noiseTint(mesh: ModelMesh, from: number, frequency: number, amount: number, offset = 0): ModelMesh {
  const { p, c } = mesh;
  for (let at = from * 3; at < p.length; at += 3) {
    const noise = valueNoise3(p[at] * frequency + offset, p[at + 1] * frequency + 0.7 * offset, p[at + 2] * frequency);
    const factor = 1 + 2 * amount * (noise - 0.5);
    c[at] *= factor;
    c[at + 1] *= factor;
    c[at + 2] *= factor;
  }
  return mesh;
}

/** Gives every vertex from index `from` on the colour that `paint` returns for it. */
export function recolourMesh(
  mesh: ModelMesh,
  paint: (position: Vec3, normal: Vec3, colour: Rgb) => Rgb,
  from = 0,
): ModelMesh {
  const { p, n, c } = mesh;
  for (let at = from * 3; at < p.length; at += 3) {
    const colour = paint([p[at], p[at + 1], p[at + 2]], [n[at], n[at + 1], n[at + 2]], [c[at], c[at + 1], c[at + 2]]);
    c[at] = colour[0];
    c[at + 1] = colour[1];
    c[at + 2] = colour[2];
  }
  return mesh;
}

/** Copies `source` in, turned about `pivot` and then moved. Part ids come along; part pivots and slots do not. */
export function appendMesh(
  target: ModelMesh,
  source: ModelMesh,
  rotation: Matrix3 | null = null,
  offset = origin,
  pivot = origin,
): ModelMesh {
  const from = target.count;
  const { p, n, c, part, count } = source;
  const colour = [0, 0, 0];
  target.reserve(count);
  for (let vertex = 0, at = 0; vertex < count; vertex++, at += 3) {
    colour[0] = c[at];
    colour[1] = c[at + 1];
    colour[2] = c[at + 2];
    target.vert(p[at], p[at + 1], p[at + 2], n[at], n[at + 1], n[at + 2], colour, part[vertex * 4]);
  }
  return moveVertices(target, from, rotation, offset, pivot);
}

/** Turns the vertices from index `from` on about `pivot`, then moves them: `appendMesh` without a second mesh. */
export function moveVertices(
  mesh: ModelMesh,
  from: number,
  rotation: Matrix3 | null,
  offset = origin,
  pivot = origin,
): ModelMesh {
  const shift: Vec3 = [pivot[0] + offset[0], pivot[1] + offset[1], pivot[2] + offset[2]];
  transformTriples(mesh.p, from, rotation ?? unturned, pivot, shift);
  if (rotation) transformTriples(mesh.n, from, rotation, origin, origin);
  return mesh;
}

function transformTriples(list: Float32Array, from: number, rotation: Matrix3, pivot: Vec3, shift: Vec3): void {
  const [[xx, xy, xz], [yx, yy, yz], [zx, zy, zz]] = rotation;
  for (let at = from * 3; at < list.length; at += 3) {
    const x = list[at] - pivot[0];
    const y = list[at + 1] - pivot[1];
    const z = list[at + 2] - pivot[2];
    list[at] = xx * x + xy * y + xz * z + shift[0];
    list[at + 1] = yx * x + yy * y + yz * z + shift[1];
    list[at + 2] = zx * x + zy * y + zz * z + shift[2];
  }
}

export function translateMesh(mesh: ModelMesh, dx: number, dy: number, dz: number): ModelMesh {
  return moveVertices(mesh, 0, null, [dx, dy, dz]);
}

/** Stretches the lowest 0.2 m to 0.3 m and lifts the rest to stay joined. */
export function raiseBase(mesh: ModelMesh): ModelMesh {
  const { p } = mesh;
  for (let at = 1; at < p.length; at += 3) p[at] = p[at] <= 0.2 ? p[at] * 1.5 : p[at] + 0.1;
  return mesh;
}

/** Sets the part id of every vertex from index `from` on. */
export function setMeshPart(mesh: ModelMesh, id: number, from = 0): ModelMesh {
  const { part } = mesh;
  for (let at = from * 4; at < part.length; at += 4) part[at] = id;
  return mesh;
}

/**
 * Winds the triangles from vertex `from` on so that their front is where their normals point. Sheets need it: the
 * shader turns their normal round when it sees a triangle's back.
 */
export function windToNormals(mesh: ModelMesh, from = 0): ModelMesh {
  const { p, n, c } = mesh;
  const triple = (list: Float32Array, at: number): Vec3 => [list[at], list[at + 1], list[at + 2]];
  for (let at = from * 3; at < p.length; at += 9) {
    const front = triangleNormal(triple(p, at), triple(p, at + 3), triple(p, at + 6));
    if (vecDot(front, triple(n, at)) >= 0) continue;
    for (const list of [p, n, c]) {
      const second = triple(list, at + 3);
      list.copyWithin(at + 3, at + 6, at + 9);
      list.set(second, at + 6);
    }
  }
  return mesh;
}

/** Multiplies the colour of every vertex from index `from` on by `least` to `least + spread`, as a noise varies. */
export function mottle(mesh: ModelMesh, frequency: number, least: number, spread: number, from = 0): ModelMesh {
  const { p, c } = mesh;
  for (let at = from * 3; at < p.length; at += 3) {
    const factor = least + spread * valueNoise3(p[at] * frequency, p[at + 1] * frequency, p[at + 2] * frequency);
    c[at] *= factor;
    c[at + 1] *= factor;
    c[at + 2] *= factor;
  }
  return mesh;
}

/** Adds what `build` appends to the mesh, turned about the origin and then moved. */
export function addPlaced(mesh: ModelMesh, rotation: Matrix3 | null, offset: Vec3, build: () => void): void {
  const from = mesh.count;
  build();
  moveVertices(mesh, from, rotation, offset);
}

/** Scales the vertices from index `from` on about the origin. */
export function scaleMesh(mesh: ModelMesh, factor: number, from = 0): ModelMesh {
  const { p } = mesh;
  for (let at = from * 3; at < p.length; at++) p[at] *= factor;
  return mesh;
}

/** Builds the same thing four times, a quarter turn apart about the y axis; side 0 is left as built. */
export function addOnFourSides(mesh: ModelMesh, build: (side: number) => void): void {
  for (let side = 0; side < 4; side++) addPlaced(mesh, rotationY((side * Math.PI) / 2), origin, () => build(side));
}
