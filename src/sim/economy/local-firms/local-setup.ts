// Founding the local economy: its four firms and their first staff, the households' traits, and the first homes.

import type { Firm } from "../../../api/firms";
import type { Citizen } from "../../../api/people";
import { rectCentre } from "../../../core/geometry";
import { fixedBuilding } from "../../../core/valley/buildings";
import { householdsByHome } from "../../common/citizens-state";
import { adultsOf } from "../../common/housing";
import { newAiState, newLoggingState, newMineralPitState } from "../../common/local-state";
import { homeBuildings } from "../../common/lot-lists";
import { localFirmOwners } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { addMissing } from "../../kernel/saved-shape";
import { hire, hireCommuter, jobSeekers } from "../../people/citizens/jobs";
import { makeFirm } from "../firms/firm-state";
import { ensureHome } from "../homes/home-record";
import { newHousingState } from "../homes/homes-state";
import { initCitizenEconomy } from "./citizen-economy";
import type { LocalFirmId } from "./local-firm-table";
import { localFirmDefs, localFirmIds } from "./local-firm-table";

/** Adds only what is missing. */
export function setupLocalEconomy(ctx: SimContext): void {
  const { S: state } = ctx;
  // The records have to exist before the homes are made. Traits and homemakers are settled first
  // too, and all the draws come from one generator, so a new order would found a different town.
  addLocalRecords(ctx);
  for (const citizen of state.citizens) initCitizenEconomy(citizen, ctx.rngE);
  const households = householdsByHome(state);
  for (const family of households.values()) chooseHomemaker(ctx, family);
  // Goes by building rather than by household, so an empty home gets its record as well, with no
  // family.
  for (const { id } of homeBuildings) ensureHome(ctx, id, households.get(id) ?? []);
}

/**
 * Serves both the founding and the loading of a save. A firm that is already there is left
 * untouched, with its cash, staff and chief.
 */
export function addLocalRecords(ctx: SimContext): void {
  const { S: state } = ctx;
  for (const id of localFirmIds) state.firms[id] ??= makeLocalFirm(id);
  addMissing(state, {
    logging: newLoggingState(),
    westridge: newMineralPitState(),
    ai: newAiState(),
    housing: newHousingState(),
    homes: {},
  });
}

/**
 * The table gives wage, money and staff; the building gives name, jobs and door. A building
 * without a number of jobs counts as having 0.
 */
function makeLocalFirm(id: LocalFirmId): Firm {
  const building = fixedBuilding(id);
  const { name, jobs = 0, door } = building;
  const { name: ceo, title } = localFirmOwners[id];
  return makeFirm(id, { ...localFirmDefs[id], name, jobs, door, center: rectCentre(building), ceo, title });
}

/**
 * Fills each firm up to its target. The loop relies on both kinds of hiring to raise `employees`;
 * a hire that did not would keep it running for ever.
 */
export function staffLocalFirms(ctx: SimContext): void {
  for (const id of localFirmIds) {
    const firm = ctx.S.firms[id];
    while (firm.employees < firm.targetStaff) {
      // Asked again for each post, because the last hire may have taken someone off the list.
      const seekers = jobSeekers(ctx.S, id).filter((citizen) => citizen.age < 64);
      // With three seekers or fewer a commuter comes and no draw is made. Otherwise the restaurant
      // takes a resident nine times in ten, the computer maker 45 times in 100.
      const isLocal = seekers.length > 3 && ctx.rngE.chance(localFirmDefs[id].localShare);
      if (isLocal) hire(ctx, ctx.rngE.pick(seekers), id, { silent: true });
      else hireCommuter(ctx, id);
    }
  }
}

/** In most families with young children, one parent stays at home. */
function chooseHomemaker(ctx: SimContext, family: readonly Citizen[]): void {
  const parents = adultsOf(family).filter(({ age }) => age <= 66);
  const parent = parents.find(({ workId }) => !workId);
  // Needs two adults of 66 or younger, one of them without work, and a child under 14. The draw
  // comes last, so other families use none.
  if (!parent || parents.length < 2 || !family.some(({ age }) => age < 14) || !ctx.rngE.chance(0.75)) return;
  parent.homemaker = true;
  parent.role = "stay-at-home parent";
}
