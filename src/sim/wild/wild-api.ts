// What the game reads of hunting and the wild lands. The views hold copies only.

import type { HuntView, SimWild, TrophyKind, WildOp, WildPapersView, WildPopulations, WildView } from "../../api/wild";
import { jsonCopy } from "../../core/json";
import { positivePart, roundTo } from "../../core/math";
import type { SimTime } from "../../core/time";
import { daysPerSeason, seasons } from "../../core/time";
import type { SimContext } from "../kernel/context";
import { wildPrices } from "./hunting/counter";
import { huntPrices, huntStore, licenceValid, policeLot } from "./hunting/hunt-rules";
import { deerQuota } from "./hunting/quota";
import { cougarCameLately, lotBuilt, usualOreDemand } from "./lands/wild-rules";
import { wildOp } from "./operations";
import type { WildState } from "./wild-state";
import { damHolds } from "./wild-state";

/** A buck of this score is one for the wall. */
const trophyScore = 150;
const shownTrophies = 5;

export function makeWildApi(ctx: SimContext): SimWild {
  const hunt = ctx.views.keep(() => huntView(ctx));
  const wild = ctx.views.keep(() => wildView(ctx));
  // biome-ignore format: table
  return {
    get hunt() { return hunt(); },
    huntOp: ctx.huntOp,
    get wild() { return wild(); },
    wildOp: ctx.views.operation((op: string, args?: unknown) => wildOp(ctx, op, args)) as WildOp,
  };
}

function huntView(ctx: SimContext): HuntView {
  const { hunt, wild, wildlife } = ctx.S;
  const { player: papers, poacher } = hunt;
  const time = ctx.time();
  const { day } = time;
  const store = huntStore(ctx.S);
  const police = policeLot(ctx.S);
  const wall = (kind: TrophyKind) => jsonCopy(papers.trophies[kind].slice(0, shownTrophies));
  const { tags, warnings, offences, poached, arrests, fines } = papers;
  const { hunters, visitors, grounds } = hunt;
  // A new town has set none yet, and a view changes nothing.
  const expected = deerQuota(ctx.S);
  const { quota, tagsLeft } = hunt.quotaYear > 0 ? hunt : { quota: expected, tagsLeft: expected };
  // biome-ignore format: table
  return {
    season: time.season, day, prices: huntPrices,
    store: store && { id: store.id, name: store.name, owner: store.ceo, yours: !!store.playerOwned },
    licence: licenceValid(hunt, time), cropPermit: day <= papers.cropPermit,
    suspended: positivePart(papers.suspended - day), impounded: positivePart(papers.impound - day),
    tags, tagsLeft, quota, warnings, offences, poached, arrests, fines,
    tally: { ...papers.tally }, records: jsonCopy(hunt.records), trophyScore,
    trophies: { buck: wall("buck"), bear: wall("bear"), cougar: wall("cougar") },
    deer: roundTo(wildlife.deer, 2), rabbits: roundTo(wildlife.rabbits, 2),
    parkHerd: roundTo(hunt.parkHerd, 2), turkeys: roundTo(hunt.turkeys, 2),
    hunters, visitors, visitHist: [...hunt.visitHist], draw: hunt.draw ? { ...hunt.draw } : null,
    grounds, police: police !== null, policeLot: police, protect: { ...wild.protect },
    poacher: poacher && day <= poacher.until ? poacher.cid : null,
  };
}

function wildView(ctx: SimContext): WildView {
  const { wild } = ctx.S;
  const { day, season, dayOfSeason } = ctx.time();
  const index = (species: keyof WildPopulations) => roundTo(wild[species], 2);
  const { nests, hatchDay, hatched, eggPoach, pool, calfDay, leach, oreDemand = usualOreDemand, mineShut = 0 } = wild;
  // biome-ignore format: table
  return {
    goats: index("goats"), cougars: index("cougars"), bears: index("bears"), gators: index("gators"),
    beavers: index("beavers"), turtles: index("turtles"), orchids: index("orchids"),
    protect: { ...wild.protect }, gatorOk: !wild.protect.marsh,
    dam: roundTo(wild.beaver.dam, 2), damUp: wild.beaver.dam >= damHolds, tamarack: { ...wild.tamarack },
    nests, eggPoach, hatchDay, hatched,
    nesting: season === seasons.summer && dayOfSeason < daysPerSeason, hatchNight: day === hatchDay,
    hallC: wild.hallC > 0, ski: lotBuilt(ctx.S, "ski"), pool, calfDay,
    leach, oreDemand, mineShut, minefill: { ...wild.minefill },
    player: papersView(wild, ctx.time()), prices: wildPrices,
  };
}

function papersView(wild: WildState, { day, year }: Readonly<SimTime>): WildPapersView {
  const { player: papers } = wild;
  return {
    goatApp: papers.goatApp >= year,
    goatDrawn: papers.goatDrawn === year,
    goatTag: papers.goatTag === year,
    goatTaken: papers.goatTaken === year,
    gatorTags: papers.gatorTags,
    trap: papers.trap === year,
    cougarPermit: positivePart(papers.cougarPermit - day),
    canCougarPermit: cougarCameLately(wild, day) && papers.cougarPermit < day,
    tally: { ...papers.tally },
  };
}
