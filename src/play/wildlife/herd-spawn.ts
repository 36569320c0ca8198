// Where herds of deer and flocks of turkeys appear, and what each animal is like.

import type { Deer, HerdMember, WildHerd } from "../../api/creatures";
import type { GroundPoint, GroundTest } from "../../api/wildlife";
import { buckScore } from "../../core/buck-score";
import { anyAngle, happens, plusMinus, randomIn, randomWhole } from "../../core/chance";
import { clamp } from "../../core/math";
import { forestAt } from "./habitats";
import type { WildlifeState } from "./wildlife-state";

export function spawnHerd(wild: WildlifeState, position: GroundPoint | null = null, raid = false): WildHerd | null {
  const suits: GroundTest = (x, z, g) => {
    const forest = forestAt(x, z);
    return forest !== null && standsFree(wild, x, z, g) && (forest.zone !== undefined || happens(0.6));
  };
  const place = position ?? wild.tryPos(suits, 40, 100, 14);
  if (!place) return null;
  const herd = addHerd(wild, "deer", place, raid);
  const size = randomWhole(2, 5);
  for (let i = 0; i < size; i++) {
    const body = newMember(wild, herd, place.g, 1, 4.5, randomIn(0.6, 1.2));
    wild.list.push(newDeer(body, i === 0 && happens(0.4)));
  }
  return herd;
}

export function spawnTurkeys(wild: WildlifeState): WildHerd | null {
  const suits: GroundTest = (x, z, g) =>
    standsFree(wild, x, z, g) && (forestAt(x, z) ? happens(0.4) : wild.nearForest(x, z));
  const place = wild.tryPos(suits, 40, 100, 14);
  if (!place) return null;
  const herd = addHerd(wild, "turkey", place, false);
  const size = randomWhole(3, 6);
  for (let i = 0; i < size; i++) {
    wild.list.push({ type: "turkey", ...newMember(wild, herd, place.g, 0.6, 3.1, randomIn(0.7, 1.2)) });
  }
  return herd;
}

export function standsFree(wild: WildlifeState, x: number, z: number, g: number): boolean {
  return wild.landOK(x, z, g) && !wild.walled(x, z, g);
}

function addHerd(wild: WildlifeState, kind: WildHerd["kind"], { x, z }: GroundPoint, raid: boolean): WildHerd {
  const mode = raid ? "raid" : "graze";
  const herd: WildHerd = { kind, x, z, tx: x, tz: z, mode, t: randomIn(2, 8), raid, fx: 0, fz: 0, gone: false };
  wild.herds.push(herd);
  return herd;
}

/** Its place lies between `least` and `most` metres from the centre, or at the centre where no such place is free. */
function newMember(
  wild: WildlifeState,
  herd: WildHerd,
  g: number,
  least: number,
  most: number,
  lag: number,
): HerdMember {
  let [ox, oz] = [0, 0];
  for (let attempt = 0; attempt < 8; attempt++) {
    const angle = anyAngle();
    const distance = randomIn(least, most);
    const [dx, dz] = [Math.cos(angle) * distance, Math.sin(angle) * distance];
    if (!wild.roomFor(herd.x + dx, herd.z + dz, g + 2)) continue;
    [ox, oz] = [dx, dz];
    break;
  }
  const [x, z] = [herd.x + ox, herd.z + oz];
  // biome-ignore format: table
  return {
    x, y: wild.ground(x, z) + 1, z, yaw: anyAngle(), phase: randomIn(0, 10),
    herd, ox, oz, amt: 0, lag, bound: 0, detour: 0, detourT: 0,
  };
}

function newDeer(body: HerdMember, buck: boolean): Deer {
  const points = buck ? antlerPoints() : 0;
  const s = buck ? clamp(0.9 + 0.022 * (points - 2) + plusMinus(0.05), 0.86, 1.22) : randomIn(0.85, 1.02);
  const kg = Math.round((buck ? 68 : 50) * s ** 3 * randomIn(0.9, 1.1));
  const score = buck ? buckScore(points, kg) : 0;
  return {
    type: "deer",
    ...body,
    buck,
    points,
    s,
    kg,
    score,
    look: randomIn(0, 6),
    gz: 0,
    _tx: Infinity,
    _tz: Infinity,
  };
}

/** One buck in ten is a spike buck. Of the others, each further point is rarer than the last. */
function antlerPoints(): number {
  if (happens(0.1)) return 2;
  const grown = Math.min(12, 3 + Math.floor(-2.4 * Math.log(1 - Math.random())));
  return happens(0.03) ? grown + 2 : grown;
}
