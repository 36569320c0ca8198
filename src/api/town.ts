// The townsfolk as they are seen: where they stand, their signs and greetings.
import type { Rect } from "../core/geometry";
import type { EntitiesApi } from "./entities";
import type { RendererApi } from "./renderer";
import type { SimEvents } from "./sim";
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

export interface TownsfolkApi {
  readonly walks: OutingWalksApi;
  /** Seconds until the homes are read again. */
  homesT: number;
  building(id: string): Rect | null;
  ownerId(placeId: string): number | null;
  draw(ents: EntitiesApi, dt: number, peopleDrawn: PersonDrawn[]): void;
}

export interface FamilyApi {
  onEvent(event: SimEvents["family"]): void;
  draw(ents: EntitiesApi, peopleDrawn: PersonDrawn[]): void;
}

export interface YardLifeApi {
  draw(ents: EntitiesApi, dt: number): void;
}

export interface SignsApi {
  /** Reads the town's places again and repaints the faces that changed. */
  rebuild(): void;
}

export interface GreetingsApi {
  frame(dt: number, renderer: RendererApi): void;
}

/** What the town's buildings show of the life inside them. */
export interface BuildingLifeApi {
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
