// One process at a time for a folder. The lock is something that the kernel holds for the process, never a mark on
// disk, so it ends with the process however that ends.
import { createHash } from "node:crypto";
import { constants, openSync, realpathSync } from "node:fs";
import { createServer } from "node:net";
import { join } from "node:path";
import { isRecord } from "../../core/json";

/** The flag of macOS and the BSDs that locks a file as it is opened. Node has no name for it. */
const openWithExclusiveLock = 0x20;

/** Locks an existing folder for the life of this process. False when another process holds it. */
export async function takeInstanceLock(folder: string): Promise<boolean> {
  const name = `quenmarl-${createHash("sha256").update(realpathSync.native(folder)).digest("hex").slice(0, 32)}`;
  try {
    if (process.platform === "win32") await occupy(`\\\\.\\pipe\\${name}`);
    // A leading zero byte names a socket that has no file.
    else if (process.platform === "linux") await occupy(`\0${name}`);
    else openSync(join(folder, "instance.lock"), constants.O_CREAT | constants.O_NONBLOCK | openWithExclusiveLock);
    return true;
  } catch (error) {
    if (isRecord(error) && (error.code === "EADDRINUSE" || error.code === "EAGAIN")) return false;
    throw error;
  }
}

/** Holds a local socket's name. Nothing is ever read from it. */
function occupy(socketName: string): Promise<void> {
  return new Promise((resolve, reject) => {
    createServer((visitor) => visitor.destroy())
      .once("error", reject)
      .listen(socketName, resolve)
      .unref();
  });
}
