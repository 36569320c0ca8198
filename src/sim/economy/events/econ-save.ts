// The economy's stories in a new town, and in a saved one brought up to date and checked.

import type {
  GreenTech,
  HouseSale,
  PensionState,
  ProductLaunch,
  ProductLine,
  ProductResearch,
  SeedProgramme,
} from "../../../api/local-economy";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import {
  addMissing,
  aFlag,
  allOf,
  aNumber,
  aText,
  like,
  listOf,
  mapOf,
  maybe,
  oneOf,
  recordOf,
} from "../../kernel/saved-shape";
import type { EconState, LabState, TechState } from "./econ-state";
import { newEconState } from "./econ-state";
import { landlordFirm } from "./landlord";
import { greenKinds } from "./research-lab";

export function initEcon(ctx: SimContext): void {
  addMissing(ctx.S, { econ: newEconState(ctx.time().day) });
  ctx.S.firms.landlord ??= landlordFirm();
}

const aHistory = recordOf({ hist: listOf(aNumber) });
const aVerdict = oneOf(["hit", "steady", "flop"]);

const savedSale = recordOf<HouseSale>(
  { status: oneOf(["sold", "forsale"]), buyer: aText, villain: maybe(aText) },
  "cost",
  "price",
  "listedDay",
  "soldPrice",
);

const savedLine = recordOf<ProductLine>({
  verdict: aVerdict,
  rd: maybe(recordOf<ProductResearch>({ viaLab: aFlag }, "progress", "started", "spent")),
  launches: listOf(recordOf<ProductLaunch>({ name: aText, verdict: aVerdict, viaLab: aFlag }, "day", "spent")),
});

const savedTech = recordOf<TechState>({
  p: mapOf(savedLine),
  green: recordOf<GreenTech>({
    program: maybe(recordOf({ kind: oneOf(greenKinds), days: aNumber })),
    done: listOf(oneOf(greenKinds)),
    lastDay: maybe(aNumber),
  }),
  ag: recordOf<SeedProgramme>({ status: oneOf(["none", "running", "done"]) }),
});

export const savedEconomyEvents: SavedModule = {
  migrate: initEcon,
  shape: {
    econ: allOf(
      like({ ...newEconState(1), mansion: null }),
      recordOf<EconState>({
        landlord: aHistory,
        pension: recordOf<PensionState>({ cutFirms: listOf(aText) }),
        mansion: savedSale,
        ridgecrest: maybe(savedSale),
        tech: savedTech,
        lab: recordOf<LabState>({ status: oneOf(["none", "building", "open"]) }),
        ewaste: aHistory,
      }),
    ),
  },
};
