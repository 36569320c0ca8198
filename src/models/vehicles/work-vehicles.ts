// The machines that stand about the valley, and the boats.
import type { ModelTable } from "../../core/model-mesh";
import { buildSailboat } from "./boats/sailboat";
import { buildSkiff } from "./boats/skiff";
import { buildTrawler } from "./boats/trawler";
import { buildDozer } from "./work/dozer";
import { buildOreCart, buildTippedOreCart } from "./work/ore-cart";
import { buildSnowcat } from "./work/snowcat";

/** Nothing on these moves. A boat's topsides and a cart's bin take the instance's tint. */
export const workVehicleModels: ModelTable = {
  snowcat: buildSnowcat,
  dozer: buildDozer,
  ore_cart: () => buildOreCart(false),
  ore_cart_loaded: () => buildOreCart(true),
  ore_cart_tipped: buildTippedOreCart,
  skiff: buildSkiff,
  trawler: buildTrawler,
  sailboat: buildSailboat,
};
