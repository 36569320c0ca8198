// A walk into town that nobody takes. The engine compiles code only after it has run for a while, so a page's first
// crowd would be felt. Here another crowd lives through a day of a copy of the town, on a street of its own. All that it
// shares with the real one is what has been read of the places; nobody sees, hears or remembers it.

import type { Citizen } from "../../api/people";
import type { SimApi } from "../../api/sim";
import type { PersonDrawn, TownsfolkApi } from "../../api/town";
import { pathLength, pointAlongPath } from "../../core/geometry";
import { secondsPerGameHour } from "../../core/time";
import { roadRoute } from "../../core/valley/routing";
import type { MutableVec3, Vec3 } from "../../core/vec";
import { Figures } from "../figures/figures";
import { GreetingBubbles, type GreetingGame } from "../greetings/greeting-bubbles";
import { Street, type StreetGame } from "../street/street";
import { YardLife } from "../yards/yard-life";
import type { YardGame } from "../yards/yard-state";
import type { CrowdGame } from "./crowd-state";

/** After so many frames in daylight, further ones gain little. */
const rehearsedFrames = 1000;
/** Placing somebody for the first time takes longest, so all come on stage in turn. */
const newcomersPerFrame = 3;
const [morning, evening] = [7, 19];
const metresPerFrame = 1.5;
const eyeHeight = 1.6;

/** What it answers shows the crowd once more, if the copy's time has moved on and it is day there. */
export function rehearseCrowd(game: CrowdGame, town: SimApi, makeCrowd: (game: CrowdGame) => TownsfolkApi): () => void {
  const stage = new Stage(game, town, makeCrowd);
  const way = roadRoute(...town.placeDoor("farmhouse"), ...town.placeDoor("clinic"));
  const length = pathLength(way);
  let frames = 0;
  let lastHours = town.time.totalHours;
  return () => {
    const { totalHours, hour } = town.time;
    const seconds = (totalHours - lastHours) * secondsPerGameHour;
    lastHours = totalHours;
    if (seconds <= 0 || hour < morning || hour >= evening || frames === rehearsedFrames) return;
    // There and back.
    const share = ((frames++ * metresPerFrame) / length) % 2;
    const [x, z] = pointAlongPath(way, Math.min(share, 2 - share));
    stage.showFrame(x, z, seconds);
  };
}

class Rehearsal {
  constructor(
    readonly game: CrowdGame,
    readonly town: SimApi,
    readonly makeCrowd: (game: CrowdGame) => TownsfolkApi,
  ) {}
}

/** A game around the copy of the town, in which whatever would leave a trace is replaced. */
class Stage extends Rehearsal implements CrowdGame, StreetGame, GreetingGame, YardGame {
  /** Those of the town's people who have come on stage. */
  private readonly cast: Citizen[] = [];
  readonly sim = except(this.town, { citizens: this.cast });
  readonly world = this.game.world;
  readonly gfx = this.game.gfx;
  readonly civic = this.game.civic;
  readonly firstDay = this.game.firstDay;
  readonly buildingLife = this.game.buildingLife;
  readonly townSounds = this.game.townSounds;
  readonly audio = except(this.game.audio, { play() {} });
  readonly lights = except(this.game.lights, { car() {} });
  readonly doors = except(this.game.doors, { approach: () => true, observe() {} });
  readonly winter = except(this.game.winter, { skatePose: () => ({ x: Infinity, y: 0, z: 0, yaw: 0, moving: 0 }) });
  readonly family = except(this.game.family, { spotFor: () => null, townSpot: () => null, drawTown() {} });
  readonly ents = except(this.game.ents, {
    models: except(this.game.ents.models, { has: () => true, get: () => undefined }),
    ensure: (name) => name,
    add() {},
    addRows() {},
  });
  readonly figures = new Figures(this, { modelFor: (key) => key, update() {}, buildAll() {} });
  readonly particles = { spawn() {} };
  readonly hud = { isModalOpen: () => false };
  readonly truck = { owned: false, x: 0, z: 0, yaw: 0, speed: 0 };

  readonly mode = "farmer";
  readonly driving = false;
  readonly talkWho = null;
  /** The fastest at which people still walk and drive. */
  readonly timeScale = 4;
  realT = 0;
  peopleDrawn: PersonDrawn[] = [];
  private lastDrawn: PersonDrawn[] = [];
  private readonly eye: MutableVec3 = [0, 0, 0];
  readonly renderer = { eye: this.eye };
  readonly player = { pos: [0, 0, 0] as MutableVec3, eye: (): Vec3 => this.eye };

  readonly street = new Street(this);
  readonly greet = new SilentGreetings(this);
  readonly yardLife = new YardLife(this);
  readonly townsfolk = this.makeCrowd(this);

  viewer = () => this.player.pos;
  handPose = () => null;
  drawHandCargo() {}

  showFrame(x: number, z: number, seconds: number): void {
    const { street, ents, eye, player, cast, town } = this;
    const dt = seconds / this.timeScale;
    const y = street.yAt(x, z);
    Object.assign(player.pos, [x, y, z]);
    Object.assign(eye, [x, y + eyeHeight, z]);
    this.realT += dt;
    cast.splice(0, Infinity, ...town.citizens.slice(0, cast.length + newcomersPerFrame));

    street.begin(dt);
    [this.peopleDrawn, this.lastDrawn] = [this.lastDrawn, this.peopleDrawn];
    this.peopleDrawn.length = 0;
    this.townsfolk.draw(ents, dt, this.peopleDrawn);
    this.yardLife.draw(ents, dt);
    street.end(ents);
  }
}

class SilentGreetings extends GreetingBubbles {
  override say(): void {}
}

/** An object that has all of another's members but these. */
function except<Original extends object>(original: Original, members: Partial<Original>): Original {
  return Object.create(original, Object.getOwnPropertyDescriptors(members));
}
