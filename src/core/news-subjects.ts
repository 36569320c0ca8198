// What a page of the news is about, for those whose older pages a newer one replaces.

/** The outlook of a morning, or a warning the evening before. */
export const weatherSubject = "weather";

/** An investor's offer for a business of the player's. */
export function saleOfferSubject(firmId: string): string {
  return `offer:${firmId}`;
}

/** The new building on a lot. */
export function openingSubject(lotId: string): string {
  return `opening:${lotId}`;
}
