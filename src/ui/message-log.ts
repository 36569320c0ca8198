// The last things that the player was told. It is not saved.

import type { LogEntry } from "../api/hud";
import type { SimTime } from "../core/time";

const logLength = 40;

export class MessageLog {
  /** Newest first. */
  readonly entries: LogEntry[] = [];

  /** A repeat of the newest entry only raises its count, so a message shown on every frame takes one line. */
  add(entry: LogEntry, time: SimTime | undefined): void {
    const when = time ? `Day ${time.day} · ${twoDigits(time.hour)}:${twoDigits(time.minute)}` : "";
    const newest = this.entries.at(0);
    if (newest?.kind === entry.kind && newest.text === entry.text && newest.head === entry.head) {
      newest.n = (newest.n ?? 1) + 1;
      newest.when = when;
      return;
    }
    this.entries.unshift({ ...entry, when });
    this.entries.splice(logLength);
  }
}

function twoDigits(value: number): string {
  return String(value).padStart(2, "0");
}
