// Trade with the world beyond the valley, as the game sees it: the regional market, its freight, the player's
// contracts through the broker, and the staples on the supermarket's shelf and in the town's larders.
// Money is whole pennies and times are total game hours. Every view is a copy.

import type { Point } from "../core/geometry";

export interface TradeApi {
  readonly regional: RegionalApi;
  readonly freight: FreightApi;
  readonly regionalTrade: RegionalTradeApi;
  readonly tradeEffects: { view(): TradeEffectsView };
}

export type Staple = "milk" | "carrot" | "potato";
export type RegionalGood = Staple | "fish";
export type StapleAmounts = Record<Staple, number>;
export type GoodsCounts = Record<RegionalGood, number>;

export type TradeTown = "alderford" | "port_alder";
/** The two towns, and the supplier who buys from them for the valley's supermarket. */
export type TradeNodeId = TradeTown | "northline";
/** Buying from a node, or selling to it. */
export type TradeDirection = "buy" | "sell";

// The regional market

export interface RegionalApi {
  view(): RegionalView;
  quote(nodeId: string, item: string, qty: number, direction: string): RegionalQuote;
  /** A request id that is known answers its first order, whatever else the request says. */
  order(request?: Partial<OrderRequest>): OrderResult;
  cancel(orderId: string): CancelResult;
}

export interface TradeNode {
  /** It makes, eats and trades nothing. Only a saved town can say so. */
  closed: boolean;
  cashPennies: number;
  /** Set aside for its orders and for the player's sales. */
  reservedPennies: number;
  /** What it may spend in a day, and what is left of that. */
  budgetPennies: number;
  budgetLeftPennies: number;
  stock: GoodsCounts;
  /** Sold, and waiting for a truck. */
  reserved: GoodsCounts;
}

export interface NodeDescription {
  name: string;
  place: string;
  bearing: string;
  kind: "town" | "supplier";
  specialism: readonly RegionalGood[];
  productionName: string;
  consumptionName: string;
  backedBy: readonly TradeTown[];
}

/** A fixed income, or with negative pennies a cost. */
export interface AccountFlow {
  id: string;
  name: string;
  pennies: number;
}

/** A node's day. The ask is what a buyer pays it for a unit, the bid what it pays a seller. */
export interface NodeSchedule {
  production: GoodsCounts;
  consumption: GoodsCounts;
  askPennies: GoodsCounts;
  bidPennies: GoodsCounts;
  /** Production stops here. */
  cap: GoodsCounts;
  flows: readonly AccountFlow[];
}

export interface NodeView extends NodeDescription, TradeNode {
  id: TradeNodeId;
  offMap: true;
  schedule: NodeSchedule;
}

/** What the supermarket took from Northline's warehouse. */
export interface SupplierFill {
  id: string;
  day: number;
  item: string;
  units: number;
  costPennies: number;
  invoicePennies: number;
  from: { nodeId: TradeNodeId; units: number; pennies: number }[];
}

/** One settled day of the three nodes. */
export interface RegionalBook {
  day: number;
  phase: "settled";
  produced: Record<TradeNodeId, GoodsCounts>;
  consumed: Record<TradeNodeId, GoodsCounts>;
  unmet: Record<TradeNodeId, GoodsCounts>;
  /** As they were applied: a cost takes no more than there is. */
  flows: (AccountFlow & { nodeId: string })[];
  fills: SupplierFill[];
}

export type QuoteRefusal =
  | "unknown_node"
  | "unknown_item"
  | "bad_direction"
  | "bad_qty"
  | "closed"
  | "bad_price"
  | "insufficient_stock"
  | "insufficient_funds"
  | "no_room";

export interface QuoteFigures {
  qty: number;
  units: number;
  unitPennies: number;
  totalPennies: number;
  /** What the node has to sell, or has room for. */
  availableUnits: number;
  availablePennies: number;
}

