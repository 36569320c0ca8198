// How well one person's mesh can stand in for another's during the few frames that it takes to build.

import type { BuildField, KeyedPerson } from "../../models/people/model-key";
import { readBuildField, readPersonKey } from "../../models/people/model-key";
import { isSeatedPose } from "../../models/people/poses/stance";

export interface Likeness extends KeyedPerson {
  /** Meshes of different postures are placed at different heights. */
  posture: "lying" | "seated" | "upright";
  build: BuildField;
}

export function likenessOf(key: string): Likeness {
  const person = readPersonKey(key);
  const onFeet = isSeatedPose(person.pose) ? "seated" : "upright";
  return { ...person, posture: person.pose === "lie" ? "lying" : onFeet, build: readBuildField(person.buildField) };
}

/** The more the better; 0 when the one cannot pass for the other at all. */
export function resemblance(a: Likeness, b: Likeness): number {
  if (a.posture !== b.posture || (a.build.name === "kid") !== (b.build.name === "kid")) return 0;
  const { build } = a;
  // biome-ignore format: from the least telling to the most
  const matches = [
    a.face === b.face, a.acc === b.acc, a.sleeve === b.sleeve, a.buildField === b.buildField, a.hair === b.hair,
    a.beard === b.beard, a.pose === b.pose, build.name === b.build.name, build.fem === b.build.fem,
  ];
  return matches.reduce((sum, match, place) => sum + (match ? 2 ** place : 0), 1);
}

/** A plain grown-up and a plain child in each posture: between them they can stand in for anybody. */
export const understudies = ["avg", "kid"].flatMap((build) =>
  ["stand", "sit", "lie"].map((pose) => `f_${build}_short_0_long_calm_${pose}_lo`),
);
