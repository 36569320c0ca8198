// Whether the player may use another household's kitchen. Friends say yes; anybody else who is at home and awake
// throws the player out, and the second time in a week the police come.

import type { VillainKey } from "../../../api/civic";
import type { Appliance, Household, Householder } from "../../../api/kitchen";
import { pickWrapped } from "../../../core/math";
import { isBedtime } from "../../../core/people/at-home";
import { capitalize, firstWord } from "../../../core/text";
import { hourOfDay } from "../../../core/time";
import { isCitizen, isGrownUp } from "./household";
import type { LardersGame } from "./larders-game";

const friendRelation = 0.55;
const strangerRelation = 0.3;
const rememberedDays = 7;
const fines = { ordinary: 60, villain: 150 };

const welcomes: Record<Appliance, string[]> = {
  stove: ["Go ahead, use the stove. Just clean the pan.", "Cooking for us? I won't say no.", "Make yourself at home."],
  fridge: ["Help yourself. There's plenty.", "Go on, take what you want.", "Make yourself at home."],
};

const outcries: Record<VillainKey | "child" | Appliance, string[]> = {
  halvorsen: ["Get out of my house before I have you thrown out.", "Do you know whose kitchen this is? Out."],
  vance: ["There are cameras in every room. Leave. Now.", "I don't remember inviting you. Out."],
  child: ["Hey! That's ours! I'm telling!", "Mom! Dad! Somebody's in the kitchen!"],
  stove: ["What do you think you're doing at my stove? Get out!", "Hey! This isn't your kitchen. Out!"],
  fridge: [
    "Hey! That's our food! Get out of my house!",
    "What do you think you're doing in my fridge? Out!",
    "Out. Now. Before I call the police.",
  ],
};

/** `greeted` holds the day on which each household last made the player welcome. */
export function enterKitchen(
  game: LardersGame,
  home: Household,
  appliance: Appliance,
  greeted: Map<string, number>,
): boolean {
  const { day } = game.sim.time;
  const witness = watcher(game, home);
  if (!witness) return true;
  if (!home.adults.some((adult) => isFriend(game, adult))) {
    caught(game, home, witness, appliance);
    return false;
  }
  if (isGrownUp(witness) && greeted.get(home.key) !== day) {
    greeted.set(home.key, day);
    game.hud.message(spoken(witness, welcomes[appliance], day), 4);
  }
  return true;
}

function isFriend({ sim }: LardersGame, person: Householder): boolean {
  if ((person.relation ?? strangerRelation) >= friendRelation) return true;
  if (!isCitizen(person)) return false;
  return person.rom?.stage === "dating" || person.rom?.stage === "partner" || sim.family.married === person.id;
}

function watcher({ sim, townsfolk }: LardersGame, home: Household): Householder | undefined {
  return home.people.find((person) => {
    const figure = isCitizen(person) ? person : townsfolk.vprox.get(person.id);
    return figure?.state === "home" && figure.locationId === home.id && !isBedtime(person, hourOfDay(sim.time));
  });
}

function caught(game: LardersGame, home: Household, witness: Householder, appliance: Appliance): void {
  const { sim, hud, farm } = game;
  const { day } = sim.time;
  const voice = isCitizen(witness) ? (isGrownUp(witness) ? appliance : "child") : witness.key;
  const outcry = spoken(witness, outcries[voice], day);
  if (hud.isModalOpen()) game.closeUI(true);
  game.audio.play("deny");
  const otherIds = home.adults.filter((adult) => adult !== witness).map((adult) => adult.id);
  sim.caughtTrespassing(witness.id, otherIds);
  sim.gossip("trespass", { name: home.name ?? "the neighbours", label: home.label ?? "the neighbours'" });

  farm.larder.caught = [...farm.larder.caught.filter((earlier) => day - earlier < rememberedDays), day];
  if (farm.larder.caught.length < 2) {
    hud.message(outcry, 5);
    return;
  }
  const fine = home.villain ? fines.villain : fines.ordinary;
  sim.fineTrespasser(fine);
  const callers = capitalize(home.name ?? "They");
  hud.message(`${outcry} ${callers} called the police: a deputy wrote you up for trespassing, $${fine}.`, 7);
}

function spoken(person: Householder, lines: readonly string[], day: number): string {
  return `${firstWord(person.name)}: "${pickWrapped(lines, day + person.id)}"`;
}
