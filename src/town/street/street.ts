// The street as the game sees it. A frame is `begin`, then `drive` and `foot` for whoever is on the way, then `end`.
// Nothing here is saved: all of it grows again from the town's timetable around the viewer.

import type { EntitiesApi } from "../../api/entities";
import type { GameApi } from "../../api/game";
import type { DriveRequest, DriveResult, FootPath, MeasuredLine, StreetApi } from "../../api/street";
import type { Path } from "../../core/geometry";
import { openRoadEdges } from "../../core/valley/roads";
import { isCarInSight } from "./car-sight";
import { Crowd } from "./crowd";
import { roundObstacles } from "./detours";
import { carriagewayHalfWidth, sidewalkPoints, withCrossings } from "./foot-paths";
import { isStandingAt, streetHeight } from "./ground";
import type { StreetLane } from "./lanes";
import { buildLane } from "./lanes";
import { StreetNet } from "./net";
import { byShoreWays, shortOfShore } from "./shore-ways";
import { drawSignals } from "./signal-props";
import type { DrawnVehicle, VehicleBox } from "./traffic";
import { Traffic } from "./traffic";
import { driveOnAlone, driveTrip, nowhere } from "./trips";
import { poseOnPath, Walkers } from "./walkers";

export interface StreetGame
  extends Pick<GameApi, "world" | "mode" | "timeScale" | "realT" | "driving" | "peopleDrawn" | "viewer"> {
  readonly sim: { readonly time: { readonly totalHours: number } };
  readonly player: Pick<GameApi["player"], "pos">;
  readonly truck: Pick<GameApi["truck"], "owned" | "x" | "z" | "yaw" | "speed">;
  readonly audio: Pick<GameApi["audio"], "play">;
  readonly townSounds: Pick<GameApi["townSounds"], "where">;
}

/** Metres beside its route at which a vehicle drives unless it asks otherwise. */
const laneOffset = 1.25;
/** Above this time scale nobody is steered. */
const fastestDrivenScale = 4;
/** Whoever is this near a centre line is in the way. */
const obstacleReach = carriagewayHalfWidth + 0.35;
const obstacleRadii = { person: 0.32, dog: 0.45, player: 0.35 };

export class Street implements StreetApi {
  readonly traffic = new Traffic((x, z) => this.game.audio.play("horn", this.game.townSounds.where(x, z)));
  readonly veh = this.traffic.veh;
  private readonly walkers = new Walkers(this.traffic);
  private readonly crowd = new Crowd(
    this.traffic,
    this.walkers,
    (x, z) => this.yAt(x, z),
    (x, y, z) => isStandingAt(this.game.world, x, y, z),
  );
  private net: StreetNet | null = null;
  /** The world's `editRev` when the signals were last checked. */
  private netRev = -1;

  constructor(private readonly game: StreetGame) {}

  build(): StreetNet {
    const { world } = this.game;
    let { net } = this;
    if (!net?.isOf(world, openRoadEdges())) net = new StreetNet(world);
    else if (this.netRev !== world.editRev) net = net.afterEdit();
    const isNew = net !== this.net;
    this.net = net;
    this.netRev = world.editRev;
    if (isNew) this.keepTrafficInPlace();
    return net;
  }

  /** Whoever is on the way when a road opens or a signal goes drives on from where they are. */
  private keepTrafficInPlace(): void {
    for (const vehicle of this.veh.values()) vehicle.M = this.lane(vehicle.o.route, vehicle.M.off);
  }

  lane(route: Path, offset: number): StreetLane {
    const net = this.build();
    const known = net.lanes.get(route);
    if (known) for (const lane of known) if (lane.off === offset) return lane;
    const lane = buildLane(net, shortOfShore(route), offset);
    net.lanes.set(route, [...(known ?? []), lane]);
    return lane;
  }

  begin(dt: number): void {
    const { game, traffic } = this;
    const viewer = game.viewer();
    traffic.frame++;
    traffic.T = game.sim.time.totalHours;
    traffic.fast = game.timeScale > fastestDrivenScale;
    traffic.dt = traffic.fast ? 0 : Math.min(0.1, dt) * game.timeScale;
    traffic.p[0] = viewer[0];
    traffic.p[1] = viewer[2];
    if (traffic.fast) {
      this.veh.clear();
      this.walkers.feet.clear();
      this.crowd.offs.clear();
    }
    const spare = traffic.prev;
    traffic.prev = traffic.cur;
    traffic.cur = spare;
    spare.length = 0;
    if (game.truck.owned) notePlayerTruck(traffic.prev.next(), game.truck);
    this.notePeople();
  }

