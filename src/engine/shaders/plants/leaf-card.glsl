// A broadleaf block is drawn as up to three cards, each a little larger than the block, pushed out of the crown,
// tilted toward the outside and turned at random by a hash of the block.

#include <noise>
#include <chunk-codes>

// `code` is 3 x direction + card; the direction out of the crown is one of the 27 steps of a 3 x 3 x 3 neighbourhood.
// `twigAngle` is where bare twigs point on the card: 0 up it, a quarter turn across it.
vec3 leafCard(vec3 block, uint code, uint corner, bool birch, out float jitter, out vec3 normal, out float twigAngle) {
  float card = float(code % 3u);
  uint direction = code / 3u;
  vec3 openSide = vec3(direction % 3u, direction / 3u % 3u, direction / 9u) - 1.0;
  bool enclosed = openSide == vec3(0.0);
  vec3 outward = enclosed ? UP : normalize(openSide);

  float seed = sineHash(block);
  float sizeRoll = fract(91.7 * seed + 0.31 + 0.17 * card);
  float spinRoll = fract(17.3 * seed + 0.77 + 0.29 * card);
  jitter = fract(53.1 * seed + 0.43 * card);
  float tiltRoll = fract(37.7 * jitter + 0.13);

  float tilt = 2.0 * tiltRoll - 1.0;
  vec2 level = unitAt(TWO_PI * jitter) * sqrt(max(1.0 - tilt * tilt, 0.0));
  vec3 scatter = vec3(level.x, tilt, level.y);

  vec3 facing = normalize(0.8 * outward + scatter + vec3(0.0, 0.001, 0.0));
  vec3 side = normalize(cross(abs(facing.y) < 0.9 ? UP : vec3(1.0, 0.0, 0.0), facing));
  vec2 spin = unitAt(TWO_PI * spinRoll);
  vec3 across = side * spin.x + cross(facing, side) * spin.y;
  vec3 along = cross(facing, across);

  // The normal leans outward at the corners, so that a flat card takes the broad light of a round crown.
  vec2 onCard = cornerPlace(corner) - 0.5;
  normal = normalize(0.85 * outward + 0.25 * scatter + 0.38 * UP + 0.72 * (onCard.x * across + onCard.y * along));

  vec3 twig = normalize(outward + 0.7 * UP + 0.3 * scatter) + 0.4 * UP;
  twigAngle = atan(dot(twig, across), dot(twig, along));

  float size = birch ? 1.46 + 0.24 * sizeRoll : 1.64 + 0.26 * sizeRoll;
  vec3 centre = block + 0.5 + (vec3(spinRoll, tiltRoll, sizeRoll) - 0.5) * 0.34;
  if (!enclosed) centre += outward * (0.24 + 0.18 * sizeRoll);
  return centre + (onCard.x * across + onCard.y * (0.85 + 0.12 * tiltRoll) * along) * size;
}
