// The standing bills. Their ids are saved in bills, laws and cooldowns, and a law acts wherever its id is asked for.

import type { BillDef } from "../../api/politics";
import type { ProtectablePlace } from "../../api/wild";
import { ownValue } from "../../core/json";

// biome-ignore format: table
export const billDefs = {
  coal_expansion: { name: "Coal Plant Unit 2 Permit", dir: 1, project: "coal_expansion",
    desc: "Lets the power plant build a second 160 MW coal unit. The town gets cheaper, steadier power and about 24 jobs; the valley gets roughly twice the smoke, and the lake gives up twice the cooling water." },
  datacenter_expansion: { name: "Cumulus Hall B Zoning", dir: 1, project: "datacenter_expansion",
    desc: "Rezones land for the data center's Hall B: 45 MW more servers, about 12 jobs and a large tax base. The grid must find the power and the lake the cooling water." },
  factory_expansion: { name: "Brightline Line 2 Permit", dir: 1, project: "factory_expansion",
    desc: "Allows a second line at the components factory: about 26 jobs and more exports. Whoever lives downwind gets more chemical fumes." },
  solar_farm: { name: "Community Solar Farm", dir: -1, project: "solar_farm",
    desc: "The town builds a 36 MW solar farm south of your fields. Everyone gets clean power by day; the budget pays for it up front." },
  wind_farm: { name: "Ridge Wind Farm", dir: -1, project: "wind_farm",
    desc: "The town puts seven turbines on the north ridge: 42 MW of clean power when the wind blows. It costs the budget dearly, and part of the ridge forest is cleared." },
  reforestation: { name: "West Ridge Reforestation Program", dir: -1, project: "reforestation",
    desc: "The town pays to replant the bare west ridge. Saplings are subsidized, and farmers are offered tree-planting contracts." },
  water_treatment: { name: "Lake Water Treatment Plant", dir: -1, project: "water_treatment",
    desc: "The town pays for a plant that treats runoff from industry and farms before it reaches the lake. Swimmers and anglers get fewer algae blooms and less chemical pollution." },
  coal_export_ban: { name: "Coal Export Ban", dir: -1, term: 56,
    desc: "For two years the plant may burn coal only for the valley's own power, so that sun and wind cut the burning instead of freeing coal for export. The plant, its crews and the mine lose the income from other regions." },
  clean_air: { name: "Clean Air Ordinance", dir: -1,
    desc: "Caps emissions, at industry's expense: scrubbers at the coal plant (soot -60%, mercury -80%) and filters at the factory (chemicals -50%). Both must cut back on smog-alert days, and fines go up." },
  carbon_tax: { name: "Carbon Tax", dir: -1,
    desc: "Local industry pays $30 for each tonne of CO2. The budget gains and power gets dearer for everyone; neighboring regions may follow." },
  water_restrictions: { name: "Water Restrictions", dir: -1,
    desc: "Caps what may be drawn from the lake in a drought. The data center's cooling is throttled, households use 20% less, and farms pay a surcharge on irrigation." },
  food_security: { name: "Food Security Act", dir: 0,
    desc: "Local farmers get a 20% bonus on their produce, and hungry households get emergency food deliveries. The budget pays." },
  heat_measures: { name: "Emergency Heat Measures", dir: -1,
    desc: "The town pays for cooling centers and for free clinic visits for heat illness. Employers must limit outdoor work during heat alerts." },
  logging_lease: { name: "North Woods Timber Lease", dir: 1,
    desc: "Leases the north woods to a timber company. The budget gets steady revenue, and the forest is cut back just as steadily." },
  cooling_water: { name: "Cooling Water Cleanup Act", dir: -1,
    desc: "The data center must fit closed-loop cooling at its own cost, about $340,000 and two weeks' work: 90% less lake water, no vapor plume, no warm outfall. Its power overhead rises from 1.25 to 1.4." },
  methane_levy: { name: "Agricultural Methane Levy", dir: -1,
    desc: "Farmers pay a daily levy on each head of cattle. The money funds contracts for those who reduce their herds." },
  budget_repair: { name: "Budget Repair Act", dir: 0,
    desc: "Raises the income tax by 2 points. Everyone who earns a wage pays, and the town gets a grip on its debt." },
  tax_relief: { name: "Tax Relief Act", dir: 1,
    desc: "Cuts the income tax by 2 points. Wage earners keep more, and the budget does without it." },
  price_cap: { name: "Electricity Price Cap", dir: 0,
    desc: "Caps the retail price of electricity. Households are spared the worst bills, and the power plant bears the difference." },
  repeal_carbon_tax: { name: "Repeal the Carbon Tax", dir: 1, repeals: "carbon_tax",
    desc: "Scraps the carbon tax. Industry and ratepayers save; the budget loses the money, and CO2 is free again." },
  repeal_clean_air: { name: "Repeal the Clean Air Ordinance", dir: 1, repeals: "clean_air",
    desc: "Lifts the emission caps. The plant and the factory save the cost, and the town breathes the difference." },
  coal_mine: { name: "Halvorsen North Mine Permit", dir: 1,
    desc: "Lets the plant's owner open a strip mine in the northwest woods: cheap coal and 30 to 60 jobs. The farms get haul trucks and dust on a new road, the river gets the runoff, and the forest goes as the pit grows." },
  close_mine: { name: "North Mine Closure & Reclamation", dir: -1,
    desc: "Closes the mine and replants the pit. The miners lose their jobs, and the plant buys its coal from outside again." },
  school: { name: "Pine Hill School", dir: -0.2,
    desc: "Builds a school with 9 staff on Pine Hill for the town's children. A state grant pays half of it, the budget the rest." },
  end_logging: { name: "End the Timber Lease", dir: -1, repeals: "logging_lease",
    desc: "Cancels the timber lease and protects what is left of the forest. The budget loses the rent." },
} satisfies Record<string, BillDef>;

/**
 * The ids as a union of literals. This works because `satisfies` checks each entry against BillDef
 * but keeps the table's exact keys; an annotation as Record<string, BillDef> would turn the union
 * into plain string. A new entry therefore joins the type by itself, and a renamed one fails to
 * compile wherever this type is asked for. The compiler cannot see the ids inside saves, though,
 * so a renamed id no longer finds its bill there. A rename also has to be carried into `repeals`,
 * where repeal_carbon_tax names carbon_tax, repeal_clean_air names clean_air and end_logging names
 * logging_lease.
 */
export type StandingBillId = keyof typeof billDefs;
/** A wilderness designation is law, too. */
export type LawId = StandingBillId | `wild_${ProtectablePlace}`;

/** The standing bill of an id that may be anything. */
export function standingBill(id: string): BillDef | undefined {
  // Indexing the table directly with any string would also find what every object inherits, such
  // as "constructor", so the lookup goes through a helper. Callers have to expect undefined: the
  // ids of wilderness laws, which begin with `wild_`, are valid as a LawId but have no entry here.
  // The result is typed as the general BillDef and not as the exact entry, so the optional fields
  // can be read from whichever bill is found: coal_export_ban has a `term` of 56, while clean_air
  // has none and gives undefined.
  return ownValue<BillDef>(billDefs, id);
}
