// Where the two industrialists are while they stay somewhere. They keep hours of their own, and come and go by the door
// that is nearest to their car.

import type { VillainKey } from "../../../api/civic";
import type { Layout, LayoutCell, PersonSpot, Seat } from "../../../api/spots";
import { blockIds } from "../../../core/blocks/registry";
import { inRect, planeLength, rectCentre } from "../../../core/geometry";
import { pairHash } from "../../../core/hash";
import { hoursPerDay } from "../../../core/time";
import { carArrivalSpot } from "../../../core/valley/arrival-spots";
import type { World } from "../../../core/world/world";
import { lowestBy } from "../../../sim/kernel/helpers";
import type { CrowdState, VillainFigure } from "../crowd-state";
import { derived } from "../layouts/derived";
import { columnAhead } from "../layouts/interior";
import { lowestStandingLevel } from "../layouts/standing";
import { hallFront, kettleTable } from "./reserved-seats";
import {
  byColumn,
  chairsOf,
  diningChairsOf,
  inYard,
  isDaytime,
  isFineWeather,
  milling,
  seatSpot,
  slotOf,
  sofasOf,
  standingIn,
} from "./spot-kit";
import { executiveOffice } from "./work-spot";

/** `chair` is which of two chairs each takes; the rest are hours of the day. */
const habits: Record<VillainKey, { chair: 0 | 1; bed: number; wake: number; breakfast: number }> = {
  halvorsen: { chair: 0, bed: 23, wake: 6.5, breakfast: 6.5 },
  vance: { chair: 1, bed: 22.4, wake: 5.2, breakfast: 6.6 },
};

export function villainSpot(crowd: CrowdState, figure: VillainFigure): PersonSpot | null {
  const { villain: key, seg } = figure;
  const lay = crowd.nav.lastLayout(figure.locationId);
  if (!lay) return null;
  const enter = enterCell(crowd.game.world, lay, key);
  if (enter && seg.t1 - crowd.frame.time.totalHours < 0.25) {
    const [x, z] = rectCentre(lay.b);
    return {
      ...standingIn(`vgo:${key}:${seg.t1}`, lay, enter, Math.atan2(enter.x + 0.5 - x, enter.z + 0.5 - z)),
      enter,
    };
  }
  const spot = figure.activity === "home" ? atHome(crowd, figure, lay) : away(crowd, figure, lay);
  return { ...(spot ?? milling(`vin:${key}:${lay.id}`, lay)), enter };
}

function atHome({ frame }: CrowdState, { id, villain: key }: VillainFigure, lay: Layout): PersonSpot | null {
  const { bed, chair, sofa, cells } = villainHome(lay);
  const habit = habits[key];
  const hour = frame.time.totalHours % hoursPerDay;
  const between = (from: number, to: number) => hour >= from && hour < to;
  if (bed && !between(habit.wake, habit.bed)) return seatSpot(`vbed:${key}`, bed, "lie", lay);
  const mealtime = between(habit.breakfast, habit.breakfast + 0.6) || between(12.2, 12.9) || between(18.4, 19.2);
  if (chair && mealtime) return seatSpot(`vmeal:${key}`, chair, "sit", lay);
  if (sofa && hour >= 19.2) return seatSpot(`vsofa:${key}`, sofa, "sit", lay);
  const slot = slotOf(frame.time.totalHours);
  const whim = pairHash(id, slot);
  if (whim < 0.3 && isDaytime(hour) && isFineWeather(frame.weather) && lay.yard.length > 0) {
    return inYard(`vyard:${key}:${slot % 3}`, lay);
  }
  if (sofa && whim < 0.6) return seatSpot(`vsofa:${key}`, sofa, "sit", lay);
  return cells.length > 0 ? { key: `vroom:${key}`, pose: "stand", lay, wander: cells, slow: true } : null;
}

function away(crowd: CrowdState, { villain: key, activity }: VillainFigure, lay: Layout): PersonSpot | null {
  const seated = (what: string, seat?: Seat) => (seat ? seatSpot(`${what}:${key}`, seat, "sit", lay) : null);
  if (activity === "work") return seated("vdesk", bossChair(lay));
  if (activity === "dinner") return seated("vdine", kettleTable(lay)?.[habits[key].chair]);
  const clerk = activity === "file" && crowd.game.civic.hall?.clerk;
  if (clerk) {
    const [x, z] = columnAhead(clerk, 2);
    const counter = lay.cellAt(x, clerk.y, z);
    if (counter) return standingIn(`vfile:${key}`, lay, counter, clerk.yaw + Math.PI);
  }
  return seated("vhall", hallFront(crowd, lay)?.[habits[key].chair]);
}

const entrancesOf = derived((_lay: Layout) => new Map<VillainKey, LayoutCell | null>());

function enterCell(world: World, lay: Layout, key: VillainKey): LayoutCell | null {
  const known = entrancesOf(lay).get(key);
  if (known !== undefined) return known;
  const door = carArrivalSpot(key, lay.id)?.door;
  const level = door ? lowestStandingLevel(world, ...door) : 0;
  const nearest =
    door &&
    lowestBy(
      lay.cells,
      ({ x, y, z }) => Math.abs(x + 0.5 - door[0]) + Math.abs(z + 0.5 - door[1]) + 2 * Math.abs(y - level),
    );
  entrancesOf(lay).set(key, nearest ?? lay.door);
  return nearest ?? lay.door;
}

/** They sleep upstairs and live downstairs. */
const villainHome = derived((lay: Layout) => {
  const lowest = lowestBy(lay.indoor, ({ y }) => y)?.y ?? 0;
  return {
    bed: lay.beds.toSorted((a, b) => b.y - a.y || byColumn(a, b)).at(0),
    chair: diningChairsOf(lay).toSorted(byColumn).at(0),
    sofa: sofasOf(lay).toSorted(byColumn).at(0),
    cells: lay.indoor.filter(({ y }) => y <= lowest + 1),
  };
});

/** The desk chair of the office that is farthest from its door. */
const bossChair = derived((lay: Layout) => {
  const office = executiveOffice(lay.id);
  if (!office) return undefined;
  const chairs = chairsOf(lay).filter(({ x, z, table }) => table === blockIds.desk && inRect(office, x, z));
  return lowestBy(chairs, ({ x, z }) => -planeLength(x - office.door[0] - 0.5, z - office.door[1] - 0.5));
});
