// What the gallery is asked to show, and what its page hands back to the command.
import type { LinearColour, MeshData } from "../../src/core/model-mesh";
import type { Vec3 } from "../../src/core/vec";

/** One instance of a model, as `ents.add` takes it. */
export interface Piece {
  /** The name of a registered model, or any mesh. */
  model: string | MeshData;
  at?: Vec3;
  yaw?: number;
  scale?: number;
  phase?: number;
  amount?: number;
  /** 0 unless given: a person looks ahead, an animal grazes. */
  tintMix?: number;
  tints?: readonly (LinearColour | null)[];
}

/** One cell of a sheet: pieces that are shown together. */
export interface Exhibit {
  label: string;
  pieces: readonly Piece[];
  /** A close-up: the cell shows so many metres around a point. */
  focus?: { at: Vec3; metres: number };
}

export interface ShowOptions {
  /** The turns under which each exhibit is seen. */
  yaws?: readonly number[];
  /** How far the lens looks up, in radians; below 0 it looks down on the exhibits. */
  pitch?: number;
  /** Exhibits in a row, and rows on a sheet. */
  columns?: number;
  rows?: number;
  night?: boolean;
}

export interface Sheet {
  /** The file's name without its ending. */
  name: string;
  /** The picture, in base 64. */
  png: string;
}
