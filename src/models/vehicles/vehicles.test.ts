/*
 * Builds the road and work vehicles once and checks the finished vertex arrays rather than the
 * builders' inputs. The first group reads those shared meshes through two helpers, one for extents
 * and one that recovers the wheels from the part data. The other groups loft a car body and a hull
 * from small inputs, to test the shared shaping code by itself. Tests must not change the shared
 * meshes, because later ones read them again.
 */
import { describe, expect, it } from "vitest";
import { type MeshData, ModelMesh } from "../../core/model-mesh";
import { modelParts } from "../kit/parts";
import { addBootStripe, type HullRow, hullStations } from "./boats/hull";
import { sedanSections } from "./cars/sections";
import { bodyPaint, loftBody } from "./kit/body";
import { bodySections, bodyStations } from "./kit/body-section";
import { vehicleHalfLengths } from "./measures";
import { roadVehicleModels } from "./road-vehicles";
import { workVehicleModels } from "./work-vehicles";

const builders = Object.entries({ ...roadVehicleModels, ...workVehicleModels });
/**
 * Building happens while the file loads, so a builder that throws fails the whole file and not one
 * test.
 */
const meshes: Record<string, MeshData> = Object.fromEntries(builders.map(([name, build]) => [name, build()]));

/**
 * Positions lie flat as x, y, z, so starting at the axis number and stepping by 3 visits one
 * coordinate. An empty mesh gives [Infinity, -Infinity].
 */
function extent({ p }: MeshData, axis: number): [least: number, most: number] {
  let least = Infinity;
  let most = -Infinity;
  for (let at = axis; at < p.length; at += 3) {
    least = Math.min(least, p[at]);
    most = Math.max(most, p[at]);
  }
  return [least, most];
}

/** The distinct wheels, each as the shader sees it, with the furthest that a vertex lies from its axle. */
function wheelsOf({ p, part }: MeshData) {
  const wheels = new Map<number, { steered: boolean; y: number; z: number; reach: number }>();
  for (let vertex = 0; vertex < p.length / 3; vertex++) {
    // Each vertex has four part values: the id and, for a wheel, its axle's y, z and x.
    const id = part[4 * vertex];
    if (id !== modelParts.wheel && id !== modelParts.steeredWheel) continue;
    const [y, z, x] = [part[4 * vertex + 1], part[4 * vertex + 2], part[4 * vertex + 3]];
    // The key joins z and x so that twin wheels on one axle stay apart: the haul truck's at z
    // -1.25 give -1248.92 and -1249.3.
    const wheel = wheels.get(1000 * z + x) ?? { steered: id === modelParts.steeredWheel, y, z, reach: 0 };
    // Distance is taken in the y-z plane only, since a wheel turns about the x axis.
    wheel.reach = Math.max(wheel.reach, Math.hypot(p[3 * vertex + 1] - y, p[3 * vertex + 2] - z));
    wheels.set(1000 * z + x, wheel);
  }
  return [...wheels.values()];
}

describe("vehicle models", () => {
  it("have finite colours and places, and unit normals", () => {
    const broken = Object.entries(meshes).filter(([, { p, n, c }]) => {
      for (let at = 0; at < p.length; at += 3) {
        // The squared length is compared, which needs no root. A NaN normal also fails here,
        // because any comparison with NaN is false.
        const normalIsUnit = Math.abs(n[at] ** 2 + n[at + 1] ** 2 + n[at + 2] ** 2 - 1) < 0.01;
        // One sum tests several numbers together: a NaN or an infinity among them leaves the sum
        // non-finite.
        if (!normalIsUnit || !Number.isFinite(p[at] + p[at + 1] + p[at + 2] + c[at])) return true;
      }
      return false;
    });
    // Comparing names makes a failure list the broken models.
    expect(broken.map(([name]) => name)).toEqual([]);
  });

  it.each([
    ["car_sedan", 4, true],
    ["car_suv", 4, true],
    ["car_pickup", 4, true],
    ["pickup_loaded", 4, true],
    ["haul", 10, false],
    ["firetruck", 6, false],
    ["snowcat", 0, false],
    ["ore_cart_tipped", 0, true],
    ["skiff", 0, true],
  ])("%s rolls %i wheels on the ground, steers the front ones, and takes a tint: %s", (name, count, tinted) => {
    const wheels = wheelsOf(meshes[name]);
    expect(wheels).toHaveLength(count);
    for (const { steered, y, z, reach } of wheels) {
      // Steered wheels must be exactly those ahead of the origin, as for the haul truck: two in
      // front, eight fixed behind.
      expect(steered).toBe(z > 0);
      // The reach is the tyre's radius. If it equals the axle's height, the wheel touches the
      // ground at y = 0; one decimal allows just under 0.05 m.
      expect(reach).toBeCloseTo(y, 1);
    }
    expect(Array.from(meshes[name].part).includes(modelParts.tinted)).toBe(tinted);
  });

  it.each(Object.entries(vehicleHalfLengths))("%s is as long as the traffic takes it to be", (name, half) => {
    const [back, front] = extent(meshes[name], 2);
    // Traffic keeps one half-length for both ends, so it must match the longer one. The box
    // truck's is the rear step at 3.23.
    expect(Math.max(-back, front)).toBeCloseTo(half, 1);
  });

  it("lays the tipped cart on the ground", () => {
    expect(extent(meshes.ore_cart_tipped, 1)[0]).toBe(0);
  });
});

