// Plays a footstep or a landing: picks its loudness, pitch and timing, and lets the surface's tables shape it.
import type { SoundSynth } from "../../api/audio";
import { clamp } from "../../core/math";
import { footfallSounds, footRollSounds } from "./footstep-sounds";
import { between, SoundLayer } from "./sound-layer";
import type { SurfaceInfo } from "./surfaces";

export interface FootstepOptions {
  run?: boolean;
  crouch?: boolean;
  /** -1 for the left foot, 1 for the right. */
  side?: number;
  vol?: number;
}

/** Starts a layer this many seconds into the sound. */
type LayerAt = (delay: number) => SoundLayer;

/** A sound that is due at once would start with its first samples missing. */
const leadSeconds = 0.005;

export function footstepVoice(audio: SoundSynth, surface: SurfaceInfo, options: FootstepOptions = {}): void {
  const { run = false, crouch = false, side = 0, vol = 1 } = options;
  const byGait = <Value>(crouching: Value, running: Value, walking: Value) =>
    crouch ? crouching : run ? running : walking;
  const gain = vol * between(0.82, 1.08) * byGait(0.42, 1.28, 1);
  const pitch = between(0.9, 1.1) * (crouch ? 0.85 : 1) * (run ? 1.07 : 1) * (side < 0 ? 0.97 : 1);
  const rollDelay = byGait(between(0.09, 0.13), between(0.03, 0.05), between(0.05, 0.085));
  const heel = { pitch, level: 1, run: Number(run), surface };
  const roll = { ...heel, pitch: pitch * between(0.95, 1.05), level: crouch ? 0.5 : 0.65 };

  play(audio, gain, 0.07 * side, (layerAt) => {
    const layer = layerAt(0);
    footfallSounds[surface.kind](layer, heel);
    footRollSounds[surface.kind](layerAt(rollDelay), roll);
    if (!surface.brush || surface.kind === "water") return;
    layer.noise(0.2, "bandpass", 3000 * pitch, 0.5, 0.022 * (crouch ? 0.6 : 1), "white", 0, 1800 * pitch);
    layer.noise(0.16, "bandpass", 2000 * pitch, 0.6, 0.018, "white", 0.12, 3500 * pitch);
  });
}

/** Both heels, one just after the other, and the thump of the body. `speed` is the fall's, in m/s. */
export function landingVoice(audio: SoundSynth, surface: SurfaceInfo, speed = 8): void {
  const force = clamp((speed - 3) / 9, 0.25, 1.3);
  const pitch = between(0.92, 1.05) * (1 - 0.06 * force);
  const heel = footfallSounds[surface.kind];

  play(audio, 0.85 + 0.5 * force, 0, (layerAt) => {
    const layer = layerAt(0);
    heel(layer, { pitch, level: 1, run: 1, surface });
    heel(layerAt(between(0.018, 0.035)), { pitch: 0.96 * pitch, level: 0.8, run: 1, surface });
    if (surface.kind === "water") return;
    layer.noise(0.1, "lowpass", 160, 0.7, 0.1 * force, "brown");
    layer.tone(0.12, "sine", 85, 0.04 * force, 0, 50);
  });
}

function play(audio: SoundSynth, gain: number, pan: number, compose: (layerAt: LayerAt) => void): void {
  const { ctx, sfx } = audio;
  if (ctx?.state !== "running" || !sfx) return;
  try {
    const bus = voiceBus(ctx, sfx, gain, pan);
    const start = ctx.currentTime + leadSeconds;
    compose((delay) => new SoundLayer(audio, bus, start + delay));
  } catch {
    // A step that cannot be heard is no reason to lose the frame.
  }
}

function voiceBus(ctx: BaseAudioContext, output: AudioNode, gain: number, pan: number): AudioNode {
  const bus = ctx.createGain();
  bus.gain.value = gain;
  if (pan !== 0 && typeof ctx.createStereoPanner === "function") {
    const panner = ctx.createStereoPanner();
    panner.pan.value = pan;
    bus.connect(panner);
    panner.connect(output);
  } else {
    bus.connect(output);
  }
  return bus;
}
