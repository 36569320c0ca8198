// A block of pine foliage is drawn as a bough that runs from the trunk out into it, or, at the trunk itself, as
// drooping sprigs. A bough's code is 4 x heading + kind; its style is the card's number and a finer heading above it.

#include <noise>
#include <chunk-codes>

const uint BOUGH_EDGE = 0u;   // the rim of a whorl
const uint BOUGH_TOP = 1u;    // its upper side
const uint BOUGH_LEADER = 2u; // in line with the trunk
const uint BOUGH_INSIDE = 3u;

// The direction from the trunk to the block.
float boughHeading(uint code, uint style) {
  return (float(code >> 2) + float(style >> 2) / 16.0) * (TWO_PI / 32.0);
}

// Cards 2 and 3 of an edge are the two halves of one bough, tented down from its spine.
bool isFoldedBough(uint code, uint style) {
  return (code & 3u) == BOUGH_EDGE && (style & 3u) >= 2u;
}

struct Sprig {
  float heading;
  float droop; // radians below level
  float len;
  float width;
  float push;  // out from the block's centre
  float lift;  // and up from it
};

Sprig sprigShape(uint kind, float heading, float radius, vec3 rolls) {
  if (kind == BOUGH_LEADER) return Sprig(heading, 1.0 + 0.2 * rolls.y, 1.25, 0.85, 0.1, 0.15);
  if (kind == BOUGH_INSIDE) return Sprig(heading + 2.0 * (rolls.x - 0.5), 0.3, 1.4, 1.3, 0.0, 0.1);

  // Close to the trunk means near the cone's apex, where sprigs are short and steep.
  float apex = fadeOut(1.0, 2.4, radius);
  float shortening = 1.0 - 0.4 * apex;
  float width = (1.3 + 0.3 * rolls.x) * (1.0 - 0.3 * apex);
  heading += 0.45 * (rolls.x - 0.5);
  if (kind == BOUGH_TOP) {
    heading += rolls.y < 0.5 ? -0.75 : 0.75;
    return Sprig(heading, 0.2 + 0.12 * rolls.y, (1.3 + 0.35 * rolls.z) * shortening, width, 0.12, 0.38);
  }
  float droop = 0.42 + 0.22 * rolls.y + 0.08 * clamp(radius - 1.5, 0.0, 2.0) + 0.4 * apex;
  return Sprig(heading, droop, (1.6 + 0.35 * rolls.z) * shortening, width, 0.32 - 0.15 * apex, 0.32);
}

// A corner of a free sprig, from the block's centre. It is shaded as part of the tree's cone.
vec3 sprigCorner(Sprig sprig, vec2 onCard, float radius, float roll, out vec3 normal) {
  vec3 outward = vec3(cos(sprig.heading), 0.0, sin(sprig.heading));
  vec3 side = vec3(-outward.z, 0.0, outward.x);
  vec3 slope = outward * cos(sprig.droop) - UP * sin(sprig.droop);
  vec3 upper = cross(side, slope);
  vec3 across = side * cos(0.32 * roll) + upper * sin(0.32 * roll);
  vec3 cone = outward * min(radius, 1.0) * (0.38 + 0.2 * onCard.y) + UP * (0.55 - 0.26 * onCard.y);
  normal = normalize(0.48 * upper + cone + 0.65 * onCard.x * across);
  vec3 anchor = outward * sprig.push + UP * (sprig.lift + 0.16 * roll);
  return anchor + across * onCard.x * sprig.width + slope * (onCard.y + 0.2) * sprig.len;
}

// A corner of a whole bough, from the block's centre: narrow at its root on the trunk, wide at its hanging tip.
vec3 boughCorner(float heading, vec2 onCard, float radius, float card, float fold, vec3 rolls, out vec3 normal) {
  vec3 outward = vec3(cos(heading), 0.0, sin(heading));
  vec3 side = vec3(-outward.z, 0.0, outward.x);
  float along = onCard.y + 0.5;
  vec3 root = UP * 0.24 - outward * radius;
  float hang = 0.32 + 0.19 * radius + 0.16 * rolls.y + 0.12 * card;
  vec3 tip = outward * (0.46 + 0.13 * rolls.z) + side * (card - 0.5) * 0.26 - UP * hang;
  float across = onCard.x * mix(0.42, 1.65 + 0.10 * radius, along);
  normal = normalize(outward * (0.22 + 0.12 * along) + UP * 0.92 + 0.85 * onCard.x * side);
  return mix(root, tip, along) + side * across - UP * fold * abs(across);
}

// `radius` is the block's distance from the trunk.
vec3 pineCard(vec3 block, uint code, uint corner, uint style, float radius, out float jitter, out vec3 normal) {
  uint kind = code & 3u;
  bool folded = isFoldedBough(code, style);
  float card = folded ? 0.0 : float(style & 3u);
  float seed = sineHash(block);
  vec3 rolls = fract(vec3(91.7, 17.3, 53.1) * seed + vec3(0.37, 0.61, 0.29) * card);
  jitter = rolls.z;

  vec2 onCard = cornerPlace(corner) - 0.5;
  float heading = kind == BOUGH_LEADER ? 2.094 * card + TWO_PI * seed : boughHeading(code, style);
  if (kind == BOUGH_LEADER || radius <= 0.1) {
    return block + 0.5 + sprigCorner(sprigShape(kind, heading, radius, rolls), onCard, radius, rolls.x - 0.5, normal);
  }
  if (folded) onCard.x = 0.5 * (onCard.x + float(style & 1u)) - 0.25;
  return block + 0.5 + boughCorner(heading, onCard, radius, card, folded ? 0.38 : 0.0, rolls, normal);
}
