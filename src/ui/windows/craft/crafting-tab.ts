// The Crafting tab: what is in reach, the filters and the fuel, and a row for each recipe, all from one look around.

import type { Nearby } from "../../../api/kitchen";
import { fuels } from "../../../core/items/fuels";
import { invLabels, stationLabels } from "../../../core/items/labels";
import type { Recipe } from "../../../core/items/recipe-table";
import type { RecipeLine } from "../../../core/items/recipes";
import { inputsOf, outputsOf, recipeName, recipes } from "../../../core/items/recipes";
import { itemDefs, labelOfItem } from "../../../core/items/registry";
import { escapeHtml, escapeMarkup, formatCents, formatQty } from "../../../core/text";
import { itemIconMarkup } from "../../icons/item-icon";
import type { Controls } from "../controls";
import { choices, note, paragraph, styled } from "../markup";
import type { CraftState, PackWindowGame, RecipeFilter } from "./craft-state";

const filterLabels: readonly [RecipeFilter, string][] = [
  ["all", "All"],
  ["can", "Can make now"],
  ["hand", "By hand"],
  ["bench", "Workbench and by hand"],
  ["furnace", "Furnace"],
];

/** One drawing of the tab. */
interface Sheet {
  game: PackWindowGame;
  state: CraftState;
  controls: Controls;
  nearby: Nearby;
  /** By item, the business that buys it. */
  buyers: ReadonlyMap<string, string | null>;
}

export function craftingTab(game: PackWindowGame, state: CraftState, controls: Controls): string {
  const nearby = game.kitchen.nearbyStations();
  const buyers = new Map(game.sim.market.crafted.map(({ item, buyer }) => [item, buyer]));
  const sheet = { game, state, controls, nearby, buyers };
  const filters = filterLabels.map(([filter, label]) => chip(sheet, "filter", filter, label));
  return `${statusLine(nearby)}${choices(filters)}${nearby.furnace ? fuelChoices(sheet) : ""}${recipeTable(sheet)}
    ${paragraph("Burning fuel carries smoke and CO₂ toward town on the wind. Making things yourself means the shops sell you less, and what you sell goes to businesses in Dazediraz.", "desc")}`;
}

function statusLine({ bench, furnace, chests }: Nearby): string {
  const here = styled("up", "here");
  const parts = [
    `Workbench: ${bench ? here : "none nearby"}`,
    `Furnace: ${furnace ? here : "none nearby (make one at a workbench from 8 stone)"}`,
    `Nearby chests: ${chests.length}${chests.length > 0 ? " (their contents count)" : ""}`,
    "Cooking and baking: at the stove in your farmhouse kitchen",
  ];
  return `<div class="cr-status desc">${parts.map((part) => `<span>${part}</span>`).join("")}</div>`;
}

function chip<Setting extends "filter" | "fuel">(
  { state, controls }: Sheet,
  setting: Setting,
  value: CraftState[Setting],
  label: string,
): string {
  const choose = () => {
    state[setting] = value;
  };
  return controls.button(`${setting}:${value}`, escapeHtml(label), choose, {
    className: "btn cr-chip",
    pressed: state[setting] === value,
  });
}

function fuelChoices(sheet: Sheet): string {
  const { farm, kitchen } = sheet.game;
  const held = (item: string) => formatQty(kitchen.countNearby(sheet.nearby, item));
  return choices([
    styled("mut", "Furnace fuel:"),
    chip(sheet, "fuel", "auto", "Auto (cleanest first)"),
    ...fuels.map(({ item }) => chip(sheet, "fuel", item, `${labelOfItem(item)} ${held(item)}`)),
    farm.heat > 0 ? styled("mut", `Heat left in the firebox: ${formatQty(farm.heat)}`) : "",
  ]);
}

function recipeTable(sheet: Sheet): string {
  const { filter, fuel } = sheet.state;
  let rows = "";
  let group = "";
  for (const recipe of recipes) {
    if (!isListed(recipe, filter)) continue;
    const blocker = sheet.game.kitchen.craftBlocker(sheet.nearby, recipe, fuel);
    if (filter === "can" && blocker) continue;
    if (filter !== "can" && recipe.grp !== group) rows += `<tr><th colspan="5">${escapeHtml(recipe.grp)}</th></tr>`;
    group = recipe.grp;
    rows += recipeRow(sheet, recipe, blocker);
  }
  if (!rows) return paragraph("Nothing you can make right now.", "mut");
  return `<table class="cr-recipes"><colgroup>${"<col>".repeat(5)}</colgroup><tbody>${rows}</tbody></table>`;
}

function isListed({ at }: Recipe, filter: RecipeFilter): boolean {
  if (filter === "all" || filter === "can") return at !== "stove";
  return at === filter || (filter === "bench" && at === "hand");
}

function recipeRow(sheet: Sheet, recipe: Recipe, blocker: string | null): string {
  const { game, nearby, state } = sheet;
  const [[product, count]] = outputsOf(recipe);
  const name = escapeHtml(recipeName(recipe)) + (count > 1 ? ` ×${count}` : "");
  const smoke = game.kitchen.craftSmokeNote(nearby, recipe, state.fuel);
  const noStation = (recipe.at === "bench" || recipe.at === "furnace") && !nearby[recipe.at];
  const cells = [
    `<td class="pic">${itemIconMarkup(product)}</td>`,
    `<td><b>${name}</b>${note(recipeNotes(sheet, recipe))}<div class="cr-smoke ${smoke.cls}">${escapeHtml(smoke.txt)}</div></td>`,
    `<td>${inputsOf(recipe)
      .map((line) => inputChip(sheet, line))
      .join("")}</td>`,
    `<td class="${noStation ? "down" : "mut"}">${stationLabels[recipe.at]}</td>`,
    `<td class="cr-make">${blocker ? escapeHtml(blocker) : makeButtons(sheet, recipe)}</td>`,
  ];
  return `<tr${blocker ? ' class="cr-blocked"' : ""}>${cells.join("")}</tr>`;
}

function recipeNotes({ game, buyers }: Sheet, recipe: Recipe): string {
  const { market } = game.sim;
  const [[product, count]] = outputsOf(recipe);
  const saved = recipe.replaces ? market.price(recipe.replaces) * count : 0;
  const buyer = buyers.get(product);
  const notes = [
    recipe.note,
    saved > 0 && `Saves ${formatCents(saved)} at the stand`,
    buyer && `Sells ~${formatCents(market.price(product))} to ${buyer}`,
    itemDefs[product]?.cat === "upgrade" && itemDefs[product].desc,
  ];
  return notes.filter(Boolean).join(" · ");
}

function inputChip({ game, nearby }: Sheet, [item, count]: RecipeLine): string {
  const held = game.kitchen.countNearby(nearby, item);
  const title = escapeMarkup(`${invLabels[item] ?? item}: you have ${formatQty(held)}`);
  return `<span class="cr-input${held < count ? " lack" : ""}" title="${title}">${itemIconMarkup(item)}${count}</span>`;
}

function makeButtons({ game, state, controls }: Sheet, recipe: Recipe): string {
  const button = (label: string, batches: number) =>
    controls.button(
      `make:${recipe.id}:${batches}`,
      label,
      () => game.kitchen.craftRecipe(recipe, batches, state.fuel),
      { primary: batches === 1 },
    );
  return button("Make", 1) + (recipe.once ? "" : button("×5", 5) + button("All", 999));
}
