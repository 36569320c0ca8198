/*
 * Follows a business after its regular has gone or has been bought out. The tests change the town
 * through the same calls as the game, then ask who is named as owner and whether a real citizen,
 * shown by a `cid`, stands behind the name. `replaceLostChiefs` does nothing by itself when
 * somebody leaves, so it has to be called afterwards.
 */
import { expect, it } from "vitest";
import { chiefOf, forecasterName } from "../../common/voices";
import { closeFirm, reopenFirm } from "../../economy/firms/closures";
import { takeOverFirm } from "../../economy/ownership/title";
import { applyRenames } from "../../politics/news/post-news";
import { talkingTown } from "../../talk/test-talk";
import { vacateJob } from "../citizens/jobs";
import { naturalDeath } from "../demography/life-events";
import { replaceLostChiefs } from "./succession";

it.each([
  ["dies", naturalDeath],
  ["retires", vacateJob],
])("somebody else runs the market, and is quoted, once Rosa %s", (_, leave) => {
  const { sim, ctx, state, regular } = talkingTown();
  // While Rosa still holds the job this call must change nothing, which the next line checks.
  replaceLostChiefs(ctx);
  expect(sim.ownerOf("supermarket")?.name).toBe("Rosa Delgado");
  leave(ctx, regular("rosa"));
  replaceLostChiefs(ctx);
  const owner = sim.ownerOf("supermarket");
  // The successor is only a name with no citizen behind it, hence the undefined `cid`.
  expect([owner?.name, owner?.cid]).toEqual([chiefOf(state, "supermarket"), undefined]);
  expect(owner?.name).not.toBe("Rosa Delgado");
});

it("leaves the regular at the till of a business that the player buys only if she stays on to manage it", () => {
  for (const regard of [0.2, 0.6]) {
    const { sim, ctx, state, regular } = talkingTown();
    const rosa = regular("rosa");
    const { supermarket } = state.firms;
    supermarket.ownerRel = regard;
    const stays = takeOverFirm(ctx, supermarket, "owner", 1000);
    const cid = stays ? rosa.id : undefined;
    // A regard of 0.2 gives false and no `cid`; 0.6 gives true and Rosa's own id in both lookups.
    expect([stays, sim.ownerOf("supermarket")?.cid, sim.talkOwner("supermarket")?.cid]).toEqual([
      regard > 0.5,
      cid,
      cid,
    ]);
    expect(rosa.role).toBe(stays ? "owner" : "former owner");
  }
});

it("keeps calling June by her name when others take over her diner, and lets the dead forecast nothing", () => {
  const { ctx, state, regular } = talkingTown();
  closeFirm(ctx, state.firms.diner);
  reopenFirm(ctx, state.firms.diner);
  // The reopened diner may have a new chief, but that must not rewrite June's name in text.
  expect(applyRenames(state, "June Pak and the farmer")).toBe("June Pak and the farmer");
  naturalDeath(ctx, regular("sunny"));
  expect(forecasterName(state)).not.toBe("Sunny Ortega");
});
