// The first chapter of every new farm: six carrot squares, a meal, a sale, and two carrots for Rosa's neighbours.
// A step is complete once its evidence is in, however early that came, and the pointer jumps over all that are.

import type { QuestCard } from "../../../api/hud";
import type { Citizen } from "../../../api/people";
import type { FirstDayApi, GuideEvidence, GuideFlag, MapPin } from "../../../api/quests";
import type { SavedSection } from "../../../api/save";
import type { TalkOpener, TopicReply } from "../../../api/talk";
import type { TalkPartner } from "../../../api/windows";
import { itemDefs } from "../../../core/items/registry";
import { fieldsOf, isOneOf, jsonCopy } from "../../../core/json";
import { countWhere } from "../../../core/lists";
import { meetingHours } from "../../../core/meeting-hours";
import type { RegularKey } from "../../../core/people/regulars";
import { capitalize, escapeMarkup } from "../../../core/text";
import { farmPond } from "../../../core/valley/layout";
import { isPositive, isRipeHarvest, livingCrops, livingRegular, partnerOf, savedFlags } from "../evidence";
import { pinAt } from "../spots";
import { boldTag, descTag, foldedTag, headingTag, mutedTag, rowTag, stepNotice, withKeys } from "../words";
import { DoorGuide } from "./door-guide";
import type { FirstCropStep } from "./first-crop-words";
import {
  firstCropGoal,
  firstCropLabels,
  firstCropLines,
  firstCropSteps,
  firstCropTexts,
  firstCropTitle,
  growingText,
  patchSquares,
} from "./first-crop-words";

// biome-ignore format: list
const guideFlags: readonly GuideFlag[] = ["met", "meal", "harvest", "sold", "buyer", "delivery", "declined", "fishing", "rainWatered"];
/**
 * Leads from a step to its evidence list, so complete can treat the three field steps alike.
 */
const tileLists = { till: "tilled", plant: "planted", water: "watered" } as const;
/** The steps that need somebody, and the evidence that they leave. */
const meetings: Partial<Record<FirstCropStep, readonly [RegularKey, GuideFlag]>> = {
  meet: ["mabel", "met"],
  buyer: ["rosa", "buyer"],
  delivery: ["rosa", "delivery"],
};
/**
 * A step without an entry has no pin of its own.
 */
const pinnedPlaces: Partial<Record<FirstCropStep, string>> = {
  meet: "farmhouse",
  sold: "stand",
  buyer: "supermarket",
  delivery: "supermarket",
};
/** What can be done while a step only waits: for the crop, or for an appetite. */
const errands: Partial<Record<FirstCropStep, readonly FirstCropStep[]>> = {
  harvest: ["buyer"],
  meal: ["sold", "buyer", "delivery"],
};
const waterStep = firstCropSteps.indexOf("water");
/**
 * Also serves as the number of steps in the card and the journal, which holds only while "done" is
 * last in the list.
 */
const doneStep = firstCropSteps.indexOf("done");
/**
 * One number for the reserve, the check and the amount taken, so that what is held back is just
 * what Rosa asks for.
 */
const deliveredCarrots = 2;
const soaked = 0.98;
/** In hours, for somebody who hurries. */
const wayToMarket = 1;

/**
 * Keeps a pointer into firstCropSteps and a record of evidence. Notes, rain, answers and absences
 * add evidence, then moveOn pushes the pointer past each completed step and announces the new one.
 * Goals, cards, pins and the journal are worked out from these two on request, so evidence must be
 * changed first and moveOn called after it.
 */
export class FirstCropGuide extends DoorGuide implements FirstDayApi {
  readonly version = 2;
  /**
   * Tiles are kept as distinct "x,y,z" texts, and flags are either true or absent. Evidence is
   * added but not withdrawn during play, so a crop that dies later does not undo a step.
   */
  E: GuideEvidence = savedEvidence(null);
  step = 0;
  /**
   * Ends her visits at the door, not the chapter: it is set after the watering step while later
   * steps remain.
   */
  gone = false;

