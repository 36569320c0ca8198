// What the cards say that each business does.

import { ownValue } from "../../core/json";
import type { LotUse } from "../../core/valley/lot-def";

export interface FirmLeader {
  who: string;
  title: string;
  does: string;
}

/** By the id of a fixed building. */
// biome-ignore format: table
export const firmLeaders: ReadonlyMap<string, FirmLeader> = new Map([
  ["powerplant", leader("Gunnar Halvorsen", "CEO", "Burns coal to make Dazediraz's electricity. Cooling water comes from the lake.")],
  ["datacenter", leader("Tessa Vance", "Site director", "Rents out computing power. Needs a great deal of electricity and cooling water.")],
  ["factory", leader("Marcus Bell", "CEO", "Builds computers and components. Its stacks give off chemical fumes.")],
  ["supermarket", leader("Rosa Delgado", "Owner", "The town's grocery. Buys local produce at its counter and imports the rest.")],
  ["electronics", leader("Omar Haddad", "Owner", "Sells computers and phones to the town's households.")],
  ["diner", leader("June Pak", "Owner", "Breakfast, lunch and gossip. Buys milk and produce through contracts.")],
  ["clinic", leader("Dr. Lena Fischer", "Environmental health researcher", "Treats the sick. Busy whenever the air turns bad.")],
  ["office", leader("Walter Crane", "Bank manager", "Offices and Dazediraz Savings: loans to firms, mortgages to families.")],
  ["restaurant", leader("Teresa Alves", "Owner & head chef", "Dinner by the lake. Busy when the town does well, empty on smog days.")],
  ["lumbermill", leader("Hank Dawson", "Owner", "Cuts the north-west forest. Buys your logs at the yard gate (F).")],
  ["lumen", leader("Priya Sethi", "CEO", "Builds gaming PCs and AI laptops. Buys rare-earth ore at its materials dock (F).")],
  ["westridge", leader("Colin Marsh", "General manager", "An open-pit copper and rare-earth mine. Buys copper ore and stone at its ore pad (F).")],
  ["lighthouse", leader("", "", "The harbor's century-old lighthouse, a landmark with a view of the whole bay.")],
  ["harbormaster", leader("", "Harbormaster", "Runs the harbor: the berths, the slipway and the weather board for the fleet.")],
]);

/** By the use of a lot. The first sentence is also the second line of its sign, so it is short. */
// biome-ignore format: table
const useDescriptions: Readonly<Record<LotUse, string>> = {
  bakery: "Fresh bread every morning. Buys wheat through the market.",
  cafe: "Coffee and a place to sit. Lives on what the town has left to spend on itself.",
  bar: "Cold beer and late nights. Fills up when people have wages to spare.",
  pharmacy: "Medicine and inhalers. Sales rise when the air turns bad.",
  hardware: "Tools and building supplies. Does well while the town is growing.",
  feedstore: "Dazediraz Feed & Seed. Seed, feed and fertilizer for the valley's farms.",
  dealership: "Dazediraz Motors. Sells cars when households have savings, and every one adds to the traffic.",
  gas: "Fuel for the road. The more the town drives, the more it sells.",
  school: "Lessons for the valley's children. The town pays for it, and homes nearby are worth more.",
  chemical: "Industrial chemicals. Brings jobs, along with fumes in the air and waste in the lake.",
  cement: "Cement for the region. Its kiln gives off dust and a great deal of CO₂, so a carbon tax hurts.",
  battery: "Battery cells and packs. Brings jobs, draws a lot of power and leaks some chemicals.",
  recycling: "Sorts the town's waste. What it recovers stays out of the landfill.",
  landfill: "Where Dazediraz's trash goes. Rotting waste releases methane.",
  home: "", apartment: "", townhouse: "", trailer: "",
  motel: "Rooms by the night. Fills with visitors while the beach is open and the air is clean.",
  hotel: "Rooms for a holiday. Lives on the valley's good name: its beach, its park and its air.",
  seafood: "Fresh from the boats. Buys your fish, and suffers when the sea's stocks run low.",
  icecream: "Cones and sundaes. Lives on summer visitors.",
  surfshop: "Boards and beach gear. Needs summer visitors and an open beach.",
  fishmarket: "The day's catch on ice. Buys your fish, and rises and falls with the sea's stocks.",
  baittackle: "Bait, rods and advice. Does well while there are fish to catch in the sea and the lake.",
  icehouse: "Ice for the fishing fleet. Runs on electricity, and on good catches.",
  charters: "Fishing trips in the bay. Needs visitors, and fish for them to catch.",
  lodge: "Beds at the edge of the park. Hikers come for standing forest and clean air.",
  campground: "Pitches under the trees. Fills with hikers while the park is unspoilt.",
  nursery: "Saplings and garden plants. The trees it raises green the town.",
  orchard: "Fruit and honey. Its bees need clean air.",
  brewery: "Beer brewed by the lake. It needs clean water, and runoff spoils its trade.",
  installer: "Solar panels and wind turbines. Thrives on green power and a carbon tax.",
  grocery: "Everyday groceries. Feeds the neighborhood, and grows with it.",
  stripmall: "A row of small shops. Lives on a growing town's spending money.",
  officepark: "Offices to let. Brings desk jobs and commuter traffic.",
  diner: "Breakfast, lunch and coffee. Smog empties its tables.",
  library: "Books for everyone. The town pays for it, and homes nearby are worth more.",
  firestation: "Always on call. The town pays its crew to keep the valley safe.",
  trashco: "Trash pickup for the valley. Charges by the ton, and more as the landfill fills.",
  huntstore: "Rifles, licences and tags. Does well while there are deer to draw the hunters.",
  police: "Keeping the valley's peace. Poachers who are caught again and again end up here.",
  cannery: "Fish in tins. Buys any catch by the pound; its output follows the sea's stocks and its waste goes into the harbor.",
  research: "Science under contract. Develops products for the town's firms, and greener ways to make them.",
  newspaper: "The valley's news every day. Lives on readers and advertisers, and prints what its owner allows.",
  mansion: "A grand house above the town. Only the valley's richest can afford it.",
  cabin: "A cabin in the wild. Somebody's quiet is the wildlife's loss.",
  skilodge: "Lifts, runs and a warm fire. Needs snow, and visitors to ski on it.",
  datahall: "Servers in the mountains. Cools them with Tamarack Lake, and sends the water back warm.",
  complex: "Homes by the dozen. Houses many newcomers, on land that was wild.",
  florist: "Flowers for every occasion. Buys the ones you grow.",
  minefill: "Trash goes down the old mine. It spares the landfill, but methane builds up underground.",
  silvermine: "The old silver workings, reopened. Pays while ore is in demand, and leaches into the water.",
  cemetery: "The valley's resting place. The town keeps it, and charges for each burial.",
  funeral: "Funerals and cremations. Busiest when heat, cold or bad air take their toll.",
};

export function useDescription(use: string): string {
  return ownValue<string>(useDescriptions, use) ?? "";
}

function leader(who: string, title: string, does: string): FirmLeader {
  return { who, title, does };
}
