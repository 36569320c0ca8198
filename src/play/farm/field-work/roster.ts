// Who works in the fields. The town builds its views of the crew anew at every read, which is too dear for a clock of
// 600 steps an hour, so the answer is kept for a game minute.

import type { FarmSim } from "../../../api/farm";
import type { CrewMember } from "../../../api/growth";
import type { Citizen } from "../../../api/people";

const mostFieldHands = 5;
const minutesPerHour = 60;

export interface FieldWorker extends CrewMember {
  /** Live. */
  citizen: Citizen | undefined;
}

const nobody: readonly FieldWorker[] = [];

export class Roster {
  /** The field hands who have come today. */
  workers = nobody;
  /** The citizen ids of all hired hands, and of those hired for the fields, whether they have come or not. */
  readonly hired = new Set<number>();
  readonly hiredForFields = new Set<number>();
  private minute = -1;

  /** Reads the town again unless it was read in this game minute. */
  refresh(sim: FarmSim, totalHours: number): void {
    const minute = Math.floor(totalHours * minutesPerHour);
    if (minute === this.minute) return;
    this.minute = minute;

    const citizenOf = (cid: number) => sim.citizens.find((citizen) => citizen.id === cid);
    const crew = sim.crew();
    const present = crew.filter((hand) => hand.role === "field").slice(0, mostFieldHands);
    this.workers = present.map((hand) => ({ ...hand, citizen: citizenOf(hand.cid) }));

    this.hired.clear();
    this.hiredForFields.clear();
    for (const { cid, role } of sim.farmhands.hands) {
      this.hired.add(cid);
      const citizen = citizenOf(cid);
      if (role === "field" && (!citizen || citizen.workId === "farm")) this.hiredForFields.add(cid);
    }
  }
}

/** On the farm now, and fit to work. */
export function isAtWork({ citizen }: FieldWorker): boolean {
  return !citizen || (citizen.state === "work" && citizen.workId === "farm" && !citizen.deceased && citizen.health > 0);
}
