// Notes, as MIDI numbers. Chords come from the major scale; melodies keep to its five notes that suit any of them.

import { happens } from "../../core/chance";
import { pickWrapped, wrapIndex } from "../../core/math";

const majorSteps = [0, 2, 4, 5, 7, 9, 11];
const pentatonicSteps = [0, 2, 4, 7, 9];
/** No chord reaches below this note. */
const lowestChordNote = 55;

export function midiToHz(note: number): number {
  return 440 * 2 ** ((note - 69) / 12);
}

/** Degree 0 is the root; the degrees run on through the octaves in both directions. */
export function scaleNote(root: number, degree: number): number {
  return root + pickWrapped(majorSteps, degree) + 12 * Math.floor(degree / 7);
}

/** The seventh chord on a degree, folded below `high` and sorted upward. Where a ninth may be, half have one. */
export function voicing(root: number, degree: number, high: number, ninth: boolean): number[] {
  const above = ninth && happens(0.5) ? [0, 2, 4, 6, 8] : [0, 2, 4, 6];
  const notes = above.map((steps) => intoRange(scaleNote(root + 12, degree + steps), lowestChordNote, high - 1));
  return [...new Set(notes)].sort((a, b) => a - b);
}

/** Moved by octaves until it lies from `low` to `high`, which span an octave at least. */
export function intoRange(note: number, low: number, high: number): number {
  let moved = note;
  while (moved < low) moved += 12;
  while (moved > high) moved -= 12;
  return moved;
}

/** The first note of the pentatonic scale from this one upward. */
export function pentaNear(root: number, note: number): number {
  return pentaStep(root, Math.round(note) - 1, 1);
}

/** That many notes of the pentatonic scale higher or lower. */
export function pentaStep(root: number, note: number, steps: number): number {
  let reached = note;
  for (let left = Math.abs(steps); left > 0; ) {
    reached += Math.sign(steps);
    if (pentatonicSteps.includes(wrapIndex(reached - root, 12))) left--;
  }
  return reached;
}
