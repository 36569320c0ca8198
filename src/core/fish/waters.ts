// The eleven kinds of water that can be fished, and the eight bodies in which the town counts their fish.

// biome-ignore format: list
export const waterKinds = [
  "pond", "lake", "river", "creek", "alpine", "mtcreek", "beaver", "surf", "harbor", "inshore", "offshore",
] as const;
export const freshWaters = ["pond", "lake", "river", "creek", "alpine", "mtcreek", "beaver"] as const;
export const fisheryBodies = [...freshWaters, "sea"] as const;

export type WaterKind = (typeof waterKinds)[number];
export type FreshWater = (typeof freshWaters)[number];
export type FisheryBody = (typeof fisheryBodies)[number];

export const waterLabels: Readonly<Record<WaterKind, string>> = {
  pond: "Farm pond",
  lake: "Dazediraz Lake",
  river: "Dazediraz River",
  creek: "Pine Creek",
  alpine: "Tamarack Lake",
  mtcreek: "Tamarack Creek",
  beaver: "The beaver pond",
  surf: "Beach & pier",
  harbor: "The harbor",
  inshore: "Inshore (boat)",
  offshore: "Offshore (boat)",
};

// biome-ignore format: table
export const waterBody: Readonly<Record<WaterKind, FisheryBody>> = {
  pond: "pond", lake: "lake", river: "river", creek: "creek", alpine: "alpine", mtcreek: "mtcreek", beaver: "beaver",
  surf: "sea", harbor: "sea", inshore: "sea", offshore: "sea",
};

/** What one water is like for a fish. */
export interface WaterEnv {
  /** Degrees at the surface, and how many colder the deep water is. */
  T: number;
  strat: number;
  /** Each is 0 in clean water. */
  algae: number;
  chem: number;
  silt: number;
  /** 1 is still water. */
  flow: number;
  /** Salt waters only. */
  dirtySea?: number;
}

function isWaterKind(name: unknown): name is WaterKind {
  return waterKinds.some((kind) => kind === name);
}

export function isFreshWater(kind: WaterKind): kind is FreshWater {
  return waterBody[kind] !== "sea";
}

/** For a name that comes from outside: one that is not listed counts as the lake. */
export function waterOrLake(name: unknown): WaterKind {
  return isWaterKind(name) ? name : "lake";
}
