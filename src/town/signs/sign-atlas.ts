// The texture that holds every face: pages of rows, filled from left to right. A face is painted and uploaded only
// when its words or its style change. When the last page is full the faces are packed anew, on more pages if need be.

import type { Gl } from "../../api/renderer";
import type { SignPainter } from "./face-painter";
import { signAtlasHeight, signAtlasWidth, signRowHeight, woodPatchSize } from "./face-painter";
import type { SignSpec } from "./sign-spec";

export interface SignSlot {
  page: number;
  /** Its top-left pixel. */
  x: number;
  y: number;
  /** The width set aside, and that of the face painted there now. */
  w: number;
  used: number;
  /** What is painted there. */
  sig: string;
  spec: SignSpec;
}

export const signTextureUnit = 6;

const gap = 4;
const mipLevels = Math.log2(signAtlasWidth) + 1;
/** The first row of the first page is the wood's. */
const firstPlace = { page: 0, x: 0, y: signRowHeight };

export class SignAtlas {
  /** By key, in the order in which the keys came. */
  readonly slots = new Map<string, SignSlot>();
  pages = 0;
  private texture: WebGLTexture | null = null;
  private cursor = { ...firstPlace };

  constructor(
    private readonly gl: Gl,
    private readonly painter: SignPainter,
  ) {}

  /** Takes the complete list of faces. True when one was painted or dropped. */
  update(list: readonly SignSpec[]): boolean {
    const changed = list.map((spec) => this.take(spec)).filter((slot) => slot !== null);
    const count = this.slots.size;
    const keys = new Set(list.map(({ key }) => key));
    for (const key of this.slots.keys()) if (!keys.has(key)) this.slots.delete(key);

    if (changed.length === 0) return this.slots.size < count;
    if (this.cursor.page < this.pages) {
      this.upload(changed);
    } else {
      this.repack();
      this.upload(this.slots.values());
    }
    return true;
  }

  bind(): void {
    const { gl } = this;
    gl.activeTexture(gl.TEXTURE0 + signTextureUnit);
    gl.bindTexture(gl.TEXTURE_2D_ARRAY, this.texture);
  }

  /** Answers the face's slot when it must be painted. */
  private take(spec: SignSpec): SignSlot | null {
    const sig = `${spec.text}|${spec.sub ?? ""}|${spec.style}`;
    const old = this.slots.get(spec.key);
    if (old?.sig === sig) {
      old.spec = spec;
      return null;
    }
    const used = this.painter.widthOf(spec);
    const slot = { ...(old && old.w >= used ? old : this.allocate(used)), used, sig, spec };
    this.slots.set(spec.key, slot);
    return slot;
  }

  private allocate(width: number): Pick<SignSlot, "page" | "x" | "y" | "w"> {
    const { cursor } = this;
    if (cursor.x + width > signAtlasWidth) Object.assign(cursor, { x: 0, y: cursor.y + signRowHeight });
    if (cursor.y + signRowHeight > signAtlasHeight) Object.assign(cursor, { page: cursor.page + 1, y: 0 });
    const place = { ...cursor, w: width };
    cursor.x += width + gap;
    return place;
  }

  /** Gives every face a new place on a blank texture. */
  private repack(): void {
    const { gl } = this;
    this.cursor = { ...firstPlace };
    for (const slot of this.slots.values()) Object.assign(slot, this.allocate(slot.used));
    // With no row to spare, every later change would pack them all again.
    const lastRow = this.cursor.y + 2 * signRowHeight > signAtlasHeight;
    this.pages = this.cursor.page + (lastRow ? 2 : 1);

    gl.deleteTexture(this.texture);
    this.texture = gl.createTexture();
    this.bind();
    const target = gl.TEXTURE_2D_ARRAY;
    gl.texStorage3D(target, mipLevels, gl.RGBA8, signAtlasWidth, signAtlasHeight, this.pages);
    gl.texParameteri(target, gl.TEXTURE_MIN_FILTER, gl.LINEAR_MIPMAP_LINEAR);
    gl.texParameteri(target, gl.TEXTURE_MAG_FILTER, gl.LINEAR);
    gl.texParameteri(target, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
    gl.texParameteri(target, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
    this.write({ page: 0, x: 0, y: 0, w: woodPatchSize }, woodPatchSize, this.painter.wood());
  }

  private upload(slots: Iterable<SignSlot>): void {
    this.bind();
    for (const slot of slots) this.write(slot, signRowHeight, this.painter.face(slot.spec, slot.w));
    this.gl.generateMipmap(this.gl.TEXTURE_2D_ARRAY);
  }

  private write(
    { page, x, y, w }: Pick<SignSlot, "page" | "x" | "y" | "w">,
    height: number,
    pixels: Uint8ClampedArray,
  ): void {
    const { gl } = this;
    gl.texSubImage3D(gl.TEXTURE_2D_ARRAY, 0, x, y, page, w, height, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
  }
}
