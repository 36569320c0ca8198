// The Tackle shop tab: the bait for each cast, and all that the bait shop delivers.

import type { FishingJournal } from "../../../api/fishing-journal";
import type { LicenseKind, RodId } from "../../../core/fish/gear";
import { coolerKinds, coolers, licensePrices, rodKeys, rods } from "../../../core/fish/gear";
import type { TackleId } from "../../../core/fish/tackle";
import { baitKeys, packPrice, tackleDefs } from "../../../core/fish/tackle";
import type { WinterGearId } from "../../../core/fish/winter-gear";
import { winterGear, winterGearOrder } from "../../../core/fish/winter-gear";
import { keyForCode, keyLabel } from "../../../core/keys";
import { formatDollars, formatQty } from "../../../core/text";
import { bold, heading, note, paragraph, styled } from "../markup";
import type { JournalButton, JournalGame } from "./journal-page";
import { journalRow, yours } from "./journal-page";

/**
 * Builds the shop as one string of markup, section by section, from the live state of the journal,
 * the town's fishery and the winter gear. Each row picks between a button and a plain mark,
 * depending on what the player owns, holds or has chosen. The buttons carry only an action and a
 * key, so nothing is bought or changed here. The words "T switches" and "Y switches" in the text
 * below are a pattern that withPlayersKeys looks for, so rewording them would leave the usual
 * letters on show.
 */
const shopNote =
  "The bait shop at the harbor in Dazediraz Shores, by phone (they deliver to the farm). Every launched cast uses one natural bait, including casts with a lure, fly or chum. Lures and flies are reusable unless lost. T switches tackle and Y switches rods after you reel in.";
/**
 * Ends in a colon and a space because castBaitSection appends the label of the current bait and a
 * full stop.
 */
const castBaitNote =
  "With bait tackle, the selected bait is used. With a lure, fly or chum, choose the additional bait below; worms are the default, and another stocked bait is used if your choice runs out. Bait is attached automatically and spent once when you launch, not again when a fish bites. Current cast bait: ";
const noBaitNote = "No natural bait left. Buy some below or find bait around the valley before casting.";
const lineOutNote = "Your line is out. You can buy supplies now; reel in before changing tackle, rods or cast bait.";

/**
 * The order here is the order of the rows. The first of each pair is the key into the fishery's
 * licenses and the price table.
 */
const licenseNames: readonly (readonly [LicenseKind, string])[] = [
  ["fresh", "Freshwater"],
  ["salt", "Saltwater"],
];
/**
 * Keyed by the `retrieve` value of a piece of tackle; tackle without one gets no such words in its
 * row.
 */
const retrieveWords = {
  steady: "steady retrieve",
  stopgo: "reel and pause",
  twitch: "twitch it",
  drift: "let it drift",
};

/**
 * Bait that is not sold and not in stock moves from the main list to the closing section, which
 * has no buttons. As soon as one is held, it returns to the main list. The closing heading and its
 * text appear only when that section has something in it.
 */
export function journalTackleTab(game: JournalGame, button: JournalButton): string {
  const { fishing } = game;
  const toFind = baitKeys.filter((id) => tackleDefs[id].shop === false && fishing.stock(id) === 0);
  return [
    paragraph(withPlayersKeys(shopNote), "desc"),
    heading("Natural bait for each cast"),
    castBaitSection(game, button),
    heading("Licenses"),
    ...licenseNames.map(([kind, name]) => licenseRow(game, kind, name, button)),
    heading("Rods"),
    ...rodKeys.map((id) => rodRow(fishing.J, id, button)),
    heading("Bait, lures and flies"),
    ...baitKeys.filter((id) => !toFind.includes(id)).map((id) => tackleRow(game, id, button)),
    heading("Coolers"),
    coolerSection(fishing.J, button),
    heading("Winter gear"),
    ...winterGearOrder.map((id) => winterRow(game, id, button)),
    toFind.length > 0 ? heading("Bait you can find") : "",
    toFind.length > 0 ? paragraph("The shop doesn't sell these. Look for them around the valley.", "desc") : "",
    ...toFind.map((id) => journalRow(described(tackleDefs[id]))),
  ].join("");
}

/**
 * The lookahead limits the change to a lone T or Y right before " switches", leaving other
 * capitals alone. The letter becomes a code such as "KeyT", which is then looked up as the job's
 * present key, so a player who has moved that job reads the new key's label.
 */
function withPlayersKeys(text: string): string {
  return text.replace(/\b[TY](?= switches)/g, (letter) => keyLabel(keyForCode(`Key${letter}`)));
}

/** A ware's name, its facts beside it, and its description below. */
function described({ label, desc = "" }: { label: string; desc?: string }, facts = ""): string {
  return bold(label) + styled("mut", facts) + note(desc);
}

/**
 * Lists only bait in stock, and leaves out the descriptions that the main list carries. With no
 * rows the joined text is empty, which brings in the "no bait" note instead. While the line is out
 * the choice is shown but its buttons are disabled, and a note tells why.
 */
