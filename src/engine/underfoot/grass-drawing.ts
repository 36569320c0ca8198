// Draws the carpet's tiles. The vertex shader decides blade by blade which ones stand; `drawCount` follows the same
// curves for a whole tile, so that the blades which cannot stand are never sent.
import type { FrameEnv } from "../../api/frame-env";
import type { CompiledProgram, RendererApi } from "../../api/renderer";
import { boxInFrustum } from "../../core/mat4";
import { clamp, clamp01, smoothstep } from "../../core/math";
import { type GrassTile, grassRankBins } from "./grass-tile";

export interface CarpetView {
  /** The share of the blades that stand, 0 to 1. */
  readonly density: number;
  /** Metres around the eye. */
  readonly radius: number;
  /** 1 in winter, else 0. */
  readonly winter: number;
  /** Four floats a pusher: x, z, radius, strength. */
  readonly push: Float32Array;
  /** The tiles to draw, nearest first. */
  readonly want: readonly GrassTile[];
}

/** Keeps the page's bounds on the safe side of the GPU's rounding. */
const slack = 0.0001;
const maxBladeHeight = 0.36 * 1.3 * 0.998;
const shortestBlade = 0.02;
/** Within this many metres a blade bends in three segments, beyond it in two. */
const fineBladeRange = 6;

/** How many of a tile's blades, counted from the first, may stand in this frame. */
export function drawCount(
  { density, radius, winter }: Pick<CarpetView, "density" | "radius" | "winter">,
  tile: GrassTile,
  { snow, snowDepth }: Pick<FrameEnv, "snow" | "snowDepth">,
): number {
  // The least snow that lies anywhere on the tile.
  const cover = tile.hasRoof || snow <= 0.002 ? 0 : smoothstep(0.86, 1, snow * 1.15 - slack);
  const tallest = maxBladeHeight * (1 - smoothstep(0.68 * radius, radius, tile.d)) * (1 - 0.3 * winter) + slack;
  if (tallest < shortestBlade + snowDepth * cover * 1.4 + 0.03 * cover) return 0;

  const share = density * lodShare(tile.d, radius);
  const highestRank = share * (1 - 0.45 * winter) * (1 - 0.6 * cover) + slack;
  const lastBin = clamp(Math.floor(highestRank * grassRankBins), 0, grassRankBins - 1);
  return Math.min(Math.ceil(tile.n * Math.min(1, share)), tile.rankEnds[lastBin]);
}

/** All blades near the eye, a third of them from four fifths of the radius, none at the edge. */
function lodShare(distance: number, radius: number): number {
  const thinned = 1 - 0.68 * smoothstep(0.2 * radius, 0.8 * radius, distance);
  return thinned * (1 - smoothstep(0.82 * radius, radius, distance));
}

export function drawCarpet(
  renderer: RendererApi,
  program: CompiledProgram,
  carpet: CarpetView,
  env: FrameEnv,
  shadowsOn: boolean,
): void {
  const { gl, planes } = renderer;
  const { radius, density } = carpet;
  useCarpetProgram(renderer, program, carpet, env, shadowsOn);
  gl.disable(gl.CULL_FACE);

  // Metres that a pixel spans at a distance of one metre.
  const pixel = 2 / (renderer.proj[5] * Math.max(1, renderer.canvas.height));
  const tallest = maxBladeHeight + slack;
  const reach = 0.96 * tallest + 0.625 * Math.max(0.038, radius * pixel * 1.4);
  let segments = 0;
  for (const tile of carpet.want) {
    const count = drawCount(carpet, tile, env);
    const { bx0, bx1, bz0, bz1, y0, y1 } = tile;
    if (count === 0) continue;
    if (!boxInFrustum(planes, bx0 - reach, y0 - 0.1, bz0 - reach, bx1 + reach, y1 + tallest, bz1 + reach)) continue;
    const wanted = tile.d < fineBladeRange ? 3 : 2;
    if (wanted !== segments) gl.uniform4f(program.u.uCarpet, radius, density, pixel, wanted);
    segments = wanted;
    gl.bindVertexArray(tile.vao);
    gl.drawArraysInstanced(gl.TRIANGLE_STRIP, 0, 2 * segments + 1, count);
    renderer.drawCalls++;
  }
  gl.bindVertexArray(null);
  gl.enable(gl.CULL_FACE);
}

function useCarpetProgram(
  renderer: RendererApi,
  program: CompiledProgram,
  carpet: CarpetView,
  env: FrameEnv,
  shadowsOn: boolean,
): void {
  const { gl } = renderer;
  const { u } = program;
  gl.useProgram(program.program);
  gl.uniformMatrix4fv(u.uViewProj, false, renderer.viewProj);
  gl.uniformMatrix4fv(u.uShadowMat, false, renderer.shadowMat);
  renderer.setAtmos(program, env);
  renderer.bindSampler(program, "uShadow");
  renderer.bindSampler(program, "uSoilMap");
  gl.uniform1f(u.uSwayK, clamp01(renderer.swayAmount));
  gl.uniform3fv(u.uGrassTint, env.grassTint);
  gl.uniform3fv(u.uGrassDry, env.grassDry);
  gl.uniform1f(u.uWinter, carpet.winter);
  gl.uniform1f(u.uShadowOn, shadowsOn ? 1 : 0);
  gl.uniform4fv(u.uPush, carpet.push);
}
