// Dog walks and jogs as they are seen. The town's rules say who is out and when; this moves them along their route by
// the town's clock, and draws the dog beside its owner on a sagging lead.

import type { EntitiesApi } from "../../../api/entities";
import type { PersonPlacement } from "../../../api/figures";
import type { Citizen, Outing } from "../../../api/people";
import type { Layout, PersonKit, Stance } from "../../../api/spots";
import type { Rgb } from "../../../core/colour";
import { hexToLinear } from "../../../core/colour";
import type { Point } from "../../../core/geometry";
import { planeLength } from "../../../core/geometry";
import { easeToward, pickWrapped } from "../../../core/math";
import { openRoadEdges } from "../../../core/valley/roads";
import type { Vec3 } from "../../../core/vec";
import { vecLength, vecLerp, vecSub } from "../../../core/vec";
import { dogCollarPoint } from "../../../models/animals/dogs/dog-shapes";
import { leadHandPoint } from "../../../models/people/lead-hand";
import { readPersonKey } from "../../../models/people/model-key";
import { personPointInWorld } from "../../../models/people/placement";
import { dogOf } from "../../../sim/people/days/outings";
import { isStandingAt } from "../../street/ground";
import type { Outings } from "../crowd-state";
import { type CrowdState, fromViewer } from "../crowd-state";
import { put } from "../put";
import type { Stroll, WalkState } from "../walk-state";
import type { WalkedDog } from "./dog-looks";
import { lookOfDog } from "./dog-looks";
import type { Route } from "./routes";
import { outingProgress, planRoute } from "./routes";

const seenWithin = 120;
const closeWithin = 30;
/** A dog takes notice of a viewer within so many metres. */
const sniffingDistance = 4.5;
const patSeconds = 3.5;
const leadLength = 1.6;
const leadSegments = 6;
const leadKit = { acc: "l" };
// biome-ignore format: table
const jogShirts = ["#e0503a", "#1f9e8f", "#9bc53d", "#2f5fd0", "#d13f8a", "#f08a24", "#8a8f98"].map(hexToLinear);
const jogPants = ["#1a1a1e", "#22263a", "#3a3a40"].map(hexToLinear);

export class OutingWalks implements Outings {
  /** By citizen id and kind. A route holds while its door and the open roads stay the same. */
  private readonly routes = new Map<string, { start: Readonly<Point>; roads: object; route: Route | null }>();
  private readonly dogs = new Map<number, WalkedDog>();
  /** By the owner's id, the real seconds until which the dog wags hard, and before which it will not bark. */
  private readonly pet = new Map<number, number>();
  private readonly barkT = new Map<number, number>();

  /** By the owner's id, how far to the side the dog trots: 1 where there is room. */
  private readonly besideOwner = new Map<number, number>();

  constructor(private readonly crowd: CrowdState) {}

  route({ id, homeId }: Citizen, kind: Outing["kind"], { door }: Layout): Route | null {
    const start: Readonly<Point> = door ? [door.x + 0.5, door.z + 0.5] : this.crowd.game.sim.placeDoor(homeId);
    const roads = openRoadEdges();
    const known = this.routes.get(id + kind);
    if (known?.roads === roads && known.start[0] === start[0] && known.start[1] === start[1]) return known.route;
    const route = planRoute(id, kind, start);
    this.routes.set(id + kind, { start, roads, route });
    return route;
  }

  dogLook(ownerId: number): WalkedDog | null {
    const known = this.dogs.get(ownerId);
    if (known) return known;
    const owner = this.crowd.game.sim.citizens.find(({ id }) => id === ownerId);
    const dog = owner && dogOf(owner);
    if (!dog) return null;
    const look = lookOfDog(ownerId, dog);
    this.dogs.set(ownerId, look);
    return look;
  }

  petDog(ownerId: number): WalkedDog | null {
    this.pet.set(ownerId, this.crowd.game.realT + patSeconds);
    return this.dogLook(ownerId);
  }

  draw(citizen: Citizen, stroll: Stroll, layout: Layout, walk: WalkState): boolean {
    const { crowd } = this;
    const { outing } = stroll;
    const { street } = crowd.game;
    const route = this.route(citizen, outing.kind, layout);
    if (!route) return false;
    const id = `o${citizen.id}`;
    const path = street.info(route.pts);
    // Whoever is seen to leave the house begins at its door.
    if (stroll.begins) street.foot(id, path, 0, 0);
    stroll.begins = false;
    const due = outingProgress(outing, path.len, crowd.frame.time.totalHours);
    const gone = street.foot(id, path, due.metres, due.speed);
    if (due.back && gone.s < 0.05 && crowd.frame.time.totalHours >= outing.t1) return false;
    const moving = gone.wait || (due.standing && !gone.moved) ? 0 : 1;
    const [x, z, heading] = street.at(path, gone.s);
    const distance = fromViewer(crowd.frame, x, z);
    const at = { x, y: street.yAt(x, z), z, yaw: due.back ? heading + Math.PI : heading };
    Object.assign(walk, at);
    if (distance > seenWithin) return true;
    const low = distance > closeWithin;

    if (outing.kind === "jog") {
      const kit = jogKit(citizen.id, crowd.frame.weather.temp ?? 12);
      put(crowd, citizen, at, {
        pose: moving ? "jog" : "stand",
        moving,
        outdoors: true,
        low,
        gait: moving ? "run" : undefined,
        kit,
      });
      return true;
    }
    const look = this.dogLook(citizen.id);
    if (!look) return false;
    const walker = put(crowd, citizen, at, { pose: "stand", moving, outdoors: true, low, kit: leadKit });
    const dog = this.drawDog(citizen.id, look, { ...at, x: walker.x, z: walker.z }, !moving);
    if (low) return true;
    if (fromViewer(crowd.frame, dog.x, dog.z) < sniffingDistance) this.thinkOfBarking(citizen.id, dog);
    const collar = personPointInWorld({ ...dog, scale: look.scale }, dogCollarPoint(look.breed, !moving));
    drawLead(crowd.frame.ents, leadHand(walker), collar, look.col);
    return true;
  }

