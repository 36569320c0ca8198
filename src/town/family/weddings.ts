// The two places where people marry, the farmhouse yard and the town hall lawn, and what is worn and thrown there.

import type { LookOverrides, ModelLook, PersonLook } from "../../api/figures";
import type { GameApi } from "../../api/game";
import type { Position } from "../../api/spots";
import type { OccasionClothes } from "../../api/town";
import type { Point } from "../../core/geometry";
import { pickWrapped, span } from "../../core/math";
import { valleyPoint } from "../../core/valley/dimensions";
import type { Vec3 } from "../../core/vec";
import { particleKinds } from "../../engine/particles/kinds";
import { placeDoor } from "../../sim/people/citizens/places";

const farmColumns = [41.9, 42.6, 43.3, 47.7, 48.4, 49.1];

export const farmWeddingLayout = {
  arch: valleyPoint(45.5, 165.6),
  clerk: valleyPoint(45.5, 165.3),
  partner: valleyPoint(44.95, 166.25),
  /** Row by row, in two blocks beside an aisle. */
  chairs: [168.7, 169.9, 171.1].flatMap((z) => farmColumns.map((x) => valleyPoint(x, z))),
};

function byTownArch(dx: number, dz: number): Point {
  const [x, z] = placeDoor("twed");
  return [x + dx, z + 2.6 + dz];
}

export const townWeddingLayout = {
  arch: byTownArch(0, 0),
  clerk: byTownArch(0, 0.3),
  partners: [byTownArch(-0.55, -0.68), byTownArch(0.55, -0.7)],
  benches: [3.1, 4.3, 5.5, 6.7].flatMap((back) => [-3.6, -2.9, -2.2, 2.2, 2.9, 3.6].map((dx) => byTownArch(dx, -back))),
  /** Those who get no bench stand behind the last, in rows of twelve. */
  rows: span(0, 5).flatMap((row) => span(0, 11).map((column) => byTownArch((column - 5.5) * 0.72, -8 - row * 0.8))),
  /** Where homes have left no more than a lane, they stand close together before the arch. */
  lane: span(0, 14).flatMap((row) => [0, -0.66, 0.66].map((dx) => byTownArch(dx, -2.4 - row * 0.7))),
};

export const clerkName = "Agnes Pruitt";
export const clerkAge = 62;
// biome-ignore format: table
export const clerkLooks: LookOverrides = {
  fem: true, hair: "bun", hairCol: "grey", shirt: "#5a6e8c", pants: "#3a3d48", coat: "#4a4f62",
};

const bride: OccasionClothes = { shirt: [0.95, 0.94, 0.91], pants: [0.96, 0.95, 0.92] };
const groom: OccasionClothes = { shirt: [0.17, 0.18, 0.21], pants: [0.17, 0.18, 0.21] };
const hats = ["cap", "sunhat", "beanie", "tophat"];

/** Takes the hat off and keeps only the glasses. */
export function dressForWedding(look: PersonLook, day: ModelLook): OccasionClothes {
  if (hats.includes(day.hair)) day.hair = look.hatless || (look.fem ? "bob" : "short");
  day.acc = (day.acc.includes("g") ? "g" : "") + (look.fem ? "w" : "j");
  day.sleeve = look.fem ? "short" : "long";
  return look.fem ? bride : groom;
}

// biome-ignore format: table
const confettiColours = [[1, 1, 1, 1], [0.98, 0.75, 0.8, 1], [0.95, 0.9, 0.55, 1], [0.7, 0.85, 1, 1]];

/** Bells, a cheer and confetti from an arch. `toGuests` is 1 where they sit toward +z, else -1. */
export function celebrate(
  { audio, particles }: Pick<GameApi, "audio" | "particles">,
  arch: Position,
  toGuests: number,
  pieces: number,
): void {
  audio.play("bells");
  setTimeout(() => audio.play("cheer"), 600);
  for (let piece = 0; piece < pieces; piece++) {
    const angle = 6.283 * Math.random();
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const speed = 0.5 + 2.2 * Math.random();
    const from: Vec3 = [arch.x + 0.3 * cos, arch.y + 2.4, arch.z + 0.8 * toGuests + 0.3 * sin];
    const velocity: Vec3 = [cos * speed, 1.5 + 2.5 * Math.random(), sin * speed + 0.8 * toGuests];
    const life = 2.4 + 1.5 * Math.random();
    particles.spawn(particleKinds.mote, ...from, ...velocity, life, 0.05, 0.04, pickWrapped(confettiColours, piece));
  }
}
