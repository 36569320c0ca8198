// A stag's antlers, by their number of points. An odd point grows on the -x side.

import { mixRgb } from "../../core/colour";
import { lerp, smoothstep } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { vecLerp } from "../../core/vec";
import { addPathTube } from "../kit/body-shapes";
import { bothSides } from "../kit/frames";
import { translateMesh } from "../kit/mesh-edits";
import type { SurfaceStyle } from "../kit/surfaces";
import { ell, limb } from "../kit/surfaces";
import { deerNeck } from "./deer";
import { bodyStyle, neckStyle } from "./quadruped";
import type { TagPiece } from "./tagged-model";
import { linearColours, tagColouredModel } from "./tagged-model";

const antlerColours = linearColours({ bone: "#c9b087", tip: "#f0e8d2", burr: "#7d6648" });

/** From the standing stag's head to the lying one's. The antlers stay upright there. */
const lyingRackOffset: Vec3 = [0.745, -1.39, 0];

type AntlerPiece = "burr" | "beam" | "tine";

export function buildAntlerRack(points: number, lying = false): ModelMesh {
  const style = lying ? bodyStyle : neckStyle(deerNeck);
  const burrY = deerNeck.burr[1];
  const rack = tagColouredModel<AntlerPiece>(
    (mesh, tag) => {
      for (const side of bothSides) addAntler(mesh, tag, style, side, points);
    },
    (piece, [, y]) => {
      const { bone, tip, burr } = antlerColours;
      return piece === "burr"
        ? burr
        : mixRgb(bone, tip, 0.9 * smoothstep(burrY + 0.06, burrY + 0.2 + 0.012 * points, y));
    },
  );
  return lying ? translateMesh(rack, ...lyingRackOffset) : rack;
}

function addAntler(
  mesh: ModelMesh,
  tag: TagPiece<AntlerPiece>,
  style: SurfaceStyle,
  side: number,
  total: number,
): void {
  const [burrX, burrY, burrZ] = deerNeck.burr;
  const burr: Vec3 = [side * burrX, burrY, burrZ];
  tag("burr", () => {
    ell(mesh, burr, [0.03, 0.022, 0.03], style, 8, 5);
    // The stalk that joins it to the skull.
    limb(mesh, [side * 0.035, burrY - 0.06, burrZ + 0.01], burr, 0.022, 0.018, style, 5);
  });
  const points = side < 0 ? Math.ceil(total / 2) : Math.floor(total / 2);
  if (points <= 1) {
    tag("beam", () => limb(mesh, burr, [side * 0.087, 1.795 + 0.02 * total, 0.685], 0.017, 0.006, style, 6));
    return;
  }
  const beam = beamPath(side, total);
  const tineLength = 0.09 + 0.012 * total;
  tag("beam", () => addPathTube(mesh, beam, (t) => lerp(0.02, 0.008, t), style, 6, 3));
  tag("tine", () => {
    const brow = beamPoint(beam, 0.12);
    limb(mesh, brow, [0.92 * brow[0], brow[1] + 0.45 * tineLength, brow[2] + 0.04], 0.011, 0.004, style, 5);
    // The brow tine and the beam's own end are two of the points.
    const upperTines = points - 2;
    for (let tine = 0; tine < upperTines; tine++) {
      const along = 0.3 + (0.6 * tine) / upperTines;
      const root = beamPoint(beam, along);
      const length = tineLength * (1 - 0.55 * Math.abs(along - 0.45));
      limb(mesh, root, [0.97 * root[0], root[1] + length, root[2] + 0.025], 0.012, 0.004, style, 5);
    }
  });
}

/** Out and back from the burr, then forward and in again. */
function beamPath(side: number, points: number): Vec3[] {
  const [x, y, z] = deerNeck.burr;
  const spread = 0.17 + 0.014 * points;
  const reach = Math.min(0.34, 0.12 + 0.021 * points);
  const height = 0.12 + 0.006 * points;
  return [
    [side * x, y, z],
    [side * (x + 0.06), y + 0.55 * height, 0.615],
    [side * 0.72 * spread, y + 0.9 * height, 0.625],
    [side * spread, y + height, z + 0.35 * reach],
    [side * (spread - 0.02), y + 1.05 * height, z + 0.75 * reach],
    [side * (spread - 0.1), y + 1.12 * height, z + reach],
  ];
}

function beamPoint(beam: readonly Vec3[], along: number): Vec3 {
  const place = along * (beam.length - 1);
  const segment = Math.floor(place);
  return vecLerp(beam[segment], beam[segment + 1], place - segment);
}
