// Tells the player what the town reports of the clean-air campaign and of promises made to councillors.

import type { CivicEvent } from "../../../api/civic";
import type { GameApi } from "../../../api/game";
import { betweenText, meetingHours } from "../../../core/meeting-hours";
import { clockText } from "../../../core/time";

/**
 * Turns one civic event into what the player sees and hears. Visits, the stages of a proposal and
 * results become toasts through the shared notice helper, while kept and broken promises become a
 * councillor's spoken line. Nothing is stored or returned, so whether an event should be told at
 * all is settled by the caller.
 */
export function tellCivicEvent({ hud, audio }: Pick<GameApi, "hud" | "audio">, event: CivicEvent): void {
  // Each toast made here has severity 1 and the subject "campaign". The visit alone replaces the
  // default category.
  const notice = (headline: string, body: string, category = "politics") =>
    hud.toast({ category, headline, body, severity: 1, subject: "campaign" });
  // There is no default case: CivicPresence.onEvent also passes "vote" and "petition" on, and they
  // produce nothing here.
  switch (event.kind) {
    case "visit":
      notice(
        "Dr. Fischer is visiting your farmhouse",
        `Dr. Lena Fischer, the clinic researcher, is by your front door in a white coat. She visits between ${betweenText(meetingHours.fischerVisit)}; if she has left for the evening, return during those hours. Right-click her to hear about town politics.`,
        "city",
      );
      audio.play("news");
      break;
    case "accepted":
      notice(
        "Meet Dr. Fischer at Town Hall",
        `Go to the council chamber at Dazediraz Town Hall between ${betweenText(meetingHours.fischerAtHall)}. Right-click Dr. Fischer in her white coat to file the proposal. The councillors and Agnes, the clerk, are there from ${clockText(meetingHours.townHall.from)}.`,
      );
      break;
    case "filed":
      // The hour and the majority are written out in this text, unlike the visiting hours above,
      // which come from meetingHours.
      notice(
        `The ${event.name} goes to a vote on day ${event.day}`,
        "Talk to the councillors at the town hall before six o'clock that day. You need four of the seven.",
      );
      break;
    case "won":
      notice(`The ${event.name} passed`, "Dr. Fischer will want to see you at the town hall, any afternoon.");
      audio.play("coin");
      break;
    case "lost":
      notice(`The ${event.name} failed`, "Keep doing favours and keep your word. You can try again.");
      break;
    case "kept":
      hud.message(`Councillor ${event.name}: "You kept your word. I won't forget it."`, 5);
      break;
    case "broke":
      hud.message(`Councillor ${event.name}: "You gave me your word."`, 5);
      audio.play("deny");
  }
}
