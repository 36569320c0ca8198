// A browser cannot be given a new scheme. So "<scheme>://<host>/" lives at an https address that can never exist,
// whose requests are answered from memory; the shell sees only its own addresses. Every other request fails.
import type { Protocol } from "devtools-protocol";
import type { Session } from "./devtools";
import type { WindowGuards } from "./services";

export class PrivateScheme {
  readonly browserOrigin: string;
  private readonly shellOrigin: string;

  constructor(scheme: string, host: string) {
    this.browserOrigin = `https://${host}.${scheme}.invalid`;
    this.shellOrigin = `${scheme}://${host}`;
  }

  toShell(address: string): string {
    return swapOrigin(address, this.browserOrigin, this.shellOrigin);
  }

  toBrowser(address: string): string {
    return swapOrigin(address, this.shellOrigin, this.browserOrigin);
  }

  /** Answers one request of a page. True when it brings a new document. */
  answer(session: Session, paused: Protocol.Fetch.RequestPausedEvent, mainFrameId: string, guards: WindowGuards) {
    const { requestId, request, resourceType, frameId } = paused;
    const address = this.toShell(request.url);
    const navigates = resourceType === "Document";
    if (address === request.url || (navigates && !guards.navigationAllowed(address, frameId === mainFrameId))) {
      // Of all reasons only this one leaves the present page standing; the others show an error page.
      session.tell("Fetch.failRequest", { requestId, errorReason: "Aborted" });
      return false;
    }
    const { status, headers = {}, body = "" } = guards.serve({ address, method: request.method });
    session.tell("Fetch.fulfillRequest", {
      requestId,
      responseCode: status,
      responseHeaders: Object.entries(headers).map(([name, value]) => ({ name, value })),
      body: Buffer.from(body).toString("base64"),
    });
    return navigates;
  }
}

function swapOrigin(address: string, from: string, to: string): string {
  return address.startsWith(`${from}/`) ? to + address.slice(from.length) : address;
}
