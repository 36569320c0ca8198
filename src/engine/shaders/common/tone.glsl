// From linear light to the colour on the screen.

uniform float uExposure;
uniform vec4 uGrade; // colour gains and saturation; left at zero it gives the plain look

// The fitted ACES filmic curve.
vec3 aces(vec3 x) {
  return clamp(x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14), 0.0, 1.0);
}

// For lit windows. At the exposure of night the curve would bleach their lamplight to white; with its hue deepened
// beforehand, it reaches the screen warm. The paler the light, the more `depth` it needs.
vec3 holdHue(vec3 light, float depth) {
  vec3 hue = light / max(max(light.r, light.g), max(light.b, 1e-4));
  return light * pow(max(hue, 1e-4), vec3(depth));
}

vec3 finalColor(vec3 colour) {
  vec4 grade = uGrade.a > 0.0 ? uGrade : vec4(1.0);
  vec3 toned = aces(colour * uExposure * grade.rgb);
  vec3 grey = vec3(dot(toned, vec3(0.2126, 0.7152, 0.0722)));
  return pow(clamp(mix(grey, toned, grade.a), 0.0, 1.0), vec3(1.0 / 2.2));
}
