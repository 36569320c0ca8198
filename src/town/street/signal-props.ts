// Drawing a signalled junction: its crosswalks and stop lines, and on each corner a pole with its heads and lamps.

import type { EntitiesApi } from "../../api/entities";
import type { Rgb } from "../../core/colour";
import type { Point } from "../../core/geometry";
import type { World } from "../../core/world/world";
import { streetHeight } from "./ground";
import type { StreetNet } from "./net";
import type { CarLight, WalkLight } from "./signal-clock";
import { light, walkLight } from "./signal-clock";
import type { Traffic } from "./traffic";

/** Metres from the viewer, on either axis. */
const signalDrawRadius = 130;
/** Metres above the pole's foot. */
const carHeadHeight = 3.3;
const firstWalkHeadHeight = 2;
const laterWalkHeadHeight = 2.42;
/** Changes of the flashing hand in a real second. */
const blinkRate = 1.6;

/** Above 1 a tint glows. */
const signalLampColours = {
  r: [1.7, 0.1, 0.05],
  y: [1.7, 0.75, 0.06],
  g: [0.1, 1.5, 0.62],
  man: [1.3, 1.36, 1.3],
  hand: [1.7, 0.55, 0.08],
} satisfies Record<string, Rgb>;

const lampHeights: Record<CarLight, number> = { r: 0.3, y: 0, g: -0.3 };

export function drawSignals(
  ents: EntitiesApi,
  world: World,
  { sigs }: StreetNet,
  { p, T }: Traffic,
  realT: number,
): void {
  const blinkLit = Math.floor(realT * blinkRate) % 2 === 0;
  for (let i = 0; i < sigs.length; i++) {
    const junction = sigs[i];
    if (Math.abs(junction.p[0] - p[0]) > signalDrawRadius || Math.abs(junction.p[1] - p[1]) > signalDrawRadius)
      continue;
    for (let k = 0; k < junction.cross.length; k++) {
      const { at, line, yaw } = junction.cross[k];
      ents.add("xwalk", at[0], streetHeight(world, at[0], at[1]), at[1], yaw);
      ents.add("stopline", line[0], streetHeight(world, line[0], line[1]), line[1], yaw);
    }
    for (const { pole, heads } of junction.corners) {
      const foot = streetHeight(world, pole[0], pole[1]);
      ents.add("sig_pole", pole[0], foot, pole[1], 0);
      let walkHeight = firstWalkHeadHeight;
      for (const { t, yaw, axis } of heads) {
        if (t === "car") {
          drawCarHead(ents, pole, foot + carHeadHeight, yaw, light(junction, axis, T));
        } else {
          drawWalkHead(ents, pole, foot + walkHeight, yaw, walkLight(junction, axis, T), blinkLit);
          walkHeight = laterWalkHeadHeight;
        }
      }
    }
  }
}

function drawCarHead(ents: EntitiesApi, pole: Point, y: number, yaw: number, shown: CarLight): void {
  ents.add("sig_car", pole[0], y, pole[1], yaw);
  drawLit(ents, "sig_lamp", pole, y + lampHeights[shown], yaw, 0, 0.386, signalLampColours[shown]);
}

function drawWalkHead(
  ents: EntitiesApi,
  pole: Point,
  y: number,
  yaw: number,
  shown: WalkLight,
  blinkLit: boolean,
): void {
  ents.add("sig_walk", pole[0], y, pole[1], yaw);
  if (shown === "walk") drawLit(ents, "sig_man", pole, y, yaw, 0.105, 0.334, signalLampColours.man);
  else if (shown === "dont" || blinkLit) drawLit(ents, "sig_hand", pole, y, yaw, -0.105, 0.334, signalLampColours.hand);
}

/** `aside` and `out` are metres in the head's own frame. */
function drawLit(
  ents: EntitiesApi,
  model: string,
  pole: Point,
  y: number,
  yaw: number,
  aside: number,
  out: number,
  tint: Rgb,
): void {
  const sin = Math.sin(yaw);
  const cos = Math.cos(yaw);
  ents.add(model, pole[0] + aside * cos + out * sin, y, pole[1] - aside * sin + out * cos, yaw, 0, 0, 1, tint);
}
