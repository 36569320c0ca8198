// What can stand on the town's lots: small businesses, heavy industry and public buildings.
// A lot's use is a key of one of these tables. Money is in dollars, and daily where it recurs.

import { ownValue } from "../../../core/json";
import type { BusinessUse, CivicUse, IndustryUse } from "../../../core/valley/lot-def";

/**
 * Columns that shops and heavy industry share, so a caller of kindOfUse can read them without
 * telling the two apart. A fully staffed bakery pays 4 x 88 in wages and 70 fixed, 422 a day; as
 * it keeps 62% of its sales after goods, it needs about 681 a day to break even.
 */
interface LotBusiness {
  /**
   * Describes the kind in plain words; a single firm takes its own name from `names` instead.
   */
  label: string;
  /**
   * Posts at full staff, from 2 at the bait shop and the campground to 36 at the battery factory.
   */
  jobs: number;
  /**
   * Daily pay for one post. The rows run from 80 to 175, inside the 50 to 800 to which driftWage
   * in settlement.ts holds a firm's wage.
   */
  wage: number;
  /** The cost of goods, as a share of sales. */
  cogs: number;
  /** Rent, upkeep and operations. */
  fixed: number;
  /** The cost and the days of building it. */
  capex: number;
  /**
   * Whole days, from 3 for the ice cream stand to 18 for the ski area and the battery factory.
   */
  days: number;
  /** A new one takes a name that the town has not used yet. */
  names: readonly string[];
}

/**
 * Rows leave out the optional fields that do not apply to them, so an absent number or flag has to
 * be read as none. Several can be set together, as the park lodge does with tourism, lodging, park
 * and anglers.
 */
export interface BusinessKind extends LotBusiness {
  /**
   * This is not the split between the two tables: the ice house is of kind "industry" and yet a
   * business row, without the air and water figures of an IndustryKind. An IndustryKind has no
   * such field, so its presence tells the two types of row apart.
   */
  kind: "hospitality" | "retail" | "industry" | "office";
  /** Sales of the whole kind in a town of 105 people. */
  base: number;
  /** Its weight in sharing the town's leisure spending. */
  leisure: number;
  /** No smaller town gets one. */
  minPop: number;
  /** Its weight in sharing the visitors' spending, and the beds that it offers them. */
  tourism?: number;
  /**
   * Five rows set it, from 12 at the park lodge to 60 at the hotel, and each of them has a tourism
   * weight as well.
   */
  lodging?: number;
  /**
   * Optional here, though an industry row must give it. The ice house is the one business that
   * does, at 0.4.
   */
  powerMW?: number;
  /** Its visitors are the park's. */
  park?: boolean;
  /** What else its demand follows: the sea's fish, sea and lake fish, the season, the bees, a clean lake, ... */
  fishBuyer?: boolean;
  /**
   * No row sets both this and fishBuyer: the bait shop, the charters and the park lodge have this
   * one, the seafood restaurant and the fish market the other.
   */
  anglers?: boolean;
  /**
   * Both rows that set it, the ice cream stand and the surf shop, also live partly on visitors,
   * with tourism weights of 0.7 and 0.8.
   */
  summer?: boolean;
  /**
   * Set for the orchard alone, beside a small tourism weight of 0.3.
   */
  bees?: boolean;
  /**
   * Set for the brewery alone, which also shares in leisure spending with a weight of 0.6.
   */
  lakeWater?: boolean;
  /** ... green power and a carbon tax, or deer and visiting hunters. */
  green?: boolean;
  /**
   * Set for the hunting store alone. That row has no weight in leisure or tourism, so its demand
   * rests on its base of 1050 and this flag.
   */
  hunters?: boolean;
}

