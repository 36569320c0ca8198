// Chunk meshes into the shadow map, placed and swaying exactly as they are drawn.

#include <chunk-decode>

uniform mat4 uShadowMat;

out vec2 vUV;
flat out uint vTile;
flat out uint vInfo;
flat out vec4 vSea;

void main() {
  ChunkVertex vertex = decodeChunkVertex();
  vUV = vertex.uv;
  vTile = aB.x;
  vInfo = vertex.info;
  vSea = vertex.foliage;
  float gustHere;
  gl_Position = uShadowMat * vec4(swayChunkVertex(vertex, gustHere), 1.0);
}
