// The heron: it stands and stalks in the shallows, strikes at fish, flies to another bank when approached, and leaves
// for the night.

import { eitherSign, happens, plusMinus, randomEntry, randomIn } from "../../core/chance";
import type { Point } from "../../core/geometry";
import { angleDiff, clamp, easeToward, positivePart, twoPi } from "../../core/math";
import { waterSurfaceOffset } from "../../core/world/surface";
import {
  grounded,
  headingFrom,
  metresFrom,
  moveAlong,
  newLakeBody,
  obstacleAhead,
  pointAt,
  settleStride,
  steer,
} from "./lake-motion";
import type { Heron, LakeThreat, ShoreSpot, WadingPlace } from "./lake-records";
import type { LakeState } from "./lake-state";

/** Its body above its feet. */
const bodyHeight = 0.68;

/** It wades 20 cm deep. */
export function heronFeetAt(level: number): number {
  return level + waterSurfaceOffset - 0.2;
}

export function spawnHeron(lake: LakeState, spot: ShoreSpot): void {
  const { x, z, wy, yaw } = wadeSpot(spot);
  // biome-ignore format: table
  lake.birds.push({
    type: "heron", ...newLakeBody(x, z, yaw, 0.6), ...grounded, mode: "stand", t: randomIn(3, 8), wy,
    face: null, goal: null, hit: false, fy: 0, fyaw: 0, land: null, leave: false,
  });
}

export function updateHeron(lake: LakeState, heron: Heron, dt: number): void {
  const { h } = lake.clock;
  heron.t -= dt;
  if (heron.mode === "fly") flyHeron(lake, heron, dt);
  else if (lake.fromThreat(heron.x, heron.z) < Math.max(7, lake.scareR(1.6))) heronUp(lake, heron, lake.threat);
  else if ((h > 21 || h < 4.8) && heron.t <= 0) heronUp(lake, heron, null);
  else if (heron.mode === "stand") stand(heron, dt);
  else if (heron.mode === "stalk") stalk(lake, heron, dt);
  else if (heron.mode === "aim") aim(heron, dt);
  else strike(lake, heron, dt);
}

function wadeSpot({ bank, y }: ShoreSpot): WadingPlace {
  return { x: bank.ex, z: bank.ez, wy: y, yaw: headingFrom(bank, bank.ex, bank.ez) + plusMinus(0.7) };
}

function begin(heron: Heron, mode: Heron["mode"], seconds: number): void {
  heron.mode = mode;
  heron.t = seconds;
  heron.goal = null;
  heron.hit = false;
}

function stand(heron: Heron, dt: number): void {
  if (heron.face !== null) {
    steer(heron, heron.face, 0.8 * dt);
    if (Math.abs(angleDiff(heron.face, heron.yaw)) < 0.01) heron.face = null;
  }
  heron.amt = easeToward(heron.amt, 0, 2, dt);
  settleStride(heron, 3, dt);
  if (heron.t > 0) return;
  if (happens(0.45)) begin(heron, "aim", 0.8);
  else begin(heron, "stalk", randomIn(4, 12));
}

function stalk(lake: LakeState, heron: Heron, dt: number): void {
  heron.amt = easeToward(heron.amt, 0.32, 1.5, dt);
  heron.goal ??= stalkingGoal(lake, heron);
  const { goal } = heron;
  if (goal && metresFrom(heron, goal[0], goal[1]) > 0.1) {
    const heading = headingFrom(heron, goal[0], goal[1]);
    moveAlong(heron, heading, 0.13 * dt);
    steer(heron, heading, 0.9 * dt);
    heron.phase += 2.2 * dt;
    heron.wake = 0.25;
  } else {
    heron.goal = null;
  }
  if (heron.t > 0) return;
  if (happens(0.6)) begin(heron, "aim", 0.9);
  else begin(heron, "stand", randomIn(3, 8));
}

/** It faces the water, so the shallows run to either side. */
function stalkingGoal(lake: LakeState, heron: Heron): Point | null {
  for (let attempt = 0; attempt < 6; attempt++) {
    const [x, z] = pointAt(heron, heron.yaw + (eitherSign() * Math.PI) / 2 + plusMinus(0.4), randomIn(1.5, 4.5));
    const shallow = lake.swimOK(x, z, heron.wy) && lake.shoreDist(x, z, 2) <= 2;
    if (shallow && lake.lineWater(heron.x, heron.z, x, z, heron.wy)) return [x, z];
  }
  return null;
}

