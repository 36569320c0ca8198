import { expect, test } from "vitest";
import type { CompassMark } from "../../api/hud";
import type { CivicApi } from "../../api/quests";
import { lotDefs } from "../../core/valley/lots";
import { createSim } from "../../sim/assembly/create-sim";
import { buildCompass } from "./compass";

test("a shop is on the compass while it is open, and an unchanged compass is the same list", () => {
  const civic: Pick<CivicApi, "quest"> = { quest: null };
  const game = { sim: createSim({ seed: 1 }), civic, compassMarks: [] as readonly CompassMark[], _compassKey: "" };
  const rebuild = () => {
    game.compassMarks = buildCompass(game);
    return game.compassMarks;
  };
  const before = rebuild();
  const [{ id, door }] = lotDefs;
  const lot = Object.assign(game.sim.lots[id], { status: "built", use: "bakery", name: "Crumbs" });
  const open = rebuild();
  expect(new Set(open)).toEqual(new Set([...before, { name: "Crumbs", x: door[0], z: door[1], icon: "🥖" }]));
  expect(rebuild()).toBe(open);
  Object.assign(lot, { status: "closed" });
  expect(rebuild()).toEqual(before);

  for (const x of [10, 20]) {
    Object.assign(civic, { quest: { mark: { name: "Your first crop", x, z: 5 } } });
    expect(rebuild().at(-1)).toMatchObject({ name: "Your first crop", x });
  }
});
