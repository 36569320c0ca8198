// Loading the contract board.

import type { FarmContract, IntroOrderState } from "../../../api/market";
import type { SavedModule } from "../../kernel/saved-module";
import { addMissing, aNumber, aText, listOf, maybe, oneOf, recordOf } from "../../kernel/saved-shape";
import type { ContractBoard } from "./contract-state";
import { newContractBoard } from "./contract-state";

/**
 * A contract's own status and the first order's lastStatus are both checked against this list, so
 * a status missing here is not accepted in either place.
 */
const aStanding = oneOf(["available", "active", "completed", "failed", "abandoned", "expired"]);

// biome-ignore format: table
const aContract = recordOf<FarmContract>(
  {
    id: aText, status: aStanding, kind: oneOf(["deliver", "plant_trees", "reduce_herd", "no_burn"]),
    title: aText, desc: aText, sponsor: aText, sponsorId: aText, item: maybe(aText),
    acceptedDay: maybe(aNumber), maxCows: maybe(aNumber), graceUntil: maybe(aNumber),
  },
  "offeredDay", "expiresDay", "deadlineDay", "qty", "required", "progress", "reward", "penalty",
);

/**
 * The first order keeps a whole contract once it is completed, checked by the same shape as the
 * board's lists, because it may have to answer for a job that the history no longer holds.
 */
const anIntro = recordOf<IntroOrderState>({
  contractId: aText,
  completedId: maybe(aText),
  completedContract: maybe(aContract),
  lastStatus: aStanding,
});

const contracts = listOf(aContract);

export const savedContracts: SavedModule = {
  // A save without a board gets an empty one: ids count from 1 and the first order has not yet
  // been asked for.
  migrate: (ctx) => addMissing(ctx.S, { contracts: newContractBoard() }),
  shape: {
    contracts: recordOf<ContractBoard>(
      { available: contracts, active: contracts, history: contracts, intro: maybe(anIntro) },
      "nextId",
    ),
  },
};
