// The tables that roads.ts builds the road graph from. The order of nodes and edges settles ties in routing, and places
// the street lamps and trees.

import { oldMine } from "./layout";
import { lotDef } from "./lots";
import type { RoadEdge, WayPoint } from "./road-curves";

export type NodeRow = readonly [name: string, x: number, z: number];

/** A road along way-points in world coordinates, with a node about every `spacing` metres. */
export interface WindingRoad {
  prefix: string;
  spacing: number;
  wayPoints: readonly WayPoint[];
}

/** The nodes of the roads that are always open, in the valley frame. The two exits move when the passes are laid. */
// biome-ignore format: table
export const baseNodes: readonly NodeRow[] = [
  ["farm_house", 56, 166], ["farm_gate", 56, 205], ["west_exit", 0, 205], ["sw_jct", 24, 205],
  ["sw_bend", 24, 420], ["wr_gate", 96, 420], ["haul_jct", 156, 205], ["mill", 156, 112],
  ["bridge_w", 172, 205], ["t_w_main", 204, 205], ["t_c_main", 244, 205], ["t_e_main", 284, 205],
  ["ind_main", 318, 205], ["lumen_jct", 436, 205], ["east_jct", 600, 205], ["east_exit", 600, 0],
  ["t_w_n", 204, 150], ["t_c_n", 244, 150], ["t_e_n", 284, 150], ["t_w_s", 204, 258],
  ["t_c_s", 244, 258], ["t_e_s", 284, 258], ["ind_n", 318, 108], ["ind_s", 318, 300],
  ["hw_1", 604, 330], ["sh_n", 600, 470], ["sh_m", 600, 530], ["sh_x", 600, 590],
  ["sh_wm", 544, 530], ["sh_h", 544, 590], ["sh_e", 632, 530], ["sh_a1", 626, 584],
  ["sh_a2", 598, 616], ["sh_w", 548, 628], ["harbor", 516, 642], ["lk_1", 192, 334],
  ["lk_2", 212, 424], ["park_gate", 228, 520], ["vr_1", 300, 574], ["vr_2", 392, 606],
];

/** The always-open edges, with the three winding roads in their places among them. */
// biome-ignore format: table
export function alwaysOpenEdges(track: RoadEdge[], pass: RoadEdge[], highway: RoadEdge[]): RoadEdge[] {
  return [
    ["farm_house", "farm_gate"], ...track, ...pass, ["sw_jct", "farm_gate"], ["farm_gate", "haul_jct"],
    ["haul_jct", "bridge_w"], ["sw_jct", "tr_j"], ["tr_j", "sw_bend"], ["sw_bend", "wr_gate"], ["haul_jct", "mill"],
    ["bridge_w", "t_w_main"], ["t_w_main", "t_c_main"], ["t_c_main", "t_e_main"], ["t_e_main", "ind_main"],
    ["ind_main", "lumen_jct"], ["lumen_jct", "east_jct"], ...highway, ["east_jct", "hw_1"], ["hw_1", "sh_n"],
    ["sh_n", "sh_m"], ["sh_m", "sh_x"], ["sh_wm", "sh_m"], ["sh_m", "sh_e"], ["sh_e", "sh_a1"], ["sh_a1", "sh_a2"],
    ["sh_a2", "sh_w"], ["sh_w", "harbor"], ["sh_x", "sh_a2"], ["sh_h", "sh_x"], ["sh_wm", "sh_h"], ["sh_h", "sh_w"],
    ["t_w_s", "lk_1"], ["lk_1", "lk_2"], ["lk_2", "park_gate"], ["park_gate", "vr_1"], ["vr_1", "vr_2"],
    ["vr_2", "harbor"], ["t_w_main", "t_w_n"], ["t_c_main", "t_c_n"], ["t_e_main", "t_e_n"], ["t_w_n", "t_c_n"],
    ["t_c_n", "t_e_n"], ["t_w_main", "t_w_s"], ["t_c_main", "t_c_s"], ["t_e_main", "t_e_s"], ["t_w_s", "t_c_s"],
    ["t_c_s", "t_e_s"], ["ind_main", "ind_n"], ["ind_main", "ind_s"],
  ];
}

/** From the valley's west road up to the alpine lake. */
// biome-ignore format: table
export const mountainTrack: WindingRoad = {
  prefix: "tr", spacing: 9,
  wayPoints: [
    [328, 626, 46, "tr_j"], [318, 626, 46.9], [312, 620, 48.1], [308, 606, 49.6], [300, 596, 51.5], [286, 591, 53.4],
    [272, 588, 55.8], [262, 585, 57.8, "tr_hc"], [250, 578, 60.6], [242, 570, 62.9], [234, 562, 64.9], [222, 556, 67.4],
    [208, 553, 69.5], [194, 553, 72.3], [180, 550, 75.2], [168, 550, 77.6], [158, 555, 79.9], [150, 562, 82, "tm_n"],
  ],
};

/** From the lake over the ridge to the world's west edge. */
// biome-ignore format: table
export const westPass: WindingRoad = {
  prefix: "tp", spacing: 10,
  wayPoints: [
    [150, 562, 82, "tm_n"], [128, 563, 82.9], [104, 566, 84.1, "tm_nw"], [84, 561, 86.5], [62, 553, 89.4, "tm_rc"],
    [36, 550, 90, "tm_pass"], [0, 548, 90, "west_exit"],
  ],
};

