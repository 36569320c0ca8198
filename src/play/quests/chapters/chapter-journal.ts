// The life chapters' block of the journal, with its Track and Later buttons.

import { escapeMarkup } from "../../../core/text";
import { trackedList } from "../quest-card";
import {
  boldTag,
  chapterButton,
  chapterTag,
  descTag,
  foldedTag,
  headingTag,
  mutedTag,
  onChapterButtons,
  tagged,
} from "../words";
import type { ChapterProgress } from "./chapter-progress";
import type { ConnectionChapter } from "./chapter-table";
import { connectionChapters, connectionLabels } from "./chapter-table";
import { whatComesNext } from "./chapter-words";

/**
 * The same mark is given to a button when it is drawn and to `onChapterButtons` when it is bound.
 * If the two differ, the button does nothing.
 */
const trackMark = "connection-track";
const laterMark = "connection-later";
const intro =
  "Cooking, local orders and neighbour visits connect the farm to town. Earlier actions count. Choose one chapter to track; Later postpones it without accepting a job or spending money.";

export function chaptersHTML(progress: ChapterProgress): string {
  const sections = connectionChapters.map((chapter) => chapterHTML(progress, chapter));
  return `<div class="onboard-intro">${headingTag("Life around your farm")}${descTag(intro)}</div>${sections.join("")}`;
}

export function bindChapterButtons(progress: ChapterProgress, tab: HTMLElement, redraw: () => void): void {
  onChapterButtons(tab, trackMark, (id) => {
    // A refused choice changes nothing, so the tab is left as it is.
    if (progress.choose(id)) redraw();
  });
  onChapterButtons(tab, laterMark, (id) => {
    progress.postpone(id);
    redraw();
  });
}

/** Whoever declined the guide has no delivery to make. */
function unlockTextOf(progress: ChapterProgress, { id, unlockText }: ConnectionChapter): string {
  if (id !== "order") return unlockText;
  // Comes before the question of the declined guide, because without Rosa no sale can open this
  // chapter.
  if (progress.lacksRosa()) return "Rosa no longer runs the market.";
  return progress.game.firstDay.E.declined ? "After your first sale." : unlockText;
}

function chapterHTML(progress: ChapterProgress, chapter: ConnectionChapter): string {
  const { S, game } = progress;
  const { id, title, optional, steps } = chapter;
  const unlockText = unlockTextOf(progress, chapter);
  const next = progress.next(chapter);
  // Open means both unlocked and unfinished; a completed chapter has no next step.
  const open = next !== undefined && progress.available(id);
  const postponed = S.postponed[id];
  // `S.tracked` keeps its chapter even while the player follows another list, so the list in use
  // is checked as well.
  const tracking = open && !postponed && id === S.tracked && trackedList(game) === "connections";

  // Track stays on a postponed chapter, since choosing it is what lifts the postponement.
  const buttons =
    chapterButton(trackMark, id, tracking ? "Tracking this chapter" : "Track", tracking) +
    (postponed ? "" : chapterButton(laterMark, id, "Later"));
  const closed = next ? mutedTag(unlockText) : tagged("span", "up", "✓ Complete");
  const state = postponed ? " · Postponed" : tracking ? " · Tracking" : "";

  const lead = next ? `${boldTag(`Next: ${connectionLabels[next]}.`)} ` : "";
  // The unlocking condition shows just for a chapter that is locked and unfinished. A finished one
  // goes to `whatComesNext`, under the heading "Where this leads".
  const text = next && !open ? unlockText : whatComesNext(progress, chapter);
  // Ticks follow `S.done` alone. When an order lapses or the herd dies, `next` goes back to the
  // first step although its row is still ticked.
  const rows = steps.map((step) =>
    S.done[step]
      ? tagged("div", "onboard-step done", `✓ ${connectionLabels[step]}`)
      : tagged("div", "onboard-step", connectionLabels[step]),
  );
  // `lead` already holds markup and goes in as it is; the plain text has to be escaped.
  const details = `<p>${lead}${escapeMarkup(text)}</p><div class="onboard-steps">${rows.join("")}</div>`;
  // The count reads, for example, "1/4 · Tracking". Open chapters show their details at once,
  // while locked and finished ones fold them under a key of their own.
  return chapterTag({
    tracking,
    title: optional ? `${title} · Optional` : title,
    count: `${progress.stepsDone(chapter)}/${steps.length}${state}`,
    right: open ? buttons : closed,
    body: open ? details : foldedTag(`chapter:${id}`, next ? "Chapter details" : "Where this leads", details),
  });
}
