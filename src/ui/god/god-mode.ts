// God Mode: the valley from above, with the town's books open. This class flies the camera in and out, and holds
// what lies over the view: labels, bars, the inspector and the two panels. It never changes the town itself.

import type { GodModeApi, GodPose, ScenePose } from "../../api/god";
import type { CameraPose, InputState } from "../../api/player";
import type { RendererApi } from "../../api/renderer";
import type { GameSettings } from "../../api/settings";
import type { Vec3 } from "../../core/vec";
import { find, installStyle, makeElement, toggleClass } from "../dom";
import type { BarsHost } from "./bars";
import { GodBars } from "./bars";
import { panelZoom, shareKeyboard } from "./controls";
import godStyle from "./god.css";
import { createGodPanels, type GodPanels } from "./god-panels";
import { Inspector } from "./inspector";
import type { LabelSources } from "./label-texts";
import { GodLabels } from "./labels";
import type { Flight, Orbit } from "./orbit";
import { advanceFlight, dragOrbit, firstOrbit, orbitPose, steerOrbit, withinValley, zoomOrbit } from "./orbit";
import { paintOverlay } from "./ramps";

export type GodHost = BarsHost & LabelSources & { settings: Pick<GameSettings, "reduceMotion"> };

const flightSeconds = { in: 1.3, out: 1.1, across: 0.9 };
/** How near the camera comes, in metres. */
const visitDistance = { business: 120, label: 110, other: 90 };
/** In the panels' own pixels: with less height than this, the town's tabs scroll away with their page. */
const shortBelow = 640;

export class GodMode implements GodModeApi {
  active = false;
  exiting = false;
  readonly root = makeElement("div", "god-mode");
  readonly cam: Orbit = { tx: 554, tz: 554, dist: 380, yaw: -0.35, pitch: -0.62 };
  anim: Flight | null = null;
  scenePose: ScenePose | null = null;
  displayedPose: GodPose | null = null;
  readonly panels: GodPanels;
  /** The name of the grid that is laid over the ground. */
  layer: string | null = null;
  private visited = false;
  private overlayData = new Uint8Array(0);
  private readonly labels: GodLabels;
  private readonly bars: GodBars;
  private readonly inspector: Inspector;
  /** The window and the interface scale change the room for the panels, and the size of bars and labels. */
  private readonly sizes = new ResizeObserver(() => this.measure());

  constructor(private readonly game: GodHost) {
    installStyle("god-style", godStyle);
    const panelRoot = makeElement("div");
    this.bars = new GodBars(game);
    this.inspector = new Inspector(game.sim);
    this.panels = createGodPanels({
      root: panelRoot,
      sim: game.sim,
      onLayerChange: (name) => {
        this.layer = name;
      },
      onFocus: ({ x, z, id }) => {
        if (Number.isFinite(x)) this.flyTo(x, z, id ? visitDistance.business : visitDistance.other);
      },
    });
    this.labels = new GodLabels(game, (x, z) => this.flyTo(x, z, visitDistance.label));

    const { root, bars } = this;
    root.hidden = true;
    root.append(this.labels.layer, panelRoot, bars.top, bars.warn, bars.bot, this.inspector.element);
    for (const controls of [panelRoot, bars.top]) shareKeyboard(controls);
    find(document, "#ui").append(root);
    for (const element of [root, bars.top, bars.bot]) this.sizes.observe(element);
  }

  cameraPose(orbit = this.cam): GodPose {
    return this.scenePose ?? orbitPose(orbit);
  }

  enter(eye: Vec3, yaw: number, pitch: number): void {
    this.bars.writeKeys();
    this.setExiting(false);
    this.active = true;
    this.root.hidden = false;
    this.measure();
    this.panels.show();
    if (!this.visited) Object.assign(this.cam, firstOrbit(this.game.player.pos));
    this.visited = true;
    this.displayedPose = { eye: [...eye], yaw, pitch };
    this.anim = { ...this.takeOff(flightSeconds.in), dir: "in", to: { ...this.cam } };
  }

