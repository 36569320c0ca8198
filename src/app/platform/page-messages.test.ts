import { expect, test, vi } from "vitest";
import { PageMessages } from "./page-messages";
import { openPagePort, sliceLength, toPageEvent, toShellEvent } from "./page-port";

/** A page and a shell, joined by a line that carries only well-formed text and may lose one message. */
function connect(lost = -1) {
  const page = new EventTarget();
  const shell = new PageMessages();
  const write = vi.fn((_sender: unknown, ..._values: unknown[]) => "written");
  const sent: string[] = [];
  shell.handlers.set("write", write);
  const answer = (message: object) =>
    page.dispatchEvent(new CustomEvent(toPageEvent, { detail: JSON.stringify(message) }));
  page.addEventListener(toShellEvent, (event) => {
    const text = Buffer.from((event as CustomEvent<string>).detail).toString();
    if (sent.push(text) - 1 === lost) queueMicrotask(() => answer({ id: 1 }));
    else void shell.receive(text, { pageId: "page", frame: { isMain: true, address: "" } }, answer);
  });
  return { port: openPagePort(page), write, sent };
}

const save = `${"a".repeat(sliceLength - 1)}🐄${"b\n".repeat(sliceLength)}end`;

test.each([
  ["one text", save],
  ["pieces", [save.slice(0, 9), "", save.slice(9, -2), save.slice(-2)]],
])("a long save in %s travels in slices, and is written once, whole", async (_form, text) => {
  const { port, write, sent } = connect();
  expect(await port.request("write", "farm", text)).toBe("written");
  expect(sent.map(({ length }) => length < sliceLength + 200)).toEqual([true, true, true, true]);
  expect(write.mock.calls.map(([, key, written]) => [key, written === save])).toEqual([["farm", true]]);
});

test("a save that has lost a slice fails, and nothing is written", async () => {
  const { port, write } = connect(1);
  await expect(port.request("write", "farm", save)).rejects.toThrow("missing");
  expect(write).not.toHaveBeenCalled();
});
