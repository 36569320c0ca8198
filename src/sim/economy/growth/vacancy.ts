// What stands empty for long is boarded up. The game hears of a fixed building through the same event as of a lot.

import type { BuildingStatus } from "../../../api/growth";
import { ownValue } from "../../../core/json";
import type { FixedBuilding } from "../../../core/valley/buildings";
import { fixedBuilding } from "../../../core/valley/buildings";
import { coreFirmIds } from "../../common/core-firm-table";
import { lotHomeIds, occupantsByHome } from "../../common/housing";
import { commercialLotIds, homeBuildings, industrialLotIds } from "../../common/lot-lists";
import { lotsOf } from "../../common/lot-lookups";
import { setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";

const daysUntilHomeIsAbandoned = 14;
const daysUntilBusinessIsAbandoned = 20;

export function vacancyDaily(ctx: SimContext): void {
  const { S: state } = ctx;
  const { growth, firms } = state;
  const occupants = occupantsByHome(state);
  // Counts and returns in one go, so it must run once per home and day: a second call would add
  // another day. One occupant sets the count back to 0.
  const countVacantDay = (id: string) => {
    growth.vacantDays[id] = occupants.has(id) ? 0 : (growth.vacantDays[id] ?? 0) + 1;
    return growth.vacantDays[id];
  };

  for (const home of homeBuildings) {
    const days = countVacantDay(home.id);
    // Days 1 to 13 show as vacant, and day 14 turns the building to abandoned. Somebody moving in
    // makes it ok the same day.
    publishStatus(ctx, home, days === 0 ? "ok" : days >= daysUntilHomeIsAbandoned ? "abandoned" : "vacant");
  }
  for (const id of coreFirmIds) publishStatus(ctx, fixedBuilding(id), firms[id].closed ? "closed" : "ok");
  for (const { id, status } of lotsOf(state, lotHomeIds(state))) {
    // Lots keep no "vacant" stage: they stay built until day 14, and an abandoned one is built
    // again on the first day that somebody lives there.
    const days = countVacantDay(id);
    if (status === "built" && days >= daysUntilHomeIsAbandoned) setLotStatus(ctx, id, "abandoned");
    if (status === "abandoned" && days === 0) setLotStatus(ctx, id, "built");
  }
  for (const { id, status, since, capped } of lotsOf(state, [...commercialLotIds, ...industrialLotIds])) {
    // A business closed since day 30 is boarded up on day 50. Capped lots are left closed however
    // long it takes.
    const longClosed = status === "closed" && ctx.time().day - since >= daysUntilBusinessIsAbandoned;
    if (longClosed && !capped) setLotStatus(ctx, id, "abandoned");
  }
  // This has to follow the first loop, which writes today's statuses. Home buildings alone are
  // counted, since bstatus holds the core firms as well.
  const forSale = homeBuildings.filter(({ id }) => growth.bstatus[id] !== "ok").length;
  if (forSale >= 3) ctx.story("for_sale", { n: forSale });
}

/**
 * The first status of a building is stored without an event, as there is nothing it changed from.
 * After that an event goes out on a change, not daily.
 */
function publishStatus(ctx: SimContext, { id, type, name }: FixedBuilding, status: BuildingStatus): void {
  const { bstatus } = ctx.S.growth;
  const previous = ownValue(bstatus, id);
  bstatus[id] = status;
  if (previous && previous !== status) ctx.emit("lot", { id, status, use: type, name });
}
