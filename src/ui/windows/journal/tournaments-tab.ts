// The Tournaments tab: today's derby with its standings, those to come, and the latest results.

import type { ActiveDerbyView, DerbyResult, UpcomingDerby } from "../../../api/fishery";
import { derbyScoreText, formatLength } from "../../../core/fish/catch-words";
import { formatWeight } from "../../../core/fish/measures";
import { escapeHtml } from "../../../core/text";
import { bold, heading, note, paragraph, styled } from "../markup";
import type { JournalButton, JournalGame } from "./journal-page";
import { journalRow, waterNames, yours } from "./journal-page";

/**
 * Lays out the derbies in three parts taken from the town's fishery: the active one, the upcoming
 * ones and the past results. The active derby is left out of the upcoming list by its id, so it
 * isn't shown twice. Both other parts can offer a button with the "reg" action and the derby's id.
 * Results are cut from the front of the history, so the newest must come first there.
 */
const resultsShown = 12;

export function journalTournamentsTab({ sim }: JournalGame, button: JournalButton): string {
  const { active, upcoming, history } = sim.fishery;
  return [
    active ? todaysDerby(active, button) : "",
    heading("Coming up"),
    ...upcoming.filter(({ id }) => id !== active?.id).map((derby) => upcomingRow(derby, button)),
    history.length > 0 ? heading("Results") : "",
    ...history.slice(0, resultsShown).map(resultRow),
  ].join("");
}

/**
 * A player who has entered sees neither the entry button nor the notice that registration has
 * closed. The standings keep the order they arrive in, and the place number is simply the index
 * plus one.
 */
function todaysDerby(
  { id, name, format, entered, open, standings, t }: ActiveDerbyView,
  button: JournalButton,
): string {
  const entry = open
    ? journalRow("Registration is open until 2 pm.", button(`Enter ($${t.fee})`, "reg", id, { primary: true }))
    : paragraph("Registration has closed.", "mut");
  const rows = standings.map((standing, index) => {
    // The same marker wraps both name and score, so the player's whole line stands out, and either
    // choice escapes the text.
    const mark = standing.you ? yours : escapeHtml;
    return journalRow(mark(`${index + 1}. ${standing.name}`), mark(derbyScoreText(t, standing.score, "species")));
  });
  return [
    heading(`Today · ${name}`),
    paragraph(`${format} Fishing 6 am to 6 pm, weigh-in at 6 pm.`),
    entered ? "" : entry,
    `<div class="fk-standings">${rows.join("")}</div>`,
  ].join("");
}

function upcomingRow(derby: UpcomingDerby, button: JournalButton): string {
  const { id, name, inDays, water, format, purse, sponsor, fee } = derby;
  // Index 0 is "today" and 1 is "tomorrow"; beyond that `at` gives undefined and 4 reads "in 4
  // days". The count must not be negative, since `at` would then read from the end.
  const when = ["today", "tomorrow"].at(inDays) ?? `in ${inDays} days`;
  return journalRow(
    bold(name) +
      styled("mut", ` · ${when} · ${waterNames(water)}`) +
      note(`${format} Prizes $${purse.join(" / $")}, plus a big-fish prize. Sponsor: ${sponsor}.`),
    derby.registered ? yours("Signed up") : button(`Sign up (${fee > 0 ? `$${fee}` : "free"})`, "reg", id),
  );
}

/**
 * The flag `big.len` tells whether `big.v` is a length or a weight. The player's finish is added
 * only if they entered: place 3 with a prize of 50 reads "you finished #3, won $50", while an
 * empty place gives a dash and a zero prize is left out.
 */
function resultRow({ name, day, winner, big, entered, place, prize }: DerbyResult): string {
  const bigFish = big ? ` · big fish ${big.name} (${big.len ? formatLength(big.v) : formatWeight(big.v)})` : "";
  const finish = ` · you finished ${place ? `#${place}` : "-"}${prize > 0 ? `, won $${prize}` : ""}`;
  const outcome = escapeHtml(`Winner ${winner}${bigFish}`) + (entered ? yours(finish) : "");
  return journalRow(`${bold(name)}${styled("mut", ` · day ${day}`)}<div class="desc">${outcome}</div>`);
}
