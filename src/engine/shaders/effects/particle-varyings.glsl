// From the particle vertex shader to its fragment shader. Each side defines VARYING as `out` or `in`.

VARYING vec2 vCorner; // -1 to 1 across the billboard
VARYING vec3 vWorld;
flat VARYING vec4 vColor;
// By its w: above 0 a streak (velocity, length over width); -1 a leaf (spin); -2 a plume (seed, age); 0 a round speck;
// -3 a round speck that is a snowflake.
flat VARYING vec4 vShape;

const float SHAPE_LEAF = -1.0;
const float SHAPE_PLUME = -2.0;
const float SHAPE_FLAKE = -3.0;
