// The window in which the player trades with the town: at the farm stand, where a truck collects for a share of the
// price, or at the supermarket's produce counter, which pays in full and has fewer tabs.

import type { ModalWindow } from "../../../api/hud";
import type { StandKind } from "../../../api/windows";
import { installStyle } from "../../dom";
import { closeLabelFor, openLiveWindow } from "../live-window";
import { buyTab } from "./buy-tab";
import { contractsTab } from "./contracts-tab";
import { haulingShare } from "./cooler-sales";
import { fairTab } from "./fair-tab";
import { handsTab } from "./hands-tab";
import { herdTab } from "./herd-tab";
import { localShelvesHTML } from "./local-shelves";
import marketStyle from "./market.css";
import { newsList } from "./news-list";
import { sellTab } from "./sell-tab";
import type { Stand, StandGame } from "./stand";
import { tradeReportHTML } from "./trade-report";
import { ValleyTradeBoard } from "./valley-trade";

interface MarketTab {
  id: string;
  label: string;
  farmOnly?: boolean;
  /** Has fields to type in, and so is written whole at every drawing. */
  hasForm?: boolean;
  draw(stand: Stand, board: ValleyTradeBoard): string;
}

const marketTabs: readonly MarketTab[] = [
  { id: "sell", label: "Sell produce", draw: sellTab },
  { id: "shelves", label: "Local Shelves", draw: ({ game }) => localShelvesHTML(game.sim) + tradeReportHTML(game.sim) },
  {
    id: "valley",
    label: "Valley Trade",
    hasForm: true,
    draw: ({ game, controls }, board) => board.markup(controls) + tradeReportHTML(game.sim),
  },
  { id: "buy", label: "Buy supplies", farmOnly: true, draw: buyTab },
  { id: "herd", label: "Livestock", farmOnly: true, draw: herdTab },
  { id: "hands", label: "Farmhands", farmOnly: true, draw: handsTab },
  { id: "fair", label: "Fall fair", draw: ({ game }) => fairTab(game.sim.fair) },
  { id: "contracts", label: "Contracts", draw: contractsTab },
  { id: "news", label: "Notice board", draw: ({ game }) => tradeReportHTML(game.sim, true) + newsList(game.sim.news) },
];

export function openMarket(game: StandGame, firstTab = "sell", place: StandKind = "farm"): ModalWindow {
  installStyle("market-style", marketStyle);
  const atFarm = place === "farm";
  const share = atFarm ? haulingShare : 0;
  const tabs = marketTabs.filter(({ farmOnly }) => atFarm || !farmOnly);
  const tabOf = (wanted: string) => tabs.find(({ id }) => id === wanted) ?? tabs[0];
  let tab = tabOf(firstTab);
  const board = new ValleyTradeBoard(game);

  return openLiveWindow(game, {
    kind: "market",
    prefix: "mk",
    title: atFarm ? "Farm Stand" : "Harvest Market · Produce counter",
    subtitle: () =>
      atFarm
        ? "Harvest Market's truck buys here, minus a 10% hauling fee · supplies from Dazediraz Feed & Seed"
        : `${game.sim.ownerOf("supermarket")?.name ?? "Harvest Market"} pays full price · ${game.sim.time.seasonName}, day ${game.sim.time.day}`,
    closeLabel: closeLabelFor("KeyF"),
    tabs: tabs.map(({ id, label }) => [id, label]),
    tab: () => tab.id,
    onTab(id) {
      tab = tabOf(id);
    },
    body: (controls) => tab.draw({ game, controls, place, share }, board),
    get patched() {
      return !tab.hasForm;
    },
    drawn: (body) => board.bind(body),
  }).modal;
}
