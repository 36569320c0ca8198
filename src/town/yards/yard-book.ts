// What is known of the town's yards: their plans, which of their things the blocks still have room for, and who lives
// there. Both are read again every few seconds, not in every frame.

import type { CropId } from "../../api/farm";
import type { Citizen } from "../../api/people";
import type { SimApi } from "../../api/sim";
import { blockIds } from "../../core/blocks/registry";
import { cellHashXor } from "../../core/hash";
import { twoPi } from "../../core/math";
import { lotById } from "../../core/valley/lots";
import type { Vec3 } from "../../core/vec";
import { yardKeyPrefix } from "../../core/world/records";
import type { World } from "../../core/world/world";
import { instanceRow } from "../../engine/entities/still-instances";
import { cropSway } from "../../models/crops/crop-looks";
import { isResident } from "../../sim/common/citizens-state";
import type { ChatSpot, YardBed, YardPlan, YardPose, YardProp } from "../../worldgen/yards/yard-plan";
import { gardenCrops } from "../../worldgen/yards/yard-plan";
import { yardCellSets, yardColumnKey, yardRecord } from "../../worldgen/yards/yard-records";
import { derived } from "../townsfolk/layouts/derived";
import { columnAhead } from "../townsfolk/layouts/interior";
import { isWalkable } from "../townsfolk/layouts/standing";
import type { YardFurniture } from "./yard-furniture";

/** A garden bed, with the variation that its place gives it. */
export interface BedLook {
  crop: CropId;
  /** A flower's colour name. */
  colour: string | null;
  variant: number;
  x: number;
  y: number;
  z: number;
  yaw: number;
  scale: number;
  /** 0 to 1: how early it is among its neighbours. */
  lead: number;
  cellX: number;
  cellZ: number;
  /** The instance of its plant, into which each frame writes what has changed. */
  row: Float32Array;
}

/** A plan with those of its things that can be shown. */
export interface Yard {
  plan: YardPlan;
  /** By the index of the prop. */
  hasProp: readonly boolean[];
  beds: readonly BedLook[];
  boxes: readonly YardPose[];
  leaves: readonly Vec3[];
  snow: readonly YardPose[];
  /** The props that can be shown; made when the yard is first drawn. */
  furniture?: YardFurniture;
}

/** One side of a place at a fence: 0 is that of the plan's own home. */
export interface ChatEntry {
  plan: YardPlan;
  index: number;
  chat: ChatSpot;
  side: 0 | 1;
}

export interface HomeCensus {
  /** How many are under 13. */
  kids: number;
  /** From 16, by id. */
  adults: Citizen[];
}

const readingLifeMs = 5000;
const censusLifeMs = 8000;

export class YardBook {
  /** All by the home's id. */
  readonly byHome = new Map<string, Yard>();
  readonly chatAt = new Map<string, ChatEntry[]>();
  readonly home = new Map<string, HomeCensus>();
  private parkedCount = -1;
  private readAt = Number.NEGATIVE_INFINITY;
  private countedAt = Number.NEGATIVE_INFINITY;

  refresh(world: World, sim: Pick<SimApi, "lots">): void {
    const now = performance.now();
    if (world.parked.size === this.parkedCount && now - this.readAt < readingLifeMs) return;
    this.parkedCount = world.parked.size;
    this.readAt = now;
    this.byHome.clear();
    this.chatAt.clear();
    for (const key of world.parked.keys()) {
      const plan = key.startsWith(yardKeyPrefix) && yardRecord(world, key.slice(yardKeyPrefix.length));
      if (!plan || (lotById.has(plan.id) && sim.lots[plan.id]?.status !== "built")) continue;
      this.byHome.set(plan.id, checkYard(world, plan));
      for (const [index, planned] of plan.spots.chat.entries()) {
        const chat = chatWithRoom(world, plan, planned);
        if (!chat) continue;
        this.addChat(plan.id, { plan, index, chat, side: 0 });
        this.addChat(chat[8], { plan, index, chat, side: 1 });
      }
    }
  }

