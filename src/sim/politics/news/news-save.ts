// The news of a new town.

import type { SimContext } from "../../kernel/context";
import { newNewsState } from "./news-state";

export function initNews({ S: state }: SimContext): void {
  state.news = [];
  state.newsState = newNewsState();
}
