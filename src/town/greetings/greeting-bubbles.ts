// The townsfolk's greetings. The crowd asks `look` for each person that it draws near the farmer; what somebody says is
// a bubble on the page, which `frame` keeps over their head.
import type { GameApi } from "../../api/game";
import type { RendererApi } from "../../api/renderer";
import type { Stance } from "../../api/spots";
import type { GreetingsApi, GreetLook, TownPerson } from "../../api/town";
import { planeLength } from "../../core/geometry";
import { angleDiff, clamp } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import bubbleStyles from "./bubbles.css";
import { greetRadius, kindOf, NoticeState, sees } from "./notice";

export interface GreetingGame
  extends Pick<GameApi, "world" | "sim" | "family" | "mode" | "timeScale" | "realT" | "talkWho"> {
  readonly player: Pick<GameApi["player"], "eye">;
  readonly hud: Pick<GameApi["hud"], "isModalOpen">;
}

interface SpeechBubble {
  id: number;
  el: HTMLElement;
  /** The real time at which it begins to fade. */
  until: number;
  /** Its size on the page, measured once. */
  width: number;
  height: number;
}

const greetingChance = { like: 0.9, plain: 0.55, cold: 1, watch: 0 };
const greetWithin = 7.5;
/** Seconds between two greetings of one person, and between any two bubbles. */
const ownPause = 150;
const commonPause = 2.4;
const forgetAfter = 4;
/** Pixels that a bubble keeps from the window's edge. */
const screenMargin = 8;
const styleId = "bubble-styles";

export class GreetingBubbles implements GreetingsApi {
  private readonly notices = new Map<number, NoticeState>();
  private readonly bubs = new Set<SpeechBubble>();
  private gap = 0;
  private readonly answer: GreetLook = { on: false, head: 0, body: 0, wave: false, expr: null };

  constructor(private readonly game: GreetingGame) {
    if (document.getElementById(styleId)) return;
    document.head.append(Object.assign(document.createElement("style"), { id: styleId, textContent: bubbleStyles }));
  }

  look(person: TownPerson, at: Stance, moving: number, pose: string, idleTurn: number): GreetLook | null {
    const { game, answer } = this;
    if (game.mode !== "farmer" || pose === "lie" || game.timeScale > 4) return null;
    const eye = game.player.eye();
    const now = game.realT;
    const distance = planeLength(eye[0] - at.x, eye[2] - at.z);
    const talking = game.talkWho === person.id && game.hud.isModalOpen();
    let state = this.notices.get(person.id);
    if (!state && distance > greetRadius && !talking) return null;
    state ??= new NoticeState(idleTurn, now);
    this.notices.set(person.id, state);

    const bearing = angleDiff(Math.atan2(eye[0] - at.x, eye[2] - at.z), at.yaw);
    const still = pose === "stand" && !moving;
    const meeting = { now, dt: Math.min(0.1, now - state.seen), distance, bearing, talking, still };
    state.seen = now;
    Object.assign(state.feet, { x: at.x, y: at.y, z: at.z });
    Object.assign(state.anchor, [at.x, at.y + (pose === "sit" ? 1.7 : 2.08), at.z]);
    state.notice(meeting, () =>
      talking || sees(game.world, at, eye) ? kindOf(person, game.family.fv().married) : null,
    );
    state.react(meeting, idleTurn);
    if (state.on && !talking && distance < greetWithin) this.greet(person, state, now);

    answer.on = state.on || talking;
    answer.head = state.head;
    answer.body = still || talking ? state.body : 0;
    answer.wave = state.wave > 0 && still;
    answer.expr = talking ? null : state.expression(now);
    return answer;
  }

  say(id: number, text: string, cold = false): void {
    const el = Object.assign(document.createElement("div"), {
      className: `bub hide${cold ? " cold" : ""}`,
      textContent: text,
    });
    document.body.append(el);
    for (const older of this.bubs) if (older.id === id) older.until = Number.NEGATIVE_INFINITY;
    const until = this.game.realT + Math.max(2.6, 1.4 + 0.06 * text.length);
    this.bubs.add({ id, el, until, width: el.offsetWidth, height: el.offsetHeight });
  }

  frame(dt: number, { viewProj }: Pick<RendererApi, "viewProj">): void {
    const { realT: now, mode, hud, world, player } = this.game;
    this.gap -= dt;
    for (const bubble of this.bubs) {
      const state = this.notices.get(bubble.id);
      if (!state || now > bubble.until + 0.5) {
        bubble.el.remove();
        this.bubs.delete(bubble);
        continue;
      }
      const isCurrent = mode === "farmer" && !hud.isModalOpen() && now <= bubble.until && now - state.seen <= 0.3;
      // Nobody speaks through a wall.
      const shown = hangAt(bubble, state.anchor, viewProj) && isCurrent && sees(world, state.feet, player.eye());
      bubble.el.classList.toggle("hide", !shown);
    }
    for (const [id, { seen }] of this.notices) if (now - seen > forgetAfter) this.notices.delete(id);
  }

  hide(): void {
    for (const { el } of this.bubs) el.classList.add("hide");
  }

  clear(): void {
    for (const { el } of this.bubs) el.remove();
    this.bubs.clear();
    this.notices.clear();
  }

  private greet(person: TownPerson, state: NoticeState, now: number): void {
    if (state.greeted || state.kind === "watch" || now - state.since <= 0.5 || this.gap > 0 || now < state.greetAt)
      return;
    state.greeted = true;
    state.greetAt = now + ownPause;
    if (Math.random() >= greetingChance[state.kind]) return;
    const line = person.greet ? person.greet() : this.game.sim.greet(person.id);
    if (!line?.text) return;
    this.say(person.id, line.text, line.cold);
    this.gap = commonPause;
  }
}

/** Puts a bubble over a point of the world, or as near to that as the window allows. False behind the camera. */
function hangAt({ el, width, height }: SpeechBubble, [x, y, z]: Vec3, viewProj: Float32Array): boolean {
  const clip = (row: number) => viewProj[row] * x + viewProj[4 + row] * y + viewProj[8 + row] * z + viewProj[12 + row];
  const depth = clip(3);
  if (depth < 0.2) return false;
  const side = width / 2 + screenMargin;
  const left = clamp((0.5 + (0.5 * clip(0)) / depth) * innerWidth, side, innerWidth - side);
  const top = clamp(
    (0.5 - (0.5 * clip(1)) / depth) * innerHeight,
    height + 2 * screenMargin,
    innerHeight - screenMargin,
  );
  el.style.left = `${left.toFixed(1)}px`;
  el.style.top = `${top.toFixed(1)}px`;
  return true;
}
