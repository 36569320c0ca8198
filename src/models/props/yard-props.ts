// The things that make a town home look lived in. Each stands on its origin and faces +z.

import type { ModelTable } from "../../core/model-mesh";
import { buildBirdBath, buildLeafPile, buildSnowBank } from "./yard/lawn";
import { buildMailboxPost, buildWallMailbox } from "./yard/mailboxes";
import { buildSandbox, buildSwingSeat, buildSwingSet } from "./yard/playthings";
import { buildPorchSwing, buildRocker } from "./yard/porch-seats";
import { buildClothesline, buildLaundry } from "./yard/washing";
import { buildWindowBox } from "./yard/window-boxes";

/**
 * Maps the name of each yard model to the function that builds its mesh, gathering the builders of
 * the yard modules into one table.
 */
export const yardPropModels: ModelTable = {
  mailbox_post: buildMailboxPost,
  mailbox_wall: buildWallMailbox,
  rocker: buildRocker,
  porch_swing: buildPorchSwing,
  bird_bath: buildBirdBath,
  clothesline: buildClothesline,
  laundry: buildLaundry,
  swing_set: buildSwingSet,
  swing_seat: buildSwingSeat,
  sandbox: buildSandbox,
  leaf_pile: buildLeafPile,
  snow_bank: buildSnowBank,
  // Both window boxes come from one builder and differ only in its flag, so the call is wrapped to
  // fix the argument.
  window_box: () => buildWindowBox(true),
  window_box_green: () => buildWindowBox(false),
};
