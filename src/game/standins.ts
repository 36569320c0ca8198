// The honest list of what is not built yet: for each such object, the least that meets its interface and does nothing.
// Whoever builds one makes it in `start/boot.ts` or `valley/objects.ts` and deletes it here. The file goes with the last.

import type { ValleyObjects } from "../api/game";
import type { KitchenApi } from "../api/kitchen";
import type { WildAnimalsApi } from "../api/wildlife";
import { drawColdStove, drawShutFridge } from "../models/kitchen/idle";

const nothing = () => {};
const none = () => null;
const no = () => false;
const empty = () => [];

const updated = { update: nothing };
const drawn = { draw: nothing };

export const windowStandIns = {
  openCraftWindow: none,
  openStoveWindow: nothing,
  openCookingPanel: nothing,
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
