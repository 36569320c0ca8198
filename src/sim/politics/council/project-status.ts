// A public work goes from "none" or "rejected" to "proposed" with its bill, to "approved" or "rejected" at the vote,
// to "building" at the next midnight, and at last to "built". The game follows it by the "project" event.

import type { ProjectStatus } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import type { TownProjectKey } from "../../../core/valley/buildings";
import type { SimContext } from "../../kernel/context";

export function setProjectStatus(ctx: SimContext, id: TownProjectKey, status: ProjectStatus): void {
  const project = ownValue(ctx.S.projects, id);
  if (!project || project.status === status) return;
  const { day } = ctx.time();
  project.status = status;
  if (status === "proposed") project.proposedDay = day;
  if (status === "approved") project.approvedDay = day;
  if (status === "building") project.startedDay = day;
  if (status === "built") {
    project.builtDay = day;
    project.progress = 1;
  }
  ctx.emit("project", { id, status });
  if (status !== "proposed") ctx.story("project_status", { p: project, status });
}
