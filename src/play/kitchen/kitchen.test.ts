// @vitest-environment happy-dom
// @runs alone
// Crafting, stores, cooking and the neighbours' larders, through their windows in the real game.

import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import type { Cell, ItemCounts } from "../../api/farm";
import type { BlockName } from "../../core/blocks/registry";
import { blockIds } from "../../core/blocks/registry";
import { formatWeight } from "../../core/fish/measures";
import type { Rect } from "../../core/geometry";
import { forEachColumn } from "../../core/geometry";
import { fieldsOf } from "../../core/json";
import { totalOf } from "../../core/math";
import { firstWord } from "../../core/text";
import { fixedBuildings } from "../../core/valley/buildings";
import { farmLayout } from "../../core/valley/layout";
import type { Vec3 } from "../../core/vec";
import { startTestGame, type TestGame } from "../../game/test-game";
import { find } from "../../ui/dom";
import { Farm } from "../farm/farm";
import { isCitizen } from "./larders/household";
import { Larders } from "./larders/larders";

/**
 * One game is started for the whole file, so whatever a test changes in it lasts until something
 * puts it back.
 */
let page: TestGame;
let game: TestGame["game"];
const placed: Vec3[] = [];

beforeAll(async () => {
  page = await startTestGame();
  game = page.game;
});

beforeEach(() => {
  page.reset();
  // The furnace test expects exactly 3 units of heat to be left over, which holds only when it
  // starts from none.
  game.farm.heat = 0;
});

afterEach(() => {
  // Taking the cells out of the list while looping over them leaves it empty, so the next test
  // does not clear them again.
  for (const cell of placed.splice(0)) {
    game.world.set(...cell, blockIds.air);
    game.farm.forgetBlock(...cell);
  }
});

/** Sets a block so many metres east of the farmer. */
function place(name: BlockName, east: number, up = 0): Cell {
  // Counted from the cell the farmer stands in when this is called. A negative distance goes west.
  const [x, y, z] = game.player.pos.map(Math.floor);
  placed.push([x + east, y + up, z]);
  game.world.set(x + east, y + up, z, blockIds[name]);
  return { x: x + east, y: y + up, z };
}

/**
 * This is the farm's own record and not a copy, so writing to its items stocks the store.
 */
const storeAt = ({ x, y, z }: Cell) => game.farm.chestAt(x, y, z);
const press = (key: string) => find(document, `[data-key="${key}"]`).click();
/**
 * Replaces the whole bag. Prize units are counted within the bag and not on top of it: 5 carrots
 * with 4 prize are 5 carrots in all.
 */
const give = (items: ItemCounts, prize: ItemCounts = {}) => Object.assign(game.farm, { bag: items, prize });
const held = (...items: string[]) => items.map((item) => game.farm.count(item));
const openStove = () => game.windows.openStoveWindow({ ...place("stove", 2), yaw: 0 });

function blocksIn(area: Rect, name: BlockName): Vec3[] {
  const cells: Vec3[] = [];
  forEachColumn(area, (x, z) => {
    for (let y = 1; y < game.world.H; y++) {
      // Takes only the lowest block of a vertical run, so a fridge that is two blocks tall gives
      // one cell. The search starts at y = 1 because it looks at the block below.
      if (game.world.get(x, y, z) === blockIds[name] && game.world.get(x, y - 1, z) !== blockIds[name])
        cells.push([x, y, z]);
    }
  });
  return cells;
}

