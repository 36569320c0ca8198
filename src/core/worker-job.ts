// One pure function, run once on another thread. A worker is only ever a way to be quicker: whoever asks for one can
// do the same work alone, and does so where the platform has none or the worker fails.

/** Runs a `?worker` script that calls `serveJob`. Null when it could not be done; it never rejects. */
export function runJob<Job extends (input: never) => object>(
  source: string,
  input: Parameters<Job>[0],
): Promise<ReturnType<Job> | null> {
  if (typeof Worker === "undefined") return Promise.resolve(null);
  const url = URL.createObjectURL(new Blob([source], { type: "text/javascript" }));
  let worker: Worker | undefined;
  return new Promise<ReturnType<Job>>((resolve, reject) => {
    worker = new Worker(url);
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = worker.onmessageerror = reject;
    worker.postMessage(input);
  })
    .catch(() => null)
    .finally(() => {
      worker?.terminate();
      URL.revokeObjectURL(url);
    });
}

/** The worker's end. The typed arrays among the result's fields are handed over, not copied. */
export function serveJob<Input>(job: (input: Input) => object): void {
  self.onmessage = ({ data }: MessageEvent<Input>) => {
    const result = job(data);
    const buffers = Object.values(result).flatMap((field) => (ArrayBuffer.isView(field) ? [field.buffer] : []));
    self.postMessage(result, { transfer: [...new Set(buffers)] });
  };
}
