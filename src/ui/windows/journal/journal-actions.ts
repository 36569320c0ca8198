// What the journal's buttons do. A key that names nothing, or nothing that can be had, does nothing and costs nothing.

import type { FishReply } from "../../../api/fishery";
import type { CoolerFish } from "../../../api/fishing-journal";
import { fightDifficulties } from "../../../core/fish/difficulties";
import { coolerKinds, coolers, rodKeys, rods } from "../../../core/fish/gear";
import { speciesById } from "../../../core/fish/species";
import { packPrice, tackleDefs } from "../../../core/fish/tackle";
import { isOneOf, ownValue } from "../../../core/json";
import { withArticle } from "../../../core/text";
import { sellCoolerHere } from "../market/cooler-sales";
import type { JournalAction, JournalGame } from "./journal-page";

/** Each answers the message to show, if it has one. */
type Action = (game: JournalGame, key: string) => string | undefined;

/** Under 0.3 lb these go into the bait bucket whole. */
// biome-ignore format: list
const minnowSpecies: ReadonlySet<string> = new Set([
  "golden_shiner", "chub", "sculpin", "bluegill", "pumpkinseed", "perch", "cisco", "mackerel",
]);

/**
 * The type demands an entry for each `JournalAction`, so a new action without one won't compile.
 * `withFishTaken` is called while this table is being built, which works because it and
 * `cutIntoBait` are hoisted function declarations; as `const` arrows further down they would not
 * exist yet.
 */
const actions: Readonly<Record<JournalAction, Action>> = {
  buy: buyPack,
  rod: buyRod,
  // The label is read after the switch, from the rod that the journal now names. A refused switch
  // shows no message.
  userod: ({ fishing }, id) => (fishing.equipRod(id) ? rods[fishing.J.rod].label : undefined),
  sel: ({ fishing }, id) => void fishing.equipTackle(id),
  castbait: ({ fishing }, id) => void fishing.selectCastBait(id),
  cooler: buyCooler,
  gear({ winter }, id) {
    const { ok, msg } = winter.buy(id);
    return msg || (ok ? "Done." : "You can't afford that yet.");
  },
  shantyup: ({ winter }) => winter.setUpShanty().msg,
  shantyhome({ winter }) {
    winter.packShanty();
    return "The bait shop will tow it back to the farm. Set it up again whenever you like.";
  },
  license(game, kind) {
    const { ok, msg } = withCoin(game, game.sim.fish("license", { kind }));
    return msg || (ok ? "Done." : "No.");
  },
  dough({ farm, fishing }) {
    // The wheat is checked before any is taken, and a bag without the entry counts as 0. One wheat
    // makes 12 baits.
    if ((farm.bag.wheat ?? 0) < 1) return "You need wheat from your fields to make bread dough.";
    farm.take("wheat", 1);
    fishing.giveBait("dough", 12);
    return "Kneaded a batch of bread dough (12).";
  },
  sell: (game) => sellCoolerHere(game),
  // The key is checked first because `Number("")` is 0: an empty key would otherwise sell the
  // first fish.
  sellone: (game, key) => (coolerIndex(game, key) < 0 ? undefined : sellCoolerHere(game, Number(key))),
  cut: withFishTaken(cutIntoBait),
  fert: withFishTaken(({ farm }, { w }, name) => {
    // A third of the weight, rounded, but at least 1: a fish of 7 gives 2 units and one of 0.5
    // still gives 1.
    const units = Math.max(1, Math.round(w / 3));
    farm.add("fertilizer", units);
    return `Ground the ${name} into ${units} fish fertilizer.`;
  }),
  toss: withFishTaken(() => undefined),
  diff({ fishing }, level) {
    if (!isOneOf(fightDifficulties, level)) return;
    fishing.J.difficulty = level;
    return `Fight difficulty: ${level}.`;
  },
  reg: (game, id) => withCoin(game, game.sim.fish("register", { id })).msg ?? "",
};

export function journalAction(game: JournalGame, action: JournalAction, key = ""): void {
  const message = actions[action](game, key);
  // Only `undefined` keeps quiet, so an action with nothing to say must return that rather than an
  // empty string.
  if (message !== undefined) game.hud.message(message, 4);
}

function withCoin({ audio }: JournalGame, reply: FishReply): FishReply {
  if (reply.ok) audio.play("coin");
  return reply;
}

/**
 * Callers hand over the goods only after an `ok` reply, and pass a refusal's message on to the
 * player.
 */
