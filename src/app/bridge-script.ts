// The entry of `dist/bridge.js`, which runs in the window before the page's own script.
import { createBridge } from "./bridge";
import { openPagePort } from "./platform/page-port";

Object.defineProperty(globalThis, "quenmarlDesktop", { value: createBridge(openPagePort(window)), enumerable: true });
