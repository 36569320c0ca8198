// The shell's end of the messages: it runs the handler of a channel, and answers the document that asked.
import { errorText } from "../../core/text";
import { decodeToShell, type MessageToPage } from "./page-port";
import type { MessageHandler, Sender } from "./services";

export class PageMessages {
  readonly handlers = new Map<string, MessageHandler>();

  /** The text comes from the page and may be anything. */
  async receive(text: string, sender: Sender, answer: (message: MessageToPage) => void): Promise<void> {
    const message = decodeToShell(text);
    if (!message) return;
    const { id, channel, values } = message;
    let outcome: { value: unknown } | { error: string };
    try {
      const handler = this.handlers.get(channel);
      if (!handler) throw new Error("Unknown request.");
      outcome = { value: await handler(sender, ...values) };
    } catch (error) {
      outcome = { error: errorText(error) };
    }
    if (id !== undefined) answer({ id, ...outcome });
  }
}
