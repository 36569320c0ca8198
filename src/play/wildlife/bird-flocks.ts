// Flocks of small birds. The flock's centre circles, travels, lands and rises; each bird follows its own place in it.

import type { Bird, BirdFlock } from "../../api/creatures";
import { anyAngle, eitherSign, happens, plusMinus, randomEntry, randomIn, randomWhole } from "../../core/chance";
import { clamp01, easeToward } from "../../core/math";
import { tintPalettes } from "../../engine/entities/tint-palettes";
import { circleHere, easeYaw, flyToTarget, followCircle } from "./steering";
import type { WildlifeState } from "./wildlife-state";

/** The least height of a flock's centre above the roofs that it flies over, and how far ahead it looks for them. */
const roofClearance = 6;
const lookAhead = 12;
/** A perched bird's origin above the level of its ground block. */
const perchHeight = 1.12;

export function spawnFlock(wild: WildlifeState): void {
  // Looks for dry ground between 50 and 100 metres off. If none turns up, no flock comes this
  // time.
  const place = wild.tryPos((x, z, g) => !wild.isWater(x, z, g), 50, 100);
  if (!place) return;
  const { x, z } = place;
  // The higher of the two wins. With ground at 40 and a draw of 20, a roof at 58 lifts the start
  // from 60 to 64.
  const y = Math.max(place.g + randomIn(14, 24), wild.roofline(x, z, 10) + roofClearance);
  // biome-ignore format: table
  const flock: BirdFlock = {
    x, y, z, yaw: 0, mode: "circle", t: randomIn(6, 16),
    cx: x, cz: z, r: randomIn(8, 20), ang: anyAngle(), dir: eitherSign(), tx: x, ty: y, tz: z, tx0: false, gone: false,
  };
  wild.flocks.push(flock);
  // The flock has one main tint. About seven birds in ten wear it, and the others draw their own
  // from the same palette.
  const tint = randomEntry(tintPalettes.bird);
  for (let left = randomWhole(3, 7); left > 0; left--) {
    // biome-ignore format: table
    wild.list.push({
      type: "bird", x, y, z, yaw: 0, phase: randomIn(0, 10), flock, perched: false,
      ox: plusMinus(2.5), oy: plusMinus(1), oz: plusMinus(2.5), tint: happens(0.7) ? tint : randomEntry(tintPalettes.bird),
    });
  }
}

export function updateFlock(wild: WildlifeState, flock: BirdFlock, dt: number): void {
  // The place before the move, kept so that the heading can be taken from the real displacement at
  // the end.
  const { x, z } = flock;
  flock.t -= dt;
  if (flock.mode === "circle") {
    followCircle(flock, 7, 2, dt);
    if (flock.t <= 0) chooseNext(wild, flock);
  } else if (flock.mode === "perch") {
    // A perched flock goes up when its time is over, when a threat comes within 9 metres, or when
    // day ends.
    if (flock.t <= 0 || wild.threat(x, z) < 9 || !wild.now.day) rise(wild, flock);
  } else {
    travel(wild, flock, dt);
  }

  // Asked again after the move, since the mode may just have changed. A landing flock sinks in
  // travel, and a perched one keeps its height.
  if (flock.mode !== "land" && flock.mode !== "perch") {
    // A circling flock has no set height: it goes on from where it is, but at least 10 above the
    // ground. The other modes aim for ty.
    const height = flock.mode === "circle" ? Math.max(wild.ground(flock.x, flock.z) + 10, flock.y) : flock.ty;
    const clear = roofsBelow(wild, flock) + roofClearance;
    // Below the clearance it climbs more than three times as fast, to be up before it meets the
    // roof.
    const rate = flock.y < clear ? 2 : 0.6;
    flock.y = easeToward(flock.y, Math.max(clear, height + 2 * Math.sin(wild.t / 2 + flock.r)), rate, dt);
  }
  const dx = flock.x - x;
  const dz = flock.z - z;
  // Below about 0.22 metres a second the heading is left alone, as so small a step gives no steady
  // direction. Scaling by dt squared keeps that limit the same at any frame rate.
  if (dx * dx + dz * dz > 0.05 * dt * dt) flock.yaw = easeYaw(flock.yaw, Math.atan2(dx, dz), 5, dt);
}

