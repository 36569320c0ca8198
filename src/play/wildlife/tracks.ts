// The prints that hooves and paws leave behind, of which only the latest are kept.

import type { TrackPrint } from "../../api/wildlife";

const mostTracks = 240;

export function addTrack(tracks: TrackPrint[], print: TrackPrint): void {
  if (tracks.push(print) > mostTracks) tracks.shift();
}