function castBaitSection({ fishing }: JournalGame, button: JournalButton): string {
  const baits = baitKeys.filter((id) => tackleDefs[id].kind === "bait" && fishing.stock(id) > 0);
  const rows = baits.map((id) => {
    const chosen = id === fishing.J.castBait;
    return journalRow(
      described({ label: tackleDefs[id].label }, ` ×${fishing.stock(id)}`),
      button("Use with lures / flies", "castbait", id, { primary: chosen, disabled: !fishing.canChangeTackle }),
    );
  });
  return [
    paragraph(`${castBaitNote}${fishing.castBaitLabel()}.`, "desc"),
    rows.join("") || paragraph(noBaitNote, "down"),
    fishing.canChangeTackle ? "" : paragraph(lineOutNote, "you"),
  ].join("");
}

/**
 * A license is stored as the year it is good for, so it lapses by itself when the year turns. One
 * that holds 3 shows as "Licensed" in year 3, and in year 4 the Buy button is back.
 */
function licenseRow({ sim }: JournalGame, kind: LicenseKind, name: string, button: JournalButton): string {
  const { year, license } = sim.fishery;
  return journalRow(
    described({ label: `${name} license`, desc: `year ${year} · fees go to the town and pay for trout stocking` }),
    license[kind] === year ? yours("Licensed") : button(`Buy ($${licensePrices[kind]})`, "license", kind),
  );
}

/**
 * A rod goes through three states: not owned offers a purchase, owned offers "Use", and the one in
 * hand has a mark in place of a button.
 */
function rodRow(journal: FishingJournal, id: RodId, button: JournalButton): string {
  const rod = rods[id];
  const main = described(
    rod,
    ` · cast ${rod.reach} m · power ${rod.power} · ${rod.flies ? "flies only" : "bait & lures"}`,
  );
  if (!journal.rods[id]) return journalRow(main, button(`Buy ($${rod.cost})`, "rod", id));
  return journalRow(main, id === journal.rod ? yours("In hand") : button("Use", "userod", id));
}

/**
 * Only an explicit `shop: false` means found, not sold; tackle that leaves it out gets a Buy
 * button. The pack size is named when it is above one, so a pack of 10 reads "Buy 10" and a single
 * item just "Buy". The selected tackle has its count marked as the player's own, and "Use" needs
 * at least one in stock. Dough can also be made from wheat, so its row has a second way to get it.
 */
function tackleRow({ fishing, farm }: JournalGame, id: TackleId, button: JournalButton): string {
  const tackle = tackleDefs[id];
  const { kind, retrieve, fresh, salt } = tackle;
  const waters = fresh && salt ? "fresh & salt" : salt ? "salt water" : "fresh water";
  const held = fishing.stock(id);
  const buy =
    tackle.shop === false
      ? styled("mut", "found, not sold")
      : button(`Buy ${tackle.pack > 1 ? `${tackle.pack} ` : ""}(${formatDollars(packPrice(tackle) ?? 0)})`, "buy", id);
  return journalRow(
    described(tackle, ` · ${kind}${retrieve ? `, ${retrieveWords[retrieve]}` : ""} · ${waters}`),
    id === fishing.J.sel ? yours(`×${held}`) : styled("mut", `×${held}`),
    held > 0 ? button("Use", "sel", id) : "",
    id === "dough" ? button(`Make from 1 wheat (you have ${formatQty(farm.bag.wheat ?? 0)})`, "dough") : "",
    buy,
  );
}

/**
 * A journal without a cooler kind counts as owning "std". Kinds without a cost are not for sale,
 * and the empty array makes flatMap drop them. The owned one is found by comparing objects, which
 * works because both come from the same table. Smaller coolers can't be bought; the others cost
 * their price less the old one's trade value, so 400 with 100 in trade is offered at $300.
 */
function coolerSection(journal: FishingJournal, button: JournalButton): string {
  const owned = coolers[journal.coolerKind ?? "std"];
  const rows = coolerKinds.flatMap((kind) => {
    const cooler = coolers[kind];
    if (cooler.cost === undefined) return [];
    const main = described(cooler, ` · ${cooler.cap} fish · $${cooler.cost}`);
    if (cooler === owned) return journalRow(main, yours("Yours"));
    if (cooler.cap < owned.cap) return journalRow(main, styled("mut", "smaller than yours"));
    return journalRow(main, button(`Buy ($${cooler.cost - owned.trade} with yours traded in)`, "cooler", kind));
  });
  const offer = `You have: ${owned.label.toLowerCase()}, ${owned.cap} fish. They take your old one in trade ($${owned.trade}).`;
  return paragraph(offer, "desc") + rows.join("");
}

/**
 * The shanty is the one piece with something to do after buying: its button switches between
 * setting it up and having it towed home, following `placed`.
 */
function winterRow({ winter }: JournalGame, id: WinterGearId, button: JournalButton): string {
  const main = described(winterGear[id]);
  if (!winter.gear[id]) return journalRow(main, button(`Buy ($${winterGear[id].cost})`, "gear", id));
  if (id !== "shanty") return journalRow(main, yours("Yours"));
  return winter.shanty.placed
    ? journalRow(main, yours("on the ice"), button("Have it towed home", "shantyhome"))
    : journalRow(main, button("Set it up here", "shantyup"));
}