  exit(eye: Vec3, yaw: number, pitch: number, done: () => void): void {
    if (this.exiting) return;
    this.game._sceneTools.close();
    this.setExiting(true);
    this.panels.hide();
    this.inspector.hide();
    this.anim = { ...this.takeOff(flightSeconds.out), dir: "out", toEye: [...eye], toYaw: yaw, toPitch: pitch, done };
  }

  flyTo(x: number, z: number, dist = this.cam.dist): void {
    if (this.exiting) return;
    Object.assign(this.cam, { tx: withinValley(x, 50), tz: withinValley(z, 50), dist });
    this.anim = { ...this.takeOff(flightSeconds.across), dir: "in", to: { ...this.cam } };
  }

  hide(): void {
    this.anim = null;
    this.active = false;
    this.root.hidden = true;
    this.panels.hide();
    this.inspector.hide();
  }

  dispose(): void {
    this.hide();
    this.sizes.disconnect();
    this.panels.destroy();
    this.root.remove();
  }

  update(dt: number, input: InputState): CameraPose {
    this.displayedPose = this.nextPose(dt, input);
    return this.displayedPose;
  }

  frame(dt: number, viewProj: ArrayLike<number>, width: number, height: number): void {
    // The labels go first: should one need measuring, the page has nothing else to lay out yet.
    this.labels.frame(dt, this.cam.dist, viewProj, width, height);
    this.panels.update(dt);
    this.bars.update();
    this.inspector.hideWhenDue();
  }

  updateOverlay(renderer: Pick<RendererApi, "overlayOn" | "overlayTex" | "updateTex2D">): void {
    const grid = this.active && this.layer ? this.game.sim.grid(this.layer) : null;
    renderer.overlayOn = grid ? 1 : 0;
    if (!grid) return;
    const bytes = grid.W * grid.H * 4;
    if (this.overlayData.length !== bytes) this.overlayData = new Uint8Array(bytes);
    paintOverlay(grid, this.overlayData);
    renderer.updateTex2D(renderer.overlayTex, grid.W, grid.H, this.overlayData);
  }

  onClick(x: number, z: number, screenX: number, screenY: number, cardMarkup: string): void {
    if (!this.exiting) this.inspector.show(x, z, screenX, screenY, cardMarkup);
  }

  onDrag(dx: number, dy: number, button: number): void {
    if (!this.exiting) dragOrbit(this.cam, dx, dy, button);
  }

  onWheel(deltaY: number): void {
    if (!this.exiting) zoomOrbit(this.cam, deltaY);
  }

  private nextPose(dt: number, input: InputState): GodPose {
    if (this.scenePose && !this.exiting) return this.scenePose;
    if (this.anim) return this.fly(this.anim, dt);
    if (this.exiting) return this.displayedPose ?? this.cameraPose();
    steerOrbit(this.cam, input, dt);
    return this.cameraPose();
  }

  private takeOff(seconds: number) {
    return { t: 0, dur: this.game.settings.reduceMotion ? 0 : seconds, from: this.displayedPose ?? this.cameraPose() };
  }

  private fly(flight: Flight, dt: number): CameraPose {
    const pose = advanceFlight(flight, dt);
    if (flight.t < flight.dur) return pose;
    this.anim = null;
    if (flight.dir === "out") {
      this.hide();
      flight.done();
    }
    return pose;
  }

  private setExiting(exiting: boolean): void {
    this.exiting = this.root.inert = exiting;
    toggleClass(this.root, "god-exiting", exiting);
    this.bars.setEnabled(!exiting);
  }

  private measure(): void {
    if (!this.active) return;
    this.bars.publishRoom(this.root);
    toggleClass(this.root, "short", innerHeight / panelZoom() < shortBelow);
    this.labels.invalidate();
  }
}
