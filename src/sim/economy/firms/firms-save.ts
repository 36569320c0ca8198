// Loading the firms, the town hall and the business cycle. A lost firm is damage: it is never founded again.

import type { Firm, FirmAccounts, Firms, MacroCycle, TownHall } from "../../../api/firms";
import { coreFirmIds } from "../../common/core-firm-table";
import type { SavedModule } from "../../kernel/saved-module";
import {
  addMissing,
  aFlag,
  allOf,
  aNumber,
  aPoint,
  aRecord,
  aText,
  like,
  listOf,
  mapOf,
  maybe,
  oneOf,
  recordOf,
} from "../../kernel/saved-shape";
import { newMacroCycle } from "./firm-state";

const numbers = listOf(aNumber);
const lines = mapOf(aNumber);

/** Numbers that appear on a firm in the course of play. */
// biome-ignore format: list
const laterNumbers: readonly (keyof Firm)[] = [
  "debt0", "capexDebt", "capexToday", "lobbyToday", "finesToday", "aiCut", "ownerRel", "patients", "localOrders",
  "shedToday", "shedHours", "gotSum", "gridLimit", "throttle", "growNoise", "priceNoise", "coolDays",
];

// biome-ignore format: table
const aFirm = recordOf<Firm>(
  {
    id: aText, name: aText, kind: aText, use: aText, owner: aText, ceo: maybe(aText), ownerTitle: aText,
    lot: maybe(aText), center: aPoint, door: aPoint, outputUnit: aText,
    status: oneOf(["ok", "struggling", "bankrupt"]), closed: aFlag,
    inventory: lines, weekProfit: numbers, expAvg: maybe(lines),
    acc: recordOf<FirmAccounts>({ rev: lines, exp: lines }, "out", "co2", "pm", "chem", "water"),
    breakdown: recordOf<Firm["breakdown"]>({ revenue: lines, expenses: lines }),
    history: recordOf<Firm["history"]>({ cash: numbers, profit: numbers, revenue: numbers, employees: numbers }),
    emissions: recordOf<Firm["emissions"]>({}, "co2", "aqi"),
    blow: maybe(like({ what: "", amount: 0, day: 0 })),
    closedWhy: maybe(like({ text: "" })),
    ...Object.fromEntries(laterNumbers.map((key) => [key, maybe(aNumber)])),
  },
  "cash", "debt", "revenue", "expenses", "profit", "lossStreak", "lobbySpent", "opened", "reopenDay",
  "employees", "jobs", "wage", "targetStaff", "tempJobs", "output", "capacity", "util", "powerDemandMW", "waterUseML",
);

// biome-ignore format: table
const withCoreFirms = recordOf<Firms>({
  ...Object.fromEntries(coreFirmIds.map((id) => [id, aRecord])),
  powerplant: recordOf<Firm>({ scrubbers: aFlag, maintDeferred: aFlag }, "scrubberDays"),
  datacenter: recordOf<Firm>(
    { utilHist: numbers }, "itCap", "demand", "itLoadWant", "itLoad", "pue", "powerFactor", "computePrice", "boom",
  ),
  factory: recordOf<Firm>(
    { filters: aFlag, orderHist: numbers },
    "cap2", "util2", "exportDemand", "expNoise", "backlog", "unitPrice", "filterDays", "serverOrders",
  ),
});

export const savedFirms: SavedModule = {
  migrate: (ctx) => addMissing(ctx.S, { macro: newMacroCycle(), dinerBoost: 0 }),
  shape: {
    firms: allOf(mapOf(aFirm), withCoreFirms),
    townhall: recordOf<TownHall>({ id: aText, name: aText }, "employees", "jobs", "wage", "targetStaff"),
    macro: recordOf<MacroCycle>(
      { phase: oneOf(["normal", "recession", "boom"]), region: maybe(aNumber) },
      "days",
      "lastShock",
    ),
    formerNames: maybe(listOf(aText)),
  },
};
