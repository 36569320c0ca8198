// The models of the large animals. A name that ends in "_down" is the carcass.

import type { ModelTable } from "../../core/model-mesh";
import { listOf } from "../kit/outlines";
import { buildAntlerRack } from "./antlers";
import { buildBear } from "./bear";
import { buildCougar } from "./cougar";
import { buildCow } from "./cow";
import { buildDeer } from "./deer";
import { buildGoat } from "./goat";
import { lyingTurn } from "./lying";

/** An instance's phase and amount swing the legs; its tint mix is 1 with the head up and 0 when it grazes. */
export const bigGameModels: ModelTable = {
  deer: () => buildDeer(false),
  stag: () => buildDeer(true),
  deer_down: () => lyingTurn(buildDeer(false), 0.82, 0.17),
  stag_down: () => lyingTurn(buildDeer(true), 0.82, 0.17),
  cow: () => buildCow(0),
  cow_b: () => buildCow(1),
  cow_c: () => buildCow(2),
  goat: buildGoat,
  goat_down: () => lyingTurn(buildGoat(), 0.72, 0.27),
  bear: buildBear,
  bear_down: () => lyingTurn(buildBear(), 0.72, 0.4),
  cougar: buildCougar,
  cougar_down: () => lyingTurn(buildCougar(), 0.48, 0.19),
  ...Object.fromEntries(
    listOf(13, (k) => 2 + k).flatMap((points) => [
      [`rack${points}`, () => buildAntlerRack(points)],
      [`rack${points}_down`, () => buildAntlerRack(points, true)],
    ]),
  ),
};
