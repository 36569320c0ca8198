// The row under the topics: presents for a townsperson, supper for a guest, and what a councillor has asked for.

import type { CivicGiftReply } from "../../../api/civic";
import type { CoolerFish } from "../../../api/fishing-journal";
import { formatWeight } from "../../../core/fish/measures";
import { speciesById } from "../../../core/fish/species";
import { countedItem, oneItem } from "../../../core/items/counted";
import { itemDefs } from "../../../core/items/registry";
import { giftAffinity } from "../../../core/people/regulars";
import { escapeHtml, formatQty } from "../../../core/text";
import { logsForANight } from "../../../sim/talk/care/visits";
import type { Controls } from "../controls";
import { itemCells, itemName } from "../market/stand";
import { styled } from "../markup";
import type { TalkGame } from "./conversation";
import { type Conversation, citizenOf, councillorOf } from "./conversation";

const fishOffered = 3;

export function giftRow(talk: Conversation, controls: Controls): string {
  const { who, kind, record } = talk;
  if (kind === "civic") return civicGifts(talk, controls);
  if (kind !== "citizen" || who.kind !== "citizen") return "";
  return record.serve ? supperRow(talk, controls, who.id) : presentsRow(talk, controls, who.id);
}

function supperRow(talk: Conversation, controls: Controls, cid: number): string {
  const dishes = talk.game.kitchen
    .supperFood()
    .map(([item, count, prize]) =>
      controls.button(`serve:${item}`, stackLabel(item, count) + (prize ? " ★" : ""), () => serve(talk, cid, item)),
    );
  return row("Serve supper:", dishes, "Nothing cooked yet. The stove's right there.");
}

function serve(talk: Conversation, cid: number, item: string): void {
  const { sim, hud, kitchen, connections, audio } = talk.game;
  if (!sim.canServeSupper(cid))
    return hud.message("Your guest is no longer waiting at the table. Your food stays with you.");
  const portion = kitchen.takeFood(item);
  if (!portion) return;
  talk.say("you", `Supper's ready. ${itemName(item)}${portion.prize ? ", and the good stuff" : ""}.`);
  const reply = sim.serveSupper(cid, item, { prize: portion.prize });
  talk.say("them", reply?.lines);
  talk.record.serve = false;
  if (reply) connections.note("supper_served", { cid, item });
  audio.play("plate");
}

function presentsRow(talk: Conversation, controls: Controls, cid: number): string {
  const { fishing, sim } = talk.game;
  const citizen = citizenOf(talk);
  const likesFish = citizen !== undefined && giftAffinity(citizen, "fish") > 0;
  const heaviest = likesFish ? fishing.J.cooler.toSorted((a, b) => b.w - a.w).slice(0, fishOffered) : [];
  const fishes = heaviest.map((fish) =>
    fishButton(talk, controls, fish, speciesById.get(fish.species)?.name ?? "Fish", () => sim.gift(cid, "fish", 1)),
  );
  const items = packStacks(talk.game, isFood).map(([item, count]) =>
    controls.button(`give:${item}`, stackLabel(item, count), () => givePresent(talk, cid, item)),
  );
  return row("Give:", [...fishes, ...items], "Bring produce, milk or firewood to give as gifts.");
}

function givePresent(talk: Conversation, cid: number, item: string): void {
  const { farm, sim, connections } = talk.game;
  const wants = citizenOf(talk)?.wants;
  const wished = wants?.item === item ? wants.qty : 1;
  const forTheStove = item === "logs" && awaitsFirewood(talk.game, cid);
  const qty = portionOf(talk.game, item, forTheStove ? Math.max(logsForANight, wished) : wished);
  if (qty < 1) return;
  if (forTheStove && qty < logsForANight && (wants?.item !== item || qty < wished)) {
    return talk.say("them", `Keep them for now, dear. It takes ${logsForANight} logs to heat the stove for a night.`);
  }
  // Before `take`, which drops the marks that the rest of the stack cannot carry.
  const prize = isFood(item) && farm.usePrize(item, qty) > 0;
  farm.take(item, qty);
  talk.say("you", `Here, ${qty > 1 ? countedItem(qty, item) : oneItem(item)} for you.`);
  const reply = sim.gift(cid, item, qty, { prize });
  talk.say("them", reply?.lines);
  if (reply) connections.note("gift", { cid, item, qty });
}

