// The frame on a window block's side. Blocks that adjoin read as one window, with a thin rail or mullion between them.

#include <interior-kit>

// The mesher's info bits: where the same window goes on, and what it is made of.
const uint WINDOW_ABOVE = 1u;
const uint WINDOW_BELOW = 2u;
const uint WINDOW_AFTER = 4u;
const uint WINDOW_BEFORE = 8u;
const uint WINDOW_OFFICE = 16u;

const float SILL_HEIGHT = 0.115;

float smallest(vec4 values) {
  return min(min(values.x, values.y), min(values.z, values.w));
}

// The frame's colour, and in alpha 1 on the frame and 0 on the glass. `q` runs from 0 to 1 across the face.
vec4 inWindow(uint style, uint info, vec2 q, float fw) {
  bool office = (info & WINDOW_OFFICE) != 0u;
  // All four-vectors here are (left, bottom, right, top).
  bvec4 goesOn = notEqual(info & uvec4(WINDOW_BEFORE, WINDOW_BELOW, WINDOW_AFTER, WINDOW_ABOVE), uvec4(0u));
  vec4 toSides = vec4(q, 1.0 - q);
  vec4 casings = office ? vec4(0.035) : vec4(0.085, SILL_HEIGHT, 0.085, 0.085);
  vec4 widths = mix(casings, vec4(office ? 0.018 : 0.026), goesOn);

  // Offices have one transom, other windows a cross of glazing bars.
  vec2 offMiddle = abs(q - 0.5);
  float offBars = office ? offMiddle.y - 0.6 * 0.018 : min(offMiddle.x, offMiddle.y) - 0.016;
  float intoGlass = min(smallest(toSides - widths), offBars);

  vec3 colour = office ? vec3(0.045, 0.05, 0.06) : style > 0u ? styleColour(style, ROW_TRIM) : vec3(0.74, 0.71, 0.62);
  float rebate = fadeOut(0.0, 0.012 + fw, abs(intoGlass)) * detail(fw / 2.0);
  float junction = fadeOut(0.0, 0.008 + fw, smallest(mix(toSides, vec4(9.0), goesOn)));
  colour *= (1.0 - 0.28 * rebate) * (1.0 - 0.3 * junction);
  if (!office && !goesOn.y) {
    if (q.y > SILL_HEIGHT - 0.03 && q.y < SILL_HEIGHT) colour *= 1.14;
    if (q.y < 0.02) colour *= 0.72;
  }
  return vec4(colour * (0.97 + 0.05 * speckle(q * vec2(6.0, 40.0), fw)), below(intoGlass, 0.0, fw));
}
