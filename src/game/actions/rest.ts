// Skipping time behind a dark screen: a night's sleep, a nap, or a night in the police cells.
import type { ArrestReport } from "../../api/wildlife";
import { isDuring, napHours } from "../../core/meeting-hours";
import { counted, formatMoney } from "../../core/text";
import { lotById } from "../../core/valley/lots";
import { placeAt } from "../../worldgen/places/places";
import { releaseLock } from "../controls/mouse-capture";
import type { GameContext } from "../state";
import { passHours, passHoursUntil } from "./pass-hours";
import { payFirm } from "./payments";
import { leaveVehicle } from "./vehicles";

export interface Lodging {
  /** The place's id, which is also its firm's. */
  firm: string;
  name: string;
  price: number;
}

export type RestPlace = { kind: "home" | "cab" } | ({ kind: "room" } & Lodging);

/** Dollars a night. */
const lodgingPrices = new Map(Object.entries({ campground: 18, motel: 55, lodge: 85, hotel: 120, skilodge: 140 }));
/** A clock that never reaches the morning must not keep the player asleep. */
const mostHoursAsleep = 30;

export function isNight(hour: number): boolean {
  return !isDuring(napHours, hour);
}

export function lodgingAt(game: GameContext, x: number, z: number): Lodging | null {
  const place = placeAt(x, z, 0, game);
  const price = place && lodgingPrices.get(place.type);
  const firm = place && game.sim.firms[place.id];
  if (!price || !firm || firm.closed) return null;
  return { firm: place.id, name: place.name || firm.name || "the motel", price };
}

export function roomCharge({ price }: Lodging, night: boolean): number {
  return night ? price : Math.ceil(price / 2);
}

export function trySleep(game: GameContext): Promise<void> {
  return rest(game, { kind: "home" });
}

export async function rest(game: GameContext, place: RestPlace): Promise<void> {
  const { sim, player } = game;
  // While the tick of six o'clock is paused, the clock still shows the night.
  sim.step(0);
  const night = isNight(sim.time.hour);
  const lainDownAt = sim.time.totalHours;
  if (game.sleeping || (place.kind === "room" && !rentRoom(game, place, night))) return;

  game.audio.play("sleep");
  game.mouse.dx = 0;
  game.mouse.dy = 0;
  let winterNote: string | null = null;
  const woke = await inTheDark(game, 900, () => {
    if (night) passHoursUntil(game, napHours.from, mostHoursAsleep);
    else passHours(game, 2);
    player.health = Math.min(100, player.health + (night ? (place.kind === "cab" ? 25 : 45) : 10));
    player.stamina = 100;
    game.nutrition.onSleep(sim.time.totalHours - lainDownAt);
    if (place.kind === "home") for (const guide of [game.onboarding, game.connections]) guide.note("rest");
    if (!night) return;
    winterNote = game.winter.onSleep();
    game.save();
  });
  if (!woke) return;

  if (night) game.hud.message(morningReport(game, place, winterNote), 5);
  else game.hud.message(napReport(place), 4);
  game.requestLock();
}

/** The warden has taken the rifle and told the player why; this is the night that follows. */
export async function arrested(game: GameContext, { fine = 0, policeLot }: ArrestReport): Promise<void> {
  game.hunting.drawn = false;
  game.hunting.scoping = false;
  releaseLock(game);
  const released = await inTheDark(game, 1200, () => {
    game.sim.step(2);
    if (Math.floor(game.sim.time.hour) !== 7) passHoursUntil(game, 7, mostHoursAsleep);
    const station = policeLot && lotById.get(policeLot);
    if (station) {
      leaveVehicle(game);
      game.player.spawnAt(Math.floor(station.door[0]), Math.floor(station.door[1]));
      game.player.yaw = 0;
    }
    game.save();
  });
  if (!released) return;
  game.hud.message(
    `Released at 7 am. ${formatMoney(fine)} fine paid; the rifle stays with the police for three days.`,
    6,
  );
  game.requestLock();
}

/** False when the valley is gone by the end: the player can reach the menus in the dark, and leave it there. */
async function inTheDark(game: GameContext, fadeMs: number, skipTime: () => void): Promise<boolean> {
  const { sim } = game;
  game.sleeping = true;
  game.hud.fade(true);
  try {
    await wait(fadeMs);
    if (game.sim === sim) skipTime();
    // A pause menu that was opened in the dark has saved the hours before.
    game.saving.asPaused = false;
    await wait(500);
    return game.sim === sim;
  } finally {
    game.hud.fade(false);
    game.sleeping = false;
  }
}

function rentRoom(game: GameContext, room: Lodging, night: boolean): boolean {
  const charge = roomCharge(room, night);
  const affordable = game.sim.player.money >= charge;
  const stay = night ? "a night" : "for a nap";
  if (affordable) payFirm(game.sim, room.firm, "rooms", charge);
  else game.hud.message(`A room at ${room.name} is $${charge} ${stay}. You can't cover it.`, 4);
  game.audio.play(affordable ? "coin" : "deny");
  return affordable;
}

function morningReport({ farm }: GameContext, place: RestPlace, winterNote: string | null): string {
  const winter = winterNote ? `${winterNote} ` : "";
  if (place.kind === "room") return `Good morning from ${place.name}. ${winter}`;
  if (place.kind === "cab") return `You wake up in the cab with a stiff neck. ${winter}`;
  const { ripe, dry, milk } = farm.summary();
  const isOrAre = (count: number) => (count === 1 ? "is" : "are");
  const crops = ripe > 0 ? `${counted(ripe, "crop")} ${isOrAre(ripe)} ready. ` : "";
  const soil = dry > 0 ? `${counted(dry, "tile")} ${isOrAre(dry)} dry. ` : "";
  return `Good morning. ${winter}${crops}${soil}${milk > 0 ? `${counted(milk, "cow")} can be milked.` : ""}`;
}

function napReport(place: RestPlace): string {
  if (place.kind === "room") return `Two hours' sleep at ${place.name}. You feel human again.`;
  return place.kind === "cab"
    ? "You doze in the cab for a couple of hours."
    : "A two-hour nap. You feel better for it.";
}

function wait(ms: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}
