// What the game reads of the regulars, the family and the supper, and the little that it does to them directly.

import type { FamilyView, KidView, SimFamily } from "../../../api/family";
import type { Citizen } from "../../../api/people";
import { livesWithPlayer } from "../../../core/people/at-home";
import { giftAffinity } from "../../../core/people/regulars";
import { playerPartner } from "../../common/lookups";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { hungryGuest, serveSupper } from "../supper/supper-table";
import { familyOp, presentKids } from "./children";

export function makeFamilyApi(ctx: SimContext): SimFamily {
  const { S: state, views } = ctx;
  const partner = views.keep(() => partnerView(state));
  const family = views.keep(() => familyView(state));
  const supper = views.keep(() => state.supper && { ...state.supper });
  // biome-ignore format: table
  return {
    regularKeys: () => ({ ...state.regulars.made }),
    giftAffinity,
    get partner() { return partner(); },
    get family() { return family(); },
    familyOp: views.operation((op, args) => familyOp(ctx, op, args)),
    get supper() { return supper(); },
    canServeSupper: (id) => hungryGuest(ctx, id) !== undefined,
    serveSupper: views.operation((id, item, options) => serveSupper(ctx, id, item, Boolean(options?.prize))),
  };
}

function partnerView(state: SimState): SimFamily["partner"] {
  const partner = playerPartner(state);
  return partner ? { id: partner.id, name: partner.name } : null;
}

function familyView(state: SimState): FamilyView {
  const { engaged, wedding, married, marriedDay, baby, kidsCost } = state.family;
  const kids = presentKids(state).map(kidView);
  return {
    engaged,
    wedding: wedding && { ...wedding },
    married,
    marriedDay,
    baby: baby && { ...baby },
    kidsCost,
    kids,
  };
}

function kidView(kid: Citizen): KidView {
  const { id, name, age, look, born = 0, state, locationId: loc } = kid;
  return { id, name, age, fem: Boolean(look?.fem), born, home: livesWithPlayer(kid), state, loc };
}
