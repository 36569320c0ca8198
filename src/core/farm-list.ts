// The list of farms, as far as the local launcher reads it too: it tells when any farm was last saved or deleted.
// So whoever knows a later list than a page does knows that the page's farm is an old one.
import { fieldsOf } from "./json";
import { finiteOr } from "./math";

export const farmListKey = "quenmarl-v013-farms";

/** With each change that a page asks for, `KnownSaves` as "until own own". */
export const knownSavesHeader = "quenmarl-known-saves";

/** What a page knows of: all saves up to a time, and its own later ones, any of which may be stored by now. */
export interface KnownSaves {
  until: number;
  own: readonly number[];
}

/** Whether a save was made elsewhere, after all that a page knows of. */
export function isUnknownSave(savedAt: number, { until, own }: KnownSaves): boolean {
  return savedAt > until && !own.includes(savedAt);
}

/** When a parsed record says that it was saved; 0 when it does not say. */
export function savedAtOf(record: unknown): number {
  return finiteOr(fieldsOf(record).savedAt);
}

/** The latest time that the parsed list tells of; 0 when there is none. */
export function lastStamp(list: unknown): number {
  const { meta, deleted } = fieldsOf(list);
  const saved = Object.values(fieldsOf(meta)).map(savedAtOf);
  return Math.max(0, ...saved, ...Object.values(fieldsOf(deleted)).map((at) => finiteOr(at)));
}
