// The journal's Quests tab: the one place where the player sees everything that is going on.

import type { FishingJournal } from "../../api/fishing-journal";
import type { GameApi } from "../../api/game";
import type { SimApi } from "../../api/sim";
import type { KnownStory, PerkKey, QuestsView, RoundsRecord, StoryHint } from "../../api/talk";
import { legendaryFish } from "../../core/fish/legends";
import { planeLength } from "../../core/geometry";
import { countedItem } from "../../core/items/counted";
import { remapKeyHints } from "../../core/keys";
import { countWhere } from "../../core/lists";
import { pickWrapped } from "../../core/math";
import { counted, escapeMarkup, firstWord } from "../../core/text";
import { seasons } from "../../core/time";
import { isPresent } from "../../sim/common/citizens-state";
import { livingCitizen, livingRegular } from "./evidence";
import { comingMeetings } from "./meetings";
import { placePoint } from "./spots";
import { type BottleTrail, bottleNotes } from "./stories/bottle-trail";
import { pickForNeed } from "./stories/hand-over";
import { comingTurtleNight, comingWedding, roundsTitles, runningRounds, storiesIn } from "./stories/under-way";
import { boldTag, descTag, headingTag, mutedTag, rowTag, successTag, tagged } from "./words";

type TabGame = Pick<
  GameApi,
  "sim" | "player" | "farm" | "fishing" | "audio" | "firstDay" | "onboarding" | "connections" | "starter"
>;
type Matter = [label: string, text: string];

/**
 * Clockwise in steps of an eighth turn, starting at north. wayTo computes an index into this
 * order, so the entries must not be rearranged.
 */
const directions = ["north", "north-east", "east", "south-east", "south", "south-west", "west", "north-west"];
/**
 * The list is cut from the end, so what otherMatters adds last, the legends, is the first to go
 * when there are too many.
 */
const mostMatters = 16;
const perkLines: readonly [PerkKey, string][] = [
  ["june", "The diner's winter menu brings people in (June)."],
  ["rosa", "Harvest Market pays a little extra for your produce (Rosa)."],
  ["sunny", "Sunny calls a day ahead of heat domes, arctic blasts and storms."],
  ["iris", "Iris looks in on the old folks when the weather turns."],
  ["frank", "The plant's workers remember who fed them (Frank)."],
];

/**
 * Each block returns an empty string when it has nothing to show, so the blocks can simply be
 * joined in display order.
 */
export function questsTab(game: TabGame, trail: BottleTrail): string {
  const { quests } = game.sim;
  const blocks = [
    game.firstDay.journalHTML(),
    game.connections.journalHTML(),
    game.onboarding.journalHTML(),
    roundsBlock(game),
    turtleBlock(game.sim),
    game.starter.journalHTML(),
    section("Stories", [
      ...storiesIn(quests, "on").map((story) => storyRow(game, story)),
      ...storiesIn(quests, "gone").map(({ title, name }) => rowTag(mutedTag(`${title} · ended with ${name}`))),
    ]),
    section(
      "People with something on their mind",
      quests.stories.filter((story) => story.state === "hint").map(hintRow),
    ),
    trailBlock(trail, quests.letter, livingRegular(game.sim, "mabel") !== undefined),
    section("Also going on", otherMatters(game).slice(0, mostMatters).map(matterRow)),
    section("Done", doneRows(game)),
    ...quests.roundsDone.map(pastRoundsLine),
  ];
  // The advice appears only when every block came out empty. A block that returned a bare heading
  // would suppress it.
  return (
    blocks.join("") ||
    descTag('Nothing on yet. Talk to people: ask the regulars "Anything on your mind?" once they like you.')
  );
}

/** Nothing without a row. */
function section(title: string, rows: readonly string[]): string {
  return rows.length > 0 ? headingTag(title) + rows.join("") : "";
}

/** "right here", "120 m north-east"; empty for a place without a door. */
function wayTo({ player }: TabGame, placeId: string): string {
  // An empty answer is falsy on purpose: roundsBlock then falls back to the written description of
  // the place.
  const door = placePoint(placeId);
  if (!door) return "";
  const dx = door.x - player.pos[0];
  const dz = door.z - player.pos[2];
  const metres = planeLength(dx, dz);
  // North is towards smaller z, hence the minus. A door 90 m east and 90 m north has dx 90 and dz
  // -90, an angle of an eighth turn and so 1, which reads "130 m north-east" after rounding 127.
  // Angles west of north are negative, so 8 is added: due west is -2, becomes 6, and picks "west".
  const eighths = Math.round(Math.atan2(dx, -dz) / (Math.PI / 4));
  return metres < 15 ? "right here" : `${Math.round(metres / 10) * 10} m ${pickWrapped(directions, eighths + 8)}`;
}