  get cur(): { readonly id: string } {
    return { id: this.stepId };
  }

  get homeReady(): boolean {
    return this.E.watered.length >= patchSquares || !this.active;
  }

  /**
   * A pointer outside the list counts as "done".
   */
  private get stepId(): FirstCropStep {
    return firstCropSteps[this.step] ?? "done";
  }

  restore(section: SavedSection): void {
    const { id, gone, evidence } = fieldsOf(section);
    // The step is saved by id, so it survives a change in the order of the list. An unknown id
    // starts at 0, and the evidence then carries the pointer forward.
    this.step = isOneOf(firstCropSteps, id) ? firstCropSteps.indexOf(id) : 0;
    this.gone = Boolean(gone);
    this.E = savedEvidence(evidence);
    // Needs the evidence restored above. It is used instead of moveOn so that loading shows no
    // toast and plays no sound.
    this.skipCompleted();
  }

  serialize(): SavedSection {
    return { version: this.version, id: this.stepId, gone: this.gone, evidence: jsonCopy(this.E) };
  }

  goal(): string {
    return this.goalOf(this.stepId);
  }

  tracker(): QuestCard | null {
    return this.cardFor(this.stepId);
  }

  /**
   * An errand is offered only while the current step has no goal of its own, that is, while it
   * merely waits.
   */
  errand(): QuestCard | null {
    if (this.goal()) return null;
    const step = this.errandStep();
    if (step) return this.cardFor(step);
    return this.mayFish ? { title: firstCropTexts.growing, action: withKeys(firstCropTexts.pond) } : null;
  }

  waitingText(): string {
    if (this.stepId === "meal") return firstCropTexts.awaitingMeal;
    return this.stepId === "harvest" ? growingText(this.game, this.E) : "";
  }

  pin(): MapPin | null {
    const waits = !this.goal();
    // While waiting, an errand's place comes first, then the pond, then the place of the current
    // step.
    const step = (waits && this.errandStep()) || this.stepId;
    if (waits && step === this.stepId && this.mayFish)
      return { x: farmPond.cx, z: farmPond.cz, name: "Your pond", note: withKeys(firstCropTexts.pond) };
    const place = pinnedPlaces[step];
    return place ? pinAt(place, "Your first crop", this.goalOf(step)) : null;
  }

  /**
   * Two carrots are held back from the harvest until they are delivered or the chapter is
   * declined. The delivery flag is also set when Rosa is gone, which releases them.
   */
  foodReserve(item: string): number {
    const { harvest, delivery, declined } = this.E;
    return item === "carrot" && harvest && !delivery && !declined ? deliveredCarrots : 0;
  }

  journalHTML(): string {
    const steps = firstCropSteps.filter((id) => id !== "done");
    const rows = steps.map((id) => {
      if (this.complete(id)) return rowTag(mutedTag(`✓ ${firstCropLabels[id]}`));
      // Completed steps were returned above, so a step ahead of the pointer can already be ticked
      // while an earlier one is marked as next.
      return rowTag(id === this.stepId ? boldTag(`${firstCropLabels[id]} · Next`) : escapeMarkup(firstCropLabels[id]));
    });
    const completed = countWhere(steps, (id) => this.complete(id));
    // The first text that is not empty wins: declining outranks a goal, a goal outranks waiting,
    // and the closing text remains for when there is neither.
    const text = this.E.declined ? firstCropTexts.ownWay : this.goal() || this.waitingText() || firstCropTexts.finished;
    const list = this.active ? rows.join("") : foldedTag("guide", "What you did", rows.join(""));
    return headingTag(`${firstCropTitle} · ${completed} of ${doneStep}`) + descTag(text) + list;
  }