export type RegionalQuote = QuoteFigures & { nodeId: string; item: string; direction: string } & (
    | { ok: true; status: "quoted"; reason: null }
    | { ok: false; status: "rejected"; reason: QuoteRefusal }
  );

export interface OrderRequest {
  /** 1 to 64 characters. */
  requestId: string;
  buyerId: string;
  sellerId: string;
  item: string;
  qty: number;
}

export interface StockHold {
  nodeId: TradeNodeId;
  item: RegionalGood;
  units: number;
}

/** Once an order is dispatched it has its shipment's status. */
export type OrderStatus = "awaiting_pickup" | ShipmentStatus;

export interface OrderView extends OrderRequest {
  id: string;
  day: number;
  unitPennies: number;
  totalPennies: number;
  status: OrderStatus;
  /** A cancel gave back its goods and money. */
  released: boolean;
  holds: StockHold[];
  /** The escrow that the buyer placed. */
  funds: { nodeId: string; pennies: number };
}

export interface OrderResult {
  ok: boolean;
  status: OrderStatus | "rejected" | "gone";
  reason: string | null;
  /** It had been done before, and nothing changed. */
  repeat: boolean;
  order: OrderView | null;
}

export interface CancelResult extends OrderResult {
  returned: { buyerId: string; pennies: number; goods: StockHold[] } | null;
}

export interface RegionalView {
  /** The last settled day; 0 before the first. */
  day: number;
  phase: "settled" | "none";
  goods: RegionalGood[];
  nodes: NodeView[];
  supplier: NodeView;
  orders: OrderView[];
  book: RegionalBook | null;
  history: RegionalBook[];
}

// Freight

export interface FreightApi {
  view(): FreightView;
  dispatch(orderId: string): DispatchOutcome;
}

/** The fixed terms of a carrier. */
export interface CarrierTerms {
  id: string;
  name: string;
  lane: string;
  serves: readonly TradeTown[];
  /** The road node at which its trucks come into the valley. */
  entry: string;
  /** Units on one truck. */
  load: number;
  /** The fee for a load, and for each unit of it. */
  feeBase: number;
  feeUnit: number;
  /** The drive outside the valley, and the way home. */
  offmapHours: number;
  returnHours: number;
}

export interface Carrier {
  id: string;
  phase: "idle" | "outbound" | "returning";
  /** The freight or contract shipment on its truck. */
  shipmentId: string | null;
  /** When it is, or last was, back. */
  freeAt: number;
  cashPennies: number;
}

export interface CarrierView extends CarrierTerms, Carrier {}

/** A load that was cancelled on the road reads "returning", and still arrives. */
export type ShipmentStatus =
  "queued" | "blocked" | "picked_up" | "in_transit" | "returning" | "delivered" | "cancelled";

export interface ShipmentFacts {
  id: string;
  orderId: string;
  requestId: string;
  carrierId: string;
  truckId: number;
  buyerId: string;
  sellerId: string;
  item: string;
  qty: number;
  goodsPennies: number;
  feePennies: number;
  status: ShipmentStatus;
  /** Why it is blocked or cancelled. */
  reason: string | null;
  queuedAt: number;
  /** The legs, set at pickup. Only Northline's loads have one in the valley, from `localAt` on. */
  pickupAt: number | null;
  transitAt: number | null;
  localAt: number | null;
  deliverAt: number | null;
  entry: string;
  /** The road of the valley leg, until the load is delivered. */
  route: Point[] | null;
  cargo: { ownerId: string; item: string; units: number } | null;
  /** A cancel came after the pickup. */
  cancelRequested: boolean;
}

export interface ShipmentView extends ShipmentFacts {
  localLeg: boolean;
  loaded: boolean;
}

export interface FreightView {
  now: number;
  carriers: CarrierView[];
  shipments: ShipmentView[];
}

export interface DispatchOutcome {
  ok: boolean;
  status: ShipmentStatus | "rejected" | "gone";
  reason: string | null;
  /** The order had a shipment already. */
  repeat: boolean;
  feePennies: number;
  carrierId: string | null;
  shipment: ShipmentView | null;
}

