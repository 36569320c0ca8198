// Tells the player what the town reports of stories, rounds and turtles.

import type { GameApi } from "../../../api/game";
import type { QuestEvent } from "../../../api/talk";
import { weatherSubject } from "../../../core/news-subjects";
import type { RegularKey } from "../../../core/people/regulars";
import { firstWord, listed } from "../../../core/text";
import { livingRegular } from "../evidence";
import { withKeys } from "../words";
import { roundsTitles } from "./under-way";

const men: readonly RegularKey[] = ["eli", "theo", "sunny", "walter", "frank", "omar", "hank"];
const warnings = {
  cold: "an arctic blast drops in behind this. Get the firewood in, and think about the old folks.",
  heat: "a heat dome parks over us next. Water early, and think about the old folks.",
  storm: "a real storm is lining up. Tie things down.",
};

export function tellQuestEvent({ sim, hud, audio }: Pick<GameApi, "sim" | "hud" | "audio">, event: QuestEvent): void {
  const notice = (category: string, headline: string, body: string, severity = 1, town = false) =>
    // A warning lasts until the next morning's weather.
    hud.toast({
      category,
      headline,
      body,
      severity,
      town,
      subject: event.kind === "warn" ? weatherSubject : event.kind,
    });
  switch (event.kind) {
    case "story":
      hud.message(`New in your journal (J): ${event.title}.`, 4);
      break;
    case "ready": {
      const [{ key, name }] = event.list;
      hud.message(`That's the one ${firstWord(name)} wanted. Go and tell ${men.includes(key) ? "him" : "her"}.`, 5);
      audio.play("ribbon");
      break;
    }
    case "story_done":
      audio.play("trophy");
      break;
    case "rounds": {
      const names = listed(event.names.slice(0, 5)) || "the old folks";
      const care = event.ex === "cold" ? "A hot meal and some firewood" : "Something to eat and a friendly face";
      const plea = `${event.from}: "Could you look in on ${names}? They're alone and they're old. ${care} could save a life."`;
      const headline = `${roundsTitles[event.ex]}: the old folks need looking in on`;
      notice("city", headline, plea + withKeys(" (Their homes are in your journal, {J}.)"), 2);
      audio.play("news");
      break;
    }
    case "warn":
      notice("weather", "Sunny Ortega calls ahead", `"Heads up, farmer: ${warnings[event.what]}"`);
      break;
    case "nesting":
      notice(
        "environment",
        "Sea turtles are nesting on Cedar Hollow Beach",
        "The park volunteers have staked out the nests. Egg poachers dig at night, so anyone down on the beach after dark can help: walk the sand and send them home. Hatch night is the last night of summer.",
        1,
        true,
      );
      break;
    case "poacher":
      notice(
        "environment",
        "Talk at the bait shop",
        `${livingRegular(sim, "eli")?.name ?? "Someone at the bait shop"}: "Heard someone's going after the turtle eggs on Cedar Hollow Beach tonight. After dark, with a bucket."`,
      );
  }
}
