// The JSON of a long list of number rows that changes little from one save to the next. The rows are compared with
// those of the last time, which is quick, and only the stretches that differ are written anew, which is slow.

/** Takes one row; a row of two leaves the rest out. */
export type PutRow = (a: number, b: number, c?: number, d?: number, e?: number) => void;

const rowsPerStretch = 2048;
const itemsPerStep = 16384;

/** Reads a long list in steps of about half a millisecond. */
export function* readInSteps<Item>(items: Iterable<Item>, read: (item: Item) => void): Generator<void, void> {
  let left = itemsPerStep;
  for (const item of items) {
    read(item);
    if (--left > 0) continue;
    left = itemsPerStep;
    yield;
  }
}

interface Stretch {
  values: Float64Array;
  rows: number;
  /** Null while it must be written anew. */
  text: string | null;
}

export class RowsText {
  private readonly stretches: Stretch[] = [];
  private rows = 0;
  private version = Number.NaN;
  private readings = 0;

  /** `rowText` writes one row, with its brackets if it has any. */
  constructor(
    private readonly width: 2 | 5,
    private readonly rowText: (row: Float64Array) => string,
  ) {}

  /**
   * Brings the text up to date with the rows that `fill` puts, in short steps: it reads them, unless it knows this
   * `version` of them, and then writes. Left half-way or overtaken by another call, it does no harm. The rows may
   * change while it reads, if their version does too.
   */
  *follow(version: number, fill: (put: PutRow) => Iterable<void>): Generator<void, void> {
    const { stretches } = this;
    if (version !== this.version) {
      const reading = ++this.readings;
      this.version = Number.NaN;
      this.rows = 0;
      for (const _step of fill(this.put)) {
        yield;
        if (reading !== this.readings) return;
      }
      this.version = version;
      stretches.length = Math.ceil(this.rows / rowsPerStretch);
      stretches.forEach((stretch, index) => {
        const rows = Math.min(rowsPerStretch, this.rows - index * rowsPerStretch);
        if (rows !== stretch.rows) stretch.text = null;
        stretch.rows = rows;
      });
    }
    for (const stretch of stretches) {
      if (stretch.text !== null) continue;
      stretch.text = this.write(stretch);
      yield;
    }
  }

  /** The JSON in pieces, once `follow` has come to its end. */
  get pieces(): string[] {
    return ["[", ...this.stretches.flatMap(({ text }, index) => [index === 0 ? "" : ",", text ?? ""]), "]"];
  }

  private readonly put: PutRow = (a, b, c = 0, d = 0, e = 0) => {
    const { stretches, width } = this;
    const index = Math.floor(this.rows / rowsPerStretch);
    stretches[index] ??= { values: new Float64Array(rowsPerStretch * width), rows: 0, text: null };
    const stretch = stretches[index];
    const { values } = stretch;
    const at = (this.rows++ % rowsPerStretch) * width;
    if (values[at] !== a || values[at + 1] !== b) stretch.text = null;
    values[at] = a;
    values[at + 1] = b;
    if (width === 2) return;
    if (values[at + 2] !== c || values[at + 3] !== d || values[at + 4] !== e) stretch.text = null;
    values[at + 2] = c;
    values[at + 3] = d;
    values[at + 4] = e;
  };

  private write({ values, rows }: Stretch): string {
    const { width } = this;
    return Array.from({ length: rows }, (_, row) =>
      this.rowText(values.subarray(row * width, (row + 1) * width)),
    ).join();
  }
}
