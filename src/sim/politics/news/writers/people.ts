// Stories of those who come to the valley, leave it, or die in it.

import type { Citizen } from "../../../../api/people";
import { ownValue } from "../../../../core/json";
import { counted, familyPlural, lastWord, percent } from "../../../../core/text";
import { cast } from "../../../common/names";
import type { SimState } from "../../../kernel/state";
import type { WeatherState } from "../../../nature/weather/weather-state";
import { openJobs } from "../../../people/citizens/jobs";
import type { Article } from "../article";
import type { PeopleStories } from "../stories";
import { degrees, whole } from "../wording";
import type { Writers } from "./writer";

/**
 * Supplies the parts that differ between deaths, while the death writer keeps the frame of the
 * article. A cause without a counter adds to the total only.
 */
interface CauseOfDeath {
  /** To follow "dies of". */
  told: string;
  /** The town's count of such deaths. */
  counter?: "heatDeaths" | "coldDeaths" | "smogDeaths";
  /** What follows the citizen's name. */
  account(citizen: Citizen, weather: WeatherState): string;
}

/**
 * Kept apart from the table because it serves twice: as the entry for "illness" and as the
 * fallback for a cause that the table does not know.
 */
const longIllness: CauseOfDeath = { told: "a long illness", account: () => "has died after a long illness." };

/**
 * The keys must match the cause strings that come with the event exactly, including the space in
 * "air pollution".
 */
const causesOfDeath: Readonly<Record<string, CauseOfDeath>> = {
  heat: {
    told: "heat stroke",
    counter: "heatDeaths",
    // The citizen's own last reading comes before the weather's figure. With ?? a reading of 0
    // degrees still counts as a reading.
    account: ({ lastTmax }, { yMax }) =>
      `has died of heat stroke in the heatwave. The temperature in town peaked at ${degrees(lastTmax ?? yMax)}.`,
  },
  cold: {
    told: "cold",
    counter: "coldDeaths",
    account: (_citizen, { yMin }) => `has died of cold in the arctic blast. The night's low was ${degrees(yMin)}.`,
  },
  "air pollution": {
    told: "breathing trouble",
    counter: "smogDeaths",
    // Uses only what the citizen last breathed, not the town's average; with no reading, the text
    // says AQI 0.
    account: ({ lastAqi = 0 }) =>
      `has died of breathing trouble on a day of smog. The air near their home averaged AQI ${whole(lastAqi)}. ` +
      `"The certificate will say lungs," said ${cast.scientist.name}. "It ought to say air."`,
  },
  hypoxia: { told: "lack of oxygen", account: () => "has died for lack of oxygen in the valley's thinning air." },
  illness: longIllness,
};

export const peopleWriters: Writers<PeopleStories> = {
  // This writer also keeps the town's death counts, so it must run exactly once for each death,
  // whether or not the article is printed. A second call would count the same person twice.
  death({ S: { stats, weather } }, { c: citizen, cause }) {
    const { told, counter, account } = ownValue(causesOfDeath, cause) ?? longIllness;
    stats.deathsTotal = (stats.deathsTotal ?? 0) + 1;
    // A count that does not exist yet starts from zero: a first death by heat takes heatDeaths
    // from undefined to 1, and raises the total as well.
    if (counter) stats[counter] = (stats[counter] ?? 0) + 1;
    // Only the exact cause "illness" gives the quiet story; every other cause gets severity 3 and
    // is forced.
    const natural = cause === "illness";
    return {
      category: "city",
      severity: natural ? 1 : 3,
      force: !natural,
      headline: `${nameAndAge(citizen)} dies of ${told}`,
      body: [`${citizen.name} ${account(citizen, weather)}`],
    };
  },

  moved_away(ctx, { c: citizen, why, n }) {
    // A lone leaver is told of about one time in three, a family of two or more each time. For a
    // family the test stops at n, so no number is drawn from rngN; swapping the two halves would
    // shift later draws.
    if (n < 2 && !ctx.rngN.chance(0.35)) return null;
    const { headline, body } = departure(ctx.S, citizen, why, n);
    return {
      category: "city",
      severity: 1,
      key: "moved",
      cooldown: 2,
      headline,
      body: [...body, `The town's population is now ${ctx.population()}.`],
    };
  },

  moved_in(ctx, { c: { name }, n }) {
    // Arrivals have a 40% chance whatever the size of the household, so a number is drawn on each
    // call.
    if (!ctx.rngN.chance(0.4)) return null;
    const jobs = openJobs(ctx.S);
    // With no jobs open the clause is empty, and the sentence closes right after the town's name.
    const drawnBy = jobs > 0 ? `, drawn by a town with ${counted(jobs, "job")} to fill` : "";
    return {
      category: "city",
      severity: 0,
      key: "movein",
      cooldown: 4,
      headline: n > 1 ? `Say hello to the ${familyPlural(lastWord(name))}` : `New in town: ${name}`,
      body: [
        `${n > 1 ? `${name}'s family of ${n}` : name} has moved to Dazediraz${drawnBy}.`,
        `That makes ${ctx.population()} of us.`,
      ],
    };
  },
};

/**
 * Turns the reason code into a headline and the opening of the body; moved_away adds the
 * population line after it.
 */
function departure(state: SimState, citizen: Citizen, why: string, people: number): Pick<Article, "headline" | "body"> {
  const { name, unemployedDays } = citizen;
  // The reason follows "Name, age," and gets its full stop here, so it must start with a verb and
  // end bare. For a lone leaver the second entry is false, not a sentence, which the type of body
  // allows.
  const leaving = (headline: string, reason: string) => ({
    headline,
    body: [`${nameAndAge(citizen)} ${reason}.`, people > 1 && "The family is going too."],
  });
  switch (why) {
    case "air":
      return leaving(
        `${name} leaves town for cleaner air`,
        `is leaving Dazediraz because of its air, which averaged AQI ${whole(state.stats.townAQI7)} this past week`,
      );
    case "heat":
      return leaving(
        `${name} has had enough of the heat`,
        "is moving away rather than sit through another summer here",
      );
    case "health":
      return leaving(`${name} moves away for the sake of health`, "is leaving the valley to live nearer good care");
    // The food index has 1 as normal, so subtracting 1 leaves the rise: 1.2 is told as 20% above
    // normal.
    case "cost":
      return leaving(
        `${name} is priced out of Dazediraz`,
        `can no longer afford the town, with food ${percent(state.market.foodIndex - 1)} above normal and rents rising`,
      );
    case "money":
      return leaving(`${name} leaves with empty pockets`, "is leaving Dazediraz without a penny");
    // Does not use the helper, because it counts the family members who go along, leaving out the
    // citizen: a household of 4 gives 3. Fewer than 7 days without work reads as a search for
    // better work; from 7 on, the days are told.
    case "work":
      return {
        headline: `${name} leaves to look for work`,
        body: [
          unemployedDays < 7
            ? `${nameAndAge(citizen)} is going to look for better work elsewhere.`
            : `${nameAndAge(citizen)} is going to look for work elsewhere after ${counted(unemployedDays, "day")} without a job.`,
          people > 1 && `${counted(people - 1, "family member is", "family members are")} going too.`,
        ],
      };
    // An unknown reason still gives a story, but one without the age or the family.
    default:
      return { headline: `${name} moves away`, body: [`${name} has packed up and left Dazediraz.`] };
  }
}

/**
 * Ends in a comma on purpose, so that the caller can go straight on with a verb. An age of 70.9
 * reads as 70.
 */
function nameAndAge({ name, age }: Citizen): string {
  return `${name}, ${Math.floor(age)},`;
}
