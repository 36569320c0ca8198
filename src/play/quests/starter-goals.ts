// Five goals that introduce fishing, done in any order. Their record lives in the fishing journal and is saved with it.

import type { GameApi } from "../../api/game";
import type { QuestCard } from "../../api/hud";
import type { MapPin, StarterGoalsApi } from "../../api/quests";
import { licensePrices } from "../../core/fish/gear";
import { insideRect, planeLength } from "../../core/geometry";
import { fieldsOf, isRecord } from "../../core/json";
import { finiteOr } from "../../core/math";
import { betweenText, hoursText, meetingHours } from "../../core/meeting-hours";
import { capitalize } from "../../core/text";
import { namedAreas, townLake } from "../../core/valley/layout";
import { lotDef } from "../../core/valley/lots";
import { isOutOfPlay, isPositive, livingRegular } from "./evidence";
import { cellCentre } from "./spots";
import { boldTag, descTag, headingTag, mutedTag, rowTag, stepNotice, withKeys } from "./words";

/**
 * Judges five goals each time a countdown runs out, and shows the progress as notices, a quest
 * card, a map pin and a journal section. An update either starts the record or marks newly met
 * goals, announces them, and gives the reward when none is left. All of this reads one record in
 * the fishing journal, which is checked when first seen and then changed in place. Goals can be
 * met in any order, but the one shown as next is the first unmet in table order. New tackle
 * reaches the record through note, which also makes the next update judge without waiting.
 */
type StarterGame = Pick<GameApi, "sim" | "player" | "fishing" | "firstDay" | "hud" | "audio" | "mode">;
type GoalId = "license" | "bait" | "lake" | "harbor" | "kinds";
type StarterGoal = { id: GoalId; label: string; goal: string };

/**
 * This shape is saved with the journal, so a field added here must also be restored in
 * savedRecord, or it is lost on the next load.
 */
interface StarterRecord {
  /** The days on which the goals began, each was met, and all were (0 until then). */
  on: number;
  /**
   * An unmet goal has no key at all, because completed counts the keys and not the values.
   */
  done: Partial<Record<GoalId, number>>;
  fin: number;
  /** 1 once tackle was added, and once the harbor was reached, while the goals ran. */
  got: number;
  harbor: number;
}

// biome-ignore format: table
const starterGoalDefs: readonly StarterGoal[] = [
  { id: "license", label: "A freshwater license", goal: `Fishing: buy a freshwater license ($${licensePrices.fresh}): journal ({J}), Tackle shop.` },
  { id: "bait", label: "Replenish your tackle", goal: "Fishing: replenish your tackle by obtaining additional bait or a lure: buy from {J}, Tackle shop, or find bait with {E}." },
  { id: "lake", label: "A fish from Dazediraz Lake", goal: "Fishing: catch a fish in Dazediraz Lake, south of town." },
  { id: "harbor", label: "Discover the harbor at the Shores", goal: `Fishing: explore the harbor at Dazediraz Shores. Reaching the area completes this step; no conversation is required. Shop staff are inside ${hoursText(meetingHours.shopkeepers)}.` },
  { id: "kinds", label: "Five kinds of fish", goal: "Fishing: catch five kinds of fish" },
];
/**
 * The word "five" is also written out in the goal's label and text and in the closing notice, so a
 * new target means changing those too.
 */
const starterKindsTarget = 5;
const title = "Getting started on the water";

/**
 * The {J} stays in the text until withKeys replaces it, so every text built from this one must
 * pass through withKeys before it is shown.
 */
const harborShopHoursText = `Harbor shop staff are inside between ${betweenText(meetingHours.shopkeepers)}. Before opening or after closing, order licenses and supplies anywhere from {J}, Tackle shop, by phone.`;
const starterIntroText = `A new farm starts with 24 worms and 12 bread dough, with worms selected. The selected bait is attached by itself when you cast. Every launched cast uses one natural bait, even with a lure or fly; the fishing display shows that bait and how much is left. Choose the bait for lures and flies in the journal's Tackle shop; {T} changes tackle after reeling in. Bait is used up, while lures can be reused unless lost. Replenishing means obtaining more bait or a lure, even while starter supplies remain. ${harborShopHoursText}`;
const harborFoundText = `You have discovered Dazediraz Harbor. Reaching the area completes this step without any conversation: your journal records it, and the harbor pin is cleared. The fish market buys your catches, and the slipway is where a skiff waits once you have bought one. ${harborShopHoursText} No shopkeeper needs to be present for phone orders.`;

