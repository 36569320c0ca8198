// How the player's children greet their parent, from their first words to their grown-up years. As all small talk, every
// line fits a bubble.

interface Stage {
  /** The age at which the next stage begins. */
  until: number;
  lines: readonly string[];
}

// biome-ignore format: table
const stages: readonly Stage[] = [
  { until: 6, lines: ["You're home! Up! Up!", "I helped the cow. Now she's wet.", "I found a worm. His name is Gary. He lives in my pocket."] },
  { until: 13, lines: [
    "Can I come out to the fields with you? I won't touch anything. Much.",
    "I did my homework. Most of it. The top part.", "When I'm big, I'm going to drive the truck.",
  ] },
  { until: 18, lines: [
    "Hey. Is there anything to eat?", "I fed the cows. You're welcome.",
    "Everybody says I smell of cow. I tell them it's the smell of money.",
  ] },
  { until: Infinity, lines: [
    "Need a hand out there today?", "Sit down for a minute. The field won't run away.",
    "I could run this place by now, you know. Nearly.",
  ] },
];

export function ownChildHellos(age: number): readonly string[] {
  return stages.find(({ until }) => age < until)?.lines ?? [];
}
