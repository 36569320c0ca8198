import { expect, test } from "vitest";
import { buildGeography } from "./geography";
import { cellIndex } from "./grid";
import { placeName } from "./place-names";

test("without a terrain the valley's plan gives water, walls, woods and town", () => {
  const geography = buildGeography();
  const { lake, sea, land, vegCap, veg0, forestZone, town, industry, edgeW, elev } = geography;
  const inLake = cellIndex(566, 628);
  expect([lake[inLake], land[inLake], vegCap[inLake], sea[cellIndex(1020, 1020)]]).toEqual([1, 0, 0, 1]);
  expect(Math.max(...geography.river)).toBeGreaterThan(0.4);
  expect([town[cellIndex(568, 470)], industry[cellIndex(651, 436)]]).toEqual([1, 1]);
  expect([edgeW[19], edgeW[24], elev[cellIndex(548, 500)]]).toEqual([1, 0, 0]);
  expect(elev[cellIndex(200, 500)]).toBe(24);
  expect(forestZone[cellIndex(384, 372)]).toBe(0);
  expect(veg0[cellIndex(383, 519)]).toBeCloseTo(0.3);
  expect(veg0.every((veg, cell) => veg <= vegCap[cell])).toBe(true);
});

test("a terrain decides where water is, and one that throws is dry and flat", () => {
  const measured = buildGeography({ isWater: (x) => x < 8, heightAt: (_, z) => 46 + z });
  expect([measured.river[0], measured.lake[cellIndex(566, 628)]]).toEqual([0.5, 0]);
  expect([measured.elev[0], measured.elev[4095]]).toEqual([8, 70]);

  const failure = new Error("no such column");
  const fail = () => {
    throw failure;
  };
  const broken = buildGeography({ isWater: fail, heightAt: fail });
  expect([Math.max(...broken.water), broken.valleyN]).toEqual([0, 4096]);
});

test.each([
  [383, 519, "the farm"],
  [432, 542, "the farm pond"],
  [423, 468, "the farm pasture"],
  [322, 504, "the west ridge"],
  [384, 372, "the north woods"],
  [548, 500, "downtown Dazediraz"],
  [641, 571, "the industrial park"],
  [566, 628, "the lakeshore"],
  [484, 884, "Cedar Hollow National Park"],
  [824, 964, "Dazediraz Harbor"],
  [700, 1020, "the bay"],
  [150, 606, "Tamarack Lake"],
  [450, 280, "the north range"],
])("(%i, %i) is %s", (x, z, name) => {
  expect(placeName(x, z)).toBe(name);
});
