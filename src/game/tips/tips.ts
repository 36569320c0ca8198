// The lines under the crosshair that say what a target is and what the buttons would do. They are markup.

import type { Cow } from "../../api/farm";
import type { TalkPartner } from "../../api/windows";
import { genderOfName } from "../../core/first-names";
import { escapeHtml, firstWord } from "../../core/text";
import type { Door } from "../../core/world/door-leaves";
import { isCalf } from "../../play/farm/cow-walk";
import type { Target } from "../player/aim";
import type { GameContext } from "../state";
import { describeBlock } from "./block-tips";

export function describeTarget(game: GameContext, aimed: Target): string {
  switch (aimed.kind) {
    case "door":
      return describeDoor(game, aimed.door);
    case "cow":
      return describeCow(aimed.cow, game.hotbar[game.slot] === "feed");
    case "dog":
      return describeDog(game, aimed.ownerId);
    case "talk": {
      const introduction = introduce(game, aimed.who);
      return introduction && `${introduction}<br>RMB: talk`;
    }
    case "block":
      return aimed.block ? describeBlock(game, aimed.block) : "";
  }
}

function describeDoor({ world }: GameContext, { cx, y, cz, ox, oz, target }: Door): string {
  const outside = [-1, 1].some((side) => !world.insideAt(Math.floor(cx + side * ox), y, Math.floor(cz + side * oz)));
  return `<b>${outside ? "Entrance door" : "Door"}</b><br><kbd>RMB</kbd>: ${target ? "Close" : "Open"}`;
}

function describeCow(cow: Cow, holdingFeed: boolean): string {
  const fed = `${isCalf(cow) ? "Calf · " : ""}Fed ${Math.round(cow.hunger * 100)}%`;
  const milk = cow.milkReady ? "ready to milk (RMB)" : "no milk yet";
  return `<b>${escapeHtml(cow.name)}</b><br>${fed} · ${milk}${holdingFeed ? "<br>RMB: feed" : ""}`;
}

function describeDog({ sim, townsfolk }: GameContext, ownerId: number): string {
  const owner = sim.citizens.find((citizen) => citizen.id === ownerId);
  const dog = owner && townsfolk.walks.dogLook(ownerId);
  if (!owner || !dog) return "";
  const whose = escapeHtml(`${firstWord(owner.name)}'s ${dog.label}`);
  return `<b>${escapeHtml(dog.name)}</b>, ${whose}<br>RMB: give ${dog.he ? "him" : "her"} a pat`;
}

function introduce(game: GameContext, who: TalkPartner): string {
  if (who.kind === "civic") return `<b>${escapeHtml(game.civic.nameOf(who.id))}</b>`;
  if (who.kind === "citizen") return introduceCitizen(game, who.id);
  const owner = game.sim.ownerOf(who.id);
  if (!owner) return "";
  const asCitizen = typeof owner.cid === "number" && introduceCitizen(game, owner.cid);
  return asCitizen || `<b>${escapeHtml(owner.name)}</b>, ${escapeHtml(owner.title)}`;
}

function introduceCitizen({ sim }: GameContext, id: number): string {
  const name = sim.citizens.find((citizen) => citizen.id === id)?.name;
  const citizen = sim.whoIs(id, name ? genderOfName(name) : null);
  return citizen ? `<b>${escapeHtml(citizen.name)}</b>, ${escapeHtml(citizen.line)}.` : "";
}
