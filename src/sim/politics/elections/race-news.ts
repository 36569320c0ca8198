// The race for mayor in the news.

import type { Candidate } from "../../../api/politics";
import { capitalize, counted, lastWord, listed, moneyText, percent } from "../../../core/text";
import type { SimContext } from "../../kernel/context";
import { leadingName, printedName } from "../news/player-name";
import { postNews } from "../news/post-news";

/**
 * Words the opening of the race, an endorsement and each poll as news items and hands them to
 * postNews. The texts are built from the campaign as it stands at the call, so reportPoll needs
 * the poll figures to be on the candidates already. Names pass through the player-name helpers
 * before they are printed, and raceOf marks an item as being about the player when the player is
 * among its candidates.
 */
export function reportRace(ctx: SimContext): void {
  const { candidates, day } = ctx.S.campaign;
  const headline = `Race for mayor: ${candidates.map(({ name }) => printedName(name)).join(" vs ")}`;
  const portraits = candidates.map(({ name, origin, platform }) => {
    return `${leadingName(name)} (${origin}) runs on ${quoted(platform)}.`;
  });
  postNews(ctx, "politics", headline, `${portraits.join(" ")} Dazediraz votes on day ${day}.`, 2, {
    force: true,
    about: raceOf(candidates),
  });
}

export function reportEndorsement(ctx: SimContext, candidate: Candidate): void {
  const { name, platform } = candidate;
  const who = printedName(name);
  // An independent paper argues from the whole platform, and one with another owner from its first
  // plank alone. A platform has at least one, so platform[0] is there.
  const body =
    ctx.S.ledger.owner === "independent"
      ? `We have read every leaflet and sat through every speech. The editors back ${who}, whose case for ` +
        `${quoted(platform)} is the best on offer for Dazediraz.`
      : `This page finds the choice an easy one. "${capitalize(platform[0])}," says ${who}, and the paper's owner ` +
        "could not have put it better.";
  postNews(ctx, "politics", `The Ledger endorses ${who} for mayor`, body, 1, {
    about: raceOf([candidate]),
  });
}

export function reportPoll(ctx: SimContext, daysToGo: number): void {
  const { campaign, ledger } = ctx.S;
  // Sorted as a copy, because poll shares are matched to the campaign's candidates by position.
  const ranked = [...campaign.candidates].sort((a, b) => b.poll - a.poll);
  const [leader, runnerUp] = ranked;
  const pollster = ledger.status === "open" ? "Ledger" : "KMBK";
  const standings = ranked.map((candidate) => `${surname(candidate)} ${percent(candidate.poll)}`);
  // A lead of 0.48 to 0.44 gets the remark, and 0.50 to 0.40 does not. A lone candidate has no
  // runner-up and gets none.
  const margin = runnerUp && leader.poll - runnerUp.poll < 0.05 ? ", though within the margin of error" : "";
  const spending = ranked.map((candidate) => `${surname(candidate)} ${moneyText(candidate.spent)}`);
  const body =
    `With ${counted(daysToGo, "day")} to go, ${printedName(leader.name)} leads${margin}. ` +
    `Spent so far: ${spending.join(", ")}.`;
  postNews(ctx, "politics", `${pollster} poll: ${standings.join(", ")}`, body, 1, {
    key: "poll",
    cooldown: 2,
    about: raceOf(ranked),
  });
}

function raceOf(candidates: readonly Candidate[]): "player" | undefined {
  return candidates.some(({ isPlayer }) => isPlayer) ? "player" : undefined;
}

function surname({ name }: Candidate): string {
  return printedName(lastWord(name));
}

function quoted(platform: readonly string[]): string {
  return listed(platform.map((phrase) => `"${phrase}"`));
}
