// The frame that the menus share: a heading, one button that leaves, and a body.

import type { HudApi, ModalWindow, WindowKind } from "../../api/hud";
import { onClick } from "../dom";

export interface MenuFrame {
  kind: WindowKind;
  title: string;
  frameClass?: string;
  /** Markup. */
  body: string;
  /** What the header's button and Escape do. */
  back: () => void;
  backId: string;
  backLabel?: string;
}

export function openMenu(hud: HudApi, frame: MenuFrame): ModalWindow {
  const { title, body, backId, backLabel = "Back (Esc)" } = frame;
  const modal = hud.openModal(
    `<header><h2>${title}</h2><span class="sp"></span><button class="btn" id="${backId}">${backLabel}</button></header>
    <div class="body">${body}</div>`,
    frame.frameClass,
  );
  modal.dataset.kind = frame.kind;
  modal._back = frame.back;
  onClick(modal, `#${backId}`, () => frame.back());
  return modal;
}