describe("crafting", () => {
  // One log in the pack and two in the chest 6 m away make 3 × 4 = 12 planks. The chest 7 m away
  // is out of reach, or its 9 logs would have raised the total.
  test("All makes what the pack and the stores in reach have logs for", () => {
    give({ logs: 1 });
    storeAt(place("chest", 6)).items.logs = 2;
    storeAt(place("chest", -7)).items.logs = 9;
    game.openCraft({ station: "bench" });
    press("make:planks:999");
    expect([page.lastMessage(), held("planks", "logs")]).toEqual(["Made 12 planks (needs 1 log)", [12, 0]]);
  });

  // A lone log is the charcoal's ingredient and does not count as fuel. With two, one becomes the
  // charcoal and the other burns, which leaves 3 units of heat for later. The single emission is
  // placed at the furnace's own column.
  test("a furnace burns only spare logs, banks the rest of their heat, and smokes", () => {
    const { x, z } = place("furnace", 2);
    const emitted = vi.spyOn(game.sim, "addEmission");
    give({ logs: 1 });
    game.openCraft({ station: "furnace" });
    expect(game.hud.modal?.textContent).toContain("No fuel: coal, charcoal, logs or planks");
    give({ logs: 2 });
    press("fuel:auto");
    press("make:charcoal:1");
    expect([held("logs", "charcoal"), game.farm.heat]).toEqual([[0, 2], 3]);
    expect(emitted.mock.calls).toEqual([[x, z, { co2: 0.9, aqi: expect.closeTo(3.6) }, 1]]);
  });

  // The stone fills both the pack and the chest, so the planks have nowhere to go. The log in the
  // chest must still be counted afterwards.
  test("with no room anywhere nothing is taken", () => {
    give({ stone: 1000 });
    Object.assign(storeAt(place("chest", 1)).items, { logs: 1, stone: 1000 });
    game.openCraft({ station: "bench" });
    press("make:planks:5");
    expect([page.lastMessage(), game.kitchen.countNearby(game.kitchen.nearbyStations(), "logs")]).toEqual([
      "No room in your pack or nearby chests",
      1,
    ]);
  });
});

describe("the pack window", () => {
  // A digit fills the slot before its number, and 0 fills the tenth. Logs are selected and stone
  // is hovered, so Digit0 puts stone in slot 9. The right click empties slot 0. Digit2 comes after
  // the window has closed, so slot 1 keeps the can.
  test("a digit takes the hovered item before the selected one, and only while the window is open", () => {
    give({ logs: 1, stone: 1 });
    page.press("KeyI");
    press("slot:2");
    press("item:logs");
    find(document, '[data-key="item:stone"]').dispatchEvent(new MouseEvent("mouseover", { bubbles: true }));
    page.press("Digit0");
    find(document, '[data-key="slot:0"]').dispatchEvent(new MouseEvent("contextmenu", { bubbles: true }));
    page.press("KeyI");
    page.press("Digit2");
    expect([...game.hotbar.slice(0, 3), game.hotbar[9]]).toEqual([null, "can", "logs", "stone"]);
  });

  // Three single carrots leave the pack with 1 of its 4 prize units and give the fridge 3. Dumping
  // then moves the remaining carrots and the beef, but not the wheat. Taking it all back must
  // restore the 4 prize units among the 5 carrots.
  test("prize units go first both ways, and a fridge takes only what keeps in it", () => {
    const cell = place("fridge", 1);
    give({ carrot: 5, wheat: 2, beef: 1 }, { carrot: 4 });
    game.openCraft({ tab: "chest", chest: { ...cell, kind: "fridge" } });
    for (let unit = 0; unit < 3; unit++) press("in:carrot:1");
    expect([game.farm.prizeOf("carrot"), storeAt(cell).prize.carrot]).toEqual([1, 3]);
    press("cr-dump");
    expect(held("carrot", "wheat", "beef")).toEqual([0, 2, 0]);
    press("cr-take");
    expect([held("carrot", "beef"), game.farm.prizeOf("carrot")]).toEqual([[5, 1], 4]);
  });

  // With 3998 carrots inside, a request for 10 moves only the 2 that fit and leaves 3 in the pack.
  // The second press finds the chest at 4000 and moves nothing.
  test("a chest takes what fits and no more", () => {
    const cell = place("chest", 1);
    storeAt(cell).items.carrot = 3998;
    give({ carrot: 5 });
    game.openCraft({ tab: "chest", chest: cell });
    press("in:carrot:10");
    press("in:carrot:1");
    expect([held("carrot"), storeAt(cell).items.carrot, page.lastMessage()]).toEqual([[3], 4000, "The chest is full."]);
  });
});

