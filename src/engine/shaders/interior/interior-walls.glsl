// A room's wall: its pattern, with wainscot and skirting at the floor and a cornice under the ceiling.

#include <wall-patterns>

// The mesher's info bits on a wall.
const uint WALL_ROW_BITS = 3u; // how many blocks above the floor, up to 3
const uint WALL_TOP_ROW = 4u;
const uint WALL_CHIMNEY = 8u;
const uint WALL_DOOR_JAMB = 16u;

const float RAIL_HEIGHT = 0.8;
const float SKIRTING_HEIGHT = 0.125;
const float CORNICE_FOOT = 0.885;

vec3 wainscotPaint(int wainscot, vec3 paint, vec2 p, float fw) {
  if (wainscot == WAINSCOT_BEAD) return beadboard(paint, p, fw);
  if (wainscot == WAINSCOT_TILE) return tiledWall(paint, mix(paint, vec3(0.5), 0.35), p, fw);
  return panels(paint * (0.98 + 0.03 * speckle(p * vec2(20.0, 4.0), fw)), p.x, fract(p.y), 0.55, 0.17, 0.7, fw);
}

vec3 addWainscot(vec3 wall, vec3 wainscot, vec3 trim, float height, float fw) {
  float railShadow = 1.0 - 0.12 * band(height, 0.77, RAIL_HEIGHT, fw);
  wall = mix(wall, wainscot * railShadow, below(height, RAIL_HEIGHT, fw));
  float moulding = height > RAIL_HEIGHT + 0.04 ? 1.1 : height < RAIL_HEIGHT + 0.012 ? 0.8 : 0.97;
  return mix(wall, trim * moulding, band(height, RAIL_HEIGHT, 0.855, fw));
}

// From the floor up: the shoe, the board, and its moulded cap.
vec3 addSkirting(vec3 wall, vec3 trim, float height, float fw) {
  float moulding = height < 0.012 ? 0.8 : height < 0.105 ? 0.98 : height < 0.118 ? 1.12 : 0.88;
  wall *= 1.0 - 0.12 * band(height, SKIRTING_HEIGHT, 0.14, fw);
  return mix(wall, trim * moulding, below(height, SKIRTING_HEIGHT, fw));
}

// From the wall up: a bead, a cove, and a fillet.
vec3 addCornice(vec3 wall, vec3 trim, float height, float fw) {
  float moulding = height < 0.9 ? 1.05 : height < 0.965 ? mix(0.8, 1.06, (height - 0.9) / 0.065) : 0.92;
  wall *= 1.0 - 0.1 * band(height, 0.86, CORNICE_FOOT, fw);
  return mix(trim * moulding, wall, below(height, CORNICE_FOOT, fw));
}

// `p` is (metres along the wall, world height). `height` is that within the block: with multisampling `p` reaches a
// little beyond the face, where its fraction would wrap.
vec3 inWall(uint style, uint info, vec2 p, float height, float fw) {
  if ((info & WALL_CHIMNEY) != 0u) return fieldstone(p, fw);
  vec3 trim = styleColour(style, ROW_TRIM);
  if ((info & WALL_DOOR_JAMB) != 0u) return trim * (0.97 + 0.04 * speckle(p * vec2(6.0, 40.0), fw));

  int pattern = styleCode(style, ROW_WALL);
  vec3 wall = wallPaint(pattern, styleColour(style, ROW_WALL), styleColour(style, ROW_WALL_ACCENT), p, fw);
  if ((info & WALL_ROW_BITS) == 0u) {
    int wainscot = styleCode(style, ROW_WALL_ACCENT);
    if (wainscot != WAINSCOT_NONE && height < 0.9) {
      wall = addWainscot(wall, wainscotPaint(wainscot, styleColour(style, ROW_WAINSCOT), p, fw), trim, height, fw);
    }
    wall = addSkirting(wall, trim, height, fw);
  }
  return (info & WALL_TOP_ROW) != 0u ? addCornice(wall, trim, height, fw) : wall;
}
