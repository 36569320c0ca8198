// The things that stand in a yard all year, and those that come with a season.
import type { EntitiesApi } from "../../api/entities";
import { cellHashXor } from "../../core/hash";
import { clamp01, twoPi } from "../../core/math";
import { seasons } from "../../core/time";
import type { Yard } from "./yard-book";
import { furnish } from "./yard-furniture";
import type { YardClimate, YardState } from "./yard-state";

export function drawYardProps({ game, book, swings, climate }: YardState, ents: EntitiesApi, yard: Yard, dt: number) {
  const seconds = game.realT;
  // Worked out on the yard's first drawing and kept on the yard. Whether children live there is
  // read at that moment, so `draw` brings the book up to date before it comes here.
  yard.furniture ??= furnish(yard.plan, yard.hasProp, Boolean(book.home.get(yard.plan.id)?.kids));
  const { still, seats, clotheslines } = yard.furniture;
  still.addTo(ents);
  for (const { kind, key, x, y, z, yaw, colour } of seats) {
    ents.add(kind, x, y, z, yaw, 0, swings.angle(key, kind, seconds), 1, colour);
    // Eased after the angle was read, so this frame shows the motion as the last one left it and
    // the change shows in the next.
    swings.ease(key, kind, climate.windFactor, dt);
  }
  if (!isWashingWeather(climate)) return;
  for (const { x, y, z, yaw, day = 0, index } of clotheslines) {
    // Washing hangs one day in four, and the prop's own `day` shifts which one: with a shift of 2
    // it is out on days 2, 6 and 10.
    if ((climate.day + day) % 4 !== 0) continue;
    ents.add("laundry", x, y, z, yaw, seconds * 1.3 + index, 0.25 + 0.45 * climate.windFactor);
  }
}

export function drawSeasonalProps({ season, progress, snowCm }: YardClimate, ents: EntitiesApi, yard: Yard): void {
  const autumn = season === seasons.autumn;
  const box = season === seasons.winter || (autumn && progress > 0.6) ? "window_box_green" : "window_box";
  for (const [x, y, z, yaw] of yard.boxes) ents.add(box, x, y, z, yaw);
  if (autumn && progress > 0.15) {
    // Piles grow from 0.6 of their size at progress 0.15 through 0.8 at 0.4 to full size at 0.65,
    // and stay so until autumn ends.
    const scale = 0.6 + 0.4 * clamp01((progress - 0.15) / 0.5);
    for (const [x, y, z] of yard.leaves) {
      // The turn is hashed from the position, so a pile faces the same way in every frame without
      // being stored.
      ents.add("leaf_pile", x, y, z, cellHashXor(Math.trunc(7 * x), Math.trunc(3 * z), 5) * twoPi, 0, 0, scale);
    }
  }
  if (snowCm > 4) {
    // Banks start at 0.7 just above 4 cm, reach 0.95 at 19 cm and stop growing at 1.2 from 34 cm
    // on.
    const scale = 0.7 + 0.5 * clamp01((snowCm - 4) / 30);
    for (const [x, y, z, yaw] of yard.snow) ents.add("snow_bank", x, y, z, yaw, 0, 0, scale);
  }
}

function isWashingWeather({ wet, snowing, season, hour }: YardClimate): boolean {
  return !wet && !snowing && season !== seasons.winter && hour >= 8 && hour < 18.5;
}
