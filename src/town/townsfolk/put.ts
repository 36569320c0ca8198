// Draws one person: gives way to the others, reacts to the player, dresses for the day and the occasion, and adds the
// instance and the entry that doors, traffic and the aim go by.

import type { OutfitWeather } from "../../api/figures";
import type { SimApi } from "../../api/sim";
import type { PersonKit, Seat, Stance } from "../../api/spots";
import type { TownPerson } from "../../api/town";
import type { WeatherCondition } from "../../api/weather";
import type { Rgb } from "../../core/colour";
import { pairHash } from "../../core/hash";
import { pickWrapped } from "../../core/math";
import type { LinearColour } from "../../core/model-mesh";
import { regularsByKey } from "../../core/people/regulars";
import { secondsPerGameHour } from "../../core/time";
import { blankModelLook, dressForDay } from "../../models/people/outfit";
import { restHeight, seatAdvance, seatLetters } from "../../models/people/placement";
import { walksInRain } from "../../sim/people/days/movement";
import { restingHeight } from "../street/ground";
import type { CrowdFrame, CrowdState } from "./crowd-state";
import type { PlacedPerson } from "./walking/neighbours";

export interface Bearing {
  pose: string;
  /** 0 or 1. */
  moving: number;
  outdoors: boolean;
  /** The far form of the mesh, which greets nobody. */
  low?: boolean;
  /** The colour of somebody who lies. */
  blanket?: LinearColour;
  /** The kind of furniture that somebody rests on. */
  seat?: Seat["kind"];
  seatTop?: number;
  /** A runner greets nobody; a skater's legs keep a time of their own. */
  gait?: "run" | "skate";
  kit?: PersonKit | null;
}

// biome-ignore format: table
const mourningColors: readonly Rgb[] = [[0.018, 0.018, 0.022], [0.03, 0.03, 0.036], [0.024, 0.02, 0.022]];
/** Rate and amount, for what is not walked. */
const motions = { skate: [3.4, 0.75], wave: [9, 1] } as const;
/** As often as fast as they walk indoors, people step aside and run at most. */
const fastestStep = 3.4;
const umbrellas = ["u0", "u1", "u2", "u3", "u4"];

const day = blankModelLook();
const outfitWeather: OutfitWeather = {};
const stance = { x: 0, y: 0, z: 0, yaw: 0 };

