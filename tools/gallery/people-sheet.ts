// The gallery's people among the things that they meet: `npm run gallery -- together` shows them seated, asleep and in
// stride as the town places them, with the furniture at its own height and a floor under their shoes.

import type { PersonLook, Sleeve } from "../../src/api/figures";
import type { Seat } from "../../src/api/spots";
import { ModelMesh } from "../../src/core/model-mesh";
import { rollAppearance } from "../../src/models/people/appearance";
import { personModelKey } from "../../src/models/people/model-key";
import { dressForDay } from "../../src/models/people/outfit";
import { buildPersonFaceted } from "../../src/models/people/person";
import { restHeight, seatAdvance, seatLetters } from "../../src/models/people/placement";
import { show } from "./page";
import type { Exhibit, Piece } from "./sheet";

const woman = rollAppearance(7, 34, { fem: true, hair: "long" });
const man = rollAppearance(12, 41, { fem: false, build: "avg" });
const girl = rollAppearance(5, 7, { fem: true, hair: "long" });
const boy = rollAppearance(6, 3, { fem: false });
const white = [0.9, 0.88, 0.84] as const;
const blanket = [0.2, 0.32, 0.45] as const;

/** A thin slab whose top is the floor. */
const floor = new ModelMesh();
floor.box(-0.7, -0.02, -0.7, 0.7, 0, 0.9, [0.35, 0.33, 0.3]);

Object.assign(window, { showTogether });

function showTogether(): void {
  show("together", [...seated(), ...asleep(), ...striding()], { columns: 4, yaws: [-0.5, Math.PI / 2] });
}

function seated(): Exhibit[] {
  const furniture: [string, Seat["kind"]][] = [
    ["armchair", "sofa"],
    ["bench", "bench"],
    ["chair", "chair"],
  ];
  return furniture.flatMap(([model, seat]) =>
    [woman, man, girl, boy].map((look) => ({
      label: `${model}, ${Math.round(look.scale * 100)} %`,
      pieces: [{ model: floor }, { model }, person(look, "sit", { seat })],
    })),
  );
}

function asleep(): Exhibit[] {
  return [woman, man, girl, boy].map((look) => ({
    label: "bed",
    pieces: [{ model: "bed2" }, person(look, "lie")],
    focus: { at: [0, 0.6, 0.15], metres: 1.1 },
  }));
}

function striding(): Exhibit[] {
  const winter = [woman, man, girl].map((look) => person(look, "stand", { sleeve: "coat", stride: 1 }));
  const bride = {
    ...person(woman, "stand", { acc: "w", stride: 1 }),
    tints: [white, white, woman.hairCol, woman.skin],
  };
  const couple = [person(man, "stand", { acc: "j", stride: 1 }), bride];
  return [...winter, ...couple].map((piece) => ({ label: "in stride", pieces: [{ model: floor }, piece] }));
}

interface Bearing {
  seat?: Seat["kind"];
  sleeve?: Sleeve;
  acc?: string;
  /** 1 with the legs at their widest. */
  stride?: number;
}

function person(look: PersonLook, pose: string, { seat, sleeve, acc = "", stride = 0 }: Bearing = {}): Piece {
  const day = dressForDay(look, "spring", false);
  day.sleeve = sleeve ?? day.sleeve;
  day.acc += acc + seatLetters(look, seat);
  return {
    model: buildPersonFaceted(personModelKey(day, pose)),
    at: [0, restHeight(look, pose, seat), seatAdvance(look, seat)],
    scale: look.scale,
    phase: Math.PI / 2,
    amount: stride,
    tints: [pose === "lie" ? blanket : sleeve ? look.coat : look.shirt, look.pants, look.hairCol, look.skin],
  };
}
