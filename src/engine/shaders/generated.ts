// The chunks of GLSL that are written from TypeScript tables, so that the CPU and the GPU cannot disagree about them.

import { alwaysLitFlag, grassyFlag, leafyFlag, nightLitFlag, swayFlag, turfLipFlag } from "../../core/blocks/flags";
import { type BlockName, blockDefs, blockIds } from "../../core/blocks/registry";
import { ceilingPatterns, floorPatterns, wainscotPatterns, wallPatterns } from "../../core/interior-style-table";
import { worldDims } from "../../core/valley/dimensions";
import { vecCross, vecNormalize, vecSub } from "../../core/vec";
import { stackedPlantFlag, waterTopDropFlag } from "../mesher/packed-vertex";
import {
  fernLeafKey,
  fernSpecies,
  leafSchedules,
  looseLeafKey,
  looseLeafSpecies,
  type TreeSpecies,
  treeSpecies,
  winterCarry,
} from "../seasons/seasons";
import { flowerParts } from "./flower-parts";
import { leafSprayTable, type SprayLeaf } from "./leaf-sprays";

/** The map's size, the faces that shaders tell apart, and the bits of a vertex's flags. */
export function worldConstants(): string {
  return lines(
    `const float WORLD_SIZE = ${float(worldDims.W)};`,
    constants("uint", "FACE_", { top: 2, bottom: 3, plant: 6 }),
    constants("uint", "", {
      grassy_flag: grassyFlag,
      leafy_flag: leafyFlag,
      sway_flag: swayFlag,
      night_lit_flag: nightLitFlag,
      always_lit_flag: alwaysLitFlag,
      water_top_drop_flag: waterTopDropFlag,
      turf_lip_flag: turfLipFlag,
      stacked_plant_flag: stackedPlantFlag,
    }),
  );
}

// biome-ignore format: table
const paintedBlocks: readonly BlockName[] = [
  "podzol", "gravel", "fern", "reeds", "beach_grass", "cattail", "bush", "sapling", "young_tree",
  "flower_yellow", "flower_blue", "flower_white", "flower_purple", "flower_wilted",
];

/** `TILE_FERN` and so on: the atlas layers of the blocks that shaders paint in a way of their own. */
export function tileConstants(): string {
  const layers = paintedBlocks.map((name) => [name, blockDefs[blockIds[name]].tTop]);
  return constants("uint", "TILE_", Object.fromEntries(layers));
}

/** `WALL_BRICK`, `FLOOR_PARQUET` and so on: the codes in the interior style texture. */
export function patternCodes(): string {
  return lines(
    constants("int", "WALL_", wallPatterns),
    constants("int", "WAINSCOT_", wainscotPatterns),
    constants("int", "FLOOR_", floorPatterns),
    constants("int", "CEILING_", ceilingPatterns),
  );
}

/** The struct `Species`, `speciesAt(row)`, and the constants of the leaf keys. */
export function speciesTable(): string {
  return lines(
    constants("int", "", {
      leaf_schedules: leafSchedules,
      fern_leaf_key: fernLeafKey,
      loose_leaf_key: looseLeafKey,
      fern_species: fernSpecies,
      loose_leaf_species: looseLeafSpecies,
    }),
    "struct Species {",
    "  float turnsAt, turnSpread, turnLength, dropAt, dropLength, keep, budsAt, budSpread;",
    "  vec3 early, peak, late, twig;",
    "};",
    "Species speciesAt(int row) {",
    ...treeSpecies.slice(0, -1).map((species, row) => `  if (row == ${row}) return ${speciesValue(species)};`),
    `  return ${speciesValue(treeSpecies[treeSpecies.length - 1])};`,
    "}",
  );
}

function speciesValue({ s0, spread, dur, dropAt, dropLen, keep, sp0, spSpread, c, twig }: TreeSpecies): string {
  const times = [s0, spread, dur, dropAt, dropLen, keep, sp0 - winterCarry, spSpread].map(float);
  return `Species(${[...times, ...c.map(vector), vector(twig)].join(", ")})`;
}

/** The corners (`FLOWER_P`), normals (`FLOWER_N`) and regions (`FLOWER_R`) of a flower's parts. */
export function flowerTable(): string {
  const corners = flowerParts.flatMap((part) => part.corners.map(vector));
  const normals = flowerParts.map(({ corners: [first, second, third] }) =>
    vector(vecNormalize(vecCross(vecSub(second, first), vecSub(third, first)))),
  );
  const regions = flowerParts.map((part) => `INFO_${part.region.toUpperCase()}`);
  return lines(
    constants("uint", "", { flower_parts: flowerParts.length }),
    array("vec3", "FLOWER_P", corners),
    array("vec3", "FLOWER_N", normals),
    array("uint", "FLOWER_R", regions),
  );
}

/**
 * Three macros that each call `layLeaf` for twelve leaves. This runs for every pixel of every crown, and some drivers
 * copy a whole constant array each time that a loop indexes it, so the calls are written out.
 */
export function leafSprayMacros(): string {
  const macros = ["LAY_FIRST_LEAVES", "LAY_MIDDLE_LEAVES", "LAY_LAST_LEAVES"];
  const count = leafSprayTable.length / macros.length;
  const calls = leafSprayTable.map(layLeafCall);
  return lines(
    ...macros.map(
      (name, third) => `#define ${name}(search) ${calls.slice(third * count, (third + 1) * count).join(" ")}`,
    ),
  );
}

function layLeafCall({ x, y, angle, halfLength, halfWidth, tone }: SprayLeaf): string {
  const size = vector([1 / halfLength, 1 / halfWidth, halfWidth, tone]);
  return `layLeaf(search, ${vector([x, y])}, ${vector([Math.cos(angle), Math.sin(angle)])}, ${size});`;
}

function constants(type: "int" | "uint", prefix: string, values: Readonly<Record<string, number>>): string {
  const suffix = type === "uint" ? "u" : "";
  return lines(
    ...Object.entries(values).map(
      ([name, value]) => `const ${type} ${prefix}${name.toUpperCase()} = ${value}${suffix};`,
    ),
  );
}

function array(type: string, name: string, items: readonly string[]): string {
  return `const ${type} ${name}[${items.length}] = ${type}[](${items.join(", ")});`;
}

function vector(components: readonly number[]): string {
  return `vec${components.length}(${components.map(float).join(", ")})`;
}

function float(value: number): string {
  return value.toFixed(8);
}

function lines(...texts: string[]): string {
  return texts.join("\n");
}
