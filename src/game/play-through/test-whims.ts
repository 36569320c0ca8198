import { twoPi } from "../../core/math";
import type { Rng } from "../../core/rng";
import { farmLayout, slipwayPose } from "../../core/valley/layout";
import { places } from "../../worldgen/places/places";
import { findBlock } from "./test-chores";
import { mouseButtons, type TestPlayer } from "./test-player";

/** Answers what it did, for the report of a fault. */
type Whim = (player: TestPlayer, rng: Rng) => string;

// biome-ignore format: list
const keys = [
  ..."EEFFIIBJJLMNGRRTYVQCZH".split("").map((letter) => `Key${letter}`),
  ..."1234567890".split("").map((digit) => `Digit${digit}`),
  "Escape", "Escape", "Tab", "Space", "Enter", "ArrowLeft", "ArrowRight",
];
const heldKeys = ["KeyW", "KeyW", "KeyW", "KeyA", "KeyS", "KeyD", "Space", "ShiftLeft", "ControlLeft"];
const typedTexts = ["", "0", "1", "3", "-5", "2.5", "1e9", "50", "<b>x</b>", "__proto__"];
const fixtures = ["stove", "fridge", "pantry", "chest", "workbench", "bed", "sink"] as const;
/** These leave the valley, which the simulated page cannot follow. */
const waysOut = "#p-qsave, #p-qnosave, #p-farms, #ep-new";

const pressKey: Whim = (player, rng) => {
  const code = rng.pick(keys);
  player.page.press(code);
  return code;
};

const holdKey: Whim = ({ page, game }, rng) => {
  const code = rng.pick(heldKeys);
  const type = game.keys.has(code) ? "keyup" : "keydown";
  page.key(type, code);
  return `${type} ${code}`;
};

const useMouse: Whim = (player, rng) => {
  const button = rng.pick([mouseButtons.left, mouseButtons.right]);
  player.holdButton(button, false);
  player.holdButton(button, true);
  if (rng.chance(0.7)) player.holdButton(button, false);
  return `mouse ${button}`;
};

const turnWheel: Whim = ({ game }, rng) => {
  game.canvas.dispatchEvent(new WheelEvent("wheel", { deltaY: rng.pick([-100, 100]), bubbles: true }));
  return "wheel";
};

const lookAbout: Whim = ({ game }, rng) => {
  if (game.controlsActive) Object.assign(game.player, { yaw: rng.range(0, twoPi), pitch: rng.range(-1.3, 0.4) });
  return "look";
};

const letTimePass: Whim = (player, rng) => {
  player.run(rng.range(0.1, 0.8));
  return "wait";
};

const goSomewhere: Whim = (player, rng) => {
  const { game } = player;
  if (!game.controlsActive || !game.onFoot || game.sleeping) return "stay";
  const { truck } = game;
  const haunts = [farmLayout.spawn, [truck.x, truck.z + 2], [slipwayPose.x, slipwayPose.z - 6], [740, 830]] as const;
  const spot = rng.chance(0.5) ? rng.pick(places(game)).door : rng.pick(haunts);
  player.goTo([spot[0], spot[1]]);
  return `go to ${spot}`;
};

const useFixture: Whim = (player, rng) => {
  if (!player.game.controlsActive || !player.game.onFoot) return "stay";
  const name = rng.pick(fixtures);
  player.useBlock(findBlock(player, name), "right", 0.4);
  return `use the ${name}`;
};

const accost: Whim = (player, rng) => {
  const { game } = player;
  if (!game.controlsActive || !game.onFoot || game.sleeping) return "stay";
  const { id } = rng.pick(game.sim.citizens);
  if (!player.talkTo(() => rng.chance(0.3))) player.visit(id);
  return "talk";
};

const workControl: Whim = ({ game }, rng) => {
  const area = game.hud.modal ?? (game.mode === "god" ? document.body : null);
  const all = area?.querySelectorAll<HTMLElement>('button, input, select, summary, [data-act], [role="button"]') ?? [];
  const control = rng.pick(
    [...all].filter((each) => !each.matches(`${waysOut}, [disabled]`) && !each.closest("[hidden]")),
  );
  if (!control) return "no control";
  if (control instanceof HTMLSelectElement) setValue(control, rng.pick([...control.options])?.value ?? "");
  else if (!(control instanceof HTMLInputElement) || control.type === "checkbox") control.click();
  else if (control.type === "range") setValue(control, rng.pick([control.min, control.max]));
  else setValue(control, rng.pick(typedTexts));
  const { key, act, id } = control.dataset;
  return `control ${key ?? (act ? `${act}:${id}` : control.id || control.textContent.trim())}`;
};

function setValue(field: HTMLInputElement | HTMLSelectElement, value: string): void {
  field.value = value;
  for (const type of ["input", "change"]) field.dispatchEvent(new Event(type, { bubbles: true }));
}

const repeated = (...weights: [Whim, number][]) => weights.flatMap(([whim, times]) => Array<Whim>(times).fill(whim));

// biome-ignore format: table
const inTheOpen = repeated(
  [pressKey, 14], [holdKey, 4], [useMouse, 8], [turnWheel, 1], [lookAbout, 4], [letTimePass, 6],
  [goSomewhere, 1], [useFixture, 1], [accost, 2],
);
const atControls = repeated([workControl, 16], [pressKey, 3], [useMouse, 1], [letTimePass, 1]);

export function followWhim(player: TestPlayer, rng: Rng): string {
  const { hud, mode } = player.game;
  return rng.pick(hud.modal || mode === "god" ? atControls : inTheOpen)(player, rng);
}
