// What the farmer holds in front of the camera: the rifle, and the pieces that a fishing rod is put together from.
// A held item is aimed by its instance's yaw and pitched by its amount.
import type { ModelTable } from "../../core/model-mesh";
import { modelFamily } from "../kit/family";
import { buildFist, sleeveModel } from "./fists";
import { buildBobber, buildLure, lureKinds } from "./lures";
import { buildReel, buildReelCrank, reelKinds } from "./reels";
import { buildRifle, buildRifleHands, rifleBolt, rifleBoltPositions } from "./rifle";
import { buildRodGrip, fishingLine, gripKinds, lineGuide, rodBlank, rodBlankThickness, rodNode } from "./rod";

export const heldItemModels: ModelTable = {
  rifle: buildRifle,
  rifle_hands: buildRifleHands,
  ...modelFamily("rifle_bolt", [...rifleBoltPositions.keys()], (index) => rifleBolt(rifleBoltPositions[index])),
  ...modelFamily("fk_blank", [...rodBlankThickness.keys()], (index) => rodBlank(rodBlankThickness[index])),
  fk_node: rodNode,
  fk_line: fishingLine,
  fk_guide: () => lineGuide("hanging"),
  fk_guide_up: () => lineGuide("standing"),
  fk_bob: buildBobber,
  fk_fist: () => buildFist("right"),
  fk_fist_l: () => buildFist("left"),
  fk_sleeve: () => sleeveModel("right"),
  fk_sleeve_l: () => sleeveModel("left"),
  ...modelFamily("fk_grip_", gripKinds, buildRodGrip),
  ...modelFamily("fk_reel_", reelKinds, buildReel),
  ...modelFamily("fk_crank_", reelKinds, buildReelCrank),
  ...modelFamily("fk_lure_", lureKinds, buildLure),
};