  /**
   * Records whatever evidence an activity leaves, regardless of the current step; this is how
   * steps can be completed early. The detail is unknown data, so its fields are read through
   * fieldsOf and checked before they count.
   */
  note(name: string, detail?: unknown): void {
    const { E } = this;
    const { crop, tiles, item, qty, money } = fieldsOf(detail);
    if (name === "till") addTile(E.tilled, detail);
    if (name === "plant" && crop === "carrot") addTile(E.planted, detail);
    // One watering can cover several tiles, and only those with carrots are counted.
    if (name === "water" && Array.isArray(tiles)) {
      for (const tile of tiles) if (fieldsOf(tile).crop === "carrot") addTile(E.watered, tile);
    }
    if (name === "eat" && isPositive(itemDefs[String(item)]?.eat)) E.meal = true;
    if (name === "harvest" && isRipeHarvest(detail, "carrot")) E.harvest = true;
    if (name === "sold" && item === "carrot" && isPositive(qty) && isPositive(money)) E.sold = true;
    // The flag makes this happen once: later casts, or casts after the chapter has ended, do not
    // begin the starter again.
    if (name === "cast" && this.active && !E.fishing) {
      E.fishing = true;
      this.game.starter.begin(true);
    }
    const who = name === "talk" && partnerOf(detail);
    // The door figure and the citizen both count as meeting her, as isGuide accepts either.
    if (who && this.isGuide(who)) E.met = true;
    if (who && this.regular(who)?.regular === "rosa") E.buyer = true;
    this.moveOn();
  }

  /**
   * Lets rain stand in for the can. A tile counts when its carrot is alive, was planted as
   * evidence, is at least 0.98 moist and has rain falling on it now.
   */
  checkRainWater(): void {
    const { E, game } = this;
    const before = E.watered.length;
    if (!this.active || before >= patchSquares) return;
    for (const tile of livingCrops(game.farm, "carrot")) {
      if (tile.moist < soaked || !E.planted.includes(tileText(tile))) continue;
      if (game.sim.sampleAir(tile.x, tile.z).rain > 0) addTile(E.watered, tile);
    }
    // Without a new tile there is nothing to announce, and rainWatered must stay unset, since it
    // adds the rain text to the next notice.
    if (E.watered.length === before) return;
    E.rainWatered = true;
    this.moveOn();
  }

  /**
   * Somebody may die or leave without any note being sent, so the pointer has to be tried again
   * from outside.
   */
  checkAbsent(): void {
    this.moveOn();
  }

  talk(): TalkOpener {
    // The introduction, with its choice to accept or decline, is for the very first step only.
    if (this.step > 0) {
      return this.opener(this.say(this.stepId), {
        more: "What should I do next?",
        fishing: "About fishing in the pond",
      });
    }
    return this.opener([firstCropTexts.introduction], { yes: "Show me how to start", no: "I will find my own way" });
  }

  topic(topicId: string): TopicReply | null {
    switch (topicId) {
      case "yes":
        // Set here because the player has plainly met her, without waiting for a conversation
        // note.
        this.E.met = true;
        this.moveOn();
        return { lines: this.say(this.stepId), close: true };
      case "no":
        this.E.declined = true;
        // Jumps to the end directly, not through moveOn, so declining brings no toast of a
        // finished chapter. The evidence stays as it was, and the journal still counts only what
        // was done.
        this.step = doneStep;
        this.gone = true;
        this.game.hud.withdrawNotice("guide");
        return { lines: [withKeys(firstCropTexts.declined)], close: true };
      case "fishing":
        this.E.fishing = true;
        this.game.starter.begin(true);
        return { lines: [withKeys(firstCropTexts.fishing)], close: true };
      case "more": {
        const next = this.goal() || this.waitingText() || "Meet your neighbours when you have time.";
        return { lines: [next, ...this.say(this.stepId)] };
      }
      default:
        return null;
    }
  }

