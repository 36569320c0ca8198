// A text of megabytes, such as a save. Making one string of it costs a copy of it all, at two bytes a character as soon
// as a single character needs that, which takes longer than a frame. So it may stay in pieces until it has left the page.

/** No piece ends in the middle of a character. */
export type LongText = string | readonly string[];

export function isLongText(value: unknown): value is LongText {
  return typeof value === "string" || (Array.isArray(value) && value.every((piece) => typeof piece === "string"));
}

export function wholeText(text: LongText): string {
  return piecesOf(text).join("");
}

export function textLength(text: LongText): number {
  return piecesOf(text).reduce((length, piece) => length + piece.length, 0);
}

/** The text in slices of this length. A character of two units stays in one slice, which is then one longer. */
export function* slicesOf(text: LongText, length: number): Generator<string> {
  let slice = "";
  for (const piece of piecesOf(text)) {
    for (let start = 0; start < piece.length; ) {
      let end = start + length - slice.length;
      if ((piece.codePointAt(end - 1) ?? 0) > 0xffff) end++;
      slice += piece.slice(start, end);
      start = end;
      if (slice.length < length) continue;
      yield slice;
      slice = "";
    }
  }
  if (slice) yield slice;
}

function piecesOf(text: LongText): readonly string[] {
  return typeof text === "string" ? [text] : text;
}
