// The props of winter on the lake, and of the player's family. The rink's lights and snow bank are not among them:
// they depend on the rink's measures, so winter builds them when it first draws the rink.

import type { ModelTable } from "../../core/model-mesh";
import { buildBaby, buildCradle, buildKidBed } from "./seasonal/nursery";
import { buildBarrelFire, buildBurnBarrel, buildRinkPost } from "./seasonal/rink";
import { buildIceShanty } from "./seasonal/shanty";
import { buildIceHole, buildShantySnow } from "./seasonal/snow";
import { buildWeddingArch, buildWeddingChair } from "./seasonal/wedding";

export const seasonalPropModels: ModelTable = {
  ice_hole: buildIceHole,
  ice_shanty: buildIceShanty,
  shanty_snow: buildShantySnow,
  burn_barrel: buildBurnBarrel,
  barrel_fire: buildBarrelFire,
  rink_post: buildRinkPost,
  wed_arch: buildWeddingArch,
  wed_chair: buildWeddingChair,
  cradle: buildCradle,
  baby: buildBaby,
  kid_bed: buildKidBed,
};
