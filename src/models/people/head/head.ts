// A whole head, of every build but the wren.

import type { ModelMesh } from "../../../core/model-mesh";
import { white } from "../../kit/shading";
import { headOf } from "../body/frame";
import type { BodyFrame } from "../body/frame-tables";
import type { KeyedPerson } from "../model-key";
import type { StyleMaker } from "../styles";
import { slots } from "../styles";
import { addFace } from "./face";
import { faceParams } from "./face-shape";
import { addHairStyle } from "./hair-styles";
import { addFaceBeard, addGlasses, addVeil } from "./headwear";

export function addHead(mesh: ModelMesh, frame: BodyFrame, person: KeyedPerson, style: StyleMaker): void {
  const head = headOf(frame);
  const face = faceParams(frame, person.face);
  // Set before the record is handed to `addFace`, which draws the face from it.
  face.asleep = person.pose === "lie";
  addFace(mesh, head, face, style);
  // `beard` is true for a moustache alone as well, and `stache` then tells `addFaceBeard` to leave
  // out the rest.
  if (person.beard) addFaceBeard(mesh, head, face, style(white, slots.hair), person.stache);
  if (person.acc.includes("g")) addGlasses(mesh, head, face, style);
  addHairStyle(mesh, head, person.hair, style);
  // The veil needs the hair's name to leave room for hair that hangs. Here the letter counts only
  // for a grown woman, a test that `addPlainHead` does not make.
  if (person.acc.includes("w") && frame.fem && !frame.kid) addVeil(mesh, head, person.hair, style);
}