/** Every rate is at full use. */
export interface IndustryKind extends LotBusiness {
  /**
   * A rate and not a daily sum: the chemical plant's 9 MW come to 216 MWh over a full day.
   */
  powerMW: number;
  /**
   * Daily takings before any cost. The chemical plant's 52000 pays 26000 for goods, 5100 in wages
   * and 2600 fixed, which leaves 18300 before power. The landfill's 2200 leaves just 320, so a
   * small change to its row can turn it to a loss.
   */
  revenue: number;
  /** The side that its permit is on: positive for growth, negative for green. */
  dir: number;
  /** Its weights as a source of the air. */
  chem: number;
  /**
   * The air weights are set one by one and do not scale together: cement has the highest here, 70,
   * and a chem of 0.
   */
  pm: number;
  /**
   * A weight, separate from the tonnes in co2t and in no fixed ratio to them: the chemical plant
   * has 90 to 6, the cement works 260 to 30. A change to a plant's carbon therefore has to be made
   * in both.
   */
  co2: number;
  /**
   * Zero in four of the six rows, but required, so it must be written out. The landfill has 0.9
   * and the cannery 0.1.
   */
  ch4: number;
  /** Tonnes of CO2 an hour. */
  co2t: number;
  /** Its daily chemical load on the lake. */
  water: number;
  /** Its output follows the sea's fish. */
  fish?: boolean;
}

/**
 * Holds no wage, cost of goods or revenue, so it does not extend LotBusiness, and kindOfUse does
 * not search its table. The police station's minPop of 9999 keeps any smaller town from proposing
 * it.
 */
export interface CivicBuildingDef {
  /**
   * One fixed name, where a LotBusiness has a list to pick from.
   */
  name: string;
  /**
   * The one-off price of building it, as capex is for a business. The library's 280000 over 10
   * days averages 28000 a day.
   */
  cost: number;
  days: number;
  /** The population at which the town proposes it. */
  minPop: number;
  /**
   * Posts to fill; the row does not say what they pay.
   */
  jobs: number;
  /** Opens its permit bill. */
  desc: string;
}

