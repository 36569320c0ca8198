// The Economy tab's last sections: products and research; housing, pensions and land; and the trash.

import type { LandfillSite, TrashView } from "../../../api/coast";
import type {
  EconomyView,
  LabStatus,
  LoggingState,
  ProductVerdict,
  ProductView,
  TechFirmId,
} from "../../../api/local-economy";
import { positivePart } from "../../../core/math";
import { counted, escapeMarkup } from "../../../core/text";
import { compactMoney, dotted, formatFixed, formatPercent, formatSignedPercent } from "../panels/formats";
import type { Pair } from "../panels/pieces";
import { boldText, smallLine, tinted } from "../panels/pieces";
import type { Tone } from "../panels/tones";
import { goodOrBad, toneAbove, toneBelow } from "../panels/tones";

// biome-ignore format: table
const productMakers: readonly [TechFirmId, string][] = [["factory", "Brightline"], ["lumen", "Lumen"], ["datacenter", "Cumulus"]];
/**
 * Typed as a full record, so a new verdict does not compile until it has a tone.
 */
const verdictTones: Record<ProductVerdict, Tone> = { hit: "good", flop: "bad", steady: "mut" };
const labStatuses: Record<LabStatus, string> = {
  open: "Dazediraz Applied Research is open",
  building: "under construction",
  none: "not yet founded",
};

/** A landfill this full takes no more. */
const brimFull = 0.999;

/**
 * Seed research is mentioned only while it runs and hardy seed is not yet on sale; once
 * `hardySeeds` is set, the sale line takes its place. A progress of 0.42 reads as 42%.
 */
export function researchLines({ products, lab, green, ag, hardySeeds, ewaste }: EconomyView, today: number): string {
  const seed = ag.status === "running" && `seed research ${Math.round(ag.progress * 100)}%`;
  const research = dotted(
    labStatuses[lab.status],
    green.program && `green-tech project running (${counted(green.program.days, "day")} left)`,
    hardySeeds ? "drought-hardy seed on sale" : seed,
  );
  return (
    productMakers.map(([id, maker]) => productLine(products[id], maker, today)).join("") +
    smallLine(`Research lab: ${research}. E-waste ${formatFixed(ewaste.today, 1)} machines/day.`)
  );
}

/**
 * `rentF` is a factor around 1: 1.2 shows as a 20% rise and, being over 1.15, gets a warning. A
 * negative vacancy counts as none. The values are markup, so the buyer's name is escaped here.
 */
export function housingPairs({ landlord, pension, mansion, park }: EconomyView, logging: LoggingState): Pair[] {
  const rents = landlord.open
    ? `${formatSignedPercent(landlord.rentF - 1, 0)} · ${formatPercent(positivePart(landlord.vacancy))} empty`
    : "bank-run (landlord closed)";
  const pensions = dotted(
    `${compactMoney(pension.paidToday)} to ${pension.retirees} retirees`,
    pension.cutFirms.length > 0 && tinted("bad", "some cut"),
  );
  const timber = dotted(
    `${formatFixed(logging.forestLeft)} trees left`,
    logging.line2 && "2 saw lines",
    logging.leased && "forestry lease",
    logging.replant && "replanting",
  );
  // The town keeps no price for the sale to its first owner.
  const paid = mansion.soldPrice > 0 ? ` for ${compactMoney(mansion.soldPrice)}` : "";
  // Every status except `forsale` is worded as sold.
  const house =
    mansion.status === "forsale"
      ? `for sale at ${compactMoney(mansion.price)}`
      : `sold to ${escapeMarkup(mansion.buyer)}${paid}`;
  const parkEdge = park.protected ? "protected" : "eastern edge open to mining";
  return [
    ["Apartment rents (Dazediraz Residential)", rents, landlord.rentF > 1.15 ? "warn" : ""],
    ["Building condition", formatPercent(landlord.condition), toneBelow(landlord.condition, 0.75)],
    ["Pensions paid yesterday", pensions],
    ["Timberline", timber],
    ["Lakehill House", house],
    ["National park", `${parkEdge} · hikers spend ${compactMoney(park.spend)}/day`, goodOrBad(park.protected)],
  ];
}

