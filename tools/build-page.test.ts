import { expect, test } from "vitest";
import { inlineScript } from "./build-page";

test("no text inside the script can end it, begin another or change its meaning", () => {
  const text = "</script><SCRIPT><!-- $& $'";
  const page = inlineScript("<body>\r\n<script></script></body>", `return ${JSON.stringify(text)};`);
  const [before, script, after, ...more] = page.split(/<\/?script>/i);
  expect([before, after, more]).toEqual(["<body>\n", "</body>", []]);
  expect(new Function(script)()).toBe(text);
});