function aim(heron: Heron, dt: number): void {
  settleStride(heron, 6, dt);
  heron.amt = easeToward(heron.amt, 0.22, 3, dt);
  if (heron.t <= 0) begin(heron, "strike", 0.55);
}

function strike(lake: LakeState, heron: Heron, dt: number): void {
  heron.amt = easeToward(heron.amt, 1.05, 16, dt);
  if (!heron.hit && heron.amt > 0.95) {
    const [x, z] = pointAt(heron, heron.yaw, 0.66);
    heron.hit = true;
    lake.ring(x, z, "heron");
    lake.drops(x, heron.wy + waterSurfaceOffset, z, 5, 0.8);
    lake.sound("rise_sip", { x, z }, 18);
  }
  if (heron.t <= 0) begin(heron, "stand", randomIn(4, 12));
}

/** Without a threat it leaves for good. */
function heronUp(lake: LakeState, heron: Heron, threat: LakeThreat | null): void {
  Object.assign(heron, grounded);
  heron.mode = "fly";
  heron.fsp = 1.5;
  heron.land = null;
  heron.fy = heronFeetAt(heron.wy) + bodyHeight;
  heron.amt = 0.9;
  heron.leave = threat === null;
  heron.fyaw = threat ? headingFrom(threat, heron.x, heron.z) + plusMinus(0.6) : heron.yaw;
  steer(heron, heron.fyaw, 1.2);
  lake.ring(heron.x, heron.z, "heron");
  lake.drops(heron.x, heron.wy + waterSurfaceOffset, heron.z, 5, 0.9);
  lake.sound("heron_croak", heron, 70);
  lake.sound("wings_heron", heron, 30);
}

function flyHeron(lake: LakeState, heron: Heron, dt: number): void {
  heron.ft += dt;
  if (!heron.leave && !heron.land && heron.flown > 22) chooseBank(lake, heron);
  const { land } = heron;
  const toLand = land ? metresFrom(heron, land.x, land.z) : Infinity;
  const heading = land ? headingFrom(heron, land.x, land.z) : heron.fyaw;
  if (toLand > 0.001) steer(heron, heading, (toLand < 20 ? 1.4 : 0.7) * dt);

  const blocked = toLand >= 10 && obstacleAhead(lake.g.world, heron, heron.fy, 4, 0.8);
  heron.vy = easeToward(heron.vy, clamp(blocked ? 4 : flightHeight(heron, toLand) - heron.fy, -2, 1.8), 2.5, dt);
  heron.fsp = easeToward(heron.fsp, toLand < 6 ? 1 + 0.6 * toLand : 5.5, 0.9, dt);
  if (toLand < 1.2) moveAlong(heron, heading, Math.min(toLand, heron.fsp * dt));
  else moveAlong(heron, heron.yaw, heron.fsp * dt);
  heron.fy += heron.vy * dt;
  heron.flown += heron.fsp * dt;

  const gliding = toLand > 2.5 && toLand < 14;
  heron.phase += twoPi * dt * (gliding ? 0.5 : heron.ft < 2 ? 2.3 : 1.8);
  heron.amt = easeToward(heron.amt, gliding ? 0.12 : 0.75, 2, dt);
  if (land && toLand < 0.05 && Math.abs(heron.fy - flightHeight(heron, 0)) < 0.08) alight(lake, heron, land);
  else if (heron.leave && heron.flown > 140) heron.dead = true;
}

function flightHeight({ wy, land }: Heron, toLand: number): number {
  const standing = heronFeetAt(wy) + bodyHeight;
  if (!land) return standing + 7;
  const glidePath = heronFeetAt(land.wy) + bodyHeight + positivePart((toLand - 1.2) * 0.45);
  return toLand > 20 ? Math.max(glidePath, standing + 6) : glidePath;
}

function chooseBank(lake: LakeState, heron: Heron): void {
  const spots = lake.shoreW.filter(({ x, z }) => {
    const distance = metresFrom(heron, x, z);
    return distance > 12 && distance < 55 && lake.fromThreat(x, z) > 30;
  });
  if (spots.length > 0) heron.land = wadeSpot(randomEntry(spots));
  else heron.leave = true;
}

function alight(lake: LakeState, heron: Heron, place: WadingPlace): void {
  begin(heron, "stand", randomIn(5, 13));
  heron.wy = place.wy;
  heron.face = place.yaw;
  heron.amt = 0;
  heron.phase = 0;
  lake.ring(heron.x, heron.z, "heron");
}
