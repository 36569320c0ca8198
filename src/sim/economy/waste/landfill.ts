// A landfill's life: it starts with two cells, digs another whenever it is four fifths full, and is capped when the
// last cell that fits on its lot is full.

import type { Firm } from "../../../api/firms";
import { groupedDigits, moneyText } from "../../../core/text";
import type { SimContext } from "../../kernel/context";
import { postNews } from "../../politics/news/post-news";
import { brimFull, type TrashRates } from "./trash-rates";
import {
  landfillCellCost,
  landfillCellCount,
  landfillCellDays,
  landfillCellTons,
  type TrashState,
} from "./trash-state";

const firstCells = 2;
const cellNews = { key: "landfill_cell", cooldown: 3 };

/**
 * The order of the steps matters. The right site is loaded first, then a new site gets its cells,
 * then a cell that is due opens, and only after that is the fill judged. A cell that opens today
 * thus counts before the site can be found too full.
 */
export function tendLandfill(ctx: SimContext, site: Firm, rates: TrashRates): void {
  const { trash } = ctx.S;
  if (trash.siteId !== site.id) moveToSite(trash, site.id);
  // Zero cells marks a site that has never been opened, or one that moveToSite has just reset.
  if (trash.cells === 0) Object.assign(trash, { cells: firstCells, cap: firstCells * landfillCellTons, fill: 0 });
  // A cellDay of 0 means that nothing is being dug. The test is "on or after" the day, so a cell
  // still opens if its exact day was passed over.
  if (trash.cellDay > 0 && ctx.time().day >= trash.cellDay) openCell(ctx, site);

  // While the old mine takes the trash, the site rests.
  if (rates.mine || trash.cellDay > 0) return;
  // While the lot has room for another cell, the site digs and does not close, however full it is.
  // Only when the last cell that fits is in use can it be capped, and then half a ton short of the
  // brim is enough.
  if (trash.cells < landfillCellCount(site.id)) {
    if (trash.cap > 0 && trash.fill / trash.cap > 0.8) digCell(ctx, site);
  } else if (trash.fill >= trash.cap - 0.5) {
    capSite(ctx, site, rates.open.length > 1);
  }
}

/** Each of the three levels is reported once, until the landfill is below 60 % again. */
export function warnOfFullness(ctx: SimContext, { full, site, mine, rate, recycler }: TrashRates): void {
  const { trash, firms } = ctx.S;
  // With no fullness to go by, the site counts as empty, which also clears the earlier warning
  // below.
  const fullness = full ?? 0;
  const level = fullness >= brimFull ? 3 : fullness > 0.9 ? 2 : fullness > 0.7 ? 1 : 0;
  if (level > trash.warned) {
    const name = site && !mine ? firms[site].name : "The Silver King Landfill";
    const remedy = recycler ? "" : "The Clean Air Coalition says a recycling plant would take a third of it.";
    const headline = level === 3 ? `${name} is full` : `${name} is ${Math.round(100 * fullness)}% full`;
    const body =
      level === 3
        ? `Trash is being trucked out of the valley until a new cell opens. Pickup now costs ${moneyText(rate)} a ton.`
        : `Trash pickup has gone up to ${moneyText(rate)} a ton as the landfill runs out of room. ${remedy}`;
    postNews(ctx, "city", headline, body, level, { key: "landfill_full", cooldown: 4 });
  }
  // Between 60 and 70 % the old level is kept, so a landfill hovering near a limit does not repeat
  // its news. After a warning at 72 %, a fall to 65 % and a return to 72 % stay quiet, while a
  // fall to 58 % arms the warning again.
  trash.warned = fullness < 0.6 ? 0 : Math.max(trash.warned, level);
}

/**
 * The old site's numbers must be stored before they are overwritten. A site used before gets its
 * own numbers back; a new or capped one starts at zero, which makes tendLandfill lay out its first
 * cells.
 */
function moveToSite(trash: TrashState, siteId: string): void {
  if (trash.cap > 0) rememberSite(trash);
  const before = trash.sites?.[siteId];
  const { fill, cap, cells } = before && !before.capped ? before : { fill: 0, cap: 0, cells: 0 };
  Object.assign(trash, { siteId, fill, cap, cells, cellDay: 0 });
}

/** A site that was capped stays so. */
function rememberSite(trash: TrashState, capping?: { capped: true }): void {
  const { siteId, fill, cap, cells, sites } = trash;
  // The earlier entry is spread first and the flag last, so storing the numbers again does not
  // wipe out a `capped` set before.
  if (siteId) trash.sites = { ...sites, [siteId]: { ...sites?.[siteId], fill, cap, cells, ...capping } };
}

/**
 * The cost is taken on as debt at once, while the room comes only when the cell opens. Setting
 * cellDay keeps tendLandfill from digging a second cell in the meantime.
 */
function digCell(ctx: SimContext, site: Firm): void {
  const { trash } = ctx.S;
  trash.cellDay = ctx.time().day + landfillCellDays;
  site.debt += landfillCellCost;
  // The same sum goes into both debts, and a firm without a capexDebt starts from 0.
  site.capexDebt = (site.capexDebt ?? 0) + landfillCellCost;
  const body =
    `The landfill is ${percentFull(trash)}% full. A new lined cell (${moneyText(landfillCellCost)}) is due in ` +
    `${landfillCellDays} days; until then trash pickup prices stay high.`;
  postNews(ctx, "business", `${site.name} digs a new cell`, body, 1, { ...cellNews, about: site });
}

function openCell(ctx: SimContext, site: Firm): void {
  const { trash } = ctx.S;
  trash.cellDay = 0;
  trash.cells++;
  // The capacity grows before the news is written, so the percentage includes the new cell. Going
  // from two cells to three turns 81 % into 54 % if the fill has not changed.
  trash.cap += landfillCellTons;
  const body =
    `The new cell adds room for ${landfillCellTons} tons. ` +
    `The landfill is ${percentFull(trash)}% full now and trash pickup prices should ease.`;
  postNews(ctx, "business", `${site.name} opens a new cell`, body, 1, { ...cellNews, about: site });
}

/**
 * The cap is marked on the lot and in the site's stored record, which moveToSite reads to avoid
 * bringing the old fill back. The firm is closed last, after the news about it has been posted.
 */
function capSite(ctx: SimContext, site: Firm, hasSuccessor: boolean): void {
  const { trash, growth } = ctx.S;
  growth.lots[site.id].capped = true;
  rememberSite(trash, { capped: true });
  const tons = groupedDigits(Math.round(trash.fill));
  const next = hasSuccessor
    ? "The trucks go to the new landfill from today."
    : "Until the town permits another landfill, trash is trucked out of the valley.";
  const body = `After ${tons} tons, the last cell is covered with clay and topsoil and seeded with grass. ${next}`;
  postNews(ctx, "business", `${site.name} is full and capped`, body, 2, { force: true, about: site });
  ctx.closeFirm(site, true);
}

/**
 * The capacity must be above zero, or the result is not a usable number. digCell runs only after
 * that test, and openCell adds a cell's tons first.
 */
function percentFull({ fill, cap }: TrashState): number {
  return Math.round((100 * fill) / cap);
}
