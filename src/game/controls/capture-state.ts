// Where the capture of the mouse stands.

export class CaptureState {
  locked = false;
  /** Play goes on from the moment capture is asked for, even where the browser refuses it. */
  playActive = false;
  requested = false;
  /** Makes older requests and their retries void. */
  ticket = 0;
  retryTimer = 0;
  /** Play is resuming: losing the capture now does not pause it. */
  resumePending = false;
  /** The capture is being given up because a window opened. */
  uiUnlockPending = false;
  escapeHeld = false;
  /** When a lost capture opened the pause window, in milliseconds; 0 for never. */
  unlockPauseAt = 0;
}