describe("the stove", () => {
  test("a new farm's kitchen is stocked", () => {
    const stock = (name: BlockName) =>
      blocksIn(farmLayout.house, name).map((cell) => ({ ...game.farm.chestAt(...cell).items }));
    expect([stock("fridge"), stock("pantry")]).toEqual([[{ milk: 2, cheese: 1 }], [{ flour: 4, potato: 6 }]]);
  });

  // Seven tomatoes at two a dish allow three dishes. The first spends two prize tomatoes and is a
  // prize dish. One prize tomato cannot make another, so the next two dishes use the four plain
  // ones, and the tomato left over is the prize one.
  test("five at once spend prize produce first, and stop when it runs out", () => {
    give({ tomato: 7, milk: 9 }, { tomato: 3 });
    openStove();
    press("five:tomato_soup");
    expect(page.lastMessage()).toBe("Cooked 3 tomato soup, 1 of them prize quality (needs 2 tomatoes)");
    expect([held("tomato", "milk"), game.farm.prizeOf("tomato"), game.farm.prizeOf("tomato_soup")]).toEqual([
      [1, 6],
      1,
      1,
    ]);
  });

  // The 2-weight fish at 0.9 goes first and makes a prize dish. Asking for five more then gives
  // just one, from the fish at 0.5. The unsafe fish and the albino stay in the cooler although
  // both are at 1.
  test("the fish in good shape goes first, and an unsafe or rare one never", () => {
    const fish = { species: "largemouth", len: 12, water: "lake", q: 1, day: 1 } as const;
    const { cooler } = game.fishing.J;
    cooler.push(
      { ...fish, w: 1, h: 0.5 },
      { ...fish, w: 2, h: 0.9 },
      { ...fish, w: 0.5, h: 1, unsafe: true },
      { ...fish, w: 0.6, h: 1, variant: "albino" },
    );
    give({ flour: 9 });
    openStove();
    press("quick:pan_fish");
    expect(page.lastMessage()).toContain(`prize quality (your largemouth bass, ${formatWeight(2)})`);
    press("five:pan_fish");
    // Emptying the cooler while counting it also keeps these fish out of later tests.
    expect([held("pan_fish"), game.farm.prizeOf("pan_fish"), cooler.splice(0).length]).toEqual([[2], 1, 2]);
  });

  // After the seconds come the raw meat still held just before the key, the key, the raw and
  // cooked units at the end, and the prize units. Meat is not taken when cooking starts: it is
  // still held at 2.65 seconds, but a roast left for 4 seconds has burnt and used it up without
  // any key.
  test.each([
    ["in the gold", 2.65, 1, "Space", [0, 1], 1, "Cooked a roast rabbit, prize quality"],
    ["too early", 0.5, 1, "Enter", [0, 1], 0, "Cooked a roast rabbit"],
    ["never", 4, 0, "Space", [0, 0], 0, "Burnt black. That one's for the compost."],
    ["by leaving", 2, 1, "Escape", [1, 0], 0, "You leave it for now. Nothing used."],
  ])("a roast ended %s", (_when, seconds, raw, key, left, prize, message) => {
    give({ rabbit_meat: 1 });
    openStove();
    find(document, "#kt-body").scrollTop = 900;
    press("cook:cooked_rabbit");
    page.run(seconds);
    expect(held("rabbit_meat")).toEqual([raw]);
    page.press(key);
    page.run(3);
    expect([held("rabbit_meat", "cooked_rabbit"), game.farm.prizeOf("cooked_rabbit")]).toEqual([left, prize]);
    expect(page.messages()).toContain(message);
    expect(game.hud.modal?.dataset.kind).toBe(key === "Escape" ? undefined : "kitchen");
    // Escape leaves no window open, so the checks below apply only to the endings that return to
    // the kitchen window.
    if (key === "Escape") return;
    expect(find(document, ".window-message").textContent).toBe(message);
    expect(find(document, '[data-key="cook:cooked_rabbit"]').hasAttribute("disabled")).toBe(true);
    expect(find(document, "#kt-body").scrollTop).toBe(900);
  });

  // The dish is not yet counted 0.9 seconds after the key, but it is in the save 0.2 seconds
  // later, when the result shows. From then on, waiting, leaving or opening another window must
  // neither lose it nor count it again.
  test.each([
    ["the player waits", () => {}],
    ["Escape is pressed", () => page.press("Escape")],
    ["another window takes its place", () => game.windows.openMap()],
  ])("a dish counts once, as soon as its result is on the screen, when %s", (_when, turnAway) => {
    give({ rabbit_meat: 2 });
    openStove();
    press("cook:cooked_rabbit");
    page.run(2.65);
    page.press("Space");
    page.run(0.9);
    expect(held("rabbit_meat", "cooked_rabbit")).toEqual([2, 0]);
    page.run(0.2);
    expect(find(document, ".ck-result").textContent).toBe("Just right. A prize roast rabbit.");
    expect(game.recordText(0)).toContain('"cooked_rabbit":1');
    turnAway();
    page.run(3);
    // Closes whichever window the case has left open, then runs on briefly, so that a second count
    // made on closing would show.
    if (game.hud.isModalOpen()) game.closeUI();
    page.run(0.1);
    expect([held("rabbit_meat", "cooked_rabbit"), game.farm.prizeOf("cooked_rabbit")]).toEqual([[1, 1], 1]);
    // Anything other than the prize message would appear in the first list, and a repeat of it
    // would raise the count above one.
    const words = page.messages().filter((text) => !text.startsWith("Cooked a roast rabbit, prize"));
    expect([words, page.messages().length]).toEqual([[], 1]);
  });

  // Each entry holds the item, its units and the prize units among them: 1 in the pack and 2 in
  // the chest make 3, with 1 prize. The prize portion is served first although it lies in the
  // chest. A fourth request finds nothing and gets null.
  test("supper comes from the pack and the stores in reach, the prize portion first", () => {
    give({ bread: 1, logs: 1 });
    Object.assign(storeAt(place("chest", 2)), { items: { bread: 2 }, prize: { bread: 1 } });
    const { kitchen } = game;
    expect(kitchen.supperFood()).toEqual([["bread", 3, 1]]);
    const served = [1, 2, 3, 4].map(() => kitchen.takeFood("bread"));
    expect(served).toEqual([{ prize: true }, { prize: false }, { prize: false }, null]);
  });

  test("the fire of a cold evening follows the farmhouse's stove when that is moved", () => {
    const [[x, y, z]] = blocksIn(farmLayout.house, "stove");
    // The clock stands still from here on, so the fire must follow the moved stove without any
    // time passing between the two readings.
    const clock = vi.spyOn(performance, "now").mockReturnValue(performance.now() + 60_000);
    game.sim.skipTo(18);
    // The inner call still reaches the real method, because the spy has no return value of its own
    // until its argument is worked out. Only the temperature differs from the real air.
    const air = vi.spyOn(game.sim, "sampleAir").mockReturnValue({ ...game.sim.sampleAir(0, 0), temp: 5 });
    expect([game.kitchen.fires(), game.kitchen.emitters().length]).toEqual([[[x + 0.5, y + 0.6, z + 0.5, 155]], 1]);
    game.world.set(x, y, z, blockIds.air);
    game.world.set(x, y, z + 1, blockIds.stove);
    expect([game.kitchen.fires(), game.kitchen.emitters()]).toEqual([[[x + 0.5, y + 0.6, z + 1.5, 155]], []]);
    for (const spy of [clock, air]) spy.mockRestore();
  });
});

