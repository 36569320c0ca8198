/*
 * These tests drive a CookingGame by hand in hundredth-second frames and check its grades, remarks
 * and ending, along with the pose worked out from it. Presses are aimed at moments of the current
 * step, so expected values depend on the beat, the heating times and the pause after each step.
 * The finish callback is a mock, which shows when a result is handed on and how often.
 */
import { expect, test, vi } from "vitest";
import type { GameApi } from "../../../api/game";
import { stepSeconds } from "../../../core/items/cooking";
import { recipeById } from "../../../core/items/recipes";
import { cookedDishes } from "../../../core/items/registry";
import { kitchenModels } from "../../../models/kitchen/kitchen-models";
import { CookingGame } from "./cooking-game";
import { cookingPose } from "./cooking-pose";

function startDish(id: string) {
  const recipe = recipeById.get(id);
  if (!recipe) throw new Error(`No recipe "${id}".`);
  const finish = vi.fn();
  // Empty particles are enough because spots stays null here, and the game spawns vapour only once
  // spots is set.
  const game = { audio: { play() {} }, particles: {} } as unknown as GameApi;
  const cooking = new CookingGame(game, { x: 0, y: 0, z: 0, yaw: 0 }, recipe, [0.8, 0.5, 0.2], finish);
  const wait = (seconds: number) => {
    for (let frame = 0; frame < Math.round(seconds * 100); frame++) cooking.update(0.01);
  };
  /** Presses at each of these seconds of the step in hand, and sits out its pause. */
  const step = (...times: number[]) => {
    for (const time of times) {
      // Times count from the step's start, so only the difference from the time already spent is
      // waited.
      wait(time - cooking.t);
      cooking.press();
    }
    while (cooking.lock > 0) cooking.update(0.01);
  };
  return { cooking, finish, wait, step };
}

// Two graded steps give at most 4 points: 2 + 1 makes 0.75 and 2 + 0 makes 0.5, both "same", since
// "up" starts at 0.8.
test.each([
  [2, 2, "Just right"],
  [2.4, 1, "Good"],
  [1.2, 0, "A touch early"],
  [2.7, 0, "A touch late"],
])("taking food off the heat after %s s scores %s", (seconds, score, remark) => {
  const { cooking, step } = startDish("pan_fish");
  step(2.25);
  step(seconds);
  expect([cooking.scores, cooking.say, cooking.over]).toEqual([[2, score], remark, score === 2 ? "up" : "same"]);
});

test("a missed tap is counted from the step's start, not from the last tap", () => {
  const { cooking, wait, step } = startDish("tomato_soup");
  step(0.42, 1.1);
  wait(3.95);
  expect([cooking.line(), cooking.taps]).toEqual(["Chop the tomatoes", [2, 1]]);
  // The step's clock goes from 5.05 to 5.15 s and passes the limit, which adds a 0 and finishes
  // the step. The press then falls in the pause, so cuts stays 2.
  wait(0.1);
  cooking.press();
  expect([cooking.taps, cooking.scores, cooking.cuts]).toEqual([[2, 1, 0], [1], 2]);
});

test("a dish left in the oven burns whatever came before, and is handed on once", () => {
  const { cooking, finish, wait, step } = startDish("bread");
  step(0.42, 1.27);
  wait(3.6);
  expect(cooking.over).toBeNull();
  wait(1.6);
  // The burn came after 3.6 s, so at most 1.6 s of the result have passed and finish has not been
  // called yet.
  expect([cooking.over, cookingPose(cooking).door, finish.mock.calls]).toEqual(["burnt", 1.45, []]);
  wait(5);
  expect(finish.mock.calls).toEqual([["burnt"]]);
});

test("every dish can be made a prize, and shows each step's tool with food in it", () => {
  const shows = { board: "board", bowl: "bowl", pot: "soup", pan: "pan", oven: "dish" };
  for (const id of cookedDishes) {
    const { cooking, step } = startDish(id);
    while (!cooking.over) {
      const pose = cookingPose(cooking);
      expect(pose, id).toHaveProperty(shows[cooking.tool]);
      for (const food of [pose.pan, pose.dish]) if (food) expect(kitchenModels).toHaveProperty(food.model);
      const beats = [0.42, 1.27, 2.12].slice(0, cooking.tapCount);
      step(...(cooking.timing() ? beats : [0.68 * (stepSeconds[cooking.step] ?? 0)]));
    }
    expect(cooking.over, id).toBe("up");
  }
});