  extendTalk(who: TalkPartner, record: TalkOpener): TalkOpener {
    const { harvest, sold, delivery, declined } = this.E;
    const key = this.regular(who)?.regular;
    // Copies, so that the record passed in is left unchanged.
    const lines = [...record.lines];
    const topics = [...record.topics];
    // The offer appears once the harvest and the sale are in, even if the pointer is still at
    // another step, such as the meal.
    if (key === "rosa" && harvest && sold && !delivery && !declined) {
      lines.push(...this.say("delivery"));
      topics.unshift({ id: "fd:carrots", label: "Two carrots for your neighbours" });
    }
    if (key === "mabel" || key === "eli") topics.unshift({ id: "fd:fishing", label: "I would like to try fishing" });
    // Added last and at the front, so with Mabel this question stands above the one about fishing.
    if (key === "mabel" && this.active) topics.unshift({ id: "fd:next", label: "What should I do next on my farm?" });
    return { ...record, lines, topics };
  }

  /**
   * Checks again who is being spoken to, and returns null for topics that are not this guide's.
   */
  topicFor(who: TalkPartner, topicId: string): TopicReply | null {
    const citizen = this.regular(who);
    if (!citizen) return null;
    const key = citizen.regular;
    if (topicId === "fd:fishing" && (key === "mabel" || key === "eli")) return this.topic("fishing");
    if (topicId === "fd:next" && key === "mabel") return this.topic("more");
    return topicId === "fd:carrots" && key === "rosa" && !this.E.declined ? this.deliverTo(citizen) : null;
  }

  private deliverTo(rosa: Citizen): TopicReply {
    const { E } = this;
    const { farm, sim, onboarding } = this.game;
    if (E.delivery) return { lines: ["Those carrots are already with our neighbours. Thank you."] };
    // Talking to Rosa leaves the buyer evidence, so that part is normally met by the time she is
    // asked.
    if (!E.harvest || !E.sold || !E.buyer) {
      return { lines: ["Bring your first harvest to market and introduce yourself before this delivery."] };
    }
    // Checked before anything is taken or marked, so a short bag leaves both carrots and evidence
    // untouched.
    if (farm.count("carrot") < deliveredCarrots) {
      const reminder =
        "Bring two carrots in your bag. Grow another patch; buy carrot seeds in {F} if needed. Keep food for yourself too.";
      return { lines: [withKeys(reminder)] };
    }
    farm.take("carrot", deliveredCarrots);
    E.delivery = true;
    // A missing or zero relation starts from 0.35 and becomes 0.39; 0.5 becomes 0.54, and 0.98
    // stops at 1.
    rosa.relation = Math.min(1, (rosa.relation || 0.35) + 0.04);
    sim.player.reputation = Math.min(100, sim.player.reputation + 1);
    onboarding.note("helped");
    // Comes after the delivery flag, without which the pointer could not pass this step.
    this.moveOn();
    return { lines: this.say("done"), topics: [], close: true };
  }

  private goalOf(id: FirstCropStep): string {
    return withKeys(firstCropGoal(this.game, id, this.E));
  }

  private cardFor(id: FirstCropStep): QuestCard | null {
    const action = this.goalOf(id);
    if (!action) return null;
    // Counts evidence over all steps, so it can exceed the number of steps before the one shown.
    const completed = countWhere(firstCropSteps, (step) => this.complete(step));
    return { title: firstCropTitle, action, step: firstCropSteps.indexOf(id) + 1, total: doneStep, completed };
  }

  /** Fishing is optional, and is proposed once, to somebody with nothing else to do. */
  private get mayFish(): boolean {
    const { hour } = this.game.sim.time;
    // Offered from 6 up to but not including 20, and only during the wait for the harvest.
    return this.stepId === "harvest" && !this.E.fishing && hour >= 6 && hour < 20;
  }

  /** Nobody is sent to a market that closes before they come, or to somebody who is gone. */
  private errandStep(): FirstCropStep | undefined {
    const { hour } = this.game.sim.time;
    const { from, until } = meetingHours.rosa;
    // The last hour is left out for the walk: were the market to close at 18, the errand would
    // stop at 17.
    const marketOpen = hour >= from && hour < until - wayToMarket;
    // The list's order is the priority. For the meal, selling comes first and needs no open
    // market; the two errands with Rosa need both the hour and her presence.
    return errands[this.stepId]?.find(
      (id) => !this.complete(id) && (id === "sold" || (marketOpen && !this.lacksPartner(id))),
    );
  }

