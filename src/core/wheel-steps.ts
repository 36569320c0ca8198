// Tells a wheel's notches from a trackpad's stream. A notch is one event, and each counts; a trackpad sends dozens of
// small ones for one flick of the fingers, and of those only so many pixels make a step.

const streamGapMs = 40;
const pixelsPerStep = 100;

export class WheelSteps {
  private lastAt = -Infinity;
  /** Since the last step of this stream. */
  private pixels = 0;

  /** The step that an event makes: 1 toward the player, -1 away, or 0. */
  take({ deltaY, timeStamp }: Pick<WheelEvent, "deltaY" | "timeStamp">): -1 | 0 | 1 {
    if (deltaY === 0) return 0;
    const streams = timeStamp - this.lastAt <= streamGapMs && deltaY * this.pixels >= 0;
    this.lastAt = timeStamp;
    this.pixels += deltaY;
    if (streams && Math.abs(this.pixels) < pixelsPerStep) return 0;
    this.pixels = 0;
    return deltaY > 0 ? 1 : -1;
  }
}