  people(citizens: readonly Citizen[]): void {
    const now = performance.now();
    if (now - this.countedAt < censusLifeMs) return;
    this.countedAt = now;
    this.home.clear();
    for (const citizen of citizens.filter(isResident).sort((a, b) => a.id - b.id)) {
      const census = this.home.get(citizen.homeId) ?? { kids: 0, adults: [] };
      this.home.set(citizen.homeId, census);
      if (citizen.age < 13) census.kids++;
      if (citizen.age >= 16) census.adults.push(citizen);
    }
  }

  private addChat(homeId: string, entry: ChatEntry): void {
    this.chatAt.set(homeId, [...(this.chatAt.get(homeId) ?? []), entry]);
  }
}

/**
 * Where both neighbours can stand. On one side of the planned place a wood pile or a flower bed may lie; then they meet
 * farther from the middle of the house, toward its back.
 */
function chatWithRoom(world: World, plan: YardPlan, planned: ChatSpot): ChatSpot | undefined {
  const [x, y, z, yaw, x2, , z2, yaw2, neighbour] = planned;
  const hasRoom = (home: string, x: number, z: number, yaw: number) => {
    const [cellX, cellZ] = columnAhead({ x, z, yaw }, -1);
    return isWalkable(world, cellX, y, cellZ) && !yardCellSets(world, home)?.block.has(yardColumnKey(cellX, cellZ));
  };
  const alongX = Math.abs(Math.round(Math.cos(yaw))) * Math.sign(x - plan.x);
  const alongZ = Math.abs(Math.round(Math.sin(yaw))) * Math.sign(z - plan.z);
  return [0, 1, 2, 3]
    .map((steps): ChatSpot => {
      const dx = steps * alongX;
      const dz = steps * alongZ;
      return [x + dx, y, z + dz, yaw, x2 + dx, y, z2 + dz, yaw2, neighbour];
    })
    .find(
      ([x, , z, , x2, , z2]) =>
        world.get(Math.floor(x), y, Math.floor(z)) === blockIds.fence &&
        hasRoom(plan.id, x, z, yaw) &&
        hasRoom(neighbour, x2, z2, yaw2),
    );
}

function checkYard(world: World, plan: YardPlan): Yard {
  const level = plan.y;
  const isFree = (x: number, z: number, y = level) => !world.solidAt(x, y, z);
  const onGround = (x: number, z: number) => isFree(x, z) && world.solidAt(x, level - 1, z);
  const onWall = (x: number, z: number, yaw: number) =>
    world.solidAt(x - 0.8 * Math.sin(yaw), level + 1, z - 0.8 * Math.cos(yaw));
  const hasRoom = ({ k, x, y, z, yaw }: YardProp) => {
    if (k === "porch_swing") return world.solidAt(x, y, z) && isFree(x, z);
    return k === "mailbox_wall" ? onWall(x, z, yaw) : onGround(x, z);
  };
  return {
    plan,
    hasProp: plan.props.map(hasRoom),
    beds: plan.beds.filter(([x, , z]) => onGround(x, z)).map(bedLook),
    boxes: plan.boxes.filter(([x, , z, yaw]) => isFree(x, z, level + 1) && onWall(x, z, yaw)),
    leaves: plan.leaves.filter(([x, , z]) => onGround(x, z)),
    snow: plan.snow.filter(([x, , z]) => onGround(x, z)),
  };
}

const bedLook = derived(([x, y, z, plant, variant]: YardBed): BedLook => {
  const cellX = Math.floor(x);
  const cellZ = Math.floor(z);
  const own = (stream: number) => cellHashXor(cellX, cellZ, stream);
  const crop: CropId = gardenCrops.find((name) => name === plant) ?? "flower";
  // biome-ignore format: table
  const look = {
    crop, colour: plant.split(":").at(1) ?? null, variant, cellX, cellZ,
    x: x + (own(4) - 0.5) * 0.16, y, z: z + (own(5) - 0.5) * 0.16,
    yaw: own(2) * twoPi, scale: (0.88 + 0.24 * own(3)) * (crop === "flower" ? 1 : 0.96), lead: own(21),
  };
  return { ...look, row: instanceRow(look.x, y, look.z, look.yaw, 0, cropSway[crop], look.scale, null, 0) };
});
