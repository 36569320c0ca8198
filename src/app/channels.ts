// The channels between the bridge and the shell, one for each message.

export const channels = {
  // Requests of the page, each answered with a value or a failure.
  readSave: "desktop:save-read",
  writeSave: "desktop:save-write",
  preserveSave: "desktop:save-preserve",
  removeSave: "desktop:save-remove",
  quit: "desktop:quit",
  replyClose: "desktop:close-reply",
  toggleFullscreen: "desktop:fullscreen-toggle",
  getFullscreen: "desktop:fullscreen-get",
  // The page's notice that it listens for close requests.
  ready: "desktop:ready",
  // Notices of the shell.
  closeRequested: "desktop:close-request",
  escape: "desktop:escape",
  fullscreenChanged: "desktop:fullscreen-changed",
} as const;
