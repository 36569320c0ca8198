// What lies on a lawn: a bird bath all year, raked leaves in autumn, shovelled snow in winter.

import { scaleRgb } from "../../../core/colour";
import { lerp, smoothstep, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { polarPoint } from "../../kit/frames";
import { firstCap } from "../../kit/loft";
import type { Profile } from "../../kit/lofted";
import { addSmoothLathe } from "../../kit/lofted";
import { recolourMesh } from "../../kit/mesh-edits";
import { addLathe } from "../../kit/primitives";
import { mixColours, normalShade, shadeColour } from "../../kit/shading";
import { parkMillerRng } from "../../kit/variety";
import { addFlatLeaf, addYardHeap } from "./kit";

/**
 * Builds the bird bath, the leaf pile and the snow bank, each by laying down shapes and colouring
 * them by position, slope or chance. The bath's stone is weathered before the water is added, and
 * the water is then recoloured from its own first vertex on, so neither pass touches the other.
 * The leaf pile and the snow bank both start from addYardHeap: one is covered with single leaves,
 * the other only shaded.
 */
export function buildBirdBath(): ModelMesh {
  const mesh = new ModelMesh();
  const stone = "#a9a497";
  // biome-ignore format: table
  const pedestal: Profile = [[0.17, 0], [0.165, 0.05], [0.1, 0.11], [0.068, 0.3], [0.08, 0.5], [0.125, 0.6]];
  // biome-ignore format: table
  const basin: Profile = [[0.125, 0.6], [0.27, 0.66], [0.348, 0.732], [0.342, 0.756], [0.318, 0.756], [0.28, 0.705], [0, 0.69]];
  addSmoothLathe(mesh, 0, 0, pedestal, 18, stone, 0, firstCap);
  addLathe(mesh, 0, 0, basin, 22, stone);
  recolourMesh(mesh, ([x, y, z], [, up]) => {
    const moss = smoothstep(0.52, 0.72, valueNoise3(7 * x + 1, 7 * y, 7 * z)) * (up > 0.3 ? 0.5 : 0.9);
    // Only the flat top of the rim is worn pale. The basin's floor faces up as well, but it lies
    // below 0.74.
    const worn = mixColours(mixColours(stone, "#7d7e66", moss), "#c4c0b4", up > 0.8 && y > 0.74 ? 0.5 : 0);
    return scaleRgb(worn, (0.86 + 0.18 * valueNoise3(15 * x, 15 * y, 15 * z)) * normalShade(up));
  });

  const water = mesh.count;
  // The disc is a little wider than the basin is at that height, about 0.293, so its edge is
  // hidden in the stone.
  addLathe(
    mesh,
    0,
    0,
    [
      [0.302, 0.722],
      [0.15, 0.722],
      [0, 0.722],
    ],
    22,
    "#62808c",
  );
  const ripples = ([x, , z]: Vec3) =>
    mixColours("#5c7a86", "#8fb0bb", smoothstep(0.4, 0.75, valueNoise3(6 * x, 1, 6 * z)));
  return recolourMesh(mesh, ripples, water);
}

// biome-ignore format: table
const fallenLeaves = ["#a65a2a", "#7e4422", "#b98436", "#6a4528", "#8e3a22", "#9a7032", "#c27a34", "#5e4a2c"];

export function buildLeafPile(): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(57);
  const between = (low: number, high: number) => lerp(low, high, random());
  // A smooth dome that the leaves are laid on, 0.3 high in the middle. Without the clamp, a leaf
  // beyond 0.5 would take a fractional power of a negative number and get NaN.
  const heightAt = (out: number) => 0.3 * Math.max(0, 1 - (out / 0.5) ** 2) ** 0.75;
  addYardHeap(mesh, 0.465, 0.43, 0.279, "#6a4429", 3);
  for (let leaf = 0; leaf < 260; leaf++) {
    const angle = twoPi * random();
    const length = between(0.06, 0.1);
    const colour = shadeColour(fallenLeaves[Math.floor(random() * fallenLeaves.length)], between(0.85, 1.15));
    // The last 35 leaves lie flat on the grass around the heap.
    if (leaf >= 225) {
      addFlatLeaf(
        mesh,
        polarPoint(angle, between(0.48, 0.98), 0.006),
        twoPi * random(),
        0,
        length,
        0.62 * length,
        colour,
      );
      continue;
    }
    // The square root spreads the leaves evenly over the area; without it they would crowd at the
    // middle.
    const out = Math.sqrt(random()) * 0.52;
    const centre: Vec3 = [Math.cos(angle) * out, heightAt(out) + 0.012, 0.92 * Math.sin(angle) * out];
    // The dome's fall over 0.04, as an angle. The leaf is turned to point roughly inward, so
    // tilting its tip up by this angle lays it along the slope.
    const slope = Math.atan((heightAt(out - 0.02) - heightAt(out + 0.02)) / 0.04);
    addFlatLeaf(
      mesh,
      centre,
      angle + Math.PI + between(-0.6, 0.6),
      slope * between(0.8, 1.1),
      length,
      0.62 * length,
      colour,
    );
  }
  return mesh;
}

/** Bluer on its flanks. */
export function buildSnowBank(): ModelMesh {
  const mesh = new ModelMesh();
  addYardHeap(mesh, 0.62, 0.3, 0.26, "#eef2f6", 5);
  return recolourMesh(mesh, ([x, y, z], [, up]) => {
    // The edges run from high to low, so the blue grows as the surface turns from facing up to
    // facing sideways or down.
    const shadow = smoothstep(0.35, -0.3, up) * 0.75 + 0.15 * valueNoise3(7 * x, 7 * y, 7 * z);
    return scaleRgb(mixColours("#f3f6f9", "#c3cfdb", shadow), normalShade(up) * 0.97 + 0.03);
  });
}
