// A finished public work that belongs to one of the big firms enlarges it.

import type { Firm } from "../../../api/firms";
import type { SimContext } from "../../kernel/context";

export function applyExpansion(ctx: SimContext, projectKey: string): void {
  const { powerplant, datacenter, factory } = ctx.S.firms;
  switch (projectKey) {
    case "coal_expansion":
      // The grid finds the second unit by the project itself.
      addJobs(powerplant, 22, 18);
      break;
    case "datacenter_expansion":
      addJobs(datacenter, 12, 9);
      datacenter.itCap += 45;
      factory.serverOrders += 700;
      break;
    case "factory_expansion":
      addJobs(factory, 26, 18);
      factory.cap2 = 300;
      break;
  }
}

function addJobs(firm: Firm, jobs: number, wantedAtOnce: number): void {
  firm.jobs += jobs;
  firm.targetStaff += wantedAtOnce;
}
