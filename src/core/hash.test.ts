// @runs unbundled
import { expect, test } from "vitest";
import * as hash from "./hash";

// The third salt's product passes 2 ** 53, so it is rounded before the wrap; `Math.imul` would
// give other bits there.
test.each([
  ["cellHash", hash.cellHash(1, 2, 3), 0.17316335253417492],
  ["cellHash, rounding a large salt", hash.cellHash(5, 7, 2147483647), 0.3081455626524985],
  ["fnv1a", hash.fnv1a("lot1"), 488867579],
  ["propLookHash", hash.propLookHash(1, 2, 3), 2654381014],
])("%s keeps its known value", (_name, actual, known) => {
  expect(actual).toBe(known);
});
