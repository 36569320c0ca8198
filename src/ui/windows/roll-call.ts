// The clerk reads the roll of the evening's votes to a player who is in the hall.

import type { GameApi } from "../../api/game";
import type { ModalWindow } from "../../api/hud";
import type { RollCallVote } from "../../api/windows";
import { escapeHtml } from "../../core/text";
import { find } from "../dom";
import { openMenu } from "./frame";
import { heading, paragraph, styled } from "./markup";

/**
 * Shows the votes in one window, each as a table of names with its result below. A single vote is
 * named in the title, while several get a general title and a heading each. `votes` must hold at
 * least one entry, since the title reads the first. Escape and the close button both end in
 * `closeUI`.
 */
export function openRollCall(game: Pick<GameApi, "hud" | "closeUI">, votes: readonly RollCallVote[]): ModalWindow {
  const several = votes.length > 1;
  const rolls = votes.map((vote) => (several ? heading(vote.name) : "") + rollOf(vote));
  const modal = openMenu(game.hud, {
    kind: "rollcall",
    title: several ? "Tonight's council votes" : `Council vote: ${escapeHtml(votes[0].name)}`,
    frameClass: "narrow",
    body: paragraph("The clerk reads the roll.", "mut") + rolls.join(""),
    back: () => game.closeUI(),
    backId: "rc-x",
    backLabel: "Close (Esc)",
  });
  // It holds no control, so the keyboard could not scroll several rolls otherwise.
  find(modal, ".body").tabIndex = 0;
  return modal;
}

/**
 * Keyed by the status type, so a new status does not compile until it has a sentence here.
 */
const outcomes: Readonly<Record<RollCallVote["status"], string>> = {
  awaiting: "It goes to your desk to sign.",
  passed: "It passes.",
  failed: "It fails.",
};

function rollOf({ votes, yes, no, status }: RollCallVote): string {
  const rows = votes.map((vote) => {
    return `<tr><td>${escapeHtml(vote.isPlayer ? "You" : vote.name)}</td><td class="num">${vote.yes ? styled("up", "Yes") : styled("down", "No")}</td></tr>`;
  });
  // The totals are taken from the vote, not counted from the rows. With 4 yes, 1 no and "passed"
  // it reads "4 to 1. It passes." Only "failed" gets the falling style, so "awaiting" looks like a
  // success.
  const result = styled(status === "failed" ? "down" : "up", `${yes} to ${no}. ${outcomes[status]}`);
  return `<table>${rows.join("")}</table><p><b>${result}</b></p>`;
}
