// Where money changes hands between the angler and the town: tackle, licences, the warden's fine, and the catch sold.

import type { FishReply, FishSale, FishSaleResult, WardenReply } from "../../../api/fishery";
import { type LicenseKind, licensePrices } from "../../../core/fish/gear";
import type { FishForSale } from "../../../core/fish/sale";
import { canSellFish, fishValue } from "../../../core/fish/sale";
import { basePrice } from "../../../core/items/goods";
import { ownValue } from "../../../core/json";
import { clamp, finiteOr, roundTo, totalOf } from "../../../core/math";
import { bookFirm } from "../../common/accounts";
import { openLotsOfUse } from "../../common/lot-lookups";
import { contractsOnSell } from "../../economy/contracts/progress";
import { price } from "../../economy/market/price";
import type { SimContext } from "../../kernel/context";
import { changeMoney, chargePlayer } from "../../kernel/player";
import { soundAmount } from "./fishery-state";

const wardenFine = 75;
const tooPoor = "Not enough money.";

export function buyTackle(ctx: SimContext, cost: number): FishReply {
  const { player, firms } = ctx.S;
  if (cost > player.money) return { ok: false, msg: tooPoor };
  chargePlayer(ctx, cost);
  const shop = openLotsOfUse(ctx.S, "baittackle").at(0);
  if (shop) bookFirm(firms[shop], "tackle", cost);
  return { ok: true };
}

export function buyLicense(ctx: SimContext, kind: string | undefined): FishReply {
  const { fishery, player, gov } = ctx.S;
  const { year } = ctx.time();
  if (kind !== "fresh" && kind !== "salt") return { ok: false };
  const fee = licensePrices[kind];
  if (fishery.license[kind] === year) return { ok: false, msg: "You already have this year's license." };
  if (player.money < fee) return { ok: false, msg: tooPoor };
  chargePlayer(ctx, fee);
  fishery.license[kind] = year;
  fishery.licenseFees += fee;
  gov.budget += fee;
  const water = kind === "fresh" ? "Freshwater" : "Saltwater";
  return { ok: true, msg: `${water} license for year ${year}. The fee goes to the town (and next spring's trout).` };
}

/** There is one warning in the whole game, for fresh and salt water together. */
export function checkLicense(ctx: SimContext, kind: LicenseKind): WardenReply {
  const { fishery, gov } = ctx.S;
  if (fishery.license[kind] === ctx.time().year) return { ok: true };
  if (!fishery.warned) {
    fishery.warned = true;
    const msg =
      `Game warden: "No ${kind === "salt" ? "saltwater" : "fishing"} license? I'll let it go this once. ` +
      `They're $${licensePrices[kind]} in your journal (J)."`;
    return { ok: false, warn: true, msg };
  }
  chargePlayer(ctx, wardenFine);
  gov.budget += wardenFine;
  return {
    ok: false,
    fine: wardenFine,
    msg: `The game warden fined you $${wardenFine} for fishing without a license.`,
  };
}

export function sellFish(ctx: SimContext, sale: FishSale): FishSaleResult {
  const { fishery, firms } = ctx.S;
  const offered: readonly FishForSale[] = Array.isArray(sale.fish) ? sale.fish : [];
  const bought = offered.filter((fish) => fish && canSellFish(fish, fishery.advisory, ctx.time().day));
  const factor = buyerFactor(sale) * clamp(price(ctx, "fish") / basePrice("fish"), 0.5, 2);
  const total = roundTo(totalOf(bought.map(fishValue)) * factor, 2);
  changeMoney(ctx.S.player, total);
  fishery.sold.today += total;
  fishery.sold.total += total;

  if (sale.buyer === "kettle") {
    fishery.kettle.fish += bought.length;
    for (const { w } of bought) fishery.kettle.lb += soundAmount(w);
    bookFirm(firms.restaurant, "local fish", total, true);
  } else if (sale.buyer === "lot") {
    const firm = ownValue(firms, sale.firm ?? "");
    bookFirm(firm, "local fish", total, true);
    bookFirm(firm, "local fish", 1.5 * total);
  }
  contractsOnSell(ctx, "fish", bought.length);
  return { ok: bought.length > 0, total, n: bought.length, refused: offered.length - bought.length };
}

function buyerFactor({ buyer, mul }: FishSale): number {
  if (buyer === "kettle") return 1.25;
  return buyer === "lot" ? clamp(finiteOr(mul, 1), 0.5, 1.4) : 1;
}
