// The entry of the desktop shell, built to `dist/main.mjs`.
import { runDesktop } from "./app";
import { BrowserApplication } from "./platform/application";

await runDesktop(new BrowserApplication());
