// What jobs are called, and what the workplaces ask of those who hold them.

import type { HomeUse, LotUse } from "../../../core/valley/lot-def";

/**
 * Supplies the job titles and skill limits that hiring looks up by plain string keys. In jobs.ts a
 * title list is sought by employer id in `coreJobTitles`, then in `jobTitlesByUse` by use and last
 * by id, and an employer found nowhere gets "worker". So the employer whose id is "diner" draws
 * "line cook" or "waiter", while another firm of that use draws "short-order cook". The `Record`
 * over `StaffedUse` makes the compiler demand a row for every lot use not excluded there. Skill
 * limits go by id before use too, with 0.1 when neither has a row.
 */
type TitleTable = Readonly<Record<string, readonly string[]>>;
/** Whoever works at the old mine, in the mountain's data hall or among the graves is plainly a "worker". */
type StaffedUse = Exclude<LotUse, HomeUse | "cemetery" | "datahall" | "minefill" | "silvermine">;

/** By employer id. */
// biome-ignore format: table
export const coreJobTitles: TitleTable = {
  powerplant:  ["boiler operator", "coal yard hand", "control room engineer", "maintenance fitter", "shift supervisor"],
  datacenter:  ["network engineer", "facilities technician", "security guard", "cooling technician", "site reliability engineer"],
  factory:     ["assembly worker", "line technician", "quality inspector", "forklift driver", "solder tech", "process chemist"],
  supermarket: ["cashier", "stock clerk", "produce manager", "baker"],
  electronics: ["sales clerk", "repair tech"],
  diner:       ["line cook", "waiter", "dishwasher"],
  clinic:      ["nurse", "doctor", "receptionist", "paramedic"],
  office:      ["bank teller", "accountant", "insurance agent", "paralegal", "loan officer"],
  townhall:    ["clerk", "planner", "building inspector", "records officer"],
};

/** By a lot's use, or a firm's id. */
// biome-ignore format: table
export const jobTitlesByUse: TitleTable & Record<StaffedUse, readonly string[]> = {
  bakery:      ["baker", "counter clerk"],
  cafe:        ["barista", "server"],
  bar:         ["bartender", "cook", "bouncer"],
  pharmacy:    ["pharmacist", "pharmacy clerk"],
  hardware:    ["sales clerk", "yard hand"],
  gas:         ["attendant", "mechanic"],
  feedstore:   ["store clerk", "delivery driver"],
  dealership:  ["car salesperson", "mechanic", "service advisor"],
  chemical:    ["process operator", "lab technician", "maintenance fitter"],
  cement:      ["kiln operator", "quarry hand", "truck driver"],
  battery:     ["cell assembler", "chemist", "line technician"],
  recycling:   ["sorter", "baler operator"],
  landfill:    ["compactor driver", "site attendant"],
  school:      ["teacher", "teaching assistant", "janitor"],
  motel:       ["desk clerk", "housekeeper"],
  hotel:       ["front desk agent", "housekeeper", "concierge", "maintenance tech", "chef"],
  seafood:     ["line cook", "server", "oyster shucker"],
  icecream:    ["scooper"],
  surfshop:    ["shop clerk", "surf instructor"],
  fishmarket:  ["fishmonger", "counter clerk"],
  baittackle:  ["tackle clerk"],
  icehouse:    ["ice plant operator", "loader"],
  landlord:    ["leasing agent", "maintenance tech", "property manager"],
  research:    ["research scientist", "lab technician", "data scientist", "agronomist", "research engineer"],
  funeral:     ["funeral director", "embalmer", "crematory operator", "hearse driver"],
  newspaper:   ["reporter", "copy editor", "photographer", "press operator", "ad sales rep"],
  charters:    ["charter captain", "deckhand"],
  lodge:       ["park guide", "outfitter", "lodge cook"],
  campground:  ["camp host"],
  nursery:     ["landscaper", "nursery hand"],
  orchard:     ["orchard hand", "beekeeper"],
  brewery:     ["brewer", "bartender"],
  installer:   ["solar installer", "electrician"],
  grocery:     ["cashier", "stocker", "butcher"],
  stripmall:   ["retail clerk", "store manager"],
  officepark:  ["accountant", "office manager", "analyst", "software developer"],
  diner:       ["short-order cook", "waitress"],
  cannery:     ["cannery worker", "fish cutter", "forklift driver"],
  library:     ["librarian"],
  firestation: ["firefighter"],
  huntstore:   ["store clerk", "hunting guide"],
  florist:     ["florist", "delivery driver"],
  skilodge:    ["lift operator", "ski instructor", "ski patroller", "lodge cook"],
  trashco:     ["garbage truck driver", "loader", "dispatcher"],
  police:      ["police officer", "dispatcher"],
  restaurant:  ["line cook", "server", "sous chef", "dishwasher"],
  lumbermill:  ["logger", "sawyer", "log truck driver", "mill hand"],
  lumen:       ["hardware engineer", "assembler", "QA tester", "software developer", "product designer"],
  westridge:   ["miner", "process operator", "geologist", "ore truck driver"],
  mine:        ["miner", "blaster", "haul truck driver", "excavator operator"],
  crestline:   ["carpenter", "bricklayer", "electrician", "site foreman"],
};

/** The lowest skill that a workplace takes, by its id or its use. */
// biome-ignore format: table
export const skillThresholds: Readonly<Record<string, number>> = {
  powerplant: 0.35, datacenter: 0.62, clinic: 0.5, office: 0.4, townhall: 0.3, factory: 0.08, supermarket: 0,
  electronics: 0.15, diner: 0, mine: 0.12, crestline: 0.1, ph_school: 0.55, chemical: 0.4, battery: 0.45, cement: 0.15,
  recycling: 0.05, landfill: 0, pharmacy: 0.5, dealership: 0.3,
};

/** The three works east of town. */
export const heavyIndustry: ReadonlySet<string> = new Set(["powerplant", "datacenter", "factory"]);
