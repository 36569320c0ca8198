// Gathering what the HUD shows.
import type { HudState } from "../../api/hud";
import { truckBedCapacity } from "../../play/gear/truck";
import type { GameContext } from "../state";

export function hudState(game: GameContext): HudState {
  const { player, farm, sim, truck, winter } = game;
  const air = game.env.playerAir ?? game.env.air;
  return {
    health: player.health,
    stamina: player.stamina,
    breath: player.breath,
    breathUnder: player.headInWater,
    food: game.nutrition.hudInfo(),
    slot: game.slot,
    time: sim.time,
    timeScale: game.timeScale,
    weather: game._sceneTools.renderSim ? { ...sim.weather, ...game._sceneTools.renderSim.weather } : sim.weather,
    air,
    o2: air.o2,
    money: sim.player.money,
    debt: sim.player.debt,
    inv: farm.inv,
    bag: farm.bag,
    can: farm.can,
    mask: farm.mask,
    seedKind: farm.seedKind,
    saplingKind: farm.saplingKind,
    packUsed: farm.packUsed(),
    packMax: farm.packMax,
    canMax: farm.canMax,
    rifleOut: game.hunting.active,
    hotbar: game.hotbar,
    truckCargo: truck.owned ? truck.cargoUsed() : null,
    truckMax: truckBedCapacity,
    indoors: game.indoors,
    hurt: game.hurt,
    forecast: forecastText(game),
    guide: game.firstDay.active,
    warm: game.mode === "farmer" ? winter.hudInfo() : null,
    indoorsUI: game.indoors || winter.sheltered,
  };
}

/** Tomorrow's weather in one line, asked of the town four times a day. */
function forecastText(game: Pick<GameContext, "sim" | "fcCache">): string {
  const { day, hour } = game.sim.time;
  const quarter = Math.floor(hour / 6);
  if (game.fcCache?.day !== day || game.fcCache.h !== quarter) {
    game.fcCache = { day, h: quarter, txt: tomorrowsLine(game.sim) };
  }
  return game.fcCache.txt;
}

function tomorrowsLine(sim: GameContext["sim"]): string {
  try {
    const [, { sky, type, lo, hi, rain }] = sim.forecast();
    const wet = rain > 0 ? `, rain ${rain.toFixed(0)}mm` : "";
    return `Tomorrow: ${sky || type}, ${Math.round(lo)}–${Math.round(hi)}°C${wet}`;
  } catch {
    // The line is not worth a frame.
    return "";
  }
}
