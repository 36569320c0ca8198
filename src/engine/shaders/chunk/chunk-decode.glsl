// Unpacks the mesher's 8-byte vertex. It holds little more than a cell and a kind: blades, flowers, leaf cards and
// boughs are rebuilt here from hashes of the cell. The lit passes and the shadow pass share this, so they agree.

#include <chunk-codes>
#include <wind>
#include <grass-blade>
#include <flower-vertex>
#include <leaf-card>
#include <pine-bough>
#include <season-uniforms>

layout(location = 0) in uvec4 aA; // x, y, z within the chunk; kind
layout(location = 1) in uvec4 aB; // tile; occlusion and info, or a height in 256ths; corner and style; flags
uniform vec3 uChunk;              // the chunk's origin

// Kinds 0 to 6 are the faces themselves.
const uint KIND_BLADE_LOWER = 7u;
const uint KIND_FIRST_LEAF_CARD = 8u;
const uint KIND_GROUND = 89u;
const uint KIND_FLOWER = 90u;
const uint KIND_BLADE_UPPER = 91u;
const uint KIND_BLADE_WHOLE = 92u;
const uint KIND_FIRST_BOUGH = 96u;
const uint KIND_FIRST_RAISED_PLANT = 224u;

// Blades and flowers sway fully from this height above their root.
const float FULL_SWAY_HEIGHT = 0.82;

struct ChunkVertex {
  vec3 position;
  vec2 uv;
  uint face;
  uint corner;
  uint style;
  uint info;
  float occlusion;
  float cardJitter; // -1 when it is no leaf card or bough
  vec3 cardNormal;
  vec4 foliage;
};

void decodeGround(inout ChunkVertex vertex) {
  vertex.position.y += float(aB.y) / 256.0;
  vertex.face = vertex.style;
  vertex.info = INFO_GROUND;
  vertex.occlusion = 3.0;
}

void decodeBlade(inout ChunkVertex vertex, uint kind) {
  uint section = kind == KIND_BLADE_WHOLE ? WHOLE_BLADE : uint(kind == KIND_BLADE_UPPER);
  vertex.position = groundcoverBladeVertex(vertex.position, vertex.corner, vertex.style, aB.y, section);
  vertex.uv.y = 1.0 - bladeRise(vertex.corner, section);
  vertex.info = INFO_BLADE;
  vertex.occlusion = 3.0;
}

void decodeFlower(inout ChunkVertex vertex) {
  vec3 normal;
  uint region;
  vertex.position = roundedFlowerVertex(vertex.position, vertex.style, vertex.corner, aB.y, aB.x, normal, region);
  vertex.cardNormal = normal;
  vertex.info = region;
  vertex.occlusion = 3.0;
}

// A crossed plant. On smooth ground all its corners carry the foot's y, and the kind tells the rest in 32nds.
void decodePlant(inout ChunkVertex vertex, uint kind) {
  if (kind >= KIND_FIRST_RAISED_PLANT) {
    vertex.position.y += float(kind - KIND_FIRST_RAISED_PLANT) / 32.0 + cornerPlace(vertex.corner).y;
  }
  float key = float(vertex.info);
  if ((aB.w & LEAFY_FLAG) != 0u) vertex.foliage = vec4(key, fract(key * 0.618 + 0.13), 0.0, LEAFY_PLANT);
  vertex.info = 0u;
}

void decodeBough(inout ChunkVertex vertex, uint kind) {
  uint code = kind - KIND_FIRST_BOUGH;
  float radius = float(vertex.info) / 12.0;
  vec2 trunk = floor(vertex.position.xz - unitAt(boughHeading(code, vertex.style)) * radius + 0.5);
  float jitter;
  vec3 normal;
  vertex.position = pineCard(vertex.position, code, vertex.corner, vertex.style, radius, jitter, normal);
  vertex.cardJitter = jitter;
  vertex.cardNormal = normal;
  vertex.foliage = vec4(sineHash(vec3(trunk.x, 0.0, trunk.y)), jitter, radius, PINE_BOUGH);
  vertex.occlusion += (jitter - 0.5) * 0.6;
  vertex.info = 0u;
  if (isFoldedBough(code, vertex.style)) vertex.uv.x = (vertex.uv.x + float(vertex.style & 1u)) * 0.5;
}

void decodeLeafCard(inout ChunkVertex vertex, uint kind) {
  uint code = kind - KIND_FIRST_LEAF_CARD;
  float jitter;
  vec3 normal;
  float twigAngle;
  vertex.position = leafCard(vertex.position, code, vertex.corner, isBirchCard(aB.x), jitter, normal, twigAngle);
  vertex.cardJitter = jitter;
  vertex.cardNormal = normal;
  vertex.foliage = vec4(float(vertex.info), jitter, twigAngle, LEAF_CARD);
  vertex.occlusion += (jitter - 0.5) * 1.3;
  vertex.info = 0u;
}

ChunkVertex decodeChunkVertex() {
  uint kind = aA.w;
  ChunkVertex vertex;
  vertex.position = vec3(aA.xyz) + uChunk;
  vertex.face = min(kind, FACE_PLANT);
  vertex.corner = aB.z & 3u;
  vertex.style = aB.z >> 2;
  vertex.info = aB.y >> 2;
  vertex.occlusion = float(aB.y & 3u);
  vertex.uv = vec2(0.0, 1.0) + vec2(1.0, -1.0) * cornerPlace(vertex.corner);
  vertex.cardJitter = -1.0;
  vertex.cardNormal = vec3(0.0);
  vertex.foliage = vec4(NO_FOLIAGE, 0.0, 0.0, NO_FOLIAGE);
  if (kind < FACE_PLANT) return vertex;

  if (kind == KIND_GROUND) decodeGround(vertex);
  else if (kind == KIND_BLADE_LOWER || kind == KIND_BLADE_UPPER || kind == KIND_BLADE_WHOLE) decodeBlade(vertex, kind);
  else if (kind == KIND_FLOWER) decodeFlower(vertex);
  else if (kind == FACE_PLANT || kind >= KIND_FIRST_RAISED_PLANT) decodePlant(vertex, kind);
  else if (kind >= KIND_FIRST_BOUGH) decodeBough(vertex, kind);
  else decodeLeafCard(vertex, kind);

  // For all of these the style bits held something else than a room's style.
  vertex.style = 0u;
  return vertex;
}

bool isRooted(ChunkVertex vertex) {
  return vertex.info == INFO_BLADE || isFlower(vertex.info);
}

// The height of the foot of a blade, a flower or a crossed plant.
float plantRoot(ChunkVertex vertex) {
  if (isRooted(vertex)) return float(aA.y) + uChunk.y + float(aB.y) / 256.0;
  return vertex.position.y - cornerPlace(vertex.corner).y;
}

// The vertex moved by the wind. Blades and flowers bend from their root; a bough's root stays on its trunk.
vec3 swayChunkVertex(ChunkVertex vertex, out float gustHere) {
  uint corner = vertex.corner;
  float share = 1.0;
  if (isRooted(vertex)) {
    corner = 3u;
    share = saturate((vertex.position.y - plantRoot(vertex)) / FULL_SWAY_HEIGHT);
  } else if (vertex.foliage.w == PINE_BOUGH) {
    share = cornerPlace(corner).y;
    corner = corner >= 2u ? 3u : 0u;
  }
  vec3 swayed = windSway(vertex.position, vertex.face, corner, aB.w, vertex.cardJitter, gustHere);
  return vertex.position + (swayed - vertex.position) * share;
}
