// The Cooler tab: the kept fish, and what can be done with each where the player stands.

import type { CoolerFish } from "../../../api/fishing-journal";
import { catchName, formatLength } from "../../../core/fish/catch-words";
import { healthWord } from "../../../core/fish/habitat";
import { formatWeight } from "../../../core/fish/measures";
import { speciesById } from "../../../core/fish/species";
import { waterLabels } from "../../../core/fish/waters";
import { isSellable } from "../market/cooler-sales";
import { fishBuyerHere } from "../market/fish-buyers";
import { bold, choices, paragraph, styled } from "../markup";
import type { JournalButton, JournalGame } from "./journal-page";
import { fishIconTag, journalRow, yours } from "./journal-page";

/**
 * One row is drawn for each kept fish, with buttons that depend on whether a buyer is here and
 * whether that fish can be sold. A button's key is the fish's place in the cooler at the time of
 * drawing, and the journal's actions find the fish by that place. Once a fish has been taken out,
 * the later keys are off by one until the tab is drawn again.
 */
const whereToSell =
  "Sell fish at the Harvest Market or the Copper Kettle (the Kettle pays more and puts it on the menu). Fish keep best eaten fresh.";

export function journalCoolerTab(game: JournalGame, button: JournalButton): string {
  const { cooler } = game.fishing.J;
  const buyer = fishBuyerHere(game);
  const where = paragraph(buyer ? `You're at ${buyer.name}, which ${buyer.note}.` : whereToSell, "desc");
  if (cooler.length === 0) return where + paragraph("Your cooler is empty.");
  const rows = cooler.map((fish, index) => coolerRow(game, fish, String(index), buyer !== null, button));
  return where + (buyer ? choices([button("Sell everything", "sell", "", { primary: true })]) : "") + rows.join("");
}

function coolerRow(game: JournalGame, fish: CoolerFish, key: string, atBuyer: boolean, button: JournalButton): string {
  const species = speciesById.get(fish.species);
  // A fish of an unknown species gets no row, but the keys were numbered before this test, so the
  // other rows still point at the right fish.
  if (!species) return "";
  const { variant } = fish;
  const sellable = isSellable(game, fish);
  const facts = ` · ${formatWeight(fish.w)}, ${formatLength(fish.len)} · ${healthWord(fish.h)} · ${waterLabels[fish.water]} · day ${fish.day}`;
  const main = [
    fishIconTag(game, species, { width: 48, variant }),
    bold(catchName(species, variant)),
    styled("mut", facts),
    variant ? ` · ${yours("collectors pay 4×")}` : "",
    sellable ? "" : ` · ${styled("down", fish.unsafe ? "mercury, not food" : "can't be sold")}`,
  ];
  // Selling needs both a buyer here and a fish that can be sold. Fertilizer is offered only for
  // one that can't, wherever the player stands; bait and tossing are open to both.
  return journalRow(
    main.join(""),
    atBuyer && sellable ? button("Sell", "sellone", key) : "",
    button(species.id === "squid" ? "Cut strips" : "Cut bait", "cut", key),
    sellable ? "" : button("Fertilizer", "fert", key),
    button("Toss", "toss", key),
  );
}
