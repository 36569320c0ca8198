// When a regular who runs a business dies, retires or leaves the job, the business gets a new chief.

import { ownValue } from "../../../core/json";
import { regularDefs } from "../../../core/people/regulars";
import { regularOwnerAt } from "../../common/lookups";
import { firmChiefName } from "../../common/names";
import { editorName } from "../../common/voices";
import type { SimContext } from "../../kernel/context";
import { postNews } from "../../politics/news/post-news";
import { freeName } from "../citizens/free-name";

export function replaceLostChiefs(ctx: SimContext): void {
  const { firms, regulars, ledger } = ctx.S;
  ledger.editor = ledger.reporters["city desk"] = editorName(ctx.S);
  for (const { key, name, owner, work } of regularDefs) {
    const firm = owner && work ? ownValue(firms, work) : undefined;
    // Where nobody could play the regular, the founder was never more than a name.
    if (!firm || firm.closed || firm.ceo !== name || regulars.made[key] === undefined) continue;
    if (regularOwnerAt(ctx.S, firm.id)) continue;
    const successor = freeName(ctx.S, firmChiefName(firm.id + firm.name));
    firm.ceo = successor;
    if (firm.mgr) {
      firm.mgr = successor;
      firm.mgrNote = `I'm ${successor}, your new manager. Tell me how you want it played.`;
    }
    const body = `${successor} has taken over from ${name}, and says that nothing much will change, least of all the hours.`;
    postNews(ctx, "business", `A new face at ${firm.name}`, body, 0, { force: true });
  }
}
