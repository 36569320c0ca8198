// The one function that runs every frame. Its order is behaviour: the town's clock, the camera, the objects, the
// recurring jobs, the light and weather, the picture, the sound, and last the HUD.

import { clamp } from "../../core/math";
import { errorText } from "../../core/text";
import { secondsPerGameHour } from "../../core/time";
import { frameEnvironment } from "../../engine/sky/environment";
import { openWindowKind } from "../../ui/hud/modals";
import { noticeCollapse, updateHealth } from "../actions/health";
import { passHours } from "../actions/pass-hours";
import { drawEntities } from "../draw/entities";
import { aimRenderer, renderView } from "../draw/view";
import { pageFlags } from "../page-flags";
import { resize } from "../settings/apply-settings";
import { tuneGraphics } from "../settings/tuning";
import type { GameContext } from "../state";
import { adaptResolution, paceFrame } from "../time/pacing";
import { profiler } from "../time/profiler";
import { resetFrameTiming, resetQualitySamples } from "../time/timing";
import { buildAhead } from "./build-ahead";
import { moveCamera } from "./camera";
import { halt } from "./halt";
import { hudState } from "./hud-state";
import { runTimedJobs } from "./jobs";
import { updatePointers } from "./pointers";
import { rehearsePlay } from "./rehearsal";
import { updateSound } from "./sound";

/** However long the page stalled, the game moves on by no more than this. */
const longestFrameSeconds = 0.1;
const windScratch: [number, number] = [0, 0];

export function startLoop(game: GameContext): void {
  const onTimer = (time: number) => {
    if (pageFlags.frames !== null && game.frameCount >= pageFlags.frames) {
      game.lastTime = time;
      return;
    }
    requestAnimationFrame(onTimer);
    loopOrHalt(game, time, true);
  };
  requestAnimationFrame(onTimer);
}

export function loopOrHalt(game: GameContext, time: number, fromTimer: boolean): void {
  try {
    loop(game, time, fromTimer);
  } catch (error) {
    console.error(error);
    halt(game, `Something went wrong: ${errorText(error)}`);
  }
}

/** `time` in milliseconds. Only calls from the display's timer are paced and judged. */
export function loop(game: GameContext, time: number, fromTimer: boolean): void {
  if (!game.hasValley || game.halted || isFrozen(game)) {
    game.lastTime = time;
    resetFrameTiming(game);
    return;
  }
  let sample = 0;
  if (fromTimer) {
    const pace = paceFrame(game.framePacing, time, game.settings.fpsCap);
    if (pace.reset) resetQualitySamples(game);
    if (!pace.render) return;
    sample = document.hidden ? 0 : pace.seconds;
  } else {
    resetFrameTiming(game);
  }
  const dt = clamp((time - game.lastTime) / 1000, 0, longestFrameSeconds);
  game.lastTime = time;

  const { scene } = game._sceneTools;
  game.realT = scene ? scene.realTime : game.realT + dt;
  if (scene) game.timeScale = 0;
  runFrame(game, scene ? 0 : dt, scene ? 0 : sample);
}

/** Under a window, or before play has its controls, nothing moves and the last picture stays. Cooking goes on. */
function isFrozen(game: GameContext): boolean {
  if (!game._lastRender) return false;
  if (game.mode === "paused") return openWindowKind(game.hud) !== "cooking";
  return game.mode === "farmer" && !game.controlsActive;
}

/** `sample` is the real time since the last picture where that may be judged, and otherwise 0. */
function runFrame(game: GameContext, dt: number, sample: number): void {
  const { renderer, world, view } = game;
  const begun = performance.now();
  profiler.begin();
  advanceClock(game, dt);
  profiler.mark("town");

  game.doors.update(dt);
  moveCamera(game, dt);
  updateObjects(game, dt);
  noticeCollapse(game);
  profiler.mark("objects");
  renderer.updateDirty(world);
  profiler.mark("meshes");
  runTimedJobs(game, dt);
  profiler.mark("jobs");

  updateEnvironment(game, dt);
  updateParticles(game, dt);
  profiler.mark("weather");
  aimRenderer(game);
  buildAhead(game, begun);
  drawEntities(game, dt);
  game.underfoot.update(dt, view.eye);
  profiler.mark("models");
  updateSound(game, dt);
  updatePointers(game, dt);
  adaptQuality(game, sample);
  profiler.mark("aim");

  dropUnwanted(game);
  updateLights(game, dt);
  profiler.mark("light");
  game._lastRender = view;
  renderView(game, view);
  if (pageFlags.prof) renderer.gl.finish();
  profiler.mark("render");

  updateOverlays(game, dt);
  profiler.mark("hud");
  profiler.end();
  countFrame(game);
}

