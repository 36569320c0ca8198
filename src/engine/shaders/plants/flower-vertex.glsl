// One corner of a flower's stem, petal, centre or leaf. Each flower is turned, sized and shifted by its cell.

#include <math>
#include <cell-hash>
#include <chunk-codes>
#include <tile-constants>
#include <flower-table>

vec3 roundedFlowerVertex(
  vec3 cell, uint part, uint corner, uint rootFraction, uint tile, out vec3 normal, out uint region
) {
  ivec2 column = ivec2(cell.xz);
  part = min(part, FLOWER_PARTS - 1u);
  region = FLOWER_R[part];
  vec3 point = FLOWER_P[4u * part + corner];
  if (tile == TILE_FLOWER_WILTED) {
    point.y *= 0.64;
    if (region != INFO_STEM) point.xz *= 0.58;
  }

  float angle = flowerRand(column, 1u) * TWO_PI;
  normal = FLOWER_N[part];
  normal.xz = turn(normal.xz, angle);

  vec2 root = 0.5 + (vec2(flowerRand(column, 7u), flowerRand(column, 19u)) - 0.5) * 0.12;
  vec2 offset = root + turn(point.xz, angle);
  float height = point.y * (0.88 + 0.20 * flowerRand(column, 13u));
  return cell + vec3(offset.x, float(rootFraction) / 256.0 + height, offset.y);
}
