// @vitest-environment happy-dom
// @runs alone
// Two working days on the streets of towns of five years: one beside the central crossing, one where industry meets it.

import { expect, test } from "vitest";
import { daysPerYear, hoursPerDay, secondsPerGameHour } from "../../core/time";
import { roadNodePoint } from "../../core/valley/roads";
import { Street } from "../../town/street/street";
import { drawEntities } from "../draw/entities";
import { startPlaying, stopPlaying } from "../screens/title";
import { startTestGame } from "../test-game";
import { createWorld } from "../valley/create-world";
import { syncGrowth } from "../valley/growth";
import { playsLong } from "./test-watch";

const years = 5;
const frameSeconds = 0.1;
const longestStand = 60;

/** In the second one, more trucks than anywhere turn at the junction by the industry. */
test.runIf(playsLong)("no car stands in the street for more than a minute", { timeout: 2_400_000 }, async () => {
  const { game } = await startTestGame();
  const stood = new Set<string>();
  const drove = new Set<string>();
  for (const seed of [1, 271828]) {
    stopPlaying(game);
    await createWorld(game, seed, null, async () => {});
    startPlaying(game);
    const { sim, street, player, doors } = game;
    if (!(street instanceof Street)) throw new Error("The valley has no street.");
    sim.step(years * daysPerYear * hoursPerDay);
    syncGrowth(game, true);

    for (const junction of ["t_c_main", "ind_main"]) {
      const [x, z] = roadNodePoint(junction);
      player.spawnAt(x + 5, z + 5);
      for (let left = hoursPerDay * secondsPerGameHour; left > 0; left -= frameSeconds) {
        sim.step(frameSeconds / secondsPerGameHour);
        drawEntities(game, frameSeconds);
        doors.update(frameSeconds, null, game.peopleDrawn);
        for (const [id, { held, idle, s, M }] of street.veh) {
          if (held || s > M.len - 1) continue;
          drove.add(id);
          if (idle > longestStand) stood.add(`${id} on day ${sim.time.day} of valley ${seed}`);
        }
      }
    }
  }
  expect([...stood]).toEqual([]);
  expect(drove.size).toBeGreaterThan(50);
});
