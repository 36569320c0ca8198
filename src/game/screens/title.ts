// The title screen, which stands before the slowly turning valley, and the steps into play and out of it.
import { remapKbdTags } from "../../core/keys";
import { escapeHtml } from "../../core/text";
import { version } from "../../core/version";
import { makeElement, onClick } from "../../ui/dom";
import { resetInput } from "../controls/input-state";
import { releaseLock, updatePlayPrompt } from "../controls/mouse-capture";
import type { GameContext } from "../state";
import { resetFrameTiming } from "../time/timing";

const blurb = `You farm a small plot in the Dazediraz valley: grow crops, raise cows, sell at the stand, improve the farm.
Beyond the fence a town works, shops and votes, and a factory, a data center and a coal plant chase profit.
Everything shares one sky. The wind usually blows from the east, from the smokestacks toward you.<br><br>
Press <kbd>G</kbd> any time to rise into God Mode and watch the systems. Nothing here is scripted.`;

interface TitleButton {
  id: string;
  label: string;
  primary?: boolean;
  action(): unknown;
}

export function showTitle(game: GameContext, hasSave: boolean): void {
  game.mode = "title";
  resetInput(game);
  updatePlayPrompt(game);
  game.hud.show(false);

  const buttons = titleButtons(game, hasSave);
  const screen = makeElement(
    "div",
    "screen title",
    `<h1>QUENMARL</h1>
     <div class="sub">A farming game about the air you share</div>
     <div class="btns">${buttons.map(buttonMarkup).join("")}</div>
     <p class="blurb">${remapKbdTags(blurb)}</p>
     <div class="ver">v${version}${game.desktop ? " · Desktop" : ""} · world seed ${game.seed}</div>`,
  );
  game.titleEl = document.body.appendChild(screen);
  const [first] = buttons.map(({ id, action }) => onClick(screen, `#${id}`, action));
  first.focus({ preventScroll: true });
}

export function startPlaying(game: GameContext): void {
  const { hud, firstDay } = game;
  removeTitle(game);
  game.mode = "farmer";
  resetInput(game);
  // Without a last picture to keep, the next frame renders even before the mouse is captured.
  game._lastRender = null;
  resetFrameTiming(game);
  hud.show(true);
  hud.setFarmerElements(true);

  // The first-day guide teaches the pack itself.
  if (!game.craftIntro && !firstDay.active) hud.toast(packNotice);
  game.craftIntro = true;
  game.timeScale = 1;
  game.requestLock();
  if (!game.greeted && firstDay.active && firstDay.step === 0) {
    game.greeted = true;
    hud.toast(welcomeNotice);
  }
}

/** Takes down windows, title, God Mode and HUD and frees the mouse, for a screen that is to cover the valley. */
export function stopPlaying(game: GameContext): void {
  if (game.hud.isModalOpen()) game.closeUI(true);
  removeTitle(game);
  game._sceneTools.close();
  game.god.hide();
  game.mode = "loading";
  releaseLock(game);
  game.hud.show(false);
  updatePlayPrompt(game);
}

function removeTitle(game: GameContext): void {
  game.titleEl?.remove();
  game.titleEl = null;
}

function titleButtons(game: GameContext, hasSave: boolean): TitleButton[] {
  const buttons: TitleButton[] = [];
  if (hasSave) {
    const name = game.farms.meta[game.saveSlot]?.name || "your farm";
    buttons.push({ id: "t-cont", label: `Continue ${name}`, primary: true, action: () => startPlaying(game) });
  }
  if (hasSave || Object.keys(game.farms.meta).length > 0) {
    buttons.push({ id: "t-farms", label: "Your farms…", action: () => game.hud.openFarms() });
  } else {
    buttons.push({ id: "t-new", label: "Start farming", primary: true, action: () => game.newFarm(game.saveSlot, "") });
  }
  buttons.push({ id: "t-set", label: "Settings", action: () => game.hud.openSettings() });
  if (game.desktop) buttons.push({ id: "t-quit", label: "Quit", action: () => game.quitTo("desktop", false) });
  return buttons;
}

function buttonMarkup({ id, label, primary }: TitleButton): string {
  return `<button class="btn${primary ? " pri" : ""}" id="${id}">${escapeHtml(label)}</button>`;
}

const packNotice = {
  category: "farm",
  headline: "Your pack and crafting",
  body: "Press I for your pack and to arrange your hotbar. Right-click the workbench and chest in the farmhouse to craft and store things. Everything you dig drops itself.",
  severity: 1,
};

const welcomeNotice = {
  category: "farm",
  headline: "Welcome to your farm",
  // Mabel's first task takes its place.
  subject: "guide",
  body: "Mabel Quist, Dazediraz’s retired teacher and gardener, is waiting by your front door. Walk up and right-click to say hello. She can walk you through your first chores.\n\nTake your time with these pages. Press Tab to read, turn pages, or close one. Your current quest stays in the top-left corner.",
  severity: 1,
};
