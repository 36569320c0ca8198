// The bridge: the only door between the page and the desktop shell.
import type { LongText } from "../core/long-text";

export interface EscapeNotice {
  type: "keydown" | "keyup";
  repeat: boolean;
}

/** The frozen object that the shell puts into the page as `quenmarlDesktop`. Subscriptions return their undoing. */
export interface DesktopBridge {
  readonly kind: "quenmarl-desktop-v1";
  readonly version: string;
  readSave(key: string, backup?: boolean): Promise<string | null>;
  writeSave(key: string, raw: LongText): Promise<void>;
  preserveSave(key: string): Promise<void>;
  removeSave(key: string): Promise<void>;
  quit(): Promise<boolean>;
  onCloseRequested(callback: (requestId: number) => void): () => void;
  /** `final` marks a failure that the player cannot retry; the shell then offers to close without saving. */
  replyClose(requestId: number, success: boolean, final?: boolean): Promise<boolean>;
  onEscape(callback: (notice: EscapeNotice) => void): () => void;
  toggleFullscreen(): Promise<boolean>;
  getFullscreen(): Promise<boolean>;
  onFullscreenChanged(callback: (fullscreen: boolean) => void): () => void;
}
