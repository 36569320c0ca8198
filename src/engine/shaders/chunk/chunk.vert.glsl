// The vertex stage of both the terrain and the water program.

#define VARYING out
#include <chunk-varyings>
#include <chunk-decode>
#include <swell>

uniform mat4 uViewProj;
uniform mat4 uShadowMat;
uniform float uWaveAmp; // 1 for the terrain; 0 in the water pass, where nothing sways
uniform int uFaces;     // which faces the program draws: 0 all, 1 the open land's, 2 those of rooms and window frames

const float WATER_TOP_DROP = 0.12;
const float GLASS_SETBACK = 0.16;
// The mesher gives a pane these info bits. The frame of an office window with neighbours all round has the same,
// and only the pass tells them apart.
const uint PACKED_PANE = 63u;

// Beyond every side of the view, so that the whole quad is dropped.
const vec4 NOWHERE = vec4(2.0, 2.0, 2.0, 1.0);

void main() {
  ChunkVertex vertex = decodeChunkVertex();
  vec3 normal = faceNormal(vertex.face);
  bool waterPass = uSwell > 0.0;

  if ((aB.w & WATER_TOP_DROP_FLAG) != 0u) vertex.position.y -= WATER_TOP_DROP;
  if (waterPass && vertex.info == PACKED_PANE) {
    vertex.info = INFO_PANE;
    vertex.position -= normal * GLASS_SETBACK;
  }

  vec3 world = vertex.position;
  float gustHere = 0.0;
  if (uWaveAmp > 0.0) world = swayChunkVertex(vertex, gustHere);
  if (waterPass && vertex.face == FACE_TOP) world.y += swellHeight(world.xz);

  vWorld = world;
  vFromCamera = world - uCamPos;
  vUV = vertex.uv;
  vAO = vertex.occlusion;
  vCardN = vertex.cardNormal;
  vGust = gustHere;
  vRoot = plantRoot(vertex);
  vTile = aB.x;
  vFlags = aB.w;
  vFace = vertex.face;
  vStyle = vertex.style;
  vInfo = vertex.info;
  vSea = vertex.foliage;
  vShadow = uShadowMat * vec4(world + normal * 0.06, 1.0);
  gl_Position = uViewProj * vec4(world, 1.0);

  bool inBuilding = vertex.style > 0u || isWindowFrame(vertex.info, vertex.face);
  if (uFaces != 0 && inBuilding != (uFaces == 2)) gl_Position = NOWHERE;
}
