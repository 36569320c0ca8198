// One person's mesh as a job: the same on the page and in the worker.

import type { MeshData } from "../../core/model-mesh";
import { errorText } from "../../core/text";
import { buildPersonFaceted } from "../../models/people/person";

/** The mesh's lists, or in `error` why there are none. */
export type BuiltPerson = { key: string } & (MeshData | { error: string });

export function buildPersonJob(key: string): BuiltPerson {
  try {
    const { p, n, c, part, s } = buildPersonFaceted(key);
    return { key, p, n, c, part, s };
  } catch (error) {
    return { key, error: errorText(error) };
  }
}
