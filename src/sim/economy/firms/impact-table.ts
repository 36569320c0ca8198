// What each kind of workplace gives the town, what it leaves behind, and what it asks of the council.

import type { BusinessImpact } from "../../../api/firms";

/** By the use of a lot, or by the id of a firm that has none. */
// biome-ignore format: table
export const businessImpacts: Readonly<Record<string, BusinessImpact>> = {
  powerplant: row(-0.1, 130, ["power"], ["heavy CO2", "smoke", "warm lake water"], "cheap coal, against carbon tax"),
  factory: row(-0.06, 100, ["jobs"], ["chemical fumes", "lake chemicals"], "against clean-air rules"),
  datacenter: row(-0.02, 70, ["AI"], ["power load", "lake water"], "cheap power"),
  supermarket: row(0.02, 60, ["food"], ["delivery trucks"], "low food prices"),
  electronics: row(0.01, 40, ["goods"], [], "neutral"),
  diner: row(0.02, 50, ["food", "fun"], [], "clean air (smog empties tables)"),
  clinic: row(0.02, 60, ["health"], [], "clean air"),
  office: row(0.01, 50, ["banking"], [], "growth"),
  restaurant: row(0.03, 60, ["food", "fun"], [], "clean air (smog empties tables)"),
  lumbermill: row(-0.04, 70, ["lumber", "firewood"], ["trees cleared", "sawdust", "truck noise"], "logging leases"),
  lumen: row(0, 60, ["computers"], ["power load"], "cheap power, rare earths"),
  westridge: row(-0.1, 110, ["jobs"], ["open pit", "tailings", "dust"], "mining permits, against park protection"),
  mine: row(-0.1, 110, ["coal"], ["open pit", "coal dust", "trees cleared"], "coal, against carbon tax"),
  bakery: row(0.03, 50, ["food", "fun"], [], "neutral"),
  cafe: row(0.03, 50, ["fun"], [], "clean air"),
  bar: row(0, 40, ["fun"], ["late noise"], "neutral"),
  pharmacy: row(0.01, 40, ["health"], [], "neutral"),
  hardware: row(0.01, 40, ["goods", "building supplies"], [], "growth"),
  gas: row(-0.02, 40, ["fuel"], ["fuel fumes"], "against carbon tax"),
  feedstore: row(0, 40, ["farm supplies"], [], "neutral"),
  dealership: row(-0.01, 40, ["cars"], ["more traffic"], "against carbon tax"),
  motel: row(-0.01, 40, ["lodging"], [], "tourism: clean beach, clean air"),
  hotel: row(0.03, 70, ["lodging", "jobs"], ["water use"], "tourism: clean beach, clean air, park protection"),
  seafood: row(0.03, 50, ["food", "fun"], [], "healthy fish stocks, clean sea"),
  icecream: row(0.03, 40, ["fun"], [], "tourism"),
  surfshop: row(0.02, 40, ["fun", "goods"], [], "clean beach"),
  fishmarket: row(0.01, 40, ["food"], ["fish smell"], "healthy fish stocks"),
  baittackle: row(0.01, 30, ["fishing gear"], [], "healthy fish stocks"),
  icehouse: row(-0.01, 30, ["ice for the fleet"], ["power load"], "cheap power"),
  charters: row(0.02, 40, ["fun"], ["boat fuel"], "healthy fish stocks, clean sea"),
  landlord: row(0, 0, ["tenants"], [], "against rent controls"),
  funeral: row(-0.01, 40, ["deaths in the valley"], ["crematory smoke", "CO2"], "cemetery expansion"),
  newspaper: row(0.01, 0, ["readers", "advertisers"], [], "whatever its owner wants"),
  research: row(0.02, 50, ["compute", "power", "scientists"], ["power use"], "research grants, green tech"),
  lodge: row(0.03, 60, ["lodging", "fun"], [], "park protection, against logging and smog"),
  campground: row(0.01, 40, ["lodging", "fun"], [], "park protection"),
  nursery: row(0.04, 60, ["saplings", "landscaping"], ["trees planted"], "reforestation"),
  orchard: row(0.04, 70, ["food", "honey"], ["pollinators"], "clean air, pesticide limits"),
  brewery: row(0.03, 50, ["fun"], ["lake water"], "clean lake: against tailings and fertilizer runoff"),
  installer: row(0.01, 40, ["solar & wind"], [], "solar/wind farms, carbon tax"),
  grocery: row(0.02, 60, ["food"], ["delivery trucks"], "low food prices"),
  stripmall: row(0, 50, ["goods", "fun"], ["parking lot runoff"], "growth"),
  officepark: row(0.01, 60, ["jobs"], ["commuter traffic"], "growth, low taxes"),
  school: row(0.04, 80, ["education"], [], "town budget"),
  library: row(0.03, 70, ["education", "fun"], [], "town budget"),
  firestation: row(0.02, 90, ["safety"], [], "town budget"),
  chemical: row(-0.1, 130, ["jobs"], ["chemical fumes", "lake chemicals"], "against clean-air rules"),
  cement: row(-0.08, 120, ["cement"], ["heavy CO2", "dust"], "against carbon tax"),
  battery: row(-0.03, 80, ["jobs"], ["chemicals"], "green energy subsidies"),
  recycling: row(-0.03, 60, ["recycling"], ["less landfill"], "recycling rules"),
  landfill: row(-0.12, 120, ["waste disposal"], ["methane", "smell"], "growth"),
  cannery: row(-0.05, 70, ["jobs"], ["fish waste in the harbor", "smell"], "healthy fish stocks, against quotas"),
};

function row(mood: number, r: number, needs: string[], env: string[], lobby: string): BusinessImpact {
  return { mood, r, needs, env, lobby };
}
