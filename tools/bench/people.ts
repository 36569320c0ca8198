// People's meshes: what the worker spends on a crowd that changes its clothes, and what is left for the frame.

import type { PersonLook } from "../../src/api/figures";
import { span } from "../../src/core/math";
import { rollAppearance } from "../../src/models/people/appearance";
import { personModelKey } from "../../src/models/people/model-key";
import { dressForDay } from "../../src/models/people/outfit";
import { buildPersonFaceted } from "../../src/models/people/person";
import { Figures } from "../../src/town/figures/figures";
import { type Figure, timed } from "./figures";

const crowd = 40;

export function measure(): Figure[] {
  const looks = span(1, crowd).map((id) => rollAppearance(id * 7919 + 13, 3 + 2 * id));
  const keysOf = (low: boolean) =>
    looks.map((look) =>
      personModelKey(dressForDay(look, "autumn", true, 0.6, false, null, { rain: "u1" }), "stand", low),
    );
  const forms = [false, true].flatMap((low) => {
    const form = low ? "far" : "near";
    let triangles = 0;
    const ms = timed(() => {
      for (const key of keysOf(low)) triangles += buildPersonFaceted(key).count / 3;
    });
    return [
      { name: `forty people with umbrellas, ${form}: build (worker)`, value: ms, unit: "ms", budget: 5000 },
      { name: `one of them, ${form}: size`, value: triangles / crowd, unit: "tris" },
    ];
  });

  return [...forms, { name: "forty people drawn, steady frame", value: steadyFrame(looks), unit: "ms", budget: 2 }];
}

function steadyFrame(looks: readonly PersonLook[]): number {
  const ents = { ensure: (name: string) => name, drop() {}, add() {} };
  const figures = new Figures({ ents });
  const options = { season: "autumn", outdoors: true };
  const frame = () => {
    for (const look of looks) figures.drawPerson(ents, look, "stand", 0, 0, 0, 0, options);
    figures.update(1 / 60);
  };
  frame();
  figures.buildAll();
  const frames = 1000;
  const ms = timed(() => {
    for (let count = 0; count < frames; count++) frame();
  });
  return ms / frames;
}
