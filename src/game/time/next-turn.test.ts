import { expect, it } from "vitest";
import { nextTurn, workUntil } from "./next-turn";

it("works for as long as an answer takes, and passes it on, a failure too", async () => {
  let pieces = 0;
  const answerAfter = async (turns: number) => {
    for (let turn = 0; turn < turns; turn++) await nextTurn();
    return pieces;
  };
  const atAnswer = await workUntil(answerAfter(20), () => ++pieces);
  expect(atAnswer).toBeGreaterThan(5);
  expect(pieces - atAnswer).toBeLessThan(3);

  // Without work left it only waits.
  await expect(workUntil(answerAfter(5), () => false)).resolves.toBe(pieces);
  const failing = answerAfter(5).then(() => Promise.reject(new Error("gone")));
  await expect(workUntil(failing, () => true)).rejects.toThrow("gone");
});
