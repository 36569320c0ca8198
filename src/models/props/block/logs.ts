// Stacked firewood and decks of long logs. The cut ends face +z and -z.
import { lerp } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec2 } from "../../kit/frames";
import { noiseTint } from "../../kit/mesh-edits";
import { noisyCircle, type Outline, sampleAlong } from "../../kit/outlines";
import { addOutlineExtrusion } from "../../kit/primitives";
import { mixColours } from "../../kit/shading";
import { jitter, parkMillerRng, type Random, randomBetween, randomPick } from "../../kit/variety";

const barks = ["#584638", "#4d3e31", "#62503f", "#5a4a3d", "#6a5a4a"];
const splitWoods = ["#bfa07a", "#b59670", "#c7aa84", "#a98c68"];
const heartwood = "#d3ba92";
const rowHeight = 1 / 7;

type Split = "round" | "half" | "quarter";
const logWidths = { round: [0.11, 0.14], half: [0.16, 0.2], quarter: [0.13, 0.17] };

/** Two stacks, one behind the other. The top of a pile is a row lower, and that row has gaps. */
export function buildLogPile(variety: number, top: boolean): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(53 + 31 * variety + (top ? 7 : 0));
  const rows = top ? 6 : 7;
  for (const facing of [1, -1]) {
    for (let row = 0; row < rows; row++) addLogRow(mesh, row, facing, top && row === rows - 1 ? 0.35 : 0, random);
  }
  return noiseTint(mesh, 0, 6, 0.1, variety + 2);
}

function addLogRow(mesh: ModelMesh, row: number, facing: number, gapChance: number, random: Random): void {
  for (let x = -0.485; ; ) {
    const split: Split = random() < 0.18 ? "round" : random() < 0.45 ? "half" : "quarter";
    const width = randomBetween(random, logWidths[split][0], logWidths[split][1]);
    if (x + width > 0.49) return;
    const centre: Vec2 = [x + width / 2, (row + 0.5) * rowHeight];
    x += width;
    if (gapChance > 0 && random() < gapChance) continue;
    const { outline, barkEdges } = logEndOutline(split, centre, width, random);
    const bark = randomPick(random, barks);
    const wood = randomPick(random, splitWoods);
    const isBark = (edge: number) => edge < barkEdges;
    const sideColour = (edge: number) => (isBark(edge) ? bark : wood);
    const endColour = (_: Vec2, isCentre: boolean) => (isCentre ? mixColours(heartwood, wood, 0.4) : "#a8865e");
    const outerEnd = randomBetween(random, 0.46, 0.5);
    addOutlineExtrusion(mesh, outline, 0.01 * facing, outerEnd * facing, sideColour, endColour, 0, isBark);
  }
}

/** The end of a log that fills `width` of its row. Its first `barkEdges` edges are bark, the rest split wood. */
function logEndOutline(
  split: Split,
  [cx, cy]: Vec2,
  width: number,
  random: Random,
): { outline: Outline; barkEdges: number } {
  if (split === "round") {
    return { outline: noisyCircle(cx, cy, width / 2, 8, random(), 0.12, 20 * random()), barkEdges: 8 };
  }
  const arc = (count: number, sweep: number) =>
    sampleAlong(count, (t): Vec2 => {
      const reach = 1 + jitter(random, 0.04);
      return [reach * Math.cos(sweep * t), reach * Math.sin(sweep * t)];
    });
  // Both wedges are laid out from -1 to 1 each way, then turned and fitted to their place in the row.
  const isHalf = split === "half";
  const wedge: Outline = isHalf
    ? arc(6, Math.PI).map(([u, v]) => [u, 2 * v - 1])
    : [...arc(4, Math.PI / 2).map(([u, v]): Vec2 => [2 * u - 1, 2 * v - 1]), [-1, -1]];
  const turn = isHalf ? Math.PI * Math.floor(2 * random()) : (Math.PI / 2) * Math.floor(4 * random());
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  const outline = wedge.map(
    ([u, v]): Vec2 => [cx + ((u * cos - v * sin) * width) / 2, cy + (u * sin + v * cos) * 0.48 * rowHeight],
  );
  return { outline, barkEdges: isHalf ? 5 : 3 };
}

/** The x, y and radius of each log. */
// biome-ignore format: table
const deckLayouts = [
  [[-0.25, 0.25, 0.25], [0.25, 0.24, 0.24], [-0.24, 0.72, 0.23], [0.24, 0.72, 0.235]],
  [[-0.25, 0.245, 0.245], [0.25, 0.25, 0.25], [0, 0.64, 0.215], [-0.36, 0.61, 0.13], [0.36, 0.615, 0.13]],
];

/** `ends` says where the logs are ragged: "e" at +z, "b" at -z, "x" at both, "m" at neither. */
export function buildLogDeck(variety: number, ends: "e" | "b" | "m" | "x"): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(71 + 19 * variety);
  for (const [x, y, radius] of deckLayouts[variety]) {
    // All four kinds of a variety make the same draws, so that their logs line up from cell to cell.
    const outline = noisyCircle(x, y, radius, 12, random(), 0.12, 20 * random());
    const bark = randomPick(random, barks.slice(0, 4));
    const back = lerp(-0.5, -0.44, random() * Number(ends === "b" || ends === "x"));
    const front = lerp(0.5, 0.44, random() * Number(ends === "e" || ends === "x"));
    const endColour = (_: Vec2, isCentre: boolean) => (isCentre ? heartwood : "#4a382a");
    addOutlineExtrusion(
      mesh,
      outline,
      back,
      front,
      () => bark,
      endColour,
      0,
      () => true,
    );
  }
  return noiseTint(mesh, 0, 5, 0.12, variety);
}