describe("a lofted body", () => {
  const keys = bodySections(sedanSections);

  it("rises over a wheel, and keeps one of two stations that coincide", () => {
    const { stations } = bodyStations(keys, [{ z: 1.2, y: 0.33, ra: 0.4 }]);
    const bottomsAt = (z: number) => stations.filter((at) => Math.abs(at.z - z) < 0.012).map((at) => at.yb);
    // The arch's top is its centre plus its radius: 0.33 + 0.4 = 0.73.
    expect(bottomsAt(1.2)).toEqual([expect.closeTo(0.73)]);
    // At 1.2 - 0.4 = 0.8 the arch ends and the bottom is back at 0.27. A list of one shows that no
    // second station was left there.
    expect(bottomsAt(0.8)).toEqual([expect.closeTo(0.27)]);
  });

  it("faces outward, and is tinted everywhere but on its windows and its floor", () => {
    const mesh = new ModelMesh();
    loftBody(mesh, keys, [], bodyPaint());
    // Finds the triangle whose middle is nearest to the point, checks that it faces outward, and
    // tells whether it is tinted.
    const surfaceNear = (x: number, y: number, z: number) => {
      const { p, n, part } = mesh;
      const middle = (first: number, axis: number) => (p[first + axis] + p[first + 3 + axis] + p[first + 6 + axis]) / 3;
      const distance = (first: number) => Math.hypot(middle(first, 0) - x, middle(first, 1) - y, middle(first, 2) - z);
      let best = 0;
      // Triangles share no vertices, so each takes nine numbers in a row.
      for (let first = 0; first < p.length; first += 9) if (distance(first) < distance(best)) best = first;
      // The point's offset from (0, 0.6, 0), inside the body, stands in for the outward direction;
      // a positive dot product means the normal agrees with it.
      expect(n[best] * x + n[best + 1] * (y - 0.6) + n[best + 2] * z).toBeGreaterThan(0);
      // Turns an offset into positions into one into parts: 18 is vertex 6, whose part values
      // start at 24.
      return part[(best / 3) * 4] === modelParts.tinted;
    };
    const roofBonnetAndDoor = [surfaceNear(0, 1.43, -0.2), surfaceNear(0, 0.95, 1.3), surfaceNear(-0.9, 0.6, 0)];
    const glassAndFloor = [surfaceNear(0, 1.2, 0.45), surfaceNear(-0.76, 1.15, -0.2), surfaceNear(0.3, 0.27, 0)];
    expect([roofBonnetAndDoor, glassAndFloor]).toEqual([Array(3).fill(true), Array(3).fill(false)]);
  });
});

describe("a hull", () => {
  const keys: HullRow[] = [
    [-2, 1, 0.5, 0.8, -0.2, -0.3],
    [1, 1, 0.5, 0.8, -0.2, -0.3],
    [1.8, 0.02, 0.6, 0.01, 0.3, 0.2],
    [2, 0.01, 0.7, 0.005, 0.4, 0.4],
  ];
  const sections = hullStations(keys, 30);

  it("passes through its keys, and never folds over at the stem", () => {
    // Thirty steps over three spans put ten in each, so every tenth station must land on a key.
    expect([0, 10, 20, 30].map((at) => sections[at].z)).toEqual(keys.map(([z]) => expect.closeTo(z)));
    // Collects the stations that break a bound, so that a failure shows them. Equal values of `k`
    // and `cy` are allowed, as in the last key.
    expect(sections.filter(({ b, cb, cy, k }) => cb < 0.004 || cb > b || k > cy)).toEqual([]);
  });

  it("ends its stripe where the chine leaves the water", () => {
    const mesh = new ModelMesh();
    addBootStripe(mesh, sections, -0.05, 0.1, "#ffffff");
    // Zero decimals accept anything less than 0.5 away, so the stripe may end between 0.9 and 1.9,
    // still short of the stem at 2.
    expect(extent(mesh, 2)).toEqual([-2, expect.closeTo(1.4, 0)]);
  });
});
