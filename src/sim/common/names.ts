// What the valley's people are called. Hashes pick from these lists by position, so their order must not change.

import type { CastMember, CastRole } from "../../api/people";
import { fnv1a } from "../../core/hash";
import type { Rng } from "../../core/rng";
import { firstWord, lastWord } from "../../core/text";

export function randomName(rng: Rng, surname?: string): string {
  return `${rng.pick(firstNames)} ${surname ?? rng.pick(lastNames)}`;
}

/** The name of somebody who is no citizen, such as a reporter: always the same for the same text. */
export function hashedName(seedText: string): string {
  return nameOfHash(fnv1a(seedText), firstNames, 9);
}

/** The same for the chief of a firm that has none. */
export function firmChiefName(seedText: string): string {
  return nameOfHash(fnv1a(seedText), firstNames, 8);
}

/** The low bits pick the first name, and those from `surnameShift` on the surname. */
export function nameOfHash(hash: number, given: readonly string[], surnameShift: number): string {
  return `${given[hash % given.length]} ${lastNames[(hash >>> surnameShift) % lastNames.length]}`;
}

export function firstName(person: { name: string }): string {
  return firstWord(person.name);
}

export function surnameOf(person: { name: string }): string {
  return lastWord(person.name);
}

// biome-ignore format: list
export const firstNames: readonly string[] = [
  "Ana", "Ben", "Carla", "Dev", "Elena", "Femi", "Grace", "Hugo", "Ines", "Jonah", "Kira", "Luis", "Maya", "Nico",
  "Olga", "Pavel", "Quinn", "Rosa", "Sam", "Tariq", "Uma", "Victor", "Wren", "Xander", "Yara", "Zoe", "Amir", "Bea",
  "Caleb", "Dana", "Eli", "Fatima", "Gus", "Hana", "Ivan", "Jade", "Kofi", "Lena", "Marco", "Nadia", "Owen", "Priya",
  "Ray", "Sofia", "Theo", "Vera", "Will", "Yusuf", "Aiko", "Bruno", "Chloe", "Dmitri", "Esme", "Felix", "Gemma",
  "Hector", "Iris", "Joel", "Keanu", "Lucia", "Milo", "Noor", "Oscar", "Pia", "Rafael", "Sara", "Tomas", "Val", "Wes",
  "Ximena", "Yosef", "Zara", "Abby", "Boris", "Cleo", "Diego", "Edith", "Frank", "Gia", "Harold", "Imani", "Jasper",
  "Kate", "Leon", "Mira", "Nate", "Opal", "Percy", "Ruth", "Silas", "Tess", "Ursula", "Vik", "Walt",
];

// biome-ignore format: list
export const lastNames: readonly string[] = [
  "Okafor", "Lindqvist", "Ribeiro", "Nakamura", "Brennan", "Haddad", "Kowalczyk", "Mensah", "Duarte", "Fischer",
  "Olsen", "Castillo", "Petrov", "Nguyen", "Adeyemi", "Moreau", "Sato", "Gallagher", "Ivanova", "Ortiz", "Byrne",
  "Rossi", "Kaur", "Novak", "Abara", "Holm", "Quinn", "Marsh", "Tanaka", "Weber", "Reyes", "Dubois", "Park", "Hughes",
  "Silva", "Varga", "Jensen", "Achebe", "Costa", "Lowe", "Horvat", "Mbeki", "Aalto", "Yilmaz", "Grant", "Sokolov",
  "Pereira", "Cho", "Farrow", "Keller",
];

/** Of those who open a business on a lot. */
// biome-ignore format: list
export const ownerFirstNames: readonly string[] = [
  "Maria", "Tom", "Grace", "Luis", "Ada", "Sam", "Nora", "Ben", "Iris", "Cal", "Joy", "Wes", "Rhea", "Otto", "Mae",
  "Hugo", "Lena", "Ray", "Tess", "Dev",
];

/** The characters whom the news quotes. */
// biome-ignore format: table
export const cast: Readonly<Record<CastRole, CastMember>> = {
  mayorGrowth: { name: "Dale Hendricks", title: "Mayor", platform: "growth" },
  mayorGreen:  { name: "Priya Raman", title: "Councillor", platform: "green" },
  ceoPlant:    { name: "Gunnar Halvorsen", title: "CEO of Halvorsen Coal & Power" },
  ceoDC:       { name: "Tessa Vance", title: "site director at Cumulus Data" },
  ceoFactory:  { name: "Marcus Bell", title: "CEO of Brightline Components" },
  grocer:      { name: "Rosa Delgado", title: "owner of Harvest Market" },
  diner:       { name: "June Pak", title: "owner of the Lakeside Diner" },
  electronics: { name: "Omar Haddad", title: "owner of Circuit & Co." },
  union:       { name: "Frank Kowalski", title: "rep for Workers Local 12" },
  reporter:    { name: "Nell Ashby", title: "Dazediraz Ledger" },
  scientist:   { name: "Dr. Lena Fischer", title: "environmental health researcher at Dazediraz Clinic" },
  weather:     { name: "Sunny Ortega", title: "KMBK meteorologist" },
  banker:      { name: "Walter Crane", title: "manager of Dazediraz Savings" },
  coalition:   { name: "Dazediraz Clean Air Coalition", title: "" },
};

/** By firm id. */
// biome-ignore format: table
export const localFirmOwners = {
  restaurant: { name: "Teresa Alves", title: "owner and head chef of The Copper Kettle" },
  lumbermill: { name: "Hank Dawson",  title: "owner of Timberline Lumber" },
  lumen:      { name: "Priya Sethi",  title: "CEO of Lumen Computing" },
  westridge:  { name: "Colin Marsh",  title: "general manager of Westridge Minerals" },
} as const satisfies Record<string, CastMember>;

/** The street of one of the town's first homes, by the x of its door. */
// biome-ignore format: table
export const streetNames: ReadonlyMap<number, string> = new Map([
  [505, "Birch St"], [511, "Birch St"], [545, "Maple Ave"], [551, "Maple Ave"], [585, "Cedar Ave"],
  [591, "the East Towers"],
]);
