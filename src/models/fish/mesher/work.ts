/** Counts a build's work, in units of about one sample of the field, and says when a step has done enough. */
export class WorkCounter {
  private units = 0;

  constructor(private readonly chunk: number) {}

  /** True when the step should end; the count then starts anew. */
  spend(units: number): boolean {
    this.units += units;
    if (this.units <= this.chunk) return false;
    this.units = 0;
    return true;
  }
}
