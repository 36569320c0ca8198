// The open land, and buildings from outside: blocks, smooth ground, plants and foliage.

const bool OPEN_LAND = true;

#include <terrain-albedo>
#include <terrain-stage>
