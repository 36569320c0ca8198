// What one person was last drawn as. The key is made anew only when something in it has changed.
import type { ModelLook, PersonModel } from "../../api/figures";
import { personModelKey } from "../../models/people/model-key";
import { blankModelLook } from "../../models/people/outfit";

export class Wearer implements PersonModel {
  key = "";
  model: string | null = null;

  private readonly day = blankModelLook();
  private pose: string | null = null;
  private low = false;

  wear(day: ModelLook, pose: string, low: boolean): void {
    if (pose === this.pose && low === this.low && sameOutfit(day, this.day)) return;
    Object.assign(this.day, day);
    this.pose = pose;
    this.low = low;
    this.key = personModelKey(day, pose, low);
  }
}

/** The body under it is the look's, and does not change. */
function sameOutfit(a: ModelLook, b: ModelLook): boolean {
  return a.sleeve === b.sleeve && a.hair === b.hair && a.face === b.face && a.acc === b.acc;
}
