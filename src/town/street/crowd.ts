// Keeps people from standing in each other. Everybody carries a small offset, which the neighbours of the last frame
// push and which slowly slackens again. A second one takes them round a vehicle: drivers stop only for people on the
// road, and a door is shared by those who walk and those who drive.

import type { Point } from "../../core/geometry";
import { planeLength } from "../../core/geometry";
import { clamp } from "../../core/math";
import type { DrawnVehicle } from "./traffic";
import { fractionalZero, isParked, Refilled, type Traffic } from "./traffic";
import type { Walkers } from "./walkers";

/** Metres. */
const personalRadius = 0.62;
const largestOffset = 0.7;
/**
 * Metres kept from a vehicle's side, and the farthest that anybody goes out of their way for one. Drivers stop for
 * whoever is nearer than 0.42 m: those who wait at a kerb for a car to pass must not keep it there.
 */
const vehicleBerth = 0.45;
const largestDodge = 3;
/** Metres a street second at which they jump aside. */
const dodgeSpeed = 4.5;
/** Metres a street second at which they come back to their way. */
const returnSpeed = 2;
/** Metres above the ground: whoever jumps aside passes a fence, but nobody is pushed into one. */
const wallHeight = 1;
const fenceHeight = 0.6;
/** A push of fewer metres takes nobody from a free place into a wall. */
const slightPush = 0.1;
const cellSize = 2;
/** The cells repeat after this many; people who share one from afar are told apart by their distance. */
const cellsAcross = 32;
/** The same for vehicles, whose cells repeat only beyond the reach of the traffic. */
const vehicleCellSize = 4;
const vehicleCellsAcross = 128;

interface Neighbour {
  id: number;
  x: number;
  z: number;
  /** The next one in the same cell, or -1. */
  next: number;
}

interface CrowdOffset {
  ox: number;
  oz: number;
  /** The step out of the way of vehicles. */
  dodge: Point;
  /** Waits at a kerb for the cars to pass. They need not stop, wherever others push them. */
  waits: boolean;
  /** The frame in which it was last used. */
  seen: number;
}

const place: Point = [0, 0];
const push: Point = [0, 0];

export class Crowd {
  readonly offs = new Map<number, CrowdOffset>();
  private readonly people = new Refilled<Neighbour>(() => ({ id: 0, x: 0, z: 0, next: -1 }));
  private readonly firstInCell = new Int32Array(cellsAcross * cellsAcross).fill(-1);
  /** 1 where a vehicle of the last frame may be in somebody's way. Most people are elsewhere, and look at none. */
  private readonly besideVehicle = new Uint8Array(vehicleCellsAcross * vehicleCellsAcross);

  constructor(
    private readonly traffic: Traffic,
    private readonly walkers: Pick<Walkers, "waitsAt">,
    private readonly yAt: (x: number, z: number) => number,
    private readonly isSolid: (x: number, y: number, z: number) => boolean,
  ) {}

  disperse(): void {
    this.people.length = 0;
    this.firstInCell.fill(-1);
    this.besideVehicle.fill(0);
    const { prev } = this.traffic;
    for (let i = 0; i < prev.length; i++) if (isDodged(prev.entries[i])) this.noteVehicle(prev.entries[i]);
  }

  add(id: number, x: number, z: number): void {
    const cell = cellOf(Math.floor(x / cellSize), Math.floor(z / cellSize), cellsAcross);
    const person = this.people.next();
    person.id = id;
    person.x = x;
    person.z = z;
    person.next = this.firstInCell[cell];
    this.firstInCell[cell] = this.people.length - 1;
  }

  waits(id: number): boolean {
    return this.offs.get(id)?.waits ?? false;
  }

  nudge(id: number, x: number, z: number): Point {
    const { dt, frame } = this.traffic;
    let offset = this.offs.get(id);
    if (!offset) {
      offset = { ox: fractionalZero, oz: fractionalZero, dodge: [0, 0], waits: false, seen: frame };
      this.offs.set(id, offset);
    }
    offset.seen = frame;
    offset.waits = this.walkers.waitsAt(x, z);
    if (dt > 0) {
      this.findPush(id, x + offset.ox, z + offset.oz);
      const ox = offset.ox + (3 * push[0] - 0.35 * offset.ox) * dt;
      const oz = offset.oz + (3 * push[1] - 0.35 * offset.oz) * dt;
      const share = Math.min(1, largestOffset / planeLength(ox, oz));
      offset.ox = ox * share;
      offset.oz = oz * share;
      this.keepOffWalls(offset, x, z);
      this.dodgeVehicles(offset.dodge, x + offset.ox, z + offset.oz);
    }
    place[0] = x + offset.ox + offset.dodge[0];
    place[1] = z + offset.oz + offset.dodge[1];
    return place;
  }

