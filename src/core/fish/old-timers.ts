// The valley's old hands. They hold the first records for fish and produce, and fill a derby that nobody else enters.

// biome-ignore format: list
export const oldTimerNames: readonly string[] = [
  "Rize Ruzir", "Ruzir Ovezaveve", "Walt Kowalski", "Ruviva Zivurivid", "Zoro Zarazav", "Vurevu Zidid", "Daz Urovozere",
  "Bea Okafor", "Rev Iviveve", "Dera Dezavu", "Zazu Zarod", "Zeru Dezuru", "Vir Overidad", "Ida Mae Colby",
  "Dazu Vazize",
];
