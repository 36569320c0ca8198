// The windows in which the player trades, talks, crafts and looks things up. Each opens as the HUD's one modal window.
import type { CountedVote } from "./civic";
import type { JournalTab } from "./fishing";
import type { ModalWindow } from "./hud";
import type { CookingPanel, CookingView, OpenStore, StoveStation } from "./kitchen";

export type StandKind = "farm" | "market";

export type TalkPartner =
  { kind: "citizen"; id: number; inHome?: boolean } | { kind: "owner"; id: string } | { kind: "civic"; id: string };

export interface CraftOptions {
  station?: "bench" | "furnace";
  tab?: "chest";
  chest?: OpenStore;
}

export type BizTab = "yours" | "sale" | "loans";

/** Without either, the window opens as it was left. `sel` is the id of one of the player's businesses. */
export interface BizOptions {
  tab?: BizTab;
  sel?: string;
}

export interface Newborn {
  cid: number;
  /** First name and surname. */
  name: string;
  fem: boolean;
}

/** A vote as the clerk reads it out. `mine` marks the player's own measure. */
export interface RollCallVote extends Omit<CountedVote, "status"> {
  status: CountedVote["status"] | "awaiting";
  mine: boolean;
}

export interface WindowsApi {
  /** `onNamed` runs when the player has chosen a name. */
  openBabyNaming(baby: Newborn, onNamed: () => void): void;
  openMarket(view: string, stand: StandKind): void;
  openYard(yardId: string): void;
  openTalk(who: TalkPartner): void;
  openCraftWindow(options: CraftOptions): HTMLElement | null;
  openStoveWindow(station: StoveStation): void;
  /** The strip of the cooking game, under which the picture goes on. */
  openCookingPanel(cooking: CookingView, dishLabel: string): CookingPanel;
  openBizWindow(options?: BizOptions): void;
  openHuntWindow(): void;
  openFishingJournal(tab?: JournalTab): void;
  openMap(): void;
  openRollCall(votes: readonly RollCallVote[]): ModalWindow;
}
