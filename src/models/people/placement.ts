// Where a drawn person's body and load go in the world: the height of one who sits, and the crate of one who carries.
import type { CarriedCrate, PersonLook, PersonPlacement } from "../../api/figures";
import type { Vec3 } from "../../core/vec";
import { cratePose } from "../kit/arms";
import { readBuildField, readPersonKey } from "./model-key";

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