function roundsBlock(game: TabGame): string {
  const rounds = runningRounds(game.sim.quests);
  if (!rounds) return "";
  const cold = rounds.kind === "cold";
  const care = cold ? "a hot meal and firewood (4 logs or more)" : "something to eat";
  const rows = rounds.list.map(({ name, age, home, where, visit, meal, wood, died }) => {
    // Firewood counts only on cold rounds. Whatever is not done leaves a falsy entry, which the
    // flatMap below turns into no badge at all.
    const done = [visit && "visited", meal && "fed", cold && wood && "firewood"];
    const badges = done.flatMap((word) => (word ? tagged("span", "pill", word) : [])).join(" ");
    const who = boldTag(name) + escapeMarkup(`, ${age} · ${wayTo(game, home) || where}`);
    // A death replaces the badges, even if some care had been given. With no badge at all, the row
    // says "not yet".
    return rowTag(who, died ? tagged("span", "down", "died") : badges || mutedTag("not yet"));
  });
  const intro = descTag(`The clinic's list of old folks alone at home. Talk to them, and give ${care}.`);
  // The intro is itself a row, so the heading shows whenever rounds are running, even with nobody
  // on the list.
  return section(`${roundsTitles[rounds.kind]}: the rounds`, [intro, ...rows]);
}

function turtleBlock(sim: SimApi): string {
  // Outside summer the block disappears, whatever the nest counts are.
  if (sim.time.season !== seasons.summer) return "";
  const { nests, eggPoach } = sim.wild;
  const { turtle } = sim.quests;
  // The tally is stored with its year. One left over from an earlier summer counts as 0, and then
  // no badge is shown.
  const chased = turtle?.year === sim.time.year ? turtle.chased : 0;
  const advice = comingTurtleNight(sim)
    ? boldTag("Poachers are about tonight: walk the beach after dark.")
    : "Walk the beach after dark if you hear poachers are about.";
  const state = `${nests} nests on the sand${eggPoach ? `, ${eggPoach} dug up by poachers` : ""}. ${advice} Hatch night is the last night of summer.`;
  return section("Turtle watch · Cedar Hollow Beach", [rowTag(state, chased ? successTag(`${chased} sent home`) : "")]);
}

function storyRow(game: TabGame, story: KnownStory): string {
  const { title, name, step, of, ready, goal } = story;
  // Checked only for stories that ask for goods. The remark is ready-made markup, so it is joined
  // on after the goal has been escaped; escaping the joined text would show its tags to the
  // player.
  const held = story.kind === "give" && pickForNeed(game, story.need) ? successTag(" (you have it)") : "";
  const task = ready ? successTag(`Done! Go and tell ${firstWord(name)}.`) : escapeMarkup(goal) + held;
  // Steps are stored from 0, so a story at step 0 of 3 reads "step 1 of 3".
  return rowTag(
    `${boldTag(title)} ${mutedTag(`· ${name} · step ${step + 1} of ${of}`)}<div class="desc">${task}</div>`,
  );
}

function hintRow({ hook, name, ask }: StoryHint): string {
  const first = firstWord(name);
  const advice = ask ? `Ask ${first}: "Anything on your mind?"` : `Get to know ${first} a little better first.`;
  return rowTag(`${escapeMarkup(hook)} ${mutedTag(advice)}`);
}

function trailBlock(trail: BottleTrail, letter: QuestsView["letter"], mabelLives: boolean): string {
  // The newest find is the last in the list and is the one quoted. Without any find the whole
  // block stays hidden, so the trail is not announced beforehand.
  const last = trail.found.at(-1);
  if (last === undefined) return "";
  // The count is capped at the number of notes, so the heading cannot claim more bottles than
  // there are.
  const title = `Ray Quist's bottles · ${Math.min(trail.found.length, bottleNotes.length)} of ${bottleNotes.length}`;
  return section(title, [
    rowTag(`${trailState(trail, letter, mabelLives)}<div class="desc">${tagged("i", "", `"${last}"`)}</div>`),
  ]);
}

function trailState({ landedDay, next }: BottleTrail, letter: QuestsView["letter"], mabelLives: boolean): string {
  // The order of the checks matters: a landed strongbox comes before a next bottle, and only when
  // neither applies is the strongbox still waiting under the float.
  if (landedDay) {
    const have = mabelLives
      ? boldTag(" Ray's letter is for Mabel Quist.")
      : " Ray's letter was for Mabel Quist. It can no longer be given to her.";
    // Keyed by the state of the letter. Only the "have" text depends on whether Mabel lives, since
    // a letter already given stays given. Without a letter state nothing is added.
    const fates = { have, given: " Mabel has her father's letter." };
    return `You found the Silver King strongbox on day ${landedDay}.${letter ? fates[letter] : ""}`;
  }
  if (next) return `Next bottle: ${boldTag(next.where)}.`;
  return boldTag(
    "The strongbox is under Mabel's red float, off the north shore of Dazediraz Lake. Cast beside the float.",
  );
}

