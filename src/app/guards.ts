// What the game's page may have: its own text, mouse capture, and nothing else.
import { isGameURL } from "./game-address";
import type { PageRequest, PageResponse, PermissionRequest, ShellWindow, WindowGuards } from "./platform/services";
import { pageHeaders } from "./policy";

export function gameGuards(win: ShellWindow, page: string, policy: string): WindowGuards {
  return {
    serve: (request) => servePage(request, page, policy),
    navigationAllowed: guardNavigation,
    permissionAllowed: (request) => permissionAllowed(request, win),
  };
}

function servePage({ address, method }: PageRequest, page: string, policy: string): PageResponse {
  if (!isGameURL(address)) return { status: 404, headers: { "Content-Type": "text/plain" }, body: "Not found" };
  if (method !== "GET" && method !== "HEAD") return { status: 405 };
  return { status: 200, headers: pageHeaders(policy), body: method === "GET" ? page : undefined };
}

function guardNavigation(address: string, inMainFrame: boolean): boolean {
  return inMainFrame && isGameURL(address);
}

function permissionAllowed({ pageId, permission, fromMainFrame, address }: PermissionRequest, win: ShellWindow) {
  const fromGame = pageId === win.pageId && fromMainFrame !== false && (!address || isGameURL(address));
  return permission === "pointerLock" && fromGame && !win.destroyed && win.focused && isGameURL(win.address);
}
