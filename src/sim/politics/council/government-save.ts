// What a saved government must look like.

import type { LobbyAsk, OpenFavour } from "../../../api/civic";
import type {
  Bill,
  BillDef,
  BillOutcome,
  BudgetReport,
  Councillor,
  ElectionResult,
  Government,
  Law,
  Project,
} from "../../../api/politics";
import { townProjects } from "../../../core/valley/buildings";
import { councilSeats } from "../../common/government";
import type { SavedModule } from "../../kernel/saved-module";
import {
  aFlag,
  aList,
  allOf,
  aNumber,
  aRecord,
  aText,
  listOf,
  mapOf,
  maybe,
  oneOf,
  recordOf,
  satisfying,
} from "../../kernel/saved-shape";

// biome-ignore format: table
const aCouncillor = recordOf<Councillor>(
  {
    name: aText, isPlayer: aFlag, who: aText, argued: mapOf(aNumber), vpull: mapOf(aList),
    ask: maybe(recordOf<LobbyAsk>({ pledged: aFlag }, "num", "dir", "pts")),
    fav: maybe(recordOf<OpenFavour>({ why: aText, items: maybe(listOf(aText)) }, "got", "treesAt")),
  },
  "leaning", "seat", "resp", "trust", "favDone", "favNext", "owed",
);

// biome-ignore format: table
const aBill = recordOf<Bill>(
  {
    id: aText, name: aText, desc: aText, sponsor: aText, status: oneOf(["pending", "awaiting", "passed", "failed"]),
    lobby: mapOf(aNumber), speakers: listOf(aRecord), project: maybe(oneOf(Object.keys(townProjects))),
    def: maybe(recordOf<BillDef>({ interests: maybe(mapOf(aNumber)), permit: maybe(aRecord) })),
  },
  "num", "dir", "support", "opinion", "voteDay", "proposedDay", "campaign", "playerStance", "councilBoost",
);

// biome-ignore format: table
const aGovernment = recordOf<Government>(
  {
    mayor: aText, mayorParty: oneOf(["growth", "green", "player"]),
    challenger: recordOf<Government["challenger"]>({ name: aText, party: oneOf(["growth", "green"]) }),
    council: allOf(listOf(aCouncillor), satisfying((seats) => Array.isArray(seats) && seats.length === councilSeats.length)),
    laws: listOf(recordOf<Law>({ id: aText, name: aText, expires: maybe(aNumber) }, "since")),
    bills: listOf(aBill), billHistory: listOf(recordOf<BillOutcome>({ id: aText, name: aText }, "day")),
    approvalHist: listOf(aNumber), electionHistory: listOf(recordOf<ElectionResult>({ winner: aText }, "share")),
    acc: mapOf(aNumber), cooldowns: mapOf(aNumber), failCount: mapOf(aNumber),
    lastBudget: recordOf<BudgetReport>({ revenue: mapOf(aNumber), spending: mapOf(aNumber) }, "balance"),
  },
  "mayorSince", "approval", "budget", "debt", "taxRate", "businessTax", "carbonTax", "nextElectionDay", "approvalShock",
  "nextBillId",
);

// biome-ignore format: table
const aProject = recordOf<Project>(
  {
    id: oneOf(Object.keys(townProjects)), owner: aText, site: listOf(aNumber),
    status: oneOf(["none", "proposed", "approved", "building", "built", "rejected"]),
  },
  "progress", "cost", "days", "spent",
);

/**
 * Both halves take the list of projects from `townProjects`: `projects` asks for one `aProject`
 * under each key, and a bill's `project`, where it has one, must be such a key. A project added to
 * that table is therefore asked for in a save as well. A project's own `id` may be any known key,
 * since it is not compared with the key it stands under. The council must be a list of exactly
 * `councilSeats.length` seats, so a change in the number of seats rules out governments saved
 * before it. A new bill or project status has to join the `oneOf` lists above, or governments that
 * hold it no longer fit.
 */
export const savedGovernment: SavedModule = {
  shape: {
    gov: aGovernment,
    projects: recordOf(Object.fromEntries(Object.keys(townProjects).map((id) => [id, aProject]))),
  },
};
