// Lets a player in God Mode freeze a repeatable scene for pictures: a camera, a moment, a weather and a quality.
// The town itself is never touched; the frame loop asks here whether to draw from a scene instead.
import type { SceneRecord, SceneToolsApi, StagedSim } from "../../api/effects";
import { jsonCopy } from "../../core/json";
import type { GameContext } from "../state";
import { captureScene, isInGodMode } from "./capture-scene";
import { sceneError } from "./scene-error";
import { createScenePanel } from "./scene-panel";
import { type LiveState, restoreLiveState, setAsideLiveState, stagedSim, stageScene } from "./staging";
import { validateScene } from "./validate-scene";

export class SceneTools implements SceneToolsApi {
  scene: SceneRecord | null = null;
  renderSim: StagedSim | null = null;
  /** As things stood before the first scene. */
  private original: LiveState | null = null;
  private panel: HTMLElement | null = null;

  constructor(private readonly game: GameContext) {}

  get active(): boolean {
    return this.scene !== null;
  }

  capture(): SceneRecord {
    return this.scene ? jsonCopy(this.scene) : captureScene(this.game);
  }

  exportJSON(): string {
    return JSON.stringify(this.capture(), null, 2);
  }

  apply(record: unknown): SceneRecord {
    const { game } = this;
    const scene = validateScene(record, game.hasValley ? game.sim.weather : {});
    if (!isInGodMode(game)) throw sceneError("open God Mode first");
    this.original ??= setAsideLiveState(game);
    this.scene = scene;
    this.renderSim = stagedSim(game.sim, scene);
    stageScene(game, scene, this.original);
    return jsonCopy(scene);
  }

  open(): SceneTools {
    if (!this.active) this.apply(captureScene(this.game));
    if (!this.panel) {
      this.panel = createScenePanel(this);
      (this.game.god.root ?? this.game.ui).append(this.panel);
    }
    this.panel.hidden = false;
    return this;
  }

  close(): void {
    const { original } = this;
    if (!original) return;
    this.panel?.remove();
    this.scene = this.renderSim = this.original = this.panel = null;
    restoreLiveState(this.game, original);
  }
}