/** Under the whole circle, or on the next stretch of a journey. */
function roofsBelow(wild: WildlifeState, { mode, x, z, cx, cz, r, yaw }: BirdFlock): number {
  // The second look reaches past the rim of the circle, around the place where the flock is now.
  if (mode === "circle") return Math.max(wild.roofline(cx, cz, r), wild.roofline(x, z, r / 2));
  // Centred 12 metres ahead with a reach of 12, so it covers the way from the flock itself to 24
  // metres on.
  return wild.roofline(x + Math.sin(yaw) * lookAhead, z + Math.cos(yaw) * lookAhead, lookAhead);
}

export function circleAround(flock: BirdFlock, radius: number, seconds: number): void {
  flock.mode = "circle";
  flock.t = seconds;
  circleHere(flock, radius);
}

export function dropFlock({ list }: WildlifeState, flock: BirdFlock): void {
  flock.gone = true;
  // The birds are only marked here and stay in the list. Drawing passes over the dead ones.
  for (const creature of list) if (creature.type === "bird" && creature.flock === flock) creature.dead = true;
}

export function updateBird(wild: WildlifeState, bird: Bird, dt: number): void {
  // Copied from the flock in each update, because drawing picks the bird's model by it.
  bird.perched = bird.flock.mode === "perch";
  if (bird.perched) perch(wild, bird, dt);
  else fly(wild, bird, dt);
}

function chooseNext(wild: WildlifeState, flock: BirdFlock): void {
  // One draw settles the choice: below 0.4 it travels, from 0.4 to 0.7 it tries to land, and from
  // 0.7 it circles anew. A draw of 0.55 is a landing 5 to 20 metres away.
  const draw = Math.random();
  if (draw >= 0.7) {
    circleAround(flock, randomIn(8, 20), randomIn(5, 15));
    return;
  }
  const landing = draw >= 0.4;
  const angle = anyAngle();
  const distance = landing ? randomIn(5, 20) : randomIn(30, 70);
  const x = flock.x + Math.cos(angle) * distance;
  const z = flock.z + Math.sin(angle) * distance;
  if (landing && !canLand(wild, flock, x, z, distance)) {
    // The mode is still circle, so the flock flies on and draws again in four seconds.
    flock.t = 4;
    return;
  }
  flock.mode = landing ? "land" : "travel";
  flock.t = 30;
  flock.tx = x;
  flock.tz = z;
  flock.ty = wild.ground(x, z) + (landing ? perchHeight : randomIn(12, 24));
}

function canLand(wild: WildlifeState, flock: BirdFlock, x: number, z: number, distance: number): boolean {
  // Landing asks for a threat more than 14 metres away, while a perched flock rises at 9. The gap
  // keeps it from going up again as soon as it is down.
  if (!wild.passable(x, z, Infinity) || wild.threat(x, z) <= 14) return false;
  // Half the distance around the midpoint spans the whole straight way down. A roof 4 or more
  // above the landing ground rules the place out.
  return wild.roofline((x + flock.x) / 2, (z + flock.z) / 2, distance / 2) < wild.ground(x, z) + 4;
}

