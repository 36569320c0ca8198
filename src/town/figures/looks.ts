// Whose look is which: a citizen's comes from the id, anybody else's from the name. Neither is ever saved.
import type { LookOverrides, LookOwner, PersonLook } from "../../api/figures";
import { genderOfName } from "../../core/first-names";
import { fnv1a } from "../../core/hash";
import { rollAppearance } from "../../models/people/appearance";

const mostLooks = 4000;

export function lookForName(name: string, age = 45, overrides: LookOverrides = {}): PersonLook {
  return rollForName(fnv1a(name), name, age, overrides);
}

/** One look a citizen, rolled again on a birthday. */
export class CitizenLooks {
  private readonly byId = new Map<number, { age: number; look: PersonLook }>();

  of({ id, name, age, look: fixed }: LookOwner): PersonLook {
    const known = this.byId.get(id);
    if (known?.age === age) return known.look;
    if (this.byId.size > mostLooks) this.clear();
    const look = rollForName(id * 7919 + 13, name, age, fixed ?? {});
    this.byId.set(id, { age, look });
    return look;
  }

  clear(): void {
    this.byId.clear();
  }
}

function rollForName(seed: number, name: string, age: number, overrides: LookOverrides): PersonLook {
  return rollAppearance(seed, age, { ...overrides, fem: overrides.fem ?? genderOfName(name) ?? undefined });
}
