// @vitest-environment happy-dom
// @runs alone
// The trackers on the real valley and in the real town, each test from a guide that has just begun.

import { beforeAll, beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import type { CountedVote } from "../../api/civic";
import type { FarmTile } from "../../api/farm";
import type { CoolerFish } from "../../api/fishing-journal";
import type { QuestCard } from "../../api/hud";
import type { Citizen } from "../../api/people";
import type { PersonDrawn } from "../../api/town";
import type { TalkPartner } from "../../api/windows";
import { fishSpecies } from "../../core/fish/species";
import { rectCentre } from "../../core/geometry";
import { fieldsOf, jsonCopy } from "../../core/json";
import { rebindKey, remapKeyHints, setKeyRemap } from "../../core/keys";
import { span } from "../../core/math";
import type { RegularKey } from "../../core/people/regulars";
import { seasons } from "../../core/time";
import { fixedBuilding } from "../../core/valley/buildings";
import { lotDef } from "../../core/valley/lots";
import { startTestGame, type TestGame } from "../../game/test-game";
import type { Sim } from "../../sim/assembly/make-api";
import { regularStories } from "../../sim/talk/stories/story-table";
import { find } from "../../ui/dom";
import { FirstCropGuide } from "./guide/first-crop-guide";
import { savedGuide } from "./guide/saved-guide";
import { type CardGame, pickQuestTracker } from "./quest-card";
import { campaignPin } from "./quest-pins";
import { bottleNotes } from "./stories/bottle-trail";
import { withKeys } from "./words";

/**
 * One game serves every test. It is started once and reset before each test, but changes made to
 * the town can outlive the reset, so tests that alter citizens, contracts or rounds put them back
 * themselves.
 */
let page: TestGame;
let game: TestGame["game"];

const mabelAtTheDoor: TalkPartner = { kind: "civic", id: "farm-guide" };
/**
 * The span includes both ends, so this makes six squares, x 0 to 5, which is the "6" in the hoeing
 * task's "1/6".
 */
const squares = span(0, 5).map((x) => ({ x, y: 46, z: 0, crop: "carrot" }));
/**
 * Growth 1 is ripe. A test that needs an unripe carrot spreads this and lowers the growth.
 */
const ripeCarrot = { crop: "carrot", n: 2, growth: 1, health: 1 };

beforeAll(async () => {
  page = await startTestGame();
  game = page.game;
});
// The reset comes first, so that the new guide and the emptied trackers start from the reset game.
// Restoring null or an empty object stands for a player without a save.
beforeEach(() => {
  page.reset();
  game.firstDay = new FirstCropGuide(game);
  game.onboarding.restore(null);
  game.connections.restore(null);
  game.fishing.restore({});
  game.farm.stats.earned = 0;
  game.questFocus = null;
});

/**
 * Throws at once for a missing regular, so a test fails with the name instead of on an undefined
 * field later.
 */
function citizen(key: RegularKey): Citizen {
  const found = game.sim.citizens.find(({ regular }) => regular === key);
  if (!found) throw new Error(`The town has no ${key}.`);
  return found;
}

/** Through the real conversation window. */
function say(who: TalkPartner | RegularKey, ...labels: string[]): void {
  // A string is taken as a regular's key and looked up; an object, such as Mabel at the door, is
  // passed on as it is.
  game.windows.openTalk(typeof who === "string" ? { kind: "citizen", id: citizen(who).id } : who);
  for (const label of labels) {
    // The buttons are searched afresh for every label, because a click may replace the choices on
    // offer. A part of the button's text is enough, and the first match wins.
    const button = [...document.querySelectorAll("button")].find(({ textContent }) => textContent?.includes(label));
    if (!button) throw new Error(`Nobody offers "${label}".`);
    button.click();
  }
  game.closeUI();
}

function card(): QuestCard | null {
  // Notes and talks may take effect only at a tracker's next update, so each gets one before the
  // card is chosen. The first-day guide is not among them. Calling this for its effect alone is
  // therefore meaningful.
  for (const tracker of [game.starter, game.onboarding, game.connections]) tracker.update(1);
  return pickQuestTracker(game);
}

function growPatch(): void {
  // Hoeing and planting are noted square by square, watering once with the whole list of tiles.
  for (const square of squares) for (const work of ["till", "plant"]) game.firstDay.note(work, square);
  game.firstDay.note("water", { tiles: squares });
}

/**
 * Brings the player past the home chapter without the carrot lessons: Mabel is declined, the two
 * house steps are noted and one carrot is sold. The next card is then "Food from your own
 * kitchen".
 */
function settleIn(): void {
  say(mabelAtTheDoor, "I will find my own way");
  for (const step of ["wash", "rest"]) game.onboarding.note(step);
  game.farm.add("carrot", 1);
  game.sell("carrot", 1);
}

describe("the first crop", () => {
  test("leads from Mabel's door to Rosa's neighbours, across a save", () => {
    const drawn: PersonDrawn[] = [];
    game.civic.draw(game.ents, drawn);
    expect(drawn.map(({ civic }) => civic)).toContain("farm-guide");
    say(mabelAtTheDoor, "Show me how to start");
    // Three notes, yet the card must say 1/6: the repeated square counts once and the one with a
    // fractional x does not count.
    for (const square of [squares[0], squares[0], { x: 0.5, y: 1, z: 1 }]) game.firstDay.note("till", square);
    expect(card()?.action).toMatch(/^Hoe .* 1\/6\.$/);
    growPatch();
    expect(game.firstDay.here()).toBe(false);
    // At growth 0.9 the harvest is not accepted and the step stays. The same note with growth 1
    // then moves the guide on.
    game.firstDay.note("harvest", { ...ripeCarrot, growth: 0.9 });
    expect(game.firstDay.cur.id).toBe("harvest");
    game.firstDay.note("harvest", ripeCarrot);
    expect(card()?.title).toBe("Make yourself at home");

    // The guide is rebuilt from a JSON copy, as a save file would give it, and all later steps run
    // on the rebuilt one.
    game.firstDay = savedGuide(game, jsonCopy(game.firstDay.serialize()));
    game.farm.add("carrot", 3);
    game.nutrition.food = 30;
    game.eat("carrot");
    game.sell("carrot", 1);
    expect(game.quests.pins()[0].note).toMatch(/^Meet Rosa/);
    say("rosa", "Two carrots");
    // Of three carrots one was eaten and one sold, so a single carrot remains. Rosa wants two: the
    // delivery stays open, nothing is taken, and two carrots are held in reserve from being used
    // as food.
    expect([game.firstDay.cur.id, game.farm.count("carrot"), game.foodReserve("carrot")]).toEqual(["delivery", 1, 2]);
    game.farm.add("carrot", 1);
    expect(game.sim.civic).toMatchObject({ requiresIntro: true, invitationReady: false });
    say("rosa", "Two carrots");
    // Called for its updates, not its result. Only after the delivery is the invitation expected
    // to be ready, as the check before it shows.
    card();
    expect([game.firstDay.active, game.farm.count("carrot"), game.sim.civic.invitationReady]).toEqual([false, 0, true]);
  });

  test("the card always has a task while the carrots grow, and the journal tracks one chapter", () => {
    const { farm, connections, onboarding, sim } = game;
    sim.skipTo(12);
    const tile = { ...squares[0], moist: 1, growth: 0.5, health: 1 } as FarmTile;
    farm.tiles.set(-1, tile);
    onTestFinished(() => void farm.tiles.delete(-1));
    game.nutrition.food = 60;
    say(mabelAtTheDoor, "Show me how to start");
    growPatch();
    // Splitting on the marker gives one piece more than there are markers, hence the minus 1. Both
    // trackers' pages are joined, so a chapter tracked in each would count as 2.
    const tracked = () => (game.onboarding.journalHTML() + connections.journalHTML()).split("· Tracking").length - 1;
    expect([card()?.title, tracked()]).toEqual(["Make yourself at home", 1]);
    for (const step of ["wash", "rest"]) onboarding.note(step);
    expect([card()?.title, tracked()]).toEqual(["Food from your own kitchen", 1]);
    farm.add("bread", 1);
    connections.note("cook", { item: "bread", qty: 1 });
    expect(card()?.action).toMatch(/fridge or a chest/);
    connections.note("store", { item: "bread", qty: 1, kind: "fridge", direction: "in", owned: true });
    // With the kitchen steps done the card falls back to the crop. Once Rosa is dead the same
    // situation must give another title and point to the pond.
    expect(card()).toMatchObject({ step: 8, mark: { name: "Your first crop" } });
    const rosa = citizen("rosa");
    rosa.deceased = true;
    onTestFinished(() => void Object.assign(rosa, { deceased: false }));
    expect(card()).toMatchObject({ title: "Your first crop is growing", mark: { name: "Your pond" } });
    // The object already in the tile map is changed in place. Drying it to 0.2 must bring up the
    // watering task for exactly this one tile.
    tile.moist = 0.2;
    expect(card()?.action).toMatch(/thirsty.* 1 to go/);
  });

  test("nobody waits for the dead", () => {
    for (const gone of [citizen("mabel"), citizen("rosa")]) {
      gone.deceased = true;
      onTestFinished(() => void Object.assign(gone, { deceased: false }));
    }
    // With Mabel dead the step of meeting her is skipped, so the guide opens on step 2. A save
    // waiting for the buyer closes altogether, and an older save at step 0 goes straight to the
    // wheat.
    expect(card()?.step).toBe(2);
    game.firstDay = savedGuide(game, { version: 2, id: "buyer" });
    expect(game.firstDay.active).toBe(false);
    game.firstDay = savedGuide(game, { step: 0 });
    expect(card()?.action).toMatch(/^Water the wheat/);
  });

  test.each([
    [{ step: 7.9 }, "done"],
    [{ step: -3 }, "meet"],
    [{ step: 5, wheatHarvested: true }, "done"],
    [{ version: 2, id: "harvest" }, "harvest"],
    [{ version: 2, id: 4, evidence: { met: true, tilled: ["1,2,3", "1,2,3", 7, "a", "1,2", "2,2,2"] } }, "till"],
    [{ version: 2, evidence: { met: 1 } }, "meet"],
  ])("resumes %j at %s", (saved, step) => {
    // Saves without a version carry a step number, which may be fractional or out of range: 7.9
    // ends at "done", -3 at "meet". Version 2 goes by id, and by the evidence if the id is no
    // text. In the fifth row "met" is true and only two distinct squares are well formed, too few
    // of six, so the guide resumes at "till". In the last row 1 does not pass for true.
    game.firstDay = savedGuide(game, saved);
    expect(game.firstDay.cur.id).toBe(step);
  });

  test("names moved keys once, also where hints are remapped again", () => {
    // The two keys change places, so J reads F and F reads J. A second pass over the finished text
    // would swap them back unless withKeys had protected them; its invisible joiners are stripped
    // before comparing.
    rebindKey("KeyJ", "KeyF");
    onTestFinished(() => setKeyRemap(null));
    expect(remapKeyHints(withKeys("journal ({J}), stand ({F})")).replaceAll("\u2060", "")).toBe(
      "journal (F), stand (J)",
    );
  });
});

describe("the chapters", () => {
  test("whoever declined Mabel can still cook, and fill Rosa's order", () => {
    const { contracts } = (game.sim as Sim)._debug.S;
    // Accepting and filling the order changes the town's contracts, which outlive the test, so a
    // copy is taken first and written back.
    const before = jsonCopy(contracts);
    onTestFinished(() => void Object.assign(contracts, before));
    settleIn();
    expect(card()?.title).toBe("Food from your own kitchen");
    const pages = JSON.stringify(game.hud.notices.serialize());
    expect(pages).toContain("Make yourself at home: find your room");
    // A player who declined Mabel must not find pages about the hoe or the growing carrots among
    // the notices.
    expect(pages).not.toMatch(/Select the hoe|While your carrots grow/);
    game.connections.note("cook", { item: "bread", qty: 1 });
    game.farm.add("bread", 1);
    game.nutrition.food = 40;
    expect(card()?.title).toBe("A small regular order");

    say("rosa", "Could I supply a small regular order?");
    // Found by its origin, because other contracts may be on offer at the same time.
    const order = game.sim.contracts.available.find(({ provenance }) => provenance === "rosa_intro");
    if (!order?.item) throw new Error("Rosa offered nothing.");
    expect(card()?.step).toBe(2);
    game.sim.contracts.accept(order.id);
    expect(card()?.action).toMatch(`${order.required} `);
    game.farm.add(order.item, order.required);
    // Selling exactly the required amount fills the order, and the next chapter takes the card.
    game.sell(order.item, order.required);
    expect(card()?.title).toBe("Make the daily work easier");
  });

  // biome-ignore format: table
  test.each<[string, object, string[]]>([
    ["cook", { item: "pan_fish", qty: 1 }, ["cook", "fishCook"]],
    ["cook", { item: "cheese", qty: 1 }, []],
    ["eat", { item: "bread" }, []],
    ["store", { item: "bread", qty: 1, kind: "fridge", direction: "in", owned: true }, ["store"]],
    ["store", { item: "bread", qty: 1, kind: "fridge", direction: "in", owned: false }, []],
    ["store", { item: "planks", qty: 1, kind: "chest", direction: "in", owned: true }, []],
    ["supper_served", { cid: 1, item: "fish_tacos" }, ["friend", "invite", "serve", "fishShare"]],
    ["fair", { year: 1, classes: [{ place: 0, v: null }] }, []],
    ["fair", { year: 1, classes: [{ place: 4, v: 2 }] }, ["specimen", "fair"]],
    ["talk", { kind: "civic", id: "seat:3" }, ["council"]],
  ])("the note %s %j completes %j", (name, detail, steps) => {
    // Every row starts from an empty record, so the finished steps come from this one note. The
    // order counts too: a served supper must complete four steps in sequence. Cheese, a fridge
    // that is not the player's own and planks in a chest complete nothing.
    game.connections.note(name, detail);
    expect(Object.keys(fieldsOf(fieldsOf(game.connections.serialize()).done))).toEqual(steps);
  });

  test("a finished home chapter is not announced as the end of all chapters", () => {
    // The town remembers the invitation of an earlier test.
    const uninvited = { ...game.sim.civic, invitationReady: false };
    // The invitation has to look absent only while the tracker is being restored, so the real
    // getter is put back straight afterwards.
    const civic = vi.spyOn(game.sim, "civic", "get").mockReturnValue(uninvited);
    game.onboarding.restore(null);
    civic.mockRestore();
    say(mabelAtTheDoor, "I will find my own way");
    card();
    const toasts = vi.spyOn(game.hud, "toast");
    // The two steps finish the home chapter, and the update announces it. The last toast must go
    // on to mention more stories.
    for (const step of ["wash", "rest"]) game.onboarding.note(step);
    game.onboarding.update(1);
    expect(toasts.mock.lastCall?.[0].body).toMatch(/your own bed\.\s+More stories/);
  });

  test("the farmhouse is shelter in winter", () => {
    const time = vi.spyOn(game.sim, "time", "get").mockReturnValue({ ...game.sim.time, season: seasons.winter });
    onTestFinished(() => time.mockRestore());
    // Outdoors is tried first, because a finished step stays recorded and would hide a wrong
    // result in the second case.
    const keptWarm = [false, true].map((indoors) => {
      game.indoors = indoors;
      game.connections.update(1);
      return fieldsOf(fieldsOf(game.connections.serialize()).done).winterWarm;
    });
    expect(keptWarm).toEqual([undefined, true]);
  });

  test("the card asks for a winter meal in winter only", () => {
    settleIn();
    const done = { cook: true, meal: true, store: true };
    // Winter is tracked by the player's own choice, the strongest claim it can have on the card,
    // and still must give way in spring.
    game.connections.restore({ done, offers: { winter: true }, tracked: "winter", explicit: true, announced: true });
    const time = vi.spyOn(game.sim, "time", "get");
    onTestFinished(() => time.mockRestore());
    // Until a return value is set the spy passes the real time through, so this reads the true
    // time once and both seasons are built from it.
    const { time: now } = game.sim;
    const titles = [seasons.winter, seasons.spring].map((season) => {
      time.mockReturnValue({ ...now, season });
      return card()?.title;
    });
    expect(titles).toEqual(["Care through your first winter", expect.not.stringContaining("winter")]);
  });

  test("the journal's buttons move the card, and leave unfolded what was", () => {
    settleIn();
    game.firstDay.topic("fishing");
    game.onboarding.note("file");
    card();
    game.windows.openFishingJournal();
    // Opened by hand before the presses. It is looked up again at the end, since the journal may
    // have been redrawn by then, and must still be open.
    find<HTMLDetailsElement>(document, '[data-key="chapter:winter"]').open = true;
    find(document, '[data-connection-track="fish"]').click();
    expect([card()?.title, game.questFocus]).toEqual(["A Friday fish supper", "connections"]);
    find(document, '[data-connection-later="fish"]').click();
    // Putting the supper off gives the card back to the kitchen chapter and also clears the focus
    // that tracking had set.
    expect([card()?.title, game.questFocus]).toEqual(["Food from your own kitchen", null]);
    find(document, '[data-onboard-track="town"]').click();
    expect(card()?.title).toBe("Your voice in Dazediraz");
    expect(find<HTMLDetailsElement>(document, '[data-key="chapter:winter"]').open).toBe(true);
  });

  test("the fishing goals begin when asked for, and end with Eli's spinners", () => {
    settleIn();
    game.fishing.giveBait("worm", 1);
    card();
    // Bait in hand is not enough to start the fishing goals. They stay empty until June has been
    // asked.
    expect(game.starter.goal()).toBe("");
    say("june", "About a Friday fish supper");
    game.sim.fish("license", { kind: "fresh" });
    card();
    expect(game.starter.tracker()).toMatchObject({ step: 2, completed: 1 });
    game.fishing.giveBait("worm", 1);
    // Five species are written straight into the journal, which saves the test from fishing for
    // them.
    for (const { id } of fishSpecies.slice(0, 5)) {
      game.fishing.J.species[id] = { n: 1, best: { w: 1 }, small: { w: 1 }, waters: { lake: 1 } };
    }
    game.player.spawnAt(...lotDef("hb_bait").door);
    // Read before the reward, so the check is for three more than before and not for a fixed
    // stock.
    const spinners = game.fishing.stock("spinner");
    card();
    card();
    expect([game.starter.goal(), game.fishing.stock("spinner")]).toEqual(["", spinners + 3]);
    const pages = game.hud.notices.serialize().pages.map(({ headline }) => headline);
    expect(pages).toEqual(expect.arrayContaining(["Harbor discovered", expect.stringContaining("heard about you")]));
  });
});

describe("the stories", () => {
  test("take the lightest fish that may be sold, and prize goods with their marks", () => {
    // The weight tells the fish apart and the flag marks one as unfit; the other fields are the
    // same for every perch.
    const perch = (w: number, unsafe?: true): CoolerFish => ({
      species: "perch",
      w,
      len: 9,
      water: "lake",
      q: 1,
      day: 1,
      h: 1,
      unsafe,
    });
    game.fishing.J.cooler.push(perch(3), perch(0.5, true), perch(2), perch(1));
    // Any four fish will do here, and the unfit one is counted. Four perch to be taken are
    // refused, since only three of them may go.
    expect(game.quests.have({ fish: { n: 4 } })).toBe(true);
    expect(game.quests.take({ fish: { n: 4, species: "perch" } })).toBeNull();
    game.quests.take({ fish: { n: 2, species: "perch" } });
    // Taking two removes the perch of 1 and 2. The one of 0.5 is lighter but unfit, so it stays,
    // as does the heaviest.
    expect(game.fishing.J.cooler.map(({ w }) => w)).toEqual([3, 0.5]);
    game.farm.add("pumpkin", 3);
    game.farm.addPrize("pumpkin", 3);
    expect(game.quests.take({ item: "@prizecrop", n: 2 })).toMatch(/^2 pumpkins?, prize quality$/);
    // All three pumpkins were prize ones. Taking two must lower the prize count along with the
    // stock, which leaves 1.
    expect(game.farm.prizeOf("pumpkin")).toBe(1);
  });

  test("six bottles lead to a strongbox that lies in the lake and comes up once", () => {
    const { quests, fishing } = game;
    // The same water gives its note once and null after that.
    expect([quests.bottleNote("harbor"), quests.bottleNote("harbor")]).toEqual([bottleNotes[0].note, null]);
    for (const { water } of bottleNotes.slice(1)) quests.bottleNote(water);
    const { x, z } = quests.pins().filter(({ name }) => name === "Ray Quist's strongbox")[0];
    expect(fishing.classify(x, z).type).toBe("lake");
    const lake = fishing.context({ type: "lake", depth: 4, cover: 0, x, z, hot: {} });
    // The reach ends just short of seven metres: at 6.9 east of the spot the cast brings up the
    // strongbox, at 7 it does not.
    expect([6.9, 7].map((east) => quests.trailPick(lake, { x: x + east, z })?.id)).toEqual(["strongbox", undefined]);
    quests.onStrongbox();
    // Once landed, the strongbox cannot be hooked again even on the very spot, and its 40 silver
    // dollars are in the player's stock.
    expect([quests.trailPick(lake, { x, z }), game.farm.count("silver_dollar")]).toEqual([null, 40]);
    expect(quests.journalHTML()).toContain("letter is for Mabel Quist");

    const mabel = citizen("mabel");
    // Mabel's story is accepted while she lives, so that her death has something to end. The
    // journal must then list the story as ended and stop offering the letter to her.
    game.sim.talkTopic(mabel.id, "q:yes");
    mabel.deceased = true;
    onTestFinished(() => {
      mabel.deceased = false;
    });
    game.sim.talkTopic(mabel.id, "q:about");
    expect(quests.journalHTML()).toMatch(/ended with Mabel Quist.*can no longer be given to her/s);
  });

  test("a Queen landed before Eli asks for her counts at once", () => {
    const eli = Object.assign(citizen("eli"), { relation: 1 });
    game.fishing.J.legends.tamqueen = { day: 1, w: 20, len: 36, kept: false };
    game.sim.talkTopic(eli.id, "q:yes");
    // Walks through every step but the last. Catch steps are met with a fish of weight 99, heavy
    // enough for any of them, and each step is then handed in.
    for (const step of regularStories.eli.steps.slice(0, -1)) {
      if (step.kind === "catch") game.sim.questNote("catch", { ...step.need, w: 99, hour: 6 });
      game.sim.talkTopic(eli.id, "q:hand");
    }
    // The last step must be ready without another catch, on the strength of the Queen already in
    // the journal.
    expect(game.quests.goal()).toBe("Eli: go and tell them.");
  });

  test("a bluegill landed before Wren asks for its weight counts at once", () => {
    const wren = Object.assign(citizen("wren"), { relation: 1 });
    const best = { w: 0.9, water: "Farm pond" };
    game.fishing.J.species.bluegill = { n: 1, best, small: best, waters: {} };
    game.sim.questNote("firstday");
    // Accepting and handing in the first step, which the note has just met, brings up the catch.
    // Its ready flag must be set although no fish was landed since.
    for (const topic of ["q:yes", "q:hand"]) game.sim.talkTopic(wren.id, topic);
    expect(game.sim.quests.stories.find(({ key }) => key === "wren")).toMatchObject({ kind: "catch", ready: true });
  });

  test("on the cold rounds, one press hands over a night's firewood", () => {
    const mabel = citizen("mabel");
    const entry = {
      cid: mabel.id,
      name: "",
      home: "",
      where: "",
      age: 76,
      visit: 0,
      meal: true,
      wood: false,
      died: false,
    };
    const { quests } = (game.sim as Sim)._debug.S;
    // Written directly into the town's state, so that the rounds need no cold spell. The one
    // person on the list has been fed but has neither a visit nor firewood.
    quests.rounds = { kind: "cold", day: 1, list: [entry], over: 0, helped: 0, saved: 0, lost: 0 };
    onTestFinished(() => void Object.assign(quests, { rounds: null }));
    game.farm.add("logs", 9);
    expect(game.quests.goal(true)).toContain("1 to go");
    say("mabel", "Logs");
    // One talk and one press settle everything for her. Nine logs less the four of a night leave
    // five.
    expect([game.quests.goal(true), game.farm.count("logs")]).toEqual(["", 5]);
  });
});

test("whom one has agreed to meet stands on the map and in the journal until it is over", () => {
  const { rom, name } = citizen("sunny");
  if (!rom) throw new Error("Nobody to meet.");
  const { sim, quests } = game;
  const { day } = sim.time;
  // The hour is a decimal: 19.25 is a quarter past seven in the evening, which the note must print
  // as 7:15.
  const plan = { day: day + 1, at: 19.25, len: 1.4, place: "lakeshore" };
  const before = jsonCopy(rom);
  onTestFinished(() => void Object.assign(rom, before));
  rom.date = { ...plan, kind: "walk", met: false };
  const note = `Tomorrow evening at 7:15, at the lakeshore, with ${name.split(" ")[0]}.`;
  expect(quests.pins()).toContainEqual(expect.objectContaining({ name: "Your date", note }));
  expect(quests.journalHTML()).toContain(note);
  // Either reason alone ends the date: it has been kept, or its day has gone by.
  for (const over of [{ met: true }, { day: day - 1 }]) {
    rom.date = { ...plan, kind: "walk", met: false, ...over };
    expect(quests.pins().some((pin) => pin.name === "Your date")).toBe(false);
  }
});

test("Dr. Fischer at the door comes before the farm's next step", () => {
  const idle = { tracker: () => null, errand: () => null, pin: () => null, goal: () => "" };
  const onboarding = {
    ...idle,
    tracked: "grow",
    tracker: () => ({ title: "Grow", action: "Place a sprinkler", step: 2 }),
  };
  const titleWhile = (fischer: "farm" | null) => {
    // Stage and goal stay the same in both cases. Only where Dr. Fischer is differs, so that alone
    // decides between her card and the sprinkler.
    const sim = { civic: { ...game.sim.civic, stage: "visit", goal: "Meet her", fischer }, quests: game.sim.quests };
    const trackers = { quests: idle, firstDay: idle, onboarding, connections: idle, starter: idle };
    return pickQuestTracker({ ...trackers, sim, questFocus: null, peopleDrawn: [] } as unknown as CardGame)?.title;
  };
  expect([titleWhile("farm"), titleWhile(null)]).toEqual(["Meet Dr. Fischer", "Grow"]);
});

test("a lost measure takes no card and no pin until it can be filed again", () => {
  const idle = { tracker: () => null, errand: () => null, pin: () => null, goal: () => "" };
  const shownIn = (stage: "regroup" | "again") => {
    const civic = { ...game.sim.civic, stage, goal: "Something about the town hall" };
    const sim = { civic, quests: game.sim.quests };
    const trackers = { quests: idle, firstDay: idle, onboarding: idle, connections: idle, starter: idle };
    // The cast passes a bare object holding just the parts this choice needs. With every tracker
    // idle, any card that appears comes from the campaign.
    const card = pickQuestTracker({ ...trackers, sim, questFocus: null, peopleDrawn: [] } as unknown as CardGame);
    return [card?.action, campaignPin(civic)?.name];
  };
  // The goal text is set in both stages, so its absence while regrouping comes from the stage and
  // not from an empty goal.
  expect([shownIn("regroup"), shownIn("again")]).toEqual([
    [undefined, undefined],
    ["Something about the town hall", "Dr. Fischer"],
  ]);
});

test("the council sits in its hall, slows the clock, and has one roll call an evening", () => {
  const { sim, civic, player } = game;
  sim.skipTo(12);
  const [x, z] = rectCentre(fixedBuilding("townhall"));
  player.placeAt(x, 47, z);
  civic.update(5);
  const drawn: PersonDrawn[] = [];
  civic.draw(game.ents, drawn);
  const seated = drawn.filter(({ civic: id }) => /seat|mayor|clerk/.test(id ?? ""));
  // A set of positions counts two figures in the same place once, so nine entries mean nine
  // separate seats.
  expect(new Set(seated.map((figure) => `${figure.x},${figure.z}`)).size).toBe(9);
  // With the player in the hall, time runs at a fifth of its usual speed.
  expect(civic.timeFactor(1)).toBeCloseTo(0.2);

  const count = (num: number, measure: boolean) => {
    // The name is put in angle brackets on purpose. Inserted as raw markup it would become an
    // element and vanish from the text the test reads.
    const vote: CountedVote = { num, name: `<Act ${num}>`, day: 1, votes: [], yes: 4, no: 3, status: "passed" };
    civic.onEvent({ kind: "vote", vote, measure });
    civic.update(0);
  };
  count(1, false);
  count(2, true);
  // The measure was counted second but must be listed first, above the ordinary act.
  expect(game.hud.modal?.textContent).toMatch(/Tonight's council votes.*<Act 2>.*<Act 1>/s);
  game.closeUI();
  count(3, false);
  // A third vote on the same evening must not open the window again after the player has closed
  // it.
  expect(game.hud.modal).toBeNull();
});
