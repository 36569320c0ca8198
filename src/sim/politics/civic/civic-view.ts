// The campaign as the game shows it, with its one line on what to do next.

import type { CivicView } from "../../../api/civic";
import { jsonCopy } from "../../../core/json";
import { positivePart } from "../../../core/math";
import { firstWord } from "../../../core/text";
import { playerHoldsSeat } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { favourView } from "./favours";
import { isHallOpen, measureBill, retryDay, scientistPlace } from "./measures";
import { pledgeCount } from "./persuasion";
import { promiseTypes } from "./promise-table";
import { promiseCounter } from "./promises";
import { councillors } from "./ties";

export function civicView(ctx: SimContext): CivicView {
  const { S: state } = ctx;
  const { stage, visitDay, measure, lastVote, promises, requiresIntro, invitationReady } = state.civic;
  const members = councillors(state).map(({ seat, name, trust, ask, fav }) => {
    // A councillor with no open ask shows as not pledged, the same as one who was asked and has
    // not agreed.
    return { seat, name, trust, pledged: !!ask?.pledged, fav: favourView(fav) };
  });
  // The goal joins the stage's line and the promise's line, leaving out whichever is empty, so no
  // stray separator appears. Measure, last vote and promises are copied, which keeps a reader of
  // the view from changing the simulation's own records; only the newest eight promises go along.
  return {
    stage,
    goal: [stageGoal(ctx), promiseGoal(state)].filter(Boolean).join(" · "),
    fischer: scientistPlace(ctx),
    hall: isHallOpen(ctx),
    requiresIntro: !!requiresIntro,
    invitationReady: !!invitationReady,
    visitDay,
    members,
    playerSeat: playerHoldsSeat(state),
    mayorIsPlayer: state.gov.mayorParty === "player",
    ...jsonCopy({ measure, lastVote, promises: promises.slice(-8) }),
  };
}

/**
 * An empty string means that there is nothing to do, as in "wait" and "done"; `civicView` filters
 * it out.
 */
function stageGoal(ctx: SimContext): string {
  const { stage, measure } = ctx.S.civic;
  switch (stage) {
    case "visit":
      return "Someone is waiting at your farmhouse door";
    case "townhall":
      return "Meet Dr. Fischer at the town hall (afternoons)";
    // The bill can be gone while the stage is still "lobby", because the stage moves on only in
    // `civicHourly`; the line is then left empty.
    case "lobby": {
      const bill = measureBill(ctx.S);
      return bill ? `${bill.name}: ${pledgeCount(ctx, bill).yes} of 7 with you · vote day ${bill.voteDay}, 6 pm` : "";
    }
    case "regroup":
      return measure ? `${measure.name} lost · try again from day ${retryDay(ctx, measure)}` : "";
    case "again":
    case "next":
      return "Dr. Fischer has the next step (town hall)";
    default:
      return "";
  }
}

function promiseGoal(state: SimState): string {
  // Only the first open promise in the list is shown; a later one appears once those before it are
  // settled.
  const promise = state.civic.promises.find(({ status }) => status === "open");
  if (!promise) return "";
  const { need = 0, goal } = promiseTypes[promise.type];
  // Progress is the counter's rise since the promise was made. With a need of 30, a base of 10 and
  // a counter at 25.5, 14.5 are left and 15 are shown, so a part still missing is never rounded
  // away. Going past the need shows 0, not a negative number.
  const left = Math.ceil(positivePart(need - (promiseCounter(state, promise.type) - promise.base)));
  return `promised ${firstWord(promise.name)}: ${goal(left)} (day ${promise.until})`;
}
