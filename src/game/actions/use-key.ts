// The use key on foot: whatever is under the crosshair, else something to forage, else the nearest front door.
import type { RayHit } from "../../api/player";
import { places } from "../../worldgen/places/places";
import { target } from "../player/aim";
import type { GameContext } from "../state";
import { doorHint } from "./hands";
import { rentBed, useHomeFixture } from "./home";
import { trySleep } from "./rest";
import { knockAt, patDog } from "./talk";
import { standWhere } from "./trade";

const knockingMetres = 3.6;

export function interactNear(game: GameContext): void {
  const aimed = target(game);
  if (aimed.kind === "talk") return game.openTalk(aimed.who);
  if (aimed.kind === "dog") return patDog(game, aimed.ownerId);
  if (aimed.kind === "block" && aimed.block && useBlock(game, aimed.block)) return;
  if (game.forage.interact()) return;

  const [x, , z] = game.player.pos;
  const distance = ({ door }: { door: readonly number[] }) => Math.hypot(door[0] + 0.5 - x, door[1] + 0.5 - z);
  const nearest = places(game)
    .filter((place) => place.type !== "farmhouse" && place.type !== "barn" && distance(place) < knockingMetres)
    .sort((a, b) => distance(a) - distance(b))
    .at(0);
  if (nearest && knockAt(game, nearest)) return;
  // The key card names this key for doors, so where nobody is to be met it must not stay silent.
  if (aimed.kind === "door") game.hud.message(doorHint);
}

function useBlock(game: GameContext, hit: RayHit): boolean {
  if (hit.block.name === "stand") game.openMarket("sell", standWhere(hit));
  else if (hit.block.name === "bed" && game.farm.isMine(hit.x, hit.z)) trySleep(game);
  else return useHomeFixture(game, hit) || rentBed(game, hit);
  return true;
}
