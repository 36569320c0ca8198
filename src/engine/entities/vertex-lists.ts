// Which of a mesh's lists say anything. An attribute without a buffer reads (0, 0, 0, 1): the record of a vertex that
// belongs to no part, and the slot of one that keeps its colour. So trees and most props need neither list, and take a
// third less memory.
import type { MeshData } from "../../core/model-mesh";

export function hasParts({ part }: MeshData): boolean {
  for (let at = 0; at < part.length; at += 4) {
    if (part[at] !== 0 || part[at + 1] !== 0 || part[at + 2] !== 0 || part[at + 3] !== 1) return true;
  }
  return false;
}

export function hasSlots({ s }: MeshData): boolean {
  for (let vertex = 0; s && vertex < s.length; vertex++) if (s[vertex] !== 0) return true;
  return false;
}
