// The list of keys in the bottom-right corner, and the small tag that stands there while the list is put away.
// Both name the default keys: they go through `remapKbdTags` when they are written.

const keyRows: readonly [job: string, keys: string[]][] = [
  ["Move", ["W", "A", "S", "D"]],
  ["Jump · sprint", ["Space", "Shift"]],
  ["Crouch", ["C"]],
  ["Harvest, chop, mine", ["LMB"]],
  ["Use, plant, talk", ["RMB"]],
  ["Tools (or wheel)", ["1–0"]],
  ["Pack · drop", ["I", "Q"]],
  ["Truck, doors", ["E"]],
  ["Farm stand", ["F"]],
  ["Rod · rifle", ["R", "V"]],
  ["Quests · hunting", ["J", "L"]],
  ["Businesses", ["B"]],
  ["Messages · map", ["N", "M"]],
  ["Read notification pages", ["Tab"]],
  ["God Mode", ["G"]],
  ["Menu and settings", ["Esc"]],
];

function keyRow([job, keys]: [string, string[]]): string {
  return `<div class="spread"><span>${job}</span><span>${keys.map((key) => `<kbd>${key}</kbd>`).join(" ")}</span></div>`;
}

export const keyCardHTML = `
  <div class="spread key-head"><h3>Keys</h3><span class="desc"><kbd>H</kbd> hides this</span></div>
  ${keyRows.map(keyRow).join("")}`;

export const keyTagHTML = "<span><kbd>H</kbd> keys</span> <span><kbd>Esc</kbd> menu</span>";
