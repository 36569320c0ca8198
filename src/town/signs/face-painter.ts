// Letters one face at a time on a strip of canvas, from which it goes into the atlas.

import type { SignSpec } from "./sign-spec";
import { styleOf } from "./sign-spec";

/** Pixels. */
export const signAtlasWidth = 4096;
export const signAtlasHeight = 2048;
export const signRowHeight = 128;
export const woodPatchSize = 64;

export interface SignPainter {
  /** The pixels that a face needs across. */
  widthOf(spec: SignSpec): number;
  /** The canvas with the face at its left edge, and nothing to its right up to `width`. The next call paints over it. */
  face(spec: SignSpec, width: number): HTMLCanvasElement;
  /** The canvas with the grain of the boards' backs and posts in its top-left corner. */
  wood(): HTMLCanvasElement;
}

const serifFamily = 'Georgia, "Times New Roman", serif';
const sansFamily = '"Segoe UI", Arial, sans-serif';
/** A face leaves two pixels of its row free above and below. */
const faceTop = 2;
const faceHeight = signRowHeight - 2 * faceTop;
/** The canvas is as wide as the widest face until now: for each one that is uploaded, the browser copies all of it. */
const usualWidth = 1024;

/** Null where the page has no 2D canvas. */
export function createSignPainter(): SignPainter | null {
  const canvas = Object.assign(document.createElement("canvas"), { width: usualWidth, height: signRowHeight });
  const pen = canvas.getContext("2d", { willReadFrequently: true });
  if (!pen) return null;
  return {
    widthOf: (spec) => layOut(pen, spec).width,
    face(spec, width) {
      if (width > canvas.width) canvas.width = width;
      pen.clearRect(0, 0, width, signRowHeight);
      paintFace(pen, spec);
      return canvas;
    },
    wood() {
      pen.fillStyle = "#6b5236";
      pen.fillRect(0, 0, woodPatchSize, woodPatchSize);
      pen.fillStyle = "#5a4430";
      for (let y = 0; y < woodPatchSize; y += 8) pen.fillRect(0, y, woodPatchSize, 2);
      return canvas;
    },
  };
}

function layOut(pen: CanvasRenderingContext2D, spec: SignSpec) {
  const style = styleOf(spec);
  const family = style.serif ? serifFamily : sansFamily;
  const mainFont = `${style.font} ${Math.round((spec.sub ? 0.46 : 0.6) * signRowHeight)}px ${family}`;
  const subFont = `500 ${Math.round(0.2 * signRowHeight)}px ${family}`;
  const measure = (font: string, text = "") => {
    pen.font = font;
    return pen.measureText(text).width;
  };
  const margin = (style.accent ? 0.5 : 0.28) * signRowHeight;
  const widest = Math.max(measure(mainFont, spec.text), measure(subFont, spec.sub));
  return { style, mainFont, subFont, margin, width: Math.min(signAtlasWidth - 8, Math.ceil(widest + 2 * margin)) };
}

function paintFace(pen: CanvasRenderingContext2D, spec: SignSpec): void {
  const { style, mainFont, subFont, margin, width } = layOut(pen, spec);
  const radius = 0.12 * faceHeight;
  const down = (share: number) => faceTop + share * faceHeight;
  pen.fillStyle = style.bg;
  pen.beginPath();
  pen.roundRect(1, faceTop, width - 2, faceHeight, radius);
  pen.fill();
  if (style.border) {
    const inset = 0.06 * faceHeight;
    pen.strokeStyle = style.border;
    pen.lineWidth = 0.05 * faceHeight;
    pen.beginPath();
    pen.roundRect(inset, faceTop + inset, width - 2 * inset, faceHeight - 2 * inset, 0.7 * radius);
    pen.stroke();
  }
  if (style.accent) {
    pen.fillStyle = style.accent;
    pen.fillRect(0.12 * faceHeight, down(0.15), 0.12 * faceHeight, 0.7 * faceHeight);
  }
  pen.textBaseline = "middle";
  pen.font = mainFont;
  pen.fillStyle = style.fg;
  pen.fillText(spec.text, margin, down(spec.sub ? 0.38 : 0.52));
  if (!spec.sub) return;
  pen.font = subFont;
  pen.fillStyle = style.sub;
  pen.fillText(spec.sub, margin + 2, down(0.77));
}
