// Which dials a business has, and setting them.

import type { Firm } from "../../../api/firms";
import type { OwnerDials, OwnerResult, SpecialDial } from "../../../api/ownership";
import { isOneOf } from "../../../core/json";
import { clamp, finiteOr } from "../../../core/math";
import { withoutThe } from "../../../core/text";
import { hasTrait } from "../../../core/valley/business-traits";
import { ownerDials } from "../../common/dial-readers";
import type { SimContext } from "../../kernel/context";
import { ledgerLot } from "../../politics/news/news-state";
import { postNews } from "../../politics/news/post-news";
import { findFirm, isIndustryUse, rivalStores, staffCeiling, storeKindOf } from "./firm-traits";
import { bankFirmId, builderFirmId, dialSettings, specialDials } from "./ownership-tables";

export function specialDial(firm: Firm): SpecialDial | null {
  if (firm.id === ledgerLot) return specialDials.newsroom;
  if (firm.id === builderFirmId) return specialDials.pace;
  if (firm.id === bankFirmId) return specialDials.lending;
  if (hasTrait(storeKindOf(firm), "food")) return specialDials.local;
  return firm.id === "powerplant" || firm.id === "factory" || isIndustryUse(firm.use) ? specialDials.clean : null;
}

export function defaultDials(firm: Firm): OwnerDials {
  const special = specialDial(firm)?.def ?? null;
  return {
    strategy: "steady",
    price: "fair",
    wage: "fair",
    cut: "half",
    staff: "auto",
    hire: "jobless",
    rival: null,
    special,
  };
}

export function setDial(ctx: SimContext, firmId: unknown, dial: unknown, value: unknown): OwnerResult {
  const firm = findFirm(ctx.S, firmId);
  const dials = ownerDials(firm);
  if (!firm || !dials || value === undefined) return { ok: false };
  const choose = <Dial extends keyof OwnerDials>(name: Dial, settings: readonly OwnerDials[Dial][]): OwnerResult => {
    if (!isOneOf(settings, value)) return { ok: false };
    dials[name] = value;
    return { ok: true };
  };
  switch (dial) {
    case "staff":
      dials.staff = value === "auto" ? value : clamp(Math.round(finiteOr(value)) || 0, 0, staffCeiling(firm));
      return { ok: true };
    case "rival": {
      const rival = findFirm(ctx.S, value);
      dials.rival = rival && rival !== firm ? rival.id : null;
      return { ok: true };
    }
    case "special":
      return choose(dial, specialDial(firm)?.opts.map(([setting]) => setting) ?? []);
    case "strategy":
      return value === "undercut" ? startPriceWar(ctx, firm, dials) : choose(dial, dialSettings.strategy);
    case "price":
    case "wage":
    case "cut":
    case "hire":
      return choose(dial, dialSettings[dial]);
    default:
      return { ok: false };
  }
}

/** Unless the player has picked one of the rivals, the war is against the largest. */
function startPriceWar(ctx: SimContext, firm: Firm, dials: OwnerDials): OwnerResult {
  const rivals = rivalStores(ctx.S, firm);
  if (rivals.length === 0) return { ok: false, msg: "No other business of this kind in town to undercut." };
  const rival =
    rivals.find(({ id }) => id === dials.rival) ??
    rivals.reduce((largest, other) => (other.revenue > largest.revenue ? other : largest));
  const atWar = dials.strategy === "undercut";
  dials.rival = rival.id;
  dials.strategy = "undercut";
  if (!atWar) {
    const body = `The farmer's ${withoutThe(firm.name)} is selling at rock-bottom prices, and ${rival.name} is feeling it.`;
    postNews(ctx, "business", `Price war: ${firm.name} slashes prices`, body, 1, {
      key: `pw_${firm.id}`,
      cooldown: 10,
      about: firm,
    });
  }
  return { ok: true };
}
