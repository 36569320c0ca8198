// The words that steer an item. Whoever writes a headline chooses by them whether it reaches the chronicle,
// and whether the newspaper's owner may bury it.

/** A major item with one of these in its headline is chronicled. */
export const dramaticHeadline = wholeWords([
  "passes|fails|ousts|re-elected|elected|vetoes|opens|launches|bankrupt|files for|buys|closes|flood|dies",
  "race for mayor|forecloses|strike",
]);

/** An item with one of these in its headline is bad news for whoever it names. */
export const badNewsPattern = wholeWords([
  "fined?|leak|spill|smog|lays? off|layoffs?|cuts? \\d+ jobs|strike|outage|in the red|bankrupt|protest|complain",
  "inspect|advisory|closes?|toxic|flood|dies|death|ash|soot|trips offline|rejected|fails",
]);

function wholeWords(alternatives: readonly string[]): RegExp {
  return new RegExp(`\\b(?:${alternatives.join("|")})\\b`, "i");
}
