import { expect, test } from "vitest";
import type { Seat } from "../../api/spots";
import type { MeshData } from "../../core/model-mesh";
import { listOf } from "../kit/outlines";
import { modelRegistries } from "../registries";
import { rollAppearance } from "./appearance";
import { personModelKey } from "./model-key";
import { dressForDay } from "./outfit";
import { buildPersonFaceted } from "./person";
import { restHeight, seatAdvance, seatLetters } from "./placement";
import { slots } from "./styles";

const furniture: [string, Seat["kind"]][] = [
  ["armchair", "sofa"],
  ["chair", "chair"],
  ["bench", "bench"],
];
/** A pupil, a man and a woman. */
const looks = [rollAppearance(5, 7), rollAppearance(12, 41, { fem: false }), rollAppearance(7, 34, { fem: true })];

function modelOf(name: string): MeshData {
  const build = modelRegistries.map((table) => table[name]).find(Boolean);
  if (!build) throw new Error(`There is no ${name}.`);
  return build();
}

function points({ p }: MeshData, wanted: (vertex: number) => boolean = () => true) {
  return listOf(p.length / 3, (vertex) => vertex)
    .filter(wanted)
    .map((vertex) => ({ x: p[3 * vertex], y: p[3 * vertex + 1], z: p[3 * vertex + 2] }));
}

test.each(furniture)(
  "on the %s everybody's shins hang before the seat, and no shoe sinks into the floor",
  (name, seat) => {
    const upholstery = points(modelOf(name)).filter(({ x, y }) => Math.abs(x) < 0.3 && y > 0.3 && y < 0.5);
    const edge = Math.max(...upholstery.map(({ z }) => z));
    for (const look of looks) {
      const day = dressForDay(look, "spring", false);
      day.acc += seatLetters(look, seat);
      const mesh = buildPersonFaceted(personModelKey(day, "sit"));
      const placed = ({ y, z }: { y: number; z: number }) => ({
        y: restHeight(look, "sit", seat) + y * look.scale,
        z: seatAdvance(look, seat) + z * look.scale,
      });
      const soles = Math.min(...points(mesh).map((point) => placed(point).y));
      const legs = points(mesh, (vertex) => mesh.s?.[vertex] === slots.trousers).map(placed);
      const shins = Math.min(...legs.filter(({ y }) => y < 0.4).map(({ z }) => z));
      const label = `${look.build} on the ${name}`;
      expect(soles, label).toBeGreaterThan(-0.025);
      expect(shins, label).toBeGreaterThan(edge - 0.06);
    }
  },
);

test.each([
  { bed: "a large bed", seat: "bed", blanket: 0.515, footboard: 1.39, ages: [2, 7, 12, 16, 40] },
  { bed: "a child's bed", seat: "kidbed", blanket: 0.41, footboard: 1.06, ages: [2, 7, 12] },
  { bed: "the bed of a child who has grown up", seat: "kidbed", blanket: 0.515, footboard: 1.39, ages: [13, 20] },
] as const)("in $bed a sleeper of any size lies on the blanket, before the footboard", (place) => {
  for (const age of place.ages) {
    const look = { ...rollAppearance(5, age), scale: age < 13 ? 0.75 + age / 50 : 1.05 };
    const mesh = points(buildPersonFaceted(personModelKey(dressForDay(look, "spring", false), "lie")));
    const lowest = Math.min(...mesh.map(({ y }) => restHeight(look, "lie", place.seat) + y * look.scale));
    expect(Math.abs(lowest - place.blanket), `at ${age}`).toBeLessThan(0.05);
    expect(Math.max(...mesh.map(({ z }) => z * look.scale)), `at ${age}`).toBeLessThan(place.footboard);
  }
});
