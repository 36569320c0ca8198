// Small life and air in the few dozen metres around the camera. None of it is game state: it only adds particles and
// dragonflies, and tells the sound how near the water is.

import type { EntitiesApi } from "../../api/entities";
import type { AmbienceApi } from "../../api/wildlife";
import { planeLength } from "../../core/geometry";
import { hourOfDay, seasons } from "../../core/time";
import type { MutableVec3 } from "../../core/vec";
import { AirDetails, leafLandsAt } from "./air-details";
import type { Dragonfly } from "./dragonflies";
import { updateDragonflies } from "./dragonflies";
import type { Firefly } from "./fireflies";
import { updateFireflies } from "./fireflies";
import type { AmbienceFrame, AmbienceGame } from "./surroundings";
import { noSurroundings, scanSurroundings } from "./surroundings";

const scanSeconds = 1.2;

export class Ambience implements AmbienceApi, AmbienceFrame {
  readonly centre: MutableVec3 = [0, 0, 0];
  around = noSurroundings();
  /** Seconds to the next scan. */
  scanT = 0;
  h = 12;
  rain = 0;
  temp = 15;
  wind = 2;
  mild = false;
  detail = 1;

  readonly drag: Dragonfly[] = [];
  readonly flies: Firefly[] = [];
  private readonly air = new AirDetails();

  constructor(readonly g: AmbienceGame) {}

  get nearWater(): number {
    return this.around.nearWater;
  }

  update(dt: number): void {
    const { mode, world, particles } = this.g;
    // On the title screen nothing moves: insects, scan and readings stay as the last frame left
    // them.
    if (mode === "title") return;
    this.readFrame();
    this.scanT -= dt;
    // The countdown starts at 0, so the first frame scans at once. Setting it afresh, not adding
    // to it, keeps a long frame from owing several scans.
    if (this.scanT <= 0) {
      this.scanT = scanSeconds;
      this.around = scanSurroundings(world, this.centre);
    }
    // In god mode there are no leaves, dust, breath or mist; in godexit only the mist remains.
    if (mode !== "god" && mode !== "godexit") {
      particles.landAt ??= this.landAt;
      this.air.leaves(this, dt);
      this.air.dust(this, dt);
      this.air.breath(this, dt);
    }
    // The insects are updated in god mode too: mild is false there, so both wanted counts are 0
    // and those already out die away.
    updateDragonflies(this, this.drag, dt);
    updateFireflies(this, this.flies, dt);
    if (mode !== "god") this.air.mist(this, dt);
  }

  draw(ents: EntitiesApi): void {
    // Wall-clock time, not dt, drives the wings, so they beat on while updates stand still; one
    // phase serves the whole list.
    const wingBeat = (performance.now() / 1000) * 110;
    for (const { x, y, z, yaw, tint } of this.drag) ents.add("dragonfly", x, y, z, yaw, wingBeat, 0.7, 1, tint);
  }

  /**
   * An arrow field, so that it keeps its instance when the particles call it.
   */
  private readonly landAt = (x: number, y: number, z: number) => leafLandsAt(this.g.world, x, y, z);

  private readFrame(): void {
    const { centre } = this;
    const { sim, mode, god, player, gfx } = this.g;
    const { time, weather } = sim;
    const fromAbove = mode === "god";
    centre[0] = fromAbove ? god.cam.tx : player.pos[0];
    // From above the height is 0; the scan and the insects' range checks measure from the centre
    // on x and z alone.
    centre[1] = fromAbove ? 0 : player.pos[1];
    centre[2] = fromAbove ? god.cam.tz : player.pos[2];
    this.h = hourOfDay(time);
    this.rain = weather.rainRate;
    this.temp = weather.temp;
    this.wind = planeLength(weather.wind.x, weather.wind.z);
    this.mild = !fromAbove && this.temp > 12 && time.season !== seasons.winter && this.rain < 0.4;
    // A setting of 0 counts as 1, as it would otherwise bring the wanted insects to none.
    this.detail = gfx.wildlife || 1;
  }
}
