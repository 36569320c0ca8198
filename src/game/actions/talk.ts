// Meeting the townsfolk: opening a conversation, knocking at a door, patting a dog.
import type { Villain } from "../../api/civic";
import type { TalkPartner } from "../../api/windows";
import { inRect } from "../../core/geometry";
import { isIndoors } from "../../core/people/at-home";
import { lastWord } from "../../core/text";
import type { GameContext } from "../state";

export function openTalk(game: GameContext, who: TalkPartner): void {
  game.mouse.buttons = 0;
  game.talkWho = who.kind === "citizen" ? who.id : who.kind === "owner" ? game.townsfolk.ownerId(who.id) : null;
  game.windows.openTalk(who.kind === "citizen" && isVisiting(game, who.id) ? { ...who, inHome: true } : who);
}

export function patDog(game: GameContext, ownerId: number): void {
  const dog = game.townsfolk.walks.petDog(ownerId);
  if (!dog) return;
  const answers = [
    `wags ${dog.he ? "his" : "her"} whole back end.`,
    "leans into your hand.",
    "sniffs your boots and wags.",
    "gives your hand a lick.",
  ];
  game.hud.message(`${dog.name} ${answers[Math.floor(Math.random() * answers.length)]}`);
}

/** False where nothing came of it: a town hall, a lighthouse or a rented cabin has neither a household nor an owner. */
export function knockAt(game: GameContext, { id, type }: { id: string; type: string }): boolean {
  const { sim } = game;
  const villain = type === "mansion" && sim.villains.list.find(({ homeId, gone }) => homeId === id && !gone);
  const owner = sim.firms[id] && sim.ownerOf(id);
  if (type === "home" || type === "apartment") knockAtHome(game, id);
  else if (villain) knockAtMansion(game, villain);
  else if (owner?.present) openTalk(game, { kind: "owner", id });
  else if (owner) game.hud.message(`${owner.name} isn't in right now. Try during opening hours.`);
  else return false;
  return true;
}

function knockAtMansion(game: GameContext, villain: Villain): void {
  const { sim } = game;
  game.audio.play("door");
  const plan = sim.villains.planSegmentAt(villain, sim.time.totalHours);
  if (plan?.k === "stay" && plan.at === villain.homeId) openTalk(game, { kind: "citizen", id: villain.id });
  else game.hud.message(`No one answers. ${villain.key === "halvorsen" ? "Mr. Halvorsen" : "Ms. Vance"} is out.`);
}

function knockAtHome(game: GameContext, homeId: string): void {
  game.audio.play("door");
  const residents = game.sim.citizens.filter(
    (citizen) => citizen.homeId === homeId && citizen.state !== "moved_away" && !citizen.deceased,
  );
  const atHome = residents.filter((citizen) => isIndoors(citizen) && !citizen.route);
  const answering = atHome.find(({ age }) => age >= 18) ?? atHome.at(0);
  if (answering) openTalk(game, { kind: "citizen", id: answering.id });
  else if (residents.length > 0) game.hud.message(`No one answers. The ${lastWord(residents[0].name)}s are out.`);
  else game.hud.message("Nobody lives here.");
}

function isVisiting({ sim, townsfolk, player }: GameContext, citizenId: number): boolean {
  const citizen = sim.citizens.find(({ id }) => id === citizenId);
  const home = citizen && isIndoors(citizen) ? townsfolk.building(citizen.homeId) : null;
  return home !== null && inRect(home, player.pos[0], player.pos[2]);
}
