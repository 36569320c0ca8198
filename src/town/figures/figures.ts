// Draws single people, and keeps the looks and the meshes that everybody who draws people shares.
import type { EntitiesApi } from "../../api/entities";
import type { DrawPersonOptions, FiguresApi, LookOwner, ModelLook, PersonLook, PersonModel } from "../../api/figures";
import { blankModelLook, dressForDay } from "../../models/people/outfit";
import { carriedCrate, sitHeight } from "../../models/people/placement";
import { CitizenLooks, lookForName } from "./looks";
import { PersonMeshes } from "./person-meshes";
import { Wearer } from "./wearer";

const noOptions: DrawPersonOptions = {};

export class Figures implements FiguresApi {
  readonly carriedCrate = carriedCrate;
  readonly lookForName = lookForName;

  private readonly looks = new CitizenLooks();
  private readonly wearers = new WeakMap<PersonLook, Wearer>();
  /** Reused by every `drawPerson`. */
  private readonly day = blankModelLook();

  constructor(
    game: { ents: Pick<EntitiesApi, "ensure" | "drop"> },
    private readonly meshes: Pick<PersonMeshes, "modelFor" | "update" | "buildAll"> = new PersonMeshes(game.ents),
  ) {}

  citizenLook(person: LookOwner): PersonLook {
    return person.lookObj ?? this.looks.of(person);
  }

  drawPerson(
    ents: Pick<EntitiesApi, "add">,
    look: PersonLook,
    pose: string,
    x: number,
    y: number,
    z: number,
    yaw: number,
    options = noOptions,
  ): string {
    const { season = "spring", outdoors = false, phase = 0, amount = 0, turn = 0, pants = look.pants } = options;
    const day = dressForDay(look, season, outdoors, options.mood, false, null, null, this.day);
    day.sleeve = options.sleeve ?? day.sleeve;
    const { key, model } = this.personModel(look, day, pose);
    const height = pose === "sit" ? y + sitHeight(look, options.seatTop) : y;
    const shirt = options.shirt ?? (day.sleeve === "coat" ? look.coat : look.shirt);
    if (model)
      ents.add(model, x, height, z, yaw, phase, amount, look.scale, shirt, turn, pants, look.hairCol, look.skin);
    return key;
  }

  personModel(look: PersonLook, day: ModelLook, pose: string, low = false): PersonModel {
    let wearer = this.wearers.get(look);
    if (!wearer) {
      wearer = new Wearer();
      this.wearers.set(look, wearer);
    }
    wearer.wear(day, pose, low);
    wearer.model = this.meshes.modelFor(wearer.key, wearer.model);
    return wearer;
  }

  update(dt: number): void {
    this.meshes.update(dt);
  }

  buildAll(): void {
    this.meshes.buildAll();
  }

  release(): void {
    this.looks.clear();
  }
}
