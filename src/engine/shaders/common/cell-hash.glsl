// The twin of `cellHash` in core/hash. The mesher finds the ground under each blade and flower with that one, and
// the vertex shaders place them with this one, so the two must agree to the bit.

uint cellSeed(ivec2 cell) {
  return uint(cell.x) * 374761393u + uint(cell.y) * 668265263u;
}

uint saltSeed(uint seed, uint salt) {
  return seed + salt * 144269504u;
}

uint cellHashBits(uint seed, uint salt) {
  uint hash = saltSeed(seed, salt);
  hash = (hash ^ (hash >> 13)) * 1274126177u;
  return hash ^ (hash >> 16);
}

float gcHash(uint seed, uint salt) {
  return float(cellHashBits(seed, salt)) / 4294967296.0;
}

float flowerRand(ivec2 cell, uint salt) {
  return gcHash(cellSeed(cell), salt);
}
