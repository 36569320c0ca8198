// Who publishes an item, and what the newspaper's owner does to it. The radio has the weather, and everything else
// for as long as there is no paper. An owner buries or softens bad news about itself, and readers notice.

import type { Firm } from "../../../api/firms";
import type { NewsCategory, NewsDesk } from "../../../api/news";
import { ownValue } from "../../../core/json";
import { clamp } from "../../../core/math";
import { forecasterName } from "../../common/voices";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { badNewsPattern } from "./headline-words";
import { type LedgerState, ledgerLot } from "./news-state";

export interface Byline {
  by: string | null;
  paper: "Ledger" | "KMBK";
  /** As the newspaper prints it; the radio changes nothing. */
  severity?: number;
}

type Verdict = number | "buried";

interface Draft {
  category: NewsCategory;
  /** Headline and body. */
  text: string;
  badNews: boolean;
  severity: number;
}

const newsDesks: Readonly<Record<string, NewsDesk>> = {
  politics: "town hall",
  business: "business",
  environment: "environment",
  farm: "farm & food",
  market: "farm & food",
};

/** Words that point at an owner without naming it. */
const ownerWords: Readonly<Record<string, RegExp>> = {
  powerplant: /\b(?:coal|Halvorsen)\b/,
  westridge: /\b(?:tailings|Westridge|pit)\b/,
};
const polluters = ["powerplant", "westridge", "factory"];
const airWords = /\b(?:smog|AQI|air|soot|ash|haze)\b/i;
const buryChance = { aboutOwner: 0.55, aboutAir: 0.3 };

export function newsByline(
  ctx: SimContext,
  category: NewsCategory,
  headline: string,
  body: string,
  severity: number,
): Byline | "buried" {
  if (category === "weather") return { by: forecasterName(ctx.S), paper: "KMBK" };
  const paper = openNewspaper(ctx.S);
  if (!paper) return { by: null, paper: "KMBK" };

  const { ledger } = ctx.S;
  const draft = { category, text: `${headline} ${body}`, badNews: badNewsPattern.test(headline), severity };
  let verdict: Verdict = severity;
  if (ledger.owner === "player") verdict = playersVerdict(ctx, paper, draft);
  else if (ledger.owner !== "independent") verdict = firmsVerdict(ctx, draft);
  if (verdict === "buried") return verdict;
  const desk = ownValue(newsDesks, category) ?? "city desk";
  return { by: ledger.reporters[desk] || ledger.editor, paper: "Ledger", severity: verdict };
}

/** The newspaper's firm, while it is in print. */
export function openNewspaper({ ledger, firms }: SimState): Firm | null {
  // The first news of a town is posted before its newspaper has a record.
  const firm = ledger?.status === "open" ? ownValue(firms, ledgerLot) : undefined;
  return firm && !firm.closed ? firm : null;
}

/** Who brings the town its news, inside a sentence. */
export function townPress(state: SimState): string {
  return openNewspaper(state) ? "the Ledger" : "KMBK";
}

export function changeTrust(ledger: LedgerState, change: number): void {
  ledger.trust = clamp(ledger.trust + change, 0.15, 0.95);
}

function playersVerdict(ctx: SimContext, { dials }: Firm, { text, badNews, severity }: Draft): Verdict {
  const { firms } = ctx.S;
  if (!badNews) return severity;
  if (dials?.special === "friendly") {
    const aboutPlayer =
      /\bfarmer\b/i.test(text) || Object.values(firms).some((firm) => firm.playerOwned && text.includes(firm.name));
    return aboutPlayer ? hushUp(ctx, severity, buryChance.aboutOwner) : severity;
  }
  const rival = dials?.special === "attack" && dials.rival ? ownValue(firms, dials.rival) : undefined;
  return rival && namesFirm(text, rival) ? Math.min(3, severity + 1) : severity;
}

function firmsVerdict(ctx: SimContext, { category, text, badNews, severity }: Draft): Verdict {
  const { owner } = ctx.S.ledger;
  const firm = ownValue(ctx.S.firms, owner);
  const aboutOwner = firm !== undefined && (namesFirm(text, firm) || ownValue(ownerWords, owner)?.test(text) === true);
  const aboutAir = category === "environment" && polluters.includes(owner) && airWords.test(text);
  if (!((aboutOwner && badNews) || aboutAir)) return severity;
  return hushUp(ctx, severity, aboutOwner ? buryChance.aboutOwner : buryChance.aboutAir);
}

function namesFirm(text: string, { name, ceo }: Firm): boolean {
  return text.includes(name) || (!!ceo && text.includes(ceo));
}

/** Critical news cannot be kept out of print, only toned down. */
function hushUp(ctx: SimContext, severity: number, chance: number): Verdict {
  const { ledger } = ctx.S;
  if (severity < 3 && ctx.rngN.chance(chance)) {
    ledger.buried++;
    changeTrust(ledger, -0.006);
    return "buried";
  }
  if (severity <= 0) return severity;
  ledger.softened++;
  return severity - 1;
}