// The player's contracts

/** A request that is repeated under its id answers as before and changes nothing. */
export interface RegionalTradeApi {
  view(): RegionalTradeView;
  reserve(request: ReserveRequest, adapter: PlayerAdapter): ContractResult;
  ship(contractId: string, request: ShipRequest, adapter: PlayerAdapter): ContractResult;
  cancel(contractId: string): ContractResult;
  collect(request: CollectRequest, adapter: PlayerAdapter): CollectResult;
  setRoute(town: string, blocked: boolean, reason?: string): { ok: true } | ContractFailure;
}

/** The player's holdings, lent to one operation. */
export interface PlayerAdapter {
  /** Counts by item, and how many of them are of prize quality. */
  bag: Record<string, number | undefined>;
  prize?: Record<string, number | undefined>;
  /** The town's own record of the player; dollars. */
  wallet: { money: number };
  /** How many more units fit in the pack. */
  room?(item: string): number;
}

export interface ReserveRequest {
  requestId: string;
  nodeId: string;
  item: string;
  direction: string;
  qty: number;
  /** A quarter hour within the next seven days. */
  deadlineAt: number;
}

export interface ShipRequest {
  requestId: string;
  qty: number;
}

export interface CollectRequest {
  requestId: string;
  item?: string;
  qty?: number;
  /** Takes all of the broker's cash too. */
  cash?: boolean;
}

// biome-ignore format: list
export type ContractRefusal =
  | QuoteRefusal | "bad_request" | "request_conflict" | "player_adapter_required" | "unknown_town"
  | "unsupported_item" | "whole_lots_only" | "bad_deadline" | "book_full" | "insufficient_player_cash"
  | "unknown_contract" | "contract_closed" | "insufficient_bag_goods" | "insufficient_broker_goods" | "invalid_bag"
  | "bag_full" | "nothing_to_collect" | "bad_route";

export interface ContractFailure {
  ok: false;
  reason: ContractRefusal;
}

export type ContractResult = { ok: true; repeat: boolean; order: RegionalContract } | ContractFailure;
export type CollectResult = { ok: true; repeat: boolean; receipt: BrokerReceipt } | ContractFailure;

export type CloseCause = "cancelled" | "deadline";

export interface RegionalContract {
  id: string;
  requestId: string;
  nodeId: TradeTown;
  item: Staple;
  /** Seen from the player. */
  direction: TradeDirection;
  /** Lots; a lot is one unit. */
  qty: number;
  unitPennies: number;
  deadlineAt: number;
  createdAt: number;
  status: "open" | "partial" | "shipping" | "returning" | "fulfilled" | "expired" | "cancelled";
  closed: boolean;
  /** Null too when it closed fulfilled. */
  closeCause: CloseCause | null;
  /** Of a sale: the lots not yet shipped, and those that the town holds room and money for. */
  remaining: number;
  heldQty: number;
  /** Of a purchase: its price, which the broker holds until the pickup. */
  goodsEscrowPennies: number;
  delivered: number;
  returned: number;
  cancelled: number;
  /** Of a sale: what the town has paid the broker. */
  paidPennies: number;
  shipments: ContractShipment[];
}

export interface ContractShipment {
  id: string;
  requestId: string;
  qty: number;
  carrierId: string;
  status: "queued" | "blocked" | "in_transit" | "returning" | "delivered" | "returned" | "cancelled";
  /** Why it waits, or why it ended. */
  cause: string | null;
  picked: boolean;
  /** Its contract closed. */
  returnRequested: boolean;
  /** On the truck, and those of prize quality among them. */
  cargoUnits: number;
  prizeUnits: number;
  /** The hauling fee: with the broker, and after the pickup with the carrier. */
  feeEscrowPennies: number;
  paidFeePennies: number;
  /** When its clock last moved. */
  lastAt: number;
  remainingHours: number;
  elapsedHours: number;
  queuedAt: number;
  pickedAt: number | null;
  arrivedAt: number | null;
  /** Of a sale: the town has its money back. */
  refunded: boolean;
  /** The deadline ended it. */
  late: boolean;
}

