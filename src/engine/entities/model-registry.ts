// The models by name, and which of them have instances this frame. Models are drawn in the order in which their
// names were first registered, whatever order the instances come in.
import type { ModelsApi } from "../../api/entities";
import type { InstancedModel } from "./instanced-model";

export class ModelRegistry implements ModelsApi {
  private readonly byName = new Map<string, InstancedModel>();
  /** The models that nobody has asked for yet. */
  private unbuilt = new Map<string, () => InstancedModel>();
  /** Those of them that are being prepared elsewhere. */
  private readonly awaited = new Set<string>();
  /** Every name's place in the drawing order. */
  private readonly places = new Map<string, number>();
  private nextPlace = 0;

  /**
   * The models in use. `begin` leaves them listed, so a frame with the same models as the last one sorts nothing
   * and allocates nothing; those that stay without instances are taken out when the list is read.
   */
  private readonly active: InstancedModel[] = [];
  private needsSorting = false;
  /** Since the list was last read, a model may have lost its instances or its names. */
  private needsSifting = false;

  has(name: string): boolean {
    return this.byName.has(name) || this.unbuilt.has(name);
  }

  get(name: string): InstancedModel | undefined {
    return this.byName.get(name) ?? this.build(name);
  }

  /** Gives a new name its place in the order now, and its model when it is first asked for. */
  promise(name: string, build: () => InstancedModel): void {
    this.places.set(name, this.nextPlace++);
    this.unbuilt.set(name, build);
  }

  /** Has these built before all others that are promised. */
  bringForward(names: readonly string[]): void {
    const ahead = names.flatMap((name) => {
      const build = this.unbuilt.get(name);
      return build ? [[name, build] as const] : [];
    });
    this.unbuilt = new Map([...ahead, ...this.unbuilt]);
  }

  /**
   * Has whatever is promised prepared elsewhere, in its order. What is asked for before that is built in the old way,
   * and so is what comes back as null.
   */
  async prepare(prepare: (name: string) => Promise<(() => InstancedModel) | null>): Promise<void> {
    const prepareOne = async ([name, promised]: [string, () => InstancedModel]) => {
      this.awaited.add(name);
      const build = await prepare(name);
      this.awaited.delete(name);
      if (build && this.unbuilt.get(name) === promised) this.unbuilt.set(name, build);
    };
    await Promise.all([...this.unbuilt].map(prepareOne));
  }

  /**
   * Builds the first of the promised models, or of those among `names`. Undefined when none is left, or when it is still
   * being prepared.
   */
  buildNext(names: Iterable<string> = this.unbuilt.keys()): InstancedModel | undefined {
    for (const name of names) if (this.unbuilt.has(name)) return this.awaited.has(name) ? undefined : this.build(name);
    return undefined;
  }

  set(name: string, model: InstancedModel): void {
    if (this.byName.get(name) === model) return;
    this.release(name);
    if (!this.places.has(name)) this.places.set(name, this.nextPlace++);
    this.unbuilt.delete(name);
    this.byName.set(name, model);
    model.names.add(name);
    this.reorder(model);
    if (model.n > 0) this.list(model);
  }

  /** Answers the model that went by the name, if it was ever built. */
  delete(name: string): InstancedModel | undefined {
    const model = this.byName.get(name);
    this.release(name);
    this.places.delete(name);
    this.unbuilt.delete(name);
    this.byName.delete(name);
    return model;
  }

  /** Empties every model's instances. */
  begin(): void {
    for (let index = 0; index < this.active.length; index++) {
      this.active[index].n = 0;
      this.active[index].firstCaster = 0;
    }
    this.needsSifting = true;
  }

  /** Keeps the instances that there are so far out of the shadow pass. */
  castNoShadowsSoFar(): void {
    for (let index = 0; index < this.active.length; index++) this.active[index].firstCaster = this.active[index].n;
  }

  /** Notes that a model has instances. */
  list(model: InstancedModel): void {
    if (model.listed) return;
    model.listed = this.needsSifting = true;
    const last = this.active.at(-1);
    if (last && last.order > model.order) this.needsSorting = true;
    this.active.push(model);
  }

  /** The named models with instances, in drawing order. */
  activeModels(): readonly InstancedModel[] {
    const { active } = this;
    if (this.needsSifting) this.sift();
    if (this.needsSorting) active.sort((a, b) => a.order - b.order);
    this.needsSifting = this.needsSorting = false;
    return active;
  }

  private sift(): void {
    const { active } = this;
    let kept = 0;
    for (let index = 0; index < active.length; index++) {
      const model = active[index];
      model.listed = model.n > 0 && model.order < Infinity;
      if (model.listed) active[kept++] = model;
      else model.n = 0;
    }
    if (kept < active.length) active.length = kept;
  }

  private build(name: string): InstancedModel | undefined {
    const model = this.unbuilt.get(name)?.();
    if (model) this.set(name, model);
    return model;
  }

  private release(name: string): void {
    const model = this.byName.get(name);
    if (!model) return;
    model.names.delete(name);
    this.reorder(model);
  }

  private reorder(model: InstancedModel): void {
    model.order = Infinity;
    for (const name of model.names) model.order = Math.min(model.order, this.places.get(name) ?? Infinity);
    if (model.listed) this.needsSifting = this.needsSorting = true;
  }
}