/**
 * Gives null in place of the last pair when there is no mine site, so the list keeps its length
 * and whoever takes it must accept null.
 */
export function trashPairs(trash: TrashView): (Pair | null)[] {
  const { tons, recycled, recycler, mine } = trash;
  // With nothing recycled this is false, and the recycler is left unnamed. If something was
  // recycled but no recycler is known, a dash stands for the name.
  const sorted = recycled > 0 && `${formatFixed(recycled, 1)} recycled by ${escapeMarkup(recycler ?? "–")}`;
  // The price's tone follows the multiplier, not the rate: 1.3 warns and 1.6 is bad. The limits
  // themselves are not exceeded, so exactly 1.5 still only warns.
  return [
    ["Pickup price", `${compactMoney(trash.rate)} a ton`, toneAbove(trash.mult, 1.5, 1.15)],
    ["Picked up by", escapeMarkup(trash.hauler)],
    ["Town trash yesterday", dotted(`${formatFixed(tons, 1)} tons`, sorted)],
    landfillPair(trash),
    mine && mineLandfillPair(mine),
  ];
}

/**
 * A launch day still ahead counts as zero days old. The facts are markup, which is why the
 * ampersand is already written as an entity and the verdict can be tinted.
 */
function productLine({ name, launchDay, verdict, mult, rd }: ProductView, maker: string, today: number): string {
  const facts = dotted(
    maker,
    `${counted(Math.max(0, today - launchDay), "day")} old`,
    tinted(verdictTones[verdict], verdict),
    `demand ×${formatFixed(mult, 2)}`,
    rd && `R&amp;D ${Math.round(rd.progress * 100)}%${rd.viaLab ? " at the lab" : ""}`,
  );
  return `<div class="qmg-item">${boldText(name)}${smallLine(facts)}</div>`;
}

function landfillPair(trash: TrashView): Pair {
  const { landfill, mine } = trash;
  const ratio = fillRatio(trash);
  // Having neither site is bad whatever the ratio, which is then not consulted. Otherwise 0.9 is
  // already bad, while exactly 0.7 has no tone yet.
  const tone = (!landfill && !mine) || ratio >= 0.9 ? "bad" : ratio > 0.7 ? "warn" : "";
  return [landfill ?? "Landfill", dotted(landfillText(trash), trash.newCell > 0 && "new cell being dug"), tone];
}

/**
 * The order of the checks matters: a missing site is settled before its fill is read. A full site
 * says that trash leaves the valley only if the mine site is not open to take it; with the mine
 * open, the usual percentage is shown.
 */
function landfillText(trash: TrashView): string {
  const { landfill, mine, cells } = trash;
  if (!landfill) return mine ? "none on the south site" : "none yet · trucked out of the valley";
  if (fillRatio(trash) >= brimFull && !mine?.open) return "full · trucked out of the valley";
  return `${formatPercent(fillRatio(trash))} full (${tonsOf(trash)}, ${cells} cells)`;
}

/**
 * A site that is not open is always bad, and its fill decides only whether it reads as full or
 * closed for cleanup. When open, exactly 0.9 still warns, unlike in `landfillPair`, because
 * `toneAbove` compares strictly.
 */
function mineLandfillPair(mine: NonNullable<TrashView["mine"]>): Pair {
  const label = "Silver King Landfill";
  const ratio = fillRatio(mine);
  if (!mine.open) return [label, ratio >= brimFull ? "full" : "closed for cleanup", "bad"];
  return [label, `${formatPercent(ratio)} full (${tonsOf(mine)}) · takes the trash first`, toneAbove(ratio, 0.9, 0.7)];
}

/**
 * A site without capacity counts as empty, which avoids dividing by zero. Otherwise 450 of 600
 * tons gives 0.75; the result is not clamped, so an overfilled site passes 1.
 */
function fillRatio({ fill, cap }: Pick<LandfillSite, "fill" | "cap">): number {
  return cap > 0 ? fill / cap : 0;
}

function tonsOf({ fill, cap }: Pick<LandfillSite, "fill" | "cap">): string {
  return `${formatFixed(fill)} of ${formatFixed(cap)} tons`;
}
