// Every particle lives in one slot of this pool: one array a property, all made once. A full pool drops what is
// offered to it.
import { freeSlot, particleKinds } from "./kinds";

export const particleCapacity = 9000;

const floats = () => new Float32Array(particleCapacity);

export class ParticlePool {
  /** Position in metres, and velocity in m/s. */
  readonly px = floats();
  readonly py = floats();
  readonly pz = floats();
  readonly vx = floats();
  readonly vy = floats();
  readonly vz = floats();
  /** Seconds lived, and seconds to live in all. */
  readonly age = floats();
  readonly life = floats();
  /** Half-size at birth and at death. */
  readonly size0 = floats();
  readonly size1 = floats();
  /** Linear colour, above 1 for what glows, and alpha. */
  readonly cr = floats();
  readonly cg = floats();
  readonly cb = floats();
  readonly ca = floats();
  readonly kind = new Uint8Array(particleCapacity);

  /** Slots from this one on have never been used. */
  n = 0;
  /** How many of these kinds were alive after the last step. */
  readonly counts = { puff: 0, streak: 0, flake: 0 };
  keep = 1;
  wx = 3;
  landAt: ((x: number, y: number, z: number) => boolean) | null = null;

  private readonly free = new Uint16Array(particleCapacity);
  private freeCount = 0;

  spawn(
    kind: number,
    x: number,
    y: number,
    z: number,
    vx: number,
    vy: number,
    vz: number,
    life: number,
    size0: number,
    size1: number,
    colour: ArrayLike<number>,
    forced = false,
  ): void {
    let growth = 1;
    if (this.keep < 1 && !forced && mayBeThinned(kind)) {
      if (Math.random() >= this.keep) return;
      // Fewer but larger specks keep the look of a plume.
      growth = this.keep ** -0.25;
    }
    const slot = this.alloc();
    if (slot < 0) return;
    this.kind[slot] = kind === freeSlot ? particleKinds.mote : kind;
    this.px[slot] = x;
    this.py[slot] = y;
    this.pz[slot] = z;
    this.vx[slot] = vx;
    this.vy[slot] = vy;
    this.vz[slot] = vz;
    this.age[slot] = 0;
    this.life[slot] = life;
    this.size0[slot] = size0 * growth;
    this.size1[slot] = size1 * growth;
    this.cr[slot] = colour[0];
    this.cg[slot] = colour[1];
    this.cb[slot] = colour[2];
    this.ca[slot] = colour[3];
  }

  /** Ends the particle in a slot that holds one. */
  kill(slot: number): void {
    this.kind[slot] = freeSlot;
    this.free[this.freeCount++] = slot;
  }

  clear(): void {
    this.n = 0;
    this.freeCount = 0;
  }

  /** The slot that was freed last, else a new one; -1 when the pool is full. */
  private alloc(): number {
    if (this.freeCount > 0) return this.free[--this.freeCount];
    return this.n < particleCapacity ? this.n++ : -1;
  }
}

/** Rain and snow have a setting of their own, and a bolt with gaps is no bolt. */
function mayBeThinned(kind: number): boolean {
  return kind !== particleKinds.streak && kind !== particleKinds.flake && kind !== particleKinds.bolt;
}
