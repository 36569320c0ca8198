// How the industrialists open a conversation. Halvorsen is old money and blunt; Vance is smooth.

import type { VillainKey } from "../../../api/civic";

/**
 * Holds the opening lines of both industrialists, sorted by the situation in which they are met.
 * Situations with one fixed line are plain strings, while work and elsewhere are lists to choose
 * from. It is text only: nothing here picks a line or looks at the state.
 */
interface Openers extends Record<"late" | "dinner" | "hall" | "running" | "introduction" | "hostile", string> {
  /**
   * The type would accept an empty list, so keep at least one line in it; the same goes for
   * elsewhere.
   */
  work: readonly string[];
  elsewhere: readonly string[];
}

/**
 * The record type demands a full set for each key, so a new villain or a new situation does not
 * compile until its lines are written. That is why Halvorsen has a line for running, although the
 * run in plan-legs.ts starts and ends at Ridgecrest.
 */
export const villainOpeners: Readonly<Record<VillainKey, Openers>> = {
  halvorsen: {
    late: "Do you know what hour it is? Unless my house is on fire, be brief.",
    dinner: "I am eating. You may talk until the brandy comes.",
    hall: "Come to watch democracy? So have I. I like to see what I pay for.",
    running: "I do not run, and you did not see me.",
    work: [
      "Hear that hum? That is every kettle in this town. State your business.",
      "You have mud on your boots, and that is my grandfather's floor.",
    ],
    elsewhere: ["Ah. The farmer.", "Well? I haven't all day. I own most of it, but I haven't all of it."],
    introduction:
      "Gunnar Halvorsen. My family lit this valley when it was stumps and candles. I asked about your farm, you know.",
    hostile: "You have cost me a good deal of patience, and I never had much.",
  },
  vance: {
    late: "It's very late, and I have a call with another continent at five. Could this have been a message?",
    dinner: "What a nice surprise. I'd ask you to join me, but this is really a working dinner.",
    hall: "Just here to be a resource for the council. They have so many questions, and I have so many slides.",
    running: "Can't stop, I'm on pace. Walk with me. Faster.",
    work: [
      "Welcome to Cumulus. I have four minutes, and they're all yours.",
      "We love having the community on site. Please don't touch anything that blinks.",
    ],
    elsewhere: [
      "Oh, hello! I keep meaning to put some time in with you.",
      "Isn't this valley something? So much unused potential.",
    ],
    introduction: "Tessa Vance, I run the Cumulus site. You're the farmer. I've heard such authentic things.",
    hostile: "I've been reading about your activities. I'd love for us to stay on the same side of them.",
  },
};
