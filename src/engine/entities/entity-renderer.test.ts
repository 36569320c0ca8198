/*
 * Runs the entity renderer on a fake GL context and judges it by the calls that context records.
 * Models are stacks of boxes, so the vertex count of a draw call tells which model was drawn. Most
 * cases fill the instance lists through `put`, then run one pass through `draw` and compare pairs
 * of box count and instance count. Others count buffer uploads, live GPU objects or runs of a
 * builder.
 */
import { describe, expect, it, vi } from "vitest";
import type { EntitiesApi } from "../../api/entities";
import type { PassName } from "../../api/renderer";
import { type MeshData, ModelMesh } from "../../core/model-mesh";
import { createTestGl } from "../gl/test-gl";
import { Renderer } from "../renderer/renderer";
import { createFrameEnv } from "../sky/environment";
import { EntityRenderer } from "./entity-renderer";
import { StillInstances } from "./still-instances";

const legPart = 1;

/** A model of so many boxes, by which a draw call can be told from the others. Each reaches 10 m along +z. */
function boxes(count: number, part = 0): () => ModelMesh {
  // A builder rather than a mesh, so that registering it costs nothing until the model is wanted.
  return () => {
    const mesh = new ModelMesh();
    for (let box = 0; box < count; box++) mesh.box(-0.5, 0, 0, 0.5, 1, 10, [1, 1, 1], part);
    return mesh;
  };
}

/** The camera stands at the origin and looks toward -z; the shadow map covers 20 m around it. */
function setUp() {
  const fake = createTestGl();
  const renderer = new Renderer(fake.canvas);
  const ents = new EntityRenderer(renderer);
  renderer.setCamera([0, 0, 0], 0, 0, 1.2);
  renderer.computeShadow([0, 0, 0], [0, 1, 0], 20);
  // With the defaults the box spans z from -15 to -5, in front of the camera and inside the shadow
  // map.
  const put = (name: string, z = -15, yaw = 0) => ents.add(name, 0, 0, z, yaw, 0, 0, 1);
  /** Answers [boxes, instances] for each draw call of a pass. */
  const draw = (pass: PassName = "opaque") => {
    // Recorded calls are cleared first, so the draws and uploads read afterwards belong to this
    // one pass, including those of `upload_instances`.
    fake.calls.length = 0;
    ents.upload_instances();
    ents.draw(createFrameEnv(), pass, true);
    // A box is 12 triangles or 36 vertices, so a vertex count of 72 means the model of two boxes.
    return fake.argsOf("drawArraysInstanced").map((args) => [Number(args[2]) / 36, args[3]]);
  };
  return { ...fake, ents, put, draw };
}