export interface BrokerReceipt {
  requestId: string;
  /** What was asked for, to tell a repeat from a conflict. */
  fingerprint: string;
  item: string;
  qty: number;
  pennies: number;
}

/** What waits for the player. */
export interface Broker {
  id: string;
  cashPennies: number;
  /** Paid in advance for goods and hauling. */
  escrowPennies: number;
  stock: StapleAmounts;
  /** The units of prize quality within `stock`. */
  prize: StapleAmounts;
}

export interface ContractEvent {
  at: number;
  orderId: string;
  cause: "reserved" | "shipment_reserved" | "picked_up" | "delivered" | "returned" | CloseCause;
  qty: number;
}

/** One town's terms for one lot. A refused quote's price is often 0. */
export interface TradeOffer {
  nodeId: TradeTown;
  name: string;
  item: Staple;
  stock: number;
  askPennies: number;
  buyOK: boolean;
  buyCause: QuoteRefusal | null;
  bidPennies: number;
  sellOK: boolean;
  sellCause: QuoteRefusal | null;
  /** What blocks the lane. */
  cause: string | null;
  carrierName: string;
  travelHours: number;
  feeBase: number;
  feeUnit: number;
}

export interface ContractView extends RegionalContract {
  /** `etaAt` is set while the truck rolls; `routeCause` is what blocks its lane. */
  shipments: (ContractShipment & { etaAt: number | null; routeCause: string | null })[];
}

export interface RegionalTradeView {
  now: number;
  /** It changes with each operation that succeeds, so a second click repeats the first. */
  nextRequestId: string;
  broker: Broker;
  history: ContractEvent[];
  limits: Record<"orders" | "shipments" | "receipts" | "history" | "lots" | "hours", number>;
  offers: TradeOffer[];
  orders: ContractView[];
}

// Shelves and larders

/** The staples' share of the market's face. */
export interface StaplesApi {
  localView(): LocalMarketView;
  /** Null for a text that cannot be a home's id. What follows a "|" is ignored. */
  homePantry(homeId: string): HomePantry | null;
  /** Moves the stock of other households' fridges into their larders, once. Null when any entry is bad. */
  migrateHomePantries(fridges: readonly FridgeStock[], previous?: PantryMigration | null): PantryMigration | null;
}

/** A live handle on one home's staples, in fractional units. Anything else counts 0 and cannot be set. */
export interface HomePantry {
  readonly homeId: string;
  count(item: string): number;
  set(item: string, units: number): boolean;
  /** Answers how much it got. */
  take(item: string, units: number): number;
  snapshot(): StapleAmounts;
}

export interface FridgeStock {
  id: string;
  homeId: string;
  units: Partial<StapleAmounts>;
}

/** The caller keeps it, and hands it back so that the move never runs twice. */
export interface PantryMigration {
  version: 1;
  complete: true;
  day: number;
  imports: { id: string; homeId: string; units: StapleAmounts; source: string }[];
}

/** What the supermarket bought of one staple on one day. */
export interface ImportLine {
  id: string;
  day: number;
  supplierId: string;
  supplier: string;
  item: string;
  units: number;
  pennies: number;
}

/** The figures of the supermarket's day with staples. */
export interface StapleDay {
  openingStock: StapleAmounts;
  closingStock: StapleAmounts;
  /** Sold to households. */
  consumption: StapleAmounts;
  /** Eaten from the larders on the day before. */
  householdConsumption: StapleAmounts;
  spoilage: StapleAmounts;
  /** Imported, and still lacking after that. */
  supply: StapleAmounts;
  supplyShort: StapleAmounts;
  externalAccounts: ImportLine[];
  /** What the shop took, which is what the households spent. */
  revenuePennies: number;
  spentPennies: number;
  importPennies: number;
  importBudgetPennies: number;
  closedShop: boolean;
}

