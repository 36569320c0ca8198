// The hunting window's lower boxes: word of the visiting hunters, and the rules.

import type { HuntView } from "../../../api/wild";
import { playersKey } from "../../../core/keys";
import { escapeHtml } from "../../../core/text";
import { reserveNames } from "../../../core/valley/protected-areas";
import { heading, paragraph } from "../markup";

/**
 * Turns the hunting state into prose for two boxes, each a heading followed by text and a bullet
 * list. The visitors' box asks `huntRumor` for a closing sentence only when somebody is in the
 * valley; the rules' box bends its sentences to the protected places and the police station. Both
 * hand their bullets to `bulletList`, which does the escaping.
 */
export function visitorsBox(hunt: HuntView): string {
  const { visitors, store } = hunt;
  const word =
    visitors > 0
      ? `About ${visitors} out-of-town hunters in the valley today, sleeping at the lodge, the campgrounds, the cabins and the motels, and buying their rounds ${store ? `at ${store.name}` : "wherever they can"}. ${huntRumor(hunt)}`
      : "Nobody from out of town is hunting the valley right now.";
  const reasons = [
    "They come for healthy herds and big woods, most of all in the autumn rut.",
    "A poached park and clearcut hills send them somewhere else.",
  ];
  return heading("Visiting hunters") + paragraph(word) + bulletList(reasons);
}

/**
 * The first test that holds wins, so bad news outranks praise: with `poached` at 0.8 and `game` at
 * 0.9 the rumor is about poaching. The first three values fall as things get worse, hence the
 * "less than" tests. Without `draw`, or when no test holds, the last line is used.
 */
function huntRumor({ draw }: Pick<HuntView, "draw">): string {
  if (draw) {
    if (draw.poached < 0.85) return "Word is the park is being poached, and some of them are staying away.";
    if (draw.woods < 0.8) return "They say the big woods are going to the mill.";
    if (draw.shotOut < 0.85) return "They say the deer are spooky and hard to find.";
    if (draw.game > 0.85) return "They say it's the best game country they've hunted in years.";
  }
  return "They come for the deer, and for a look at a bear.";
}

export function rulesBox({ protect, police }: HuntView): string {
  const reserves = (["ridge", "marsh", "beach"] as const)
    .filter((place) => protect[place])
    .map((place) => reserveNames[place]);
  // With the ridge alone protected the rule names that one reserve; with none it falls back to the
  // general wording, so the sentence never ends in an empty list.
  const elsewhere = reserves.length > 0 ? ` or in ${reserves.join(", ")}` : ", or anywhere the council protects";
  const rules = [
    "Any time of year, with a licence. A tag for each deer. Goats need a tag from the draw, gators a gator tag, beavers a trapping licence, and a cougar the warden's permit. Bears just the licence.",
    `No hunting in Cedar Hollow National Park${elsewhere}. Sea turtles, never.`,
    `Poaching only gets you in trouble if somebody sees it: the warden, a hunter, anybody nearby. A warning first, then a fine and a week without your licence${police ? ", and a night in the cells" : ""}.`,
    "A wounded bear comes for you. Shoot for the head or just behind the shoulder, and have a second round ready.",
    `Stalk with the wind in your face, crouch (${playersKey("C")}), hold your breath (${playersKey("Shift")}), and aim a little high past 80 blocks.`,
  ];
  return heading("The rules") + bulletList(rules);
}

/**
 * Each text is escaped here, so callers must pass plain text: a tag inside an item would show up
 * as characters.
 */
function bulletList(texts: readonly string[]): string {
  return `<ul>${texts.map((text) => `<li>${escapeHtml(text)}</li>`).join("")}</ul>`;
}
