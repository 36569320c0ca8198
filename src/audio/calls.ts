// The animals that are heard and not seen. Each kind has a countdown, which runs only while the place, the hour and
// the weather suit it; birds sing the more often, the cleaner the air.

import type { SoundscapeInput } from "../api/audio";
import { happens, randomEntry, randomIn, randomWhole } from "../core/chance";
import { clamp, clamp01, finiteOr } from "../core/math";
import { seasons } from "../core/time";
import type { SoundGraph } from "./graph";
import { Cue } from "./sounds/cue";
import { playNamed } from "./sounds/named-sounds";

/** By season, from spring on. */
const birdSeasons = [1.25, 1, 0.55, 0.18];
const dawnChorus = 1.9;

export class AnimalCalls {
  /** Seconds until the next call of each kind. */
  birdTimer = 2;
  cricketTimer = 0;
  frogTimer = 3;
  owlT = 20;
  woodT = 30;

  constructor(private readonly graph: SoundGraph) {}

  update(dt: number, input: SoundscapeInput): void {
    const { graph } = this;
    const { warm, nearWater, indoors, rain, hour } = input;
    if (warm && nearWater > 0.15 && !indoors && rain < 2 && (hour >= 19 || hour < 5)) {
      if (this.runsOut("frogTimer", dt * nearWater, 1.2, 5.2)) frogCall(graph);
    }
    if (this.runsOut("birdTimer", dt * birdRate(input), 1.5, 6.5)) birdCall(graph);
    if (warm && input.day < 0.3 && rain < 1 && !indoors && this.runsOut("cricketTimer", dt, 0.9, 2.5))
      cricketCall(graph);

    if (indoors || input.underwater || rain > 1) return;
    if ((hour >= 21 || hour < 4.5) && this.runsOut("owlT", dt, 25, 85))
      playNamed(graph, "owl", { dist: randomIn(20, 80) });
    const quietWoods = input.industrialDist > 150 && input.aqi < 120;
    if (hour >= 7 && hour < 17 && quietWoods && this.runsOut("woodT", dt, 45, 165)) {
      playNamed(graph, "woodpecker", { dist: randomIn(20, 70) });
    }
  }

  /** Counts a timer down, and winds it up again when it has run out. */
  private runsOut(
    timer: "birdTimer" | "cricketTimer" | "frogTimer" | "owlT" | "woodT",
    by: number,
    least: number,
    most: number,
  ): boolean {
    this[timer] -= finiteOr(by);
    if (this[timer] > 0) return false;
    this[timer] = randomIn(least, most);
    return true;
  }
}

function birdRate({ day, rain, aqi, indoors, height, nearWater, season, hour }: SoundscapeInput): number {
  if (!(day > 0.5 && rain < 1)) return 0;
  const ofSeason = season === seasons.spring && hour < 9.5 ? dawnChorus : (birdSeasons[season] ?? 1);
  const ofPlace = (indoors ? 0.3 : 1) * clamp(1 - height / 120, 0.2, 1) * (1 + 0.6 * nearWater);
  return clamp01(1 - (aqi - 40) / 160) * ofPlace * ofSeason;
}

export const birdSongs = {
  chirps: (cue: Cue) => cue.repeat(randomWhole(2, 5), 0.16, chirp),
  whistle(cue: Cue) {
    const hz = randomIn(2200, 4000);
    cue.tone("sine", [0.7 * hz, 1.4 * hz], 0.35, 0.035);
  },
  triple: (cue: Cue) => cue.repeat(3, 0.09, chirp),
  trill(cue: Cue) {
    const base = randomIn(2600, 4000);
    cue.repeat(randomWhole(5, 8), 0.11, (note, i) => {
      const hz = base * (1 + 0.18 * Math.sin(1.7 * i + Math.random()));
      note.tone("sine", [hz, hz * (i % 2 ? 1.15 : 0.9)], 0.07, 0.022);
    });
  },
};

export function birdCall(graph: SoundGraph): void {
  randomEntry(Object.values(birdSongs))(somewhere(graph, 0.8));
}

export function frogCall(graph: SoundGraph): void {
  const hz = randomIn(150, 240);
  somewhere(graph, 0.8).repeat(randomWhole(1, 3), 0.16, (croak) => {
    croak.tone("sawtooth", [hz, 0.8 * hz], 0.09, 0.012);
    croak.after(0.01).tone("sine", [2 * hz, 1.7 * hz], 0.08, 0.01);
  });
}

export function cricketCall(graph: SoundGraph): void {
  const hz = randomIn(4200, 4800);
  somewhere(graph, 0.7).repeat(3, 0.07, (chirr) => chirr.tone("square", hz, 0.035, 0.006));
}

function chirp(cue: Cue): void {
  const hz = randomIn(2200, 4000);
  cue.tone("sine", [hz, hz * (happens(0.5) ? 1.25 : 0.8)], randomIn(0.08, 0.13), 0.03);
}

function somewhere(graph: SoundGraph, widestPan: number): Cue {
  return new Cue(graph).amb.panned(randomIn(-widestPan, widestPan));
}
