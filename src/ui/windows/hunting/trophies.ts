// The hunting window's right box: the valley's records, the player's best bucks, and all that they have taken.

import type { HuntView, TrophyKind, TrophyMeasure, WildTally } from "../../../api/wild";
import { capitalize, counted, escapeHtml, formatMoney } from "../../../core/text";
import { bold, figures, heading, paragraph, styled, table } from "../markup";

/**
 * These kinds set the rows of the records table and their order. For each, `measureOf` words both
 * the valley's record and the player's own best, so the two columns can be compared: bucks by
 * score and points, the others by weight. The list of bucks and the tally below it are built
 * separately from the same hunting state, with the wild tally merged in for the other animals.
 */
const trophyKinds: readonly TrophyKind[] = ["buck", "bear", "cougar"];

export function trophyBox(hunt: HuntView, wildTally: WildTally): string {
  return (
    heading("Trophies") +
    huntRecordsTable(hunt) +
    heading("Your best bucks") +
    bestBucks(hunt) +
    heading("Your tally") +
    `<p>${styled("mut", tallyText(hunt, wildTally))}${hunt.poached > 0 ? styled("down", poachingText(hunt)) : ""}</p>`
  );
}

function huntRecordsTable({ records, trophies }: HuntView): string {
  const rows = trophyKinds.map((kind) => {
    const record = records[kind];
    // Wraps the measure and the holder alike when the record is the player's. A kind with no
    // record yet passes through plain.
    const marked = (markup: string) => (record?.player ? `<b class="up">${markup}</b>` : markup);
    const holder = record ? escapeHtml(`${record.who}, ${record.year}`) : "";
    // The first trophy of a kind stands for the best, so the lists must be kept best first. An
    // empty list gives `undefined`, which `measureOf` shows as "-".
    return [capitalize(kind), marked(measureOf(kind, record)), marked(holder), measureOf(kind, trophies[kind][0])];
  });
  return `<div class="hu-records">${table(["", "Valley record", "Held by", figures("Your best")], rows)}</div>`;
}

function measureOf(kind: TrophyKind, trophy: TrophyMeasure | undefined): string {
  if (!trophy) return "-";
  return kind === "buck"
    ? escapeHtml(`${trophy.score}`) + styled("mut", ` · ${trophy.points} pts`)
    : escapeHtml(`${trophy.kg} kg`);
}

function bestBucks({ trophies, trophyScore }: HuntView): string {
  if (trophies.buck.length === 0) {
    const hint = `No bucks yet. A rack scores by its points and the size of the buck; ${trophyScore} or better is one for the wall.`;
    return paragraph(hint, "mut");
  }
  // A buck without a score counts as 0. The cup goes to scores at or above `trophyScore`, the same
  // limit that the hint for an empty list quotes.
  const rows = trophies.buck.map(({ score = 0, points, kg, year, day }) => [
    bold(`${score >= trophyScore ? "🏆 " : ""}${score}`),
    escapeHtml(`${points} points · ${kg} kg`),
    styled("mut", `year ${year}, day ${day}`),
  ]);
  return table(["", "", figures("")], rows);
}

function tallyText({ tally }: HuntView, wildTally: WildTally): string {
  // Where both tallies have a key, the wild one wins. Deer and bucks are read from `tally` itself,
  // so the merge cannot change them.
  const taken = { ...tally, ...wildTally };
  const kinds = ["rabbit", "turkey", "bear", "cougar", "goat", "gator", "beaver"] as const;
  return `${tally.deer} deer (${counted(tally.buck, "buck")}), ${kinds.map((kind) => counted(taken[kind], kind)).join(", ")}.`;
}

function poachingText({ poached, fines, arrests }: HuntView): string {
  // The leading space parts this from the tally, which stands in the same paragraph. Fines and
  // arrests are named only above zero, so 2 poached with neither reads "Poached 2."
  return ` Poached ${poached}${fines > 0 ? `, fined ${formatMoney(fines)}` : ""}${arrests > 0 ? `, ${counted(arrests, "arrest")}` : ""}.`;
}
