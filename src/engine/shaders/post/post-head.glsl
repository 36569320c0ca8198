// What the steps of the glow pass share.

uniform sampler2D uTex;
uniform vec2 uTexel; // one sampling step

in vec2 vUV;
out vec4 outColor;

vec3 tap(float stepsX, float stepsY) {
  return texture(uTex, vUV + vec2(stepsX, stepsY) * uTexel).rgb;
}

vec3 diagonalTaps() {
  return tap(-1.0, -1.0) + tap(1.0, -1.0) + tap(-1.0, 1.0) + tap(1.0, 1.0);
}
