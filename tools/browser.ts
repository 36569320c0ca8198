// A headless Chromium with a software GPU, for the browser tests, the benchmarks and the gallery.
import { type Browser, chromium } from "playwright-core";
import { ensureBrowser } from "./setup";

const flags = [
  "--use-angle=swiftshader",
  "--enable-unsafe-swiftshader",
  "--ignore-gpu-blocklist",
  "--disable-gpu-watchdog",
  "--disable-background-networking",
  "--disable-component-update",
  "--disable-quic",
  "--enable-precise-memory-info",
];

export function launchBrowser(): Promise<Browser> {
  return chromium.launch({ executablePath: ensureBrowser(), args: flags });
}
