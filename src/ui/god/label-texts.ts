// What each of God Mode's labels says now, and from which distances it is seen.

import type { Firm } from "../../api/firms";
import type { GameApi } from "../../api/game";
import type { LotState } from "../../api/growth";
import type { ProjectStatus } from "../../api/politics";
import type { SimApi } from "../../api/sim";
import { counted, escapeHtml, formatMoney } from "../../core/text";
import { openAreas } from "../../core/valley/roads";
import type { LabelSite } from "./label-sites";

/**
 * The answer of describeLabel for one site: markup whose texts are already escaped, the rank by
 * which crowded labels are placed (higher first), and the distance bounds. The helper labelText
 * fills the bounds with 0 and Infinity, and only districts and landmarks narrow them.
 */
export interface LabelText {
  markup: string;
  prio: number;
  /** It shows while the camera's distance lies strictly between these. */
  beyond: number;
  within: number;
}

export type LabelSources = Pick<GameApi, "sim"> & { farm: Pick<GameApi["farm"], "cows"> };

/**
 * A project in a status outside this set gets null, which hides its label.
 */
const labelledProjects = new Set<ProjectStatus>(["approved", "building", "built", "proposed"]);

/** Null while there is nothing to label. */
export function describeLabel({ subject, name, prio }: LabelSite, { sim, farm }: LabelSources): LabelText | null {
  switch (subject.kind) {
    case "you":
      return labelText(prio, name, `${formatMoney(sim.player.money)} · ${counted(farm.cows.length, "cow")}`);
    case "district":
      // A district tied to a road has no label until openAreas lists that road. The spread comes
      // first because labelText sets `beyond` to 0, and 260 must replace it; at exactly 260 the
      // label is still hidden.
      return subject.road && !openAreas().includes(subject.road) ? null : { ...labelText(prio, name), beyond: 260 };
    case "project": {
      const { status, progress } = sim.projects[subject.id];
      if (!labelledProjects.has(status)) return null;
      return labelText(
        prio,
        name,
        status === "building" ? `under construction ${Math.round(progress * 100)}%` : status,
      );
    }
    case "mine": {
      const { status, stage } = sim.mine;
      return status === "none" ? null : labelText(prio, name, stage ? `${status} · stage ${stage}` : status);
    }
    case "lot":
      return lotText(sim.lots[subject.id], sim.firms[subject.id]);
    case "building": {
      const firm = sim.firms[subject.id];
      // A building without a firm is named only if it is a landmark, and then only from nearer
      // than 420.
      if (!firm) return subject.landmark ? { ...labelText(prio, name), within: 420 } : null;
      const tone = firm.status === "bankrupt" ? "bad" : firm.status === "struggling" ? "warn" : "muted";
      return labelText(prio, firm.name || name, `${firmActivity(firm, sim)} · ${formatMoney(firm.cash)}`, tone);
    }
  }
}

function firmActivity({ id, employees, powerDemandMW }: Firm, sim: SimApi): string {
  // The power plant reports the town's coal output from `sim.power`, not a figure of its own firm.
  if (id === "powerplant") return `${Math.round(sim.power.coalMW)} MW`;
  return id === "datacenter" ? `${Math.round(powerDemandMW)} MW load` : `${employees} staff`;
}

function lotText({ status, use, name, progress, owner }: LotState, firm: Firm | undefined): LabelText | null {
  // Empty lots and homes stay unlabelled whatever their firm.
  if (status === "empty" || use === "home" || use === "townhouse") return null;
  const title = name || use || "Lot";
  const shut = status === "closed" || status === "abandoned";
  const tone = shut ? "bad" : firm?.status === "struggling" ? "warn" : "muted";
  // Built lots rank 2 and the others 1, so a standing business wins the space. Without a firm the
  // line is undefined, the default "" applies, and only the title shows.
  if (status === "built")
    return labelText(2, title, firm && `${firm.employees} staff · ${formatMoney(firm.cash)}`, tone);
  const stage = status === "building" ? `building ${Math.round(progress * 100)}%` : status;
  return labelText(1, title, owner ? `${stage} · ${owner}` : stage, tone);
}

/**
 * An empty `line` makes `second` empty too, so no blank small element is written. `tone` names a
 * CSS variable, such as --warn.
 */
function labelText(prio: number, name: string, line = "", tone = "muted"): LabelText {
  const second = line && `<small style="color:var(--${tone})">${escapeHtml(line)}</small>`;
  return { markup: `<b>${escapeHtml(name)}</b>${second}`, prio, beyond: 0, within: Infinity };
}
