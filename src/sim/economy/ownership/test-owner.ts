// For tests: a town with a rich player, and businesses set up as a case needs them.

import type { Firm } from "../../../api/firms";
import type { OwnerDials } from "../../../api/ownership";
import { ownValue } from "../../../core/json";
import { lotDef } from "../../../core/valley/lots";
import { testTown } from "../../assembly/test-town";
import { isResident } from "../../common/citizens-state";
import { setLotStatus } from "../../common/lot-status";
import { makeFirm } from "../firms/firm-state";
import { businessKinds } from "../firms/kinds";
import { takeOverFirm } from "./title";

export function ownerTown() {
  const town = testTown();
  const { ctx, state, sim } = town;
  state.player.money = 1e6;
  /** Opens a business on a lot, with nobody working there. */
  const openOnLot = (lot: string, use: string): Firm => {
    const { door } = lotDef(lot);
    const kind = ownValue(businessKinds, use)?.kind ?? "industry";
    const spec = { name: `Old ${use}`, kind, cash: 1000, debt: 0, jobs: 4, wage: 100, staff: 3, use, lot };
    state.firms[lot] = makeFirm(lot, { ...spec, center: door, door });
    setLotStatus(ctx, lot, "built", { use, name: spec.name, firmId: lot });
    return state.firms[lot];
  };
  /** Makes a firm the player's for nothing, and sets its dials. */
  const own = (firm: Firm, dials: Partial<OwnerDials> = {}, loan = 0): Firm => {
    takeOverFirm(ctx, firm, "bank", loan, loan);
    for (const [dial, value] of Object.entries(dials)) sim.ownerOp("dial", { id: firm.id, dial, value });
    return firm;
  };
  const staffOf = (firm: Firm) => state.citizens.filter((citizen) => citizen.workId === firm.id && isResident(citizen));
  const nextDay = () => town.setClock(ctx.time().day + 1);
  return { ...town, openOnLot, own, staffOf, nextDay, diner: state.firms.diner, bank: state.firms.office };
}
