// The clinic's rounds. In an arctic blast or a heat dome it lists the old people whom it fears for most, and what the
// player does for them scales the harm that the weather does them at midnight.

import type { Citizen } from "../../../api/people";
import type { RoundsEntry, RoundsKind, RoundsState } from "../../../api/talk";
import { roundTo } from "../../../core/math";
import { livesWithPlayer } from "../../../core/people/at-home";
import { heatsWithWood } from "../../common/circumstances";
import { citizenById, isResident, presentCitizen } from "../../common/citizens-state";
import { hasPerk } from "../../common/quest-state";
import type { SimContext } from "../../kernel/context";
import { changeReputation } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { locationLabel } from "../../people/citizens/places";
import { postNews } from "../../politics/news/post-news";

/**
 * Upper limit only: a town with fewer old residents gives a shorter list, and an empty one calls
 * no rounds at all.
 */
const listLength = 5;
const roundsRemembered = 6;
/** The same weather must stay away longer than this for new rounds to be called. */
const pauseDays = 2;

/** What is left of the harm after a visit, after a meal, and with all that is needed. */
const riskFactors = {
  cold: { visit: 0.85, meal: 0.55, both: 0.3 },
  heat: { visit: 0.8, meal: 0.45, both: 0.45 },
};

/**
 * Ended rounds stay in quests.rounds, because watchWeather still needs their kind and last day. An
 * `over` of 0 means running; otherwise it holds the day they ended.
 */
export function runningRounds({ quests: { rounds } }: SimState): RoundsState | null {
  return rounds && !rounds.over ? rounds : null;
}

/** Rounds begin when the weather bites, and end only when its system has passed. */
export function watchWeather(ctx: SimContext): void {
  const { weather, quests } = ctx.S;
  const { extreme } = weather.sys;
  const running = runningRounds(ctx.S);
  if (running) {
    // The test is on the kind of weather, not the temperature, so a mild hour inside a cold blast
    // ends nothing. If cold turns straight into heat, this call only closes the cold rounds, and a
    // later call may open the new ones.
    if (extreme !== running.kind) endRounds(ctx, running);
    return;
  }
  const bites = (extreme === "cold" && weather.temp < -8) || (extreme === "heat" && weather.temp > 31);
  const last = quests.rounds;
  // The other kind of weather may start rounds at once. For the same kind, rounds that ended on
  // day 10 block days 11 and 12, and day 13 is the first that passes. With no earlier rounds the
  // first test is already true, so `last.over` is not read.
  if (bites && (last?.kind !== extreme || ctx.time().day - last.over > pauseDays)) startRounds(ctx, extreme);
}

/**
 * Works the factor out afresh from the entry's flags, so calling it twice doesn't shrink it twice.
 * It has to run after each change to an entry, or the midnight harm uses the old factor. In the
 * cold, meal and wood give 0.3, and with the perk 0.3 * 0.85 = 0.255.
 */
export function updateCare(state: SimState, citizen: Citizen, kind: RoundsKind, entry: RoundsEntry): void {
  citizen.care = { kind, k: roundTo(roundsRiskFactor(kind, entry) * (hasPerk(state, "iris") ? 0.85 : 1), 3) };
}

/**
 * A meal outranks everything else. In heat it is all that is needed, while in the cold it takes
 * wood as well to get from 0.55 down to 0.3. Wood without a meal is worth no more than a visit.
 * `visit` holds a day number, and 0 means nobody has come yet.
 */
function roundsRiskFactor(kind: RoundsKind, { visit, meal, wood }: RoundsEntry): number {
  const factors = riskFactors[kind];
  if (meal) return kind === "heat" || wood ? factors.both : factors.meal;
  return visit || wood ? factors.visit : 1;
}

function startRounds(ctx: SimContext, kind: RoundsKind): void {
  const { S: state } = ctx;
  const list = frailest(state, kind).map((citizen) => {
    const { id: cid, name, homeId: home, age } = citizen;
    const entry = {
      cid,
      name,
      home,
      where: locationLabel(ctx, home),
      age,
      visit: 0,
      meal: false,
      wood: false,
      died: false,
    };
    // Marks everyone listed from the start. With nothing done yet the factor is 1, or 0.85 with
    // the perk.
    updateCare(state, citizen, kind, entry);
    return entry;
  });
  // Leaves the previous rounds in place and announces nothing, so watchWeather tries again on its
  // next call while the weather still bites.
  if (list.length === 0) return;
  state.quests.rounds = { kind, day: ctx.time().day, list, over: 0, helped: 0, saved: 0, lost: 0 };
  const from = presentCitizen(state, state.regulars.made.iris)?.name ?? "Dazediraz Clinic";
  ctx.emit("quest", { kind: "rounds", ex: kind, names: list.map(({ name }) => name), from });
}

