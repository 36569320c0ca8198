// While the lake is frozen the town goes skating: walks to the shore go on to the rink, and free evenings are spent there.
// The way is no part of the skating, so whoever goes comes home later by as much.

import type { AgendaEntry, Citizen } from "../../../api/people";
import { dayOfHour } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { stepHome } from "../citizens/agenda";
import { isWeekend } from "../citizens/hours";
import { tripBetween } from "../citizens/travel-time";
import { rinkOpen } from "../romance/date-times";

export function addSkatingToAgenda(ctx: SimContext, citizen: Citizen, agenda: AgendaEntry[], dayBase: number): void {
  const { rngE: rng } = ctx;
  const { age, commuter, farmKid } = citizen;
  if (!rinkOpen(ctx.S) || commuter || age < (farmKid ? 6 : 5) || age > 72) return;
  const way = tripBetween(ctx.S, citizen.homeId, "rink");
  for (const [index, step] of agenda.entries()) {
    if (step.dest !== "lakeshore" || step.activity || !rng.chance(0.8)) continue;
    step.dest = "rink";
    step.activity = "skating";
    const next = agenda.at(index + 1);
    if (next?.dest === citizen.homeId) next.t += way;
  }

  if (age < 14 || agenda.some(({ t }) => t >= dayBase + 18.2)) return;
  if (!rng.chance(isWeekend(dayOfHour(dayBase)) ? 0.2 : 0.08)) return;
  const start = dayBase + rng.range(18.4, 19.4);
  agenda.push(
    { t: start, dest: "rink", state: "leisure", activity: "skating" },
    stepHome(citizen, start + way + rng.range(0.9, 1.6)),
  );
}
