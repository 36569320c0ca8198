// Keeping the blocks in step with what the town has built. Each thing is stamped when its state differs from the one
// that `gstate` remembers, and since that is saved with the edits, a loaded world is never stamped twice.

import type { LotState } from "../../api/growth";
import type { ProjectStatus } from "../../api/politics";
import { finiteOr } from "../../core/math";
import { fixedBuildings, townProjects } from "../../core/valley/buildings";
import { windTurbineHubs } from "../../core/valley/landmarks";
import { mineralPit } from "../../core/valley/layout";
import { type LotDef, lotById, lotDefs } from "../../core/valley/lots";
import { buildProject } from "../../worldgen/buildings/projects";
import { buildLot } from "../../worldgen/lots/build-lot";
import { decayLot, reopenBuilding } from "../../worldgen/lots/decay";
import { gradeDoorsteps } from "../../worldgen/lots/doorsteps";
import { breakGround } from "../../worldgen/lots/groundworks";
import { sweepingLeaves } from "../../worldgen/lots/loose-leaves";
import { roadworks } from "../../worldgen/lots/road-groups";
import type { LotExtras } from "../../worldgen/parts/lot-extras";
import { buildCoalMine } from "../../worldgen/sites/coal-mine";
import { growMineTrash } from "../../worldgen/sites/mine-spill";
import { cutOpenPit } from "../../worldgen/sites/open-pit";
import type { GameContext } from "../state";

export type GrowingGame = Pick<
  GameContext,
  "world" | "sim" | "seed" | "gstate" | "live" | "earthworks" | "_lotBase" | "flora" | "hasValley" | "doors"
>;

/** Of each frame, while a wooded hillside is cut for a road or a lot. */
const earthworksMs = 4;
/** Of the sites that are roads. */
const roadPrefix = "road ";

/**
 * In play one call builds one lot at most, or does a little of its earthworks, and answers false when more may be waiting.
 * With `force`, as a world is created, everything is brought up to date at once.
 */
export function syncGrowth(game: GrowingGame, force = false): boolean {
  const caughtUp = stampRoads(game, force) && stampLots(game, force);
  stampCoalMine(game);
  stampOpenPit(game);
  stampMineSpill(game);
  game.flora.regrow(force);
  stampFixedBuildings(game);
  // Older farms have doors that open toward a bank.
  if (force) for (const id of [...lotById.keys(), ...Object.keys(townProjects)]) gradeDoorsteps(game.world, id);
  if (game.hasValley) game.doors.refreshIfChanged();
  return caughtUp;
}

/** The rink fills what the lake's own ice leaves open, so it comes after. */
export function syncWaters(game: GameContext): void {
  game.lakeIce.sync();
  game.dam.sync();
  game.winter.syncRink();
}

/** For autosaves, which can wait. */
export function isRoadUnderWay({ earthworks }: GrowingGame): boolean {
  return earthworks?.site.startsWith(roadPrefix) === true;
}

/** Before a save: a winding road follows the land that it finds, and would run otherwise over its own half. */
export function finishRoad(game: GrowingGame): void {
  if (isRoadUnderWay(game)) stampRoads(game, true);
}

export function stampProject(
  game: Pick<GameContext, "world" | "seed" | "hubs">,
  id: string,
  status: ProjectStatus,
): void {
  if (!Object.hasOwn(townProjects, id) || (status !== "building" && status !== "built")) return;
  buildProject(game.world, id, status, game.seed);
  // A load does it later, when it knows what the player has dug there.
  if (game.world.recordEdits) gradeDoorsteps(game.world, id);
  game.hubs = windTurbineHubs(game.world);
}

/**
 * The pit is not saved, and each of its stages digs down from the one before. A load therefore cuts them all again,
 * before the saved edits go in, and so finds the floor where the player left it.
 */
export function stampOpenPit({ world, sim, live, seed }: GrowingGame): void {
  const stage = Math.min(sim.westridge.stage, mineralPit.stages.length);
  world.withEditRecording(false, () => {
    while (live.westridge < stage) cutOpenPit(world, ++live.westridge, seed);
  });
}

function stampRoads(game: GrowingGame, all: boolean): boolean {
  const { world, sim, gstate } = game;
  for (const group of sim.roads) {
    if (gstate.roads.includes(group)) continue;
    if (!dig(game, roadPrefix + group, () => roadworks(world, group), all)) return false;
    gstate.roads.push(group);
  }
  return true;
}

/** Goes on with a site's earthworks, for a few milliseconds or to their end, and answers whether they are finished. */
function dig(game: GrowingGame, site: string, begin: () => Generator<void, void>, toTheEnd = false): boolean {
  if (game.earthworks?.site !== site) game.earthworks = { site, steps: begin() };
  const { steps } = game.earthworks;
  const until = toTheEnd ? Infinity : performance.now() + earthworksMs;
  let finished = false;
  sweepingLeaves(game.world, () => {
    do finished = steps.next().done === true;
    while (!finished && performance.now() < until);
  });
  if (finished) game.earthworks = null;
  return finished;
}

