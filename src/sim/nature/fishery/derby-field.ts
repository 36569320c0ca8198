// The player's rivals in a derby, and what they will catch. No generator is asked: the day fixes all of it.

import { type Derby, goesByLength } from "../../../core/fish/derbies";
import { conditionFactor, habitatScoreAtDepth } from "../../../core/fish/habitat";
import { fishLengthFromWeight } from "../../../core/fish/measures";
import { oldTimerNames } from "../../../core/fish/old-timers";
import { speciesOf } from "../../../core/fish/species";
import { waterBody } from "../../../core/fish/waters";
import { cellHash } from "../../../core/hash";
import { clamp, clamp01, roundTo, span, totalOf } from "../../../core/math";
import { isResident } from "../../common/citizens-state";
import type { SimState } from "../../kernel/state";
import type { Angler, Entrant } from "./fishery-state";
import { surveyDepth, waterConditions } from "./water-conditions";

/** They come to every derby but the children's. */
const visitingAnglers: readonly Angler[] = [
  { name: 'Earl "Lunker" Tibbets', skill: 0.9 },
  { name: "Marcy Dunleavy (out of town)", skill: 0.8 },
  { name: "Pastor Amos Quill", skill: 0.45 },
];

/** So many of them land a fish, where the derby doesn't say. */
const usualShare = 0.88;

/** In [0, 1). */
function entrantNoise(a: number, b: number, salt = 0): number {
  return cellHash(7 * a + salt, b, 9173);
}

export function tournamentField(state: SimState, derby: Derby, day: number): Entrant[] {
  const anglers = [...localAnglers(state, derby, day), ...(derby.fun ? [] : visitingAnglers)];
  return anglers.map((angler, index) => ({
    ...angler,
    ...entrantCatch(state, derby, angler, day, index),
    shape: 0.6 + 0.8 * entrantNoise(day, index, 26),
  }));
}

function entrantCatch(
  state: SimState,
  derby: Derby,
  { skill }: Angler,
  day: number,
  index: number,
): Pick<Entrant, "final" | "biggest"> {
  const [water] = derby.water;
  const { share = usualShare, quarry = derby.species ?? ["perch"] } = derby.rivals ?? {};
  const { cold, general, marine } = state.fishery.stock[waterBody[water]];
  const plenty = clamp(0.3 * cold + 0.5 * general + 0.2 * marine, 0.1, 1.3);
  const luck = entrantNoise(day, index, 21);
  if (derby.format === "slam") {
    return { final: Math.max(0, Math.round((2 + skill * 7 * plenty) * (0.6 + 0.6 * luck) - 1)) };
  }

  const species = speciesOf(quarry[Math.floor(entrantNoise(day, index, 22) * quarry.length)]);
  const [, typical, most] = species.w;
  const condition = conditionFactor(habitatScoreAtDepth(species, waterConditions(state)[water], surveyDepth));
  const usual = typical * state.fishery.size[waterBody[water]] * (0.6 + 0.8 * skill);
  if (derby.format === "bag") {
    const count = Math.round(derby.bag * clamp01(2 * luck * share * (0.3 + 0.8 * skill * plenty)));
    const sizes = span(0, count - 1).map((fish) => {
      const pounds = Math.min(0.9 * most, usual * (0.55 + 0.9 * entrantNoise(day, 31 * index + fish, 25)));
      return goesByLength(derby) ? fishLengthFromWeight(species, pounds) : pounds * condition;
    });
    return { final: roundTo(totalOf(sizes), 2), biggest: Math.max(0, ...sizes) };
  }

  const fortune = entrantNoise(day, 13 * index + Math.floor(99 * entrantNoise(day, index, 23)), 24);
  const best = Math.min(0.95 * most, usual * Math.exp((fortune - 0.4) * 1.1)) * condition;
  if (derby.format === "length") return { final: fishLengthFromWeight(species, best) };
  return { final: luck < 1 - share ? 0 : roundTo(best, 2) };
}

/** A rival's biggest single fish, in the measure that the derby goes by. */
export function rivalScore(derby: Derby, { final, biggest = 0, skill }: Entrant, day: number, index: number): number {
  if (derby.format === "bag") return biggest;
  if (derby.format !== "slam" || final === 0) return final;
  const luck = entrantNoise(day, index, 28);
  return (derby.fun ? 0.4 + 1.2 * luck : 0.8 + 2.8 * luck) * (0.6 + 0.6 * skill);
}

function localAnglers({ citizens }: SimState, derby: Derby, day: number): Angler[] {
  const [youngest, oldest, size] = derby.fun ? [6, 14, 10] : [17, 82, 14];
  const pool = citizens.filter((citizen) => isResident(citizen) && citizen.age >= youngest && citizen.age <= oldest);
  const anglers: Angler[] = [];
  for (let draw = 0; anglers.length < size && draw < 6 * size; draw++) {
    const lot = entrantNoise(day, draw, 3);
    if (pool.length === 0) {
      anglers.push({ name: oldTimerNames[draw % oldTimerNames.length], skill: 0.3 + 0.6 * lot });
      continue;
    }
    const { id, name } = pool[Math.floor(lot * pool.length)];
    if (anglers.every(({ cid }) => cid !== id))
      anglers.push({ name, cid: id, skill: 0.25 + 0.75 * entrantNoise(id, 11, 5) });
  }
  return anglers;
}
