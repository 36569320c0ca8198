// A landed fish, as the town hears of it: it thins the stock, may earn a bounty, set a record and count for a derby.

import type { CatchResult, FishRecord, LandedFish } from "../../../api/fishery";
import { legendById } from "../../../core/fish/legends";
import { formatWeight } from "../../../core/fish/measures";
import { type FishSpecies, speciesById } from "../../../core/fish/species";
import { type WaterKind, waterBody, waterOrLake } from "../../../core/fish/waters";
import { clamp, positivePart, roundTo } from "../../../core/math";
import { firstWord, lastWord, withArticle } from "../../../core/text";
import { timeAt } from "../../../core/time";
import { gossip } from "../../common/buzz";
import { fractionalHour } from "../../common/climate";
import type { SimContext } from "../../kernel/context";
import { changeMoney } from "../../kernel/player";
import { postNews } from "../../politics/news/post-news";
import { isDerbyLive, playerPlace, runningDerby, tournamentScore, tournamentStandings } from "./derby-rules";
import { type FisheryState, goldfishBountiesADay, leastStock, mostStock, soundAmount } from "./fishery-state";

/** A report whose every field can be trusted. */
interface Catch {
  species: FishSpecies;
  w: number;
  len: number;
  water: WaterKind;
  spot: string;
  kept: boolean;
}

export function recordCatch(ctx: SimContext, report: LandedFish): CatchResult {
  const { fishery } = ctx.S;
  const result: CatchResult = { townRecord: false, prev: null, tourney: null, lenRecord: false, bounty: 0 };
  fishery.stats.caught++;
  if (report.legend) {
    announceLegend(ctx, report.legend, report);
    return result;
  }
  const fish = soundCatch(report);
  if (!fish) return result;
  if (fish.kept) {
    thinStock(fishery, fish);
    result.bounty = payBounty(ctx, fish);
  } else {
    fishery.stats.released++;
  }

  const heaviest = fishery.records[fish.species.id];
  if (heaviest && fish.w > heaviest.w && (fish.kept || report.weighed)) {
    fishery.records[fish.species.id] = playerRecord(ctx, fish);
    Object.assign(result, { townRecord: true, prev: heaviest });
    announceWeightRecord(ctx, fish, heaviest);
  }
  const longest = fishery.lenRecords[fish.species.id] ?? heaviest;
  if (longest && fish.len > longest.len) {
    const { len, who, year, player } = longest;
    fishery.lenRecords[fish.species.id] = playerRecord(ctx, fish);
    Object.assign(result, { lenRecord: true, prevLen: { len, who, year, player } });
    if (!player && !result.townRecord) announceLengthRecord(ctx, fish, longest);
  }
  result.tourney = countForDerby(ctx, fish);
  return result;
}

function soundCatch({ species: id = "", w, len, water, waterLabel, kept }: LandedFish): Catch | null {
  const species = speciesById.get(id);
  if (!species) return null;
  const spot = waterLabel || "local water";
  return { species, w: soundAmount(w), len: soundAmount(len), water: waterOrLake(water), spot, kept: Boolean(kept) };
}

function announceLegend(ctx: SimContext, id: string, report: LandedFish): void {
  const { legends } = ctx.S.fishery;
  const legend = legendById.get(id);
  if (!legend || legends[id] !== undefined) return;
  legends[id] = ctx.time().day;
  gossip(ctx, "legend", { name: legend.name });
  const water = legend.water === "offshore" ? "deep water past the banks" : legend.water;
  const body =
    `It's real. ${legend.name}, the ${legend.species.toLowerCase()} anglers have talked about for decades, ` +
    `came out of the ${water} at ${formatWeight(legend.w)}. ` +
    (report.kept ? "It's going on the wall." : "After a few photos it swam away.");
  postNews(ctx, "city", `Farmer lands the legend: ${legend.name}`, body, 3, { about: "player" });
}

function thinStock(fishery: FisheryState, { species: { guild }, w, water }: Catch): void {
  const stock = fishery.stock[waterBody[water]];
  stock[guild] = clamp(stock[guild] - 0.0015 * Math.sqrt(w), leastStock, mostStock);
  fishery.kept[waterBody[water]] += w;
}

function payBounty(ctx: SimContext, { species, water }: Catch): number {
  const { fishery, gov } = ctx.S;
  const { invasion, bounty } = fishery;
  const { day } = ctx.time();
  let dollars = 0;
  if (species.id === "snakehead") {
    dollars = invasion ? 25 : 10;
    if (invasion && (invasion.body === water || water === "river")) {
      invasion.level = positivePart(invasion.level - 0.012);
      invasion.caught++;
    }
  } else if (species.id === "goldfish") {
    if (bounty.day !== day) Object.assign(bounty, { day, today: 0 });
    if (bounty.today >= goldfishBountiesADay) return 0;
    bounty.today++;
    dollars = 5;
  }
  changeMoney(ctx.S.player, dollars);
  gov.budget -= dollars;
  bounty.paid += dollars;
  return dollars;
}

function playerRecord(ctx: SimContext, { w, len }: Catch): FishRecord {
  const { year, day } = ctx.time();
  return { w: roundTo(w, 2), len, who: "You", year: `Year ${year}`, player: true, day };
}

function announceWeightRecord(ctx: SimContext, { species, w, len, spot }: Catch, old: FishRecord): void {
  const name = species.name.toLowerCase();
  gossip(ctx, "fish", { what: lastWord(name), lb: w < 1 ? `${Math.round(w * 16)}-ounce` : `${roundTo(w, 1)}-pound` });
  const whose = old.player ? "their own" : `${old.who}'s ${old.year}`;
  const comment = old.player ? "" : ` "About time somebody did," said ${firstWord(old.who)}.`;
  const body =
    `The farmer broke ${whose} record of ${formatWeight(old.w)} ` +
    `with ${withArticle(formatWeight(w))}, ${len}" ${name} from ${spot}.${comment}`;
  postNews(ctx, "city", `New town record: ${formatWeight(w)} ${name}`, body, 2, { about: "player" });
}

function announceLengthRecord(ctx: SimContext, { species, len, spot, kept }: Catch, old: FishRecord): void {
  const name = species.name.toLowerCase();
  gossip(ctx, "fish", { what: lastWord(name), lb: `${len}-inch` });
  const body =
    `The farmer measured ${withArticle(String(len))}" ${name} from ${spot}, longer than ${old.who}'s ${old.len}" from ${old.year}.` +
    (kept ? "" : " It swam away after the photo.");
  postNews(ctx, "city", `Longest ${name} on record`, body, 1, {
    key: `lenrec_${species.id}`,
    cooldown: 3,
    about: "player",
  });
}

function countForDerby(ctx: SimContext, { species: { id }, w, len, water }: Catch): CatchResult["tourney"] {
  const running = runningDerby(ctx.S.fishery);
  const hour = fractionalHour(timeAt(ctx.S.t));
  if (!running?.active.player.entered || !isDerbyLive(hour)) return null;
  const { derby, active } = running;
  if (!derby.water.includes(water) || derby.species?.includes(id) === false) return null;
  const entry = active.player;
  entry.fish.push({ w, len, sp: id });
  entry.species[id] = 1;
  entry.score = tournamentScore(derby, entry);
  return { score: entry.score, place: playerPlace(tournamentStandings(running, hour)) };
}
