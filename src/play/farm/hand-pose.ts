// How a field hand is drawn: where they stand, how they hold themselves at their job, and the crate in their arms.
import type { EntitiesApi } from "../../api/entities";
import type { FarmApi, HandJobPose, HandPose } from "../../api/farm";
import type { FieldJob } from "../../api/field-work";
import type { CratePlacement, FiguresApi, PersonPlacement } from "../../api/figures";
import { isCarrying, jobOf } from "./field-work/work-state";

const workingKit: HandJobPose["kit"] = { anim: [2.8, 0.35] };

/** The figure whose arms place the crate when no person was drawn. */
const defaultCarrier = "f_avg_short_0_long_calm_carry";

/** Null for a citizen who has not begun to work in the fields. */
export function handPoseOf({ workJobs }: Pick<FarmApi, "workJobs">, cid: number): HandPose | null {
  const hand = workJobs.hands[cid];
  if (!hand) return null;
  const job = jobOf(workJobs, cid);
  const loaded = job !== undefined && isCarrying(job);
  const atWork = job?.phase === "working";
  const carry = loaded && !atWork;
  const pose: HandPose = [hand.x, hand.z, hand.yaw, hand.moving ? 1 : 0, hand.y];
  pose.job = {
    id: job?.id ?? null,
    time: workJobs.clock,
    phase: job?.phase ?? "idle",
    carry,
    pose: carry ? "carry" : workingPose(job),
    kind: job?.kind ?? null,
    kit: atWork ? workingKit : null,
    setDown: loaded && atWork,
  };
  return pose;
}

/** Draws the crate of a hand who carries one, or has set it down to work. `carrier` is the person as drawn, or just where they stand. */
export function drawFieldHandCargo(
  ents: Pick<EntitiesApi, "add">,
  figures: Pick<FiguresApi, "carriedCrate">,
  pose: HandPose | null,
  carrier: Omit<PersonPlacement, "key" | "scale"> | PersonPlacement,
): CratePlacement | null {
  const person = { key: defaultCarrier, scale: 1, ...carrier };
  let crate: CratePlacement | null = null;
  if (pose?.job?.carry) crate = figures.carriedCrate(person);
  else if (pose?.job?.setDown) crate = beside(person, figures);
  if (crate) ents.add(crate.model, crate.x, crate.y, crate.z, crate.yaw, 0, 0, crate.scale);
  return crate;
}

/** On the ground, at arm's length to one side. */
function beside(person: PersonPlacement, figures: Pick<FiguresApi, "carriedCrate">): CratePlacement | null {
  const inArms = figures.carriedCrate({ ...person, key: defaultCarrier, yaw: person.yaw + Math.PI / 2 });
  return inArms && { ...inArms, y: person.y };
}

function workingPose(job: FieldJob | undefined): HandJobPose["pose"] {
  if (job?.phase !== "working") return "stand";
  return job.kind === "repair" ? "shovel" : job.kind === "water" ? "water" : "kneel";
}