function matterRow([label, text]: Matter): string {
  return rowTag(`<div class="quest-matter">${boldTag(label)}${tagged("span", "", text)}</div>`);
}

/**
 * Matters are gathered freely, including those with an empty text, and the filter at the end
 * removes the empty ones. The text helpers therefore return an empty string to say "not now".
 */
function otherMatters({ sim, firstDay, fishing }: TabGame): Matter[] {
  const morning = remapKeyHints(firstDay.goal());
  const matters: Matter[] = [
    ["The first morning", morning],
    ["Your wedding", weddingText(sim)],
    ...comingMeetings(sim).map(({ title, note }): Matter => [title, note]),
    ["A baby on the way", babyText(sim)],
    ["Dr. Fischer's campaign", remapKeyHints(sim.civic.goal)],
  ];
  for (const { name, fav } of sim.civic.members) if (fav) matters.push([`Councillor ${name}`, `Wants ${fav.label}`]);
  for (const { name, wants } of sim.citizens.filter(isPresent)) {
    if (wants) matters.push([name, `Wants ${countedItem(wants.qty, wants.item)}`]);
  }
  // At most five contracts are listed, so that they cannot crowd the later matters out of the
  // shared limit. One without a deadline shows its title alone.
  for (const { title, deadlineDay } of sim.contracts.active.slice(0, 5)) {
    matters.push(["Contract", deadlineDay ? `${title} (due day ${deadlineDay})` : title]);
  }
  const { invasion, upcoming } = sim.fishery;
  // Worked out before it is known whether there is an invasion; without one the text is "the farm
  // pond" but goes unused.
  const invaded = invasion?.body === "lake" ? "the lake" : "the farm pond";
  if (invasion) matters.push(["Snakehead bounty", `$25 for every snakehead kept from ${invaded}`]);
  for (const { name, inDays, registered } of upcoming) {
    // Only events the player has registered for are listed. Zero days reads "Today" instead of "In
    // 0 days".
    if (registered) matters.push([name, inDays === 0 ? "Today" : `In ${counted(inDays, "day")}`]);
  }
  matters.push(["Legends", legendsText(fishing.J)]);
  return matters.filter(([, text]) => text);
}

function weddingText(sim: SimApi): string {
  const wedding = comingWedding(sim);
  if (!wedding) return "";
  const partner = livingCitizen(sim, wedding.cid);
  const day = wedding.day === sim.time.day ? "Today" : `Saturday, day ${wedding.day}`;
  // If the partner is no longer living, the clause about waiting is left out and the rest of the
  // sentence still stands.
  const waiting = partner ? `. ${firstWord(partner.name)} will be waiting` : "";
  return `${day}, three in the afternoon, under the arch in the front yard${waiting}`;
}

function babyText({ family: { baby }, time }: SimApi): string {
  if (!baby) return "";
  // A due day that has come or passed gives "Any day now", so the countdown stays above zero: due
  // on day 12, day 9 reads about 3 days.
  return baby.due <= time.day ? "Any day now" : `Due in about ${counted(baby.due - time.day, "day")}`;
}

function legendsText({ legends, mounts }: FishingJournal): string {
  // Counted over the table of legends rather than over the player's record, so the number cannot
  // exceed the total printed beside it.
  const landed = countWhere(legendaryFish, ({ id }) => legends[id] !== undefined);
  const mounted = countWhere(legendaryFish, ({ id }) => mounts.includes(id));
  if (landed === 0) return "";
  return `${landed} of ${legendaryFish.length} landed${mounted ? `, ${mounted} on your farmhouse walls` : ""}`;
}

function doneRows({ sim, fishing }: TabGame): string[] {
  const { quests } = sim;
  const stories = storiesIn(quests, "done").map(({ title, name, done }) =>
    rowTag(`${boldTag(title)} ${mutedTag(`· ${name} · day ${done}`)}`),
  );
  // Sunny's forecasts need a living Sunny, while the other perks stay listed once earned, whatever
  // became of the person.
  const lasts = (perk: PerkKey) => quests.perks[perk] && (perk !== "sunny" || livingRegular(sim, perk));
  const perks = perkLines.filter(([perk]) => lasts(perk)).map(([, line]) => descTag(line));
  const finder = fishing.J.charms.finder
    ? [descTag("Layla's fish finder is clipped to your rod: a few more bites.")]
    : [];
  return [...stories, ...perks, ...finder];
}

function pastRoundsLine({ kind, day, n, lost, saved }: RoundsRecord): string {
  // With 5 on the list and 2 lost this reads "3 of 5 came through"; with none lost it reads "all 5
  // came through".
  const outcome = lost ? `${n - lost} of ${n} came through` : `all ${n} came through`;
  return descTag(`${roundsTitles[kind]} on day ${day}: ${outcome}${saved ? `, ${saved} you looked in on` : ""}.`);
}
