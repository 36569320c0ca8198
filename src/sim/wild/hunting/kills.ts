// The player's kills. The herd loses the animal first; only then is it asked whether the shot was legal.

import type { CommonGame, KillOutcome, KillReport, SpecialGame, WildPopulations } from "../../../api/wild";
import { clamp, finiteOr } from "../../../core/math";
import { counted } from "../../../core/text";
import type { SimContext } from "../../kernel/context";
import { changeParkHerd, changeTurkeys, licenceValid, thinHerd } from "./hunt-rules";
import { judgePoaching, placeOffence } from "./poaching";
import { enterTrophy } from "./trophies";

/** What one kill takes from each population of the wild lands. */
// biome-ignore format: table
const specialGame = {
  goat:   { label: "mountain goat", field: "goats",   dent: 0.03 },
  gator:  { label: "alligator",     field: "gators",  dent: 0.02 },
  beaver: { label: "beaver",        field: "beavers", dent: 0.03 },
  cougar: { label: "cougar",        field: "cougars", dent: 0.06 },
  bear:   { label: "bear",          field: "bears",   dent: 0.05 },
  turtle: { label: "sea turtle",    field: "turtles", dent: 0.04 },
} as const satisfies Record<SpecialGame, { label: string; field: keyof WildPopulations; dent: number }>;

const commonGame: readonly CommonGame[] = ["deer", "rabbit", "turkey"];
const noLicence = "without a hunting licence";

type Fields = Readonly<Record<string, unknown>>;

export function isSpecialGame(animal: unknown): animal is SpecialGame {
  // Only the table's own keys pass, so an inherited name such as "toString" is no animal.
  return typeof animal === "string" && Object.hasOwn(specialGame, animal);
}

/**
 * Takes the animal from its herd, then collects the first reason that makes the shot illegal. With
 * a reason, judgePoaching decides the outcome; without one, the kill is tallied, a tag is used if
 * needed, and the trophy is entered. An unknown animal changes nothing.
 */
export function recordHuntKill(ctx: SimContext, report: Fields): KillOutcome {
  const animal = commonGame.find((game) => game === report.animal);
  if (!animal) return { ok: false };
  const kill = readKill(animal, report);
  const { hunt, wildlife } = ctx.S;
  const { player: papers } = hunt;
  const time = ctx.time();
  if (animal === "deer") thinHerd(wildlife, "deer", 0.011);
  else if (animal === "rabbit") thinHerd(wildlife, "rabbits", 0.003);
  else changeTurkeys(hunt, -0.01);
  if (animal === "deer" && kill.where === "park") changeParkHerd(hunt, -0.03);
  // Legal or not, the kill is logged by day. runHuntDay drops entries more than 14 days old.
  hunt.kills.push(time.day);

  // The permit holds through its last day and stands in for both licence and tag, but only for
  // deer on the farm.
  const onPermit = animal === "deer" && kill.where === "farm" && time.day <= papers.cropPermit;
  const needsTag = animal === "deer" && !onPermit;
  // The place is judged first, and each `??=` below fills in a reason only if none has been found.
  // A hunter with neither licence nor tag is told about the licence.
  let why = placeOffence(ctx.S, kill);
  if (!onPermit && !licenceValid(hunt, time)) why ??= noLicence;
  if (needsTag && papers.tags <= 0) why ??= "without a deer tag";
  // Returns before the tally, the tags and the trophies, so a poached animal uses no tag and sets
  // no record.
  if (why) return judgePoaching(ctx, kill, why);

  papers.tally[animal]++;
  if (animal === "deer" && kill.buck) papers.tally.buck++;
  let msg = onPermit ? "Taken on your crop-damage permit." : null;
  if (needsTag) {
    papers.tags--;
    msg = `Tagged. ${counted(papers.tags, "tag")} left.`;
  }
  return { ok: true, legal: true, msg, ...enterTrophy(ctx, kill) };
}

/**
 * Works like recordHuntKill, but with the populations and papers of the wild lands. These kills
 * are not added to the `kills` log.
 */
export function recordSpecialKill(ctx: SimContext, report: Fields): KillOutcome {
  const { animal } = report;
  if (!isSpecialGame(animal)) return { ok: false };
  const kill = readKill(animal, report);
  const { wild } = ctx.S;
  const { label, field, dent } = specialGame[animal];
  // The floor keeps a population from dying out: cougars at 0.08 lose 0.06 but stop at 0.03.
  wild[field] = clamp(wild[field] - dent, 0.03, 1.4);

  // Papers are looked at only when the place is no offence. A turtle always gets its reason from
  // placeOffence.
  const why = placeOffence(ctx.S, kill) ?? missingPapers(ctx, animal);
  if (why) return judgePoaching(ctx, kill, why, label);
  // A turtle has already returned as poaching, so this test only narrows the type for the tally.
  if (animal !== "turtle") wild.player.tally[animal]++;
  return { ok: true, legal: true, msg: usePapers(ctx, animal), ...enterTrophy(ctx, kill) };
}

/**
 * Gives the first paper that is missing, or null when the kill is covered. A cougar needs the
 * warden's permit and no licence, so it is settled before the licence is checked. A bear needs the
 * licence alone.
 */
function missingPapers(ctx: SimContext, animal: SpecialGame): string | null {
  const { player: papers } = ctx.S.wild;
  const time = ctx.time();
  if (animal === "cougar")
    return papers.cougarPermit >= time.day ? null : "without a problem-cougar permit from the warden";
  if (!licenceValid(ctx.S.hunt, time)) return noLicence;
  if (animal === "goat" && papers.goatTag !== time.year) return "without a goat tag (they come from the draw)";
  // The tag stays valid for the year after the kill, so it is this mark, set by usePapers, that
  // limits the player to one goat.
  if (animal === "goat" && papers.goatTaken === time.year) return "past your one goat for the year";
  if (animal === "gator" && papers.gatorTags <= 0) return "without a gator tag";
  return animal === "beaver" && papers.trap !== time.year ? "without a trapping licence" : null;
}

/** Uses up what made the kill legal, and says so. */
function usePapers(ctx: SimContext, animal: SpecialGame): string | null {
  const { player: papers } = ctx.S.wild;
  switch (animal) {
    case "goat":
      papers.goatTaken = ctx.time().year;
      return "Tagged. Your goat for the year.";
    case "gator":
      papers.gatorTags--;
      return `Tagged. ${counted(papers.gatorTags, "gator tag")} left.`;
    case "beaver":
      return "Trapped legally.";
    case "cougar":
      // Day 0 lies before any day of play, so missingPapers refuses the next cougar.
      papers.cougarPermit = 0;
      return "The problem cougar is down. Your permit is used.";
    default:
      return null;
  }
}

/** A figure that is no finite number counts as missing. */
function readKill(
  animal: KillReport["animal"],
  { buck, points, kg, score, where, place, witness }: Fields,
): KillReport {
  // The two named witnesses keep their names, any other truthy value becomes "people", and the
  // rest means that nobody saw.
  const named = witness === "warden" || witness === "hunter";
  return {
    animal,
    buck: !!buck,
    points: finiteOr(points),
    kg: finiteOr(kg),
    score: finiteOr(score),
    where: where === "park" || where === "farm" ? where : "wild",
    place: typeof place === "string" ? place : null,
    witness: named ? witness : witness ? "people" : null,
  };
}