// biome-ignore format: table
export const businessKinds: Readonly<Record<string, BusinessKind>> = {
  bakery: {
    label: "Bakery", kind: "hospitality",
    names: ["Crumb & Co. Bakery", "Rise & Shine Bakery", "The Flour Mill", "Golden Crust Bakery"],
    jobs: 4, wage: 88, cogs: 0.38, fixed: 70, base: 560, leisure: 1, capex: 70000, days: 5, minPop: 80,
  },
  cafe: {
    label: "Cafe", kind: "hospitality",
    names: ["Bean There Cafe", "The Daily Grind", "Lakeview Coffee", "Steam & Leaf"],
    jobs: 4, wage: 85, cogs: 0.32, fixed: 65, base: 500, leisure: 1, capex: 60000, days: 4, minPop: 90,
  },
  bar: {
    label: "Bar", kind: "hospitality",
    names: ["The Rusty Anchor", "Dazediraz Tap House", "Last Call Saloon", "The Hollow Log"],
    jobs: 5, wage: 86, cogs: 0.34, fixed: 80, base: 520, leisure: 0.9, capex: 80000, days: 5, minPop: 115,
  },
  pharmacy: {
    label: "Pharmacy", kind: "retail", names: ["Dazediraz Pharmacy", "Valley Drug & Health", "Green Cross Chemists"],
    jobs: 4, wage: 125, cogs: 0.55, fixed: 90, base: 700, leisure: 0, capex: 110000, days: 6, minPop: 120,
  },
  hardware: {
    label: "Hardware store", kind: "retail", names: ["Pine Hill Hardware", "Nuts & Bolts Supply", "Dazediraz Hardware"],
    jobs: 5, wage: 100, cogs: 0.58, fixed: 90, base: 900, leisure: 0, capex: 100000, days: 6, minPop: 100,
  },
  gas: {
    label: "Gas station", kind: "retail",
    names: ["Lakefront Fuel Stop", "Valley Gas & Go", "Dazediraz Service Station"],
    jobs: 3, wage: 90, cogs: 0.84, fixed: 70, base: 1800, leisure: 0, capex: 120000, days: 7, minPop: 95,
  },
  feedstore: {
    label: "Feed & seed store", kind: "retail", names: ["Dazediraz Feed & Seed"],
    jobs: 4, wage: 95, cogs: 0.66, fixed: 80, base: 1400, leisure: 0, capex: 90000, days: 6, minPop: 60,
  },
  dealership: {
    label: "Car dealership", kind: "retail", names: ["Dazediraz Motors"],
    jobs: 6, wage: 130, cogs: 0.8, fixed: 160, base: 4200, leisure: 0, capex: 260000, days: 9, minPop: 140,
  },
  motel: {
    label: "Motel", kind: "hospitality",
    names: ["Driftwood Motel", "Sandpiper Motor Inn", "Valley View Motel", "The Tidewater Inn"],
    jobs: 5, wage: 90, cogs: 0.25, fixed: 95, base: 330, leisure: 0, capex: 240000, days: 8, minPop: 90, tourism: 1,
    lodging: 20,
  },
  hotel: {
    label: "Hotel", kind: "hospitality",
    names: ["Seabreeze Hotel", "The Grand Shoreline", "Harborview Hotel", "Lighthouse Point Resort"],
    jobs: 14, wage: 105, cogs: 0.28, fixed: 380, base: 420, leisure: 0.2, capex: 700000, days: 16, minPop: 100,
    tourism: 3, lodging: 60,
  },
  seafood: {
    label: "Seafood restaurant", kind: "hospitality",
    names: ["The Salty Gull", "Catch of the Day", "The Crab Shack", "Neptune's Table", "Low Tide Oyster Bar"],
    jobs: 8, wage: 95, cogs: 0.38, fixed: 140, base: 460, leisure: 0.7, capex: 160000, days: 7, minPop: 80,
    tourism: 1.4, fishBuyer: true,
  },
  icecream: {
    label: "Ice cream stand", kind: "hospitality", names: ["Scoops by the Sea", "Two Cones", "The Frosty Pelican"],
    jobs: 3, wage: 80, cogs: 0.3, fixed: 45, base: 180, leisure: 0.5, capex: 45000, days: 3, minPop: 70, tourism: 0.7,
    summer: true,
  },
  surfshop: {
    label: "Surf & beach shop", kind: "retail",
    names: ["Swell Surf Co.", "Sandbar Beach Supply", "Offshore Outfitters"],
    jobs: 3, wage: 85, cogs: 0.5, fixed: 50, base: 265, leisure: 0, capex: 70000, days: 4, minPop: 80, tourism: 0.8,
    summer: true,
  },
  fishmarket: {
    label: "Fish market", kind: "retail", names: ["Harbor Fish Market", "Dockside Fresh Fish"],
    jobs: 5, wage: 95, cogs: 0.62, fixed: 90, base: 1300, leisure: 0, capex: 120000, days: 6, minPop: 60, tourism: 0.4,
    fishBuyer: true,
  },
  baittackle: {
    label: "Bait & tackle", kind: "retail", names: ["Hook & Line Bait & Tackle", "The Tackle Box"],
    jobs: 2, wage: 85, cogs: 0.5, fixed: 50, base: 240, leisure: 0, capex: 50000, days: 4, minPop: 50, tourism: 0.5,
    anglers: true,
  },
  icehouse: {
    label: "Ice house", kind: "industry", names: ["Shores Ice House"],
    jobs: 3, wage: 95, cogs: 0.2, fixed: 120, base: 900, leisure: 0, capex: 150000, days: 6, minPop: 50, powerMW: 0.4,
  },
  charters: {
    label: "Fishing charters", kind: "hospitality", names: ["Blue Water Charters", "Reel Deal Charters"],
    jobs: 4, wage: 110, cogs: 0.3, fixed: 90, base: 120, leisure: 0.1, capex: 90000, days: 4, minPop: 50, tourism: 1.2,
    anglers: true,
  },
  lodge: {
    label: "Park lodge & outfitter", kind: "hospitality", names: ["Cedar Hollow Lodge & Outfitters"],
    jobs: 7, wage: 95, cogs: 0.3, fixed: 150, base: 240, leisure: 0.3, capex: 250000, days: 10, minPop: 50,
    tourism: 1.5, lodging: 12, park: true, anglers: true,
  },
  campground: {
    label: "Campground", kind: "hospitality", names: ["Hollow Creek Campground", "Pinecone Campground"],
    jobs: 2, wage: 80, cogs: 0.1, fixed: 40, base: 60, leisure: 0.1, capex: 60000, days: 4, minPop: 60, tourism: 0.8,
    lodging: 25, park: true,
  },
  nursery: {
    label: "Tree nursery & landscaping", kind: "retail", names: ["Greenleaf Nursery", "Seedling & Sons Nursery"],
    jobs: 5, wage: 95, cogs: 0.4, fixed: 90, base: 620, leisure: 0, capex: 110000, days: 6, minPop: 70,
  },
  orchard: {
    label: "Orchard & honey co-op", kind: "retail", names: ["Dazediraz Orchard & Honey Co-op", "Blossom Hill Orchard"],
    jobs: 6, wage: 90, cogs: 0.35, fixed: 100, base: 700, leisure: 0.15, capex: 140000, days: 8, minPop: 60,
    tourism: 0.3, bees: true,
  },
  brewery: {
    label: "Brewery & taproom", kind: "hospitality",
    names: ["Lakewater Brewing Co.", "Quenmarl Brewery", "Dazediraz Ale Works"],
    jobs: 8, wage: 110, cogs: 0.35, fixed: 160, base: 820, leisure: 0.6, capex: 320000, days: 10, minPop: 110,
    tourism: 0.3, lakeWater: true,
  },
  installer: {
    label: "Solar & wind installer", kind: "retail", names: ["Sunward Solar & Wind", "Bright Horizon Energy"],
    jobs: 6, wage: 140, cogs: 0.55, fixed: 110, base: 700, leisure: 0, capex: 150000, days: 6, minPop: 100, green: true,
  },
  grocery: {
    label: "Grocery store", kind: "retail", names: ["FreshWay Grocery", "East End Market", "Shoreline Foods"],
    jobs: 10, wage: 95, cogs: 0.72, fixed: 220, base: 2400, leisure: 0, capex: 420000, days: 10, minPop: 150,
  },
  stripmall: {
    label: "Strip mall", kind: "retail", names: ["Eastgate Plaza", "Dazediraz Commons"],
    jobs: 12, wage: 90, cogs: 0.6, fixed: 260, base: 2200, leisure: 0.3, capex: 560000, days: 12, minPop: 160,
  },
  officepark: {
    label: "Office park", kind: "office", names: ["Eastside Office Park", "Harbor Point Offices"],
    jobs: 30, wage: 170, cogs: 0.2, fixed: 700, base: 4200, leisure: 0, capex: 1400000, days: 14, minPop: 170,
  },
  trashco: {
    label: "Trash hauling company", kind: "retail", names: ["Dazediraz Waste & Hauling", "Valley Disposal Co."],
    jobs: 5, wage: 105, cogs: 0.45, fixed: 110, base: 1500, leisure: 0, capex: 150000, days: 6, minPop: 60,
  },
  huntstore: {
    label: "Hunting & outdoors store", kind: "retail", names: ["Southfork Outdoors", "Ridgeline Hunting Supply"],
    jobs: 3, wage: 88, cogs: 0.45, fixed: 60, base: 1050, leisure: 0, capex: 95000, days: 6, minPop: 80, hunters: true,
  },
  florist: {
    label: "Florist", kind: "retail", names: ["Meadowsweet Flowers"],
    jobs: 3, wage: 85, cogs: 0.42, fixed: 55, base: 380, leisure: 0.15, capex: 60000, days: 4, minPop: 95, tourism: 0.2,
  },
  skilodge: {
    label: "Ski area & lodge", kind: "hospitality", names: ["Tamarack Ridge Ski Area"],
    jobs: 10, wage: 100, cogs: 0.25, fixed: 200, base: 150, leisure: 0.1, capex: 600000, days: 18, minPop: 9999,
    tourism: 3, lodging: 40,
  },
  diner: {
    label: "Diner", kind: "hospitality", names: ["The East End Diner", "Route 9 Diner"],
    jobs: 5, wage: 85, cogs: 0.35, fixed: 70, base: 440, leisure: 0.9, capex: 90000, days: 5, minPop: 120,
  },
} satisfies Record<BusinessUse, BusinessKind>;

