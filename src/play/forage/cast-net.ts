// The cast net: minnows from fresh water, and bunker from the sea, most of all where gulls dive.

import type { Cell } from "../../api/farm";
import { happens, randomIn, randomWhole } from "../../core/chance";
import { isFreshWater } from "../../core/fish/waters";
import { twoPi } from "../../core/math";
import { particleKinds } from "../../engine/particles/kinds";
import { baitCount, type Forager, plentyOf } from "./forager";
import { gullsOver, waterAt } from "./surroundings";

const secondsToGather = 20;
const ring = { drops: 18, radius: 1.4, colour: [0.5, 0.7, 0.95, 0.8] };
const emptyNet = "Cast net: empty this time.";

export function throwNet(forager: Forager, target: Cell): void {
  // Neither refusal touches `netReady`, so a throw that is turned down costs no waiting time.
  if (forager.game.fishing.active) forager.say("Put the rod away first (R), then throw the net.");
  else if (forager.t < forager.netReady) forager.say("You're still gathering the net back up.");
  else {
    // Set before the haul is known, so an empty net takes as long to gather as a full one.
    forager.netReady = forager.t + secondsToGather;
    splashRing(forager, target);
    // Water that is not fresh is treated as sea.
    const haul = isFreshWater(waterAt(forager, target).type) ? netMinnows(forager) : netBunker(forager, target);
    const weed = happens(0.1) && forager.giveItem("weed_clump", 1) > 0;
    forager.say(weed ? `${haul} And a clump of weed.` : haul, 3.5, "splash");
  }
}

function splashRing({ game }: Forager, target: Cell): void {
  for (let drop = 0; drop < ring.drops; drop++) {
    // With 18 drops they rise 20 degrees apart. The added 0.5 puts the ring around the middle of
    // the cell instead of its corner.
    const angle = (twoPi * drop) / ring.drops;
    const x = target.x + 0.5 + ring.radius * Math.cos(angle);
    const z = target.z + 0.5 + ring.radius * Math.sin(angle);
    const rise = randomIn(1.2, 2.2);
    game.particles.spawn(particleKinds.mote, x, target.y + 1.1, z, 0, rise, 0, 0.6, 0.08, 0.05, ring.colour);
  }
}

function netMinnows(forager: Forager): string {
  const minnows = happens(forager.inWinter ? 0.35 : 0.75) ? forager.give("minnow", randomWhole(3, 8)) : 0;
  if (minnows > 0) return `Cast net: ${baitCount("minnow", minnows)}.`;
  // No minnows can mean bad luck or no room, and a full supply is named first, even if the draw
  // had failed anyway.
  return forager.full("minnow") ? plentyOf("minnow") : emptyNet;
}

function netBunker(forager: Forager, target: Cell): string {
  const { inWinter } = forager;
  const diving = gullsOver(forager, target) >= 2;
  // Winter overrules the gulls here, with a chance of 0.1, but a lucky throw under them still
  // brings the larger haul.
  const lucky = happens(inWinter ? 0.1 : diving ? 0.9 : 0.4);
  const bunker = lucky ? forager.give("bunker", diving ? randomWhole(3, 6) : randomWhole(1, 2)) : 0;
  if (bunker > 0) return `Cast net: ${baitCount("bunker", bunker)}${diving ? ", right under the diving gulls" : ""}.`;
  if (forager.full("bunker")) return plentyOf("bunker");
  // The hint about gulls would be no use in winter, or when they are diving already.
  return inWinter || diving ? emptyNet : `${emptyNet} Watch for gulls diving.`;
}
