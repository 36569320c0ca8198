// Draws every procedural model by instancing. In a frame: `begin`, then `add` by everyone who has something to show,
// then `upload_instances`; the renderer then calls `draw` in each of its passes.
import type { EntitiesApi } from "../../api/entities";
import type { FrameEnv } from "../../api/frame-env";
import type { CompiledProgram, PassName, RendererApi } from "../../api/renderer";
import { freeResult } from "../../core/free-result";
import type { LinearColour, MeshData, ModelTable } from "../../core/model-mesh";
import { chunkSize } from "../../core/world/world";
import { instanceStride } from "./instance-set";
import { InstancedModel, type Viewer } from "./instanced-model";
import { ModelRegistry } from "./model-registry";

/**
 * Joins the registry, which knows the models and which of them are active in this frame, to the GL
 * calls that draw them. Active models are drawn in the order of registration, except for
 * transparent ones, which are sorted by distance.
 */
export class EntityRenderer implements EntitiesApi {
  readonly models = new ModelRegistry();
  /**
   * The lit and the shadow program both get this vector, so a model and its shadow see the same
   * wind.
   */
  readonly wind = Float32Array.of(1, 0);
  /** The transparent pass's models, farthest first; reused by every frame. */
  private readonly transparent: InstancedModel[] = [];
  /**
   * Names already logged; without it a missing model would fill the console in every frame.
   */
  private readonly unknownNames = new Set<string>();

  constructor(readonly renderer: RendererApi) {
    renderer.extraPasses.push((_gl, env, pass, _renderer, shadowOn) => this.draw(env, pass, shadowOn));
  }

  upload(mesh: MeshData): InstancedModel {
    return new InstancedModel(this.renderer.gl, mesh);
  }

  /**
   * Builds and uploads at once if the registry lacks the name; otherwise the builder is not run
   * and the existing model stays.
   */
  ensure(name: string, builder: () => MeshData): string {
    if (!this.models.has(name)) this.models.set(name, this.upload(builder()));
    return name;
  }

  register(table: ModelTable): void {
    for (const [name, builder] of Object.entries(table)) {
      // Dropping first frees a model that stood under this name, and puts the name at the end of
      // the drawing order.
      this.drop(name);
      this.models.promise(name, () => this.upload(builder()));
    }
  }

  buildFirst(tables: readonly ModelTable[]): void {
    this.models.bringForward(tables.flatMap((table) => Object.keys(table)));
  }

  buildElsewhere(build: (name: string) => Promise<MeshData | null>): Promise<void> {
    return this.models.prepare(async (name) => {
      const mesh = await build(name);
      // The upload is wrapped in a function, so that the GL work waits until the registry wants
      // the model and not until the mesh arrives. The mesh is given back right after it, so
      // nothing may read it later.
      const upload = (built: MeshData) => {
        const model = this.upload(built);
        freeResult(built);
        return model;
      };
      // Null passes through unchanged and leaves the model to its registered builder.
      return mesh && (() => upload(mesh));
    });
  }

  buildNextModel(names?: readonly string[]): InstancedModel | undefined {
    return this.models.buildNext(names);
  }

  drop(name: string): void {
    // A name whose model was never built yields no model, and then there is nothing to free.
    const model = this.models.delete(name);
    // Under another name it is still drawn.
    if (model?.names.size === 0) model.free();
  }

  begin(): void {
    this.models.begin();
  }

  add(
    name: string,
    x: number,
    y: number,
    z: number,
    yaw: number,
    phase = 0,
    amount = 0,
    scale = 1,
    tint: LinearColour | null = null,
    tintMix = 1,
    tint2: LinearColour | null = null,
    tint3: LinearColour | null = null,
    tint4: LinearColour | null = null,
  ): void {
    // This may build a model that was only promised, so the first `add` of a name can cost far
    // more than the next.
    const model = this.models.get(name);
    if (!model) return this.reportUnknown(name);
    const at = model.append();
    // Read only after `append`: a typed array cannot grow, so a full list gets a new one and an
    // older reference would miss the write.
    const { data } = model;
    data[at] = x;
    data[at + 1] = y;
    data[at + 2] = z;
    data[at + 3] = yaw;
    data[at + 4] = phase;
    data[at + 5] = amount;
    data[at + 6] = scale;
    data[at + 7] = tintMix;
    // Four tints of three floats fill places 8 to 19 and complete the row of twenty.
    writeTint(data, at + 8, tint);
    writeTint(data, at + 11, tint2);
    writeTint(data, at + 14, tint3);
    writeTint(data, at + 17, tint4);
    this.models.list(model);
  }

  addRows(name: string, rows: Float32Array): void {
    const model = this.models.get(name);
    if (!model) return this.reportUnknown(name);
    // The rows must be whole ones: 40 floats reserve two instances. As in `add`, `data` is read
    // after the reservation.
    const at = model.append(rows.length / instanceStride);
    model.data.set(rows, at);
    this.models.list(model);
  }

  castNoShadowsSoFar(): void {
    this.models.castNoShadowsSoFar();
  }

  addPlaced(model: InstancedModel): void {
    // Set rather than counted up, so a placed model asked for twice in a frame is still drawn
    // once.
    model.n = 1;
    this.models.list(model);
  }

  /** Culled models wait for their pass, which knows what it can see. */
  upload_instances(): void {
    // A placed model is passed over because its single row does not change from frame to frame.
    for (const model of this.models.activeModels()) if (!model.placed && !model.cullingBounds) model.uploadAll();
  }

  draw(env: FrameEnv, pass: PassName, shadowsOn: boolean): void {
    const active = this.models.activeModels();
    if (pass === "shadow") this.drawShadows(env, active);
    else if (pass === "opaque") this.drawOpaque(env, active, shadowsOn);
    else this.drawTransparent(env, active, shadowsOn);
  }

