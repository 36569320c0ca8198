// The Government tab's lines on the next election, and the race for mayor.

import type { CampaignView, CandidateParty, CandidateResult, Government } from "../../../api/politics";
import { counted, escapeMarkup } from "../../../core/text";
import { compactMoney, dotted, formatPercent } from "../panels/formats";
import { boldText, fillBar, rowsOr, smallLine, spreadLine, statusPill, tinted } from "../panels/pieces";
import type { ThemeColour } from "../panels/tones";

/**
 * Being a full Record, this fails to compile if a party is added without a colour. It colours the
 * poll bar; the pill takes its style from the party's name.
 */
const partyColours: Record<CandidateParty, ThemeColour> = { green: "good", growth: "warn", independent: "blue" };

/**
 * With no past election, last is undefined and its part is left out. The countdown stops at 0 if
 * the election day has passed. The result is shown as text, not markup.
 */
export function electionLine({ nextElectionDay, challenger, electionHistory }: Government, today: number): string {
  const last = electionHistory.at(-1);
  return dotted(
    `Next election day ${nextElectionDay} (in ${counted(Math.max(0, nextElectionDay - today), "day")})`,
    `challenger ${challenger.name} (${challenger.party})`,
    last && `last: ${last.winner} ${formatPercent(last.share)}`,
  );
}

/**
 * An open race takes precedence over the last one; before any race the text is empty.
 */
export function raceDayText({ open, day, lastRace }: CampaignView): string {
  if (open) return `election day ${day}`;
  return lastRace ? `last race day ${lastRace.day}` : "";
}

/**
 * The open race is checked first because an earlier result may still be there while a new race
 * runs.
 */
export function raceMarkup({ open, candidates, lastRace }: CampaignView, electionDay: number): string {
  if (open) return candidates.map(candidateCard).join("");
  if (!lastRace) return rowsOr([], `The race opens 10 days before the election on day ${electionDay}.`);
  // Sorting works in place, so a copy is sorted to leave the sim's own results in their order.
  const results = [...lastRace.results].sort((a, b) => b.share - a.share);
  return results.map(resultLine).join("") + smallLine(`The next race opens 10 days before day ${electionDay}.`);
}

function candidateCard(candidate: CampaignView["candidates"][number]): string {
  const { name, party, poll, endorsements } = candidate;
  // An independent gets the neutral pill style, though the label still names the party.
  const pill = statusPill(party === "independent" ? "neutral" : party, party);
  const who = `${boldText(name)} ${pill}`;
  // These parts are joined raw and escaped once as a whole below; escaping them here as well would
  // show entities to the player.
  const facts = dotted(
    candidate.origin,
    candidate.platform.join(", "),
    `spent ${compactMoney(candidate.spent)}`,
    endorsements.length > 0 && `backed by ${endorsements.join(", ")}`,
  );
  return `<div class="qmg-card">${spreadLine(who, boldText(formatPercent(poll)))}
    ${fillBar(poll, partyColours[party])}${smallLine(escapeMarkup(facts))}</div>`;
}

function resultLine({ name, origin, share, spent }: CandidateResult): string {
  return spreadLine(
    `${escapeMarkup(name)} ${tinted("mut", origin)}`,
    `${formatPercent(share)} · spent ${compactMoney(spent)}`,
  );
}
