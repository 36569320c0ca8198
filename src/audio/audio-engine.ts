// The game's one sound output. Nothing is recorded: every sound is put together from oscillators and noise when it
// is asked for. A browser allows sound only after a press, so until `start` there is no graph and all calls do nothing.

import type { AudioApi, SoundName, SoundOptions, SoundSynth, SoundscapeInput } from "../api/audio";
import { finiteOr } from "../core/math";
import { Beds, EngineDrone } from "./beds";
import { AnimalCalls, birdCall } from "./calls";
import { SoundGraph } from "./graph";
import type { MusicScene } from "./music/mood";
import { summerEvening } from "./music/mood";
import { MusicEngine, musicTickMs } from "./music/music-engine";
import { playNamed } from "./sounds/named-sounds";

/** What the engine needs of the page. A tool that renders sound to a file brings its own. */
export interface AudioPlatform {
  /** Null where there is no audio. */
  createContext(): (BaseAudioContext & { resume(): Promise<void> }) | null;
  /** Runs work as soon as the present frame has told all. */
  afterFrame(work: () => void): void;
  /** Runs work once the present press has been answered. */
  later(work: () => void): void;
  every(milliseconds: number, work: () => void): void;
}

const pagePlatform: AudioPlatform = {
  createContext: () => (typeof AudioContext === "function" ? new AudioContext() : null),
  afterFrame: (work) => queueMicrotask(work),
  later: (work) => void setTimeout(work, musicTickMs),
  every: (milliseconds, work) => void setInterval(work, milliseconds),
};

export class AudioEngine implements AudioApi {
  ctx: ReturnType<AudioPlatform["createContext"]> = null;
  graph: SoundGraph | null = null;
  beds: Beds | null = null;
  calls: AnimalCalls | null = null;
  eng: EngineDrone | null = null;
  music: MusicEngine | null = null;
  volume = 0.8;
  musicVol = 0.5;
  fxVol = 1;
  ambVol = 1;
  mooTimer = 8;
  /** The names asked for since the frame began. */
  private readonly askedFor = new Set<SoundName>();
  /** What the latest frame told; the music goes by it, also while no frame runs. */
  private lastState: MusicScene = summerEvening;

  constructor(private readonly platform = pagePlatform) {}

  get t(): number {
    return this.graph?.now ?? 0;
  }
  get sfx(): AudioNode | null {
    return this.graph?.sfx ?? null;
  }
  get amb(): AudioNode | null {
    return this.graph?.amb ?? null;
  }
  get white(): AudioBuffer | null {
    return this.graph?.white ?? null;
  }
  get brown(): AudioBuffer | null {
    return this.graph?.brown ?? null;
  }

  /** The graph while it can be heard. */
  get running(): SoundGraph | null {
    return this.ctx?.state === "running" ? this.graph : null;
  }

  start(): void {
    if (this.ctx) {
      if (this.ctx.state === "suspended") this.ctx.resume().catch(() => {});
      return;
    }
    this.ctx = unlessItFails(() => this.platform.createContext());
    if (!this.ctx) return;
    const graph = new SoundGraph(this.ctx, this);
    this.graph = graph;
    this.beds = new Beds(graph);
    this.calls = new AnimalCalls(graph);
    // The music's reverb takes longer to make than all the rest, and no piece begins in the first seconds.
    this.platform.later(() => this.startMusic(graph));
  }

  private startMusic(graph: SoundGraph): void {
    const music = unlessItFails(() => new MusicEngine(graph));
    this.music = music;
    if (music) this.platform.every(musicTickMs, () => this.running && unlessItFails(() => music.tick(this.lastState)));
  }

  setVolume(master: number): void {
    this.volume = finiteOr(master, this.volume);
    if (this.graph) this.graph.master.gain.value = this.volume;
  }

  setMix({ music, effects, ambience }: Parameters<AudioApi["setMix"]>[0]): void {
    const { graph } = this;
    this.musicVol = finiteOr(music, this.musicVol);
    this.fxVol = finiteOr(effects, this.fxVol);
    this.ambVol = finiteOr(ambience, this.ambVol);
    graph?.ramp(graph.musicBus.gain, this.musicVol, 0.05);
    graph?.ramp(graph.fxBus.gain, this.fxVol, 0.05);
    graph?.ramp(graph.ambBus.gain, this.ambVol, 0.05);
  }

  update(dt: number, input: SoundscapeInput): void {
    this.lastState = input;
    if (!this.running) return;
    this.beds?.follow(input);
    if (input.mode !== "god") this.calls?.update(dt, input);
  }

  engine(on: boolean, speed = 0, throttle = 0): void {
    const { running } = this;
    if (!running) return;
    this.eng ??= new EngineDrone(running);
    this.eng.steer(on, Math.abs(finiteOr(speed)), finiteOr(throttle));
  }

  /** However many callers ask for a sound within one frame, it sounds once; and news keeps quiet beside an alarm. */
  play(name: SoundName, options: SoundOptions = {}): void {
    const { running, askedFor } = this;
    if (!running || askedFor.has(name)) return;
    askedFor.add(name);
    if (name !== "news") playNamed(running, name, options);
    if (askedFor.size === 1) this.platform.afterFrame(() => this.endFrame());
  }

  private endFrame(): void {
    const { running, askedFor } = this;
    if (running && askedFor.has("news") && !askedFor.has("alarm")) playNamed(running, "news", {});
    askedFor.clear();
  }

  bird(): void {
    if (this.running) birdCall(this.running);
  }

  tone(...voice: Parameters<SoundSynth["tone"]>): void {
    this.graph?.tone(...voice);
  }

  noise(...burst: Parameters<SoundSynth["noise"]>): void {
    this.graph?.noise(...burst);
  }
}

/** The game goes on without whatever part of its sound the platform refuses. */
function unlessItFails<Result>(work: () => Result): Result | null {
  try {
    return work();
  } catch {
    return null;
  }
}
