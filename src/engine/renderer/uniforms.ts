// Copies the frame's environment into the program in use. WebGL ignores a uniform that the program lacks, so every
// program can share the same calls.
import type { FrameEnv } from "../../api/frame-env";
import type { CompiledProgram } from "../../api/renderer";
import { type BlockDef, type BlockName, blockDefs, blockIds } from "../../core/blocks/registry";
import { clamp } from "../../core/math";
import type { FrameState } from "./frame-state";

const block = (name: BlockName): BlockDef => blockDefs[blockIds[name]];

// The atlas layers that the shaders treat in ways of their own.
const groundTiles = [block("grass").tTop, block("coarse_dirt").tTop, block("dirt").tTop, 0];
const farmTiles = [block("farmland_dry").tTop, block("farmland_wet").tTop];
/**
 * Only positions reach the program, not names, so the order within these lists matters, and each
 * needs exactly as many entries as its uniform has components.
 */
const roadTiles = [block("asphalt").tTop, block("road_line").tTop, block("sidewalk").tTop, block("cobble").tTop];
const snowTiles = [block("ice").tTop, block("pine_leaves").tSide];
const seasonTiles = [0, block("birch_leaves").tCard, block("leaves").tCard, block("pine_log").tSide];

/** At this wind speed, in m/s, the water's swell is at its highest. */
const fullSwellWind = 8;

/**
 * The program must already be in use, because uniform calls write to the current one. The five
 * parts set separate uniforms, so their order is free.
 */
export function setAtmos(renderer: FrameState, program: CompiledProgram, env: FrameEnv): void {
  setDaylight(renderer, program, env);
  setWeather(renderer, program, env);
  setLocalLight(renderer, program, env);
  setWind(renderer, program, env);
  setNightSky(renderer, program, env);
}

/** Reduced motion damps the flutter and the lean, but not the gusts. */
export function setWind({ gl, swayAmount }: FrameState, { u }: CompiledProgram, env: FrameEnv): void {
  const { windFx } = env;
  // Clamped so that a larger swayAmount cannot exaggerate the motion; 0 stills the first two
  // components entirely.
  const sway = clamp(swayAmount, 0, 1);
  gl.uniform2fv(u.uWind, env.wind);
  gl.uniform1f(u.uSwayT, env.swayT);
  gl.uniform2fv(u.uGustOff, env.gustOff);
  // With windFx [0.4, 0.2, 3, 5] and a sway of 0.5, the program gets [0.2, 0.1, 3, 5].
  gl.uniform4f(u.uWindFx, windFx[0] * sway, windFx[1] * sway, windFx[2], windFx[3]);
  gl.uniform4fv(u.uDrift, env.drift);
}

/**
 * Adds to the shared chunk uniforms what only the land needs: the atlas, its lookup maps, the
 * special tiles and the seasonal tints. It already covers setAtmos, so callers need not call that
 * too.
 */
export function bindTerrainUniforms(
  renderer: FrameState,
  program: CompiledProgram,
  env: FrameEnv,
  shadowOn: boolean,
): void {
  const { gl, textures } = renderer;
  const { u } = program;
  bindChunkUniforms(renderer, program, env, shadowOn);
  textures.bind(program, "uAtlas");
  // This leaves a sampler object on the natural atlas's unit, even if the program lacks that
  // uniform. Call releaseNaturalAtlasSampler once the terrain is drawn, or its filtering will
  // apply to whatever is bound there next.
  textures.bindNaturalAtlas(program);
  textures.bind(program, "uTileInfo");
  textures.bind(program, "uSoilMap");
  textures.bind(program, "uInStyle");
  gl.uniform4iv(u.uGroundTiles, groundTiles);
  gl.uniform2iv(u.uFarmTiles, farmTiles);
  gl.uniform4iv(u.uRoadTiles, roadTiles);
  gl.uniform2iv(u.uSnowTiles, snowTiles);
  gl.uniform4fv(u.uRink, renderer.rink);
  gl.uniform3fv(u.uGrassTint, env.grassTint);
  gl.uniform3fv(u.uGrassDry, env.grassDry);
  gl.uniform3fv(u.uLeafTint, env.leafTint);
  // Terrain sends 1 where water sends 0. A program keeps its uniforms between draws, so both set
  // the value outright.
  gl.uniform1f(u.uWaveAmp, 1);
  gl.uniform4fv(u.uHighlight, renderer.highlight);
}

export function bindWaterUniforms(
  renderer: FrameState,
  program: CompiledProgram,
  env: FrameEnv,
  shadowOn: boolean,
): void {
  const { gl } = renderer;
  const { u } = program;
  const windSpeed = Math.sqrt(env.wind[0] ** 2 + env.wind[1] ** 2);
  bindChunkUniforms(renderer, program, env, shadowOn);
  gl.uniform3fv(u.uWaterTint, env.waterTint);
  gl.uniform1f(u.uWaveAmp, 0);
  // Runs from 0.6 in a calm to 1.4 at fullSwellWind and above. A wind of [3, 4] has speed 5, which
  // gives 0.6 + 0.8 * 0.625 = 1.1.
  gl.uniform1f(u.uSwell, 0.6 + 0.8 * Math.min(1, windSpeed / fullSwellWind));
  // Optional, and called last, when the program already has its shared uniforms.
  renderer.lakeRipples?.(gl, program);
}

/** The faces of a chunk that each of the terrain's two programs draws. */
export const drawnFaces = { openLand: 1, buildings: 2 } as const;

