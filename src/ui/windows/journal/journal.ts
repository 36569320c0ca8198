// The journal: quests, fish, records, tournaments, the tackle shop and the cooler. Every button names an action and a
// key; the action is done, and the tab is drawn again from the live state.

import type { JournalTab } from "../../../api/fishing";
import type { GameApi } from "../../../api/game";
import { coolerCapacity } from "../../../core/fish/gear";
import { fishSpecies } from "../../../core/fish/species";
import { escapeHtml, formatMoney } from "../../../core/text";
import { find, installStyle } from "../../dom";
import type { Controls } from "../controls";
import { closeLabelFor, openLiveWindow } from "../live-window";
import { journalCoolerTab } from "./cooler-tab";
import { journalFishTab, speciesCaught } from "./fish-tab";
import journalStyles from "./journal.css";
import { journalAction } from "./journal-actions";
import type { JournalButton, JournalGame } from "./journal-page";
import questsTabStyles from "./quests-tab.css";
import { journalRecordsTab } from "./records-tab";
import { journalTackleTab } from "./tackle-tab";
import { journalTournamentsTab } from "./tournaments-tab";

type JournalWindowGame = JournalGame & Pick<GameApi, "closeUI" | "quests" | "onboarding" | "connections">;

/** Milliseconds of each frame that go to building the fish for the pictures. */
const modelBudgetMs = 8;

const tabBodies: Readonly<Record<JournalTab, (game: JournalWindowGame, button: JournalButton) => string>> = {
  quests: (game) => game.quests.journalHTML(),
  journal: journalFishTab,
  records: journalRecordsTab,
  tourn: journalTournamentsTab,
  tackle: journalTackleTab,
  cooler: journalCoolerTab,
};

export function openFishingJournal(game: JournalWindowGame, tab = game.fishing.lastTab): void {
  const { fishing } = game;
  const coolerTitle = () => `Cooler (${fishing.J.cooler.length}/${coolerCapacity(fishing.J)})`;
  installStyle("journal-style", journalStyles);
  installStyle("onboard-style", questsTabStyles);
  fishing.lastTab = tab;
  const { modal } = openLiveWindow<JournalTab>(game, {
    kind: "journal",
    prefix: "fkj",
    frameClass: "fkj wide",
    title: "Journal",
    closeLabel: closeLabelFor("KeyJ"),
    subtitle: () =>
      `${speciesCaught(fishing.J)} of ${fishSpecies.length} species · ${fishing.J.stats.caught} fish caught`,
    // biome-ignore format: table
    tabs: [
      ["quests", "Quests"], ["journal", "Fish"], ["records", "Records"], ["tourn", "Tournaments"],
      ["tackle", "Tackle shop"], ["cooler", coolerTitle()],
    ],
    tab: () => fishing.lastTab,
    onTab(chosen) {
      fishing.lastTab = chosen;
    },
    body: (controls) => tabBodies[fishing.lastTab](game, buttonMaker(game, controls)),
    drawn(body) {
      const frame = body.parentElement ?? body;
      find(frame, '[data-tab="cooler"]').textContent = coolerTitle();
      find(frame, "#fkj-money").textContent = formatMoney(game.sim.player.money);
      if (fishing.lastTab !== "quests") return;
      const redraw = () => game.hud.marketRender?.();
      game.onboarding.bindJournal(body, redraw);
      game.connections.bindJournal(body, redraw);
    },
  });
  buildFishWhileOpen(game, modal);
}

function buttonMaker(game: JournalGame, controls: Controls): JournalButton {
  return (label, action, key = "", look = {}) => {
    // A fish that moves up into a row has buttons of its own: a double click never throws away two.
    const fish = /^\d+$/.test(key) ? game.fishing.J.cooler.at(Number(key)) : undefined;
    const name = `${action}:${key}${fish ? `:${fish.species}:${fish.w}` : ""}`;
    return controls.button(name, escapeHtml(label), () => journalAction(game, action, key), look);
  };
}

/** No frame of the game runs under a window, so nothing else would. */
function buildFishWhileOpen(game: JournalGame, modal: HTMLElement): void {
  requestAnimationFrame(() => {
    if (!modal.isConnected) return;
    game.fishModels.update(modelBudgetMs);
    buildFishWhileOpen(game, modal);
  });
}