export class StarterGoals implements StarterGoalsApi {
  /**
   * Starts at 0, so the first update in play judges at once.
   */
  private countdown = 0;
  /** The journal's record, once it has been checked. */
  private checked: StarterRecord | null = null;

  constructor(private readonly game: StarterGame) {}

  /** The record while the goals run. */
  private get running(): StarterRecord | null {
    const record = this.record();
    return record && !record.fin ? record : null;
  }

  /**
   * Does nothing if a record exists, finished or not, so the goals can't start twice; force skips
   * only the test of the first day.
   */
  begin(force = false): void {
    const { firstDay, fishing, sim, hud } = this.game;
    if ((firstDay.version === 2 && !force && !firstDay.E.fishing) || this.record()) return;
    const record: StarterRecord = { on: sim.time.day, done: {}, got: 0, harbor: 0, fin: 0 };
    // The journal and checked must hold the same object. Otherwise record() would take this one
    // for a loaded save and put a rebuilt copy in its place, and the marks made below could miss
    // the journal.
    fishing.J.starter = record;
    this.checked = record;
    // Judging before the notice lets earlier progress count: a license already held for this year
    // is marked with the starting day. Bait can't be met here, as got is still 0.
    const met = this.judge(record);
    if (!this.next()) {
      record.fin = record.on;
      return;
    }
    hud.toast(
      stepNotice(
        "starter",
        title,
        withKeys(`Five fishing goals are now in your journal ({J}), Quests. ${starterIntroText}`),
      ),
    );
    // Only the harbor gets its own notice at the start; other goals met already are just marked in
    // the journal.
    if (record.done.harbor) this.announceDone(met.filter(({ id }) => id === "harbor"));
  }

  note(name: string): void {
    const record = this.running;
    if (record && name === "bait") record.got = 1;
    // Cleared for any name, so that whatever was reported is judged on the next update.
    this.countdown = 0;
  }

  update(dt: number): void {
    const { firstDay, audio } = this.game;
    this.countdown -= dt;
    // While out of play the countdown stays at or below 0, so the check comes with the first
    // update back in play.
    if (this.countdown > 0 || isOutOfPlay(this.game)) return;
    this.countdown = 1;
    const record = this.record();
    if (!record && (firstDay.version === 2 || !firstDay.active || firstDay.gone)) this.begin();
    // After begin, the local record is still null, so this update ends here. begin has judged the
    // goals itself, and the next check follows a countdown later.
    if (!record || record.fin) return;
    const met = this.judge(record);
    if (met.length === 0) return;
    if (record.done.harbor) record.harbor = 1;
    this.announceDone(met);
    if (this.next()) audio.play("ribbon");
    else this.finish(record);
  }

  goal(): string {
    const next = this.next();
    return next ? this.goalOf(next) : "";
  }

  tracker(): QuestCard | null {
    const next = this.next();
    if (!next) return null;
    // The step is the goal's place in the table, not the number met. With only the lake and harbor
    // done, the card shows step 1 of 5 and 2 completed.
    const step = starterGoalDefs.indexOf(next) + 1;
    return { title, action: this.goalOf(next), step, total: starterGoalDefs.length, completed: this.completed() };
  }

  /**
   * The license, bait and harbor goals share the pin at the door of hb_bait, and the goal of five
   * kinds has none, since it is tied to no one place.
   */
  pin(): MapPin | null {
    const next = this.next();
    const name = "Getting started";
    if (!next || next.id === "kinds") return null;
    if (next.id === "lake") return { x: townLake.cx, z: townLake.cz, name, note: "Catch a fish here." };
    const task =
      next.id === "harbor"
        ? "Discover the harbor by reaching this area. No conversation is required."
        : `${next.label}: order from {J}, Tackle shop, anywhere (by phone).`;
    return { ...cellCentre(lotDef("hb_bait").door), name, note: withKeys(`${task} ${harborShopHoursText}`) };
  }

  journalHTML(): string {
    const record = this.running;
    if (!record) return "";
    const rows = starterGoalDefs.map(({ id, label, goal }) => {
      if (record.done[id]) return rowTag(`✓ ${mutedTag(label)}`);
      const count = id === "kinds" ? mutedTag(` · ${this.kindsText()}`) : "";
      // The subject must go before capitalize runs, so that "Fishing: catch five..." becomes
      // "Catch five...".
      return rowTag(boldTag(label) + count + descTag(capitalize(withoutSubject(withKeys(goal)))));
    });
    const heading = headingTag(`${title} · ${this.completed()} of ${starterGoalDefs.length}`);
    return heading + descTag(withKeys(starterIntroText)) + rows.join("");
  }

