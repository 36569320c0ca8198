// The seed of the farm that was played last. Its valley can so be shaped while the page still looks for its save.
import type { TextStorage } from "./page-storage";

const lastSeedKey = "quenmarl-seed";

export function noteLastSeed(storage: Pick<TextStorage, "setItem">, seed: number): void {
  try {
    storage.setItem(lastSeedKey, String(seed));
  } catch {
    // The next start only takes longer.
  }
}

export function readLastSeed(storage: Pick<TextStorage, "getItem">): number | null {
  try {
    const text = storage.getItem(lastSeedKey);
    return text !== null && Number.isSafeInteger(Number(text)) ? Number(text) : null;
  } catch {
    return null;
  }
}
