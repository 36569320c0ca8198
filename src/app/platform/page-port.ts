// The page's end of the messages. They leave and arrive as events that carry a text; the isolated script
// (`isolated-script.ts`) carries them on, so the page never touches the browser's own line to the shell.

import { isLongText, type LongText, slicesOf, textLength, wholeText } from "../../core/long-text";

export const toShellEvent = "shell-port:to-shell";
export const toPageEvent = "shell-port:to-page";

/** A request has an id, a notice has none. */
export interface MessageToShell {
  id?: number;
  channel: string;
  values: unknown[];
  /** The last value is one slice of a long text: where it begins, and whether more follow. */
  slice?: { offset: number; more: boolean };
}

/** Handing so many characters over takes the page about 10 ms. */
export const sliceLength = 256 * 1024;

export type MessageToPage = { id: number; value?: unknown; error?: string } | { channel: string; value: unknown };

export interface PagePort {
  /** Completes with the shell's answer, or fails with its error. A last value in pieces arrives as one text. */
  request<Answer>(channel: string, ...values: unknown[]): Promise<Answer>;
  notify(channel: string): void;
  /** Answers the function that removes exactly this subscription. */
  subscribe<Value>(channel: string, listener: (value: Value) => void): () => void;
}

/**
 * A message's JSON. When its last value is a text, that follows on the next line as it is: a save is megabytes full of
 * quotes, and escaping them once more would hold the page up at every autosave.
 */
function encodeToShell({ id, channel, values, slice }: MessageToShell): string {
  const last = values.at(-1);
  if (typeof last !== "string") return JSON.stringify({ id, channel, values });
  return `${JSON.stringify({ id, channel, values: values.slice(0, -1), slice })}\n${last}`;
}

/** Null for a text that is no message. */
export function decodeToShell(text: string): MessageToShell | null {
  const [json] = text.split("\n", 1);
  try {
    const { id, channel, values, slice } = JSON.parse(json);
    if (typeof channel !== "string" || !Array.isArray(values)) return null;
    if (json.length < text.length) values.push(text.slice(json.length + 1));
    const message = { id: typeof id === "number" ? id : undefined, channel, values };
    return slice ? { ...message, slice: { offset: Number(slice.offset), more: slice.more === true } } : message;
  } catch {
    return null;
  }
}

export function openPagePort(target: EventTarget): PagePort {
  /** Each answer and notice is passed on here as an event named after its id or channel. */
  const inbox = new EventTarget();
  let lastId = 0;

  target.addEventListener(toPageEvent, (event) => {
    if (!(event instanceof CustomEvent)) return;
    const message: MessageToPage = JSON.parse(event.detail);
    inbox.dispatchEvent(
      new CustomEvent("id" in message ? `answer ${message.id}` : message.channel, { detail: message }),
    );
  });

  function post(message: MessageToShell): void {
    target.dispatchEvent(new CustomEvent(toShellEvent, { detail: encodeToShell(message) }));
  }

  function receive<Value>(name: string, listener: (message: { value: Value; error?: string }) => void): () => void {
    const unwrap = (event: Event) => event instanceof CustomEvent && void listener(event.detail);
    inbox.addEventListener(name, unwrap);
    return () => inbox.removeEventListener(name, unwrap);
  }

  function ask<Answer>(message: MessageToShell): Promise<Answer> {
    return new Promise((resolve, reject) => {
      const stop = receive<Answer>(`answer ${message.id}`, ({ value, error }) => {
        stop();
        if (error === undefined) resolve(value);
        else reject(new Error(error));
      });
      post(message);
    });
  }

  /** Each slice waits for the shell's receipt, so frames run in between; while the game closes there are none. */
  async function askInSlices<Answer>(id: number, channel: string, values: unknown[], text: LongText): Promise<Answer> {
    const length = textLength(text);
    let offset = 0;
    for (const part of slicesOf(text, sliceLength)) {
      const more = offset + part.length < length;
      const answer = await ask<Answer>({ id, channel, values: [...values, part], slice: { offset, more } });
      if (!more) return answer;
      offset += part.length;
    }
    throw new Error("There is no text to send.");
  }

  return {
    request<Answer>(channel: string, ...values: unknown[]) {
      const id = ++lastId;
      const [first, last] = [values.slice(0, -1), values.at(-1)];
      if (!isLongText(last)) return ask<Answer>({ id, channel, values });
      if (textLength(last) > sliceLength) return askInSlices<Answer>(id, channel, first, last);
      return ask<Answer>({ id, channel, values: [...first, wholeText(last)] });
    },
    notify: (channel) => post({ channel, values: [] }),
    subscribe: <Value>(channel: string, listener: (value: Value) => void) =>
      receive<Value>(channel, ({ value }) => listener(value)),
  };
}
