// Who stands for office, who pays for it, and what is promised.

import type { CandidateParty, Party } from "../../../api/politics";
import type { SimState } from "../../kernel/state";

/** Those who may win a council seat. */
// biome-ignore format: list
export const challengerNames: readonly string[] = [
  "Eleanor Voss", "Raj Patel", "Colette Marin", "Derek Shaw", "Hanna Berg", "Kwame Asante", "Lucy Tran", "Miguel Soto",
  "Nora Blake", "Peter Lund", "Rita Moss", "Victor Hale", "Amara Cole", "Jon Ekberg", "Alex Moreno",
];

/** Those who may challenge a mayor. */
export const candidatesByParty: Readonly<Record<Party, readonly string[]>> = {
  growth: ["Dale Hendricks", "Victor Hale", "Derek Shaw", "Colette Marin"],
  green: ["Priya Raman", "Ingrid Solberg", "Kwame Asante", "Nora Blake"],
};

/** Firm ids and lot uses. */
const growthDonors = ["powerplant", "westridge", "factory", "datacenter", "lumbermill", "crestline"];
const greenDonors = ["lodge", "campground", "charters", "installer", "nursery", "orchard"];

/** A party's candidates: where they stand, who gives to them, and what the party adds in a day. */
export const parties: Readonly<Record<CandidateParty, { lean: number; donors: readonly string[]; money: number }>> = {
  growth: { lean: 0.45, donors: growthDonors, money: 250 },
  green: { lean: -0.45, donors: greenDonors, money: 200 },
  independent: { lean: 0, donors: [], money: 0 },
};

export const endorsers = {
  paper: "the Ledger",
  coalition: "the Clean Air Coalition",
  union: "Workers Local 12",
  player: "the farmer",
};

interface Plank extends Record<Party, string> {
  isIssue(state: SimState): boolean;
}

/** A platform is the first three of these that are an issue. */
// biome-ignore format: table
export const platformPlanks: readonly Plank[] = [
  { green: "clean up the air", growth: "cleaner coal, not closed plants", isIssue: ({ stats }) => stats.townAQI7 > 80 },
  { green: "green jobs", growth: "jobs, jobs, jobs", isIssue: ({ stats }) => stats.unemployment > 0.06 },
  { green: "cap apartment rents", growth: "build more housing", isIssue: ({ econ }) => econ.landlord.rentF > 1.12 },
  { green: "fair taxes", growth: "cut taxes", isIssue: ({ gov }) => gov.taxRate > 0.085 || gov.budget < 0 },
  { green: "protect the floodplain", growth: "build flood walls", isIssue: ({ people }) => people.floods.events.length > 0 },
  { green: "restore the park", growth: "mining pays the bills", isIssue: ({ econ }) => !econ.park.protected },
  { green: "replant the valley", growth: "keep the mill running", isIssue: ({ stats }) => stats.forestCover < 0.9 },
  { green: "a better school and library", growth: "business-friendly town hall", isIssue: () => true },
];
