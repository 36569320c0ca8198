// The marks on the compass: the valley's landmarks, the businesses that are open now, and where the quest card leads.
import type { CompassMark } from "../../api/hud";
import type { CivicApi } from "../../api/quests";
import { valleyPoint } from "../../core/valley/dimensions";
import { coalMine } from "../../core/valley/layout";
import { lotDefs } from "../../core/valley/lots";
import type { GameContext } from "../state";

const landmarks: readonly CompassMark[] = [
  mark("Farm stand", valleyPoint(64.5, 171), "🧺"),
  mark("Harvest Market (sells crops)", valleyPoint(220, 208), "🛒"),
  mark("Town Hall", valleyPoint(264, 154), "🏛"),
  mark("Clinic", valleyPoint(271, 208), "✚"),
  mark("Coal plant", valleyPoint(340, 267), "🏭"),
  mark("Cumulus Data", valleyPoint(344, 182), "🖥"),
  mark("Brightline factory", valleyPoint(347, 132), "⚙"),
  mark("The Copper Kettle", valleyPoint(255, 261), "🍽"),
  mark("Timberline Lumber (buys logs)", valleyPoint(153, 112), "🪵"),
  mark("Lumen Computing (buys rare earths)", valleyPoint(436, 201), "💻"),
  mark("Westridge Minerals (buys ore, stone)", valleyPoint(67, 423), "⛏"),
];

// biome-ignore format: table
const iconsByUse = new Map(Object.entries({
  trashco: "🚛", bakery: "🥖", cafe: "☕", bar: "🍺", pharmacy: "💊", hardware: "🔨", feedstore: "🌾",
  dealership: "🚙", gas: "⛽", school: "🏫", chemical: "⚗", cement: "🏗", battery: "🔋", recycling: "♻",
  landfill: "🗑", huntstore: "🦌", police: "🚓",
}));

type CompassGame = Pick<GameContext, "sim" | "compassMarks" | "_compassKey"> & { civic: Pick<CivicApi, "quest"> };

/** The very same list as before while nothing has changed, so that the HUD can keep its elements. */
export function buildCompass(game: CompassGame): readonly CompassMark[] {
  const { lots, mine } = game.sim;
  const marks = [...landmarks];
  for (const { id, door } of lotDefs) {
    const { status, use, name } = lots[id];
    const icon = status === "built" && use && iconsByUse.get(use);
    if (icon) marks.push(mark(name || use, door, icon));
  }
  if (mine.status === "operating") marks.push(mark(mine.name || "Mine", coalMine.gate, "⛏"));

  const goal = game.civic.quest?.mark;
  if (goal) marks.push(goal);

  const key = marks.map(({ name, x, z }) => `${name} ${Math.round(x)},${Math.round(z)}`).join("|");
  if (key === game._compassKey) return game.compassMarks;
  game._compassKey = key;
  return marks;
}

function mark(name: string, [x, z]: readonly [number, number], icon: string): CompassMark {
  return { name, x, z, icon };
}
