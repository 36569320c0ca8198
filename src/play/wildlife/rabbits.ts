// Rabbits on grass and farmland: they sit, hop about in short runs, freeze when the player nears, and then dart off.

import type { Rabbit } from "../../api/creatures";
import type { GroundTest } from "../../api/wildlife";
import { blockSet } from "../../core/blocks/tables";
import { anyAngle, plusMinus, randomEntry, randomIn, randomWhole } from "../../core/chance";
import { twoPi } from "../../core/math";
import { tintPalettes } from "../../engine/entities/tint-palettes";
import { forestAt } from "./habitats";
import { standsFree } from "./herd-spawn";
import { easeYaw, setHeading } from "./steering";
import type { WildlifeState } from "./wildlife-state";

const rabbitGround = blockSet("grass", "dry_grass", "podzol", "farmland_dry", "farmland_wet");

/** Seconds that a hop lasts, its speed in m/s and its height in metres. */
const gaits = { hop: { seconds: 0.36, speed: 2.6, lift: 0.35 }, dart: { seconds: 0.28, speed: 8, lift: 0.5 } };

export function spawnRabbit(wild: WildlifeState): void {
  const suits: GroundTest = (x, z, g) =>
    standsFree(wild, x, z, g) && !forestAt(x, z) && rabbitGround[wild.blockAt(x, g, z)] === 1;
  const place = wild.tryPos(suits, 30, 90);
  if (!place) return;
  // biome-ignore format: table
  wild.list.push({
    type: "rabbit", x: place.x, y: place.g + 1, z: place.z, yaw: anyAngle(), phase: 0,
    mode: "idle", t: randomIn(0, 3), hop: 0, hops: 0, dx: 0, dz: 1, moving: false, tint: randomEntry(tintPalettes.rabbit),
  });
}

export function updateRabbit(wild: WildlifeState, rabbit: Rabbit, dt: number): void {
  rabbit.t -= dt;
  decide(wild, rabbit);
  if (rabbit.mode === "hop" || rabbit.mode === "dart") countHops(wild, rabbit, dt / gaits[rabbit.mode].seconds);

  const gait = rabbit.mode === "hop" || rabbit.mode === "dart" ? gaits[rabbit.mode] : null;
  if (gait) move(wild, rabbit, gait.speed, dt);
  rabbit.moving = gait !== null;
  rabbit.phase = gait ? twoPi * rabbit.hop : 0;
  rabbit.y = wild.gAt(rabbit, rabbit.x, rabbit.z) + 1 + (gait ? Math.sin(Math.PI * rabbit.hop) * gait.lift : 0);
}

/** Sends it off, away from a point, turned by `swerve` radians. */
export function dartFrom(rabbit: Rabbit, x: number, z: number, seconds: number, swerve = 0): void {
  rabbit.mode = "dart";
  rabbit.t = seconds;
  setHeading(rabbit, Math.atan2(rabbit.x - x, rabbit.z - z) + swerve);
}

function decide(wild: WildlifeState, rabbit: Rabbit): void {
  const { crouching, pos } = wild.game.player;
  const alarm = wild.threat(rabbit.x, rabbit.z) * (crouching ? 1.8 : 1);
  if ((rabbit.mode === "idle" || rabbit.mode === "hop") && alarm < 9) {
    rabbit.mode = "freeze";
    rabbit.t = randomIn(0.5, 1.7);
    rabbit.hop = 0;
  }
  if (rabbit.mode === "freeze" && (rabbit.t <= 0 || alarm < 4.5)) {
    if (alarm < 11) dartFrom(rabbit, pos[0], pos[2], randomIn(1.5, 2.5), plusMinus(0.6));
    else sit(rabbit, randomIn(1, 3));
  }
  if (rabbit.mode === "dart" && rabbit.t <= 0) sit(rabbit, randomIn(2, 5));
  if (rabbit.mode === "idle" && rabbit.t <= 0) {
    rabbit.mode = "hop";
    rabbit.t = 99;
    rabbit.hop = 0;
    rabbit.hops = randomWhole(1, 5);
    setHeading(rabbit, anyAngle());
  }
}

function sit(rabbit: Rabbit, seconds: number): void {
  rabbit.mode = "idle";
  rabbit.t = seconds;
}

function countHops(wild: WildlifeState, rabbit: Rabbit, progress: number): void {
  rabbit.hop += progress;
  if (rabbit.hop < 1) return;
  rabbit.hop -= 1;
  if (rabbit.mode === "hop" && --rabbit.hops <= 0) sit(rabbit, 1.5 + randomIn(0, wild.now.day ? 5 : 3));
}

function move(wild: WildlifeState, rabbit: Rabbit, speed: number, dt: number): void {
  const x = rabbit.x + rabbit.dx * speed * dt;
  const z = rabbit.z + rabbit.dz * speed * dt;
  if (wild.canStep(rabbit, x, z, 1)) {
    rabbit.x = x;
    rabbit.z = z;
  } else {
    setHeading(rabbit, Math.atan2(rabbit.dx, rabbit.dz) + randomIn(2, 3));
  }
  rabbit.yaw = easeYaw(rabbit.yaw, Math.atan2(rabbit.dx, rabbit.dz), 12, dt);
}
