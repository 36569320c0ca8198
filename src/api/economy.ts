// The town's economy as the game sees it: the market, firms, lots, mines and hired hands. Money is in dollars.

/** A refusal's `reason` is a sentence for the player. */
export type SellResult =
  | { ok: true; money: number; price: number; buyer?: string; buyerId?: string }
  | { ok: false; money: 0; reason: string };
export type BuyResult = { ok: true; cost: number } | { ok: false; cost: number; reason: string };
export type DisposeResult = { ok: true; fee: number; hauler: string } | { ok: false; reason: string };

/** Every trade pays or charges the player itself; the caller only moves the goods. */
export interface MarketApi {
  /** The price of one unit now; 0 for a good that has none. */
  price(item: string): number;
  sell(item: string, qty: number): SellResult;
  buy(item: string, qty: number): BuyResult;
  /** Pays a hauler to take junk away. */
  dispose(item: string, qty: number): DisposeResult;
}

/** The region's business cycle. */
export interface MacroView {
  phase: "normal" | "recession" | "boom";
  /** Days left of the phase. */
  days: number;
}

/** A firm's books of the running day. */
export interface FirmAccounts {
  /** Revenue and expenses by label. */
  rev: Record<string, number>;
  exp: Record<string, number>;
  /** Output, emissions, water and power used. */
  out: number;
  co2: number;
  pm: number;
  chem: number;
  ch4: number;
  water: number;
  mwh: number;
}

/** A business. Its id is that of the building or lot it stands on. */
export interface Firm {
  id: string;
  name: string;
  closed: boolean;
  acc: FirmAccounts;
  /** The kind of business on a lot. */
  use?: string;
  /** The chief executive's name. */
  ceo?: string;
  /** How busy it is, 0 to 1. */
  util?: number;
  /** The data centre's orders and installed servers, in MW. */
  demand?: number;
  itCap?: number;
}

/** Who runs a business. */
export interface FirmOwner {
  name: string;
  title: string;
  /** In the shop now. */
  present: boolean;
  /** Set when the owner is one of the townspeople. */
  cid?: number | null;
}

/** The businesses that the player owns or has owned. */
export interface OwnerView {
  owned: readonly { name: string; closed: boolean }[];
  legacy: readonly { day: number; text: string }[];
  /** What they have paid the player in all. */
  earned: number;
}

export interface FarmContract {
  title: string;
  reward: number;
  status: ContractStatus | "active";
  kind: "deliver" | "plant_trees" | "reduce_herd" | "no_burn";
  /** What a delivery is of. */
  item?: string | null;
  /** Units. */
  required: number;
  progress: number;
  acceptedDay?: number | null;
  deadlineDay: number;
}

export interface ContractsApi {
  /** Those that the player has taken on; at most four. */
  readonly active: readonly FarmContract[];
}

export type ContractStatus = "offered" | "accepted" | "abandoned" | "completed" | "failed" | "expired";
