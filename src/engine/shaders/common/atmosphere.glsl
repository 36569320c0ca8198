// The frame environment as uniforms. The renderer's `setAtmos` sets those that a program uses; `FrameEnv` in
// api/frame-env says what each one means.

uniform vec3 uCamPos;
uniform float uTime;

uniform vec3 uSunDir;
uniform vec3 uSunColor;
uniform vec3 uLightDir;
uniform vec3 uLightColor;
uniform vec3 uAmbSky;
uniform vec3 uAmbGround;
uniform float uNight;
uniform float uNightGlow;
uniform float uFlash;

uniform vec3 uHazeColor;
uniform float uHaze;
uniform float uOvercast;
uniform float uFogDensity;
uniform float uCloudCover;

uniform float uSnow;
uniform float uSnowDepth;
uniform float uWet;
uniform float uRainNow;

uniform vec2 uWind;
uniform vec4 uDrift;   // wind run in x and z, phase of the shore's lapping, phase of the grass waves
uniform vec4 uWaterFx; // ruffle, whitecaps, cat's paws, wind speed
uniform float uFxDetail;

uniform vec3 uMoonDir;
uniform vec4 uMoonFx;  // phase, lit share, light on the ground, glare
uniform vec4 uSkyFx;   // Milky Way, star limit, town glow
uniform vec4 uSkyGlow; // direction toward the town in x and z, strength of its glow

// The light of sun or moon that falls on level ground.
vec3 levelLight() {
  return uLightColor * max(uLightDir.y, 0.0);
}

// The ambient light on a surface that sees this share of sky and the rest ground.
vec3 ambientLight(float skyShare) {
  return mix(uAmbGround, uAmbSky, skyShare);
}