  /** On the side of the lead hand: trotting a little ahead, or sitting turned toward its owner. */
  private drawDog(ownerId: number, look: WalkedDog, owner: Stance, seated: boolean): Stance {
    const { game, frame } = this.crowd;
    const seconds = game.realT;
    const own = ownerId * 1.7;
    const side = seated ? -0.62 : -0.66 + 0.13 * Math.sin(0.8 * seconds + own);
    const ahead = seated ? 0.42 : 0.66 + 0.2 * Math.sin(0.55 * seconds + 2 * own);
    const yaw = owner.yaw + (seated ? -0.55 : 0.22 * Math.sin(0.8 * seconds + own + 1.1));
    const beside = (share: number) => personPointInWorld({ ...owner, scale: 1 }, [share * side, 0, ahead]);
    // Past a lamp post or a house front it trots before its owner.
    const [besideX, , besideZ] = beside(1);
    const isFree = !isStandingAt(game.world, besideX, owner.y + 0.6, besideZ);
    const share = easeToward(this.besideOwner.get(ownerId) ?? 1, isFree ? 1 : 0.1, 4, frame.dt);
    this.besideOwner.set(ownerId, share);
    const [x, , z] = beside(share);
    // It does not climb the fence or the wall that its owner walks along.
    const ground = game.street.yAt(x, z);
    const y = Math.abs(ground - owner.y) < 0.9 ? ground : owner.y;

    const patted = (this.pet.get(ownerId) ?? 0) > seconds;
    const [rate, reach] = patted ? [24, 0.7] : fromViewer(frame, x, z) < sniffingDistance ? [17, 0.55] : [11, 0.32];
    const wag = Math.sin(rate * seconds + own) * reach;
    const model = `dog_${look.breed}${seated ? "_sit" : ""}`;
    frame.ents.add(
      model,
      x,
      y,
      z,
      yaw,
      10.5 * seconds + own,
      seated ? 0 : 0.78,
      look.scale,
      look.t1,
      wag,
      look.t2,
      look.col,
    );
    frame.drawn.push({ dog: true, id: ownerId, x, y, z, h: 0.75 * look.scale });
    return { x, y, z, yaw };
  }

  private thinkOfBarking(ownerId: number, { x, z }: Stance): void {
    const { audio, townSounds, realT } = this.crowd.game;
    if (audio.ctx?.state !== "running" || (this.barkT.get(ownerId) ?? 0) >= realT) return;
    this.barkT.set(ownerId, realT + 25 + 40 * Math.random());
    if (Math.random() < 0.35)
      audio.play("dog", { ...townSounds.where(x, z), vol: 0.75, n: Math.random() < 0.5 ? 1 : 2 });
  }
}

function jogKit(id: number, temp: number): PersonKit {
  const sleeve = temp > 13 ? "short" : "long";
  return { acc: temp >= 9 ? "r" : "", sleeve, shirt: pickWrapped(jogShirts, id), pants: pickWrapped(jogPants, id) };
}

/** By the key that was asked for, so that the lead stays put when the real mesh takes a likeness's place. */
function leadHand(walker: PersonPlacement): Vec3 {
  const { buildField, acc } = readPersonKey(walker.key);
  return personPointInWorld(walker, leadHandPoint(buildField, acc.includes("h")));
}

function drawLead(ents: EntitiesApi, hand: Vec3, collar: Vec3, colour: Rgb): void {
  const slack = leadLength ** 2 - vecLength(vecSub(collar, hand)) ** 2;
  const sag = Math.max(0.03, 0.4 * Math.sqrt(Math.max(0, slack)));
  let from = hand;
  for (let segment = 1; segment <= leadSegments; segment++) {
    const share = segment / leadSegments;
    const to = vecLerp(hand, collar, share);
    to[1] -= sag * 4 * share * (1 - share);
    const piece = vecSub(to, from);
    const pitch = Math.atan2(-piece[1], planeLength(piece[0], piece[2]));
    ents.add("lead", from[0], from[1], from[2], Math.atan2(piece[0], piece[2]), 0, pitch, vecLength(piece), colour);
    from = to;
  }
}
