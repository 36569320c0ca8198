// The town's public works in the valley that a load has generated again. The saved edits then go on top.

import type { SaveRecord } from "../../api/save";
import { naturalLogBlocks } from "../../core/blocks/sets";
import { buildProject } from "../../worldgen/buildings/projects";
import { ScratchWorld } from "../../worldgen/lots/scratch-world";
import type { GameContext } from "../state";
import { stampProject } from "./growth";

type ProjectsGame = Pick<GameContext, "world" | "seed" | "hubs"> & { sim: Pick<GameContext["sim"], "projects"> };

export function restampProjects(game: ProjectsGame, record: SaveRecord | null): void {
  for (const { id, status } of Object.values(game.sim.projects)) {
    // The edits hold the planted wood, tree by tree. Planted anew, it would stand elsewhere: the dice follow the ground
    // as it was on that day, with its flowers in bloom or gone.
    if (id === "reforestation" && record && !(status === "built" && stoodTwice(game, record))) continue;
    if (status === "built") stampProject(game, id, "building");
    stampProject(game, id, status);
  }
}

/**
 * Loads once planted the wood anew, and whoever played on since knows the second one too. Such a load left a trace: each
 * log of it that lies under an edit, as under a leaf of the first wood, is saved as an overridden one.
 */
function stoodTwice({ world, seed }: ProjectsGame, { edits, naturalTreeOverrides }: SaveRecord): boolean {
  if (!Array.isArray(edits) || !Array.isArray(naturalTreeOverrides)) return false;
  const second = new ScratchWorld(world, false);
  for (const status of ["building", "built"] as const) buildProject(second, "reforestation", status, seed);
  const overridden = new Set(naturalTreeOverrides);
  let traces = 0;
  for (let i = 0; i + 1 < edits.length; i += 2) {
    if (!second.naturalTrees?.cells.has(edits[i]) || naturalLogBlocks[edits[i + 1]]) continue;
    if (!overridden.has(edits[i])) return false;
    traces++;
  }
  return traces > 0;
}