  /** A load replaces the journal, and brings the record back unchecked. */
  private record(): StarterRecord | null {
    const { J } = this.game.fishing;
    if (!isRecord(J.starter)) return null;
    // Compared by identity: a record not seen before is rebuilt once and written back, so later
    // changes to it are made in the journal's own object.
    if (!Object.is(J.starter, this.checked)) {
      this.checked = savedRecord(J.starter);
      J.starter = this.checked;
    }
    return this.checked;
  }

  private next(): StarterGoal | undefined {
    const record = this.running;
    return record ? starterGoalDefs.find(({ id }) => !record.done[id]) : undefined;
  }

  private completed(): number {
    return Object.keys(this.record()?.done ?? {}).length;
  }

  private kinds(): number {
    return Object.keys(this.game.fishing.J.species).length;
  }

  private kindsText(): string {
    // Capped at the target, so seven kinds still read "5 of 5".
    return `${Math.min(starterKindsTarget, this.kinds())} of ${starterKindsTarget}`;
  }

  private goalOf({ id, goal }: StarterGoal): string {
    return id === "kinds" ? `${goal} (${this.kindsText()}).` : withKeys(goal);
  }

  /** Marks the goals that are newly met, and answers them. */
  private judge(record: StarterRecord): StarterGoal[] {
    // A met goal is never judged again, so the license goal stays done after the year of that
    // license ends.
    const met = starterGoalDefs.filter(({ id }) => !record.done[id] && this.check(id, record));
    for (const { id } of met) record.done[id] = this.game.sim.time.day;
    return met;
  }

  private check(id: GoalId, record: StarterRecord): boolean {
    const { sim, fishing, player } = this.game;
    switch (id) {
      case "license":
        return sim.fishery.license.fresh === sim.time.year;
      case "bait":
        return record.got === 1;
      case "lake":
        return Object.values(fishing.J.species).some((log) => log?.waters.lake);
      case "harbor":
        return record.harbor === 1 || isAtHarbor(player.pos[0], player.pos[2]);
      case "kinds":
        return this.kinds() >= starterKindsTarget;
    }
  }

  private announceDone(goals: readonly StarterGoal[]): void {
    const harbor = goals.some(({ id }) => id === "harbor");
    // Read after judge has marked the goals, so this is already the following goal, or empty when
    // all are met.
    const next = this.goal();
    const body = [
      `Completed: ${goals.map(({ label }) => label).join("; ")}.`,
      harbor && withKeys(harborFoundText),
      next ? `Next: ${withoutSubject(next)}` : "All five fishing goals are complete.",
    ];
    // The harbor may be the first goal met or the last: neither the opening nor Eli's word is to take its place.
    const [subject, headline] = harbor ? ["harbor", "Harbor discovered"] : ["starter", "Fishing progress"];
    this.game.hud.toast(stepNotice(subject, headline, body.filter(Boolean).join(" ")));
  }

  private finish(record: StarterRecord): void {
    const { sim, fishing, hud, audio } = this.game;
    // Setting fin ends the running state, so the card, pin and journal section go away and update
    // never reaches the reward again.
    record.fin = sim.time.day;
    fishing.giveBait("spinner", 3);
    const name = livingRegular(sim, "eli")?.name ?? "The fishing guide at the harbor";
    const body =
      '"Five kinds already, and you found your way down to the harbor. Not bad for a farmer. I sent you three of my spinners, on the house." Three spinners have already been added to your tackle; there is nothing to collect at the shop.';
    hud.toast(stepNotice("starter", `${name} heard about you`, body));
    audio.play("trophy");
  }
}

function withoutSubject(goal: string): string {
  return goal.replace(/^Fishing: /, "");
}

/**
 * The harbor counts as reached inside its area or less than 30 from either shop's door, measured
 * on the ground plane without height.
 */
function isAtHarbor(x: number, z: number): boolean {
  const nearShop = (lotId: string) => planeLength(lotDef(lotId).door[0] - x, lotDef(lotId).door[1] - z) < 30;
  return insideRect(namedAreas.harbor, x, z, 8) || nearShop("hb_bait") || nearShop("hb_fish");
}

/**
 * Only ids from the table are copied, so unknown keys in a save are dropped and the completed
 * count can't pass five.
 */
function savedRecord(saved: Record<string, unknown>): StarterRecord {
  const done: StarterRecord["done"] = {};
  for (const { id } of starterGoalDefs) {
    const day = fieldsOf(saved.done)[id];
    if (isPositive(day)) done[id] = day;
  }
  return {
    on: finiteOr(saved.on),
    done,
    got: saved.got ? 1 : 0,
    harbor: saved.harbor ? 1 : 0,
    fin: finiteOr(saved.fin),
  };
}
