// How the rest of the town reads the owner's dials. A firm that the player does not own reads as neutral.

import type { FirmOwnership, OwnerDials, PriceLevel, SpecialSetting, WageLevel } from "../../api/ownership";

/** The dials that count: those of a business that is the player's now. */
export function ownerDials(firm: FirmOwnership | undefined): OwnerDials | undefined {
  return firm?.playerOwned ? firm.dials : undefined;
}

export function specialSetting(firm: FirmOwnership | undefined): SpecialSetting | null {
  return ownerDials(firm)?.special ?? null;
}

export function priceDial(firm: FirmOwnership): PriceLevel {
  const dials = ownerDials(firm);
  if (dials) return dials.strategy === "undercut" ? "war" : dials.price;
  return firm.aiPrice ?? firm.aiDials?.price ?? "fair";
}

export function wageDial(firm: FirmOwnership): WageLevel {
  return ownerDials(firm)?.wage ?? firm.aiDials?.wage ?? "fair";
}

/** It takes the most skilled of the jobless first, rather than those who have waited longest. */
export function hiresSkilled(firm: FirmOwnership): boolean {
  return ownerDials(firm)?.hire === "skilled";
}

/** It tries its rivals' workers before the jobless. */
export function hiresFromRivals(firm: FirmOwnership): boolean {
  const dials = ownerDials(firm);
  return dials?.hire === "rivals" || dials?.strategy === "undercut";
}

/** What the clean-up dial leaves of an industrial firm's emissions. The owner's day writes it on the firm as `cleanF`. */
export const cleanUpFactors = { filters: 0.55, full: 0.3 };
