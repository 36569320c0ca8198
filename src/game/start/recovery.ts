// What the player can do about a farm or a farm list that cannot be opened. No choice deletes or overwrites a copy:
// the one that is opened is protected first, and only a later save writes it back.
import type { FarmList, SaveRecord } from "../../api/save";
import { farmListKey, savedAtOf } from "../../core/farm-list";
import { errorText } from "../../core/text";
import { fullDiskText } from "../saves/database-fetcher";
import { isRefusedLink, type SaveCopy, type SaveStore, unprotectedText } from "../saves/save-store";
import {
  defaultFarmName,
  farmSlots,
  newerVersionText,
  slotKey,
  validateFarmList,
  validateSaveRecord,
} from "../saves/slots";
import { RecoveryScreen } from "../screens/recovery-screen";

const linkText =
  "The save folder, or a file in it, is a link to another place, and the game follows none. Put the folder itself there, then retry.";

/** Of farms that are not damaged. They need the newer game, or a disk with room. */
const knownCauses = [newerVersionText, fullDiskText, unprotectedText];

/** The farm to go on with; without a record, a new one in that slot. */
export interface ChosenFarm {
  slot: number;
  value: SaveRecord | null;
}

export async function recoverFarmList(store: SaveStore, error: unknown): Promise<FarmList> {
  const copies = await store.copies(farmListKey, validateFarmList, true);
  const screen = new RecoveryScreen<FarmList>("farm list", error);
  screen.status = causeOf(error, copies);
  offerCopies(screen, store, copies, validateFarmList);
  screen.addAction("Rebuild the farm list", async () => {
    await store.preserve(farmListKey);
    screen.finish(await rebuildFarmList(store));
  });
  return screen.result;
}

/** `failingRecord` is one that could be read but made no world; copies equal to it are not offered. */
export async function recoverSave(
  store: SaveStore,
  farms: FarmList,
  slot: number,
  error: unknown,
  failingRecord: SaveRecord | null = null,
): Promise<ChosenFarm> {
  const copies = await store.copies(slotKey(slot), validateSaveRecord, true);
  const screen = new RecoveryScreen<ChosenFarm>("farm", error);
  screen.status = causeOf(error, copies);
  offerCopies(screen, store, copies, (value) => ({ slot, value: validateSaveRecord(value) }), failingRecord);

  const offered = new Set<number>();
  screen.addAction("Choose another farm", async () => {
    screen.status = "";
    for (const other of farmSlots) {
      if (other !== slot && !offered.has(other) && (await offerSlot(screen, store, farms, other))) offered.add(other);
    }
    if (offered.size > 0) return;
    screen.status = "No other usable or empty farm slots were found. Download the original save or retry.";
  });
  return screen.result;
}

/** What the player can do something about; empty when it is not known. */
function causeOf(failure: unknown, copies: SaveCopy[]): string {
  if (copies.some(({ error }) => isRefusedLink(error ?? ""))) return linkText;
  const reasons = [errorText(failure), ...copies.filter(({ backup }) => !backup).map(({ error }) => error)];
  return knownCauses.find((cause) => reasons.includes(cause)) ?? "";
}

/** The actions that both screens begin with: retry, each usable copy, and the originals as downloads. */
function offerCopies<Result>(
  screen: RecoveryScreen<Result>,
  store: SaveStore,
  copies: SaveCopy[],
  open: (value: object) => Result,
  failing: object | null = null,
): void {
  screen.addAction("Retry loading", () => location.reload(), "btn pri").focus();

  const failingText = JSON.stringify(failing);
  const offered = new Set<string | null>();
  for (const { key, raw, value, error, backup } of copies) {
    if (!value || error !== null || offered.has(raw) || JSON.stringify(value) === failingText) continue;
    offered.add(raw);
    const when = savedAtOf(value) ? ` · ${new Date(savedAtOf(value)).toLocaleString()}` : "";
    screen.addAction(`${backup ? "Open previous save" : "Open another saved copy"}${when}`, async () => {
      await store.preserve(key);
      screen.finish(open(value));
    });
  }

  for (const { key, raw, source, backup } of copies) {
    if (backup || raw === null) continue;
    const label = `Download original ${source === "file" ? "save file" : "browser save"}`;
    screen.addAction(label, () => download(`${key}-${source}-original.json`, raw));
  }
}

/** Offers a slot whose every copy reads cleanly; false when it has one that does not. */
async function offerSlot(
  screen: RecoveryScreen<ChosenFarm>,
  store: SaveStore,
  farms: FarmList,
  slot: number,
): Promise<boolean> {
  const copies = await store.copies(slotKey(slot), validateSaveRecord, true);
  if (copies.some((copy) => copy.error !== null)) return false;

  const best = copies
    .filter((copy) => copy.value)
    .sort((a, b) => Number(a.backup) - Number(b.backup) || savedAtOf(b.value) - savedAtOf(a.value))
    .at(0);
  const name = farms.meta[slot]?.name || defaultFarmName(slot);
  const opening = best?.backup ? `Recover previous save: ${name}` : `Open ${name}`;
  screen.addAction(best ? opening : `Start a new farm in empty slot ${slot}`, async () => {
    if (best?.backup) await store.preserve(best.key);
    if (!best) farms.meta[slot] = { name };
    screen.finish({ slot, value: best?.value ? validateSaveRecord(best.value) : null });
  });
  return true;
}

/** Lists damaged farms too, so that the player can still reach their own recovery screens. */
async function rebuildFarmList(store: SaveStore): Promise<FarmList> {
  const list: FarmList = { last: 1, meta: {} };
  for (const slot of farmSlots) {
    const copies = await store.copies(slotKey(slot), validateSaveRecord, true);
    if (copies.every((copy) => copy.raw === null && copy.error === null)) continue;
    list.meta[slot] = { name: defaultFarmName(slot), savedAt: savedAtOf(copies.find((copy) => copy.value)?.value) };
  }
  return list;
}

function download(fileName: string, text: string): void {
  const link = document.createElement("a");
  link.href = URL.createObjectURL(new Blob([text], { type: "application/json" }));
  link.download = fileName;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 1000);
}
