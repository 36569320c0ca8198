// The window and the launcher share their files, but each has a page storage of its own, and a player may put a file
// back by hand. So at start-up the list of farms is brought into line with what is really stored.
import type { FarmList } from "../../api/save";
import { savedAtOf } from "../../core/farm-list";
import { finiteOr } from "../../core/math";
import type { SaveStore } from "./save-store";
import { defaultFarmName, farmSlots, slotKey } from "./slots";

export async function reconcileFarmList(store: SaveStore, farms: FarmList): Promise<void> {
  const reconcile = async (slot: number) => {
    const deletedAt = finiteOr(farms.deleted?.[slot]);
    if (deletedAt > 0) store.forgetInBrowser(slotKey(slot), deletedAt);
    if (farms.meta[slot]) return;
    // A damaged farm is listed too, so that the player can reach its recovery screen, or delete it.
    const stored = (await store.copies(slotKey(slot), undefined, true)).filter(({ raw }) => raw !== null);
    if (stored.length === 0) return;
    farms.meta[slot] = {
      name: defaultFarmName(slot),
      savedAt: Math.max(...stored.map(({ value }) => savedAtOf(value))),
    };
  };
  await Promise.all(farmSlots.map(reconcile));
}
