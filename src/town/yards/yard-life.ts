// Makes the town's yards look lived in: draws what their plans hold, by the season and the weather, and gives the people
// at home something to do in them. The crowd asks `spotFor` first; `draw` follows in the same frame.

import type { EntitiesApi } from "../../api/entities";
import type { Citizen } from "../../api/people";
import type { Layout, PersonSpot } from "../../api/spots";
import type { YardLifeApi } from "../../api/town";
import { planeLength } from "../../core/geometry";
import { clamp01 } from "../../core/math";
import { seasons } from "../../core/time";
import type { Vec3 } from "../../core/vec";
import { particleKinds } from "../../engine/particles/kinds";
import type { YardPose } from "../../worldgen/yards/yard-plan";
import { yardSpot } from "./activities";
import { drawBed } from "./garden-beds";
import { GardenModels } from "./garden-models";
import { Swings } from "./swings";
import { townDetail } from "./town-detail";
import { YardBook } from "./yard-book";
import { drawSeasonalProps, drawYardProps } from "./yard-props";
import type { YardGame, YardState } from "./yard-state";
import { yardClimate } from "./yard-state";

const dropColour = [0.62, 0.8, 1, 0.7];

export class YardLife implements YardLifeApi {
  /** Null until a valley's first drawing. */
  private yards: YardState | null = null;
  private models: GardenModels | null = null;

  constructor(private readonly game: YardGame) {}

  /**
   * Answers null until `draw` has run once, and again after `release`. Later calls see the climate
   * of the previous drawing, since this one has not happened yet.
   */
  spotFor(citizen: Citizen, layout: Layout, totalHours: number): PersonSpot | null {
    return this.yards && yardSpot(this.yards, citizen, layout, totalHours);
  }

  draw(ents: EntitiesApi, dt: number): void {
    const { game } = this;
    const climate = yardClimate(game.sim);
    // The state object outlives the frame, because the swings carry their motion from one frame to
    // the next. Only its climate is replaced below.
    this.yards ??= { game, book: new YardBook(), swings: new Swings(), watering: [], climate };
    this.models ??= new GardenModels(ents);
    const { yards, models } = this;
    yards.climate = climate;
    yards.book.refresh(game.world, game.sim);
    yards.book.people(game.sim.citizens);
    models.update();

    const { eye } = game.renderer;
    const detail = clamp01(townDetail.detail);
    const garden = { ents, models, climate, eye, seconds: game.realT, detail };
    for (const yard of yards.book.byHome.values()) {
      const distance = planeLength(yard.plan.x - eye[0], yard.plan.z - eye[2]);
      // The reach grows with the detail setting, from 44 at detail 0 to 124 at detail 1. Height
      // plays no part in the distance. A yard out of reach is also not furnished until the eye
      // first comes near.
      if (distance > 44 + 80 * detail) continue;
      drawYardProps(yards, ents, yard, dt);
      drawSeasonalProps(climate, ents, yard);
      // Beds have a shorter reach than props, 32 to 92, and are left out for the whole winter.
      if (climate.season !== seasons.winter && distance <= 32 + 60 * detail)
        for (const bed of yard.beds) drawBed(garden, bed);
    }
    for (const spot of yards.watering) {
      // The chance is scaled by the frame's length, so the flow is about 22 bursts a second at
      // usual frame rates: at 60 frames a second each frame has a chance of about 0.37. Frames
      // longer than 1/22 second pour every time and cannot make up the rest.
      if (planeLength(spot[0] - eye[0], spot[2] - eye[2]) <= 30 && Math.random() < 22 * dt) this.pour(spot);
    }
    // The list holds for one frame. Left filled, its spots would be poured on again in the next
    // one, even after the gardener had gone.
    yards.watering.length = 0;
    yards.swings.endFrame();
  }

  release(): void {
    // Drops the book, the swings and the watering list together, and the next `draw` builds new
    // ones. The garden models are kept and used again.
    this.yards = null;
  }

  /** Drops from the rose of a watering can. */
  private pour([x, y, z, yaw]: YardPose): void {
    const sin = Math.sin(yaw);
    const cos = Math.cos(yaw);
    // Forward is (sin, cos) and sideways is (cos, -sin), so at yaw 0 the rose is 0.72 along z and
    // 0.17 along x from the spot. The drops fly along the same forward direction.
    const rose: Vec3 = [x + 0.72 * sin + 0.17 * cos, y + 0.5, z + 0.72 * cos - 0.17 * sin];
    const scatter = () => 0.2 * (Math.random() - 0.5);
    for (let drop = 0; drop < 4; drop++) {
      const velocity: Vec3 = [0.5 * sin + scatter(), -0.4, 0.5 * cos + scatter()];
      this.game.particles.spawn(particleKinds.spark, ...rose, ...velocity, 0.7, 0.05, 0.03, dropColour);
    }
  }
}
