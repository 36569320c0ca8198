// What the game reads of the sea, the trash, the coal mine and the trucks.

import type { SimCoast } from "../../api/coast";
import { regionalTruckViews } from "../economy/freight/freight-view";
import { mineView } from "../economy/mine/mine-state";
import { localTruckViews } from "../economy/mine/trucks";
import { trashView } from "../economy/waste/trash-rates";
import type { SimContext } from "../kernel/context";
import { seaCatch, seaView, tourismView } from "../nature/sea/sea-state";

/**
 * Sea, tourism, trash and mine are each wrapped in `views.keep` here but exposed through getters,
 * so every property read asks the kept view again. A plain property would hold on to the value
 * computed while the api was being built.
 */
export function makeCoastApi(ctx: SimContext): SimCoast {
  const { S: state, views } = ctx;
  const sea = views.keep(() => seaView(state.sea));
  const tourism = views.keep(() => tourismView(state.tourism));
  const trash = views.keep(() => trashView(state));
  const mine = views.keep(() => mineView(state.mine));
  // biome-ignore format: table
  return {
    get sea() { return sea(); },
    get tourism() { return tourism(); },
    seaCatch: views.operation((kg) => seaCatch(state.sea, kg)),
    // Takes the whole state, unlike its neighbours, which are handed just their own record.
    get trash() { return trash(); },
    get mine() { return mine(); },
    trucks: views.keep(() => [...localTruckViews(state), ...regionalTruckViews(ctx)]),
  };
}
