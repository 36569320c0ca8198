// The eight firms that the town is founded with, and the names that new owners may give a firm.

// biome-ignore format: table
export const coreFirms = {
  powerplant: { name: "Halvorsen Coal & Power", kind: "power", wage: 190, cash: 2400000, debt: 3200000, staff: 23, chief: "ceoPlant" },
  datacenter: { name: "Cumulus Data", kind: "compute", wage: 245, cash: 1400000, debt: 1200000, staff: 13, chief: "ceoDC" },
  factory: { name: "Brightline Components", kind: "manufacturing", wage: 152, cash: 520000, debt: 750000, staff: 32, chief: "ceoFactory" },
  supermarket: { name: "Harvest Market", kind: "retail", wage: 96, cash: 75000, debt: 25000, staff: 10, chief: "grocer" },
  electronics: { name: "Circuit & Co. Electronics", kind: "retail", wage: 102, cash: 42000, debt: 12000, staff: 3, chief: "electronics" },
  diner: { name: "Lakeside Diner", kind: "hospitality", wage: 84, cash: 22000, debt: 6000, staff: 5, chief: "diner" },
  clinic: { name: "Dazediraz Clinic", kind: "health", wage: 176, cash: 90000, debt: 0, staff: 7, chief: "scientist" },
  office: { name: "Dazediraz Offices & Bank", kind: "services", wage: 150, cash: 450000, debt: 0, staff: 17, chief: "banker" },
} as const;

export type CoreFirmId = keyof typeof coreFirms;

// biome-ignore format: table
export const coreFirmJobs: Readonly<Record<CoreFirmId | "townhall", number>> = {
  powerplant: 28, datacenter: 16, factory: 42, supermarket: 12, electronics: 4, diner: 6, clinic: 8, office: 22,
  townhall: 10,
};

/** In the order in which their buildings are marked open or closed. */
// biome-ignore format: list
export const coreFirmIds: readonly CoreFirmId[] = [
  "supermarket", "electronics", "diner", "clinic", "office", "factory", "datacenter", "powerplant",
];

export const nightShiftWorkplaces: ReadonlySet<string> = new Set(["powerplant", "datacenter", "clinic"]);

/** Those whose staff take turns at weekends. */
// biome-ignore format: list
export const sevenDayWorkplaces: ReadonlySet<string> = new Set([
  "powerplant", "datacenter", "clinic", "supermarket", "diner", "electronics",
]);

type Successor = readonly [name: string, brandWord?: string];

// biome-ignore format: table
export const successorFirmNames: Readonly<Record<string, readonly Successor[] | undefined>> = {
  powerplant: [["Ridgeline Power", "Ridgeline"], ["Keel Energy", "Keel"]],
  datacenter: [["Stratus Compute", "Stratus"], ["Nimbus Data", "Nimbus"], ["Meridian Cloud", "Meridian"]],
  factory: [["Northstar Components", "Northstar"], ["Arden Devices", "Arden"]],
  supermarket: [["Valley Fresh Market"], ["Pine Hill Grocers"]],
  electronics: [["Byte & Bolt Electronics"], ["Lakeside Electronics"]],
  diner: [["The Blue Heron Diner"], ["Dazediraz Grill"]],
  clinic: [["Valley Health Clinic"], ["Pine Hill Medical"]],
  office: [["First Valley Bank & Offices"], ["Keel Savings & Offices"]],
  mine: [["North Ridge Coal"], ["Keel Coal"]],
  crestline: [["Timber & Stone Builders"], ["Valley Homes"]],
  landlord: [["Lakeside Lettings"], ["Pine Hill Property"]],
};

/** The one word by which the news knows a founding firm. */
export const firmBrandWords: Readonly<Record<string, string | undefined>> = {
  powerplant: "Halvorsen",
  datacenter: "Cumulus",
  factory: "Brightline",
};

/** The founding chiefs whom the news names and who are no townspeople, as roles of the cast. */
// biome-ignore format: table
export const firmCeoCastKeys: Readonly<Record<string, (typeof coreFirms)[CoreFirmId]["chief"] | undefined>> = {
  powerplant: "ceoPlant", datacenter: "ceoDC", factory: "ceoFactory",
};

/** Groups from outside the valley that buy what has failed. */
// biome-ignore format: list
export const investorNames: readonly string[] = [
  "Northgate Capital", "Keel & Partners", "Arden Holdings", "Meridian Group", "Blue Heron Ventures",
];
