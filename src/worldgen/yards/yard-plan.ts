// The record of one home's yard. Paths, soil and fences are blocks in the world; everything else that a yard holds is
// listed here, for those who draw its props and send its people out to sit, dig, rake and play. It is saved as it is.

import type { Point } from "../../core/geometry";
import type { Vec3 } from "../../core/vec";
import type { ParkedYard } from "../../core/world/records";
import { type HomeSite, lotKey } from "./porch-frame";

export const gardenCrops = ["carrot", "potato", "tomato", "bean", "strawberry", "pumpkin", "corn"] as const;
export const flowerColours = ["red", "yellow", "blue", "white", "purple"] as const;

export type GardenCrop = (typeof gardenCrops)[number];
export type BedPlant = GardenCrop | `flower:${(typeof flowerColours)[number]}`;

export type YardUse = "home" | "trailer" | "townhouse";

// biome-ignore format: table
export type YardPropName =
  | "porch_swing" | "rocker" | "mailbox_post" | "mailbox_wall" | "clothesline" | "swing_set" | "sandbox" | "bird_bath";

export interface YardProp {
  /** The model's name. */
  k: YardPropName;
  x: number;
  y: number;
  z: number;
  yaw: number;
  /** An index into the model's palette. */
  tint?: number;
  /** People sit in it. */
  seat?: 1;
  /** Shifts a clothesline's washing day, 0 to 6. */
  day?: number;
  /** It is drawn only where children live. */
  kids?: 1;
}

/** Where somebody or something stands, and which way it faces. */
export type YardPose = [x: number, y: number, z: number, yaw: number];

/** A place on one of the plan's props. `offset` is the metres to the side of a swing's middle. */
export type SitSpot = [...pose: YardPose, seat: "swing" | "rocker", prop: number, offset?: number];
export type PlaySpot = [...pose: YardPose, toy: "swing" | "sand", prop: number, offset: number];

/** Two places that face each other across a fence: this home's, then the neighbour's. */
export type ChatSpot = [...own: YardPose, ...across: YardPose, neighbour: string];

export type YardBed = [x: number, y: number, z: number, plant: BedPlant, variant: number];
export type PlacedBlock = [x: number, y: number, z: number, block: number, previous: number];

export interface YardPlan extends ParkedYard {
  use: YardUse;
  props: YardProp[];
  beds: YardBed[];
  /** Window boxes; each hangs one above its y, on the wall behind it. */
  boxes: YardPose[];
  /** Where the leaves are piled in autumn, and the snow is banked in winter. */
  leaves: Vec3[];
  snow: YardPose[];
  spots: {
    sit: SitSpot[];
    garden: YardPose[];
    rake: YardPose[];
    shovel: YardPose[];
    chat: ChatSpot[];
    play: PlaySpot[];
  };
  /** Every block that the yard wrote, in order. */
  placed: PlacedBlock[];
  /** Houses only: the columns that people must not walk through. */
  block?: Point[];
  /** Houses with a porch only: the columns of its open floor. */
  porch?: { kind: "full" | "part"; cells: Point[] };
  /** Houses only: the row of the left and of the right fence; -1 for none, absent on a side without a yard. */
  fence0?: number;
  fence1?: number;
}

/** The plan of a yard with nothing in it yet, around a home whose ground floor is at `y`. */
export function emptyYardPlan(home: HomeSite, use: YardUse, y: number): YardPlan {
  return {
    yard: 1,
    kind: "yard",
    id: lotKey(home),
    use,
    y,
    x: (home.x0 + home.x1) / 2,
    z: (home.z0 + home.z1) / 2,
    props: [],
    beds: [],
    boxes: [],
    leaves: [],
    snow: [],
    spots: { sit: [], garden: [], rake: [], shovel: [], chat: [], play: [] },
    placed: [],
  };
}
