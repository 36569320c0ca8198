// The maps that lie over the whole valley, one texel a column, and how to read them.

#include <world-constants>

uniform sampler2D uSurface;   // the smooth ground, one texel a grid corner: see `surfaceAt`
uniform sampler2D uGround;    // see `groundAt`
uniform sampler2D uSoilMap;   // red: moisture
uniform sampler2D uLightMask; // red: how lit the column's windows are
uniform sampler2D uOverlay;   // the overhead map's colour and its strength
uniform float uOverlayOn;

vec4 readMap(sampler2D map, vec2 xz) {
  return textureLod(map, clamp(xz / WORLD_SIZE, 0.0, 1.0), 0.0);
}

// The overhead map holds the colours of its legend, which are the screen's; the scene is lit in linear light.
vec4 overlayAt(vec2 xz) {
  vec4 overlay = readMap(uOverlay, xz);
  return vec4(pow(overlay.rgb, vec3(2.2)), overlay.a);
}

// Lays the overhead map over the land. `facing` is how squarely the light falls on it, which keeps the relief.
vec3 showOverlay(vec3 colour, vec2 xz, float facing) {
  if (xz != clamp(xz, 0.0, WORLD_SIZE)) return colour;
  vec4 overlay = overlayAt(xz);
  return mix(colour, overlay.rgb * (0.55 + 0.45 * facing) * 1.3, overlay.a * 0.72);
}

// r: the ground's height at the corner. The rest is of the cell that starts there. g: its top tile plus 1, or 0 when
// it is not natural ground; b: the water's height or -1; a: the distance to a road, negative for a town street.
vec4 surfaceAt(ivec2 corner) {
  return texelFetch(uSurface, clamp(corner, 0, int(WORLD_SIZE)), 0);
}

// Cells are split along the diagonal from (1, 0) to (0, 1), as the world and the mesher split them.
float surfaceHeight(vec2 xz) {
  ivec2 cell = ivec2(floor(xz));
  vec2 inCell = fract(xz);
  float east = surfaceAt(cell + ivec2(1, 0)).r;
  float south = surfaceAt(cell + ivec2(0, 1)).r;
  if (inCell.x + inCell.y <= 1.0) {
    float origin = surfaceAt(cell).r;
    return origin + (east - origin) * inCell.x + (south - origin) * inCell.y;
  }
  float opposite = surfaceAt(cell + 1).r;
  return opposite + (south - opposite) * (1.0 - inCell.x) + (east - opposite) * (1.0 - inCell.y);
}

const int GROUND_OTHER = 0;
const int GROUND_GRASS = 1;
const int GROUND_PATH = 2;
const int GROUND_DIRT = 3;

struct GroundColumn {
  int kind;        // what its top opaque block is
  float opaqueTop; // that block's y
  float solidTop;  // the y of its top solid block that is neither plant nor leaves
};

GroundColumn groundAt(vec2 xz) {
  vec3 bytes = round(texelFetch(uGround, clamp(ivec2(floor(xz)), 0, int(WORLD_SIZE) - 1), 0).rgb * 255.0);
  return GroundColumn(int(bytes.r), bytes.g, bytes.b);
}

float soilMoisture(vec2 xz) {
  return readMap(uSoilMap, xz).r;
}

// 1 when the lights are on in the column behind a face.
float windowsLitBehind(vec3 world, vec3 normal) {
  return readMap(uLightMask, floor(world.xz - normal.xz * 0.5) + 0.5).r;
}
