// An industrialist leaves the valley when beaten, or when the firm has closed or was sold. An heir takes over, or the new
// owner's manager, in the news too.

import type { Villain, VillainKey } from "../../../api/civic";
import { isOpenFirm } from "../../common/accounts";
import { listHouseForSale } from "../../economy/events/grand-houses";
import type { SimContext } from "../../kernel/context";
import { measureAchieved, measureOrder } from "../civic/measures";
import { passOnOffices } from "../elections/vacancies";
import { postNews } from "../news/post-news";
import { dropPulls } from "./influence";
import { activeVillains } from "./villain-lookups";
import { villainsByKey } from "./villain-table";

/**
 * Ends an industrialist's stay: the check runs through those still active, settles on one reason
 * and hands over. That reason picks the farewell story and decides whether the heir gets the firm.
 * Everything is written straight into the shared state, and the gone flag set on the way out keeps
 * the departed off the list next time, so the farewell is not printed twice.
 */
type Reason = "closed" | "beaten" | "sold";

/**
 * The pair is spread into postNews as headline and body, so its order matters. The heirs' names
 * are typed into the stories by hand and have to match the heir entries in villain-table.ts.
 */
const farewells: Record<VillainKey, Record<Reason, readonly [headline: string, body: string]>> = {
  halvorsen: {
    closed: [
      "Gunnar Halvorsen leaves the valley, and a dark plant",
      "With the boilers cold, Gunnar Halvorsen has signed what is left of Halvorsen Coal & Power over to his niece, " +
        "Karin Solheim. He drove out at dawn and spoke to nobody. Lakehill House goes on the market.",
    ],
    beaten: [
      "Gunnar Halvorsen steps down after forty years",
      "Gunnar Halvorsen has handed Halvorsen Coal & Power to his niece, Karin Solheim, and left the valley. " +
        '"The town has chosen sun and wind," he said. "I wish it a bright, breezy winter." Lakehill House goes on ' +
        "the market.",
    ],
    sold: [
      "Gunnar Halvorsen leaves the valley without his plant",
      "Halvorsen Coal & Power went under, and the bank has sold it to the farmer. Gunnar Halvorsen handed in his keys, " +
        "drove out at dawn and spoke to nobody. Lakehill House goes on the market.",
    ],
  },
  vance: {
    closed: [
      "Tessa Vance leaves as the data center goes dark",
      'Tessa Vance has left with the last of the servers, for what she called "an exciting next chapter". Martin ' +
        "Ashcroft stays to answer for the empty site. Ridgecrest, her house above Tamarack Lake, goes on the market.",
    ],
    beaten: [
      "Cumulus recalls Tessa Vance after the outfall scandal",
      "After the outfall story and the cooling law that followed it, Cumulus Data has called Tessa Vance back to head " +
        'office. Martin Ashcroft takes over the site and promises "a season of listening". Ridgecrest goes on the market.',
    ],
    sold: [
      "Tessa Vance leaves as the data center is sold",
      'The data center went under, and the bank has sold it to the farmer. Tessa Vance has left for what she called "an ' +
        'exciting next chapter". Ridgecrest, her house above Tamarack Lake, goes on the market.',
    ],
  },
};

/**
 * The first test that holds wins: a beaten villain whose firm has also closed leaves as "closed".
 * activeVillains returns a fresh array, so setting gone inside the loop skips nobody.
 */
export function checkVillainExits(ctx: SimContext): void {
  for (const villain of activeVillains(ctx.S)) {
    const firm = ctx.S.firms[villain.workId];
    // The player may have ruined it and bought it from the bank since midnight, so that it is open again.
    if (firm.boughtDay !== undefined) villainLeaves(ctx, villain, "sold");
    else if (!isOpenFirm(firm)) villainLeaves(ctx, villain, "closed");
    else if (isBeaten(ctx, villain.key)) villainLeaves(ctx, villain, "beaten");
  }
}

function villainLeaves(ctx: SimContext, villain: Villain, reason: Reason): void {
  const { S: state } = ctx;
  const { key, name } = villain;
  const { heir, home, house, estate } = villainsByKey[key];
  const firm = state.firms[villain.workId];
  // From here activeVillains passes over this villain, which ends the lobbying and, for Halvorsen,
  // the 0.4 by which his allies' scores lean his way.
  villain.gone = true;
  villain.goneDay = ctx.time().day;
  villain.plan = [];
  postNews(ctx, "politics", ...farewells[key][reason], 3, { raw: true });

  // A sold firm keeps the head it has now. This must come before the rename, which reads firm.ceo:
  // a beaten Halvorsen is paired with Karin Solheim.
  if (reason !== "sold") [firm.ceo, firm.ownerTitle] = heir;
  state.renames ??= [];
  if (!state.renames.some(([former]) => former === name)) state.renames.push([name, firm.ceo ?? heir[0]]);
  passOnOffices(state, name, heir[0]);
  // A pull carries the key of whoever lobbied last on that bill, so the whole sum goes or stays
  // with that key.
  dropPulls(state, (_, by) => by === key);
  const sale = state.econ[home];
  if (sale) listHouseForSale(ctx, home, sale, house, ...estate);
  ctx.emit("villain", { kind: "gone", key, name });
}

function isBeaten(ctx: SimContext, key: VillainKey): boolean {
  if (key === "vance") return ctx.S.villains.exposedDay > 0 && ctx.hasLaw("cooling_water");
  // Halvorsen falls only to all three together: with the export ban and four measures achieved,
  // but neither farm built, he stays.
  const measuresWon = measureOrder.filter((id) => measureAchieved(ctx.S, id)).length;
  const hasRival = ctx.projectBuilt("solar_farm") || ctx.projectBuilt("wind_farm");
  return ctx.hasLaw("coal_export_ban") && measuresWon >= 3 && hasRival;
}
