// The plumes that the game draws: stacks and cooling towers, the mine's dust, fires and burn piles.

import type { TerrainInfo } from "../../../api/sim";
import type { Emitter } from "../../../api/weather";
import { ownValue } from "../../../core/json";
import { clamp, clamp01, roundTo } from "../../../core/math";
import { type SmokeEmitter, smokeEmitters } from "../../../core/valley/buildings";
import { coalMine } from "../../../core/valley/layout";
import { lotDef } from "../../../core/valley/lots";
import { coolingFactor } from "../../economy/power/coal-plant";
import type { SimContext } from "../../kernel/context";
import { surfaceHeight } from "../../kernel/geography";
import { cellCentre, cellCount } from "../../kernel/grid";
import type { SimState } from "../../kernel/state";

const lotsWithStacks = ["ng_1", "ng_2", "lg_1", "si_1", "si_2"];

type HeightAt = (x: number, z: number) => number;

/**
 * Builds the list afresh from the state at every call. The terrain is bound into heightAt here, so
 * the helpers below need not know of it.
 */
export function listEmitters(ctx: SimContext, terrain: TerrainInfo | null | undefined): Emitter[] {
  const { S: state } = ctx;
  const heightAt: HeightAt = (x, z) => surfaceHeight(terrain, x, z);
  const emitters = [
    ...stackPlumes(ctx),
    ...lotsWithStacks.flatMap((id) => lotPlume(state, id, heightAt)),
    ...mineDust(state, heightAt),
    ...dieselPlume(state),
    ...firePlumes(state, heightAt),
    ...burnPlumes(state, heightAt),
  ];
  // The helpers may return more than 1, as diesel at 27 does with 27 / 18 = 1.5, so the limit is
  // applied here for all of them. An emitter at 0 stays in the list.
  for (const emitter of emitters) emitter.intensity = roundTo(clamp01(emitter.intensity), 3);
  return emitters;
}

/**
 * A stack without a project is listed from the start; one that belongs to a project appears once
 * that project is built.
 */
function stackPlumes(ctx: SimContext): Emitter[] {
  return smokeEmitters
    .filter(({ project }) => !project || ctx.projectBuilt(project))
    .map((stack) => {
      const { id, x, y, z, kind } = stack;
      return { id, x, y, z, kind, intensity: stackLevel(ctx.S, stack) };
    });
}

/**
 * Gives a stack's level as a share of full output, before listEmitters clamps it. An owner not
 * named here gets 0.
 */
function stackLevel(state: SimState, { owner, kind, project }: SmokeEmitter): number {
  const { emis } = state;
  const cleaned = 0.55;
  switch (owner) {
    case "powerplant": {
      const load = project ? emis.pp2MW / 160 : emis.pp1MW / 120;
      // Steam returns before the scrubber is looked at, because scrubbing thins only the smoke. At
      // 90 MW the first unit has a load of 0.75, and its scrubbed smoke shows at 0.75 * 0.55 =
      // 0.4125.
      if (kind === "steam") return load * (0.4 + 0.6 * coolingFactor(state));
      return load * (emis.scrub > 0 ? cleaned : 1);
    }
    case "factory":
      // Any filter above zero thins the drawn plume by the same factor, however strong it is; the
      // amounts put into the air do follow its strength.
      return (project ? emis.fac2Util : emis.facUtil) * (emis.facFilter > 0 ? cleaned : 1);
    case "datacenter":
      return project ? emis.dcCool2 : emis.dcCool;
    default:
      return 0;
  }
}

/**
 * The id must exist in growth.lots, since its entry is taken apart before any check. A lot without
 * a firmId looks for a firm under its own id.
 */
function lotPlume({ growth, firms }: SimState, id: string, heightAt: HeightAt): Emitter[] {
  const { status, use, firmId } = growth.lots[id];
  const firm = ownValue(firms, firmId ?? id);
  if (status !== "built" || !firm || firm.closed) return [];
  const lot = lotDef(id);
  const x = (lot.x0 + lot.x1) / 2;
  const z = (lot.z0 + lot.z1) / 2;
  // The ground is measured at the lot's centre, although the plume itself stands 8 to the side of
  // it.
  const y = heightAt(x, z) + lot.height + 10;
  return [{ id: `lot_${id}`, x: x + 8, y, z, kind: plumeKind(use), intensity: firm.util ?? 0.5, lot: id }];
}

function plumeKind(use: string | null): Emitter["kind"] {
  if (use === "chemical" || use === "battery") return "chem";
  return use === "cement" ? "smoke" : "steam";
}

function mineDust({ mine }: SimState, heightAt: HeightAt): Emitter[] {
  if (mine.status !== "building" && mine.status !== "operating") return [];
  const { cx: x, cz: z } = coalMine;
  // Once the mine operates, its dust grows with the stage: stage 2 gives 0.3 + 0.3 = 0.6.
  const intensity = mine.status === "building" ? 0.4 : 0.3 + 0.15 * mine.stage;
  return [{ id: "mine_dust", x, y: heightAt(x, z) + 2, z, kind: "smoke", intensity, dust: true }];
}

function dieselPlume({ emis }: SimState): Emitter[] {
  // Small loads draw nothing. Above the threshold the plume grows evenly and is full at 18, so 9
  // gives 0.5.
  if (emis.diesel <= 0.5) return [];
  return [{ id: "dc_diesel", x: 664, y: 60, z: 498, kind: "smoke", intensity: emis.diesel / 18 }];
}

function firePlumes({ grids: { fire } }: SimState, heightAt: HeightAt): Emitter[] {
  const plumes: Emitter[] = [];
  for (let cell = 0; cell < cellCount; cell++) {
    if (fire[cell] <= 0) continue;
    const [x, z] = cellCentre(cell);
    // The id comes from the cell, so a fire keeps the same id for as long as that cell burns.
    plumes.push({ id: `fire_${cell}`, x, y: heightAt(x, z) + 6, z, kind: "smoke", intensity: fire[cell], fire: true });
  }
  return plumes;
}

/** Of the timed sources only the thick ones show: exhaust does not, a burn pile does. */
function burnPlumes({ atm }: SimState, heightAt: HeightAt): Emitter[] {
  // The index is the place in the queue before thin sources are skipped, so ids can have gaps, and
  // they shift when an earlier source runs out.
  return atm.adhoc.flatMap(({ x, z, aqi }, index): Emitter[] => {
    if (aqi <= 20) return [];
    // An aqi of 45 gives 0.3, and from 150 up the plume is full.
    return [{ id: `burn_${index}`, x, y: heightAt(x, z) + 3, z, kind: "smoke", intensity: clamp(aqi / 150, 0.1, 1) }];
  });
}
