// What the player reads while the rifle is out: the tip line, and the line in the scope.

import { planeLength } from "../../core/geometry";
import { playersKey } from "../../core/keys";
import { counted, escapeHtml } from "../../core/text";
import type { HuntState } from "./hunt-state";

const keyLine =
  "<kbd>RMB</kbd> scope · <kbd>LMB</kbd> fire · <kbd>C</kbd> crouch · <kbd>Shift</kbd> hold breath · <kbd>V</kbd> put away";

export function rifleTip(hunt: HuntState): string {
  const { farm, player } = hunt.game;
  const { suspended, licence, tags } = hunt.view();
  const papers = suspended > 0 ? "licence suspended" : licence ? "licensed" : "no licence";
  const rounds = counted(farm.count("ammo"), "round");
  const area = hunt.protectedAt(player.pos[0], player.pos[2]);
  const warning = area ? `<span style="color:#f0b54a">${escapeHtml(area)}: no hunting here</span><br>` : "";
  return `<b>Rifle</b> · ${rounds} · ${papers} · ${counted(tags, "deer tag")} · ${windText(hunt)}<br>${warning}${keyLine}`;
}

function windText({ game: { sim, player } }: HuntState): string {
  const { x, z } = sim.weather.wind;
  const speed = planeLength(x, z);
  if (speed <= 0.8) return "still air";
  const following = (x * Math.sin(player.yaw) - z * Math.cos(player.yaw)) / speed;
  if (following < -0.5) return "wind in your face (good)";
  return following > 0.5 ? "wind at your back (they'll smell you)" : "crosswind";
}

export function scopeStatus({ shaky, holding, breath }: HuntState): string {
  if (shaky > 0) return "catching your breath";
  return holding ? `holding breath ${"•".repeat(Math.ceil(breath))}` : `${playersKey("Shift")}: hold your breath`;
}
