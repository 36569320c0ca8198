// The player's family and the town's weddings as they are seen: who stands and sits where, the arch and the clerk, the
// cradle, and the news of it all. Nothing here is saved.

import type { EntitiesApi } from "../../api/entities";
import type { FamilyEvent, FamilyView, FamilyWedding } from "../../api/family";
import type { ModelLook, PersonLook } from "../../api/figures";
import type { GameApi } from "../../api/game";
import type { PersonSpot, Seat, Stance } from "../../api/spots";
import type { FamilyApi, OccasionClothes, PersonDrawn, TownPerson } from "../../api/town";
import type { Point } from "../../core/geometry";
import { planeLength, rectCentre } from "../../core/geometry";
import { pickWrapped } from "../../core/math";
import { hourOfDay, hoursPerDay } from "../../core/time";
import { farmLayout } from "../../core/valley/layout";
import { weddingHour } from "../../sim/people/social/social-state";
import { familyNotice } from "./family-news";
import { drawNursery, kidBeds } from "./nursery";
import { type LawnPlaces, lawnPlaces } from "./town-lawn";
import {
  celebrate,
  clerkAge,
  clerkLooks,
  clerkName,
  dressForWedding,
  farmWeddingLayout,
  townWeddingLayout,
} from "./weddings";

// biome-ignore format: list
type FamilyGame = Pick<
  GameApi,
  | "world" | "sim" | "player" | "street" | "figures" | "hud" | "windows" | "audio" | "particles" | "mode"
  | "sleeping" | "realT"
>;
type Birth = Extract<FamilyEvent, { kind: "born" }>;

const viewLifeMs = 1000;
const lawnLifeMs = 10_000;
const onBench = { pose: "sit", out: true, seat: { kind: "bench" } } as const;
/** The clerk comes so many hours before a wedding. */
const clerkEarly = 0.6;

export class Family implements FamilyApi {
  private view: FamilyView | null = null;
  private viewT = 0;
  /** The guests' numbers, in the order of their coming: at the farm, and in town on the day `twDay`. */
  private readonly seated = new Map<number, number>();
  private readonly twSeated = new Map<number, number>();
  private twDay = -1;
  /** Who marries in town today, as of the last frame: `dress` is asked about everybody who is drawn. */
  private townCouple: readonly number[] = [];
  private lawn: LawnPlaces = { benches: [], standing: [] };
  private lawnT = Number.NEGATIVE_INFINITY;
  private agnes: PersonLook | null = null;
  /** The day of the last cheer in town. */
  private twCheer = -1;
  /** A birth in the player's sleep, whose window waits for the morning. */
  private unnamed: Birth | null = null;

  constructor(private readonly game: FamilyGame) {}

  fv(): FamilyView {
    const now = performance.now();
    if (!this.view || now - this.viewT > viewLifeMs) {
      this.view = this.game.sim.family;
      this.viewT = now;
    }
    return this.view;
  }

  kidBeds(): Seat[] {
    return kidBeds(this.game.world);
  }

  spotFor({ id }: TownPerson): PersonSpot | null {
    const wedding = this.weddingToday();
    if (!wedding) return null;
    if (id === wedding.cid)
      return { key: "wed:partner", pose: "stand", at: this.on(farmWeddingLayout.partner, 0.55), out: true };
    const number = numberIn(this.seated, id);
    return { key: `wed:${number}`, at: this.on(pickWrapped(farmWeddingLayout.chairs, number), Math.PI), ...onBench };
  }

  townSpot({ id }: TownPerson, totalHours: number): PersonSpot | null {
    const wedding = this.townToday();
    const hour = totalHours % hoursPerDay;
    if (!wedding) return null;
    const { benches, standing } = this.twPlaces();
    // Afterwards they stroll about on the lawn, but a lane has no room for that.
    if (hour > weddingHour + 0.5 && benches.length > 0) return null;
    const partner = [wedding.a, wedding.b].indexOf(id);
    if (partner >= 0) {
      const at = this.on(townWeddingLayout.partners[partner], (partner === 0 ? 1 : -1) * (Math.PI / 2 + 0.45));
      return hour < weddingHour - 0.35 ? null : { key: `twed:${id}`, pose: "stand", at, out: true };
    }
    const number = numberIn(this.twSeated, id);
    if (number < benches.length) return { key: `twseat:${number}`, at: benches[number], ...onBench };
    const turn = number - benches.length;
    return turn < standing.length ? { key: `twstand:${turn}`, pose: "stand", at: standing[turn], out: true } : null;
  }

  dress({ id }: TownPerson, look: PersonLook, day: ModelLook): OccasionClothes | null {
    const marriesAtFarm = id === this.fv().wedding?.cid && this.weddingToday() !== null;
    return marriesAtFarm || this.townCouple.includes(id) ? dressForWedding(look, day) : null;
  }

