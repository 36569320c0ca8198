// Meeting the townsfolk: opening a conversation, knocking at a door, patting a dog.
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

export function knockAt(game: GameContext, { id, type }: { id: string; type: string }): void {
  const { sim, hud } = game;
  if (type === "home" || type === "apartment") return knockAtHome(game, id);

  const villain = type === "mansion" && sim.villains.list.find(({ homeId, gone }) => homeId === id && !gone);
  if (villain) {
    game.audio.play("door");
    const plan = sim.villains.planSegmentAt(villain, sim.time.totalHours);
    if (plan?.k === "stay" && plan.at === id) return openTalk(game, { kind: "citizen", id: villain.id });
    return hud.message(`No one answers. ${villain.key === "halvorsen" ? "Mr. Halvorsen" : "Ms. Vance"} is out.`);
  }

  const owner = sim.firms[id] && sim.ownerOf(id);
  if (owner?.present) openTalk(game, { kind: "owner", id });
  else if (owner) hud.message(`${owner.name} isn't in right now. Try during opening hours.`);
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
