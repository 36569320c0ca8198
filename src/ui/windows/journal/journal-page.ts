// What the journal's tabs are drawn with: the game, its buttons, and the pieces of markup that they share.

import type { GameApi } from "../../../api/game";
import type { LegendFish } from "../../../core/fish/legends";
import type { FishSpecies } from "../../../core/fish/species";
import type { FishVariant } from "../../../core/fish/species-types";
import type { WaterKind } from "../../../core/fish/waters";
import { waterLabels } from "../../../core/fish/waters";
import { escapeHtml } from "../../../core/text";
import { boxFishIcon } from "../../../models/fish/box-fish-icon";
import { hasFishModel } from "../../../models/fish/registry";
import type { ButtonLook } from "../controls";

export type JournalGame = Pick<
  GameApi,
  "sim" | "player" | "hud" | "audio" | "farm" | "fishing" | "winter" | "fishModels" | "fishPortrait"
>;

// biome-ignore format: list
export type JournalAction =
  | "buy" | "rod" | "userod" | "sel" | "castbait" | "cooler" | "gear" | "shantyup" | "shantyhome" | "license" | "dough"
  | "sell" | "sellone" | "cut" | "fert" | "toss" | "diff" | "reg";

/** A button with a plain label. `key` names what it acts on: an id, or a place in the cooler. */
export type JournalButton = (label: string, action: JournalAction, key?: string, look?: ButtonLook) => string;

/** A line of a list: its main cell, and what stands at its right. All are markup. */
export function journalRow(main: string, ...right: string[]): string {
  return `<div class="fk-row"><div>${main}</div>${right.join("")}</div>`;
}

export function pill(text: string, className = ""): string {
  return `<span class="pill ${className}">${escapeHtml(text)}</span>`;
}

/** What is the player's own. */
export function yours(text: string): string {
  return `<span class="you">${escapeHtml(text)}</span>`;
}

export function waterNames(kinds: readonly WaterKind[]): string {
  return kinds.map((kind) => waterLabels[kind]).join(", ");
}

export interface FishIconLook {
  silhouette?: boolean;
  /** The height is half of it. */
  width?: number;
  variant?: FishVariant;
}

/** The box fish serves until the portrait renderer has the picture, which then finds the image by its key. */
export function fishIconTag(
  { fishModels, fishPortrait }: Pick<GameApi, "fishModels" | "fishPortrait">,
  { id, shape, col }: FishSpecies | LegendFish,
  { silhouette = false, width = 96, variant }: FishIconLook = {},
): string {
  const height = width / 2;
  const portrayed = hasFishModel(id) && fishPortrait.ensure();
  const portrait = portrayed ? fishPortrait.icon(fishModels, id, width, height, silhouette, variant) : null;
  const source = portrait ?? boxFishIcon(shape, col, silhouette, width, height);
  const key = portrayed ? ` data-fk-icon="${fishPortrait.iconKey(id, width, height, silhouette, variant)}"` : "";
  return `<img class="fk-icon" src="${source}" width="${width}" height="${height}" alt=""${key}>`;
}
