// What people do in their yards: children play, the others sit out, chat over the fence, shovel, rake or garden.
// One roll for each person and forty minutes decides it.

import type { Citizen } from "../../api/people";
import type { Layout, LayoutCell, PersonKit, PersonSpot, Stance } from "../../api/spots";
import { cellHashXor, fnv1a } from "../../core/hash";
import { seasons } from "../../core/time";
import { swingSetDims } from "../../models/props/yard/playthings";
import { porchSwingDims, rockerDims } from "../../models/props/yard/porch-seats";
import { isAtHome } from "../../sim/common/citizens-state";
import type { PlaySpot, YardPlan, YardPose } from "../../worldgen/yards/yard-plan";
import { roundFence } from "../townsfolk/layouts/standing";
import { isTaken } from "../townsfolk/spots/claims";
import { isDaytime, slotOf } from "../townsfolk/spots/spot-kit";
import type { SwingKind } from "./swings";
import { swingKey } from "./swings";
import { townDetail } from "./town-detail";
import type { YardState } from "./yard-state";

/**
 * A pose without an entry here, such as "lean", goes into its spot with a null kit.
 */
const yardPoseKits: Readonly<Record<string, PersonKit | undefined>> = {
  rake: { anim: [2.2, 0.08] },
  shovel: { anim: [2, 0.1] },
  kneel: { anim: [3, 0.3] },
  water: { anim: [0.8, 0.15] },
};
/** The spots of somebody who has nothing better to do than chat. */
const idleKey = /^(room|yard|sofa):/;
/**
 * Exactly this depth still counts as little snow: swings stay in use and neighbours chat in
 * winter, while shovelling needs more.
 */
const snowyCm = 3;

/**
 * The roll is shared by play, sitting out and chores, so one low roll can pass several of their
 * chances.
 */
interface Resident extends YardState {
  citizen: Citizen;
  lay: Layout;
  slot: number;
  /** 0 to 1. */
  roll: number;
}

type Placed = readonly [x: number, y: number, z: number, yaw: number, ...rest: unknown[]];

/**
 * The order of the questions sets who does what. Children under 13 only play. A seat is tried
 * before the check for daylight, so that people can sit on into the evening. From 13 to 15 nothing
 * else is open to them, and from 16 a chat comes before a chore. A home without a plan passes if a
 * neighbour's plan has a chat place at its fence.
 */
export function yardSpot(yards: YardState, citizen: Citizen, lay: Layout, totalHours: number): PersonSpot | null {
  const { game, book, swings, watering, climate } = yards;
  const plan = book.byHome.get(citizen.homeId)?.plan;
  if (townDetail.detail <= 0 || climate.wet || !(plan || book.chatAt.has(citizen.homeId))) return null;
  const slot = slotOf(totalHours);
  const resident = {
    game,
    book,
    swings,
    watering,
    climate,
    citizen,
    lay,
    slot,
    roll: cellHashXor(citizen.id, slot, 23165),
  };
  // A "wren" build is never active, which leaves sitting out as the only choice.
  const active = isDaytime(climate.hour) && game.figures.citizenLook(citizen).build !== "wren";
  if (citizen.age < 13) return plan && active ? play(resident, plan) : null;
  const seat = plan && sitOut(resident, plan);
  if (seat) return seat;
  if (!active || citizen.age < 16) return null;
  return chat(resident) ?? (plan ? chore(resident, plan) : null);
}

function play(resident: Resident, plan: YardPlan): PersonSpot | null {
  const { temp, snowCm, season } = resident.climate;
  if (temp <= 4 || resident.roll >= 0.55) return null;
  // Swings go by the depth of snow in any season, the other toys rest all winter, and both need
  // their prop.
  const isOpen = (spot: PlaySpot) =>
    (spot[4] === "swing" ? snowCm <= snowyCm : season !== seasons.winter) && isThere(resident, spot[5]);
  const index = pick(resident, plan.spots.play, "play", isOpen);
  if (index < 0) return null;
  const key = `yd:${plan.id}:play:${index}`;
  const [x, y, z, yaw, toy, prop, offset] = plan.spots.play[index];
  if (toy === "sand") return workAt(resident, key, "kneel", [x, y + 0.15, z, yaw]);
  const angle = ride(resident, key, swingKey(plan.id, prop, offset), "swing_seat");
  const rope = swingSetDims.y - swingSetDims.seat;
  // The body follows the arc of the seat. With a rope of 2 and an angle of 0.2 it is 0.06 - 2 *
  // 0.199, so about 0.34 behind the spot, and the seat is 0.04 higher than at rest.
  const at = movedAhead([x, y, z, yaw], 0.06 - rope * Math.sin(angle));
  const seatTop = swingSetDims.seat + rope * (1 - Math.cos(angle));
  // The cell to walk to comes from the resting place, not from `at`, which moves with the swing.
  return { key, pose: "swing", lay: resident.lay, go: goCell(resident.lay, [x, y, z, yaw]), at, out: true, seatTop };
}

