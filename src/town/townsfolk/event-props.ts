// What a gathering brings with it: the fair's tables, a wedding's arch, birthday cakes and a casket.

import { clamp } from "../../core/math";
import { hourOfDay, seasons } from "../../core/time";
import { isAtHome } from "../../sim/common/citizens-state";
import { fairDay } from "../../sim/people/fair/fair-state";
import { type CrowdState, fromViewer } from "./crowd-state";
import { graveAt, isPartyOn, partyHost } from "./spots/gatherings";
import { household } from "./spots/household";

// biome-ignore format: table
const fairTables = [
  ["fair_table0", -5, 3.1, 0.25], ["fair_table1", 0.5, 3.6, 0], ["fair_table2", 6, 3.1, -0.25],
] as const;

export function eventProps(crowd: CrowdState): void {
  const { ents, time } = crowd.frame;
  const isFairDay = time.season === seasons.autumn && time.dayOfSeason === fairDay;
  // The tables stand from hour 9 up to, but not including, hour 19.
  if (isFairDay && time.hour >= 9 && time.hour < 19) drawFair(crowd);
  crowd.game.family.drawTown(ents);
  drawCakes(crowd);
  // The casket needs at least one mourner listed as present in this frame; a cemetery without a
  // list counts as having none.
  if (crowd.present.get("cemetery")?.some(({ state, activity }) => state === "leisure" && activity === "funeral")) {
    const { x, z } = graveAt(crowd);
    const y = crowd.game.street.yAt(x, z);
    ents.add("casket", x, y, z, Math.PI / 2);
    ents.add("grave_flowers", x + 0.95, y, z - 0.15, 0.4);
  }
}

function drawFair({ game, frame }: CrowdState): void {
  const [x, z] = game.sim.placeDoor("fair");
  for (const [model, dx, dz, turn] of fairTables) {
    // Each table takes the ground height at its own place. With the door at (100, 50), the first
    // stands at (95, 53.1).
    frame.ents.add(model, x + dx, game.street.yAt(x + dx, z + dz), z + dz, Math.PI + turn);
  }
}

function drawCakes(crowd: CrowdState): void {
  const { sim, realT } = crowd.game;
  const { frame } = crowd;
  const { day } = frame.time;
  // Going through all citizens for hosts happens once a day; the checks in the loop below run
  // every frame.
  if (crowd.parties.day !== day) {
    crowd.parties = { day, hosts: sim.citizens.filter((citizen) => partyHost(citizen, day) !== null) };
  }
  for (const host of crowd.parties.hosts) {
    if (!isAtHome(host) || !isPartyOn(host, day, hourOfDay(frame.time))) continue;
    if (fromViewer(frame, ...sim.placeDoor(host.homeId)) > frame.ranges.indoor) continue;
    // The cake needs the host's seat, so there is none while the household yields no seat.
    const seat = household(crowd, host, crowd.nav.lastLayout(host.homeId))?.seat;
    if (!seat) continue;
    // Children get a candle per full year within 5 to 13: age 3 gives 5, and 9.7 gives 9. From 14
    // on it is 5 again.
    const candles = host.age < 14 ? clamp(Math.floor(host.age), 5, 13) : 5;
    // The flame wavers between 1.3 and 1.7, and the host's id shifts the phase so that cakes do
    // not all flicker together.
    const flame = 1.5 + 0.12 * Math.sin(13 * realT + host.id) + 0.08 * Math.sin(7.3 * realT);
    // The cake stands 0.95 in front of the seat: at yaw 0 that is straight along z.
    const x = seat.x + 0.95 * Math.sin(seat.yaw);
    const z = seat.z + 0.95 * Math.cos(seat.yaw);
    const tint = [flame, 0.86 * flame, 0.6 * flame];
    frame.ents.add(`cake_${candles}_${host.id % 2}`, x, seat.floor + 0.86, z, seat.yaw, 0, 0, 1, tint);
  }
}