function travel(wild: WildlifeState, flock: BirdFlock, dt: number): void {
  // tx0 tells that the way out is already fixed, so the target is not pushed further off in each
  // frame.
  if (flock.mode === "leave" && !flock.tx0) fixWayOut(wild, flock);
  const distance = flyToTarget(flock, (flock.mode === "land" ? 5 : 9) * dt, 0.3);
  if (flock.mode === "travel" && distance < 2) {
    circleAround(flock, flock.r, randomIn(8, 18));
    // Set after circleAround, so that this angle is the one that stands.
    flock.ang = anyAngle();
  } else if (flock.mode === "land") {
    // It sinks slowly on the approach and quickly over the last three metres.
    flock.y = easeToward(flock.y, flock.ty, distance < 3 ? 3 : 0.8, dt);
    // Both the distance and the height must be close, so the last snap to ty is less than 0.15.
    if (distance >= 0.4 || Math.abs(flock.y - flock.ty) >= 0.15) return;
    flock.mode = "perch";
    flock.t = randomIn(6, 18);
    flock.y = flock.ty;
  } else if (flock.mode === "leave" && distance <= 0.3) {
    // The camera has followed it all the way.
    flock.tx0 = false;
  }
}

function fixWayOut({ center }: WildlifeState, flock: BirdFlock): void {
  // Straight away from the centre. A flock due +x of it gets a heading of a quarter turn, and so a
  // target 200 further along x.
  const heading = Math.atan2(flock.x - center[0], flock.z - center[2]);
  flock.tx0 = true;
  flock.tx = flock.x + Math.sin(heading) * 200;
  flock.tz = flock.z + Math.cos(heading) * 200;
  flock.ty = flock.y + 10;
}

function rise(wild: WildlifeState, flock: BirdFlock): void {
  wild.sound("bird", flock.x, flock.z, 30);
  circleAround(flock, randomIn(8, 18), randomIn(6, 14));
}

function perch(wild: WildlifeState, bird: Bird, dt: number): void {
  const { flock } = bird;
  const free = wild.roomFor(flock.x + 0.6 * bird.ox, flock.z + 0.6 * bird.oz, flock.y);
  // Without room at its own place the bird crowds in to the middle: an offset of 2.5 shrinks to
  // 0.25 instead of 1.5.
  const spread = free ? 0.6 : 0.1;
  bird.x = easeToward(bird.x, flock.x + spread * bird.ox, 3, dt);
  bird.z = easeToward(bird.z, flock.z + spread * bird.oz, 3, dt);
  // The sine passes 0.97 for about a twelfth of its cycle, which makes a short hop roughly every
  // two seconds. The phase keeps the birds from hopping together.
  const hop = Math.sin(3 * wild.t + bird.phase) > 0.97 ? 0.08 : 0;
  bird.y = wild.gAt(bird, bird.x, bird.z) + perchHeight + hop;
  // The chance grows with dt, so turns come at the same average rate whatever the frame rate.
  if (happens(0.4 * dt)) bird.yaw += plusMinus(1);
}

function fly(wild: WildlifeState, bird: Bird, dt: number): void {
  const { flock, phase } = bird;
  const { t } = wild;
  const landing = flock.mode === "land";
  const rate = landing ? 2.5 : 3;
  // A landing flock flattens out, so that no bird has to drop to its perch.
  const depth = landing ? clamp01((flock.y - flock.ty) / 4) : 1;
  // The three axes sway at different speeds, and the phase sets the birds apart, so the flock does
  // not move as one stiff shape.
  bird.x = easeToward(bird.x, flock.x + bird.ox + 1.2 * Math.sin(0.7 * t + phase), rate, dt);
  bird.z = easeToward(bird.z, flock.z + bird.oz + 1.2 * Math.cos(0.6 * t + phase), rate, dt);
  bird.y = easeToward(bird.y, flock.y + depth * (bird.oy + 0.6 * Math.sin(1.3 * t + phase)), rate, dt);
  // The floor is the perch height over the bird's own ground, which may be higher than the ground
  // under the flock's centre.
  bird.y = Math.max(bird.y, wild.gAt(bird, bird.x, bird.z) + perchHeight);
  bird.yaw = easeYaw(bird.yaw, flock.yaw, 6, dt);
}
