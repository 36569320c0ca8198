// Which of the two guides a saved farm goes on with: the one that it began with.

import type { FirstDayApi } from "../../../api/quests";
import type { SavedSection } from "../../../api/save";
import { fieldsOf } from "../../../core/json";
import type { GuideGame } from "./door-guide";
import { FirstCropGuide } from "./first-crop-guide";
import { FirstDayGuide } from "./first-day-guide";

export function savedGuide(game: GuideGame, section: SavedSection): FirstDayApi {
  const guide = fieldsOf(section).version === 2 ? new FirstCropGuide(game) : new FirstDayGuide(game);
  guide.restore(section);
  return guide;
}
