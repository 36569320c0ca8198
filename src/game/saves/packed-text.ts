// A browser counts two bytes for each character of page storage and gives a page room for about five million: less than
// a farm takes after some weeks. Nearly all of its text is ASCII, and two such characters fit into one.

import { type LongText, slicesOf } from "../../core/long-text";
import { charactersPerTurn } from "./turns";

/** Stands before the four hexadecimal digits of any other character, itself included. */
const mark = "\x7f";
const marked = /\x7f(....)/g;
const toMark = /[\x7f-\uffff]/g;
/** Makes a length even. JSON holds none. */
const filler = "\0";

/** For JSON, or a slice of it: packed slices may be joined. */
export function packText(json: string): string {
  const text = json.replace(toMark, (character) => mark + character.charCodeAt(0).toString(16).padStart(4, "0"));
  const bytes = new TextEncoder().encode(text.length % 2 === 0 ? text : text + filler);
  return new TextDecoder("utf-16le").decode(bytes);
}

/** In slices, megabytes take a quarter of the time, and the work can pause after each. */
export function* packSlices(json: LongText): Generator<string, void> {
  for (const slice of slicesOf(json, charactersPerTurn)) yield packText(slice);
}

export function isPacked(stored: string): boolean {
  return stored.charCodeAt(0) > 0xff;
}

/** The same JSON, whether it was packed or not. */
export function unpackText(stored: string): string {
  if (!isPacked(stored)) return stored;
  const bytes = new Uint8Array(2 * stored.length);
  for (let index = 0; index < stored.length; index++) {
    const pair = stored.charCodeAt(index);
    bytes[2 * index] = pair & 0xff;
    bytes[2 * index + 1] = pair >> 8;
  }
  const text = new TextDecoder().decode(bytes).replaceAll(filler, "");
  return text.replace(marked, (_, digits) => String.fromCharCode(Number.parseInt(digits, 16)));
}
