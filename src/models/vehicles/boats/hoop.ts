// A ring that stands across a boat: a life ring, a steering wheel's rim.
import { twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import type { Vec2 } from "../../kit/frames";
import { noCaps } from "../../kit/loft";
import { addAxisLathe } from "../../kit/lofted";
import { sampleAlong } from "../../kit/outlines";
import type { Colour } from "../../kit/shading";
import { forward } from "../kit/lamps";

/**
 * The section starts at the ring's inner edge and is back there at t = 1, so there are no ends to
 * cap. A radius of 0.3 with a tube of 0.016 spans 0.284 to 0.316 from the axis.
 */
export function addHoop(mesh: ModelMesh, centre: Vec3, radius: number, tubeRadius: number, colour: Colour): void {
  const tube = sampleAlong(
    7,
    (t): Vec2 => [radius - tubeRadius * Math.cos(twoPi * t), tubeRadius * Math.sin(twoPi * t)],
  );
  addAxisLathe(mesh, centre, forward, tube, 16, colour, 0, noCaps);
}