/** What terrain and water have in common. */
function bindChunkUniforms(renderer: FrameState, program: CompiledProgram, env: FrameEnv, shadowOn: boolean): void {
  const { gl, textures } = renderer;
  const { u } = program;
  // The matrices go up untransposed, so they must be stored column by column.
  gl.uniformMatrix4fv(u.uViewProj, false, renderer.viewProj);
  gl.uniformMatrix4fv(u.uShadowMat, false, renderer.shadowMat);
  setAtmos(renderer, program, env);
  // Bound even when shadowOn is false. A sampler never set stays at unit 0, where the atlas is an
  // array texture, and WebGL refuses to draw when samplers of different types share a unit.
  textures.bind(program, "uShadow");
  textures.bind(program, "uOverlay");
  textures.bind(program, "uLightMask");
  textures.bind(program, "uGround");
  textures.bind(program, "uSurface");
  gl.uniform1f(u.uShadowOn, shadowOn ? 1 : 0);
  gl.uniform1f(u.uOverlayOn, renderer.overlayOn);
  gl.uniform1f(u.uGlow, env.glow);
}

function setDaylight({ gl, eye }: FrameState, { u }: CompiledProgram, env: FrameEnv): void {
  gl.uniform3fv(u.uSunDir, env.sunDir);
  gl.uniform3fv(u.uLightDir, env.lightDir);
  gl.uniform3fv(u.uLightColor, env.lightColor);
  gl.uniform3fv(u.uSunColor, env.sunColor);
  gl.uniform3fv(u.uAmbSky, env.ambSky);
  gl.uniform3fv(u.uAmbGround, env.ambGround);
  gl.uniform1f(u.uNight, env.night);
  gl.uniform1f(u.uTime, env.time);
  gl.uniform1f(u.uExposure, env.exposure);
  gl.uniform4fv(u.uGrade, env.grade);
  // The eye comes from the renderer's state, unlike the rest, which the environment supplies.
  gl.uniform3fv(u.uCamPos, eye);
}

function setWeather(renderer: FrameState, program: CompiledProgram, env: FrameEnv): void {
  const { gl } = renderer;
  const { u } = program;
  gl.uniform3fv(u.uHazeColor, env.hazeColor);
  gl.uniform1f(u.uHaze, env.haze);
  gl.uniform1f(u.uOvercast, env.overcast);
  gl.uniform1f(u.uFogDensity, env.fogDensity);
  gl.uniform1f(u.uWet, env.wet);
  gl.uniform1f(u.uFlash, env.flash);
  gl.uniform1f(u.uSnow, env.snow);
  gl.uniform1f(u.uSnowDepth, env.snowDepth);
  // With rainRings off the program is told that no rain falls, while wetness and the other weather
  // values stay as they are.
  gl.uniform1f(u.uRainNow, renderer.rainRings ? env.rainNow : 0);
  gl.uniform1f(u.uCloudCover, env.cloudCover);
  gl.uniform1f(u.uCloudShadows, renderer.cloudShadows ? 1 : 0);
  // Bound whether or not cloudShadows is on; the flag above is what tells the program.
  renderer.textures.bind(program, "uCloudMap");
  gl.uniform4fv(u.uLeafSeason, env.leafSeason);
  gl.uniform4fv(u.uForest, env.forest);
  gl.uniform4iv(u.uSeasonTiles, seasonTiles);
  gl.uniform4fv(u.uWaterFx, env.waterFx);
  gl.uniform1f(u.uFxDetail, renderer.weatherDetail);
}

/** Lamps, fires and headlights. */
function setLocalLight({ gl, textures, light }: FrameState, program: CompiledProgram, env: FrameEnv): void {
  const { u } = program;
  // The same value that bindChunkUniforms sends as uGlow, here for programs that get only
  // setAtmos.
  gl.uniform1f(u.uNightGlow, env.glow);
  textures.bindLightVolume(program, light?.tex);
  // Sent before either early return, so that a count from an earlier frame cannot bring its old
  // spots back.
  gl.uniform1i(u.uSpotN, light?.n ?? 0);
  if (!light) {
    // The zeros replace the last volume's factors; its origin and scale uniforms keep their old
    // values.
    gl.uniform4f(u.uLightK, 0, 0, 0, 0);
    return;
  }
  gl.uniform3fv(u.uLightO, light.o);
  gl.uniform3fv(u.uLightS, light.s);
  gl.uniform4fv(u.uLightK, light.k);
  // With a count of 0 the spot arrays are left as they were.
  if (light.n === 0) return;
  gl.uniform4fv(u.uSpotP, light.spotP);
  gl.uniform4fv(u.uSpotD, light.spotD);
}

function setNightSky({ gl, skyDetail }: FrameState, { u }: CompiledProgram, env: FrameEnv): void {
  gl.uniform3fv(u.uMoonDir, env.moonDir);
  gl.uniform4fv(u.uMoonFx, env.moonFx);
  gl.uniform4fv(u.uSkyFx, env.skyFx);
  gl.uniform4fv(u.uSkyGlow, env.skyGlow);
  gl.uniform4fv(u.uMeteorA, env.meteorA);
  gl.uniform4fv(u.uMeteorB, env.meteorB);
  gl.uniformMatrix3fv(u.uSkyRot, false, env.skyRot);
  // A renderer setting, not part of the environment.
  gl.uniform1f(u.uSkyDetail, skyDetail);
}
