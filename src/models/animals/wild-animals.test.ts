/*
 * Builds the animal models by name and checks the vertex data that animation and tinting depend
 * on. `verticesOf` unpacks a model's flat arrays into one record per vertex, and the tests filter
 * those by part, place or colour. Most then compare the set of values found with the one expected,
 * so a single stray vertex fails the test. The last ones check how antlers fit and that prints
 * cast no shadow.
 */
import { expect, it } from "vitest";
import { listOf } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { bigGameModels } from "./big-game";
import { smallAnimalModels } from "./small-animals";

const models = { ...bigGameModels, ...smallAnimalModels };

/**
 * Positions and colours take three numbers a vertex and `part` takes four, the part first and the
 * swing last. Vertex 2 thus reads x at 6, its part at 8 and its swing at 11. A model without slots
 * counts as slot 0.
 */
function verticesOf(name: string) {
  const { p, c, s, part } = models[name]();
  return listOf(p.length / 3, (at) => ({
    x: p[3 * at],
    y: p[3 * at + 1],
    z: p[3 * at + 2],
    red: c[3 * at],
    blue: c[3 * at + 2],
    slot: s?.[at] ?? 0,
    part: part[4 * at],
    swing: part[4 * at + 3],
  }));
}

// The swing of the front leg on -x, the front leg on +x, and the hind legs likewise.
it.each([
  ["deer", [1, -1, -1, 1]],
  ["bear", [1, -1, -1, 1]],
  ["gator", [1, -1, -1, 1]],
  ["hatchling", [1, -1, -1, 1]],
  ["turkey", [1, -1]],
  ["rabbit", [-1, -1, 1, 1]],
  ["turtle", [1, 1, -1, -1]],
])("gives the %s its gait", (name, swings) => {
  const legs = verticesOf(name).filter(({ part }) => part >= modelParts.firstLimb && part <= modelParts.fourthLimb);
  // Counting the limbs first matters, because `every` would pass on an empty list. Parts number
  // the limbs from 1, hence the `part - 1` below.
  expect(new Set(legs.map(({ part }) => part)).size).toBe(swings.length);
  expect(legs.every(({ part, swing }) => swing === swings[part - 1])).toBe(true);
});

// A piece that is left out stays behind in the air when the head moves.
it.each([
  ["stag", 0.57, modelParts.grazingNeck],
  ["goat", 0.62, modelParts.grazingNeck],
  ["bear", 0.62, modelParts.grazingNeck],
  ["cougar", 0.65, modelParts.grazingNeck],
  ["rabbit", 0.17, modelParts.bobbingHead],
  ["turkey", 0.285, modelParts.bobbingHead],
  ["gator", 0.71, modelParts.bobbingHead],
  ["beaver", 0.2, modelParts.bobbingHead],
  ["turtle", 0.42, modelParts.bobbingHead],
])("moves all of the %s that is ahead of z = %f with its head", (name, ahead, headPart) => {
  const head = verticesOf(name).filter(({ z }) => z > ahead);
  // If nothing lay ahead of the line the set would be empty and the test would fail, so a wrong
  // distance can't pass unseen.
  expect(new Set(head.map(({ part }) => part))).toEqual(new Set([headPart]));
});

it.each(["bird", "gull", "butterfly", "bee", "dragonfly"])("raises both wings of the %s together", (name) => {
  const wings = verticesOf(name).filter(({ part }) => part === modelParts.wing);
  // Opposite signs on opposite sides lift both wings at once. A wing vertex at x = 0 would add a
  // third entry and fail.
  expect(new Set(wings.map(({ x, swing }) => `${Math.sign(x)} ${swing}`))).toEqual(new Set(["-1 -1", "1 1"]));
});

it.each(["deer", "deer_down"])("tints the browns of the %s for winter, and not its whites", (name) => {
  const vertices = verticesOf(name);
  const slotsOf = (chosen: typeof vertices) => new Set(chosen.map(({ slot }) => slot));
  // Strong blue picks out the whites, and blue below half of red the browns. Colours between the
  // two are not checked.
  expect(slotsOf(vertices.filter(({ blue }) => blue > 0.62))).toEqual(new Set([0]));
  expect(slotsOf(vertices.filter(({ red, blue }) => red > 0.1 && blue < red / 2))).toEqual(new Set([1]));
});

it("grows an odd point on the -x side, and sets a lying rack on the lying stag's head", () => {
  const across = verticesOf("rack3").map(({ x }) => x);
  expect(Math.min(...across)).toBeLessThan(-0.2);
  expect(Math.max(...across)).toBeLessThan(0.1);

  // The rack's lowest vertex stands for its root, which must lie within 0.05 of some vertex of the
  // stag.
  const [root] = verticesOf("rack8_down").sort((a, b) => a.y - b.y);
  const gaps = verticesOf("stag_down").map(({ x, y, z }) => Math.hypot(x - root.x, y - root.y, z - root.z));
  expect(Math.min(...gaps)).toBeLessThan(0.05);
});

it("lets no print cast a shadow", () => {
  expect([models.tracks().noShadow, models.pawprints().noShadow]).toEqual([true, true]);
});