/** From the east strip to the world's north edge. */
// biome-ignore format: table
export const northHighway: WindingRoad = {
  prefix: "hp", spacing: 12,
  wayPoints: [
    [904, 509, 46, "east_jct"], [904, 300, 49.6], [904, 262, 50.4], [910, 200, 58], [902, 140, 64.9], [908, 76, 70.9],
    [904, 0, 74, "east_exit"],
  ],
};

/** The nodes of the valley's road groups, in the valley frame. "lk_x" is where the lakeshore road crosses lk_1-lk_2. */
// biome-ignore format: table
export const baseLotNodes: readonly NodeRow[] = [
  ["ph_w", 204, 106], ["ph_c", 244, 106], ["ph_e", 284, 106], ["ph_wm", 204, 128], ["ph_cm", 244, 128],
  ["ph_em", 284, 128], ["ng_1", 318, 64], ["ng_2", 318, 24], ["is_1", 318, 366], ["is_2", 318, 408],
  ["haul_n", 156, 64], ["mine_gate", 132, 64], ["lk_s1", 199, 384], ["lk_s2", 250, 384], ["lk_s3", 288, 384],
  ["mn_gate", 250, 400], ["lk_x", 203.1, 384], ["fr_1", 420, 540], ["fr_2", 440, 470],
];

/** The ends of the spurs to the housing complexes and the beach hotel, in world coordinates. */
// biome-ignore format: table
export const spurNodes: readonly NodeRow[] = [["pr_1", 529, 398], ["sfh_1", 744, 793], ["mv_1", 706, 905], ["bh_1", 573, 918]];

/** In world coordinates. */
// biome-ignore format: table
export const eastfieldNodes: readonly NodeRow[] = [["ef_1", 866, 634], ["ef_w", 812, 634], ["ef_s", 866, 712], ["ef_sw", 812, 712]];

function doorOf(lotId: string, nodeName: string): WayPoint {
  const { door, level } = lotDef(lotId);
  return [door[0], door[1], level, nodeName];
}

function fromNode(name: string, x: number, z: number): WayPoint {
  return [x, z, undefined, name];
}

/** The roads to the lots in the hills, by group. Only their last node has a height: the land decides the others. */
// biome-ignore format: table
const wildRoads = {
  tamarack: {
    prefix: "tl", spacing: 8,
    wayPoints: [fromNode("tm_nw", 104, 566), [104, 578], [106, 592], [108, 606], [108, 618], [107, 628], doorOf("tm_camp", "tl_s")],
  },
  ridgecrest: {
    prefix: "rc", spacing: 4,
    wayPoints: [fromNode("tm_rc", 62, 553), [63, 560], [67, 566], [73, 570], [79, 572], doorOf("ridgecrest", "rc_door")],
  },
  hallc: {
    prefix: "hc", spacing: 8,
    wayPoints: [fromNode("tr_hc", 262, 585), [263, 596], [263, 610], [262, 622], doorOf("hallc", "hc_door")],
  },
  ski: {
    prefix: "sk", spacing: 8,
    wayPoints: [fromNode("haul_n", 460, 368), [456, 356], [454, 344], [452, 332], [446, 324], [438, 320], doorOf("ski", "sk_door")],
  },
  oldmine: {
    prefix: "om", spacing: 8,
    wayPoints: [
      fromNode("sw_bend", 328, 724), [316, 716], [304, 706], [294, 694], [289, 684], [284, 678], [278, 681], [276, 692],
      [274, 706], [272, 720], [260, 717], [247, 711], [234, 705], [221, 699], [211, 694],
      [203, 692, oldMine.floor + 1, "om_gate"],
    ],
  },
} satisfies Record<string, WindingRoad>;

/** The road groups with their edges. `lay` turns a wild road into nodes and edges, and is called in the nodes' order. */
// biome-ignore format: table
export function roadGroups(lay: (road: WindingRoad) => RoadEdge[]): [group: string, edges: RoadEdge[]][] {
  return [
    ["pinehill", [
      ["t_w_n", "ph_wm"], ["ph_wm", "ph_w"], ["t_c_n", "ph_cm"], ["ph_cm", "ph_c"], ["t_e_n", "ph_em"],
      ["ph_em", "ph_e"], ["ph_w", "ph_c"], ["ph_c", "ph_e"], ["ph_wm", "ph_cm"], ["ph_cm", "ph_em"],
    ]],
    ["northgate", [["ind_n", "ng_1"], ["ng_1", "ng_2"]]],
    ["southind", [["ind_s", "is_1"]]],
    ["southind2", [["is_1", "is_2"]]],
    ["haul", [["mill", "haul_n"], ["haul_n", "mine_gate"]]],
    ["lakeshore", [["lk_s1", "lk_s2"], ["lk_s2", "lk_s3"], ["lk_s2", "mn_gate"]]],
    ["forestry", [["vr_2", "fr_1"], ["fr_1", "fr_2"]]],
    ["tamarack", lay(wildRoads.tamarack)],
    ["ridgecrest", lay(wildRoads.ridgecrest)],
    ["hallc", lay(wildRoads.hallc)],
    ["ski", [["mill", "haul_n"], ...lay(wildRoads.ski)]],
    ["pineridge", [["ph_c", "pr_1"]]],
    ["sfheights", [["vr_2", "fr_1"], ["fr_1", "fr_2"], ["fr_2", "sfh_1"]]],
    ["marshview", [["vr_2", "mv_1"]]],
    ["beachhotel", [["vr_1", "bh_1"]]],
    ["oldmine", lay(wildRoads.oldmine)],
    ["eastfield", [["hw_1", "ef_1"], ["ef_1", "ef_w"], ["ef_1", "ef_s"], ["ef_w", "ef_sw"], ["ef_sw", "ef_s"]]],
  ];
}