/** The clinic's cold rounds count firewood by the night. */
function awaitsFirewood({ sim: { quests } }: TalkGame, cid: number): boolean {
  const { rounds } = quests;
  return rounds?.kind === "cold" && !rounds.over && rounds.list.some((entry) => entry.cid === cid && !entry.wood);
}

function civicGifts(talk: Conversation, controls: Controls): string {
  const member = councillorOf(talk);
  if (!member) return "";
  const { fishing, sim } = talk.game;
  const { fav } = member;
  const seat = `seat:${member.seat}`;
  const fishName = fav?.label.replace(/^a (?:fat|[\d.]+ lb) /, "") ?? "";
  const fishes = fishing.J.cooler
    .filter(({ species, w }) => species === fav?.fish && w >= (fav.lb ?? 0))
    .map((fish) => {
      const give = () => sim.civicGive(seat, { fish: { species: fish.species, w: fish.w } });
      return fishButton(talk, controls, fish, fishName, give, true);
    });
  const favoured = (item: string) => fav?.item === item || (fav?.items?.includes(item) ?? false);
  const items = packStacks(talk.game, favoured).map(([item, count]) => {
    const wanted = fav && favoured(item) ? Math.max(1, (fav.qty ?? 1) - fav.got) : 1;
    const give = () => giveToCouncillor(talk, seat, item, wanted);
    return controls.button(`give:${item}`, stackLabel(item, count), give, { primary: favoured(item) });
  });
  return row("Give:", [...fishes, ...items], "Bring what they asked for, and give it here.");
}

function giveToCouncillor(talk: Conversation, seat: string, item: string, wanted: number): void {
  const { farm, sim } = talk.game;
  const qty = portionOf(talk.game, item, wanted);
  if (qty < 1) return;
  talk.say("you", `Here, ${qty > 1 ? countedItem(qty, item) : oneItem(item)} for you.`);
  const reply = sim.civicGive(seat, { item, qty });
  talk.say("them", reply.lines);
  if (!reply.refused) farm.take(item, qty);
}

/** The fish leaves the cooler unless it is refused. */
function fishButton(
  talk: Conversation,
  controls: Controls,
  fish: CoolerFish,
  name: string,
  offer: () => CivicGiftReply | null,
  primary = false,
): string {
  const { J } = talk.game.fishing;
  const weight = formatWeight(fish.w);
  const give = () => {
    talk.say("you", `Here. Caught it myself, ${weight}.`);
    const reply = offer();
    talk.say("them", reply?.lines);
    if (reply && !reply.refused) J.cooler = J.cooler.filter((kept) => kept !== fish);
  };
  const key = `fish:${J.cooler.indexOf(fish)}:${J.cooler.length}`;
  return controls.button(key, escapeHtml(`${name} (${weight})`), give, { primary });
}

/** What is wanted, or as much of it as the pack holds. */
function portionOf({ farm }: TalkGame, item: string, wanted: number): number {
  return Math.min(wanted, farm.count(item));
}

/** What the pack holds, in its own order but for the items that come `first`. */
function packStacks({ farm }: TalkGame, first: (item: string) => boolean): [item: string, count: number][] {
  return Object.entries(farm.bag)
    .flatMap(([item, count = 0]): [string, number][] => (count > 0 ? [[item, count]] : []))
    .sort(([a], [b]) => Number(first(b)) - Number(first(a)));
}

function isFood(item: string): boolean {
  return itemDefs[item]?.cat === "food";
}

function stackLabel(item: string, count: number): string {
  return `${itemCells(item).join("")} (${formatQty(count)})`;
}

function row(lead: string, buttons: readonly string[], whenEmpty: string): string {
  return buttons.length > 0 ? styled("mut", lead) + buttons.join("") : styled("mut", whenEmpty);
}
