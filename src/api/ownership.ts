// The businesses that the player owns, as the game sees them: the dials that they are run by, what is for sale, and
// the operations of the businesses window. Money is in dollars.

export interface OwnershipApi {
  readonly owner: OwnerView;
  ownerOp<Op extends keyof OwnerOps>(op: Op, args: OwnerOps[Op]["args"]): OwnerResult<OwnerOps[Op]["result"]>;
}

/** Each operation's arguments, and what it answers besides `ok`. */
export interface OwnerOps {
  dial: { args: { id: string; dial: string; value: string | number | null }; result: object };
  buyBank: { args: { id: string }; result: Reopening };
  reopen: { args: { id: string }; result: Reopening };
  refit: { args: { lot: string; use: string }; result: Refit };
  buyDebt: { args: { id: string }; result: { price: number } };
  callDebt: { args: { id: string }; result: CalledLoan };
  acceptOffer: { args: { id: string }; result: { net: number } };
  declineOffer: { args: { id: string }; result: object };
  close: { args: { id: string }; result: { jobs: number } };
}

/** A refusal changes nothing. Its `msg` is a sentence for the player; a request that makes no sense gets none. */
export type OwnerResult<Success = object> = ({ ok: true } & Success) | { ok: false; msg?: string };

export interface Reopening {
  rehired: number;
  price: number;
  loan: number;
}

/** Either the council is asked first, or the doors open in so many days. */
export type Refit = { permit: true; price: number } | { permit?: undefined; price: number; days: number };
export type CalledLoan = { closed?: undefined; paid: number } | { closed: true; recovered: number };

export type Strategy = "steady" | "grow" | "cut" | "undercut";
export type PriceSetting = "low" | "fair" | "high";
/** "war" is the price of a business that undercuts. */
export type PriceLevel = PriceSetting | "war";
export type WageLevel = "low" | "fair" | "generous";
export type Payout = "reinvest" | "half" | "all";
export type HirePolicy = "jobless" | "skilled" | "rivals";

// biome-ignore format: one line a dial
export type SpecialSetting =
  | "independent" | "friendly" | "attack"
  | "slow" | "normal" | "fast"
  | "strict" | "kind"
  | "off" | "on"
  | "none" | "filters" | "full";

/** How the player wants a business run. */
export interface OwnerDials {
  strategy: Strategy;
  price: PriceSetting;
  wage: WageLevel;
  /** The owner's share of the profit. */
  cut: Payout;
  /** Positions. */
  staff: "auto" | number;
  hire: HirePolicy;
  /** The firm that undercutting, poaching and the newspaper's attack aim at. */
  rival: string | null;
  /** Null for a business that has no special dial. */
  special: SpecialSetting | null;
}

/** The one dial that only some businesses have. */
export interface SpecialDial {
  key: "newsroom" | "pace" | "lending" | "local" | "clean";
  label: string;
  /** In the order shown. */
  opts: readonly (readonly [value: SpecialSetting, label: string])[];
  def: SpecialSetting;
  help: Readonly<Partial<Record<SpecialSetting, string>>>;
}

/** What buying, selling and competing with the player write on a firm's record. Days are day numbers. */
export interface FirmOwnership {
  playerOwned?: boolean;
  /** Who ran it at the moment of the sale. */
  prevOwner?: string | null;
  boughtDay?: number;
  /** The price. */
  boughtFor?: number;
  /** What the player still owes the bank of the price. */
  playerLoan?: number;
  /** What it has paid the player. */
  paidOut?: number;
  /** They stay after a sale, and count only while `playerOwned`. */
  dials?: OwnerDials;
  /** The manager, and what the manager has to say. */
  mgr?: string;
  mgrNote?: string;
  /** The player closed it and still holds it. */
  closedByYou?: boolean;
  /** What the clean-up dial leaves of its emissions; absent when that is all. */
  cleanF?: number;
  /** Workers lost to better pay since the manager last said so. */
  quits?: number;

