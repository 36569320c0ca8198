// What the fishing game, the journal and the derby panel read of the fishery.

import type { ActiveDerbyView, FisheryView, UpcomingDerby } from "../../../api/fishery";
import { signUpEndHour } from "../../../core/fish/derbies";
import { positivePart, roundTo } from "../../../core/math";
import type { SimTime } from "../../../core/time";
import { fractionalHour } from "../../common/climate";
import type { SimState } from "../../kernel/state";
import {
  daysUntilYearDay,
  derbyFormatText,
  heldDerbies,
  isDerbyLive,
  playerPlace,
  runningDerby,
  tournamentStandings,
} from "./derby-rules";
import { type FisheryState, goldfishBountiesADay } from "./fishery-state";
import { waterConditions } from "./water-conditions";

export function fisheryView(state: SimState, time: Readonly<SimTime>): FisheryView {
  const { fishery } = state;
  const { stock, K, size, advisory, ice, iceTamarack, cleanDays, healthLog, healthNow } = fishery;
  const { records, lenRecords, legends, license, stats, sold, invasion, bounty } = fishery;
  const goldfishToday = bounty.day === time.day ? bounty.today : 0;
  // biome-ignore format: table
  return {
    stock, K, size, advisory, ice, iceTamarack, cleanDays, healthLog, healthNow,
    records, lenRecords, legends, license, stats, sold,
    year: time.year,
    hasSea: fishery.hasSea === true,
    env: waterConditions(state),
    stocked: fishery.stocked ?? null,
    invasion: invasion && { ...invasion, level: roundTo(invasion.level, 3) },
    bounty: { paid: bounty.paid, goldfishLeft: positivePart(goldfishBountiesADay - goldfishToday) },
    active: activeDerbyView(fishery, time),
    upcoming: upcomingDerbies(fishery, time),
    history: fishery.tourn.history,
  };
}

export function activeDerbyView(fishery: FisheryState, time: Readonly<SimTime>): ActiveDerbyView | null {
  const running = runningDerby(fishery);
  if (!running) return null;
  const { derby, active } = running;
  const hour = fractionalHour(time);
  const standings = tournamentStandings(running, hour);
  return {
    id: derby.id,
    name: derby.name,
    entered: active.player.entered,
    score: active.player.score,
    standings: standings.slice(0, 10),
    place: playerPlace(standings),
    open: hour < signUpEndHour,
    live: isDerbyLive(hour),
    format: derbyFormatText(derby),
    t: derby,
  };
}

function upcomingDerbies(fishery: FisheryState, time: Readonly<SimTime>): UpcomingDerby[] {
  const upcoming = heldDerbies(fishery).map((derby) => {
    const { id, name, fee, purse, water, sponsor } = derby;
    const inDays = daysUntilYearDay(derby, time);
    const registered = fishery.tourn.registered[id] === true;
    return { id, name, inDays, registered, fee, purse, format: derbyFormatText(derby), water, sponsor };
  });
  return upcoming.sort((a, b) => a.inDays - b.inDays);
}
