import { expect, test } from "vitest";
import { boxInFrustum, Mat4 } from "./mat4";

function project(m: Mat4, [x, y, z]: number[]): number[] {
  const [clipX, clipY, clipZ, w] = [0, 1, 2, 3].map(
    (row) => m[row] * x + m[row + 4] * y + m[row + 8] * z + m[row + 12],
  );
  return [clipX / w, clipY / w, clipZ / w];
}

function near(values: Iterable<number>): unknown[] {
  return [...values].map((value) => expect.closeTo(value, 4));
}

test("a camera that looks along +x has +z on its right, and the inverse leads back", () => {
  const view = Mat4.lookAt(Mat4.create(), [1, 2, 3], [9, 2, 3], [0, 1, 0]);
  const matrix = Mat4.perspective(Mat4.create(), Math.PI / 2, 2, 1, 3);
  Mat4.mul(matrix, matrix, view);
  expect(project(matrix, [2, 3, 5])).toEqual(near([1, 1, -1]));
  expect(project(matrix, [4, 2, 3])).toEqual(near([0, 0, 1]));
  Mat4.invert(matrix, matrix);
  expect(project(matrix, [1, 1, -1])).toEqual(near([2, 3, 5]));
});

test("an orthographic box maps to the unit cube", () => {
  const matrix = Mat4.ortho(Mat4.create(), 1, 5, -2, 8, 3, 7);
  expect([...project(matrix, [1, -2, -3]), ...project(matrix, [5, 8, -7])]).toEqual(near([-1, -1, -1, 1, 1, 1]));
});

test("a matrix without an inverse leaves the output alone", () => {
  const out = Mat4.create();
  expect(Mat4.invert(out, new Float32Array(16))).toBeNull();
  expect(out).toEqual(Mat4.create());
});

test.each([
  ["reaches over the plane", [1, 0, 0, -0.5], true],
  ["touches it", [0, -1, 0, 0], true],
  ["lies behind it", [0, 0, 1, -1.01], false],
])("a box that %s", (_case, plane, visible) => {
  expect(boxInFrustum([[0, 1, 0, 9], plane], 0, 0, 0, 1, 1, 1)).toBe(visible);
});
