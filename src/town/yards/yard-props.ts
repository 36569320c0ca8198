// The things that stand in a yard all year, and those that come with a season.
import type { EntitiesApi } from "../../api/entities";
import { hexToLinear } from "../../core/colour";
import { cellHashXor } from "../../core/hash";
import { clamp01, pickWrapped, twoPi } from "../../core/math";
import { seasons } from "../../core/time";
import { swingSetDims } from "../../models/props/yard/playthings";
import type { SwingKind } from "./swings";
import { swingKey } from "./swings";
import type { Yard } from "./yard-book";
import type { YardClimate, YardState } from "./yard-state";

// biome-ignore format: table
const mailboxColours = ["#3f5a46", "#8a3b2f", "#2c2b2a", "#36485f", "#d8d0bc", "#9ea3a4"].map(hexToLinear);
const seatColours = ["#b08860", "#ebe7dc", "#97a587", "#7d5a3e"].map(hexToLinear);

export function drawYardProps(yards: YardState, ents: EntitiesApi, { plan, hasProp }: Yard, dt: number): void {
  const { swings, climate } = yards;
  const seconds = yards.game.realT;
  const hasKids = Boolean(yards.book.home.get(plan.id)?.kids);
  const swing = (key: string, kind: SwingKind) => {
    const angle = swings.angle(key, kind, seconds);
    swings.ease(key, kind, climate.windFactor, dt);
    return angle;
  };
  for (let index = 0; index < plan.props.length; index++) {
    const { k: model, x, y, z, yaw, tint = 0, day = 0, kids } = plan.props[index];
    if (!hasProp[index] || (kids && !hasKids)) continue;
    if (model === "rocker" || model === "porch_swing") {
      ents.add(model, x, y, z, yaw, 0, swing(swingKey(plan.id, index), model), 1, pickWrapped(seatColours, tint));
      continue;
    }
    const isMailbox = model === "mailbox_post" || model === "mailbox_wall";
    ents.add(model, x, y, z, yaw, 0, 0, 1, isMailbox ? pickWrapped(mailboxColours, tint) : null);
    if (model === "swing_set") {
      for (const offset of swingSetDims.xs) {
        const angle = swing(swingKey(plan.id, index, offset), "swing_seat");
        ents.add(
          "swing_seat",
          x + offset * Math.cos(yaw),
          y + swingSetDims.y,
          z - offset * Math.sin(yaw),
          yaw,
          0,
          angle,
        );
      }
    } else if (model === "clothesline" && isWashingWeather(climate) && (climate.day + day) % 4 === 0) {
      ents.add("laundry", x, y, z, yaw, seconds * 1.3 + index, 0.25 + 0.45 * climate.windFactor);
    }
  }
}

export function drawSeasonalProps({ season, progress, snowCm }: YardClimate, ents: EntitiesApi, yard: Yard): void {
  const autumn = season === seasons.autumn;
  const box = season === seasons.winter || (autumn && progress > 0.6) ? "window_box_green" : "window_box";
  for (const [x, y, z, yaw] of yard.boxes) ents.add(box, x, y, z, yaw);
  if (autumn && progress > 0.15) {
    const scale = 0.6 + 0.4 * clamp01((progress - 0.15) / 0.5);
    for (const [x, y, z] of yard.leaves) {
      ents.add("leaf_pile", x, y, z, cellHashXor(Math.trunc(7 * x), Math.trunc(3 * z), 5) * twoPi, 0, 0, scale);
    }
  }
  if (snowCm > 4) {
    const scale = 0.7 + 0.5 * clamp01((snowCm - 4) / 30);
    for (const [x, y, z, yaw] of yard.snow) ents.add("snow_bank", x, y, z, yaw, 0, 0, scale);
  }
}

function isWashingWeather({ wet, snowing, season, hour }: YardClimate): boolean {
  return !wet && !snowing && season !== seasons.winter && hour >= 8 && hour < 18.5;
}
