// Turns the farm's state into model instances and particles, every frame: the fields, the orchard's blossom and apples,
// the sprinklers' spray, and what flies up at a harvest. It only reads the farm.
import type { ParticlesApi } from "../../api/effects";
import type { EntitiesApi } from "../../api/entities";
import type { Cell, CropViewApi, FarmLand, HarvestPop } from "../../api/farm";
import type { Wind } from "../../api/weather";
import { cellHashXor } from "../../core/hash";
import type { SimTime } from "../../core/time";
import type { Vec3 } from "../../core/vec";
import { particleKinds } from "../../engine/particles/kinds";
import { appleColors, fruitScales } from "../../models/crops/crop-looks";
import { cropModel } from "../../models/crops/crop-models";
import { FieldDrawing, ripenedColour, squaredDistanceTo } from "./crop-view-field";
import { CountLabel } from "./crop-view-label";
import { HarvestPops } from "./crop-view-pops";

type ViewedFarm = Pick<FarmLand, "tiles" | "orchard" | "sprinklers" | "stageOf" | "quality" | "appleStage">;

/** The view outlives every valley: between two of them there is no farm and no town. */
export interface CropViewGame {
  readonly farm?: ViewedFarm;
  readonly sim?: { readonly time: Readonly<SimTime>; readonly weather: { readonly wind?: Wind } };
  readonly renderer: { readonly eye: Vec3 };
  readonly env: { readonly swayT: number };
  readonly particles: Pick<ParticlesApi, "spawn">;
  readonly realT: number;
}

/** Metres from the eye. */
const orchardRadius = 110;
const sprayRadius = 50;

const missingWind: Wind = { x: 1, z: 0 };
/** In m/s: below this the wind has no direction. */
const calm = 0.05;
/** How far plants lean in still air, and at most. */
const leastBend = 0.18;
const mostBend = 1.3;

/** Sprinklers run for so many minutes from every sixth hour. */
const sprayMinutes = 40;
const dropletsPerSecond = 30;
const dropletColour = [0.62, 0.8, 1, 0.7];

export class CropView implements CropViewApi {
  private readonly field = new FieldDrawing();
  private readonly pops = new HarvestPops();
  private readonly label = new CountLabel();

  constructor(private readonly game: CropViewGame) {}

  draw(ents: EntitiesApi, dt: number): void {
    const { farm, sim, renderer, env, particles } = this.game;
    if (!farm || !sim) return;
    const { eye } = renderer;
    const wind = sim.weather.wind ?? missingWind;
    const speed = Math.hypot(wind.x, wind.z);
    const windX = speed > calm ? wind.x / speed : 1;
    const windZ = speed > calm ? wind.z / speed : 0;
    const bend = speed > calm ? Math.min(mostBend, leastBend + speed / 9) : leastBend;
    ents.wind[0] = windX * bend;
    ents.wind[1] = windZ * bend;

    const sparkle = Math.random() < 6 * dt;
    this.field.draw({ ents, farm, particles, eye, windX, windZ, swayT: env.swayT, sparkle });
    drawOrchard(ents, farm, sim.time, eye);
    if (sim.time.hour % 6 === 0 && sim.time.minute < sprayMinutes && Math.random() < dropletsPerSecond * dt) {
      for (const sprinkler of farm.sprinklers.values()) this.spray(sprinkler);
    }
    this.pops.draw(ents, eye, dt);
  }

  pop(harvest: HarvestPop | null | undefined): void {
    if (!harvest) return;
    this.pops.start(harvest, this.game.particles);
    this.label.showCount(harvest);
  }

  /** One droplet of a jet that turns three radians a second. */
  private spray(sprinkler: Cell): void {
    const { renderer, particles, realT } = this.game;
    if (squaredDistanceTo(sprinkler, renderer.eye) > sprayRadius ** 2) return;
    const { x, y, z } = sprinkler;
    const angle = 3 * realT + 0.5 * Math.random();
    const speed = 2.2 + Math.random();
    const [vx, vy, vz] = [Math.cos(angle) * speed, 1.6 + 0.8 * Math.random(), Math.sin(angle) * speed];
    particles.spawn(particleKinds.spark, x + 0.5, y + 0.7, z + 0.5, vx, vy, vz, 1.3, 0.07, 0.04, dropletColour);
  }
}

/** Late blossom and the first apples can show together. */
function drawOrchard(ents: EntitiesApi, farm: ViewedFarm, time: Readonly<SimTime>, eye: Vec3): void {
  for (const tree of farm.orchard.values()) {
    if (tree.growth < 1 || squaredDistanceTo(tree, eye) > orchardRadius ** 2) continue;
    const { blossom, fruit, ripe } = farm.appleStage(tree, time);
    const colour = ripenedColour(appleColors, ripe);
    const size = fruitScales.fr_apple * (0.35 + 0.65 * fruit);
    for (let index = 0; index < tree.apples.length; index++) {
      const [x, y, z] = tree.apples[index];
      if (blossom > 0.02)
        ents.add(cropModel(ents, "pl_blossom"), x, y + 0.15, z, 1.3 * index, 0, 0, 0.8 + 1.1 * blossom);
      if (fruit <= 0.02) continue;
      const scale = size * (0.9 + 0.2 * cellHashXor(tree.x + index, tree.z, 3));
      ents.add(cropModel(ents, "fr_apple"), x, y - 0.06, z, 2.1 * index, 0, 0, scale, colour);
    }
  }
}
