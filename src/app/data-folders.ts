// Where the game keeps a player's files. The desktop shell and the local launcher share these folders.
import { join } from "node:path";

export interface DataFolders {
  /** The page engine's whole profile, and the fullscreen memory. */
  profile: string;
  saves: string;
}

/** `localAppData` wins over the system's per-user folder unless it is empty. */
export function dataFolders(localAppData: string | undefined, userDataFolder: string): DataFolders {
  const dataRoot = join(localAppData || userDataFolder, "Quenmarl");
  return { profile: join(dataRoot, "DesktopProfile"), saves: join(dataRoot, "Saves") };
}