  /** The owner's regard for the player, 0 to 1; 0.35 when absent. */
  ownerRel?: number;
  /** How an investor runs a business bought from the player. */
  aiDials?: { price: PriceSetting; wage: WageLevel } | null;
  /** Set while it matches the player's prices. */
  aiPrice?: "low" | null;
  /** Days of losing customers to the player, and the last of them. */
  painDays?: number;
  hurtBy?: number;
  /** The last change of its sales by competition, as a fraction. */
  shareDelta?: number;
  /** When the player last hired its staff away. */
  poachedBy?: number;
  /** When the owner's grudge against the player began. */
  grudge?: number;

  /** The asking price and the counter-offer, which hold for `askDay`. */
  askDay?: number;
  askPrice?: number;
  askCounter?: number;
  /** When the player last made a counter-offer, and when one was accepted. */
  counterDay?: number;
  counterOk?: number;
}

/** An investor's offer for one of the player's businesses. */
export interface SaleOffer {
  buyer: string;
  price: number;
  day: number;
  /** The last day on which it stands. */
  until: number;
}

export interface LegacyLine {
  day: number;
  text: string;
}

/** One thing that an empty building could become. */
export interface RefitOption {
  use: string;
  label: string;
  /** It is what stood there before. */
  same: boolean;
  cost: number;
  days: number;
  /** The council must agree. */
  permit: boolean;
  /** The town has too few people for it. */
  tooSmall: boolean;
}

export interface OwnedBusiness {
  id: string;
  name: string;
  use: string | null;
  kind: string;
  closed: boolean;
  light: "off" | "green" | "amber" | "red";
  /** Of the last day, and the mean of the last seven. */
  profit: number;
  profit7: number;
  cash: number;
  debt: number;
  /** What the player owes the bank for it. */
  loan: number;
  employees: number;
  target: number;
  jobs: number;
  maxPositions: number;
  wage: number;
  mgr: string;
  note: string;
  boughtDay: number;
  boughtFor: number;
  paidOut: number;
  dials: OwnerDials;
  special: SpecialDial | null;
  rivals: { id: string; name: string; price: PriceLevel }[];
  offer: SaleOffer | null;
  /** What the player pays to open it again, once closed. */
  reopenPrice: number;
  /** For a closed business on a lot. */
  refit: RefitOption[] | null;
  lot: string | null;
  status: string;
  /** The profits of the last 28 days. */
  history: number[];
}

/** A failed business that the bank sells. */
export interface BankSale {
  id: string;
  name: string;
  kind: string;
  use: string | null;
  price: number;
  /** What is left of its debt once it reopens. */
  debt: number;
  jobs: number;
  laidOff: number;
  /** The player held its loan, and pays half. */
  creditor: boolean;
  /** When investors would reopen it; null on a lot. */
  reopenDay: number | null;
  lot: string | null;
  big: boolean;
}

export interface EmptyBuilding {
  lot: string;
  name: string;
  prevUse: string | null;
  status: string;
  price: number;
  yours: boolean;
  options: RefitOption[];
  district: string | null;
}

/** A struggling firm's loan that the bank would sell. */
export interface LoanOffer {
  id: string;
  name: string;
  face: number;
  price: number;
}

export interface HeldLoanView {
  id: string;
  name: string;
  face: number;
  paid: number;
  interest: number;
  /** The firm's. */
  cash: number;
  canPay: boolean;
  status: string;
}

/** A struggling business whose owner might sell. */
export interface SaleLead {
  id: string;
  name: string;
  owner: string;
  profit7: number;
  debt: number;
}

/** Everything that the businesses window shows. */
export interface OwnerView {
  owned: OwnedBusiness[];
  sales: BankSale[];
  buildings: EmptyBuilding[];
  /** Cheapest first. */
  loans: LoanOffer[];
  held: HeldLoanView[];
  leads: SaleLead[];
  /** What the businesses have paid the player in all. */
  earned: number;
  /** The share of the town's employed who work for the player. */
  companyShare: number;
  /** The last eight lines. */
  legacy: LegacyLine[];
  rep: number;
  money: number;
  day: number;
}
