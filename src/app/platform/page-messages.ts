// The shell's end of the messages: it runs the handler of a channel, and answers the document that asked.
import { isRecord } from "../../core/json";
import { errorText } from "../../core/text";
import type { MessageToPage } from "./page-port";
import type { MessageHandler, Sender } from "./services";

export class PageMessages {
  readonly handlers = new Map<string, MessageHandler>();

  /** The text comes from the page and may be anything. */
  async receive(json: string, sender: Sender, answer: (message: MessageToPage) => void): Promise<void> {
    const { id, channel, values } = parseRecord(json);
    let outcome: { value: unknown } | { error: string };
    try {
      const handler = typeof channel === "string" ? this.handlers.get(channel) : undefined;
      if (!handler || !Array.isArray(values)) throw new Error("Unknown request.");
      outcome = { value: await handler(sender, ...values) };
    } catch (error) {
      outcome = { error: errorText(error) };
    }
    if (typeof id === "number") answer({ id, ...outcome });
  }
}

function parseRecord(json: string): Record<string, unknown> {
  try {
    const value: unknown = JSON.parse(json);
    return isRecord(value) ? value : {};
  } catch {
    return {};
  }
}
