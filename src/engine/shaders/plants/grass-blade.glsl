// One blade of tall grass: a strip that tapers to a point and bends forward along a parabola.

#include <math>
#include <cell-hash>
#include <chunk-codes>

// Sections 0 and 1 are a blade's lower and upper half.
const uint WHOLE_BLADE = 2u;

// How far up the blade a corner lies, 0 to 1.
float bladeRise(uint corner, uint section) {
  float top = cornerPlace(corner).y;
  return section == WHOLE_BLADE ? top : (float(section) + top) * 0.5;
}

// `cell` is the world corner of the blade's cell. `style` holds the blade's number, and its tuft's profile above it.
vec3 groundcoverBladeVertex(vec3 cell, uint corner, uint style, uint rootFraction, uint section) {
  uint seed = saltSeed(cellSeed(ivec2(cell.xz)), style & 15u);
  uint profile = style >> 4;
  vec2 root = 0.5 + (vec2(gcHash(seed, 1u), gcHash(seed, 7u)) - 0.5) * 0.70;
  vec2 across = unitAt(gcHash(seed, 13u) * TWO_PI);
  float vigour = gcHash(seed, 29u);
  float height = (0.43 + 0.39 * gcHash(seed, 19u)) * (profile == 1u ? 0.56 : profile == 2u ? 1.10 : 1.0);

  float rise = bladeRise(corner, section);
  float width = (0.024 + 0.020 * vigour) * 1.65 * max(0.018, 1.0 - rise * rise);
  float lean = (0.07 + 0.22 * vigour) * height * rise * rise;
  vec2 offset = root + across * (cornerPlace(corner).x - 0.5) * width + quarterTurn(across) * lean;
  return cell + vec3(offset.x, float(rootFraction) / 256.0 + rise * height, offset.y);
}
