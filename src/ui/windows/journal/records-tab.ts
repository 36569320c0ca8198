// The Records tab: the town's heaviest and longest of every species, beside the player's own best.

import type { FishRecord } from "../../../api/fishery";
import type { SpeciesLog } from "../../../api/fishing-journal";
import { formatLength } from "../../../core/fish/catch-words";
import { formatWeight } from "../../../core/fish/measures";
import { fishSpecies } from "../../../core/fish/species";
import { escapeHtml } from "../../../core/text";
import { figures, paragraph, table } from "../markup";
import type { JournalGame } from "./journal-page";
import { yours } from "./journal-page";

/**
 * Draws one table row per fish species, pairing the town's records with the player's log through
 * the species id. A species missing from the player's log shows as "???", though its town records
 * stay visible. Each record fills two cells, the measure and its holder, so a row always matches
 * the six columns.
 */
const rules =
  "Town records hang on the wall at the bait shop. A weight record only counts if the fish is weighed: keep it on ice, or weigh it at a tournament. Length records count released fish too.";

/**
 * When a species has no length record, the fish holding the weight record stands in, measured by
 * its length.
 */
export function journalRecordsTab({ sim, fishing }: JournalGame): string {
  const { records, lenRecords } = sim.fishery;
  const rows = fishSpecies.map(({ id, name }) => {
    const log = fishing.J.species[id];
    return [
      log ? escapeHtml(name) : "???",
      ...recordCells(records[id], ({ w }) => formatWeight(w)),
      ...recordCells(lenRecords[id] ?? records[id], ({ len }) => formatLength(len)),
      log ? ownBest(log) : "-",
    ];
  });
  const columns = ["Species", figures("Heaviest"), "Held by", figures("Longest"), "Held by", figures("Your best")];
  return paragraph(rules, "desc") + table(columns, rows);
}

/**
 * A missing record still returns two cells, so the columns after it don't shift. Both branches
 * escape the text, and the player's own record is marked as well.
 */
function recordCells(record: FishRecord | undefined, measure: (record: FishRecord) => string): string[] {
  if (!record) return ["-", ""];
  return [measure(record), `${record.who}, ${record.year}`].map(record.player ? yours : escapeHtml);
}

/**
 * Without a logged longest fish, the length of the heaviest is used. If that is unknown too, the
 * weight stands alone.
 */
function ownBest({ best, long }: SpeciesLog): string {
  const inches = long?.len ?? best.len;
  return formatWeight(best.w) + (inches === undefined ? "" : ` · ${formatLength(inches)}`);
}
