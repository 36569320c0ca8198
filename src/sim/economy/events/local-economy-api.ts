// What the game reads of the valley's own trades and their stories.

import type { EconomyView, LocalEconomyApi, ProductLine, ProductView } from "../../../api/local-economy";
import { jsonCopy } from "../../../core/json";
import { roundTo } from "../../../core/math";
import { isOpenFirm } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { byTechFirm } from "./products";

export function makeLocalEconomyApi({ S: state, views }: SimContext): LocalEconomyApi {
  const economy = views.keep(() => economyView(state));
  // biome-ignore format: table
  return {
    get ai() { return state.ai; },
    get heating() { return state.heating ?? null; },
    get logging() { return state.logging; },
    get westridge() { return state.westridge; },
    get economy() { return economy(); },
  };
}

function economyView({ econ, firms }: SimState): EconomyView {
  const { landlord, pension, timber, mansion, ridgecrest = null, park, tech, lab, ewaste } = jsonCopy(econ);
  // biome-ignore format: table
  return {
    landlord: { ...landlord, open: isOpenFirm(firms.landlord) }, pension, timber, mansion, ridgecrest, park, ewaste,
    products: byTechFirm((id) => productView(tech.p[id], tech.mult[id])), lab: { status: lab.status },
    green: { program: tech.green.program, done: tech.green.done }, ag: tech.ag, hardySeeds: tech.hardySeeds,
  };
}

function productView({ name, gen, launchDay, verdict, quality, rd, launches }: ProductLine, mult: number): ProductView {
  const research = rd && { progress: roundTo(rd.progress, 2), viaLab: rd.viaLab };
  return { name, gen, launchDay, verdict, quality, mult, rd: research, launches };
}
