// What the townspeople call a spot in the valley, for the news and for life logs. The first rule that fits wins.

import { ellipseRadius, inRect, planeLength, polylineDistance } from "../../core/geometry";
import { townProjects } from "../../core/valley/buildings";
import { layoutOffsetX, layoutOffsetZ, valleyRect } from "../../core/valley/dimensions";
import {
  farmLayout,
  forestAreas,
  namedAreas,
  outflowRiver,
  shoreDistance,
  townLake,
  type WildRegion,
  wildRegion,
} from "../../core/valley/layout";
import { atSea, nearestRiverDistance } from "./geography";

const wildNames: Record<Exclude<WildRegion, "ridge">, string> = {
  marsh: "Southfork Marsh",
  beach: "the wild beach below the park",
  tamarack: "Tamarack Lake",
  beaver: "the beaver pond",
  eastrange: "the east range",
};
/** Of the first three `forestAreas`. */
const forestNames = ["the north woods", "the southwest woods", "the ridge forest"];
const harborName = "Dazediraz Harbor";
const downtown = valleyRect(188, 140, 302, 262);
const industrialPark = valleyRect(310, 0, 400, 400);
const riverbankMetres = 14;

/** The name of the place around a point, ready to follow "in" or "near". */
export function placeName(x: number, z: number): string {
  return outskirtsName(x, z) ?? farmName(x, z) ?? lowlandName(x, z);
}

function outskirtsName(x: number, z: number): string | null {
  const valleyX = x - layoutOffsetX;
  const valleyZ = z - layoutOffsetZ;
  const sea = atSea(x, z);
  const region = sea ? null : wildRegion(x, z);
  if (region === "ridge") return z < 420 && x > 380 ? "the north range" : "the northwest range";
  if (region) return wildNames[region];
  if (inRect(townProjects.reforestation, x, z) || (valleyX >= 0 && valleyX < 30 && valleyZ < 480)) {
    return "the west ridge";
  }
  if (sea) return valleyX > 480 && valleyX < 570 && valleyZ > 600 ? harborName : "the bay";
  if (inRect(namedAreas.harbor, x, z)) return harborName;
  if (inRect(namedAreas.shores, x, z)) return shoreDistance(x, z) > -40 ? "the beach" : "Dazediraz Shores";
  if (inRect(namedAreas.park, x, z)) return "Cedar Hollow National Park";
  if (inRect(namedAreas.forestry, x, z)) return "the Southfork hills";
  if (polylineDistance(x, z, outflowRiver.points) < riverbankMetres) return "the lower river";
  if (valleyX >= 470 && valleyZ >= 0 && valleyZ < 440) return valleyZ < 150 ? "the east woods" : "the east strip";
  return null;
}

function farmName(x: number, z: number): string | null {
  const { bounds, pasture, treeBelt, pond } = farmLayout;
  if (!inRect(bounds, x, z)) return null;
  if (inRect(pasture, x, z)) return "the farm pasture";
  if (inRect(treeBelt, x, z)) return "the farm windbreak";
  return planeLength(x - pond.cx, z - pond.cz) < 20 ? "the farm pond" : "the farm";
}

function lowlandName(x: number, z: number): string {
  const forest = forestNames.find((_, zone) => inRect(forestAreas[zone], x, z));
  if (forest) return forest;
  if (ellipseRadius(townLake, x, z, 20) <= 1) return "the lakeshore";
  if (nearestRiverDistance(x, z) < riverbankMetres) return "the riverbank";
  if (inRect(downtown, x, z)) return "downtown Dazediraz";
  if (inRect(industrialPark, x, z)) return "the industrial park";
  if (inRect(townProjects.solar_farm, x, z)) return "the south meadow";
  return "the countryside";
}
