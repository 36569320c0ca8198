// What every table of story writers is.

import type { SimContext } from "../../../kernel/context";
import type { Article } from "../article";

/** A writer for each kind of story. It gives null when there is nothing to print. */
export type Writers<Facts> = { [Kind in keyof Facts]: (ctx: SimContext, facts: Facts[Kind]) => Article | null };

/** The text and weight of an article whose category and cooldown its table supplies. */
export type Copy = Pick<Article, "severity" | "headline" | "body">;
