// The Milky Way and the stars. `s` is a direction in the star field's turning frame, `pixel` a pixel's angular size.

#include <math>
#include <atmosphere>

uniform float uSkyDetail; // changes the Milky Way and the twinkling, never the number of stars

// The pole of the Milky Way's great circle, and its core.
const vec3 MW_N = vec3(0.2999, 0.5497, 0.7796);
const vec3 MW_C = vec3(-0.9333, 0.0, 0.3590);
// Cells along the edge of each face of the cube that holds the stars.
const float STAR_CELLS = 230.0;
// The angular pixel for which a star's brightness is given: that of a picture some 2000 rows high.
const float STAR_PIXEL = 0.001;

float sh13(vec3 p) {
  p = fract(p * vec3(0.1031, 0.1030, 0.0973));
  p += dot(p, p.yzx + 33.33);
  return fract((p.x + p.y) * p.z);
}

float noiseLayer(vec3 cell, vec2 inCell) {
  vec4 corners = vec4(sh13(cell), sh13(cell + vec3(1, 0, 0)), sh13(cell + vec3(0, 1, 0)), sh13(cell + vec3(1, 1, 0)));
  return blendCorners(corners, inCell);
}

float vn3(vec3 p) {
  vec3 cell = floor(p);
  vec3 inCell = p - cell;
  return mix(noiseLayer(cell, inCell.xy), noiseLayer(cell + vec3(0, 0, 1), inCell.xy), smoothstep(0.0, 1.0, inCell.z));
}

float fbm3(vec3 p, int octaves) {
  float sum = 0.0;
  float total = 0.0;
  float amplitude = 0.5;
  for (int octave = 0; octave < min(octaves, 4); octave++) {
    sum += amplitude * vn3(p);
    total += amplitude;
    p = p * 2.07 + vec3(5.3, 1.7, 9.1);
    amplitude *= 0.5;
  }
  return sum / max(total, 0.001);
}

// A band of star clouds that widens toward the core, split along its middle by a dark rift.
float milkyWay(vec3 s) {
  float offBand = dot(s, MW_N);
  float core = max(dot(s, MW_C), 0.0);
  float inBand = exp(-squared(offBand / (0.12 + 0.1 * core * core)));
  if (inBand < 0.02) return 0.0;

  int octaves = uSkyDetail > 0.8 ? 4 : uSkyDetail > 0.4 ? 3 : 1;
  float glow = inBand * (0.25 + smoothstep(0.3, 0.75, fbm3(s * 7.0, octaves))) * (0.5 + 1.1 * core * core * core);
  float dust = fbm3(s * 11.0 + 3.7, max(1, octaves - 1));
  float rift = exp(-squared((offBand - 0.015 + (dust - 0.5) * 0.09) / (0.022 + 0.035 * core)));
  glow *= 1.0 - 0.8 * rift * smoothstep(0.3, 0.55, dust + 0.25 * core);
  if (uSkyDetail > 0.4) glow *= 1.0 - 0.45 * smoothstep(0.55, 0.75, fbm3(s * 5.0 - 2.1, octaves - 1)) * inBand;
  return glow;
}

vec3 milkyWayCol(vec3 s) {
  return mix(vec3(0.42, 0.46, 0.62), vec3(0.78, 0.66, 0.5), squared(max(dot(s, MW_C), 0.0))) * 0.05;
}

// The cube face (+x, -x, +y, -y, +z, -z) that `s` points at, and the place on it in equal angles from -1 to 1.
int starFace(vec3 s, out vec2 onFace) {
  vec3 size = abs(s);
  int axis = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
  vec3 ordered = axis == 0 ? s : axis == 1 ? s.yxz : s.zxy;
  onFace = atan(ordered.yz / abs(ordered.x)) * 4.0 / PI;
  return axis * 2 + int(ordered.x < 0.0);
}

// The way back from `starFace`.
vec3 starDir(int face, vec2 onFace) {
  vec3 ordered = normalize(vec3(face % 2 == 0 ? 1.0 : -1.0, tan(onFace * PI / 4.0)));
  return face < 2 ? ordered : face < 4 ? ordered.yxz : ordered.yzx;
}

// A star is as wide as a pixel, so a coarse picture would blow it up into a bright blot. There it is drawn as tightly
// as can be without flickering, and gives no more light in all than it does in a fine one.
float starPoint(float angleOff, float pixel, float brightness) {
  float finePixel = min(pixel, STAR_PIXEL);
  float width = max(finePixel, 0.62 * pixel);
  return exp(-squared(angleOff / width) * (3.2 - brightness * 1.8)) * squared(finePixel / width);
}

// A cell holds at most one star, well inside it, so a pixel looks at one cell. Stars fainter than `limit` do not show.
vec3 stars(vec3 s, float pixel, float limit, float milkyWayGlow) {
  vec2 onFace;
  int face = starFace(s, onFace);
  vec3 cell = vec3(floor((onFace * 0.5 + 0.5) * STAR_CELLS), float(face) * 517.3);
  if (sh13(cell) > 0.042 + 0.09 * milkyWayGlow) return vec3(0.0);

  // The fourth power makes dim stars common and bright ones rare.
  float brightness = squared(squared(sh13(cell + 5.5)));
  float visibility = smoothstep(limit, limit + 0.08, brightness + 0.03);
  if (visibility <= 0.0) return vec3(0.0);

  vec2 place = cell.xy + 0.25 + 0.5 * vec2(sh13(cell + 11.1), sh13(cell + 23.7));
  float point = starPoint(distance(s, starDir(face, (place / STAR_CELLS - 0.5) * 2.0)), pixel, brightness);
  float twinkle = 0.8;
  if (uSkyDetail > 0.4) twinkle += 0.2 * sin(uTime * (0.5 + 1.6 * sh13(cell + 7.7)) + TWO_PI * sh13(cell + 3.3));
  vec3 tint = mix(vec3(0.8, 0.87, 1.06), vec3(1.06, 0.94, 0.8), sh13(cell + 9.9));
  return tint * point * (0.025 + brightness * 1.9) * visibility * twinkle;
}
