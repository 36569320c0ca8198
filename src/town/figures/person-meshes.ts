// The people's meshes on the GPU, by model key. One takes too long to build inside a frame, and the first rain changes
// forty keys at once; so they are built aside while a likeness stands in, and dropped again when long out of use.

import type { EntitiesApi } from "../../api/entities";
import { freeResult } from "../../core/free-result";
import type { Likeness } from "./likeness";
import { likenessOf, resemblance, understudies } from "./likeness";
import { PersonBuilder } from "./person-builder";
import type { BuiltPerson } from "./person-job";
import { buildPersonJob } from "./person-job";

interface Entry {
  readonly key: string;
  readonly likeness: Likeness;
  status: "ordered" | "ready" | "failed";
  /** The clock when it was last drawn or asked for. */
  usedAt: number;
  bytes: number;
}

const secondsKept = 180;
/** Beyond this, meshes go before their time, the longest unused first. */
const mostBytes = 140e6;
/** Position, normal, colour, part record and slot. */
const bytesPerVertex = 14 * Float32Array.BYTES_PER_ELEMENT;
/** No further upload begins in a frame that has spent so long on them. */
const uploadMs = 0.8;

export class PersonMeshes {
  /** On the GPU now. */
  bytes = 0;

  private readonly entries = new Map<string, Entry>();
  /** Seconds of frames. */
  private clock = 0;
  private sweepAt = 0;

  constructor(
    private readonly ents: Pick<EntitiesApi, "ensure" | "drop">,
    private readonly builder = new PersonBuilder(),
  ) {
    for (const key of understudies) this.order(key);
  }

  /** The model to draw for a key in this frame; `last` is what the same person was drawn with before. */
  modelFor(key: string, last: string | null): string | null {
    const wanted = this.entries.get(key) ?? this.order(key);
    wanted.usedAt = this.clock;
    if (wanted.status === "ready") return key;
    const standIn = this.standInFor(wanted, last);
    if (standIn) standIn.usedAt = this.clock;
    return standIn?.key ?? null;
  }

  /** After a frame's last `modelFor`. */
  update(dt: number): void {
    this.builder.work();
    this.acceptFinished(uploadMs);
    if (this.clock >= this.sweepAt || this.bytes > mostBytes) this.sweep();
    this.clock += dt;
  }

  buildAll(): void {
    this.acceptFinished(Infinity);
    for (const entry of this.entries.values()) this.buildNow(entry);
  }

  private order(key: string): Entry {
    const entry: Entry = { key, likeness: likenessOf(key), status: "ordered", usedAt: this.clock, bytes: 0 };
    this.entries.set(key, entry);
    this.builder.order(key);
    return entry;
  }

  private standInFor(wanted: Entry, last: string | null): Entry | undefined {
    const worn = this.entries.get(last ?? "");
    if (worn?.status === "ready" && worn.likeness.posture === wanted.likeness.posture) return worn;
    const alike = this.mostAlike(wanted);
    if (alike) return alike;
    // Only in a page's first frame is there nobody at all, and a short stall is better than a gap in the crowd.
    this.acceptFinished(Infinity);
    return this.mostAlike(wanted) ?? this.buildNow(wanted);
  }

  private mostAlike(wanted: Entry): Entry | undefined {
    let best: Entry | undefined;
    let bestScore = 0;
    for (const entry of this.entries.values()) {
      const score = entry.status === "ready" ? resemblance(wanted.likeness, entry.likeness) : 0;
      if (score <= bestScore) continue;
      best = entry;
      bestScore = score;
    }
    return best;
  }

  /** Answers the entry if it is ready afterwards. */
  private buildNow(entry: Entry): Entry | undefined {
    this.builder.cancel(entry.key);
    if (entry.status === "ordered") this.accept(buildPersonJob(entry.key));
    return entry.status === "ready" ? entry : undefined;
  }

  private acceptFinished(ms: number): void {
    const until = performance.now() + ms;
    do {
      const built = this.builder.takeFinished();
      if (!built) break;
      this.accept(built);
    } while (performance.now() < until);
  }

  private accept(built: BuiltPerson): void {
    const entry = this.entries.get(built.key);
    if (entry?.status !== "ordered") return;
    if ("error" in built) {
      entry.status = "failed";
      console.error(`The person "${entry.key}" could not be built: ${built.error}`);
      return;
    }
    this.ents.ensure(entry.key, () => built);
    entry.status = "ready";
    entry.bytes = (built.p.length / 3) * bytesPerVertex;
    this.bytes += entry.bytes;
    freeResult(built);
  }

  /** A failed key is remembered for good, so that it is not tried again. */
  private sweep(): void {
    this.sweepAt = this.clock + 5;
    const unused = [...this.entries.values()].filter(
      ({ key, status, usedAt }) => status === "ready" && usedAt < this.clock && !understudies.includes(key),
    );
    for (const entry of unused.sort((a, b) => a.usedAt - b.usedAt)) {
      if (this.bytes <= mostBytes && this.clock - entry.usedAt < secondsKept) return;
      this.ents.drop(entry.key);
      this.entries.delete(entry.key);
      this.bytes -= entry.bytes;
    }
  }
}
