// Where a drawn person's body and load go in the world: on what somebody sits or lies, and the crate of one who carries.
import type { CarriedCrate, PersonLook, PersonPlacement } from "../../api/figures";
import type { Seat } from "../../api/spots";
import type { Vec3 } from "../../core/vec";
import { cratePose } from "../kit/arms";
import { readBuildField, readPersonKey } from "./model-key";
import { drawnInLegs, isSeatedPose } from "./poses/stance";

/** Of each seat: how high its top lies, and how far its front edge is from the middle of the block. */
const seatShapes: Partial<Record<Seat["kind"], { top: number; edge: number }>> = {
  chair: { top: 0.57, edge: 0.28 },
  sofa: { top: 0.5, edge: 0.42 },
  bench: { top: 0.47, edge: 0.2 },
};
/** From a seated model's origin to the back of its lower legs. */
const calves = { grown: 0.25, kid: 0.14 };
/** Below this height the legs of grown people have to be drawn in, or their shoes sink into the floor. */
const lowSeat = 0.52;
/** Sleepers are modelled on a large bed. */
const bedTop = 0.5;
const childsBedTop = 0.41;

/** How far above its floor the model of somebody who rests lies; 0 for whoever stands. */
export function restHeight(look: PersonLook, pose: string, seat?: Seat["kind"], seatTop?: number): number {
  if (pose === "lie") return (seat === "kidbed" && look.build === "kid" ? childsBedTop : bedTop) - bedTop * look.scale;
  return isSeatedPose(pose) ? sitHeight(look, seatTop ?? (seat && seatShapes[seat]?.top)) : 0;
}

/** How far before the middle of its block somebody sits on a seat, so that the lower legs hang in front of it. */
export function seatAdvance({ build, scale }: PersonLook, seat?: Seat["kind"]): number {
  const edge = seat && seatShapes[seat]?.edge;
  return edge ? Math.max(0, edge - calves[build === "kid" ? "kid" : "grown"] * scale) : 0;
}

/** The accessory letters that a seat adds to a look. */
export function seatLetters({ build }: PersonLook, seat?: Seat["kind"]): string {
  const top = seat && seatShapes[seat]?.top;
  return top && top < lowSeat && build !== "kid" ? drawnInLegs : "";
}

/** How far above the floor a seated model's origin lies, so that it rests on a seat of that height. */
export function sitHeight(look: PersonLook, seatTop = 0.57): number {
  return seatTop - (look.build === "kid" ? 0.4 : 0.54) * look.scale;
}

export function carriedCrate(person: PersonPlacement): CarriedCrate | null {
  const { key, yaw, scale } = person;
  const placed = [person.x, person.y, person.z, yaw, scale].every(Number.isFinite) && scale > 0;
  if (!placed || typeof key !== "string") return null;
  const { pose, buildField } = readPersonKey(key);
  if (pose !== "carry") return null;
  const crate = cratePose(readBuildField(buildField).name === "kid");
  const [x, y, z] = personPointInWorld(person, crate.origin);
  const grips: [Vec3, Vec3] = [personPointInWorld(person, crate.grips[0]), personPointInWorld(person, crate.grips[1])];
  return { model: crate.model, x, y, z, yaw, scale: crate.scale * scale, grips };
}

/** A point of a person's model, where it is drawn. */
export function personPointInWorld({ x, y, z, yaw, scale }: Omit<PersonPlacement, "key">, point: Vec3): Vec3 {
  const cos = Math.cos(yaw) * scale;
  const sin = Math.sin(yaw) * scale;
  return [x + point[0] * cos + point[2] * sin, y + point[1] * scale, z + point[2] * cos - point[0] * sin];
}
