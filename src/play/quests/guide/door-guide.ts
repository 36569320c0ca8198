// Mabel at the farmhouse door. What she teaches there is one of two guides, chosen when a farm is begun or loaded: the
// carrot chapter of every new farm, or the wheat chores with which older ones began.

import type { EntitiesApi } from "../../../api/entities";
import type { GameApi } from "../../../api/game";
import type { Citizen } from "../../../api/people";
import type { Stance } from "../../../api/spots";
import type { TalkOpener } from "../../../api/talk";
import type { PersonDrawn } from "../../../api/town";
import type { TalkPartner } from "../../../api/windows";
import { isDuring, meetingHours } from "../../../core/meeting-hours";
import { isPresent } from "../../../sim/common/citizens-state";
import { livingCitizen, livingRegular } from "../evidence";
import { farmSpot } from "../spots";

/**
 * Provides the person at the farmhouse door: when she is there, where she stands, how she is drawn
 * and how she is recognised in conversation. Subclasses supply the current step and whether she
 * has gone, and build their talk with opener. Her name and id are looked up among the citizens at
 * each call, so her death or departure takes effect at once.
 */
export type GuideGame = Pick<
  GameApi,
  "sim" | "world" | "farm" | "hotbar" | "hud" | "audio" | "figures" | "realT" | "civic" | "starter" | "onboarding"
>;

/**
 * The key finds her among the citizens, while civicId marks her figure at the door. Both can name
 * her in a conversation.
 */
const guidePerson = {
  key: "mabel",
  name: "Mabel Quist",
  role: "retired teacher, gardener and your farm mentor",
  civicId: "farm-guide",
} as const;

export abstract class DoorGuide {
  /**
   * The id "done" is what ends the guide: active compares with it, so a subclass must report
   * exactly that.
   */
  abstract readonly cur: { readonly id: string };
  abstract readonly gone: boolean;

  constructor(readonly game: GuideGame) {}

  get active(): boolean {
    return this.cur.id !== "done";
  }

  /**
   * Says nothing about whether she is alive; draw checks that separately through guide.
   */
  here(): boolean {
    return !this.gone && this.active && isDuring(meetingHours.mabel, this.game.sim.time.hour);
  }

  spot(): Stance {
    const { world } = this.game;
    const visitor = farmSpot(world);
    const { yaw } = visitor;
    // Offsets from the visitor's spot, turned by its yaw: 1.4 ahead and 1.2 to one side. At yaw 0
    // this gives x - 1.2 and z + 1.4, which keeps two people at the door from standing in each
    // other.
    const x = visitor.x - 1.2 * Math.cos(yaw) + 1.4 * Math.sin(yaw);
    const z = visitor.z + 1.2 * Math.sin(yaw) + 1.4 * Math.cos(yaw);
    // The height is taken at her own position, as the ground may differ from the visitor's.
    return { x, y: world.surfaceY(x, z) + 1, z, yaw };
  }

  guide(): Citizen | undefined {
    return livingRegular(this.game.sim, guidePerson.key);
  }

  guideName(): string {
    return this.guide()?.name ?? guidePerson.name;
  }

  guideId(): number | null {
    return this.guide()?.id ?? null;
  }

  /**
   * A citizen matches by id. When she is gone guideId is null, which equals no numeric id.
   */
  isGuide({ kind, id }: TalkPartner): boolean {
    return kind === "civic" ? id === guidePerson.civicId : kind === "citizen" && id === this.guideId();
  }

  draw(ents: EntitiesApi, peopleDrawn: PersonDrawn[]): void {
    const guide = this.here() && this.guide();
    if (!guide) return;
    const { figures, sim, realT } = this.game;
    const { x, y, z, yaw } = this.spot();
    const options = { season: sim.time.seasonName.toLowerCase(), outdoors: true, turn: Math.sin(0.4 * realT) * 0.35 };
    figures.drawPerson(ents, figures.citizenLook(guide), "stand", x, y, z, yaw, options);
    peopleDrawn.push({ civic: guidePerson.civicId, x, y, z });
  }

  /**
   * Resolves a conversation partner to a citizen. An owner is found through the owner record's
   * cid, or else by workplace and role; civic figures, the guide at the door included, give
   * undefined.
   */
  regular(who: TalkPartner): Citizen | undefined {
    const { sim } = this.game;
    if (who.kind === "citizen") return sim.citizens.find(({ id }) => id === who.id);
    if (who.kind === "civic") return undefined;
    const cid = sim.ownerOf(who.id)?.cid;
    if (cid !== undefined) return livingCitizen(sim, cid);
    return sim.citizens.find((citizen) => citizen.workId === who.id && citizen.role === "owner" && isPresent(citizen));
  }

  /** `labels` are the player's answers by their ids. */
  protected opener(lines: readonly string[], labels: Record<string, string>): TalkOpener {
    const topics = Object.entries(labels).map(([id, label]) => ({ id, label }));
    // The lines are copied, so later changes to the opener leave the caller's list alone. Topics
    // follow the order of the labels.
    return { name: this.guideName(), role: guidePerson.role, lines: [...lines], topics };
  }
}
