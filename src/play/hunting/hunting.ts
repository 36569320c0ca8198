// The player's rifle, and all that comes of carrying one. The page decides what is hit and who saw it; the town
// decides whether that was allowed.

import type { WildCreature } from "../../api/creatures";
import type { EntitiesApi } from "../../api/entities";
import type { SavedSection } from "../../api/save";
import type { PersonDrawn } from "../../api/town";
import type { HuntingApi, RifleView, ScopeApi } from "../../api/wildlife";
import { clamp, clamp01 } from "../../core/math";
import { counted } from "../../core/text";
import { handleRifle, scopeAtEye, viewOverRifle } from "./aim";
import { drawCarcasses, dressNear } from "./carcasses";
import { drawHunters, drawPoacher, drawWarden } from "./field-people";
import { fire } from "./firing";
import { drawHeld } from "./held-rifle";
import { isQuarry } from "./hit-zones";
import type { HuntSave } from "./hunt-save";
import { restoreHunt, serializeHunt } from "./hunt-save";
import type { HuntingGame } from "./hunt-state";
import { HuntState } from "./hunt-state";
import { putDown } from "./kills";
import { rifleTip, scopeStatus } from "./readouts";
import { updateHunters } from "./town-hunters";
import { patrol } from "./warden";

const introNote =
  "Rifle out. Right mouse: scope. Left mouse: fire. Crouch (C) and hold Shift to steady it. L: your hunting log.";

/** Below this health the player hears their own heart. */
const faintHealth = 30;

export class Hunting extends HuntState implements HuntingApi {
  constructor(
    game: HuntingGame,
    private readonly overlay: ScopeApi,
  ) {
    super(game);
  }

  toggle(): void {
    const { hud, driving, anchored, fishing } = this.game;
    const { impounded } = this.view();
    if (this.drawn) this.drawn = this.scoping = false;
    else if (!this.haveRifle()) {
      hud.message("You have no rifle. The outdoors store sells them, or order one at the farm stand (F).", 4);
    } else if (impounded > 0)
      hud.message(`The police are holding your rifle for ${counted(impounded, "more day")}.`, 4);
    else if (!driving && !anchored && !fishing.lockMove) this.takeOut();
  }

  onMouse(button: number, down: boolean): boolean {
    if (!this.active) return false;
    if (button === 2) this.scoping = down;
    else if (button === 0 && down) fire(this);
    return button === 0 || button === 2;
  }

  update(dt: number): void {
    this.t += dt;
    // Drawing the rifle stows the rod, so a rod that is out was taken out since.
    if (this.drawn && (!this.haveRifle() || this.game.fishing.active)) this.drawn = false;
    if (!this.active) this.scoping = false;
    handleRifle(this, dt);
    this.updateOverlay();
    dressNear(this, dt);
    updateHunters(this, dt);
    patrol(this, dt);
    this.beatHeart(dt);
  }

  draw(ents: EntitiesApi, people: PersonDrawn[]): void {
    drawCarcasses(this, ents);
    drawWarden(this, ents, people);
    drawHunters(this, ents);
    drawHeld(this, ents);
    drawPoacher(this, ents, people);
  }

  view_(yaw: number, pitch: number, fov: number): RifleView {
    return viewOverRifle(this, yaw, pitch, fov);
  }

  tip(): string {
    return this.active ? rifleTip(this) : "";
  }

  down(animal: WildCreature): void {
    if (!animal.dead && isQuarry(animal)) putDown(this, animal);
  }

  townHasBuilt(): void {
    this.noShootCells = null;
  }

  serialize(): HuntSave {
    return serializeHunt(this);
  }

  restore(section: SavedSection): void {
    restoreHunt(this, section);
  }

  interrupt(): void {
    this.scopeT = 0;
    this.overlay.hide();
  }

  dispose(): void {
    this.overlay.dispose();
  }

  private takeOut(): void {
    const { fishing, audio, hud } = this.game;
    if (fishing.active) fishing.stow();
    this.drawn = true;
    audio.play("bolt");
    if (!this.introShown) hud.message(introNote, 6);
    this.introShown = true;
  }

  private updateOverlay(): void {
    const opacity = this.active ? clamp01((this.scopeT - scopeAtEye) / 0.05) : 0;
    if (opacity > 0) this.overlay.show(opacity, scopeStatus(this));
    else this.overlay.hide();
  }

  private beatHeart(dt: number): void {
    const { mode, player, wildlife, audio } = this.game;
    this.beatT -= dt;
    if (this.beatT > 0 || mode !== "farmer" || player.dead) return;
    const charged = wildlife.list.some(isChargingBear);
    if (!charged && player.health >= faintHealth) return;
    this.beatT = 0.8;
    audio.play("heartbeat", { vol: charged ? 1 : clamp(0.3 + (faintHealth - player.health) / 40, 0.3, 1) });
  }
}

function isChargingBear(creature: WildCreature): boolean {
  return creature.type === "bear" && creature.mode === "charge" && !creature.dead;
}
