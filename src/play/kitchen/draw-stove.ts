// Drawing a stove with its door, dial, pan and pot, and the board and bowl beside it, as a pose has them.

import type { Rgb } from "../../core/colour";
import type { Vec3 } from "../../core/vec";
import { stoveParts } from "../../models/kitchen/anchors";
import type { CookingPose } from "./cooking/cooking-pose";
import { needleAngle, restingKnife } from "./cooking/cooking-pose";
import { type ApplianceDrawing, frameOrigin } from "./stove/appliance-frame";
import type { ToolSpots } from "./stove/work-surfaces";

const lidAside: Vec3 = [-0.22, 1.005, -0.2];
const boardTurn = 0.08;

/**
 * Draws the parts that are always there and adds what the pose holds. An empty pose leaves the lid
 * on the pot and the oven shut.
 */
export function drawStoveBody(drawing: ApplianceDrawing, pose: CookingPose, heat: number, glow: Rgb): void {
  drawing.add("stove", frameOrigin, glow);
  drawOven(drawing, pose, heat);
  drawPan(drawing, pose);
  drawing.add("pot_lid", pose.lidOff ? lidAside : stoveParts.lid);
  if (pose.soup) drawing.add("pot_soup", stoveParts.pot, pose.soup);
  // Compared with undefined because the angle is 0 when stirring starts, and a plain truth test
  // would hide the spoon then.
  if (pose.spoonPot !== undefined) drawSpoon(drawing, stoveParts.pot, pose.spoonPot, 0.045, -0.004, 1);
}

/** Without a counter, board and bowl come out only while they are used. */
export function drawWorkSurfaces(drawing: ApplianceDrawing, pose: CookingPose, spots: ToolSpots): void {
  if (!spots.small || pose.board) drawBoard(drawing, pose, spots);
  if (!spots.small || pose.bowl) drawBowl(drawing, pose, spots);
}

function drawOven(drawing: ApplianceDrawing, { door = 0, needle, rack, dish }: CookingPose, heat: number): void {
  drawing.add("oven_door", stoveParts.door, null, 0, door);
  // The needle shows only while the door is practically shut. A baking pose sets it; otherwise it
  // follows the stove's heat, up to 0.45 of the dial at heat 1.
  if (door <= 0.05) drawing.add("oven_needle", stoveParts.needle, null, 0, 0, 1, needle ?? needleAngle(0.45 * heat));
  if (rack === undefined) return;
  drawing.add("oven_rack", drawing.beside(stoveParts.rack, 0, 0, rack));
  // The dish's place is reckoned from the rack's, so both slide out together.
  if (dish) drawing.add(dish.model, drawing.beside(stoveParts.rack, 0, 0.006, rack - 0.17), dish.tint);
}

function drawPan(drawing: ApplianceDrawing, { pan }: CookingPose): void {
  drawing.add("skillet", stoveParts.pan);
  if (!pan) return;
  // Each model needs its own clearance above the pan, and the hop of a turn or lift is added to
  // that.
  const raised = (pan.model === "chop_bits" ? 0.012 : 0.021) + pan.hop;
  drawing.add(pan.model, drawing.beside(stoveParts.pan, 0, raised, 0), pan.tint, 0, pan.pitch, pan.scale);
}

function drawBoard(drawing: ApplianceDrawing, { board }: CookingPose, { board: spot, small }: ToolSpots): void {
  const scale = small ? 0.6 : 1;
  const base = small ? 0.005 : 0;
  // The height of the board's upper face, on which knife and food rest: 0.026 at full size, 0.0206
  // on a small surface.
  const top = base + 0.026 * scale;
  drawing.add("cutting_board", drawing.beside(spot, 0, base, 0), null, boardTurn, 0, scale);
  const heel = drawing.beside(spot, -0.13 * scale, top, 0.03 * scale);
  // A quarter turn from the board's own angle sets the knife across it. Without a pose it lies at
  // its resting lift.
  drawing.add("knife", heel, null, boardTurn - Math.PI / 2, board?.knife ?? restingKnife, scale);
  if (!board) return;
  const { cuts, tint } = board;
  // The lump shrinks by 0.26 a cut, through 0.74 and 0.48, and is gone at the third. Meanwhile the
  // bits below grow from 0.67 to 1.01, so one seems to become the other.
  if (cuts < 3) {
    const lump = drawing.beside(spot, 0.03 * scale, top, -0.035 * scale);
    drawing.add("chop_lump", lump, tint, 0.4, 0, scale * (1 - 0.26 * cuts));
  }
  if (cuts > 0) {
    const bits = drawing.beside(spot, -0.09 * scale, top, 0.03 * scale);
    drawing.add("chop_bits", bits, tint, 0, 0, scale * (0.5 + 0.17 * cuts));
  }
}

function drawBowl(drawing: ApplianceDrawing, { bowl }: CookingPose, { bowl: spot, small }: ToolSpots): void {
  const scale = small ? 0.7 : 1;
  drawing.add("mixing_bowl", spot, null, 0, 0, scale);
  if (bowl) drawing.add(bowl.lumpy ? "dough" : "batter", spot, bowl.tint, 0, 0, scale);
  // An idle spoon leans at a fixed angle and further out, while in use it follows the pose on a
  // tighter round.
  drawSpoon(drawing, spot, bowl?.spoon ?? 2.3, (bowl ? 0.055 : 0.07) * scale, 0.078 * scale, scale);
}

/** On its round about a centre, and turned toward it. */
function drawSpoon(
  drawing: ApplianceDrawing,
  centre: Vec3,
  angle: number,
  radius: number,
  raised: number,
  scale: number,
): void {
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  // The turn is taken from the reversed offset, so the spoon faces the centre wherever it is: at
  // angle 0 it stands at +radius along the first axis and is turned by -π/2.
  drawing.add(
    "spoon",
    drawing.beside(centre, radius * cos, raised, radius * sin),
    null,
    Math.atan2(-cos, -sin),
    0,
    scale,
  );
}
