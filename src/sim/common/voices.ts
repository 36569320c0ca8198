// Whom the town quotes. A regular speaks for as long as they live in the valley, and a chief for as long as they run
// the firm; after that it is somebody else, or a voice without a name.

import type { RegularKey } from "../../core/people/regulars";
import type { SimState } from "../kernel/state";
import { presentCitizen } from "./citizens-state";
import { cast, hashedName } from "./names";

const foundingChiefs = { supermarket: cast.grocer, diner: cast.diner, office: cast.banker };

/** The name of whoever runs the firm now. */
export function chiefOf({ firms }: SimState, firmId: keyof typeof foundingChiefs): string {
  return firms[firmId].ceo || foundingChiefs[firmId].name;
}

/** To follow a quote: "Frank Kowalski of Workers Local 12". */
export function unionVoice(state: SimState): string {
  return `${isAround(state, "frank") ? cast.union.name : "a steward"} of Workers Local 12`;
}

export function forecasterName(state: SimState): string {
  return isAround(state, "sunny") ? cast.weather.name : hashedName("kmbk-weather");
}

export function editorName(state: SimState): string {
  return isAround(state, "nell") ? cast.reporter.name : hashedName("lg-editor");
}

/** Also true where nobody in town could play the regular, who is then no more than a name. */
export function isAround(state: SimState, key: RegularKey): boolean {
  // The first news of a town is written before its people are there.
  const id = state.regulars?.made[key];
  return id === undefined || presentCitizen(state, id) !== undefined;
}
