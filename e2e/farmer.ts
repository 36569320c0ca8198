// A scripted player: real key presses and mouse buttons, with the frames between them run by hand.
import { join } from "node:path";
import type { Page } from "playwright-core";

export class Farmer {
  constructor(private readonly page: Page) {}

  /** Lets game time pass without drawing it. */
  wait(seconds: number): Promise<void> {
    return this.page.evaluate((frames) => window.__game.skipFrames(frames, 0.05), Math.ceil(seconds * 20));
  }

  /** Presses a key, and gives the game a moment to answer. */
  async press(key: string, seconds = 0.1): Promise<void> {
    await this.page.keyboard.press(key);
    await this.wait(seconds);
  }

  /** Presses a control without waiting for steady frames, which a software GPU may never give. */
  click(selector: string): Promise<void> {
    return this.page.locator(selector).first().dispatchEvent("click");
  }

  /** Spares a long walk. */
  async goTo(x: number, z: number): Promise<void> {
    await this.page.evaluate(([toX, toZ]) => window.__game.player.spawnAt(toX, toZ), [x, z]);
    await this.wait(0.3);
  }

  /** How many of an item are in the pack. */
  count(item: string): Promise<number> {
    return this.page.evaluate((id) => window.__game.farm.count(id), item);
  }

  /** Turns toward a point, and answers the tip under the crosshair. */
  async aimAt(x: number, y: number, z: number): Promise<string> {
    await this.page.evaluate(
      (point) => {
        const { player } = window.__game;
        const [dx, dy, dz] = player.eye().map((metres, axis) => point[axis] - metres);
        player.yaw = Math.atan2(dx, -dz);
        player.pitch = Math.atan2(dy, Math.hypot(dx, dz));
      },
      [x, y, z],
    );
    await this.wait(0.1);
    return this.page.locator("#h-tip").innerText();
  }

  /** Walks in a straight line; throws when something is in the way. */
  async walkTo(x: number, z: number): Promise<void> {
    await this.page.keyboard.down("KeyW");
    const arrived = await this.page.evaluate(
      ([goalX, goalZ]) => {
        const game = window.__game;
        const { pos } = game.player;
        const left = () => Math.hypot(goalX - pos[0], goalZ - pos[2]);
        for (let frame = 0; frame < 600 && left() > 0.3; frame++) {
          game.player.yaw = Math.atan2(goalX - pos[0], pos[2] - goalZ);
          game.skipFrames(1, 0.04);
        }
        return left() <= 0.3 || `${pos}`;
      },
      [x, z],
    );
    await this.page.keyboard.up("KeyW");
    if (arrived !== true) throw new Error(`Stuck at ${arrived} on the way to ${x}, ${z}.`);
    await this.wait(0.3);
  }

  async hold(button: "left" | "right", seconds: number): Promise<void> {
    const press = { button: button === "left" ? 0 : 2 };
    await this.page.dispatchEvent("#gl", "mousedown", press);
    await this.wait(seconds);
    await this.page.dispatchEvent("#gl", "mouseup", press);
  }

  /** Draws a frame and answers how many colours it has: a blank or broken picture has few. */
  async look(name: string): Promise<number> {
    const colours = await this.page.evaluate(() => {
      const game = window.__game;
      game.shot();
      const { gl } = game.renderer;
      const pixels = new Uint8Array(game.canvas.width * game.canvas.height * 4);
      gl.readPixels(0, 0, game.canvas.width, game.canvas.height, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
      const error = gl.getError();
      if (error !== gl.NO_ERROR) throw new Error(`A frame left the GL error ${error}.`);
      return new Set(new Uint32Array(pixels.buffer)).size;
    });
    await this.keepPicture(name);
    return colours;
  }

  /** Pictures are kept only where QUENMARL_PICTURES names a folder for them. */
  async keepPicture(name: string): Promise<void> {
    const folder = process.env.QUENMARL_PICTURES;
    if (folder) await this.page.screenshot({ path: join(folder, `${name}.png`) });
  }
}