export interface LocalMarketView extends StapleDay {
  day: number;
  phase: "open" | "closed" | "none";
  supplier: { id: string; name: string };
  staples: Staple[];
  /** On the shelf now. */
  stock: StapleAmounts;
  /** What the homes lack for two days, its price and their number; and what their meals lacked. */
  shortages: { units: StapleAmounts; pennies: number; homes: number; unfed: StapleAmounts };
  /** In all larders together. */
  larder: StapleAmounts;
}

// What the supply does to the town

export interface StapleGood {
  item: RegionalGood;
  name: string;
  /** The supermarket does not shelve fish: its cover is what the ports hold. */
  onShelf: boolean;
  shelf: number | null;
  demand: number;
  /** On trucks to Northline, and the hours until the first arrives. */
  inbound: number;
  etaHours: number | null;
  /** What there is, over the demand. */
  coverage: number | null;
  /** On the good's price, 1 to 1.28. */
  factor: number;
  short: boolean;
  lateWhy: string;
}

/** An open shipment, in words. */
export interface ShipmentDelay {
  shipmentId: string;
  item: string;
  qty: number;
  status: ShipmentStatus;
  reason: string | null;
  buyerId: string;
  sellerId: string;
  carrierId: string;
  /** One of Northline's own restocks. */
  named: boolean;
  etaHours: number | null;
  late: boolean;
  feePennies: number;
  paid: boolean;
  why: string;
  whoPays: string;
}

export interface SupplierReport {
  id: string;
  name: string;
  cashPennies: number;
  reservedPennies: number;
  budgetLeftPennies: number;
  closed: boolean;
  note: string;
}

/** Its money is in dollars. */
export interface SupermarketReport {
  id: string;
  name: string;
  closed: boolean;
  status: string;
  cash: number;
  employees: number;
  targetStaff: number;
  stapleSales: number;
  stapleImports: number;
  note: string;
}

export interface TransportReport {
  feePennies: number;
  byBuyer: Record<string, number>;
  note: string;
}

/** The trucks' hours on the valley's roads, and what they give off in each, at `x` and `z`. */
export interface TruckExhaustReport {
  hours: number;
  legs: { shipmentId: string; item: string; hours: number; carrierId: string }[];
  co2PerHour: number;
  aqiPerHour: number;
  tonnesPerHour: number;
  x: number;
  z: number;
  source: string;
  note: string;
}

export interface HouseholdSupply {
  /** How many homes missed a staple, and the first eight of them. */
  missedHomes: number;
  missedIds: string[];
  /** Units that meals lacked. */
  unfed: StapleAmounts;
  /** Homes with less than two days in the larder. */
  underCover: number;
}

export interface TradeDaySummary {
  day: number;
  factors: GoodsCounts;
  missedHomes: number;
  underCover: number;
  feePennies: number;
  emissionHours: number;
  /** Dollars. */
  stapleSales: number;
  stapleImports: number;
  supplierCashPennies: number;
}

export interface TradePostRecord {
  day: number;
  key: string;
  headline: string;
}

/** Nothing is short; the shelf's staples are; or only the region's fish is. */
export type SupplyEpisode = "calm" | "short" | "fish";

/** A good with its price at the counter now, in dollars. */
export type PricedStapleGood = StapleGood & { counter: number | null };

export interface TradeEffectsView {
  day: number;
  /** A market day has closed. */
  authoritative: boolean;
  physical: RegionalGood[];
  notPhysical: string;
  factors: GoodsCounts;
  /** At the last close, and now. */
  goods: PricedStapleGood[];
  live: PricedStapleGood[];
  delays: ShipmentDelay[];
  households: HouseholdSupply & { note: string };
  supplier: SupplierReport;
  business: SupermarketReport;
  transport: TransportReport;
  emissions: TruckExhaustReport;
  episode: SupplyEpisode;
  posts: TradePostRecord[];
  history: TradeDaySummary[];
}
