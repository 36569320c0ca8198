// Where the guests of a town wedding sit and stand. In time the town builds homes on its own lawn, and leaves no more of
// it than a lane.

import type { GameApi } from "../../api/game";
import type { Stance } from "../../api/spots";
import { inRect, type Point, planeLength } from "../../core/geometry";
import { lerp } from "../../core/math";
import { lotDefs } from "../../core/valley/lots";
import { takenLotStatuses } from "../../sim/common/lot-lists";
import { floorOf, isInTraffic } from "../street/ground";
import { detourRound, isWalkable } from "../townsfolk/layouts/standing";
import { townWeddingLayout } from "./weddings";

export interface LawnPlaces {
  /** Those that the lawn is free and level enough for. */
  benches: readonly Stance[];
  /** For whoever gets none. */
  standing: readonly Stance[];
}

export function lawnPlaces(game: Pick<GameApi, "world" | "sim" | "street">): LawnPlaces {
  const { street } = game;
  const freeOf = (places: readonly Point[]) =>
    places
      .filter((place) => isFree(game, place) && !isAcrossBank(street, place))
      .map(([x, z]) => ({ x, y: street.yAt(x, z), z, yaw: 0 }));
  const level = street.yAt(...townWeddingLayout.arch);
  const benches = freeOf(townWeddingLayout.benches).filter(({ y }) => Math.abs(y - level) <= 2);
  const rows = freeOf(townWeddingLayout.rows);
  const lane = freeOf(townWeddingLayout.lane);
  return { benches, standing: benches.length + rows.length < lane.length ? lane : rows };
}

/** Nothing stands there, it is nobody's lot, and no car waits for whoever does. */
function isFree({ world, sim }: Pick<GameApi, "world" | "sim">, [pointX, pointZ]: Readonly<Point>): boolean {
  const x = Math.floor(pointX);
  const z = Math.floor(pointZ);
  const feet = floorOf(world, x, z) + 1;
  if (!isWalkable(world, x, feet, z) || detourRound(world, x, feet, z) > 0 || isInTraffic(world, x, z)) return false;
  return !lotDefs.some((lot) => inRect(lot, x, z) && takenLotStatuses.includes(sim.lots[lot.id].status));
}

/** Homes on a slope leave a bank across what is left of the lawn: the way from the arch would be a leap. */
function isAcrossBank(street: GameApi["street"], [x, z]: Readonly<Point>): boolean {
  const [archX, archZ] = townWeddingLayout.arch;
  const strides = Math.ceil(2 * planeLength(x - archX, z - archZ));
  let height = street.yAt(archX, archZ);
  for (let stride = 1; stride <= strides; stride++) {
    const next = street.yAt(lerp(archX, x, stride / strides), lerp(archZ, z, stride / strides));
    if (Math.abs(next - height) > 1) return true;
    height = next;
  }
  return false;
}
