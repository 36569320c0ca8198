// Where fruit sits on a plant. Fruit is drawn apart from its plant, so that it can swell and change colour smoothly.
import type { CropId } from "../../api/farm";
import { twoPi } from "../../core/math";
import type { Rng } from "../../core/rng";
import { listOf } from "../kit/outlines";
import { around, type FruitAnchor, randomAngle } from "./plant-mesh";

/**
 * Turns a growth stage and a random generator into the places where a crop's fruit sits, as tuples
 * of position, scale and yaw. The table picks a rule by crop; below its first fruiting stage a
 * rule returns an empty list without drawing a number. The helpers take their numbers in a fixed
 * order, so adding or moving a draw shifts what follows it.
 */
type AnchorBuilder = (stage: number, rng: Rng) => FruitAnchor[];

export const fruitAnchorBuilders: Readonly<Partial<Record<CropId, AnchorBuilder>>> = {
  corn: (stage, rng) => (stage < 3 ? [] : earAnchors(rng)),
  tomato: (stage, rng) => (stage < 3 ? [] : listOf(3, (truss) => trussAnchors(truss, rng)).flat()),
  strawberry: (stage, rng) => (stage < 3 ? [] : listOf(7, (berry) => berryAnchor(berry, rng))),
  bean: (stage, rng) => (stage < 3 ? [] : listOf(9, () => podAnchor(rng))),
  // buildFlower ends up to five stems on the anchors it is handed, by index, so this count and
  // this stage must keep step with stemCounts and firstBloomingStage.
  flower: (stage, rng) => (stage < 2 ? [] : listOf(5, (bloom) => bloomAnchor(bloom, stage > 2, rng))),
};

/** An ear leans toward its own +x, which a yaw of minus its angle turns away from the stalk. */
function earAnchors(rng: Rng): FruitAnchor[] {
  const first = randomAngle(rng);
  // A second ear stands 0.8 to 1.2 half turns from the first; ear 0 multiplies its draw by zero
  // but still uses it up.
  return listOf(rng() < 0.65 ? 2 : 1, (ear) => {
    const angle = first + ear * Math.PI * (0.8 + 0.4 * rng());
    return [...around(angle, 0.055, 2.15 * (0.44 - 0.1 * ear)), 1 - 0.1 * ear, -angle];
  });
}

function trussAnchors(truss: number, rng: Rng): FruitAnchor[] {
  const [x, y, z] = around(2.1 * truss + 0.8 * rng(), 0.16 + 0.1 * rng(), 0.9 * (0.35 + 0.35 * rng()));
  return listOf(2 + Math.floor(3 * rng()), (fruit) => {
    const [dx, dz] = [0.07 * (rng() - 0.5), 0.07 * (rng() - 0.5)];
    // The step of 0.04 exceeds the jitter of 0.03, so a later fruit always hangs lower than the
    // one before.
    return [x + dx, y - 0.04 * fruit - 0.03 * rng(), z + dz, 0.8 + 0.35 * rng(), randomAngle(rng)];
  });
}

function berryAnchor(berry: number, rng: Rng): FruitAnchor {
  const point = around(0.9 * berry + 0.5 * rng(), 0.12 + 0.17 * rng(), 0.012 + 0.03 * rng());
  return [...point, 0.85 + 0.3 * rng(), randomAngle(rng)];
}

function podAnchor(rng: Rng): FruitAnchor {
  const angle = randomAngle(rng);
  // The pod's place and yaw share one angle: addPod curves toward +x, which this yaw turns
  // outward.
  return [...around(angle, 0.06 + 0.06 * rng(), 1.45 * (0.2 + 0.65 * rng())), 0.85 + 0.3 * rng(), -angle];
}

function bloomAnchor(bloom: number, ripe: boolean, rng: Rng): FruitAnchor {
  const angle = (twoPi * bloom) / 5 + 0.8 * rng();
  // Both cases draw equally often, so from the same random state a ripening bloom keeps its
  // direction and distance and only rises and grows.
  const point = around(angle, 0.08 + 0.16 * rng(), (ripe ? 0.5 : 0.45) * (0.75 + 0.35 * rng()));
  return [...point, (ripe ? 1 : 0.7) * (0.85 + 0.3 * rng()), randomAngle(rng)];
}
