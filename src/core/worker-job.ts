// One pure function, run on another thread. A worker is only ever a way to be quicker: whoever asks for one can
// do the same work alone, and does so where the platform has none or the worker fails.

/** Runs a `?worker` script that calls `serveJob`. Null when it could not be done; it never rejects. */
export function runJob<Job extends (input: never) => object>(
  source: string,
  input: Parameters<Job>[0],
): Promise<ReturnType<Job> | null> {
  const worker = new JobWorker<Job>(source);
  return worker.run(input).finally(() => worker.close());
}

/**
 * The same for an input that JSON can hold. A worker hears its first message only in a pause of the page's thread, while
 * this one finds its input in its name, and so begins at once.
 */
export function runJobAtOnce<Job extends (input: never) => object>(
  source: string,
  input: Parameters<Job>[0],
): Promise<ReturnType<Job> | null> {
  const worker = new JobWorker<Job>(source, JSON.stringify(input));
  return worker.answer().finally(() => worker.close());
}

/** The same for one job after another: starting a worker costs the page some milliseconds. */
export class JobWorker<Job extends (input: never) => object> {
  /** Null where there is none, and once it has failed or is closed. */
  private worker: Worker | null = null;
  private url = "";
  /** Those who wait for an answer, in the order in which they asked. */
  private readonly waiting: ((result: ReturnType<Job> | null) => void)[] = [];

  /** A name is the first job's input as JSON. */
  constructor(source: string, name = "") {
    if (typeof Worker === "undefined") return;
    this.url = URL.createObjectURL(new Blob([source], { type: "text/javascript" }));
    try {
      this.worker = new Worker(this.url, { name });
      this.worker.onmessage = ({ data }) => this.waiting.shift()?.(data);
      this.worker.onerror = this.worker.onmessageerror = () => this.close();
    } catch {
      this.close();
    }
  }

  run(input: Parameters<Job>[0]): Promise<ReturnType<Job> | null> {
    const answer = this.answer();
    try {
      this.worker?.postMessage(input);
    } catch {
      this.waiting.pop()?.(null);
    }
    return answer;
  }

  /** The answer to the next job, which the worker has or is about to get. */
  answer(): Promise<ReturnType<Job> | null> {
    return new Promise((resolve) => {
      if (this.worker) this.waiting.push(resolve);
      else resolve(null);
    });
  }

  close(): void {
    this.worker?.terminate();
    this.worker = null;
    if (this.url) URL.revokeObjectURL(this.url);
    this.url = "";
    for (const settle of this.waiting.splice(0)) settle(null);
  }
}

/** The worker's end. The typed arrays among the result's fields are handed over, not copied. */
export function serveJob<Input>(job: (input: Input) => object): void {
  const answer = (input: Input) => {
    const result = job(input);
    const buffers = Object.values(result).flatMap((field) => (ArrayBuffer.isView(field) ? [field.buffer] : []));
    self.postMessage(result, { transfer: [...new Set(buffers)] });
  };
  self.onmessage = ({ data }: MessageEvent<Input>) => answer(data);
  if (self.name) answer(JSON.parse(self.name));
}
