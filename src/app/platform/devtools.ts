// The browser's DevTools protocol over a pair of pipes: JSON messages, each ended by a zero byte.
// A session addresses one page, or without an id the browser as a whole.
import { EventEmitter } from "node:events";
import type { Readable, Writable } from "node:stream";
import type { ProtocolMapping } from "devtools-protocol/types/protocol-mapping";

type Commands = ProtocolMapping.Commands;
type Events = ProtocolMapping.Events;

interface Call {
  sessionId: string | undefined;
  resolve(result: never): void;
  reject(error: Error): void;
}

export class DevToolsPipe {
  /** The session of the browser as a whole. */
  readonly browser: Session = new Session(this, undefined);
  private readonly sessions = new Map<string | undefined, Session>([[undefined, this.browser]]);
  private readonly calls = new Map<number, Call>();
  private lastId = 0;

  constructor(
    private readonly output: Writable,
    input: Readable,
  ) {
    // A broken pipe also closes, and that is where it is dealt with.
    for (const stream of [output, input]) stream.on("error", () => {});
    splitMessages(input, (text) => this.receive(text));
    input.once("close", () => {
      for (const sessionId of [...this.sessions.keys()]) this.endSession(sessionId);
    });
    this.browser.on("Target.detachedFromTarget", ({ sessionId }) => this.endSession(sessionId));
  }

  async attach(targetId: string): Promise<Session> {
    const { sessionId } = await this.browser.send("Target.attachToTarget", { targetId, flatten: true });
    const session = new Session(this, sessionId);
    this.sessions.set(sessionId, session);
    return session;
  }

  call<Result>(sessionId: string | undefined, method: string, params: unknown): Promise<Result> {
    return new Promise((resolve, reject) => {
      if (!this.sessions.has(sessionId)) throw new Error("The window is gone.");
      const id = ++this.lastId;
      this.calls.set(id, { sessionId, resolve, reject });
      this.output.write(`${JSON.stringify({ id, sessionId, method, params })}\0`);
    });
  }

  private receive(text: string): void {
    const { id, result, error, sessionId, method, params } = JSON.parse(text);
    const call = this.calls.get(id);
    this.calls.delete(id);
    if (method) this.sessions.get(sessionId)?.events.emit(method, params);
    else if (error) call?.reject(new Error(error.message));
    else call?.resolve(result as never);
  }

  private endSession(sessionId: string | undefined): void {
    const session = this.sessions.get(sessionId);
    this.sessions.delete(sessionId);
    session?.events.emit("ended");
    for (const [id, call] of this.calls) {
      if (call.sessionId !== sessionId) continue;
      this.calls.delete(id);
      call.reject(new Error("The window is gone."));
    }
  }
}

export class Session {
  readonly events = new EventEmitter();
  ended = false;

  constructor(
    private readonly pipe: DevToolsPipe,
    private readonly id: string | undefined,
  ) {
    this.onEnd(() => {
      this.ended = true;
    });
  }

  send<Method extends keyof Commands>(method: Method, ...[params]: Commands[Method]["paramsType"]) {
    return this.pipe.call<Commands[Method]["returnType"]>(this.id, method, params);
  }

  /** For a command that no longer matters when its page has gone, which can happen at any moment. */
  tell<Method extends keyof Commands>(method: Method, ...params: Commands[Method]["paramsType"]): void {
    this.send(method, ...params).catch(() => {});
  }

  /** Answers the function that removes the listener. */
  on<Name extends keyof Events>(name: Name, listener: (event: Events[Name][0]) => void): () => void {
    this.events.on(name, listener);
    return () => this.events.off(name, listener);
  }

  /** The page was closed, or the browser has ended. */
  onEnd(listener: () => void): void {
    this.events.once("ended", listener);
  }
}

/** A save of megabytes arrives in many chunks, which are joined only once. */
function splitMessages(input: Readable, onMessage: (text: string) => void): void {
  let parts: Buffer[] = [];
  input.on("data", (chunk: Buffer) => {
    let start = 0;
    for (let end = chunk.indexOf(0); end >= 0; end = chunk.indexOf(0, start)) {
      const text = Buffer.concat([...parts, chunk.subarray(start, end)]).toString("utf8");
      parts = [];
      start = end + 1;
      onMessage(text);
    }
    parts.push(chunk.subarray(start));
  });
}
