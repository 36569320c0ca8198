// The farm's work of each whole game hour: done exactly once, however many hours a frame or a night's sleep spans.
import type { GameContext } from "../state";

const morningHour = 6;

/** Catches up with the town's clock. The town calls this from inside its step, as each hour strikes. */
export function runFarmHours(game: GameContext): void {
  while (Math.floor(game.sim.time.totalHours) > game.lastHour) runFarmHour(game, ++game.lastHour % 24);
}

function runFarmHour(game: GameContext, hour: number): void {
  const { farm, sim, hud, player } = game;
  const { diedCrops, deadCows } = farm.hourly(sim, hour);
  farm.fieldColliders = player.colliders;
  const report = farm.handWork(hour, sim.crew(), sim, game.lastHour);
  if (report) hud.message(report, 4);

  game.wildlife.hourly(hour);
  game.forage.hourly(hour);
  game.winter.hourly(hour);

  const crops = diedCrops > 1 ? "crops" : "crop";
  if (diedCrops > 0) hud.message(`${diedCrops} ${crops} died (drought, heat, frost or smog).`, 4);
  for (const { name } of deadCows) {
    const body = "Hunger or bad air took its toll on the herd.";
    hud.toast({ category: "farm", headline: `${name} the cow died`, body, severity: 1 });
  }

  const aqi = farm.mask.owned ? sim.sampleAir(player.pos[0], player.pos[2]).aqi : 0;
  if (aqi > 50) farm.mask.filter = Math.max(0, farm.mask.filter - aqi / 150);
  if (hour === morningHour) game.morningSaveDue = true;
}
