// The whole game as one file: the page's markup around exactly one inline script, which holds styles and shaders too.
import { readFile } from "node:fs/promises";
import { version } from "../src/core/version";
import { bundleScript } from "./bundle";

export async function buildPage(): Promise<string> {
  const [markup, script] = await Promise.all([
    readFile("src/game/page.html", "utf8"),
    // Names stay, so that a profile or an error's stack can be read.
    bundleScript("src/game/main.ts", { minifyWhitespace: true, minifySyntax: true, charset: "ascii" }),
  ]);
  return inlineScript(markup.replace("{version}", version), script);
}

/** The content policy admits the script by its hash, so the browser must find exactly the text that was written. */
export function inlineScript(markup: string, script: string): string {
  const inert = script.replace(/<(?=\/?script|!--)/gi, "\\x3C");
  return markup.replace("<script></script>", () => `<script>${inert}</script>`).replace(/\r\n?/g, "\n");
}