  onEvent(event: FamilyEvent): void {
    const { game } = this;
    if (game.mode === "title" || game.mode === "loading") return;
    this.view = null;
    this.seated.clear();
    game.hud.toast({ category: "city", ...familyNotice(event) });
    if (event.kind === "married") celebrate(game, this.on(farmWeddingLayout.arch, 0), 1, 160);
    if (event.kind === "engaged" || event.kind === "born") game.audio.play("ribbon");
    if (event.kind !== "born" || (game.mode !== "farmer" && !game.sleeping)) return;
    // The next frame asks: the town may tell of this while another window opens.
    this.unnamed = event;
  }

  draw(ents: EntitiesApi, peopleDrawn: PersonDrawn[]): void {
    this.nameBaby();
    const { game } = this;
    const [houseX, houseZ] = rectCentre(farmLayout.house);
    const [x, , z] = game.player.pos;
    if (Math.abs(x - houseX) > 70 || Math.abs(z - houseZ) > 70) return;
    const wedding = this.weddingToday();
    if (wedding) {
      const hour = hourOfDay(game.sim.time);
      this.drawProp(ents, "wed_arch", farmWeddingLayout.arch, 0);
      for (const chair of farmWeddingLayout.chairs) this.drawProp(ents, "wed_chair", chair, Math.PI);
      if (hour >= wedding.at - clerkEarly && hour < wedding.at + wedding.len)
        this.drawClerk(ents, farmWeddingLayout.clerk, 0);
    }
    drawNursery(game, ents, peopleDrawn, this.fv().kids);
  }

  drawTown(ents: EntitiesApi): void {
    const { sim, player } = this.game;
    const wedding = this.townToday();
    if (wedding || this.townCouple.length > 0) this.townCouple = wedding ? [wedding.a, wedding.b] : [];
    const { arch, clerk } = townWeddingLayout;
    const distance = planeLength(player.pos[0] - arch[0], player.pos[2] - arch[1]);
    if (!wedding || distance > 120) return;
    this.drawProp(ents, "wed_arch", arch, Math.PI);
    for (const { x, y, z } of this.twPlaces().benches) ents.add("wed_chair", x, y, z, 0);
    const hoursIn = (sim.time.totalHours % hoursPerDay) - weddingHour;
    if (hoursIn >= -clerkEarly && hoursIn < 0.5) this.drawClerk(ents, clerk, Math.PI);
    if (hoursIn < 0.3 || hoursIn >= 0.6 || distance > 45 || this.twCheer === wedding.day) return;
    this.twCheer = wedding.day;
    celebrate(this.game, this.on(arch, 0), -1, 120);
  }

  private nameBaby(): void {
    const { unnamed, game } = this;
    if (!unnamed || game.sleeping || game.mode !== "farmer") return;
    this.unnamed = null;
    game.windows.openBabyNaming(unnamed, () => {
      this.view = null;
    });
  }

  /** It stays up until the evening, also after the vows. */
  private weddingToday(): FamilyWedding | null {
    const { wedding } = this.fv();
    return wedding && wedding.day === this.weddingDay() ? wedding : null;
  }

  private townToday(): { a: number; b: number; day: number } | null {
    const wedding = this.game.sim.weddingOn(this.weddingDay()) ?? null;
    if (wedding && wedding.day !== this.twDay) {
      this.twDay = wedding.day;
      this.twSeated.clear();
    }
    return wedding;
  }

  /** Today, in the hours in which a wedding is shown; else no day. */
  private weddingDay(): number {
    const { day, hour } = this.game.sim.time;
    return hour >= 8 && hour < 20 ? day : -1;
  }

  private twPlaces(): LawnPlaces {
    if (performance.now() - this.lawnT > lawnLifeMs) {
      this.lawn = lawnPlaces(this.game);
      this.lawnT = performance.now();
    }
    return this.lawn;
  }

  private on([x, z]: Readonly<Point>, yaw: number): Stance {
    return { x, y: this.game.street.yAt(x, z), z, yaw };
  }

  private drawProp(ents: EntitiesApi, model: string, [x, z]: Readonly<Point>, yaw: number): void {
    ents.add(model, x, this.game.street.yAt(x, z), z, yaw);
  }

  private drawClerk(ents: EntitiesApi, [x, z]: Readonly<Point>, yaw: number): void {
    const { figures, sim, street } = this.game;
    this.agnes ??= figures.lookForName(clerkName, clerkAge, clerkLooks);
    const options = { season: sim.time.seasonName.toLowerCase(), outdoors: true, mood: 0.8 };
    figures.drawPerson(ents, this.agnes, "stand", x, street.yAt(x, z), z, yaw, options);
  }
}

/** A guest's number; a newcomer gets the next. */
function numberIn(guests: Map<number, number>, id: number): number {
  const number = guests.get(id) ?? guests.size;
  guests.set(id, number);
  return number;
}
