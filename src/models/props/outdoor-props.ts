// The models of outdoor prop blocks. The origin is the middle of the cell's floor, the front is +z and a wall is at
// z = -0.5. None moves by itself: buoys bob and flags turn because the drawing moves their instances.
import type { ModelTable } from "../../core/model-mesh";
import { modelFamily } from "../kit/family";
import { buildAwning, buildParasol } from "./outdoor/awnings";
import { buildLounger, buildTowel } from "./outdoor/beach";
import { buildDumpster, buildNewsBox, buildRollOff, buildWheelieBin } from "./outdoor/bins";
import { buildCanoe, buildSurfboard, buildSurfSign } from "./outdoor/boards";
import { buoyModels } from "./outdoor/buoys";
import { buildFlag, buildFlagpole } from "./outdoor/flagpole";
import { buildGraveKerb, buildHeadstone } from "./outdoor/graves";
import {
  buildBollard,
  buildFishnet,
  buildPiling,
  buildRopeCoil,
  buildRopePost,
  buildRopeSwag,
} from "./outdoor/harbour";
import { buildFireRing, buildGrill, buildPicnicTable, buildPropaneTank } from "./outdoor/picnic";
import { buildSpringRider, buildSwing } from "./outdoor/playground";
import { buildRodRack, buildSkiRack } from "./outdoor/racks";
import { buildBaitCooler, buildConeSign, buildFuelPump, buildTelescope } from "./outdoor/roadside";
import { buildDomeTent, buildRidgeTent } from "./outdoor/tents";

/** Which ends of a piece are closed: 1 the one at -x, 2 the one at +x. */
const endSets = [0, 1, 2, 3];

/**
 * Each name stands for a function that builds its mesh on request. The entries written as arrow
 * functions fix a builder's arguments under a plain name, so filling in the table does not run
 * those builders. If a spread family and another entry share a name, the later one replaces the
 * earlier without an error.
 */
export const outdoorPropModels: ModelTable = {
  ...modelFamily("awning_1_", endSets, (sides) => buildAwning(1, sides)),
  ...modelFamily("awning_2_", endSets, (sides) => buildAwning(2, sides)),
  ...modelFamily("parasol_", ["table", "stand", "beach"], buildParasol),
  lounger: buildLounger,
  ...modelFamily("towel_", [0, 1, 2], buildTowel),
  tent_ridge: buildRidgeTent,
  tent_dome: buildDomeTent,
  fire_ring: buildFireRing,
  picnic_table: buildPicnicTable,
  ...buoyModels,
  // The suffix stands for the two flags: m sets neither, t the first, b the second and s both, so
  // the four names cover each combination.
  fishnet_m: () => buildFishnet(false, false),
  fishnet_t: () => buildFishnet(true, false),
  fishnet_b: () => buildFishnet(false, true),
  fishnet_s: () => buildFishnet(true, true),
  rope_coil: buildRopeCoil,
  bollard: buildBollard,
  piling: () => buildPiling(true),
  piling_mid: () => buildPiling(false),
  ...modelFamily("headstone_", [0, 1, 2, 3, 4, 5], buildHeadstone),
  grave_kerb: buildGraveKerb,
  ...modelFamily("surfboard_", [1, 2, 3], buildSurfboard),
  surf_sign: buildSurfSign,
  cone_sign: buildConeSign,
  news_box: buildNewsBox,
  wheelie_bin: buildWheelieBin,
  dumpster: buildDumpster,
  bbq: buildGrill,
  propane: buildPropaneTank,
  ...forAllEnds((ends) => ({
    // The number in the key is the end set that the builder gets, so for ends 3 this callback
    // yields ski_rack_3, rod_rack_3, ski_rack_3b and rod_rack_3b.
    [`ski_rack_${ends}`]: () => buildSkiRack(ends, 0),
    [`rod_rack_${ends}`]: () => buildRodRack(ends, 0),
    // The b twins differ from the plain ones only in the second argument, 1 instead of 0.
    [`ski_rack_${ends}b`]: () => buildSkiRack(ends, 1),
    [`rod_rack_${ends}b`]: () => buildRodRack(ends, 1),
  })),
  canoe: buildCanoe,
  ...modelFamily("flagpole_", ["base", "mid", "top"], buildFlagpole),
  flag: buildFlag,
  bait_cooler: buildBaitCooler,
  fuel_pump: buildFuelPump,
  telescope: buildTelescope,
  rope_post: buildRopePost,
  rope_swag: buildRopeSwag,
  ...forAllEnds((ends) => ({
    // Here the b twin differs in an offset, 0.06 against -0.04, so the same swing exists in two
    // poses.
    [`swing_${ends}`]: () => buildSwing(ends, -0.04),
    [`swing_${ends}b`]: () => buildSwing(ends, 0.06),
  })),
  ...modelFamily("rider_", ["fish", "duck"], buildSpringRider),
  rolloff: buildRollOff,
};

/**
 * Calls the callback once for each end set and pours the resulting tables into one. The callback
 * makes its own keys, so each key must contain `ends`: otherwise the table for 3 would overwrite
 * those for 0, 1 and 2. Being a function declaration, it can be called by the table above it, but
 * `endSets` is a const and has to stay ahead of that table.
 */
function forAllEnds(modelsOf: (ends: number) => ModelTable): ModelTable {
  return Object.fromEntries(endSets.flatMap((ends) => Object.entries(modelsOf(ends))));
}
