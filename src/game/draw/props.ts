// Drawing the props that stand in the world's blocks, in three rings of chunks around the viewer: all of them close
// by, the large and the bright ones further out, and at last only the street lamps.

import type { EntitiesApi } from "../../api/entities";
import { blockModelNames } from "../../core/blocks/tables";
import { floatsPerProp } from "../../engine/mesher/chunk-mesh-data";
import { propFloor } from "../../engine/props/floor";
import { drawPropBlock, type PropFrame, propMoves } from "../../engine/props/outdoor-draw";
import { outdoorPropKind, propDrawDetail } from "../../engine/props/outdoor-names";
import { addFarProps, blockPropPlacers } from "../../models/props/placers";
import { placeAt } from "../../worldgen/places/places";
import type { GameContext } from "../state";
import { type Premises, type Prop, propLooks } from "./prop-looks";
import { viewerOf } from "./viewer";

/** In chunks from the viewer's. */
const closeRing = 4;
const nearRing = 8;
const lampRing = 14;

const streetLamps = new Set(["lamp_post", "lamp_post_base", "lamp_post_top", "lamp_street"]);
/** These change with the kitchen's and the furnace's state, so their models are chosen in every frame. */
const appliances = new Set(["stove", "fridge", "fridge_small", "pantry", "furnace"]);

/** The arguments of one `add`. Numbers kept in such a mixed list are passed on without being boxed anew each frame. */
type Instance = Parameters<EntitiesApi["add"]>;

interface StandingProp extends Prop {
  /** The height of its foot, which on smooth ground is not its cell's `y`. */
  floor: number;
}

/** Those that time and wind do not move are worked out once. */
interface OutdoorProps {
  still: Instance[];
  moving: StandingProp[];
}

/** A chunk's props, sorted by how and how far they are drawn. */
interface ChunkProps {
  closeOnly: Instance[];
  near: Instance[];
  lamps: Instance[];
  placed: StandingProp[];
  outdoorClose: OutdoorProps;
  outdoorFar: OutdoorProps;
  appliances: Prop[];
}

/** By the list that the mesher made, so that a new mesh brings a new entry and the old one goes by itself. */
const sorted = new WeakMap<Float32Array, ChunkProps>();
const frame = { t: 0, wind: [0, 0] };

export function drawProps(game: GameContext): void {
  const { world, renderer, ents } = game;
  // In a staged scene flags and buoys hold still, as the scene has them.
  const { wind } = (game._sceneTools.renderSim ?? game.sim).weather;
  frame.t = game.realT;
  frame.wind[0] = wind.x;
  frame.wind[1] = wind.z;

  const viewer = viewerOf(game);
  const viewerX = Math.floor(viewer[0] / 16);
  const viewerZ = Math.floor(viewer[2] / 16);
  for (let cz = Math.max(0, viewerZ - lampRing); cz <= Math.min(world.CZ - 1, viewerZ + lampRing); cz++) {
    for (let cx = Math.max(0, viewerX - lampRing); cx <= Math.min(world.CX - 1, viewerX + lampRing); cx++) {
      const records = renderer.chunks.get(cx + cz * world.CX)?.props;
      if (!records) continue;
      const props = sorted.get(records) ?? sortProps(game, records);
      const ring = Math.max(Math.abs(cx - viewerX), Math.abs(cz - viewerZ));
      addInstances(ents, props.lamps);
      if (ring <= nearRing) drawNear(game, props, ring <= closeRing);
    }
  }
  addFarProps(game, ents, nearRing);
}

function drawNear(game: GameContext, props: ChunkProps, close: boolean): void {
  const { ents } = game;
  addInstances(ents, props.near);
  for (const { name, x, floor, z, yaw, variant } of props.placed) {
    blockPropPlacers[name]?.(ents, x + 0.5, floor, z + 0.5, yaw, variant, game, close);
  }
  if (close || propDrawDetail.far) addOutdoorProps(ents, props.outdoorFar);
  if (!close) return;
  addInstances(ents, props.closeOnly);
  addOutdoorProps(ents, props.outdoorClose);
  for (const appliance of props.appliances) drawAppliance(game, appliance);
}

function addInstances(ents: EntitiesApi, instances: readonly Instance[]): void {
  for (const instance of instances) ents.add(...instance);
}

function addOutdoorProps(ents: EntitiesApi, { still, moving }: OutdoorProps): void {
  addInstances(ents, still);
  for (const prop of moving) drawOutdoorProp(ents, prop, frame);
}

function drawOutdoorProp(ents: Pick<EntitiesApi, "add">, prop: StandingProp, now: PropFrame): void {
  const { name, x, y, z, floor, yaw, variant } = prop;
  drawPropBlock(ents, name, x + 0.5, floor, z + 0.5, yaw, variant, now, x, y, z);
}

function drawAppliance({ ents, kitchen, farm }: GameContext, { name, x, y, z, yaw }: Prop): void {
  if (name === "furnace") ents.add(farm.heat > 0 ? "furnace_lit" : "furnace", x + 0.5, y, z + 0.5, yaw);
  else if (name === "stove") kitchen.drawStove(ents, x, y, z, yaw);
  else if (name === "pantry") kitchen.drawPantry(ents, x, y, z, yaw);
  else kitchen.drawFridge(ents, x, y, z, yaw, name === "fridge");
}

function sortProps(game: GameContext, records: Float32Array): ChunkProps {
  const props: ChunkProps = {
    closeOnly: [],
    near: [],
    lamps: [],
    placed: [],
    outdoorClose: { still: [], moving: [] },
    outdoorFar: { still: [], moving: [] },
    appliances: [],
  };
  for (let at = 0; at < records.length; at += floatsPerProp) {
    const [x, y, z, model, yaw, variant] = records.subarray(at, at + 6);
    const name = blockModelNames[model];
    const prop = { name, x, y, z, yaw, variant, floor: propFloor(game.world, x, y, z) };
    const outdoorKind = outdoorPropKind[model];
    if (blockPropPlacers[name]) props.placed.push(prop);
    else if (outdoorKind) sortOutdoorProp(outdoorKind === 1 ? props.outdoorFar : props.outdoorClose, prop);
    else if (appliances.has(name)) props.appliances.push(prop);
    else props[reachOf(name)].push(...instancesOf(game, prop));
  }
  sorted.set(records, props);
  return props;
}

function sortOutdoorProp({ still, moving }: OutdoorProps, prop: StandingProp): void {
  if (propMoves(prop.name, prop.variant)) moving.push(prop);
  else drawOutdoorProp({ add: (...instance) => still.push(instance) }, prop, frame);
}

function reachOf(name: string): "lamps" | "near" | "closeOnly" {
  if (streetLamps.has(name)) return "lamps";
  return name.startsWith("lamp_") || name === "fence" || name === "bench" || name === "lily_pad" ? "near" : "closeOnly";
}

function instancesOf(game: GameContext, prop: StandingProp): Instance[] {
  const looks = propLooks(prop, () => premisesAt(game, prop));
  const [x, y, z] = [prop.x + 0.5, prop.floor, prop.z + 0.5];
  return looks.map(({ model, yaw, tint, amount = 0, scale = 1 }) => [model, x, y, z, yaw, 0, amount, scale, tint]);
}

function premisesAt(game: GameContext, { x, z }: Prop): Premises | null {
  const place = placeAt(x, z, 0, game);
  return place && { id: place.id, use: game.sim.firms[place.id]?.use || place.type || place.id };
}