function sitOut(resident: Resident, plan: YardPlan): PersonSpot | null {
  const { hour, temp, snowing } = resident.climate;
  const old = resident.citizen.age >= 67;
  const evening = hour >= 17.6 && hour < (plan.use === "home" ? 21.6 : 20);
  // A chance of 0 turns everybody away, as no roll is below it. With a roll of 0.5 at 18:00
  // somebody of 70 sits out (0.62) and somebody of 40 does not (0.4).
  const chance = evening ? (old ? 0.62 : 0.4) : old && hour >= 14 && hour < 17.6 ? 0.3 : 0;
  if (snowing || temp < 13 || resident.roll >= chance) return null;
  const index = pick(resident, plan.spots.sit, "sit", (spot) => isThere(resident, spot[5]));
  if (index < 0) return null;
  const key = `yd:${plan.id}:sit:${index}`;
  const spot = plan.spots.sit[index];
  const [x, y, z, , seat, prop] = spot;
  const hangs = seat === "swing";
  const angle = ride(resident, key, swingKey(plan.id, prop), hangs ? "porch_swing" : "rocker");
  const { drop, seat: ropes } = porchSwingDims;
  const at = movedAhead(spot, (hangs ? -ropes : rockerDims.seat) * Math.sin(angle));
  const seatTop = hangs ? drop - ropes * Math.cos(angle) : rockerDims.seat;
  const { lay } = resident;
  // A sitter's own cell comes first here, whereas goCell by itself prefers the one behind.
  return { key, pose: "sit", lay, go: lay.cellAt(x, y, z) ?? goCell(lay, spot), at, out: true, seatTop };
}

/** The first adult at home on each side of a fence, when both have the time. */
function chat(resident: Resident): PersonSpot | null {
  const { game, book, citizen, climate } = resident;
  if (climate.temp <= 5 || (climate.season === seasons.winter && climate.snowCm > snowyCm)) return null;
  const firstAtHome = (homeId: string) => book.home.get(homeId)?.adults.find(isAtHome);
  // Compared as objects: the citizen must be the very one that the census holds, and its adults
  // are in the order of their ids.
  if (firstAtHome(citizen.homeId) !== citizen) return null;
  for (const { plan, index, chat: spot, side } of book.chatAt.get(citizen.homeId) ?? []) {
    const neighbour = spot[8];
    // Rolled from the two homes and not from the person, so that both neighbours come to the same
    // answer in the same slot.
    if (cellHashXor(fnv1a(`${plan.id}|${neighbour}`), resident.slot, 50343) > 0.22) continue;
    const partner = firstAtHome(side === 0 ? neighbour : plan.id);
    if (!partner) continue;
    const key = `yd:${plan.id}:chat:${index}:`;
    const doing = game.townsfolk.walk.get(partner.id)?.key;
    // The partner may have no walk yet, be idle, or be bound for the other side of this same
    // place. For "yd:a:chat:2:0" that is "yd:a:chat:2:1".
    if (doing !== undefined && doing !== key + (1 - side) && !idleKey.test(doing)) continue;
    const own: YardPose = side === 0 ? [spot[0], spot[1], spot[2], spot[3]] : [spot[4], spot[5], spot[6], spot[7]];
    if (isFree(resident, own)) return workAt(resident, key + side, "lean", own);
  }
  return null;
}

function chore(resident: Resident, plan: YardPlan): PersonSpot | null {
  const kind = choreDue(resident, plan);
  const index = kind ? pick(resident, plan.spots[kind], kind, (spot) => canReach(resident, spot)) : -1;
  if (!kind || index < 0) return null;
  const key = `yd:${plan.id}:${kind}:${index}`;
  const spot = plan.spots[kind][index];
  const pose = kind === "garden" ? gardenPose(resident) : kind;
  // Water flows only once the gardener stands at the bed, not on the way there.
  if (pose === "water" && hasArrived(resident, key)) resident.watering.push(spot);
  return workAt(resident, key, pose, spot);
}

