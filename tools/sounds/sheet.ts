// Pictures of sounds: time runs to the right and pitch upward, with a line at 100, 1,000 and 10,000 Hz. A piece of
// music gets a second picture, of its notes.

import { clamp01, twoPi } from "../../src/core/math";

export interface PlayedNote {
  at: number;
  note: number;
  length: number;
  /** Of the melody or the closing chord. */
  strong: boolean;
}

const sheetWidth = 1920;
const rowHeight = 150;
const captionHeight = 16;
const rowsOnASheet = 8;
const lowestHz = 30;
const highestHz = 15_000;
/** Each row of a picture listens over this many of its own waves, but no longer than `longestWindow` seconds. */
const wavesHeard = 24;
const longestWindow = 0.05;

const sheets: CanvasRenderingContext2D[] = [];
const cursor = { x: 0, row: rowsOnASheet };

export function drawTake(name: string, samples: Float32Array, sampleRate: number, notes: readonly PlayedNote[]): void {
  const seconds = samples.length / sampleRate;
  const width = notes.length > 0 ? sheetWidth / 2 : sheetWidth / 8;
  // Both pictures of a piece stand in one row.
  if (notes.length > 0 && cursor.x > 0) cursor.x = sheetWidth;
  const { pen, x, y } = nextTile(`${name}  ${seconds.toFixed(2)} s`, width);
  pen.putImageData(spectrogram(samples, sampleRate, width - 4, rowHeight), x, y);
  pen.fillStyle = "#ffffff30";
  for (const hz of [100, 1000, 10_000]) {
    pen.fillRect(x, y + rowHeight * (Math.log(highestHz / hz) / Math.log(highestHz / lowestHz)), width - 4, 1);
  }
  if (notes.length > 0) drawNotes(notes, seconds, width);
}

/** The sheets as PNG files, in base 64. */
export function finishSheets(): string[] {
  return sheets.map(({ canvas }) => canvas.toDataURL("image/png").split(",")[1]);
}

function drawNotes(notes: readonly PlayedNote[], seconds: number, width: number): void {
  const { pen, x, y } = nextTile("its notes", width);
  for (const { at, note, length, strong } of notes) {
    pen.fillStyle = strong ? "#ffd257" : "#5d8fc9";
    pen.fillRect(x + (at / seconds) * width, y + 3 * (87 - note), (length / seconds) * width - 1, 2);
  }
}

function nextTile(caption: string, width: number) {
  if (cursor.x + width > sheetWidth) Object.assign(cursor, { x: 0, row: cursor.row + 1 });
  if (cursor.row >= rowsOnASheet) {
    sheets.push(blankSheet());
    cursor.row = 0;
  }
  const pen = sheets[sheets.length - 1];
  const tile = { pen, x: cursor.x, y: cursor.row * (rowHeight + captionHeight) + captionHeight };
  pen.fillStyle = "#ffffff";
  pen.fillText(caption, tile.x + 2, tile.y - 3);
  cursor.x += width;
  return tile;
}

function blankSheet(): CanvasRenderingContext2D {
  const size = { width: sheetWidth, height: rowsOnASheet * (rowHeight + captionHeight) };
  const pen = Object.assign(document.createElement("canvas"), size).getContext("2d");
  if (!pen) throw new Error("This browser cannot draw.");
  pen.fillStyle = "#1a1a1a";
  pen.fillRect(0, 0, size.width, size.height);
  pen.font = "13px sans-serif";
  return pen;
}

function spectrogram(samples: Float32Array, sampleRate: number, width: number, height: number): ImageData {
  const image = new ImageData(width, height);
  for (let row = 0; row < height; row++) {
    const hz = highestHz * (lowestHz / highestHz) ** (row / height);
    const length = Math.round(sampleRate * Math.min(longestWindow, wavesHeard / hz));
    const taper = (i: number) => (2 - 2 * Math.cos((twoPi * i) / length)) / length;
    const cosines = Float32Array.from({ length }, (_, i) => taper(i) * Math.cos((twoPi * hz * i) / sampleRate));
    const sines = Float32Array.from({ length }, (_, i) => taper(i) * Math.sin((twoPi * hz * i) / sampleRate));
    for (let column = 0; column < width; column++) {
      const start = Math.round((column / width) * samples.length - length / 2);
      const heat = clamp01(1 + (20 * Math.log10(strength(samples, start, cosines, sines)) + 20) / 65);
      image.data.set([400 * heat, 255 * heat * heat, 160 * Math.sin(Math.PI * heat), 255], 4 * (column + width * row));
    }
  }
  return image;
}

/** How much of one pitch there is in the samples from `start` on. */
function strength(samples: Float32Array, start: number, cosines: Float32Array, sines: Float32Array): number {
  let inPhase = 0;
  let across = 0;
  for (let i = Math.max(0, -start); i < Math.min(cosines.length, samples.length - start); i++) {
    inPhase += samples[start + i] * cosines[i];
    across += samples[start + i] * sines[i];
  }
  return Math.hypot(inPhase, across);
}
