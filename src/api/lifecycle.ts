// The calls that the frame loop makes of nearly every object.
import type { EntitiesApi } from "./entities";

export interface Updated {
  /** Once a frame, with real seconds. */
  update(dt: number): void;
}

export interface Drawn {
  /** Adds this frame's model instances. */
  draw(ents: EntitiesApi): void;
}

export interface Hourly {
  /** Once for each whole game hour, with the hour of the day. */
  hourly(hour: number): void;
}
