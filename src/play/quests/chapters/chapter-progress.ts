// Where the player stands in the life chapters: which are open, what comes next in each, and which one is tracked.

import type { GameApi } from "../../../api/game";
import type { FarmContract } from "../../../api/market";
import { countWhere } from "../../../core/lists";
import { seasons } from "../../../core/time";
import { isCalf } from "../../farm/cow-walk";
import { guestNow } from "../../kitchen/supper";
import { livingRegular } from "../evidence";
import type { ConnectionChapter, ConnectionChapterId, ConnectionStep } from "./chapter-table";
import { connectionChapters, savedConnections, warmingMeals } from "./chapter-table";

// biome-ignore format: list
export type ChaptersGame = Pick<
  GameApi,
  | "sim" | "farm" | "player" | "nutrition" | "winter" | "hud" | "mode" | "driving" | "indoors"
  | "firstDay" | "onboarding" | "connections" | "civic" | "questFocus"
>;

export const rosasOrder = "rosa_intro";
/** The level of the food bar at which the player eats without being told to. */
const hungry = 25;

export class ChapterProgress {
  S = savedConnections(null);

  constructor(readonly game: ChaptersGame) {}

  get basicReady(): boolean {
    const { firstDay } = this.game;
    return firstDay.homeReady || !firstDay.active;
  }

  /** The farm has fed or sold to somebody. Whoever declined the guide needs no delivery for that. */
  get connected(): boolean {
    const { firstDay, farm } = this.game;
    return Boolean(firstDay.E.delivery) || (!firstDay.active && farm.stats.earned > 0);
  }

  chapter(wanted: string = this.S.tracked): ConnectionChapter {
    return connectionChapters.find(({ id }) => id === wanted) ?? connectionChapters[0];
  }

  stepsDone({ steps }: ConnectionChapter): number {
    return countWhere(steps, (step) => this.S.done[step] === true);
  }

  contract(): FarmContract | undefined {
    const { available, active, history } = this.game.sim.contracts;
    return [...available, ...active, ...history].find(
      ({ id, provenance }) => id === this.S.orderId && provenance === rosasOrder,
    );
  }

  calfPrice(): number {
    return this.game.sim.market.price("calf") || 140;
  }

  available(id: ConnectionChapterId): boolean {
    const { sim, firstDay, onboarding } = this.game;
    const { done, offers, trouble } = this.S;
    switch (id) {
      case "kitchen":
        return done.cook ?? this.basicReady;
      case "order":
        return !this.lacksRosa() && (done.orderRequest ?? this.connected);
      case "improvements":
        return done.orderDeliver ?? done.expand ?? onboarding.isDone("expand");
      case "dairy":
        return done.cow ?? offers.dairy ?? (done.orderDeliver === true && this.affordsCalf());
      case "fish":
        return offers.fish ?? firstDay.E.fishing ?? done.fishCook ?? false;
      case "guest":
        return done.invite ?? (Boolean(sim.supper) || (done.cook === true && this.connected));
      case "environment":
        return trouble !== null && (this.connected || Boolean(firstDay.E.buyer && firstDay.E.sold));
      default:
        return offers[id] ?? false;
    }
  }

  /** An order that has lapsed and a herd that has died send their chapters back to the first step. */
  next({ id, steps }: ConnectionChapter): ConnectionStep | undefined {
    const { done } = this.S;
    if (id === "order" && done.orderRequest && !done.orderDeliver) {
      const status = this.contract()?.status;
      if (status !== "available" && status !== "active") return "orderRequest";
    }
    if (id === "dairy" && done.cow && !done.milk && !this.hasLivingCow()) return "cow";
    return steps.find((step) => !done[step]);
  }

  /** What can be done in a chapter now: the next step, or a later one while that only waits. */
  doable(chapter: ConnectionChapter): ConnectionStep | undefined {
    const next = this.next(chapter);
    if (!next || !this.waits(next)) return next;
    return chapter.steps.find((step) => !this.S.done[step] && !this.waits(step));
  }

  hasLivingCow(): boolean {
    return this.game.farm.cows.some(({ health }) => health > 0);
  }

  /** Whether its next step can be done now. */
  actionable(chapter: ConnectionChapter): boolean {
    const next = this.next(chapter);
    return next !== undefined && !this.waits(next);
  }

  /** For an appetite, a cow's milk, a guest, the fair or the winter. */
  private waits(step: ConnectionStep): boolean {
    const { sim, farm, nutrition } = this.game;
    const isWinter = sim.time.season === seasons.winter;
    const awaitsAppetite = (dishes: readonly string[]) =>
      nutrition.food > hungry && dishes.some((dish) => farm.count(dish) > 0);
    switch (step) {
      case "meal":
        return awaitsAppetite(this.S.cooked);
      case "winterMeal":
        return !isWinter || awaitsAppetite(warmingMeals);
      case "winterWarm":
        return !isWinter;
      case "milk":
        return farm.cows.length > 0 && !farm.cows.some((cow) => !isCalf(cow) && cow.milkReady && cow.health > 0);
      case "serve":
        return sim.supper !== null && guestNow(sim) === null;
      case "fair":
        return !sim.fair.today && !sim.fair.judged;
      default:
        return false;
    }
  }

  /** Of the optional chapters, only the seasons' are tracked without being asked for. */
  select(): void {
    const { S } = this;
    if (!this.next(this.chapter())) S.explicit = false;
    if (S.explicit && this.available(S.tracked)) return;
    const first = connectionChapters.find((chapter) => {
      const { id, optional } = chapter;
      const automatic = !optional || id === "autumn" || id === "winter";
      return automatic && !S.postponed[id] && this.available(id) && this.actionable(chapter);
    });
    if (first) S.tracked = first.id;
  }

  /** The player's own choice. False when that chapter cannot be tracked. */
  choose(wanted: string): boolean {
    const { S, game } = this;
    const chapter = this.chapter(wanted);
    const { id } = chapter;
    if (id !== wanted || !this.available(id) || !this.next(chapter)) return false;
    S.tracked = id;
    S.explicit = true;
    delete S.postponed[id];
    if (chapter.optional) S.offers[id] = true;
    game.questFocus = "connections";
    game.civic.viewT = 0;
    return true;
  }

  postpone(wanted: string): void {
    const { S, game } = this;
    const { id } = this.chapter(wanted);
    if (id !== wanted) return;
    S.postponed[id] = true;
    if (id === S.tracked) {
      S.explicit = false;
      if (game.questFocus === "connections") game.questFocus = null;
    }
    this.select();
    game.civic.viewT = 0;
  }

  /** Whoever runs the market after Rosa knows nothing of her order. One that was made is kept. */
  lacksRosa(): boolean {
    const { sim } = this.game;
    const status = this.contract()?.status;
    if (status === "available" || status === "active") return false;
    const rosa = livingRegular(sim, "rosa");
    return rosa === undefined || sim.ownerOf("supermarket")?.cid !== rosa.id;
  }

  /** With a week's feed, and something left for seeds. */
  private affordsCalf(): boolean {
    const { player, market } = this.game.sim;
    return player.money >= this.calfPrice() + 7 * (market.price("feed") || 1.5) + 15;
  }
}
