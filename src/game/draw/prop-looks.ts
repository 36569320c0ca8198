// Which model and colour a prop block gets. All of it follows from the cell and the building around it, so it is
// decided once for each mesh of a chunk, and the frames only repeat the answer.

import type { ModelName } from "../../core/blocks/model-names";
import type { Rgb } from "../../core/colour";
import { fnv1a, propLookHash } from "../../core/hash";
import { fenceAboveBit, fenceBelowBit } from "../../engine/props/furniture";
import { fixtureModels } from "../../models/props/fixtures";
import { chunkColourCode, furnitureTints } from "../../models/props/furniture-tints";
import { shelfColours, shelfStyleForUse } from "../../models/props/shelf-styles";

/** A prop record of a chunk. A fence keeps its connections in `yaw`. */
export interface Prop {
  name: ModelName;
  x: number;
  y: number;
  z: number;
  yaw: number;
  variant: number;
}

/** One model instance that stands for a prop, at the middle of its cell's floor. */
export interface PropLook {
  model: string;
  yaw: number;
  tint?: Rgb;
  /** 1 for a lamp that shines after dark. */
  amount?: number;
  scale?: number;
}

/** The building that a prop stands in. */
export interface Premises {
  id: string;
  /** What is sold there. */
  use: string;
}

/** The yaw of the rail for each of the four low bits: toward +x, -x, +z and -z. */
const railYaws = [Math.PI / 2, -Math.PI / 2, 0, Math.PI];

/** `premisesOf` is asked only for props whose look depends on it. */
export function propLooks(prop: Prop, premisesOf: (prop: Prop) => Premises | null): PropLook[] {
  const { name, x, y, z, yaw, variant } = prop;
  const cellCode = propLookHash(x, y, z);
  // Furniture of one kind shares its colour throughout a building; loose pieces share it within their chunk.
  const colourCode = () => {
    if (!variant) return chunkColourCode(x, y, z);
    const premises = premisesOf(prop);
    return premises ? fnv1a(premises.id) : variant;
  };
  const tinted = (model: string, palette: string) => [
    { model, yaw, tint: pick(furnitureTints[palette], colourCode()) },
  ];

  if (name === "fence") return fenceLooks(prop);
  if (name === "lamp_street") return [{ model: name, yaw: 0, amount: 1 }];
  if (name === "table") return [{ model: name, yaw: 0 }];
  if (name in fixtureModels) return [{ model: name, yaw }];
  if (name === "armchair" || name === "sofa2") return tinted(name, "sofa2");
  if (name === "desk" || name === "desk2") return tinted(name, "desk");
  if (name === "stand") return [{ model: `stand_${(cellCode >>> 3) % 6}`, yaw }];
  if (name === "shelf") return shelfLooks(prop, cellCode, premisesOf(prop));
  if (name === "lily_pad" && !variant) return [lilyLook(prop)];
  if (!variant) return tinted(name, name);

  if (name.startsWith("book")) return tinted(`${name}_${cellCode % 3}`, "bookcase");
  if (name === "counter_shop") return tinted(name, "counter_shop");
  if (name === "counter_k") return tinted(`${name}_${cellCode % 2}`, "cabinet");
  if (name === "counter_up")
    return tinted(`${name}_${(cellCode % 2) + ((cellCode >>> 5) % 3 === 0 ? 2 : 0)}`, "cabinet");
  return tinted(name, "cabinet");
}

/** A straight run has a post on every second cell only. */
function fenceLooks({ x, z, yaw: joins }: Prop): PropLook[] {
  const straight = (joins & 15) === 3 || (joins & 15) === 12;
  const postless = straight && !(joins & (fenceAboveBit | fenceBelowBit)) && (x + z) % 2 === 1;
  const rails = railYaws.filter((_, bit) => joins & (1 << bit)).map((yaw) => ({ model: "fence_rail", yaw }));
  return postless ? rails : [{ model: joins & fenceAboveBit ? "fence_pole" : "fence_post", yaw: 0 }, ...rails];
}

function shelfLooks({ yaw, variant }: Prop, cellCode: number, premises: Premises | null): PropLook[] {
  const shape = variant - 1;
  const style = shelfStyleForUse(premises?.use ?? "");
  const tint = pick(shelfColours[style], fnv1a(premises?.id ?? "") % 997);
  const kind = shape & 4 ? (shape & 2 ? "g" : "h") : shape & 1 ? "w" : "u";
  const looks = [{ model: `shelf_${kind}${style}${cellCode & 128 ? "a" : "b"}`, yaw, tint }];
  if ((shape & 6) === 2) looks.push({ model: `shelf_c${style}`, yaw, tint });
  return looks;
}

function lilyLook({ x, z, yaw }: Prop): PropLook {
  const code = propLookHash(x, 0, z);
  const model = code % 5 === 0 ? "lily_flower" : "lily_pad";
  return { model, yaw, scale: 0.8 + 0.1 * ((code >>> 8) % 5), tint: pick(furnitureTints.lily_pad, code >>> 4) };
}

function pick(tints: readonly Rgb[] | undefined, code: number): Rgb | undefined {
  return tints?.[code % tints.length];
}
