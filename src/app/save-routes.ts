// What a "/save/<key>" request means. The page's desktop fetcher and the local launcher both answer by this.
import type { DesktopBridge } from "../api/desktop";
import { isLongText } from "../core/long-text";

/** Whoever keeps the files, under the names that the bridge gives its operations. */
export type SaveFiles = Pick<DesktopBridge, "readSave" | "writeSave" | "preserveSave" | "removeSave">;

const saveAddress = /^\/save\/([^/?]+)(\?backup=1|\?preserve=1)?$/;

/** Answers the text that was read, null when that file is missing, and the empty text for all other operations. */
export async function serveSaveRequest(
  files: SaveFiles,
  address: string,
  method = "GET",
  body?: unknown,
): Promise<string | null> {
  const match = saveAddress.exec(address);
  if (!match) throw new TypeError("Unsupported desktop save request.");
  const key = decodeURIComponent(match[1]);
  const query = match[2] ?? "";

  if (method === "GET" && query !== "?preserve=1") return (await files.readSave(key, query === "?backup=1")) ?? null;
  if (method === "PUT" && query === "" && isLongText(body)) await files.writeSave(key, body);
  else if (method === "POST" && query === "?preserve=1") await files.preserveSave(key);
  else if (method === "DELETE" && query === "") await files.removeSave(key);
  else throw new TypeError("Unsupported desktop save operation.");
  return "";
}
