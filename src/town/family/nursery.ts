// The children's corner of the farmhouse: the cradle with the elder baby in it, and a bed for each older child.

import type { EntitiesApi } from "../../api/entities";
import type { KidView } from "../../api/family";
import type { GameApi } from "../../api/game";
import type { Seat } from "../../api/spots";
import type { PersonDrawn } from "../../api/town";
import type { Rgb } from "../../core/colour";
import { pickWrapped } from "../../core/math";
import { farmhousePlan } from "../../core/valley/farmhouse-plan";
import type { World } from "../../core/world/world";
import { teenAge } from "../../models/people/appearance";
import { childsBlanket } from "../../models/props/furniture-tints";

// biome-ignore format: table
const cradleTints: readonly Rgb[] = [[0.95, 0.72, 0.78], [0.62, 0.78, 0.95], [0.98, 0.9, 0.6], [0.7, 0.88, 0.72]];
const anyBaby = { skin: [0.9, 0.75, 0.65], hairCol: [0.4, 0.28, 0.18] };

type NurseryGame = Pick<GameApi, "world" | "sim" | "figures" | "realT">;

export function kidBeds(world: World): Seat[] {
  const { kidBeds: cells, bedY: y } = farmhousePlan(world);
  return cells.map(([x, z]) => ({
    x: x + 0.5,
    y,
    z: z + 0.5,
    yaw: 0,
    kind: "kidbed",
    floor: y,
    table: 0,
    go: null,
    unit: -1,
  }));
}

/** `kids` come eldest first. */
export function drawNursery(
  game: NurseryGame,
  ents: EntitiesApi,
  drawn: PersonDrawn[],
  kids: readonly KidView[],
): void {
  const plan = farmhousePlan(game.world);
  const baby = kids.find(({ home, age }) => home && age < 2);
  if (baby) drawCradle(game, ents, drawn, baby);
  let beds = 0;
  for (const { id, home, age } of kids) {
    if (!home || age < 2) continue;
    const [x, z] = plan.kidBeds.at(beds++) ?? plan.kidBeds[0];
    const bed = age < teenAge ? "kid_bed" : "bed2";
    ents.add(bed, x + 0.5, plan.bedY, z + 0.5, 0, 0, 0, 1, childsBlanket(id));
  }
}

function drawCradle(game: NurseryGame, ents: EntitiesApi, drawn: PersonDrawn[], { id, state, loc }: KidView): void {
  const {
    cradle: [x, z],
    bedY: y,
  } = farmhousePlan(game.world);
  ents.add("cradle", x, y, z, 0, 0, 0, 1, pickWrapped(cradleTints, id));
  if (state !== "home" || (loc && loc !== "farmhouse")) return;
  const citizen = game.sim.citizens.findLast((each) => each.id === id);
  const { hairCol, skin } = citizen ? game.figures.citizenLook(citizen) : anyBaby;
  const breath = Math.sin(game.realT * 0.9) * 0.012;
  ents.add(
    "baby",
    x - 0.08,
    y + 0.31 + breath,
    z,
    0,
    0,
    0,
    1,
    pickWrapped(cradleTints, id + 1),
    0,
    null,
    hairCol,
    skin,
  );
  drawn.push({ id, x, y, z });
}
