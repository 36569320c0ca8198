// The honest list of what is not built yet: for each such object, the least that meets its interface and does nothing.
// Whoever builds one makes it in `start/boot.ts` or `valley/objects.ts` and deletes it here. The file goes with the last.

import type { ValleyObjects } from "../api/game";
import type { GodModeApi } from "../api/god";
import type { KitchenApi } from "../api/kitchen";
import type { CameraPose } from "../api/player";
import type { WildAnimalsApi } from "../api/wildlife";
import { drawColdStove, drawShutFridge } from "../models/kitchen/idle";

const nothing = () => {};
const none = () => null;
const no = () => false;
const empty = () => [];

const updated = { update: nothing };
const drawn = { draw: nothing };
const hourly = { hourly: nothing };
const notSold = () => ({ ok: false, msg: "The bait shop has no winter gear yet." });

/** Keeps its section of the save as it found it, so that a farm played in a fuller game loses nothing here. */
function saved() {
  let section: unknown = null;
  return {
    serialize: () => section,
    restore(found: unknown) {
      section = found ?? null;
    },
  };
}

export const windowStandIns = {
  openCraftWindow: none,
  openStoveWindow: nothing,
  openHuntWindow: nothing,
};

// biome-ignore format: table
export const wildAnimalsStandIn = (): WildAnimalsApi => ({
  ...updated, ...drawn, tick: nothing, spawnTick: nothing, drawPrints: nothing, drawLift: nothing, scare: nothing,
});

// biome-ignore format: one object a paragraph
export function valleyStandIns() {
  return {
    kitchen: kitchenStandIn,
    larders: { ...updated, migrate: nothing, at: none, enter: no, fridge: nothing, label: none },

    forage: { ...updated, ...drawn, ...hourly, ...saved(), hoe: nothing, onBreak: nothing, interact: no },
    winter: {
      ...updated, ...drawn, ...hourly, ...saved(),
      rink: null, rinkOn: false, rinkFill: null, rinkProps: () => ({ posts: [], pairs: [], barrel: [0, 0] }),
      skatePose: () => ({ x: 0, y: 0, z: 0, yaw: 0, moving: 0 }),
      shanty: { placed: false, y: 0 }, toWorld: (x, z) => [x, z],
      sheltered: false, warm: 100, sick: false,
      gear: {}, buy: notSold, setUpShanty: notSold, packShanty: nothing, drill: (x, z) => ({ ok: true, x, z }),
      syncRink: nothing, clinicVisit: () => ({ ok: false, lines: [] }), emitters: empty, hudInfo: none, onEat: none, onSleep: none,
    },
    lakeIce: { sync: nothing },
    dam: { sync: nothing, holds: no },

    hunting: {
      ...updated, ...drawn,
      active: false, drawn: false, scoping: false, holding: false,
      haveRifle: no, down: nothing, toggle: nothing, onMouse: no, view_: (yaw, pitch, fov) => ({ yaw, pitch, fov }), tip: () => "",
    },

  } satisfies Partial<ValleyObjects>;
}

/** Nothing can be cooked or stored yet, but the appliances stand in their places, shut and cold. */
const kitchenStandIn: KitchenApi = {
  ...updated,
  ...drawn,
  zoom: 0,
  stockStarterKitchen: nothing,
  emitters: empty,
  fires: empty,
  yawOf: () => 0,
  drawStove: drawColdStove,
  drawFridge: drawShutFridge,
  drawPantry: (ents, x, y, z, yaw) => ents.add("pantry", x + 0.5, y, z + 0.5, yaw, 0, 0, 1),
  openFridge: nothing,
  guestNow: none,
  updateCook: nothing,
  supperFood: empty,
  takeFood: none,
};

/** Its camera hangs still above the farmer, or where a staged scene puts it, and flies nowhere. */
export function godModeStandIn(): GodModeApi {
  const cam = { tx: 0, tz: 0, dist: 120, yaw: 0, pitch: -Math.atan2(72, 96) };
  let pose: CameraPose = { eye: [0, 0, 0], yaw: 0, pitch: 0 };
  const god: GodModeApi = {
    active: false,
    cam,
    scenePose: null,
    displayedPose: null,
    anim: null,
    cameraPose: () => pose,
    enter([x, y, z]) {
      god.active = true;
      Object.assign(cam, { tx: x, tz: z });
      pose = { eye: [x, y + 72, z + 96], yaw: cam.yaw, pitch: cam.pitch };
    },
    exit(_eye, _yaw, _pitch, onDone) {
      god.hide();
      onDone();
    },
    hide() {
      god.active = false;
    },
    dispose: nothing,
    update: () => god.scenePose ?? pose,
    updateOverlay: nothing,
    frame: nothing,
    onClick: nothing,
    onDrag: nothing,
    onWheel: nothing,
  };
  return god;
}
