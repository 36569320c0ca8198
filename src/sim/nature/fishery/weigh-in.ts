// A derby's end at 18:00: the purse, the prize for the biggest fish, the story and the history. The town pays the player
// here, and nobody else must.

import type { DerbyResult, Standing } from "../../../api/fishery";
import { type Derby, goesByLength, tournamentEndHour } from "../../../core/fish/derbies";
import { formatWeight } from "../../../core/fish/measures";
import { roundTo } from "../../../core/math";
import { derbySubject } from "../../../core/news-subjects";
import { counted, ordinal } from "../../../core/text";
import { bookFirm } from "../../common/accounts";
import { gossip } from "../../common/buzz";
import type { SimContext } from "../../kernel/context";
import { changeMoney } from "../../kernel/player";
import { postNews } from "../../politics/news/post-news";
import { rivalScore } from "./derby-field";
import { catchSizes, playerPlace, type RunningDerby, runningDerby, tournamentStandings } from "./derby-rules";

/**
 * Judged once per derby, so that the payment, the news story and the history entry all work from
 * the same result.
 */
interface Outcome {
  /** Those who brought something to the scale, best first. */
  weighedIn: Standing[];
  /** The player's among all who entered; 0 when not entered. */
  place: number;
  /**
   * Takes a score above 0 as well as first place.
   */
  won: boolean;
  /**
   * The purse share and the big fish prize added together; either can be 0.
   */
  prize: number;
  /** The biggest single fish, with its size as the score. */
  big: Standing | null;
}

const historyLength = 30;
/** Dollars that a spectator leaves at the restaurant. */
const spectatorSpend = 14;

export function tournamentHour(ctx: SimContext): void {
  if (ctx.time().hour === tournamentEndHour) finishTournament(ctx);
}

/**
 * Judges first, then pays and reports, and clears the derby last. The story and the restaurant's
 * takings both read the visitor count, so it may be reset only after them.
 */
function finishTournament(ctx: SimContext): void {
  const { fishery, firms } = ctx.S;
  const { tourn } = fishery;
  const running = runningDerby(fishery);
  if (!running) return;
  const { derby } = running;
  const outcome = judge(running);
  const { place, prize, won } = outcome;

  changeMoney(ctx.S.player, prize);
  if (won) gossip(ctx, "derby", { name: derby.name });
  postNews(ctx, "city", headline(running, outcome), derbyStory(derby, outcome, fishery.visitors), won ? 2 : 1, {
    force: true,
    about: running.active.player.entered ? "player" : undefined,
    subject: derbySubject(running.active.day),
  });
  // 50 visitors bring the restaurant $700.
  bookFirm(firms.restaurant, "tournament crowd", spectatorSpend * fishery.visitors);

  // The newest entry goes in front, so the cut drops the oldest once there are more than 30.
  tourn.history = [historyEntry(running, outcome), ...tourn.history].slice(0, historyLength);
  tourn.active = null;
  fishery.visitors = 0;
  ctx.emit("tournament", { id: derby.id, place, prize });
}

function judge(running: RunningDerby): Outcome {
  const { derby, active } = running;
  const standings = tournamentStandings(running, tournamentEndHour);
  const place = playerPlace(standings);
  // Place 0 means not entered, and a place beyond the purse's length pays nothing. The score must
  // be above 0 too, or in a small field someone with an empty bucket could collect a purse.
  const placed = place >= 1 && place <= derby.purse.length && active.player.score > 0;
  const big = biggestFish(running);
  // Places start at 1 and the purse at index 0, so third place gets purse[2]. The big fish pays on
  // its own: a player outside the purse places can still win it.
  const prize = (placed ? derby.purse[place - 1] : 0) + (big?.you ? derby.bigFish : 0);
  // Filtering keeps the order of the standings, so the first one left is the winner.
  const weighedIn = standings.filter(({ score }) => score > 0);
  return { weighedIn, place, won: placed && place === 1, prize, big };
}

