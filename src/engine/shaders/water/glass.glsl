// A window's pane: nearly clear, mirroring the sky at a glancing angle, and warm with lamplight after dark.

#include <lighting>
#include <chunk-codes>
#include <world-maps>

uniform float uGlow; // how far into the night windows glow

// A pane glows only toward the side with more sky, so from the street and not from the room. Beyond the light volume
// the two sides cannot be told apart, and it glows a little toward both.
float paneGlow(vec3 world, vec3 normal, vec4 lightInFront) {
  float fromOutside = 0.6;
  if (uLightK.z > 0.5) {
    float brighterInFront = smoothstep(0.04, 0.2, lightInFront.y - lightAt(world - normal * 1.5).y);
    fromOutside = mix(fromOutside, brighterInFront, lightInFront.w);
  }
  return uGlow * windowsLitBehind(world, normal) * fromOutside;
}

// The fogged colour, and the alpha.
vec4 glassCol(vec3 world, uint face, vec3 sight) {
  vec3 normal = faceforward(faceNormal(face), sight, faceNormal(face));
  float mirroring = fresnel(0.04, dot(-sight, normal));
  vec4 light = lightAt(world + normal * 0.6);
  float sky = saturate(light.y);
  vec3 mirrored = skyColor(reflect(sight, normal)) * (0.12 + 0.88 * sky) + localLight(light, world) * 0.25;

  // One soft diagonal streak every 2 m.
  float sheen = sky * fadeOut(0.02, 0.07, abs(fract((alongFace(face, world) + 0.8 * world.y) * 0.5) - 0.3));
  float glow = paneGlow(world, normal, light);

  vec3 colour = vec3(0.8, 0.88, 0.92) * (uAmbSky * 0.35 + 0.02) + mirrored * mirroring;
  colour += (uAmbSky + levelLight() * 0.3) * sheen * 0.05 + holdHue(vec3(1.0, 0.72, 0.4), 4.0) * glow * 0.9;
  return vec4(applyFog(colour, world), max(0.07 + 0.6 * mirroring + 0.04 * sheen, 0.45 * glow));
}
