// What is noted of each person who is drawn. The records are kept and filled in anew, so that a frame leaves no garbage.

import type { PersonDrawn } from "../../api/town";
import type { PlacedPerson } from "./walking/neighbours";

interface DrawnPerson {
  readonly placed: PlacedPerson;
  /** In turns, since the last frame's list is still in use while the next is made. */
  readonly entries: readonly [PersonDrawn, PersonDrawn];
  frame: number;
}

export class DrawnPeople {
  private readonly people = new Map<number, DrawnPerson>();

  /** The two records of somebody, to be filled in for this frame. */
  of(id: number, frame: number): DrawnPerson {
    let person = this.people.get(id);
    if (!person) {
      const placed = { key: "", model: null, slot: 0, x: 0, y: 0, z: 0, yaw: 0, scale: 1, held: false };
      const entry = (): PersonDrawn => ({ id, x: 0, y: 0, z: 0, owner: undefined });
      person = { placed, entries: [entry(), entry()], frame };
      this.people.set(id, person);
    }
    person.frame = frame;
    return person;
  }

  /** Forgets those who were not drawn in this frame. */
  forgetUnseen(frame: number): void {
    for (const person of this.people.values()) {
      if (person.frame !== frame) this.people.delete(person.entries[0].id ?? 0);
    }
  }
}
