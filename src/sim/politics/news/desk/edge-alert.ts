// An alert that is told when it begins, and perhaps when it ends, but not for as long as it lasts.

import type { SimContext } from "../../../kernel/context";
import type { AlertName } from "../news-state";

/** The flag moves whether or not the action's item is published. */
export function edgeAlert(
  ctx: SimContext,
  name: AlertName,
  holds: boolean,
  rise?: () => void,
  fall?: () => void,
): void {
  const { flags } = ctx.S.newsState;
  if (holds === (flags[name] ?? false)) return;
  flags[name] = holds;
  (holds ? rise : fall)?.();
}
