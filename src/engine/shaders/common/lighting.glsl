// Everything that a lit program needs. It shades its surface with these, then calls `applyFog` and `finalColor`.

#include <atmosphere>
#include <noise>
#include <sky-colour>
#include <clouds>
#include <rain-rings>
#include <local-light>
#include <tone>

// Whitecaps lighten the distant sea in a strong wind.
vec3 farWaterWind(vec3 colour) {
  vec3 foam = vec3(0.9, 0.92, 0.95) * (uAmbSky * 2.6 + levelLight() * 1.3 + 0.05);
  return mix(colour, foam, uWaterFx.y * 0.08);
}
