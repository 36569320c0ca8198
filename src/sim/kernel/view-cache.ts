// The one cache for the views that the page reads in every frame. A view is built on its first read, and kept until
// the town may have changed: by a tick, by an operation, or by the game's own bookings on the player's record.

import type { SimPlayer } from "../../api/sim";

export class ViewCache {
  private changes = 0;
  private money = 0;
  private debt = 0;
  private reputation = 0;

  /** The clock finishes a paused tick here, so that no call of the game comes between its halves. */
  beforeOperation = (): void => {};

  constructor(private readonly player: Readonly<SimPlayer>) {}

  /** Moves with every change of the town, except its clock's. */
  get revision(): number {
    this.noticeBookings();
    return this.changes;
  }

  /** Every view is built anew on its next read. */
  renew(): void {
    this.changes++;
  }

  /** A reader of a view. Two reads with no change between them give the same record. */
  keep<View>(build: () => View): () => View {
    let kept: { view: View; revision: number } | null = null;
    return () => {
      if (kept?.revision !== this.revision) kept = { view: build(), revision: this.revision };
      return kept.view;
    };
  }

  /** Wraps a call of the game that may change the town. */
  operation<Args extends unknown[], Result>(run: (...args: Args) => Result): (...args: Args) => Result {
    return (...args) => {
      this.beforeOperation();
      try {
        return run(...args);
      } finally {
        this.renew();
      }
    };
  }

  private noticeBookings(): void {
    const { money, debt, reputation } = this.player;
    if (money === this.money && debt === this.debt && reputation === this.reputation) return;
    this.money = money;
    this.debt = debt;
    this.reputation = reputation;
    this.renew();
  }
}
