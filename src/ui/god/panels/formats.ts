// Figures as the panels write them. Whatever is not a finite number reads as a dash.

type Figure = number | null | undefined;

const dash = "–";

export function isFigure(value: Figure): value is number {
  return Number.isFinite(value);
}

export function formatFixed(value: Figure, decimals = 0): string {
  return isFigure(value) ? value.toFixed(decimals) : dash;
}

/** With a plus sign from 0 up. */
export function formatSigned(value: number, decimals: number): string {
  return (value >= 0 ? "+" : "") + formatFixed(value, decimals);
}

/** "$1.25M", "$15k", "$1.5k", "−$250", "$12.50". */
export function compactMoney(dollars: Figure): string {
  if (!isFigure(dollars)) return dash;
  const prefix = dollars < 0 ? "−$" : "$";
  const amount = Math.abs(dollars);
  if (amount >= 1e6) return `${prefix}${(amount / 1e6).toFixed(2)}M`;
  if (amount >= 1e3) return `${prefix}${(amount / 1e3).toFixed(amount >= 1e4 ? 0 : 1)}k`;
  return prefix + amount.toFixed(amount >= 100 ? 0 : 2);
}

export function formatPercent(fraction: Figure, decimals = 0): string {
  return isFigure(fraction) ? `${(fraction * 100).toFixed(decimals)}%` : dash;
}

export function formatSignedPercent(fraction: Figure, decimals = 1): string {
  return isFigure(fraction) ? (fraction >= 0 ? "+" : "−") + formatPercent(Math.abs(fraction), decimals) : dash;
}

export function hoursAndMinutes(hour: number, minute: number): string {
  return `${String(hour).padStart(2, "0")}:${String(minute).padStart(2, "0")}`;
}

/** The public's opinion of a bill: "for 12", "against 40". */
export function opinionText(opinion: number): string {
  return `${opinion >= 0 ? "for" : "against"} ${formatFixed(Math.abs(opinion) * 100)}`;
}

/** The phrases that apply, with a dot between them. */
export function dotted(...phrases: (string | false | null | undefined)[]): string {
  return phrases.filter(Boolean).join(" · ");
}

/** The lines of an account in the order in which they are listed. */
export function largestFirst(amounts: Readonly<Record<string, number>>): [name: string, dollars: number][] {
  return Object.entries(amounts).sort(([, a], [, b]) => b - a);
}
