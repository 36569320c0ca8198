// Where God Mode's labels stand, and what each is about.

import type { Point } from "../../core/geometry";
import { rectCentre } from "../../core/geometry";
import type { BuildingType, FixedBuilding } from "../../core/valley/buildings";
import { fixedBuilding, fixedBuildings, townProjects } from "../../core/valley/buildings";
import { worldDims } from "../../core/valley/dimensions";
import { coalMine, namedAreas, townLake } from "../../core/valley/layout";
import { lotDefs } from "../../core/valley/lots";

export type LabelSubject =
  | { kind: "you" | "mine" }
  | { kind: "building"; id: string; landmark: boolean }
  | { kind: "lot" | "project"; id: string }
  /** `road` is an area that must be open. */
  | { kind: "district"; road?: string };

export interface LabelSite {
  subject: LabelSubject;
  name: string;
  /** The point that the label stands on. */
  x: number;
  y: number;
  z: number;
  /** 0 to 5; the higher is placed first. */
  prio: number;
}

const unlabelledTypes = new Set<BuildingType>(["farmhouse", "barn", "home", "apartment"]);
const majorBuildings = new Set(["powerplant", "datacenter", "factory", "townhall", "lumen", "westridge", "lumbermill"]);

export function labelSites(): LabelSite[] {
  const district: LabelSubject = { kind: "district" };
  return [
    site({ kind: "you" }, "Your farm", rectCentre(fixedBuilding("farmhouse")), 14, 5),
    ...fixedBuildings.filter(({ type }) => !unlabelledTypes.has(type)).map(buildingSite),
    ...lotDefs.map((lot) => site({ kind: "lot", id: lot.id }, "Lot", rectCentre(lot), (lot.height || 6) + 5, 1)),
    site({ kind: "mine" }, "Halvorsen coal mine", [coalMine.cx, coalMine.cz], 12, 3),
    ...Object.entries(townProjects).map(([id, work]) =>
      site({ kind: "project", id }, work.label, rectCentre(work), 16, 3),
    ),
    ...Object.entries(namedAreas)
      .filter(([key]) => key !== "eaststrip")
      .map(([, area]) => site(district, area.name.replace(/^the /, "The "), rectCentre(area), 30, 0)),
    site(district, "Dazediraz", [548, 484], 34, 0),
    site(district, "Dazediraz Lake", [townLake.cx, townLake.cz], worldDims.SEA + 6 - worldDims.GROUND, 0),
    site({ kind: "district", road: "eastfield" }, "Eastfield", [850, 672], 30, 0),
  ];
}

function buildingSite(building: FixedBuilding): LabelSite {
  const { id, type, name, jobs, height } = building;
  const landmark = !jobs || type === "lighthouse" || type === "harbormaster";
  const prio = majorBuildings.has(id) ? 4 : 2;
  return site({ kind: "building", id, landmark }, name, rectCentre(building), (height || 8) + 6, prio);
}

function site(subject: LabelSubject, name: string, [x, z]: Point, aboveGround: number, prio: number): LabelSite {
  return { subject, name, x, y: worldDims.GROUND + aboveGround, z, prio };
}