describe("a neighbour's larder", () => {
  // Finds a home with a fridge whose first resident is also the chosen day-shift adult. A
  // household cut down to its first person, as in the eating test, therefore still contains the
  // host.
  function neighbour() {
    for (const building of fixedBuildings.filter(({ type }) => type === "home")) {
      const [cell] = blocksIn(building, "fridge");
      const home = cell && game.larders.at(...cell);
      const host = home?.adults.filter(isCitizen).find((adult) => adult.shift === "day" && !adult.rom);
      if (home && host && home.people[0] === host) return { cell, home, host };
    }
    throw new Error("No home has a fridge.");
  }

  function meetAtHome(hour: number, relation: number) {
    game.sim.skipTo(hour);
    const found = neighbour();
    for (const adult of found.home.adults) adult.relation = relation;
    // Set after the clock has moved, so that nothing which happens during the skipped hours can
    // overwrite where the host is.
    Object.assign(found.host, { state: "home", locationId: found.home.id });
    return found;
  }

  // Two entries on one evening bring a single greeting. At 23:30 even a relation of 0.3 lets the
  // player in, although the same relation at 20:00 gets the player caught in the next test.
  test("a friend says welcome once a day, and sleepers say nothing", () => {
    const { home, host } = meetAtHome(20, 0.55);
    expect([game.larders.enter(home, "fridge"), game.larders.enter(home, "stove")]).toEqual([true, true]);
    expect(page.messages().filter((text) => text.startsWith(`${firstWord(host.name)}: "`))).toHaveLength(1);
    expect(game.larders.enter(meetAtHome(23.5, 0.3).home, "fridge")).toBe(true);
  });

  // An earlier catch counts for six days: at 6 the fine is $60, at 7 it is nothing. The town's
  // budget gains what the player pays. In both cases reputation drops by 2 and the host's relation
  // falls from 0.3 to 0.18.
  test.each([
    [6, 60],
    [7, 0],
  ])("caught again after %s days, the player is fined $%s", (days, fine) => {
    const { home, host } = meetAtHome(20, 0.3);
    const { sim } = game;
    game.farm.larder.caught = [sim.time.day - days];
    const [money, budget, reputation] = [sim.player.money, sim.gov.budget, sim.player.reputation];
    expect(game.larders.enter(home, "stove")).toBe(false);
    const changes = [
      money - sim.player.money,
      sim.gov.budget - budget,
      reputation - sim.player.reputation,
      host.relation,
    ];
    expect(changes).toEqual([fine, fine, 2, 0.18].map((value) => expect.closeTo(value)));
  });

  test("staples are the town's and stay out of the save; other food is billed at the next shopping", () => {
    const { cell, home } = neighbour();
    const [x, y, z] = cell;
    const pantry = game.sim.market.homePantry(home.id);
    // Only whole units can be taken from the town's stock, so taking all of 2.5 milk yields 2 and
    // leaves 0.5. The two cheeses are the household's own, and their price is noted in the chest's
    // `taken`.
    pantry?.set("milk", 2.5);
    const chest = game.larders.fridge(home, ...cell);
    chest.items.cheese = 2;
    expect(game.larders.note(game.larders.fridge(home, ...cell))).toMatch(/^Brought home from /);
    const owed = 2 * game.sim.market.price("cheese");
    game.openCraft({ tab: "chest", chest: { x, y, z, kind: "fridge", home } });
    press("out:milk:Infinity");
    press("out:cheese:10");
    expect([held("milk", "cheese"), pantry?.count("milk"), chest.taken]).toEqual([[2, 2], 0.5, owed]);

    const loaded = new Farm(game.world, 1);
    loaded.restore(game.farm.serialize());
    expect(loaded.chestAt(...cell).items).not.toHaveProperty("milk");
    expect(new Larders({ ...game, farm: loaded }).migrate()).toBe(true);
    // The restored fridge shows the whole part of this stock, 1 of 1.5, and looking at it takes
    // nothing from the pantry.
    pantry?.set("milk", 1.5);
    expect([loaded.chestAt(...cell).items.milk, pantry?.count("milk")]).toEqual([1, 1.5]);

    const savings = () => totalOf(home.adults.filter(isCitizen).map((adult) => adult.savings));
    const before = savings();
    // Eight days since the last shopping makes the next one due, so opening the fridge settles the
    // bill: the adults' savings fall by the sum owed and `taken` returns to zero.
    chest.shop = game.sim.time.day - 8;
    game.larders.fridge(home, ...cell);
    expect([before - savings(), chest.taken]).toEqual([expect.closeTo(owed), 0]);
  });

  test("their fridge counts at their own stove alone", () => {
    const { cell, home } = neighbour();
    const [x, y, z] = cell;
    // The player stands at the fridge in every case, so distance cannot be what leaves it out.
    // Only the station's home differs, and the second one differs just in its key.
    game.player.pos = [x + 0.5, y, z + 0.5];
    const stove = { x, y, z, yaw: 0 };
    const stations = [undefined, { ...stove, home: { ...home, key: "another" } }, { ...stove, home }];
    const fridge = game.farm.chestAt(...cell);
    const counted = stations.map((station) => game.kitchen.nearbyStations(station).chests.includes(fridge));
    expect(counted).toEqual([false, false, true]);
  });

  test("whoever is seen at the grocer's has filled the fridge by evening", () => {
    const { cell, home, host } = meetAtHome(20, 0.3);
    const { day } = game.sim.time;
    // With shopping due tomorrow, the last regular trip was six days ago. If today is day 10,
    // tomorrow's weekday is 11 % 7 = 4, which last fell on day 4.
    const shopsTomorrow = { ...home, dow: (day + 1) % 7 };
    game.farm.larder.shopped = {};
    Object.assign(game.farm.chestAt(...cell), { home: undefined });
    expect(game.larders.fridge(shopsTomorrow, ...cell).whereDay).toBe(day - 6);
    Object.assign(host, { state: "shopping", locationId: "supermarket" });
    game.larders.update(2);
    expect(game.larders.fridge(shopsTomorrow, ...cell).whereDay).toBe(day);
  });

  // One person and three days use up three of the five units: both apples and one bread, while the
  // cheese stays. The second call, on the same day, must eat nothing more. Setting the shopping
  // day to today keeps new food from arriving.
  test("a household eats each day once, and its cheese last", () => {
    const { cell, home } = neighbour();
    const alone = { ...home, people: home.people.slice(0, 1) };
    const chest = game.larders.fridge(alone, ...cell);
    for (const item in chest.items) delete chest.items[item];
    Object.assign(chest.items, { cheese: 1, bread: 2, apple: 2 });
    Object.assign(chest, { day: game.sim.time.day - 3, shop: game.sim.time.day });
    game.larders.fridge(alone, ...cell);
    expect({ ...game.larders.fridge(alone, ...cell).items }).toEqual({ cheese: 1, bread: 1 });
  });

  test("damaged notes take their defaults, and the food stays", () => {
    const farm = new Farm(game.world, 1);
    // Only the home is well formed here. The stray x must not replace the chest's own coordinate,
    // and a bill that is no number becomes 0.
    const notes = { home: "home_1", day: "x", shop: [], taken: {}, where: 7, x: 0 };
    const chests = [
      [1, 2, 3, { cheese: 2 }, {}, notes],
      [4, 5, 6, { beef: 1 }, {}, "notes"],
    ];
    farm.restore({
      ...fieldsOf(game.farm.serialize()),
      chests,
      larder: { shopped: { a: 1 }, caught: "often", stapleMigration: 3 },
    });
    expect(farm.larder).toEqual({ shopped: { a: [] }, caught: [] });
    expect([...farm.chests.values()]).toEqual([
      { x: 1, y: 2, z: 3, items: { cheese: 2 }, prize: {}, home: "home_1", taken: 0 },
      { x: 4, y: 5, z: 6, items: { beef: 1 }, prize: {} },
    ]);
  });
});
