// What stands in a yard all year, sorted by how it moves.
import { hexToLinear, type Rgb } from "../../core/colour";
import { pickWrapped } from "../../core/math";
import { StillInstances } from "../../engine/entities/still-instances";
import { swingSetDims } from "../../models/props/yard/playthings";
import type { YardPlan, YardProp } from "../../worldgen/yards/yard-plan";
import { type SwingKind, swingKey } from "./swings";

/** A prop that is shown, and its place in the plan's list. */
interface ShownProp extends YardProp {
  /**
   * Position in the unfiltered `props` list, taken before filtering. With three props of which the
   * second is for children, a childless home still gives the third index 2, so its swing key does
   * not shift.
   */
  index: number;
}

/** It swings with whoever sits on it. Its kind is also its model's name. */
interface Seat {
  kind: SwingKind;
  key: string;
  x: number;
  y: number;
  z: number;
  yaw: number;
  colour: Rgb | null;
}

/**
 * A prop can stand in more than one list: a swing set's frame is in `still` while its seats are in
 * `seats`, and a clothesline is in `still` and again in `clotheslines`, where the washing is hung
 * on it.
 */
export interface YardFurniture {
  still: StillInstances;
  seats: readonly Seat[];
  clotheslines: readonly ShownProp[];
}

// biome-ignore format: table
const mailboxColours = ["#3f5a46", "#8a3b2f", "#2c2b2a", "#36485f", "#d8d0bc", "#9ea3a4"].map(hexToLinear);
const seatColours = ["#b08860", "#ebe7dc", "#97a587", "#7d5a3e"].map(hexToLinear);

export function furnish({ id, props }: YardPlan, hasProp: readonly boolean[], hasKids: boolean): YardFurniture {
  const shown = props
    .map((prop, index) => ({ ...prop, index }))
    .filter(({ index, kids }) => hasProp[index] && (hasKids || !kids));
  return {
    still: new StillInstances((ents) => {
      for (const { k: model, x, y, z, yaw, tint = 0 } of shown) {
        // These two move as a whole, so `seatsOf` returns them instead. Added here too, they would
        // be drawn twice, once without motion.
        if (model === "rocker" || model === "porch_swing") continue;
        const isMailbox = model === "mailbox_post" || model === "mailbox_wall";
        ents.add(model, x, y, z, yaw, 0, 0, 1, isMailbox ? pickWrapped(mailboxColours, tint) : null);
      }
    }),
    seats: shown.flatMap((prop) => seatsOf(id, prop)),
    clotheslines: shown.filter(({ k }) => k === "clothesline"),
  };
}

function seatsOf(homeId: string, { k: model, x, y, z, yaw, tint = 0, index }: ShownProp): Seat[] {
  if (model === "rocker" || model === "porch_swing") {
    return [{ kind: model, key: swingKey(homeId, index), x, y, z, yaw, colour: pickWrapped(seatColours, tint) }];
  }
  if (model !== "swing_set") return [];
  // Each offset runs along the frame's own crossbar, turned by `yaw`: at 0 an offset of 0.5 adds
  // 0.5 to x, at a quarter turn it takes 0.5 from z. The offset also goes into the key, which
  // keeps the seats of one frame apart.
  return swingSetDims.xs.map((offset) => ({
    kind: "swing_seat",
    key: swingKey(homeId, index, offset),
    x: x + offset * Math.cos(yaw),
    y: y + swingSetDims.y,
    z: z - offset * Math.sin(yaw),
    yaw,
    colour: null,
  }));
}
