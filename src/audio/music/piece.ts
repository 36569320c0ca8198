// A piece of music, composed while it plays: a progression of chords with a pad, a bass and an accompaniment, and
// above them one short motif that comes back every four bars.

import { happens, randomEntry, randomIn } from "../../core/chance";
import { pickWrapped, span } from "../../core/math";
import type { Instrument, MusicMood, ProgressionSet } from "./mood";
import { intoRange, pentaNear, pentaStep, scaleNote, voicing } from "./scales";

/** Who plays. Times are on the graph's clock, lengths in seconds, velocities from 0 to 1. */
export interface Band {
  voice(instrument: Instrument, at: number, note: number, length: number, velocity: number): void;
  pad(at: number, notes: readonly number[], length: number): void;
  bass(at: number, note: number, length: number): void;
  shaker(at: number, level: number): void;
}

export interface MotifNote {
  /** Its place in a phrase of two bars, and its length, in eighths. */
  e: number;
  len: number;
  /** How many pentatonic notes above the last one it lies. */
  d: number;
}

export interface MusicPiece {
  m: MusicMood;
  /** The tonic. */
  root: number;
  /** The chords, as degrees of the scale, and the bars that each lasts. */
  prog: readonly number[];
  per: number;
  bars: number;
  /** The seconds of an eighth, and the share by which the first of each pair is longer. */
  eighth: number;
  swing: number;
  motif: MotifNote[];
  compPat: CompPattern;
  /** The next eighth, and its time. */
  i: number;
  next: number;
  /** The middle of the melody's range, and its present note. */
  lead: number;
  mel: number;
}

const tonics = [53, 55, 56, 57, 58, 60];

// biome-ignore format: table
const moodProgressions: Record<ProgressionSet, readonly number[][]> = {
  bright: [[0, 4, 5, 3], [0, 3, 5, 4], [3, 4, 2, 5], [0, 5, 3, 4], [0, 3, 0, 4]],
  warm: [[0, 5, 1, 4], [3, 2, 5, 0], [0, 3, 0, 3], [3, 4, 2, 5], [0, 2, 3, 4], [1, 4, 0, 0]],
  wistful: [[5, 3, 0, 4], [1, 4, 0, 5], [5, 1, 3, 4], [3, 0, 5, 4], [5, 5, 3, 3]],
  night: [[0, 3], [3, 0], [0, 5, 3, 3], [5, 3], [0, 0, 3, 3]],
};

/** The eighths of a bar on which the accompaniment plays. */
const compPatterns = { arp: [0, 2, 3, 5, 6], arp2: [0, 3, 4, 6], stab: [0, 5], roll: [0], lilt: [0, 3, 6] };
type CompPattern = keyof typeof compPatterns;

export function newPiece(m: MusicMood, start: number): MusicPiece {
  const lead = m.night ? 71 : 76;
  return {
    m,
    root: randomEntry(tonics),
    prog: randomEntry(moodProgressions[m.prog]),
    per: m.night ? 2 : 1,
    bars: (m.night ? 12 : 16) + (happens(0.5) ? 8 : 0),
    eighth: 60 / m.tempo / 2,
    swing: randomIn(0.08, 0.18),
    motif: newMotif(m.density),
    compPat: randomEntry<CompPattern>(m.comp === "epiano" ? ["stab", "roll", "lilt", "arp2"] : ["arp", "arp2", "lilt"]),
    i: 0,
    next: start,
    lead,
    mel: lead,
  };
}

export function isOver({ i, bars }: MusicPiece): boolean {
  return i >= 8 * bars;
}

/** Plays the next eighth and moves on to the one after it. */
export function playStep(piece: MusicPiece, band: Band): void {
  const bar = Math.floor(piece.i / 8);
  const pos = piece.i % 8;
  if (bar < piece.bars - 1) {
    const chord = pickWrapped(piece.prog, Math.floor(bar / piece.per));
    playGround(piece, band, chord, bar, pos);
    playAccompaniment(piece, band, chord, bar, pos);
    if (piece.m.shaker && bar >= 2 && pos % 2 === 1) band.shaker(piece.next, pos % 4 === 3 ? 0.018 : 0.01);
    if (bar % 4 >= 2) playMelody(piece, band, chord, bar, pos);
  } else if (pos === 0) {
    playClosingChord(piece, band);
  }
  piece.i++;
  piece.next += piece.eighth * (piece.i % 2 === 1 ? 1 + piece.swing : 1 - piece.swing);
}