function choreDue({ climate, roll }: Resident, plan: YardPlan): "shovel" | "rake" | "garden" | null {
  const { season, progress, temp, snowCm, snowing } = climate;
  if (season === seasons.winter) return snowCm > snowyCm && temp > -18 && !snowing && roll < 0.34 ? "shovel" : null;
  const autumn = season === seasons.autumn;
  const hasLeaves = autumn && progress > 0.15 && plan.leaves.length > 0 && plan.spots.rake.length > 0;
  // Raking goes before gardening. The autumn chance of gardening is at most 0.12 * 1.25 = 0.15, so
  // whoever would pass it rakes instead while there are leaves and places to rake.
  if (hasLeaves && temp > 1 && roll < 0.3) return "rake";
  // From 0.75 without beds to 1.25 with 14 or more. Seven beds give 1, and so a chance of 0.3
  // outside autumn.
  const size = 0.75 + 0.5 * Math.min(1, plan.beds.length / 14);
  return temp > 6 && !(autumn && progress > 0.5) && roll < (autumn ? 0.12 : 0.3) * size ? "garden" : null;
}

function gardenPose({ citizen, slot, climate: { season, hour } }: Resident): string {
  const coolOfDay = hour < 10 || hour > 16.5;
  // In autumn, and in the heat of a summer day, the chance is 0 and gardeners kneel.
  const chance = season === seasons.spring ? 0.38 : season === seasons.summer && coolOfDay ? 0.65 : 0;
  return cellHashXor(citizen.id, slot, 119) < chance ? "water" : "kneel";
}

/** The index of the first free spot that passes, counting on from the citizen's favourite; -1 without one. */
function pick<Spot extends Placed>(
  resident: Resident,
  spots: readonly Spot[],
  name: string,
  passes?: (spot: Spot) => boolean,
): number {
  // With five spots and a hash of 0.5 the search starts at 2 and goes on with 3, 4, 0 and 1. An
  // empty list skips the loop and gives -1.
  const favourite = Math.floor(cellHashXor(resident.citizen.id, name.length, 77) * spots.length);
  for (let tried = 0; tried < spots.length; tried++) {
    const index = (favourite + tried) % spots.length;
    if ((passes?.(spots[index]) ?? true) && isFree(resident, spots[index])) return index;
  }
  return -1;
}

function isFree({ game }: Resident, [x, y, z]: Placed): boolean {
  return !isTaken(game.townsfolk.claims, x, y, z);
}

/** Some gardens have their gate behind a flower bed: only a climb over the fence leads there. */
function canReach({ lay }: Resident, spot: Placed): boolean {
  // Without any path the spot counts as out of reach.
  return lay.path(lay.door, goCell(lay, spot))?.every(({ detour }) => detour !== roundFence) ?? false;
}

/** Nobody sits on a prop that is not drawn. */
function isThere({ book, citizen }: Resident, prop: number): boolean {
  return book.byHome.get(citizen.homeId)?.hasProp[prop] ?? false;
}

/**
 * The key must match too, since somebody standing still may have arrived at another spot.
 */
function hasArrived({ game, citizen }: Resident, key: string): boolean {
  const walk = game.townsfolk.walk.get(citizen.id);
  return walk?.key === key && !walk.isUnderWay;
}

/** The angle of a swing, which is set going once its rider is there. */
function ride(resident: Resident, spotKey: string, key: string, kind: SwingKind): number {
  // Swings.endFrame clears these marks, so a rider has to be marked anew in each frame.
  if (hasArrived(resident, spotKey)) resident.swings.occupied.add(key);
  return resident.swings.angle(key, kind, resident.game.realT);
}

/** A spot that is slid onto, and so must be claimed here. */
function workAt({ game, lay }: Resident, key: string, pose: string, spot: YardPose): PersonSpot {
  const at = movedAhead(spot, 0);
  // From here on isFree refuses this place to others. The same object is returned as `at`, so
  // moving one would move the claim.
  game.townsfolk.claims.push(at);
  return { key, pose, lay, go: goCell(lay, spot), at, out: true, glide: true, kit: yardPoseKits[pose] ?? null };
}

function goCell(lay: Layout, spot: Placed): LayoutCell | null {
  const [x, y, z] = spot;
  // The cell 0.6 behind the spot comes first, so that the walk ends at the person's back and not
  // on what they face. The door is the last resort.
  const behind = movedAhead(spot, -0.6);
  return lay.cellAt(behind.x, y, behind.z) ?? lay.cellAt(x, y, z) ?? lay.near(x, y, z) ?? lay.door;
}

/**
 * A yaw of 0 faces along z and a quarter turn along x; negative metres go backwards.
 */
function movedAhead([x, y, z, yaw]: Placed, metres: number): Stance {
  return { x: x + metres * Math.sin(yaw), y, z: z + metres * Math.cos(yaw), yaw };
}
