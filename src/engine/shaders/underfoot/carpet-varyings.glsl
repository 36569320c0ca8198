// From the grass carpet's vertex shader to its fragment shader. Each side defines VARYING as `out` or `in`.

VARYING vec3 vAlb;
VARYING vec2 vNdl;    // how squarely the sun meets the blade's front, and its back
VARYING vec3 vAmb;    // the blade under all light but the sun's
VARYING vec4 vFog;    // colour, amount
VARYING vec4 vShadow; // in the shadow map's clip space
VARYING float vCloud; // 1 outside the shadows of clouds
VARYING float vSkyV;  // 1 under the open sky
