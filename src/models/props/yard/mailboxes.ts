// The two mailboxes. Their paint is the instance's tint.

import { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import { addAxisPrism, addRod } from "../../kit/lofted";
import type { Outline } from "../../kit/outlines";
import { roundedRectOutline, scaleOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addBall } from "../../kit/primitives";
import { shadeColour } from "../../kit/shading";
import { addRoundedSlab, blackIron, noiseShade, tintWhite } from "./kit";

/**
 * Builds a mailbox on a post and one for a wall, out of slabs, extruded outlines and small balls.
 * Surfaces that take the instance's tint are near white and carry the tinted part; wood, iron,
 * brass-coloured plate and flag keep colours of their own. `top` is the upper face of the post's
 * board, where the box rests.
 */
const mailboxDims = { top: 1.025 };
const { tinted } = modelParts;

export function buildMailboxPost(): ModelMesh {
  const mesh = new ModelMesh();
  const { top } = mailboxDims;
  addRoundedSlab(mesh, [-0.046, 0.046], [-0.046, 0.046], "y", [0, 1.005], "#8b7b66", 0.014);
  addRoundedSlab(mesh, [-0.075, 0.075], [-0.25, 0.2], "y", [1, top], "#8b7b66");
  addRod(mesh, [0, 0.775, -0.03], [0, 0.995, -0.2], 0.015, 6, "#6e604f");
  // Grain recolours the whole mesh, so it has to run before the box is added.
  noiseShade(mesh, 1.1);

  const arch = roundedRectOutline(-0.088, -0.1, 0.088, 0.1, 0.012, 0.087, 6);
  const addShell = (wider: number, taller: number, from: number, to: number, shade: number) => {
    // The arch is scaled about its centre before it is lifted, so a larger shell grows on all
    // sides: at 1.03 it sinks 0.003 into the board.
    const outline = scaleOutline(arch, wider, taller).map(([x, y]) => [x, y + top + 0.1] as const);
    addAxisPrism(mesh, outline, "z", from, to, shadeColour(tintWhite, shade), tinted);
  };
  addShell(1, 1, -0.23, 0.198, 1);
  addShell(1.04, 1.03, 0.196, 0.212, 0.9);
  for (const z of [-0.12, 0.06]) addShell(1.035, 1.025, z, z + 0.012, 0.82);
  addBall(mesh, [0, 1.19, 0.218], 0.011, blackIron, 6);
  addBall(mesh, [0.094, 1.125, -0.13], 0.011, blackIron, 6);
  // The flag's arm starts at x = 0.092, just clear of the bands, which reach 0.088 * 1.035 =
  // 0.091. The flag itself is slightly thicker than the arm, so their faces don't coincide.
  addRoundedSlab(mesh, [-0.14, 0.07], [1.113, 1.131], "x", [0.092, 0.099], "#a3412f", 0.004);
  addRoundedSlab(mesh, [0, 0.085], [1.109, 1.183], "x", [0.0915, 0.0995], "#a3412f", 0.006);
  return mesh;
}

/** The wall's face is at z = -0.5. */
export function buildWallMailbox(): ModelMesh {
  const mesh = new ModelMesh();
  addRoundedSlab(mesh, [-0.13, 0.13], [1.02, 1.3], "z", [-0.5, -0.42], tintWhite, 0.022, tinted);
  // biome-ignore format: table
  const lid: Outline = [[-0.5, 1.28], [-0.5, 1.345], [-0.398, 1.318], [-0.392, 1.296]];
  // The outline is in z and y. The lid slopes down away from the wall and overhangs the box by
  // 0.015 at each end.
  addAxisPrism(mesh, lid, "x", -0.145, 0.145, shadeColour(tintWhite, 0.92), tinted);
  addRoundedSlab(mesh, [-0.085, 0.085], [1.236, 1.252], "z", [-0.422, -0.414], blackIron, 0.005);
  addRoundedSlab(mesh, [-0.045, 0.045], [1.07, 1.13], "z", [-0.422, -0.414], "#a8874e", 0.006);
  for (const side of bothSides) addBall(mesh, [0.1 * side, 1.29, -0.418], 0.007, blackIron, 6);
  return mesh;
}
