// Paints leaf cards and pine boughs as smooth shapes, where their tiles would show big square pixels up close.
// On a card uv.y is 1 at the foot and 0 at the tip.

#include <noise>
#include <chunk-codes>
#include <season-uniforms>
#include <leaf-spray-table>

float foliageAlpha(float outline) {
  return fadeOut(-0.0015, 0.0015, outline);
}

// The search for the leaf that shows at one point of a card.
struct LeafSearch {
  vec2 point;
  vec2 shrink;   // 1 over the leaves' scale along and across
  float outline; // the signed distance to the nearest leaf so far
  vec3 shown;    // the point within the leaf that shows (-1 to 1 along and across), and that leaf's tone
};

// A later leaf covers those before it. `size` is (1 / half length, 1 / half width, half width, tone).
void layLeaf(inout LeafSearch search, vec2 centre, vec2 direction, vec4 size) {
  vec2 inLeaf = alongAcross(search.point - centre, direction) * size.xy * search.shrink;
  float outline = (dot(inLeaf, inLeaf) - 1.0) * size.z * 0.5;
  search.shown = outline < max(search.outline, 0.0) ? vec3(inLeaf, size.w) : search.shown;
  search.outline = min(search.outline, outline);
}

// A spray of 12, 24 or 36 oval leaves: the fewer, the larger.
vec4 paintLeafCard(float cardHash, vec2 uv, bool birch) {
  bool fullDetail = uLeafSeason.z >= 0.85;
  vec2 scale = (fullDetail ? 1.0 : richFoliage() ? 1.10 : 1.28) * (birch ? vec2(0.92, 0.84) : vec2(1.0));
  LeafSearch search = LeafSearch(uv, 1.0 / scale, 1.0, vec3(0.0, 0.0, 0.5));
  LAY_FIRST_LEAVES(search)
  if (richFoliage()) {
    LAY_MIDDLE_LEAVES(search)
  }
  if (fullDetail) {
    LAY_LAST_LEAVES(search)
  }

  vec2 inLeaf = search.shown.xy;
  float cardTone = fract(9.73 * cardHash);
  vec3 dark = birch ? vec3(0.035, 0.087, 0.037) : vec3(0.019, 0.060, 0.029);
  vec3 light = birch ? vec3(0.143, 0.235, 0.082) : vec3(0.105, 0.190, 0.067);
  vec3 green = mix(dark, light, clamp(search.shown.z + (cardTone - 0.5) * 0.22, 0.12, 1.0));
  green *= mix(vec3(0.91, 1.0, 1.08), vec3(1.08, 1.02, 0.89), cardTone);

  // One half of each leaf is lit and the other shaded, as if folded along its midrib.
  float fold = mix(1.12, 0.76, smoothstep(-0.08, 0.12, inLeaf.y));
  float rim = 1.0 - 0.15 * saturate(inLeaf.y * inLeaf.y);
  float mottles = 0.94 + 0.12 * vnoise(43.0 * uv + 17.0 * cardHash);
  float midrib = fadeOut(0.025, 0.10, abs(inLeaf.y)) * fadeOut(0.65, 0.94, abs(inLeaf.x));
  float shade = (0.88 + 0.12 * (1.0 - uv.y)) * fold * rim * mottles;
  return vec4(green * shade + vec3(0.007, 0.010, 0.003) * midrib, foliageAlpha(search.outline));
}

// The signed distance to a twig that tapers to half its width, with its edge scalloped into needles.
float pineTwiglet(vec2 p, vec2 from, vec2 to, float width) {
  float len = distance(from, to);
  vec2 onTwig = alongAcross(p - from, (to - from) / len);
  float needles = 0.42 + 0.58 * squared(0.5 + 0.5 * cos(145.0 * onTwig.x));
  return max(abs(onTwig.y) - width * (1.0 - 0.5 * onTwig.x / len) * needles, max(-onTwig.x, onTwig.x - len));
}

// A bare rib that ends in a needled cluster. The cluster stays about a block long, however far the trunk is.
// Needles too fine for the pixel's `footprint` on the card close up into a solid fan: cut out pixel by pixel, a bough
// seen from afar or edge on would lose most of itself, and the tree would be a bare pole.
vec4 paintPineBough(float trunkDistance, vec2 uv, float footprint) {
  // The sprigs on the trunk's own line stay open, so that the tree still ends in a point.
  float closing = smoothstep(0.02, 0.14, footprint) * saturate(trunkDistance);
  float along = 1.0 - uv.y;
  float offRib = abs(uv.x - 0.5);
  float span = mix(clamp(1.45 / (trunkDistance + 0.7), 0.23, 1.0), 1.0, closing);
  float downCluster = uv.y / span;

  // Twiglets stand in mirrored pairs, so one side does for both.
  vec2 mirrored = vec2(offRib, downCluster);
  float outline = max(offRib - 0.009, max(-downCluster, downCluster - 1.0));
  float width = richFoliage() ? 0.13 : 0.13 * 1.15;
  for (int pair = 0; pair < 4; pair += richFoliage() ? 1 : 3) {
    vec2 from = vec2(0.0, 0.88 - 0.205 * float(pair));
    vec2 to = from + vec2(0.35, -0.25) + vec2(-0.055, 0.025) * float(pair);
    outline = min(outline, pineTwiglet(mirrored, from, to, width) - 0.14 * closing);
  }
  outline = min(outline, max(offRib - 0.006, max(-along, along - 1.0)));

  vec3 green = mix(vec3(0.032, 0.086, 0.032), vec3(0.084, 0.176, 0.058), saturate(0.55 * along + 0.65 * offRib));
  green *= 0.94 + 0.06 * sin(19.0 * downCluster + 11.0 * uv.x);
  // The gaps that have closed were shade.
  green *= 1.0 - 0.3 * closing;
  float bark = downCluster > 1.0 ? 1.0 : 0.75 * fadeOut(0.003, 0.009, offRib);
  return vec4(mix(green, vec3(0.070, 0.055, 0.030), bark), foliageAlpha(outline));
}

// The summer colour and alpha of a leaf card or a pine bough, by its foliage record.
vec4 smoothTreeFoliage(vec4 foliage, vec2 uv, bool birch, float footprint) {
  // A pixel on the rim of a thin card has its centre far off the card.
  if (foliage.w == PINE_BOUGH) return paintPineBough(foliage.z, clamp(uv, 0.0, 1.0), footprint);
  return paintLeafCard(foliage.y, uv, birch);
}
