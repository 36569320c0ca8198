// How people look, and the drawing of one person. Everybody who shows a person goes through this, so that all share
// one store of meshes. The pure steps (`dressForDay`, `personModelKey`, `sitHeight`) are in `models/people/`.
import type { LinearColour } from "../core/model-mesh";
import type { FixedLook } from "../core/people/regulars";
import type { Vec3 } from "../core/vec";
import type { EntitiesApi } from "./entities";

/** What differs from the look that a seed and an age give. */
export type LookOverrides = Readonly<FixedLook & { fig?: string; bustShape?: string }>;

/** What gives a person's mesh its shape, whatever the day. */
export interface PersonShape {
  /** "kid", "old", "cane", "slim", "avg", "broad", "heavy" or "wren". */
  build: string;
  /** Adult women only: a size from 1 to 6, and the shape letter "", "p", "t" or "w". */
  bust?: number;
  bustShape?: string;
  /** The figure letter: "H", "P" or "A" for women, "V", "K" or "N" for men, or none. */
  fig?: string;
  /** A hair style or a hat. */
  hair: string;
  /** "m" is a moustache alone. */
  beard: boolean | "m";
  /** An expression, or one of the named faces. */
  face: string;
  fem: boolean;
  /** One letter an accessory. */
  acc: string;
}

/** A person's fixed appearance. */
export interface PersonLook extends PersonShape {
  skin: LinearColour;
  hairCol: LinearColour;
  shirt: LinearColour;
  pants: LinearColour;
  coat: LinearColour;
  /** Puts on a beanie outdoors in the cold. */
  winterHat: boolean;
  scale: number;
  workShirt?: LinearColour;
  workPants?: LinearColour;
  /** "frock", "adventurer" or "vest". */
  outfit?: string;
  /** The hat stays on indoors. */
  keepHat?: boolean;
  /** Letters added while working. */
  workAcc?: string;
  /** The hair under a hat that comes off. */
  hatless?: string;
}

export type Sleeve = "short" | "long" | "coat" | "frock" | "vest";

/** A person as dressed for one drawing. Its letters, sleeve and hair may still be changed before the key is made. */
export interface ModelLook extends PersonShape {
  sleeve: Sleeve;
}

/** What a greeting does to a face. */
export type Expression = "smile" | "cross";

/** The weather that somebody outdoors dresses for. */
export interface OutfitWeather {
  /** Degrees Celsius. */
  temp?: number;
  /** Accessory letters for rain or snow. */
  rain?: string;
}

/** Whoever has a look of their own: a citizen, or a figure that brings one in `lookObj`. */
export interface LookOwner {
  id: number;
  name: string;
  age: number;
  look?: LookOverrides | null;
  lookObj?: PersonLook;
}

export interface DrawPersonOptions {
  /** In lower case; "spring" when missing. */
  season?: string;
  outdoors?: boolean;
  /** 0 to 1; 0.6 when missing. */
  mood?: number;
  sleeve?: Sleeve;
  /** Of the pose "sit": the seat's height above `y`, 0.57 when missing. */
  seatTop?: number;
  phase?: number;
  amount?: number;
  shirt?: LinearColour;
  pants?: LinearColour;
  /** The head's turn, in radians. */
  turn?: number;
}

/** The mesh for one drawing of a person. */
export interface PersonModel {
  /** The model key that was asked for. */
  readonly key: string;
  /** The name to add an instance of: the key, or a likeness until that is built. Null when nothing can be built. */
  readonly model: string | null;
}

/** A figure as it was drawn; `key` names its model. */
export interface PersonPlacement {
  key: string;
  x: number;
  y: number;
  z: number;
  yaw: number;
  scale: number;
}

export interface CratePlacement extends Omit<PersonPlacement, "key"> {
  model: string;
}

export interface CarriedCrate extends CratePlacement {
  /** Where the hands hold it, in the world. */
  grips: [Vec3, Vec3];
}

export interface FiguresApi {
  /** The same record for as long as the person's age stays. */
  citizenLook(person: LookOwner): PersonLook;
  /** A new record at every call, so keep it. The age is 45 when missing. */
  lookForName(name: string, age?: number, overrides?: LookOverrides): PersonLook;
  /** Adds one instance and answers its model key. */
  drawPerson(
    ents: EntitiesApi,
    look: PersonLook,
    pose: string,
    x: number,
    y: number,
    z: number,
    yaw: number,
    options?: DrawPersonOptions,
  ): string;
  /**
   * For whoever adds the instance himself, in every frame that he does. `look` says who it is, `day` what they wear.
   * The answer is reused by the next call for that look.
   */
  personModel(look: PersonLook, day: ModelLook, pose: string, low?: boolean): PersonModel;
  /** The crate in the arms of a figure in the pose "carry". */
  carriedCrate(person: PersonPlacement): CarriedCrate | null;

  /** Once a frame, after everybody is drawn: takes in finished meshes and drops those long out of use. */
  update(dt: number): void;
  /** Builds at once every mesh that is still awaited. */
  buildAll(): void;
  /** Forgets the looks of a valley's citizens. */
  release(): void;
}
