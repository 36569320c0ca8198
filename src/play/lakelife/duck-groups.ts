// A group of mallards as a whole. It roams the shallows and rests on banks; frightened, a flock flies to other water
// and a hen scoots off with her ducklings.

import { anyAngle, happens, plusMinus, randomIn, randomWhole } from "../../core/chance";
import type { Point } from "../../core/geometry";
import { seasons } from "../../core/time";
import { flush, flyGroup } from "./duck-flight";
import { grounded, headingFrom, metresFrom, moveAlong, newLakeBody, pointAt, steer } from "./lake-motion";
import type { BankSpot, Duck, DuckGroup, LakeThreat, WaterSpot } from "./lake-records";
import type { LakeState } from "./lake-state";

/**
 * At least one bird must be free, because the rest of the code takes the first member for granted.
 * With exactly one, a brood is a hen alone.
 */
export function spawnDucks(lake: LakeState, spot: WaterSpot, free: number): void {
  const { season, dos } = lake.clock;
  const breeding = season === seasons.summer || (season === seasons.spring && dos >= 4);
  const { x, z, y } = spot;
  // biome-ignore format: table
  const group: DuckGroup = {
    x, z, y, yaw: anyAngle(), tx: x, tz: z, idle: false, t: randomIn(4, 10), mode: "swim",
    members: [], brood: breeding && happens(0.55), bank: null,
    syaw: 0, fyaw: 0, fdist: 0, base: 0, ox: x, oz: z, landing: null, leaving: false,
  };
  lake.groups.push(group);
  // The hen takes one of the free places, so with 5 free she has at most 4 ducklings.
  if (group.brood) addBrood(lake, group, Math.min(free - 1, randomWhole(3, 7)));
  else addFlock(lake, group, Math.min(free, randomWhole(2, largestFlocks[season])));
}

export function updateGroup(lake: LakeState, group: DuckGroup, dt: number): void {
  group.t -= dt;
  // Fright comes before all else, and a group that is already fleeing is not startled again. The
  // threat's distance is taken from the ducks, not from the group's centre.
  if (group.mode !== "fly" && group.mode !== "scoot" && lake.threat && takesFright(lake, group)) {
    if (group.brood) scoot(lake, group, lake.threat);
    else flush(lake, group, lake.threat);
    return;
  }
  // This goes before the choice below, so a group whose dash is over roams in the same update.
  if (group.mode === "scoot" && group.t <= 0) endScoot(group);
  if (group.mode === "fly") flyGroup(lake, group);
  else if (group.mode === "swim") roam(lake, group, dt);
  else if (group.mode === "shore" && group.t <= 0 && group.bank) leaveShore(lake, group, group.bank);
}

/** By season, spring first. */
const largestFlocks = [3, 5, 7, 7];

function addBrood(lake: LakeState, group: DuckGroup, ducklings: number): void {
  // The hen must be added first: scooting and the line of ducklings take the first member as the
  // leader.
  addDuck(lake, group, 0, 0, "hen");
  for (let i = 1; i <= ducklings; i++) {
    // The ducklings start in a line behind her, 0.3 m apart, against the way the group faces.
    addDuck(lake, group, -0.3 * i * Math.sin(group.yaw), -0.3 * i * Math.cos(group.yaw), "duckling");
  }
}

function addFlock(lake: LakeState, group: DuckGroup, size: number): void {
  for (let i = 0; i < size; i++) {
    const distance = i === 0 ? 0 : randomIn(0.5, 1.9);
    const angle = anyAngle();
    // Every second bird is a hen, and the others are hens with a chance of 0.35, so a flock of two
    // or more has at least one.
    const kind = i % 2 === 1 || happens(0.35) ? "hen" : "drake";
    addDuck(lake, group, Math.cos(angle) * distance, Math.sin(angle) * distance, kind);
  }
}

function addDuck(lake: LakeState, g: DuckGroup, ox: number, oz: number, kind: "hen" | "drake" | "duckling"): void {
  // Where the offset would put the duck on land, it starts at the group's centre instead, but
  // keeps the offset as its place in the group.
  const [x, z] = lake.swimOK(g.x + ox, g.z + oz, g.y) ? [g.x + ox, g.z + oz] : [g.x, g.z];
  const kid = kind === "duckling";
  const by = lake.surf(x, z, g.y);
  // biome-ignore format: table
  const duck: Duck = {
    type: "duck", ...newLakeBody(x, z, g.yaw, kid ? 0.45 : 1), ...grounded, mode: "swim", g, hen: kind === "hen", kid,
    wy: g.y, ox, oz, sp: 0, pitch: 0, by, flyY: by, onLand: false, sx: x, sz: z, delay: 0, fox: 0, foz: 0,
  };
  // The same object stands in both lists, so what the group changes on a duck also shows among the
  // birds.
  g.members.push(duck);
  lake.birds.push(duck);
}

function takesFright(lake: LakeState, { members }: DuckGroup): boolean {
  const radius = lake.scareR();
  // One duck inside the radius is enough to frighten the whole group.
  for (const duck of members) if (lake.fromThreat(duck.x, duck.z) < radius) return true;
  return false;
}

