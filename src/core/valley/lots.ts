// Every plot on which the town can build. The town walks them in the order of `lotDefs`, so that order is behaviour.
// The lots of the valley proper are in town-lots.ts; those here are written in world coordinates.

import { insideRect, type Point, type Rect } from "../geometry";
import { fixedBuildings } from "./buildings";
import { oldMine } from "./layout";
import { homeRow, type LotDef, lotRow, sharing } from "./lot-def";
import { townLots } from "./town-lots";

export type { District, LotDef, LotUse, LotZone, WildPlace } from "./lot-def";

const complex = { capacity: 40, height: 18 };
const { hollow } = oldMine;

/** The developments in the hills, in the woods and along the wild coast. */
// biome-ignore format: table
const wildLots: readonly LotDef[] = [
  ...[110, 128, 146, 164].map((x, i) =>
    lotRow(`tm_c${i + 1}`, "res", ["cabin"], [x, x + 12, 570, 580], [x + 6, 568], {
      wild: "tamarack", level: 81, capacity: 4, height: 8, district: "mountain",
    }),
  ),
  lotRow("tm_camp", "com", ["campground"], [110, 140, 627, 643], [108, 635], {
    wild: "tamarack", area: "tamarack", level: 83, height: 3, district: "mountain", shelf: true,
  }),
  lotRow("hallc", "ind", ["datahall"], [252, 272, 636, 664], [262, 634], {
    wild: "tamarack", area: "hallc", level: 62, height: 14, shelf: true,
    intake: [[173, 603], [186, 603], [198, 607], [210, 614], [222, 622], [234, 630], [244, 638], [251, 644]],
    outfall: [243, 670],
  }),
  lotRow("ridgecrest", "res", ["mansion"], [72, 94, 578, 600], [83, 576], {
    wild: "ridge", area: "ridgecrest", level: 94, height: 10, capacity: 5, shelf: true, screen: true,
  }),
  lotRow("ski", "com", ["skilodge"], [418, 442, 292, 314], [430, 316], {
    wild: "ridge", area: "ski", level: 68, height: 12, district: "mountain", shelf: true,
    run: { x0: 404, z0: 176, x1: 446, z1: 290 },
  }),
  lotRow("pine_ridge", "res", ["complex"], [512, 546, 366, 392], [529, 394], { wild: "north", area: "pineridge", ...complex }),
  lotRow("sf_heights", "res", ["complex"], [752, 786, 780, 806], [750, 793], { wild: "forestry", area: "sfheights", ...complex }),
  lotRow("marsh_view", "res", ["complex"], [690, 722, 876, 900], [706, 902], { wild: "marsh", area: "marshview", ...complex }),
  lotRow("park_edge", "res", ["complex"], [574, 604, 848, 872], [589, 874], { wild: "park", ...complex }),
  lotRow("oldmine", "ind", ["minefill"], [hollow.x0, hollow.x1, hollow.z0, hollow.z1], [201, 692], {
    wild: "ridge", area: "oldmine", level: 77, height: 8,
  }),
  lotRow("beach_hotel", "com", ["hotel"], [556, 590, 926, 946], [573, 924], {
    wild: "beach", area: "beachhotel", height: 14, district: "shores",
  }),
].map((lot): LotDef => ({ district: "wild", ...lot }));

const eastfieldLots = sharing({ area: "eastfield", district: "eastfield" }, [
  ...sharing({ afterHomes: true }, [
    lotRow("ef_c1", "com", ["bakery", "cafe", "pharmacy", "bar", "florist"], [848, 860, 618, 630], [854, 631]),
    lotRow("ef_c2", "com", ["grocery", "hardware", "diner", "cafe"], [870, 884, 616, 630], [877, 631]),
    lotRow("ef_c3", "com", ["gas", "bar", "cafe"], [887, 900, 616, 630], [893, 631]),
  ]),
  ...[640, 650, 660, 670, 680, 690, 700].map((z) => homeRow(`ef_w${z}`, 854, z, [863, z + 4])),
  ...[640, 650, 660, 670, 680].map((z) => homeRow(`ef_e${z}`, 870, z, [869, z + 4])),
  ...[668, 678, 688, 698].map((z) => homeRow(`ef_a${z}`, 816, z, [815, z + 4])),
  ...[826, 836, 846].map((x) => homeRow(`ef_n${x}`, x, 700, [x + 4, 709])),
  ...[816, 826, 836, 846, 856].map((x) => homeRow(`ef_s${x}`, x, 716, [x + 4, 715])),
  lotRow("ef_apt", "res", ["apartment"], [870, 884, 690, 708], [869, 699], { capacity: 14, height: 15 }),
  lotRow("ef_cx1", "res", ["complex"], [810, 844, 604, 630], [827, 631], complex),
  lotRow("ef_cx2", "res", ["complex"], [816, 850, 638, 664], [833, 637], complex),
]);

const westridgeLots = sharing({ district: "westridge", height: 16 }, [
  lotRow("wr_1", "ind", ["cement", "battery", "chemical"], [334, 364, 688, 720], [349, 721]),
  lotRow("wr_2", "ind", ["battery", "cement", "chemical"], [368, 398, 688, 720], [383, 721]),
]);

export const lotDefs: readonly LotDef[] = [...townLots, ...wildLots, ...eastfieldLots, ...westridgeLots];

/** For ids that may name no lot, such as a place id or one from a save. */
export const lotById: ReadonlyMap<string, LotDef> = new Map(lotDefs.map((lot) => [lot.id, lot]));

/** The lot of an id that the code itself names. A wrong id is a fault in that code, and throws. */
export function lotDef(id: string): LotDef {
  const lot = lotById.get(id);
  if (!lot) throw new Error(`There is no lot "${id}".`);
  return lot;
}

export type DoorSide = "n" | "s" | "w" | "e";

/** The side of its rectangle that a door lies on. A door off a corner counts as north or south. */
export function lotDoorSide(lot: Rect & { door: Readonly<Point> }): DoorSide {
  const [x, z] = lot.door;
  if (z < lot.z0) return "n";
  if (z >= lot.z1) return "s";
  return x < lot.x0 ? "w" : "e";
}

/** Whether a cell lies in, or within `margin` of, a fixed building or a lot. */
export function insideAnyBuilding(x: number, z: number, margin = 0): boolean {
  const covers = (rect: Rect) => insideRect(rect, x, z, margin);
  return fixedBuildings.some(covers) || lotDefs.some(covers);
}
