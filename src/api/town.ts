// The townsfolk as they are seen: where they stand, their signs and greetings.

import type { LinearColour } from "../core/model-mesh";
import type { VillainKey } from "./civic";
import type { EntitiesApi } from "./entities";
import type { FamilyView } from "./family";
import type { Expression, LookOwner, ModelLook, PersonLook } from "./figures";
import type { Citizen } from "./people";
import type { RendererApi } from "./renderer";
import type { SimApi, SimEvents } from "./sim";
import type { HouseholdSpots, Layout, PersonSpot, Position, Premises, Seat, Stance, SupperSeats } from "./spots";
import type { Greeting } from "./town-life";
import type { Emitter } from "./weather";

/** A person or dog drawn this frame; doors, traffic, the aim and the grass all make way for them. */
export interface PersonDrawn {
  x: number;
  y: number;
  z: number;
  /** Metres; 1.95 when absent. */
  h?: number;
  /** The citizen's id; for a dog, its owner's. */
  id?: number;
  dog?: boolean;
  /** The business whose owner this is. */
  owner?: string;
  /** The figure of the council hall that this is. */
  civic?: string;
}

export interface DogLook {
  name: string;
  label: string;
  he: boolean;
}

export interface OutingWalksApi {
  dogLook(ownerId: number): DogLook | null;
  /** Marks the dog as petted. */
  petDog(ownerId: number): DogLook | null;
}

/** Whoever the townsfolk draw: a citizen, a shop's owner or an industrialist. */
export interface TownPerson
  extends LookOwner,
    Pick<Citizen, "state" | "locationId" | "activity" | "with" | "workId" | "mood">,
    Pick<Citizen, "route" | "routeStart" | "routeEnd" | "vehicle">,
    Partial<Pick<Citizen, "relation" | "rom" | "farmKid" | "regular">> {
  homeId: string | null;
  villain?: VillainKey;
  /** Of an owner who is no citizen: the firm's id, and what they say in passing. */
  ownerFirm?: string;
  greet?(): Greeting;
}

/** How far somebody has come toward their spot. */
export interface WalkProgress {
  readonly key: string;
  readonly isUnderWay: boolean;
}

export interface TownsfolkApi {
  readonly walks: OutingWalksApi;
  /** The page's clock when the households were last worked out; 0 has that done again. */
  homesT: number;
  /** The industrialists who are in the valley, by their ids, as they were last drawn. */
  readonly vprox: ReadonlyMap<number, TownPerson>;
  /** The places that are taken in this frame. */
  readonly claims: Position[];
  readonly walk: ReadonlyMap<number, WalkProgress>;
  /** Null for a place outdoors, and for a lot that is not built on. */
  building(placeId: string): Premises | null;
  layoutOf(placeId: string): Layout | null;
  /** The lowest level of a column at which somebody can stand. */
  groundAt(x: number, z: number): number;
  household(citizen: Citizen): HouseholdSpots | null;
  /** The two chairs of a supper at the farmhouse. */
  supperSeats(): SupperSeats | null;
  ownerId(firmId: string): number | null;
  /** For a copy of the town: what it answers shows its people once more, unseen, so that this code is ready for play. */
  rehearse(town: SimApi): () => void;
  draw(ents: EntitiesApi, dt: number, peopleDrawn: PersonDrawn[]): void;
}

export interface OccasionClothes {
  shirt: LinearColour;
  pants: LinearColour;
}

/** The player's family and the weddings, as they are seen. */
export interface FamilyApi {
  /** The town's view of the family, at most a second old. */
  fv(): FamilyView;
  /** A place at the player's wedding, and at one in town. */
  spotFor(person: TownPerson): PersonSpot | null;
  townSpot(person: TownPerson, totalHours: number): PersonSpot | null;
  /** For a bride or a groom, changes `day` and answers the colours. */
  dress(person: TownPerson, look: PersonLook, day: ModelLook): OccasionClothes | null;
  kidBeds(): Seat[];
  onEvent(event: SimEvents["family"]): void;
  drawTown(ents: EntitiesApi): void;
  draw(ents: EntitiesApi, peopleDrawn: PersonDrawn[]): void;
}

export interface YardLifeApi {
  /** Something to do in the yard for a citizen who is at home. The same frame's `draw` shows what it set moving. */
  spotFor(citizen: Citizen, layout: Layout, totalHours: number): PersonSpot | null;
  draw(ents: EntitiesApi, dt: number): void;
  /** Forgets a valley's yards. */
  release(): void;
}

export interface SignsApi {
  /** Set for a new valley, where the same signs may hang elsewhere. */
  dirty: boolean;
  /** Reads the town's places again and repaints the faces that changed. */
  rebuild(): void;
}

/** What meeting the player does to somebody. Turns are in radians. */
export interface GreetLook {
  /** They have noticed the player, or are being talked to. */
  on: boolean;
  head: number;
  body: number;
  wave: boolean;
  expr: Expression | null;
}

export interface GreetingsApi {
  /** For each person drawn; `idleTurn` is where their head would be anyway. The answer is reused by the next call. */
  look(person: TownPerson, at: Stance, moving: number, pose: string, idleTurn: number): Readonly<GreetLook> | null;
  frame(dt: number, renderer: Pick<RendererApi, "viewProj">): void;
  /** Until the next frame: none runs under a window. */
  hide(): void;
  /** Removes every bubble and forgets everybody. */
  clear(): void;
}

/** What the town's buildings show of the life inside them. */
export interface BuildingLifeApi {
  /** The owners who stand in their shops and are no citizens. */
  readonly owners: readonly { firmId: string; name: string }[];
  /** Markup of the card shown for the place under the crosshair. */
  buildingCardHTML(placeId: string): string;
  /** Fills the mask of lit windows, one byte a column, and notes who is in. True when the mask changed. */
  windowLights(mask: Uint8Array): boolean;
  /** How many people were in a place when `windowLights` last looked. */
  presentAt(placeId: string): number;
  /** The chimneys of the homes that are heating now. */
  chimneySmoke(): readonly Emitter[];
  /** Notes which shops have their owner behind the counter. */
  findOwners(): void;
}
