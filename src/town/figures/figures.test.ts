import { afterEach, describe, expect, test, vi } from "vitest";
import type { EntitiesApi } from "../../api/entities";
import { Figures } from "./figures";
import { PersonBuilder } from "./person-builder";
import { PersonMeshes } from "./person-meshes";

afterEach(() => vi.restoreAllMocks());

const keyOf = (build: string, pose = "stand", letters = "") =>
  `f_${build}_short_0_long_calm_${pose}${letters && `_x${letters}`}`;

/** A store whose worker answers only when it is told to, with meshes of so many vertices. */
function storeOfMeshes(vertices = 3) {
  const uploaded = new Set<string>();
  const ents: Pick<EntitiesApi, "ensure" | "drop"> = {
    ensure(name) {
      uploaded.add(name);
      return name;
    },
    drop: (name) => uploaded.delete(name),
  };
  const orders: string[] = [];
  const worker = {
    postMessage: (key: string) => orders.push(key),
    terminate() {},
    onmessage: vi.fn(),
    onerror: vi.fn(),
    onmessageerror: null,
  };
  const meshes = new PersonMeshes(ents, new PersonBuilder(() => worker));
  const answer = (more = {}) => {
    const keys = orders.splice(0);
    for (const key of keys) worker.onmessage({ data: { key, p: { length: 3 * vertices }, ...more } });
    for (const _ of keys) meshes.update(0);
  };
  answer();
  return { meshes, uploaded, orders, worker, answer };
}

describe("the store of meshes", () => {
  test("shows the person's last mesh, or the likest in the same posture, until the new one is there", () => {
    const { meshes, answer, orders } = storeOfMeshes();
    for (const key of [keyOf("broad"), keyOf("fslim2"), keyOf("fslim2", "sit")]) meshes.modelFor(key, null);
    answer();
    const wet = keyOf("fslim3", "stand", "h");
    expect(meshes.modelFor(wet, keyOf("broad"))).toBe(keyOf("broad"));
    expect(meshes.modelFor(wet, null)).toBe(keyOf("fslim2"));
    expect(meshes.modelFor(keyOf("fslim3", "eat"), keyOf("fslim2"))).toBe(keyOf("fslim2", "sit"));
    expect(meshes.modelFor(keyOf("fkid"), null)).toBe(`${keyOf("kid")}_lo`);
    expect(orders).toHaveLength(3);
    answer();
    expect(meshes.modelFor(wet, keyOf("broad"))).toBe(wet);
  });

  test("reports a failed build once, orders it no more, and still shows somebody", () => {
    const report = vi.spyOn(console, "error").mockImplementation(() => {});
    const { meshes, answer, orders } = storeOfMeshes();
    meshes.modelFor(keyOf("old"), null);
    answer({ error: "no arms" });
    for (let minute = 0; minute < 5; minute++) meshes.update(60);
    expect(meshes.modelFor(keyOf("old"), null)).toBe(`${keyOf("avg")}_lo`);
    meshes.buildAll();
    expect([orders.length, report.mock.calls.length]).toEqual([0, 1]);
  });

  test("goes on by itself when the worker dies", () => {
    const { meshes, worker } = storeOfMeshes();
    meshes.modelFor(keyOf("old", "lie"), null);
    worker.onerror();
    meshes.update(0);
    expect(meshes.modelFor(keyOf("old", "lie"), null)).toBe(keyOf("old", "lie"));
  });

  test("drops a mesh three minutes after it was last drawn", () => {
    const { meshes, answer, uploaded } = storeOfMeshes();
    const run = (seconds: number) => {
      for (let second = 0; second < seconds; second++) {
        meshes.modelFor(keyOf("slim"), null);
        meshes.update(1);
      }
      return [uploaded.has(keyOf("old")), uploaded.has(keyOf("slim"))];
    };
    meshes.modelFor(keyOf("old"), null);
    run(1);
    answer();
    expect(run(175)).toEqual([true, true]);
    expect(run(15)).toEqual([false, true]);
  });

  test("stays under 150 MB however fast the keys change", () => {
    const { meshes, answer, uploaded } = storeOfMeshes(15_000);
    for (let frame = 0; frame < 400; frame++) {
      meshes.modelFor(keyOf("avg", "stand", `u${frame}`), null);
      answer();
      meshes.update(0.1);
    }
    expect(uploaded.size * 15_000 * 56).toBeLessThan(150e6);
    expect(uploaded).toContain(keyOf("avg", "stand", "u399"));
  });
});

describe("the figures", () => {
  const ents = () => ({ ensure: (name: string) => name, drop() {}, add: vi.fn<EntitiesApi["add"]>() });

  test("are drawn with their colours in the four tints, a straight head, and on their seat", () => {
    const scene = ents();
    const figures = new Figures({ ents: scene });
    const look = figures.lookForName("Dr. Lena Fischer", 47, {
      build: "slim",
      bust: 3,
      hair: "bun",
      face: "fischer",
      acc: "g",
    });
    const { scale, hairCol, skin } = look;
    const key = figures.drawPerson(scene, look, "stand", 1, 2, 3, 0.5, {
      season: "winter",
      outdoors: true,
      sleeve: "coat",
    });
    expect(scene.add).toHaveBeenLastCalledWith(key, 1, 2, 3, 0.5, 0, 0, scale, look.coat, 0, look.pants, hairCol, skin);

    const options = { mood: 0.1, seatTop: 0.47, phase: 2, amount: 1, turn: 0.3, shirt: [1, 0, 0], pants: [0, 1, 0] };
    const seated = figures.drawPerson(scene, look, "sit", 1, 2, 3, 0, options);
    expect(seated).toBe("f_fslim3_bun_0_long_fischer-x_sit_xg");
    const height = 2 + (0.47 - 0.54 * scale);
    expect(scene.add).toHaveBeenLastCalledWith(
      seated,
      1,
      height,
      3,
      0,
      2,
      1,
      scale,
      [1, 0, 0],
      0.3,
      [0, 1, 0],
      hairCol,
      skin,
    );
  });

  test("keep a citizen's look until a birthday or a new valley", () => {
    const figures = new Figures({ ents: ents() });
    const citizen = { id: 1, name: "Hank Moss", age: 12 };
    const look = figures.citizenLook(citizen);
    expect(look).toMatchObject({ fem: false, build: "kid" });
    expect(figures.citizenLook({ ...citizen })).toBe(look);
    expect(figures.citizenLook({ ...citizen, age: 13 }).build).not.toBe("kid");
    figures.release();
    expect(figures.citizenLook({ ...citizen, age: 13, look: { fem: true } }).fem).toBe(true);
  });
});
