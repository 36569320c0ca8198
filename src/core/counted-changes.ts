// Collections that count their changes, so that what was made from one can be kept until it changes again.

export class ChangingMap<Key, Value> extends Map<Key, Value> {
  /** Moves with every call of `set`, also one that changes nothing. */
  changes = 0;

  override set(key: Key, value: Value): this {
    this.changes++;
    return super.set(key, value);
  }

  override delete(key: Key): boolean {
    const deleted = super.delete(key);
    if (deleted) this.changes++;
    return deleted;
  }

  override clear(): void {
    this.changes++;
    super.clear();
  }
}

export class ChangingSet<Value> extends Set<Value> {
  /** Moves with every call of `add`, also one that changes nothing. */
  changes = 0;

  override add(value: Value): this {
    this.changes++;
    return super.add(value);
  }

  override delete(value: Value): boolean {
    const deleted = super.delete(value);
    if (deleted) this.changes++;
    return deleted;
  }

  override clear(): void {
    this.changes++;
    super.clear();
  }
}
