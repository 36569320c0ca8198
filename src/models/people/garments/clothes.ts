// Which garments a key's sleeve and letters come to, and the order in which they are put on.

import { ownValue } from "../../../core/json";
import type { ModelMesh } from "../../../core/model-mesh";
import { personColours } from "../../kit/palettes";
import { grey, white } from "../../kit/shading";
import { profileAt, type Station } from "../../kit/surfaces";
import type { ArmStyles } from "../body/arm";
import type { BodyFrame } from "../body/frame-tables";
import type { KeyedPerson } from "../model-key";
import type { StyleMaker, Transform } from "../styles";
import { slots, styleMaker } from "../styles";
import { addBrideSkirt } from "./bride-skirt";
import { addCoat, addFrock, addJacket, addTie } from "./coats";
import type { OuterGarment } from "./shirt";
import { addBelt, addClothedTorso, addShirtCollar, checkShirtPattern } from "./shirt";
import { torsoRing } from "./tailoring";
import { addKnitVest, addOveralls, addWaistcoat } from "./vests";
import { addApron, addLanyard, addShoulderBag } from "./worn-things";

/**
 * Overalls exclude both an outer garment and shorts, so code that draws them need not test for
 * those. A knit vest can still go with a jacket or with overalls.
 */
export interface Clothes {
  outer: OuterGarment;
  overalls: boolean;
  knitVest: boolean;
  check: boolean;
  shorts: boolean;
  bride: boolean;
}

/**
 * A sleeve that is not listed gives no garment here. The jacket is missing because it comes from
 * the letter "j".
 */
const garmentsOfSleeves: Readonly<Record<string, OuterGarment>> = { coat: "coat", frock: "frock", vest: "waistcoat" };

/**
 * A garment named by the sleeve wins over overalls, and overalls win over a jacket. With the
 * letters "oj", a "coat" sleeve gives only the coat, while a "long" one gives overalls and no
 * jacket.
 */
export function clothesOf({ sleeve, acc }: KeyedPerson, { fem, kid }: BodyFrame): Clothes {
  const ofSleeve = ownValue(garmentsOfSleeves, sleeve);
  const overalls = acc.includes("o") && !ofSleeve;
  return {
    outer: ofSleeve ?? (acc.includes("j") && !overalls ? "jacket" : "none"),
    overalls,
    knitVest: acc.includes("v") && !ofSleeve,
    check: acc.includes("f"),
    shorts: ((kid && sleeve === "short") || acc.includes("r")) && !overalls,
    bride: acc.includes("w") && fem && !kid,
  };
}

/** Such a garment must give way to the legs. */
export function hangsBelowHips(outer: OuterGarment): boolean {
  return outer === "coat" || outer === "frock" || outer === "jacket";
}

export function dressTorso(
  mesh: ModelMesh,
  frame: BodyFrame,
  person: KeyedPerson,
  X: Transform,
  seated: boolean,
): void {
  const { outer, overalls, knitVest, check, bride } = clothesOf(person, frame);
  const { fem, kid } = frame;
  const plain = styleMaker(X);
  // The check goes to whatever is painted in the shirt slot, garments included. A white shirt
  // under an outer garment uses the fixed slot and so stays plain.
  const style: StyleMaker = (colour, slot) => ({
    ...plain(colour, slot),
    pat: check && slot === slots.shirt ? checkShirtPattern : undefined,
  });
  // A winter coat hides these things, so their letters count for nothing under it.
  const shows = (letter: string) => person.acc.includes(letter) && outer !== "coat";
  const apron = shows("a") && !seated;

  addClothedTorso(mesh, frame, style, person.sleeve, outer, seated);
  if (!person.low && !fem && !kid && person.sleeve === "long" && outer === "none") addShirtCollar(mesh, frame, style);
  if (outer === "jacket") addJacket(mesh, frame, style);
  if (outer === "jacket" && !fem) addTie(mesh, frame, style);
  if (knitVest) addKnitVest(mesh, frame, style);
  if (shows("l") && !person.low) addLanyard(mesh, frame, style);
  if (shows("b") && !seated) addShoulderBag(mesh, frame, style);
  // A bride gets no belt because the band of her skirt runs there. Whatever lies over the belt
  // must be named in the last argument, so that it is drawn tight.
  if ((outer === "none" || outer === "waistcoat") && !overalls && !kid && !bride) {
    addBelt(mesh, frame, style, knitVest || outer === "waistcoat" || apron);
  }
  if (bride && !seated) {
    // The skirt's upper edge and its band share this height, so the band covers the edge.
    const top = frame.belt + 0.02;
    const band = torsoRing(frame, () => top, 0.06);
    const [y, halfWidth, halfDepth] = frame.body[2];
    // The seat is added to the depth because `body` holds the section without it, and the skirt
    // would otherwise be cut too shallow behind. The third station must exist.
    const hips: Station = [y, halfWidth, halfDepth + frame.seat];
    addBrideSkirt(mesh, { waist: profileAt(frame.body, frame.belt), hips, top, band }, style);
  }
  if (overalls) addOveralls(mesh, frame, style);
  if (outer === "coat") addCoat(mesh, frame, style, seated);
  if (outer === "frock") addFrock(mesh, frame, style, seated);
  if (outer === "waistcoat") addWaistcoat(mesh, frame, style);
  if (apron) addApron(mesh, frame, style);
}

/**
 * Under a waistcoat the sleeves are those of the white shirt. Otherwise they take the shirt slot,
 * which also colours the jacket, coat and frock.
 */
export function armStylesOf(person: KeyedPerson, frame: BodyFrame): ArmStyles {
  const { outer, check } = clothesOf(person, frame);
  const whiteShirt = { col: personColours.whiteShirt };
  const shirt = { col: white, slot: slots.shirt, pat: check && outer !== "jacket" ? checkShirtPattern : undefined };
  return {
    bare: person.sleeve === "short",
    cloth: outer === "waistcoat" ? whiteShirt : shirt,
    skin: { col: white, slot: slots.skin },
    cuff: outer === "none" || outer === "coat" ? { ...shirt, col: grey(0.84) } : whiteShirt,
  };
}
