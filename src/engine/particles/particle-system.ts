// Every short-lived speck of the game: smoke, rain, snow, dust, droplets, embers, leaves. Others `spawn` theirs;
// `update` adds the smoke and the weather and moves them all; they draw themselves in the transparent pass.
import type { ParticlesApi } from "../../api/effects";
import type { FrameEnv } from "../../api/frame-env";
import type { RendererApi } from "../../api/renderer";
import type { Emitter } from "../../api/weather";
import { clamp } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import { ParticleDrawing } from "./drawing";
import { stepParticles } from "./motion";
import type { ParticleFrame } from "./particle-frame";
import { ParticlePool } from "./pool";
import { emitSmoke } from "./smoke";
import { stirDust, topUpRain, topUpSnow } from "./weather";

const fastestPace = 12;

export class ParticleSystem extends ParticlePool implements ParticlesApi {
  /** Each emitter's fraction of a puff, by its id. */
  private readonly spawnAcc = new Map<string, number>();
  // biome-ignore format: table
  private readonly frame: ParticleFrame = {
    dt: 0, eye: [0, 0, 0], light: 1, driftX: 0, driftZ: 0, pace: 1, snowFall: false,
  };

  constructor(renderer: RendererApi) {
    super();
    const drawing = new ParticleDrawing(renderer);
    renderer.extraPasses.push((_gl, env, pass) => {
      if (pass === "transparent") drawing.draw(this, env);
    });
  }

  update(
    dt: number,
    emitters: readonly Emitter[],
    wind: readonly [number, number],
    eye: Vec3,
    env: Pick<FrameEnv, "day" | "snowFall">,
    rain: number,
    aqi: number,
    timeScale: number,
  ): void {
    const { frame } = this;
    frame.dt = dt;
    frame.eye = eye;
    frame.light = env.day * 0.9 + 0.08;
    frame.driftX = wind[0] * 0.8;
    frame.driftZ = wind[1] * 0.8;
    frame.pace = clamp(timeScale, 1, fastestPace);
    frame.snowFall = env.snowFall;

    for (const emitter of emitters) emitSmoke(this, emitter, this.spawnAcc, frame);
    if (env.snowFall) topUpSnow(this, rain, frame);
    else topUpRain(this, rain, frame);
    stirDust(this, aqi, frame);
    stepParticles(this, frame);
  }
}
