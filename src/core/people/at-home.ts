// Whom a caller finds in a house, and whether they are up. The town's talk and the page must agree on both.

interface Whereabouts {
  state: string;
  locationId: string;
  homeId: string;
}

interface Sleeper {
  age: number;
  shift?: "day" | "night";
  workId?: string | null;
}

export function isIndoors({ state, locationId, homeId }: Whereabouts): boolean {
  return state === "home" && locationId === homeId;
}

/** The farmhouse is their home too: the partner's, and that of the player's children, whatever their age. */
export function livesWithPlayer({ homeId }: Pick<Whereabouts, "homeId">): boolean {
  return homeId === "farmhouse";
}

/** `hour` is the hour of the day, with its fraction. */
export function isBedtime({ age, shift, workId }: Sleeper, hour: number): boolean {
  if (age < 18) return hour >= 20.5 || hour < 6.8;
  if (shift === "night" && workId) return hour >= 8.5 && hour < 15;
  return hour >= 23 || hour < 5.8;
}
