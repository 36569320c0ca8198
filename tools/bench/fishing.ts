// A frame of fishing, drawing included: with the rod away, under a float, and while a lure is worked.

import type { TackleId } from "../../src/core/fish/tackle";
import { bobReturnState } from "../../src/play/fishing/cast";
import { reelIn } from "../../src/play/fishing/line";
import { noInstances, testAngler } from "../../src/play/fishing/test-angler";

import { type Figure, timed } from "./figures";

const frames = 20_000;

export function measure(): Figure[] {
  const { fishing, cast } = testAngler();
  const frameWith = (tackle: TackleId | null) => {
    if (tackle) fishing.restore({ tackle: { worm: frames, [tackle]: frames }, sel: tackle });
    else fishing.stow();
    let milliseconds = 0;
    for (let frame = 0; frame < frames; frame++) {
      if (tackle && fishing.state !== bobReturnState(tackle)) {
        reelIn(fishing);
        cast();
      }
      milliseconds += timed(() => {
        fishing.update(1 / 60);
        fishing.draw(noInstances);
      });
    }
    reelIn(fishing);
    return (milliseconds / frames) * 1000;
  };
  return [
    { name: "a frame while a lure is worked", value: frameWith("spinner"), unit: "µs", budget: 300 },
    { name: "a frame under a float", value: frameWith("worm"), unit: "µs", budget: 300 },
    { name: "a frame with the rod away", value: frameWith(null), unit: "µs", budget: 5 },
  ];
}