function stampLots(game: GrowingGame, all: boolean): boolean {
  for (const lot of lotDefs) if (stampLot(game, lot, game.sim.lots[lot.id], all) && !all) return false;
  return true;
}

/** True when blocks were written. */
function stampLot(game: GrowingGame, lot: LotDef, state: LotState, atOnce: boolean): boolean {
  const { world, gstate } = game;
  const { status, use, progress } = state;
  const filling = fillingOf(game, state);
  const quarter = status === "building" ? Math.floor(progress * 4) : 0;
  const signature = [status, use, quarter, ...(filling?.signature ?? [])].join("|");
  const before = gstate.lots[lot.id] ?? "";
  const [statusBefore, useBefore] = before.split("|");
  const reopens = isShut(statusBefore) && useBefore === use;
  // Behind its boards a building is painted and stocked, and then opens as it was.
  const isRefit = state.builder === "player" && useBefore === use && (status === "approved" || status === "building");
  const isPlan = state.builder === "player" && status === "proposed";
  if (statusBefore === "built" && (isRefit || isPlan)) {
    // Only an empty building gets a new plan: under a window it was shut between two looks.
    return stampLot(game, lot, { ...state, status: "closed", use: useBefore }, atOnce);
  }
  const refitted = isShut(statusBefore) && isRefit;
  // A plan for it that is refused must not let it decay a second time.
  const awaitsVote = isShut(statusBefore) && status === "proposed";
  if (signature === before || refitted || awaitsVote) return false;
  const isNew = !isStamped(statusBefore) && isStamped(status);
  if (isNew && !atOnce && !dig(game, lot.id, () => breakGround(world, lot.id))) return true;
  gstate.lots[lot.id] = signature;
  if (!isStamped(status)) return false;

  if (status === "built" && reopens) {
    reopenBuilding(world, lot);
  } else {
    buildLot(world, lot.id, status, use, progress, game.seed, filling?.extras);
    game._lotBase.delete(lot.id);
  }
  return true;
}

/** How full a dump is: exactly for its builder, and in steps for its signature, so that it is not rebuilt for every load. */
function fillingOf({ sim }: GrowingGame, lot: LotState): { extras: LotExtras; signature: number[] } | null {
  const { trash } = sim;
  const capped = lot.capped === true;
  if (lot.use === "landfill" && (lot.status === "built" || capped)) {
    const inUse = trash.siteId === lot.id && !capped;
    const { fill, cells } = (inUse ? trash : trash.sites[lot.id]) ?? { fill: 0, cells: 2 };
    return { extras: { fill, cells, cell: 500, capped }, signature: [cells, Math.floor(fill / 40), Number(capped)] };
  }
  const hollow = lot.use === "minefill" && lot.status === "built" ? sim.wild.minefill : null;
  if (!hollow) return null;
  const fill = hollow.fill / hollow.cap;
  const blown = hollow.blown > 0;
  return { extras: { fill, blown }, signature: [Math.floor(20 * fill), Number(blown)] };
}

function stampCoalMine({ world, sim, gstate, seed }: GrowingGame): void {
  const { status, stage } = sim.mine;
  const signature = `${status}|${stage}`;
  if (signature === gstate.mine) return;
  gstate.mine = signature;
  gstate.mineDug = buildCoalMine(world, stage, status, seed, finiteOr(gstate.mineDug));
}

/** Like the open pit, the old mine's spill is too large to save as edits, so every load lays it again. */
function stampMineSpill({ world, sim, live, seed }: GrowingGame): void {
  const blown = sim.wild.minefill.blown;
  world.withEditRecording(false, () => {
    for (; live.blown < blown; live.blown++) growMineTrash(world, seed);
  });
}

function stampFixedBuildings({ world, sim, gstate }: GrowingGame): void {
  for (const building of fixedBuildings) {
    if (building.type === "farmhouse" || building.type === "barn") continue;
    const status = sim.buildingStatus(building.id) ?? "ok";
    const before = gstate.statics[building.id] ?? "ok";
    if (status === before) continue;
    gstate.statics[building.id] = status;
    if (isShut(status)) decayLot(world, building, status === "abandoned");
    else if (isShut(before)) reopenBuilding(world, building);
  }
}

/** Whether a lot in this state has anything on it. */
function isStamped(status: string): boolean {
  return status !== "" && status !== "empty" && status !== "proposed";
}

function isShut(status: string): boolean {
  return status === "closed" || status === "abandoned";
}