  drive(ents: EntitiesApi, request: DriveRequest): DriveResult {
    const { route, t0, t1 } = request;
    const isTrip = route.length > 0 && t1 > t0 && Number.isFinite(t1 - t0);
    return isTrip ? driveTrip(this.traffic, ents, request, this.lane(route, request.lane || laneOffset)) : nowhere;
  }

  end(ents: EntitiesApi): void {
    const { game, traffic } = this;
    for (const vehicle of this.veh.values()) {
      if (vehicle.seen !== traffic.frame && !driveOnAlone(traffic, ents, vehicle, this.isInSight))
        this.veh.delete(vehicle.o.id);
    }
    dropUnseen(this.walkers.feet, traffic.frame);
    dropUnseen(this.crowd.offs, traffic.frame);
    drawSignals(ents, game.world, this.build(), traffic, game.realT);
  }

  footPath(route: Path): FootPath {
    const net = this.build();
    const known = net.paths.get(route);
    if (known) return known;
    const points = byShoreWays(route, (plain) => sidewalkPoints(net, plain));
    return keep(net.paths, route, this.walkedWay(net, points));
  }

  info(points: Path): FootPath {
    const net = this.build();
    return net.infos.get(points) ?? keep(net.infos, points, this.walkedWay(net, points));
  }

  foot = (id: string, path: FootPath, target: number, speed: number, late = false) =>
    this.walkers.foot(id, path, target, speed, late);
  at = (path: MeasuredLine, s: number, backward = false) => poseOnPath(path, s, backward);
  forget = (id: string) => void (this.walkers.feet.delete(id) || this.veh.delete(id));
  nudge = (id: number, x: number, z: number) => this.crowd.nudge(id, x, z);
  yAt = (x: number, z: number) => streetHeight(this.game.world, x, z);

  private readonly isInSight = ({ x, z, fx, fz }: VehicleBox) =>
    isCarInSight(this.game.world, this.game.viewer(), x, this.yAt(x, z), z, Math.atan2(fx, fz));

  private walkedWay(net: StreetNet, points: Path): FootPath {
    return withCrossings(net, roundObstacles(this.game.world, net.roads, points));
  }

  /** The list of people is still that of the last frame. */
  private notePeople(): void {
    const { game, traffic, crowd } = this;
    traffic.obs.length = 0;
    crowd.disperse();
    for (const { id, dog, x, z } of game.peopleDrawn) {
      if (!traffic.inReach(x, z)) continue;
      if (id !== undefined && !dog) crowd.add(id, x, z);
      if (id === undefined || !crowd.waits(id)) this.noteObstacle(x, z, dog ? "dog" : "person");
    }
    const onFoot = !game.driving && (game.mode === "farmer" || game.mode === "paused");
    if (onFoot) this.noteObstacle(game.player.pos[0], game.player.pos[2], "player");
    this.walkers.beginFrame();
  }

  private noteObstacle(x: number, z: number, kind: keyof typeof obstacleRadii): void {
    const obstacle = this.traffic.obs.next();
    obstacle.x = x;
    obstacle.z = z;
    obstacle.r = obstacleRadii[kind];
    obstacle.you = kind === "player";
    obstacle.onRoad = this.build().roads.near(x, z, obstacleReach);
  }
}

function notePlayerTruck(drawn: DrawnVehicle, truck: StreetGame["truck"]): void {
  drawn.id = "";
  drawn.state = null;
  drawn.x = truck.x;
  drawn.z = truck.z;
  drawn.fx = Math.sin(truck.yaw);
  drawn.fz = -Math.cos(truck.yaw);
  drawn.half = 2.6;
  drawn.wide = 1.05;
  drawn.v = Math.abs(truck.speed);
}

function dropUnseen<Key>(states: Map<Key, { seen: number }>, frame: number): void {
  states.forEach((state, key) => void (state.seen !== frame && states.delete(key)));
}

function keep(paths: WeakMap<Path, FootPath>, key: Path, path: FootPath): FootPath {
  paths.set(key, path);
  return path;
}