describe("EntityRenderer", () => {
  it("lays instances out as twenty floats, and keeps them when the list grows", () => {
    const { ents, put } = setUp();
    ents.ensure("a", boxes(1));
    ents.add("a", 1, 2, 3, 4, 5, 6, 7, [8, 9, 10], 11, null, [12, 13, 14]);
    // These follow the first instance, so the one with z = 63 has index 64 and its z lies at float
    // 64 * 20 + 2.
    for (let more = 0; more < 64; more++) put("a", more);
    const data = ents.models.get("a")?.data ?? new Float32Array();
    // The tint mix of 11 comes before the tints, and the two tints left out, the second and the
    // fourth, are written as ones.
    expect([...data.subarray(0, 20)]).toEqual([1, 2, 3, 4, 5, 6, 7, 11, 8, 9, 10, 1, 1, 1, 12, 13, 14, 1, 1, 1]);
    expect(data[64 * 20 + 2]).toBe(63);
  });

  it("adds kept instances with the same floats as single ones, whatever room the list has left", () => {
    const { ents, put } = setUp();
    ents.register({ a: boxes(1), b: boxes(2) });
    const draw = (to: Pick<EntitiesApi, "add">) => {
      for (let x = 0; x < 50; x++) to.add("a", x, 2, 3, 4);
      to.add("b", 1, 2, 3, 4, 5, 6, 7, [8, 9, 10], 11, null, [12, 13, 14]);
    };
    const kept = new StillInstances(draw);
    const frame = (add: () => void) => {
      ents.begin();
      // Forty rows already stand in the list, so the kept ones must land behind them, from float
      // 800 on.
      for (let z = 0; z < 40; z++) put("a", z);
      add();
      return ["a", "b"].map((name) => {
        const { data, n } = ents.models.get(name) ?? { data: new Float32Array(), n: 0 };
        return data.slice(0, 20 * n);
      });
    };
    expect(frame(() => kept.addTo(ents))).toEqual(frame(() => draw(ents)));
  });

  it("draws in order of registration: a reassigned name keeps its place, a dropped one loses it", () => {
    const { ents, put, draw } = setUp();
    const frame = () => {
      ents.begin();
      for (const name of ["c", "b", "a"]) put(name);
      return draw().map(([model]) => model);
    };
    ents.register({ a: boxes(1), b: boxes(2), c: boxes(3) });
    expect(frame()).toEqual([1, 2, 3]);
    // Setting "b" again swaps the model in its old place, while registering "a" again drops the
    // name first and so moves it to the end: 4, 3, 5.
    ents.models.set("b", ents.upload(boxes(4)()));
    ents.register({ a: boxes(5) });
    expect(frame()).toEqual([4, 3, 5]);
    ents.begin();
    expect(draw()).toEqual([]);
  });

  it("leaves out the shadows of what was added before it was told to, for one frame", () => {
    const { ents, put, draw } = setUp();
    ents.register({ a: boxes(1), b: boxes(2) });
    const frame = (shadeless: string[], others: string[]) => {
      ents.begin();
      for (const name of shadeless) put(name);
      ents.castNoShadowsSoFar();
      for (const name of others) put(name);
      return [...draw("opaque"), ...draw("shadow")].join(" ");
    };
    // The opaque pass shows three of "a" and one of "b"; in the shadow pass only the "a" added
    // after the call is left.
    expect(frame(["a", "a", "b"], ["a"])).toBe("1,3 2,1 1,1");
    // Nothing precedes the call in this frame, so "b" casts its shadow again.
    expect(frame([], ["b"])).toBe("2,1 2,1");
  });

  it("logs an unknown name, once", () => {
    const logged = vi.spyOn(console, "error").mockImplementation(() => {});
    const { put, draw } = setUp();
    for (const name of ["unicorn", "unicorn"]) put(name);
    expect([draw(), logged.mock.calls]).toEqual([[], [['There is no model "unicorn".']]]);
  });

  it("builds a registered model once, when it is first wanted or ahead of that, and a dropped one never", () => {
    const { ents, put } = setUp();
    const built: string[] = [];
    const noting = (name: string) => () => {
      built.push(name);
      return boxes(1)();
    };
    ents.register({ a: noting("a"), b: noting("b"), c: noting("c") });
    ents.drop("b");
    put("c");
    put("c");
    // Runs until nothing is left to build. "c" was built by its first `put` and "b" was dropped,
    // which leaves "a".
    while (ents.buildNextModel());
    expect(built).toEqual(["c", "a"]);
  });

  it("waits for the models that are built elsewhere, but not when one is wanted at once", async () => {
    const { ents, put, draw } = setUp();
    ents.register({ lost: boxes(1), wanted: boxes(2), sent: boxes(3) });
    // Keeps the resolver of each promise, so that the test decides when a mesh arrives and in
    // which order.
    const deliver = new Map<string, (mesh: MeshData | null) => void>();
    const delivered = ents.buildElsewhere((name) => new Promise((resolve) => deliver.set(name, resolve)));
    // Nothing has been delivered yet, so there is nothing to build ahead, although three models
    // are registered.
    const built = ents.buildNextModel();
    put("wanted");
    expect([built, draw()]).toEqual([undefined, [[2, 1]]]);
    // A null delivery sends "lost" back to its registered builder, with one box.
    deliver.get("lost")?.(null);
    // "wanted" was already built here with two boxes, so its late delivery of four changes
    // nothing; "sent" does take the four.
    for (const name of ["wanted", "sent"]) deliver.get(name)?.(boxes(4)());
    await delivered;
    while (ents.buildNextModel());
    for (const name of ["lost", "wanted", "sent"]) put(name);
    expect(draw().map(([model]) => model)).toEqual([1, 2, 4]);
  });

  it("culls rigid instances for each pass, but never moving models or unsound poses", () => {
    const { ents, put, draw } = setUp();
    ents.register({ rigid: boxes(1), walking: boxes(2, legPart) });
    for (const name of ["rigid", "walking"]) {
      // Along z the boxes span -100 to -90, then 5 to 15, then 5 to -5 because of the half turn,
      // then 8 to 18. The camera sees the first and third, the shadow map reaches the last three,
      // and the NaN pose passes both, which makes 3 and 4.
      put(name, -100);
      put(name, 5);
      put(name, 5, Math.PI);
      put(name, 8);
      put(name, Number.NaN);
    }
    expect(draw("opaque")).toEqual([
      [1, 3],
      [2, 5],
    ]);
    expect(draw("shadow")).toEqual([
      [1, 4],
      [2, 5],
    ]);
  });

  it.each([0, legPart])("sends the instances of part %i only when they change", (part) => {
    const { ents, put, draw, argsOf } = setUp();
    ents.ensure("a", boxes(1, part));
    const uploads = (...places: number[]) => {
      ents.begin();
      for (const z of places) put("a", z);
      draw();
      return argsOf("bufferSubData").length;
    };
    // A shorter list that begins with the same rows needs no upload, only a smaller count. NaN
    // never equals itself as a number, so the second frame also shows that an unchanged unsound
    // pose is not taken for a change.
    const frames = [[-15, Number.NaN], [-15, Number.NaN], [-15], [-16], [-16, -17, -18]];
    expect(frames.map((places) => uploads(...places))).toEqual([1, 0, 0, 1, 1]);
  });

  it("draws glass back to front in the transparent pass, and honours noShadow and world bounds", () => {
    const { ents, put, draw } = setUp();
    const model = (name: string, count: number, z: number, settings: object) => {
      ents.models.set(name, Object.assign(ents.upload(boxes(count)()), settings));
      put(name, z);
    };
    // Both panes cast into neither the opaque pass nor each other's place: the farther one is
    // drawn first. Only the near one casts a shadow, as the far one has `noShadow`.
    model("nearGlass", 1, -15, { opacity: 0.18 });
    model("farGlass", 2, -50, { opacity: 0.18, noShadow: true });
    // Its instance is in view, but the world bounds lie behind the camera at z 5 to 6 and decide
    // alone. The shadow map does reach them.
    model("pageBehind", 3, -15, { worldBounds: [0, 0, 5, 1, 1, 6] });
    const drawn = (pass: PassName) => draw(pass).map(([count]) => count);
    expect([drawn("opaque"), drawn("transparent"), drawn("shadow")]).toEqual([[], [2, 1], [1, 3]]);
  });

  it("draws a placed model as `add` would, in the frames that ask for it, without sending it again", () => {
    const { ents, draw, argsOf } = setUp();
    const [placed, added] = ["placed", "added"].map((name) => ents.models.get(ents.ensure(name, boxes(1))));
    if (!placed) throw new Error("No model.");
    placed.place(1, 2, -15);
    ents.add("added", 1, 2, -15, 0, 0, 0, 1);
    expect(placed.data).toEqual(added?.data.subarray(0, 20));
    const frame = (shown: boolean) => {
      ents.begin();
      if (shown) ents.addPlaced(placed);
      return [draw().length, argsOf("bufferSubData").length];
    };
    // Each frame gives draws and uploads. The model vanishes in the second frame and returns in
    // the third, with no upload in any.
    expect([true, false, true].flatMap(frame)).toEqual([1, 0, 0, 0, 1, 0]);
  });

  it("frees every GPU object of a dropped model, even in the middle of a frame", () => {
    const { ents, put, draw, live } = setUp();
    // An empty frame comes first, so the count taken next holds nothing that belongs to the model.
    draw();
    const objects = live.size;
    put(ents.ensure("a", boxes(1)));
    // Both viewers are drawn, since each asks the model for instances of its own and all of those
    // must be freed.
    draw("opaque");
    draw("shadow");
    ents.drop("a");
    expect(draw()).toEqual([]);
    expect(live.size).toBe(objects);
  });

  it("pads a short slot list with zeros", () => {
    const { ents, argsOf } = setUp();
    const zeros = (count: number) => new Array<number>(count).fill(0);
    // Nine position floats make three vertices, so the single slot is filled up to three. The
    // slots are the last buffer to be sent.
    ents.upload({ p: zeros(9), n: zeros(9), c: zeros(9), part: zeros(12), s: [3] });
    expect(argsOf("bufferData").at(-1)?.[1]).toEqual(Float32Array.of(3, 0, 0));
  });
});
