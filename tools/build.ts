// `npm run build`: the page as one file, and the desktop shell around it, in dist/.
import { buildApp } from "./build-app";
import { buildPage } from "./build-page";

const page = await buildPage();
await buildApp("dist", page);
console.log(`dist/game.html: ${Math.round(Buffer.byteLength(page) / 1024)} KiB. Run it with: node dist/main.mjs`);
