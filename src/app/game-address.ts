// Which address is the game, and whose messages the shell believes.
import type { Sender, ShellWindow } from "./platform/services";

export const gameScheme = "quenmarl";
export const gameHost = "app";
export const GAME_URL = `${gameScheme}://${gameHost}/`;

/** A fragment is not looked at. */
export function isGameURL(value: string): boolean {
  if (!URL.canParse(value)) return false;
  const { protocol, host, username, password, pathname, search } = new URL(value);
  const plain = username === "" && password === "" && search === "";
  return protocol === `${gameScheme}:` && host === gameHost && plain && ["", "/", "/index.html"].includes(pathname);
}

/** Only the game window's main frame, while it shows the game. */
export function trustedSender(event: Sender, window: Pick<ShellWindow, "pageId" | "destroyed"> | null): boolean {
  try {
    if (!window || window.destroyed || event.pageId !== window.pageId) return false;
    return event.frame?.isMain === true && isGameURL(event.frame.address);
  } catch {
    return false;
  }
}
