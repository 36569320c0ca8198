// The close handshake. The window may close only after the page has confirmed its save, the player has chosen to
// close without saving, or the page has asked to quit; and then only once the save queue has run empty.
// Replies, reloads, timers and dialogs interleave, so the pending request is compared again after every wait.
import type { Cancellable } from "./platform/services";

const replyTimeoutMs = 30_000;

export interface CloseTimer {
  setTimer(action: () => void, milliseconds: number): NodeJS.Timeout | number;
  clearTimer(handle: NodeJS.Timeout | number): void;
}

export interface CloseControllerOptions extends Partial<CloseTimer> {
  /** Tells the page that a close was requested. */
  send(id: number): void;
  close(): void;
  /** Waits for the save files. */
  flush(): Promise<void>;
  /** Asks the player what to do without a confirmed save; true closes anyway. */
  onTimeout?(): Promise<boolean>;
  /** Reports a flush that failed. */
  onError?(error: unknown): void;
}

interface CloseRequest {
  id: number;
  sent: boolean;
  timer: NodeJS.Timeout | number;
  /** The player has been asked about it. */
  asked: boolean;
}

export function createCloseController(options: CloseControllerOptions): CloseController {
  return new CloseController(options);
}

export class CloseController {
  /** The page listens for close requests. */
  private ready = false;
  private pending: CloseRequest | null = null;
  private nextId = 0;
  private mayClose = false;
  /** A finish (flush, then close) is under way. */
  private closing = false;

  constructor(private readonly options: CloseControllerOptions) {}

  /** Once true it stays true. */
  get allowed(): boolean {
    return this.mayClose;
  }

  get pendingId(): number | null {
    return this.pending?.id ?? null;
  }

  rendererReady(): void {
    this.ready = true;
    this.sendPending();
  }

  /** The page that was asked will never be heard. */
  rendererLoading(): void {
    this.ready = false;
    this.dropPending();
  }

  /** A close attempt of the window. */
  request(event: Cancellable): void {
    if (this.mayClose) return;
    event.cancel();
    if (this.pending || this.closing) return;
    const { setTimer = setUnheldTimer } = this.options;
    const id = ++this.nextId;
    this.pending = { id, sent: false, asked: false, timer: setTimer(() => this.askPlayer(id), replyTimeoutMs) };
    this.sendPending();
  }

  /** The page's answer. After a `final` failure, which no retry can mend, the player decides as after a time-out. */
  async reply(id: unknown, success: unknown, final: unknown = false): Promise<boolean> {
    if (!this.pending || id !== this.pending.id || typeof success !== "boolean") return false;
    if (success) return this.quitApproved();
    if (final === true) void this.askPlayer(this.pending.id);
    else this.dropPending();
    return false;
  }

  /** The finish. True when the window is closing. */
  async quitApproved(): Promise<boolean> {
    if (this.mayClose) return true;
    if (this.closing) return false;
    this.closing = true;
    try {
      await this.options.flush();
      this.mayClose = true;
      this.dropPending();
      this.options.close();
      return true;
    } catch (error) {
      this.dropPending();
      this.options.onError?.(error);
      return false;
    } finally {
      this.closing = false;
    }
  }

  /** The window is gone. */
  dispose(): void {
    this.rendererLoading();
  }

  private async askPlayer(id: number): Promise<void> {
    if (this.pending?.id !== id || this.pending.asked) return;
    this.pending.asked = true;
    const closeAnyway = await this.options.onTimeout?.().catch(() => false);
    if (this.pendingId !== id) return;
    if (closeAnyway === true) await this.quitApproved();
    else this.dropPending();
  }

  private sendPending(): void {
    if (!this.ready || !this.pending || this.pending.sent) return;
    this.pending.sent = true;
    this.options.send(this.pending.id);
  }

  private dropPending(): void {
    const { clearTimer = clearTimeout } = this.options;
    if (this.pending) clearTimer(this.pending.timer);
    this.pending = null;
  }
}

/** A timer that does not by itself keep the process running. */
function setUnheldTimer(action: () => void, milliseconds: number): NodeJS.Timeout {
  return setTimeout(action, milliseconds).unref();
}
