import { describe, expect, it } from "vitest";
import type { Firm } from "../../api/firms";
import type { LotState } from "../../api/growth";
import { fixedBuilding, fixedBuildings } from "../../core/valley/buildings";
import { coalMine, farmLayout, mineralPit } from "../../core/valley/layout";
import { lotDef } from "../../core/valley/lots";
import { World } from "../../core/world/world";
import { newMineralPitState } from "../../sim/common/local-state";
import { firmsWithOwnerPresent, type PlacesGame, placeAt, places } from "./places";

function lot(id: string, status: LotState["status"], use: string | null): [string, LotState] {
  return [id, { id, status, use, name: null, firmId: null, progress: 0, since: 1 }];
}

function firm(id: string, closed = false): [string, Firm] {
  return [id, { id, closed } as Firm];
}

const game: PlacesGame = {
  world: new World(16, 16, 16),
  _lotBase: new Map(),
  sim: {
    lots: Object.fromEntries([lot("ski", "built", null), lot("lf_1", "proposed", "cafe"), lot("lf_2", "empty", null)]),
    mine: { status: "operating", stage: 2, name: "North Seam" },
    westridge: newMineralPitState(),
    firms: Object.fromEntries([firm("ski"), firm("lf_1"), firm("diner"), firm("clinic", true), firm("townhall")]),
    ownerOf: (id) => ({
      firmId: id,
      name: `Owner of ${id}`,
      title: "",
      present: true,
      cid: id === "diner" ? 0 : undefined,
    }),
  },
};

it("lists the lots that are not empty after the fixed buildings, in the plan's order", () => {
  expect(places(game).slice(fixedBuildings.length)).toMatchObject([
    { id: "lf_1", type: "cafe", status: "proposed", name: "", base: 47, lot: true, owner: null },
    { id: "ski", type: "skilodge", base: 69 },
  ]);
});

describe("placeAt", () => {
  const [diner, cafe, empty] = [fixedBuilding("diner"), lotDef("lf_1"), lotDef("lf_2")];

  it.each([
    [diner.x1 - 1, diner.z0, 0, "diner"],
    [diner.x1, diner.z0, 0, undefined],
    [diner.x1, diner.z0, 1, "diner"],
    [cafe.x0, cafe.z0, 0, "lf_1"],
    [empty.x0 + 4, empty.z0 + 4, 1, undefined],
    [coalMine.cx - 24, coalMine.cz, 1, "mine"],
    [coalMine.cx - 26, coalMine.cz, 1, undefined],
    [mineralPit.cx + 18, mineralPit.cz, 1, "westridge"],
    [mineralPit.cx, mineralPit.cz + 18, 1, undefined],
    [670, 590, 1, "powerplant"],
    [640, 595, 1, "coalpile"],
    [...farmLayout.stand, 0, "stand"],
    [440, 600, 1, "solar_farm"],
  ])("finds at (%i, %i) with margin %i: %s", (x, z, margin, id) => {
    expect(placeAt(x, z, margin, game)?.id).toBe(id);
  });

  it("knows no lots and no mines without a game", () => {
    expect([placeAt(cafe.x0, cafe.z0), placeAt(coalMine.cx, coalMine.cz)]).toEqual([null, null]);
  });
});

it("lists only the owners of open, built businesses who are no townspeople", () => {
  expect(firmsWithOwnerPresent(game)).toEqual([{ firmId: "ski", name: "Owner of ski" }]);
});
