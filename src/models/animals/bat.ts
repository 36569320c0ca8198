// The bat, which is only ever seen flying.
import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { bothSides } from "../kit/frames";
import { mixColours } from "../kit/shading";
import { addFacetEllipsoid, addWings, type WingShape } from "./bird-kit";

const batColours = { body: "#4b392d", wing: "#2a221e", ear: "#3a2c24" };

const batWing: WingShape = {
  spanFrom: 0.015,
  spanTo: 0.17,
  leadZ: (u) => 0.035 + 0.01 * u - 0.035 * u * u,
  chord(u) {
    const scallops = 0.8 + 0.2 * Math.abs(Math.cos(3 * Math.PI * u));
    const tip = u > 0.85 ? 0.3 + 0.7 * (1 - (u - 0.85) / 0.15) : 1;
    return (0.095 - 0.055 * u) * scallops * tip;
  },
  thickness: () => 0.003,
  height: (u) => 0.004 + 0.008 * u,
};

export function buildBat(): ModelMesh {
  const mesh = new ModelMesh();
  const { body, wing, ear } = batColours;
  addFacetEllipsoid(mesh, [0, 0, -0.005], [0.022, 0.02, 0.045], { col: body }, 7, 5);
  addFacetEllipsoid(mesh, [0, 0.008, 0.04], [0.016, 0.015, 0.017], { col: body }, 6, 4);
  for (const side of bothSides) {
    addFacetEllipsoid(mesh, [0.01 * side, 0.026, 0.038], [0.006, 0.014, 0.005], { col: ear }, 4, 3, { pitch: 0.3 });
  }
  addFacetEllipsoid(mesh, [0, -0.004, -0.06], [0.012, 0.003, 0.025], { col: wing }, 5, 3);
  addWings(mesh, batWing, (_: Vec3, normal: Vec3) => (normal[1] > 0.2 ? wing : mixColours(wing, body, 0.4)), 6, 10);
  return mesh;
}