export function put(crowd: CrowdState, person: TownPerson, at: Stance, bearing: Bearing): PlacedPerson {
  const { game, frame } = crowd;
  const { id } = person;
  const { moving, outdoors, low, gait, kit } = bearing;
  const eating = bearing.pose === "eat";
  const seated = eating || bearing.pose === "sit";
  const lying = bearing.pose === "lie";
  const feet = footing(crowd, id, at, seated || lying);
  const look = game.figures.citizenLook(person);
  const advance = seated ? seatAdvance(look, bearing.seat) : 0;
  const x = feet.x + advance * Math.sin(at.yaw);
  const z = feet.z + advance * Math.cos(at.yaw);
  const { y } = feet;
  game.doors.observe(x, y, z);

  const seconds = game.realT;
  const sway = moving ? 0 : Math.sin(0.23 * seconds + 1.7 * id) * Math.sin(0.11 * seconds + id) * 0.7;
  const absorbed = low || gait || eating || bearing.pose === "carry";
  const greeting = absorbed ? null : game.greet.look(person, stance, moving, bearing.pose, sway);
  const yaw = at.yaw + (greeting?.body ?? 0);
  const pose = greeting?.wave ? "wave" : bearing.pose;

  const working = person.state === "work";
  const weather = outdoors ? weatherFor(frame, person, pose) : null;
  dressForDay(look, frame.season, outdoors, person.mood, working, greeting?.expr, weather, day);
  if (kit?.acc) day.acc += kit.acc;
  if (seated) day.acc += seatLetters(look, bearing.seat);
  if (kit?.sleeve) day.sleeve = kit.sleeve;
  const occasion = lying ? null : game.family.dress(person, look, day);
  const mourning = person.activity === "funeral" && !lying;
  const everyday = lying ? bearing.blanket : day.sleeve === "coat" ? look.coat : working ? look.workShirt : null;
  const shirt = occasion?.shirt ?? (mourning ? mourningColors[id % 3] : (kit?.shirt ?? everyday ?? look.shirt));
  const pants =
    occasion?.pants ?? (mourning ? mourningColors[0] : (kit?.pants ?? (working ? look.workPants : null) ?? look.pants));

  const height = y + restHeight(look, pose, bearing.seat, bearing.seatTop);
  const rests = seated || lying;
  const stride = rests ? null : crowd.strides.at(id, feet, look.scale, frame.dt, frame.number);
  const motion = pose === "wave" ? motions.wave : (kit?.anim ?? (gait === "skate" ? motions.skate : null));
  // A meal goes by the town's clock, so that it stops with it.
  const mealPhase = id + frame.time.totalHours * secondsPerGameHour * 2.2;
  const phase = eating ? mealPhase : motion ? id + seconds * motion[0] : (stride?.phase ?? id);
  const amount = eating ? 1 : motion ? motion[1] : (stride?.swing ?? 0);
  const headTurn = eating ? 0 : (greeting?.head ?? sway);
  const { key, model } = game.figures.personModel(look, day, pose, low);
  const slot = model ? (frame.ents.models.get(model)?.n ?? 0) : 0;
  const { scale } = look;
  if (model) {
    frame.ents.add(model, x, height, z, yaw, phase, amount, scale, shirt, headTurn, pants, look.hairCol, look.skin);
  }
  const { placed, entries } = crowd.drawnPeople.of(id, frame.number);
  const entry = entries[frame.number % 2];
  entry.x = x;
  entry.y = lying ? y - 0.5 : y;
  entry.z = z;
  entry.owner = shopOf(game.sim, person);
  frame.drawn.push(entry);
  placed.key = key;
  placed.model = model;
  placed.slot = slot;
  placed.x = x;
  placed.y = height;
  placed.z = z;
  placed.yaw = yaw;
  placed.scale = scale;
  placed.held = greeting?.on ?? false;
  return placed;
}

/** Where the feet are. Somebody who sits or lies rests, and gives way to nobody. */
function footing({ game, frame, elbowRoom, strides }: CrowdState, id: number, at: Stance, rests: boolean): Stance {
  stance.x = at.x;
  stance.y = at.y;
  stance.z = at.z;
  stance.yaw = at.yaw;
  if (rests) return stance;
  // Whoever is still on the way out keeps clear of walls and desks.
  if (game.world.insideAt(Math.floor(at.x), Math.round(at.y), Math.floor(at.z)) === 0) {
    [stance.x, stance.z] = game.street.nudge(id, at.x, at.z);
    stance.y = restingHeight(game.world, stance.x, at.y, stance.z);
  } else {
    const { ox, oz } = elbowRoom.room(game.world, id, at, frame.crowdStep);
    stance.x += ox;
    stance.z += oz;
  }
  if (!frame.fast) strides.steady(id, stance, fastestStep * frame.walkingSpeed * frame.dt, frame.number);
  return stance;
}

function weatherFor({ weather }: CrowdFrame, person: TownPerson, pose: string): OutfitWeather {
  outfitWeather.temp = weather.temp;
  outfitWeather.rain = pose === "sit" ? "" : rainGear(person, weather.condition);
  return outfitWeather;
}

/** The letters of an umbrella or a hood. */
function rainGear(person: TownPerson, condition: WeatherCondition): string {
  if (condition === "snow") return pairHash(person.id, 32) < 0.4 ? "h" : "";
  if (condition !== "rain" && condition !== "storm") return "";
  if (person.villain) return umbrellas[0];
  return walksInRain(person) ? pickWrapped(umbrellas, person.id) : "h";
}

/** The firm in which somebody stands as its owner. */
function shopOf(sim: Pick<SimApi, "ownerOf">, { id, ownerFirm, regular, state, locationId }: TownPerson) {
  if (!regular || state !== "work") return ownerFirm;
  const def = regularsByKey.get(regular);
  const ownsIt = def?.owner && def.work === locationId && sim.ownerOf(locationId)?.cid === id;
  return ownsIt ? locationId : undefined;
}