function frailest(state: SimState, kind: RoundsKind): Citizen[] {
  const eligible = state.citizens.filter((citizen) => isResident(citizen) && !livesWithPlayer(citizen));
  const from70 = eligible.filter(({ age }) => age >= 70);
  // With fewer than three residents of 70 or more, the age limit drops to 64 for the whole list.
  // Two people over 70 and four in their sixties from 64 up then compete on frailty alone.
  const old = from70.length >= 3 ? from70 : eligible.filter(({ age }) => age >= 64);
  // The score runs up to 7 in the cold and 6 in heat. An 82-year-old living alone on savings of 30
  // gets 2 + 2 + 1 = 5. Company is looked for among all eligible residents, so a younger housemate
  // counts too.
  const frailty = (citizen: Citizen) =>
    (eligible.some((other) => other !== citizen && other.homeId === citizen.homeId) ? 0 : 2) +
    (citizen.savings < 50 ? 2 : 0) +
    (citizen.health < 0.7 ? 1 : 0) +
    (citizen.age >= 80 ? 1 : 0) +
    (kind === "cold" && heatsWithWood(state, citizen) ? 1 : 0);
  // The higher score comes first, and the older person wins a tie. `old` came from a filter, so
  // sorting it in place leaves the order of state.citizens alone.
  return old.sort((a, b) => frailty(b) - frailty(a) || b.age - a.age).slice(0, listLength);
}

/**
 * Settles the fates first, then the counts, then the news, since each step reads what the one
 * before wrote.
 */
function endRounds(ctx: SimContext, rounds: RoundsState): void {
  const { S: state } = ctx;
  const { kind, day, list } = rounds;
  const over = ctx.time().day;
  for (const entry of list) {
    const citizen = citizenById(state, entry.cid);
    // Somebody who is no longer among the citizens counts as dead, the same as one marked
    // deceased.
    entry.died = !citizen || citizen.deceased;
    // Takes the mark off, so that the factor doesn't outlast the rounds it was given for.
    if (citizen) citizen.care = undefined;
  }
  const helped = list.filter(({ visit }) => visit).length;
  // A gift of food or wood also sets `visit`, so these counts include people who were helped
  // without a call at the door.
  const saved = list.filter(({ visit, died }) => visit && !died).length;
  const lost = list.filter(({ died }) => died).length;
  // Writes into the same object that quests.rounds holds. The non-zero `over` is what stops the
  // rounds, and both sentence functions below read these counts, so this must come before the
  // news.
  Object.assign(rounds, { over, helped, saved, lost });

  // Three visited survivors bring 4.5. Survivors nobody visited bring nothing, and deaths cost
  // nothing here.
  changeReputation(state.player, 1.5 * saved);
  const headline = `The ${kind === "cold" ? "arctic blast" : "heat dome"} breaks`;
  postNews(ctx, "city", headline, tollSentence(rounds) + visitsSentence(rounds), lost > 0 ? 2 : 1, {
    force: true,
    about: helped > 0 ? "player" : undefined,
  });
  ctx.emit("quest", { kind: "rounds_over", ex: kind, lost, saved, helped });
  const record = { kind, day, over, n: list.length, lost, saved };
  // Newest first, so the cut drops the oldest record. The records hold counts only, not the list
  // of people.
  state.quests.roundsDone = [record, ...state.quests.roundsDone].slice(0, roundsRemembered);
}

function tollSentence({ list: { length }, lost }: RoundsState): string {
  if (lost === 0) return `All ${length} of the old folks the clinic worried about most came through it.`;
  const dead = lost === 1 ? "one didn't" : `${lost} didn't`;
  return `${length - lost} of the ${length} old folks the clinic worried about most came through it, and ${dead}.`;
}

/**
 * The sentence starts with a space because it is glued to the toll sentence. If nobody was helped
 * it is empty, and if none of those helped lived, the thanks are left out.
 */
function visitsSentence({ kind, helped, saved }: RoundsState): string {
  if (helped === 0) return "";
  const brought = kind === "cold" ? "hot meals and firewood" : "food and a friendly face";
  const thanks =
    saved > 0 ? `, and ${saved === 1 ? "one of them says" : `${saved} of them say`} that made the difference` : "";
  return ` The farmer from the valley road went door to door with ${brought}${thanks}.`;
}
