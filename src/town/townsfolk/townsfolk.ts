// The town's people as they are seen. The town says where each is and what they are doing; `layouts/` reads the place
// out of the blocks, `spots/` gives each person a bed, a seat or a stretch of ground in it, `travellers.ts` takes them
// from one place to the next and `walking/` to their spot, and `put.ts` draws them. What somebody is about is their stage
// in `walk-state.ts`. Start at `draw-crowd.ts`.

import type { EntitiesApi } from "../../api/entities";
import type { Citizen } from "../../api/people";
import type { SimApi } from "../../api/sim";
import type { Layout } from "../../api/spots";
import type { PersonDrawn, TownsfolkApi } from "../../api/town";
import { CrowdState } from "./crowd-state";
import { drawCrowd } from "./draw-crowd";
import { lowestStandingLevel } from "./layouts/standing";
import { OutingWalks } from "./outings/outing-walks";
import { rehearseCrowd } from "./rehearsal";
import { household, supperSeats } from "./spots/household";

export class Townsfolk extends CrowdState implements TownsfolkApi {
  readonly walks: OutingWalks = new OutingWalks(this);

  rehearse = (town: SimApi) => rehearseCrowd(this.game, town, (game) => new Townsfolk(game, this.nav));
  draw = (ents: EntitiesApi, dt: number, peopleDrawn: PersonDrawn[]) => drawCrowd(this, ents, dt, peopleDrawn);
  building = (placeId: string) => this.nav.building(placeId);
  layoutOf = (placeId: string): Layout | null => this.nav.layoutOf(placeId);
  groundAt = (x: number, z: number) => lowestStandingLevel(this.game.world, x, z);
  household = (citizen: Citizen) => household(this, citizen, this.layoutOf(citizen.homeId));
  supperSeats = () => supperSeats(this.layoutOf("farmhouse"));

  /** The id under which a shop's owner is drawn: a figure's, or that of the regular who owns it. */
  ownerId(firmId: string): number | null {
    return this.frame.drawn.find(({ owner }) => owner === firmId)?.id ?? this.oprox.get(firmId)?.id ?? null;
  }
}
