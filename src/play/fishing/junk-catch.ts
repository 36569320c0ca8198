// Reeling in what is no fish: junk for the pack, somebody's lure, a bottle with its note, or the strongbox.

import type { TrailCatch } from "../../api/fishing-conditions";
import { randomEntry } from "../../core/chance";
import type { JunkCatch, JunkId } from "../../core/fish/junk";
import { junkItemIds, junkKeepLines } from "../../core/fish/junk";
import { baitKeys, tackleDefs } from "../../core/fish/tackle";
import { withArticle } from "../../core/text";
import type { Angler } from "./angler";
import { giveBait } from "./gear";
import { reelIn } from "./line";

export function finishJunk(angler: Angler, junk: JunkCatch | TrailCatch): void {
  const { J, game, spot } = angler;
  if (junk.id === "strongbox") {
    reelIn(angler);
    angler.sfx("splash");
    return game.quests.onStrongbox();
  }
  J.stats.junk++;
  J.junk[junk.id] = (J.junk[junk.id] ?? 0) + 1;
  let text = `You reeled in: ${junk.name.toLowerCase()}.`;
  if ("lure" in junk) {
    const lure = randomEntry(baitKeys.filter((id) => tackleDefs[id].kind === "lure"));
    giveBait(angler, lure, 1);
    text += ` It's ${withArticle(tackleDefs[lure].label.toLowerCase())}, still good.`;
  }
  if (junk.lore) {
    const note = spot && game.quests.bottleNote(spot.type);
    text += note ? ` The note reads: "${note}" (It's in your journal, J.)` : " No note in this one.";
  }
  text += keepJunk(angler, junk.id);
  if (spot) game.sim.fish("junk", { water: spot.type });
  angler.msg(text, junk.lore ? 9 : 4);
  angler.sfx("splash");
  reelIn(angler);
}

/** Puts what is of use into the pack, or else at the player's feet, and answers the rest of the message. */
function keepJunk(angler: Angler, id: JunkId, random = Math.random): string {
  const { farm, drops, player } = angler.game;
  const item = junkItemIds[id];
  if (!item) return "";
  const fits = farm.fits(item) >= 1;
  if (fits) farm.add(item, 1);
  else drops.spawn(item, 1, player.pos[0], player.pos[1] + 0.5, player.pos[2]);
  const where = fits ? "" : " Your pack is full, so it's at your feet.";
  if (id !== "boot" || random() >= 0.1) return ` ${junkKeepLines[id]}${where}`;
  giveBait(angler, "crayfish", 1);
  return ` A crayfish was living in it: +1 crayfish.${where}`;
}
