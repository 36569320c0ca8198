// From the chunk vertex shader to the terrain and water fragment shaders. Each side defines VARYING as `out` or `in`.

VARYING vec3 vWorld;
VARYING vec3 vFromCamera; // small numbers near the eye, so its derivatives stay exact where those of vWorld turn grainy
VARYING vec2 vUV;       // v is 1 at the foot of side faces and plants
VARYING float vAO;      // 0 hemmed in, 3 open
VARYING vec4 vShadow;   // the position in the shadow map
VARYING vec3 vCardN;    // the lighting normal of a leaf card, bough or flower part; zero elsewhere
VARYING float vGust;    // the gust at a swaying vertex
flat VARYING float vRoot; // the height at which a plant stands
flat VARYING uint vTile;
flat VARYING uint vFlags;
flat VARYING uint vFace;
flat VARYING uint vStyle; // the style of the room that the face looks into; 0 outdoors
flat VARYING uint vInfo;
flat VARYING vec4 vSea;   // the foliage record
