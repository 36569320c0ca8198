// Reads the shadow map of sun or moon. All functions take a position in the map's clip space and give 1 for lit.

uniform sampler2DShadow uShadow;
uniform float uShadowOn; // 1 when the map was drawn this frame

bool shadowsOn() {
  return uShadowOn > 0.5;
}

// Soft: nine taps, with more bias the less the surface is `facing` the light. It fades out toward the map's border.
float shadowAt(vec4 clip, float facing) {
  if (!shadowsOn()) return 1.0;
  vec3 p = clip.xyz / clip.w * 0.5 + 0.5;
  vec2 margins = min(p.xy, 1.0 - p.xy);
  float margin = min(margins.x, margins.y);
  if (margin <= 0.001 || p.z >= 1.0) return 1.0;

  vec2 tapStep = 1.1 / vec2(textureSize(uShadow, 0));
  float depth = p.z - (0.00025 + 0.0006 * (1.0 - facing));
  float lit = 0.0;
  for (int tap = 0; tap < 9; tap++) {
    lit += textureLod(uShadow, vec3(p.xy + vec2(tap % 3 - 1, tap / 3 - 1) * tapStep, depth), 0.0);
  }
  return mix(1.0, lit / 9.0, smoothstep(0.0, 0.07, margin));
}

float shadowTap(vec4 clip, float bias) {
  vec3 p = clip.xyz / clip.w * 0.5 + 0.5;
  vec2 margins = min(p.xy, 1.0 - p.xy);
  if (!shadowsOn() || min(margins.x, margins.y) <= 0.0 || p.z >= 1.0) return 1.0;
  return textureLod(uShadow, vec3(p.xy, p.z - bias), 0.0);
}

// One tap, for models, water and prints.
float hardShadowAt(vec4 clip) {
  return shadowTap(clip, 0.0008);
}
