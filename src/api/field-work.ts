// The field hands' work as plain data: who stands where, and which jobs are under way. It is saved as it is.

/** A place in metres, or a cell. */
export interface Spot {
  x: number;
  y: number;
  z: number;
}

export type FieldJobKind = "clear" | "water" | "harvest" | "plant" | "repair";

/**
 * A plot's job goes "outbound", "working" and, with a harvest, "carry"; while there is room in the crate, it first goes
 * "outbound" again to the next ripe plot. A repair goes "materials", "repair_trip", "working". A loaded job whose hand
 * has left is "abandoned" until another hand walks to "recover" the load.
 */
export type FieldJobPhase = "outbound" | "working" | "carry" | "recover" | "materials" | "repair_trip" | "abandoned";

export interface FieldJob {
  id: number;
  /** The hand's citizen id; null while abandoned. */
  cid: number | null;
  name: string;
  kind: FieldJobKind;
  phase: FieldJobPhase;
  /** Where the job's first walk ends, or the one to the plot that is picked next. */
  target: Spot;
  /** Game hours of work left. */
  remaining: number;
  cargo: Record<"items" | "prize", Record<string, number | undefined>>;
  /** The plot, as "x,y,z", and its crop. */
  tile?: string;
  crop?: string | null;
  /** The chest that takes the harvest or gives the logs. */
  storage?: HarvestChest;
  /** For a repair: the place beside the stand, and the stand's cell. */
  repairAt?: Spot;
  fixture?: Spot;
  /** Where abandoned cargo lies, and where its new hand is walking to. */
  cargoAt?: Spot;
  recoverAt?: Spot;
  /** Why it cannot go on. */
  wait?: string | null;
  /** The game hour before which it does not move again. */
  retryAt?: number;
  /** Units stored in the chest. */
  delivered?: number;
  didWork?: boolean;
}

export interface HarvestChest extends Spot {
  name: string;
}

export interface MotionSample extends Spot {
  yaw: number;
  time: number;
  carry: boolean;
  kind: FieldJobKind;
  phase: FieldJobPhase;
}

/** A field hand; the spot is their feet. */
export interface FieldHandState extends Spot {
  /** 0 faces -z. */
  yaw: number;
  /** Moved in the last step. */
  moving: boolean;
  /** The first moves of the hour `motionHour`. */
  motion: MotionSample[];
  motionHour: number | null;
  /** Job searches in the hour `searchHour`, and whether the last of them found nothing. */
  searches: number;
  searchEmpty: boolean;
  searchHour: number | null;
  /** The walk under way: what it is for, its way-points and the next of them. */
  route: { key: string; path: Spot[]; i: number } | null;
}

export interface WorkReceipt {
  id: number;
  cid: number | null;
  /** The work clock when the job ended. */
  hour: number | null;
  text: string;
  kind: FieldJobKind;
  items: Record<string, number | undefined>;
}

export interface FarmWorkState {
  version: 2;
  /** The last absolute hour whose hourly work was done. */
  hour: number | null;
  /** Game hours, in whole steps of 1/600. */
  clock: number | null;
  nextId: number;
  /** By citizen id. */
  hands: Record<string, FieldHandState | undefined>;
  jobs: FieldJob[];
  /** Oldest first. */
  receipts: WorkReceipt[];
  /** The wear of the farm stand: its condition runs from 1 down to 0. */
  stand: { condition: number; repairs: number };
  storage: HarvestChest | null;
  /** The unreachable plots and the waiting texts that the player was last told of. */
  blockedSignature?: string;
  waitNote?: string;
}
