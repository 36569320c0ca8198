// Gathers for the map every place to which a tracker wants the player to go.

import type { CivicView } from "../../api/civic";
import type { GameApi } from "../../api/game";
import type { FirstDayApi, MapPin } from "../../api/quests";
import type { SimApi } from "../../api/sim";
import type { KnownStory } from "../../api/talk";
import { namedWaterByType } from "../../core/fish/named-waters";
import type { Point } from "../../core/geometry";
import { rectCentre } from "../../core/geometry";
import { remapKeyHints } from "../../core/keys";
import { firstWord } from "../../core/text";
import { beachArea, farmLayout, farmPond } from "../../core/valley/layout";
import { livingRegular } from "./evidence";
import { comingMeetings } from "./meetings";
import { cellCentre, placePoint } from "./spots";
import type { BottleTrail } from "./stories/bottle-trail";
import {
  comingTurtleNight,
  comingWedding,
  roundsTitles,
  runningRounds,
  stillNeedingCare,
  storiesIn,
  turtleNightSince,
} from "./stories/under-way";

/**
 * storyPin takes this whole type but reads only the sim and the people drawn, so a caller needs
 * every field even for a single story.
 */
export type PinsGame = Pick<GameApi, "sim" | "peopleDrawn" | "firstDay" | "starter" | "onboarding" | "connections">;

export function questPins(game: PinsGame, trail: BottleTrail): MapPin[] {
  const { sim, firstDay } = game;
  // The guide's pin heads the list, so it stays first whenever the guide has one. Dr. Fischer's
  // pin is held back while the first-day guide is active.
  const pins = [
    guidePin(firstDay),
    game.starter.pin(),
    game.onboarding.pin(),
    game.connections.pin(),
    ...storiesIn(sim.quests, "on").map((story) => storyPin(game, story)),
    ...roundsPins(sim),
    turtlePin(sim),
    trailPin(trail),
    firstDay.active ? null : campaignPin(sim.civic),
    weddingPin(sim),
    ...comingMeetings(sim).map(({ title, note, x, z }) => ({ x, z, name: title, note })),
  ];
  // Helpers answer null for a matter without a place, and all of those are dropped here. The
  // finite check also drops a pin whose coordinate came out as NaN.
  return pins.filter((pin): pin is MapPin => pin !== null && Number.isFinite(pin.x) && Number.isFinite(pin.z));
}

/**
 * Takes the result of a place lookup unchecked: no point means no pin, so callers need no test of
 * their own.
 */
function pinOn(point: { x: number; z: number } | null | undefined, name: string, note: string): MapPin | null {
  return point ? { x: point.x, z: point.z, name, note } : null;
}

/** So many metres out from the farmhouse door. */
function frontYard(metres: number): { x: number; z: number } {
  // The half added to x moves the pin from the cell's edge to its middle, and a greater z lies
  // farther from the door. A door at x 10, z 20 gives 10.5, 26 for the wedding's six metres.
  const [x, z] = farmLayout.houseDoor;
  return { x: x + 0.5, z: z + metres };
}

/** What the card of urgent matters calls for. */
export function urgentPin(sim: SimApi): MapPin | null {
  // The order is the ranking: rounds, then turtle night, then wedding. An empty rounds list gives
  // undefined and a home without a point gives null, and both fall through to the next matter.
  return roundsPins(sim).at(0) ?? (turtleNightSince(sim, 19) ? turtlePin(sim) : null) ?? weddingPin(sim);
}

export function guidePin(guide: FirstDayApi): MapPin | null {
  // Only a version 2 guide brings its own pin. Any other version is placed by step name from the
  // table in wheatPin.
  return guide.version === 2 ? guide.pin() : wheatPin(guide);
}

function wheatPin(guide: FirstDayApi): MapPin | null {
  const field = rectCentre(farmLayout.starterField);
  // A step that is not listed here looks up undefined and so gets no pin, which is why the value
  // type allows it.
  const cells: Record<string, Point | undefined> = {
    meet: farmLayout.houseDoor,
    water: field,
    milk: rectCentre(farmLayout.pasture),
    sell: farmLayout.stand,
    cast: [farmPond.cx, farmPond.cz],
    harvest: field,
  };
  const cell = cells[guide.cur.id];
  return pinOn(cell && cellCentre(cell), "The first morning", remapKeyHints(guide.goal()));
}

export function storyPin({ sim, peopleDrawn }: PinsGame, story: KnownStory): MapPin | null {
  const { key, title, name, goal, ready } = story;
  // A catch story points to its water only until the fish is landed. Once ready it falls through
  // to the person who must be told.
  if (story.kind === "catch" && !ready) return pinOn(namedWaterByType(story.need.water), title, goal);
  const regular = livingRegular(sim, key);
  if (!regular) return null;
  // Entries marked as a dog are passed over even when the id matches, so the pin lands on the
  // person. Someone not drawn at the moment is sought at the current location, then at home.
  const drawn = peopleDrawn.find(({ id, dog }) => id === regular.id && !dog);
  const point = drawn ?? placePoint(regular.locationId) ?? placePoint(regular.homeId);
  return pinOn(point, title, ready ? `Go and tell ${firstWord(name)}.` : goal);
}

function turtlePin(sim: SimApi): MapPin | null {
  const [x] = rectCentre(beachArea);
  const note = "Egg poachers on the beach after dark.";
  return comingTurtleNight(sim) && { x, z: beachArea.z0 + 8, name: "Turtle watch", note };
}

function roundsPins(sim: SimApi): (MapPin | null)[] {
  const rounds = runningRounds(sim.quests);
  if (!rounds) return [];
  // One entry for each person still in need. A home without a point leaves a null in the list, so
  // callers must cope with nulls.
  return stillNeedingCare(rounds).map(({ home, name }) =>
    pinOn(placePoint(home), `${roundsTitles[rounds.kind]}: ${name}`, "Look in on them."),
  );
}

function trailPin(trail: BottleTrail): MapPin | null {
  const { found, next } = trail;
  // A marked strongbox outranks any bottle. Before that, the next bottle is shown only after a
  // first one has been found, so the map does not give the trail away.
  if (trail.isMarked) return pinOn(trail.spot(), "Ray Quist's strongbox", "Cast beside Mabel's red float.");
  if (!next || found.length === 0) return null;
  return pinOn(namedWaterByType(next.water), "Ray Quist's next bottle", `Somewhere in ${next.where}.`);
}

/** After a lost vote there is nothing to do at the town hall for weeks. */
export function isResting({ stage }: CivicView): boolean {
  return stage === "regroup";
}

export function campaignPin(civic: CivicView): MapPin | null {
  const { goal, stage } = civic;
  if (!goal || isResting(civic)) return null;
  // During the visit stage the pin stands two metres in front of the farmhouse door, and in the
  // other stages at the town hall.
  return pinOn(stage === "visit" ? frontYard(2) : placePoint("townhall"), "Dr. Fischer", remapKeyHints(goal));
}

function weddingPin(sim: SimApi): MapPin | null {
  const day = comingWedding(sim)?.day;
  // Compared with undefined rather than tested for truth, so that a day numbered 0 would still
  // count as a wedding.
  if (day === undefined) return null;
  const note = day === sim.time.day ? "Today at three, in the front yard." : `Day ${day}, three in the afternoon.`;
  return pinOn(frontYard(6), "Your wedding", note);
}