function biggestFish({ derby, active }: RunningDerby): Standing | null {
  // rivalScore also takes the rival's index in the field, so filtering or sorting the field before
  // this step would change what it is given.
  const fish = active.field.map((rival, index): Standing => {
    return { name: rival.name, score: rivalScore(derby, rival, active.day, index) };
  });
  // The first size is taken as the player's biggest, which relies on catchSizes putting the
  // largest first. Without a catch it counts as 0.
  fish.push({ name: "You", score: catchSizes(derby, active.player).at(0) ?? 0, you: true });
  // Only a strictly bigger fish replaces the best so far. The player comes last in the list and so
  // loses a tie with a rival. That entry also keeps the list from being empty, which reduce needs
  // when it has no starting value.
  const biggest = fish.reduce((best, each) => (each.score > best.score ? each : best));
  // If the best is 0, nobody landed anything and no big fish is named.
  return biggest.score > 0 ? biggest : null;
}

/** Whoever entered looks for their own place first. */
function headline({ derby, active }: RunningDerby, { weighedIn, place, won }: Outcome): string {
  if (won) return `Local farmer wins the ${derby.name}`;
  if (active.player.entered) return `Local farmer finishes ${ordinal(place)} in the ${derby.name}`;
  return `${weighedIn.at(0)?.name ?? "Nobody"} wins the ${derby.name}`;
}

function derbyStory(derby: Derby, outcome: Outcome, visitors: number): string {
  const { weighedIn, place, won, prize, big } = outcome;
  const winner = weighedIn.at(0);
  // Taken from those who weighed in, so it can hold fewer than three names, or none, and then the
  // sentence is left out.
  const topThree = weighedIn
    .slice(0, 3)
    .map(({ name, score, you }) => `${you ? "you" : name} (${scoreText(derby, score)})`);
  const anglers = weighedIn.length === 0 ? "Nobody" : counted(weighedIn.length, "angler");
  const crowd = visitors > 0 ? ` and about ${visitors} visitors came to watch` : "";
  const sentences: string[] = [];
  if (winner) {
    const title = `took the title with ${scoreText(derby, winner.score)}`;
    sentences.push(
      won ? `The farmer out by the pond ${title} and $${prize} in prize money.` : `${winner.name} ${title}.`,
    );
  }
  if (topThree.length > 0) sentences.push(`Top three: ${topThree.join(", ")}.`);
  sentences.push(`${anglers} weighed in at the harbor scale${crowd}.`);
  if (big) {
    const size = goesByLength(derby) ? `${big.score.toFixed(1)}"` : formatWeight(big.score);
    sentences.push(`Big fish ($${derby.bigFish}): ${big.you ? "the farmer" : big.name}, ${size}.`);
  }
  if (place > 3) sentences.push(`You finished ${ordinal(place)}.`);
  // A winner's prize already stands in the title sentence. This one covers a lower purse place, or
  // a big fish caught outside the purse.
  if (prize > 0 && !won) sentences.push(`You take home $${prize}.`);
  return sentences.join(" ");
}

function scoreText(derby: Derby, score: number): string {
  // A slam is scored by the number of species, so its score gets neither inches nor a weight.
  if (derby.format === "slam") return `${score} species`;
  return goesByLength(derby) ? `${score}"` : formatWeight(score);
}

function historyEntry({ derby, active }: RunningDerby, outcome: Outcome): DerbyResult {
  const { weighedIn, place, prize, big } = outcome;
  // Undefined when nobody weighed in; the entry then records "-" with a score of 0. A place of 0
  // is stored as null.
  const winner = weighedIn.at(0);
  return {
    id: derby.id,
    name: derby.name,
    day: active.day,
    winner: winner?.name ?? "-",
    score: winner?.score ?? 0,
    place: place || null,
    entered: active.player.entered,
    yours: active.player.score,
    prize,
    top: weighedIn.slice(0, 5).map(({ name, score }) => ({ name, score })),
    big: big && { name: big.name, v: roundTo(big.score, 2), len: goesByLength(derby) },
  };
}
