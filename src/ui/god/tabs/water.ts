// The Water tab: every body of water, measure by measure, each rated by its worst.

import type { SeaView } from "../../../api/coast";
import type { FisheryView } from "../../../api/fishery";
import type { HydroView } from "../../../api/nature";
import type { WaterKind } from "../../../core/fish/waters";
import { waterBody } from "../../../core/fish/waters";
import { formatFixed } from "../panels/formats";
import type { PanelTab, TabView } from "../panels/panel-state";
import { markupSlot, panelSection, smallLine, tinted } from "../panels/pieces";
import type { Tone } from "../panels/tones";
import type { WaterLine } from "./water-measures";
import { damLine, flowLine, leachateLine, levelLine, shareLine, temperatureLine, warmingLine } from "./water-measures";

/**
 * The kind selects the `env` readings and the fish health, and through `waterBody` the advisory.
 * Rows may be false or null so that `watersOf` can write a conditional row in place with `&&`;
 * `waterSection` drops those before it rates or draws anything.
 */
type Water = [name: string, kind: WaterKind, lines: (WaterLine | false | null)[]];

/**
 * Both lists are indexed by `WaterGrade`, so their order must stay 0 good, 1 fair, 2 poor, as
 * `gradeBy` returns it.
 */
const gradeWords = ["good", "fair", "poor"];
const gradeTones: readonly Tone[] = ["good", "warn", "bad"];

export const waterTab: PanelTab = {
  id: "water",
  label: "Water",
  // The legend is fixed text. `renderWater` fills only the slot named "waters", so the name here
  // and the one in `setHtml` must agree.
  paneMarkup: () =>
    smallLine(
      `Each body of water as it is today. ${tinted("good", "Green")} is good, ${tinted("warn", "amber")} fair, ` +
        `${tinted("bad", "red")} poor. Levels run from 0 (none) to about 1.5 (very high).`,
    ) + markupSlot("waters"),
  render: renderWater,
};

function renderWater({ pane, sim }: TabView): void {
  const { fishery, hydro, sea, time } = sim;
  const sections = watersOf(fishery, hydro, sea).map((water) => waterSection(water, fishery, time.day));
  pane.setHtml("waters", sections.join(""));
}

/**
 * The order of the tuples is the order on screen, and the order within each is that of its rows.
 * Readings shared by several waters are graded once up front and the same line object is reused,
 * so a line must not be changed in place.
 */
function watersOf({ env, iceTamarack }: FisheryView, hydro: HydroView, sea: SeaView): Water[] {
  // The limits are passed in because they differ by water: 19 degrees is good in the lake (22,
  // 26), fair in the creek (16, 20) and poor in the alpine lake (14, 18).
  const temperature = (kind: WaterKind, warm: number, hot: number) => temperatureLine(env[kind].T, warm, hot);
  const algae = (kind: WaterKind) => levelLine("Algae", env[kind].algae);
  const chemicals = (kind: WaterKind) => levelLine("Chemicals", env[kind].chem);
  const silt = (kind: WaterKind) => levelLine("Silt", env[kind].silt);
  const basics = (kind: WaterKind, warm: number, hot: number) => [
    temperature(kind, warm, hot),
    algae(kind),
    chemicals(kind),
  ];
  const mercury = levelLine("Mercury", env.mercury);
  const stream = (kind: WaterKind) => [silt(kind), flowLine(env[kind].flow), mercury];
  // The sea starts at 0.3 and follows the fresh water's mercury at under a third of its rate. At
  // `env.mercury` 1 the sea reads 0.6, which is fair, while the fresh waters are already poor.
  const seaMercury = levelLine("Mercury", 0.3 + 0.3 * env.mercury);
  const seaNutrients = levelLine("Nutrients", sea.nutrients);
  // `lakePct` is already a percentage, so its limits are 85 and 65 and its text is made here; the
  // default text of `shareLine` is for fractions such as `sea.quality`.
  const level = shareLine("Level", hydro.lakePct, 85, 65, `${formatFixed(hydro.lakePct)}% of normal`);
  // In the lake's list this row is copied with `local` set, so 4 degrees at the pipe shows as a
  // red row but leaves the lake's own rating alone.
  const outfall = warmingLine("Data center outfall", env.outfallWarm, " at the pipe");
  // This also decides whether the beaver pond lists chemicals: while the leak is too small for a
  // line, the null takes the place of that row too.
  const leachate = leachateLine(env.leach);
  // biome-ignore format: table
  return [
    ["Farm pond", "pond", [...basics("pond", 22, 26), silt("pond"), mercury]],
    ["Lake Dazediraz", "lake", [
      ...basics("lake", 22, 26), levelLine("Nutrients", hydro.nutrients), silt("lake"), mercury, level,
      outfall && { ...outfall, local: true },
    ]],
    ["River", "river", [...basics("river", 22, 26), ...stream("river"), levelLine("Trash", env.trash)]],
    ["Creek", "creek", [...basics("creek", 16, 20), ...stream("creek")]],
    ["Tamarack Lake", "alpine", [...basics("alpine", 14, 18), mercury, iceTamarack && { name: "Ice", grade: 0, text: "frozen over" }]],
    ["Tamarack Creek", "mtcreek", [
      ...basics("mtcreek", 16, 20), ...stream("mtcreek"), warmingLine("Hall C cooling water", env.tamarackWarm), leachate,
    ]],
    ["The beaver pond", "beaver", [
      temperature("beaver", 18, 22), algae("beaver"), leachate && chemicals("beaver"), silt("beaver"),
      damLine(env.beaverDam), mercury,
    ]],
    ["Harbor", "harbor", [
      ...basics("harbor", 20, 24), seaNutrients, levelLine("Fish waste and cannery water", env.harbor.dirtySea ?? 0), seaMercury,
    ]],
    ["The sea", "inshore", [...basics("inshore", 20, 24), seaNutrients, shareLine("Water quality", sea.quality, 0.8, 0.55), seaMercury]],
  ];
}

function waterSection([name, kind, measured]: Water, { healthNow, advisory }: FisheryView, today: number): string {
  // Compared with undefined, not tested for truth, because a health of 0 is a real reading and
  // must give a poor row.
  const health = healthNow[kind];
  const lines = [...measured, health !== undefined && shareLine("Fish health", health, 0.75, 0.5)].filter(
    (line) => line !== false && line !== null,
  );
  // A local line counts as good here: grades 0 and 1 with a local 2 give 1, fair. The list must
  // not be empty, since `Math.max` of nothing is -Infinity and matches no word or tone; the
  // unconditional temperature and algae rows see to that.
  const worst = Math.max(...lines.map(({ grade, local }) => (local ? 0 : grade)));
  // The advisory is a day that must still lie ahead: with 12 the warning shows on day 11 and is
  // gone on day 12.
  const warning = advisory[waterBody[kind]] > today ? ` ${tinted("bad", "· fish advisory")}` : "";
  const rows = lines.map(
    (line) =>
      `<tr><td class="qmg-mut">${line.name}</td><td class="r qmg-${gradeTones[line.grade]}">${line.text}</td></tr>`,
  );
  const heading = `${name} ${tinted(gradeTones[worst], gradeWords[worst])}${warning}`;
  return panelSection(heading, `<table class="qmg-tbl">${rows.join("")}</table>`);
}
