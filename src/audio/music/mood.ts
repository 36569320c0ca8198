// The kind of music that suits the hour, the season and the weather.

import type { SoundscapeInput } from "../../api/audio";
import { happens, randomEntry, randomIn } from "../../core/chance";
import { seasons } from "../../core/time";

export type Instrument = "epiano" | "pluck" | "kalimba" | "bell";
export type ProgressionSet = "bright" | "warm" | "wistful" | "night";

export type MusicScene = Pick<SoundscapeInput, "hour" | "season" | "rain" | "lightning" | "underwater">;

export interface MusicMood {
  night: boolean;
  prog: ProgressionSet;
  /** Beats a minute. */
  tempo: number;
  /** Who plays the accompaniment, and who the melody. */
  comp: Instrument;
  lead: Instrument;
  /** The chance of a note in the motif. */
  density: number;
  /** The cutoff of the music's low-pass, in Hz. */
  bright: number;
  shaker: boolean;
}

type DayPart = "night" | "morning" | "day" | "evening";

/** Before the first frame. */
export const summerEvening: MusicScene = { hour: 18, season: 1, rain: 0, lightning: 0, underwater: false };

const dayParts: Record<DayPart, { tempo: number; progs: ProgressionSet[]; comps: Instrument[] }> = {
  night: { tempo: 58, progs: ["night"], comps: ["epiano"] },
  morning: { tempo: 74, progs: ["bright"], comps: ["pluck"] },
  day: { tempo: 70, progs: ["warm", "bright"], comps: ["pluck", "epiano"] },
  evening: { tempo: 66, progs: ["warm"], comps: ["epiano"] },
};

export function tooStormyForMusic({ lightning, rain }: MusicScene): boolean {
  return lightning > 0.15 || rain > 6;
}

export function moodFor({ hour, season, rain }: MusicScene): MusicMood {
  const part: DayPart = hour >= 21 || hour < 5 ? "night" : hour < 10 ? "morning" : hour >= 17 ? "evening" : "day";
  const { tempo, progs, comps } = dayParts[part];
  const night = part === "night";
  const morning = part === "morning";
  const wet = rain > 0.6;
  const winter = season === seasons.winter;
  const wistful = !night && (wet || (season === seasons.autumn && happens(0.5)));
  const comp = randomEntry(comps);
  return {
    night,
    prog: wistful ? "wistful" : randomEntry(progs),
    tempo: tempo + randomIn(0, 6) - (wet ? 6 : 0),
    comp,
    lead: winter ? "bell" : leadFor(part, comp),
    density: night ? 0.22 : wet ? 0.3 : morning ? 0.45 : 0.38,
    bright: night ? 2600 : wet ? 2400 : winter ? 3600 : morning ? 6000 : 4600,
    shaker: !night && !wet && !winter && happens(0.45),
  };
}

function leadFor(part: DayPart, comp: Instrument): Instrument {
  if (part === "morning") return "kalimba";
  return part === "night" || comp === "pluck" ? "epiano" : randomEntry<Instrument>(["pluck", "kalimba"]);
}
