// What a page of the news is about, for those whose older pages a newer one replaces.

/** The outlook of a morning, or a warning the evening before. */
export const weatherSubject = "weather";

/** An investor's offer for a business of the player's. */
export function saleOfferSubject(firmId: string): string {
  return `offer:${firmId}`;
}

/** The derby of a day, from its invitation to its winner. */
export function derbySubject(day: number): string {
  return `derby:${day}`;
}

/** A year's fall fair, from its announcement to its ribbons. */
export function fairSubject(year: number): string {
  return `fair:${year}`;
}

/** The new building on a lot. */
export function openingSubject(lotId: string): string {
  return `opening:${lotId}`;
}
