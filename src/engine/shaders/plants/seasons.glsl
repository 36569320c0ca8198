// Decides for every texel of foliage what it shows at this time of year: a green leaf, a turned one, a bare twig or
// nothing. Leaves come and go in patches, so that a crown thins and fills gradually.

#include <noise>
#include <chunk-codes>
#include <leaf-phase>
#include <tree-foliage>
#include <ground-plants>

const int SHOWS_NOTHING = 0;
const int SHOWS_PAINTED = 1; // the texel as it is: needles, or the stem of a young tree
const int SHOWS_GREEN_LEAF = 2;
const int SHOWS_TURNED_LEAF = 3;
const int SHOWS_TWIG = 4;

struct FoliageTexel {
  int shows;
  float amount; // a green leaf's freshness; a turned leaf's colour stage
  vec3 colour;  // of a turned leaf or a twig
};

const FoliageTexel EMPTY_TEXEL = FoliageTexel(SHOWS_NOTHING, 0.0, vec3(0.0));
const FoliageTexel PAINTED_TEXEL = FoliageTexel(SHOWS_PAINTED, 0.0, vec3(0.0));
// The colour stage of a dry leaf left from last year.
const float DEAD_LEAF_STAGE = 1.15;

// `angle` is counted from straight up the card.
vec2 twigEnd(vec2 start, float angle, float len) {
  return start + vec2(sin(angle), cos(angle)) * len;
}

// The signed distance to a limb with four branches, each with two twigs. `q` runs across the card (-0.5 to 0.5) and
// up it (0 to 1); `footprint` is a pixel's size there, and nothing gets much thinner than that.
float twigDist(vec2 q, float seed, float footprint, out float shade) {
  vec3 widths = max(vec3(0.026, 0.015, 0.009), vec3(0.7, 0.65, 0.6) * footprint);
  vec2 foot = vec2(0.0, -0.05);
  vec2 tip = vec2((seed - 0.5) * 0.35, 0.9);
  float nearest = segmentDistance(q, foot, tip) - widths.x * (1.0 - 0.45 * saturate(q.y));
  shade = 0.85;

  for (int branch = 0; branch < 4; branch++) {
    float roll = fract(seed * (7.3 + 3.1 * float(branch)) + 0.37 * float(branch));
    float height = 0.14 + 0.19 * float(branch) + 0.07 * roll;
    float side = (branch % 2 == 0) == (seed > 0.5) ? 1.0 : -1.0;
    float angle = side * (0.5 + 0.45 * roll);
    float len = (1.0 - height) * (0.5 + 0.35 * roll);
    vec2 start = mix(foot, tip, height);
    vec2 end = twigEnd(start, angle, len);
    vec2 fork = mix(start, end, 0.45 + 0.2 * roll);

    float forkTwig = segmentDistance(q, fork, twigEnd(fork, angle - side * (0.55 + 0.3 * roll), 0.5 * len));
    float tipTwig = segmentDistance(q, end, twigEnd(end, angle + 0.4 * side, 0.3 * len));
    float toBranch = min(segmentDistance(q, start, end) - widths.y, min(forkTwig, tipTwig) - widths.z);
    if (toBranch < nearest) {
      nearest = toBranch;
      shade = 1.0 + 0.25 * roll;
    }
  }
  return nearest;
}

FoliageTexel twigAt(vec4 foliage, vec2 uv, Species species, float footprint) {
  vec2 q = turn(vec2(uv.x - 0.5, 0.5 - uv.y), foliage.z) + vec2(0.0, 0.5);
  float shade;
  if (twigDist(q, fract(foliage.y * 13.7 + 0.21), footprint, shade) > 0.0) return EMPTY_TEXEL;

  vec3 colour = species.twig * shade;
  if (uLeafSeason.x < AUTUMN_START) {
    float bud = step(0.8, hash12(floor(q * 18.0) + foliage.y * 13.0));
    float swelling = smoothstep(-0.25, 0.0, sinceBudBurst(species, leafSchedule(foliage.x)));
    colour = mix(colour, vec3(0.2, 0.3, 0.07), bud * swelling * 0.85);
  }
  return FoliageTexel(SHOWS_TWIG, 0.0, colour);
}

// What has become of the leaf that is painted at this texel.
FoliageTexel leafAt(float cardHash, vec2 uv, Species species, LeafPhase phase) {
  // The order in which leaves come, turn and fall: patchy within a card, and different from card to card.
  float order = 0.62 * vnoise(uv * 3.1 + cardHash * 37.0) + 0.38 * cardHash;
  float stage = DEAD_LEAF_STAGE;
  if (uLeafSeason.x < AUTUMN_START) {
    if (order < phase.leafOut) return FoliageTexel(SHOWS_GREEN_LEAF, phase.freshness, vec3(0.0));
    if (order <= 1.0 - species.keep * fadeOut(0.0, 0.5, phase.leafOut)) return EMPTY_TEXEL;
  } else {
    if (order < phase.gone) return EMPTY_TEXEL;
    stage = phase.stage + (cardHash - 0.5) * 0.16 + (vnoise(uv * 2.3 + cardHash * 11.0) - 0.5) * 0.2;
  }
  return FoliageTexel(SHOWS_TURNED_LEAF, stage, autumnCol(species, stage));
}

// `foliage` is the vertex's foliage record, `texel` what is painted there in summer.
FoliageTexel foliageAt(vec4 foliage, vec2 uv, vec4 texel, uint tile, float footprint) {
  bool painted = texel.a >= 0.5;
  if (foliage.w == PINE_BOUGH) {
    if (painted) return PAINTED_TEXEL;
    return EMPTY_TEXEL;
  }

  int row = seasonSpecies(foliage.x, isBirchCard(tile));
  bool stem = foliage.w == LEAFY_PLANT && texel.g < texel.r * 1.05 && row != FERN_SPECIES;
  if (painted && stem) return PAINTED_TEXEL;

  Species species = speciesAt(row);
  LeafPhase phase = leafPhase(species, leafSchedule(foliage.x));
  if (painted) {
    FoliageTexel leaf = leafAt(foliage.y, uv, species, phase);
    if (leaf.shows != SHOWS_NOTHING) return leaf;
  }

  // Twigs appear on more and more cards as the crown empties.
  float bare = uLeafSeason.x < AUTUMN_START ? 1.0 - phase.leafOut : phase.gone / max(1.0 - species.keep, 0.05);
  bool hasTwigs = fract(foliage.y * 7.31) < smoothstep(0.12, 0.6, bare) * 0.8;
  if (row == FERN_SPECIES || uLeafSeason.y < 0.5 || !hasTwigs) return EMPTY_TEXEL;
  return twigAt(foliage, uv, species, footprint);
}
