// What is made of snow: the slush round a drilled hole, the load on the shanty's roof, and the bank round the rink.

import type { Rgb } from "../../../core/colour";
import { scaleRgb } from "../../../core/colour";
import { shantyRoofHeight } from "../../../core/fish/winter-layout";
import { clamp01, lerp, smoothstep, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import type { Triangle } from "../../kit/facets";
import { facetNormal } from "../../kit/facets";
import { polarPoint } from "../../kit/frames";
import type { Profile } from "../../kit/lofted";
import { addLoftEllipsoid } from "../../kit/lofted";
import { recolourMesh } from "../../kit/mesh-edits";
import type { Ring } from "../../kit/outlines";
import { horizontalRing, listOf, sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addLathe } from "../../kit/primitives";
import { addPolygon, asColour, mixColours, normalShade, shadeColour, white } from "../../kit/shading";
import { parkMillerRng } from "../../kit/variety";

export const snowColours = { lit: "#eef2f5", shade: "#c9d6df", deepShade: "#9fb0be" };

// biome-ignore format: table
const slushProfile: Profile = [[0.127, 0.034], [0.16, 0.05], [0.22, 0.046], [0.3, 0.03], [0.38, 0.012], [0.45, -0.002]];

/** The instance's tint pales the water as it skins over. */
export function buildIceHole(): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(7);
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0.105, 0.004], [0.002, 0.004]], 26, "#122a33", modelParts.tinted, 1);
  const ice = mesh.count;
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0.127, 0.034], [0.105, 0.003]], 26, white);
  const ripple = (a: number) =>
    0.13 * Math.sin(3 * a + 1.1) + 0.08 * Math.sin(5 * a + 0.3) + 0.05 * Math.sin(9 * a + 2);
  const rings = slushProfile.map(([radius, y], ring) =>
    horizontalRing(0, 0, radius, y, 26, (a) => 1 + (ring / 5) * ripple(a)),
  );
  addSnowSheet(
    mesh,
    rings.map((ring) => [...ring, ring[0]]),
    () => asColour(snowColours.lit),
  );
  for (let chip = 0; chip < 11; chip++) {
    const angle = random() * twoPi;
    const distance = 0.16 + 0.2 * random();
    const size = 0.02 + 0.025 * random();
    addLoftEllipsoid(
      mesh,
      polarPoint(angle, distance, 0.035 - 0.06 * distance),
      1.3 * size,
      0.7 * size,
      size,
      7,
      white,
    );
  }
  return recolourMesh(mesh, slushColour, ice);
}

function slushColour([x, y, z]: Vec3, normal: Vec3): Rgb {
  const { lit, shade, deepShade } = snowColours;
  const mottled = mixColours(lit, shade, smoothstep(0.45, 0.7, valueNoise3(9 * x + 3, 9 * y, 9 * z)));
  return scaleRgb(
    mixColours(mottled, deepShade, 0.6 * smoothstep(0.2, 0.12, Math.hypot(x, z))),
    normalShade(normal[1]),
  );
}

/** In the shanty's frame. It thins to nothing at the roof's edges. */
export function buildShantySnow(): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(3);
  const rows = sampleAlong(10, (across) =>
    sampleAlong(13, (along): Vec3 => {
      const x = lerp(-1.1, 1.1, across);
      const z = lerp(-1.32, 1.32, along);
      const depth = clamp01(Math.min(1.1 - Math.abs(x), 1.32 - Math.abs(z)) / 0.18);
      return [x, shantyRoofHeight(z) + 0.045 + 0.075 * Math.sqrt(depth) * (0.85 + 0.3 * random()), z];
    }),
  );
  addSnowSheet(mesh, rows, (upward) => shadeColour(snowColours.lit, 0.9 + 0.1 * upward));
  return mesh;
}

/** How far outside the rink's edge, and how high. */
// biome-ignore format: table
const bankProfile: Profile = [[-0.15, 0], [0.1, 0.22], [0.45, 0.34], [0.85, 0.24], [1.2, 0]];
const bankSegments = 72;

/** Round an ellipse about the origin. It lies flat at the entrance, whose angle runs from +x toward +z. */
export function buildRinkSnowBank(rx: number, rz: number, gapAngle: number): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(11);
  const lumps = listOf(bankSegments, () => 0.75 + 0.5 * random());
  const rings = bankProfile.map(([offset, peak]) =>
    listOf(bankSegments + 1, (step): Vec3 => {
      const angle = (twoPi * step) / bankSegments;
      const built = smoothstep(0.14, 0.3, Math.acos(Math.cos(angle - gapAngle)));
      const height = peak * built * lumps[step % bankSegments] * (0.85 + 0.15 * Math.sin(7 * angle));
      return [Math.cos(angle) * (rx + offset), height - 0.04, Math.sin(angle) * (rz + offset)];
    }),
  );
  const { lit, shade } = snowColours;
  addSnowSheet(mesh, rings, (upward) => scaleRgb(mixColours(lit, shade, 0.25 * (1 - upward)), 0.88 + 0.12 * upward));
  return mesh;
}

/** Flat triangles between rows of points, all facing up, each coloured by the y of its normal. */
function addSnowSheet(mesh: ModelMesh, rows: readonly Ring[], colourOf: (upward: number) => Rgb): void {
  const addTriangle = (...corners: Triangle) => {
    const normal = facetNormal(corners, [0, 1, 0]);
    if (normal) addPolygon(mesh, corners, normal, colourOf(normal[1]), modelParts.still, 1);
  };
  for (let row = 1; row < rows.length; row++) {
    const [near, far] = [rows[row - 1], rows[row]];
    for (let k = 1; k < near.length; k++) {
      addTriangle(near[k - 1], near[k], far[k]);
      addTriangle(near[k - 1], far[k], far[k - 1]);
    }
  }
}
