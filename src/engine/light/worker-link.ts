// The page's end of the light worker. The worker is made from text on first use, since the page is one file.
// After its first failure it is given up for good, and the caller solves on the page.
import type { LightResult, LightSnapshot, WorkerReply } from "./light-grid";
import lightWorkerSource from "./light-worker?worker";

export type LightWorker = Pick<Worker, "onmessage" | "onerror" | "onmessageerror" | "postMessage" | "terminate">;

export interface WorkerOptions {
  workerSource?: string;
  /** Stands in for the platform's workers. */
  workerFactory?: (source: string) => LightWorker;
}

export interface WorkerListener {
  onResult(result: LightResult): void;
  onFailure(): void;
}

export class WorkerLink {
  private worker: LightWorker | null = null;
  private workerURL: string | null = null;
  private workerDisabled = false;
  /** The revision of the build that the worker is solving. */
  private awaited: number | null = null;

  constructor(
    private readonly options: WorkerOptions,
    private readonly listener: WorkerListener,
  ) {}

  /**
   * Hands a snapshot over, arrays and all; the listener hears how it went. False when there is no worker to be had,
   * and the snapshot is still the caller's.
   */
  solve(snapshot: LightSnapshot, revision: number): boolean {
    if (this.workerDisabled) return false;
    try {
      this.worker ??= this.create();
      if (!this.worker) return false;
      this.awaited = revision;
      this.worker.postMessage({ type: "build", revision, snapshot }, [snapshot.cls.buffer, snapshot.skyEntry.buffer]);
    } catch {
      this.fail();
    }
    return true;
  }

  /** Ends the worker, even in the middle of a build. The next build makes a new one. */
  stop(): void {
    const { worker, workerURL } = this;
    if (worker) {
      worker.onmessage = worker.onerror = worker.onmessageerror = null;
      worker.terminate();
    }
    if (workerURL) URL.revokeObjectURL(workerURL);
    this.worker = this.workerURL = this.awaited = null;
  }

  private create(): LightWorker | null {
    const { workerSource = lightWorkerSource, workerFactory } = this.options;
    const worker = workerFactory ? workerFactory(workerSource) : this.createFromText(workerSource);
    if (!worker) return null;
    worker.onmessage = ({ data }) => this.receive(data);
    worker.onerror = worker.onmessageerror = () => this.fail();
    return worker;
  }

  private createFromText(source: string): LightWorker | null {
    if (!source || typeof Worker === "undefined") return null;
    this.workerURL = URL.createObjectURL(new Blob([source], { type: "text/javascript" }));
    return new Worker(this.workerURL);
  }

  private receive(reply: WorkerReply): void {
    if (reply.revision !== this.awaited) return;
    if (reply.type === "error") {
      this.fail();
    } else if (reply.type === "result") {
      this.awaited = null;
      this.listener.onResult(reply.result);
    }
  }

  private fail(): void {
    this.stop();
    this.workerDisabled = true;
    this.listener.onFailure();
  }
}
