// A yard while it is being laid out: its plan, its generator, and the means to place things in the house's own frame.
// Facing is given as a step in that frame. Every draw is part of what a yard looks like, so their order must not change.

import { blockIds } from "../../core/blocks/registry";
import { blockSolid } from "../../core/blocks/tables";
import type { Step } from "../../core/geometry";
import type { Rng } from "../../core/rng";
import type { Vec3 } from "../../core/vec";
import type { WorldWriter } from "../../core/world/writer";
import { type HomeSite, type HouseFrame, houseFrame } from "./porch-frame";
import {
  emptyYardPlan,
  type YardPlan,
  type YardPose,
  type YardProp,
  type YardPropName,
  type YardUse,
} from "./yard-plan";

export const toStreet: Step = [0, -1];
export const toBack: Step = [0, 1];

/** How many colours the palettes of the seats and the mailboxes have. */
export const seatTints = 4;
const mailboxTints = 6;

/** One sits this far in front of a rocker's middle. */
const rockerSeatOffset = 0.1;

export class YardDraft {
  readonly frame: HouseFrame;
  readonly plan: YardPlan;

  constructor(
    readonly writer: WorldWriter,
    readonly home: HomeSite,
    use: YardUse,
    /** The ground-floor level: props stand here, and the ground lies one below. */
    readonly y: number,
    readonly rng: Rng,
  ) {
    this.frame = houseFrame(home);
    this.plan = emptyYardPlan(home, use, y);
  }

  /** The block in a local column, `up` above the floor level. */
  blockAt(u: number, v: number, up = 0): number {
    return this.writer.get(this.frame.mx(u, v), this.y + up, this.frame.mz(u, v));
  }

  /** The world position of a local point, at the floor level. */
  position(u: number, v: number): Vec3 {
    const [x, z] = this.frame.point(u, v);
    return [x, this.y, z];
  }

  pose(u: number, v: number, facing: Step): YardPose {
    return [...this.position(u, v), this.frame.yawTo(...facing)];
  }

  /** A whole number from 0 up to, but without, `count`. */
  drawBelow(count: number): number {
    return Math.floor(this.rng() * count);
  }

  /** Adds a prop and returns its index. */
  addProp(k: YardPropName, [x, y, z, yaw]: YardPose, more: Partial<YardProp> = {}): number {
    return this.plan.props.push({ k, x, y, z, yaw, ...more }) - 1;
  }

  addMailbox(k: "mailbox_post" | "mailbox_wall", pose: YardPose): void {
    this.addProp(k, pose, { tint: this.drawBelow(mailboxTints) });
  }

  /** A rocking chair with its place to sit, turned off `facing` by up to half of `spread` either way. */
  addRocker(u: number, v: number, facing: Step, spread: number): void {
    const [x, y, z, straight] = this.pose(u, v, facing);
    const yaw = straight + (this.rng() - 0.5) * spread;
    const prop = this.addProp("rocker", [x, y, z, yaw], { tint: this.drawBelow(seatTints), seat: 1 });
    const [seatX, seatZ] = [x + rockerSeatOffset * Math.sin(yaw), z + rockerSeatOffset * Math.cos(yaw)];
    this.plan.spots.sit.push([seatX, y, seatZ, yaw, "rocker", prop]);
  }

  isWindow(u: number, v: number): boolean {
    return this.blockAt(u, v, 1) === blockIds.window;
  }

  /** Hangs a mailbox on a front wall in row `v`, at the first of the columns that is plain wall. */
  hangMailbox(columns: readonly number[], v: number): void {
    const column = columns.find((u) => blockSolid[this.blockAt(u, v, 1)] && !this.isWindow(u, v));
    if (column !== undefined) this.addMailbox("mailbox_wall", this.pose(column, v - 1, toStreet));
  }
}
