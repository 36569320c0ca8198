// The two items that follow a new town's first weather report.

import { percent } from "../../../../core/text";
import type { SimContext } from "../../../kernel/context";
import { postNews } from "../post-news";

/**
 * Both texts are built from the state as it stands at the call, so the firms, the statistics and
 * the election day must already be set.
 */
export function postOpeningNews(ctx: SimContext): void {
  const { firms, stats, gov } = ctx.S;
  const { demand, itCap, ceo } = firms.datacenter;
  // The load is demand over itCap: a demand of 30 against an itCap of 50 goes to percent as 0.6.
  // An itCap of zero would give no finite number.
  const orders =
    `Cumulus Data's servers are running at ${percent(demand / itCap)} of capacity. ${ceo}: ` +
    '"Dazediraz could be the cloud capital of the valley. We will need power, water and a council that says yes."';
  postNews(ctx, "business", "Cumulus Data eyes growth as compute orders pour in", orders, 1, { force: true });
  const welcome =
    `Population ${stats.population}, unemployment ${percent(stats.unemployment)}. ` +
    `Mayor ${gov.mayor} (growth) faces election on day ${gov.nextElectionDay}. ` +
    "Halvorsen Coal & Power keeps the lights on, and the prevailing east wind carries its smoke over town and the " +
    "farms beyond.";
  postNews(ctx, "city", "Welcome to Dazediraz", welcome, 0, { force: true });
}