function pay(game: JournalGame, item: string, cost: number): FishReply {
  return withCoin(game, game.sim.fish("buy", { item, cost }));
}

function buyPack(game: JournalGame, id: string): string | undefined {
  const { fishing } = game;
  const tackle = ownValue(tackleDefs, id);
  // Only an explicit `false` keeps tackle out of the shop; one without the field is sold.
  if (!tackle || tackle.shop === false) return;
  const reply = pay(game, id, packPrice(tackle) ?? 0);
  if (!reply.ok) return reply.msg;
  fishing.giveBait(id, tackle.pack);
  // The new pack goes on the line only if there is nothing on it or its stock has run out, so a
  // purchase doesn't replace bait still in use.
  if (fishing.canChangeTackle && (!fishing.tackle || fishing.stock(fishing.tackle) === 0)) fishing.equipTackle(id);
  return undefined;
}

function buyRod(game: JournalGame, id: string): string | undefined {
  const { fishing } = game;
  // A rod already owned ends here, before any payment.
  if (!isOneOf(rodKeys, id) || fishing.J.rods[id]) return;
  const reply = pay(game, `rod_${id}`, rods[id].cost);
  if (!reply.ok) return reply.msg;
  fishing.J.rods[id] = 1;
  // While the tackle can't be changed, the switch isn't even tried. The rod is owned all the same,
  // and the message says to reel in first.
  const inHand = fishing.canChangeTackle && fishing.equipRod(id);
  const next = inHand ? "It's in your hands (Y switches rods)." : "Reel in before switching rods.";
  return `You bought ${withArticle(rods[id].label.toLowerCase())}. ${next}`;
}

function buyCooler(game: JournalGame, kind: string): string | undefined {
  const { J } = game.fishing;
  if (!isOneOf(coolerKinds, kind)) return;
  const { cost = 0, cap, label } = coolers[kind];
  const old = coolers[J.coolerKind ?? "std"];
  // Only a larger cooler is sold, so the catch that stays in `J.cooler` can't lose room by the
  // trade.
  if (cap <= old.cap) return;
  // The old cooler's trade-in value comes off the price: a cost of 100 against a trade of 30
  // charges 70.
  const reply = pay(game, `cooler_${kind}`, cost - old.trade);
  if (!reply.ok) return reply.msg;
  J.coolerKind = kind;
  return `The ${label.toLowerCase()} is yours (${cap} fish). They took your old cooler for $${old.trade} and moved your catch across.`;
}

/** -1 when the key names no fish. */
function coolerIndex({ fishing }: JournalGame, key: string): number {
  // Compares text, so only the exact form that the tab writes will match: "1" finds the second
  // fish, while "01" and "" find none.
  return fishing.J.cooler.findIndex((_fish, index) => String(index) === key);
}

/** An action that takes a fish out of the cooler. `name` is its species' in lower case. */
function withFishTaken(use: (game: JournalGame, fish: CoolerFish, name: string) => string | undefined): Action {
  return (game, key) => {
    const index = coolerIndex(game, key);
    if (index < 0) return;
    // The fish is gone before `use` runs and nothing puts it back, so `use` must not refuse. For
    // tossing, this removal is the whole action.
    const [fish] = game.fishing.J.cooler.splice(index, 1);
    return use(game, fish, speciesById.get(fish.species)?.name.toLowerCase() ?? "fish");
  };
}

function cutIntoBait({ fishing }: JournalGame, { species, w }: CoolerFish, name: string): string {
  if (species === "squid") {
    // Eight strips to the pound and never under 3: a squid of 1 gives 8, one of 0.2 gives 3.
    const strips = Math.max(3, Math.round(w * 8));
    fishing.giveBait("squid", strips);
    return `Cut ${strips} squid strips.`;
  }
  if (w < 0.3 && minnowSpecies.has(species)) {
    fishing.giveBait("minnow", 1);
    return `The ${name} goes in the bait bucket as a live minnow.`;
  }
  // A fish of 3 gives 6 baits and 3 scraps. The minimums of 2 and 1 hold for tiny fish that aren't
  // on the minnow list.
  const baits = Math.max(2, Math.round(w * 2));
  fishing.giveBait("cutbait", baits);
  fishing.giveBait("scraps", Math.max(1, Math.round(w)));
  return `Cut ${baits} baits from the ${name}, and kept the scraps.`;
}