function advanceClock(game: GameContext, dt: number): void {
  if (game.mode === "title") return rehearsePlay(game);
  game.rehearsal = null;
  if (!game.running || game.sleeping || game.player.dead) return;
  const hours = (dt / secondsPerGameHour) * game.timeScale * game.civic.timeFactor(dt);
  const until = performance.now() + game.townMsPerFrame;
  passHours(game, hours, () => performance.now() >= until);
  updateHealth(game, hours, dt);
  game.winter.update(hours, dt);
}

/** Behind the title only the lake and the cows are alive. */
function updateObjects(game: GameContext, dt: number): void {
  const inPlay = game.mode !== "title";
  game.nutrition.update(dt);
  game.farm.updateCows(dt * Math.min(game.timeScale, 4));
  if (inPlay) {
    game.wildlife.update(dt);
    game.ambience.update(dt);
  }
  game.lakelife.update(dt);
  if (!inPlay) return;
  game.fishing.update(dt);
  game.hunting.update(dt);
  game.starter.update(dt);
  game.onboarding.update(dt);
  game.connections.update(dt);
  game.civic.update(dt);
  game.flora.update();
}

function updateEnvironment(game: GameContext, dt: number): void {
  const { env, sim, world, player } = game;
  const staged = game._sceneTools.renderSim;
  frameEnvironment(staged ?? sim, game.view.eye, game.realT, env);
  if (!staged) {
    game.storm.update(dt);
    game.storm.apply(env);
  }
  env.playerAir = sim.sampleAir(
    clamp(player.pos[0], 0, world.W - 1),
    clamp(player.pos[2], 0, world.D - 1),
    env.playerAir,
  );
}

function updateParticles(game: GameContext, dt: number): void {
  const { env, mode } = game;
  const { wind } = (game._sceneTools.renderSim ?? game.sim).weather;
  windScratch[0] = wind.x;
  windScratch[1] = wind.z;
  const rain = mode === "god" ? 0 : env.air.rain;
  const aqi = mode === "farmer" ? env.air.aqi : 0;
  game.particles.update(dt, game.emitters, windScratch, game.view.eye, env, rain, aqi, game.timeScale);
}

function adaptQuality(game: GameContext, sample: number): void {
  const presetChanged = tuneGraphics(game, sample);
  const { dynamicRes, fpsCap } = game.settings;
  if (presetChanged || sample <= 0 || !dynamicRes || !game.running) return;
  if (adaptResolution(game.dyn, sample, fpsCap)) resize(game);
}

function dropUnwanted({ renderer, particles, ents }: GameContext): void {
  if (pageFlags.nofar) renderer.setFarMesh(null);
  if (pageFlags.nopart) particles.clear();
  if (pageFlags.noents) ents.begin();
}

function updateLights({ lights, env, view, renderer }: GameContext, dt: number): void {
  lights.update(dt);
  lights.adapt(env, view.eye, dt);
  lights.pickSpots(view.eye);
  lights.bind(renderer, env);
}

function updateOverlays(game: GameContext, dt: number): void {
  if (game.playing) game.hud.update(hudState(game), dt);
  if (game.god.active) game.god.frame(dt, game.renderer.viewProj, innerWidth, innerHeight);
  game.greet.frame(dt, game.renderer);
}

function countFrame(game: GameContext): void {
  game.frameCount++;
  if (game.frameCount === pageFlags.frames) window.__shot = game.canvas.toDataURL("image/png");
  if (game.frameCount === (pageFlags.frames ?? 4)) window.__frameDone = true;
}
