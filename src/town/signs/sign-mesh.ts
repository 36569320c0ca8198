// The triangles of all signs: each face, and the wooden back and two posts of one that stands free.

import type { CameraView } from "../../api/renderer";
import { cardinalSteps } from "../../core/geometry";
import { boxSeen } from "../../engine/renderer/sight";
import { signAtlasHeight, signAtlasWidth, signRowHeight } from "./face-painter";
import type { SignSlot } from "./sign-atlas";

/** Position, texture coordinate, normal and glow. A face's `u` is raised by two for every page before its own. */
export const signVertexLayout = [3, 2, 3, 1];
export const signVertexFloats = 9;

/** An upright rectangle about (`x`, `y`, `z`) that looks along (`nx`, 0, `nz`). */
interface Panel {
  x: number;
  y: number;
  z: number;
  nx: number;
  nz: number;
  width: number;
  height: number;
}

type TextureRect = readonly [u0: number, v0: number, u1: number, v1: number];

/** Metres. */
const faceOffset = 0.06;
const postThickness = 0.18;
const postInset = 0.25;

const woodRect: TextureRect = [2 / signAtlasWidth, 2 / signAtlasHeight, 60 / signAtlasWidth, 60 / signAtlasHeight];
// biome-ignore format: table
const quadCorners = [[-1, -1], [1, -1], [1, 1], [-1, -1], [1, 1], [-1, 1]];

export function signMesh(slots: Iterable<SignSlot>): Float32Array {
  const floats: number[] = [];
  for (const slot of slots) {
    const { n, posts, hangs, emissive } = slot.spec;
    const face = facePanel(slot);
    addPanel(floats, face, faceOffset, textureRect(slot), emissive ? 1 : 0);
    if (posts || hangs) addPanel(floats, { ...face, nx: -n[0], nz: -n[2] }, faceOffset, woodRect, 0);
    if (posts) addPosts(floats, face, posts);
  }
  return Float32Array.from(floats);
}

/** Whether a sign may be in the picture, be it from behind: some stand out from their wall, or over the roof. */
export function signSeen(camera: Pick<CameraView, "planes">, slot: SignSlot): boolean {
  const { x, y, z, width, height } = facePanel(slot);
  const { posts = 0 } = slot.spec;
  const [up, aside] = [height / 2, width / 2 + postThickness];
  return boxSeen(camera, [x - aside, y - up - posts, z - aside, x + aside, y + up, z + aside]);
}

function facePanel({ used, spec }: SignSlot): Panel {
  const { x, y, z, n, h, maxW = Infinity } = spec;
  const natural = (h * used) / signRowHeight;
  const scale = Math.min(1, maxW / natural);
  return { x, y, z, nx: n[0], nz: n[2], width: natural * scale, height: h * scale };
}

function textureRect({ page, x, y, used }: SignSlot): TextureRect {
  const u = 2 * page + x / signAtlasWidth;
  return [u, y / signAtlasHeight, u + used / signAtlasWidth, (y + signRowHeight) / signAtlasHeight];
}

function addPosts(floats: number[], face: Panel, postHeight: number): void {
  const { nx, nz } = face;
  const y = face.y - (face.height + postHeight) / 2;
  for (const side of [-1, 1]) {
    const along = side * (face.width / 2 - postInset);
    const post = { x: face.x + nz * along, y, z: face.z - nx * along, width: postThickness, height: postHeight };
    for (const [dx, dz] of cardinalSteps) addPanel(floats, { ...post, nx: dx, nz: dz }, postThickness / 2, woodRect, 0);
  }
}

function addPanel(floats: number[], panel: Panel, forward: number, [u0, v0, u1, v1]: TextureRect, glow: number): void {
  const { x, y, z, nx, nz, width, height } = panel;
  for (const [across, up] of quadCorners) {
    const right = (across * width) / 2;
    floats.push(x + nx * forward + nz * right, y + (up * height) / 2, z + nz * forward - nx * right);
    floats.push(across < 0 ? u0 : u1, up < 0 ? v1 : v0, nx, 0, nz, glow);
  }
}
