// Goats, cougars and bears on the ridge; gators and orchids in the marsh. Each grows toward what its land can carry.

import { clamp, clamp01 } from "../../../core/math";
import { seasons } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { postNews } from "../../politics/news/post-news";
import { huntStore, wardenName } from "../hunting/hunt-rules";
import type { TamarackBuilt } from "./tamarack";
import { cougarCameLately, growToward, lotBuilt, newsEvery, oldMineLot, wildHash } from "./wild-rules";

/** Daily rates of growth, by season. */
// biome-ignore format: table
const growthRates = {
  goats:   [0.03,  0.03,  0,     0],
  bears:   [0.03,  0.008, 0,     0],
  gators:  [0.008, 0.03,  0.008, 0],
  orchids: [0.04,  0.015, 0,     0],
};

/**
 * The order matters: goats lose to the cougars of the day before, then the cougars' room is worked
 * out from the goats just updated. Bears come last and share the same deer figure.
 */
export function ridgeAnimalsDay(ctx: SimContext, { ski, hall, camp }: TamarackBuilt): void {
  const { wild, hunt, wildlife, growth } = ctx.S;
  const { season } = ctx.time();
  const winter = season === seasons.winter;
  const shelter = wild.protect.ridge ? 1.1 : 1;
  const prey = clamp01(wildlife.deer / 0.9);
  const blasting = lotBuilt(ctx.S, oldMineLot) && growth.lots[oldMineLot].use === "silvermine";

  // The effects multiply. A ski area on a protected ridge gives 0.75 * 1.1 = 0.825, before the
  // data hall or blasting take their share.
  const goatRoom = (ski ? 0.75 : 1) * shelter * (hall ? 0.95 : 1) * (blasting ? 0.9 : 1);
  // Protection of the ridge stops the shooting altogether. Without it, 200 visiting hunters cost
  // 0.024 a day, close to the best daily growth rate of 0.03.
  const goatsShot = wild.protect.ridge ? 0 : 0.00012 * hunt.visitors;
  // The winter loss is a share of the herd, while the cougars' toll depends on their own level and
  // not on how many goats are left.
  const goatsLost = (winter ? 0.004 * wild.goats : 0) + 0.002 * wild.cougars + goatsShot;
  wild.goats = clamp(growToward(wild.goats, growthRates.goats[season], goatRoom) - goatsLost, 0.03, 1.4);

  // Even with no deer and no goats 0.3 remains before the ski area and shelter count. Full prey
  // and goats give 0.9, which a ski area cuts to 0.765.
  const cougarRoom = clamp((0.3 + 0.35 * prey + 0.25 * clamp01(wild.goats)) * (ski ? 0.85 : 1) * shelter, 0.1, 1.2);
  wild.cougars = clamp(growToward(wild.cougars, 0.012, cougarRoom), 0.05, 1.2);

  // Missing habitat data counts as full forest. Forest carries most of the weight: with full
  // forest and prey the sum is 0.95, with no forest 0.35.
  const bearFood = 0.25 + 0.6 * clamp01(wildlife.habitat?.forest ?? 1) + 0.1 * prey;
  const bearRoom = clamp(bearFood * (ski ? 0.9 : 1) * shelter * (hunt.grounds ? 1.1 : 1), 0.08, 1.2);
  // Bears are not shot in winter, but ridge protection does not spare them as it does the goats;
  // it only widens their room.
  const bearsLost = winter ? 0 : 0.00008 * hunt.visitors;
  wild.bears = clamp(growToward(wild.bears, growthRates.bears[season], bearRoom) - bearsLost, 0.03, 1.3);

  if (camp) bearVisitsCamp(ctx);
  cougarProwls(ctx);
}

/**
 * Draining the marsh narrows the room for both species and also cuts the birders directly, so
 * visits fall twice over. Protection likewise ends the gator shooting and raises the birders by
 * half.
 */
export function marshDay(ctx: SimContext): void {
  const { wild } = ctx.S;
  const { season } = ctx.time();
  const drained = lotBuilt(ctx.S, "marsh_view");
  const gatorsShot = !wild.protect.marsh && huntStore(ctx.S) ? 0.002 : 0;
  wild.gators = clamp(growToward(wild.gators, growthRates.gators[season], drained ? 0.75 : 1) - gatorsShot, 0.03, 1.3);
  wild.orchids = clamp(growToward(wild.orchids, growthRates.orchids[season], drained ? 0.55 : 1), 0.02, 1.2);
  if (season === seasons.spring && wild.gators > 0.5) {
    newsEvery(ctx, "gators_bask", 28, () => {
      const body =
        "The first warm days bring the marsh gators up onto the mud banks. Birders on the south road counted eleven. Give them room.";
      postNews(ctx, "environment", "Gators are out basking in Southfork Marsh", body);
    });
  }
  // Gators stop adding to the sights at 1 though their level can reach 1.3; orchids count up to
  // their own cap of 1.2.
  const sights = 0.5 * wild.orchids + 0.5 * clamp01(wild.gators);
  const birders = 350 * sights * (wild.protect.marsh ? 1.5 : 1) * (drained ? 0.6 : 1);
  // Relies on spring and summer being the lowest season numbers. In autumn and winter the figure
  // is set to 0, not left at its last value.
  wild.birding = season <= seasons.summer ? Math.round(birders) : 0;
}

function bearVisitsCamp(ctx: SimContext): void {
  const { day, season } = ctx.time();
  const camping = season === seasons.summer || season === seasons.autumn;
  // A bear level of 0.55 or less rules the visit out. Above it, a camping day brings one when the
  // day's draw is under 0.03, and newsEvery spaces out the stories.
  if (!camping || ctx.S.wild.bears <= 0.55 || wildHash(ctx.S, day, "bear", "camp") >= 0.03) return;
  newsEvery(ctx, "bear_camp", 28, () => {
    const body =
      'A big brown bear walked through Tamarack Lake Campground at dawn and helped itself to a cooler. "Hang your food and keep your distance," says the warden. "They mostly want nothing to do with us."';
    postNews(ctx, "environment", "Bear in the campground", body);
  });
}

/** The farm loses no animal: the event, the news and a permit are all that comes of it. */
function cougarProwls(ctx: SimContext): void {
  const { wild, farm } = ctx.S;
  const { day, season } = ctx.time();
  // A raid needs all four at once: enough cougars, autumn or winter, cows to go after, and no
  // recent visit.
  const hungry = wild.cougars > 0.4 && season >= seasons.autumn && farm.cows > 0 && !cougarCameLately(wild, day);
  // The chance grows with the cougars: a level of 0.5 gives 0.6 percent a day. A raid rules out
  // the harmless sighting below on the same day.
  if (hungry && wildHash(ctx.S, day, "cougar", "calf") < 0.012 * wild.cougars) {
    // The day is kept because the problem-cougar permit depends on a raid having happened.
    wild.calfDay = day;
    ctx.emit("wild", { kind: "calf" });
    const body = `Tracks by the pasture fence and a herd too frightened to graze. ${wardenName} can give the farmer a problem-cougar permit: two weeks to take the cat that did it.`;
    postNews(ctx, "environment", "A cougar goes after the farm's herd", body, 2, { about: "player" });
  } else if (wild.cougars > 0.5 && wildHash(ctx.S, day, "cougar", "seen") < 0.02) {
    newsEvery(ctx, "cougar_seen", 20, () => {
      const body =
        "Hikers above Tamarack Lake watched a cougar cross the scree at dusk. The warden says keep dogs leashed and kids close, and don't run.";
      postNews(ctx, "environment", "Cougar seen on the ridge trail", body);
    });
  }
}
