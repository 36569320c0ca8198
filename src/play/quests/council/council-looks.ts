// How the people of the council hall look.

import type { LookOverrides } from "../../../api/figures";
import type { LinearColour } from "../../../core/model-mesh";

/**
 * Holds fixed descriptions of the hall's people, as name, age and appearance overrides, with their
 * shirt colours kept apart. Known councillors are found in a table by exact name; other names and
 * every mayor get a plain description built on the spot. CivicPresence turns these into drawable
 * looks and caches them by name and age, so changing either of those makes a different person to
 * the cache.
 */
export interface CivicLook {
  name: string;
  age: number;
  look: LookOverrides;
}

// biome-ignore format: table
export const scientistLook: CivicLook = {
  name: "Dr. Lena Fischer", age: 47,
  look: { fem: true, build: "slim", hair: "bun", hairCol: "auburn", skin: 1, face: "fischer", bust: 3, acc: "g", pants: "#3a3f4a" },
};

// biome-ignore format: table
export const clerkLook: CivicLook = {
  name: "Agnes Pruitt", age: 64,
  look: { fem: true, build: "avg", hair: "bun", hairCol: "grey", skin: 0, face: "agnes", bust: 3, acc: "g" },
};

// biome-ignore format: table
const councilLooks: readonly CivicLook[] = [
  { name: "Harold Beck", age: 66, look: { fem: false, build: "heavy", hair: "fringe", hairCol: "grey", beard: "m", skin: 0, face: "beck", acc: "j" } },
  { name: "Sandra Kim", age: 48, look: { fem: true, build: "slim", hair: "bob", hairCol: "black", skin: 1, face: "kim", bust: 2, acc: "jg" } },
  { name: "Luis Ortega", age: 51, look: { fem: false, build: "broad", hair: "short", hairCol: "dark", beard: true, skin: 3, face: "ortega", acc: "j" } },
  { name: "Margaret Doyle", age: 71, look: { fem: true, build: "old", hair: "bun", hairCol: "white", skin: 0, face: "doyle", bust: 3, acc: "jg" } },
  { name: "Samir Aziz", age: 44, look: { fem: false, build: "slim", hair: "side", hairCol: "black", beard: true, skin: 3, face: "aziz", acc: "jg" } },
  { name: "Ingrid Solberg", age: 39, look: { fem: true, build: "avg", hair: "ponytail", hairCol: "fair", skin: 0, face: "solberg", bust: 4, acc: "j" } },
  { name: "Tobias Wren", age: 57, look: { fem: false, build: "avg", hair: "side", hairCol: "grey", beard: "m", skin: 1, face: "tobias", acc: "j" } },
];

/**
 * One object shared by all the looks built below, so it must not be altered for a single person.
 */
const inJacket = { acc: "j" };

/**
 * A name missing from the table still gets a usable look, with age 58 and this one override, so a
 * councillor under a new name can be seated.
 */
export function councillorLook(name: string): CivicLook {
  return councilLooks.find((known) => known.name === name) ?? { name, age: 58, look: inJacket };
}

/**
 * The mayor's name is not looked up among the councillors: a mayor named like one of them still
 * gets age 60 and the plain look.
 */
export function mayorLook(name: string): CivicLook {
  return { name, age: 60, look: inJacket };
}

/**
 * Channels run from 0 to 1 in linear light, unlike the hex text used for trousers above.
 */
export const scientistShirt: LinearColour = [0.96, 0.96, 0.94];
export const clerkShirt: LinearColour = [0.55, 0.36, 0.5];
export const mayorShirt: LinearColour = [0.16, 0.17, 0.22];
// biome-ignore format: table
export const councilShirts: readonly LinearColour[] = [
  [0.2, 0.26, 0.42], [0.28, 0.28, 0.3], [0.46, 0.18, 0.2], [0.22, 0.36, 0.26],
  [0.62, 0.52, 0.36], [0.3, 0.4, 0.52], [0.4, 0.26, 0.42], [0.5, 0.46, 0.4],
];
