// @vitest-environment happy-dom
// @runs alone
// The town builds where it likes, also where the farmer stands.

import { beforeAll, expect, test } from "vitest";
import { forEachColumn, grownRect, inRect } from "../../core/geometry";
import { type LotDef, lotDefs } from "../../core/valley/lots";
import type { Vec3 } from "../../core/vec";
import type { Sim } from "../../sim/assembly/make-api";
import { startTestGame, type TestGame } from "../test-game";
import { syncGrowth } from "../valley/growth";
import { freePlayer, isIndoors } from "./free-player";

const storeyHeight = 4;

let page: TestGame;
let game: TestGame["game"];

beforeAll(async () => {
  page = await startTestGame();
  game = page.game;
});

function emptyLot(id: string): LotDef {
  const lot = lotDefs.find((site) => site.id === id);
  if (!lot || game.sim.lots[id].status !== "empty") throw new Error(`${id} is no empty lot`);
  return lot;
}

function standOn(x: number, z: number): Vec3 {
  game.player.spawnAt(x, z);
  return [...game.player.pos];
}

test("the town builds a house around the farmer, who is then before its door", () => {
  const { id, uses, door, x0, z0, x1, z1 } = emptyLot("fp_n224");
  standOn((x0 + x1) / 2, (z0 + z1) / 2);
  Object.assign(game.sim.lots[id], { status: "built", use: uses[0], progress: 1 });
  page.run(1.1);
  expect(game.player.pos.map(Math.floor)).toEqual([door[0], expect.any(Number), door[1]]);
  expect(game.player.collides(...game.player.pos)).toBe(false);
});

test("nobody is shut into a tower that is finished around them", () => {
  const { sim, player } = game;
  const station = emptyLot("es_h2");
  const towers: [Vec3, () => void][] = [
    [[936, 47, 568], () => Object.assign(sim.lots[station.id], { status: "built", use: "firestation", progress: 1 })],
    [[658, 47, 616], () => (sim as Sim)._debug.ctx.emit("project", { id: "coal_expansion", status: "built" })],
  ];
  for (const [[x, , z], build] of towers) {
    standOn(x, z);
    build();
    page.run(3);
    const start = [...player.pos];
    const ways = Array.from({ length: 16 }, (_, turn) => {
      player.placeAt(start[0], start[1], start[2]);
      player.yaw = (turn * Math.PI) / 8;
      for (let frame = 0; frame < 60; frame++) player.update(0.05, { forward: true, jump: true });
      return Math.hypot(player.pos[0] - start[0], player.pos[2] - start[2]);
    });
    expect(Math.max(...ways)).toBeGreaterThan(8);
  }
});

test("wherever one stands on a lot, no house holds one, nor lifts one onto its roof", () => {
  const lot = emptyLot("fp_n236");
  const { player } = game;
  for (const status of ["approved", "built"] as const) {
    const spots: Vec3[] = [];
    forEachColumn(lot, (x, z) => void spots.push(standOn(x, z)));
    Object.assign(game.sim.lots[lot.id], { status, use: lot.uses[0], progress: 0 });
    syncGrowth(game, true);
    expect(spots.filter((spot) => player.collides(...spot)).length).toBeGreaterThan(9);
    const held = spots.filter((spot) => {
      player.placeAt(...spot);
      freePlayer(game);
      return player.collides(...player.pos) || Math.abs(player.pos[1] - spot[1]) > storeyHeight;
    });
    expect(held, status).toEqual([]);
  }
});

test("whoever stands just outside a lot, where its eaves and its neighbour's come down, is put into neither house", () => {
  const { player, sim } = game;
  const lots = ["ph_s209b", "ph_s219b"].map(emptyLot);
  const spots: Vec3[] = [];
  for (const lot of lots) {
    forEachColumn(grownRect(lot, 2), (x, z) => {
      if (!lotDefs.some((site) => inRect(site, x, z))) spots.push(standOn(x, z));
    });
    Object.assign(sim.lots[lot.id], { status: "built", use: lot.uses[0], progress: 1 });
  }
  syncGrowth(game, true);
  const housed = [true, false].flatMap((wasOutdoors) =>
    spots.filter((spot) => {
      player.placeAt(...spot);
      freePlayer(game, wasOutdoors);
      return isIndoors(game);
    }),
  );
  expect(housed).toEqual([]);
});

test("whoever walks along the world's edge, where feet sink in a little, is not thrown about", () => {
  const { player } = game;
  standOn(0, 24);
  player.yaw = -0.8;
  let sunk = 0;
  for (let frame = 0; frame < 200; frame++) {
    player.update(0.02, { forward: true });
    const before: Vec3 = [...player.pos];
    if (player.collides(...before)) sunk++;
    freePlayer(game);
    expect(Math.hypot(...player.pos.map((at, axis) => at - before[axis]))).toBeLessThan(0.11);
  }
  expect(sunk).toBeGreaterThan(0);
});
