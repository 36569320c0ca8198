// People who stand close together: indoors they make room for each other, and the idle turn their heads to each other.
import type { EntitiesApi } from "../../../api/entities";
import type { PersonPlacement } from "../../../api/figures";
import type { Position } from "../../../api/spots";
import type { PersonDrawn } from "../../../api/town";
import { planeLength } from "../../../core/geometry";
import { angleDiff, clamp } from "../../../core/math";
import type { World } from "../../../core/world/world";
import { detourRound, isStandable } from "../layouts/standing";

interface Square<Item> {
  readonly key: number;
  /** Only the first `count` are there now: an emptied list would lose its memory. */
  readonly items: Item[];
  count: number;
}

/** Positions sorted into squares, so that each is compared only with those of the nine squares around it. */
class Squares<Item extends Position> {
  private readonly squares = new Map<number, Square<Item>>();
  private readonly found: Item[] = [];

  constructor(private readonly size: number) {}

  /** Most people are in the same square a frame later, so it stays until it was empty once. */
  clear(): void {
    for (const square of this.squares.values()) {
      if (square.count === 0) this.squares.delete(square.key);
      square.count = 0;
    }
  }

  add(item: Item): void {
    const key = this.keyOf(item.x, item.z);
    let square = this.squares.get(key);
    if (!square) {
      square = { key, items: [], count: 0 };
      this.squares.set(key, square);
    }
    square.items[square.count++] = item;
  }

  /** The answer is reused by the next call. */
  around(x: number, z: number): readonly Item[] {
    const { found, size } = this;
    let count = 0;
    for (let dx = -size; dx <= size; dx += size) {
      for (let dz = -size; dz <= size; dz += size) {
        const square = this.squares.get(this.keyOf(x + dx, z + dz));
        if (square) for (let place = 0; place < square.count; place++) found[count++] = square.items[place];
      }
    }
    found.length = count;
    return found;
  }

  private keyOf(x: number, z: number): number {
    return Math.floor(x / this.size) * 4096 + Math.floor(z / this.size);
  }
}

const personalSpace = 0.62;
const farthestPush = 0.7;

export interface Offset {
  ox: number;
  oz: number;
  used: boolean;
}

export class ElbowRoom {
  private readonly crowd = new Squares<PersonDrawn>(2);
  private readonly offs = new Map<number, Offset>();

  /** With everybody who was drawn in the last frame. Forgets the offsets that it did not use. */
  begin(lastDrawn: readonly PersonDrawn[]): void {
    this.crowd.clear();
    for (const person of lastDrawn) if (person.id !== undefined && !person.dog) this.crowd.add(person);
    for (const [id, offset] of this.offs) {
      if (!offset.used) this.offs.delete(id);
      offset.used = false;
    }
  }

  /** How far somebody has given way to the others, after `step` more seconds. */
  room(world: World, id: number, { x, y, z }: Position, step: number): Readonly<Offset> {
    const offset = this.offs.get(id) ?? { ox: 0, oz: 0, used: true };
    this.offs.set(id, offset);
    offset.used = true;
    if (step === 0) return offset;

    const { ox, oz } = offset;
    let newX = ox - ox * 0.35 * step;
    let newZ = oz - oz * 0.35 * step;
    for (const other of this.crowd.around(x + ox, z + oz)) {
      const dx = x + ox - other.x;
      const dz = z + oz - other.z;
      const distance = planeLength(dx, dz);
      if (other.id === id || Math.abs(other.y - y) > 1.2 || distance >= personalSpace) continue;
      const angle = distance < 0.001 ? (id * 2.399) % 6.283 : Math.atan2(dz, dx);
      newX += Math.cos(angle) * (personalSpace - distance) * 3 * step;
      newZ += Math.sin(angle) * (personalSpace - distance) * 3 * step;
    }
    if (newX === 0 && newZ === 0) return offset;
    const shortening = Math.min(1, farthestPush / planeLength(newX, newZ));
    const level = Math.round(y);
    const moveTo = (toX: number, toZ: number) => {
      const [cellX, cellZ] = [Math.floor(x + toX), Math.floor(z + toZ)];
      if (!isStandable(world, cellX, level, cellZ) || detourRound(world, cellX, level, cellZ) > 0) return false;
      offset.ox = toX;
      offset.oz = toZ;
      return true;
    };
    newX *= shortening;
    newZ *= shortening;
    if (!(moveTo(newX, newZ) || moveTo(newX, oz) || moveTo(ox, newZ) || moveTo(ox, oz))) offset.ox = offset.oz = 0;
    return offset;
  }
}

/** A person's instance in this frame. */
export interface PlacedPerson extends PersonPlacement {
  /** The model that was drawn, which is a likeness while that of `key` is being built, and the index of the instance. */
  model: string | null;
  slot: number;
  /** A greeting holds the head. */
  held: boolean;
}

const talkingDistance = 2.6;
const floatsPerInstance = 20;
const headTurnFloat = 7;

export class Idlers {
  private readonly list: PlacedPerson[] = [];
  private readonly squares = new Squares<PlacedPerson>(talkingDistance);

  add(person: PlacedPerson): void {
    this.list.push(person);
    this.squares.add(person);
  }

  /** Writes each one's turn toward the nearest other into the instance that is already added, and forgets them all. */
  turnHeads(ents: EntitiesApi): void {
    const { list, squares } = this;
    for (const idler of list) {
      const model = idler.held || !idler.model ? undefined : ents.models.get(idler.model);
      if (!model) continue;
      let nearest: PlacedPerson | null = null;
      let least = talkingDistance;
      for (const other of squares.around(idler.x, idler.z)) {
        const distance = planeLength(other.x - idler.x, other.z - idler.z);
        const winsTie = nearest && distance === least && list.indexOf(other) < list.indexOf(nearest);
        if (other === idler || !(distance < least || winsTie)) continue;
        nearest = other;
        least = distance;
      }
      if (!nearest) continue;
      const turn = angleDiff(Math.atan2(nearest.x - idler.x, nearest.z - idler.z), idler.yaw);
      model.data[idler.slot * floatsPerInstance + headTurnFloat] = clamp(turn, -0.9, 0.9);
    }
    list.length = 0;
    squares.clear();
  }
}
