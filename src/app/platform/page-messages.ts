// The shell's end of the messages: it runs the handler of a channel, and answers the document that asked.

import { errorText } from "../../core/text";
import type { MessageToShell } from "./page-port";
import { decodeToShell, type MessageToPage } from "./page-port";
import type { MessageHandler, Sender } from "./services";

export class PageMessages {
  readonly handlers = new Map<string, MessageHandler>();
  /** By request, what has arrived of a text that comes in slices. No handler sees it before it is whole. */
  private readonly unfinished = new Map<number | undefined, string>();

  /** The text comes from the page and may be anything. */
  async receive(text: string, sender: Sender, answer: (message: MessageToPage) => void): Promise<void> {
    const message = decodeToShell(text);
    if (!message) return;
    const { id, channel, values, slice } = message;
    let outcome: { value: unknown } | { error: string };
    try {
      const handler = this.handlers.get(channel);
      if (!handler) throw new Error("Unknown request.");
      if (slice) values.push(this.join(id, String(values.pop()), slice));
      outcome = { value: slice?.more ? null : await handler(sender, ...values) };
    } catch (error) {
      outcome = { error: errorText(error) };
    }
    if (id !== undefined) answer({ id, ...outcome });
  }

  private join(id: number | undefined, part: string, { offset, more }: NonNullable<MessageToShell["slice"]>): string {
    const before = offset === 0 ? "" : this.unfinished.get(id);
    this.unfinished.delete(id);
    if (before?.length !== offset) throw new Error("A part of the message is missing.");
    if (more) this.unfinished.set(id, before + part);
    return before + part;
  }
}
