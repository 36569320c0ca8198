// From the model vertex shader to its fragment shader. Each side defines VARYING as `out` or `in`.

const int SHADE_PLAIN = 0;
const int SHADE_ROOF = 1;  // takes snow, and always sees the sky
const int SHADE_PLANT = 2; // lit from both sides
const int SHADE_GLOW = 3;  // not lit at all
const int SHADE_LINE = 4;

VARYING vec3 vWorld;
VARYING vec3 vN;
VARYING vec3 vCol;
VARYING vec4 vShadow;
VARYING float vLineSide;      // -1 to 1 across a line's stroke
flat VARYING int vShading;
flat VARYING float vLampOn;   // how far a lamp is switched on; 0 on everything else
flat VARYING float vModelTile; // the atlas layer that the surface wears, or -1
