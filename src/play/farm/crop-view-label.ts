// The count that rises from the middle of the screen at a harvest, with the crop's quality or a giant's weight under it.

import type { HarvestPop } from "../../api/farm";
import { itemNoun } from "../../core/items/counted";
import { capitalize } from "../../core/text";
import labelStyle from "./crop-view-label.css";

/** By quality tier: the label's class and its second line. */
const grades = [
  { grade: "ordinary", remark: "" },
  { grade: "fine", remark: "fine quality" },
  { grade: "prize", remark: "★ prize quality" },
];

export class CountLabel {
  private label: HTMLElement | null = null;

  showCount({ item, n, tier, giant, kg }: HarvestPop): void {
    if (typeof document === "undefined") return;
    const { grade, remark } = giant ? { grade: "giant", remark: `${kg} kg` } : grades[tier];
    const secondLine = document.createElement("div");
    secondLine.textContent = remark;
    this.label ??= makeLabel();
    this.label.className = `harvest-count ${grade}`;
    this.label.replaceChildren(giant ? "Giant pumpkin" : `+${n} ${capitalize(itemNoun(item, n))}`, secondLine);
    // Putting it into the page anew starts its animation again.
    document.body.append(this.label);
  }
}

function makeLabel(): HTMLElement {
  const style = document.createElement("style");
  style.textContent = labelStyle;
  document.head.append(style);
  return document.createElement("div");
}
