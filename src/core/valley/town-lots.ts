// The lots inside the valley, district by district. They are written in the valley frame and moved at the end.

import { shiftRect, valleyPoint } from "./dimensions";
import { homeRow, type LotDef, lotRow, sharing } from "./lot-def";

// biome-ignore format: table
const pinehill = sharing({ area: "pinehill" }, [
  ...[209, 219, 229].map((x) => homeRow(`ph_n${x}`, x, 110, [x + 4, 109])),
  ...[209, 219, 229, 249, 259, 269].flatMap((x) => [
    homeRow(`ph_s${x}a`, x, 131, [x + 4, 130]),
    homeRow(`ph_s${x}b`, x, 139, [x + 4, 148]),
  ]),
  lotRow("ph_apt1", "res", ["apartment"], [289, 300, 110, 128], [287, 119], { capacity: 14, height: 18 }),
  lotRow("ph_apt2", "res", ["apartment"], [289, 300, 132, 148], [287, 140], { capacity: 12, height: 15 }),
  lotRow("ph_school", "civic", ["school"], [248, 281, 110, 126], [264, 109], { height: 8 }),
]);

/** There is no "lf_3": the restaurant stands in its place. */
const shopRow = [
  lotRow("lf_1", "com", ["bakery", "cafe", "pharmacy", "bar", "florist"], [208, 220, 262, 273], [214, 261]),
  lotRow("lf_2", "com", ["dealership", "hardware", "feedstore"], [222, 240, 262, 273], [231, 261]),
  lotRow("lf_4", "com", ["hardware", "feedstore", "gas", "huntstore"], [264, 280, 262, 273], [272, 261]),
  lotRow("lf_5", "com", ["gas", "bar", "cafe", "huntstore"], [288, 301, 262, 273], [294, 261]),
];

// biome-ignore format: table
const industry = [
  lotRow("ng_1", "ind", ["chemical", "battery", "cement", "recycling"], [324, 372, 52, 84], [321, 68], { area: "northgate", height: 16 }),
  lotRow("ng_2", "ind", ["cement", "chemical", "battery", "recycling"], [324, 372, 16, 48], [321, 32], { area: "northgate", height: 16 }),
  lotRow("lg_1", "ind", ["recycling"], [303, 315, 112, 160], [317, 136], { height: 10 }),
  lotRow("si_1", "ind", ["landfill"], [326, 384, 350, 384], [321, 366], { area: "southind", height: 8 }),
  lotRow("si_2", "ind", ["landfill"], [326, 384, 392, 424], [321, 408], { area: "southind2", height: 8 }),
];

// biome-ignore format: table
const eastStrip = sharing({ district: "east" }, [
  lotRow("es_n1", "com", ["newspaper"], [476, 490, 184, 200], [483, 201], { reserved: "newspaper", height: 8 }),
  lotRow("es_n2", "com", ["grocery", "hardware", "pharmacy", "huntstore"], [494, 512, 184, 200], [503, 201]),
  lotRow("es_n3", "civic", ["library", "firestation", "police"], [516, 532, 184, 200], [524, 201], { height: 8 }),
  lotRow("es_n4", "com", ["diner", "cafe", "bar", "florist"], [536, 552, 184, 200], [544, 201]),
  lotRow("es_n5", "com", ["installer", "dealership", "hardware", "huntstore"], [556, 574, 184, 200], [565, 201]),
  lotRow("es_n6", "com", ["gas", "motel"], [578, 596, 184, 200], [587, 201]),
  lotRow("es_s1", "com", ["stripmall"], [476, 510, 210, 236], [493, 209], { height: 7 }),
  lotRow("es_s2", "com", ["motel", "cafe"], [514, 530, 210, 226], [522, 209]),
  lotRow("es_s3", "com", ["brewery", "bar"], [534, 556, 210, 230], [545, 209]),
  lotRow("es_s4", "com", ["trashco", "officepark"], [560, 594, 210, 240], [577, 209], { height: 12 }),
  lotRow("rp_1", "civic", ["research"], [556, 596, 252, 300], [599, 276], { reserved: "research", height: 14 }),
  lotRow("es_h1", "com", ["officepark", "installer", "police", "trashco"], [610, 636, 228, 252], [606, 240], { height: 10 }),
  lotRow("es_h2", "civic", ["firestation", "library", "police"], [610, 636, 262, 286], [607, 274], { height: 8 }),
  lotRow("es_tp", "res", ["trailer"], [610, 650, 350, 420], [607, 385], { capacity: 24, height: 4 }),
]);

// biome-ignore format: table
const lakeshore = sharing({ district: "lake", area: "lakeshore" }, [
  ...sharing({ flood: true }, [
    ...[212, 224, 236, 262, 274].map((x) => homeRow(`fp_n${x}`, x, 370, [x + 4, 381])),
    ...[212, 224, 236, 262, 274].map((x) => homeRow(`fp_s${x}`, x, 388, [x + 4, 387])),
    lotRow("fp_th1", "res", ["townhouse"], [248, 258, 370, 378], [253, 381], { capacity: 6, height: 8 }),
  ]),
  lotRow("mansion", "res", ["mansion"], [238, 262, 404, 426], [250, 402], { reserved: "mansion", capacity: 5, height: 10 }),
]);