// biome-ignore format: table
export const industryKinds: Readonly<Record<string, IndustryKind>> = {
  chemical: {
    label: "Chemical plant", names: ["Northgate Chemical", "Valley Chemical Works"],
    jobs: 30, wage: 170, powerMW: 9, revenue: 52000, cogs: 0.5, fixed: 2600, capex: 1100000, days: 16, dir: 1,
    chem: 150, pm: 20, co2: 90, co2t: 6, ch4: 0, water: 0.012,
  },
  cement: {
    label: "Cement works", names: ["Valley Cement", "Granite Ridge Cement"],
    jobs: 22, wage: 160, powerMW: 7, revenue: 34000, cogs: 0.45, fixed: 2200, capex: 900000, days: 14, dir: 1,
    chem: 0, pm: 70, co2: 260, co2t: 30, ch4: 0, water: 0.002,
  },
  battery: {
    label: "Battery factory", names: ["Voltaic Cells", "Brightcharge Batteries"],
    jobs: 36, wage: 175, powerMW: 14, revenue: 68000, cogs: 0.5, fixed: 3200, capex: 1400000, days: 18, dir: -0.4,
    chem: 35, pm: 8, co2: 20, co2t: 1, ch4: 0, water: 0.004,
  },
  recycling: {
    label: "Recycling plant", names: ["Dazediraz Recycling", "Second Life Recycling"],
    jobs: 14, wage: 130, powerMW: 2.5, revenue: 12500, cogs: 0.3, fixed: 1300, capex: 380000, days: 9, dir: -0.6,
    chem: 5, pm: 10, co2: 10, co2t: 0.5, ch4: 0, water: 0.001,
  },
  landfill: {
    label: "Landfill", names: ["South Valley Landfill"],
    jobs: 7, wage: 120, powerMW: 0.3, revenue: 2200, cogs: 0.2, fixed: 600, capex: 250000, days: 8, dir: 0.5,
    chem: 4, pm: 8, co2: 20, co2t: 0.3, ch4: 0.9, water: 0.003,
  },
  cannery: {
    label: "Fish cannery", names: ["Coastline Cannery"],
    jobs: 26, wage: 120, powerMW: 1.5, revenue: 15000, cogs: 0.55, fixed: 1200, capex: 700000, days: 12, dir: 0.3,
    chem: 2, pm: 4, co2: 10, co2t: 0.5, ch4: 0.1, water: 0.0015, fish: true,
  },
} satisfies Record<IndustryUse, IndustryKind>;

// biome-ignore format: table
export const civicBuildingDefs: Readonly<Record<string, CivicBuildingDef>> = {
  library: {
    name: "Dazediraz Public Library", cost: 280000, days: 10, minPop: 140, jobs: 4,
    desc: "A public library with a reading room, computers and a kids corner",
  },
  firestation: {
    name: "Dazediraz Fire Station No. 2", cost: 420000, days: 12, minPop: 165, jobs: 8,
    desc: "A second fire station on the east side, with a brush truck for wildfires",
  },
  police: {
    name: "Dazediraz Police Station", cost: 300000, days: 10, minPop: 9999, jobs: 6,
    desc: "A police station with two cells",
  },
} satisfies Record<CivicUse, CivicBuildingDef>;

/** The row of a use that is a business or an industry. */
export function kindOfUse(use: string | null | undefined): BusinessKind | IndustryKind | undefined {
  // An empty, null or absent use gives undefined without a lookup. The businesses are tried first
  // and the industries when they have no such row, so "cement" is found on the second try, while
  // "library" is in neither table and gives undefined. A key in both tables would come out as the
  // business, so the keys have to stay distinct.
  return use ? (ownValue(businessKinds, use) ?? ownValue(industryKinds, use)) : undefined;
}
