// Between the display's timer and the frame: the frame-rate cap, the verdict on a mean frame time, and the dynamic
// resolution that follows from it. All of it restarts when play is interrupted, so a pause is never a slow frame.

export interface FramePacing {
  /** Frames a second; 0 for no cap. */
  cap: number;
  /** Milliseconds of the last timer callback, the last one that rendered, and the next that may. */
  callbackAt: number | null;
  renderedAt: number | null;
  nextAt: number | null;
}

export interface Pace {
  render: boolean;
  /** Since the last rendered frame; 0 when there was none. */
  seconds: number;
  reset: boolean;
}

/** -1 too slow, 0 fine, 1 room to spare. */
export type Verdict = -1 | 0 | 1;

export interface DynamicResolution {
  /** The render scale, 0.55 to 1. */
  scale: number;
  /** Seconds and frames summed toward the next verdict. */
  acc: number;
  n: number;
  /** Seconds until the scale may change again, and until it may rise. */
  cooldown: number;
  riseIn: number;
  /** Seconds from a fall to the next rise. A rise that has to be taken back doubles them, so that nothing hunts. */
  patience: number;
  hasRisen: boolean;
}

export function newDynamicResolution(): DynamicResolution {
  return { scale: 1, acc: 0, n: 0, cooldown: 3, riseIn: 0, patience: 3, hasRisen: false };
}

/** Timers jitter: this much early still counts as on time, so that a 60 Hz display keeps every frame under a cap of 60. */
const toleranceMs = 1;
const longestGapMs = 1000;
const lowestScale = 0.55;
const verdictSeconds = 1.5;
const longestPatience = 120;

const pace: Pace = { render: false, seconds: 0, reset: false };

/** Whether this timer callback renders. The answer is reused by the next call. */
export function paceFrame(pacing: FramePacing, now: number, askedCap: number): Readonly<Pace> {
  if (!Number.isFinite(now)) {
    resetFramePacing(pacing);
    return answer(false, 0, true);
  }
  const cap = usableCap(askedCap);
  const gap = pacing.callbackAt === null ? -1 : now - pacing.callbackAt;
  const reset = cap !== pacing.cap || gap < 0 || gap > longestGapMs;
  if (reset) resetFramePacing(pacing);
  pacing.cap = cap;
  pacing.callbackAt = now;
  if (pacing.nextAt !== null && now < pacing.nextAt - toleranceMs) return answer(false, 0, false);

  const seconds = pacing.renderedAt === null ? 0 : (now - pacing.renderedAt) / 1000;
  pacing.renderedAt = now;
  pacing.nextAt = cap > 0 ? nextDue(pacing.nextAt ?? now, now, 1000 / cap) : null;
  return answer(true, seconds, reset);
}

export function resetFramePacing(pacing: FramePacing): void {
  pacing.callbackAt = null;
  pacing.renderedAt = null;
  pacing.nextAt = null;
}

export function qualityVerdict(meanMs: number, cap = 0): { preset: Verdict; resolution: Verdict } {
  if (!Number.isFinite(meanMs) || meanMs <= 0) return { preset: 0, resolution: 0 };
  if (usableCap(cap) === 0) {
    // A display of 60 Hz never shows a frame in less than 16.7 ms.
    return { preset: verdict(meanMs > 30, meanMs < 12), resolution: verdict(meanMs > 21, meanMs <= 17) };
  }
  // Under a cap no frame is faster than its budget, so nobody can tell whether a higher preset would fit.
  const budget = 1000 / cap;
  const slow = meanMs > 1.25 * budget;
  return { preset: verdict(slow, false), resolution: verdict(slow, meanMs <= 1.02 * budget) };
}

/** Counts one frame; true when the scale changed and the surface must be sized again. */
export function adaptResolution(dyn: DynamicResolution, seconds: number, cap: number): boolean {
  dyn.acc += seconds;
  dyn.n++;
  dyn.cooldown -= seconds;
  dyn.riseIn -= seconds;
  if (dyn.acc < verdictSeconds) return false;

  const { resolution } = qualityVerdict((dyn.acc / dyn.n) * 1000, cap);
  dyn.acc = 0;
  dyn.n = 0;
  if (dyn.cooldown > 0) return false;
  if (resolution < 0 && dyn.scale > lowestScale) {
    dyn.scale = Math.max(lowestScale, dyn.scale - 0.1);
    dyn.cooldown = 2;
    if (dyn.hasRisen) dyn.patience = Math.min(longestPatience, 2 * dyn.patience);
    dyn.hasRisen = false;
    dyn.riseIn = dyn.patience;
  } else if (resolution > 0 && dyn.scale < 1 && dyn.riseIn <= 0) {
    dyn.scale = Math.min(1, dyn.scale + 0.05);
    dyn.hasRisen = true;
    dyn.cooldown = 3;
  } else {
    return false;
  }
  return true;
}

/** The schedule advances from the due time, not from the callback, so that the mean rate stays at the cap. */
function nextDue(due: number, now: number, interval: number): number {
  const fellBehind = due + interval <= now + toleranceMs;
  return (fellBehind ? now : due) + interval;
}

function usableCap(cap: number): number {
  return Number.isFinite(cap) && cap > 0 ? cap : 0;
}

function verdict(slow: boolean, fast: boolean): Verdict {
  return slow ? -1 : fast ? 1 : 0;
}

function answer(render: boolean, seconds: number, reset: boolean): Pace {
  pace.render = render;
  pace.seconds = seconds;
  pace.reset = reset;
  return pace;
}