  /** Nobody is pushed into a fence, a lamp post or a house front. */
  private keepOffWalls(offset: CrowdOffset, x: number, z: number): void {
    const { ox, oz } = offset;
    if (Math.abs(ox) + Math.abs(oz) < slightPush) return;
    const y = this.yAt(x, z) + fenceHeight;
    if (!this.isSolid(x + ox, y, z + oz)) return;
    const alongX = !this.isSolid(x + ox, y, z);
    offset.ox = alongX ? ox : 0;
    offset.oz = alongX || this.isSolid(x, y, z + oz) ? 0 : oz;
  }

  private noteVehicle({ x, z, half, wide }: DrawnVehicle): void {
    const reach = half + wide + vehicleBerth;
    const lastRow = Math.floor((z + reach) / vehicleCellSize);
    const lastColumn = Math.floor((x + reach) / vehicleCellSize);
    for (let row = Math.floor((z - reach) / vehicleCellSize); row <= lastRow; row++) {
      for (let column = Math.floor((x - reach) / vehicleCellSize); column <= lastColumn; column++) {
        this.besideVehicle[cellOf(column, row, vehicleCellsAcross)] = 1;
      }
    }
  }

  /** A vehicle counts as rounded at both ends, so that people slide past it. */
  private dodgeVehicles(dodge: Point, x: number, z: number): void {
    const { prev, dt } = this.traffic;
    const away = planeLength(dodge[0], dodge[1]);
    const kept = away > 0 ? clamp(away - returnSpeed * dt, 0, largestDodge) / away : 0;
    let dodgeX = dodge[0] * kept;
    let dodgeZ = dodge[1] * kept;
    const column = Math.floor((x + dodgeX) / vehicleCellSize);
    const row = Math.floor((z + dodgeZ) / vehicleCellSize);
    const nearby = this.besideVehicle[cellOf(column, row, vehicleCellsAcross)] === 1 ? prev.length : 0;
    for (let i = 0; i < nearby; i++) {
      const vehicle = prev.entries[i];
      const dx = x + dodgeX - vehicle.x;
      const dz = z + dodgeZ - vehicle.z;
      if (!isDodged(vehicle) || Math.abs(dx) + Math.abs(dz) > 2 * (vehicle.half + vehicle.wide)) continue;
      const { x: centreX, z: centreZ, fx, fz, half, wide } = vehicle;
      const along = clamp(dx * fx + dz * fz, wide / 2 - half, half - wide / 2);
      const depth = wide + vehicleBerth - planeLength(dx - along * fx, dz - along * fz);
      if (depth <= 0) continue;
      // Always to the side, so that nobody is pushed along in front of it.
      const aside = dx * fz - dz * fx;
      const beyondEnd = dx * fx + dz * fz - along;
      const clear = Math.sqrt((wide + vehicleBerth) ** 2 - beyondEnd ** 2);
      const wanted = (aside < 0 ? -clear : clear) - aside;
      const asideX = centreX + dx + wanted * fz;
      const asideZ = centreZ + dz - wanted * fx;
      if (this.isSolid(asideX, this.yAt(asideX, asideZ) + wallHeight, asideZ)) continue;
      const step = clamp(wanted, -dodgeSpeed * dt, dodgeSpeed * dt);
      dodgeX += step * fz;
      dodgeZ -= step * fx;
    }
    dodge[0] = dodgeX;
    dodge[1] = dodgeZ;
  }

  private findPush(id: number, x: number, z: number): void {
    const { entries } = this.people;
    push[0] = push[1] = 0;
    const column = Math.floor(x / cellSize);
    const row = Math.floor(z / cellSize);
    for (let around = 0; around < 9; around++) {
      const cell = cellOf(column + (around % 3) - 1, row + Math.floor(around / 3) - 1, cellsAcross);
      for (let i = this.firstInCell[cell]; i >= 0; i = entries[i].next) {
        const dx = x - entries[i].x;
        const dz = z - entries[i].z;
        const isNear = Math.abs(dx) < personalRadius && Math.abs(dz) < personalRadius;
        if (isNear && entries[i].id !== id) addPush(id, dx, dz);
      }
    }
  }
}

function isDodged(vehicle: DrawnVehicle): boolean {
  return vehicle.state !== null || isParked(vehicle);
}

function addPush(id: number, dx: number, dz: number): void {
  const distance = planeLength(dx, dz);
  if (distance >= personalRadius) return;
  // People on one spot have no direction between them, so each takes its own.
  const angle = distance < 1e-4 ? (id * 2.399) % 6.283 : Math.atan2(dz, dx);
  push[0] += Math.cos(angle) * (personalRadius - distance);
  push[1] += Math.sin(angle) * (personalRadius - distance);
}

/** `across` is a power of two. */
function cellOf(column: number, row: number, across: number): number {
  return (column & (across - 1)) + across * (row & (across - 1));
}
