// The page's end of the thread that builds people.
// Where there is none, or once it has failed, the page builds one person a frame itself.
import { type BuiltPerson, buildPersonJob } from "./person-job";
import workerSource from "./person-worker?worker";

export type PersonWorker = Pick<Worker, "onmessage" | "onerror" | "onmessageerror" | "postMessage" | "terminate">;

export class PersonBuilder {
  /** The keys that were ordered and have not come back. */
  private readonly ordered = new Set<string>();
  private readonly finished: BuiltPerson[] = [];
  /** Undefined until the first order. */
  private worker: PersonWorker | null | undefined;

  constructor(private readonly makeWorker: () => PersonWorker | null = platformWorker) {}

  order(key: string): void {
    if (this.worker === undefined) this.start();
    this.ordered.add(key);
    this.worker?.postMessage(key);
  }

  /** The mesh is no longer wanted, or was built elsewhere. */
  cancel(key: string): void {
    this.ordered.delete(key);
  }

  /** Once a frame. */
  work(): void {
    if (this.worker || this.ordered.size === 0) return;
    const [key] = this.ordered;
    this.receive(buildPersonJob(key));
  }

  takeFinished(): BuiltPerson | undefined {
    return this.finished.shift();
  }

  private start(): void {
    this.worker = this.makeWorker();
    if (!this.worker) return;
    this.worker.onmessage = ({ data }) => this.receive(data);
    this.worker.onerror = this.worker.onmessageerror = () => {
      this.worker?.terminate();
      this.worker = null;
    };
  }

  private receive(built: BuiltPerson): void {
    if (this.ordered.delete(built.key)) this.finished.push(built);
  }
}

function platformWorker(): PersonWorker | null {
  try {
    return new Worker(URL.createObjectURL(new Blob([workerSource], { type: "text/javascript" })));
  } catch {
    return null;
  }
}
