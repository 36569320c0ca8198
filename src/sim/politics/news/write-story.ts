// The story writer. The town's modules write no news of their own for the common events: they report a kind of
// story with its facts, and one of the tables in `writers/` makes at most one item of it.

import type { SimContext } from "../../kernel/context";
import { publish } from "./article";
import type { Stories } from "./stories";
import { billWriters } from "./writers/bills";
import { firmWriters } from "./writers/firms";
import { growthWriters } from "./writers/growth";
import { industryWriters } from "./writers/industry";
import { landWriters } from "./writers/land";
import { peopleWriters } from "./writers/people";
import { playerWriters } from "./writers/player";
import { townHallWriters } from "./writers/town-hall";
import type { Writers } from "./writers/writer";

const writers: Writers<Stories> = {
  ...landWriters,
  ...industryWriters,
  ...firmWriters,
  ...growthWriters,
  ...peopleWriters,
  ...billWriters,
  ...townHallWriters,
  ...playerWriters,
};

export function writeStory<Kind extends keyof Stories>(ctx: SimContext, kind: Kind, facts: Stories[Kind]): void {
  if (!Object.hasOwn(writers, kind)) return;
  const article = writers[kind](ctx, facts ?? ({} as Stories[Kind]));
  publish(ctx, article && Object.hasOwn(playerWriters, kind) ? { ...article, about: "player" } : article);
}