function newMotif(density: number): MotifNote[] {
  const motif = span(0, 14)
    .filter((e) => happens(density * (e % 4 === 0 ? 1.5 : e % 2 === 1 ? 0.7 : 1)))
    .map((e) => ({
      e,
      len: 1 + (happens(0.45) ? 1 : 0) + (happens(0.2) ? 2 : 0),
      d: randomEntry([-2, -1, -1, 0, 1, 1, 2]),
    }));
  return motif.length === 0 || motif[0].e > 2 ? [{ e: 0, len: 2, d: 0 }, ...motif] : motif;
}

/** The pad and the bass. */
function playGround(
  { m, root, per, eighth, next }: MusicPiece,
  band: Band,
  chord: number,
  bar: number,
  pos: number,
): void {
  if (pos === 0) {
    if (bar % per === 0) band.pad(next, voicing(root, chord, 70, false), per * 8 * eighth + 0.3);
    band.bass(next, scaleNote(root - 12, chord), eighth * (m.night ? 7 : 3.5));
  } else if (pos === 4 && !m.night && happens(0.55)) {
    band.bass(next, scaleNote(root - 12, happens(0.6) ? chord + 4 : chord), 3 * eighth);
  }
}

function playAccompaniment(piece: MusicPiece, band: Band, chord: number, bar: number, pos: number): void {
  const { m, compPat, eighth, next } = piece;
  const hit = compPatterns[compPat].indexOf(pos);
  if (hit < 0 || (m.night && happens(0.3))) return;
  const notes = voicing(piece.root, chord, 72, true);
  if (compPat === "stab") strum(piece, band, notes, 0.012, 3 * eighth, 0.32);
  else if (compPat === "roll") strum(piece, band, notes, 0.07, 7 * eighth, 0.32);
  else band.voice(m.comp, next, pickWrapped(notes, hit + (bar % 2)), 2.5 * eighth, 0.3);
}

/** The first phrase gives the motif as it is; the later ones vary a move here and there. */
function playMelody(piece: MusicPiece, band: Band, chord: number, bar: number, pos: number): void {
  const { root, lead } = piece;
  const inPhrase = (bar % 2) * 8 + pos;
  if (inPhrase === 0) {
    const octave = lead - (root + 12) > 9 ? 12 : 0;
    piece.mel = pentaNear(root, scaleNote(root + 12, chord + randomEntry([2, 4])) + octave);
  }
  for (const { e, len, d } of piece.motif) {
    if (e !== inPhrase) continue;
    const move = bar >= 6 && happens(0.3) ? randomEntry([-2, -1, 1, 2]) : d;
    piece.mel = intoRange(pentaStep(root, piece.mel, e > 0 ? move : 0), lead - 8, lead + 9);
    band.voice(piece.m.lead, piece.next, piece.mel, 1.1 * len * piece.eighth, e % 4 === 0 ? 0.5 : 0.38);
  }
}

function playClosingChord(piece: MusicPiece, band: Band): void {
  const { root, next } = piece;
  const bar = 8 * piece.eighth;
  const notes = voicing(root, 0, 72, true);
  band.pad(next, notes, 1.6 * bar);
  strum(piece, band, notes, 0.09, 1.5 * bar, 0.5);
  band.bass(next, root - 12, 1.5 * bar);
  band.voice(piece.m.lead, next + 0.4, pentaNear(root, piece.lead), bar, 0.45);
}

function strum(
  { m, next }: MusicPiece,
  band: Band,
  notes: readonly number[],
  spacing: number,
  length: number,
  velocity: number,
): void {
  for (const [index, note] of notes.entries()) band.voice(m.comp, next + index * spacing, note, length, velocity);
}
