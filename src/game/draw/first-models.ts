// Building models while the page waits for its valley's shape, so that the first picture finds them ready.
import type { EntitiesApi, GpuModel } from "../../api/entities";
import type { GameMode } from "../../api/game";

/** Who sees the valley first. */
export type FirstMode = Extract<GameMode, "title" | "farmer">;

/**
 * What the title sees of the town and the lake, the largest models first. Whatever is missing here is built within the
 * first picture; the few that are left out take less than a millisecond each.
 */
// biome-ignore format: list
const seenFromTitle = [
  "trawler", "window_box", "skiff", "sailboat", "hay_0", "hay_1", "hay_2", "hay_3",
  "lamp_chand", "lamp_iron", "lamp_shop", "lamp_school", "lamp_globe", "lamp_drum", "lamp_wall", "lamp_panel",
  "logpile_0", "logpile_1", "logpile_2", "logpile_top_0", "logpile_top_1", "bench", "sandbox", "rocker", "porch_swing",
  "lamp_street", "lamp_post_base", "lamp_post_top", "awning_1_0", "awning_1_1", "awning_1_2", "awning_1_3", "awning_2_3",
  "chair", "table", "lily_flower", "clothesline", "flag", "flagpole_base", "sig_car", "sig_walk",
];

/** Answers undefined once there is nothing left to do. A farmer goes into the farmhouse, whose furniture comes first. */
export function buildFirstModel(ents: Pick<EntitiesApi, "buildNextModel">, mode: FirstMode): GpuModel | undefined {
  return ents.buildNextModel(mode === "title" ? seenFromTitle : undefined);
}