  private reportUnknown(name: string): void {
    if (!this.unknownNames.has(name)) console.error(`There is no model "${name}".`);
    this.unknownNames.add(name);
  }

  private drawShadows(env: FrameEnv, active: readonly InstancedModel[]): void {
    const { renderer } = this;
    const { gl } = renderer;
    const program = renderer.progs.entityShadow;
    gl.useProgram(program.program);
    gl.uniformMatrix4fv(program.u.uShadowMat, false, renderer.shadowMat);
    renderer.setWind(program, env);
    // Written after `setWind`, in the same order as in `useLitProgram`, so that this wind is the
    // one that stands.
    gl.uniform2fv(program.u.uWind, this.wind);
    for (const model of active) if (!model.noShadow) this.drawModel(model, "shadow");
  }

  private drawOpaque(env: FrameEnv, active: readonly InstancedModel[], shadowsOn: boolean): void {
    const { gl } = this.renderer;
    const { u } = this.useLitProgram(env, shadowsOn);
    // A uniform keeps its value in the program, so the opacity of the last glass drawn would
    // otherwise carry over.
    gl.uniform1f(u.uOpacity, 1);
    for (const model of active) if (model.opacity >= 1) this.drawModel(model, "camera");
    // `useLitProgram` switched culling off; what is drawn after this pass finds it on again.
    gl.enable(gl.CULL_FACE);
  }

  private drawTransparent(env: FrameEnv, active: readonly InstancedModel[], shadowsOn: boolean): void {
    // Sorting comes before any GL call, so a frame without visible glass does not even switch
    // programs. Only the first `count` entries are valid; those behind them may be left from an
    // earlier frame.
    const count = this.sortTransparent(active);
    if (count === 0) return;
    const { gl } = this.renderer;
    const { u } = this.useLitProgram(env, shadowsOn);
    for (let place = 0; place < count; place++) {
      gl.uniform1f(u.uOpacity, this.transparent[place].opacity);
      this.drawModel(this.transparent[place], "camera");
    }
  }

  /** Fills `transparent` by insertion, there being few, and answers how many there are. */
  private sortTransparent(active: readonly InstancedModel[]): number {
    const { transparent } = this;
    let count = 0;
    for (const model of active) {
      if (model.opacity >= 1 || !model.mayBeVisible(this.renderer.planes)) continue;
      const distance = this.squaredPageDistance(model);
      let place = count++;
      // Nearer models move back one place until a farther one is met. Squared distances 100, 900
      // and 400 become 100, then 900, 100, then 900, 400, 100. The strict comparison leaves equal
      // distances in the order of the active list.
      for (; place > 0 && this.squaredPageDistance(transparent[place - 1]) < distance; place--) {
        transparent[place] = transparent[place - 1];
      }
      transparent[place] = model;
    }
    return count;
  }

  /** Transparent models are the glass of one chunk each, placed at the chunk's corner. */
  private squaredPageDistance({ data }: InstancedModel): number {
    const { eye } = this.renderer;
    const middle = chunkSize / 2;
    // Reads the first instance only, and takes the middle of the chunk across but the corner's own
    // height. Squares are enough, since the distances are only compared.
    return (data[0] + middle - eye[0]) ** 2 + (data[1] - eye[1]) ** 2 + (data[2] + middle - eye[2]) ** 2;
  }

  /**
   * Makes the lit program current with everything but the opacity, which the caller must set, and
   * leaves face culling off.
   */
  private useLitProgram(env: FrameEnv, shadowsOn: boolean): CompiledProgram {
    const { renderer } = this;
    const { gl } = renderer;
    const program = renderer.progs.entity;
    const { u } = program;
    gl.useProgram(program.program);
    gl.uniformMatrix4fv(u.uViewProj, false, renderer.viewProj);
    gl.uniformMatrix4fv(u.uShadowMat, false, renderer.shadowMat);
    gl.uniform2f(u.uLineViewport, gl.drawingBufferWidth, gl.drawingBufferHeight);
    renderer.setAtmos(program, env);
    // After the atmosphere, which brings the weather's wind under the same name.
    gl.uniform2fv(u.uWind, this.wind);
    renderer.bindSampler(program, "uShadow");
    renderer.bindSampler(program, "uModelAtlas");
    gl.uniform1f(u.uShadowOn, shadowsOn ? 1 : 0);
    // Builders wind their triangles either way.
    gl.disable(gl.CULL_FACE);
    return program;
  }

  private drawModel(model: InstancedModel, viewer: Viewer): void {
    const { renderer } = this;
    const { gl } = renderer;
    // Each viewer needs its own planes: a model behind the camera may still throw a shadow into
    // view.
    const planes = viewer === "shadow" ? renderer.shadowPlanes : renderer.planes;
    // The test of the whole model comes first, because asking for the instances may cull and
    // upload them.
    if (!model.mayBeVisible(planes)) return;
    const instances = model.instancesFor(viewer, planes);
    // Culling can leave no instance, and then neither a draw is issued nor one counted.
    if (instances.n === 0) return;
    gl.bindVertexArray(instances.vao);
    gl.drawArraysInstanced(gl.TRIANGLES, 0, model.count, instances.n);
    renderer.drawCalls++;
  }
}

/**
 * A missing tint is written as ones instead of being skipped, because the list is reused and the
 * place may still hold the colour of an earlier instance.
 */
function writeTint(data: Float32Array, at: number, tint: LinearColour | null): void {
  data[at] = tint ? tint[0] : 1;
  data[at + 1] = tint ? tint[1] : 1;
  data[at + 2] = tint ? tint[2] : 1;
}
