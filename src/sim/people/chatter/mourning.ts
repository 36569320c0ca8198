// What people say at a funeral and on their way there.

import type { Citizen } from "../../../api/people";
import { callName } from "../../../core/first-names";
import { livesWithPlayer } from "../../../core/people/at-home";
import { citizenById, isAdult } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import { isKin } from "../citizens/kin";
import { funeralLines } from "./lines/funerals";
import { forAge, say } from "./say";

/** Null for somebody who is not there to mourn. */
export function mourningLine(ctx: SimContext, citizen: Citizen): string | null {
  // The destination comes before the current activity, so somebody still walking to the funeral
  // already mourns. For a funeral, the companion id is that of the dead.
  const { activity, with: deadId } = citizen.dest ?? citizen;
  if (activity !== "funeral") return null;
  const dead = citizenById(ctx.S, deadId);
  // The other lines may need a name to fill in, and the plain one does not.
  if (!dead) return say(funeralLines.plain);
  return say(forAge(funeralLines[relationTo(dead, citizen)], !isAdult(citizen)), { name: callName(dead.name) });
}

/**
 * The player's loss is tested before kinship: kin of somebody who lived with the player, but who
 * live elsewhere themselves, get "playersLoss" and not "family".
 */
function relationTo(dead: Citizen, mourner: Citizen): Exclude<keyof typeof funeralLines, "plain"> {
  if (livesWithPlayer(dead)) return mourner.farmKid || livesWithPlayer(mourner) ? "playersFamily" : "playersLoss";
  return isKin(dead, mourner) ? "family" : "others";
}
