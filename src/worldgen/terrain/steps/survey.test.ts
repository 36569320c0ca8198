import { expect, it } from "vitest";
import { joinShares, surveyColumns, surveyShare } from "./survey";

// Three do not divide the rows evenly.
it("gives the same bytes in three shares as in one go", () => {
  const joined = joinShares([0, 1, 2].map((share) => surveyShare({ seed: 7, share, shares: 3 })));
  const whole = Object.values(surveyColumns(7));
  const equal = Object.values(joined).map((field, i) => Buffer.from(field.buffer).equals(Buffer.from(whole[i].buffer)));
  expect(equal).not.toContain(false);
});
