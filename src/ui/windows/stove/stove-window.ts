// The stove's window: every dish with what it takes, what it fetches and who loves it.

import type { MarketApi } from "../../../api/economy";
import type { GameApi } from "../../../api/game";
import type { ModalWindow } from "../../../api/hud";
import type { Nearby, StoveStation } from "../../../api/kitchen";
import type { SimApi } from "../../../api/sim";
import { cookPlans } from "../../../core/items/cooking";
import { countedItem } from "../../../core/items/counted";
import { tackleKindOf } from "../../../core/items/labels";
import type { Recipe } from "../../../core/items/recipe-table";
import type { RecipeLine } from "../../../core/items/recipes";
import { inputsOf, outputsOf, recipeName, recipes } from "../../../core/items/recipes";
import { itemDefs, prizeCrops } from "../../../core/items/registry";
import { isOneOf } from "../../../core/json";
import { regularDefs } from "../../../core/people/regulars";
import { capitalize, escapeHtml, firstWord, formatCents, formatQty } from "../../../core/text";
import { find, installStyle } from "../../dom";
import { itemIconMarkup } from "../../icons/item-icon";
import type { Controls } from "../controls";
import type { LiveWindowGame } from "../live-window";
import { openLiveWindow } from "../live-window";
import { heading, note, styled } from "../markup";
import stoveStyle from "./stove.css";

type StoveGame = LiveWindowGame & Pick<GameApi, "farm" | "kitchen">;

/** One drawing of the window. */
interface Menu {
  game: StoveGame;
  station: StoveStation;
  nearby: Nearby;
  controls: Controls;
}

const stoveGroups = ["Suppers", "Baking", "From the hunt", "Bait"];

/** How far the list was scrolled when cooking by hand began: the window comes back with the same station record. */
const scrolledTo = new WeakMap<StoveStation, number>();

export function openStoveWindow(game: StoveGame, station: StoveStation): ModalWindow {
  const { home } = station;
  installStyle("stove-style", stoveStyle);
  const { modal, body } = openLiveWindow(game, {
    kind: "kitchen",
    prefix: "kt",
    title: "The stove",
    closeLabel: "Close (Esc)",
    frameClass: "kt-modal",
    subtitle: () => (home ? `${capitalize(home.label ?? "An empty house's")} kitchen` : "Farmhouse kitchen"),
    body(controls) {
      const menu = { game, station, controls, nearby: game.kitchen.nearbyStations(station) };
      return (
        introduction(menu) +
        (home ? "" : guestLine(game.sim)) +
        stoveGroups.map((group) => dishGroup(menu, group)).join("")
      );
    },
  });
  body.scrollTop = scrolledTo.get(station) ?? 0;
  return modal;
}

/** "Rosa and Eli love it · June likes it". */
function dishFans(dish: string): string {
  const fans = (taste: "loves" | "likes", separator: string) => {
    const names = regularDefs.filter((regular) => isOneOf(regular[taste], dish)).map(({ name }) => firstWord(name));
    return names.length > 0 && `${names.join(separator)} ${names.length > 1 ? taste.slice(0, -1) : taste} it`;
  };
  return [fans("loves", " and "), fans("likes", ", ")].filter(Boolean).join(" · ");
}

function introduction({ game, station: { home }, nearby }: Menu): string {
  const stores = home ? `${escapeHtml(home.label ?? "their")} fridge` : "the fridge, the pantry";
  const fish = game.kitchen.availableToCook(nearby, "fish");
  return `<p class="mut kt-intro">Everything comes out of your pack, ${stores} and the chests nearby; fish come out of your cooler (<b>${fish}</b> fit to cook). <b>Cook</b> it yourself and good timing makes it a prize dish, while sloppy timing costs you. <b>Quick</b> cooks it as the ingredients are: prize-quality produce, or a fish still in good shape, makes a prize dish.</p>`;
}

function guestLine({ supper, time, citizens }: SimApi): string {
  const guest = supper?.day === time.day && !supper.served && citizens.find(({ id }) => id === supper.cid);
  if (!guest) return "";
  return `<p class="kt-guest">${escapeHtml(firstWord(guest.name))} is coming for supper at half past six. Cook something, then talk to them at the table to serve it.</p>`;
}

function dishGroup(menu: Menu, group: string): string {
  const rows = recipes.filter(({ at, grp }) => at === "stove" && grp === group).map((recipe) => dishRow(menu, recipe));
  return rows.length > 0 ? `${heading(group)}<div>${rows.join("")}</div>` : "";
}

function dishRow(menu: Menu, recipe: Recipe): string {
  const { farm, kitchen } = menu.game;
  const [[dish]] = outputsOf(recipe);
  const ready = !kitchen.missingInput(menu.nearby, recipe);
  const badge = ready && kitchen.ingredientsArePrize(menu.nearby, recipe) ? ' <span class="kt-prize">prize</span>' : "";
  const held = farm.count(dish) > 0 ? styled("mut", ` · you have ${formatQty(farm.count(dish))}`) : "";
  const notes = [recipe.note, itemDefs[dish]?.cat === "food" && dishFans(dish)].filter(Boolean).join(" · ");
  return `<div class="kt-row${ready ? "" : " kt-lacking"}">
      ${itemIconMarkup(tackleKindOf(dish) && recipe.in.potato ? "potato" : dish)}
      <div><b>${escapeHtml(recipeName(recipe))}</b>${badge}${held}${note(notes)}</div>
      <div class="kt-inputs">${inputsOf(recipe)
        .map((line) => ingredientChip(menu, line))
        .join("")}</div>
      <div class="num">${priceCell(menu.game.sim.market, dish)}</div>
      <div class="kt-buttons">${cookButtons(menu, recipe, !ready)}</div>
    </div>`;
}

function ingredientChip({ game: { kitchen }, nearby }: Menu, [item, count]: RecipeLine): string {
  const available = kitchen.availableToCook(nearby, item);
  const prizeReady = isOneOf(prizeCrops, item) && kitchen.prizeNearby(nearby, item) >= count;
  const mark = available < count ? " lack" : prizeReady ? " prize" : "";
  return `<span class="kt-input${mark}">${itemIconMarkup(item)}${escapeHtml(countedItem(count, item))} ${styled("mut", `(${formatQty(available)})`)}</span>`;
}

function priceCell(market: MarketApi, dish: string): string {
  const entry = market.crafted.find(({ item }) => item === dish);
  if (entry?.buyer) return formatCents(entry.price) + note(entry.buyer);
  return tackleKindOf(dish) ? note("for your tackle box") : "";
}

function cookButtons(menu: Menu, recipe: Recipe, disabled: boolean): string {
  const { game, station, controls } = menu;
  const button = (key: string, label: string, action: () => unknown) =>
    controls.button(`${key}:${recipe.id}`, label, action, { primary: key === "cook", disabled });
  const atOnce = (portions: number) => () => game.kitchen.cookRecipe(recipe, portions, station);
  const single = cookPlans[recipe.id]
    ? button("cook", "Cook", () => cookByHand(menu, recipe)) + button("quick", "Quick", atOnce(1))
    : button("cook", "Cook", atOnce(1));
  return single + button("five", "×5", atOnce(5));
}

function cookByHand({ game, station }: Menu, recipe: Recipe): void {
  const { kitchen } = game;
  if (kitchen.missingInput(kitchen.nearbyStations(station), recipe)) return;
  scrolledTo.set(station, find(document, "#kt-body").scrollTop);
  game.closeUI(true);
  kitchen.startCook(station, recipe);
}