  /** Whether whoever the step needs has died or left. */
  private lacksPartner(id: FirstCropStep): boolean {
    const meeting = meetings[id];
    return meeting !== undefined && !livingRegular(this.game.sim, meeting[0]);
  }

  private complete(id: FirstCropStep): boolean {
    // Counts distinct tiles over time, not living plants, and extra tiles do no harm.
    if (id === "till" || id === "plant" || id === "water") return this.E[tileLists[id]].length >= patchSquares;
    // The step "meet" has its evidence under "met"; the others share their name with their flag.
    // "done" is never complete, which keeps it out of the counts.
    return id !== "done" && this.E[id === "meet" ? "met" : id] === true;
  }

  /** Whoever has died or left says nothing. */
  private say(id: FirstCropStep): string[] {
    return firstCropLines[id]
      .filter(([speaker]) => !speaker || livingRegular(this.game.sim, speaker))
      .map(([speaker, text]) => withKeys(speaker ? `${capitalize(speaker)}: "${text}"` : text));
  }

  private skipCompleted(): void {
    // Stops at the first step without evidence. If the pointer is at planting while planting and
    // watering are both in, it passes both in one call.
    for (; this.active; this.step++) {
      const meeting = meetings[this.stepId];
      // Somebody who is gone cannot be met, so the evidence is granted and the chapter can still
      // be finished. This happens only when the pointer reaches that step.
      if (meeting && this.lacksPartner(this.stepId)) this.E[meeting[1]] = true;
      if (!this.complete(this.stepId)) break;
    }
    // Runs on every call, including after loading, so a farm already past watering finds her gone
    // from the door.
    if (this.step > waterStep) this.gone = true;
  }

  private moveOn(): void {
    const { hud, audio, civic } = this.game;
    const before = this.step;
    this.skipCompleted();
    // Most notes change nothing, and returning here keeps them silent. Several steps passed at
    // once give a single toast, for the step where the pointer stopped.
    if (this.step === before) return;
    // The rain text belongs only to the move that crosses the watering step, not to later ones.
    const rain = this.E.rainWatered && before <= waterStep && this.step > waterStep ? firstCropTexts.rain : "";
    const lines = this.say(this.stepId);
    const headline = this.active ? "Your next step" : "Your farm feeds the neighbourhood";
    // If nobody is left to speak the step's lines, the goal is shown instead.
    hud.toast(stepNotice("guide", headline, rain, ...(lines.length > 0 ? lines : [this.goal()])));
    // Makes CivicPresence refresh the quest card on its next update, so the card does not lag
    // behind the toast.
    civic.viewT = 0;
    audio.play(this.active ? "ribbon" : "coin");
  }
}

/** "x,y,z"; empty for anything that is no cell. */
function tileText(tile: unknown): string {
  const { x, y, z } = fieldsOf(tile);
  // A missing or fractional coordinate makes the whole text empty, which addTile then refuses.
  return [x, y, z].every(Number.isInteger) ? `${x},${y},${z}` : "";
}

function addTile(tiles: string[], tile: unknown): void {
  const text = tileText(tile);
  // Duplicates are dropped because completion goes by the length of the list: watering one square
  // six times must count once.
  if (text && !tiles.includes(text)) tiles.push(text);
}

/**
 * Builds evidence from a save of any shape. Entries that are not three whole numbers are dropped,
 * repeats are merged and unknown flags ignored; null gives three empty lists, the state of a new
 * farm.
 */
function savedEvidence(saved: unknown): GuideEvidence {
  const isTile = (text: unknown) => typeof text === "string" && /^[-+]?\d+,[-+]?\d+,[-+]?\d+$/.test(text);
  const tilesOf = (list: unknown) => (Array.isArray(list) ? [...new Set<string>(list.filter(isTile))] : []);
  const { tilled, planted, watered } = fieldsOf(saved);
  return {
    tilled: tilesOf(tilled),
    planted: tilesOf(planted),
    watered: tilesOf(watered),
    ...savedFlags(saved, guideFlags),
  };
}
