// What the player is told when something happens in the family.

import type { FamilyEvent } from "../../api/family";
import { firstWord } from "../../core/text";

export function familyNotice(event: FamilyEvent): { headline: string; body: string; severity: number } {
  const name = firstWord(event.name);
  switch (event.kind) {
    case "engaged": {
      const body = `The wedding is on day ${event.day}, at three in the afternoon, in your front yard. Be at the arch.`;
      return { headline: `You and ${name} are engaged`, body, severity: 1 };
    }
    case "married": {
      const body = "The whole crowd cheered, and a cow mooed at exactly the wrong moment.";
      return { headline: `You married ${name}`, body, severity: 1 };
    }
    case "jilted": {
      const body = "You never came. It will take a while to make this right.";
      return { headline: `${name} waited at the arch`, body, severity: 2 };
    }
    case "left": {
      const body = `${event.name} left ${event.why}. There will always be a bed at the farmhouse.`;
      return { headline: `${name} has moved away from the valley`, body, severity: 1 };
    }
    case "died": {
      const { funeral } = event;
      const service = funeral
        ? `The funeral is on day ${funeral.day}, at eleven in the morning, at ${funeral.place}.`
        : "The funeral is held in the neighbouring town.";
      return {
        headline: `${name} has died`,
        body: `${event.name} will be missed at the farmhouse. ${service}`,
        severity: 2,
      };
    }
    case "expecting":
      return {
        headline: "A baby on the way",
        body: `${name} is expecting. The baby is due in about ten days.`,
        severity: 0,
      };
    case "born": {
      const body = `${name} was born at the farmhouse this morning, and is asleep in the cradle by your bed.`;
      return { headline: `A baby ${event.fem ? "girl" : "boy"}!`, body, severity: 1 };
    }
  }
}
