// "Fall fair": when it is, the player's best of each class against the valley's records, and the last results.

import type { FairClassView, FairView } from "../../../api/fair";
import { capitalize, escapeHtml, formatMoney, ordinal } from "../../../core/text";
import { bold, figures, heading, paragraph, styled, table } from "../markup";

const ribbonPlaces = [
  '<span class="ribbon-blue">1st, blue ribbon</span>',
  '<span class="ribbon-red">2nd, red ribbon</span>',
  '<span class="ribbon-white">3rd, white ribbon</span>',
];

export function fairTab(fair: FairView): string {
  const { blue, red, white } = fair.ribbons;
  const prizes = fair.prizes > 0 ? ` · ${formatMoney(fair.prizes)} in prize money` : "";
  return (
    `<p>The <b>Dazediraz Fall Fair</b> is on the town hall lawn on day ${fair.day} of autumn. ${statusText(fair)} Everything you pick is weighed or measured as you pick it, and your best of each crop since the last fair goes on your table. Water and feed make the big ones. A giant pumpkin is the only way to the pumpkin record.</p>` +
    table(["Class", figures("Your best this year"), figures("Valley record"), "Held by"], fair.classes.map(classRow)) +
    paragraph(`Your ribbons: ${blue} blue, ${red} red, ${white} white${prizes}.`) +
    lastResults(fair)
  );
}

function statusText({ today, judged, hour, next }: FairView): string {
  if (today) return judged ? "Judged this afternoon." : `Today! Judging at ${hour}:00.`;
  return next.daysAway === 1 ? "Tomorrow." : `In ${next.daysAway} days.`;
}

function classRow({ what, entry, record }: FairClassView): string[] {
  const holder = `${record.who}, ${record.year}`;
  return [
    escapeHtml(capitalize(what)),
    entry ? bold(entry.label) + (entry.giant ? ' <span class="desc">giant</span>' : "") : styled("mut", "—"),
    escapeHtml(record.label),
    record.player ? styled("up", holder) : escapeHtml(holder),
  ];
}

function lastResults({ results, classes }: FairView): string {
  const last = results.at(0);
  if (!last) return "";
  const rows = last.classes
    .filter(({ place }) => place > 0)
    .map(({ crop, v, place, record, winner, winV }) => [
      escapeHtml(classes.find((entry) => entry.crop === crop)?.what ?? crop),
      v ?? "—",
      // Only a winner sets a record.
      (ribbonPlaces.at(place - 1) ?? ordinal(place)) + (record && place === 1 ? " · <b>record</b>" : ""),
      escapeHtml(`${winner} (${winV})`),
    ]);
  const nothing = [styled("mut", "Nothing entered."), "", "", ""];
  return (
    heading(`Year ${last.year}`) +
    table(["Class", figures("Yours"), "Placed", "Winner"], rows.length > 0 ? rows : [nothing])
  );
}
