/** 0 to 1: how far the yards are drawn, and at 0 that nobody works in them. The game sets it from "People nearby". */
export const townDetail = { detail: 1 };
