// `npm start`: builds the game, which takes a moment, and runs it in its own window.
import { pathToFileURL } from "node:url";
import { errorText } from "../src/core/text";
import { buildApp } from "./build-app";
import { buildPage } from "./build-page";
import { ensureBrowser } from "./setup";
import { giveUp } from "./steps";

try {
  ensureBrowser();
} catch (error) {
  giveUp(errorText(error));
}
// In this same process, so that Ctrl+C reaches the shell and the game is saved first.
await import(pathToFileURL(await buildApp("dist", await buildPage())).href);
