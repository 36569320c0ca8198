// The one top-level object of the page. It owns all others, and is the only way in which they reach each other.
// Its fields stand in `state.ts`; every method here is one line that leads to the file where the work is done.

import type { HandPose } from "../api/farm";
import type { PersonPlacement } from "../api/figures";
import type { GameApi } from "../api/game";
import type { FarmhandRole } from "../api/growth";
import type { ArrestReport } from "../api/wildlife";
import type { BizOptions, CraftOptions, StandKind, TalkPartner } from "../api/windows";
import { invLabels } from "../core/items/labels";
import { drawFieldHandCargo } from "../play/farm/hand-pose";
import { foodReserveOf } from "../play/kitchen/food-reserve";
import { buy } from "./actions/buying";
import { eat } from "./actions/eating";
import { arrested } from "./actions/rest";
import { openTalk } from "./actions/talk";
import { disposeItem, dropStack, openBiz, sell, sellCow, sellResource, yardNear } from "./actions/trade";
import { requestLock, updatePlayPrompt } from "./controls/mouse-capture";
import { handPose } from "./draw/hand-pose";
import { viewerOf } from "./draw/viewer";
import { backUI, beginUI, closeUI, openPause, setTimeScale, toggleGod } from "./modes";
import { deleteFarm, farmList, newFarm, playFarm, renameFarm } from "./saves/farms";
import { gatherRecord, recordText } from "./saves/gather-record";
import { quitTo, showDesktopError } from "./saves/quit";
import { save, saveNow, saveToLeave } from "./saves/saving";
import { saveAsPaused } from "./saves/window-closing";
import type { LoadingScreen } from "./screens/loading-screen";
import { applySettings } from "./settings/apply-settings";
import { boot } from "./start/boot";
import { newWorld } from "./start/new-world";
import { GameState } from "./state";

export class Game extends GameState implements GameApi {
  boot = (loading?: LoadingScreen) => boot(this, loading);
  newWorld = (skipProtect?: boolean) => newWorld(this, skipProtect);
  applySettings = () => applySettings(this);
  viewer = () => viewerOf(this);

  beginUI = () => beginUI(this);
  closeUI = (noCapture?: boolean) => closeUI(this, noCapture);
  backUI = () => backUI(this);
  openPause = () => openPause(this);
  requestLock = () => requestLock(this);
  updatePlayPrompt = () => updatePlayPrompt(this);
  toggleGod = (on?: boolean) => toggleGod(this, on);
  setTimeScale = (scale: number) => setTimeScale(this, scale);

  gatherRecord = () => gatherRecord(this);
  recordText = (savedAt: number) => recordText(this, savedAt);
  save = () => save(this);
  saveNow = (): Promise<boolean> => saveNow(this);
  saveAsPaused = () => saveAsPaused(this);
  saveToLeave = (): Promise<boolean> => saveToLeave(this);
  farmList = () => farmList(this);
  playFarm = (slot: number) => playFarm(this, slot);
  newFarm = (slot: number, name: string) => newFarm(this, slot, name);
  deleteFarm = (slot: number) => deleteFarm(this, slot);
  renameFarm = (slot: number, name: string) => renameFarm(this, slot, name);
  quitTo = (target: "title" | "desktop", withSave: boolean) => quitTo(this, target, withSave);
  showDesktopError = (text: string) => showDesktopError(this, text);

  openMarket = (view: string, stand: StandKind = "farm") => this.windows.openMarket(view, stand);
  openTalk = (who: TalkPartner) => openTalk(this, who);
  openCraft = (options: CraftOptions = {}) => void (this.farmerContext && this.windows.openCraftWindow(options));
  openBiz = (options?: BizOptions) => openBiz(this, options);
  openHunt = () => void (this.farmerContext && this.windows.openHuntWindow());

  yardNear = () => yardNear(this);
  sell = (item: string, quantity: number, haulShare?: number) => sell(this, item, quantity, haulShare);
  sellResource = (item: string, quantity: number, haulShare?: number) => sellResource(this, item, quantity, haulShare);
  disposeItem = (item: string, quantity?: number) => disposeItem(this, item, quantity);
  buy = (item: string, quantity: number) => buy(this, item, quantity);
  sellCow = (cowId: number) => sellCow(this, cowId);
  dropStack = (item: string | null) => dropStack(this, item);
  eat = (item: string, options?: { automatic?: boolean }) => eat(this, item, options);
  foodReserve = (item: string): number => foodReserveOf(this, item);
  itemLabel = (item: string) => invLabels[item] ?? item;
  arrested = (report: ArrestReport) => arrested(this, report);
  handPose = (citizenId: number, role: FarmhandRole, dt: number) => handPose(this, citizenId, role, dt);
  drawHandCargo = (pose: HandPose, drawn: PersonPlacement) => drawFieldHandCargo(this.ents, this.figures, pose, drawn);
}