function scoot(lake: LakeState, group: DuckGroup, threat: LakeThreat): void {
  const [hen] = group.members;
  group.mode = "scoot";
  group.t = randomIn(4, 6);
  group.syaw = headingFrom(threat, hen.x, hen.z);
  // Ducks on the bank set off without delay. The group's bank stays set, because updateDuck lets a
  // duck walk back only while there is one.
  callOffBank(group, 0);
  lake.sound("quack", hen, 50, { alarm: true });
}

function endScoot(group: DuckGroup): void {
  const [hen] = group.members;
  group.mode = "swim";
  group.t = 3;
  // The hen has left the group's centre behind. Without moving it to her, the brood would swim
  // back to where it was frightened.
  group.x = group.tx = hen.x;
  group.z = group.tz = hen.z;
}

/** Each duck lingers for up to so many seconds. */
function callOffBank({ members }: DuckGroup, seconds: number): void {
  for (const duck of members) {
    // Ducks that are already on their way back keep their timer.
    if (duck.mode !== "sit" && duck.mode !== "ashore") continue;
    duck.mode = "return";
    duck.t = randomIn(0, seconds);
  }
}

function roam(lake: LakeState, group: DuckGroup, dt: number): void {
  const distance = metresFrom(group, group.tx, group.tz);
  if (distance > 0.3) {
    const heading = headingFrom(group, group.tx, group.tz);
    moveAlong(group, heading, Math.min(0.28, distance) * dt);
    steer(group, heading, 0.8 * dt);
  } else if (!group.idle) {
    // The flag lets the wait be shortened once on arrival. Without it a new wait of 2 to 7 s would
    // be drawn in every frame, and the shortest would win.
    group.idle = true;
    group.t = Math.min(group.t, randomIn(2, 7));
  }
  if (group.t > 0) return;

  group.t = randomIn(8, 22);
  group.idle = false;
  const { night, h } = lake.clock;
  // The chance applies to each choice of a new goal, not to each second, and a threat within 16 m
  // rules out a rest.
  const tired = lake.fromThreat(group.x, group.z) > 16 && happens(night ? 0.5 : h > 11 && h < 15 ? 0.3 : 0.12);
  const bank = tired ? lake.bankNear(group.x, group.z, group.y) : null;
  if (bank) goAshore(lake, group, bank);
  else chooseGoal(lake, group);
}

function chooseGoal(lake: LakeState, group: DuckGroup): void {
  // If all eight tries fail, the old goal stays and the group tries again when its timer next runs
  // out.
  for (let attempt = 0; attempt < 8; attempt++) {
    const [x, z] = pointAt(group, anyAngle(), randomIn(4, 13));
    if (!lake.swimOK(x, z, group.y) || lake.fromThreat(x, z) < 7 || lake.shoreDist(x, z, 4) > 4) continue;
    // The group moves in a straight line and does not test its way, so the whole line must be
    // water.
    if (!lake.lineWater(group.x, group.z, x, z, group.y)) continue;
    group.tx = x;
    group.tz = z;
    return;
  }
}

function goAshore(lake: LakeState, group: DuckGroup, bank: BankSpot): void {
  group.mode = "shore";
  group.bank = bank;
  group.t = randomIn(25, 70);
  // The centre waits at the water's edge while the ducks rest, ready for the way back.
  group.x = bank.ex;
  group.z = bank.ez;
  for (const duck of group.members) {
    [duck.sx, duck.sz] = restingPlace(lake, duck, bank);
    duck.mode = "ashore";
    duck.t = randomIn(0, 2.5);
  }
}

function restingPlace(lake: LakeState, duck: Duck, bank: BankSpot): Point {
  for (let attempt = 0; attempt < 6; attempt++) {
    const along = plusMinus(duck.kid ? 0.5 : 1.2);
    const inland = randomIn(0, duck.kid ? 0.4 : 1.2);
    // The bank's angle points inland, and the second term runs along the shore. At angle 0, inland
    // is +x and along is +z.
    const x = bank.x + Math.cos(bank.a) * inland - Math.sin(bank.a) * along;
    const z = bank.z + Math.sin(bank.a) * inland + Math.cos(bank.a) * along;
    if (lake.bankOK(x, z, duck.g.y)) return [x, z];
  }
  // After six failed tries the duck takes the bank's own spot.
  return [bank.x, bank.z];
}

function leaveShore(lake: LakeState, group: DuckGroup, { ex, ez, a }: BankSpot): void {
  // Going against the inland angle gives a first goal 2 m out from the edge. If that is no water
  // to swim on, the edge itself is the goal.
  const x = ex - 2 * Math.cos(a);
  const z = ez - 2 * Math.sin(a);
  group.mode = "swim";
  group.t = randomIn(5, 13);
  [group.tx, group.tz] = lake.swimOK(x, z, group.y) ? [x, z] : [ex, ez];
  group.x = ex;
  group.z = ez;
  // The ducks set off one by one within 2 s.
  callOffBank(group, 2);
}
