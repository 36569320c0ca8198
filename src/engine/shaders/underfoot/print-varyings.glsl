// From the boot prints' vertex shader to its fragment shader. Each side defines VARYING as `out` or `in`.

VARYING vec2 vSole; // metres toward the inside of the foot, and toward the toe
VARYING vec3 vWorld;
VARYING vec4 vShadow;
flat VARYING vec3 vPrint;    // fresh, depth, cover
flat VARYING mat2 vSoleAxes; // turns the sole's frame into x and z
