// What the map marks, and the list beside it.

import type { GameApi } from "../../../api/game";
import { namedWaters } from "../../../core/fish/named-waters";
import { planeLength } from "../../../core/geometry";
import { escapeHtml } from "../../../core/text";
import { fixedBuildings } from "../../../core/valley/buildings";
import { farmLayout } from "../../../core/valley/layout";
import { lotDefs } from "../../../core/valley/lots";
import { heading, note, paragraph, styled } from "../markup";

export type MarkersGame = Pick<
  GameApi,
  "sim" | "player" | "truck" | "boat" | "ride" | "driving" | "anchored" | "quests" | "compassMarks"
>;
export type MarkerKind = "you" | "home" | "truck" | "boat" | "water" | "quest" | "place";

export interface MapMarker {
  kind: MarkerKind;
  x: number;
  z: number;
  /** Plain texts. */
  name: string;
  note?: string;
  icon?: string;
}

// biome-ignore format: table
const placeIcons = new Map(Object.entries({
  baittackle: "🎣", fishmarket: "🐟", harbormaster: "⚓", seafood: "🦞", hotel: "🛏", motel: "🛏", lodge: "🛏",
  skilodge: "⛷", campground: "⛺",
}));
const listIcons: Readonly<Record<MarkerKind, string>> = {
  you: "➤",
  home: "⌂",
  truck: "▬",
  boat: "⛵",
  water: "≈",
  quest: "◆",
  place: "",
};
const helpLine =
  "Drag to move the map, wheel to zoom. Click a name to find it. Town buildings show their names when you point at them.";

/** The player is the first. */
export function gatherMarkers(game: MarkersGame): MapMarker[] {
  const { player, truck, boat, ride } = game;
  const [doorX, doorZ] = farmLayout.houseDoor;
  const markers: MapMarker[] = [
    { kind: "you", x: player.pos[0], z: player.pos[2], name: "You" },
    { kind: "home", x: doorX + 0.5, z: doorZ + 0.5, name: "Your farmhouse" },
  ];
  if (truck.owned) {
    const note = game.driving && ride === truck ? "You're driving it." : "";
    markers.push({ kind: "truck", x: truck.x, z: truck.z, name: "Your truck", note });
  }
  if (boat.owned) {
    const note = (game.driving || game.anchored) && ride === boat ? "You're in it." : "";
    markers.push({ kind: "boat", x: boat.x, z: boat.z, name: "Your skiff", note });
  }
  for (const { x, z, name } of namedWaters()) markers.push({ kind: "water", x, z, name });
  for (const pin of game.quests.pins()) markers.push({ kind: "quest", ...pin });
  for (const mark of game.compassMarks) markers.push({ kind: "place", ...mark });

  const builtLots = lotDefs.flatMap(({ id, door }) => {
    const { status, use, name } = game.sim.lots[id];
    return status === "built" && use ? { type: use, name, door } : [];
  });
  for (const { type, name, door } of [...fixedBuildings, ...builtLots]) {
    const icon = placeIcons.get(type);
    if (icon) markers.push({ kind: "place", x: door[0] + 0.5, z: door[1] + 0.5, name: name || type, icon });
  }
  return markers;
}

/** Empty for the player's own marker. */
export function distanceText(marker: MapMarker, you: MapMarker): string {
  if (marker === you) return "";
  const metres = metresBetween(marker, you);
  return metres < 1000 ? `${Math.round(metres)} m` : `${(metres / 1000).toFixed(1)} km`;
}

export function sideListMarkup(markers: readonly MapMarker[]): string {
  const [you] = markers;
  const ofKinds = (...kinds: MarkerKind[]) => markers.filter(({ kind }) => kinds.includes(kind));
  const rows = (list: MapMarker[]) => list.map((marker) => listRow(marker, you)).join("");
  const waters = ofKinds("water").sort((a, b) => metresBetween(a, you) - metresBetween(b, you));
  return [
    heading("Quests"),
    rows(ofKinds("quest")) || note("Nothing to go to right now."),
    heading("You and yours"),
    rows(ofKinds("you", "home", "truck", "boat")),
    ofKinds("truck").length > 0 ? "" : note("No truck yet (the farm stand sells one)."),
    heading("Waters"),
    rows(waters),
    paragraph(helpLine, "desc"),
  ].join("");
}

function metresBetween(a: MapMarker, b: MapMarker): number {
  return planeLength(a.x - b.x, a.z - b.z);
}

function listRow(marker: MapMarker, you: MapMarker): string {
  const { kind, x, z, name } = marker;
  return `<button class="pin ${kind}" data-x="${x}" data-z="${z}"><i aria-hidden="true">${listIcons[kind]}</i>
    <span>${escapeHtml(name)}</span>${styled("mut", distanceText(marker, you))}${note(marker.note ?? "")}</button>`;
}