/**
 * The four numbers of a row are its x range and then its z range, unlike the `valleyRect` calls of
 * the shore ways, which take x, z, x, z. The pair after them is the door, and it lies outside the
 * rectangle: the cemetery covers x 152 to 188 and z 336 to 372, and its door at (193, 354) is 5
 * past the x edge and halfway along z. The cemetery and the funeral home have their doors on the
 * high x side, the nursery and the orchard at x 27, below their edge at 32. Whoever moves a lot
 * must move its door too.
 */
const west = sharing({ district: "west" }, [
  lotRow("cemetery", "civic", ["cemetery"], [152, 188, 336, 372], [193, 354], { reserved: "cemetery", height: 2 }),
  lotRow("funeral", "com", ["funeral"], [176, 196, 378, 396], [200, 388], { reserved: "funeral", height: 7 }),
  lotRow("nursery", "com", ["nursery"], [32, 72, 284, 316], [27, 300], { height: 5 }),
  lotRow("orchard", "com", ["orchard"], [32, 80, 330, 372], [27, 351], { height: 4 }),
]);

/**
 * `start` repeats a kind from the row's own list and not the row's id: the first lot is
 * "park_lodge", but it starts as "lodge". The campground has no `start`, though it too lists a
 * single kind. Both doors lie past the high x edge, the lodge's 4 cells out and in the middle of
 * its z range, at 507 between 498 and 516. The campground's is 6 cells out and near one corner, at
 * z 530 in a range from 526 to 556, so a door cannot be worked out from the rectangle and has to
 * be written by hand.
 */
const park = sharing({ district: "park" }, [
  lotRow("park_lodge", "com", ["lodge"], [204, 222, 498, 516], [226, 507], { start: "lodge", height: 8 }),
  lotRow("campground", "com", ["campground"], [196, 226, 526, 556], [232, 530], { height: 3 }),
]);

// biome-ignore format: table
const shores = sharing({ district: "shores" }, [
  lotRow("sh_hotel1", "com", ["hotel"], [606, 632, 480, 518], [603, 499], { start: "hotel", height: 16 }),
  lotRow("sh_seafood1", "com", ["seafood"], [548, 566, 534, 548], [557, 532], { start: "seafood" }),
  lotRow("sh_c2", "com", ["icecream", "surfshop", "cafe", "florist"], [570, 582, 534, 546], [576, 532]),
  lotRow("sh_c3", "com", ["surfshop", "icecream", "bar"], [584, 596, 550, 564], [597, 557]),
  lotRow("sh_c4", "com", ["seafood", "bar", "cafe"], [584, 596, 568, 584], [597, 576]),
  lotRow("sh_c5", "com", ["hotel", "motel"], [548, 578, 552, 584], [557, 587], { height: 14 }),
  lotRow("sh_e1", "com", ["seafood", "icecream", "cafe"], [604, 622, 536, 552], [602, 544]),
  lotRow("sh_e2", "com", ["surfshop", "charters", "bar"], [604, 622, 556, 574], [602, 565]),
  lotRow("sh_s1", "com", ["motel", "hotel"], [550, 574, 594, 612], [562, 592], { height: 10 }),
  lotRow("sh_s2", "com", ["icecream", "cafe", "surfshop"], [578, 594, 594, 606], [586, 592]),
  lotRow("sh_can", "ind", ["cannery"], [506, 538, 540, 578], [541, 559], { start: "cannery", height: 10 }),
  lotRow("hb_fish", "com", ["fishmarket"], [500, 516, 616, 630], [516, 634], { start: "fishmarket" }),
  lotRow("hb_bait", "com", ["baittackle"], [530, 540, 596, 606], [542, 601], { start: "baittackle", height: 5 }),
  lotRow("hb_ice", "com", ["icehouse"], [492, 508, 596, 610], [500, 614], { start: "icehouse", height: 7 }),
  lotRow("hb_charter", "com", ["charters"], [528, 540, 644, 652], [528, 641], { start: "charters", height: 5 }),
  ...[476, 488, 500].map((z) => homeRow(`sh_h${z}`, 574, z, [572, z + 4])),
  ...[570, 580].map((x) => homeRow(`sh_r${x}`, x, 516, [x + 4, 528])),
  ...[590, 602].map((n) => homeRow(`sh_b${n}`, 640, n - 16, [636, n - 12])),
  ...[516, 526].map((x) => homeRow(`sh_w${x}`, x, 516, [x + 4, 528])),
]);

/**
 * Only this list leaves the module, so a new district has to be added here as well. One level of
 * `flat` is enough, because the groups spread their inner rows themselves. The door is moved on
 * its own and stands after the spread, so it replaces whatever door the shifted lot carries; it is
 * read from the unshifted `lot`, and so is moved just once. Rows must therefore stay in the valley
 * frame. Ids do not follow the shift, and a home's id need not even tell its place in that frame:
 * "sh_b590" is built at z 574, 16 less than its number.
 */
export const townLots: readonly LotDef[] = [pinehill, shopRow, industry, eastStrip, lakeshore, west, park, shores]
  .flat()
  .map((lot) => ({ ...shiftRect(lot), door: valleyPoint(...lot.door) }));
